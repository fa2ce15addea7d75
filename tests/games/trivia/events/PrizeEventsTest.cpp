// Bets, stars, special quizzes and the sale.

#include "app/player/Ledger.h"
#include "common/Localization.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Clock.h"
#include "games/trivia/completion/UnopenedChest.h"
#include "games/trivia/events/betcha/QZRYouBetchaEventHandler.h"
#include "games/trivia/events/championship/QZRStarChampionshipEventHandler.h"
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"
#include "games/trivia/events/sale/QZRProgressiveIAPHandler.h"
#include "games/trivia/events/special/QZRSpecialCategoriesEventHandler.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRStarsManager.h"
#include "tests/games/trivia/events/QuizEventTest.h"
#include "tests/support/OtherDevice.h"

using testing::HasSubstr;

class BetTest : public QuizEventTest {
 protected:
  void ReachBet() {
    // A multiplier of 1.25 is paid on top of the stake, hence the 2.25 in the text. For 30 coins
    // that is 67.5, cut to 67.
    BeginWith(R"(YouBetcha {"economy": {"bet": 30, "mult": 1.25, "cpu_dis": 1}})");
    KeptQuiz::Enter(false, 0, {});
    ReachOffer();
    Choose("Animals");
    AnswerUpTo("QZRYouBetchaBetPopup");
    // The bet is offered when just the last question is left, so one answer decides both the quiz
    // and the bet.
    ASSERT_EQ(Quiz().countedAnswers(), Quiz().quizLength - 1);
    Await("Bet");
  }
  void PlaceBet() {
    ReachBet();
    EXPECT_THAT(Text("Description"), HasSubstr("Get 2.25x your bet"));
    // The balance before the stake: a lost bet ends at 30 less, a won one at 37 more.
    coins_ = Coins();
    Tap("Bet");
    Wait(2);
    ASSERT_EQ(Coins(), coins_ - 30);
  }
  int coins_ = 0;
};

TEST_F(BetTest, AWonBetIsPaidAlthoughTheWinEndsTheOffers) {
  PlaceBet();
  Do("answer right");
  EXPECT_EQ(Coins(), coins_ - 30 + 67);
  OpenChest();
  SeeRewards();
  EXPECT_THAT(Text("Rewards"), testing::ContainsRegex("You Betcha!.*67"));
  // The bet was paid with the answer, before the chest. Neither the chest's own coins nor the bet
  // may come again after the restart.
  coins_ = Coins();
  ComeBack();
  EXPECT_EQ(Coins(), coins_);
}

TEST_F(BetTest, IsSettledAlthoughTheEventHasEnded) {
  // Offline only the clock can end the event, while online the feed may take it away as well. The
  // placed bet must be settled in both cases.
  for (const char* network : {"offline on", "offline off"}) {
    StartOver();
    PlaceBet();
    Do(network);
    Do("clock +14d");
    Wait(2);
    Do("answer right");
    EXPECT_EQ(Coins(), coins_ - 30 + 67) << network;
  }
}

TEST_F(BetTest, ALostBetIsGoneForGood) {
  PlaceBet();
  Do("answer wrong");
  Await("BetLost");
  // The stake was taken when the bet was placed, and a restart must not mistake the lost bet for
  // an open one.
  ComeBack();
  EXPECT_EQ(Coins(), coins_ - 30);
}

TEST_F(BetTest, IsOfferedAgainAfterAKillUnlessItsQuestionWasSeen) {
  const auto comeBack = [&] {
    ComeBack();
    Enter(SceneType::Game);
  };
  ReachBet();
  // This restart comes before the question was seen, so the bet is offered again.
  comeBack();
  AnswerUpTo("QZRYouBetchaBetPopup");
  Await("Bet");
  Tap("NoThanks");
  Wait(1);
  Do("answer wait");
  // Now the question has been seen, and offering the bet again would let the player bet on a known
  // answer. The game must lead straight to the question.
  comeBack();
  Do("answer wait");
}

TEST_F(BetTest, AnOpenBetGoesOnWithItsQuizAfterAKill) {
  PlaceBet();
  ComeBack();
  EXPECT_EQ(Coins(), coins_ - 30) << "else who doesn't know the answer would leave";
  Enter(SceneType::Game);
  AnswerUpTo();
  EXPECT_EQ(Coins(), coins_ - 30 + 67);
}

