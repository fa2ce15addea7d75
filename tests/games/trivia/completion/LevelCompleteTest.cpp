/*
 * Follows a quiz past its last answer and checks that what the player is promised, paid and
 * charged agrees. WinAt stops at the closed chest, Pick turns a card and SeeRewards waits for the
 * rewards to settle; the tests call them in this order before they read what was paid. A win is
 * worth 50 coins times the card's factor. Restart shows what was saved: a paid reward must not
 * come again, and one that was left must still be offered.
 */
#include "app/due/Winnings.h"
#include "app/player/JoinedSave.h"
#include "app/player/WholePlayer.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/completion/QuizChapterGift.h"
#include "games/trivia/completion/UnopenedChest.h"
#include "games/trivia/daily/QZRGiftRewardPopup.h"
#include "games/trivia/round/QZRStreakManager.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "tests/games/trivia/completion/QuizRoadTest.h"
#include "tests/support/OtherDevice.h"
#include "ui/windows/KVQWindow.h"

using testing::HasSubstr;

class LevelCompleteTest : public QuizRoadTest {
 protected:
  void WinAt(int level, int coins = 1000) {
    Begin(level, coins);
    ReachOffer();
    Win();
  }
  // Pays for a quiz at stake 3 and returns to the lobby at its first question, so that a later
  // "Play" goes on with a quiz already paid for.
  void LeaveADearQuiz(int coins) {
    Begin(13, coins);
    QZREcon::Get().ChooseMultiplier(3);
    Tap("Play");
    for (int i = 0; i < 30 && !Does("answer wait"); ++i) PassOn();
    Enter(SceneType::Lobby);
  }
};

TEST_F(LevelCompleteTest, ACardMultipliesWhatTheScreenPromisedAndTheStoreDoesNotPayItAgain) {
  WinAt(3);
  const int stars = Quiz().totalPointsGained() + QZRStreakManager::currentStreak();
  EXPECT_EQ(Text("StarPrize"), ToText(stars));
  EXPECT_EQ(Text("CoinPrize"), "50");
  Pick(3);
  SeeRewards();
  // The second round reads the same numbers after a visit to the store, which takes this screen
  // away. Coming back must rebuild it with 3 x 50 = 150 coins, without adding them to the 1150
  // again.
  for (const bool again : {false, true}) {
    EXPECT_EQ(Text("Reward1/Amount"), "150");
    EXPECT_EQ(Text("Reward2/Amount"), ToText(3 * stars));
    EXPECT_EQ(Text("CoinBalance"), "1,150");
    EXPECT_EQ(Text("Chapter/Bar"), "4 / 10");
    EXPECT_EQ(Coins(), 1150);
    EXPECT_EQ(App::Player()->stars(), 3 * stars);
    if (again) break;
    Tap("CoinStore");
    Wait(2);
    EXPECT_FALSE(Sees("NextQuiz"));
    LeaveStore();
    SeeRewards();
  }
}

TEST_F(LevelCompleteTest, TheNextQuizCostsItsFeeOnceAndOneCoinLessOpensTheStore) {
  WinAt(3, 0);
  Pick(2);
  SeeRewards();
  Do("player {\"credits\": 99}");
  Tap("NextQuiz");
  Wait(2);
  EXPECT_EQ(PurchasePoint::current, TrackerPurchasePoints::level_complete_ooc);
  EXPECT_EQ(Coins(), 99);
  LeaveStore();
  SeeRewards();
  Do("player {\"credits\": 100}");
  Tap("NextQuiz");
  // A second, hasty tap. It may fail, but if it gets through it must not charge again: exactly one
  // fee of 100 was there.
  Does("tap NextQuiz");
  EXPECT_TRUE(GetTo("answer wait"));
  EXPECT_EQ(Coins(), 0);
}

TEST_F(LevelCompleteTest, AStakeThatHeHasChosenSinceHoldsForTheNextQuiz) {
  LeaveADearQuiz(2000);
  // Counts only from the next quiz on, whose fee is then 200. Had stake 3 been kept, it would be
  // 400, as in the test below.
  QZREcon::Get().ChooseMultiplier(1);  // on another device
  Tap("Play");
  Win();
  EXPECT_EQ(QZREcon::Get().currentMultiplier(), 3) << "that was paid";
  Pick(2);
  Tap("\"NO THANKS\"");
  SeeRewards();
  EXPECT_EQ(Text("NextQuiz/Terms/Fee"), "200");
}

TEST_F(LevelCompleteTest, WhoHasPaidHisLastCoinsKeepsHisStakeForBetterDays) {
  LeaveADearQuiz(400);
  Tap("Play");
  Win();
  // The 400 coins all went into the fee, so he could not afford stake 3 when he won. The fee of
  // 400 shows that it was not lowered for that.
  Do("player {\"credits\": 2000}");
  Pick(2);
  Tap("\"NO THANKS\"");
  SeeRewards();
  EXPECT_EQ(Text("NextQuiz/Terms/Fee"), "400");
}

