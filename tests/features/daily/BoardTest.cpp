/*
 * Plays the day's puzzle on the board and follows its sun or moon, which sits on one letter of an
 * unfinished word. Finding that word scores a point; another word pushes the mark one letter on,
 * and past the last letter the point is missed and the mark moves to a different word. Most tests
 * start from the level that BeginKnownLevel() saves, so they can name lines and letters by number.
 * Points decide the stars, and progress is kept apart from that of the normal level.
 */
#include "app/player/Prefs.h"
#include "engine/scene/World.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "tests/features/daily/DailyTest.h"
#include "words/board/Cell.h"
#include "words/extra/ExtraWord.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

class DailyBoardTest : public DailyTest {
 protected:
  // Today's level, left with the sun on the first letter of STONE, which is its last line.
  void BeginKnownLevel() {
    DailyChallengeGameLevel left;
    left.gameLevel = std::make_shared<GameLevel>();
    left.gameLevel->word = "S|T|O|N|E";
    left.gameLevel->answers = "NET|NOT|ONE|SET|SON|TEN|TOE|NEST|NOSE|STONE";
    left.gameLevel->actualWordCount = 10;
    left.hasStartedPreviously = true;
    left.pointerWordIndex = 9, left.pointerLetterIndex = 0;
    left.Save();
    daily().Econ->ChallengeDefinition->StarThresholds = {30, 60, 90};
    BeginToday();
  }
  static std::string Shown(int line) { return board()->lines[line]->GetProgress(); }
};

TEST_F(DailyBoardTest, TheSunIsExplainedOnceAfterTheLastOfTheDaysWindows) {
  OpenCalendar();
  Tap("Start");
  ASSERT_TRUE(Until([] { return board() && !MetaGame().IsLoadingScene(); }));
  // Two windows in a row: the tip has to wait until the second is closed, and once it has gone it
  // must not return.
  for (int window = 0; window < 2; ++window) {
    MetaGame().ShowWindow("WGStarsInfoPopup");
    Wait(2);
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(0.5);
  }
  Do("until \"Find the word with the sun or moon first, or it moves on.\"");
  Do("gone WGMessageFlyout");
  Wait(3);
  EXPECT_FALSE(Sees("WGMessageFlyout"));
}

TEST_F(DailyBoardTest, OtherWordsMoveTheSunOnAndThenAway) {
  BeginKnownLevel();
  int missed = 0;
  daily().OnMissedPoint.Add([&] { ++missed; });
  // Four other words take the sun from letter 0 to letter 4 of STONE. The fifth pushes it off the
  // end, which is the missed point.
  for (int letter = 1; letter <= 4; ++letter) {
    Find(Unmarked());
    EXPECT_TRUE(board()->lines[9]->cells[letter]->object()->Find("Sun")) << letter;
  }
  EXPECT_EQ(missed, 0);
  Find(Unmarked());
  EXPECT_EQ(missed, 1);
  EXPECT_NE(Marked(), "STONE");
  EXPECT_EQ(level().points, 0);
  Find(Marked());
  EXPECT_EQ(level().points, 1);
}

TEST_F(DailyBoardTest, AStarTakesMoreThanItsThreshold) {
  BeginKnownLevel();
  std::string stars;
  for (int word = 0; word < 10; ++word) {
    Do("swipe " + Do("marked"));
    Wait(0.3);
    stars += ToText(level().stars);
  }
  // Each of the ten words brings a point, a tenth of the whole. Three words reach 30 exactly and
  // earn no star; the fourth does, and likewise the seventh and the tenth.
  EXPECT_EQ(stars, "0001112223");
  EXPECT_FALSE(Sees("Cell/Sun"));
}

