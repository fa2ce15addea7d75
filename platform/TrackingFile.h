#pragma once
// Where a desktop keeps all that the tracking services would be sent: "tracking.jsonl" in the
// game's folder, one JSON line each, with the name of the service and the time:
//
//   {"tracker":"Amplitude","time":"2024-05-06T07:08:09Z","event":"Start Session",...}

#include "engine/data/Json.h"

#include <string>
#include <string_view>

class TrackingFile {
 public:
  // Nothing without a data folder. `facts` is an object.
  static void Add(std::string_view tracker, const Json& facts);
  static std::string Path();  // empty without a data folder
};
