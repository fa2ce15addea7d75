#include "app/Features.h"
#include "common/Localization.h"
#include "tests/words/completion/CompletionTest.h"
#include "words/hints/HintHooks.h"
#include "words/levels/PlayingLevel.h"

class NewPlayerTasksTest : public CompletionTest {
 protected:
  std::string HintAt(int level) {
    Enter(level);
    return Sees("NextUnlock") ? Text("NextUnlock") : "";
  }

 private:
  const Kept<Features> hooks_{Features::Get()};
};

TEST_F(NewPlayerTasksTest, NamesTheNextUnlockUntilThereIsNone) {
  StartServer();
  Start();
  const int picker = MetaGame().PickerHintUnlockLevel();
  EXPECT_EQ(HintAt(2), "");
  EXPECT_THAT(HintAt(3), testing::StartsWith("Complete Level 5 to unlock "));
  EXPECT_EQ(HintAt(picker - 1), Format("Complete Level {0} to unlock Picker Hint", picker - 1));
  EXPECT_EQ(HintAt(150), "");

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
  Features& has = Features::Get();
  has.clubs.answer = [] { return std::optional(6); };
  has.alphabet.answer = [] { return std::optional(100); };
  EXPECT_EQ(HintAt(3), "Complete Level 5 to unlock Events");
  has.dailyBonus.answer = [] { return std::optional(6); };
  EXPECT_EQ(HintAt(5), "Complete Level 5 to unlock Daily Bonus");
  EXPECT_EQ(HintAt(60), "Complete Level 99 to unlock Alphabet");
  has.alphabet.answer = [] { return std::optional<int>(); };
  EXPECT_EQ(HintAt(60), "");
}

TEST_F(NewPlayerTasksTest, PromisesCategoriesOnlyWhereTheMenuHasThem) {
  EXPECT_EQ(HintAt(140), "");
  Features::Get().categories.answer = [] { return std::optional(150); };
  EXPECT_EQ(HintAt(140), "Complete Level 149 to unlock Categories");
  Localization::instance()->SetCurrentLanguage("es");
  EXPECT_EQ(HintAt(140), "Completa el nivel 149 para desbloquear: Categorías");
  Features::Get().categories.answer = nullptr;
}

TEST_F(NewPlayerTasksTest, WhatAPetHasOpenedIsNotPromisedAgain) {
  const Kept<HintHooks> hints{HintHooks::Get()};
  const int picker = MetaGame().PickerHintUnlockLevel();
  EXPECT_THAT(HintAt(picker - 1), testing::HasSubstr("Picker Hint"));
  HintHooks::Get().pickerUnlockedByPet.answer = [] { return true; };
  EXPECT_THAT(HintAt(picker - 1), testing::Not(testing::HasSubstr("Picker Hint")));
}
