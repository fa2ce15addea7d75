#pragma once
// Values as indented text, for debug logs.

#include <string>

class Json;

class PrettyPrint {
 public:
  // `types` names the kind behind each number and truth value.
  static std::string printJSON(const Json& value, bool types = false,
                               bool singleLineOutput = false);
};
