/*
 * Ties a button to an event: Initialize stores the handler, Refresh copies its text and badge, and
 * a press is passed on to it. The intro and the exit move the button sideways by the same
 * distance, and the exit destroys it at the end. FlyProgress belongs to no single button and links
 * two of them.
 */
#include "events/frame/panel/WGEventButtonV2.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventLook.h"
#include "events/frame/kit/RewardView.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"

DESCRIBE(WGEventButtonV2, Component) {
  REQUIRED(canvasGroup, icon, buttonLabel);
  FIELDS(notifBadgeIcon, eventButton, efxUpdate);
}
DESCRIBE(WGEventButtonV2_Reward, WGEventButtonV2) {
  REQUIRED(reward);
}

static constexpr float kOffside = -500;

void WGEventButtonV2::OnStart() {
  if (eventButton) eventButton->OnConnectionClick.Add(this, &WGEventButtonV2::OnButtonClick);
}

void WGEventButtonV2::Initialize(WGEventHandler& handler) {
  eventHandler = &handler;
  type_ = handler.EventType();
  if (auto* const look = object()->GetBelow<EventLook>(true)) look->Show(handler);
}

void WGEventButtonV2::Refresh() {
  if (!eventHandler) return;
  // While an animation counts on the label, a text set here would overwrite its number; the badge
  // is still brought up to date.
  if (!counting) buttonLabel->SetText(eventHandler->GetMainMenuButtonText());
  if (notifBadgeIcon) notifBadgeIcon->object()->SetActive(eventHandler->IsRewardReadyToCollect());
}

void WGEventButtonV2::OnButtonClick(bool isConnected) {
  // A press on a button whose event has gone or is no longer on show sends the button away instead
  // of reaching the handler.
  if (!eventHandler || !eventHandler->IsOnShow()) return OnEventEnded();
  eventHandler->OnMainMenuButtonPressed(isConnected);
}

void WGEventButtonV2::OnEventEnded() {
  Tween::AnchoredX(object(), kOffside, 1).SetEase(Ease::kInBack).OnComplete(this, [this] {
    object()->Destroy();
  });
}

void WGEventButtonV2::ShowIntroAnimation() {
  if (!running()) return;
  // Hidden until SlideIn has moved it aside, or it could be seen at its place for a frame.
  canvasGroup->SetAlpha(0);
  StartRoutine(SlideIn());
}

Routine WGEventButtonV2::SlideIn() {
  co_await EndOfFrame();  // it has its place by then
  const Vec2 place = object()->anchored();
  // A place at x = 100 gives a start at -400; kOutBack runs a little past 100 before it settles.
  Tween::MoveAnchored(object(), place, 1).From(place + Vec2{kOffside, 0}).SetEase(Ease::kOutBack);
  Tween::Alpha(canvasGroup->object(), 1, 1);
}

Routine WGEventButtonV2::FlyProgress(Ref<SceneObject> copy, Ref<WGEventButtonV2> from,
                                     Ref<WGEventButtonV2> to) {
  constexpr float kFlight = 0.65f;
  // Both copy and to must exist at the call, since they are read at once. All three are checked
  // again after the flight, which takes 0.15 + 0.05 + 0.65 = 0.85 seconds, time enough for a
  // button to be destroyed.
  const Vec2 size = copy->scale(), target = to->icon->object()->worldPosition();
  Sequence flight(copy);
  flight.Append(Tween::Scale(copy, size * 1.15f, 0.15f).SetEase(Ease::kOutBack))
      .Wait(0.05f)
      .Append(Tween::WorldX(copy, target.x, kFlight).SetEase(Ease::kOutSine))
      .Join(Tween::WorldY(copy, target.y, kFlight).SetEase(Ease::kInCirc))
      .Join(Tween::Scale(copy, size, kFlight));
  co_await Tween(flight);

  if (copy) copy->Destroy();
  if (from) Tween::Alpha(from->canvasGroup->object(), 0, 1);
  if (!to) co_return;
  PlaySound("Dig");
  if (!to->efxUpdate) co_return;
  to->efxUpdate->object()->SetActive(true);
  to->efxUpdate->Play();
}

void WGEventButtonV2_Reward::Initialize(WGEventHandler& handler) {
  // The base stores eventHandler, without which UpdateReward does nothing.
  WGEventButtonV2::Initialize(handler);
  UpdateReward();
}

void WGEventButtonV2_Reward::UpdateReward() {
  if (eventHandler) reward->Show(eventHandler->GetCurrentReward());
}
