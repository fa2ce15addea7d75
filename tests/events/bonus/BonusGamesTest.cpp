/*
 * Tests the prize wheel and the slot machine, from the way an event hands them out to what they
 * pay. Win opens one through a RewardCollector, and tests compare the change in balance, booked
 * when the spin starts, with what the wheel or reels stop at. Others restart the game or take one
 * prize on two devices, and check that it is paid once; there the prize's lasting name is what
 * ties the two together. The final test goes through the same in a played game.
 */
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/CompanyDevices.h"
#include "common/AmountText.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Label.h"
#include "events/bonus/BonusGameSlotMachinePopup.h"
#include "events/bonus/BonusGameWheelPopup.h"
#include "events/bonus/BonusGameWheelWedge.h"
#include "events/bonus/SlotMachineEconomy.h"
#include "events/bonus/SlotMachineReel.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/streaks/HintManiaEventHandler.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "tests/support/OtherDevice.h"

#include <cmath>
#include <set>

using PrizeWheel = BonusGameWheelPopup;
using Slots = BonusGameSlotMachinePopup;
using testing::ElementsAre;

class BonusGamesTest : public EventsTest {
 protected:
  // As an event hands it out.
  template <class Game>
  Game& Win() {
    const char* const type = std::is_same_v<Game, PrizeWheel> ? "bonus_wheel" : "bonus_spin";
    auto* const collector =
        Resources::Make("events/frame/collector", nullptr)->Get<RewardCollector>();
    // The callback counts in Prefs, so a test can still read after a restart how often the
    // collector reported back.
    EXPECT_TRUE(collector->Collect({.source = "Word Hunt", .things = {{type, 1}}},
                                   [] { Prefs::SetInt("marked", Marked() + 1); }));
    Wait(0.6);
    return *WGWindowManager::Instance()->CurrentWindow()->Get<Game>();
  }
  static int Marked() { return Prefs::GetInt("marked"); }
  static int Golden() { return App::Player()->stars(); }
  // A symbol is on the payline when its height is within 0.01 of 0. If none is, the reel itself is
  // returned, so a comparison fails by name instead of meeting a null pointer.
  static SceneObject* OnPayline(const SlotMachineReel& reel) {
    for (SceneObject* const symbol : reel.reelObjects)
      if (std::abs(symbol->position().y) < 0.01f) return symbol;
    return reel.object();
  }
  static std::string Shown(const Slots& slots) {
    return Concat(OnPayline(*slots.amountReel1)->name(), " ", OnPayline(*slots.amountReel2)->name(),
                  " ", OnPayline(*slots.typeReel)->name());
  }
};

TEST_F(BonusGamesTest, TheWheelStopsAtWhatItHasPaid) {
  Begin();
  // The forced currency has effect on a test device only, so this must come before it is set.
  CompanyDevices::MakeTestDevice();
  for (const auto type : {PrizeWheel::AwardType::Coin, PrizeWheel::AwardType::GoldenCurrency}) {
    PrizeWheel::SetQAHACK_ForceAwardType(type);
    PrizeWheel& wheel = Win<PrizeWheel>();
    int closed = 0;
    wheel.SetOnClose([&] { ++closed; });
    // A multiset, because 100 is on the wheel twice.
    std::multiset<int> amounts;
    for (const auto& prize : wheel.prizeList) amounts.insert(prize.prizeAmount);
    EXPECT_THAT(amounts, ElementsAre(25, 50, 75, 100, 100, 250, 500, 1000));

    // Holds a function, not a sum, so that each call reads the current balance.
    const auto balance = type == PrizeWheel::AwardType::Coin ? Coins : Golden;
    const int before = balance();
    const std::string counter = Text("Coins");
    Do("key Back");  // as a tap on Spin
    // Spins again while the wheel turns. A second payment would make won differ from the amount on
    // the wedge at the top.
    wheel.Spin();
    const int won = balance() - before;
    Do("until Collect");
    EXPECT_EQ(Text("Coins"), counter) << "it would tell where the wheel stops";
    // The wedge that has stopped under the pointer is the one whose label is highest on the
    // screen.
    const auto highest = std::ranges::max(wheel.wedges, {}, [](const auto& wedge) {
      return wedge->label->object()->worldPosition().y;
    });
    EXPECT_EQ(highest->label->text(), AmountText(won));
    EXPECT_EQ(highest, wheel.wedges[wheel.prizeIndex]);
    EXPECT_NEAR(highest->label->object()->worldPosition().x, wheel.pointer->worldPosition().x, 1);

    Tap("Collect");
    Do("gone BonusGameWheelPopup");
    Wait(0.5);
    // Collecting adds nothing, for the spin has already paid; it only lets the counter on the
    // screen catch up.
    EXPECT_EQ(balance(), before + won);
    EXPECT_EQ(Text("Coins"), AmountText(Coins()));
    EXPECT_EQ(closed, 1);
  }
  EXPECT_EQ(Marked(), 2);
}

