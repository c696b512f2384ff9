#pragma once

#include <string>
#include <vector>

namespace zarno::game::logic {
class Game;
}

namespace zarno::game::gui {

// What is heard around a level: sounds that go on all the time, and some that come back now and then.
class LevelSounds {
 public:
  explicit LevelSounds(const logic::Game& game) : game_(game) {}
  ~LevelSounds() { stop(); }
  LevelSounds(const LevelSounds&) = delete;
  LevelSounds& operator=(const LevelSounds&) = delete;

  // What the level's description lists, or else the file of its ambience.
  void start(const std::string& description, const std::string& ambience);
  void stop();
  void update();

 private:
  struct Sound {
    std::string name;
    bool looped;
    float interval_min, interval_max;  // seconds
    float next_time = 0;
    int playing = 0;  // the number of one that is looped
  };

  bool read(const std::string& file);
  void play(Sound& sound);

  const logic::Game& game_;
  std::vector<Sound> sounds_;
};

}  // namespace zarno::game::gui
