/*
 * Offers coins for a video and moves between three views: the offer, the success and the apology.
 * SetUp fixes the amounts, tag and event, OnFreeHintClick requests the video with the action made
 * by Payment, and OnVideoResponse chooses the view that follows. OnCollectClicked flies the coins
 * and comes back to SetUp, or closes the popup if there is no animation. InitWithTag must come
 * before SetUp, which reads what it stores. During a detour to the gala's screens onDetour_ keeps
 * OnDisabled from ending the visit.
 */
#include "economy/ads/popups/WGFreeHintPopup.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/ads/AdsHooks.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/purchases/PurchaseResult.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Line.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/audio/Play.h"
#include "ui/popups/OfflineWords.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/WGFlyoutManager.h"

DESCRIBE(WGFreeHintPopup, VideoRewardView) {
  REQUIRED(group_start, desc_text, freeCoinButtonText, Button_FreeHint, Button_Close_FreeHint,
           regularRewardGroup, group_sorry, Button_WatchAnother, Button_Close_Sorry);
  FIELDS(strikeoutLine, pet_icon, sorry_banner_text, sorry_message, sorry_button_text);
}

// TakeDailyOffer reads and clears it in one step, so each time it is set it raises one offer at
// most.
bool& WGFreeHintPopup::dailyCollected = PerWorld(false);

// ---- coming and going ----

void WGFreeHintPopup::InitWithTag(HeyZapAdTag tag, std::string_view source,
                                  CurrencyRewardType currency) {
  initTag = tag;
  initFreeCointEvent = source;
  curRewType = currency;
}

void WGFreeHintPopup::OnCreated() {
  Button_Close_FreeHint->clicked.Add(this, [this] { Close(false); });
  Button_WatchAnother->OnConnectionClick.Add(this, &WGFreeHintPopup::OnWatchAnotherClick);
  Button_Close_Sorry->clicked.Add(this, &WGFreeHintPopup::CloseSorry);
  Button_CollectHint->clicked.Add(this, &WGFreeHintPopup::OnCollectClicked);
  if (Button_GalaReward)
    Button_GalaReward->clicked.Add(this, &WGFreeHintPopup::OnGalaRewardButtonClicked);
  auto* const frameSkipper = GetOrAdd<FrameSkipper>();
  // The countdown is worked out anew from the server time at each turn, so skipped frames make it
  // coarser but do not let it drift.
  frameSkipper->framesToSkip = 60;
  frameSkipper->updateLogic = {this, &WGFreeHintPopup::UpdateLogic};
}

void WGFreeHintPopup::OnEnabled() {
  // A popup that is enabled again after a detour must count its next closing as a real one.
  onDetour_ = false;
  if (auto* const tickets = WGSubscriptionManager::Instance())
    tickets->purchaseResult.AddOnce(this, &WGFreeHintPopup::OnSubscriptionPurchaseAttempt);
}

// A copy inside another screen stays as it is laid out until that sets it up.
void WGFreeHintPopup::OnStart() {
  if (!Get<KVQWindow>()) return;
  SetUp();
  if (initTag == HeyZapAdTag::rewarded_popup_auto) WaitUntilSeen();
}

// One that comes by itself may open under a finger on its way to PLAY.
void WGFreeHintPopup::WaitUntilSeen() {
  constexpr float kSeconds = 0.8f;
  auto* const button = Button_FreeHint->GetOrAdd<FadeGroup>();
  // Input is held back through the FadeGroup and not through SetInteractable, which ShowOffer and
  // UpdateLogic set on their own and would so cut the 0.8 seconds short.
  button->SetTakesInput(false);
  After(kSeconds, "seen", {button, [button] { button->SetTakesInput(true); }});
}

void WGFreeHintPopup::OnPause(bool paused) {
  if (paused) return;
  // Comes before UpdateLogic, which switches the button off again if the cap is reached. In a
  // layout with an empty button text UpdateLogic stops before that, and this line alone decides.
  Button_FreeHint->SetInteractable(true);
  UpdateLogic();
}

