/*
 * Checks the experts of the quiz, partly by direct calls to their controller and partly by taps on
 * the game's windows. Except for the merge of two saves, which is compared as plain JSON, each
 * test calls Start() first. From there it usually writes into the live records, the player's coins
 * and gems or the odds, and then opens the list during a question or the collection from the
 * lobby. Restart() between a change and a check shows that the change was also stored. The odds
 * and records are shared objects, so what a test sets holds for all its later steps.
 */
#include "app/player/JoinedSave.h"
#include "engine/data/Clock.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "tests/games/trivia/round/QuizTest.h"

#include <set>

using enum GiftRewardSource;
using enum QZRExpertOutcomes;

namespace {

class ExpertsTest : public QuizTest {
 protected:
  static QZRExpertsController& experts() { return *QZRExpertsController::Instance(); }
  // Gives the controller's own record, so tests set cards and rest times through it as well as
  // read them. The pointer is followed unchecked: the name must have a record.
  static QZRExpertProgressData& Record(std::string_view name) {
    return *experts().ProgressOf(name);
  }
  // Adds the difference to what the player has, so the result is the same whatever he began with.
  // Going from 130 down to 99 adds -31.
  static void SetCoins(int coins) {
    player().AddCredits(Decimal(coins) - player().credits(), "Not Tracked");
  }

  // The list can only be asked for while a question is waiting for its answer. The gems given here
  // are the sum from which later price checks count down.
  void OpenList(int level, int gems) {
    Begin(level, gems);
    Do("answer wait");
    Tap("AskExpert");
    ASSERT_TRUE(Until([] { return Sees("QZRAskExpertPopup"); }));
    Wait(0.5);
  }
  // The wait stands before the closing of the windows, so that whatever the new level brings up in
  // that second is closed too and can't cover the button.
  void OpenCollection() {
    player().SetLevel(5);
    Wait(1);
    WGWindowManager::Instance()->CloseAllWindows();
    Tap("Experts");
    GetTo("QZRExpertsCollectionPopup");
  }
};

TEST_F(ExpertsTest, TheShippedOnesCoverEverySubjectAndTheirLevelsFitTheirStars) {
  Start();
  const QZRExpertEcon& econ = experts().getEcon();
  EXPECT_EQ(econ.all().size(), 24u);
  for (const auto& [subject, level] : QZREcon::DefaultCategoryUnlockLevels()) {
    // Proficiencies are filed under the replaced name, so a subject must be translated before the
    // lookup: "UK TV" is sought as "Sitcoms".
    const std::string known = experts().GetOverridenCategoryName(subject);
    EXPECT_TRUE(std::ranges::any_of(experts().getProgress(), [&](const auto& owned) {
      const auto* const prof = owned.second.proficiencies.In(known);
      return prof && prof->currentPotential > 0;
    })) << subject;
  }
  std::set<QZRExpertRarites> rarities;
  for (const QZRExpert& expert : econ.all()) {
    SCOPED_TRACE(expert.expertName);
    rarities.insert(expert.rarity);
    EXPECT_TRUE(expert.mySprite());
    QZRExpertProgressData record;
    record.SetupNewExpert(expert, true);
    EXPECT_EQ(record.level(), expert.totalDefault);
    // Grows a record in memory only, from its first level to its last. At each step the
    // requirement must be the one for the very next level: at level 6 it has to say 7.
    for (; record.CanGrow(); record.UpgradeExpert()) {
      const ExpertLevelReq* const req = econ.getReqFromExpert(expert, &record);
      ASSERT_TRUE(req);
      EXPECT_EQ(req->targetLevel, record.level() + 1);
    }
    EXPECT_EQ(record.level(), expert.totalPotential);
    // A fully grown expert has no requirement left, which callers see as null.
    EXPECT_FALSE(econ.getReqFromExpert(expert, &record));
    for (const auto& prof : record.proficiencies)
      EXPECT_TRUE(econ.getOutcomesByLevel(prof.maxPotential));
  }
  EXPECT_EQ(rarities.size(), 4u);
  EXPECT_EQ(experts().GetOverridenCategoryName("UK TV"), "Sitcoms");
  EXPECT_EQ(experts().GetOverridenCategoryName("Cultura pop"), "TV 10s");
}

TEST_F(ExpertsTest, RecordsKeepTheirFormAndDamageCostsOnlyItself) {
  Start();
  // Each proficiency is JSON text inside a JSON string, with its numbers as text. The record is
  // compared to this string as a whole, so the order of the keys counts too.
  const std::string stored = R"({"n":"Librarian","ul":true,"co":3,"lh":"2026-12-01T10:00:00Z",)"
                             R"("pf":["{\"c\":\"2\",\"sc\":\"Art\",\"mp\":\"3\"}"]})";
  // One good record, one unreadable and one of an expert who doesn't exist. The good one survives
  // unchanged, and Film Fan is back at level 6. "Gone" carries the same three cards as Librarian,
  // yet only one expert is ready to upgrade.
  CKeystash::SetJson("ExpertsData",
                     Json().Set("Librarian", stored).Set("Film Fan", "?").Set("Gone", stored));
  Restart();
  EXPECT_EQ(Record("Librarian").Serialize(), stored);
  EXPECT_EQ(Record("Film Fan").level(), 6);
  EXPECT_EQ(experts().GetAllExpertsReadyToUpgrade().size(), 1u);

  // When the whole text can't be read, the player gets the ten experts of a new start, and the
  // broken text is put aside under another key instead of being lost.
  CKeystash::SetString("ExpertsData", "{broken");
  Restart();
  EXPECT_EQ(experts().getProgress().size(), 10u);
  EXPECT_EQ(CKeystash::GetString(QZRExpertsController::unreadableDataKey), "{broken");
}

