// Levels played on a game scene of board, wheel and level flow alone.

#include "app/GameTypes.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/GameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "net/tracking/Tracker.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackingComponent.h"
#include "tests/common/Speak.h"
#include "tests/words/board/BoardTest.h"
#include "ui/popups/WGScreenshotter.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/input/Pan.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"

namespace {

// Points to the log of the running test. The steps below stay registered while the program runs,
// so it is null outside these tests and Note then writes nothing.
std::string* calls;
bool eachPays;  // a coin, like any feature that has a prize for the end
// Pays before it writes, so with eachPays set the number of words noted is also the number of
// coins given. Entries are parted by one space, with none in front of the first.
void Note(std::string_view call) {
  if (eachPays) Rewards::Give("credits", 1, {""});
  if (calls) *calls += Concat(calls->empty() ? "" : " ", call);
}

const Step loads(kAllGames, FlowHooks::Get().boardLoads, 0, [](WordRegion&) { Note("loads"); });
const Step loaded(kAllGames, FlowHooks::Get().levelLoaded, 0,
                  [](MainController&) { Note("loaded"); });
const Step ready(kAllGames, FlowHooks::Get().levelReady, 0, [](MainController&) { Note("ready"); });
const Step ends(kAllGames, FlowHooks::Get().levelEnds, 0, [](MainController&) { Note("ends"); });
// The level is read at the moment of the call. For a finished level 1 the log says completed@2,
// which shows that the player has already moved up by then.
const Step completed(kAllGames, FlowHooks::Get().levelCompleted, 0,
                     [](MainController&) { Note(Concat("completed@", App::Player()->level())); });

struct LevelTracker : Tracker {
  LevelTracker() {
    for (const char* event : {"Level Start", "Level Complete"}) AddEvent(event);
    // Makes the names level_1 to level_39, enough for the low levels that these tests complete.
    for (int level = 1; level < 40; ++level) AddEvent(Concat("level_", level));
  }
  void trackEvent(std::string_view event, Json& data) override {
    Note(event);
    // The match is case-sensitive: "Level Start" and "Level Complete" are kept, but level_2, which
    // follows right after, does not overwrite them.
    if (event.starts_with("Level")) last = data;
  }
  // Static, because the tracker is handed over to the app and the tests keep no pointer to it.
  static inline Json last;
};

}  // namespace

class MainControllerTest : public BoardTest {
 protected:
  void SetUp() override {
    TrackingComponent::FinishInitializing();
    App::Tracker()->addTracker(std::make_shared<LevelTracker>());
    App::SetCurrentThemeName("Bare");  // so that the scene stands beside the real one
    // The scene is built anew at each load, so Enter gets fresh objects and whatever carries over
    // must come from stored data.
    Scenes::Register("Game_Bare", Action([] {
                       SceneObject* const screen = SceneObject::Make("Screen");
                       screen->SetSize({1080, 1920});
                       SceneObject* const panel = SceneObject::Make("Panel", screen);
                       panel->SetSize({1000, 760});
                       Resources::Make("words/board/Board", panel);
                       Resources::Make("words/board/Flying", screen);
                       Resources::Make("words/input/Preview", screen);
                       SceneObject* const wheel = SceneObject::Make("Wheel", screen);
                       wheel->SetSize({800, 800});
                       Resources::Make("words/input/Wheel", wheel);
                       // Added last, when board, preview and wheel already stand in the scene.
                       screen->Add<MainController>();
                     }));
    // Set before Enter, so that the first load is in the log as well.
    calls = &log;
    Enter();
  }
  // The log dies with the fixture, so the pointer to it must be cleared first. Otherwise a later
  // step would write into a destroyed string.
  void TearDown() override { calls = nullptr, eachPays = false; }

  static void Enter() {
    Scenes::Load("Game_Bare");
    Wait(0.5);
  }
  static MainController& flow() { return *MainController::instance(); }
  // Solves the level line by line. It walks over a copy of the list, so nothing that an answer
  // sets off can disturb the loop.
  static void FindAll() {
    const std::vector<Ref<LineWord>> lines = board().lines;
    for (const LineWord* const line : lines) board().CheckAnswer(line->answer);
  }
  // Hands out the log and empties it in one go, so the next call shows just what has happened
  // since.
  static std::string Take(std::string& text) { return std::exchange(text, {}); }
  std::string log;
};

