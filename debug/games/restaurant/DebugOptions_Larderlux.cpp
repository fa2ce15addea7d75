// The home page of the slot restaurant game: forced spins, the balances, rivals that strike at
// once, and the comeback gift's notifications.

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/comeback/ReturnGameGiftManager.h"
#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"
#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/odds/LDQSlotMachine.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/rivals/LDQRaidAttackServerController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"

namespace Larderlux {
namespace {

// Builds the slot game's home page from six list functions, called in a fixed order, and registers
// three reports that HUD rows refer to by name. Forcing a spin stores a payout in the slot machine
// and, for attacks, a result in the manager. Spin balances change through the manager, while the
// count of spins played is written to the player and saved here. Row actions run after listing has
// ended, so they copy the values they need and read the live balances when pressed.
LDQPlayer& Me() {
  return *LDQPlayer::Instance();
}

// ---- reports ----

const DebugText slotLog("GetSlotResultLog", [] {
  // One log entry per line, each ended by a newline. Without a manager the loop is skipped and the
  // text stays empty.
  std::string text;
  if (const LDQManager* const slot = LDQManager::Instance())
    for (const std::string& line : slot->HackSlotResultLog()) text += line + "\n";
  return text;
});
const DebugText protection("RaidAttackProtectionInfo", [] {
  return LDQRaidAttackManager::Instance()
             ? LDQRaidAttackManager::Instance()->RaidAttackProtectionInfo()
             : std::string();
});
const DebugText lastAnswer("GetLastLRQServerResponse", [] {
  return LDQRaidAttackManager::Instance()
             ? LDQRaidAttackManager::Instance()->ServerAPI->lastServerResponse()
             : std::string();
});

// ---- rows ----

void ListShared(DebugRows& rows) {
  // Puts a batch of main-page rows under one heading. It sets the heading itself, so rows added
  // directly afterwards land under the last one it named.
  const auto shared = [&](std::string_view heading,
                          std::initializer_list<std::pair<std::string_view, int>> members) {
    rows.In(heading);
    for (const auto& [member, sort] : members) rows.AsOnMain(member, sort);
  };
  shared("Logs", {{"CopyErrors", 0}, {"ShareErrors", 0}});
  shared("", {{"PlayerCheats", 3},
              {"Store", 21},
              {"DateTime", 11},
              {"General", 0},
              {"Ads", 22},
              {"GameOfTheDayMenu", 22},
              {"GenericUIs", 23}});
  rows.Opens("ShowEventHacks", "Events", 24, "DebugOptions_GameEvents_LDQ");

  // A restaurant is no level: these two work on both screens.
  rows.In("Game");
  rows.Button("CompleteLevel", "Complete Level", 105,
              [] { App::getBehavior()->hackBehavior->Hack_CompleteLevelBehavior(); });
  rows.Button("RestartLevel", "Restart Level", 107,
              [] { App::getBehavior()->hackBehavior->Hack_RestartLevel(); });
  shared("Game", {{"DisplayLevelInfo", 110},
                  {"DisplayLevelTracking", 111},
                  {"DailyBonus", 113},
                  {"LevelsSkipped", 114}});
}

void ListForcedSpins(DebugRows& rows) {
  using enum LDQPayout;
  // An absent payout is passed on as it is and removes the forcing, whereas None forces a spin
  // that wins nothing. An absent result leaves the stored attack result as it was.
  const auto force = [&](std::string_view member, std::string_view label, int sort,
                         std::optional<LDQPayout> payout,
                         std::optional<AttackResult> result = {}) -> DebugOption& {
    // Copies payout and result, since the locals are gone when the button is pressed.
    return rows.Button(member, label, sort, [=] {
      LDQSlotMachine::SetHackType(payout);
      if (result) LDQManager::SetHackAttackResult(*result);
    });
  };
  rows.In("Slot");
  rows.Hud("CurrentEventInfoHud", "Slot Debug HUD", 300, "Slot Debug HUD", "GetSlotResultLog")
      .HidesPanel();
  force("ClearHack", "Clear Hack", 301, std::nullopt);
  force("NoReward", "No reward", 301, None);
  // DEFAULT has to be given: it replaces a SUCCESS or BLOCKED that an earlier button stored, which
  // leaving the argument out wouldn't do.
  force("Attack", "Attack", 302, Attack, AttackResult::DEFAULT);
  force("AttackSuccess", "Attack success", 303, Attack, AttackResult::SUCCESS);
  force("AttackFailed", "Attack failed", 304, Attack, AttackResult::BLOCKED);
  // Nine payouts take 305 to 313, right up to the fixed 314 below, so another entry needs a new
  // number there.
  for (int sort = 305;
       const LDQPayout payout : {Raid, Shield, Spins, Bag3, Bag2, Bag1, Coin3, Coin2, Coin1})
    force(NameOf(payout), NameOf(payout), sort++, payout);
  force("EventSymbol", "EventSymbol", 314, EventSymbol)
      .Needs(HotNSpicyEventHandler::IsEventActive, "Hot 'n Spicy is not running.");
}

void ListSpins(DebugRows& rows) {
  rows.In("Spins");
  rows.Shows("SpinAmount", "current:", 401, [] { return Me().spins; });
  // Credits take 402 to 404 and the debits below 406 to 408, which leaves 405 and 409 for doubling
  // and halving.
  for (int sort = 402; const int spins : {1, 10, 100})
    rows.Button(Concat("Credit", spins, "Spins"), Concat("+", spins, " spins"), sort++,
                [spins](LDQManager& slot) { slot.AwardSpins(spins); });
  rows.Button("DoubleSpins", "+100% spins", 405,
              [](LDQManager& slot) { slot.AwardSpins(slot.Spins()); });
  for (int sort = 406; const int spins : {1, 10, 100})
    rows.Button(Concat("Debit", spins, "Spins"), Concat("-", spins, " spins"), sort++,
                [spins](LDQManager& slot) { slot.DebitSpins(spins); });
  // Integer division rounds the debit down: with 7 spins it takes 3 and leaves 4.
  rows.Button("HalfSpins", "-50% spins", 409,
              [](LDQManager& slot) { slot.DebitSpins(slot.Spins() / 2); });
}

// Among the scripted spins, the script names the rival.
void SetSpinsPlayed(int64_t spins) {
  // The parameter is 64 bits wide so that a doubled count arrives whole and is clamped before it
  // is narrowed to int. 700,000,000 doubled becomes 1,000,000,000, and 4 less 10 becomes 0.
  Me().totalSpinned = static_cast<int>(std::clamp<int64_t>(spins, 0, 1'000'000'000));
  auto* const slot = LDQSlotUIManager::Instance();
  // Compares the new count, so it must follow the assignment. With 20 scripts, a count of 19
  // resets the rival and 20 doesn't. Without a slot UI the reset is skipped, but the count is
  // still saved.
  if (slot && Me().totalSpinned < std::ssize(LDQGameEcon::FTUXScripts())) slot->ResetRaidOpponent();
  Me().SaveState();
}

void ListSpinsPlayed(DebugRows& rows) {
  rows.In("Skip Game Start FTUX");
  // The condition is inverted: the skip is offered only while the opening is unfinished.
  rows.Button("SkipFTUX", "skip", 500, LDQManager::SkipFTUX)
      .Needs([] { return !LDQManager::IsGameStartFtuxFinished(); }, "The opening is over.");

  rows.In("Total Spinned");
  rows.Shows("TotalSpinned", "current:", 501, [] { return Me().totalSpinned; });
  const auto add = [&](std::string_view member, std::string_view label, int sort, int spins) {
    rows.Button(member, label, sort, [spins] { SetSpinsPlayed(Me().totalSpinned + spins); });
  };
  add("Credit1TotalSpinned", "+1 spins", 502, 1);
  add("Credit10TotalSpinned", "+10 spins", 503, 10);
  rows.Button("DoubleTotalSpinned", "+50% spins", 504,
              [] { SetSpinsPlayed(int64_t{Me().totalSpinned} * 2); });
  add("Debit1TotalSpinned", "-1 spins", 505, -1);
  add("Debit10TotalSpinned", "-10 spins", 506, -10);
  rows.Button("HalfTotalSpinned", "-50% spins", 507, [] { SetSpinsPlayed(Me().totalSpinned / 2); });
}

void ListRivals(DebugRows& rows) {
  constexpr const char* kProtected = "The player is protected: see Raid Attack Protection Info.";
  rows.In("Raid and Attack");
  // Two conditions are chained, each with its own text: the player must be open to attack and have
  // finished the lesson. The raid below asks only about protection.
  rows.Button("AttackOnPlayer", "Attack On Player", 601, &LDQRaidAttackManager::Hack_TriggerAttack)
      .Needs([] { return LDQRaidAttackManager::Instance()->PlayerCanBeAttacked(); }, kProtected)
      .Needs([] { return Me().IsCompleteFTUX(LDQFTUXType::KeepBuilding_17); },
             "Not before the lesson to keep building.");
  rows.Button("RaidOnPlayer", "Raid On Player", 602, &LDQRaidAttackManager::Hack_TriggerRaid)
      .Needs([] { return LDQRaidAttackManager::Instance()->PlayerCanBeRaided(); }, kProtected);
  rows.Shows("PlayerCanBeAttacked", "Can Be Attacked", 603,
             &LDQRaidAttackManager::PlayerCanBeAttacked);
  rows.Shows("PlayerCanBeRaided", "Can Be Raided", 604, &LDQRaidAttackManager::PlayerCanBeRaided);
  rows.Hud("RaidAttackProtectionInfo", "Raid Attack Protection Info", 605,
           "Raid Attack Protection Info", "RaidAttackProtectionInfo")
      .HidesPanel();

  rows.In("Debug");
  rows.AsOnMain("Show", 302);
  rows.Hud("LastServerResponse", "Last LRQ Server Response", 303, "Last LRQ Server Response",
           "GetLastLRQServerResponse")
      .HidesPanel();
}

void ListComeback(DebugRows& rows) {
  // Wraps a member function of the gift manager as a row. The message is the done text if the
  // manager exists, else the notice that it doesn't; an empty one shows nothing, as with the three
  // test buttons. The copied string_view owns no characters, so pass literals, which last as long
  // as the program.
  const auto button = [&](std::string_view member, std::string_view label, int sort,
                          void (ReturnGameGiftManager::*act)(), std::string_view done = {}) {
    rows.Button(member, label, sort, [=] {
      ReturnGameGiftManager* const gifts = ReturnGameGiftManager::Instance();
      if (gifts) (gifts->*act)();
      const std::string_view message = gifts ? done : "Return Game Gift Manager doesn't exist.";
      if (!message.empty()) DebugMessageDisplay::DisplayMessage(message, 3);
    });
  };
  rows.In("Return Game Gift Notifications");
  button("TestReturnGameGiftNotifications", "15 30 45 60 sec", 401,
         &ReturnGameGiftManager::TestReturnGameGiftNotifications);
  button("TestReturnGameGiftNotifications2", "1 2 3 4 min", 402,
         &ReturnGameGiftManager::TestReturnGameGiftNotifications2);
  button("TestReturnGameGiftNotifications3", "5 10 15 20 min", 403,
         &ReturnGameGiftManager::TestReturnGameGiftNotifications3);
  button("ClearReturnGameGiftNotifications", "Clear Hacks", 403, &ReturnGameGiftManager::ClearHacks,
         "Hacked Return Game Gift Notifications are cleared.");
}

// ---- pages ----

class DebugOptions_Larderlux : public BrannochDebugOptionsParent<DebugOptions_Larderlux> {
  void List(DebugRows& rows) override {
    // The functions share one signature, which lets the braces form a list of pointers; its order
    // is the order in which the rows are added.
    for (const auto list :
         {ListShared, ListForcedSpins, ListSpins, ListSpinsPlayed, ListRivals, ListComeback})
      list(rows);
  }
};

// No row leads to these two; a shortcut of the panel shows the first.
class DebugOptions_ReelCheats : public BrannochDebugOptionsParent<DebugOptions_ReelCheats> {
  void List(DebugRows& rows) override { rows.BackToMain("Reel Cheats"); }
};

class DebugOptions_RNGGod : public BrannochDebugOptionsParent<DebugOptions_RNGGod> {
  void List(DebugRows& rows) override { rows.BackToMain("RNG God"); }
};

const DebugPage::Entry<DebugOptions_Larderlux> home(kRestaurantGame);
// Registered for all games, unlike the home page, which is registered for the restaurant game
// alone.
const DebugPage::Entry<DebugOptions_ReelCheats> reelCheats(kAllGames);
const DebugPage::Entry<DebugOptions_RNGGod> rngGod(kAllGames);

}  // namespace
}  // namespace Larderlux
