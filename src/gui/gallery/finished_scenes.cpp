/*
 * Finds the scenes for the album and builds their pictures. finished_scenes() turns the player's
 * record of done actions into names of level files, and scene_picture() reads such a level and
 * stacks the lowest picture of each plane, centred, into one image. A record that doesn't fit the
 * campaign is skipped, and a level whose reading throws gives null.
 */
#include "gui/gallery/finished_scenes.h"

#include <algorithm>
#include <functional>
#include <map>

#include "core/session/session.h"
#include "framework/graphics.h"
#include "gui/play_field/level_info.h"
#include "lib/io/file_streams.h"
#include "lib/log.h"
#include "logic/config.h"
#include "logic/level_files/level_marking.h"

namespace zarno::game::gui {
namespace {

constexpr math::Dimensions2<int> whole_screen{1024, 768};

// The pictures that lie beneath everything else, one for each plane, the farthest first.
std::vector<Plim::SharedImageRef> load_backgrounds(const logic::ObjsDataReader& objs_data,
                                                   const std::list<logic::Place>& places) {
  struct Lowest {
    std::int32_t level;
    std::string presentation;
  };
  // std::greater puts the highest plane index first, and the pictures are later pasted in this
  // order, so nearer planes cover farther ones.
  std::map<std::int32_t, Lowest, std::greater<>> lowest;
  for (const logic::Place& place : places) {
    const logic::PlacePosition& position = place.positions.front();
    const std::string name = objs_data.data().presentation_name(place.obj_name);
    const auto presentation = objs_data.data().presentation_data(name);
    // Things that can be taken are no background, and neither is a place without presentation
    // data.
    if (!presentation || presentation->takeable) continue;
    const auto [plane, is_first] = lowest.try_emplace(position.plane_index, Lowest{position.level, name});
    // Only a strictly lower level replaces the entry: of the levels 5, 2 and 2, the first 2 stays.
    if (!is_first && position.level < plane->second.level) plane->second = {position.level, name};
  }
  std::vector<Plim::SharedImageRef> pictures;
  for (const auto& [plane, background] : lowest) {
    // A plane whose picture doesn't load is left out, so the next one may become the front of the
    // list.
    if (auto picture = objs_data.load_image(background.presentation)) pictures.push_back(std::move(picture));
  }
  return pictures;
}

}  // namespace

std::vector<std::string> finished_scenes(const core::Session& session) {
  std::vector<std::string> scenes;
  for (const auto& [level_id, action_index] : session.player()->progress().level_actions_done()) {
    const auto& actions = session.campaign().level(level_id).actions;
    const auto index = static_cast<std::size_t>(action_index);
    // The index comes from the player's progress and the actions from the campaign, so the two can
    // disagree. A negative index turns into a huge one in the cast and is refused here as well.
    if (!ZARNO_EXPECT(index < actions.size())) continue;
    const auto* const game = std::get_if<core::LevelActionData_Game>(&actions[index]);
    if (game && logic::load_level_window_size(LevelInfo(game->fname).path + ".xml") == whole_screen)
      scenes.push_back(game->fname);
  }
  return scenes;
}

std::shared_ptr<const Plim::MemoryImage> scene_picture(logic::ObjsDataReader& objs_data,
                                                       const std::string& level) {
  const std::string path = LevelInfo(level).path;
  logic::LevelMarking marking;
  try {
    // The objects are read into the caller's reader, which load_backgrounds() then uses to look up
    // names and images, so this has to come first.
    objs_data.read_level_objs(path);
    io::IArcStream in(path + ".dat");
    marking.read_marking(in);
  } catch (const std::exception& error) {
    log_error("The level " + level + " can't be shown: " + error.what());
    return nullptr;
  }
  const std::vector<Plim::SharedImageRef> pictures = load_backgrounds(objs_data, marking.places());
  if (!ZARNO_EXPECT(!pictures.empty())) return nullptr;
  // The farthest picture sets the size of the scene, up to that of the screen.
  const Plim::Image& farthest = *pictures.front();
  const auto scene =
      std::make_shared<Plim::MemoryImage>(std::min(farthest.CellWidth(), logic::config::screen_lx.value()),
                                          std::min(farthest.CellHeight(), logic::config::screen_ly.value()));
  const Plim::Graphics pen(*scene);
  for (const Plim::SharedImageRef& picture : pictures) {
    // A picture larger than the scene gets a negative offset and loses the same on both sides:
    // 1400 on 1024 starts at -188.
    pen.PasteImage(*picture, (scene->PixelWidth() - picture->CellWidth()) / 2,
                   (scene->PixelHeight() - picture->CellHeight()) / 2);
  }
  return scene;
}

}  // namespace zarno::game::gui
