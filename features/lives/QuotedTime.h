#pragma once
// A time that is kept in the settings as JSON text: "2024-05-06T07:08:09Z", with its quotes.

#include "engine/data/DateTime.h"

struct QuotedTime : DateTime {
  QuotedTime(DateTime time = {}) : DateTime(time) {}

  friend std::string ToText(const QuotedTime& time);
  friend bool FromText(std::string_view text, QuotedTime& time);  // also without the quotes
};
