// Each type of event that may owe the player something when it ends. What was won and never taken
// is handed over once: by an end during play, and by one while the game is closed.

#include "app/due/Winnings.h"
#include "app/player/Prefs.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/program/WonEvent.h"
#include "ui/windows/WGFlyoutManager.h"

#include <set>

namespace {

using Things = std::multiset<std::pair<std::string, std::string>>;

class EventEndsTest : public EventsTest {
 protected:
  // What they owe then.
  Things WinAll(const std::vector<WonEventRow>& events, int times = 1) {
    Things owed;
    for (const WonEventRow& event : events) Do("event " + event.type);
    for (const auto& [folder, game, type, win, comes] : events) {
      SCOPED_TRACE(type);
      WGEventHandler* const event = WordGameEventsController::HandlerOf(type);
      if (!event) {
        ADD_FAILURE() << "it has not begun";
        continue;
      }
      for (int time = 0; time < times; ++time) {
        win(*event);
        Save();
      }
      const auto prize = Winnings::Find(
          Concat(type, " ", event->myEvent->id, " ", event->myEvent->serverTimestamp));
      EXPECT_TRUE(prize && !prize->things.empty());
      if (prize) Add(prize->things, owed);
    }
    return owed;
  }
  // Once he has taken what it owes, nothing else may be there to take: it would be lost with the
  // run.
  static void TakeThere(WGEventHandler& event) {
    const WonPrize owed = event.Owes();
    event.MarkEventRewarded();
    const WonPrize left = event.Owes();
    for (const auto& [type, amount] : left.things)
      EXPECT_TRUE(left.once == owed.once && amount <= owed.AmountOf(type))
          << event.EventType() << " now offers " << type << ": see HandOverWhatItOwes";
  }
  static Things TakeAll() {
    Things taken;
    for (const WonPrize& prize : Winnings::Abandoned()) {
      Add(prize.things, taken);
      Winnings::Give(prize.id);
      Winnings::MarkHad(prize.id);  // with what is played for
    }
    return taken;
  }
  static void Save() {
    Prefs::SetInt("saves", Prefs::GetInt("saves") + 1);
    Frame();
  }

  void Play(GameId game, int level) {
    const std::vector<WonEventRow> events = WonEvent::In(game);
    Choose(game);
    Begin(level);
    if (game == GameId::Groveline) Do(R"(forest {"forest": 6})");
    Things owed = WinAll(events);
    EXPECT_EQ(TakeAll(), Things()) << "their own windows give it";
    Do("event none");
    // An open one still gives its prize.
    WGWindowManager::Instance()->CloseAllWindows();
    WGFlyoutManager::Instance()->CloseAllWindows();
    Wait(1);
    EXPECT_EQ(TakeAll(), owed);

    owed = WinAll(events);
    Kill();
    Do("clock +40d");  // no result waits so long
    ComeBack();
    EXPECT_EQ(TakeAll(), owed);
    WinAll(events, 2);
    for (const WonEventRow& row : events)
      if (auto* const event = WordGameEventsController::HandlerOf(row.type)) TakeThere(*event);
    Do("event none");
    TakeAll();
    ComeBack();
    EXPECT_EQ(TakeAll(), Things());
  }

 private:
  static void Add(const std::vector<std::pair<std::string, Decimal>>& things, Things& to) {
    for (const auto& [type, amount] : things) to.emplace(type, ToText(amount));
  }
};

TEST_F(EventEndsTest, InWordGames) {
  Play(GameId::Lexomire, 110);
}
TEST_F(EventEndsTest, InTheForest) {
  Play(GameId::Groveline, 110);
}
TEST_F(EventEndsTest, InTheRestaurant) {
  Play(GameId::Larderlux, 20);
}
TEST_F(EventEndsTest, InQuizzes) {
  Play(GameId::Saywheel, 40);
  Play(GameId::Quizline, 40);
}

}  // namespace
