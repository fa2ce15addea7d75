/*
 * Shows the boxes, the countdown and the button for one more video, all drawn from the state that
 * the manager holds. Each redraw goes through UpdateDailyBonusUI, whether it comes from enabling,
 * from the manager's notification or from the countdown running out. A tap on a box opens the
 * gift, ties it to the manager and closes this popup, so what follows the gift is decided there.
 * Which box stands open is kept in the manager too and outlasts the window.
 */
#include "features/dailybonus/WGDailyBonusPopup.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SameDraw.h"
#include "app/support/DateTimeCheat.h"
#include "common/ClockText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/data/Random.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "features/dailybonus/WGDailyBonusManager.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"

#include <algorithm>

using enum DailyBonusUIState;
DESCRIBE(WGDailyBonusPopup, Popup) {
  REQUIRED(rewardsParent, pickAnotherButton, closeButton);
  FIELDS(defaultBoxSp, openBoxSp, pickARewardText, pickAnotherGroup, loadingVideoAnimation,
         watchVideoSprite, buttonContinue, timerText, timerGroup, rewardDisabledColor,
         rewardButton1, rewardButton2, rewardButton3);
  // The observer is added with nothing but the name in kRedraw, which reads the same as this
  // function. Renaming one means renaming the other.
  FUNCTIONS(UpdateDailyBonusUI);
}

static WGDailyBonusManager& Bonus() {
  return *WGDailyBonusManager::Instance();
}

// ---- coming and going ----

void WGDailyBonusPopup::Init_v2() {
  NotificationCenter::DefaultCenter()->AddObserver(this, WGDailyBonusManager::kRedraw);
  closeButton->clicked.Add(this, &WGDailyBonusPopup::OnClick_CloseButton);
  if (buttonContinue) buttonContinue->clicked.Add(this, &WGDailyBonusPopup::OnClick_ContinueButton);
  pickAnotherButton->OnConnectionClick.Add(this, &WGDailyBonusPopup::OnClick_PickAnotherButton);
  // Each handler keeps its own copy of the box, because the list in the loop is gone when a tap
  // comes.
  for (const Ref<Button>& box : {rewardButton1, rewardButton2, rewardButton3})
    if (box) box->clicked.Add(this, [this, box] { OnRewardButtonClick(box->object()); });
}

void WGDailyBonusPopup::OnEnabled() {
  Input::TakeKeys(this, {this, &WGDailyBonusPopup::OnKey});
  OnEnable_v2();
  // The countdown starts after the state has been refreshed and drawn, since its first pass
  // already asks whether there is a pick.
  StartRoutine(CheckState());
}

void WGDailyBonusPopup::OnEnable_v2() {
  // Lets the manager close this window from CloseBonusPopup.
  Bonus().bonusPopup = object();
  Bonus().UpdateUIState();  // it may have waited long, or been opened past the manager
  UpdateDailyBonusUI();
}

bool WGDailyBonusPopup::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  OnClick_CloseButton();
  return true;
}

void WGDailyBonusPopup::OnDisabled() {
  Input::LeaveKeys(this);
}

// ---- drawing ----

void WGDailyBonusPopup::UpdateDailyBonusUI() {
  const DailyBonusUIState state = Bonus().bonusUIstate;
  const bool picks = Bonus().SourceOfPick().has_value();
  AllowPicking(picks);
  // Hidden on each redraw, whatever the state; the Back key still calls its handler.
  SetShown(closeButton->object(), false);
  SetShown(timerGroup, !picks);
  // This goes before the texts, because the group for another pick clears the line that a
  // newcomer's text then fills. It may also choose the open box that UpdateReward draws at the
  // end.
  picks ? HidePickAnotherGroup() : ShowPickAnotherGroup(state == PICK_ANOTHER);
  if (state == FTUX_SHOW) ShowFtuxPickGroup();
  if (state == FTUX_REWARD) ShowFtuxRewardGroup();
  if (state == DEFAULT || state == EXTRA_REWARD) ShowPickRewardText();
  const auto& open = Bonus().revealedRewardInfo;
  UpdateReward(open ? &*open : nullptr);
}

void WGDailyBonusPopup::AllowPicking(bool allowed) {
  for (const Ref<Button>& box : {rewardButton1, rewardButton2, rewardButton3})
    if (box) box->SetInteractable(allowed);
}

void WGDailyBonusPopup::Say(const std::string& text) {
  if (!pickARewardText) return;
  pickARewardText->object()->SetActive(!text.empty());
  pickARewardText->SetText(text);
}

void WGDailyBonusPopup::ShowFtuxPickGroup() {
  Say(Localization::Localize("daily_reward_unlocked_excl_upper",
                             "DAILY REWARD UNLOCKED!\n\nTAP A BOX TO CLAIM\nYOUR PRIZE!"));
}

void WGDailyBonusPopup::ShowFtuxRewardGroup() {
  // At 15:00 with 5 hours left the next bonus is at 20:00, still today. With 10 hours left it is
  // at 01:00, past midnight, and the text says tomorrow.
  const DateTime next = DateTimeCheat::Now() + currentTimeUntilNextBonus();
  Say(next < DateTimeCheat::Today().AddDays(1)
          ? Localization::Localize("return_today_for_next_reward_upper",
                                   "RETURN LATER TODAY TO\nCLAIM YOUR NEXT REWARD!")
          : Localization::Localize("return_to_claim_next_reward_upper",
                                   "RETURN TOMORROW TO\nCLAIM YOUR NEXT REWARD!"));
  if (buttonContinue) SetShown(buttonContinue->object(), true);
}

