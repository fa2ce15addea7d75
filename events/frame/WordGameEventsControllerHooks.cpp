// Which handlers hear what, and how their answers add up.

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EarnedBetweenRuns.h"
#include "events/frame/listeners/BoardListener.h"
#include "events/frame/listeners/ForestListener.h"
#include "events/frame/listeners/SlotListener.h"

#include <algorithm>

// Every hook and question below comes through here. The audience first decides whether anybody is
// asked at all, then which handlers hear it. The filter runs inside the Guard together with the
// visit, so a handler that fails while being asked whether it is alive drops out alone and the
// next one still gets its turn.
template <class Listener, class F>
void WordGameEventsController::ForEach(Audience audience, F&& visit) {
  // Only kOpenEvenIfLocked gets by without the player having unlocked events; it still needs a
  // game that has them. For the other audiences, kAll included, a closed gate means that visit
  // never runs, so callers keep whatever they started with.
  if (audience == kOpenEvenIfLocked ? !MetaGame().supportsEvents() : !Open()) return;
  const auto hears = [audience](WGEventHandler& handler) {
    if (audience != kBuyers && !handler.IsAlive()) return false;
    switch (audience) {
      case kAll:
        return true;
      case kGolden:
        return handler.SupportsGoldenApples();
      case kDaily:
        return handler.ShouldShowInDailyChallenge(true);
      default:
        // kOpen, kBuyers and kOpenEvenIfLocked end here: a finished challenge hears nothing more.
        // They differ only in the checks above, where kBuyers skips IsAlive and kOpenEvenIfLocked
        // skips the unlocking.
        return !handler.IsChallengeCompleted();
    }
  };
  for (WGEventHandler* const handler : currentEventHandlers()) {
    // A handler that isn't such a Listener gives null and is passed over, which is how board,
    // quiz, forest and slot hooks reach only those that implement them.
    Listener* const listener = As<Listener>(handler);
    if (!listener) continue;
    Guard::Run(handler, [&] {
      if (hears(*handler)) visit(*listener);
    });
  }
}

// Takes comes from the hook and Args from the call, so the two may differ where a conversion
// exists. The arguments are passed on as lvalues and not forwarded: several listeners get the same
// ones, and a move would leave the second with an emptied value.
template <class Listener, class... Takes, class... Args>
void WordGameEventsController::Tell(Audience audience, void (Listener::*hook)(Takes...),
                                    Args&&... args) {
  ForEach<Listener>(audience, [&](Listener& listener) { (listener.*hook)(args...); });
}

// Starts from an empty answer, false or null, and stops calling the hook once one handler gives
// something else. If the first says false and the second true, the third is not asked. With no
// listener, or with events closed, the empty answer is returned.
template <class Listener, class T, class... Takes, class... Args>
T WordGameEventsController::AskUntilAnswered(T (Listener::*hook)(Takes...), Args&&... args) {
  T answer{};
  ForEach<Listener>(kAll, [&](Listener& listener) {
    if (!answer) answer = (listener.*hook)(args...);
  });
  return answer;
}

// ---- every game ----

