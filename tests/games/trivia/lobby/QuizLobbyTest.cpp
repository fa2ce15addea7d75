/*
 * Plays through the lobby and what surrounds it: fees and stakes, the lock of the clubs, the end
 * of the question bank, going home, reminders, sign-in and the ticks of a bar. Most tests set a
 * level and coins with Begin(), tap as a player would, and then read the windows or the player's
 * state. What should happen at the next start is checked by Restart(), so anything it depends on
 * has to be stored before that call.
 */
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/completion/QZRDynamicSliderTick.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "social/account/RestoreProgressManager.h"
#include "tests/games/trivia/completion/QuizRoadTest.h"

using QuizLobbyTest = QuizRoadTest;

TEST_F(QuizLobbyTest, PlayTakesWhatItShows) {
  // Level 2 plays for nothing and level 3 pays 100, so 99 coins don't start a quiz and stay whole.
  // At level 10 there is a choice of stakes: four times 100 out of 450 leaves 50.
  const struct {
    int level, coins;
    const char *choice, *fee;
    int left;
    bool plays;
  } cases[] = {{2, 0, nullptr, "", 0, true},
               {3, 100, nullptr, "100", 0, true},
               {3, 99, nullptr, "100", 99, false},
               {10, 450, "Times4", "400", 50, true}};
  for (const auto& one : cases) {
    SCOPED_TRACE(Concat(one.level, " ", one.coins));
    StartOver();
    Begin(one.level, one.coins);
    EXPECT_EQ(Sees("Times1"), one.choice != nullptr);
    if (one.choice) Tap(one.choice);
    Wait(0.5);
    EXPECT_EQ(Sees("Play/Fee") ? Text("Play/Fee") : "", one.fee);
    Tap("Play");
    // A hasty second tap, which may find no button any more, must not take the fee twice.
    Does("tap Play");
    Wait(4);
    EXPECT_EQ(QZRMainController::Instance() != nullptr, one.plays);
    EXPECT_EQ(Coins(), one.left);
  }
}

TEST_F(QuizLobbyTest, AStakeBeyondThePurseGivesWayToOneThatCanBePaid) {
  Begin(10, 450);
  Tap("Times4");
  // Leaves 250 coins: too few for the chosen 400, enough for 200.
  App::Player()->AddCredits(-200, "Test");
  Restart();
  Wait(1);
  EXPECT_EQ(Text("Play/Fee"), "200");
}

TEST_F(QuizLobbyTest, ThePadlockOfTheClubsSpringsOpenOnceAtTheNextStart) {
  // Looks once a second for twelve seconds and closes all windows before each look, so that one
  // window can't hold back the next. A single sighting is enough.
  const auto announced = [&] {
    Restart();
    bool seen = false;
    for (int second = 0; second < 12; ++second) {
      WGWindowManager::Instance()->CloseAllWindows();
      Wait(1);
      seen |= Contains(Do("tree"), "LEAGUES UNLOCKED!");
    }
    return seen;
  };
  Begin(5);
  EXPECT_FALSE(announced());
  EXPECT_TRUE(Sees("Dock/Club/Lock"));

  Do(R"(player {"level": 6})");
  EXPECT_TRUE(announced());
  EXPECT_TRUE(Sees("Dock/Club"));
  EXPECT_FALSE(Sees("Dock/Club/Lock"));
  EXPECT_FALSE(announced());
  Tap("Dock/Club");
  Do("until LeaveClubs");
}

TEST_F(QuizLobbyTest, WhoHasSeenEveryQuestionPaysNothingAndBeginsAgain) {
  Begin(4);
  ReachOffer();
  Win();
  Pick(2);
  SeeRewards();
  QZRDataParser& bank = *QZRDataParser::Instance();
  // Marks every category as finished at rank 3, so that the next quiz has no questions to offer.
  // The ranks must outlast the new beginning, as the last line checks.
  for (const auto& [name, level] : bank.CategoryUnlockLevels()) {
    QZRSubCategoryProgress& category = QZRDataParser::Progress().GetSubCatProgress(name);
    category.rank = 3;
    category.isFinished = true;
  }
  bank.ForceUpdateSubCategories = true;
  const int coins = Coins();
  Tap("NextQuiz");
  ASSERT_TRUE(Until([] { return Sees("TextAll"); }));
  Tap("QZROutOfQuestionsPopup/Card/Ok");
  Wait(3);
  EXPECT_EQ(Coins(), coins);
  Tap("Play");
  EXPECT_TRUE(Until([] { return Sees("Category1"); }));
  EXPECT_EQ(QZRDataParser::Progress().GetSubCatProgress("Animals").rank, 3);
}

