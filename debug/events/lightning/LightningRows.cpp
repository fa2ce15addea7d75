#include "debug/panel/DebugPage.h"
#include "events/lightning/LightningWordsHandler.h"

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("Lightning Words Specific");
  rows.Button("ResetLightningWordsEventProgress", "Reset Progress", 7,
              &LightningWordsHandler::Hack_ResetLightningWordsEventProgress);
});