TEST_F(DailyBoardTest, HintsGoToTheMarkedWordAndCanEndTheLevel) {
  BeginKnownLevel();
  LineWord* const other = board()->lines[0];
  // This hint is aimed by the player, so the sun stays. The next two go to STONE, even the free
  // one that asks for another line, and the sun stands on letter 2 after them.
  board()->HintClick(true, other, other->cells[1], true);
  EXPECT_EQ(Shown(0), "010") << "a picked letter stays the player's choice";
  EXPECT_EQ(level().pointerLetterIndex, 0);
  board()->HintClick(false, nullptr, nullptr, false);
  board()->DoFreeHint(other, other->cells[0], nullptr);
  EXPECT_EQ(Shown(9), "11000");
  EXPECT_EQ(level().pointerLetterIndex, 2);
  EXPECT_EQ(level().regularHintsUsed, 1);
  EXPECT_EQ(App::Player()->properties->LifetimeDCHints, 2);

  for (int i = 1; i < 10; ++i) Find(board()->lines[i]->answer);
  for (int i = 0; i < 2; ++i) {
    board()->HintReward();
    Wait(0.2);
  }
  EXPECT_TRUE(Until([] { return Sees("WGDailyChallengeLevelComplete"); }));
}

TEST_F(DailyBoardTest, AGrantedHintScoresTheMarkedWordAndBringsAHiddenLineBack) {
  BeginKnownLevel();
  for (int i = 0; i < 9; ++i) board()->lines[i]->SetAnswer();
  LineWord* const stone = board()->lines[9];
  stone->object()->SetActive(false);
  for (int letter = 0; letter < 3; ++letter) {
    board()->HintReward();
    Wait(0.2);
  }
  EXPECT_EQ(Shown(9), "11100");
  EXPECT_EQ(level().pointerLetterIndex, 3);
  ASSERT_TRUE(stone->object()->active());
  const Rect area = board()->getSafeAreaRect();
  EXPECT_GT(stone->cellSize, 40);
  EXPECT_LE(stone->object()->position().x + stone->lineWidth, area.size().x / 2 + 1);
  EXPECT_GE(stone->object()->position().y, -area.size().y / 2 - 1);

  // With letter 4 shown, the next hint fills letter 3, the last gap, and finishes the word while
  // the sun is on it.
  stone->ShowHint(stone->cells[4]);
  board()->HintReward();
  Wait(0.2);
  EXPECT_EQ(level().points, 1);
}

TEST_F(DailyBoardTest, TheStricterCheckTellsOfAWordThatIsTooShort) {
  BeginKnownLevel();
  board()->CheckAnswerBetter("NO", false);
  Wait(0.5);
  EXPECT_TRUE(Sees("\"Make words with at least\n3 LETTERS\""));
  board()->CheckAnswerBetter("STONE", false);
  EXPECT_EQ(level().points, 1);
}

TEST_F(DailyBoardTest, TheSunIsUsedUpOnTheLastLetterOfTheLastWord) {
  BeginKnownLevel();
  for (int i = 0; i < 4; ++i) board()->HintClick(true, nullptr, nullptr, false);
  for (int i = 0; i < 8; ++i) board()->lines[i]->SetAnswer();
  Find("NOSE");
  EXPECT_TRUE(level().pointerGone);
  Find("STONE");
  EXPECT_EQ(level().points, 0);
}

