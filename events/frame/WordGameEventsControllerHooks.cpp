// Which handlers hear what, and how their answers add up.

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "events/frame/EventHooks.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/WordGameEventsController.h"

using Controller = WordGameEventsController;
using Handler = WGEventHandler;

template <class F>
void Controller::ForEach(Audience audience, F&& visit) {
  if (audience == kOpenEvenIfLocked ? !MetaGame().supportsEvents() : !Open()) return;
  const auto hears = [audience](Handler& handler) {
    switch (audience) {
      case kAll:
        return true;
      case kGolden:
        return handler.SupportsGoldenApples();
      case kDaily:
        return handler.ShouldShowInDailyChallenge(true);
      default:
        return !handler.IsChallengeCompleted();
    }
  };
  for (Handler* const handler : currentEventHandlers()) {
    Guard::Run(handler, [&] {
      if (hears(*handler)) visit(*handler);
    });
  }
}

template <class Hook, class... Args>
void Controller::Tell(Audience audience, Hook hook, Args&&... args) {
  ForEach(audience, [&](Handler& handler) { (handler.*hook)(args...); });
}

template <class Hook, class... Args>
auto Controller::AskUntilAnswered(Hook hook, Args&&... args) {
  std::invoke_result_t<Hook, Handler&, Args&...> answer{};
  ForEach(kAll, [&](Handler& handler) {
    if (!answer) answer = (handler.*hook)(args...);
  });
  return answer;
}

// ---- every game ----

void Controller::OnGameSceneBegan() {
  if (MetaGame().canShowGameSceneEventUpdates()) Tell(kOpen, &Handler::OnGameSceneBegan);
}
void Controller::OnMenuLoaded() {
  if (Open()) isWordRegionLoaded = false;
  Tell(kOpen, &Handler::OnMenuLoaded);
}
void Controller::OnVideoResponse(Notification& notif) {
  Tell(kAll, &Handler::OnVideoResponse, notif.data["success"].Bool());
}
void Controller::OnGameSceneInit() {
  Tell(kAll, &Handler::OnGameSceneInit);
}
void Controller::OnWindowStateChanged(bool anyActiveWindows) {
  Tell(kAll, &Handler::OnWindowsStateChange, anyActiveWindows);
}
void Controller::OnBeforeLevelComplete(int levelsProgressed) {
  Tell(kOpen, &Handler::OnBeforeLevelComplete, levelsProgressed);
}
void Controller::OnLevelComplete(int levelsProgressed) {
  Tell(kOpen, &Handler::OnLevelComplete, levelsProgressed);
}
void Controller::OnLevelCompletedRewarded() {
  Tell(kOpen, &Handler::OnLevelCompleteRewarded);
}
void Controller::OnLevelCompleteRewardAnimFinished() {
  Tell(kOpen, &Handler::OnLevelCompleteRewardAnimFinished);
}
void Controller::OnAppleAwarded(int appleAwarded) {
  Tell(kGolden, &Handler::OnAppleAwarded, appleAwarded);
  const auto* const feed = GameEventsManager::Instance();
  if (!feed || !Open()) return;
  for (const EventRecord& run : feed->getGameEvents())
    if (!Find(run->type) && run->GetPhase() == GameEventV2::Phase::Running &&
        GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), run->minPlayerLevel))
      EventHooks::Get().earnedBeforeHandler.Run(*run, appleAwarded);
}
void Controller::OnBonusGameGoldCurrencyRewardGranted() {
  Tell(kOpenEvenIfLocked, &Handler::OnBonusGameGoldCurrencyRewardGranted);
}
void Controller::OnFacebookPluginUpdate() {
  Tell(kAll, &Handler::OnFacebookPluginUpdate);
}
void Controller::OnProcessPurchase(PurchaseModel& purchase) {
  Tell(kOpen, &Handler::OnProcessPurchase, purchase);
}
void Controller::OnPurchaseCompleted(const PurchaseModel& purchase) {
  Tell(kOpen, &Handler::OnPurchaseCompleted, purchase);
}
void Controller::OnPurchaseFailure(const PurchaseModel& purchase) {
  Tell(kOpen, &Handler::OnPurchaseFailure, purchase);
}
void Controller::HackAddLevels(int levelsHacked) {
  Tell(kAll, &Handler::HackAddLevels, levelsHacked);
}

// ---- the word board ----

void Controller::OnWordRegionLoaded() {
  if (Open()) isWordRegionLoaded = true;
  Tell(kOpen, &Handler::OnWordRegionLoaded);
}
void Controller::OnValidWordSubmitted(Word word, bool extra) {
  if (!extra) Tell(kAll, &Handler::OnValidWordSubmitted, word);
}
void Controller::OnPreprocessPlayerTurn(bool hintUsage, Word wordEntered, LineWord* lineWord,
                                        Cell* cell) {
  Tell(kAll, &Handler::OnPreprocessPlayerTurn, hintUsage, wordEntered, lineWord, cell);
}
void Controller::OnInvalidWordSubmitted() {
  Tell(kAll, &Handler::OnInvalidWordSubmitted);
}
void Controller::BreakWordStreak() {
  Tell(kAll, &Handler::BreakStreak);
}
void Controller::OnAnyHintUsed(bool wasFree) {
  Tell(kAll, &Handler::OnAnyHintUsed, wasFree);
}
void Controller::OnSubmitWordWithHints(Word word) {
  Tell(kAll, &Handler::OnSubmitWordWithHints, word);
}
void Controller::OnHintIncompleteWord(Word word, Cell& hintedCell) {
  Tell(kAll, &Handler::OnHintIncompleteWord, word, hintedCell);
}
void Controller::OnHintForceEventLineWord(const std::vector<Ref<LineWord>>& lines, LineWord*& word,
                                          bool isPickerHint) {
  Tell(kAll, &Handler::OnHintForceMyEventLineWord, lines, word, isPickerHint);
}