TEST_F(BonusGamesTest, AKillKeepsThePrizeOfAWheelThatStillTurns) {
  Begin();
  Do(R"(knob word_gameplay.bgw {"c": [40], "gc": [40]})");
  // Both currencies are added up, since the wheel may draw either one; each can pay only 40.
  const int before = Coins() + Golden();
  EXPECT_EQ(Win<PrizeWheel>().prizeList.size(), 8u) << "short lists repeat";
  // The restart follows at once, so the prize must have been saved before the wheel stopped.
  Tap("Spin");
  Restart();
  EXPECT_EQ(Coins() + Golden(), before + 40);
  EXPECT_EQ(Marked(), 1);
}

// So it pays once, though it is opened on two devices, and on one of them again after a kill.
TEST_F(BonusGamesTest, OneThatIsLeftBeforeItsSpinKeepsItsName) {
  Begin();
  Win<PrizeWheel>();
  // Restarts with the game unspun, finds it among the winnings and opens it from there, again
  // without spinning. It returns the name and once together, which must be the same each time
  // round.
  const auto openFromTheNotice = [&] {
    Frame();
    Restart();
    const WonPrize game = Winnings::All().at(0);
    Winnings::Give(game.id);
    Winnings::PlayOne(game.id);
    return game.name + game.once;
  };
  const std::string name = openFromTheNotice();
  EXPECT_EQ(openFromTheNotice(), name);
  EXPECT_FALSE(Ledger::Has(name)) << "another device would bring no more of it";
}

// Owes one wheel until it is marked as rewarded, and nothing afterwards.
class EventWithAWheel : public WGEventHandler {
 public:
  WonPrize Owes() override {
    return isTaken_ ? WonPrize() : WonPrize{.things = {{"bonus_wheel", 1}}};
  }
  void MarkEventRewarded() override { isTaken_ = true; }

 private:
  bool isTaken_ = false;
};
static const LiveEvent<EventWithAWheel> eventWithAWheel(kAllGames, {.type = "WordHunt"});

TEST_F(BonusGamesTest, OneWonInAnEventKeepsTheNameByWhichBothDevicesKnowThePrize) {
  Begin(110);
  Do("event WordHunt");
  WGEventHandler& event = *WordGameEventsController::HandlerOf("WordHunt");
  // Taken before the event pays, to be compared with the name of the winnings entry that the
  // payment adds.
  const std::string name = Winnings::Find(event.run)->name;
  event.PayWhatItOwes();
  EXPECT_EQ(Winnings::All().back().name, name);
}

// On the phone he takes them in the event's window, and wins one more; on the tablet by the notice.
TEST_F(BonusGamesTest, WhatHintsHaveWonComesOnceThoughItWaitsOnTwoDevices) {
  Begin(110);
  Do("event HintMania");
  const auto win = [](size_t kind) {
    HintManiaEventHandler& hints = *HintManiaEventHandler::Instance;
    // With odds of 100 and a weight of 1 for the chosen prize and 0 for the others, the roll can
    // only end one way.
    hints.hintRewardOdds = 100;
    for (auto& prize : hints.prizes) prize.weight = &prize == &hints.prizes[kind];
    hints.RollForReward();
  };
  const auto spin = [this] {
    Wait(0.6);
    Do("key Back");  // as a tap on Spin
    Wait(0.6);
    WGWindowManager::Instance()->CloseAllWindows();
  };
  for (const size_t kind : {0, 1, 2, 3, 3}) win(kind);
  Wait(0.1);
  // From here the devices part: the tablet's save has five prizes waiting, and the phone goes on
  // to win a sixth.
  const Json tablet = WholePlayer::Save();

  win(0);
  while (HintManiaEventHandler::Instance->IsRewardReadyToCollect()) {
    HintManiaEventHandler::Instance->CollectReward();
    spin();
  }
  const Json phone = WholePlayer::Save();

  Kill();
  // The tablet's save replaces the phone's between the kill and the start, so the same game now
  // runs as the second device.
  GoBackTo(tablet);
  Start();
  for (const char* const type : {"credits", "golden_plain", "bonus_spin", "bonus_wheel"})
    for (const WonPrize& prize : Winnings::All()) {
      if (prize.AmountOf(type) == 0) continue;
      Winnings::Give(prize.id);
      // Currencies are done once given; wheels and slot machines still have to be opened and spun.
      if (!Rewards::IsPlayedFor(type)) continue;
      Winnings::PlayOne(prize.id);
      spin();
    }
  const Json joined = JoinedSave::Of(phone, WholePlayer::Save());
  // All that the tablet took was also taken on the phone, which had one prize more. So the joined
  // sums must equal the phone's, or something was paid twice.
  for (const auto& [kind, name] : {std::pair("texts", "player_credits"), {"whole", "player_stars"}})
    EXPECT_EQ(joined[kind][name].Text(), phone[kind][name].Text()) << name;
}

