#pragma once
// So many of a thing that can be given away: "credits", "no_ads" and others that Rewards knows.

#include "app/support/SerializableKeyValuePair.h"
#include "engine/data/Decimal.h"

#include <string>

struct ConsumableAmountPair : SerializableKeyValuePair<std::string, Decimal> {
  int Scale = 1;
};