// ---- the daily challenge ----

void Controller::OnDailyChallengeInit() {
  Tell(kAll, &Handler::OnDailyChallengeInit);
}
void Controller::OnDailyChallengeLevelComplete() {
  Tell(kOpenEvenIfLocked, &Handler::OnDailyChallengeLevelComplete);
}
void Controller::OnDailyChallengeRewardGranted() {
  Tell(kOpenEvenIfLocked, &Handler::OnDailyChallengeRewardGranted);
}
void Controller::ResetDCProgress() {
  Tell(kDaily, &Handler::ResetDCProgress);
}

// ---- trivia, forest and slot machine ----

void Controller::OnEventCategorySelected(QZRCategorySelectionInfo& category) {
  Tell(kOpen, &Handler::OnCategorySelected, category);
}
void Controller::OnCategoryComplete() {
  Tell(kOpen, &Handler::OnCategoryComplete);
}
void Controller::OnForestComplete(int levelsProgressed) {
  Tell(kOpen, &Handler::OnForestComplete, levelsProgressed);
}
void Controller::OnNewForestShown() {
  Tell(kOpen, &Handler::OnNewForestShown);
}
void Controller::OnForestUpdated() {
  Tell(kOpen, &Handler::OnForestUpdated);
}
void Controller::OnMysteryChestCollected() {
  Tell(kOpen, &Handler::OnMysteryChestCollected);
}
void Controller::OnSpinStarted() {
  Tell(kAll, &Handler::OnSpinStarted);
}
void Controller::OnSpinEnded() {
  Tell(kAll, &Handler::OnSpinEnded);
}
void Controller::OnReelStopped(Notification& notif) {
  Tell(kAll, &Handler::OnReelStopped, notif);
}
void Controller::OnAllReelsStopped() {
  Tell(kAll, &Handler::OnAllReelsStopped);
}
void Controller::OnSpinAmountUpdate() {
  Tell(kAll, &Handler::OnSpinAmountUpdate);
}
void Controller::OnSpinBetUpdate() {
  Tell(kAll, &Handler::OnSpinBetUpdate);
}

// ---- tracking ----

void Controller::AppendLevelCompleteData(Json& curData) {
  Tell(kAll, &Handler::AppendLevelCompleteData, curData);
}
void Controller::AppendDailyChallengeCompleteData(Json& curData) {
  Tell(kDaily, &Handler::AppendDailyChallengeCompleteData, curData);
}
void Controller::AppendLeaguesRolloverData(Json& curData) {
  Tell(kAll, &Handler::AppendLeaguesRolloverData, curData);
}
void Controller::InjectGemSpentTrackingInfo(Json& trackingData) {
  Tell(kAll, &Handler::AppendGemSpentTracking, trackingData);
}
void Controller::AppendAmplitudeUserProperties(Json& globals) {
  Tell(kAll, &Handler::AppendAmplitudeUserProperties, globals);
}

// ---- questions ----

bool Controller::ActivelyPlayingEventGameMode() {
  return AskUntilAnswered(&Handler::ActivelyPlayingGameMode);
}
bool Controller::TryShowFtux() {
  return AskUntilAnswered(&Handler::TryShowFtux);
}
std::shared_ptr<GameLevel> Controller::checkEventForGameLevel(const GameLevel& refLevel) {
  return AskUntilAnswered(&Handler::getGameLevel, refLevel);
}
std::shared_ptr<QZRQuizProgress> Controller::GetEventQuiz(QZRSubCategoryData& data) {
  return AskUntilAnswered(&Handler::GetCustomQuizLevel, data);
}
WGWindow* Controller::OnQZRQuestionStart(QZRQuizProgress& progress) {
  return AskUntilAnswered(&Handler::showPreQuestionWindow, progress);
}

float Controller::SecondsBeforeLevelCard() {
  float longest = 0;
  ForEach(kOpen,
          [&](Handler& handler) { longest = std::max(longest, handler.SecondsBeforeLevelCard()); });
  return longest;
}

std::vector<int> Controller::GetMovingItemsIndices() {
  std::vector<int> lines;
  ForEach(kAll, [&](Handler& handler) {
    if (const int line = handler.GetMovingWordIndex(); line >= 0) lines.push_back(line);
  });
  return lines;
}

Handler::Categories Controller::GetEventsRegisteredCategories(Handler::Categories categories) {
  ForEach(kOpen, [&](Handler& handler) {
    categories = handler.GetEventsRegisteredCategories(categories);
  });
  return categories;
}