TEST_F(BetTest, ABetThatWasWonOnAnotherDeviceIsNotOpenHere) {
  PlaceBet();
  // Notes the winnings as already received, as if the other device had been paid. The right answer
  // here then adds nothing, and the stake stays spent.
  Ledger::NoteHad(Ledger::Earned("you_betcha"));
  ComeBack();
  Enter(SceneType::Game);
  AnswerUpTo();
  EXPECT_EQ(Coins(), coins_ - 30);
}

TEST_F(BetTest, AQuizInAnotherLanguageDoesNotSettleIt) {
  PlaceBet();
  Localization::instance()->SetCurrentLanguage("es");
  // Called directly, as if a quiz in Spanish had just been won. The bet must stay open, so that
  // the same call in English can still pay it.
  QZRYouBetchaEventHandler::Instance->OnCategoryComplete();
  EXPECT_EQ(Coins(), coins_ - 30);
  Localization::instance()->SetCurrentLanguage("en");
  QZRYouBetchaEventHandler::Instance->OnCategoryComplete();
  EXPECT_EQ(Coins(), coins_ - 30 + 67);
}

TEST_F(BetTest, AnOpenBetComesBackOnceWhenTheEventEnds) {
  PlaceBet();
  Do("event none");
  ComeBack();
  Enter(SceneType::Game);
  AnswerUpTo();
  // The stake returns instead of the winnings, so the balance is what it was before the bet. The
  // second start checks that it is not returned again.
  for (int starts = 0; starts < 2; ++starts) {
    ComeBack();
    EXPECT_EQ(Coins(), coins_);
  }
}

TEST_F(BetTest, WithoutCoinsTheStoreOpensOverTheBetAndNoBetLeadsToTheQuestion) {
  // The bet is set far above what the player owns, so the tap on it has to lead to the store.
  BeginWith(R"(YouBetcha {"economy": {"bet": 5000, "mult": 1, "cpu_dis": 1}})");
  ReachOffer();
  Choose("Animals");
  AnswerUpTo("QZRYouBetchaBetPopup");
  Tap("Bet");
  Wait(1);
  EXPECT_TRUE(WGFlyoutManager::Instance()->ShowingWindow<WGStoreProxy>());
  // Windows may have queued up behind the store, so Back is pressed until none is left, ten times
  // at most.
  for (int i = 0; i < 10 && WGFlyoutManager::Instance()->HasQueuedWindows(); ++i) {
    Do("key Back");
    Wait(1);
  }
  ASSERT_TRUE(GetTo("tap QZRYouBetchaBetPopup/Card/Body/NoThanks"));
  Wait(1);
  Do("answer right");
  EXPECT_TRUE(Quiz().won());
  EXPECT_FALSE(QZRYouBetchaEventHandler::Instance->shouldShowPopup());
}

using Championship = QZRStarChampionshipEventHandler;
using ChampionshipTest = QuizEventTest;

// The player's stars and the count of the events are separate totals, so both have to be told.
static void Earn(int stars) {
  QZRStarsManager::AwardStar(stars, {});
  VazezeZudozaZuvivir::OnAppleAwarded(stars);
}

TEST_F(ChampionshipTest, AfterTheEndAPrizeWaitsWithoutAClock) {
  BeginWith("StarChampionship");
  Earn(9500);
  Events().OnLevelCompleteRewardAnimFinished();
  Await("QZRStarChampionshipEventPopup");
  EXPECT_TRUE(Sees("Card/Time"));
  // The event ends while its popup is open. The prize must stay collectable, but there is no time
  // left to show.
  Do("clock +5d");
  Wait(1.5);
  EXPECT_TRUE(Sees("\"COLLECT\""));
  EXPECT_FALSE(Sees("Card/Time"));
}