// On another of his devices (app/player/JoinedSave.h).
TEST_F(ExpertsTest, OfEachExpertTheFurtherOneCounts) {
  // The same field is added twice, so the stars count double: expert(2, 4) has four stars and four
  // cards.
  const auto expert = [](int stars, int cards) {
    const Json field = Json().Set("sc", "Art").Set("c", ToText(stars)).Set("mp", "9");
    return Json()
        .Set("ul", true)
        .Set("co", cards)
        .Set("pf", Json().Add(field.Write()).Add(field.Write()))
        .Write();
  };
  const auto save = [](int level, const Json& experts) {
    return Json()
        .Set("whole", Json().Set("player_level", level))
        .Set("texts", Json().Set("player_id", "ann"))
        .Set("secrets", Json().Set("ExpertsData", experts.Write()));
  };
  // Stars decide before cards. Cook comes from there with 2 against 1, though here has 9 cards
  // against 4; Poet stays as here, with no cards, though there has 5. Nurse is known on one side
  // only and is kept.
  const Json
      here = Json().Set("Cook", expert(1, 9)).Set("Poet", expert(2, 0)),
      there = Json().Set("Cook", expert(2, 4)).Set("Poet", expert(1, 5)).Set("Nurse", expert(1, 1));
  EXPECT_EQ(
      JoinedSave::Of(save(2, here), save(1, there)),
      save(2,
           Json().Set("Cook", expert(2, 4)).Set("Poet", expert(2, 0)).Set("Nurse", expert(1, 1))));
}

TEST_F(ExpertsTest, TheFirstCardOnlyUnlocksAndTheCrossingCardTells) {
  Start();
  // With Epic as the only rarity, the twenty cards fall on just three experts, so each is sure to
  // be dealt several.
  QZREcon::Get().expertOdds = {{QZRExpertRarites::Epic, 1}};
  std::map<std::string, int> dealt;
  for (int i = 0; i < 20; ++i) {
    bool ready = false;
    const std::string name = experts().DetermineExpertCards(ChapterReward, ready, 1)[0]->expertName;
    // The increment yields the count before this card: the first card leaves 0 owned, the second
    // 1, the third 2. Only that third one reports the expert as ready; a fourth doesn't repeat it.
    EXPECT_EQ(Record(name).cardsOwned, dealt[name]++);
    EXPECT_EQ(ready, Record(name).cardsOwned == 2);
  }
  Restart();
  EXPECT_EQ(dealt.size(), 3u);
  for (const auto& [name, cards] : dealt) EXPECT_EQ(Record(name).cardsOwned, cards - 1);
}

