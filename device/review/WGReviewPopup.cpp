/*
 * Runs the rating window as a chain of sections, of which ShowOnly shows one at a time. OnEnabled
 * picks the start: the stars, or the thanks with the coins when a rating prize still waits in
 * Winnings. Five stars lead to the share section, fewer to feedback or straight to SetupThanks,
 * whose section comes up a second later. Answer lets one report per opening through to
 * WGReviewManager, and Close uses it too. The prize goes into Winnings before the store opens and
 * is paid when the player collects.
 */
#include "device/review/WGReviewPopup.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "device/review/WGReviewManager.h"
#include "device/support/HelpshiftPlugin.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGReviewPopup, Component) {
  REQUIRED(titleBannerText, closeButton, reviewSection, stars, submitButton, shareSection,
           shareRewardText, thanksSection, thanksRewardText, feedbackSuggestionOnlyParent,
           f_thanksSection);
  // Buttons and labels in this list may be null, so OnStart tests the buttons and Write tests the
  // labels before use.
  FIELDS(shareButton, yourStars, collectButton, thanksRatingText, coinsAnim, rateRewardText_rate,
         rateRewardText_thanks, feedbackTypeSection, feedbackText, feedbackLessAdsSection,
         feedbackBonusCoinsSection, feedbackGiveSuggestionSection, feedbackLessAdsButton,
         feedbackMoreCoinsButton, feedbackOtherSuggestions, feedbackGiveButton,
         feedbackDeclineButton, noAdsGift, noAdsButton, noAdsText, freeTrialGift, freeTrialButton,
         freeTrialDurationText, continueButton, thanksFeedbackCloseButton, thanksFeedbackText);
}

// These report every rating at once, and offer no gifts.
static constexpr Games kShortForm{GameId::Timberlyn, GameId::Quizline, GameId::Tilewhirl,
                                  GameId::Larderlux, GameId::Pairsnap};

// A game's own template may leave parts out.
static void Write(Label* label, const std::string& text) {
  if (label) label->SetText(text);
}

// Where the game counts in cents, a reward of 250 is formatted as 2.5; elsewhere it stays 250.
static std::string RewardText(const Decimal& reward) {
  const GameEcon& econ = *App::getGameEcon();
  return GameEcon::CountsInCents() ? AmountText(reward / 100, econ.numberFormatDecimal)
                                   : AmountText(reward);
}

static std::string ThankYou() {
  return Localization::Localize("thank_you_e_upper", "THANK YOU!");
}

// ---- its reward ----

static constexpr std::string_view kRatingPrize = "rating";

// He is asked again after weeks. Whoever rates on two devices before that has one reward.
static int NextRating() {
  // With "rating 1" and "rating 2" known, this returns 3. The first unknown number ends the
  // search, so the numbers must be given out without gaps.
  int number = 1;
  while (Winnings::Knows(Concat("rating ", number))) ++number;
  return number;
}

// Keeps the prize under the id that OnEnabled and CollectOnce look for. Being static, it reads the
// amount from GameEcon and not from rateReward.
void WGReviewPopup::Owe(std::string_view thing) {
  Winnings::Keep({.id = std::string(kRatingPrize),
                  .wonIn = ThankYou(),
                  .source = "Rate Bonus",
                  .things = {{std::string(thing), App::getGameEcon()->ratingReward}},
                  .once = Concat("rating ", NextRating())});
}

// ---- opening and closing ----

void WGReviewPopup::OnEnabled() {
  rateReward = App::getGameEcon()->ratingReward;
  // A prize still kept means that the player went to the store and has not collected yet. The
  // stars are skipped then, and answered_ starts as true, so that closing does not report a
  // missing rating.
  answered_ = Winnings::Find(kRatingPrize).has_value();
  // An earlier SetupThanks may have hidden the cross.
  closeButton->object()->SetActive(true);
  answered_ ? SetupThanks(true) : SetupReview();
  Input::TakeKeys(this, {this, &WGReviewPopup::OnKey});
}

