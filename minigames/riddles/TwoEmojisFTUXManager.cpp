#include "minigames/riddles/TwoEmojisFTUXManager.h"

#include "engine/scene/World.h"
#include "minigames/riddles/TwoEmojisManager.h"
#include "minigames/riddles/TwoEmojisUIController.h"

namespace KVQ::Minigames::TwoEmojis {

using This = TwoEmojisFTUXManager;
static const auto described = Describe<This, Component>("TwoEmojisFTUXManager")
                                  .Required("FTUXText", &This::FTUXText)
                                  .Required("FTUXHand", &This::FTUXHand)
                                  .Required("hintButton", &This::hintButton);

static constexpr float kHesitationSeconds = 3;

static TwoEmojisUIController& Ui() {
  return *TwoEmojisUIController::Instance();
}

void This::ClearAway() {
  StopAllRoutines();
  FTUXHand->SetActive(false);
  FTUXText->SetActive(false);
  counting = false;
}

void This::StartFTUX() {
  ClearAway();
  Ui().SetAnswersInteractable(false);
  hintButton->SetActive(false);
  StartRoutine(ShowFTUXElements());
}

Routine This::ShowFTUXElements() {
  co_await Seconds(0.5);
  Ui().StartFTUX();
  co_await Seconds(1);
  ShowHand(Ui().FTUXNewLetterPosition());
  FTUXText->SetActive(true);
}

void This::EndFTUX() {
  ftux = false;
  checkedFTUX = true;
  ClearAway();
  StartRoutine(DelayEnablingHintButton());
  Ui().FTUXUnhighlight();
}

Routine This::DelayEnablingHintButton() {
  co_await Seconds(0.5);
  hintButton->SetActive(true);
}

void This::ShowHand(const SceneObject* tile) {
  counting = false;
  if (!tile)
    return Log::Error(Format("Transform is null, ftux is set to {0} with player lvl {1}", ftux,
                             TwoEmojisManager::GetPlayerCurrentLevel()));
  FTUXHand->SetWorldPosition(tile->worldPosition());
  FTUXHand->SetActive(true);
}

void This::HideHand() {
  FTUXHand->SetActive(false);
  counting = true;
}

void This::OnUpdate() {
  timer = counting ? timer + Time::delta() : 0;
  if (timer >= kHesitationSeconds) ShowHand(Ui().FTUXNewLetterPosition());
}

}  // namespace KVQ::Minigames::TwoEmojis
