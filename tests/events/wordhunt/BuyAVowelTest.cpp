/*
 * Buys vowels in the middle of a level and checks the price, the letters on the board and the
 * coins. Open starts the event and finds a word, which brings up the window with its five buttons;
 * the tests then pick a vowel that is still hidden. The first purchase is free and later ones cost
 * by the vowel, so tests about paying first use up the free one. The last test does the same
 * across restarts.
 */
#include "app/econ/CurrencyController.h"
#include "engine/ui/Canvas.h"
#include "events/wordhunt/BuyAVowelEventHandler.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/Cell.h"
#include "words/levels/GameLevel.h"

class BuyAVowelTest : public GoalTest {
 protected:
  // Up to the five buttons.
  void Open(GameId game) {
    if (App::Game() != game) Choose(game);
    Begin(40);
    Do(R"(event BuyAVowel {"economy": {"coins": 100}})");
    Play();
    Find(1);
    Wait(1);
    ASSERT_TRUE(Shows("WGBuyAVowelEventPopup"));
  }
  // Counts the cells still hidden that hold this vowel, so zero means there is nothing left to
  // buy.
  static int Hidden(char vowel) {
    int count = 0;
    for (const LineWord* const line : board().lines)
      for (const Cell* const cell : line->HiddenCells()) count += cell->letter[0] == vowel;
    return count;
  }
  // Letters on their way to the board are drawn above the window from which they come.
  static bool FliesInSight() {
    const int window = GameMaskOverlay::Instance()->overlayCanvas->order();
    for (const Canvas* const letter : board().object()->GetAllBelow<Canvas>())
      if (letter->order() > window) return true;
    return false;
  }
  // Takes the first in the order of the string that has a hidden cell. At least one vowel must
  // still be hidden, or there is nothing to return.
  static char HiddenVowel() { return *std::ranges::find_if("AEIOU", Hidden); }
  // The price is 100 for each time the vowel stands in the level's word: 200 if it is there twice.
  static int CostOf(char vowel) { return 100 * std::ranges::count(board().gameLevel->word, vowel); }
  // Adds the difference, which may be negative: from 50 coins to 7 it adds -43.
  static void SetCoins(int coins) { App::Player()->AddCredits(Decimal(coins) - Coins(), "Test"); }
};

TEST_F(BuyAVowelTest, TheFirstIsFreeAndTheWindowComesOnceALevel) {
  for (const GameId game : {GameId::Lexomire, GameId::Pocketril}) {
    Open(game);
    const char vowel = HiddenVowel();
    const Decimal before = Coins();
    EXPECT_EQ(Text(Format("Vowels/{}/Price/Label", vowel)), "FREE");
    Tap(Format("Vowels/{}/Tile", vowel));
    // Must be asked right after the tap, while the letters are still in the air. The cells count
    // as open already.
    EXPECT_TRUE(FliesInSight());
    EXPECT_EQ(Hidden(vowel), 0);
    EXPECT_GE(Coins(), before);
    EXPECT_FALSE(Sees(Format("Vowels/{}/Price", vowel)));
    EXPECT_EQ(BuyAVowelEventHandler::Instance->GetVowelPrice(), 100);

    Do("key Back");
    Wait(1);
    Do("solve 1");
    Wait(1);
    EXPECT_FALSE(Shows("WGBuyAVowelEventPopup"));
    Finish();
    EXPECT_THAT(Do("tracked"), testing::HasSubstr(R"("Buy a Vowel Used":true)"));
  }
}

TEST_F(BuyAVowelTest, WhoCannotPayGoesToTheStoreAndComesBack) {
  Open(GameId::Lexomire);
  // Uses up the free vowel, so the next one has to be paid for.
  BuyAVowelEventHandler::TrackBuyVowelOnLevel("1-1");
  const char vowel = HiddenVowel();
  const std::string tile = Format("Vowels/{}/Tile", vowel);
  SetCoins(CostOf(vowel) - 1);
  Tap(tile);
  Wait(2);
  EXPECT_TRUE(Shows("WGStoreProxy"));
  EXPECT_GT(Hidden(vowel), 0);

  // Seven more than the price, so exactly 7 left over shows that the full price was taken, and
  // once.
  SetCoins(CostOf(vowel) + 7);
  Tap("CloseStore");
  Tap("WGFreeHintPopup/Close");
  Tap(tile);
  Frame();
  ComeBack();
  EXPECT_EQ(Coins(), 7);
  Play();
  EXPECT_EQ(Hidden(vowel), 0);
}

using BuyAVowelPlayedTest = PlayedEventTest;

TEST_F(BuyAVowelPlayedTest, TheSecondVowelCostsWhatItSaysAlsoAfterAKill) {
  // A vowel already bought has no price, so this finds the first that is still for sale.
  const auto offered = [&] {
    for (const std::string vowel : {"A", "E", "I", "O", "U"})
      if (!game->Text("Vowels/" + vowel + "/Price").empty()) return "Vowels/" + vowel;
    return std::string("no vowel");
  };
  Meet("BuyAVowel", 40);
  PlayUntil("Vowels");
  EXPECT_EQ(Trim(game->Text(offered() + "/Price")), "FREE");
  Run({"wait 1", "tap " + offered() + "/Tile", "wait 1"});

  Start();
  PlayUntil("Vowels");  // in the next level
  Run({"wait 1", "key Back", "wait 1", "tap Menu", "wait 1", R"(tap "EVENTS 1")", "until Rows",
       "wait 1", "tap Rows/BuyAVowel/View", "until Vowels", "wait 1"});
  const std::string vowel = offered();
  // The price has to be read before the tap, since it vanishes with the purchase.
  const int before = Coins(), price = game->Number(vowel + "/Price");
  EXPECT_GE(price, 250);
  Run({"tap " + vowel + "/Tile"});
  EXPECT_EQ(game->Text(vowel + "/Price"), "");
  Start();
  EXPECT_EQ(Coins(), before - price);
}
