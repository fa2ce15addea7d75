#include "events/frame/panel/WGEventButtonV2.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventLook.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/RewardView.h"
#include "net/PanelryNetworkedButton.h"

using V2 = WGEventButtonV2;
using WithReward = WGEventButtonV2_Reward;
static const auto described = Describe<V2, Component>("WGEventButtonV2")
                                  .Required("canvasGroup", &V2::canvasGroup)
                                  .Required("icon", &V2::icon)
                                  .Required("buttonLabel", &V2::buttonLabel)
                                  .Field("notifBadgeIcon", &V2::notifBadgeIcon)
                                  .Field("eventButton", &V2::eventButton)
                                  .Field("efxUpdate", &V2::efxUpdate);
static const auto withReward =
    Describe<WithReward, V2>("WGEventButtonV2_Reward").Required("reward", &WithReward::reward);

static constexpr float kOffside = -500;

void V2::OnStart() {
  if (eventButton) eventButton->OnConnectionClick.Add(this, &V2::OnButtonClick);
}

void V2::Initialize(WGEventHandler& handler) {
  eventHandler = &handler;
  type_ = handler.EventType();
  if (auto* const look = object()->GetBelow<EventLook>(true)) look->Show(handler);
}

void V2::Refresh() {
  if (!eventHandler) return;
  buttonLabel->SetText(eventHandler->GetMainMenuButtonText());
  if (notifBadgeIcon) notifBadgeIcon->object()->SetActive(eventHandler->IsRewardReadyToCollect());
}

void V2::OnButtonClick(bool isConnected) {
  if (!eventHandler || !eventHandler->IsOnShow()) return OnEventEnded();
  eventHandler->OnMainMenuButtonPressed(isConnected);
}

void V2::OnEventEnded() {
  Tween::AnchoredX(object(), kOffside, 1).SetEase(Ease::kInBack).OnComplete(this, [this] {
    object()->Destroy();
  });
}

void V2::ShowIntroAnimation() {
  if (!running()) return;
  canvasGroup->SetAlpha(0);
  StartRoutine(SlideIn());
}

Routine V2::SlideIn() {
  co_await EndOfFrame();  // it has its place by then
  const Vec2 place = object()->anchored();
  Tween::MoveAnchored(object(), place, 1).From(place + Vec2{kOffside, 0}).SetEase(Ease::kOutBack);
  Tween::Alpha(canvasGroup->object(), 1, 1);
}

Routine V2::FlyProgress(Ref<SceneObject> copy, Ref<V2> from, Ref<V2> to) {
  constexpr float kFlight = 0.65f;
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
  PlayEventSound("Dig");
  if (!to->efxUpdate) co_return;
  to->efxUpdate->object()->SetActive(true);
  to->efxUpdate->Play();
}

void WithReward::Initialize(WGEventHandler& handler) {
  V2::Initialize(handler);
  UpdateReward();
}

void WithReward::UpdateReward() {
  if (eventHandler) reward->Show(eventHandler->GetCurrentReward());
}
