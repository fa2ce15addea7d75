/*
 * Runs the tutorial of the first riddle: after a short delay it shows a text and a hand over the
 * next tile. Each right letter hides the hand and restarts a countdown, and when that runs out the
 * hand comes back. Starting and ending both go through ClearAway, so no routine of an earlier
 * stage lives on.
 */
#include "minigames/riddles/TwoEmojisFTUXManager.h"

#include "engine/scene/World.h"
#include "minigames/riddles/TwoEmojisManager.h"
#include "minigames/riddles/TwoEmojisUIController.h"

namespace KVQ::Minigames::TwoEmojis {

DESCRIBE(TwoEmojisFTUXManager, Component) {
  REQUIRED(FTUXText, FTUXHand, hintButton);
}

static constexpr float kHesitationSeconds = 3;

void TwoEmojisFTUXManager::ClearAway() {
  StopAllRoutines();
  FTUXHand->SetActive(false);
  FTUXText->SetActive(false);
  counting = false;
}

void TwoEmojisFTUXManager::StartFTUX() {
  ClearAway();
  Ui().SetAnswersInteractable(false);
  hintButton->SetActive(false);
  StartRoutine(ShowFTUXElements());
}

Routine TwoEmojisFTUXManager::ShowFTUXElements() {
  co_await Seconds(0.5);
  Ui().StartFTUX();
  co_await Seconds(1);
  ShowHand(Ui().FTUXNewLetterPosition());
  FTUXText->SetActive(true);
}

void TwoEmojisFTUXManager::EndFTUX() {
  ftux = false;
  checkedFTUX = true;
  ClearAway();
  // Has to follow ClearAway, which stops all routines and would stop this one too.
  StartRoutine(DelayEnablingHintButton());
  Ui().FTUXUnhighlight();
}

Routine TwoEmojisFTUXManager::DelayEnablingHintButton() {
  co_await Seconds(0.5);
  hintButton->SetActive(true);
}

void TwoEmojisFTUXManager::ShowHand(const SceneObject* tile) {
  // Cleared before the null check, so that a missing tile is logged once and not again on each
  // update.
  counting = false;
  if (!tile)
    return Log::Error(Format("Transform is null, ftux is set to {0} with player lvl {1}", ftux,
                             TwoEmojisManager::Instance()->GetPlayerCurrentLevel()));
  FTUXHand->SetWorldPosition(tile->worldPosition());
  FTUXHand->SetActive(true);
}

void TwoEmojisFTUXManager::HideHand() {
  FTUXHand->SetActive(false);
  counting = true;
}

void TwoEmojisFTUXManager::OnUpdate() {
  // Not counting also resets the timer, so every wait starts from zero.
  timer = counting ? timer + Time::delta() : 0;
  if (timer >= kHesitationSeconds) ShowHand(Ui().FTUXNewLetterPosition());
}

}  // namespace KVQ::Minigames::TwoEmojis
