/*
 * Turns 64-bit whole numbers into capital codes and back. Decode evens out case and outer blanks
 * before it reads, and tells a malformed code from one that is too large.
 */
#include "common/Base36.h"

#include "engine/data/Text.h"

#include <charconv>

std::string Base36::Encode(int64_t value) {
  // The longest value takes 13 digits and a minus sign.
  char text[16];
  return ToUpper({text, std::to_chars(text, std::end(text), value, 36).ptr});
}

static std::nullopt_t Fail(std::string* error, const std::string& why) {
  if (error) *error = why;
  return std::nullopt;
}

std::optional<int64_t> Base36::Decode(std::string_view text, std::string* error) {
  if (text.empty()) return Fail(error, "An empty string was passed.");
  const std::string code = ToUpper(Trim(text));
  int64_t value = 0;
  const char* const end = code.data() + code.size();
  const auto read = std::from_chars(code.data(), end, value, 36);
  // This test must come first: on overflow from_chars still moves past all digits, so a long code
  // with a stray sign behind it is reported as invalid, not as too large.
  if (read.ptr != end || read.ec == std::errc::invalid_argument)
    return Fail(error, Concat("Invalid value: \"", code, "\"."));
  if (read.ec == std::errc::result_out_of_range)
    return Fail(
        error, Concat("Value \"", code, "\" would overflow since it's ",
                      code[0] == '-' ? "less than long.MinValue." : "greater than long.MaxValue."));
  return value;
}
