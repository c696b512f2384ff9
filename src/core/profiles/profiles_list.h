#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

#include "core/profiles/profile.h"
#include "core/saved_file.h"

namespace zarno::game::core {

// All players of this machine, in the file "saves/profiles.dat". Saved once more at its end.
class ProfilesList {
 public:
  // Reads the file if there is one.
  explicit ProfilesList(const std::string& path);
  ~ProfilesList() { save(); }
  ProfilesList(const ProfilesList&) = delete;
  ProfilesList& operator=(const ProfilesList&) = delete;

  // False, with the old file still there, when it fails; the log says why.
  bool save() const { return file_.save(); }

  std::size_t size() const { return profiles_.size(); }
  bool empty() const { return profiles_.empty(); }
  // Null beyond the end.
  std::shared_ptr<Profile> at(std::size_t index) const;
  // Where the first of the name is; `size` when there is none.
  std::size_t index_of(const std::string& name) const;
  bool contains(const std::string& name) const { return index_of(name) < size(); }
  std::shared_ptr<Profile> find(const std::string& name) const { return at(index_of(name)); }

  // Nothing happens when there is one of the same name.
  void add(std::shared_ptr<Profile> profile);
  // The last one takes the place.
  void remove_at(std::size_t index);

 private:
  std::vector<std::shared_ptr<Profile>> profiles_;
  SavedFile file_;
};

}  // namespace zarno::game::core
