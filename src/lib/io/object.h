#pragma once

namespace zarno::io {

class IStream;
class OStream;

// Something that saved files keep as a thing of its own: several places can refer to it, and after loading
// they share it again. A class writes its base class first, then a version number, then its fields:
//
//   void Drawer::save(io::OStream& out) const {
//     Obj::save(out);
//     out.write_u8(0) << name_ << is_open_ << things_ << cupboard_;
//   }
//   void Drawer::load(io::IStream& in) {
//     Obj::load(in);
//     in.read_u8();
//     in >> name_ >> is_open_ >> things_ >> cupboard_;
//   }
//
// and is registered with `register_class<Drawer>("class zarno::game::Drawer")` when the program starts.
class Object {
 public:
  virtual ~Object() = default;

  virtual void save(OStream& out) const = 0;
  virtual void load(IStream& in) = 0;
};

}  // namespace zarno::io
