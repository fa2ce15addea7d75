// A daily level is played in the game's own scene, with another controller, another board and a bar
// of stars.

#include "app/InPlaceOf.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/level/WGDailyChallengeMainController.h"
#include "features/daily/level/WGDailyChallengeWordRegion.h"
#include "ui/stage/StagePart.h"

// A template that is first read during a challenge holds the daily class too, and ordinary copies
// are made of it later. So the daily classes must not describe themselves: both have the same
// fields.
template <class Ordinary, class Daily>
struct InDailyLevels : AnyInPlaceOf {
  static Component* Make() {
    return WGDailyChallengeManager::PlayingChallenge() ? new Daily : new Ordinary;
  }
  InDailyLevels()
      : AnyInPlaceOf(kWordGames, typeid(Ordinary), Make, std::source_location::current()) {}
};

static const InDailyLevels<MainController, WGDailyChallengeMainController> controller;
static const InDailyLevels<WordRegion, WGDailyChallengeWordRegion> board;
static const StagePart bar(kWordGames, StagePart::TopBar, 10, "features/daily/StarBar",
                           &WGDailyChallengeManager::PlayingChallenge);
