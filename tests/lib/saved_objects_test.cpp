/*
 * Checks that graphs of shared objects are written and read back with their classes, sharing and
 * weak links. box_in_file builds the bytes by hand in three forms; write and read_box pass a weak
 * and then an owning pointer through the streams, and the tests compare the two or damage the
 * bytes in between. The fixture registers the classes under the names used in the files and, after
 * each test, parts things that hold each other.
 */
#include <gmock/gmock.h>

#include <set>
#include <sstream>

#include "lib/io/factory.h"
#include "lib/io/file_streams.h"
#include "temporary_folder.h"

// Calls the first function after every allocation.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, std::size_t),
                                                         void (*)(const volatile void*));

namespace zarno::io {
namespace {

using testing::StartsWith;
using testing::ThrowsMessage;

// A thing that can hold others and lie in one.
class Thing : public Object {
 public:
  // Enters the thing in alive, through which part_all reaches even things that just hold each
  // other. The other constructor delegates here.
  Thing() { alive.insert(this); }
  explicit Thing(const std::string& thing_name) : Thing() { name = thing_name; }
  ~Thing() override { alive.erase(this); }

  void save(OStream& out) const override {
    out.write_u8(0) << name << holds << inside;
    out.flush();
  }
  void load(IStream& in) override {
    in.read_u8();
    in >> name >> holds >> inside;
  }

  // A damaged file can make things that hold each other.
  static void part_all() {
    // Keeps the parted things alive until the loop is over. Destroyed at once, they would erase
    // themselves from alive while it is being walked through.
    std::vector<std::shared_ptr<Thing>> held;
    for (Thing* thing : alive) std::ranges::move(std::exchange(thing->holds, {}), std::back_inserter(held));
  }

  std::string name;
  std::vector<std::shared_ptr<Thing>> holds;
  std::weak_ptr<Thing> inside;