void WGDailyBonusPopup::ShowPickRewardText() {
  Say(Concat("<size=80>", Localization::Localize("pick_a_reward_upper", "PICK A REWARD!"),
             "</size>"));
}

void WGDailyBonusPopup::HidePickAnotherGroup() {
  SetShown(pickAnotherGroup, false);
}

void WGDailyBonusPopup::ShowPickAnotherGroup(bool showPickAnotherButton) {
  // If no box was opened since the last reset, a random one is shown open. It is kept in the
  // manager, so later redraws do not jump to another box.
  if (!Bonus().revealedRewardInfo)
    Bonus().revealedRewardInfo = {
        Random().Below(static_cast<int>(rewardsParent->children().size()))};
  Say("");
  SetShown(pickAnotherGroup, true);
  ApplovinMaxPlugin* const ads = ApplovinMaxPlugin::Instance();
  // The button needs the state, the ad plugin and the offer together. Without it the group still
  // shows, with an open box and the wait.
  const bool offered = showPickAnotherButton && ads && Bonus().IsReadyToShowRewardedVideo();
  SetShown(pickAnotherButton->object(), offered);
  if (!offered) return;
  // Listening starts before the present state is drawn, so a video that is still loading can
  // enable the button later. One that is already there takes the listener off at once.
  ads->RewardVideoLoaded.AddOnce(this, &WGDailyBonusPopup::OnRewardedVideoLoaded);
  OnRewardedVideoLoaded(ads->IsVideoAvailable());
}

void WGDailyBonusPopup::OnRewardedVideoLoaded(bool success) {
  pickAnotherButton->SetInteractable(success);
  SetShown(loadingVideoAnimation, !success);
  SetShown(watchVideoSprite, success);
  if (success) ApplovinMaxPlugin::Instance()->RewardVideoLoaded.Remove(this);
}

void WGDailyBonusPopup::UpdateReward(const DailyBonusRevealedRewardInfo* info) {
  const auto draw = [this](const Color& color, const SpriteRef& sprite) {
    if (!currentRevealedReward) return;
    currentRevealedReward->SetColor(color);
    if (sprite) currentRevealedReward->SetSprite(sprite);
  };
  // The box drawn last time gets its closed look back before the next is looked up. Without a box
  // to reveal, it ends there and all of them look closed.
  draw(Color(), defaultBoxSp);
  const SceneObject* const box =
      info ? rewardsParent->child(size_t(info->revealedReward)) : nullptr;
  // May be null, and then the second draw does nothing.
  currentRevealedReward = box ? box->Get<Image>() : nullptr;
  draw(rewardDisabledColor, openBoxSp);
}

// ---- the wait ----

TimeSpan WGDailyBonusPopup::currentTimeUntilNextBonus() const {
  return WGDailyBonusManager::TimeUntilNextBonus();
}

Routine WGDailyBonusPopup::CheckState() {
  // Without a timer label the routine ends at once, and the popup does not notice by itself that
  // the wait is over.
  while (timerText) {
    // The wait goes below zero once the bonus is ready, so it is held at 0 for the label and for
    // the comparison below.
    const TimeSpan left = std::max(currentTimeUntilNextBonus(), TimeSpan());
    timerText->SetText(ClockText::Hours(left));
    // The state still says that nothing can be picked though the time is up. After the refresh
    // there is a pick, so this does not repeat each second.
    if (left == TimeSpan() && !Bonus().SourceOfPick()) {
      Bonus().UpdateUIState();
      UpdateDailyBonusUI();
    }
    co_await Seconds(1);
  }
}

// ---- picking ----

void WGDailyBonusPopup::OnRewardButtonClick(SceneObject* box) {
  rewardBtn = box;
  const std::optional<GiftRewardSource> source = Bonus().SourceOfPick();
  // A box already open blocks a second tap, so one pick cannot open two gifts.
  if (!source || Bonus().revealedRewardInfo) return;
  auto* const gift = MetaGame().ShowNext<WGGiftRewardPopup>();
  if (!gift) return;
  // Set only once there is a gift popup, so that a failed one leaves the boxes free to tap. The
  // place among the siblings is the number that UpdateReward looks up again.
  Bonus().revealedRewardInfo = {static_cast<int>(box->index())};
  // From now on the manager's Open does nothing, and UpdateUIState leaves the open box as it is.
  Bonus().giftPopup = gift->object();
  const std::string id = Bonus().IdOfPick(*source);
  const SameDraw draw(id);
  gift->Setup(*source, {}, id);
  gift->ComeFrom(*box);
  // Bound to the manager, since this popup closes below, long before the gift does. The source is
  // copied because the state may have moved on by then.
  gift->WhenClosed({&Bonus(), [source] { Bonus().GoOnAfter(*source); }});
  PlaySound("SelectGift");
  ClosePopup();
}

void WGDailyBonusPopup::OnClick_PickAnotherButton(bool) {
  // The result is not needed: when there is no video, ShowVideo tells the player and closes the
  // popup itself.
  Bonus().ShowVideo();
}

void WGDailyBonusPopup::OnCoinsAnimFinished_v2() {
  // HandleCollected spends the pick and refreshes the state, and the redraw after it shows the
  // result.
  if (Bonus().bonusUIstate == EXTRA_REWARD)
    Bonus().HandleCollected(GiftRewardSource::DailyBonusPickAnother);
  UpdateDailyBonusUI();
}
