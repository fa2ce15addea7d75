#include "debug/panel/DebugPage.h"
#include "events/keys/KeyToRichesEventHandler.h"

using Handler = KeyToRichesEventHandler;

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("Key To Riches");
  rows.Shows("KeyToRichesKeyWord", "Key Word", -2, &Handler::KeyWord);
  rows.Button("KeyToRichesGrantKeyWord", "Grant Key Word", -1, &Handler::GrantKeyWord)
      .Needs([] { return Handler::Instance->KeyShowing(); }, "No key is on the board.");
  rows.Edits(
          "KeyToRichesKeyCount", "Key Count", 0, [](Handler& keys) { return keys.HackKeyCount(); },
          [](Handler& keys, int count) { keys.HackKeyCount(count); })
      .Range(0, 9)
      .Otherwise("-1");
  rows.Edits("KeyToRichesShowKeyEveryLevel", "Show Key Every Level", 1,
             &Handler::HackShowKeyEveryLevel);
  rows.Edits("KeyToRichesShowChestContent", "Show Chest Content", 2, &Handler::showChestContent,
             &Handler::ShowChestContent);
  rows.Edits("KeyToRichesLevelsCounter", "Levels Counter", 3, &Handler::HackLevelsCounter,
             [](Handler& keys, int levels) { keys.HackLevelsCounter() = levels; })
      .Range(0, 1000)
      .Otherwise("-1");
  rows.Button("KeyToRichesLevelMinus10", "-10 Levels", 4, &Handler::LevelsCounterMinus10);
  rows.Button("KeyToRichesComplete10Levels", "+10 Levels", 5, &Handler::LevelsCounterPlus10);
});
