#include "games/restaurant/store/LDQStoreUI.h"

#include "app/InPlaceOf.h"
#include "engine/scene/tweens/Tween.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQManager.h"
#include "ui/audio/Play.h"

namespace Larderlux {

DESCRIBE(LDQStoreUI, GameStoreUI) {}
static const InPlaceOf<GameStoreUI, LDQStoreUI> slidingStore(kRestaurantGame);

static void ShowBars(bool shown) {
  for (LDQFrontUIController* const front : Scenes::FindAll<LDQFrontUIController>())
    shown ? front->Show() : front->Hide();
}

void LDQStoreUI::Arrive() {
  PlaySound("StoreBell");
  After(0.35f, {}, [this] { shield->SetActive(false); });
  // No spin is spent where the player cannot see it.
  if (auto* const game = LDQManager::Instance()) game->SetIsAutoSpin(false);
  ShowBars(false);
  Tween::AnchoredX(object(), 0, 0.3f).From(1500.f);
}

// However it closes: a link closes it, too.
void LDQStoreUI::OnDisabled() {
  ShowBars(true);
}

void LDQStoreUI::RefreshPackItemDisplays() {
  FillPackItems();
  OnRefreshDisplay();
}

}  // namespace Larderlux
