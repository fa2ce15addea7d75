#include "device/review/WGReviewPopup.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "device/review/WGReviewManager.h"
#include "device/support/HelpshiftPlugin.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "ui/audio/WGAudioController.h"
#include "ui/audio/WGSoundController.h"
#include "ui/windows/KVQWindow.h"

using This = WGReviewPopup;
static const auto described =
    Describe<This, Component>("WGReviewPopup")
        .Required("titleBannerText", &This::titleBannerText)
        .Required("closeButton", &This::closeButton)
        .Required("reviewSection", &This::reviewSection)
        .Required("stars", &This::stars)
        .Required("submitButton", &This::submitButton)
        .Required("shareSection", &This::shareSection)
        .Field("shareButton", &This::shareButton)
        .Field("yourStars", &This::yourStars)
        .Required("shareRewardText", &This::shareRewardText)
        .Required("thanksSection", &This::thanksSection)
        .Field("collectButton", &This::collectButton)
        .Required("thanksRewardText", &This::thanksRewardText)
        .Field("thanksRatingText", &This::thanksRatingText)
        .Field("coinsAnim", &This::coinsAnim)
        .Field("rateRewardText_rate", &This::rateRewardText_rate)
        .Field("rateRewardText_thanks", &This::rateRewardText_thanks)
        .Field("feedbackTypeSection", &This::feedbackTypeSection)
        .Field("feedbackText", &This::feedbackText)
        .Field("feedbackLessAdsSection", &This::feedbackLessAdsSection)
        .Field("feedbackBonusCoinsSection", &This::feedbackBonusCoinsSection)
        .Field("feedbackGiveSuggestionSection", &This::feedbackGiveSuggestionSection)
        .Field("feedbackLessAdsButton", &This::feedbackLessAdsButton)
        .Field("feedbackMoreCoinsButton", &This::feedbackMoreCoinsButton)
        .Field("feedbackOtherSuggestions", &This::feedbackOtherSuggestions)
        .Required("feedbackSuggestionOnlyParent", &This::feedbackSuggestionOnlyParent)
        .Field("feedbackGiveButton", &This::feedbackGiveButton)
        .Field("feedbackDeclineButton", &This::feedbackDeclineButton)
        .Field("noAdsGift", &This::noAdsGift)
        .Field("noAdsButton", &This::noAdsButton)
        .Field("noAdsText", &This::noAdsText)
        .Field("freeTrialGift", &This::freeTrialGift)
        .Field("freeTrialButton", &This::freeTrialButton)
        .Field("freeTrialDurationText", &This::freeTrialDurationText)
        .Required("f_thanksSection", &This::f_thanksSection)
        .Field("continueButton", &This::continueButton)
        .Field("thanksFeedbackCloseButton", &This::thanksFeedbackCloseButton)
        .Field("thanksFeedbackText", &This::thanksFeedbackText);

// These report every rating at once, and offer no gifts.
static constexpr Games kShortForm{GameId::Timberlyn, GameId::Quizline, GameId::Tilewhirl,
                                  GameId::Larderlux, GameId::Pairsnap};

// A game's own template may leave parts out.
static void Show(SceneObject* part, bool shown) {
  if (part) part->SetActive(shown);
}

static void Write(Label* label, const std::string& text) {
  if (label) label->SetText(text);
}

static void PlaySound(std::string_view name) {
  if (auto* const audio = WGAudioController::Instance()) audio->sound->PlayGameSpecificSound(name);
}

static bool PaysInCents() {
  return App::Game() == GameId::Rubcard;
}

static std::string RewardText(const Decimal& reward) {
  const GameEcon& econ = *App::getGameEcon();
  return PaysInCents() ? AmountText(reward / 100, econ.numberFormatDecimal) : AmountText(reward);
}

static std::string ThankYou() {
  return Localization::Localize("thank_you_e_upper", "THANK YOU!");
}

// ---- opening and closing ----

void This::OnEnabled() {
  rateReward = App::getGameEcon()->ratingReward;
  answered_ = WGReviewManager::RewardWaits();
  closeButton->object()->SetActive(true);
  answered_ ? SetupThanks(true) : SetupReview();
  Input::TakeKeys(this, {this, &This::OnKey});
}

