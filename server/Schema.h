#pragma once
// Checks a value against a JSON schema, as editors do while somebody types: what is written in
// server/data is refused for the same reasons there and here. Of the standard it knows what those
// schemas use: type, enum, minimum, maximum, pattern, required, properties, patternProperties,
// additionalProperties, propertyNames, minProperties, items, minItems, anyOf and $ref within the
// schema.

#include "engine/data/Json.h"

#include <set>
#include <string>
#include <vector>

struct Schema {
  using Row = std::vector<std::string>;  // the names that lead to it; none for the whole
  struct Findings {
    std::vector<std::string> faults;   // each place and why, as "golden.coins is -3000, below 0"
    std::vector<std::string> unknown;  // names that may be new
    // What can't count, so that the rest can. An object that requires none of its members is a list
    // of rows; one that does is a row, and wrong as a whole.
    std::set<Row> refused;
  };
  // `before`: the last value that was right. Where a name of it has given way to one that the
  // schema doesn't know, somebody has mistyped it, and that is a fault.
  static Findings Look(const Json& schema, const Json& value, const Json& before);
};
