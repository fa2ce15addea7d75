#pragma once
// For tracking: by which of its buttons the player has come to an event.

#include "app/player/PlayerHooks.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

inline void CameBy(bool inLevel, AmplitudePluginHelper::FeatureAccessPoints lobby,
                   AmplitudePluginHelper::FeatureAccessPoints level,
                   AmplitudePluginHelper::FeatureAccessPoints daily) {
  const bool inDaily = PlayerHooks::Get().playingDailyChallenge();
  AmplitudePluginHelper::lastFeatureAccessPoint = !inLevel ? lobby : inDaily ? daily : level;
}
