#pragma once

#include <string>
#include <utility>

#include "lib/config/config_store.h"

namespace zarno::vantel {

// A setting that the code declares with its key and default as a global object. Each key is declared once; a
// second declaration in the same store throws.
class BasicConfigValue {
 public:
  BasicConfigValue(const BasicConfigValue&) = delete;
  BasicConfigValue& operator=(const BasicConfigValue&) = delete;

  const std::string& key() const { return key_; }

 protected:
  BasicConfigValue(ConfigStore& store, std::string key);
  ~BasicConfigValue();

  ConfigStore& store_;

 private:
  friend class ConfigStore;
  // Stores the default when the setting is missing and takes over the setting's value.
  virtual bool read() const = 0;

  std::string key_;
};

// Keeps the value that the setting had when the program started; before that it is the default.
template <class Value>
class CachedConfigValue : public BasicConfigValue {
 public:
  const Value& value() const { return value_; }

 protected:
  CachedConfigValue(ConfigStore& store, std::string key, Value fallback)
      : BasicConfigValue(store, std::move(key)), default_(std::move(fallback)), value_(default_) {}

 private:
  bool read() const override {
    const bool missing = !store_.exists(key());
    if (missing) store_.set(key(), default_);
    value_ = store_.get<Value>(key());
    return missing;
  }

  Value default_;
  mutable Value value_;
};

// A setting of the program: `const ConfigValueReadOnly<int> screen_width("screen/@lx", 1024);`
template <class Value>
class ConfigValueReadOnly : public CachedConfigValue<Value> {
 public:
  ConfigValueReadOnly(std::string key, Value fallback)
      : CachedConfigValue<Value>(app_config(), std::move(key), std::move(fallback)) {}
};

// A setting of the player's that takes effect at the next start.
template <class Value>
class UserConfigValueReadOnly : public CachedConfigValue<Value> {
 public:
  UserConfigValueReadOnly(std::string key, Value fallback)
      : CachedConfigValue<Value>(user_config(), std::move(key), std::move(fallback)) {}
};

// A setting of the player's that the program changes while it runs.
template <class Value>
class UserConfigValue : public BasicConfigValue {
 public:
  UserConfigValue(std::string key, Value fallback)
      : BasicConfigValue(user_config(), std::move(key)), default_(std::move(fallback)) {}

  Value value() const { return store_.get(key(), default_); }
  void set(const Value& value) { store_.set(key(), value); }

 private:
  bool read() const override {
    const bool missing = !store_.exists(key());
    if (missing) store_.set(key(), default_);
    return missing;
  }

  Value default_;
};

// Gives the player's settings a first value from one of the program's.
template <class Value>
void store_user_default(std::string_view key, const ConfigValueReadOnly<Value>& value) {
  if (!user_config().exists(key)) user_config().set(key, value.value());
}

}  // namespace zarno::vantel
