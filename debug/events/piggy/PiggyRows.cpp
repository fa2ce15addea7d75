// The two piggy banks on the page of events. They differ only in what they call a full bank.

#include "debug/panel/DebugPage.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "engine/data/Log.h"
#include "events/piggy/PiggyBankHandler.h"
#include "events/piggy/PiggyBankV2Handler.h"

namespace {

template <class Handler>
auto OnBank(void (Handler::*hack)()) {
  return [hack] {
    constexpr std::string_view kNoBank = "Piggy Bank needs to be initialized to use this hack";
    if (Handler* const bank = Handler::Instance) return (bank->*hack)();
    Log::Error(kNoBank);
    DebugMessageDisplay::DisplayMessage(kNoBank, 3);
  };
}

template <class Handler>
void ListBank(DebugRows& rows, std::string_view generation, std::string_view ready) {
  const std::string bank = Concat("PiggyBank", generation);
  rows.In(bank);
  rows.Hud(bank + "InfoHUD", "Piggy Bank Info HUD", 0, "Piggy Bank Info HUD", "Get" + bank + "Info")
      .HidesPanel();
  rows.Button("ReInit" + bank, "Re-Init Event", 1, OnBank<Handler>(&Handler::HackReInit));
  rows.Button("Reset" + bank + "Event", "Reset Progress", 1,
              OnBank<Handler>(&Handler::HackResetProgress));
  rows.Button("Set" + bank + "Ready", ready, 3, OnBank<Handler>(&Handler::HackSetBundleReady));
  rows.Button("Reset" + bank + "PromptCooldown", "Reset Prompt Cooldown", 4,
              OnBank<Handler>(&Handler::HackResetPromptCooldown));
  rows.Button("Set" + bank + "Expire1Minute", "Set Bundle Expire in 1 minute", 4,
              OnBank<Handler>(&Handler::HackSetExpire1Minute));
  rows.Button("Reset" + bank + "FeatureCooldown", "Reset Feature Cooldown", 4,
              Handler::HackResetFeatureCooldown);
  rows.Button(Concat("ResetLastPurchaseCooldown", generation),
              "Toggle Ignore Last Purchase and Subscription", 5,
              Handler::HackIgnoreLastPurchaseDate);
}

const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  ListBank<PiggyBankHandler>(rows, "", "Set Bundle Ready");
  rows.Button("SetPiggyBankAlmostReady", "Set Bundle Almost Ready", 2,
              OnBank(&PiggyBankHandler::HackSetBundleAlmostReady));
  ListBank<PiggyBankV2Handler>(rows, "V2", "Set Bank Full");
  rows.Button("SetPiggyBankV2AlmostFull", "Set Bank Almost Full", 2,
              OnBank(&PiggyBankV2Handler::HackSetBankAlmostFull));
});

}  // namespace
