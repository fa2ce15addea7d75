#pragma once
// What the player record asks of higher floors and tells them. A feature plugs itself in from its
// own .cpp, as Steps.h shows, so that the record knows none of them.

#include "app/Steps.h"
#include "engine/data/DateTime.h"

#include <string_view>

class Json;

struct PlayerHooks {
  static inline Lasting<PlayerHooks> Get;

  // Where the player's level stands.
  Question<int> chapter{"PlayerHooks.chapter"};
  Question<int> levelWithinChapter{"PlayerHooks.levelWithinChapter"};
  Question<bool> playingDailyChallenge{"PlayerHooks.playingDailyChallenge"};
  // The hint just used was the free one of a last check.
  Question<bool> hintWasFreeCheck{"PlayerHooks.hintWasFreeCheck"};
  // He pays for something or watches a video, and has what it brings only after it.
  Question<bool> isAboutToHaveSomething{"PlayerHooks.isAboutToHaveSomething"};
  Question<DateTime> adsCooldownEnd{"PlayerHooks.adsCooldownEnd"};
  // Who clicked fewer ads than this in a row is no non-clicker.
  Question<int> nonClickerThreshold{"PlayerHooks.nonClickerThreshold"};

  Steps<std::string_view> propertyChanged;  // "Level" or "Credits"
  Steps<int> starsChanged;                  // to
  // The clubs' server tells a device that is new to it how much golden currency the player has:
  // what to take over. None in games where only the device counts.
  Question<std::optional<int>, int> starsTold{"PlayerHooks.starsTold"};
  // Others see his level and golden currency. True: they have surely changed. False: perhaps, so
  // compare first.
  Steps<bool> profileChanged;
  Steps<int> foodGained;  // how much
  Steps<> anyHintUsed;
  Steps<Json&> deviceFacts;  // add what the server should know of this device
  // A buyer's client was updated to a version that prolongs pauses of ads.
  Steps<> prolongAdsWatchedCooldown, prolongPurchaseCooldown;
};
