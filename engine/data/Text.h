#pragma once
// Helpers for text, which is UTF-8 everywhere. ToText and FromText write and read values the same
// way on every device, whatever its language; saved files, requests and templates rely on that.
// For a plain beginning, ending or order of texts use starts_with, ends_with and < of std::string.

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// --- Values as text -----------------------------------------------------------------------------
// A type of your own joins in with `friend std::string ToText(const X&)` inside its class (and
// `friend bool FromText(std::string_view, X&)`); logs, Format and Join can write it then.

std::string WholeToText(int64_t value);
std::string WholeToText(uint64_t value);
bool WholeFromText(std::string_view text, int64_t low, int64_t high, int64_t& value);
bool FromText(std::string_view text, uint64_t& value);

inline std::string ToText(std::string_view text) {
  return std::string(text);
}
std::string ToText(double value);  // the shortest text that reads back as the same number
std::string ToText(float value);
template <std::integral T>
std::string ToText(T value) {
  if constexpr (std::same_as<T, bool>) {
    return value ? "True" : "False";
  } else if constexpr (std::same_as<T, char>) {
    return std::string(1, value);
  } else if constexpr (std::signed_integral<T>) {
    return WholeToText(static_cast<int64_t>(value));
  } else {
    return WholeToText(static_cast<uint64_t>(value));
  }
}

// Each reads the whole text, blanks around it aside. When it does not fit the type the answer is
// false and the value stays as it was.
inline bool FromText(std::string_view text, std::string& value) {
  return value = text, true;
}
bool FromText(std::string_view text, bool& value);  // True, False in any case, 1, 0
bool FromText(std::string_view text, double& value);
bool FromText(std::string_view text, float& value);
template <std::signed_integral T>
requires(!std::same_as<T, char>) bool FromText(std::string_view text, T& value) {
  constexpr auto kHigh = static_cast<int64_t>((uint64_t{1} << (sizeof(T) * 8 - 1)) - 1);
  int64_t wide;
  if (!WholeFromText(text, -kHigh - 1, kHigh, wide)) return false;
  value = static_cast<T>(wide);
  return true;
}
template <std::unsigned_integral T>
requires(!std::same_as<T, bool> && sizeof(T) < 8) bool FromText(std::string_view text, T& value) {
  int64_t wide;
  if (!WholeFromText(text, 0, static_cast<T>(-1), wide)) return false;
  value = static_cast<T>(wide);
  return true;
}

// Format("{} of {}", 3, 10) or, where translators change the order, Format("{1}: {0}", a, b).
// Braces that name no given value stay as they are.
std::string FormatTexts(std::string_view pattern, const std::vector<std::string>& values);
std::string Format(std::string_view pattern, const auto&... values) {
  return FormatTexts(pattern, {ToText(values)...});
}

// The texts of all values in a row, without anything between them.
std::string Concat(const auto&... values) {
  std::string out;
  ((out += ToText(values)), ...);
  return out;
}

// --- Letters ------------------------------------------------------------------------------------
// A letter is what a player sees as one: an accent typed after its letter belongs to it, and comes
// out composed ("e" + accent -> "é").

std::vector<std::string> Letters(std::string_view text);
size_t LetterCount(std::string_view text);
std::string LetterAt(std::string_view text, size_t index);  // empty past the end

// None of these changes the number of letters, so "ß" becomes "ẞ" in upper case.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
std::string StripAccents(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);

// The code point that starts at byte `at`, which moves behind it. Broken bytes read as U+FFFD.
char32_t NextCodePoint(std::string_view text, size_t& at);
void AppendCodePoint(std::string& text, char32_t codePoint);
bool IsUtf8(std::string_view text);
std::string RepairUtf8(std::string_view text);  // broken bytes become U+FFFD

// --- Pieces -------------------------------------------------------------------------------------

std::string Trim(std::string_view text);
enum class EmptyParts { Keep, Drop };
std::vector<std::string> Split(std::string_view text, std::string_view separator,
                               EmptyParts empty = EmptyParts::Keep);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);
inline bool Contains(std::string_view text, std::string_view part) {
  return text.find(part) != text.npos;
}
std::string Join(const auto& values, std::string_view separator) {
  std::string out;
  bool first = true;
  for (const auto& value : values) {
    if (!first) out += separator;
    first = false;
    out += ToText(value);
  }
  return out;
}

// --- Codes --------------------------------------------------------------------------------------

std::string EscapeUrl(std::string_view text);  // for one name or value inside a URL
std::string UnescapeUrl(std::string_view text);
std::string ToHex(std::string_view bytes);  // lower case
std::optional<std::string> FromHex(std::string_view text);
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);