TEST_F(ChampionshipTest, EveryTierCrossedIsPaidAndTheTopEndsIt) {
  BeginWith("StarChampionship");
  const int gems = Gems();
  Earn(1500);
  Earn(8000);
  EXPECT_EQ(Gems(), gems + 50);
  // Of the five stops, 0.59 lies halfway between 0.46 and 0.72, so 9500 stars are midway between
  // the second and the third tier.
  EXPECT_NEAR(Championship::Instance->GetProgressBarValue({{0, 0.23f, 0.46f, 0.72f, 1}}), 0.59,
              1e-4);

  ComeBack();
  // Brings the total to 29,500, past the top. Its 125 gems and the earlier 50 make the 175 at the
  // end.
  Earn(20'000);
  Events().OnLevelCompleteRewardAnimFinished();
  Await("QZRStarChampionshipEventPopup");
  EXPECT_EQ(Text("Prize/Amount"), "125");
  Tap("\"COLLECT\"");
  Do("gone QZRStarChampionshipEventPopup");

  Championship::Instance->eventProgress.Delete();  // the server knows, too
  ComeBack();
  // Without a local record these stars could win all tiers afresh, so the event has to know from
  // the server that it is complete.
  Earn(30'000);
  EXPECT_TRUE(Championship::Instance->EventCompleted());
  EXPECT_EQ(Gems(), gems + 175);
}

TEST_F(ChampionshipTest, AQuizThatReachesTwoTiersPaysAndTracksEach) {
  for (const bool endsBefore : {false, true}) {
    StartOver();
    BeginWith(R"(StarChampionship {"economy": [{"req": 5, "rew": 10}, {"req": 10, "rew": 20}]})");
    const int gems = Gems();
    std::string tiers;
    // Heard before and after the restart into one string, so a tier may be tracked in either run,
    // but one tracked twice spoils the comparison.
    const auto hear = [&] {
      for (const Json& fact : Lines("tracked"))
        for (const auto& [name, amount] : fact["properties"].Members())
          if (name.starts_with("Star Championship Tier")) tiers += Concat(name, ": ", amount, "; ");
    };
    ReachOffer();
    Choose("Animals");
    AnswerUpTo();
    if (endsBefore) Do("event none");
    OpenChest();
    hear();
    Restart();
    // If the event ended before the chest was opened, its prize is still to be taken after the
    // restart.
    if (endsBefore) TakeWon();
    hear();
    EXPECT_EQ(Gems(), gems + 30);
    EXPECT_EQ(tiers, "Star Championship Tier 1: 10; Star Championship Tier 2: 20; ") << endsBefore;
  }
}

TEST_F(ChampionshipTest, StarsOfAChestThatIsPaidAtTheStartCount) {
  BeginWith("StarChampionship");
  const int gems = Gems();
  Restart();
  // Stands for a chest that is paid right at the start, before the test has asked for the events.
  // The stars must not be lost for having come so early.
  Earn(9500);
  Do("events");
  EXPECT_EQ(Gems(), gems + 50);
}

TEST_F(ChampionshipTest, AQuizWonInTimeCountsThoughItsChestIsOpenedLater) {
  for (const bool feedAnswers : {false, true}) {
    // The second tier is out of reach for one quiz, so the event cannot complete and just the 10
    // gems of the first are at stake.
    BeginWith(R"(StarChampionship {"economy": [{"req": 5, "rew": 10}, {"req": 90000}]})");
    const int gems = Gems();
    ReachOffer();
    Choose("Animals");
    AnswerUpTo();
    EXPECT_EQ(Gems(), gems);
    Do(feedAnswers ? "event none" : "clock +30d");
    OpenChest();
    Restart();
    // The gems may come by themselves or wait behind a button, so each look also tries to tap it.
    // The wait that follows would reveal a second payment.
    EXPECT_TRUE(Until([&] { return Gems() > gems || Does("tap \"COLLECT\""); }));
    Wait(2);
    EXPECT_EQ(Gems(), gems + 10) << feedAnswers;
  }
}

// As for clubs and all other events, which may be over when the chest is opened.
TEST_F(ChampionshipTest, StarsCountAsTheQuizIsWonAndThoseOfABetterCardWithThePick) {
  for (const char* const bonus : {"event none", "event CrazyCategories"}) {
    StartOver();
    Begin(31);
    Do(bonus);
    Do("event StarChampionship");
    // A reference, so each check below reads the current count. It is taken anew in each pass,
    // after the event has been started.
    const int& counted = Championship::Instance->eventProgress.Stars;
    ReachOffer();
    // With one category to roll from, the bonus must fall on the one that is played. The single
    // chest weight takes chance out of the chest, too.
    QZRCrazyCategoriesEventHandler::RollBonusCategory({"Animals"});
    QZREcon::Get().chestWeights = {{ChestType::Silver, 1}};
    Choose("Animals");
    Win();
    const int least = UnopenedChest::Stars();
    EXPECT_GT(least, 0);
    EXPECT_EQ(counted, least);
    Pick(5);
    // The win counts the chest as if the lowest card, 2, were picked, and a 5 raises that. With 10
    // points the count goes from 20 to 50, and showing the rewards adds nothing.
    EXPECT_EQ(counted, least / 2 * 5);
    SeeRewards();
    EXPECT_EQ(counted, least / 2 * 5);
    EXPECT_EQ(App::Player()->stars(), counted) << bonus;
  }
}

TEST_F(ChampionshipTest, WhatAClockThatWasAheadHasPaidIsNotWonAgain) {
  BeginWith(R"(StarChampionship {"economy": [{"req": 5, "rew": 10}, {"req": 90000}]})");
  const int gems = Gems(), stars = App::Player()->stars();
  // Kept so that the clock can be put back later to the very time at which the event began.
  const std::string start = ToText(Clock::utcNow());
  ReachOffer();
  Choose("Animals");
  AnswerUpTo();
  Do("clock +30d");
  Restart();
  TakeWon();
  TakeWon();
  EXPECT_EQ(Gems(), gems + 10);
  // Taken before the next quiz, so it holds the stars of the first alone. Those won while the
  // clock was ahead must not enter the old event's count.
  const int counted = App::Player()->stars() - stars;
  ReachOffer();  // he plays on meanwhile
  Choose("Animals");
  OpenChest();
  Do(Concat("clock ", start));
  ComeBack();
  // Back in the old run, the count goes on from where it stood and the tier that was paid stays
  // paid.
  Earn(7);
  EXPECT_EQ(Championship::Instance->eventProgress.Stars, counted + 7);
  EXPECT_EQ(Gems(), gems + 10);
}

TEST_F(ChampionshipTest, AChestOpenedOfflineAfterTheEndPaysWhatItBrings) {
  BeginWith(R"(StarChampionship {"economy": [{"req": 5, "rew": 10}, {"req": 90000}]})");
  const int gems = Gems();
  ReachOffer();
  Choose("Animals");
  AnswerUpTo();
  // With no feed to be had, the end is known from the clock alone, and the chest must still reach
  // the tier of the event in which it was won.
  Do("offline on");
  Do("clock +14d");
  OpenChest();
  EXPECT_TRUE(Until([&] { return Gems() > gems || Does("tap \"COLLECT\""); }));
  Wait(2);
  EXPECT_EQ(Gems(), gems + 10);
}

class ChestOfLastRunTest : public QuizEventTest {
 protected:
  // Won in one run of the event, and opened in the next.
  void CountOnce(bool afterAKill) {
    // Given twice, the same event makes two runs, and the chest is won in the first but opened in
    // the second. The stars reach the player and the first run's tier, while the new run stays at
    // 0.
    const std::string event =
        R"(event StarChampionship {"economy": [{"req": 5, "rew": 10}, {"req": 90000}]})";
    Begin(31);
    Do(event);
    const int gems = Gems(), stars = App::Player()->stars();
    ReachOffer();
    Choose("Animals");
    AnswerUpTo();
    Do(event);
    afterAKill ? ComeBack() : OpenChest();
    if (afterAKill) TakeWon();
    EXPECT_GT(App::Player()->stars(), stars);
    EXPECT_EQ(Championship::Instance->eventProgress.Stars, 0);
    Restart();
    EXPECT_TRUE(Until([&] { return Gems() > gems || Does("tap \"COLLECT\""); }));
    Wait(2);
    EXPECT_EQ(Gems(), gems + 10);
    // The new run counts its own 7 stars and none from the old chest.
    Earn(7);
    EXPECT_EQ(Championship::Instance->eventProgress.Stars, 7);
  }
};

TEST_F(ChestOfLastRunTest, CountsForThatRun) {
  CountOnce(false);
}
TEST_F(ChestOfLastRunTest, CountsForThatRunAlsoAfterAKill) {
  CountOnce(true);
}

TEST_F(ChampionshipTest, GemsOfAChestThatTheLobbyOpensAreShownThere) {
  BeginWith(R"(StarChampionship {"economy": [{"req": 20, "rew": 7}, {"req": 90000, "rew": 9}]})");
  ReachOffer();
  Win();
  // Read after the win and before the restart, so the 7 gems must arrive in the lobby to show up
  // in the difference.
  const int gems = Gems();
  ComeBack();
  Tap("\"COLLECT\"");
  Await("QZRStarChampionshipEventPopup");
  EXPECT_EQ(Text("Prize/Amount"), "7");
  EXPECT_EQ(Gems(), gems + 7);
}

TEST_F(ChampionshipTest, TiersThatTheBarCannotShowAreRefused) {
  Begin(31);
  // No tiers, a tier without a requirement, two equal ones, and five, which is more than the bar
  // has room for. Each falls back to the built-in tiers, whose first needs 2,000.
  for (const char* tiers : {"[]", R"([{"rew": 5}])", R"([{"req": 9}, {"req": 9}])",
                            R"([{"req": 1}, {"req": 2}, {"req": 3}, {"req": 4}, {"req": 5}])"}) {
    Do(Concat(R"(event StarChampionship {"economy": )", tiers, "}"));
    EXPECT_EQ(Championship::Instance->GetEventProgressText(), "0/2,000") << tiers;
  }
}

class SpecialTest : public QuizEventTest {
 protected:
  using Special = QZRSpecialCategoriesEventHandler;
  static std::string With(std::string_view tiers, std::string_view category = "Dinosaurs") {
    // Both buckets get the same block, so the player's bucket does not matter. The first level has
    // three questions and the next has four, the second of which is of difficulty 2.
    const std::string block = Concat(R"({"tiers": )", tiers, R"(, "quiz_len": {"3": 0, "4": 1},
                                     "diff": {"4": [0, 2, 1, 0]}})");
    // The raw text runs over two lines, but a command must be a single one, so the line break is
    // taken out.
    return Replace(Concat(R"(SpecialCategories {"category": ")", category,
                          R"(", "economy": {"android": {"A": )", block, R"(, "B": )", block, "}}}"),
                   "\n", "");
  }
};

