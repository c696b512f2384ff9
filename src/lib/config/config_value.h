#pragma once

#include <string>
#include <utility>

#include "lib/config/config_store.h"

namespace zarno::vantel {

// A setting that the code declares with its key and default as a global object. A key that several files need
// stands once, in the `config.h` of its room; where it is declared twice all the same, both read the one
// setting and the first default counts.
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
  virtual void store_default() const = 0;
  // Throws when the setting's text is no such value.
  virtual void read() const = 0;

  std::string key_;
};

template <class Value>
class ConfigValueWithDefault : public BasicConfigValue {
 protected:
  ConfigValueWithDefault(ConfigStore& store, std::string key, Value fallback)
      : BasicConfigValue(store, std::move(key)), default_(std::move(fallback)) {}

  const Value default_;

 private:
  void store_default() const override { store_.set(key(), default_); }
};

// Keeps the value that the setting had when the program started; before that it is the default.
template <class Value>
class CachedConfigValue : public ConfigValueWithDefault<Value> {
 public:
  const Value& value() const { return value_; }

 protected:
  using ConfigValueWithDefault<Value>::ConfigValueWithDefault;

 private:
  void read() const override { value_ = this->store_.template get<Value>(this->key()); }

  mutable Value value_ = this->default_;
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
class UserConfigValue : public ConfigValueWithDefault<Value> {
 public:
  UserConfigValue(std::string key, Value fallback)
      : ConfigValueWithDefault<Value>(user_config(), std::move(key), std::move(fallback)) {}

  Value value() const { return this->store_.get(this->key(), this->default_); }
  void set(const Value& value) { this->store_.set(this->key(), value); }

 private:
  void read() const override { value(); }
};

// Gives the player's settings a first value from one of the program's.
template <class Value>
void store_user_default(std::string_view key, const ConfigValueReadOnly<Value>& value) {
  if (!user_config().exists(key)) user_config().set(key, value.value());
}

}  // namespace zarno::vantel
