/*
 * Tests the goals from their arithmetic up to their window and flyout. Player actions reach the
 * controller through the same calls as in the game, raise the progress of a task, and a reached
 * target can be collected for coins once. Between these steps the tests come back to the game,
 * change knobs, language or clock, or apply a server copy, and check that progress and payment
 * stay right.
 */
#include "app/NotificationCenter.h"
#include "app/due/Winnings.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "features/daily/DailyHooks.h"
#include "features/goals/WGChallengeController.h"
#include "features/goals/WGChallengeFlyout.h"
#include "social/invites/WGInviteManager.h"
#include "tests/events/board/GoalTest.h"
#include "ui/popups/WGMessagePopup.h"
#include "words/extra/ExtraWord.h"

using enum ChallengeType;
using testing::HasSubstr;

class GoalsTest : public GoalTest {
 protected:
  static WGChallengeController& goals() { return *WGChallengeController::Instance(); }
  // Returns the live task and not a copy, so tests can write its progress directly; doing so tells
  // neither the window nor the flyout.
  static ChallengeTask& Task(ChallengeType type) {
    return *goals().getChallenge(static_cast<int>(type));
  }
  static std::string Stands(ChallengeType type) {
    return Concat(Task(type).progress, "/", Task(type).target);
  }
  // The knob takes effect on coming back, so ComeBack() has to follow it.
  void WithKnobs(std::string_view ags) {
    Do(Concat("knob word_gameplay.ags ", ags));
    ComeBack();
  }
  void Open() {
    Play();
    Tap("GoalsButton");
    Do("until WGChallengeWindow");
  }
};

