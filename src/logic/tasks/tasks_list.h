#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "lib/io/object.h"
#include "logic/game/game_packet_client.h"
#include "logic/level_files/necessary_action.h"
#include "logic/objs/obj.h"

namespace zarno::game::logic {

class DynamicObj;
class MaterialObj;

// What the player still has to find. Each way to play has its own kind of tasks; they are counted from 0.
//
// Only some tasks are on show at a time, and only their objects can be taken. When one is done, another moves
// up by chance. The bonus task may pick a few of those still waiting: they are on show, too, but apart.
class TasksList : public io::Object {
 public:
  // Whether a click may take the object: a task on show asks for it.
  virtual bool is_task_obj(const MaterialObj& obj) const = 0;
  // What a tip points at: one object, or the two of a pair; none when there is nothing.
  virtual std::vector<MaterialObj*> tip_objs(const ObjList& objs) const = 0;
  // The open task that the object is for, one on show if there is any; -1 for none.
  virtual int index_of(const MaterialObj& obj) const = 0;
  virtual int size() const = 0;

  // Hears from now on which objects are taken. Called whenever the game has a new list or one from a saved
  // game.
  void connect(Game& game);

  int output_group() const { return output_group_; }  // how many are on show
  void set_output_group(int size) { output_group_ = size; }
  // The tasks on show. Places that have become free are filled at the first call after `mark_dirty`.
  const std::set<std::int32_t>& output_group_0_cur();
  void mark_dirty() { dirty_ = true; }
  // Takes a task off the show; it may come again.
  void drop_index(int index);

  // The bonus task's: all of them, and those not yet found. False when fewer than `count` are waiting.
  bool choose_output_group_1(int count);
  void clear_output_group_1();
  const std::set<std::int32_t>& output_group_1() const { return output_group_1_; }
  const std::set<std::int32_t>& output_group_1_cur() const { return output_group_1_cur_; }

  bool is_erased(int index) const { return erased_.contains(index); }
  bool is_active(int index) const {
    return output_group_0_.contains(index) || output_group_1_cur_.contains(index);
  }
  int num_left() const { return size() - static_cast<int>(erased_.size()); }

  const NecessaryAction& necessary_action() const { return necessary_action_; }
  void set_necessary_action(const NecessaryAction& action) { necessary_action_ = action; }
  // Does the necessary action, if it asks for this object.
  void on_dyn_obj_opened(const DynamicObj& obj);

  // False when a damaged file has brought in tasks that don't exist.
  bool has_only_own_tasks() const;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 protected:
  // Counts a task object that was taken. The task that is done with it; -1 when there is none.
  virtual int active_index_of(const MaterialObj& obj) = 0;
  // Open tasks for which the level has nothing left, now that the object was taken for another one. They are
  // done, too.
  virtual std::vector<int> tasks_without_objs(const MaterialObj& /*taken*/) { return {}; }

 private:
  void on_take_obj(const MaterialObj& obj);
  // Neither done nor on show.
  std::vector<std::int32_t> waiting_tasks() const;

  GamePacketClient client_;
  std::int32_t output_group_ = 0;
  std::set<std::int32_t> output_group_0_;
  std::set<std::int32_t> output_group_1_;
  std::set<std::int32_t> output_group_1_cur_;
  std::set<std::int32_t> erased_;
  bool dirty_ = true;
  NecessaryAction necessary_action_;
  std::string spare_text_;  // kept for the files' sake
};

}  // namespace zarno::game::logic
