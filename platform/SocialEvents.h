#pragma once
// Tells the social network what players do, so that it can show adverts to the right ones. Works
// from when the player's side of the network was started. A desktop writes down what it would be
// sent (see TrackingFile.h).

#include "engine/data/Json.h"

#include <string_view>

class SocialEvents {
 public:
  static void Start();
  static bool started();

  static void LogEvent(std::string_view name, float valueToSum, const Json& parameters);
  static void LogPurchase(float amount, std::string_view currency, const Json& parameters);
};
