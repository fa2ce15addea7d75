/*
 * Buys dice by taps in the small dice store and in the starter pack's popup. The global event
 * plays the part of the running board game: the hooks answer from it, the reward kind "dice_rolls"
 * adds to it, and the feature is on while it runs. The fixture resets it, sets the hooks and then
 * starts the game, so a test can end the event or read its dice directly.
 */
#include "app/Features.h"
#include "app/Rewards.h"
#include "app/support/DateTimeCheat.h"
#include "economy/counters/CounterHooks.h"
#include "economy/store/dice/DiceHooks.h"
#include "tests/economy/store/ShopperTest.h"
#include "tests/words/Kept.h"
#include "words/flow/FlowHooks.h"

using testing::HasSubstr;

namespace {

struct BoardEvent final : StarterDiceOffer {
  PurchaseModel GetStarterDicePack() const override {
    return *PurchaseModel::Of("id_starter_dice_pack");
  }
  TimeSpan GetStarterPackTimeLeft() const override { return offerEnds - DateTimeCheat::Now(); }
  void MarkStarterPackPurchased() override { ++marked; }

  bool runs = true;
  int dice = 0, marked = 0;
  DateTime offerEnds;
} event;

const Rewards::Kind dice(Games{GameId::Savorleaf}, "dice_rolls",
                         [](const Decimal& amount, const Rewards::Reason&) {
                           event.dice += amount.ToInt();
                         },
                         {});

// Gives 0 while the event runs and -1 once it is over, which is how a test ends the sale under an
// open window.
const Feature diceRolls(Games{GameId::Savorleaf}, "diceRolls", [] { return event.runs ? 0 : -1; });

class DicePacksTest : public ShopperTest {
 protected:
  DicePacksTest() : ShopperTest(GameId::Savorleaf) {
    event = {};
    CounterHooks::Get().diceRolls.answer = [] { return event.dice; };
    DiceHooks::Get().starterOffer.answer = []() -> StarterDiceOffer* { return &event; };
    Begin();
    // Has to follow Begin(), which sets the clock; an end reckoned earlier would be measured from
    // another time.
    event.offerEnds = DateTimeCheat::Now() + TimeSpan::FromMinutes(15);
  }
  static void Open(std::string_view window) {
    MetaGame().ShowWindow(window);
    Wait(0.6);
  }

  // Members are initialised before the constructor's body runs, so these see the hooks before the
  // answers above are put in.
  const Kept<FlowHooks> flow_{FlowHooks::Get()};
  const Kept<CounterHooks> counters_{CounterHooks::Get()};
  const Kept<DiceHooks> hooks_{DiceHooks::Get()};
};

TEST_F(DicePacksTest, TheSmallStoreStaysAfterAFailureAndLeavesAfterDice) {
  Open("WGStore_DicePacksPopup");
  Buy("PackItem_20", "decline");
  Wait(0.5);
  EXPECT_THAT(Text("WGMessagePopup"), HasSubstr("PURCHASE FAILED"));
  Tap("First");
  Wait(0.5);
  Buy("PackItem_20");
  // The first 20 dice are in and these 7 are not yet. The window must not leave before they have
  // come, which makes 27.
  Buy("PackItem_7");  // while the first dice fly
  EXPECT_EQ(event.dice, 20);
  Do("gone WGStore_DicePacksPopup");
  EXPECT_EQ(event.dice, 27);
}

TEST_F(DicePacksTest, NothingIsSoldOnceTheEventIsOver) {
  Open("WGStore_DicePacksPopup");
  event.runs = false;
  Buy("PackItem_20");
  Do("gone WGStore_DicePacksPopup");
  EXPECT_EQ(player().num_purchase, 0);
}

TEST_F(DicePacksTest, TheStarterPackWaitsForTheNetworkAndGivesDiceAndCoins) {
  const int before = Coins();
  Open("WGStarterDicePackPopup");
  // The time reads 14:59 because opening the window has used part of the 15 minutes; 15 dice and
  // 120 coins follow.
  EXPECT_THAT(Text("WGStarterDicePackPopup"), HasSubstr("LIMITED TIME: 14:59 15 120"));
  Do("offline on");
  Buy("Buy");
  Do("offline off");
  Tap("First");
  Wait(1);
  Buy("Buy", "decline");
  EXPECT_THAT(Text("WGMessagePopup"), HasSubstr("PURCHASE FAILED"));
  Tap("First");
  Wait(1);
  Buy("Buy");
  Do("gone WGStarterDicePackPopup");
  // Of three attempts, offline, declined and paid, just the last may give goods and mark the pack
  // as purchased.
  EXPECT_EQ(std::tuple(event.dice, event.marked, Coins()), std::tuple(15, 1, before + 120));
}

TEST_F(DicePacksTest, TheStarterPackIsNotOfferedAgainWhileItsPaymentIsOnItsWay) {
  Open("WGStarterDicePackPopup");
  Buy("Buy", "pending");
  EXPECT_THAT(Text("WGMessagePopup"), HasSubstr("ALMOST YOURS"));
  Tap("First");
  Wait(1);
  EXPECT_FALSE(Sees("WGStarterDicePackPopup"));
}

TEST_F(DicePacksTest, TheStarterPackLeavesWithItsTime) {
  Open("WGStarterDicePackPopup");
  Do("clock +15m");
  Wait(1);
  EXPECT_FALSE(Sees("WGStarterDicePackPopup"));
}

}  // namespace
