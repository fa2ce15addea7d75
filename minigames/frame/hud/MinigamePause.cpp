#include "minigames/frame/hud/MinigamePause.h"

#include "minigames/frame/MinigameManager.h"

namespace KVQ::Minigames {

static Ref<Component> shownMenu;

class MinigamePauseMenu : public Component {
 public:
  void OnEnabled() override { shownMenu = this; }
  void OnDisabled() override { shownMenu = nullptr; }
};

DESCRIBE(MinigamePauseMenu, Component) {}

bool IsHeld() {
  const MinigameManager* const session = MinigameManager::Instance();
  return shownMenu || (session && session->IsInterrupted());
}

}  // namespace KVQ::Minigames