TEST_F(ExpertsTest, ALevelIsBoughtInTheProfileAndOnlyWithCardsAndCoins) {
  Start();
  Record("Park Ranger").cardsOwned = 3;
  // The level costs 100 coins, as the 30 left of 130 show at the end, so 99 is one short although
  // there are cards enough.
  SetCoins(99);
  EXPECT_FALSE(experts().UpgradeExpert("Park Ranger"));
  OpenCollection();
  EXPECT_EQ(Text("Found"), "10/24");
  Tap("UpgradeReady/Cards/Park Ranger");
  ASSERT_TRUE(Until([] { return Sees("CardsNeeded"); }));
  EXPECT_EQ(Text("CardsNeeded"), "3/2");
  EXPECT_FALSE(Sees("Upgrade"));

  Tap("GetCoins");
  Wait(2);
  EXPECT_FALSE(Sees("QZRExpertsCollectionPopup"));
  SetCoins(130);
  Do("key Back");
  Tap("Upgrade");  // the profile has come back
  Wait(0.5);
  // Two of the three cards are spent, and the next level asks for three.
  EXPECT_EQ(Text("CardsNeeded"), "1/3");
  Do("key Back");
  Wait(0.5);
  EXPECT_TRUE(Sees("General"));
  EXPECT_FALSE(Sees("UpgradeReady"));
  Restart();
  EXPECT_EQ(Record("Park Ranger").level(), 7);
  EXPECT_EQ(player().credits(), 30);
}

TEST_F(ExpertsTest, AdviceOfEveryKindHoldsTheTruth) {
  Start();
  auto& weights = const_cast<QZRExpertEcon&>(experts().getEcon()).expertProbibilites[1];
  // Of four answers, GiveAnswer marks the right one alone, Remove2 leaves two marked and Remove1
  // three. The right one must be among them each time.
  for (const auto& [outcome, marks] : {std::pair(GiveAnswer, 1u), {Remove2, 2u}, {Remove1, 3u}}) {
    weights = {{outcome, 1}};
    // An expert rests for four hours after helping, so five hours later the same one can be asked
    // again at the plain price of 20.
    Do("clock +5h");
    OpenList(8, 100);
    Do("tap Park Ranger/Ask");
    ASSERT_TRUE(Until([] { return Sees("Advice"); }));
    const std::string answer = quiz().currentQuestionData.answer;
    EXPECT_EQ(Text("Advice").ends_with("not " + answer), false);
    // Advice that rules out one answer names the wrong one, so it needn't contain the right one.
    EXPECT_TRUE(outcome == Remove1 || Contains(Text("Advice"), answer));
    Tap("Continue");
    Wait(0.5);
    EXPECT_TRUE(Sees("Expert/Portrait"));
    EXPECT_EQ(quiz().currentGameplayState.expertHintedAnswers.size(), marks);
    EXPECT_TRUE(quiz().currentGameplayState.expertHintedAnswers.contains(answer));
    EXPECT_EQ(player().gems(), 80);
  }
}

