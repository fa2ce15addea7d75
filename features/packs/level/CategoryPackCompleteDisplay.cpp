/*
 * Setup reads from the packs' manager how the level ended and starts the progress meter with it.
 * When the pack is complete, the meter also gets a callback, which leads after a pause to the
 * closing message; the button there closes the popup. Otherwise the card stays as it is, with the
 * meter on it.
 */
#include "features/packs/level/CategoryPackCompleteDisplay.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/level/CategoryPackProgressMeter.h"
#include "ui/audio/Play.h"
#include "ui/stage/StagePart.h"
#include "words/completion/LevelCompletePopup.h"

DESCRIBE(CategoryPackCompleteDisplay, Component) {
  REQUIRED(catPackMeterInstance, messageGroup, messageTextGroup, messageIcon);
  FIELDS(heightForMessage);
  FUNCTIONS(OnContinueClicked);
}
static const StagePart part(kPackGames, StagePart::CategoryPack, 0, "features/packs/Complete",
                            CategoryPacksManager::IsPlaying);

void CategoryPackCompleteDisplay::Setup(LevelCompletePopup& popup) {
  levelCompletePopup = &popup;
  const CategoryPacksManager& packs = *CategoryPacksManager::Instance();
  ShowProgressMeter(packs.IsChapterCompleted,
                    packs.IsPackCompleted(CategoryPacksManager::kCurrent));
}

void CategoryPackCompleteDisplay::ShowProgressMeter(bool isChapterComplete, bool isPackComplete) {
  // Two waits come one after the other: the meter runs this when its animation ends, and only then
  // do the 3.5 seconds start. An unfinished pack hands over an empty Action instead.
  const Action then{
      this, [this] {
        After(3.5f, "complete", {this, &CategoryPackCompleteDisplay::OnPackCompleteClicked});
      }};
  catPackMeterInstance->ShowLevelCompleteAnimation(0.1f, isChapterComplete,
                                                   isPackComplete ? then : Action());
}

// The message takes the place of both the popup's lower part and the meter, so the card is cleared
// and grown while the meter is still fading.
void CategoryPackCompleteDisplay::OnPackCompleteClicked() {
  levelCompletePopup->HideLowerUI(0.5f, 0);
  LevelCompletePopup::GrowCard(object()->parent(), heightForMessage);
  ShowPackCompleteMessage();
  catPackMeterInstance->Hide(0.5f);
}

void CategoryPackCompleteDisplay::ShowPackCompleteMessage() {
  SceneObject* const icon = messageIcon->object();
  messageGroup->object()->SetActive(true);
  // Taps stay off until the sequence has ended, 0.18 + 0.15 + 0.15 = 0.48 seconds later, so the
  // message can't be dismissed before its text is there.
  messageGroup->SetTakesInput(false);
  messageTextGroup->SetAlpha(0);
  messageIcon->SetAlpha(0);
  icon->SetScale(1.6f);
  icon->SetRotation(80);
  PlaySound("PackCounted");
  Sequence(this)
      .Append(Tween::Scale(icon, 1, 0.18f).SetEase(Ease::kInCirc))
      .Join(Tween::Rotate(icon, 0, 0.18f).SetEase(Ease::kLinear))
      .Join(Tween::Alpha(icon, 1, 0.1f).SetDelay(0.05f).SetEase(Ease::kLinear))
      .Wait(0.15f)
      .Append(Tween::Alpha(messageTextGroup->object(), 1, 0.15f))
      .Call([this] { messageGroup->SetTakesInput(true); });
}

void CategoryPackCompleteDisplay::OnContinueClicked() {
  levelCompletePopup->HandleWindowClose(false);
}