TEST(ChallengeTaskTest, ACollectUsesUpEveryTargetThatTheProgressReaches) {
  // Progress, target, increment, maximum. For the first: 25 - 10 leaves 15 and raises the target
  // to 12, 15 - 12 leaves 3 and raises it to 14, which 3 doesn't reach. A target never passes the
  // maximum, and one already above it, 20 over 15, is brought down. With increment 0 the target
  // stays 2 and the odd progress leaves 1.
  const std::tuple<int, int, int, int, std::string> cases[] = {{25, 10, 2, 100, "3/14"},
                                                               {9, 10, 2, 100, "9/10"},
                                                               {15, 15, 1, 15, "0/15"},
                                                               {20, 20, 1, 15, "0/15"},
                                                               {2'000'000'001, 2, 0, 5, "1/2"}};
  for (const auto& [progress, target, increment, max, after] : cases) {
    ChallengeTask task{.progress = progress, .target = target};
    task.Complete(increment, max);
    EXPECT_EQ(Concat(task.progress, "/", task.target), after);
  }
}

TEST_F(GoalsTest, WhatThePlayerDoesCountsFromTheUnlockLevelAndOutlivesAKill) {
  Begin(24);
  Play();
  EXPECT_FALSE(Sees("GoalsButton"));
  // The call itself counts as a use of a hint, even with zeros. At level 24 it must leave no
  // trace, which is why the same call at level 25 gives 1/3 and not 2/3.
  Prefs::AddToNumHint(0, 0, 0);
  EXPECT_EQ(Stands(UseAnyHint), "0/3");

  App::Player()->SetLevel(25);
  Play();
  EXPECT_FALSE(Sees("RulesButton"));
  Prefs::AddToNumHint(0, 0, 0);
  VazezeZudozaZuvivir::Instance()->CreditBalance(30, "Test");
  // A row of Q as long as the first answer is not on the board, so it goes to the extra words.
  const std::string extra(board().lines[0]->answer.size(), 'Q');
  ExtraWord::instance()->ProcessWord(extra, board().lines, true);
  DailyHooks::Get().levelCompleted.Run();
  WGInviteManager::Instance()->SendEmail();
  Frame();
  ComeBack();
  EXPECT_EQ(Stands(UseAnyHint), "1/3");
  EXPECT_EQ(Stands(CollectSecondaryCurrency), "30/100");
  EXPECT_EQ(Task(ExtraWords).progress, 1);
  EXPECT_EQ(Stands(DailyChallenge), "1/1");
  EXPECT_EQ(Stands(FriendInvite), "1/1");
}

TEST_F(GoalsTest, KnobsThatCannotWorkLeaveTheValuesInForce) {
  Begin(25);
  // Mixes values that can't work with one that can: the level 30 is taken although the reward
  // beside it is refused. The hint goal keeps its own steps, so completing it moves the target
  // from 3 to 4.
  WithKnobs(R"({"rew": "lots", "lvl": 30, "goals": {"hnts": {"init": 3, "inc": -1, "max": 0},)"
            R"( "dc": {"init": 9, "inc": 3, "max": 9}}})");
  EXPECT_TRUE(Logged("unable to parse goal reward value"));
  EXPECT_TRUE(Logged("unable to parse goal flyout frequency"));
  EXPECT_TRUE(Logged("Challenge Knobs not set properly for challenge UseAnyHint"));
  EXPECT_EQ(goals().challengeReward(), 25);
  EXPECT_EQ(goals().unlockLevel(), 30);
  for (const ChallengeType type : {UseAnyHint, DailyChallenge}) {
    goals().debugMakeComplete(Task(type));
    EXPECT_TRUE(goals().TryCompleteChallenge(type));
  }
  EXPECT_EQ(Stands(UseAnyHint), "0/4");
}

TEST_F(GoalsTest, ADamagedTaskCostsOnlyItselfAndTheServersCopyIsTaken) {
  Begin(25);
  // Three records, of which only the first is usable: its progress "2,0" is read as 2. The bare 5
  // and the record with target 0 are dropped without harming it, and there are still six tasks.
  App::Player()->challengeData = R"([{"id":2,"pr":"2,0","t":"7"}, 5, {"id":1,"pr":"9","t":"0"}])";
  goals().resetData();
  EXPECT_EQ(goals().getAllTasks().size(), 6u);
  EXPECT_EQ(goals().getAllTasks()[0].subject, UseAnyHint);
  EXPECT_EQ(Task(UseAnyHint).progress, 2);
  EXPECT_EQ(Stands(CollectSecondaryCurrency), "0/100");

  // The server's copy replaces the progress held here, so 2 becomes 4 together with the new target
  // 9.
  Do("player " + Json().Set("challenge_data", R"([{"id":2,"pr":"4","t":"9"}])").Write());
  EXPECT_EQ(Stands(UseAnyHint), "4/9");
}

TEST_F(GoalsTest, WhatHeHasCollectedOnAnotherDeviceIsNotOfferedHereAndALaterOneIsPaid) {
  Begin(25);
  goals().gainProgress(UseAnyHint, 4);
  // Marks the reward now due as already had, as if another device had collected it. On coming back
  // that target is used up without pay: 4 - 3 leaves 1, and the next target is 4.
  Ledger::NoteHad(Ledger::Earned("Use Hints Goal"));
  ComeBack();
  EXPECT_EQ(Stands(UseAnyHint), "1/4");
  EXPECT_FALSE(goals().TryCompleteChallenge(UseAnyHint));
  goals().gainProgress(UseAnyHint, 3);
  ComeBack();
  const Decimal coins = Coins();
  // Three more make 4/4. This is a later reward than the one marked above, so it is paid.
  EXPECT_TRUE(goals().TryCompleteChallenge(UseAnyHint));
  EXPECT_EQ(Coins(), coins + 60);
}

TEST_F(GoalsTest, WhereThereAreNoGoalsTheNoticeGivesTheReward) {
  StartServer();
  Begin(25);
  // Setting the language alone isn't enough; the notification tells the listeners that it has
  // changed.
  const auto speak = [](const char* language) {
    Localization::instance()->SetCurrentLanguage(language);
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, Localization::ON_LOCALIZE);
  };
  goals().gainProgress(UseAnyHint, 3);
  // In English the goal can still be collected in its window, so its reward isn't abandoned. In
  // German there are no goals, and the notice has to give it.
  EXPECT_TRUE(Winnings::Abandoned().empty());
  speak("de");
  ASSERT_EQ(Winnings::Abandoned().size(), 1u);
  EXPECT_TRUE(Winnings::Give(Winnings::Abandoned()[0].id));
  speak("en");
  // The notice has used up the target, so back in English the same reward can't be collected
  // again.
  EXPECT_FALSE(goals().TryCompleteChallenge(UseAnyHint));
  EXPECT_EQ(Stands(UseAnyHint), "0/4");
}

TEST_F(GoalsTest, ASocialGoalIsOpenForAWeekThenRestsAndRestsAfterItIsReached) {
  Begin(25);
  const auto open = [] { return goals().CheckChallengeAvailable(TwitterPost); };
  EXPECT_TRUE(open());
  Do("clock +6d");
  EXPECT_TRUE(open());
  Do("clock +2d");
  // Day 8: the open week is over and a post counts for nothing. On day 11 the goal is open again
  // and the post counts. Reached then, it rests on day 13 and is open on day 15.
  goals().OnTweetSent();
  EXPECT_EQ(Stands(TwitterPost), "0/1");
  Do("clock +3d");
  goals().OnTweetSent();
  EXPECT_EQ(Stands(TwitterPost), "1/1");
  Do("clock +2d");
  ComeBack();
  EXPECT_FALSE(open());
  Do("clock +2d");
  EXPECT_TRUE(open());
}

TEST_F(GoalsTest, APostPaysOnceAndThenItsRowGivesWayToTheNote) {
  Begin(25);
  Open();
  Do("offline on");
  // Offline this ends in a message and no progress, so that a post that couldn't be made isn't
  // paid.
  Tap("TwitterPost/Go");
  Tap("\"OK\"");
  EXPECT_EQ(Stands(TwitterPost), "0/1");
  Do("offline off");
  Tap("TwitterPost/Go");
  Do("until TwitterPost/Middle/Collect");
  EXPECT_THAT(Lines("opened").at(0).Write(), HasSubstr("word-games.example"));

  // Makes a second goal collectable behind the window's back; its button below shows that the rows
  // were filled again after the first was collected.
  Task(UseAnyHint).progress = 3;
  const Decimal coins = Coins();
  Tap("TwitterPost/Middle/Collect");
  // The button must be gone at once, or a quick second tap could pay twice.
  EXPECT_FALSE(Does("tap TwitterPost/Middle/Collect"));
  Do("until Card/Later");
  EXPECT_FALSE(Sees("Rows/TwitterPost"));
  EXPECT_TRUE(Sees("UseAnyHint/Middle/Collect"));
  EXPECT_EQ(Coins(), coins + 60);
  EXPECT_EQ(App::Player()->properties->GoalTwitterPosts, 1);
}

TEST_F(GoalsTest, RowsLeadToTheDailyChallengeAndToTheInvitation) {
  Begin(25);
  Open();
  Tap("FriendInvite/Go");
  // Either of the two invitation windows will do.
  EXPECT_TRUE(Until([] { return Shows("WGInvite") || Shows("WGInviteV2"); }));
  Open();
  Tap("DailyChallenge/Go");
  EXPECT_TRUE(Until([] { return Shows("WGDailyChallengeV2Popup"); }));
}

TEST_F(GoalsTest, ARewardThatTheLastWordBringsIsNotAnnouncedInThatLevel) {
  Begin(25);
  Play();
  Wait(5);
  // Finds the last words first: the reward has to arrive when the level is already solved,
  // otherwise the flyout would rightly appear.
  Find(Lines());
  goals().debugMakeComplete(Task(UseAnyHint));
  goals().onAnyChallengeProgress(true, UseAnyHint);
  Wait(1);
  EXPECT_FALSE(Sees("Complete/Box"));
}

TEST_F(GoalsTest, TheFlyoutRemindsEverySeventhLevelAndAnnouncesRewards) {
  Begin(25);
  Play();
  Wait(5);  // for the first reminder
  Task(UseAnyHint).progress = 2;
  App::Player()->SetLevel(32);
  WGMessagePopup::TellOfflineNext();
  // The first reminder came at level 25, so the next is due seven levels later at 32; 31 must not
  // bring it.
  for (const int level : {31, 32}) {
    App::Player()->SetLevel(level);
    goals().CheckSceneLoading();
  }
  Wait(3);
  EXPECT_FALSE(Shows("WGChallengeFlyout"));  // it waits for the window
  CloseWindows();
  Wait(1);
  EXPECT_EQ(Text("Progress/Text"), "Use Hints 2/3");
  // The reverse of the case above: a flyout on screen must not hold back a window.
  WGMessagePopup::TellOfflineNext();
  Frames(2);
  EXPECT_TRUE(Shows("WGMessagePopup"));
  CloseWindows();

  // 105 of 100 is reached but kept quiet for now, while the hint below completes 3/3 and is
  // announced at once. The badge counts both, hence 2.
  goals().OnSecondaryCurrencyGained(105);  // past the target: told only at the next level
  EXPECT_FALSE(Shows("WGChallengeFlyout"));
  goals().OnAnyHintUsed();
  Tap("Complete/Box");
  Do("until WGChallengeWindow");
  EXPECT_EQ(Text("GoalsButton/Badge"), "2");
  EXPECT_EQ(Text("CollectSecondaryCurrency/Middle/Name"), "Collect Golden Apples");
}