TEST_F(SpecialTest, AQuizThatWasPaidForCountsAlthoughTheEventHasEnded) {
  for (const char* network : {"offline on", "offline off"}) {
    StartOver();
    BeginWith(With(R"({"1": 5, "2": 20})"));
    const int gems = Gems();
    Tap("Events/Event");
    Tap("Enter");
    // The entry is paid and the quiz has begun before the event ends, and this is what entitles it
    // to its tier.
    ASSERT_TRUE(Until([] { return QZRMainController::getCurrentGame(); }));
    Do(network);
    Do("clock +14d");
    Wait(2);
    AnswerUpTo();
    EXPECT_EQ(Gems(), gems + 5) << network;
    // Only the online pass goes on to the chest and from there to the ordinary offer, since the
    // event has no further level to give.
    if (network == std::string("offline on")) continue;
    OpenChest();
    SeeRewards();
    Tap("NextQuiz");
    ASSERT_TRUE(Until([] { return Window() == "QZRCategorySelection"; })) << "no event level";
  }
}

TEST_F(SpecialTest, ATierThatHeHasReachedOnAnotherDeviceIsNotPaidAgain) {
  BeginWith(With(R"({"1": 5, "2": 20})"));
  // Marks the first tier of this very run as received. The quiz won here must then count for the
  // second tier and pay 20, not 5.
  Ledger::NoteHad(Special::Instance->OnceInRun(1));
  ComeBack();
  const int gems = Gems();
  Tap("Events/Event");
  Tap("Enter");
  ASSERT_TRUE(Until([] { return QZRMainController::getCurrentGame(); }));
  AnswerUpTo();
  EXPECT_EQ(Gems(), gems + 20);
}

