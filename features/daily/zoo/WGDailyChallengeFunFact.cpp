/*
 * Shows an animal's large picture and its fact, then hides them by timer or tap. Both ways end in
 * OnDisabled, which undoes what OnEnabled set up.
 */
#include "features/daily/zoo/WGDailyChallengeFunFact.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "features/daily/zoo/DailyChallengeZooTilesConfig.h"
#include "features/daily/zoo/ZooTile.h"

DESCRIBE(WGDailyChallengeFunFact, Component) {
  REQUIRED(animalIcon, funFactText);
}

void WGDailyChallengeFunFact::ShowFunFact(const ZooTile& info) {
  // Hiding first sends a fact that is already up through OnDisabled and OnEnabled, so its time and
  // animation start anew.
  HideFunFact();
  animalIcon->SetSprite(
      DailyChallengeZooTilesConfig::GetSprite(DailyChallengeZooTileType::LARGE, info.name));
  funFactText->SetText(info.funFact);
  object()->SetActive(true);
}

void WGDailyChallengeFunFact::OnEnabled() {
  WGDailyChallengeV2Popup::CatchNextTap({this, &WGDailyChallengeFunFact::HideFunFact});
  Tween::Scale(object(), 1, 0.25f).From(0.8f).SetEase(Ease::kOutBack);
  After(FLYOUT_DURATION, "hide", {this, &WGDailyChallengeFunFact::HideFunFact});
}

void WGDailyChallengeFunFact::OnDisabled() {
  CancelTimers();
  // Without this, the next tap after the timer has run out would still be caught.
  WGDailyChallengeV2Popup::CatchNextTap({});
}
