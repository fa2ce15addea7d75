/*
 * Dims the screen around chosen content and sends waves of animation over the board. The overloads
 * for the overlay all end in the first, which lifts the content and then the layer of floating
 * shapes. The intro and clear animations share Ripple, which walks the rings around a cell and
 * starts each a little after the one inside it.
 */
#include "games/blocks/screens/TKQGameplayUIHelper.h"

#include "engine/data/Random.h"
#include "engine/scene/tweens/Tween.h"
#include "games/blocks/board/GamePlay.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

namespace Tessarock {

static constexpr float kOverlayFade = 0.15f, kRingDelay = 0.055f;

void TKQGameplayUIHelper::ShowGameplayOverlay(Color bgColor, bool setBgColorInstantly,
                                              const Content& contentToShow) {
  auto* const overlay = GameMaskOverlay::Instance();
  overlay->SetInteractable(true);
  overlay->SetBlockRaycasts(true);
  overlay->SetOptions(bgColor, setBgColorInstantly ? 0 : kOverlayFade, kOverlayFade);
  overlay->ShowOverlay(contentToShow);
  SceneObject* const floating = GamePlay::Instance()->floatingShapesLayer;
  overlay->ShowOverlay({floating});
  floating->MoveToFront();  // it may have been lifted before the content was
}

void TKQGameplayUIHelper::ShowGameplayOverlay(Color bgColor, const Content& contentToShow) {
  ShowGameplayOverlay(bgColor, false, contentToShow);
}

void TKQGameplayUIHelper::ShowGameplayOverlay(const Content& contentToShow) {
  ShowGameplayOverlay(kDark, false, contentToShow);
}

void TKQGameplayUIHelper::CloseGameplayOverlay(bool immediate, Action onOverlayClosed) {
  if (auto* const overlay = GameMaskOverlay::Instance())
    overlay->CloseOverlay(immediate, std::move(onOverlayClosed));
}

void TKQGameplayUIHelper::PopUp(SceneObject* explanation) {
  Tween::Scale(explanation, 1, 0.25f).From(0.8f).SetEase(Ease::kOutBack);
}

// Ring k holds the cells k steps away, counted along columns and rows. On a board of 9 by 9,
// centre 40 gives 31, 49, 39 and 41 as ring 1. Cells off the board are dropped, and the first
// empty ring ends the search. The centre itself is not checked, so it must lie on the board.
std::vector<std::vector<int>> TKQGameplayUIHelper::GetGridRingedPattern(int center) {
  const GridLayout& layout = GamePlay::Instance()->currentLevel->gridLayout;
  const int columns = layout.columnCount, rows = layout.rowCount();
  const int cx = center % columns, cy = center / columns;
  std::vector<std::vector<int>> rings = {{center}};
  for (int k = 1;; ++k) {
    std::vector<int> ring;
    const auto add = [&](int column, int row) {
      if (column >= 0 && column < columns && row >= 0 && row < rows)
        ring.push_back(row * columns + column);
    };
    add(cx, cy - k);
    add(cx, cy + k);
    for (int across = 1; across <= k; ++across) {
      const int along = k - across;
      add(cx - across, cy - along);
      add(cx + across, cy - along);
      // In the centre's own row the cells above and below are the same, so going on would add them
      // twice.
      if (along == 0) break;
      add(cx - across, cy + along);
      add(cx + across, cy + along);
    }
    if (ring.empty()) return rings;
    rings.push_back(std::move(ring));
  }
}

static void Ripple(int origin, float delay, void (GridCell::*play)(float)) {
  for (const std::vector<int>& ring : TKQGameplayUIHelper::GetGridRingedPattern(origin)) {
    for (const int cell : ring)
      (GamePlay::Instance()->cellGrid.at(size_t(cell)).get()->*play)(delay);
    delay += kRingDelay;
  }
}

void TKQGameplayUIHelper::PlayLevelIntroAnimation(int pulseOrigin) {
  Ripple(pulseOrigin, 0, &GridCell::PlayInitialAnimation);
}

void TKQGameplayUIHelper::PlayLevelClearAnimation() {
  // Cell 40 stands three times among the nine, so an even pick takes it one time in three. The
  // wave starts at 0.25 seconds, and its second ring follows at 0.36.
  static constexpr std::array kOrigins = {40, 44, 36, 0, 40, 8, 72, 80, 40};
  Ripple(Random().Pick(kOrigins), 0.25f, &GridCell::PlayLevelClearAnimation);
}

}  // namespace Tessarock