void This::OnStart() {
  const std::pair<Button*, void (This::*)()> actions[] = {
      {submitButton, kShortForm.HasRunning() ? &This::OnClick_Submit_v1 : &This::OnClick_Submit},
      {shareButton, &This::OnClick_Share},
      {collectButton, &This::CollectOnce},
      {feedbackGiveButton, &This::OnClick_Feedback},
      {feedbackLessAdsButton, &This::OnClickTooManyAds},
      {feedbackMoreCoinsButton, &This::OnClickNotEnoughCoins},
      {feedbackOtherSuggestions, &This::OnClickOtherSuggestion}};
  for (const auto& [button, action] : actions)
    if (button) button->clicked.Add(this, action);
  for (Button* const button : {closeButton, feedbackDeclineButton, continueButton, noAdsButton,
                               freeTrialButton, thanksFeedbackCloseButton})
    if (button) button->clicked.Add(this, &This::Close);
  for (int i = 0; i < std::ssize(stars); ++i)
    stars[i]->changed.Add(this, [this, i](bool) { OnClick_Star(i); });

  WGReviewManager& reviews = *WGReviewManager::Instance();
  reviews.selectedRating = WGReviewManager::kNoRating;
  reviews.LoadAppReview();
}

// The key does what the cross does, so it skips neither the answer nor the coins.
bool This::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  if (closeButton->object()->activeInTree() || f_thanksSection->activeInTree()) Close();
  return true;
}

void This::Close() {
  Answer(WGReviewManager::kNoRating, false);
  KVQWindow::CloseWindow(object());
}

void This::Answer(int rating, bool forceTracking) {
  if (!std::exchange(answered_, true))
    WGReviewManager::Instance()->HandleReviewSelected(rating, forceTracking);
}

void This::ShowOnly(SceneObject* section) {
  for (SceneObject* const other :
       {reviewSection, shareSection, thanksSection, feedbackTypeSection,
        feedbackSuggestionOnlyParent, noAdsGift, freeTrialGift, f_thanksSection})
    Show(other, other == section);
  if (section) Tween::Scale(section, 1, 0.25f).From(0.9f).SetEase(Ease::kOutBack);
}

void This::SetTitle(const std::string& title) const {
  titleBannerText->SetText(Format(App::getGameEcon()->titleFormat(), title));
}

// ---- the stars ----

void This::SetupReview() {
  SetTitle(Localization::Localize("having_fun_q_upper", "HAVING FUN?"));
  ShowOnly(reviewSection);
  SetCurrentStarRating(-1);
}

void This::SetCurrentStarRating(int index) {
  currentStarRating = index;
  for (int i = 0; i < std::ssize(stars); ++i) stars[i]->SetOnQuietly(i <= index);
  submitButton->SetInteractable(index >= 0);
}

void This::OnClick_Star(int index) {
  SetCurrentStarRating(index);
  PlaySound("ReviewStar");
  for (int i = 0; i <= index; ++i)
    if (SceneObject* const full = stars[i]->onLook)
      Tween::Scale(full, 1, 0.25f + 0.05f * i).From(0.5f).SetEase(Ease::kOutBack);
}

void This::OnClick_Submit() {
  CurrentStarRating() == 5 ? SetupShare() : SetupFeedback();
  Answer(CurrentStarRating(), false);
}

void This::OnClick_Submit_v1() {
  if (CurrentStarRating() == 5)
    SetupShare();
  else if (CurrentStarRating() <= 2)
    SetupFeedback_v1();
  else
    SetupThanks(false);
  Answer(CurrentStarRating(), true);
}

// ---- five of them ----

void This::SetupShare() {
  SetTitle(ThankYou());
  ShowOnly(shareSection);
  for (int i = 0; i < std::ssize(yourStars); ++i) yourStars[i]->SetActive(i <= currentStarRating);
  Write(PaysInCents() ? rateRewardText_rate : shareRewardText, RewardText(rateReward));
  if (PaysInCents())
    shareRewardText->SetText(Localization::Localize(
        "review_rate_in_store", "Can you help us out by rating us on the App Store?"));
}

