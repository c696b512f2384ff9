#pragma once

#include <iostream>
#include <set>
#include <string>

namespace zarno::game {

// What is wrong with the data; each thing is said once.
class Problems {
 public:
  void add(const std::string& problem) {
    if (said_.insert(problem).second) std::cout << problem << '\n';
  }
  // True when it is so.
  bool expect(bool fulfilled, const std::string& problem) {
    if (!fulfilled) add(problem);
    return fulfilled;
  }
  std::size_t size() const { return said_.size(); }

 private:
  std::set<std::string> said_;
};

}  // namespace zarno::game
