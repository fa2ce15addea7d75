#include "ui/popups/DynamicToolTip.h"

#include "common/Extensions.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

DESCRIBE(ToolTipBubble, Component) {
  REQUIRED(box, pick, text);
  FIELDS(gotItGroup, gotItButton);
}
DESCRIBE(DynamicToolTip, Component) {
  REQUIRED(top, bottom);
}

static constexpr float kFadeIn = 0.1f, kFadeOut = 0.2f;

void DynamicToolTip::OnCreated() {
  for (const Ref<ToolTipBubble>& bubble : {top, bottom})
    if (bubble->gotItButton)
      bubble->gotItButton->clicked.Add(this, &DynamicToolTip::HandleGotItClicked);
}

void DynamicToolTip::ShowToolTip(SceneObject* target, const ToolTipSettings& settings) {
  constexpr int kAboveAll = 90;
  for (const Ref<ToolTipBubble>& bubble : {top, bottom}) {
    bubble->text->SetText(settings.text);
    if (settings.maxFontSize != -1) bubble->text->SetSize(float(settings.maxFontSize));
    bubble->pick->SetActive(settings.showPick);
    if (bubble->gotItGroup) bubble->gotItGroup->SetActive(settings.showGotItButton);
  }
  top->object()->SetActive(settings.topToolTip);
  bottom->object()->SetActive(!settings.topToolTip);
  GotItButtonAction = settings.gotItCallback;
  PlaceToolTip(target, settings.topToolTip ? *top : *bottom, settings);

  GetOrAdd<Canvas>()->SetOrder(kAboveAll);
  GetOrAdd<FadeGroup>()->SetAlpha(0);
  object()->SetActive(true);
  Tween::Alpha(object(), 1, kFadeIn);
  if (settings.displayDuration > 0 && !settings.gotItCallback) FadeOut(settings.displayDuration);
}

// The tail stays on the target, while the bubble makes room for itself between the edges.
void DynamicToolTip::PlaceToolTip(SceneObject* target, const ToolTipBubble& bubble,
                                  const ToolTipSettings& settings) {
  SceneObject& box = *bubble.box;
  box.SetSize({settings.width > 0 ? settings.width : box.width(),
               settings.height > 0 ? settings.height : box.height()});
  object()->SetParent(target, false);
  ResetLocal(object());
  const float away = box.height() / 2 * (settings.topToolTip ? 1 : -1);
  bubble.object()->SetAnchored(bubble.object()->anchored() + Vec2{0, away} + settings.offset);
  bubble.pick->SetAnchored({0, -away});

  const Rect screen = Screen::visible();
  const float h = (target->worldPosition().x - screen.left()) / screen.w;
  box.SetAnchored(box.anchored() - Vec2{(h - 0.5f) * 0.9f * box.width(), 0});
  if (!settings.viewport) return;
  const PopupViewportSettings& part = *settings.viewport;
  const Vec2 place = box.worldPosition();
  box.SetWorldPosition({std::clamp(place.x, screen.left() + part.minX * screen.w,
                                   screen.left() + part.maxX * screen.w),
                        std::clamp(place.y, screen.bottom() + part.minY * screen.h,
                                   screen.bottom() + part.maxY * screen.h)});
}

// ---- its end ----

void DynamicToolTip::HandleGotItClicked() {
  GotItButtonAction();
}

void DynamicToolTip::Dismiss() {
  Tween::KillAll(object());
  FadeOut(0);
}

void DynamicToolTip::FadeOut(float delay) {
  Tween::Alpha(object(), 0, kFadeOut).SetDelay(delay).OnComplete(this, &DynamicToolTip::DestroyMe);
}

void DynamicToolTip::DestroyMe() {
  onDestroyAction();
  object()->Destroy();
}
