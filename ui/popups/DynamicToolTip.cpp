#include "ui/popups/DynamicToolTip.h"

#include "common/Extensions.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/OneAtATime.h"

#include <algorithm>
#include <utility>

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
  GotItButtonAction = settings.gotItCallback;
  PlaceToolTip(target, settings);

  GetOrAdd<Canvas>()->SetOrder(kAboveAll);
  GetOrAdd<FadeGroup>()->SetAlpha(0);
  object()->SetActive(true);
  const float seconds = settings.gotItCallback ? 0 : settings.displayDuration;
  if (!settings.ofALesson) return void(StartRoutine(Stay(seconds)));
  Tween::Alpha(object(), 1, kFadeIn);
  if (seconds > 0) FadeOut(seconds);
}

Routine DynamicToolTip::Stay(float seconds) {
  const auto isCovered = [this] { return OneAtATime::IsCovered(object()->parent()); };
  co_await While(isCovered);
  Tween::Alpha(object(), 1, kFadeIn);
  if (seconds > 0) FadeOut(seconds);
  co_await Until(isCovered);
  Dismiss();
}

// The tail stays on the target, while the bubble makes room for itself between the edges. It is as
// large on a board that has been scaled to fit.
void DynamicToolTip::PlaceToolTip(SceneObject* target, const ToolTipSettings& settings) {
  const Vec2 size{settings.width > 0 ? settings.width : top->box->width(),
                  settings.height > 0 ? settings.height : top->box->height()};
  const float above = target->worldPosition().y + top->object()->position().y + size.y;
  const bool hasRoom = settings.viewport || above + settings.offset.y < Screen::visible().top();
  const bool onTop = settings.topToolTip && hasRoom;
  top->object()->SetActive(onTop);
  bottom->object()->SetActive(!onTop);
  const ToolTipBubble& bubble = onTop ? *top : *bottom;
  SceneObject& box = *bubble.box;
  box.SetSize(size);
  object()->SetParent(target, false);
  ResetLocal(object());
  if (const Vec2 across = target->ToWorld({1, 0}) - target->ToWorld({0, 0}); across.Length() > 0)
    object()->SetScale(1 / across.Length());
  const float away = box.height() / 2 * (onTop ? 1 : -1);
  bubble.object()->SetAnchored(bubble.object()->anchored() + Vec2{0, away} + settings.offset);
  bubble.pick->SetAnchored({0, -away});
  viewport_ = settings.viewport;
  across_ = -1;
  KeepOffTheEdges();
}

// Again when the screen has changed its shape, or the target its place.
void DynamicToolTip::KeepOffTheEdges() {
  const Rect screen = Screen::visible();
  const float across = (object()->worldPosition().x - screen.left()) / screen.w;
  if (std::exchange(across_, across) == across) return;
  SceneObject& box = *(top->object()->active() ? top : bottom)->box;
  box.SetPosition({(0.5f - across) * 0.9f * box.width(), 0});
  if (!viewport_) return;
  const Vec2 place = box.worldPosition();
  box.SetWorldPosition({std::clamp(place.x, screen.left() + viewport_->minX * screen.w,
                                   screen.left() + viewport_->maxX * screen.w),
                        std::clamp(place.y, screen.bottom() + viewport_->minY * screen.h,
                                   screen.bottom() + viewport_->maxY * screen.h)});
}

void DynamicToolTip::StandOver(SceneObject& bubble, SceneObject& pick, Vec2 place, float air,
                               const Rect& room) {
  const float half = bubble.worldRect().w / 2;
  const float x = std::max(room.left() + half, std::min(place.x, room.right() - half));
  bubble.SetWorldPosition({x, place.y + air});
  pick.SetWorldPosition({place.x, pick.worldPosition().y});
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
