/*
 * Plays the daily gift box and the question of the day in the running game and compares coins,
 * gems and expert cards before and after. Helpers bring the game to an opened box or a begun
 * question, and the tests then restart it, turn the clock or swap the save. A reward has to arrive
 * once, whatever happens between winning and collecting it. Balances are therefore read at fixed
 * moments, and moving such a read changes what a test proves.
 */
#include "app/due/Winnings.h"
#include "app/player/JoinedSave.h"
#include "app/player/WholePlayer.h"
#include "features/dailybonus/WGDailyBonusManager.h"
#include "games/trivia/daily/QZRGiftRewardManager.h"
#include "games/trivia/daily/QZRGiftRewardPopup.h"
#include "games/trivia/daily/QZRQuestionOfTheDayManager.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "social/tournaments/TournamentCards.h"
#include "tests/games/trivia/completion/QuizRoadTest.h"
#include "tests/support/OtherDevice.h"

#include <set>

namespace {

class QuizDailyTest : public QuizRoadTest {
 protected:
  static QZRQuestionOfTheDayManager& Daily() { return *QZRQuestionOfTheDayManager::Instance(); }
  // Each expert in the progress adds one plus its owned cards, and the start at -10 cancels ten
  // experts without cards. An eleventh with 2 cards gives -10 + 10 + 3 = 3.
  static int Cards() {  // the one that unlocks counts, too
    int cards = -10;
    for (const auto& [name, expert] : QZRExpertsController::Instance()->getProgress())
      cards += 1 + expert.cardsOwned;
    return cards;
  }
  // Tries up to 30 times, a second apart, and taps Rewards only when there is no GiftBox to tap. A
  // failed assertion leaves just this helper, so the calling test runs on.
  void OpenBox() {
    for (int i = 0; i < 30 && !Sees("Rewards/NoThanks"); ++i) {
      Does("tap GiftBox") || Does("tap Rewards");  // a picked one opens by itself
      Wait(1);
    }
    ASSERT_TRUE(Sees("Rewards/NoThanks"));
  }
  // Returns as soon as a current game exists, which may be before its question can be answered.
  void BeginQuestion() {
    ASSERT_TRUE(GetTo("tap QuestionOfTheDay"));
    Tap("PlayDaily");
    ASSERT_TRUE(Until([] { return QZRMainController::getCurrentGame(); }));
  }
};

TEST_F(QuizDailyTest, ThePoorerGetMoreCoins) {
  Start();
  // The numbers are lower bounds: 249 still belongs to 50 and pays 100, while 250 pays 60. A
  // balance below the lowest bound, such as 10, gets the first tier, and 5000 stays in the last.
  QZREcon::Get().QZRDailyBonusCoinRewardTiersV2 = {{50, {100}}, {250, {60}}, {1000, {20}}};
  for (const auto& [balance, coins] : {std::pair(10, 100), {249, 100}, {250, 60}, {5000, 20}}) {
    App::Player()->AddCredits(balance - Coins(), "Not Tracked");
    EXPECT_EQ(QZRGiftRewardManager::Instance().GetCoinReward(), coins) << balance;
  }
}

TEST_F(QuizDailyTest, ADailyBoxIsDealtOnceAndItsVideoPaysTheCoinsAgain) {
  StartServer();
  server().Ask("POST", "/games/Quizline/local/calendar", R"({"running": false})");
  App::Player()->SetLevel(30);
  App::Player()->SaveState();
  Start();
  Tap("Box2");
  ASSERT_TRUE(Until([] { return Sees("GiftBox"); }));
  // The cards are already counted while the box is still closed, but the coins are not. So the
  // cards must stay equal later, and the growth in coins is the gift.
  const int cards = Cards(), coins = Coins();
  EXPECT_GT(cards, 0);

  Restart();
  // Another box than before the restart is tapped, yet the cards of the first pick must stay as
  // they were.
  Tap("Box1");
  OpenBox();
  const int gift = Coins() - coins;
  EXPECT_EQ(Cards(), cards);
  EXPECT_EQ(Text("CoinsReward/Amount"), ToText(gift));
  EXPECT_FALSE(WGDailyBonusManager::isReadyToCollect());

  // A skipped video pays nothing and leaves the button in place for another try.
  Do("ad skipped");
  Tap("DoubleCoins");
  Wait(8);
  EXPECT_EQ(Coins(), coins + gift);
  Do("ad watched");
  Tap("DoubleCoins");
  ASSERT_TRUE(Until([&] { return Coins() > coins + gift; }));
  // The extra wait would let a second payment arrive, which the exact sum of two gifts then
  // excludes.
  Wait(8);
  EXPECT_FALSE(Sees("QZRGiftRewardPopup"));
  EXPECT_EQ(Coins(), coins + 2 * gift);
}

TEST_F(QuizDailyTest, ADailyBoxHoldsTheSameOnEachDevice) {
  StartServer();
  App::Player()->SetLevel(30);
  App::Player()->SaveState();
  Start();
  // Equal gifts fall together in the set, so four equal draws leave one entry.
  std::set<std::string> gifts;
  for (int device = 0; device < 4; ++device) {
    Tap("Box2");
    ASSERT_TRUE(Until([] { return Sees("GiftBox"); }));
    const std::string box = ToText(GiftRewardSource::DailyBonusRegular);
    gifts.insert(Winnings::Drawn(box).Write());
    Winnings::KeepDrawn(box, {});  // the next one has not heard of it
    Restart();
  }
  EXPECT_EQ(gifts.size(), 1u);
  // Four missing draws would also leave a single entry, so the size alone would not prove that
  // anything was drawn.
  EXPECT_FALSE(gifts.contains("null"));
}

TEST_F(QuizDailyTest, AChapterGiftLeadsBackToTheEndOfItsQuiz) {
  Begin(19);
  ReachOffer();
  Win();
  Pick(2);
  Does("tap Won/NoThanks");
  SeeRewards();
  Tap("NextQuiz");
  OpenBox();
  const int cards = Cards();
  EXPECT_GE(cards, 2);
  Do("ad watched");
  Tap("ExtraCard");
  // The watched video adds exactly one card, and the last check makes sure that the way back adds
  // no other.
  ASSERT_TRUE(Until([&] { return Cards() == cards + 1; }));
  ASSERT_TRUE(GetTo("tap NextQuiz"));
  EXPECT_TRUE(Until([] { return !Sees("QZRLevelComplete"); }));
  EXPECT_EQ(Cards(), cards + 1);
}

TEST_F(QuizDailyTest, NoVideoIsOfferedToWhoMayNotWatchOne) {
  Begin(8);
  // Videos begin at level 9 here, one above the player's 8, so the box opens without either video
  // button.
  Do(R"(knob ad_display.video_ads {"enabled": true, "level": 9})");
  QZRGiftRewardPopup::Offer(GiftRewardSource::ChapterReward);
  OpenBox();
  EXPECT_FALSE(Sees("ExtraCard") || Sees("DoubleCoins"));
}

TEST_F(QuizDailyTest, ATournamentBoxHoldsOnlyCardsAndTellsOnceWhoIsReady) {
  Begin(19);
  // With Epic as the only rarity that has a weight, chance cannot change the kind of card drawn.
  QZREcon::Get().expertOdds = {{QZRExpertRarites::Epic, 1}};
  const TournamentCards& prizes = *TournamentCards::Provider()();
  const Gift cards = prizes.Give(7);
  prizes.Show(cards);
  OpenBox();
  EXPECT_EQ(Cards(), 7);
  EXPECT_EQ(Coins(), 1000);
  EXPECT_FALSE(Sees("ExtraCard"));
  EXPECT_EQ(Text("NoThanks"), "CONTINUE");
  Tap("NoThanks");
  Tap("QZRExpertReadyPopup/Card/Continue");
  EXPECT_TRUE(Until([] { return Sees("UpgradeReady"); }));
  Wait(1);

  Restart();
  prizes.Show(cards);
  OpenBox();
  Tap("NoThanks");
  // The ready popup could only follow the gift's, so its absence means something only once that
  // one is gone and a second has passed.
  Do("gone QZRGiftRewardPopup");
  Wait(1);
  EXPECT_FALSE(Sees("QZRExpertReadyPopup"));
}

TEST_F(QuizDailyTest, TwoRightAnswersPayCoinsAndGemsOnceADay) {
  Begin(8);
  // Taken before the question is played, this save later plays the part of a device that knows
  // nothing of the answers.
  const Json before = WholePlayer::Save();
  const int gems = App::Player()->gems();
  BeginQuestion();
  Do("answer right");
  Tap("Collect");
  Tap("BonusQuestion");
  Do("answer right");
  Tap("Collect");
  ASSERT_TRUE(Until([] { return Sees("QuestionOfTheDay"); }));
  Restart();
  // The first answer brings 40 coins on top of 1000. The bonus answer pays in gems, so it must not
  // show here.
  EXPECT_EQ(Coins(), 1040);
  EXPECT_EQ(App::Player()->gems(), gems + Daily().GetReward(true).rewardAmount);
  EXPECT_EQ(App::Player()->level(), 8);
  EXPECT_FALSE(Daily().IsEligible());
  const Json there = WholePlayer::Save();
  GoBackTo(before);  // a device that has not heard of it
  App::Player()->Load();
  App::Player()->SetLevel(9);
  // The joined save has to carry the payment and the used day over from the other side: 1000 coins
  // would mean a lost reward, 1080 a doubled one.
  WholePlayer::PutBack(JoinedSave::Of(WholePlayer::Save(), there));
  Restart();
  EXPECT_EQ(Coins(), 1040);
  EXPECT_FALSE(Daily().IsEligible());
  Do("clock +1d");
  EXPECT_TRUE(Daily().IsEligible());
}

TEST_F(QuizDailyTest, ARewardOutlivesAKillAndAWrongAnswerEndsTheDay) {
  Begin(8);
  BeginQuestion();
  Do("answer right");
  ASSERT_TRUE(Until([] { return Sees("Collect"); }));
  Restart();
  // The second restart checks that a start at which nobody collects does not use up the reward.
  Restart();
  TakeWon();
  EXPECT_EQ(Coins(), 1040);

  Do("clock +1d");
  BeginQuestion();
  Do("answer wrong");
  Tap("QZRQotdIncorrectPopup/Card/Ok");
  ASSERT_TRUE(Until([] { return Sees("QuestionOfTheDay"); }));
  EXPECT_FALSE(Daily().IsEligible());
  EXPECT_EQ(Coins(), 1040);
}

TEST_F(QuizDailyTest, PaidHelpLetsAQuestionWaitAndItIsTheFirstOfItsDay) {
  Begin(30);
  BeginQuestion();
  Do("answer right");
  Tap("Collect");
  Tap("BonusQuestion");
  Do("answer wait");
  // The tablet is set up before the help is bought, so its gems show when the payment becomes
  // known elsewhere.
  const OtherDevice tablet;
  Tap("FiftyFifty");
  const int gems = App::Player()->gems();
  Restart();
  EXPECT_TRUE(Daily().IsEligible());
  // While the question waits, the tablet still has the 30 gems that were spent here. They are gone
  // there only after the answer.
  EXPECT_EQ(tablet.Gems(), gems + 30);
  Do("clock +1d");
  BeginQuestion();
  Do("answer wait");
  // Two buttons left mean that the help paid for yesterday still holds after the restart and the
  // new day.
  EXPECT_EQ(QZRMainController::getCurrentGame()->currentGameplayState.activeButtons.size(), 2u);
  Do("answer right");
  EXPECT_EQ(tablet.Gems(), gems);
  Tap("Collect");
  // The question left over was yesterday's bonus, but today it counts as the first, so another
  // bonus follows it.
  Tap("BonusQuestion");
  Do("answer wrong");
  Tap("QZRQotdIncorrectPopup/Card/Ok");
  EXPECT_FALSE(Daily().IsEligible());
}

TEST_F(QuizDailyTest, WhoLeavesTheQuestionGetsAnOrdinaryQuizNext) {
  Begin(8);
  BeginQuestion();
  Enter(SceneType::Lobby);
  ReachOffer();
  EXPECT_TRUE(Sees("Category1"));
  EXPECT_FALSE(QZRMainController::IsPlayingQotd());
}

TEST_F(QuizDailyTest, OnlyWhoHasTheQuestionIsCalledToIt) {
  // Searches the whole text of each notification, so it does not matter which field names the
  // question.
  const auto called = [this] {
    return std::ranges::any_of(Lines("notifications"), [](const Json& one) {
      return Contains(ToText(one), "QUESTION_OF_THE_DAY");
    });
  };
  Begin(5);
  EXPECT_FALSE(called());
  Do(R"(player {"level": 6})");
  // Level 5 is not called and level 6 is. The restart comes between the change of level and the
  // second look.
  Restart();
  Wait(1);
  EXPECT_TRUE(called());
}

}  // namespace