TEST_F(SpecialTest, AQuizThatWasLeftGoesOnAsAnOrdinaryOneWhenTheEventIsOver) {
  BeginWith(With(R"({"1": 5, "2": 20})"));
  QZREcon::Get().SetCurrentMultiplier(3);
  Tap("Events/Event");
  Tap("Enter");
  ASSERT_TRUE(Until([] { return QZRMainController::getCurrentGame(); }));
  Do("answer right");
  Do("answer wait");
  Tap("FiftyFifty");
  // Read after the help was paid for, so going on with the quiz may neither charge for it again
  // nor give anything back.
  const int coins = Coins(), gems = Gems();
  Do("event none");
  ComeBack();
  Tap("Play");
  ASSERT_TRUE(Until([] { return QZRMainController::getCurrentGame(); }));
  Do("answer wait");
  EXPECT_EQ(Quiz().quizCategory, "Dinosaurs");
  // The answer given before the restart still counts, and the two remaining buttons show that the
  // help does, too.
  EXPECT_EQ(Quiz().countedAnswers(), 1);
  EXPECT_EQ(Quiz().currentGameplayState.activeButtons.size(), 2u);
  EXPECT_EQ(QZRMainController::currentMultiplier(), 0) << "it was not paid for";
  EXPECT_EQ(std::pair(Coins(), Gems()), std::pair(coins, gems));
  AnswerUpTo();
  // Once the event is gone, the win raises the player's own level from 31 to 32, as any other quiz
  // would.
  EXPECT_EQ(App::Player()->level(), 32);
}

