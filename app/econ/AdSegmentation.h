#pragma once
// Players are served by what they are worth to the ads: "highval", "mediumval", "lowval",
// "organic" or "unknown". Some knobs have a value for each segment.

#include "engine/data/Json.h"

#include <string>
#include <string_view>

class AdSegmentation {
 public:
  static std::string Segment();  // empty until the campaign is known that brought the player
  static bool IsOrganic() { return Segment() == "organic"; }  // Nothing calls this yet.
  // The first campaign that is told decides, for good.
  static void SetupAdSegementation(std::string_view campaign);
  // The knob of that name, or the one that "NAME_segment" holds for the player's segment.
  static const Json& GetSegementedConfig(std::string_view key, const Json& knobs);
};
