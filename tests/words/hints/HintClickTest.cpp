// Regular hints: what they cost, reveal and count.

#include "app/econ/GameEcon.h"
#include "app/player/Prefs.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "tests/words/hints/HintTest.h"
#include "words/hints/HintHooks.h"
#include "words/hints/HintPrice.h"

namespace {

// Read whenever a price is worked out. The step is registered for the whole program, so the value
// must be 0 outside these tests to leave other prices alone.
int petDiscount = 0;
const Step pets(kAllGames, HintHooks::Get().discounts, 10,
                [](HintPrice& price) { price.Lower(petDiscount, "Pet Ability: Rex Discount"); });

}  // namespace

class HintClickTest : public HintTest {
 protected:
  // Runs after a failed check as well, so no discount reaches the next test.
  ~HintClickTest() override { petDiscount = 0; }
};

TEST_F(HintClickTest, WhatTheButtonShowsIsCharged) {
  struct Case {
    bool challenging;
    int discount, price;
  };
  // A challenging level takes 10 off and the pet's discount comes on top: 120 - 10 - 30 = 80. A
  // discount of 500 stops at 0 and does not turn into a gain.
  for (const Case& c :
       {Case{false, 0, 120}, Case{true, 0, 110}, Case{true, 30, 80}, Case{false, 500, 0}}) {
    petDiscount = c.discount;
    const auto level = LevelOf("CAT|DOGS");
    level->isChallengingLevel = c.challenging;
    MakeBoard(GameId::Keelspar);
    Resources::Make("words/hints/Features", scene_);
    MakeButton("words/hints/Hint", {-430, -200});
    Wait(0.5);  // a finger that taps on there would buy nothing
    Load(level);
    // The player gets exactly the price, so ending at 0 coins proves that the amount shown is the
    // amount charged.
    App::Player()->SetCredits(c.price);
    EXPECT_EQ(Price(hint()), ToText(c.price));
    TapOn(hint());
    EXPECT_EQ(LettersShown(), 1) << c.price;
    EXPECT_EQ(coins(), 0);
  }
}

TEST_F(HintClickTest, NoDiscountsDuringTheDailyChallenge) {
  petDiscount = 30;
  EXPECT_EQ(HintPrice::Of(HintKind::Picker).price.amount, 210);
  // The discount of 30 is still set, but the picker costs its full 240 again instead of 210.
  PlayerHooks::Get().playingDailyChallenge.answer = [] { return true; };
  EXPECT_EQ(HintPrice::Of(HintKind::Picker).price.amount, 240);
  // The hook outlives this test, so the answer has to be taken back.
  PlayerHooks::Get().playingDailyChallenge.answer = nullptr;
}

TEST_F(HintClickTest, WithTooFewCoinsNothingHappensButAnOffer) {
  Play("CAT|DOGS");
  // One coin short of the price of 120.
  App::Player()->SetCredits(119);
  TapOn(hint());
  EXPECT_TRUE(Logged("WGStoreProxy")) << "the store has no window manager here";
  EXPECT_EQ(PurchasePoint::current, TrackerPurchasePoints::Game_Hint_OOC);
  EXPECT_EQ(LettersShown(), 0);
  EXPECT_EQ(coins(), 119);
  EXPECT_FALSE(Prefs::HasUsedHint());
}

TEST_F(HintClickTest, GoesToTheShortestOpenWordAndMayCompleteIt) {
  Play("*CAT|DOGS|HORSE");
  std::string told;
  board().addOnHintedUsedAction(&board(), [&](const std::string& word, int cell, bool free, bool) {
    told += Concat(word, cell, free ? " free " : " ");
  });
  // Both callbacks write into one string, so the order of events is checked too: the last letter
  // of CAT is told before the word counts as found.
  board().addOnWordFoundAction(&board(), [&](const std::string& word) { told += word + "! "; });
  App::Player()->SetCredits(480);
  // The second tap comes while the first letter is still on its way and must not buy another: four
  // hints for 480 coins, not eight.
  for (int i = 0; i < 4; ++i) TapOn(hint()), TapOn(hint()), Wait(0.6);  // by double taps
  EXPECT_EQ(told, "CAT0 CAT1 CAT2 CAT! DOGS0 ");
  // The 480 coins are spent, and what is left is the bonus for completing CAT.
  EXPECT_EQ(coins(), App::getGameEcon()->wordCoinBonus.ToInt());
  EXPECT_EQ(App::Player()->properties->LifetimeHints, 4);
  EXPECT_EQ(App::Player()->properties->HintsUsedOnCurrentChapter, 4);
}

TEST_F(HintClickTest, WhenAllIsFoundNothingIsCharged) {
  Play("CAT");
  board().CheckAnswer("CAT");
  // With no cell left to reveal, the tap must change neither the coins nor the statistics.
  TapOn(hint());
  EXPECT_EQ(coins(), 500);
  EXPECT_FALSE(Prefs::HasUsedHint());
  EXPECT_EQ(App::Player()->properties->LifetimeHints, 0);
}

TEST_F(HintClickTest, TheLetterFliesFromTheButtonToItsCell) {
  Play("CAT|DOGS");
  TapOn(hint());
  const Cell& cell = *board().lines[0]->cells[0];
  Frame();
  // One frame after the tap the letter is still far below its cell, near the button.
  EXPECT_LT(cell.getLetter()->worldPosition().y, cell.object()->worldPosition().y - 100);
  Wait(0.6);
  // The position is relative to the cell, so zero means that the letter has arrived.
  EXPECT_EQ(cell.getLetter()->position(), Vec2());
}

TEST_F(HintClickTest, ARewardedHintPrefersTheWordWithMostLettersFound) {
  Play("CATS|HORSES");
  board().lines[0]->ShowHint();
  board().lines[1]->ShowHint();
  board().lines[1]->ShowHint();
  // HORSES has two letters and CATS one, so the reward goes to HORSES, though a bought hint would
  // choose the shorter word. It costs nothing.
  board().HintReward();
  EXPECT_EQ(Progress(), "1000 111000");
  EXPECT_EQ(coins(), 500);
}
