/*
 * Offers a player whose run has stopped a way to play on, for coins or for videos, or the way to
 * the game over screen. OnEnabled fills in progress, lives, cost and videos from the session, and
 * notifications and price changes refresh parts of it while it is open. Both ways to continue
 * record a purchase, close the window, settle their account in the session and end in
 * HandleGameContinue. A message about a video closes the window too, but asks for the offer again.
 */
#include "minigames/frame/windows/MinigamesContinue_Window.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/RunPurchases.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/ranks/RankWidgets.h"
#include "minigames/frame/services/MinigamesAdsController.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/windows/CloseOnce.h"

#include <algorithm>

namespace KVQ::Minigames {

DESCRIBE(MinigamesContinue_Window, Component) {
  REQUIRED(useCoinsButton, useCoinsButtonText, useCoinsButtonText_largeCount, watchVideosButton,
           watchVideosContinueGroup, watchVideosGroup, watchVideosButtonText,
           watchVideosButtonText_largeCount, continueButton, rankText, plusLivesText,
           lifeDisplayImage, snakeLivesImage, onwardImage, nextRankSlider, levelCountText,
           sliderText);
  FIELDS(storeButton, coinAmountText, rankDisplayIcons);
  FUNCTIONS(OnVideoResponse);
  // The notification is named differently from its method, so it is bound by hand; OnEnabled
  // observes it under this same string.
  Function("CoinsStatViewUpdate", &MinigamesContinue_Window::OnCoinsChanged);
}

static bool HasWatchedEnough() {
  // At least as many, since the count can stand above what is required; the flag lets a continue
  // through with none.
  return Session().VideosWatched() >= Session().numVideosRequired || Session().QAHACK_freeContinues;
}

static TrackerPurchasePoints OutOfCoinsPoint(std::string_view id) {
  using enum TrackerPurchasePoints;
  static constexpr std::pair<std::string_view, TrackerPurchasePoints> kPoints[] = {
      {"TwoEmojis", MG_TwoEmojis_Continue_OOC},  {"ImageQuiz", MG_Imagequiz_Continue_OOC},
      {"BlockSnake", MG_WordSnake_Continue_OOC}, {"ArrowWheel", MG_WordArrows_Continue_OOC},
      {"Whack", MG_Whack_Continue_OOC},          {"WordQuiz", MG_Wordquiz_Continue_OOC}};
  // A game that is not in the table reports its purchases under Unknown.
  for (const auto& [game, point] : kPoints)
    if (game == id) return point;
  return Unknown;
}

bool MinigamesContinue_Window::isContinueStyle(int index) {
  constexpr int kWithLives[] = {1, 4, 5, 6, 8, 10, 12, 14};
  // The listed games hand out lives, all others a plain continue: 4 gives false, 2 gives true. The
  // answer picks the ad tag, the event of the reward and, in ShowLives, between +1 and +3.
  return std::ranges::count(kWithLives, index) == 0;
}

// ---- what it shows ----

void MinigamesContinue_Window::OnStart() {
  useCoinsButton->clicked.Add(this, &MinigamesContinue_Window::OnClick_UseCoinsButton);
  watchVideosButton->clicked.Add(this, &MinigamesContinue_Window::OnClick_WatchVideosButton);
  continueButton->clicked.Add(this, &MinigamesContinue_Window::OnClick_ContinueButton);
  // Unlike the other buttons this one is not among the required fields, so a layout may do without
  // it.
  if (storeButton) storeButton->clicked.Add(this, &MinigamesContinue_Window::OnClick_StoreButton);
}

void MinigamesContinue_Window::OnEnabled() {
  // Without a session there is nothing to show, and the calls below all build on one.
  if (!MinigameManager::Instance()) return;
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnVideoResponse");
  NotificationCenter::DefaultCenter()->AddObserver(this, "CoinsStatViewUpdate");
  OnCoinsChanged();
  ShowProgress();
  ShowLives();
  Prices::changed.AddOnce(this, &MinigamesContinue_Window::ShowCost);
  ShowCost();
  ShowVideos();
}

void MinigamesContinue_Window::OnDisabled() {
  NotificationCenter::DefaultCenter()->RemoveObserver(this, "OnVideoResponse");
}

void MinigamesContinue_Window::OnCoinsChanged() {
  ShowCoins(coinAmountText);
}

void MinigamesContinue_Window::ShowProgress() const {
  const MinigameManager& session = Session();
  const MinigameLevelRank& rank = session.GetCurrentRank();
  const MinigamePlayerData& player = session.currentPlayerData;

  // The share of players who finished the rank before this one; everybody reaches the first rank,
  // hence 100.
  const Decimal arriving =
      player.rankIndex == 0 ? 100 : session.RankAt(player.rankIndex - 1).percentPlayersComplete;
  // Counts the checkpoints at or below checkpointLevel, which needs them in ascending order: with
  // 5, 10 and 15, level 10 gives 2.
  const int passed = int(std::ranges::upper_bound(rank.rankCheckpoints, player.checkpointLevel) -
                         rank.rankCheckpoints.begin());
  // Moves in even steps from the share at the rank's start to the share at its end. From 40 to 20
  // with 5 checkpoints, 2 of them passed, it is 40 - 20 * 2 / 4 = 30. A passed count equal to
  // NumCheckpoints() wraps to 0, and max keeps a single checkpoint from dividing by zero.
  const Decimal reaching = arriving + (rank.percentPlayersComplete - arriving) *
                                          Decimal(passed % rank.NumCheckpoints()) /
                                          Decimal(std::max(rank.NumCheckpoints() - 1, 1));
  sliderText->SetText(
      MinigamesUtils::AreFew(reaching)
          ? Format(Localization::Localize("minigames_reach_point",
                                          "Only {0}% of players reach this point"),
                   AmountText(reaching))
          : Localization::Localize("minigames_to_checkpoint", "Levels to the next checkpoint"));
  // Counted from the last checkpoint: level 13 in the rank with checkpointLevel 10 gives 3, and
  // with 5 needed the label reads "3 / 5".
  const int played = session.GetPlayerLevelInCurrentRank() - player.checkpointLevel;
  const int needed = session.GetLevelsToNextCheckpoint();
  nextRankSlider->SetValue(ShareOf(played, needed));
  levelCountText->SetText(Format("{0} / {1}", played, needed));
  rankText->SetText(rank.ShownName());
  rankText->SetColor(rank.TitleColor());
  // The parent goes with the text, so a rank without a name leaves no empty frame.
  rankText->object()->parent()->SetActive(!rankText->text().empty());
  for (MinigameRankSpriteDisplay* const icon : rankDisplayIcons) icon->DisplaySprite(rank);
}

void MinigamesContinue_Window::ShowLives() const {
  constexpr int kSnake = 4, kLastWithHearts = 7;
  const int index = MinigameManager::currentMinigameIndex();
  const int lives = Session().livesOfAContinue;
  if (lives > 0) plusLivesText->SetText(Concat("+", lives));
  // Outside 1 to 7 the session's livesOfAContinue decides between heart and onward image. Inside,
  // the index alone decides: 2 shows +1, 5 shows +3, and 4 shows the snake picture without a
  // number.
  if (index < 1 || index > kLastWithHearts) {
    lifeDisplayImage->SetActive(lives > 0);  // no heart promises a life that does not come
    onwardImage->SetActive(lives < 1);
    return;
  }
  snakeLivesImage->SetActive(index == kSnake);
  lifeDisplayImage->SetActive(index != kSnake);
  plusLivesText->object()->SetActive(index != kSnake);
  plusLivesText->SetText(Concat("+", isContinueStyle(index) ? 1 : 3));
}

void MinigamesContinue_Window::ShowCost() {
  if (!MinigameManager::Instance()) return;  // the run has just ended
  const Decimal cost = Session().GetCurrentContinueCost();
  // A cost of 0 means the continue is already bought. The button then drops the coins from its
  // text and the price beside it.
  const bool paid = cost == 0;  // but never played on
  useCoinsButtonText->SetText(
      paid ? Localization::Localize("continue_upper", "CONTINUE")
           : Localization::Localize("minigames_continue_coins", "CONTINUE w/ COINS"));
  useCoinsButtonText_largeCount->SetText(AmountText(cost));
  useCoinsButtonText_largeCount->object()->parent()->SetActive(!paid);
  useCoinsButtonText->object()->Stretch(50, 10, paid ? 50 : 230, 14);  // beside the price
  watchVideosButton->object()->SetActive(!paid);  // he would watch for what he has
}

void MinigamesContinue_Window::ShowVideos() const {
  watchVideosContinueGroup->SetActive(HasWatchedEnough());
  watchVideosGroup->SetActive(!HasWatchedEnough());
  const int watched = Session().VideosWatched(), required = Session().numVideosRequired;
  watchVideosButtonText_largeCount->object()->SetActive(required > 1);
  watchVideosButtonText_largeCount->SetText(Format("{0}/{1}", watched, required));
  // Names what is still to watch: 1 of 3 seen gives "2 VIDEOS", and 2 of 3 the text for a single
  // one.
  watchVideosButtonText->SetText(
      required - watched > 1
          ? Format(Localization::Localize("minigames_continue_videos", "CONTINUE w/ {0} VIDEOS"),
                   required - watched)
          : Localization::Localize("minigames_continue_video", "CONTINUE w/ VIDEO"));
}

// ---- its buttons ----

void MinigamesContinue_Window::OnClick_UseCoinsButton() {
  // A tap while the window is closing must not pay a second time.
  if (Get<KVQWindow>()->leaving()) return;
  MinigameManager& session = Session();
  // Read once, before the purchase, so that the amount checked, the amount bought and the amount
  // passed to the session are the same.
  const Decimal cost = session.GetCurrentContinueCost();
  if (!WGStoreProxy::Affords({cost}, OutOfCoinsPoint(session.CurrentMinigameId()), {.from = this}))
    return;
  RunPurchases::Buy(RunPurchases::kContinue, cost);
  CloseOnce(this);
  session.Cointinue(cost);
  // Adds 1 for a continue that cost coins and 0 for one already paid for.
  session.numCoinContinuesUsed += cost > 0;
  session.HandleGameContinue();
}

void MinigamesContinue_Window::OnClick_WatchVideosButton() {
  if (Get<KVQWindow>()->leaving()) return;
  MinigameManager& session = Session();
  // The same button first collects videos and then spends them, so a tap here either continues the
  // game or starts the next video.
  if (HasWatchedEnough()) {
    CloseOnce(this);
    RunPurchases::Buy(RunPurchases::kContinue, 0);
    // Takes off the current requirement and then raises it by one: 2 watched of 2 leaves 0, and
    // the next continue asks for 3. With free continues fewer may have been watched, so max stops
    // at 0.
    session.SetVideosWatched(std::max(session.VideosWatched() - session.numVideosRequired++, 0));
    return session.HandleGameContinue();
  }
  // The call only tells whether a video could be shown; how it went arrives later in
  // OnVideoResponse.
  if (!MinigamesAdsController::Instance()->ShowIncentivizedVideo(
          isContinueStyle(session.currentMinigameIndex()) ? HeyZapAdTag::rewarded_mg_continue
                                                          : HeyZapAdTag::rewarded_mg_lives))
    Tell(
        Localization::Localize("unavailable_upper", "UNAVAILABLE"),
        Localization::Localize("no_videos_explanation", "Sorry, no videos available at this time."),
        Localization::Localize("try_again_later_upper", "TRY AGAIN LATER"));
}

void MinigamesContinue_Window::OnVideoResponse(Notification& notification) {
  const bool success = notification.data["success"].Bool();
  Log::Info("MinigamesContinue_Window OnVideoResponse ", success);
  if (!success)
    return Tell(Localization::Localize("minigames_fail", "FAIL"),
                Localization::Localize("minigames_video_failed", "Failed while watching video."),
                Localization::Localize("minigames_try_again", "TRY AGAIN"));
  // Equal, not at least: the reward goes with the video that meets the requirement, not with later
  // ones. The count is only read here, so it must already include this video.
  if (Session().VideosWatched() == Session().numVideosRequired)
    Rewards::Give("credits", 0,
                  {isContinueStyle(Session().currentMinigameIndex()) ? Events::WG_MINIGAME_CONTINUE
                                                                     : Events::WG_MINIGAME_LIVES});
  ShowVideos();
}

void MinigamesContinue_Window::OnClick_ContinueButton() {
  // Game over follows only if this call closes the window, so a repeated tap does not bring it up
  // again.
  if (CloseOnce(this)) MinigamesUIController::Instance()->ShowGameOver();
}

void MinigamesContinue_Window::OnClick_StoreButton() {
  // The window stays open behind the store, and OnCoinsChanged brings its coin display up to date.
  WGStoreProxy::Open(TrackerPurchasePoints::Minigames_Game_Over,
                     {.outOf = CurrencyType::credits, .from = this});
}

// However the message is left, the offer comes back: the game waits for an answer.
void MinigamesContinue_Window::Tell(const std::string& title, const std::string& message,
                                    const std::string& button) {
  // If the window is already on its way out, neither the message nor a second offer may appear.
  if (!CloseOnce(this)) return;
  MinigamesUIController::Instance()->ShowMessage(title, message, {true, false}, {button, "NULL"},
                                                 false, {});
  MinigamesUIController::Instance()->ShowContinue();
}

}  // namespace KVQ::Minigames