void WGReviewPopup::OnStart() {
  // The pairs tie each button to its method, and the running game decides here which of the two
  // submit paths it gets.
  const std::pair<Button*, void (WGReviewPopup::*)()> actions[] = {
      {submitButton, kShortForm.HasRunning() ? &WGReviewPopup::OnClick_Submit_v1
                                             : &WGReviewPopup::OnClick_Submit},
      {shareButton, &WGReviewPopup::OnClick_Share},
      {collectButton, &WGReviewPopup::CollectOnce},
      {feedbackGiveButton, &WGReviewPopup::OnClick_Feedback},
      {feedbackLessAdsButton, &WGReviewPopup::OnClickTooManyAds},
      {feedbackMoreCoinsButton, &WGReviewPopup::OnClickNotEnoughCoins},
      {feedbackOtherSuggestions, &WGReviewPopup::OnClickOtherSuggestion}};
  for (const auto& [button, action] : actions)
    if (button) button->clicked.Add(this, action);
  // The two gift buttons only close, because the gift was already requested when its section
  // opened.
  for (Button* const button : {closeButton, feedbackDeclineButton, continueButton, noAdsButton,
                               freeTrialButton, thanksFeedbackCloseButton})
    if (button) button->clicked.Add(this, &WGReviewPopup::Close);
  // Each handler keeps its own copy of i, so a star knows its place, from 0 for the first.
  for (int i = 0; i < std::ssize(stars); ++i)
    stars[i]->changed.Add(this, [this, i](bool) { OnClick_Star(i); });

  WGReviewManager& reviews = *WGReviewManager::Instance();
  reviews.selectedRating = WGReviewManager::kNoRating;
  // Asked for early, so that the store's sheet has time to get ready before OnClick_Share wants
  // it.
  reviews.LoadAppReview();
}

// The key does what the cross does, so it skips neither the answer nor the coins.
bool WGReviewPopup::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  // Neither holds while the thanks are awaited or while the coins lie ready. Back is then still
  // taken, but closes nothing.
  if (closeButton->object()->activeInTree() || f_thanksSection->activeInTree()) Close();
  return true;
}

void WGReviewPopup::Close() {
  // Counts only if nothing was submitted before; otherwise Answer drops it.
  Answer(WGReviewManager::kNoRating, false);
  KVQWindow::CloseWindow(object());
}

void WGReviewPopup::Answer(int rating, bool forceTracking) {
  // The exchange sets the flag and gives back its old value, so only the first call reports. After
  // four stars are submitted, the kNoRating from Close goes nowhere.
  if (!std::exchange(answered_, true))
    WGReviewManager::Instance()->HandleReviewSelected(rating, forceTracking);
}

// Each section must be in this list, or it would stay visible beside the next one. Null hides them
// while SetupThanks waits.
void WGReviewPopup::ShowOnly(SceneObject* section) {
  for (SceneObject* const other :
       {reviewSection, shareSection, thanksSection, feedbackTypeSection,
        feedbackSuggestionOnlyParent, noAdsGift, freeTrialGift, f_thanksSection})
    SetShown(other, other == section);
  if (section) Tween::Scale(section, 1, 0.25f).From(0.9f).SetEase(Ease::kOutBack);
}

void WGReviewPopup::SetTitle(const std::string& title) const {
  titleBannerText->SetText(Format(App::getGameEcon()->titleFormat(), title));
}

// ---- the stars ----

void WGReviewPopup::SetupReview() {
  SetTitle(Localization::Localize("having_fun_q_upper", "HAVING FUN?"));
  ShowOnly(reviewSection);
  SetCurrentStarRating(-1);
}

