#pragma once
// What the screens and widgets of the block puzzle share: the spotlight over the board, and ripples
// that run over it ring by ring.

#include "engine/data/Geometry.h"
#include "engine/scene/Callback.h"

#include <vector>

class SceneObject;

namespace Tessarock {

class TKQGameplayUIHelper {
 public:
  using Content = std::vector<SceneObject*>;
  static constexpr Color kClear{0, 0, 0, 0}, kDark{0, 0, 0, 0.785f};

  // Only the content, and the piece being dragged, can be touched until it closes.
  static void ShowGameplayOverlay(Color bgColor, bool setBgColorInstantly,
                                  const Content& contentToShow);
  static void ShowGameplayOverlay(Color bgColor, const Content& contentToShow);
  static void ShowGameplayOverlay(const Content& contentToShow);
  static void CloseGameplayOverlay(bool immediate, Action onOverlayClosed = {});

  // For a card or bubble that explains something.
  static void PopUp(SceneObject* explanation);

  // Ring k holds the cells that are k steps away from the centre.
  static std::vector<std::vector<int>> GetGridRingedPattern(int center);
  static void PlayLevelIntroAnimation(int pulseOrigin);
  static void PlayLevelClearAnimation();
};

}  // namespace Tessarock
