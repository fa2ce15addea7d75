#include "features/dailyquestion/DailyQuestionScreens.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"

using Entry = DailyQuestionEntry;
using Intro = DailyQuestionPopup;
using Incorrect = DailyQuestionIncorrectPopup;
using Reward = DailyQuestionRewardPopup;

static const auto describedEntry = Describe<Entry, WGUnlockableUIElement>("DailyQuestionEntry")
                                       .Required("indicatorBadge", &Entry::indicatorBadge);
static const auto describedIntro = Describe<Intro, Component>("DailyQuestionPopup")
                                       .Required("playButton", &Intro::playButton)
                                       .Required("closeButton", &Intro::closeButton);
static const auto describedIncorrect = Describe<Incorrect, Component>("DailyQuestionIncorrectPopup")
                                           .Required("okButton", &Incorrect::okButton);
static const auto describedReward =
    Describe<Reward, Component>("DailyQuestionRewardPopup")
        .Required("description", &Reward::description)
        .Required("rewardGroup", &Reward::rewardGroup)
        .Required("rewardValue", &Reward::rewardValue)
        .Required("rewardImg", &Reward::rewardImg)
        .Field("coinSp", &Reward::coinSp)
        .Field("gemSp", &Reward::gemSp)
        .Required("collectButton", &Reward::collectButton)
        .Required("bonusQuestionGroup", &Reward::bonusQuestionGroup)
        .Required("bonusQuestionButton", &Reward::bonusQuestionButton)
        .Required("coinAnim", &Reward::coinAnim)
        .Required("gemAnim", &Reward::gemAnim);

// ---- in the lobby ----

EntryState Entry::State() const {
  EntryState state = WGUnlockableUIElement::State();
  if (!FeatureLocked() && !IsEligible())
    state.timeLeft = DateTimeCheat::Today().AddDays(1) - DateTimeCheat::Now();
  return state;
}

void Entry::UpdateButton() {
  buttonToLock->SetInteractable(IsEligible());
  indicatorBadge->SetActive(IsEligible());
}

// ---- the windows ----

// Its first tap runs `action`, and no other does.
static void OnFirstTap(Button* button, Component* owner, Action action) {
  button->SetInteractable(true);
  button->clicked.Set(owner, [button, action] {
    button->SetInteractable(false);
    action();
  });
}

void Intro::OnCreated() {
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  OnFirstTap(playButton, this, [this] {
    Play();
    KVQWindow::CloseWindow(object());
  });
}

void Incorrect::OnCreated() {
  OnFirstTap(okButton, this, [this] {
    Complete();
    KVQWindow::CloseWindow(object());
  });
}

void Reward::ShowReward(std::string_view text, int amount, bool gems, Action onCollect) {
  description->SetText(text);
  rewardValue->SetText(ToText(amount));
  rewardImg->SetSprite(gems ? gemSp : coinSp);
  coinAnim->object()->SetActive(!gems);  // both counters have the same place
  gemAnim->object()->SetActive(gems);
  rewardGroup->SetActive(true);
  bonusQuestionGroup->SetActive(false);
  OnFirstTap(collectButton, this, std::move(onCollect));
}

void Reward::PlayGain(int amount, bool gems, Action then) {
  if (gems) return gemAnim->PlayGain(amount, std::move(then), rewardImg->object());
  const Decimal coins = App::Player()->credits();
  coinAnim->OnCompleteCallback = std::move(then);
  coinAnim->SetCoinStartPosition(rewardImg->object()->worldPosition());
  coinAnim->Play(coins - amount, coins);
}

void Reward::OfferBonus(std::string_view text, Action onAccept) {
  description->SetText(text);
  rewardGroup->SetActive(false);
  bonusQuestionGroup->SetActive(true);
  Tween::Alpha(bonusQuestionGroup, 1, 0.25f).From(0);
  OnFirstTap(bonusQuestionButton, this, std::move(onAccept));
}

void Reward::Close() {
  KVQWindow::CloseWindow(object());
}