// Both devices know the game, and neither has heard of the other's spin.
TEST_F(BonusGamesTest, OneThatIsPlayedOnTwoDevicesPaysTheSameOnBoth) {
  Begin();
  std::set<std::string> prizes;
  for (const std::string type : {"bonus_wheel", "bonus_spin"}) {
    for (const std::string run : {"run 1", "run 2", "run 3"}) {
      // Plays the game of one run and describes what it paid, then restarts. A second call with
      // the same run must draw the same prize.
      const auto won = [&] {
        const int coins = Coins(), golden = Golden();
        Rewards::PlayFor(type, "Word Hunt", run, {});
        Wait(0.6);
        Do("key Back");  // as a tap on Spin
        const std::string prize = Concat(Coins() - coins, " coins ", Golden() - golden);
        Restart();
        return prize;
      };
      const std::string prize = won();
      EXPECT_EQ(won(), prize) << type;
      prizes.insert(prize);
    }
  }
  // The six games must not all pay alike, or a fixed prize would pass the comparison above.
  EXPECT_GT(prizes.size(), 2u);
}

TEST_F(BonusGamesTest, TheReelsSpellWhatTheSpinHasPaid) {
  Begin();
  for (const bool coins : {true, false}) {
    CompanyDevices::MakeTestDevice();  // a new start forgets it
    Slots::SetQAHACK_ForceAwardType(coins ? GameEventRewardType::Coins
                                          : GameEventRewardType::GoldenCurrency);
    Slots& slots = Win<Slots>();
    const auto balance = coins ? Coins : Golden;
    const int before = balance();
    Tap("Spin");
    // A second press while the reels turn must not pay again or cut the spin short.
    slots.OnButtonPressed();
    ASSERT_TRUE(Until([&] { return Text("Spin") == "COLLECT"; }));
    // The first reel shows the first digit and the second all the rest: 25 gives Digit2 and
    // Digit5, 100 gives Digit1 and Digit00.
    const std::string digits = ToText(slots.prizeAmount);
    EXPECT_EQ(Shown(slots), Concat("Digit", digits.substr(0, 1), " Digit", digits.substr(1),
                                   coins ? " CoinSymbol" : " GoldenSymbol"));
    const int won = slots.prizeAmount;
    EXPECT_EQ(balance(), before + won);
    // The same button now collects. Pressing it twice must leave the balance as the spin left it.
    Tap("Spin");
    slots.OnButtonPressed();
    Do("gone BonusGameSlotMachinePopup");
    ComeBack();
    EXPECT_EQ(balance(), before + won);
  }
  EXPECT_EQ(Marked(), 2);
}

TEST_F(BonusGamesTest, AReelReachesEverySymbolAndSaysSoOnce) {
  Begin();
  SlotMachineReel& reel = *Win<Slots>().amountReel2;
  // Each spin starts where the one before stopped, so the targets make the reel go from 10 back to
  // 0 and from 6 back to 1, as well as to a neighbour.
  for (const int target : {10, 0, 5, 6, 1}) {
    // The callback holds a reference to this local, so the wait has to outlast the spin.
    int stopped = 0;
    reel.SpinToIndex(target, 1, [&] { ++stopped; });
    Wait(2.2);
    EXPECT_EQ(stopped, 1);
    EXPECT_EQ(OnPayline(reel), reel.reelObjects[target].get());
  }
}

