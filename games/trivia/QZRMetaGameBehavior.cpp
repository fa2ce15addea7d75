/*
 * Gives the trivia game's answers to shared code: what the home button does to a round, which
 * popup or video offer follows, what a new player starts with and what tracking adds. Amounts and
 * unlock levels come from the econ objects at the moment of the call, and several answers also
 * depend on the active scene and the running quiz. The class has no fields of its own; the count
 * of bundle popups lasts because it is kept in CKeystash.
 */
#include "games/trivia/QZRMetaGameBehavior.h"

#include "app/App.h"
#include "app/behavior/WindowRoutes.h"
#include "app/econ/CurrencyController.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "economy/store/loyalty/WGBonusRewardsHandler.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "events/bundles/LimitedTimeBundlesEcon.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "games/trivia/popups/QuizNotices.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "games/trivia/store/QZRPackageDefinitions.h"
#include "net/tracking/plugins/AdjustPlugin.h"
#include "ui/popups/WGMessagePopup.h"

#include <algorithm>

// ---- scenes and windows ----

void QZRMetaGameBehavior::OnClickHome() {
  // The controller is asked for in the game scene alone, so going home from elsewhere aborts no
  // round.
  QZRMainController* const round =
      getActiveSceneType() == SceneType::Game ? QZRMainController::Instance() : nullptr;
  // A challenge is not aborted yet. The player is asked first, and the base method is skipped
  // because the HOME answer does the leaving itself.
  if (round && round->IsPlayingChallenge()) return AskToAbandonChallenge();
  if (round) round->AbortQuiz();
  MetaGameBehavior::OnClickHome();
}

void QZRMetaGameBehavior::AskToAbandonChallenge() {
  auto* const message = ShowPanelryMonolith<WGMessagePopup>();
  // If the window cannot be shown, the player simply stays in the challenge.
  if (!message) return;
  QZRMainController* const round = QZRMainController::Instance();
  const WGMessagePopup::Answer home(round, [this, round] {
    // The question of the day has no end of its own for this.
    round->PlayingChallenge() ? round->AbortChallenge() : LoadScene(SceneType::Lobby, false);
    return true;
  });
  // Labels and answers reach SetupMessage as two lists paired by position, CANCEL with cancel and
  // HOME with home, so a change of order in one must be made in the other.
  const WGMessagePopup::Answer cancel(round, [this] {
    ShowWindow("QZRQuestionComplete");
    return true;
  });
  // The back key gives the first answer.
  message->SetupMessage(
      Localization::Localize("qzr_abandon_title", "Are You Sure?"),
      Localization::Localize("qzr_abandon", "Returning home will abandon the challenge."),
      {true, true},
      {Localization::Localize("cancel_upper", "CANCEL"),
       Localization::Localize("home_upper", "HOME")},
      false, {cancel, home});
}

bool QZRMetaGameBehavior::CanShowUnPauseInterstitial() const {
  const QZRGameplayUI* const screen = QZRGameplayUI::Instance();
  // Refused just while a timer reports a game in play; with no screen or no timer there is nothing
  // to interrupt.
  return !screen || !screen->getTimer() || !screen->getTimer()->playingGame();
}

void QZRMetaGameBehavior::ShowDailyBonusPopup() {
  WindowRoutes::Windows().Show("WGDailyBonusPopup", true, WindowRoutes::kMain);
}

void QZRMetaGameBehavior::ShowGameSpecificPopup() {
  // The level has to match exactly, so the offer is not made up for later to a player who has
  // moved past it.
  if (getActiveSceneType() == SceneType::Game &&
      PlayerLevel() == QZREcon::Get().moreCategoriesShowLevel &&
      !CKeystash::GetBool(QZRMoreCategoriesPopup::POPUP_SHOWN_KEY))
    MetaGame().ShowPanelryMonolith<QZRMoreCategoriesPopup>();
}

bool QZRMetaGameBehavior::canShowGameSceneEventUpdates() const {
  return QZRMainController::entryType() == QZRMainControllerEntry::normal;
}

// ---- clubs ----

std::vector<std::pair<std::string, std::string>> QZRMetaGameBehavior::LeagueHints() const {
  return {{"qzr_league_loading_hint", "Earn League Points by answering questions correctly!"}};
}

// ---- money and store ----

Decimal QZRMetaGameBehavior::PlayerInitialCoins() const {
  return QZREcon::Get().startingCoins;
}

int QZRMetaGameBehavior::PlayerInitialGems() const {
  return QZREcon::Get().startingGems;
}

int QZRMetaGameBehavior::RewardedVideoGemReward() const {
  return QZREcon::Get().rewardedVideoGemReward;
}

std::shared_ptr<PackageDefinitions> QZRMetaGameBehavior::getDefinitions() const {
  return std::make_shared<QZRPackageDefinitions>();
}

bool QZRMetaGameBehavior::ListsCreditPackAt(float salePrice) const {
  static constexpr float kPrices[] = {0.99f, 2.99f, 4.99f, 9.99f, 19.99f, 29.99f, 49.99f};
  // The comparison is exact, so the caller must pass the same float: 9.99f is listed, 10.0f is
  // not.
  return std::ranges::count(kPrices, salePrice) > 0;
}