// The window is told by the name of its type. Inside it the popup requests videos without the
// daily cap and does not report itself as seen.
bool WGFreeHintPopup::isMinigameWindow() const {
  for (const KVQWindow* const window : object()->GetAll<KVQWindow>())
    if (Type::OfComponent(*window).name() == "MinigamesWindow") return true;
  return false;
}

void WGFreeHintPopup::Close(bool keep) {
  KVQWindow::CloseWindow(object(), true, keep);
}

// Here and not in Close, which the back key goes round.
void WGFreeHintPopup::OnDisabled() {
  // On a detour the gala offer has to survive, since a ticket bought there brings the bonus with
  // it, and OnClose has to wait for the real end.
  if (onDetour_ || !KVQWindow::WasClosed(this)) return;
  VideoReward::OfferGalaBonus({});
  if (!isMinigameWindow()) AdsUIController::SawFreeHint();
  std::exchange(OnClose, {})();
}

void WGFreeHintPopup::ShowView(const SceneObject* view) {
  ShowOnly(view, {group_start, group_success, group_sorry});
  // That of the failure leads back to the offer.
  Button_Close_FreeHint->object()->SetActive(view != group_sorry.get());
}

// ---- the offer ----

void WGFreeHintPopup::ShowOffer() {
  // An offer from the last video ends here, when the player is back at the start and did not take
  // it up.
  VideoReward::OfferGalaBonus({});
  ShowView(group_start);
  // ShowOffer runs again after each collecting, so the handler is set, not added.
  Button_FreeHint->OnConnectionClick.Set(this, &WGFreeHintPopup::OnFreeHintClick);
  Button_FreeHint->SetInteractable(true);
  // FlyCoins may have left a fade running on this label. It is stopped first, or it would go on
  // and overwrite the alpha of 1.
  Tween::KillAll(message_thankYou->object());
  message_thankYou->SetAlpha(1);
  UpdateLogic();
}

void WGFreeHintPopup::SetUp() {
  Log::Warning("Setup Rewarded Video Window with: ", NameOf(initTag), " & ", initFreeCointEvent);
  ShowOffer();
  MoveCoinSource(midCoinTransform);
  if (coinsAnim && coinsAnim->statViewObject) coinsAnim->statViewObject->SetActive(false);

  // With a usual 50, a daily bonus of 100 and 10 for pets, a daily offer pays 110 and shows 50
  // struck out before it. Without the daily offer it pays 60, and the 50 is struck out all the
  // same, since pets alone raise the amount.
  const Decimal usual = VideoReward::Coins();
  const Decimal afterDailyBonus = App::getGameEcon()->videoAdRewardBonusCollect;
  reward = TakeDailyOffer(afterDailyBonus > usual) ? afterDailyBonus : usual;
  petsReward = VideoReward::PetBonus();
  if (pet_icon) pet_icon->SetActive(petsReward > 0);
  Explain(Localization::Localize("wgfreehintpopup_explanation",
                                 "Watch a quick video to receive {0} FREE COINS!"),
          usual, reward + petsReward);
}

bool WGFreeHintPopup::TakeDailyOffer(bool better) {
  // The exchange stands last so that the flag is spent only when the other conditions hold. A
  // bonus that is not better, or a layout without a line to strike out the old amount, leaves it
  // for another time.
  const bool taken = better && strikeoutLine && initTag == HeyZapAdTag::rewarded_popup_auto &&
                     std::exchange(dailyCollected, false);
  // initTag is left alone, so the next SetUp, with the flag spent, goes back to the plain tag and
  // event.
  currTag = taken ? HeyZapAdTag::rewarded_popup_db : initTag;
  currFreeCoinEvent = taken ? Events::AD_SEEN_REW_VID_DB : std::string_view(initFreeCointEvent);
  return taken;
}

void WGFreeHintPopup::Explain(const std::string& format, const Decimal& before,
                              const Decimal& amount) {
  const std::string old = AmountText(before), now = AmountText(amount);
  const bool raised = amount > before;
  coin_amount->SetText(now);
  desc_text->SetText(Format(format, raised ? old + " " + now : now));
  if (!strikeoutLine) return;
  strikeoutLine->object()->SetActive(raised);
  // Has to follow SetText above, because the line is placed by the letters of the new text.
  if (raised) SetStrikeOutLinePos(old);
}

