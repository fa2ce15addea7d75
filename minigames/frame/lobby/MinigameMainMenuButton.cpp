// The lobby's way to the mini-games, there once one of them may be played.

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/start/Bootstrapper.h"
#include "minigames/frame/MinigamePacks.h"
#include "ui/stage/StageEntry.h"
#include "ui/stage/StagePart.h"

#include <algorithm>

namespace KVQ::Minigames {

class MinigameMainMenuButton : public EntrySource {
 public:
  EntryState State() const override { return {.hidden = !AnyIsOpen()}; }

  // So that the list has its pictures when it opens.
  void OnStart() override {
    if (AnyIsOpen()) MinigamePacks::Fetch(MinigamePacks::kFramework);
  }

 private:
  static bool AnyIsOpen() {
    const auto isOpen = [](const MiniGame& row) {
      return row.enabled && row.UnlockLevel() <= MetaGame().PlayerLevel();
    };
    return Bootstrapper::DeeplinkedWhichMinigame() >= 0 ||
           std::ranges::any_of(App::Configuration()->minigamesConfig->minigames, isOpen);
  }
};

DESCRIBE(MinigameMainMenuButton, EntrySource) {}
static const StagePart entry(kWordGames, StagePart::RailLeft, 30, "minigames/frame/Entry");

}  // namespace KVQ::Minigames
