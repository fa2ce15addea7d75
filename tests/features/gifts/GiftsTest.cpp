// Drawing gifts, giving them, and the box that shows them. Pets and the board event are stand-ins.

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "economy/counters/CounterHooks.h"
#include "engine/scene/Scenes.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/GiftRewardUI.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedTest.h"

#include <set>

using enum GiftRewardType;
using enum GiftRewardSource;

namespace {

// Only the cat is unlocked; each needs three cards.
struct SomePets : GiftHooks::Pets {
  // Handed out round robin. With three draws and three cards to a gift, the next gift starts at
  // the first name again, which keeps the expected texts equal from gift to gift.
  std::vector<std::string> draws = {"Cat"};  // in turn
  float bonus = 0;
  bool grown = false;
  mutable size_t drawn = 0;
  mutable std::map<std::string, int, std::less<>> cards;
  // Names are appended without a separator, so a pet announced twice would read "DogDog" and fail
  // the comparison with "Dog".
  mutable std::string popups;

  std::string GetRandomPet() const override { return draws[drawn++ % draws.size()]; }
  bool WantCards() const override { return !grown; }
  PetCardInfo Card(std::string_view pet) const override {
    return {.prettyName = std::string(pet),
            .cardIcon = "ui/rewards/chest",
            .unlocked = pet == "Cat",
            .level = 2,
            .cards = cards[std::string(pet)],
            .cardsRequired = 3};
  }
  void RewardPetCards(int amount, std::string_view pet) const override {
    cards[std::string(pet)] += amount;
  }
  float BonusCoins() const override { return bonus; }
  std::string GetAnyUnlockablePet() const override { return {}; }
  void ShowPetUnlockedPopup(std::string_view pet) const override { popups += pet; }
  bool IsAnyPetHungry() const override { return false; }
  void ShowFeedYourPetsPopup() const override { popups += "hungry"; }
};
// One object for the whole program, because the hook hands out its address. The fixture's
// constructor resets it, or cards and the draw position would leak from one test into the next.
SomePets pets;

class GiftsTest : public GameTest {
 protected:
  GiftsTest() {
    pets = {};
    GiftHooks::Get().pets.answer = []() -> const GiftHooks::Pets* { return &pets; };
  }
  ~GiftsTest() override {
    // The hooks are global and outlive the fixture, so both are cleared here, including the one
    // that only a single test sets.
    GiftHooks::Get().pets.answer = nullptr;
    GiftHooks::Get().boardEventRuns.answer = nullptr;
  }

  // The hook still answers, but with null, as in a game that has no pets. The return type is
  // written out because a bare nullptr would give the lambda another type.
  static void WithoutPets() {
    GiftHooks::Get().pets.answer = []() -> const GiftHooks::Pets* { return nullptr; };
  }
  // Writes a gift as text such as "7 coins, 2 Cat". The names are indexed by the number of the
  // reward type, so their order must follow the enum; the empty one belongs to pet cards, where
  // the pet's name takes its place.
  static std::string Told(const Gift& gift) {
    const char* const names[] = {"coins", "food", "pet coins", "", "dice", "golden"};
    std::string text;
    for (const GiftReward& one : gift)
      text += Concat(text.empty() ? "" : ", ", one.Amount, " ", names[int(one.Type)],
                     one.SubType_PetCard);
    return text;
  }
  static WGGiftRewardPopup& Popup() { return *MetaGame().ShowPanelryMonolith<WGGiftRewardPopup>(); }
  void UntilClosed() {
    ASSERT_TRUE(Until([] { return !Sees("WGGiftRewardPopup"); }));
  }

