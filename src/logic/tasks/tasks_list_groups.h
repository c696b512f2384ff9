#pragma once

#include <map>
#include <string>

#include "logic/objs_data/keys_holder.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {

class ObjData;
class ObjsDataManager;

// Items never do: they can be taken before anybody asks for their group. Nor does what holds others.
bool belongs_to_group(const ObjsDataManager& objs_data, const ObjData& obj, const KeysHolder& keys);

// Asks for groups of things, such as "five fruits". Everything with the group's keys counts; the task is done
// with its last thing. What has the keys of several groups counts for one of them; the others then ask for no
// more than the level still has.
class TasksListGroups : public TasksList {
 public:
  struct Group {
    std::string title_key;
    KeysHolder keys;
    std::int32_t num_left = 0;

    void save(io::OStream& out) const;
    void load(io::IStream& in);
  };

  // One thing more for the group of that title. The keys are those of the first call.
  void add_group(const std::string& title_key, const KeysHolder& keys);
  // In the order of their titles.
  const Group& group_at(int index) const;

  bool is_task_obj(const MaterialObj& obj) const override { return active_group_of(obj) >= 0; }
  std::vector<MaterialObj*> tip_objs(const ObjList& objs) const override;
  int index_of(const MaterialObj& obj) const override;
  int size() const override { return static_cast<int>(groups_.size()); }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 protected:
  int active_index_of(const MaterialObj& obj) override;
  std::vector<int> tasks_without_objs(const MaterialObj& taken) override;

 private:
  int active_group_of(const MaterialObj& obj) const;

  std::map<std::string, Group> groups_;  // by title
};

}  // namespace zarno::game::logic
