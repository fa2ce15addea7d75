// Tells the live events what happens in a word level, and gives the level their answers.

#include "events/frame/WordGameEventsController.h"
#include "ui/stage/StagePart.h"
#include "words/board/BoardHooks.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/hints/HintHooks.h"
#include "words/levels/LevelHooks.h"
#include "words/streak/RewardHooks.h"

// Calls one method of the controller, and does nothing while there is none. The method is a
// template argument, so Tell with its types spelled out is a plain function that a Step can take
// directly. Reference types must be spelled out: deduced from the arguments they would become
// values, and the event would work on a copy.
template <auto hook, class... Args>
static void Tell(Args... args) {
  if (WordGameEventsController* const events = WordGameEventsController::Instance())
    (events->*hook)(args...);
}

static const StagePart parts[] = {
    {kWordGames, StagePart::StripEvents, 10, "events/board/secondButton"},
    {kWordGames, StagePart::StripEvents, 20, "events/frame/levelButton"},
    {kWordGames, StagePart::Board, 50, "events/board/progressPanel"},
};

// ---- the course of a level ----

static const Step loads(kWordGames, FlowHooks::Get().boardLoads, 30, [](WordRegion& board) {
  // The board is subscribed to once, as it loads. Without a controller at that moment, this board
  // reports none of the four happenings below.
  WordGameEventsController* const events = WordGameEventsController::Instance();
  if (!events) return;
  board.addOnLevelLoadCompleteAction(events, &WordGameEventsController::OnWordRegionLoaded);
  board.addOnPreprocessPlayerTurnAction(events, &WordGameEventsController::OnPreprocessPlayerTurn);
  board.addOnValidWordSubmittedAction(events, &WordGameEventsController::OnValidWordSubmitted);
  board.addOnInvalidWordSubmittedAction(events, &WordGameEventsController::OnInvalidWordSubmitted);
});
// The lambda is there to drop the MainController, which the event method does not take.
static const Step ready(kWordGames, FlowHooks::Get().levelReady, 30, [](MainController&) {
  Tell<&WordGameEventsController::OnGameSceneInit>();
});
static const Step ends(kWordGames, FlowHooks::Get().levelEnds, 30, [](MainController&) {
  // One level is reported here and again in OnLevelComplete, first before and then after the
  // completion.
  Tell<&WordGameEventsController::OnBeforeLevelComplete>(1);
});
static const Step completed(kWordGames, FlowHooks::Get().levelCompleted, 30,
                            [](MainController& level) {
                              WordGameEventsController* const events =
                                  WordGameEventsController::Instance();
                              if (!events) return;
                              events->OnLevelComplete(1);
                              // Asked after OnLevelComplete, so the answer can take in what the
                              // events did there. The larger delay wins, so this step can lengthen
                              // a wait but not shorten it: with 2 seconds set and 3 wanted it
                              // becomes 3, while 5 stays 5.
                              level.levelCompleteDelay = std::max(level.levelCompleteDelay,
                                                                  events->SecondsBeforeLevelCard());
                            });
// Passed by reference so that the events write into the level's own facts.
static const Step facts(kWordGames, FlowHooks::Get().levelCompleteFacts, 20,
                        Tell<&WordGameEventsController::AppendLevelCompleteData, Json&>);
static const Step streak(kWordGames, RewardHooks::Get().streakBroken, 0,
                         Tell<&WordGameEventsController::BreakWordStreak>);

// ---- hints ----

static const Step hintUsed(kWordGames, HintHooks::Get().regularHintUsed, 0,
                           Tell<&WordGameEventsController::OnAnyHintUsed, bool>);
static const Step wordHinted(
    kWordGames, HintHooks::Get().wordCompleted, 0,
    Tell<&WordGameEventsController::OnSubmitWordWithHints, const std::string&>);
// The Cell& hands over the very cell on the board, not a copy of it.
static const Step letterHinted(
    kWordGames, HintHooks::Get().letterHinted, 0,
    Tell<&WordGameEventsController::OnHintIncompleteWord, const std::string&, Cell&>);
// The line comes as a reference to a pointer, so an event can put another line in its place.
// Without a controller the choice stands as it was.
static const Step steersHint(kWordGames, HintHooks::Get().chooseLine, 0,
                             [](WordRegion& board, LineWord*& line, bool isPickerHint) {
                               if (WordGameEventsController* const events =
                                       WordGameEventsController::Instance())
                                 events->OnHintForceEventLineWord(board.lines, line, isPickerHint);
                             });

// ---- what the level asks ----

static const Step lines(kWordGames, BoardHooks::Get().occupiedLines, 30,
                        [](const WordRegionBase&, std::vector<int>& taken) {
                          // Adds to what other steps have put in and removes nothing.
                          // CellThing.cpp has a step on the same hook, so a line can appear twice
                          // and readers must allow for that.
                          if (WordGameEventsController* const events =
                                  WordGameEventsController::Instance())
                            for (const int line : events->GetMovingItemsIndices())
                              taken.push_back(line);
                        });
// The answer is null without a controller, so the asker must check it before use.
static const Answer level(kWordGames, LevelHooks::Get().levelOfEvent, [](const GameLevel& chosen) {
  WordGameEventsController* const events = WordGameEventsController::Instance();
  return events ? events->checkEventForGameLevel(chosen) : nullptr;
});
static const Answer mode(kWordGames, LevelHooks::Get().playingEventGameMode, [] {
  WordGameEventsController* const events = WordGameEventsController::Instance();
  // Checking the controller first makes the answer false when there is none.
  return events && events->ActivelyPlayingEventGameMode();
});
