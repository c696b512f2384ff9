/*
 * Keeps factories under two keys, their name and their C++ type. register_factory() enters a copy
 * in both maps, each find_factory() searches one of them, and copy_obj() goes from an object's
 * type to the copy function of its factory. The pointers handed out stay good while more factories
 * are added, as a map's entries don't move.
 */
#include "lib/io/factory.h"

#include <map>
#include <typeindex>

#include "platform/system.h"

namespace zarno {
namespace {

std::map<std::string, Factory, std::less<>>& factories_by_name() {
  static std::map<std::string, Factory, std::less<>> factories;
  return factories;
}

std::map<std::type_index, Factory>& factories_by_type() {
  static std::map<std::type_index, Factory> factories;
  return factories;
}

// "scene_graph::Node" becomes "sg::Node". The search goes on from the replaced place, so every
// occurrence is changed.
std::string with_short_namespaces(std::string name) {
  static constexpr std::pair<std::string_view, std::string_view> short_forms[] = {
      {"windows::", "win::"},    {"graphics::", "g::"},   {"mathematics::", "math::"},
      {"scene_graph::", "sg::"}, {"direct3d::", "d3d::"},
  };
  for (const auto& [long_form, short_form] : short_forms) {
    for (std::size_t at = 0; (at = name.find(long_form, at)) != std::string::npos;) {
      name.replace(at, long_form.size(), short_form);
    }
  }
  return name;
}

}  // namespace

void register_factory(const std::type_info& type, const Factory& factory) {
  // emplace() leaves an existing entry alone, so the first factory for a name or a type stays.
  factories_by_name().emplace(factory.name, factory);
  factories_by_type().emplace(type, factory);
}

const Factory* find_factory(std::string_view name) {
  const auto& factories = factories_by_name();
  auto found = factories.find(name);
  // The name as given goes first; the short form is built only when that isn't found.
  if (found == factories.end()) found = factories.find(with_short_namespaces(std::string(name)));
  return found == factories.end() ? nullptr : &found->second;
}

const Factory* find_factory(const std::type_info& type) {
  const auto& factories = factories_by_type();
  const auto found = factories.find(type);
  return found == factories.end() ? nullptr : &found->second;
}

std::shared_ptr<io::Object> copy_obj(const io::Object& object) {
  const Factory* const factory = find_factory(typeid(object));
  // A type without a factory and a factory without a copy function fail alike; the exception gets
  // the factory's name if there is one, else the type's.
  if (!factory || !factory->copy_obj)
    throw_factory_exception(factory ? factory->name : platform::readable_type_name(typeid(object).name()));
  return factory->copy_obj(object);
}

void throw_factory_exception(const std::string& name) {
  const FactoryExc exception(name);
  report_failure(SourceLocation::current(), exception);
  throw exception;
}

}  // namespace zarno