TEST_F(MainControllerTest, EverybodyIsToldInOrder) {
  EXPECT_EQ(Take(log), "loads loaded Level Start ready");
  EXPECT_EQ(LevelTracker::last["Current Lvl Name"].Text(), flow().GetLevelWord());
  flow().onBeforeLevelComplete.Add(&flow(), [] { Note("before"); });
  flow().onLevelComplete.Add(&flow(), [] { Note("complete"); });
  FindAll();
  // Finishing is delayed: 1.4 seconds after the last answer nothing has been called, and by 1.7
  // the whole sequence has run. Other tests here use this gap to step in before the level is
  // settled.
  Wait(1.4);
  EXPECT_EQ(Take(log), "");
  Wait(0.3);
  EXPECT_EQ(Take(log), "before ends Level Complete level_2 completed@2 complete");
  EXPECT_TRUE(flow().IsLevelComplete());
  // Completing again must neither repeat the calls nor pay twice. The next level then loads by
  // itself, between 1.5 and 2.5 seconds later.
  flow().OnComplete();  // a second time, as from the debug page
  Wait(1.5);
  EXPECT_EQ(Take(log), "");
  Wait(1);
  EXPECT_EQ(Take(log), "loads loaded Level Start ready");
  EXPECT_TRUE(Logged("No Window Manager Available"));  // for the level's card
}

TEST_F(MainControllerTest, WhatAnybodyPaysAtTheEndComesByTheLevel) {
  FindAll();
  Wait(1);
  // Taken while the finished level is still on the board, since its prizes are looked up under
  // this id afterwards.
  const std::string level = board().gameLevel->IdOfPrizes();
  const Json before = Prefs::GetJson(Ledger::kLines);
  // Switched on after the answers and before the level is settled, so that no call made while
  // loading pays a coin.
  eachPays = true;
  flow().onBeforeLevelComplete.Add(&flow(), [] { Note("before"); });
  flow().onLevelComplete.Add(&flow(), [] { Note("complete"); });
  board().addOnBeforeLevelCompleteAction(&flow(), [](auto&) { Note("solved"); });
  board().addOnLevelCompleteAction(&flow(), [](auto&) { Note("won"); });
  Take(log);
  Wait(0.7);
  EXPECT_EQ(Take(log), "before ends solved won Level Complete level_2 completed@2 complete");
  // Eight entries are in the log above, each worth one coin, and all eight are booked under the
  // level's id.
  EXPECT_EQ(Ledger::Had()[level]["player_credits"].Int(), 8);
  EXPECT_EQ(Prefs::GetJson(Ledger::kLines), before) << "else he has it for each device";
}

TEST_F(MainControllerTest, ALevelLeftAtItsVeryEndIsFinishedOnceWhenThePlayerComesBack) {
  FindAll();
  Wait(1);  // all is found, nothing settled
  EXPECT_EQ(App::Player()->level(), 1);
  // Comes back in the gap before the level is settled. The board returns with its lines complete,
  // and the level must then finish without another answer.
  Enter();
  EXPECT_EQ(board().GetCompletedWords().size(), board().lines.size());
  Wait(1.5);
  EXPECT_EQ(App::Player()->level(), 2);
  // The level has been raised by now, so entering again must show the next one with an empty board
  // and not finish the old one a second time.
  Enter();  // before the popup
  EXPECT_EQ(App::Player()->level(), 2);
  EXPECT_TRUE(board().GetCompletedWords().empty());
}

TEST_F(MainControllerTest, CountersLastAsLongAsTheLevel) {
  const std::string word = board().lines[0]->answer;
  board().CheckAnswer(word);
  flow().SetShufflesUsed(3);
  // Loads the same level again, so both counters must come from what was stored.
  Enter();
  EXPECT_EQ(flow().ShufflesUsed(), 3);
  // Words are framed by bars on both sides, which is why a level without any word gives a single
  // bar.
  EXPECT_EQ(flow().WordsCompleted(), Concat("|", word, "|"));
  FindAll();
  // Long enough for the level to be settled, but Level Complete must still report the shuffles:
  // the counters may be cleared only after it was sent.
  Wait(2);
  EXPECT_EQ(LevelTracker::last["Shuffles Used"].Int(), 3);
  Enter();
  EXPECT_EQ(flow().ShufflesUsed(), 0);
  EXPECT_EQ(flow().WordsCompleted(), "|");
}

TEST_F(MainControllerTest, OnlyALevelInPlayHasAnAnswerToRemindOf) {
  // A pointer to the function, so each check below asks afresh: first for the first open line,
  // then for the second, then for none once the level is complete.
  const auto reminder = &WGGenericNotificationsManager::LastNextWord;
  EXPECT_EQ(reminder(), board().lines[0]->answer);
  board().CheckAnswer(board().lines[0]->answer);
  EXPECT_EQ(reminder(), board().lines[1]->answer);
  flow().OnComplete();
  EXPECT_EQ(reminder(), "");
}

