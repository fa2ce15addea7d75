/*
 * Shows a prize and runs its light, a looping tween that StopFlash ends by restoring the tint kept
 * by Init.
 */
#include "events/bonus/BonusGameWheelWedge.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(BonusGameWheelWedge, Component) {
  REQUIRED(label, icon, wedgeHighlighter);
  FIELDS(fitToWidth);
}

void BonusGameWheelWedge::Init(std::string_view amount, const SpriteRef& picture) {
  label->SetText(amount);
  icon->SetSprite(picture);
  // Scales to the wanted width and keeps the proportions: 48 by 60 becomes 96 by 120. The check
  // avoids a division by zero.
  if (const Vec2 drawn = icon->wantedSize(); drawn.x > 0)
    icon->object()->SetSize(drawn * (fitToWidth / drawn.x));
  // Must be read before the first Flash, which goes through StopFlash and restores this tint.
  wedgeColor = wedgeHighlighter->tint();
}

void BonusGameWheelWedge::Flash(Color color, float duration, float startDelay, float endDelay) {
  StopFlash();
  flashSeq =
      Sequence(this)
          .Wait(startDelay)
          .Append(Tween::Tint(wedgeHighlighter->object(), color, duration).SetEase(Curve::Flash(2)))
          .Wait(endDelay)
          .SetLoops(-1);
}

void BonusGameWheelWedge::StopFlash() {
  flashSeq.Kill();
  wedgeHighlighter->SetTint(wedgeColor);
}