TEST_F(DailyBoardTest, TodaysAMissedAndTheNormalLevelKeepTheirOwnProgress) {
  Enter(SceneType::Game);
  Settle();
  // One word found here gives the normal level progress of its own to compare at the end.
  WordRegion::instance()->CheckAnswer(WordRegion::instance()->GetFirstIncompleteWord());
  const auto normal = WordRegion::instance()->GetCompletedWords();
  Lobby();
  BeginKnownLevel();
  Find("STONE");
  Prefs::SetExtraWordsEvents(ExtraWord::GAMETYPE_DAILY_CHALLENGE, {"TONE"});
  const std::string marked = Marked();
  Do("key Back");
  Settle();
  EXPECT_FALSE(Manager::PlayingChallenge());

  OpenCalendar();
  TapDay(4);
  Begin("Evening/Retry");
  EXPECT_TRUE(Sees("Cell/Moon"));
  Finish(3);
  GoOn();
  Tap("Close");
  Settle();
  Restart();
  Lobby();

  BeginToday();
  EXPECT_EQ(board()->GetCompletedWords(), std::vector<std::string>{"STONE"});
  EXPECT_EQ(Marked(), marked);
  EXPECT_EQ(level().points, 1);
  EXPECT_TRUE(level().challengeResumed);
  EXPECT_EQ(Prefs::GetExtraWordsEvents(ExtraWord::GAMETYPE_DAILY_CHALLENGE), Prefs::Words{"TONE"});
  Lobby();
  Enter(SceneType::Game);
  Wait(0.5);
  EXPECT_EQ(WordRegion::instance()->GetCompletedWords(), normal);
  EXPECT_EQ(App::Player()->level(), 10);
}

TEST_F(DailyBoardTest, TracksEachPlayWithoutTheTimeAway) {
  BeginKnownLevel();
  Find("STONE");
  Wait(3);
  // Twenty seconds go by in the pause. Time Spent has to stay within 3 to 7, so they must not
  // count.
  World::Focus(false), World::Pause(true);
  Wait(20);
  World::Pause(false), World::Focus(true);
  Lobby();
  const Json left = Lines("tracked Daily Challenges").at(0);
  const Json& facts = left.Members().back().value;
  EXPECT_EQ(facts["word"].Text(), "STONE") << left.Write();
  // The default is true, so a missing field fails here too.
  EXPECT_FALSE(facts["Challenge Complete"].Bool(true));
  EXPECT_EQ(facts["Remaining Words"].Int(), 9);
  EXPECT_NEAR(facts["Time Spent"].Int(), 5, 2);
}

TEST_F(DailyBoardTest, AVisitToTheClubLeavesThePlayAsItWas) {
  BeginKnownLevel();
  const std::string club = MetaGame().GetSceneNameFromSceneType(SceneType::Leagues);
  Scenes::Register(club, [] { SceneObject::Make("Club"); });
  Scenes::Load(club, LoadKind::kOverlay);
  Wait(0.1);
  ASSERT_EQ(SceneDictator::GetActiveSceneType(), SceneType::Leagues);
  Scenes::Unload(club);
  Wait(0.1);
  Finish(3);
  // The first tracked line has to be the win: had the visit counted as leaving, an unfinished play
  // would stand there.
  const Json won = Lines("tracked Daily Challenges").at(0);
  EXPECT_TRUE(won.Members().back().value["Challenge Complete"].Bool()) << won.Write();
}

TEST_F(DailyBoardTest, TheTutorialRunsToItsEnd) {
  using Tutorial = DailyChallengeTutorialManager;
  EXPECT_FALSE(Tutorial::Instance());
  Tutorial::QAHACK_StartTutorial();
  Do("until \"Play a new puzzle twice a day and earn rewards!\"");
  Begin("DailyChallenge");
  Do("until \"Play the word IN to collect the SUN or the MOON!\"");
  // HIT is refused while the tutorial asks for IN.
  Do("swipe HIT");
  EXPECT_TRUE(board()->GetCompletedWords().empty());
  Do("swipe IN");
  Do("until \"Great! Now play the word TIN.\"");
  Do("swipe TIN");
  Tap("\"GOT IT\"");
  Do("gone \"GOT IT\"");
  Wait(1.5);
  EXPECT_FALSE(Tutorial::Instance()->GameplayTutorialActive);
  Finish(3);
  GoOn();
  Tap("\"GOT IT\"");
  Wait(0.5);
  Tap("\"GOT IT\"");
  EXPECT_EQ(App::Player()->properties->DailyChallengeTutorialStatus, 1);
  EXPECT_EQ(OnServer()["month_data"]["10"]["m"].Int(), 3);
  Tap("Close");
  EXPECT_TRUE(Until([] { return !SceneDictator::IsInGameScene(); }));
}
