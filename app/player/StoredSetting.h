#pragma once
// A whole number, yes or no, a text or a date that lives in the player's settings and reads like a
// variable.

#include "app/player/Prefs.h"
#include "engine/data/Text.h"

template <class T>
class StoredSetting {
 public:
  StoredSetting(std::string_view key, T fallback = {}) : key_(key), fallback_(fallback) {}

  T get() const {
    if constexpr (std::is_same_v<T, int>) {
      return Prefs::GetInt(key_, fallback_);
    } else {
      T value = fallback_;
      FromText(Prefs::GetString(key_, ToText(fallback_)), value);
      return value;
    }
  }
  operator T() const { return get(); }

  void operator=(const T& value) {
    if constexpr (std::is_same_v<T, int>) {
      Prefs::SetInt(key_, value);
    } else {
      Prefs::SetString(key_, ToText(value));
    }
  }

 private:
  std::string_view key_;
  T fallback_;
};
