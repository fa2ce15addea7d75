/*
 * Puts a fresh game into a known state and gives the tests short verbs that play through the
 * visible buttons. A typical run goes BeginToday, Find or FindAll, Finish, GoOn: Begin waits for a
 * new board, Finish leaves the completion window open, and GoOn needs that window to get back to
 * the calendar. Progress is read from the manager and board singletons, so level() and board()
 * follow whatever is being played at the moment of the call.
 */
#pragma once
// A player of level 10 in the lobby, on the morning of Wednesday, 10 March 2027, and the verbs of
// the daily challenge.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/level/WGDailyChallengeWordRegion.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "tests/support/GameTest.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/LineWord.h"

class DailyTest : public GameTest {
 protected:
  using Manager = WGDailyChallengeManager;
  using GameTest::GameTest;

  void SetUp() override {
    StartServer();
    Start();
    Do("event none");
    Do("clock 2027-03-10T09:00:00Z");
    Do(R"(player {"level": 10, "credits": 1000})");
    VazezeZudozaZuvivir::Instance()->SetGoldenAppleFtuxShown();
    Lobby();
  }

  static Manager& daily() { return *Manager::Instance(); }
  static DailyChallengeGameLevel& level() { return daily().CurrentLevel(); }
  static WGDailyChallengeWordRegion* board() {
    // Null when no region is present or the one present is of another kind; Begin polls on that.
    return dynamic_cast<WGDailyChallengeWordRegion*>(WordRegion::instance());
  }

  void Settle() {
    Wait(0.7);
    ASSERT_TRUE(Until([] { return !MetaGame().IsLoadingScene(); }));
    Do("idle");
  }
  void Lobby() {
    Enter(SceneType::Lobby);
    Wait(1.5);
    Settle();
    WGWindowManager::Instance()->CloseAllWindows();
  }
  void OpenCalendar() {
    Tap("DailyChallenge");
    ASSERT_TRUE(Until([] { return Sees("Days"); }));
  }
  // March 2027 begins on a Monday.
  void TapDay(int day) { Tap(Concat(day < 10 ? "0" : "", day, "_instanced")); }

  // The Ref turns false once the old region is gone. Without that check a retry would be satisfied
  // at once by the board that is still on screen.
  void Begin(std::string_view button) {
    const Ref<WordRegion> before = Scenes::FindFirst<WordRegion>();
    Tap(button);
    ASSERT_TRUE(Until([&] { return !before && board() && !board()->lines.empty(); })) << button;
    Settle();
    if (!DailyChallengeTutorialManager::IsActive()) WGWindowManager::Instance()->CloseAllWindows();
    Wait(0.4);
  }
  void BeginToday() {
    OpenCalendar();
    Begin("Start");
  }

  static std::string Marked() { return board()->GetCurrentSunMoonWord()->answer; }
  // Any open word but the marked one, while there is another.
  static std::string Unmarked() {
    for (const LineWord* const line : board()->lines)
      if (!line->isShown && line != board()->GetCurrentSunMoonWord()) return line->answer;
    return Marked();
  }
  void Find(const std::string& word) {
    board()->CheckAnswer(word);
    Frame();
  }
  // Marked words come first, since they bring the stars, until the wanted number is reached. The
  // rest is then solved with the pointer gone. With 0 the first loop is skipped.
  void FindAll(int stars) {
    while (level().stars < stars && !board()->GetFirstIncompleteWord().empty()) Find(Marked());
    level().pointerGone = true;  // so that luck adds none
    while (!board()->GetFirstIncompleteWord().empty()) Find(board()->GetFirstIncompleteWord());
  }
  void Finish(int stars) {
    FindAll(stars);
    ASSERT_TRUE(Until([] { return Sees("WGDailyChallengeLevelComplete"); }));
    ASSERT_EQ(level().stars, stars);
    Wait(1.2);
  }
  void GoOn() {
    Tap("\"CONTINUE\"");
    ASSERT_TRUE(Until([] { return Sees("Days"); }));
    Do("idle");
  }

  Json OnServer() {
    const std::string path =
        Concat("/games/", App::Game(), "/api/word/daily_challenges/1?user_id=", App::Player()->id);
    return JsonOf(server().Ask("GET", path).body);
  }
  // The trick is used for the next request to this path.
  void NextAnswer(Json trick) {
    server().Next(trick.Set("path", "/api/word/daily_challenges/1").Write());
  }
};