// The first that wants the day gets it, so who has waited longest hears first.
void WordGameEventsController::OnGameSceneBegan() {
  if (!MetaGame().canShowGameSceneEventUpdates()) return;
  Handlers listeners;
  // This pass only gathers, because the order is not known until the whole audience is. The hooks
  // then run outside ForEach, so the loop below needs a Guard of its own.
  ForEach<WGEventHandler>(kOpen, [&](WGEventHandler& handler) { listeners.push_back(&handler); });
  // Ascending by LastDay, with ties left in their earlier order: days 5, 3, 5 give the 3, then the
  // first 5, then the second.
  std::ranges::stable_sort(listeners, {}, &WGEventHandler::LastDay);
  for (WGEventHandler* const handler : listeners)
    Guard::Run(handler, [handler] { handler->OnGameSceneBegan(); });
}
void WordGameEventsController::OnMenuLoaded() {
  // Pairs with OnWordRegionLoaded, which sets the flag. Both change it before they tell the
  // handlers, and only while events are open.
  if (Open()) isWordRegionLoaded = false;
  Tell(kOpen, &WGEventHandler::OnMenuLoaded);
}
void WordGameEventsController::OnVideoResponse(Notification& notif) {
  Tell(kAll, &WGEventHandler::OnVideoResponse, notif.data["success"].Bool());
}
void WordGameEventsController::OnGameSceneInit() {
  // With kAll, handlers whose challenge is already completed hear this too; the level hooks below
  // use kOpen and leave them out.
  Tell(kAll, &WGEventHandler::OnGameSceneInit);
}
void WordGameEventsController::OnWindowStateChanged(bool anyActiveWindows) {
  Tell(kAll, &WGEventHandler::OnWindowsStateChange, anyActiveWindows);
}
void WordGameEventsController::OnBeforeLevelComplete(int levelsProgressed) {
  Tell(kOpen, &WGEventHandler::OnBeforeLevelComplete, levelsProgressed);
}
void WordGameEventsController::OnLevelComplete(int levelsProgressed) {
  Tell(kOpen, &WGEventHandler::OnLevelComplete, levelsProgressed);
}
void WordGameEventsController::OnLevelCompletedRewarded() {
  Tell(kOpen, &WGEventHandler::OnLevelCompleteRewarded);
}
void WordGameEventsController::OnLevelCompleteRewardAnimFinished() {
  Tell(kOpen, &WGEventHandler::OnLevelCompleteRewardAnimFinished);
}
// Living handlers that support golden apples are told first. After that, apples are kept for
// contests that have no running handler to count them.
void WordGameEventsController::OnAppleAwarded(int appleAwarded) {
  Tell(kGolden, &WGEventHandler::OnAppleAwarded, appleAwarded);
  const auto* const feed = GameEventsManager::Instance();
  if (!feed || !Open()) return;
  for (const EventKind& kind : EventKinds::All()) {
    const WGEventHandler* const handler = Find(kind.type);
    // A contest keeps the apples if its handler has expired, or if it has none while the feed is
    // not up to date, since a run may yet turn up. Without a handler and with a current feed there
    // is nothing to save for. Each kind that qualifies keeps the full amount: 3 apples and two
    // expired contests make 3 for each.
    if (kind.isContest && (handler ? handler->IsEventExpired() : !feed->isUpToDate()))
      EarnedBetweenRuns::Keep(kind.type, appleAwarded);
  }
}
void WordGameEventsController::OnBonusGameGoldCurrencyRewardGranted() {
  Tell(kOpenEvenIfLocked, &WGEventHandler::OnBonusGameGoldCurrencyRewardGranted);
}
void WordGameEventsController::OnFacebookPluginUpdate() {
  Tell(kAll, &WGEventHandler::OnFacebookPluginUpdate);
}
void WordGameEventsController::OnProcessPurchase(PurchaseModel& purchase) {
  // The purchase goes by non-const reference from one handler to the next, so a later one sees
  // what an earlier one changed.
  Tell(kBuyers, &WGEventHandler::OnProcessPurchase, purchase);
}
void WordGameEventsController::OnPurchaseCompleted(const PurchaseModel& purchase) {
  Tell(kBuyers, &WGEventHandler::OnPurchaseCompleted, purchase);
}
void WordGameEventsController::OnPurchaseFailure(const PurchaseModel& purchase) {
  Tell(kBuyers, &WGEventHandler::OnPurchaseFailure, purchase);
}
void WordGameEventsController::HackAddLevels(int levelsHacked) {
  Tell(kAll, &WGEventHandler::HackAddLevels, levelsHacked);
}

// ---- the word board ----

