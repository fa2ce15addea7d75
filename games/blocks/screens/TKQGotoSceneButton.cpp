/*
 * Keeps a lobby button in step with the player's bucket, level and saved game by refreshing it
 * twice a second, and checks for a life before Challenge is entered.
 */
#include "games/blocks/screens/TKQGotoSceneButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/popups/TKQOutOfLivesPopup.h"
#include "games/blocks/save/GameProgressManager.h"

namespace Tessarock {

DESCRIBE(TKQGotoSceneButton, ButtonGotoScene) {
  REQUIRED(buttonLabel);
}

// The server may change level and bucket while the lobby stands.
void TKQGotoSceneButton::OnStart() {
  ButtonGotoScene::OnStart();
  Every(0.5f, "refresh", {this, &TKQGotoSceneButton::Refresh});
  Refresh();
}

void TKQGotoSceneButton::Refresh() {
  // Lower-casing lets "B" and "b" both count as the bucket.
  if (sceneIndex == SceneType::GameMode02)
    object()->SetActive(ToLower(SlabwisePlayer::Instance()->playerBucket) == "b");
  if (sceneIndex != SceneType::Game) return;
  const int level = MetaGame().PlayerLevel();
  // A level 1 player with a saved game already reads "Level 1".
  const bool newcomer = level < 2 && !GameProgressManager::HasSavedGame(GameMode::Challenge);
  buttonLabel->SetText(newcomer ? Localization::Localize("challenge_upper", "CHALLENGE")
                                : Format("Level {0}", level));
}

bool TKQGotoSceneButton::CanProceedToGame() {
  // Lives are refreshed first, so the balance is current when it decides.
  SlabwisePlayer::Instance()->RefreshPlayerLives();
  return SlabwisePlayer::Instance()->livesBalance > 0;
}

void TKQGotoSceneButton::OnButtonClick() {
  if (sceneIndex != SceneType::Game || CanProceedToGame()) return ButtonGotoScene::OnButtonClick();
  // Calls MyButton directly, passing over ButtonGotoScene's own click, and offers the popup
  // instead.
  MyButton::OnButtonClick();
  MetaGame().ShowPanelryMonolith<TKQOutOfLivesPopup>();
}

}  // namespace Tessarock