TEST_F(LevelCompleteTest, WhoHasNoCoinsGoesOnForNothingWhileTheLobbysQuizzesAreFree) {
  WinAt(1, 0);
  Pick(2);
  SeeRewards();
  Do("player {\"credits\": 99}");
  Wait(1);
  EXPECT_EQ(Text("NextQuiz/Terms/Fee"), "FREE");
  Tap("NextQuiz");
  EXPECT_TRUE(GetTo("answer wait"));
  EXPECT_EQ(Coins(), 99);
}

TEST_F(LevelCompleteTest, ASecondPickNeverPaysLessAndOnceADayMore) {
  WinAt(13);
  // The first pick is worth 3 and isn't credited while a redraw is open. The day's first redraw
  // pays 4 x 50, more than that pick; the second only holds its 3 x 50.
  for (const int granted : {4, 3}) {
    const int before = Coins();
    Pick(3);
    EXPECT_EQ(Coins(), before);
    Do("ad watched");
    Tap("Redraw");
    ASSERT_TRUE(Until([] { return Quiz().hasRerolledChest; }));
    Pick(2);
    EXPECT_FALSE(Sees("Redraw"));
    EXPECT_EQ(Coins(), before + 50 * granted);
    EXPECT_EQ(Text(Concat("Card ", granted)), "×2");
    if (granted == 3) break;
    ReachOffer();
    Win();
  }
}

TEST_F(LevelCompleteTest, WithoutAVideoTheFirstPickCounts) {
  WinAt(13);
  const int before = Coins();
  Pick(4);
  Do("offline on");
  Tap("Redraw");
  ASSERT_TRUE(Until([] { return Sees("WGMessagePopup"); }));
  EXPECT_THAT(Text("WGMessagePopup"), HasSubstr("INTERNET REQUIRED"));
  Tap("\"OK\"");
  Do("offline off");
  Do("ad none");
  Wait(10);
  Tap("Redraw");
  ASSERT_TRUE(Until([] { return Sees("\"UNAVAILABLE\""); }));
  Tap("\"OK\"");
  SeeRewards();
  EXPECT_EQ(Coins(), before + 200);
}

TEST_F(LevelCompleteTest, AChestThatAKillLeftPaysOnceAndAPaidOneNeverAgain) {
  for (const bool picked : {false, true}) {
    StartOver();
    WinAt(3);
    if (picked) Pick(5);
    for (int start = 0; start < 2; ++start) {
      Restart();
      Wait(3);
      const bool left = !picked && start == 0;
      EXPECT_EQ(Sees("\"YOUR CHEST\""), left);
      if (left) Tap("\"COLLECT\"");
      // A chest left closed pays the lowest factor, 1000 + 2 x 50, at the first start and nothing
      // at the second. A picked 5 was already credited before the kill, so neither start offers
      // it.
      EXPECT_EQ(Coins(), picked ? 1250 : 1100);
    }
  }
}

TEST_F(LevelCompleteTest, AChestLeftAtOnceHoldsAsMuchAsASecondLater) {
  Begin(3);
  ReachOffer();
  // Answers singly, to stop as soon as the chest is recorded and before its screen is there. A
  // kill at that moment must not change the stars.
  for (int i = 0; i < 60 && !UnopenedChest::Stars(); ++i)
    if (!Does("answer right")) PassOn();
  const int atOnce = UnopenedChest::Stars();
  ASSERT_TRUE(Until([] { return Sees("Chest"); }));
  EXPECT_EQ(UnopenedChest::Stars(), atOnce);
}

TEST_F(LevelCompleteTest, TheChaptersGiftIsOfferedUntilItHasBeenCredited) {
  WinAt(9);
  const int before = Coins();
  int inGift = 0;
  Pick(5);
  for (const bool credited : {false, true}) {
    SeeRewards();
    EXPECT_EQ(Text("NextQuiz"), "COLLECT REWARD");
    EXPECT_EQ(Text("Chapter/Bar"), "10 / 10");
    EXPECT_FALSE(Sees("TopBar/Menu"));
    EXPECT_FALSE(Sees("Times3")) << "there is no entry to multiply";
    Tap("NextQuiz");
    ASSERT_TRUE(Until([] { return Sees("GiftBox"); }));
    auto* const gift = Scenes::FindFirst<QZRGiftRewardPopup>();
    const int unopened = Coins();
    if (credited) gift->OnGiftBoxOpened();
    // In the first round the box is closed unopened, so this adds nothing and the offer must
    // return. The sum after the loop would reveal coins paid by closing it.
    inGift += Coins() - unopened;
    gift->Get<KVQWindow>()->CloseWindow();
  }
  SeeRewards();
  EXPECT_EQ(Text("NextQuiz/Label"), "NEXT QUIZ");
  EXPECT_EQ(Text("Chapter/Bar"), "0 / 10");  // the way to the next one
  EXPECT_GT(inGift, 0);
  EXPECT_EQ(Coins(), before + 250 + inGift);
  Tap("Times3");
  EXPECT_EQ(Text("NextQuiz/Terms/Fee"), "300");
  EXPECT_EQ(Text("NextQuiz/Terms/Stars"), "5X STARS");
}