TEST_F(BonusGamesTest, TestersAloneChooseTheCurrency) {
  // The currencies are chosen before the device becomes a test device. The choice must be dropped
  // at that moment, not merely hidden until later.
  PrizeWheel::SetQAHACK_ForceAwardType(PrizeWheel::AwardType::Coin);
  Slots::SetQAHACK_ForceAwardType(GameEventRewardType::Coins);
  CompanyDevices::MakeTestDevice();
  EXPECT_EQ(PrizeWheel::QAHACK_ForceAwardType(), PrizeWheel::AwardType::None);
  EXPECT_EQ(Slots::QAHACK_ForceAwardType(), GameEventRewardType::None);
}

TEST_F(BonusGamesTest, EveryDrawOfTheSlotMachineHasAPrize) {
  const SlotMachineEconomy economy;
  const auto tens = [&](float draw) {
    return SlotMachineEconomy::Reward(economy.coinChance, economy.coinValue, draw) / 10;
  };
  // A band includes its upper end: 0.5 still gives 1, while 0.51 gives 2. The last draw, 50.01,
  // lies beyond the total of about 50 and must get a prize all the same.
  EXPECT_THAT((std::vector{tens(0), tens(0.5f), tens(0.51f), tens(30), tens(49.9f), tens(50.01f)}),
              ElementsAre(1, 1, 2, 6, 10, 90));
  int hundreds = 0;
  for (int i = 0; i < 10'000; ++i)
    if (const int won = economy.GetStarReward(); won >= 100) hundreds += won % 100 == 0;
  // Round hundreds should come in 4.5% of the draws. The spread is about 21, so a margin of 80
  // leaves little to chance.
  EXPECT_NEAR(hundreds, 450, 80);

  economy.CheckEconomy();
  // The chances are added as floats, so the sum may print just below 50.
  EXPECT_TRUE(Logged("total coin chance: 50") || Logged("total coin chance: 49.9999"));
  EXPECT_TRUE(Logged("total star chance: 50") || Logged("total star chance: 49.9999"));
}

using PlayedBonusGamesTest = PlayedEventTest;

TEST_F(PlayedBonusGamesTest, BothAreWonInHintManiaAndPayOnceThoughTheGameIsKilled) {
  // Adds both currencies, so the test need not know which one was drawn.
  const auto wealth = [&] {
    const Json player = Lines("player").at(0);
    return player["credits"].Int() + player["stars"].Int();
  };
  Start();
  Do({R"(player {"level": 25, "credits": 9000})"});
  for (const std::string prize : {"bonus_wheel", "bonus_spin"}) {
    // The calendar draws other prizes, too.
    const Json only = Json().Set(prize, 1);
    const Json odds = Json()
                          .Set("reward_chance", 100)
                          .Set("reward_probabilities", only)
                          .Set("reward_quantities", only);
    // The same odds stand under "a" and "b", so it does not matter which of them the player gets.
    const Json data =
        Json().Set("economy", Json().Set("android", Json().Set("a", odds).Set("b", odds)));
    Do({"event none", "event HintMania " + data.Write()});
    // Each step takes the first command that works: enter a level, go on, open a prize, or else
    // ask for a hint. It ends when the game's Spin button shows, and fails after 60 steps.
    for (int step = 0; game->Text("Card/Spin").empty(); ++step) {
      ASSERT_LT(step, 60) << prize;
      if (!Does("tap Play") && !Does("on") && !Does("tap HintPrize")) Does("tap HintButton");
      Does("wait 1");
    }
    const int before = wealth();
    Do({"wait 1", "tap Card/Spin"});
    // The slot machine needs a second tap, on the same button, to collect once its reels have
    // stopped.
    if (prize == "bonus_spin") Do({"wait 4", "tap Card/Spin"});
    const int after = wealth();
    EXPECT_GE(after, before + 10);
    Do({"leave"});  // the save is written behind the frame, and this waits for it
    Start();
    EXPECT_EQ(wealth(), after);
    Run({"tap Play", "wait 3"});
    // A prize already paid must not wait on the board again.
    EXPECT_FALSE(Contains(game->Do("tree"), "HintPrize"));
  }
}
