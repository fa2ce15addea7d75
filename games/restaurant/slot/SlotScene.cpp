// The scene of the slot, the picture before it, and what the rest of the game tells them.

#include "app/SceneManagers.h"
#include "engine/scene/Resources.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/LDQSpinInfoController.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "ui/audio/Play.h"
#include "ui/stage/StageScenes.h"

namespace Larderlux {

// The static objects here register with the game as they are constructed, so nothing else needs to
// name them.
static const GameScene slot(kRestaurantGame, kSlotScene, [] {
  BuildStage(SceneType::Game, "Slot");
  PlayMusic(MusicType::Menu);
});

static const SceneManagers::Entry loading(kRestaurantGame, "LoadingPicture", {SceneType::Bootstrap},
                                          0, [](SceneObject& object) {
                                            // The object is stretched first, as it becomes the
                                            // parent of the picture made next.
                                            object.Stretch();
                                            Resources::Make("games/restaurant/hud/Loading",
                                                            &object);
                                          });

static const Step<int, bool> gained(kRestaurantGame, RestaurantHooks::Get().spinsGained, 0,
                                    [](int spins, bool recharge) {
                                      // Spins can be gained while the slot is not on the screen.
                                      // The flight is then left out and nothing is lost, because
                                      // the spins are booked before this step runs.
                                      if (auto* const screen = LDQSlotUIManager::Instance())
                                        screen->spinInfoController->StartSpinGetEffects(spins,
                                                                                        recharge);
                                    });

static const Step nextRival(kRestaurantGame, RestaurantHooks::Get().raidPaid, 0, [] {
  // A paid raid has used up the rival shown above the machine, so the next one is chosen, if there
  // is a screen to show him.
  if (auto* const screen = LDQSlotUIManager::Instance()) screen->ResetRaidOpponent();
});

}  // namespace Larderlux
