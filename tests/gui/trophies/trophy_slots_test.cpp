/*
 * Checks which trophy each shelf offers and how the shelves below move up once one is sold out.
 * The fixture writes a small skin into a temporary folder and makes that the current folder, so
 * that the relative data paths lead there. Each test then builds TrophySlots over player_ and asks
 * it what lies where. A trophy given to the player counts at once, even for slots built earlier,
 * but the shelves move only in update.
 */
#include "gui/trophies/trophy_slots.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/files.h"
#include "skins.h"
#include "temporary_folder.h"

namespace zarno::game::gui {
namespace {

// Three shelves, one under the other.
class TrophySlotsTest : public ::testing::Test {
 protected:
  TrophySlotsTest() {
    std::filesystem::current_path(folder_.path());
    // The numbering has a gap at slot3, and reading ends there: slot4 is left out and the first
    // test counts three slots.
    platform::replace_file("data/common_skin.xml", R"(<menu><trophy-room><items_sell>
        <slot0 pos="10;0" size="100;50">
          <trophy0 fname="a0" price="10" pos="1;2" depth="3" group="a"/>
          <trophy1 fname="a1" price="20" pos="1;2" depth="3" group="a"/>
        </slot0>
        <slot1 pos="10;60" size="100;50"><trophy0 fname="b0" price="5" pos="1;2" depth="3"/></slot1>
        <slot2 pos="10;120" size="100;50"><trophy0 fname="c0" price="5" pos="1;2" depth="3"/></slot2>
        <slot4 pos="10;180" size="100;50"><trophy0 fname="never" price="5" pos="1;2" depth="3"/></slot4>
        </items_sell></trophy-room></menu>)");
    platform::replace_file("data/skin_en.xml", "<menu/>");
    platform::replace_file("data/resources.xml", "<resources/>");
    skins_.emplace();
  }
  ~TrophySlotsTest() override { std::filesystem::current_path(old_folder_); }

  static std::string name_at(const TrophySlots& slots, int y) {
    const Trophy* const item = slots.item_at({20, y});
    return item ? item->fname : "";
  }

  core::CampaignPlayer player_;

 private:
  // Members are initialised before the constructor's body runs, so this still holds the folder
  // from before the change.
  std::filesystem::path old_folder_ = std::filesystem::current_path();
  TemporaryFolder folder_;
  std::optional<Skins> skins_;
};

TEST_F(TrophySlotsTest, ASlotSellsOneAfterTheOtherAndThenMakesRoom) {
  TrophySlots slots(player_);
  ASSERT_EQ(slots.all().size(), 3u);
  EXPECT_EQ(name_at(slots, 0), "a0");
  EXPECT_EQ(name_at(slots, 50), "");
  player_.add_trophy({0, 0});
  EXPECT_EQ(name_at(slots, 0), "a1");

  // The first shelf is now sold out. One step leaves its place empty with b0 still near 60, about
  // a second later its top lies between 0 and 20, and after two more it has arrived at 0.
  player_.add_trophy({0, 1});
  slots.update(0.033f);
  EXPECT_EQ(name_at(slots, 0), "");
  EXPECT_EQ(name_at(slots, 62), "b0");
  const float after_a_second = [&] {
    for (int i = 0; i < 30; ++i) slots.update(0.033f);
    return slots.all()[1].box.top;
  }();
  EXPECT_GT(after_a_second, 0);
  EXPECT_LT(after_a_second, 20);
  for (int i = 0; i < 60; ++i) slots.update(0.033f);
  EXPECT_EQ(name_at(slots, 0), "b0");
  EXPECT_EQ(name_at(slots, 60), "c0");
  // Who comes later finds it so.
  EXPECT_EQ(name_at(TrophySlots(player_), 60), "c0");
}

TEST_F(TrophySlotsTest, TheGreatestOneOwnedCountsAndWhatIsGoneFromTheGameIsPassedOver) {
  // Trophy 1 of shelf 0 is owned without trophy 0, and still a0 is not offered. Shelf 1 has no
  // trophy 7 and there is no shelf 9, so neither shows up among the owned ones.
  player_.add_trophy({0, 1});
  player_.add_trophy({1, 7});
  player_.add_trophy({9, 0});
  player_.add_trophy({2, 0});
  const TrophySlots slots(player_);
  for (const TrophySlots::Slot& slot : slots.all()) EXPECT_EQ(slots.for_sale(slot), nullptr);
  std::string names;
  for (const Trophy& trophy : slots.owned()) names += trophy.fname + " ";
  EXPECT_EQ(names, "a1 c0 ");
}

}  // namespace
}  // namespace zarno::game::gui
