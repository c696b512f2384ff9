#pragma once

// The classes that saved files can hold, by the names that the files give them. Registered when the program
// starts, before the first file is read.

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "lib/exception.h"
#include "lib/io/object.h"

namespace zarno {

struct Factory {
  std::string name;
  std::shared_ptr<io::Object> (*create_obj)();
  std::shared_ptr<io::Object> (*copy_obj)(const io::Object& object);  // null for a class that has no copies
};

// The first class of a name, and the first name of a class, stay.
void register_factory(const std::type_info& type, const Factory& factory);

// `name` is "class " and the full name, as in "class zarno::game::logic::Mission".
template <class T>
void register_class(const std::string& name) {
  Factory factory{name, []() -> std::shared_ptr<io::Object> { return std::make_shared<T>(); }, nullptr};
  if constexpr (std::is_copy_constructible_v<T>) {
    factory.copy_obj = [](const io::Object& object) -> std::shared_ptr<io::Object> {
      return std::make_shared<T>(dynamic_cast<const T&>(object));
    };
  }
  register_factory(typeid(T), factory);
}

// Null when there is none. A name may spell the namespaces in their older, longer form.
const Factory* find_factory(std::string_view name);
const Factory* find_factory(const std::type_info& type);

// A copy by the object's own class. Throws FactoryExc when the class isn't registered or has no copies.
std::shared_ptr<io::Object> copy_obj(const io::Object& object);

class FactoryExc : public Exception {
 public:
  explicit FactoryExc(const std::string& name) : Exception("Factory<" + name + "> not found") {}
};
[[noreturn]] void throw_factory_exception(const std::string& name);

}  // namespace zarno