// The index counts from 0: with 3, four stars light up and CurrentStarRating() is 4. With -1 all
// go dark and the submit button locks, so a rating of 0 cannot be sent.
void WGReviewPopup::SetCurrentStarRating(int index) {
  currentStarRating = index;
  // Set quietly, because a star's changed event leads back here through OnClick_Star.
  for (int i = 0; i < std::ssize(stars); ++i) stars[i]->SetOnQuietly(i <= index);
  submitButton->SetInteractable(index >= 0);
}

// The star's own new state is ignored and only its place counts. Tapping the second of four lit
// stars leaves two lit, and tapping the last lit one keeps it lit.
void WGReviewPopup::OnClick_Star(int index) {
  SetCurrentStarRating(index);
  PlaySound("ReviewStar");
  // Later stars take longer, 0.25 seconds for the first and 0.45 for the fifth, so they settle one
  // after another.
  for (int i = 0; i <= index; ++i)
    if (SceneObject* const full = stars[i]->onLook)
      Tween::Scale(full, 1, 0.25f + 0.05f * i).From(0.5f).SetEase(Ease::kOutBack);
}

void WGReviewPopup::OnClick_Submit() {
  CurrentStarRating() == 5 ? SetupShare() : SetupFeedback();
  Answer(CurrentStarRating(), false);
}

void WGReviewPopup::OnClick_Submit_v1() {
  // Five stars go to the store, one or two to the feedback question, and three or four straight to
  // the thanks.
  if (CurrentStarRating() == 5)
    SetupShare();
  else if (CurrentStarRating() <= 2)
    SetupFeedback_v1();
  else
    SetupThanks(false);
  Answer(CurrentStarRating(), true);
}

// ---- five of them ----

void WGReviewPopup::SetupShare() {
  SetTitle(ThankYou());
  ShowOnly(shareSection);
  for (int i = 0; i < std::ssize(yourStars); ++i) yourStars[i]->SetActive(i <= currentStarRating);
  // Games that count in cents use shareRewardText for the question below, so their amount needs a
  // label of its own.
  Write(GameEcon::CountsInCents() ? rateRewardText_rate : shareRewardText, RewardText(rateReward));
  if (GameEcon::CountsInCents())
    shareRewardText->SetText(Localization::Localize(
        "review_rate_in_store", "Can you help us out by rating us on the App Store?"));
}

void WGReviewPopup::OnClick_Share() {
  // Nothing here hears back from the store, so the prize is owed for going there. It must be kept
  // before the store opens, and the thanks then wait for the player's return.
  Owe(Reward());
  SetupThanks(true);
  WGReviewManager::Instance()->ShowInAppReview();
}

// Without a kept prize a press pays nothing. OnClick_Collect is virtual, so the check and the
// Taking stand here, where they also cover an override.
void WGReviewPopup::CollectOnce() {
  if (!Winnings::Find(kRatingPrize)) return;
  const Winnings::Taking prize(kRatingPrize);
  OnClick_Collect();
}

// Pays "credits" whatever Reward() names, so a class that overrides Reward() must override this as
// well. The payment comes before the animation, which only shows it and then closes the window.
void WGReviewPopup::OnClick_Collect() {
  collectButton->SetInteractable(false);
  Rewards::Give("credits", rateReward, {"Rate Bonus"});
  if (!coinsAnim) return Close();
  coinsAnim->PlayGain(rateReward, {this, &WGReviewPopup::Close});
}

// ---- fewer ----

void WGReviewPopup::SetupFeedback() {
  const bool tickets = MetaGame().supportsSubscriptions();
  // Where tickets bring gems, there is no golden one to try.
  const bool trial =
      tickets && !MetaGame().subscriptionGrantsGems() && WGSubscriptionManager::WillGetFreeTrial();
  const bool fewerAds = tickets && App::Player()->num_purchase == 0;
  // A player who has bought before and has no trial to come would find no gift here, so he gets
  // the plain suggestion section.
  if (!feedbackTypeSection || (!trial && !fewerAds)) return SetupFeedback_v1();
  SetTitle(ThankYou());
  ShowOnly(feedbackTypeSection);
  // The answer to a wish for more coins is the trial, so this choice shows only where one can be
  // had.
  SetShown(feedbackBonusCoinsSection, trial);
  SetShown(feedbackLessAdsSection, fewerAds);
  SetShown(feedbackGiveSuggestionSection, true);
  Write(feedbackText, Localization::Localize(
                          "review_more_information",
                          "Could you provide some additional information about your feedback?"));
}