TEST_F(MainControllerTest, FriendsAreLedToTheSameLevel) {
  const std::string word = board().lines[0]->answer;
  board().CheckAnswer(word);
  // LevelToShare gives something to call, and the second pair of brackets asks it for the level as
  // it stands now, with one word found.
  const SharedLevel shared = WGScreenshotter::LevelToShare()();
  EXPECT_EQ(shared.letters, flow().GetLevelWord());
  EXPECT_EQ(shared.name, flow().gameLevel->levelName());
  EXPECT_EQ(shared.answers.size(), board().lines.size());
  EXPECT_EQ(shared.found, std::vector<std::string>{word});
}

TEST_F(MainControllerTest, SkippingALevelDoesNotCompleteIt) {
  bool left = false;
  flow().onLevelLeft.Add(&flow(), [&] { left = true; });
  flow().onLevelComplete.Add(&flow(), [] { Note("complete"); });
  Take(log);
  flow().SkipToLevel(7);
  Wait(1);
  EXPECT_TRUE(left);
  EXPECT_EQ(App::Player()->level(), 7);
  // Neither "ends" nor "complete" appears: the old level is left, and the new one goes through the
  // usual loading calls.
  EXPECT_EQ(Take(log), "loads loaded Level Start ready");
}

TEST_F(MainControllerTest, AnotherLanguageBringsItsOwnLevelAndPaysNothing) {
  flow().onLevelComplete.Add(&flow(), [] { Note("complete"); });
  Speak("de");
  // Still the old letters although the language has been switched, because the level is exchanged
  // only when the notification arrives.
  const std::string english = flow().GetLevelWord();
  Take(log);
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnLocalize");
  Wait(1);
  EXPECT_EQ(flow().GetCurrentGameLevel()->language, "de");
  EXPECT_NE(flow().GetLevelWord(), english);
  // The player stays at level 1 and gets that level in the other language.
  EXPECT_EQ(App::Player()->level(), 1);
  EXPECT_EQ(Take(log), "loads loaded Level Start ready");
  // The language is the same as before, so the level must not be loaded again.
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnLocalize");  // the same one
  Wait(1);
  EXPECT_EQ(Take(log), "");
}

TEST_F(MainControllerTest, AChapterWithoutHintsAsksForMore) {
  PlayerProperties& player = *App::Player()->properties;
  struct Case {
    int chapter, hints, counted;
  };
  const int first = App::getGameEcon()->extraReqBeginningChapter;
  const int allowed = App::getGameEcon()->extraReqHintsPerCh_BuyNone;
  // A chapter before the first one that counts adds nothing. From there on a chapter without hints
  // adds 1, but reaching the allowed number already gives 0, so the hints must stay below it.
  for (const Case& c : {Case{first - 2, 0, 0}, Case{first, 0, 1}, Case{first, allowed, 0}}) {
    // Climbs until the next level would lie beyond the wanted chapter. Completing the level found
    // this way ends the chapter, which is when the counts are settled.
    int level = 1;
    while (ChapterBookLogic::GetCurrentCumulativeChapter(level + 1) <= c.chapter) ++level;
    App::Player()->SetLevel(level);  // the last one of its chapter
    Enter();
    player.ChaptersPlayedWithoutHints = 0;
    player.HintsUsedOnCurrentChapter = c.hints;
    // Stands for levels drawn in the old chapter. They must be gone afterwards, whether or not the
    // chapter counted.
    CKeystash::SetString("xtra_word_levels", "[1]");
    FindAll();
    Wait(2);
    EXPECT_EQ(player.ChaptersPlayedWithoutHints, c.counted) << c.chapter << " " << c.hints;
    EXPECT_EQ(player.HintsUsedOnCurrentChapter, 0);
    EXPECT_FALSE(CKeystash::HasKey("xtra_word_levels"));
  }
}

TEST_F(MainControllerTest, LevelsThatAskForExtraWordsAreDrawnOnceAChapter) {
  // Level 1 lies before the chapter where extra words are first asked for, so nothing is drawn.
  EXPECT_TRUE(flow().GetExtraWordLevels().empty());
  int level = 1;
  while (ChapterBookLogic::GetCurrentCumulativeChapter(level) <
         App::getGameEcon()->extraReqBeginningChapter)
    ++level;
  App::Player()->SetLevel(level);
  App::Player()->properties->ChaptersPlayedWithoutHints = 2;
  const std::vector<int> drawn = flow().GetExtraWordLevels();
  EXPECT_FALSE(drawn.empty());
  EXPECT_TRUE(std::is_sorted(drawn.begin(), drawn.end()));
  // The numbers are places within the chapter, counted from 1. As the list is sorted, checking its
  // two ends covers the rest.
  EXPECT_GE(drawn.front(), 1);
  EXPECT_LE(drawn.back(), LXQChapterManager::GetNumLevelsInCurrentChapter());
  // The second call must return the stored draw instead of drawing again.
  EXPECT_EQ(flow().GetExtraWordLevels(), drawn);
}
