// For scripts: puts the player into any restaurant, in any state.

#include "app/NotificationCenter.h"
#include "app/econ/CurrencyController.h"
#include "engine/play/Driver.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/odds/LDQSlotMachine.h"
#include "games/restaurant/slot/LDQSpinInfoController.h"

namespace Larderlux {

static void MarkTaught(LDQPlayer& me) {
  // Sets every bit from 1 up to the number of the last step and leaves bit 0 clear. For a last
  // step numbered 3 this would be (2 << 3) - 2 = 14, binary 1110.
  me.tutorialCompleted = (2 << static_cast<int>(LDQFTUXType::OutOfSpins_18)) - 2;
  me.auto_spin_tutorial_completed = me.revenge_tutorial_completed = 1;
  me.watch_ads_spin_tutorial_completed = me.bet_multiplier_tutorial_completed = 1;
  me.extra_shield_4th_tutorial_completed = me.extra_shield_5th_tutorial_completed = 1;
  me.increase_rechargeable_spin_tutorial_completed = 1;
  // Lifts the count of spins to at least the number of scripted ones, and keeps a higher count.
  // The type is spelled out because ssize gives a wider integer than the field, and max needs both
  // alike.
  me.totalSpinned = std::max<int>(me.totalSpinned, std::ssize(LDQGameEcon::FTUXScripts()));
  me.FillInGuestProfile();
}

// Applies the wanted state in a fixed order. The lessons come first, so that explicit "spun" and
// "tutorial" values can still override what they set; the level comes before the map that is made
// for it, and the map before the damage done to it.
static void Set(const Json& state, LDQManager& slot) {
  LDQPlayer& me = *LDQPlayer::Instance();
  if (state["taught"].Bool()) {
    MarkTaught(me);
    // False ends the step on screen without marking it, as the marks have been set just above.
    RestaurantHooks::Get().ftuxUsed.Run(false);
  }
  if (state.Has("level")) {
    LDQRestaurantManager::Instance()->Hack_SetForestLevel(state["level"].Int());
    // The level is read back from the player instead of taken from the request, so the chest
    // follows the level that was really set.
    me.currentChestID = me.level();
  }
  if (state.Has("built"))
    me.restaurantMapData = LDQGameEconHelper::CreateFTUXDummyMap(me.level(), state["built"].Int());
  // Ids are compared with each item's own id, not with its place in the list; one that fits no
  // item changes nothing. Without "built" the damage goes to the map the player already has.
  for (const Json& id : state["damaged"])
    for (MapItem& item : *me.restaurantMapData.GetRestaurantData())
      if (item.id == id.Int()) item.status = MapItem::kDamaged;
  // From here on the present value serves as the fallback, so a key that is left out changes
  // nothing.
  me.shields = state["shields"].Int(me.shields);
  me.totalSpinned = state["spun"].Int(me.totalSpinned);
  me.tutorialCompleted = state["tutorial"].Int(me.tutorialCompleted);
  me.SetCredits(state["coins"].Decimal(me.credits()));
  slot.SetSpins(state["spins"].Int(me.spins));
  // This has to follow SetSpins, because the bet is chosen with the level and the spins the player
  // has by now.
  if (state.Has("bet"))
    slot.SetSpinBet(BetLadder::HighestRung(me.level(), me.spins, state["bet"].Int()));
  slot.RecalcSession();
  slot.CheckCanShowHighstakesReadyTip();
  // A text that names no payout leaves forcedOnce as it was.
  if (LDQPayout next; FromText(state["next"].Text(), next))
    LDQSlotMachine::Instance()->forcedOnce = next;

  // Most fields above were written directly, so the screens are told by hand once all values are
  // in place; told earlier, they could draw a half-set state.
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  for (const std::string_view notice : {"OnSpinAmountUpdate", "OnSpinBetUpdate", "OnStarsUpdated",
                                        "UpdateRestaurantNotification", "OnPlayerDataUpdated"})
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, notice);
  for (ALDQUIController* const panel : Scenes::FindAll<ALDQUIController>()) panel->OnLevelUp();
  // The spin info exists only while its screen does, so finding none is normal.
  if (auto* const info = Scenes::FindFirst<LDQSpinInfoController>())
    info->CheckBetMultiplierButton();
}

// The server would bring a higher level back. With its answer the game may start anew.
static void LowerOnServer(Driver& driver, int level) {
  // The same level or a higher one needs no word to the server; Set handles it alone.
  if (level >= LDQPlayer::Instance()->level()) return;
  driver.Run(Concat("player {\"level\": ", level, "}"));
  // Waits until there is a manager again, since a new start can leave the game without one for a
  // while.
  driver.Await(&LDQManager::Instance);
}

// Checks the request before it changes anything, then applies it and answers with the state as it
// stands. Without arguments it only reports.
static DriverAnswer Restaurant(Driver& driver, const std::string& rest) {
  const auto wanted = Json::Parse(rest.empty() ? "{}" : rest);
  if (!wanted) return DriverAnswer::Error("that is no JSON");
  // An unknown "next" is turned down here, before the level is lowered or any value is set.
  if (LDQPayout next; wanted->Has("next") && !FromText((*wanted)["next"].Text(), next))
    return DriverAnswer::Error("no spin ends so");
  if (LDQManager::Instance() && wanted->Has("level"))
    LowerOnServer(driver, (*wanted)["level"].Int());
  // Fetched only now, because a new start in LowerOnServer may have replaced the manager seen
  // above.
  LDQManager* const slot = LDQManager::Instance();
  if (!slot) return DriverAnswer::Error("there is no restaurant in this game, or not yet");
  // The raw text is tested, not the parsed object: an empty request must not even post the notices
  // that Set sends.
  if (!rest.empty()) Set(*wanted, *slot);
  const LDQPlayer& me = *LDQPlayer::Instance();
  // Everything is read back from the game, so a script sees what took effect, such as the bet that
  // was chosen, and not merely what it asked for.
  return DriverAnswer::Of(
      {Json()
           .Set("level", me.level())
           .Set("built", me.restaurantMapData.CurrentRestaurantStage(true))
           .Set("broken", me.restaurantMapData.NumOfBrokenRestaurantItems())
           .Set("cost", LDQRestaurantManager::Instance()->CurrentGrowthCost())
           .Set("coins", me.credits())
           .Set("spins", me.spins)
           .Set("shields", me.shields)
           .Set("stars", me.stars())
           .Set("bet", slot->SpinBet())
           .Set("spun", me.totalSpinned)
           .Set("tutorial", me.tutorialCompleted)
           .Set("spinning", slot->SpinResult ? Json(ToText(slot->SpinResult->payout)) : Json())
           .Set("holds", slot->InterruptCounterPostSpin1())});
}

// The example is one JSON list, written as two raw strings that the language joins into one.
static const DriverCommand restaurantCommand(
    "restaurant",
    R"([{"taught": true, "level": 3, "built": 9, "damaged": [2], "coins": 500000, "spins": 40, )"
    R"("shields": 1, "bet": 2, "spun": 90, "next": "Raid"}])",
    "tells how the slot game stands, or sets it; taught: every tutorial is done", Restaurant,
    DriverCommand::kOnScreen);

}  // namespace Larderlux
