#pragma once
// Whole numbers with the digits 0 to 9 and A to Z: short codes that players can type, as in
// invitations of friends.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class Base36 {
 public:
  static std::string Encode(int64_t value);
  // Small letters and blanks around the code are fine. None when it is no number or too large; the
  // error says which.
  static std::optional<int64_t> Decode(std::string_view text, std::string* error = nullptr);
};