// Finds the old amount among the laid-out letters. With 31 letters ahead of "50", first is 31 and
// last is 32, counted from 0. The line then slants from the upper left of the first to the lower
// right of the last, drawn in by a quarter of the height at both ends.
void WGFreeHintPopup::SetStrikeOutLinePos(std::string_view struck) {
  const std::string_view text = desc_text->text();
  const TextLayout& layout = desc_text->layout();
  const int first = static_cast<int>(LetterCount(text.substr(0, text.find(struck))));
  const int last = first + static_cast<int>(LetterCount(struck)) - 1;
  // The layout can hold fewer letters than the text; the line is then cleared, as there is no
  // letter to end it on.
  if (last >= layout.letterCount()) return strikeoutLine->Clear();
  const Rect &from = layout.letter(first), &to = layout.letter(last);
  const float margin = from.h / 4;  // digits do not fill their line
  strikeoutLine->SetPoints(
      {{from.left(), from.top() - margin}, {to.right(), to.bottom() + margin}});
}

void WGFreeHintPopup::UpdateLogic() {
  ShowButtonText(Localization::Localize("get_free_coins_upper", "GET FREE COINS"),
                 Localization::Localize("next_ad_available_in", "Next Ad Available in"));
}

void WGFreeHintPopup::ShowButtonText(std::string_view offer, std::string_view untilNext) {
  // Once set, the flag holds until the plugin reports a video; without a plugin it stays as it is.
  if (auto* const plugin = ApplovinMaxPlugin::Instance(); plugin && waitsForVideo_)
    waitsForVideo_ = !plugin->IsVideoAvailable();
  // A button without text is left without one, and its state is not touched either.
  if (freeCoinButtonText->text().empty()) return;
  const bool capped = AdsManager::Instance()->rewardVideoCapReached();
  Button_FreeHint->SetInteractable(!capped);
  if (!capped) return freeCoinButtonText->SetText(offer);
  const DateTime now = AdsManager::offsetServerTime();
  // Counts down to the next midnight of the offset server time: at 21:30:00 the text ends in
  // 02:30:00.
  freeCoinButtonText->SetText(
      Concat(untilNext, " ", (now.date().AddDays(1) - now).Format("hh:mm:ss")));
}

// ---- the video ----

Action WGFreeHintPopup::Payment() {
  if (currFreeCoinEvent == kNoSource)
    Log::Error(
        Format("About to collect WGFreeHint reward from unknown source. "
               "CurrentPurchasePoint is: {0}. CurrentTag is {1}",
               NameOf(PurchasePoint::current), NameOf(currTag)));
  // Fixed when the video is requested. ShowReward and OnCollectClicked later take a 0 here to mean
  // that the bonus was not part of the payment and may still be earned.
  galaPaid = VideoReward::GalaBonus();
  Json breakdown = Json().Set("Base Reward", reward);
  if (galaPaid > 0) breakdown.Set("Golden Gala Bonus", galaPaid);
  if (MetaGame().supportsPets()) breakdown.Set("Pet Ability: Brindle Bonus", petsReward);
  // The action keeps the amounts of this moment and no pointer to the popup, so a later SetUp or a
  // closed popup does not change what is paid. A reward of 100, 50 for the gala and 10 for pets
  // are given as one sum of 160, with the parts in the breakdown.
  return [coins = reward + galaPaid + petsReward, source = currFreeCoinEvent, breakdown] {
    Rewards::Give("credits", coins, {source, {}, breakdown});
  };
}

void WGFreeHintPopup::OnFreeHintClick(bool connected) {
  // Remembered for the apology's button, which then reads OKAY and closes the popup in
  // OnWatchAnotherClick instead of requesting a video.
  toldOffline_ = !connected;
  if (!connected)
    return ShowSorry(OfflineWords::Title(), OfflineWords::Message(),
                     Localization::Localize("ok_upper", "OKAY"));
  RewardedVideo::Show(
      {.tag = currTag,
       .pay = Payment(),
       .told = {this, &WGFreeHintPopup::OnVideoResponse},
       .rules = isMinigameWindow() ? VideoRequest::kNoRules : VideoRequest::kDailyCap,
       .hasOwnWords = true});
}

