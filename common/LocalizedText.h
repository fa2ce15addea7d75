#pragma once
// A text that is named before the game runs, as in a registration, and looked up when it is told:
//
//   .name = LocalizedText("goals", "Goals")

#include "common/Localization.h"

class LocalizedText {
 public:
  constexpr LocalizedText() = default;
  constexpr LocalizedText(std::string_view key, std::string_view english)
      : key_(key), english_(english) {}

  explicit operator bool() const { return !key_.empty(); }
  std::string Text() const { return Localization::Localize(key_, english_); }

 private:
  std::string_view key_, english_;
};
