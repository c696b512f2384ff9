/*
 * Checks the binary form of a level's marking, written to and read from memory. A small sample
 * level goes through written() and read(), and the tests compare bytes or fields afterwards.
 * Reading needs the description as well, because the dynamic objects in the file are weighed
 * against it. Further tests build files with old record versions by hand, repair clashing place
 * numbers, and damage the bytes one at a time.
 */
#include "logic/level_files/level_marking.h"

#include <gmock/gmock.h>

#include "lib/io/file_buf.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::game::logic {
namespace {

using testing::ElementsAre;

// Name and id differ, so a mix-up of the two would be noticed. Two states matter for the places,
// which can have a position for each.
DynObjInfo drawer() {
  DynObjInfo info;
  info.obj_name = "drawer";
  info.id = "left_drawer";
  info.locked = true;
  info.key_name = "small_key";
  info.states.resize(2);
  info.states[0].presentation = "drawer_shut.png";
  info.states[0].movement.positions = {{0, {10, 20}}, {1, {10, 60}}};
  info.states[1].presentation = "drawer_open.png";
  return info;
}

LevelDescription description() {
  LevelDescription level;
  level.planes = {{1600, 768}};
  level.dyn_objs = {drawer()};
  return level;
}

// One place is free for whatever fits and one has its own object, a shadow and a link to the
// drawer. Many fields differ from their defaults, so one that isn't saved can't pass unnoticed.
std::list<Place> places() {
  Place free;
  free.index = 0;
  free.keys = {"fruit", "red"};
  PlacePosition& position = free.positions.emplace_back();
  position.plane_index = 0;
  position.position = {300.5f, 200};
  position.visible = true;
  position.name = "shelf";
  position.image.set_scale(0.5f);
  free.everpresent = false;
  free.score_group = 3;

  Place fixed = free;
  fixed.index = 1;
  fixed.obj_name = "apple";
  fixed.shadow_name = "round.png";
  fixed.shadow_offset = {4, 8};
  // The 2 is the number of the drawer's states; the place ends up with two positions, as the first
  // test checks.
  fixed.link_dyn_obj("left_drawer", 2);
  return {free, fixed};
}

std::string written(const LevelMarking& marking) {
  io::MemBuf bytes;
  io::OStream out(bytes);
  marking.write_marking(out);
  // Needed before the bytes are taken, as the stream may still hold the last of them.
  out.flush();
  return bytes.str();
}

LevelMarking read(const std::string& bytes, LevelDescription level = description()) {
  LevelMarking marking("level", std::move(level));
  io::MemBuf buffer(bytes);
  io::IStream in(buffer);
  marking.read_marking(in);
  return marking;
}

std::vector<int> indexes(const LevelMarking& marking) {
  std::vector<int> indexes;
  for (const Place& place : marking.places()) indexes.push_back(place.index);
  return indexes;
}

TEST(LevelMarking, IsTheSameFileAfterReadingAndWriting) {
  LevelMarking marking("level", description());
  marking.set_places(places());
  // The places already use 0 and 1. Two numbers taken here bring the counter to 2; left at 0, it
  // would be raised on reading and the bytes would differ.
  marking.take_next_id();
  marking.take_next_id();
  const std::string bytes = written(marking);
  const LevelMarking again = read(bytes);
  // Compared as a bool, so a failure doesn't print the binary content.
  EXPECT_TRUE(written(again) == bytes);

  const Place& fixed = again.places().back();
  EXPECT_EQ(fixed.obj_name, "apple");
  // The keys are given in the opposite order: it plays no part in the comparison.
  EXPECT_EQ(fixed.keys, (KeysHolder{"red", "fruit"}));
  EXPECT_EQ(fixed.positions, places().back().positions);
  EXPECT_EQ(fixed.positions.size(), 2u);
}

TEST(LevelMarking, ItsDynamicObjectsHoldUntilTheDescriptionChanges) {
  const std::string bytes = [] {
    LevelDescription moved = description();
    moved.dyn_objs[0].states[0].position.image.corners[2].x += 0.05f;  // as another build calculates it
    return written(LevelMarking("level", moved));
  }();
  // A difference of 0.05 in a corner is tolerated and the value from the file stays: 64.05, not
  // the 64 of the description.
  EXPECT_EQ(read(bytes).dyn_objs()[0].states[0].position.image.corners[2].x, 64.05f);

  LevelDescription changed = description();
  changed.dyn_objs[0].key_name = "golden_key";
  // A real difference, such as another key, makes the description win over the file.
  EXPECT_EQ(read(bytes, changed).dyn_objs(), changed.dyn_objs);
}

TEST(LevelMarking, NumbersItsPlacesAnew) {
  // The first owner of a number keeps it, and later ones get the next number from the counter,
  // which is first raised above the highest in use. With 5, 5 the second place becomes 6 and 7 is
  // next. For three places with -1 the first stays, the others become 0 and 1, and 2 is next.
  const struct {
    std::vector<int> saved;
    int next_id;
    std::vector<int> repaired;
    int next_id_after;
  } cases[] = {
      {{5, 5}, 5, {5, 6}, 7},
      {{0, 1, 1}, 0, {0, 1, 2}, 3},
      {{-1, -1, -1}, 0, {-1, 0, 1}, 2},
  };
  for (const auto& [saved, next_id, repaired, next_id_after] : cases) {
    LevelMarking marking("level", description());
    std::list<Place> numbered;
    for (const int index : saved) {
      numbered.push_back(places().front());
      numbered.back().index = index;
    }
    marking.set_places(numbered);
    // The counter starts at 0, so taking `next_id` numbers sets it to that value before saving.
    for (int i = 0; i < next_id; ++i) marking.take_next_id();
    LevelMarking again = read(written(marking));
    EXPECT_EQ(indexes(again), repaired);
    EXPECT_EQ(again.take_next_id(), next_id_after);
  }
}

// The versions that the records of a file of some age have.
struct Age {
  int marking, place, position, quad;
};

// Later versions only append fields, so each version's block follows the shorter record before it.
void write_quad(io::OStream& out, int version) {
  out.write_u8(version);
  for (const float value : {0.1f, 0.2f, 0.3f, 0.4f, 0.5f, 0.6f, 2.0f}) out << value;
  out << true << 10 << 20 << 30;
  // The loop variable turns the integers into floats, and its type decides what is written. The
  // pairs are x and y of four corners; the third is {9, 8}, which the test looks up as index 2.
  for (const float coordinate : {-9, -8, 9, -8, 9, 8, -9, 8}) out << coordinate;
  if (version >= 4) out << 18.0f << 16.0f << 0.25f << 0.75f;
  if (version >= 5) out << true << false;
  if (version >= 6) out << 1.0f << 2.0f << 3.0f;
}

// Writes a file with one place, field by field, leaving out what the given versions didn't have.
// Types matter: versions take one byte, other values whatever the stream writes for their type.
std::string file_of(const Age& age) {
  io::MemBuf bytes;
  io::OStream out(bytes);
  out.write_u8(age.marking);
  // Version 0 alone has these numbers ahead of the places, and the reader must get past them.
  if (age.marking == 0) out << 1 << 0 << 0 << 1024 << 768 << 2 << 1600 << 768 << 1700 << 768;
  out << 1;
  out.write_u8(age.place) << std::string("left_drawer") << 1;
  out.write_u8(age.position) << 0 << 1 << 30.0f << 40.0f << 5 << true;
  // A position holds two quads; both get the same values here.
  write_quad(out, age.quad);
  write_quad(out, age.quad);
  if (age.position >= 1) out << std::string("label");
  out << std::string("apple") << std::string("round.png") << 1.5f << 2.5f;
  out.write_u8(0) << 1 << std::string("fruit");
  if (age.place >= 1) out << true;
  if (age.place >= 2) out << 6;
  if (age.place >= 3) out << false << false;
  if (age.place >= 4) out << 11;
  // What follows the places depends on the version: three numbers in version 2, two zeros from
  // version 3 on, and then the counter from version 4 on.
  if (age.marking == 2) out << 1 << 77 << 0;
  if (age.marking >= 3) out << 0 << 0;
  if (age.marking >= 4) out << 12;
  out.flush();
  return bytes.str();
}

TEST(LevelMarking, FilesOfEveryAgeAreRead) {
  for (const Age& age :
       {Age{0, 0, 0, 3}, Age{1, 1, 0, 4}, Age{2, 2, 1, 5}, Age{3, 3, 1, 6}, Age{4, 4, 1, 6}}) {
    SCOPED_TRACE(age.marking);
    LevelMarking marking = read(file_of(age));
    ASSERT_EQ(marking.places().size(), 1u);
    EXPECT_EQ(marking.dyn_objs(), description().dyn_objs);
    // Older files have no counter, and their place has no number either (-1), so counting starts
    // at 0.
    EXPECT_EQ(marking.take_next_id(), age.marking >= 4 ? 12 : 0);

    const Place& place = marking.places().front();
    EXPECT_EQ(place.dyn_obj_id, "left_drawer");
    EXPECT_EQ(place.obj_name, "apple");
    EXPECT_EQ(place.shadow_offset, (math::Vector2<float>{1.5f, 2.5f}));
    EXPECT_EQ(place.keys, KeysHolder{"fruit"});
    EXPECT_EQ(place.light, age.place >= 1);
    EXPECT_EQ(place.score_group, age.place >= 2 ? 6 : 0);
    // The file says false from version 3 on; before that the field is missing and the default is
    // true.
    EXPECT_EQ(place.everpresent, age.place < 3);
    EXPECT_EQ(place.index, age.place >= 4 ? 11 : -1);

    const PlacePosition& position = place.positions.front();
    EXPECT_EQ(position.position, (math::Point2<float>{30, 40}));
    EXPECT_EQ(position.name, age.position >= 1 ? "label" : "");
    EXPECT_EQ(position.image.angle, 0.6f);
    EXPECT_THAT(position.image.tint_color, ElementsAre(10, 20, 30));
    EXPECT_EQ(position.image.corners[2], (math::Point2<float>{9, 8}));
    EXPECT_EQ(position.image.size.width, age.quad >= 4 ? 18 : 128);
    EXPECT_EQ(position.image.pivot.y, age.quad >= 4 ? 0.75f : 0.5f);
    EXPECT_EQ(position.image.mirror_x, age.quad >= 5);
    EXPECT_EQ(position.image.reserved[2], age.quad >= 6 ? 3 : 0);
  }
}

TEST(LevelMarking, DamagedFilesGiveAnErrorOrALevelThatWorks) {
  LevelMarking marking("level", description());
  marking.set_places(places());
  const std::string bytes = written(marking);
  // No shorter piece of the file may pass for a complete one, not even when it lacks just the last
  // byte.
  for (std::size_t size = 0; size < bytes.size(); ++size) {
    EXPECT_THROW(read(bytes.substr(0, size)), io::Failure) << "cut after " << size;
  }
  int refused = 0;
  for (std::size_t i = 0; i < bytes.size(); ++i) {
    // Flips the lowest bit, the highest bit, or all eight, so the byte always changes.
    for (const int change : {0x01, 0x80, 0xFF}) {
      std::string damaged = bytes;
      damaged[i] = static_cast<char>(damaged[i] ^ change);
      // Refusal means io::Failure; another kind of exception fails the test.
      try {
        const LevelMarking survivor = read(damaged);
        for (const Place& place : survivor.places()) {
          // Also false for NaN, so an unusable coordinate must have been refused in reading. A
          // surviving place must have at least one position for this line to work.
          EXPECT_LT(std::abs(place.positions.front().position.x), 1e6f);
          ObjPlacement("apple", place, 0);
        }
      } catch (const io::Failure&) {
        ++refused;
      }
    }
  }
  // Guards against a reader that accepts whatever it gets.
  EXPECT_GT(refused, 0);
}

}  // namespace
}  // namespace zarno::game::logic