void WGFreeHintPopup::OnWatchAnotherClick(bool connected) {
  toldOffline_ ? Close(false) : OnFreeHintClick(connected);
}

// Only Watched leaves the switch and reaches the success view at the end; the other outcomes
// return from their case. Busy leaves the present view as it is.
void WGFreeHintPopup::OnVideoResponse(VideoOutcome outcome) {
  switch (outcome) {
    case VideoOutcome::Watched:
      break;
    case VideoOutcome::ClosedEarly:
      return ShowSorry(
          Localization::Localize("incomplete_upper", "INCOMPLETE"),
          curRewType == CurrencyRewardType::Gems
              ? Localization::Localize("video_incomplete_gems",
                                       "Sorry, you must complete video to receive gems.")
              : Localization::Localize("wgfreehintpopup_message",
                                       "Sorry, you must complete video to receive coins."),
          Localization::Localize("watch_another_upper", "WATCH ANOTHER"));
    case VideoOutcome::Unavailable:
    case VideoOutcome::NotAllowed:
      waitsForVideo_ = true;
      return ShowSorry(
          Localization::Localize("no_video_upper", "NO VIDEO AVAILABLE"),
          Localization::Localize("video_unavailable_explanation", "No Rewarded Video Available."),
          Localization::Localize("try_again_upper", "TRY AGAIN"));
    case VideoOutcome::CapReached:
      return CloseSorry();  // its button tells for how long
    case VideoOutcome::Busy:
      return;
  }
  ShowView(group_success);
  PlaySound("VideoReward");
  // The event goes along as the source of a gala offer, so a bonus paid later is tracked under the
  // video that earned it.
  ShowReward(currFreeCoinEvent);
}

void WGFreeHintPopup::ShowSorry(std::string_view banner, std::string_view message,
                                std::string_view button) {
  ShowView(group_sorry);
  // The three texts belong together: if one label is missing, none is set and the view keeps the
  // words of its layout.
  if (!sorry_banner_text || !sorry_message || !sorry_button_text) return;
  sorry_banner_text->SetText(banner);
  sorry_message->SetText(message);
  sorry_button_text->SetText(button);
}

// ---- collecting ----

void WGFreeHintPopup::OnCollectClicked() {
  // Keeps a second click from starting another flight; ShowReward frees the button for the next
  // video.
  Button_CollectHint->SetInteractable(false);
  // A ticket that became active since the payment brings its bonus now. This must come before
  // FlyCoins, which takes galaPaid off the balance to find where the first flight ends.
  if (galaPaid == 0) galaPaid = VideoReward::CollectGalaBonus();
  coinsAnim ? FlyCoins({this, &WGFreeHintPopup::SetUp}) : Close(false);
}

void WGFreeHintPopup::OnGalaRewardButtonClicked() {
  const AdsHooks::Gala* const gala = AdsHooks::Get().gala();
  if (!gala) return;
  // Flyouts come one at a time, so this one makes way and returns.
  onDetour_ = Get<WGFlyoutWindow>();
  // Stays empty where this popup is no flyout, as it then remains open beneath and has nothing to
  // return to.
  Action back;
  if (onDetour_)
    back = [] {
      // The lock is drawn again on return, because the player may have come by the ticket in
      // between.
      if (auto* const popup = MetaGame().ShowPanelryFlyOut<WGFreeHintPopup>())
        popup->UpdateGoldenGalaOverlay();
    };
  // A ticket holder gets the gala's information, anyone else the offer of the ticket; both lead
  // back by the same action.
  if (gala->IsSubscriptionActive()) {
    gala->showInfo(back);
  } else if (auto* const offer = MetaGame().ShowPanelryFlyOut<WGSubscriptionPopup>()) {
    offer->onCloseAction = back;
    WGSubscriptionManager::subEntryPoint =
        TrackerPurchasePoints::GT_Golden_Gala_event_popup_post_video_ad;
  }
  // Comes after onDetour_ is set, or OnDisabled would drop the gala offer and run OnClose.
  if (onDetour_) Close(true);
}
