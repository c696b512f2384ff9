/*
 * Keeps a level's renderers, moves them on by its clock and draws them from far to near. update()
 * passes on the time since its last call and then takes out those that have expired. draw() works
 * on a filtered and sorted row of raw pointers into the list, so the list mustn't lose any while
 * it runs. It cuts that row below plane 0: the scene comes before the interface, the negative
 * planes after it.
 */
#include "gui/play_field/level_renderers.h"

#include <algorithm>
#include <functional>
#include <span>
#include <utility>

#include "gui/play_field/lighting.h"
#include "gui/play_field/objs/obj_renderer.h"
#include "lib/config/config_value.h"
#include "lib/profiler.h"
#include "logic/config.h"
#include "logic/game/game.h"
#include "logic/objs/dynamic_obj.h"

namespace zarno::game::gui {
namespace {

using Renderers = std::span<BasicGameRenderer* const>;

// Of the black between the scene and what is looked at in a window of its own.
const vantel::ConfigValueReadOnly<int> dark_alpha("draw/@dyn_obj_in_separate_window__dark_alpha", 150);

// Sorts far before near: planes 2, 0 and -1 give -2, 0 and 1. Within a plane the lower level comes
// first.
std::pair<int, int> depth(const BasicGameRenderer* renderer) {
  return {-renderer->plane(), renderer->level()};
}

// Those that lie equally near share their shadows: none falls on another.
template <class BeforeEach>
void draw_in_groups(const Plim::Graphics& graphics, Renderers renderers, BeforeEach before_each) {
  while (!renderers.empty()) {
    // Needs the row sorted by depth(), as shown_renderers() leaves it; the search for the group's
    // end is a binary one.
    const auto end = std::ranges::upper_bound(renderers, depth(renderers.front()), {}, depth);
    const Renderers group(renderers.begin(), end);
    for (BasicGameRenderer* const renderer : group) renderer->draw_shadow(graphics);
    for (BasicGameRenderer* const renderer : group) {
      before_each(*renderer);
      renderer->draw(graphics);
    }
    renderers = renderers.subspan(group.size());
  }
}

void darken_scene(const Plim::Graphics& graphics) {
  Plim::Graphics pen = graphics;
  pen.UseColor({0, 0, 0, dark_alpha.value()});
  pen.FillBox({0, 0, logic::config::screen_lx.value(), logic::config::screen_ly.value()});
}

}  // namespace

BasicGameRenderer* LevelRenderers::find(const logic::Obj& obj) const {
  // A renderer whose object is gone locks to null and so matches no object.
  const auto found =
      std::ranges::find_if(renderers_, [&](const auto& one) { return one->obj().lock().get() == &obj; });
  return found == renderers_.end() ? nullptr : found->get();
}

void LevelRenderers::remove(const logic::Obj& obj) {
  std::erase_if(renderers_, [&](const auto& one) { return one->obj().lock().get() == &obj; });
}

void LevelRenderers::clear_effects() {
  std::erase_if(renderers_,
                [](const auto& renderer) { return !dynamic_cast<const ObjRenderer*>(renderer.get()); });
}

std::vector<std::shared_ptr<ObjRenderer>> LevelRenderers::obj_renderers() const {
  std::vector<std::shared_ptr<ObjRenderer>> found;
  for (const auto& renderer : renderers_) {
    if (auto one = std::dynamic_pointer_cast<ObjRenderer>(renderer)) found.push_back(std::move(one));
  }
  return found;
}

void LevelRenderers::draw(const Plim::Graphics& graphics, const logic::Game& game, Lighting& lighting,
                          const std::function<void()>& draw_interface) const {
  const std::vector<BasicGameRenderer*> shown = shown_renderers(game);
  const auto overlay = std::ranges::find_if(shown, [](const auto* one) { return one->plane() < 0; });

  const std::shared_ptr<logic::Obj> looked_at = game.dyn_obj_in_separate_window();
  bool is_lit = false;
  draw_in_groups(graphics, {shown.begin(), overlay}, [&](const BasicGameRenderer& renderer) {
    // The light and the black go in just before the object looked at, so they cover what lies
    // behind it and leave it bright. Without the first check, an effect that has no object would
    // match a null looked_at.
    if (!looked_at || renderer.obj().lock() != looked_at) return;
    lighting.draw(graphics, game);
    darken_scene(graphics);
    is_lit = true;
  });
  if (!is_lit) lighting.draw(graphics, game);
  if (draw_interface) draw_interface();
  draw_in_groups(graphics, {overlay, shown.end()}, [](const BasicGameRenderer&) {});
}

void LevelRenderers::update(const logic::Game& game) {
  const ProfileTimeMeasure measure("LevelRenderers::update");
  const float time = game.play_time();
  // The first call gives 0, and so does a clock that went back: from 30 to 0 is no step of -30.
  const float dt = std::max(time - last_time_.value_or(time), 0.0f);
  last_time_ = time;
  // They may add others meanwhile.
  for (const auto& renderer : renderers_) {
    if (!renderer->expired()) renderer->update(dt);
  }
  // The expired leave the list before on_finished() runs for any of them, so it may add or remove
  // renderers without upsetting the loop. The iterator moves on before the splice, which would
  // otherwise carry it over into the other list.
  std::list<std::shared_ptr<BasicGameRenderer>> finished;
  for (auto next = renderers_.begin(); next != renderers_.end();) {
    const auto renderer = next++;
    if ((*renderer)->expired()) finished.splice(finished.end(), renderers_, renderer);
  }
  for (const auto& renderer : finished) renderer->on_finished();
}

std::vector<BasicGameRenderer*> LevelRenderers::shown_renderers(const logic::Game& game) const {
  std::vector<BasicGameRenderer*> shown;
  shown.reserve(renderers_.size());
  for (const auto& renderer : renderers_) {
    const int plane = renderer->plane();
    // With first_plane_ at 2, planes 0 and 1 are left out, but -1 stays.
    if ((!game.is_paused() || renderer->visible_in_pause()) && (plane < 0 || plane >= first_plane_))
      shown.push_back(renderer.get());
  }
  std::ranges::stable_sort(shown, {}, depth);
  return shown;
}

}  // namespace zarno::game::gui