TEST_F(LevelCompleteTest, AChaptersGiftThatWasLeftWaitsInTheLobbyAndPaysOnce) {
  WinAt(9);
  Pick(5);
  const int before = Coins();
  for (const bool opened : {false, true}) {
    Restart();
    Await("\"CHAPTER COMPLETE\"", 1);
    Tap("\"COLLECT\"");
    Await("GiftBox", 1);
    EXPECT_EQ(Coins(), before);
    if (opened) Tap("GiftBox");
  }
  ASSERT_TRUE(Until([=] { return Coins() > before; }));
  const int after = Coins();
  Restart();
  Wait(4);
  EXPECT_FALSE(Sees("\"CHAPTER COMPLETE\""));
  EXPECT_EQ(Coins(), after);
}

// It waits on both devices. On one he opens it, on the other he leaves the next one closed as well.
TEST_F(LevelCompleteTest, AChaptersGiftThatWasOpenedElsewhereTakesNoOtherAlong) {
  Begin(3);
  QuizChapterGift::Win();
  Wait(0.1);
  const Json before = WholePlayer::Save();
  QuizChapterGift::Win();
  Wait(0.1);
  const Json phone = WholePlayer::Save();
  // Turns the program into the other device, which knows only the first gift. It opens that one,
  // while the phone's save holds two, so joining them must leave 2 - 1 = 1.
  GoBackTo(before);
  Winnings::MarkHad("chapter");
  Wait(0.1);
  const Json joined = JoinedSave::Of(phone, WholePlayer::Save());
  EXPECT_EQ(Json::Parse(joined["secrets"][Winnings::kWaiting].Text()).value().size(), 1u);
}

TEST_F(LevelCompleteTest, TrackingTellsTheShareOfRightAnswers) {
  const auto share = [] {
    Json facts;
    AmplitudePluginHelper::InjectFeatureGlobals("Level Start", facts);
    // The -1 tells a missing entry from a real 0, which is expected before anything was answered.
    return facts["Correct Answer Percentage"].Int(-1);
  };
  Begin(2);
  EXPECT_EQ(share(), 0);
  ReachOffer();
  Win();
  EXPECT_EQ(share(), 100);
}

TEST_F(LevelCompleteTest, ALostQuizShowsItsStarsAndAUsedUpCategoryEndsKindly) {
  Begin(2);
  ReachOffer();
  Do("answer right");
  while (!Sees("GiveUp")) {
    Do("answer wrong");
    Wait(2.5);
  }
  Tap("GiveUp");
  ASSERT_TRUE(Until([] { return Sees("TryAgain"); }));
  EXPECT_GT(App::Player()->stars(), 0);
  EXPECT_EQ(Text("LostStars/Amount"), ToText(App::Player()->stars()));

  // Makes the category look used up, so that another try finds no questions. He must get back to
  // the lobby without having paid.
  QZRDataParser::Progress().GetSubCatProgress(Quiz().quizCategory).seenQuestions[0] = 10'000;
  Tap("TryAgain");
  Wait(3);
  Tap("QZROutOfQuestionsPopup/Card/Ok");
  EXPECT_TRUE(Until([] { return Sees("Play"); }));
  EXPECT_EQ(Coins(), 1000);
}

TEST_F(LevelCompleteTest, TheNextCategoryIsSoldOnceAndTheStoreLeadsBackToIt) {
  Begin(10);
  Do("player {\"gems\": 49}");
  ReachOffer();
  Wait(3);
  Tap("UnlockNow");
  Tap("QZRCategoryEarlyUnlockPopup/Card/Unlock");
  Wait(2);
  EXPECT_EQ(PurchasePoint::current, TrackerPurchasePoints::CategoryUnlockOOG);
  Do("player {\"gems\": 120}");
  LeaveStore();
  // With 49 gems he was sent to the store; now 120 less the price of 50 leaves 70. The second tap
  // must not buy again.
  Tap("QZRCategoryEarlyUnlockPopup/Card/Unlock");
  Does("tap QZRCategoryEarlyUnlockPopup/Card/Unlock");
  EXPECT_TRUE(Until([] { return !Sees("QZRCategoryEarlyUnlockPopup"); }));
  EXPECT_EQ(App::Player()->gems(), 70);
  const auto bought = QZRDataParser::Progress().earlyUnlockedCategories();
  ASSERT_EQ(bought.size(), 1u);

  Restart();
  ReachOffer();
  Wait(3);
  Tap("PlayNew");
  ASSERT_TRUE(Until([] { return QZRMainController::getCurrentGame() != nullptr; }));
  EXPECT_EQ(Quiz().quizCategory, bought[0]);
}
