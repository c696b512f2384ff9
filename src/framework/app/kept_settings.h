#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>

#include "framework/demo/demo.h"
#include "platform/system.h"

namespace Plim {

// The few values that the program keeps from one start to the next. A played demo has them as they were.
class KeptSettings {
 public:
  KeptSettings(std::string file, Demo& demo) : store_(std::move(file)), demo_(demo) {}

  std::optional<std::uint32_t> number(std::string_view key, std::string_view name) {
    return Read<std::uint32_t>([&] { return store_.number(key, name); });
  }
  std::optional<std::string> text(std::string_view key, std::string_view name) {
    return Read<std::string>([&] { return store_.text(key, name); });
  }
  // False when the value can't be kept.
  bool set(std::string_view key, std::string_view name, platform::SettingsStore::Value value) {
    return demo_.WriteSetting([&] { return store_.set(key, name, std::move(value)); });
  }

  // Past the demo.
  platform::SettingsStore& Store() { return store_; }

 private:
  template <class Value, class Ask>
  std::optional<Value> Read(const Ask& ask) {
    const Demo::Setting answer = demo_.ReadSetting([&]() -> Demo::Setting {
      const std::optional<Value> value = ask();
      return value ? Demo::Setting(*value) : std::nullopt;
    });
    const Value* value = answer ? std::get_if<Value>(&*answer) : nullptr;
    return value ? std::optional(*value) : std::nullopt;
  }

  platform::SettingsStore store_;
  Demo& demo_;
};

}  // namespace Plim
