/*
 * Keeps the players in memory, filled from the file on construction and written back through the
 * same SavedFile. Every profile enters by `add`, which lets no null in, so the other methods can
 * dereference what they find.
 */
#include "core/profiles/profiles_list.h"

#include <algorithm>
#include <utility>

#include "core/read_items.h"
#include "lib/log.h"

namespace zarno::game::core {
namespace {

LogRecord log_record() {
  static LogChannel channel("Core.Profiles");
  return channel.record();
}

}  // namespace

ProfilesList::ProfilesList(const std::string& path)
    : file_(
          path,
          [this](io::IStream& in) {
            in.read_u32();
            // Of two profiles with one name in the file, the first stays.
            read_items<std::shared_ptr<Profile>>(in, [this](auto profile) { add(std::move(profile)); });
          },
          [this](io::OStream& out) { out.write_u32(0) << profiles_; }) {
  file_.load();
  log_record() << size() << " players are known.";
}

std::shared_ptr<Profile> ProfilesList::at(std::size_t index) const {
  return index < size() ? profiles_[index] : nullptr;
}

std::size_t ProfilesList::index_of(const std::string& name) const {
  const auto found = std::ranges::find(profiles_, name, [](auto& profile) { return profile->name(); });
  return static_cast<std::size_t>(found - profiles_.begin());
}

void ProfilesList::add(std::shared_ptr<Profile> profile) {
  // The null test must come first, as the name is read next.
  if (profile && !contains(profile->name())) profiles_.push_back(std::move(profile));
}

void ProfilesList::remove_at(std::size_t index) {
  if (index >= size()) return;
  log_record() << profiles_[index]->name() << " is removed.";
  // [a, b, c] without index 0 becomes [c, b], so an index kept from before may mean another
  // player.
  std::swap(profiles_[index], profiles_.back());
  profiles_.pop_back();
}

}  // namespace zarno::game::core
