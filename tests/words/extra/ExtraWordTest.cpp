// Extra words: which count, how often, and what they bring.

#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "economy/golden/GoldenHooks.h"
#include "tests/words/FakeGame.h"
#include "words/board/WGGameplayMessage.h"
#include "words/definitions/WGDefinitionManager.h"
#include "words/extra/ExtraWord.h"
#include "words/flow/MainController.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class ExtraWordTest : public RewardsTest {
 protected:
  // Handed out by value, so a list that a test takes is not changed by what it submits later.
  static std::vector<std::string> Found() { return ExtraWord::instance()->extraWordsFound; }
  // What the player is told; empty when no message is up.
  static std::string Message() {
    // Needs a loaded scene that holds such a message, because the pointer is used without a test
    // for null.
    const auto* const bar = Scenes::FindFirst<WGGameplayMessage>();
    return bar->isMessageShowing() ? bar->message_text->text() : "";
  }
};

TEST_F(ExtraWordTest, EachCountsOnceAlsoAfterARestart) {
  Play("ALE|LEAK", "ELK|LEA");
  // Of the three words just LEA stands in the second list given to Play. KEA and AE are passed
  // over without a message.
  Submit("LEA KEA AE");
  EXPECT_THAT(Found(), ElementsAre("LEA"));
  EXPECT_EQ(Message(), "");
  Wait(1);
  EXPECT_EQ(TextIn("Found/Count"), "1");

  // Entering the level again must bring the count back, and the repeated LEA below is refused
  // because the words found before are known again as well.
  Enter();
  EXPECT_EQ(TextIn("Found/Count"), "1");
  Submit("LEA");
  EXPECT_EQ(Message(), "You already found this extra word!");
  Submit("ELK");
  EXPECT_THAT(Found(), ElementsAre("LEA", "ELK"));
  EXPECT_EQ(Prefs::totalExtraAdded, 2);
  // Finding extra words pays nothing yet. The apples come when the level is solved.
  EXPECT_EQ(Apples(), 0);

  Solve();  // two answers: one apple for the streak
  EXPECT_EQ(Apples(), 2 + 1);
  // The streak's apple is left out here: of the three just paid, two came from extra words.
  EXPECT_EQ(App::Player()->properties->LifetimeApplesEarnedFromExtraWords, 2);
}

TEST_F(ExtraWordTest, AGoldenTicketAddsItsPoints) {
  GoldenHooks::Get().ticketPoints.answer = [] { return 1.5f; };
  Play("ALE|LEAK", "ELK|LEA|KEA");
  Submit("LEA ELK KEA");
  // Called directly instead of through Solve, so no apple for a streak is mixed in: three words at
  // 1.5 make 4.5, and rounding gives 4.
  MainController::instance()->onLevelComplete();
  EXPECT_EQ(Apples(), 4);  // 4.5, to the even neighbour
}

TEST_F(ExtraWordTest, LeavingALevelPaysNothing) {
  Play("ALE|LEAK", "ELK|LEA");
  Submit("LEA");
  // Skipping leaves the level without completing it, so LEA is dropped unpaid.
  MainController::instance()->SkipToLevel(12);
  Wait(1);
  EXPECT_EQ(Apples(), 0);
  EXPECT_TRUE(Found().empty());
}

TEST_F(ExtraWordTest, AnotherLevelInItsPlaceBeginsWithoutWords) {
  Play("ALE|LEAK", "ELK|LEA");
  Submit("LEA ELK");
  // ELK is in both lists and stays found, while LEA is missing from the new one and falls away.
  // Count and apples follow the shortened list.
  Play("SOL|LOSA", "ELK|OLA");  // as after a change of language
  EXPECT_THAT(Found(), ElementsAre("ELK"));
  EXPECT_EQ(TextIn("Found/Count"), "1");
  EXPECT_EQ(ExtraWord::ApplesFromExtra(), 1);
}

