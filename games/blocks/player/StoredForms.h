#pragma once
// Values that the block puzzle keeps in the settings as JSON text. What cannot be read changes
// nothing.

#include "engine/data/DateTime.h"

#include <vector>

// [2,3,4]
struct NumberList : std::vector<int> {
  using vector::vector;
  NumberList(std::vector<int> numbers) : vector(std::move(numbers)) {}

  friend std::string ToText(const NumberList& list);
  friend bool FromText(std::string_view text, NumberList& list);
};

// "2024-05-06T07:08:09Z", with its quotes.
struct QuotedTime : DateTime {
  QuotedTime(DateTime time = {}) : DateTime(time) {}

  friend std::string ToText(const QuotedTime& time);
  friend bool FromText(std::string_view text, QuotedTime& time);
};
