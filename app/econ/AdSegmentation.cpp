/*
 * Sorts the player into an ad segment, stored in the player's properties, and picks knob values by
 * it. The first campaign fills the segment; any purchase turns it into "highval" the next time it
 * is read.
 */
#include "app/econ/AdSegmentation.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/data/Text.h"

std::string AdSegmentation::Segment() {
  Player& player = *App::Player();
  if (player.total_purchased > 0) player.properties->ads_segment = "highval";
  return player.properties->ads_segment;
}

static std::string_view SegmentOf(std::string_view campaign) {
  if (campaign.empty()) return "unknown";
  // These are tested before "organic" and with exact case: "Organic_lowval" gives "lowval", while
  // "Organic_LOWVAL" gives "organic".
  for (const std::string_view segment : {"highval", "lowval"})
    if (campaign.find(segment) != campaign.npos) return segment;
  return ToLower(campaign).find("organic") != std::string::npos ? "organic" : "mediumval";
}

void AdSegmentation::SetupAdSegementation(std::string_view campaign) {
  Player& player = *App::Player();
  if (!player.properties->ads_segment.empty()) return;
  player.properties->ads_segment = SegmentOf(campaign);
  player.SaveState();
}

const Json& AdSegmentation::GetSegementedConfig(std::string_view key, const Json& knobs) {
  const std::string segment = Segment();
  // Whoever is not known yet counts as medium.
  const std::string letter = segment.empty() || segment[0] == 'u' ? "m" : segment.substr(0, 1);
  // For "hint_cost" and "lowval" this looks up "hint_cost_segment", then "l".
  const Json& own = knobs[std::string(key) + "_segment"][letter];
  return own.IsNull() ? knobs[key] : own;
}
