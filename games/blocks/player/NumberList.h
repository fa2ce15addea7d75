#pragma once
// A list that the block puzzle keeps in the settings as JSON text. What cannot be read changes
// nothing.

#include <string>
#include <string_view>
#include <vector>

// [2,3,4]
struct NumberList : std::vector<int> {
  using vector::vector;
  NumberList(std::vector<int> numbers) : vector(std::move(numbers)) {}

  friend std::string ToText(const NumberList& list);
  friend bool FromText(std::string_view text, NumberList& list);
};
