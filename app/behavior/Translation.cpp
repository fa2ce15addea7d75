/*
 * Localized tests the hook on each call, so a translator plugged in later serves the next text.
 */
#include "app/behavior/Translation.h"

std::string (*Translation::localize)(std::string_view key, std::string_view english) = nullptr;
std::string (*Translation::language)() = nullptr;

std::string Localized(std::string_view key, std::string_view english) {
  return Translation::localize ? Translation::localize(key, english) : std::string(english);
}
