/*
 * Opens the home page that the game's hack behaviour names, or else the main page, and then adds
 * one more row if the configuration lists any minigames.
 */
#include "debug/panel/BrannochDebugOptionsController.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugPanel.h"

namespace {

// Added beside the open page as a container of rows, not opened as a page.
class MinigameOptionsButton : public BrannochDebugOptionsParent<MinigameOptionsButton> {
  void List(DebugRows& rows) override {
    rows.In("QA Hacks");
    // The main page uses the same category, where this sort falls between Leagues at 6 and
    // Alphabet at 8.
    rows.Opens("MinigamesHacks", "Minigames Hacks", 7, "DebugOptions_Minigames");
  }
};

const DebugPage::Entry<MinigameOptionsButton> minigames(kAllGames);

}  // namespace

void BrannochDebugOptionsController::OpenGameSpecificOptionsController() {
  const std::string_view home = App::getBehavior()->hackBehavior->GetGameSpecificDebugOptions();
  DebugPanel::Open(DebugPage::Exists(home) ? home : DebugRows::kMain);
  if (!App::Configuration()->minigamesConfig->minigames.empty())
    DebugPanel::AddOptionContainer(MinigameOptionsButton::Instance());
}
