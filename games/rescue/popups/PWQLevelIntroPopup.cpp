/*
 * Fills the window from the board's current level, then leads on to play, to the out-of-lives
 * window or back to the lobby. Both ways out pass through CloseOnce, so a second tap while the
 * window is closing does nothing. The out-of-lives window receives a callback that shows this
 * intro again, so the player can come back and try once more.
 */
#include "games/rescue/popups/PWQLevelIntroPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQOutOfLivesPopup.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/shelter/PetDisplays.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/windows/CloseOnce.h"

namespace Pawlexa {

DESCRIBE(PWQLevelIntroPopup, Component) {
  REQUIRED(titleText, infoText, closeButton, playButton, petsGrid, petPortraitMoldkit);
}

// On the board, still to come, and rescued before the player left.
static PWQGameMode::Pets PetsOf(const PWQLevelData& level) {
  const PWQGameMode& mode = *PawlexaController::Instance()->currentGame();
  PWQGameMode::Pets pets;
  // The order matters to OnStart, which cuts the list off at the end: pets on the board come
  // first, those already rescued last.
  for (const auto& column : level.colData)
    if (IsPet(column->petType)) pets.push_back(column->petType);
  pets.insert(pets.end(), mode.petsSpawnList.begin(), mode.petsSpawnList.end());
  pets.insert(pets.end(), mode.petsCapturedList.begin(), mode.petsCapturedList.end());
  return pets;
}

void PWQLevelIntroPopup::OnStart() {
  closeButton->clicked.Add(this, &PWQLevelIntroPopup::OnCloseButtonClicked);
  playButton->clicked.Add(this, &PWQLevelIntroPopup::OnPlayButtonClicked);
  const auto* const board = PWQGameUIController::Instance();
  // The buttons are wired before this test, so the window can still be left when there is no level
  // to describe.
  if (!board || !board->currentData) return;
  const int required = board->currentData->petsRequired();
  titleText->SetText(
      Format(Localization::Localize("pwq_level_upper", "LEVEL {0}"), MetaGame().PlayerLevel()));
  infoText->SetText(
      Format(Localization::Localize("pwq_intro", "Rescue {0} {1} to complete the level!"), required,
             PetsWord(required)));
  const auto pets = PetsOf(*board->currentData);
  // With 11 pets the first 8 get a portrait and the last 3 are dropped, while the text still names
  // the full number required.
  for (size_t i = 0; i < pets.size() && i < MAX_PORTRAITS; ++i)
    PWQCapturedPetDisplay::Make(petPortraitMoldkit, petsGrid, pets[i]);
  PWQCapturedPetDisplay::LineUp(petsGrid, MAX_PORTRAITS);
}

void PWQLevelIntroPopup::OnPlayButtonClicked() {
  if (!CloseOnce(this)) return;
  PWQPlayer& player = *PWQPlayer::Instance();
  // The balance is tested below, so the refresh has to come first.
  player.RefreshPlayerLives();
  if (player.livesBalance >= 1) {
    App::Tracker()->track(Events::WG_LEVEL_START, Json().Set("Coin Balance", player.credits()));
  } else if (auto* const popup = MetaGame().ShowNext<PWQOutOfLivesPopup>()) {
    popup->Init({PWQGameUIController::Instance(),
                 [] { MetaGame().ShowPanelryMonolith<PWQLevelIntroPopup>(); }});
  }
}

// While the fader is busy nothing would load, and the level would lie open without a life.
void PWQLevelIntroPopup::OnCloseButtonClicked() {
  // The loading test stands first because CloseOnce already closes the window; in the other order
  // a busy fader would leave the player with neither window nor lobby.
  if (!MetaGame().IsLoadingScene() && CloseOnce(this))
    MetaGame().LoadScene(SceneType::Lobby, false);
}

}  // namespace Pawlexa
