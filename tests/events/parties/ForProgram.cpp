/*
 * Collects the chapter bonus of either party by buying at the chapter's card. EndChapter stops at
 * the card and notes the coins; the purchase follows, and SettleAtTheCard returns what was gained
 * since.
 */
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

// Up to the card, where an event offers its bonus. `noted`: the coins with the chapter's own.
static void EndChapter(WonAndPaidTest& player, std::string_view event) {
  player.Do(Concat("event ", event));
  player.EnterLevel();
  player.Do("solve");
  player.Do("until CollectPlace/Collect");
  player.Wait(4);
  player.noted = ToText(WonAndPaidTest::Coins());
}

static std::string SettleAtTheCard(WonAndPaidTest& player) {
  player.Settle();
  player.Wait(2);
  return ToText(WonAndPaidTest::Coins() - std::stoi(player.noted));
}

static const WonPlace partiesWon({
    "events/parties",
    GameId::Lexomire,
    32,
    WonAndPaidTest::Break::kTwoDays,
    [](WonAndPaidTest& player) {
      EndChapter(player, "VipParty");
      player.Tap("VipBonus");
      player.Tap("GetVip");
      player.Wait(2);
      // The pack's 720 coins and the bonus of 50 make the 770 expected below.
      player.Pay("PackItem_720");
    },
    SettleAtTheCard,
    "770",
});

static const WonPlace partiesWon2({
    "events/parties",
    GameId::Lexomire,
    32,
    WonAndPaidTest::Break::kEnd,
    [](WonAndPaidTest& player) {
      EndChapter(player, "GoldenGala");
      player.Tap("GalaBonus");
      player.Wait(1);
      // The ticket itself brings no coins, so the gain is the bonus alone.
      player.Pay("Subscribe");
    },
    SettleAtTheCard,
    "50",
});

static const NoWayToStore partiesStore({"events/parties"});
