/*
 * Writes two kinds of files for a level's designer from the loaded object data. The contour dump
 * goes through the marked places and saves each object's picture beside the one for the tasks
 * list. The catalogue first reads the objects of the campaign's levels into the shared reader,
 * then builds an HTML page in memory, saving pictures as it goes, and writes the page last. Names
 * from the data pass stays_inside() before they become part of a path that is written.
 */
#include "gui/editor/dumps.h"

#include <algorithm>
#include <array>
#include <utility>

#include "framework/graphics.h"
#include "framework/image_lib.h"
#include "gui/play_field/level_info.h"
#include "lib/log.h"
#include "logic/config.h"
#include "logic/objs_data/objs_data_reader.h"
#include "platform/files.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

// A name from the data must not lead out of the folder that is written.
bool stays_inside(const std::string& name) {
  // The slashes at both ends let one search find ".." at the start, in the middle or at the end,
  // while a name such as "a..b" passes. A name that still begins with a slash after cleaning gives
  // "//" and is refused, as is an empty one.
  const std::string path = "/" + platform::clean_name(name) + "/";
  return !name.empty() && !path.starts_with("//") && path.find("/../") == std::string::npos;
}

std::string escaped(const std::string& text) {
  constexpr std::array<std::pair<char, const char*>, 5> marks{
      {{'&', "&amp;"}, {'<', "&lt;"}, {'>', "&gt;"}, {'"', "&quot;"}, {'\'', "&#39;"}}};
  std::string html;
  for (const char letter : text) {
    // Each letter of the source is looked at once, so the "&" of a replacement isn't escaped
    // again: "a<b" becomes "a&lt;b". Bytes of longer UTF-8 letters never equal one of these marks.
    const auto mark = std::ranges::find(marks, letter, &std::pair<char, const char*>::first);
    mark == marks.end() ? html += letter : html += mark->second;
  }
  return html;
}

Plim::MemoryImage side_by_side(const Plim::Image& left, const Plim::Image& right) {
  constexpr int gap = 50;
  // The lower picture is centred on the higher one. With 100 by 80 on the left and 60 by 40 on the
  // right, the result is 210 by 80 and the right one begins at (150, 20).
  Plim::MemoryImage both(left.PixelWidth() + gap + right.PixelWidth(),
                         std::max(left.PixelHeight(), right.PixelHeight()));
  const Plim::Graphics pen(both);
  pen.PasteImage(left, 0, (both.PixelHeight() - left.PixelHeight()) / 2);
  pen.PasteImage(right, left.PixelWidth() + gap, (both.PixelHeight() - right.PixelHeight()) / 2);
  return both;
}

void read_campaign_level_objects(logic::ObjsDataReader& objs_data, const core::CampaignBase& campaign) {
  for (const InternedString id : campaign.level_ids()) {
    for (const core::LevelAction& action : campaign.level(id).actions) {
      // Other kinds of level action are passed over, as they name no level file here.
      if (const auto* const game = std::get_if<core::LevelActionData_Game>(&action))
        objs_data.read_level_objs(LevelInfo(game->fname).path);
    }
  }
}

// The picture as a JPEG file of the catalogue; one that is there already stays.
bool has_catalogue_image(const std::string& name) {
  const std::string file = "images/" + name + ".jpg";
  if (platform::exists(file)) return true;
  const auto picture = ImageLib::LoadPicture(logic::config::objects_images_folder.value() + "/" + name);
  // A picture that can't be loaded just gives false; failing to save a loaded one breaks an
  // expectation.
  return picture && ZARNO_EXPECT(ImageLib::SaveJpeg(file, *picture));
}

}  // namespace

void dump_object_contours(const logic::LevelMarking& marking, const logic::ObjsDataReader& objs_data,
                          const std::function<Picture(const logic::TasksListImages::Image&)>& task_picture) {
  for (const logic::Place& place : marking.places()) {
    if (!place.contour_dump || place.obj_name.empty()) continue;
    const std::string name = objs_data.data().presentation_name(place.obj_name);
    if (!ZARNO_EXPECT(stays_inside(name))) continue;
    // The first position alone decides the angle and mirroring with which the task picture is
    // asked for.
    const logic::PlaceQuad& quad = place.positions.front().image;
    const Picture picture = objs_data.load_image(name);
    const Picture task = task_picture({name, quad.angle, quad.mirror_x, quad.mirror_y});
    if (picture && task)
      ZARNO_EXPECT(ImageLib::SavePng("!contours/" + name + ".png", side_by_side(*picture, *task)));
  }
}

void dump_items_catalogue(logic::ObjsDataReader& objs_data, const core::CampaignBase& campaign) {
  // This must come before the loop below, or the objects that single levels add would be absent
  // from the presentations.
  read_campaign_level_objects(objs_data, campaign);
  const vantel::Skin& skin = vantel::skin();
  const auto text = [&](const std::string& key) { return escaped(platform::to_narrow(skin.text(key))); };
  std::string page = "\xEF\xBB\xBF<BODY>\n";  // by the first letters a browser knows that it is UTF-8
  for (const auto& [file_name, presentation] : objs_data.data().presentations) {
    const std::string key = "menu/objs/" + presentation->title_key;
    std::string image = file_name;
    // Cuts an ending of three letters: "lamp.png" has its dot at 8 - 4 = 4 and becomes "lamp",
    // while "lamp.jpeg" stays whole. The check of the size comes first because the subtraction is
    // unsigned and would wrap around for shorter names.
    if (image.size() >= 4 && image[image.size() - 4] == '.') image.resize(image.size() - 4);
    // The order matters: has_catalogue_image() may write a file, so it comes last, after the title
    // and the name have been checked.
    if (!skin.text_exist(key) || !stays_inside(image) || !has_catalogue_image(image)) continue;
    page += "Language file path: " + escaped(key) + "<BR>\n";
    page += "Title: " + text(key) + "<BR>\n";
    page += "Pair title: " + (skin.text_exist(key + "/pair") ? text(key + "/pair") : "") + "<BR>\n";
    page += "<img src=\"./images/" + escaped(image) + ".jpg\">\n<BR>\n";
  }
  if (!platform::replace_file("items.html", page + "</BODY>\n")) log_error("items.html can't be written.");
}

}  // namespace zarno::game::gui
