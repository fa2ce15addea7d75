#include "games/forest/chests/GVQMysteryChestFTUXPopup.h"

#include "engine/ui/controls/Button.h"
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

#include <algorithm>

namespace Groveline {

using This = GVQMysteryChestFTUXPopup;
static const auto described = Describe<This, WGHintButtonDemoPopup>("GVQMysteryChestFTUXPopup")
                                  .Required("ftux_window", &This::ftux_window)
                                  .Required("tip_window", &This::tip_window)
                                  .Required("tip_left", &This::tip_left)
                                  .Required("tip_right", &This::tip_right)
                                  .Required("letsGoBtn", &This::letsGoBtn)
                                  .Required("gotBtn", &This::gotBtn);

void This::OnStart() {
  MarkShowing();
  ftux_window->SetActive(true);
  tip_window->SetActive(false);
  targetButtonObject = tip_window;
  letsGoBtn->clicked.Add(this, &This::ShowTip);
  gotBtn->clicked.Add(this, [this] { OnClick_UseHint(); });
}

static const LineWord* WordOfTheChest() {
  const ChestLocData* const placement = GVQMysteryChestManager::Instance()->PlacementInPlay();
  const WordRegion* const board = WordRegion::instance();
  if (!placement || !board || placement->ChestsData.empty()) return nullptr;
  const auto word = static_cast<size_t>(placement->ChestsData.front().WordIndex);
  return word < board->lines.size() ? board->lines[word].get() : nullptr;
}

void This::ShowTip() {
  const LineWord* const word = WordOfTheChest();
  auto* const overlay = GameMaskOverlay::Instance();
  if (!word || !overlay) return OnClick_UseHint();
  ftux_window->SetActive(false);
  tip_window->SetActive(true);

  // Its pivot is its upper left corner.
  const Vec2 corner = word->cells.front()->object()->ToWorld({-154, -100});
  const float rightmost = tip_right->worldPosition().x - tip_window->worldRect().size().x;
  tip_window->SetWorldPosition(
      {std::max(tip_left->worldPosition().x, std::min(corner.x, rightmost)), corner.y});

  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  overlay->SetOptions(Color{0, 0, 0, 0}, 0, 0);
  overlay->ShowOverlay({word->object(), tip_window});
}

}  // namespace Groveline
