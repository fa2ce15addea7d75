/*
 * Serves both lobby buttons, which differ by restartButton. OnStart notes once whether a level is
 * in progress, SetupPlayText words the label by that note, and a click ends in the base class's
 * handling.
 */
#include "games/pairs/PSQPlayButton.h"

#include "app/InPlaceOf.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/data/PSQLevel.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQPlayButton, ButtonPlayGame) {
  FIELDS(restartButton, loss);
}

static const InPlaceOf<ButtonPlayGame, PSQPlayButton> play(kPairsnap);

void PSQPlayButton::OnStart() {
  // Set before the base OnStart, so that a label set up from there already sees it.
  previousProgression = !PSQLevel::IsNew();
  ButtonPlayGame::OnStart();
  if (!restartButton) return;
  if (!PSQLevel::CanRestart()) return object()->SetActive(false);
  loss->object()->SetActive(PSQLevel::HasPicturesToCollect());
}

void PSQPlayButton::SetupPlayText() {
  ButtonPlayGame::SetupPlayText();
  if (!previousProgression) return;
  buttonLabel->SetText(restartButton ? Localization::Localize("restart_upper", "RESTART")
                                     : Localization::Localize("resume_upper", "RESUME"));
}

void PSQPlayButton::OnButtonClick() {
  // While a scene is loading, a further tap must not restart the board again.
  if (restartButton && !MetaGame().IsLoadingScene()) {
    PSQLevel::Restart();
    AdsUIController::ShowBetweenLevels();
  }
  ButtonPlayGame::OnButtonClick();
}

}  // namespace KVQ::Pairsnap
