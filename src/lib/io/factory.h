#pragma once

// The classes that saved files can hold, by the names that the files give them. Registered when the program
// starts, before the first file is read.

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "lib/io/object.h"

namespace zarno {

struct Factory {
  std::string name;
  std::shared_ptr<io::Object> (*create_obj)();
};

// The first class of a name, and the first name of a class, stay.
void register_factory(const std::type_info& type, const Factory& factory);

// `name` is "class " and the full name, as in "class zarno::game::logic::Mission".
template <class T>
void register_class(const std::string& name) {
  register_factory(typeid(T), {name, []() -> std::shared_ptr<io::Object> { return std::make_shared<T>(); }});
}

// Null when there is none. A name may spell the namespaces in their older, longer form.
const Factory* find_factory(std::string_view name);
const Factory* find_factory(const std::type_info& type);

}  // namespace zarno
