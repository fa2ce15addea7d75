#include "social/account/EmailAddress.h"

#include "engine/data/Text.h"

#include <algorithm>

static bool IsMadeOf(std::string_view text, std::string_view marks) {
  return !text.empty() && std::ranges::all_of(text, [marks](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
           marks.find(c) != marks.npos;
  });
}

static bool IsRun(std::string_view text) {
  return IsMadeOf(text, "!#$%&'*+/=?^_`{|}~-");
}

static bool IsLabel(std::string_view text) {
  return IsMadeOf(text, "-") && text.front() != '-' && text.back() != '-';
}

bool IsEmailAddress(std::string_view text) {
  constexpr size_t kLongest = 254;
  const size_t at = text.find('@');
  if (text.size() > kLongest || at == text.npos || at == 0) return false;
  const auto labels = Split(text.substr(at + 1), ".");
  return std::ranges::all_of(Split(text.substr(0, at), "."), IsRun) && labels.size() > 1 &&
         std::ranges::all_of(labels, IsLabel);
}