static bool ShortOfTheEntry(SceneType scene) {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  // An entry is due next in the lobby, or in the game scene once the quiz is completed; in the
  // middle of a quiz being short of coins does not count. With a cost of 500, 499 credits are
  // short and 500 are enough.
  const bool paysNext =
      scene == SceneType::Lobby || (scene == SceneType::Game && quiz && quiz->quizCompleted);
  return paysNext && App::Player()->credits() < QZREcon::Get().dynamicQuizEntryCost();
}

namespace {
// An offer that names just its tag pays gems and does not fly out, which is what the shorter
// returns in VideoAfter rely on.
struct VideoOffer {
  HeyZapAdTag tag;
  bool flyout = false;  // the window that the player came from is still there
  CurrencyRewardType reward = CurrencyRewardType::Gems;
};
}  // namespace

// The place the player came from decides first; ooc matters for places without a case of their
// own. The bet popup is the one that pays coins.
static VideoOffer VideoAfter(TrackerPurchasePoints point, bool ooc) {
  using Point = TrackerPurchasePoints;
  using enum HeyZapAdTag;
  switch (point) {
    case Point::CategoryUnlockOOG:
      return {ad_seen_rewarded_video_category_unlock, true};
    case Point::qzr_you_betcha_bet_popup:
      return {qzr_you_betcha_bet_popup, true, CurrencyRewardType::Coins};
    case Point::qzr_loss_aversion:
      return {ad_seen_rewarded_continue};
    case Point::Last_Category_OOG:
      return {ad_seen_rewarded_video_last_category_oog};
    default:
      return {ooc ? ad_seen_rewarded_video_oog : ad_seen_rewarded_video_gems};
  }
}

// Whether something was bought plays no part here, so that parameter has no name. Either the
// prompt video or the popup is tried, not both.
void QZRMetaGameBehavior::DoStoreCloseVideoLogic(bool, CurrencyType outOf) {
  const AdsUIController* const ads = AdsUIController::Instance();
  if (!ads || !ads->VideoAdsAllowed()) return;
  const SceneType scene = getActiveSceneType();
  // Here the prompt takes the place of the popup, even when the purchase point has an offer of its
  // own.
  if (ShortOfTheEntry(scene) || scene == SceneType::Leagues)
    return ads->TryShowPromptVideo(PurchasePoint::current, false);

  const VideoOffer offer = VideoAfter(PurchasePoint::current, outOf != CurrencyType::none);
  auto* const popup =
      offer.flyout ? ShowPanelryFlyOut<WGFreeHintPopup>() : ShowNext<WGFreeHintPopup>();
  if (popup)
    popup->InitWithTag(offer.tag, offer.reward == CurrencyRewardType::Gems ? "OOG" : "OOC",
                       offer.reward);
}

bool QZRMetaGameBehavior::canShowGoldenTicketStoreItem() const {
  const auto* const tickets = WGSubscriptionManager::Instance();
  // Without a subscription manager the item counts as not yet owned and is offered.
  return !tickets || !tickets->hasSubscription(SubScriptionType::GOLDEN_TICKET);
}

// Asking has an effect, since a yes is written to storage and uses up one of eight. With an unlock
// level of 10, level 10 gets a no. Level 11 gets a yes straight after a successfully completed
// quiz, whatever the interval. Otherwise, with an interval of 3, two levels since the last popup
// are too few and three are enough.
bool QZRMetaGameBehavior::ShouldShowLTBPopup(int levelSincePopup, int Interval) const {
  using Bundles = LimitedTimeBundlesManager;
  constexpr std::string_view kShownKey = "ltbtotal";
  constexpr int kMost = 8;
  const int shown = CKeystash::GetInt(kShownKey),
            unlock = LimitedTimeBundlesEcon::Get().ltb_unlockLevel;
  // A player who has already bought the medium bundle is not asked again.
  if (PlayerLevel() <= unlock || shown >= kMost || !Bundles::Instance() ||
      Bundles::GetCurrentCountOfBundlePurchase(Bundles::MEDIUM()) > 0)
    return false;
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  const bool justUnlocked =
      PlayerLevel() == unlock + 1 && quiz && quiz->successfullyCompletedQuiz();
  if (!justUnlocked && levelSincePopup < Interval) return false;
  CKeystash::SetInt(kShownKey, shown + 1);
  return true;
}

// ---- tracking ----

void QZRMetaGameBehavior::AppendUserProperties(std::string_view, Json& properties) const {
  const auto* const experts = QZRExpertsController::Instance();
  // The space at the end is part of the property's name; without it the values would go to a
  // different property.
  properties.Set("Lifetime Experts Unlocked ",
                 experts ? static_cast<int>(experts->getProgress().size()) : 0);
  // Left out altogether when the loyalty programme is not running, so a missing level can be told
  // from a level of 0.
  if (const auto* const loyalty = WGBonusRewardsHandler::Running())
    properties.Set("Bonus Level", loyalty->GetCurrentRewards().level);
  const std::string& group = AdjustPlugin::Attribution_adgroup;
  properties.Set("Adjust Adset Name", group.empty() ? "none" : group);
}

void QZRMetaGameBehavior::AppendPurchaseTracking(Json& tracking, const Json& pm) const {
  tracking.Set("Question of the Day", QZRMainController::IsPlayingQotd());
  QuizMetaGameBehavior::AppendPurchaseTracking(tracking, pm);
}
