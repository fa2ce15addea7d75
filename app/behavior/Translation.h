#pragma once
// Texts in the player's language, for floors that stand below the translations themselves. Until
// the translations are there, every text is English.

#include <string>
#include <string_view>

struct Translation {
  static std::string (*localize)(std::string_view key, std::string_view english);
  static std::string (*language)();  // such as "de"; empty before one is chosen
};

// The text of that key, or the English one when there is none.
std::string Localized(std::string_view key, std::string_view english);