void WGReviewPopup::SetupFeedback_v1() {
  SetTitle(ThankYou());
  ShowOnly(feedbackSuggestionOnlyParent);
}

void WGReviewPopup::OnClickTooManyAds() {
  ShowOnly(noAdsGift);
  PlaySound("ReviewThanks");
  // Granted as the section opens, so the gift does not depend on how the player leaves it.
  WGReviewManager::GrantNoAdTime();
  Write(noAdsText,
        Format(Localization::Localize("review_no_ads_gift",
                                      "We’d like to give you {0} days with no ads on us!"),
               WGReviewManager::freeNoAdsDuration));
  WGReviewManager::Instance()->DoAmpTracking("Too Many Ads");
}

void WGReviewPopup::OnClickNotEnoughCoins() {
  ShowOnly(freeTrialGift);
  PlaySound("ReviewThanks");
  Write(freeTrialDurationText,
        Format(Localization::Localize(
                   "review_trial_gift",
                   "We’d like to give you {0} days with the Golden Ticket. Enjoy the extra coins!"),
               WGReviewManager::feeTrialDuration));
  WGReviewManager::TryGrantFreeTrial();
  WGReviewManager::Instance()->DoAmpTracking("Not enough Coins");
}

void WGReviewPopup::OnClickOtherSuggestion() {
  WGReviewManager::Instance()->DoAmpTracking("Other");
  OnClick_Feedback();
}

void WGReviewPopup::OnClick_Feedback() {
  // SetupThanks hides the cross, so this section needs its own way out.
  if (thanksFeedbackCloseButton) thanksFeedbackCloseButton->object()->SetActive(true);
  SetupThanks(false);
  // Players marked as trolls see the same thanks, but the desk stays shut.
  if (!App::Player()->isTroll) HelpshiftPlugin::Instance()->ShowSupport();
}

// ---- thanks ----

void WGReviewPopup::SetupThanks(bool fromRating) {
  SetTitle(ThankYou());
  ShowOnly(nullptr);
  // With coins waiting, this leaves the collect button as the way on.
  closeButton->object()->SetActive(false);
  // Shows the balance from before the payment, so that PlayGain can add the reward to it.
  if (coinsAnim) coinsAnim->Set(CurrencyController::GetBalance());

  const std::string ofAnyGame =
      Format(Localization::Localize("wgreviewpopup_feedback_rating",
                                    "Your feedback helps make {0} the best game possible!"),
             App::Configuration()->appConfig->gameName);
  const std::string ofWordGames = Localization::Localize(
      "rfeedback_thanks_popup", "Your feedback helps us make #game-name the best word game!");
  for (Label* const label : {thanksRatingText, thanksFeedbackText})
    Write(label, MetaGame().isWordGame() ? ofWordGames : ofAnyGame);
  Write(GameEcon::CountsInCents() ? rateRewardText_thanks : thanksRewardText,
        RewardText(rateReward));
  // The amount went to rateRewardText_thanks, which leaves this label free for the sentence.
  if (GameEcon::CountsInCents()) thanksRewardText->SetText(ofAnyGame);
  StartRoutine(WaitShowThanks(fromRating ? thanksSection : f_thanksSection));
}

// The store or the support desk comes up meanwhile.
Routine WGReviewPopup::WaitShowThanks(Ref<SceneObject> section) {
  // The section is a Ref taken by value, because the routine goes on after SetupThanks has
  // returned.
  co_await Seconds(1);
  ShowOnly(section);
  PlaySound("ReviewThanks");
}
