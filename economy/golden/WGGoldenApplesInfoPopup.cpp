/*
 * Hides the onlyInLevels part during a daily challenge, decided anew each time the popup is
 * enabled.
 */
#include "economy/golden/WGGoldenApplesInfoPopup.h"

#include "app/player/PlayerHooks.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(WGGoldenApplesInfoPopup, Component) {
  FIELDS(onlyInLevels);
}

void WGGoldenApplesInfoPopup::OnEnabled() {
  if (onlyInLevels) onlyInLevels->SetActive(!PlayerHooks::Get().playingDailyChallenge());
}