TEST_F(ExtraWordTest, FillsAChestWhereItPaysCoins) {
  FakeGame::Set({.list = false});
  App::Player()->SetCredits(0);
  Play("ALE|LEAK", "ELK|LEA");
  // With 8 of 10 the first word makes 9 and the light stays off; the second makes 10 and turns it
  // on.
  Prefs::extraTarget = 10;
  Prefs::extraProgress = 8;
  SceneObject* const light = Scenes::FindObject("ExtraWords")->Find("Ready");
  Submit("LEA");
  Wait(1);
  EXPECT_FALSE(light->active());
  Submit("ELK");
  Wait(1);
  EXPECT_TRUE(light->active());

  WGWindowManager::Instance()->ShowWindow("WGExtraWordsPopup");
  Wait(1);
  EXPECT_EQ(TextOf("Bar"), "10/10");
  const Decimal reward = App::getGameEcon()->ExtraWordsReward;
  TapOn("Collect");
  // The second tap must bring nothing: the balance began at 0 and has to equal a single reward.
  TapOn("Collect");
  EXPECT_EQ(CurrencyController::GetBalance(), reward);
  EXPECT_EQ(Prefs::extraProgress, 0);
  EXPECT_FALSE(light->active());
  Wait(5);
  // The next chest starts at 0 and needs more words than the last one, by the increment from the
  // economy.
  EXPECT_EQ(TextOf("Bar"), Concat("0/", 10 + App::getGameEcon()->ExtraWordsIncrement));
  EXPECT_FALSE(Shows("Collect"));
}

TEST_F(ExtraWordTest, NewerRulesWantAnAnswerOfThatLengthToBeOpen) {
  FakeGame::Set({.newExtraRules = true});
  WGDefinitionManager::SetHasSeenDefFtux(true);
  Play("ALE|LEAK", "ELK|LAKE|LEAKE");
  Submit("LEAKE");
  EXPECT_EQ(Message(), "There are no 5-letter required words!");
  Wait(5);
  // LEAK is the one answer with four letters. Once it is solved LAKE has no open answer of its
  // length, whereas ELK still counts because ALE is open.
  Submit("LEAK LAKE");
  EXPECT_EQ(Message(), "All 4-letter words already found!");
  Submit("ELK");
  EXPECT_THAT(Found(), ElementsAre("ELK"));
}

TEST_F(ExtraWordTest, RemindsOfDefinitionsNowAndThen) {
  Play("ALE|LEAK");
  struct Case {
    int level, last;
    bool told;
  };
  // The reminder needs 20 levels since the last one (25 - 5 is enough, 24 - 5 is not) and stops at
  // level 200, however long ago the last one was.
  for (const Case& c :
       {Case{25, 5, true}, Case{24, 5, false}, Case{199, 5, true}, Case{200, 5, false}}) {
    App::Player()->SetLevel(c.level);
    Prefs::SetInt("LastExtraWordDisplay", c.last);
    ExtraWord::instance()->CheckRequiredExtraWord("ALE");
    EXPECT_EQ(!Message().empty(), c.told) << c.level;
    // The stored level moves on only when the player was told, otherwise the distance would never
    // grow.
    EXPECT_EQ(Prefs::GetInt("LastExtraWordDisplay"), c.told ? c.level : c.last);
    Wait(5);
  }
}

TEST_F(ExtraWordTest, ListsWhatWasFoundAndComesBackFromItsExplanation) {
  Play("ALE|LEAK", "ELK|LEA|KEA");
  Submit("LEA ELK");
  Wait(1);
  Tap(Scenes::FindObject("ExtraWords")->worldPosition());
  Wait(1);
  // LEA was found first, so the list does not show the order of finding.
  EXPECT_EQ(TextOf("Words"), "ELK, LEA");
  EXPECT_TRUE(ExtraWord::HasViewedWordList());
  TapOn("Info");
  Wait(1);
  EXPECT_EQ(Window()->name(), "WGExtraWordsInfoPopup");
  TapOn("Ok");
  Wait(1);
  EXPECT_EQ(Window()->name(), "WGExtraWordsFoundPopup");
  TapOn("Close");
  Wait(1);
  EXPECT_FALSE(Window());
}

TEST_F(ExtraWordTest, NobodyIsToldWhatTheyBringWhereTheyBringNothing) {
  for (const bool lettersPay : {false, true}) {
    Play("ALE|LEAK", "ELK|LEA");
    // Neither lambda captures anything, so both convert to the same plain function pointer; with a
    // capture the two branches would have no common type.
    RewardHooks::Get().lettersPay.answer = lettersPay ? [] { return true; } : [] { return false; };
    // Apples add up over both rounds, so each round measures its own gain.
    const int before = Apples();
    Submit("LEA");
    Wait(1);
    Tap(Scenes::FindObject("ExtraWords")->worldPosition());
    Wait(1);
    EXPECT_EQ(TextOf("Words"), "LEA");
    EXPECT_EQ(Window()->FindBelow("Info")->activeInTree(), !lettersPay);
    WGWindowManager::Instance()->CloseAllWindows();
    Solve();
    EXPECT_EQ(Apples() - before, lettersPay ? 1 : 2);  // one is for the streak
  }
}