void WordGameEventsController::OnWordRegionLoaded() {
  if (Open()) isWordRegionLoaded = true;
  Tell(kOpen, &BoardListener::OnWordRegionLoaded);
}
void WordGameEventsController::OnValidWordSubmitted(Word word, bool extra) {
  // Extra words stop here and reach no handler.
  if (!extra) Tell(kAll, &BoardListener::OnValidWordSubmitted, word);
}
void WordGameEventsController::OnPreprocessPlayerTurn(bool hintUsage, Word wordEntered,
                                                      LineWord* lineWord, Cell* cell) {
  Tell(kAll, &BoardListener::OnPreprocessPlayerTurn, hintUsage, wordEntered, lineWord, cell);
}
void WordGameEventsController::OnInvalidWordSubmitted() {
  Tell(kAll, &BoardListener::OnInvalidWordSubmitted);
}
void WordGameEventsController::BreakWordStreak() {
  Tell(kAll, &BoardListener::BreakStreak);
}
void WordGameEventsController::OnAnyHintUsed(bool wasFree) {
  Tell(kAll, &BoardListener::OnAnyHintUsed, wasFree);
}
void WordGameEventsController::OnSubmitWordWithHints(Word word) {
  Tell(kAll, &BoardListener::OnSubmitWordWithHints, word);
}
void WordGameEventsController::OnHintIncompleteWord(Word word, Cell& hintedCell) {
  Tell(kAll, &BoardListener::OnHintIncompleteWord, word, hintedCell);
}
void WordGameEventsController::OnHintForceEventLineWord(const std::vector<Ref<LineWord>>& lines,
                                                        LineWord*& word, bool isPickerHint) {
  // The caller's own pointer is handed to each listener in turn, so one that takes it by reference
  // can put another line in its place. Later listeners then see that choice, and the last to write
  // decides.
  Tell(kAll, &BoardListener::OnHintForceMyEventLineWord, lines, word, isPickerHint);
}

// ---- the daily challenge ----

void WordGameEventsController::OnDailyChallengeInit() {
  Tell(kAll, &WGEventHandler::OnDailyChallengeInit);
}
void WordGameEventsController::OnDailyChallengeLevelComplete() {
  // A player who has not unlocked events can still finish the daily challenge, so this and the
  // reward hook below skip that check.
  Tell(kOpenEvenIfLocked, &WGEventHandler::OnDailyChallengeLevelComplete);
}
void WordGameEventsController::OnDailyChallengeRewardGranted() {
  Tell(kOpenEvenIfLocked, &WGEventHandler::OnDailyChallengeRewardGranted);
}
void WordGameEventsController::ResetDCProgress() {
  // Handlers choose this audience themselves through ShouldShowInDailyChallenge; a completed
  // challenge does not shut them out.
  Tell(kDaily, &WGEventHandler::ResetDCProgress);
}

// ---- trivia, forest and slot machine ----

void WordGameEventsController::OnEventCategorySelected(QZRCategorySelectionInfo& category) {
  Tell(kOpen, &QuizListener::OnCategorySelected, category);
}
void WordGameEventsController::OnCategoryComplete() {
  Tell(kOpen, &QuizListener::OnCategoryComplete);
}
void WordGameEventsController::OnForestComplete(int levelsProgressed) {
  Tell(kOpen, &ForestListener::OnForestComplete, levelsProgressed);
}
void WordGameEventsController::OnNewForestShown() {
  Tell(kOpen, &ForestListener::OnNewForestShown);
}
void WordGameEventsController::OnForestUpdated() {
  Tell(kOpen, &ForestListener::OnForestUpdated);
}
void WordGameEventsController::OnMysteryChestCollected() {
  Tell(kOpen, &ForestListener::OnMysteryChestCollected);
}
void WordGameEventsController::OnSpinStarted() {
  // The slot hooks go to kAll, unlike the quiz and forest ones, so a spin is still reported after
  // the challenge is completed.
  Tell(kAll, &SlotListener::OnSpinStarted);
}
void WordGameEventsController::OnSpinEnded() {
  Tell(kAll, &SlotListener::OnSpinEnded);
}
void WordGameEventsController::OnReelStopped(Notification& notif) {
  Tell(kAll, &SlotListener::OnReelStopped, notif);
}
void WordGameEventsController::OnAllReelsStopped() {
  Tell(kAll, &SlotListener::OnAllReelsStopped);
}
void WordGameEventsController::OnSpinAmountUpdate() {
  Tell(kAll, &SlotListener::OnSpinAmountUpdate);
}
void WordGameEventsController::OnSpinBetUpdate() {
  Tell(kAll, &SlotListener::OnSpinBetUpdate);
}

