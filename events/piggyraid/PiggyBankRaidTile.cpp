/*
 * Plays the catch of a tile, whose own Canvas order lifts it above the darkened screen. The growth
 * runs beside the shake, and FlyAway waits for the shake alone.
 */
#include "events/piggyraid/PiggyBankRaidTile.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "ui/audio/Play.h"
#include "ui/themes/ScreenOverlay.h"

DESCRIBE(PiggyBankRaidTile, CellThing) {}

Routine PiggyBankRaidTile::FlyAway() {
  constexpr int kAboveTheDark = 6;
  Darken(true);
  GetOrAdd<Canvas>()->SetOrder(kAboveTheDark);
  PlaySound("RaidCaught");
  Tween::Scale(object(), 1.8f, 0.3f).SetEase(Ease::kOutBack);
  const Tween collectTween = Tween::ShakeRotation(object(), 30, 1.2f, 50);
  co_await collectTween;
  Darken(false);
  shaken();
}

void PiggyBankRaidTile::Darken(bool dark) {
  // OnDisabled calls this as well; without a change, the overlay is not touched.
  if (std::exchange(dark_, dark) == dark) return;
  if (ScreenOverlay* const overlay = ScreenOverlay::Instance())
    overlay->ToggleDarkener(dark, true, dark ? 0.1f : 0.4f);  // into the window that follows
}