TEST_F(QuizLobbyTest, GoingHomeFromAChallengeAsksFirst) {
  Begin(2);
  ReachOffer();
  Do("answer right");
  int abandoned = 0;
  QZRMainController::Instance()->PlayingChallenge = [] { return true; };
  // Counts the calls and always returns true. The check at the head of the loop runs again after
  // "CANCEL" and so proves that cancelling gave nothing up; only the second answer raises the
  // count to 1.
  QZRMainController::Instance()->ShowLevelFailed = [&abandoned] { return ++abandoned > 0; };
  for (const char* answer : {"\"CANCEL\"", "WGMessagePopup/Card/Answers/Second"}) {
    EXPECT_EQ(abandoned, 0);
    Tap("QZRQuestionComplete/Safe/TopBar/Menu");
    Tap("WGFeatureMenu/Card/Home");
    Tap(answer);
    Wait(1);
  }
  EXPECT_EQ(abandoned, 1);
}

TEST_F(QuizLobbyTest, OnlyTheFirstRunKeepsAReminderAhead) {
  // Joins time and text, so a reminder that was merely moved also counts as a different one.
  // Without any it is empty.
  const auto reminder = [this] {
    for (const Json& one : Lines("notifications"))
      if (Contains(ToText(one), "QZR_KEEP_PLAYING"))
        return one["at"].Text() + one["message"].Text();
    return std::string();
  };
  Start();
  // Makes the player a new one. It must be saved before the restart, which reads him back.
  App::Player()->created_at = Clock::utcNow();
  App::Player()->SaveState();
  Restart();
  Wait(1);
  const std::string first = reminder();
  EXPECT_THAT(first, testing::HasSubstr("Keep playing!"));
  Wait(6);
  const std::string last = reminder();
  EXPECT_NE(last, first);
  Restart();
  Wait(6);
  // In a later run the reminder may be gone or stand where it was, but it is no longer pushed
  // ahead.
  EXPECT_THAT(reminder(), testing::AnyOf("", last));
}

TEST_F(QuizLobbyTest, AFailedSignInCanBeTriedAgain) {
  Begin(1);
  Do("signin apple on");
  Tap("Menu");
  Tap("Ways/Settings");
  // The cancelled attempt comes first: the button must still work for the second.
  for (const char* outcome : {"signin cancel", "signin accept"}) {
    Do(outcome);
    Tap("AppleSignIn");
    Wait(2);
  }
  Do("idle");
  EXPECT_FALSE(App::Player()->properties->appleUserId.empty());
}

// The account leads to one of them, and the button that signs in is off.
TEST_F(QuizLobbyTest, WhoHasNotSaidWhichGameGoesOnIsAskedAtTheNextStart) {
  Begin(5);
  Prefs::SetString(RestoreProgressManager::PREVIOUS_PROGRESSION,
                   RestoreProgressManager::OfThisGame().Serialize());
  Restart();
  EXPECT_TRUE(Until([] { return Sees("WGRestoreProgressionPopup/Card/Found/Games"); }));
}

TEST_F(QuizLobbyTest, TicksStandAtTheirShareOfTheBar) {
  SceneObject* const bar = SceneObject::Make("Bar", root_);
  bar->SetSize({400, 40});
  auto* const tick = SceneObject::Make("Tick", bar)->Add<QZRDynamicSliderTick>();
  // On a bar of 400, 5 of 10 stands at 200. The full value stands at 400 and is shifted by the 22
  // given last, which the middle one is not.
  for (const auto& [value, x] : {std::pair{5, 200}, {10, 422}}) {
    tick->Init(value, 10, 3, 22);
    EXPECT_EQ(tick->object()->anchored().x, x);
  }
}
