#include "debug/panel/DebugPage.h"
#include "events/keys/KeyToRichesEventHandler.h"

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("Key To Riches");
  rows.Shows("KeyToRichesKeyWord", "Key Word", -2, &KeyToRichesEventHandler::KeyWord);
  rows.Button("KeyToRichesGrantKeyWord", "Grant Key Word", -1,
              &KeyToRichesEventHandler::GrantKeyWord)
      .Needs([] { return KeyToRichesEventHandler::Instance->KeyShowing(); },
             "No key is on the board.");
  rows.Edits(
          "KeyToRichesKeyCount", "Key Count", 0,
          [](KeyToRichesEventHandler& keys) { return keys.HackKeyCount(); },
          [](KeyToRichesEventHandler& keys, int count) { keys.HackKeyCount(count); })
      .Range(0, 9)
      .Otherwise("-1");
  rows.Edits("KeyToRichesShowKeyEveryLevel", "Show Key Every Level", 1,
             &KeyToRichesEventHandler::HackShowKeyEveryLevel);
  rows.Edits("KeyToRichesShowChestContent", "Show Chest Content", 2,
             &KeyToRichesEventHandler::showChestContent,
             &KeyToRichesEventHandler::ShowChestContent);
  rows.Edits("KeyToRichesLevelsCounter", "Levels Counter", 3,
             &KeyToRichesEventHandler::HackLevelsCounter,
             [](KeyToRichesEventHandler& keys, int levels) { keys.HackLevelsCounter() = levels; })
      .Range(0, 1000)
      .Otherwise("-1");
  rows.Button("KeyToRichesLevelMinus10", "-10 Levels", 4,
              &KeyToRichesEventHandler::LevelsCounterMinus10);
  rows.Button("KeyToRichesComplete10Levels", "+10 Levels", 5,
              &KeyToRichesEventHandler::LevelsCounterPlus10);
});
