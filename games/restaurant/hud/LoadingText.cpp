/*
 * Picks a saying when created and rewrites the label every half second; the dots go from three to
 * none, one, two and back to three, a round of two seconds.
 */
#include "games/restaurant/hud/LoadingText.h"

#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

namespace Larderlux {

DESCRIBE(LoadingText, Component) {
  REQUIRED(text);
  FIELDS(strings);
}

void LoadingText::OnCreated() {
  SetRandomString();
  StartRoutine(AppendDots());
}

void LoadingText::SetRandomString() {
  if (!strings.empty()) currentText = Random().Pick(strings);
}

void LoadingText::LoopDots() {
  dots += '.';
  if (dots.size() > 3) dots.clear();
}

Routine LoadingText::AppendDots() {
  for (;; LoopDots()) {
    text->SetText(currentText + dots);
    co_await Seconds(0.5);
  }
}

}  // namespace Larderlux