void This::OnClick_Share() {
  WGReviewManager::SetRewardWaits(true);
  SetupThanks(true);
  WGReviewManager::Instance()->ShowInAppReview();
}

void This::CollectOnce() {
  if (!WGReviewManager::RewardWaits()) return;
  WGReviewManager::SetRewardWaits(false);
  OnClick_Collect();
}

void This::OnClick_Collect() {
  collectButton->SetInteractable(false);
  const Decimal before = CurrencyController::GetBalance();
  CurrencyController::CreditBalance(rateReward, "Rate Bonus");
  if (!coinsAnim) return Close();
  coinsAnim->OnCompleteCallback = {this, &This::Close};
  coinsAnim->Play(before, CurrencyController::GetBalance());
}

// ---- fewer ----

void This::SetupFeedback() {
  const bool tickets = MetaGame().supportsSubscriptions();
  const bool trial = tickets && WGSubscriptionManager::WillGetFreeTrial();
  const bool fewerAds = tickets && App::Player()->num_purchase == 0;
  if (!feedbackTypeSection || (!trial && !fewerAds)) return SetupFeedback_v1();
  SetTitle(ThankYou());
  ShowOnly(feedbackTypeSection);
  Show(feedbackBonusCoinsSection, trial);
  Show(feedbackLessAdsSection, fewerAds);
  Show(feedbackGiveSuggestionSection, true);
  Write(feedbackText, Localization::Localize(
                          "review_more_information",
                          "Could you provide some additional information about your feedback?"));
}

void This::SetupFeedback_v1() {
  SetTitle(ThankYou());
  ShowOnly(feedbackSuggestionOnlyParent);
}

void This::OnClickTooManyAds() {
  ShowOnly(noAdsGift);
  PlaySound("ReviewThanks");
  WGReviewManager::GrantNoAdTime();
  Write(noAdsText,
        Format(Localization::Localize("review_no_ads_gift",
                                      "We’d like to give you {0} days with no ads on us!"),
               WGReviewManager::freeNoAdsDuration));
  WGReviewManager::Instance()->DoAmpTracking("Too Many Ads");
}

void This::OnClickNotEnoughCoins() {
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

void This::OnClickOtherSuggestion() {
  WGReviewManager::Instance()->DoAmpTracking("Other");
  OnClick_Feedback();
}

void This::OnClick_Feedback() {
  if (thanksFeedbackCloseButton) thanksFeedbackCloseButton->object()->SetActive(true);
  SetupThanks(false);
  if (!App::Player()->isTroll) HelpshiftPlugin::Instance()->ShowSupport();
}

// ---- thanks ----

void This::SetupThanks(bool fromRating) {
  SetTitle(ThankYou());
  ShowOnly(nullptr);
  closeButton->object()->SetActive(false);
  if (coinsAnim) coinsAnim->Set(CurrencyController::GetBalance());

  const std::string ofAnyGame =
      Format(Localization::Localize("wgreviewpopup_feedback_rating",
                                    "Your feedback helps make {0} the best game possible!"),
             App::Configuration()->appConfig->gameName);
  const std::string ofWordGames = Localization::Localize(
      "rfeedback_thanks_popup", "Your feedback helps us make #game-name the best word game!");
  for (Label* const label : {thanksRatingText, thanksFeedbackText})
    Write(label, MetaGame().isWordGame() ? ofWordGames : ofAnyGame);
  Write(PaysInCents() ? rateRewardText_thanks : thanksRewardText, RewardText(rateReward));
  if (PaysInCents()) thanksRewardText->SetText(ofAnyGame);
  StartRoutine(WaitShowThanks(fromRating ? thanksSection : f_thanksSection));
}

// The store or the support desk comes up meanwhile.
Routine This::WaitShowThanks(Ref<SceneObject> section) {
  co_await Seconds(1);
  ShowOnly(section);
  PlaySound("ReviewThanks");
}
