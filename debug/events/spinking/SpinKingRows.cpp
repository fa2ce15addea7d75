// Forces what the spin king's slot wins, until "None" is pressed.

#include "debug/panel/DebugPage.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "events/spinking/SpinKingSlotMachine.h"

// Member and label, in the order of the spin types.
static constexpr std::pair<const char*, const char*> kOutcomes[] = {{"None", "None"},
                                                                    {"Attack", "BigCoin1"},
                                                                    {"AttackSuccess", "BigCoin2"},
                                                                    {"AttackFailed", "BigCoin3"},
                                                                    {"Raid", "SmallCoin1"},
                                                                    {"Shield", "SmallCoin2"},
                                                                    {"Spins", "SmallCoin3"},
                                                                    {"Bag3", "Apples"},
                                                                    {"Bag2", "Cards"},
                                                                    {"Bag1", "Food"},
                                                                    {"Coin3", "Gems"}};

// Adds one button for each spin type from NoReward up to and including `last`. The type is also
// the index into kOutcomes, so a new spin type needs its entry at the same place in the table, and
// `last` must not go beyond the table's end.
static void ListOutcomes(DebugRows& rows, SpinKingSlotMachine::SpinType last) {
  rows.In("Spin King Slot");
  // The third argument grows with the type: "None" gets 301 and the entry labelled "Food", at
  // index 9, gets 310.
  for (int type = SpinKingSlotMachine::NoReward; type <= last; ++type)
    rows.Button(kOutcomes[type].first, kOutcomes[type].second, 301 + type, [type] {
      // The type is captured by value because the button is pressed long after the loop variable
      // is gone. The choice is a static, so both pages below set the same one.
      SpinKingSlotMachine::hackSpinType = SpinKingSlotMachine::SpinType(type);
    });
}

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  // Stops before the entry labelled "Gems", which the other page lists as well.
  ListOutcomes(rows, SpinKingSlotMachine::Food);
  rows.Edits("FreeSpins", "Free Spins?", 312, &SpinKingEventHandler::QAHACK_FreeSpins);
});

static const DebugPage::More onPocketril(kAllGames, "DebugOptions_Pocketril", [](DebugRows& rows) {
  ListOutcomes(rows, SpinKingSlotMachine::Gems);
});