TEST_F(SpecialTest, ItsLevelsPayTheirTiersAndLeaveThePlayersLevel) {
  BeginWith(With(R"({"1": 5, "2": 20})"));
  const int gems = Gems(), coins = Coins();
  Tap("Events/Event");
  Tap("Enter");
  ASSERT_TRUE(Until([] { return QZRMainController::getCurrentGame(); }));
  EXPECT_EQ(Coins(), coins - 100);
  EXPECT_EQ(Quiz().quizLength, 3);
  OpenChest();
  SeeRewards();
  EXPECT_THAT(Text("EventSection"), HasSubstr("Complete 1 level for the next reward!"));
  EXPECT_EQ(Gems(), gems + 5);

  Tap("NextQuiz");
  // The old quiz may still be current just after the tap, so the test waits for the second level
  // before it plays on.
  ASSERT_TRUE(Until([] { return Quiz().quizLevel == 2; }));
  OpenChest();
  EXPECT_EQ(Quiz().previousQuestions.at(1).questionDifficulty, 2);
  Do("event CrazyCategories");  // new data do not take the screen's event away
  Await("Results/Continue");
  EXPECT_THAT(Text("EventSection"), HasSubstr("Category Dinosaurs Event Complete!"));
  EXPECT_FALSE(Sees("NextQuiz"));
  Tap("Results/Continue");
  Await("Play");

  ComeBack();
  EXPECT_FALSE(Special::Instance);
  // Both tiers, 5 + 20, were paid once, and the player's own level did not move.
  EXPECT_EQ(Gems(), gems + 25);
  EXPECT_EQ(App::Player()->level(), 31);
}

TEST_F(SpecialTest, WhoGotFurtherElsewhereIsToldBeforeItsNextLevel) {
  BeginWith(With(R"({"1": 5, "10": 20})"));
  Tap("Events/Event");
  Tap("Enter");
  ASSERT_TRUE(Until([] { return QZRMainController::getCurrentGame(); }));
  const OtherDevice tablet;
  OpenChest();
  SeeRewards();
  tablet.IsHeardOf();
  // Hearing of the other device does not stop the game yet. It has to wait only when the next
  // level is about to begin.
  EXPECT_FALSE(WholePlayer::waits());
  Tap("NextQuiz");
  EXPECT_TRUE(Until(&WholePlayer::waits));
}

TEST_F(SpecialTest, ItsNextLevelAsksForNoRaisedEntryAndPromisesNoMultiple) {
  BeginWith(With(R"({"1": 5, "10": 20})"));
  // Choice 3 would raise an ordinary entry to 400. The event's next level must still ask for 100
  // and offer no choice.
  QZREcon::Get().SetCurrentMultiplier(3);
  ReachOffer();
  Tap("EventButton/Card/Event");
  Tap("Enter");
  OpenChest();
  SeeRewards();
  EXPECT_EQ(Text("NextQuiz/Terms"), "100");
  EXPECT_FALSE(Sees("Multipliers/Choices"));
  const int coins = Coins();
  Tap("NextQuiz");
  // An empty list of past questions shows that the new quiz has replaced the finished one, so the
  // entry has been charged by now.
  ASSERT_TRUE(Until([] { return Quiz().previousQuestions.empty(); }));
  EXPECT_EQ(Coins(), coins - 100);

  Do("event none");  // the next quiz is an ordinary one again
  OpenChest();
  SeeRewards();
  EXPECT_TRUE(Sees("Multipliers/Choices"));
  EXPECT_THAT(Text("NextQuiz/Terms"), HasSubstr("400"));
}

