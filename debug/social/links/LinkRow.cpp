// A link's action by hand, on the general page.

#include "debug/panel/DebugPage.h"
#include "social/links/DeeplinkComponent.h"

static const DebugPage::More onGeneral(kAllGames, "DebugOptions_General", [](DebugRows& rows) {
  rows.In("Deeplinks");
  rows.Edits("SetDeeplink", "Set Deeplink", 7, &DeeplinkComponent::HACK_actionString);
});