TEST_F(ExpertsTest, HelpTellsWhatNoOtherHelpHasTold) {
  Start();
  auto& weights = const_cast<QZRExpertEcon&>(experts().getEcon()).expertProbibilites[1];
  const auto left = [] { return quiz().currentGameplayState.possibleAnswers(); };
  const auto ask = [this] {
    Tap("AskExpert");
    Tap("Park Ranger/Ask");
    ASSERT_TRUE(Until([] { return Sees("Advice"); }));
    Tap("Continue");
    Wait(0.5);
  };
  // The two helps together must leave the right answer alone, in either order. FiftyFifty takes
  // two of the three wrong ones, so even Remove1 has to pick the third and not one already gone.
  for (const auto outcome : {Remove2, Remove1})
    for (const bool adviceFirst : {false, true}) {
      weights = {{outcome, 1}};
      Do("clock +5h");
      Begin(8, 100);
      Do("answer wait");
      if (adviceFirst) ask();
      Tap("FiftyFifty");
      Wait(0.5);
      if (!adviceFirst) ask();
      EXPECT_THAT(left(), testing::ElementsAre(quiz().currentQuestionData.answer));
      // With nothing left to tell, the list stays shut and no gems go: 100 less 30 and 20 is 50.
      // The tap is allowed to fail.
      Does("tap AskExpert");
      EXPECT_FALSE(Sees("QZRAskExpertPopup"));
      EXPECT_EQ(player().gems(), 50);
    }
}

TEST_F(ExpertsTest, WakingAnExpertTakesBothPricesOrNone) {
  Start();
  Record("Park Ranger").lastHelpUsed = Clock::utcNow();
  // Waking and advice cost 35 together, of which 20 are for the advice. With 34 the advice alone
  // could be paid, but nothing may be taken.
  OpenList(8, 34);
  EXPECT_TRUE(Text("Rest").starts_with("3:59:"));
  EXPECT_EQ(Text("SpeedUp/Price/Label"), "35");
  Tap("SpeedUp");
  Wait(0.5);
  EXPECT_EQ(player().gems(), 34);
  EXPECT_TRUE(Sees("\"Not enough Gems\""));

  Do("key Back");  // leaving the list costs nothing, and it can be opened again
  Wait(0.5);
  SetGems(35);
  Tap("AskExpert");
  Tap("SpeedUp");
  ASSERT_TRUE(Until([] { return Sees("Advice"); }));
  EXPECT_EQ(player().gems(), 0);
}

TEST_F(ExpertsTest, TheClockRunsOnAndTakesTheListAway) {
  Start();
  OpenList(8, 100);
  // A second longer than a question lasts; unlike the store, the list doesn't stop its clock.
  Wait(31);
  EXPECT_FALSE(Sees("QZRAskExpertPopup"));
  EXPECT_TRUE(quiz().previousQuestions.at(0).ranOutOfTime);
  EXPECT_EQ(player().gems(), 100);
}

TEST_F(ExpertsTest, TheRemindersGiftOutlastsALookAtTheList) {
  Start();
  Begin(11, 0);
  // Makes the last use of a powerup lie eleven levels back, so that the reminder comes.
  CKeystash::SetInt("lastPowerupUsedLevel", 0);
  Tap("NextQuestionButton");
  GetTo("QZRHintReminderPopup");
  Tap("AskExpert");
  Tap("QZRAskExpertPopup/Card/Close");
  // Closing the list must lead back to the reminder with its gift unspent. Without gems, the
  // second visit can only succeed if the advice is still free.
  ASSERT_TRUE(Until([] { return !Sees("QZRAskExpertPopup") && Sees("QZRHintReminderPopup"); }));
  Tap("AskExpert");
  Tap("Park Ranger/Ask");
  ASSERT_TRUE(Until([] { return Sees("Advice"); }));
  EXPECT_FALSE(quiz().currentGameplayState.freeExpertAnswer);
}

TEST_F(ExpertsTest, TheTutorialGivesTheAnswerForNothing) {
  Start();
  Begin(5, 0);
  Tap("NextQuestionButton");
  GetTo("QZRPowerupFtuxWindow");
  Tap("AskExpert");
  Tap("Park Ranger/Ask");
  ASSERT_TRUE(Until([] { return Sees("Advice"); }));
  EXPECT_EQ(Text("Advice"), "I am confident the answer is " + quiz().currentQuestionData.answer);
  // Here the flag is still set once the advice shows, while after the reminder's gift it is not.
  EXPECT_TRUE(quiz().currentGameplayState.freeExpertAnswer);
}

}  // namespace
