/*
 * Enabling the window lifts the uncrated tiles, the anchor and the ad controller's hint group
 * above a dimming overlay. A preview then lights one letter and stores its tiles in selectedTiles,
 * and a filled list blocks further previews until cancelling empties it. The hint button cancels
 * first and then closes, and the window's own close is handed to the overlay as its callback.
 */
#include "games/rescue/popups/PWQHintPickerPopup.h"

#include "economy/ads/AdsUIController.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "ui/windows/CloseOnce.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

using namespace Pawlexa;

DESCRIBE(PWQHintPickerPopup, Component) {
  REQUIRED(chooseLetterText, confirmGroup, uiAnchor);
  FIELDS(bgDimAlpha);
  FUNCTIONS(OnCancelClicked, OnHintButtonClicked);
}

// Without a board the list is empty, so the loops over it simply do nothing.
static PWQGameUIController::LetterTiles AllTiles() {
  const auto* const board = PWQGameUIController::Instance();
  return board ? board->AllLetterTiles() : PWQGameUIController::LetterTiles();
}

// The flag serves as an array index: entry 0 holds the plain look, entry 1 the lit one. SwapSprite
// takes the opposite of animated.
static void Highlight(PWQLetterTile& tile, bool lit, bool animated) {
  const auto& board = *PWQGameUIController::Instance();
  tile.SwapSprite(board.tileSprites[lit], board.tileFonts[lit], !animated);
}

bool PWQHintPickerPopup::IsShowing() {
  const auto* const windows = WGWindowManager::Instance();
  return windows && windows->ShowingWindow<PWQHintPickerPopup>();
}

void PWQHintPickerPopup::OnEnabled() {
  std::vector<SceneObject*> lifted;
  for (const PWQLetterTile* const tile : AllTiles())
    if (!tile->HasCrate()) lifted.push_back(tile->object());
  lifted.push_back(uiAnchor);
  if (const auto* const ads = AdsUIController::Instance()) {
    uiAnchor->SetAnchored(uiAnchor->anchored() + Vec2{0, ads->GetBannerAdHeight()});
    lifted.push_back(ads->PickerHintButtonGroup());
  }
  auto* const overlay = GameMaskOverlay::Instance();
  if (!overlay) return;
  overlay->SetOptions(Color{0, 0, 0, bgDimAlpha}, 0.15f, 0.15f);
  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  overlay->ShowOverlay(lifted);
}

void PWQHintPickerPopup::DoPowerupPreview(PWQLetterTile* clickedTile) {
  if (!selectedTiles.empty()) return;
  for (PWQLetterTile* const tile : AllTiles()) {
    // With tiles A, B, A and a tap on the first A, both As are lit and stored, while B goes plain
    // at once and is dimmed.
    const bool same = tile->myCharacter() == clickedTile->myCharacter();
    Highlight(*tile, same, same);
    if (!same) {
      tile->ToggleOverlay(true, 0.1f, bgDimAlpha);
      continue;
    }
    selectedTiles.push_back(tile);
    tile->ToggleOverlay(false, 0, 0.5f);
    tile->object()->MoveToFront();
  }
  chooseLetterText->object()->SetActive(false);
  confirmGroup->SetActive(true);
}

void PWQHintPickerPopup::OnCancelClicked() {
  // The exchange empties the member before the loop, which lets the next preview start. A stored
  // tile may be gone by now, hence the null test.
  for (const auto& tile : std::exchange(selectedTiles, {}))
    if (tile) Highlight(*tile, false, true);
  chooseLetterText->object()->SetActive(true);
  confirmGroup->SetActive(false);
  DisableAllTileOverlays();
}

void PWQHintPickerPopup::OnHintButtonClicked() {
  OnCancelClicked();
  CloseWindow();
}

void PWQHintPickerPopup::CloseWindow() {
  DisableAllTileOverlays();
  GameMaskOverlay::Instance()->CloseOverlay(Action(this, [this] { CloseOnce(this); }));
}

void PWQHintPickerPopup::DisableAllTileOverlays() {
  for (PWQLetterTile* const tile : AllTiles()) tile->ToggleOverlay(false, 0.1f, 0.5f);
}