  const LXQGiftRewardManager& gifts_ = LXQGiftRewardManager::Instance();
};

TEST_F(GiftsTest, RicherPlayersDrawFewerCoins) {
  struct Case {
    GiftRewardSource source;
    int balance;
    std::set<int> amounts;
  };
  // Shows in the chapter's amounts: 3, 5 and 7 times 1.5 are 4.5, 7.5 and 10.5, which are rounded
  // down to 4, 7 and 10.
  App::getGameEcon()->ChapterClearedRewardMulitplier = 1.5f;
  for (const Case& c : {
           Case{DailyBonusRegular, 29, {100, 110, 120}},
           Case{DailyBonusRegular, 30, {70, 80, 90}},
           Case{DailyBonusPickAnother, 1000, {10, 15}},
           Case{DailyChallenge_MonthlyReward, 1000, {10, 15, 20}},
           Case{ChapterReward, 500, {4, 7, 10}},
           Case{Tournaments, 0, {0}},
       }) {
    App::Player()->SetCredits(c.balance);
    std::set<int> drawn;
    // The whole set is compared, so an amount that never comes fails like one that shouldn't. Were
    // three amounts equally likely, sixty draws would miss one less than once in a billion runs.
    for (int i = 0; i < 60; ++i) drawn.insert(gifts_.GetCoinReward(c.source).ToInt());
    EXPECT_EQ(drawn, c.amounts) << NameOf(c.source) << " " << c.balance;
  }
}

TEST_F(GiftsTest, AGiftHoldsWhatTheGameHasNowAndIsNeverEmpty) {
  GameEcon& econ = *App::getGameEcon();
  // Each entry is rolled on its own, so chances of 100 all come and 0 never does. The three card
  // entries draw Cat, Dog, Cat and are merged by pet into 2 Cat and 1 Dog, at the place of the
  // first.
  econ.GiftRewardTypeChances()[LetterBank] = {
      {COINS, 100},     {COLLECTABLE_CARD, 100}, {PET_FOOD, 0},           {COLLECTABLE_CARD, 100},
      {PET_COINS, 100}, {DICE_ROLL, 100},        {COLLECTABLE_CARD, 100},
  };
  econ.GiftRewardCoinAmountChances()[LetterBank] = {{7, 1}, {8, 0}};
  econ.GiftRewardFoodAmountChances()[LetterBank] = {{1, 1}};
  econ.GiftRewardDiceRollAmountChances()[LetterBank] = {{4, 1}};
  pets.draws = {"Cat", "Dog", "Cat"};
  pets.bonus = 0.9f;
  GiftHooks::Get().boardEventRuns.answer = [] { return false; };
  // A bonus of 0.9 makes no whole pet coin and no board event runs, so neither pet coins nor dice
  // are in the gift. Below, 12.5 is cut to 12.
  EXPECT_EQ(Told(gifts_.GetRewards(LetterBank)), "7 coins, 2 Cat, 1 Dog");
  pets.bonus = 12.5f;
  GiftHooks::Get().boardEventRuns.answer = [] { return true; };
  EXPECT_EQ(Told(gifts_.GetRewards(LetterBank)), "7 coins, 2 Cat, 1 Dog, 12 pet coins, 4 dice");
  EXPECT_EQ(Told(gifts_.GetRewards(DailyBonusFTUX)), "50 coins");
  EXPECT_EQ(Told(gifts_.MakeRewards(COLLECTABLE_CARD, 3)), "2 Cat, 1 Dog");
  pets.grown = true;
  // Once no more cards are wanted, each card entry pays coins instead: four times 7 makes 28.
  EXPECT_EQ(Told(gifts_.GetRewards(LetterBank)), "28 coins, 12 pet coins, 4 dice");

  WithoutPets();
  // Without pets the card entries are dropped, not turned into coins, so only the 7 of the coin
  // entry remain.
  EXPECT_EQ(Told(gifts_.GetRewards(LetterBank)), "7 coins, 4 dice");
  EXPECT_EQ(Told(gifts_.MakeRewards(PET_FOOD, 3)), "");
  EXPECT_EQ(Told(gifts_.MakeRewards(COLLECTABLE_CARD, 3)), "");
  EXPECT_TRUE(Logged("game does not support Pets!"));
  EXPECT_EQ(Told(gifts_.GetRewards(DailyChallenge)), "50 coins");
  // No table of types exists for this source, so the gift falls back to 50 coins instead of being
  // empty.
  EXPECT_EQ(Told(gifts_.GetRewards(Tournaments)), "50 coins");
  EXPECT_TRUE(Logged("Gift Reward Type Chances doesn't contain Tournaments."));
}

TEST_F(GiftsTest, AClosedBoxStaysTheSameUntilItsGiftIsGivenAlsoByTheNotice) {
  // Changes the tables so that a fresh draw would give this many coins, then asks for the next
  // gift. An answer with the earlier number proves that the gift was kept and not drawn again. The
  // economy is fetched on each call, not held across Kill().
  const auto nextOnceItWouldHold = [this](int coins) {
    GameEcon& econ = *App::getGameEcon();
    econ.GiftRewardTypeChances()[LetterBank] = {{COINS, 100}};
    econ.GiftRewardCoinAmountChances()[LetterBank] = {{coins, 1}};
    return Told(gifts_.NextRewards(LetterBank));
  };
  EXPECT_EQ(nextOnceItWouldHold(7), "7 coins");
  WonPrize prize{.id = "week"};
  gifts_.AddNextRewards(prize, LetterBank);
  Winnings::Keep(prize);
  Kill();
  EXPECT_EQ(nextOnceItWouldHold(8), "7 coins");
  // Giving the kept prize uses up the closed box just as CollectRewards() does below, so the next
  // box is drawn anew and shows the 8 coins.
  EXPECT_TRUE(Winnings::Give("week"));
  EXPECT_EQ(nextOnceItWouldHold(8), "8 coins");
  gifts_.CollectRewards(gifts_.NextRewards(LetterBank), LetterBank);
  EXPECT_EQ(nextOnceItWouldHold(9), "9 coins");
}

TEST_F(GiftsTest, ABoxPaysWhenItIsOpenedTogetherWithTheCallersMark) {
  WithoutPets();
  Start();
  const Decimal before = Coins();
  const auto offer = [] {
    // The caller's mark runs with the payment, so after a restart either both are there or neither
    // is. Counting up instead of setting a flag would reveal a second call.
    Popup().Setup(DailyBonusFTUX, [] { Prefs::SetInt("taken", Prefs::GetInt("taken") + 1); });
    Wait(1);
    EXPECT_EQ(Text("GiftBox"), "TAP TO OPEN (1)");
  };
  offer();
  Restart();
  EXPECT_EQ(Coins(), before);
  EXPECT_EQ(Prefs::GetInt("taken"), 0);

  offer();
  // Back opens the box here, as nothing taps it. The second press must not pay again: 50 coins and
  // one mark in total.
  Do("key Back");
  Do("key Back");
  Restart();
  EXPECT_EQ(Coins(), before + 50);
  EXPECT_EQ(Prefs::GetInt("taken"), 1);
}

TEST_F(GiftsTest, FourRewardsTurnOverTogetherAtATap) {
  Start();
  App::Player()->SetCredits(500);
  App::Player()->SetPetsFood(0);
  const int apples = App::Player()->stars();
  const Gift gift = {{COINS, 100},  {COLLECTABLE_CARD, 1, "Cat"}, {GOLDEN_CURRENCY, 5},
                     {PET_FOOD, 2}, {COLLECTABLE_CARD, 3, "Dog"}, {PET_COINS, 20}};
  // Pays at once; the popup given the same gift afterwards only shows it. That is why the balance
  // ends at 500 + 100 + 20 = 620 and not higher.
  gifts_.CollectRewards(gift, Tournaments);
  EXPECT_EQ(App::Player()->stars(), apples + 5);
  Popup().Setup(gift, Tournaments);
  Wait(1);
  Tap("GiftBox");
  // The coins are already paid, but the counter starts from the old balance and rises to 600 as
  // the coin card turns over.
  EXPECT_EQ(Text("CoinCounter"), "500");
  Wait(0.5);
  Do("key Back");  // too soon
  Wait(6);
  // The golden currency gets no card, which leaves five rewards: four on this page and the pet
  // coins on the next.
  EXPECT_EQ(Text("Rewards/Cards"), "100 Coins Cat Card 1/3 2 2 Pet food Dog Card 3/3");
  EXPECT_THAT(Text("Rewards"), testing::HasSubstr("TAP TO OPEN (1) 600"));
  EXPECT_TRUE(Sees("Arrow"));
  Tap("Rewards");
  Wait(0.4);
  EXPECT_EQ(Text("Rewards"), "20 Pet bonus 600");
  EXPECT_EQ(pets.popups, "");
  UntilClosed();
  // The Dog reaches 3 of 3 cards and is announced only after the box has closed. The Cat is
  // unlocked already and isn't announced.
  EXPECT_EQ(pets.popups, "Dog");
  EXPECT_EQ(Coins(), 620);
  EXPECT_EQ(App::Player()->food(), 2);
}

TEST_F(GiftsTest, TwoGiftsAtOnceComeOneAfterTheOtherAlsoWhenOneHasNothingToShow) {
  Start();
  const Decimal before = Coins();
  std::string closed;
  Popup().Setup({{GOLDEN_CURRENCY, 5}}, Tournaments);
  Popup().WhenClosed([&] { closed += "a"; });
  Popup().Setup(DailyBonusFTUX);
  Popup().WhenClosed([&] { closed += "b"; });
  Wait(1);
  Tap("GiftBox");
  // The first gift has no card to show, yet its box still takes a tap of its own; the 50 coins
  // come with the second.
  EXPECT_EQ(Coins(), before);
  Tap("GiftBox");
  UntilClosed();
  Wait(1);
  EXPECT_EQ(Coins(), before + 50);
  EXPECT_EQ(closed, "ab");
}

TEST_F(GiftsTest, APetIsAnnouncedOnceThoughTwoGiftsWerePaidBeforeTheFirstIsOpened) {
  Start();
  const Gift gift = {{COLLECTABLE_CARD, 1, "Dog"}};
  // One card and two gifts of one make 3 of 3 before any box is opened, so both boxes find the pet
  // complete and only one may announce it.
  pets.cards["Dog"] = 1;
  for (int i = 0; i < 2; ++i) gifts_.CollectRewards(gift, Tournaments);
  for (int i = 0; i < 2; ++i) {
    Popup().Setup(gift, Tournaments);
    Wait(1);
    Tap("GiftBox");
    UntilClosed();
    Wait(1);
  }
  EXPECT_EQ(pets.popups, "Dog");
}

using PlayedGiftsTest = PlayedTest;

TEST_F(PlayedGiftsTest, TheGiftOfAChapterIsPaidOnceWhenTheGameIsKilledOverIt) {
  Start();
  Do({R"(player {"level": 4, "credits": 600})", "until Play", "tap Play", "wait 2", "solve",
      "until Collect", "tap Collect", "until GiftBox", "wait 1"});
  // Read before the box is tapped: the chapter's gift is already in the credits at this point, so
  // a kill can't lose it, and the second start must find the same state.
  const std::string paid = game->Do("player");
  Do({"tap GiftBox", "wait 0.5"});
  EXPECT_THAT(game->Number("CoinsReward"), testing::AnyOf(3, 5, 7));
  EXPECT_THAT(paid, testing::HasSubstr(Concat("\"credits\":", 600 + game->Number("CoinsReward"))));
  Start();
  Do({"until Play"});
  EXPECT_EQ(game->Do("player"), paid);
}

}  // namespace