 private:
  static inline std::set<Thing*> alive;
};

class Lamp : public Thing {
 public:
  using Thing::Thing;
  void save(OStream& out) const override {
    Thing::save(out);
    out.write_u8(0) << lit;
  }
  void load(IStream& in) override {
    Thing::load(in);
    in.read_u8();
    in >> lit;
  }
  bool lit = false;
};

// Files have had three forms: objects with the length of their bodies, without it, and before there was a
// header also with another order in which a class is named.
enum class Form { with_lengths, without_lengths, before_headers };

// Takes the bytes as they lie in memory, which gives the low byte first, as the files have it, on
// a little-endian machine.
std::string u32(std::uint32_t value) {
  return {reinterpret_cast<const char*>(&value), sizeof value};
}
std::string sized(const std::string& bytes) {
  return u32(static_cast<std::uint32_t>(bytes.size())) + bytes;
}

// A box with a lamp in it, first seen by someone who only knows of the box.
std::string box_in_file(Form form, std::uint32_t first_key = 2) {
  // Objects and their counts of holders have keys: with first_key 2 the box is 2, the lamp 3, the
  // box's count 4 and the lamp's count 5. What a key stands for is spelled out where it first
  // occurs; later the key is enough. The pieces are built from the inside out because the lamp's
  // bytes stand within the box's.
  const bool old = form == Form::before_headers;
  const std::string zero(1, '\0'), one(1, '\1');
  const auto key = [&](std::uint32_t number) { return u32(first_key + number); };
  // A 0 announces a new class before its name. Old files start with the length of the name, so
  // there a 0 in that place announces the id of a known class instead.
  const auto new_class = [&](const std::string& name) { return (old ? "" : u32(0)) + sized(name); };
  const auto known_class = [&](std::uint32_t id) { return (old ? u32(0) : "") + u32(id); };
  const auto body = [&](const std::string& bytes) {
    return form == Form::with_lengths ? sized(bytes) : bytes;
  };

  const auto no_thing = u32(0) + u32(0);
  const auto box_in_lamp = key(0) + key(2) + new_class("long") + u32(4) + u32(0);
  const auto lamp_body = zero + sized("lamp") + u32(0) + box_in_lamp + zero + one;
  // Classes are numbered in the order they are named: Thing 1, Lamp 2, long 3. So the lamp's count
  // gives its class as 3.
  const auto lamp = key(1) + new_class("class test::Lamp") + body(lamp_body) +  //
                    key(3) + known_class(3) + u32(4) + u32(0);
  const auto box_body = zero + sized("box") + u32(1) + lamp + no_thing;
  const auto box = key(0) + new_class("class test::Thing") + body(box_body) + key(2);
  const auto box_again = key(0) + key(2);

  const auto header = "zarno::io::Stream" + u32(form == Form::with_lengths ? 2 : 0);
  return (old ? "" : header) + box + box_again;
}

// Takes bytes without knowing how many it has.
class Pipe : public std::stringbuf {
  // With seeking refused, the writer can't go back to fill in the length of a body, and the file
  // takes the form without lengths.
  pos_type seekoff(off_type, std::ios::seekdir, std::ios::openmode) override { return -1; }
  pos_type seekpos(pos_type, std::ios::openmode) override { return -1; }
};

template <class Buffer = std::stringbuf>
std::string write(const std::shared_ptr<Thing>& thing, bool in_old_form = false) {
  Buffer file;
  OStream out(file);
  in_old_form ? out.use_old_form() : out.write_header();
  // The weak pointer goes first and so carries the whole object; the owning one after it repeats
  // two keys.
  out << std::weak_ptr(thing) << thing;
  return file.str();
}

struct Finding {
  std::weak_ptr<Thing> known;
  std::shared_ptr<Thing> box;
  unsigned state = 0;
};

Finding read_box(const std::string& file, unsigned exceptions = Stream::every_failure) {
  std::stringbuf source(file);
  IStream in(source, exceptions);
  Finding found;
  in.read_header();
  in >> found.known >> found.box;
  found.state = in.state();
  return found;
}

class SavedObjects : public testing::Test {
 protected:
  SavedObjects() {
    register_class<Thing>("class test::Thing");
    register_class<Lamp>("class test::Lamp");
  }
  ~SavedObjects() override { Thing::part_all(); }
};

TEST_F(SavedObjects, StandInTheFileByteForByte) {
  const auto box = std::make_shared<Thing>("box");
  const auto lamp = std::make_shared<Lamp>("lamp");
  lamp->lit = true;
  lamp->inside = box;
  box->holds = {lamp};

  EXPECT_EQ(write(box), box_in_file(Form::with_lengths));
  EXPECT_EQ(write<Pipe>(box), box_in_file(Form::without_lengths));
  EXPECT_EQ(write(box, true), box_in_file(Form::before_headers));
}

TEST_F(SavedObjects, ComeBackWithTheirSharingFromEveryFormOfFile) {
  for (const Form form : {Form::with_lengths, Form::without_lengths, Form::before_headers}) {
    // Keys are mere labels, so reading must not depend on their starting at 2.
    for (const std::uint32_t first_key : {2u, 0x00A3F010u}) {
      const auto found = read_box(box_in_file(form, first_key));
      ASSERT_TRUE(found.box);
      EXPECT_EQ(found.known.lock(), found.box);
      EXPECT_EQ(found.box->name, "box");
      ASSERT_EQ(found.box->holds.size(), 1u);
      const auto lamp = std::dynamic_pointer_cast<Lamp>(found.box->holds[0]);
      ASSERT_TRUE(lamp);
      EXPECT_TRUE(lamp->lit);
      EXPECT_EQ(lamp->inside.lock(), found.box);
      EXPECT_EQ(found.box.use_count(), 1);
    }
  }
}

TEST_F(SavedObjects, MayBeLongerThanEveryBuffer) {
  const auto outer = std::make_shared<Thing>(std::string(300'000, 'o'));
  const auto inner = std::make_shared<Thing>(std::string(200'000, 'i'));
  outer->holds = {inner, std::make_shared<Thing>("small"), inner};
  inner->inside = outer;

  const auto file = write(outer);
  const auto found = read_box(file);
  EXPECT_EQ(found.box->name, outer->name);
  ASSERT_EQ(found.box->holds.size(), 3u);
  EXPECT_EQ(found.box->holds[0]->name, inner->name);
  EXPECT_EQ(found.box->holds[1]->name, "small");
  EXPECT_EQ(found.box->holds[2], found.box->holds[0]);

  for (std::size_t size = 0; size < file.size(); size += 9'973) {
    EXPECT_THROW(read_box(file.substr(0, size)), Failure) << size;
  }
}

TEST_F(SavedObjects, OfAnUnknownClassAreLeftOut) {
  const auto box = std::make_shared<Thing>("box");
  const auto lamp = std::make_shared<Lamp>(std::string(100'000, 'l'));
  box->holds = {std::make_shared<Thing>("cup"), lamp, lamp, std::make_shared<Thing>("spoon")};
  auto file = write(box);
  // The new name is as long as the old one, so the lengths in the file still hold, and the length
  // of the body lets the reader step over the lamp's 100'000 bytes and more.
  file.replace(file.find("::Lamp"), 6, "::Lomp");

  EXPECT_THROW(read_box(file), Failure);
  // With skipped left out of the mask, an object that is left out doesn't throw. It becomes a null
  // pointer, also where the same lamp is named again.
  const auto found = read_box(file, Stream::bad | Stream::fail);
  EXPECT_EQ(found.state, Stream::skipped);
  ASSERT_EQ(found.box->holds.size(), 4u);
  EXPECT_EQ(found.box->holds[1], nullptr);
  EXPECT_EQ(found.box->holds[2], nullptr);
  EXPECT_EQ(found.box->holds[3]->name, "spoon");
}

TEST_F(SavedObjects, OfAnotherClassThanExpectedAreRefused) {
  std::stringbuf source(write(std::make_shared<Thing>("box")));
  IStream in(source);
  std::shared_ptr<Lamp> lamp;
  in.read_header();
  EXPECT_THROW(in >> lamp, Failure);
  EXPECT_FALSE(lamp);
}

TEST_F(SavedObjects, OfAnUnregisteredClassSpoilTheFile) {
  class Stranger : public Thing {};
  std::stringbuf file;
  OStream out(file);
  EXPECT_THROW(out << std::make_shared<Stranger>(), std::logic_error);
  // A file broken off within an object must not pass for a complete one.
  EXPECT_FALSE(out.good());
}

TEST_F(SavedObjects, AreNestedWithinBounds) {
  const auto nested = [](int depth) {
    auto thing = std::make_shared<Thing>("innermost");
    // depth counts the innermost thing too: for 3 the loop wraps it twice.
    while (--depth > 0) {
      auto outer = std::make_shared<Thing>("outer");
      outer->holds = {std::move(thing)};
      thing = std::move(outer);
    }
    return thing;
  };
  EXPECT_TRUE(read_box(write(nested(deepest_object))).box);
  EXPECT_THROW(write(nested(deepest_object + 1)), Failure);

  // The writer refuses such depth, so this file is put together by hand: 100'000 more starts of a
  // thing that holds one, none of them finished. Reading must end in a Failure, not in an
  // overflowing stack.
  const auto start_of_thing = std::string(1, '\0') + sized("") + u32(1);
  auto file = "zarno::io::Stream" + u32(0) + u32(1) + u32(0) + sized("class test::Thing") + start_of_thing;
  for (int i = 0; i < 100'000; ++i) file += u32(1) + u32(1) + start_of_thing;
  EXPECT_THROW(read_box(file), Failure);
}

TEST_F(SavedObjects, ComeThroughAStreamThatHasFailedOften) {
  const TemporaryFolder folder;
  const std::string file = write(std::make_shared<Thing>("box"));
  platform::replace_file(folder / "whole", file);
  // 60 bytes end after the b of "box", in the middle of an object.
  platform::replace_file(folder / "cut", file.substr(0, 60));
  IFStream in;
  std::shared_ptr<Thing> thing;
  // If a failed read left one level of nesting counted, this many would use up the limit, and the
  // whole file would be refused afterwards.
  for (int i = 0; i < deepest_object; ++i) {
    in.open(folder / "cut");
    EXPECT_THROW(in >> thing, Failure);
  }
  in.open(folder / "whole");
  in >> thing;
  EXPECT_EQ(thing->name, "box");
}

TEST_F(SavedObjects, SayWhatIsWrongInTheirFile) {
  const auto file = write(std::make_shared<Thing>("box"));
  // The places are offsets in this file: 25 is the class id, 29 the length of the class name (17),
  // 50 the length of the body (20), 90 the size of the count (4) and 98 the key of the second
  // pointer. With 3 at 98 the reader expects a new object and takes the next number, the count's
  // key 3, for a class id, though just 1 and 2 have been given out.
  const struct {
    std::size_t place;
    std::uint32_t number;
    std::string text;
  } cases[] = {
      {25, 7, "Invalid factory id (7)"},
      {29, 0, "Invalid factory name length (0)"},
      {29, 4097, "Invalid factory name length (4097)"},
      {50, 19, "Object: class test::Thing - loaded more than must"},
      {50, 21, "Object: class test::Thing - loaded less than must"},
      {90, 8, "A count of holders has a wrong size."},
      {98, 3, "Invalid factory id (3)"},
  };
  for (const auto& [place, number, text] : cases) {
    auto damaged = file;
    damaged.replace(place, 4, u32(number));
    EXPECT_THAT([&] { read_box(damaged); }, ThrowsMessage<Failure>(StartsWith(text)));
  }
}

TEST_F(SavedObjects, AreCopiedByTheirOwnClass) {
  const auto lamp = std::make_shared<Lamp>("lamp");
  lamp->lit = true;
  const Object& object = *lamp;
  EXPECT_TRUE(dynamic_cast<Lamp&>(*copy_obj(object)).lit);
  class Stranger : public Thing {};
  EXPECT_THROW(copy_obj(Stranger()), FactoryExc);
}

TEST_F(SavedObjects, AreFoundByTheLongerNamesOfOlderFiles) {
  register_class<Thing>("class zarno::g::math::math::Curve");
  // Longer parts of a name are matched with shorter ones: graphics with g, and mathematics with
  // math both times.
  EXPECT_TRUE(find_factory("class zarno::graphics::mathematics::mathematics::Curve"));
  EXPECT_FALSE(find_factory("class zarno::graphics::Curve"));
}

TEST_F(SavedObjects, NeitherCrashNorFillTheMemoryFromADamagedFile) {
  // Static because the hooks are plain function pointers, so their lambdas can't capture.
  static std::size_t largest;
  largest = 0;
  __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, std::size_t size) { largest = std::max(largest, size); },
      [](const volatile void*) {});
  for (const Form form : {Form::with_lengths, Form::without_lengths, Form::before_headers}) {
    const auto file = box_in_file(form);
    for (std::size_t i = 0; i < file.size(); ++i) {
      EXPECT_THROW(read_box(file.substr(0, i)), Failure) << i;
      const auto found = read_box(file.substr(0, i), 0);
      EXPECT_TRUE(found.state & Stream::fail) << i;
      EXPECT_FALSE(found.box) << i;

      for (const int change : {0x01, 0x02, 0x04, 0x80, 0xFF}) {
        auto damaged = file;
        damaged[i] = static_cast<char>(damaged[i] ^ change);
        // The result doesn't matter, since a changed letter in a name still gives a valid file.
        // Reading has to return without asking for a huge block, even when a name length of 4
        // becomes 2'147'483'652 by its top bit.
        read_box(damaged, 0);
        Thing::part_all();
      }
    }
  }
  EXPECT_LT(largest, 200'000u);
}

}  // namespace
}  // namespace zarno::io