// ---- tracking ----

void WordGameEventsController::AppendLevelCompleteData(Json& curData) {
  // One object passes through all the handlers, each adding to what is already there. The same
  // holds for the other tracking calls.
  Tell(kAll, &WGEventHandler::AppendLevelCompleteData, curData);
}
void WordGameEventsController::AppendDailyChallengeCompleteData(Json& curData) {
  Tell(kDaily, &WGEventHandler::AppendDailyChallengeCompleteData, curData);
}
void WordGameEventsController::AppendLeaguesRolloverData(Json& curData) {
  Tell(kAll, &WGEventHandler::AppendLeaguesRolloverData, curData);
}
void WordGameEventsController::InjectGemSpentTrackingInfo(Json& trackingData) {
  Tell(kAll, &WGEventHandler::AppendGemSpentTracking, trackingData);
}
void WordGameEventsController::AppendAmplitudeUserProperties(Json& globals) {
  Tell(kAll, &WGEventHandler::AppendAmplitudeUserProperties, globals);
}

// ---- questions ----

bool WordGameEventsController::ActivelyPlayingEventGameMode() {
  return AskUntilAnswered(&WGEventHandler::ActivelyPlayingGameMode);
}
bool WordGameEventsController::TryShowFtux() {
  // Asking may itself show something, so stopping at the first true keeps a second handler from
  // showing its own on top.
  return AskUntilAnswered(&WGEventHandler::TryShowFtux);
}
std::shared_ptr<GameLevel> WordGameEventsController::checkEventForGameLevel(
    const GameLevel& refLevel) {
  return AskUntilAnswered(&BoardListener::getGameLevel, refLevel);
}
std::shared_ptr<QZRQuizProgress> WordGameEventsController::GetEventQuiz(QZRSubCategoryData& data) {
  return AskUntilAnswered(&QuizListener::GetCustomQuizLevel, data);
}
WGWindow* WordGameEventsController::OnQZRQuestionStart(QZRQuizProgress& progress) {
  return AskUntilAnswered(&QuizListener::showPreQuestionWindow, progress);
}

float WordGameEventsController::SecondsBeforeLevelCard() {
  float longest = 0;
  ForEach<WGEventHandler>(kOpen, [&](WGEventHandler& handler) {
    // The waits run side by side, so the longest counts and not the sum: 0.5, 2 and 1 give 2. With
    // nobody to ask it stays 0.
    longest = std::max(longest, handler.SecondsBeforeLevelCard());
  });
  return longest;
}

std::vector<int> WordGameEventsController::GetMovingItemsIndices() {
  std::vector<int> lines;
  ForEach<BoardListener>(kAll, [&](BoardListener& listener) {
    // A negative index means that the listener has no moving line. Answers of -1, 3 and 0 give 3
    // and 0, in the order of the handlers.
    if (const int line = listener.GetMovingWordIndex(); line >= 0) lines.push_back(line);
  });
  return lines;
}

QuizListener::Categories WordGameEventsController::GetEventsRegisteredCategories(
    QuizListener::Categories categories) {
  ForEach<QuizListener>(kOpen, [&](QuizListener& listener) {
    // Each listener gets the list as the one before it left it, so their changes add up. If none
    // is asked, the caller's list comes back unchanged.
    categories = listener.GetEventsRegisteredCategories(categories);
  });
  return categories;
}
