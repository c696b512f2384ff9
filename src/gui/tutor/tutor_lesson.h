#pragma once

#include <memory>

#include "core/profiles/campaign_player.h"
#include "gui/tutor/tutor_tooltip.h"
#include "logic/game/game_packet_client.h"

namespace zarno::game::gui {

class TutorPlace;

// One thing that the player is taught. It waits for its moment, and knows by what the player does whether he
// has understood; his profile remembers it under the lesson's number.
class TutorLesson {
 public:
  // The place must live longer.
  TutorLesson(TutorPlace& place, int number);
  virtual ~TutorLesson() = default;
  TutorLesson(const TutorLesson&) = delete;
  TutorLesson& operator=(const TutorLesson&) = delete;

  bool is_taught() const;
  // What it has to say now; null for nothing.
  std::shared_ptr<TutorTooltip> teach();
  // It can't wait until the player has time to listen.
  virtual bool is_urgent() const { return false; }

 protected:
  virtual std::shared_ptr<TutorTooltip> make_tooltip() = 0;
  // The player has read it.
  virtual void on_closed() {}

  void mark_taught();
  // As the player would.
  void close_tooltip();
  // The player does by himself what it would teach.
  void on_understood();
  // It has nothing to say for so many seconds.
  void wait(float seconds);
  // He has read it but may not have understood.
  void remind_soon();

  TutorPlace& place() const { return place_; }
  core::CampaignPlayer& player() const;
  int number() const { return number_; }
  // The session's.
  logic::GamePacketClient& actions() { return actions_; }

 private:
  TutorPlace& place_;
  int number_;
  float next_time_ = 0;  // the place's
  std::weak_ptr<TutorTooltip> tooltip_;
  logic::GamePacketClient actions_;
};

}  // namespace zarno::game::gui
