/*
 * Makes a new directory under the system's temporary folder and deletes it with its contents on
 * destruction.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

// A folder of the test's own, gone with its owner.
class TemporaryFolder {
 public:
  TemporaryFolder() : path_((std::filesystem::temp_directory_path() / "test-XXXXXX").string()) {
    // mkdtemp replaces the X's in path_ itself, which then holds the real name.
    if (!mkdtemp(path_.data())) std::abort();
  }
  ~TemporaryFolder() {
    // With an error code, a failed removal doesn't throw out of the destructor.
    std::error_code ignored;
    std::filesystem::remove_all(path_, ignored);
  }
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;

  const std::string& path() const { return path_; }
  std::string operator/(const std::string& name) const { return path_ + "/" + name; }

 private:
  std::string path_;
};