TEST_F(SpecialTest, FromTheOfferItCostsNoSecondEntryAndAKillCostsNoTier) {
  BeginWith(With(R"({"1": 5, "10": 20})"));
  ReachOffer();
  // Read after the offer was reached, so the entry is already paid and the event must not charge
  // another.
  const int gems = Gems(), coins = Coins();
  Tap("EventButton/Card/Event");
  Tap("Enter");
  AnswerUpTo();
  EXPECT_EQ(Coins(), coins);
  // The chest is still closed at this restart. The tier and the level reached have to be there all
  // the same.
  ComeBack();
  EXPECT_EQ(Gems(), gems + 5);
  EXPECT_EQ(Special::Instance->getQuizProgress(), 1);
}

TEST_F(SpecialTest, WithoutTiersOrQuestionsItDoesNotRun) {
  BeginWith(With("{}"));
  EXPECT_FALSE(Special::Instance);
  // There are no questions about this category, so good tiers alone do not start the event.
  Do("event " + With(R"({"1": 5})", "Teapots"));
  EXPECT_FALSE(Special::Instance);
}

using Sale = QZRProgressiveIAPHandler;
using SaleTest = QuizEventTest;

TEST_F(SaleTest, TiersAddUp) {
  BeginWith("ProgressiveIapSale");
  // Each row holds the wins, then the tier, the progress in it and what it needs. Tiers of 3, 3
  // and 4 make 7 wins two full tiers and 1 of 4, and 12 wins three full tiers and 2 more.
  const std::array<int, 4> cases[] = {{2, 0, 2, 3}, {3, 1, 0, 3}, {7, 2, 1, 4}, {12, 3, 2, 4}};
  for (const auto& [won, tier, progress, needed] : cases) {
    EXPECT_EQ(Sale::Instance->GetCurrentTier(won), tier) << won;
    EXPECT_EQ(Sale::Instance->GetCurrentTierProgress(won), progress) << won;
    EXPECT_EQ(Sale::Instance->GetCurrentTierRequirement(won), needed) << won;
  }
  EXPECT_TRUE(Sale::Instance->IsEventHidden());
  // A tier that needs no win at all makes the whole list invalid, so there is no sale.
  Do(R"(event ProgressiveIapSale {"economy": {"req_lvls": [3, 0]}})");
  EXPECT_FALSE(Sale::Instance);
}

TEST_F(SaleTest, ATierOpensTheGiftAndTheOfferWhichComesBackAfterAFailure) {
  BeginWith(R"(ProgressiveIapSale {"economy": {"req_lvls": [1, 1, 1]}})");
  ReachOffer();
  OpenChest();
  Await("Opened/Free");
  Wait(2.2);
  // The label is broken into lines, so the breaks become spaces before the words are compared.
  EXPECT_EQ(Replace(Text("Opened/Free"), "\n", " "), "25% MORE FREE!");
  Await("Buy");
  EXPECT_EQ(Text("Worth/Price"), "$7.99");
  // One of the three tiers is done, and the other two need one level each.
  EXPECT_EQ(Text("Description"), "Get up to 100% by finishing 2 levels!");
  const int gems = Gems();
  Do("pay decline");
  Tap("Buy");
  Tap("\"OK\"");
  EXPECT_TRUE(Logged("Failed purchase"));
  Do("pay buy");
  // The offer must still be there after the declined payment, as the same button is used again
  // without reopening anything.
  Tap("Buy");
  Do("gone QZRProgressiveIAPPopup");
  EXPECT_GE(Gems(), gems + 450);
  EXPECT_TRUE(Sale::Instance->EventCompleted());
}

TEST_F(SaleTest, APurchaseThatArrivesAfterAKillEndsIt) {
  BeginWith(R"(ProgressiveIapSale {"economy": {"req_lvls": [1, 1, 1]}})");
  // Called directly to reach the first tier without playing a quiz.
  Events().OnCategoryComplete();
  Tap("Events/Event");
  const int gems = Gems();
  // The payment is held back and so looks like a failure at first. When it arrives after the
  // restart, it must still bring the gems and end the sale.
  Do("pay hold");
  Tap("Buy");
  Wait(1);
  EXPECT_TRUE(Logged("Failed purchase"));
  ComeBack();
  ASSERT_TRUE(Until([&] { return Gems() >= gems + 450; }));
  EXPECT_TRUE(Sale::Instance->EventCompleted());
}
