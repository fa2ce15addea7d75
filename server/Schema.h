#pragma once
// Checks a value against a JSON schema, as editors do while somebody types: what is written in
// server/data is refused for the same reasons there and here. Of the standard it knows what those
// schemas use: type, enum, minimum, maximum, pattern, required, properties, patternProperties,
// additionalProperties, propertyNames, minProperties, items, minItems, anyOf and $ref within the
// schema.

#include "engine/data/Json.h"

#include <string>
#include <vector>

struct Schema {
  // Each place that does not fit and why, such as "golden.coins is -3000, below 0".
  static std::vector<std::string> Faults(const Json& schema, const Json& value);
};
