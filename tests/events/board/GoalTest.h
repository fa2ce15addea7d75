/*
 * Gives a test the steps of an event's life: Meet starts it, Play opens a level, Find and Slip
 * answer rightly or wrongly, Finish solves the rest, and Hear brings new data. board()
 * dereferences the current region, so a level must be entered first.
 */
#pragma once
// For the tests of events that set goals in word levels.

#include "app/Rewards.h"
#include "events/frame/kit/EventReward.h"
#include "tests/events/frame/EventsTest.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"

// The last request PlayFor received. The test pays by calling onRewarded, unless paysAtOnce was
// set beforehand.
struct BonusGame {
  GameEventRewardType game = GameEventRewardType::None;
  std::string source;
  Action onRewarded;
  bool paysAtOnce = false;
};

class GoalTest : public EventsTest {
 protected:
  using EventsTest::EventsTest;

  void Meet(std::string_view event, GameId game = GameId::Lexomire) {
    if (App::Game() != game) Choose(game);
    Begin(25);
    Do(Concat("event ", event));
  }
  static WordRegion& board() { return *WordRegion::instance(); }
  // Would hide the base's Lines but for the using-declaration that follows.
  static int Lines() { return static_cast<int>(board().lines.size()); }
  using EventsTest::Lines;
  static bool Shows(std::string_view window) {
    const SceneObject* const shown = WGWindowManager::Instance()->CurrentWindow();
    return shown && shown->name() == window;
  }

  // A level with nothing above it.
  void Play() {
    EnterLevel();
    CloseWindows();
  }
  static void CloseWindows() {
    while (WGWindowManager::Instance()->HasQueuedWindows()) {
      Wait(0.2);
      WGWindowManager::Instance()->CloseCurrentWindow();
    }
    Wait(0.3);  // for the last to fade
  }
  // Stops early when no word is left, so asking for as many words as there are lines is enough to
  // finish.
  static void Find(int words) {
    for (int i = 0; i < words && !board().GetFirstIncompleteWord().empty(); ++i) {
      board().CheckAnswer(board().GetFirstIncompleteWord());
      Wait(0.1);
    }
  }
  static void Slip() { board().CheckAnswer("QQQQ"); }
  void Finish() {
    Find(Lines());
    Until([] { return MainController::instance()->IsLevelComplete(); });
  }

  // As if the feed had brought these data for the one event.
  static void Hear(std::string_view data) {
    // Takes the first handler, so an event must already be running.
    WGEventHandler& handler = *events().currentEventHandlers().at(0);
    handler.myEvent->eventData = JsonOf(data);
    handler.OnDataUpdated(handler.myEvent);
  }

  // Bonus games open, and pay when the test says so.
  static inline BonusGame bonusGame;
  static void WithBonusGames() {
    bonusGame = {};
    // Being static, the games are registered once and stay for later tests; only bonusGame starts
    // afresh on each call.
    [[maybe_unused]] static const Rewards::Game games[] = {
        {kAllGames, "bonus_wheel", &PlayFor<GameEventRewardType::BonusWheel>, {}},
        {kAllGames, "bonus_spin", &PlayFor<GameEventRewardType::BonusSlots>, {}}};
  }

 private:
  template <GameEventRewardType kGame>
  static bool PlayFor(std::string_view source, const std::string&, Action paid) {
    bonusGame.game = kGame, bonusGame.source = source, bonusGame.onRewarded = paid;
    if (bonusGame.paysAtOnce) paid();
    return true;
  }
};
