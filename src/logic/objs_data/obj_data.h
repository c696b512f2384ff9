#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "lib/math/geometry.h"
#include "logic/objs_data/keys_holder.h"

namespace zarno::vantel {
class XmlReader;
namespace xml {
class Document;
}
}  // namespace zarno::vantel

namespace zarno::game::logic {

class ObjsDataManager;

enum class ObjKind { static_obj, dynamic_obj, animated_obj, compound_obj };

// An entry of the catalogue: a thing that levels can contain, and the pictures it can show. Levels make as
// many objects of it as they have places for.
class ObjData {
 public:
  virtual ~ObjData() = default;

  virtual ObjKind kind() const = 0;
  // The picture in its last state, which stands for the thing as a whole; empty when it has none.
  virtual std::string presentation_name() const = 0;
  virtual std::vector<std::string> presentation_names() const = 0;
  // Whether one of its pictures has all the keys.
  virtual bool contain_keys(const ObjsDataManager& manager, const KeysHolder& keys) const;
  // Whether other objects come out of it, such as a key. Who takes it as a whole would lose them, so nobody
  // asks for it.
  virtual bool holds_objs() const { return false; }
  virtual void load_xml(const vantel::XmlReader& reader, const std::string& path);

  std::string name;
  std::string group = "Others";
  bool item = false;        // goes to the player's inventory
  bool randomable = false;  // may be put into a level by chance
};

// One picture, for good.
class StaticObjData : public ObjData {
 public:
  ObjKind kind() const override { return ObjKind::static_obj; }
  std::string presentation_name() const override { return presentation; }
  std::vector<std::string> presentation_names() const override { return {presentation}; }
  void load_xml(const vantel::XmlReader& reader, const std::string& path) override;
  // The path starts with the document's top element. The picture's own values aren't written.
  void save_xml(vantel::xml::Document& document, const std::string& path) const;

  std::string presentation;
};

// A drawer, a door: a level describes its states and gives each a picture. Never chosen by keys.
class DynamicObjData : public ObjData {
 public:
  ObjKind kind() const override { return ObjKind::dynamic_obj; }
  std::string presentation_name() const override;
  std::vector<std::string> presentation_names() const override { return presentations; }
  bool contain_keys(const ObjsDataManager& manager, const KeysHolder& keys) const override;
  bool holds_objs() const override { return true; }
  void load_xml(const vantel::XmlReader& reader, const std::string& path) override;

  std::vector<std::string> presentations;
  std::string change_state_sound;
  bool states_cyclic = true;  // after the last state comes the first again
};

// Plays an animation at every click, then changes its picture and may leave a new object behind.
class AnimatedObjData : public ObjData {
 public:
  struct State {
    enum class Limitation : std::int32_t { none, disable_parent };

    std::string presentation;
    std::string animation;
    float animation_time = 0;
    std::string obj_new_name;  // what it leaves behind; empty for nothing
    math::Vector2<float> obj_new_position_delta;
    Limitation obj_new_limitation = Limitation::none;  // whether that must be taken before the next click

    void save(io::OStream& out) const;
    void load(io::IStream& in);
  };

  struct States {
    std::vector<State> list;
    std::int32_t current = 0;

    // After the last comes the first.
    void next();

    void save(io::OStream& out) const;
    // Fails when there is no state `current`.
    void load(io::IStream& in);
  };

  ObjKind kind() const override { return ObjKind::animated_obj; }
  std::string presentation_name() const override;
  std::vector<std::string> presentation_names() const override;
  bool holds_objs() const override;
  void load_xml(const vantel::XmlReader& reader, const std::string& path) override;

  States states;
};

// Put together from items that the player finds; each part changes its picture.
class CompoundObjData : public ObjData {
 public:
  struct Part {
    std::string item_obj_name;
    std::string presentation;  // shown once the part is in its place

    void save(io::OStream& out) const;
    void load(io::IStream& in);
  };

  ObjKind kind() const override { return ObjKind::compound_obj; }
  std::string presentation_name() const override;
  std::vector<std::string> presentation_names() const override;
  void load_xml(const vantel::XmlReader& reader, const std::string& path) override;

  std::string presentation;  // without any part
  std::vector<Part> states;
};

}  // namespace zarno::game::logic
