#include "app/econ/AdSegmentation.h"

#include "app/App.h"
#include "app/player/Player.h"

std::string AdSegmentation::Segment() {
  Player& player = *App::Player();
  if (player.total_purchased > 0) player.properties->ads_segment = "highval";
  return player.properties->ads_segment;
}

const Json& AdSegmentation::GetSegementedConfig(std::string_view key, const Json& knobs) {
  const std::string segment = Segment();
  // Whoever is not known yet counts as medium.
  const std::string letter = segment.empty() || segment[0] == 'u' ? "m" : segment.substr(0, 1);
  const Json& own = knobs[std::string(key) + "_segment"][letter];
  return own.IsNull() ? knobs[key] : own;
}
