#include "events/bonus/BonusGameWheelWedge.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

using This = BonusGameWheelWedge;
static const auto described = Describe<This, Component>("BonusGameWheelWedge")
                                  .Required("label", &This::label)
                                  .Required("icon", &This::icon)
                                  .Required("wedgeHighlighter", &This::wedgeHighlighter)
                                  .Field("fitToWidth", &This::fitToWidth);

void This::Init(std::string_view amount, const SpriteRef& picture) {
  label->SetText(amount);
  icon->SetSprite(picture);
  if (const Vec2 drawn = icon->wantedSize(); drawn.x > 0)
    icon->object()->SetSize(drawn * (fitToWidth / drawn.x));
  wedgeColor = wedgeHighlighter->tint();
}

void This::Flash(Color color, float duration, float startDelay, float endDelay) {
  StopFlash();
  flashSeq =
      Sequence(this)
          .Wait(startDelay)
          .Append(Tween::Tint(wedgeHighlighter->object(), color, duration).SetEase(Curve::Flash(2)))
          .Wait(endDelay)
          .SetLoops(-1);
}

void This::StopFlash() {
  flashSeq.Kill();
  wedgeHighlighter->SetTint(wedgeColor);
}
