/*
 * Draws the row of chest icons, reading the board's list of chests when the update notification
 * comes, or taking its numbers from a caller when autoUpdate is off.
 */
#include "games/forest/chests/MysteryChestStatView.h"

#include "app/NotificationCenter.h"
#include "engine/ui/graphics/Image.h"
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "games/forest/chests/GVQMysteryChestUI.h"

#include <algorithm>

namespace Groveline {

DESCRIBE(MysteryChestStatView, Component) {
  REQUIRED(parent);
  FIELDS(chestIcons, autoUpdate);
  FUNCTIONS(UpdateMysteryChestStatView);
}

void MysteryChestStatView::OnCreated() {
  // A view that is told its numbers never becomes Instance, so flying chests keep heading for the
  // board's row.
  if (autoUpdate) Instance = this;
  NotificationCenter::DefaultCenter()->AddObserver(this, kUpdate);
}

void MysteryChestStatView::UpdateMysteryChestStatView() {
  if (!autoUpdate) return;
  if (!GVQMysteryChestManager::IsFeatureUnlocked()) return parent->SetActive(false);
  const GVQMysteryChestUI* const board = GVQMysteryChestUI::Instance();
  if (!board) return;
  const int total = static_cast<int>(board->mysteryChestTiles.size());
  SetBalanceNow(GetCollectedChestCount(), total);
  parent->SetActive(total > 0);
}

void MysteryChestStatView::SetBalanceNow(int collected, int total) {
  for (int index = 0; Image* const icon : chestIcons) {
    // With 1 collected of 3 and five icons, the first is in colour, two are grey and two are
    // hidden.
    icon->SetColor(index < collected ? Color{1, 1, 1, 1} : Color{0.6f, 0.6f, 0.6f, 0.55f});
    icon->object()->SetActive(index++ < total);
  }
}

int MysteryChestStatView::GetCollectedChestCount() const {
  const GVQMysteryChestUI* const board = GVQMysteryChestUI::Instance();
  if (!board) return 0;
  return static_cast<int>(
      std::ranges::count(board->mysteryChestTiles, true, &MysteryChest::collected));
}

SceneObject* MysteryChestStatView::GetTileIcon(int index) const {
  return chestIcons[std::clamp(index, 0, static_cast<int>(chestIcons.size()) - 1)]->object();
}

Vec2 MysteryChestStatView::GetNextTileIconPosition() const {
  // One collected chest gives icon 0. With none, -1 is clamped to 0 by GetTileIcon.
  return GetTileIcon(GetCollectedChestCount() - 1)->worldPosition();
}

// Turns the icon transparent but leaves it active; the next SetBalanceNow gives its colour back.
void MysteryChestStatView::HideIcon(int index) {
  GetTileIcon(index)->Get<Image>()->SetColor({1, 1, 1, 0});
}

}  // namespace Groveline
