#pragma once
// What makes a request to the sweepstakes server its own: id, time, seed and the signature over
// them. The server computes the same from the text that it receives.

#include "engine/data/Json.h"

namespace Dovrelin {

class Security {
 public:
  // A payload that is no object counts as none.
  static std::string Sign(const std::vector<std::string>& params, const Json& payload);
  static std::string RequestId();  // 13 or 14 hexadecimal digits
  static int UnixTimestamp();
  static int Seed();
  static std::string OpenUdidGenerator(std::string_view id);
};

}  // namespace Dovrelin
