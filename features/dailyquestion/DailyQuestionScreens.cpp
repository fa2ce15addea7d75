/*
 * Times the lobby entry and runs the buttons of the question windows. OnFirstTap arms the play,
 * ok, collect and bonus buttons, so that each acts once per arming. The first two windows run the
 * game's own step and then close themselves. The reward window stays open between ShowReward,
 * PlayGain and OfferBonus, and the game links these through the actions it passes in.
 */
#include "features/dailyquestion/DailyQuestionScreens.h"

#include "app/support/DateTimeCheat.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(DailyQuestionEntry, WGUnlockableUIElement) {
  REQUIRED(indicatorBadge);
}
DESCRIBE(DailyQuestionPopup, Component) {
  REQUIRED(playButton, closeButton);
}
DESCRIBE(DailyQuestionIncorrectPopup, Component) {
  REQUIRED(okButton);
}
DESCRIBE(DailyQuestionRewardPopup, Popup) {
  REQUIRED(description, rewardGroup, rewardValue, rewardImg, collectButton, bonusQuestionGroup,
           bonusQuestionButton, coinAnim, gemAnim);
  FIELDS(coinSp, gemSp);
}

// ---- in the lobby ----

EntryState DailyQuestionEntry::State() const {
  EntryState state = WGUnlockableUIElement::State();
  // A locked entry keeps what its base says. Otherwise the wait runs to local midnight: at 21:30
  // it is 2 hours 30 minutes.
  if (!FeatureLocked() && !IsEligible())
    state.timeLeft = DateTimeCheat::Today().AddDays(1) - DateTimeCheat::Now();
  return state;
}

void DailyQuestionEntry::UpdateButton() {
  buttonToLock->SetInteractable(IsEligible());
  indicatorBadge->SetActive(IsEligible());
}

// ---- the windows ----

// Its first tap runs `action`, and no other does.
static void OnFirstTap(Button* button, Component* owner, Action action) {
  // ShowReward can arm the same button again after a tap has switched it off.
  button->SetInteractable(true);
  button->clicked.Set(owner, [button, action] {
    // Off before the action runs: if the action arms this button again, switching it off
    // afterwards would leave it dead.
    button->SetInteractable(false);
    action();
  });
}

void DailyQuestionPopup::OnCreated() {
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  OnFirstTap(playButton, this, [this] {
    Play();
    KVQWindow::CloseWindow(object());
  });
}

void DailyQuestionIncorrectPopup::OnCreated() {
  OnFirstTap(okButton, this, [this] {
    Complete();
    KVQWindow::CloseWindow(object());
  });
}

void DailyQuestionRewardPopup::ShowReward(std::string_view text, int amount, bool gems,
                                          Action onCollect) {
  description->SetText(text);
  rewardValue->SetText(ToText(amount));
  rewardImg->SetSprite(gems ? gemSp : coinSp);
  coinAnim->object()->SetActive(!gems);  // both counters have the same place
  gemAnim->object()->SetActive(gems);
  rewardGroup->SetActive(true);
  bonusQuestionGroup->SetActive(false);
  OnFirstTap(collectButton, this, std::move(onCollect));
}

void DailyQuestionRewardPopup::PlayGain(int amount, bool gems, Action then) {
  // `gems` must be the same as in the ShowReward before it, which left just that counter active.
  SceneObject* const from = rewardImg->object();
  gems ? gemAnim->PlayGain(amount, then, from) : coinAnim->PlayGain(amount, then, from);
}

void DailyQuestionRewardPopup::OfferBonus(std::string_view text, Action onAccept) {
  description->SetText(text);
  rewardGroup->SetActive(false);
  bonusQuestionGroup->SetActive(true);
  Tween::Alpha(bonusQuestionGroup, 1, 0.25f).From(0);
  OnFirstTap(bonusQuestionButton, this, std::move(onAccept));
}
