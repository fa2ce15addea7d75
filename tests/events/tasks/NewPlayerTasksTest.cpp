/*
 * Checks the hint on the level screen that names what the next unlock is and which level brings
 * it. Four features are registered whose unlock levels are read from static ints, so a test opens
 * one by assigning a number. HintAt enters a level and returns the hint's text, or an empty string
 * when none is on screen, so one comparison covers wording and absence alike.
 */
#include "app/Features.h"
#include "common/Localization.h"
#include "tests/words/completion/CompletionTest.h"
#include "words/hints/HintHooks.h"
#include "words/levels/PlayingLevel.h"

// Others than events and hints are no part of these tests, and open when a test says so.
static int dailyBonusAt, clubsAt, alphabetAt, categoriesAt;
// Each lambda reads its int when called, so a new value counts from the next level entered. The
// order fields settle which of two features opening at the same level is named.
static const Feature features[] = {
    {kAllGames,
     "dailyBonus",
     [] { return dailyBonusAt; },
     {.order = 10, .name = LocalizedText("daily_bonus", "Daily Bonus")}},
    {kAllGames,
     "clubs",
     [] { return clubsAt; },
     {.order = 50, .name = LocalizedText("leagues", "Leagues")}},
    {kAllGames,
     "alphabet",
     [] { return alphabetAt; },
     {.order = 60, .name = LocalizedText("alphabet_entry", "Alphabet")}},
    {kAllGames,
     "categories",
     [] { return categoriesAt; },
     {.order = 70, .name = LocalizedText("categories", "Categories")}}};

class NewPlayerTasksTest : public CompletionTest {
 protected:
  // The ints are static and outlive a test, so each test starts by shutting all four with -1.
  NewPlayerTasksTest() { dailyBonusAt = clubsAt = alphabetAt = categoriesAt = -1; }
  std::string HintAt(int level) {
    Enter(level);
    return Sees("NextUnlock") ? Text("NextUnlock") : "";
  }
};

TEST_F(NewPlayerTasksTest, NamesTheNextUnlockUntilThereIsNone) {
  StartServer();
  Start();
  const int picker = MetaGame().PickerHintUnlockLevel();
  EXPECT_EQ(HintAt(2), "");
  EXPECT_THAT(HintAt(3), testing::StartsWith("Complete Level 5 to unlock "));
  // The hint names the level to complete, one below the level at which the thing opens.
  EXPECT_EQ(HintAt(picker - 1), Format("Complete Level {0} to unlock Picker Hint", picker - 1));
  EXPECT_EQ(HintAt(150), "");

  // With this knob at -1 the hint is gone even at level 4, where an unlock still lies ahead.
  Do("knob word_gameplay.nutul -1");
  EXPECT_EQ(HintAt(4), "");
}

TEST_F(NewPlayerTasksTest, MakesRoomForPraiseOnceAWordIsFound) {
  EXPECT_NE(HintAt(3), "");
  Do("solve 1");
  Wait(0.5);
  EXPECT_FALSE(Sees("NextUnlock"));
}

TEST_F(NewPlayerTasksTest, TellsOnlyWhatTheGameHasAndOfEqualsTheFirst) {
  // Clubs open at 6 together with events, and the hint names events alone.
  clubsAt = 6;
  alphabetAt = 100;
  EXPECT_EQ(HintAt(3), "Complete Level 5 to unlock Events");
  // Daily Bonus, with order 10, now wins the tie at level 6.
  dailyBonusAt = 6;
  EXPECT_EQ(HintAt(5), "Complete Level 5 to unlock Daily Bonus");
  EXPECT_EQ(HintAt(60), "Complete Level 99 to unlock Alphabet");
  alphabetAt = -1;
  EXPECT_EQ(HintAt(60), "");
}

TEST_F(NewPlayerTasksTest, PromisesCategoriesOnlyWhereTheMenuHasThem) {
  // Categories are still at -1 here, so level 140 promises nothing until they get a level.
  EXPECT_EQ(HintAt(140), "");
  categoriesAt = 150;
  EXPECT_EQ(HintAt(140), "Complete Level 149 to unlock Categories");
  Localization::instance()->SetCurrentLanguage("es");
  EXPECT_EQ(HintAt(140), "Completa el nivel 149 para desbloquear: Categorías");
}

TEST_F(NewPlayerTasksTest, WhatAPetHasOpenedIsNotPromisedAgain) {
  const Kept<HintHooks> hints{HintHooks::Get()};
  const int picker = MetaGame().PickerHintUnlockLevel();
  EXPECT_THAT(HintAt(picker - 1), testing::HasSubstr("Picker Hint"));
  // The player's level stays the same, so the changed hint can only come from this answer.
  HintHooks::Get().pickerUnlockedByPet.answer = [] { return true; };
  EXPECT_THAT(HintAt(picker - 1), testing::Not(testing::HasSubstr("Picker Hint")));
}
