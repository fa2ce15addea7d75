#pragma once
// What the player record asks of higher floors and tells them. A feature plugs itself in from its
// own .cpp, so that the record knows none of them:
//
//   static const Answer playing(PlayerHooks::Get().playingDailyChallenge,
//                               [] { return WGDailyChallengeManager::PlayingChallenge(); });
//   static const Step league(PlayerHooks::Get().starsChanged, 0, [](int stars) { ... });

#include "app/Steps.h"
#include "engine/data/DateTime.h"

#include <string_view>

class Json;

struct PlayerHooks {
  static PlayerHooks& Get();

  Question<int> chapter, levelWithinChapter;  // where the player's level stands
  Question<bool> playingDailyChallenge;
  Question<bool> hintWasFreeCheck;  // the hint just used was the free one of a last check
  Question<DateTime> adsCooldownEnd;
  Question<int> nonClickerThreshold;  // who clicked fewer ads than this in a row is no non-clicker

  Steps<std::string_view> propertyChanged;  // "Level" or "Credits"
  Steps<int> starsChanged;                  // to
  Steps<int> foodGained;                    // how much
  Steps<> anyHintUsed;
  Steps<Json&> deviceFacts;  // add what the server should know of this device
  // A buyer's client was updated to a version that prolongs pauses of ads.
  Steps<> prolongAdsWatchedCooldown, prolongPurchaseCooldown;
};
