// What Raid Madness shows on the card of a completed level. The card may go at any wait.

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/panel/NextRewardPopup.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "events/points/madness/RaidMadnessEventHandler.h"
#include "ui/audio/Play.h"
#include "words/completion/WGLevelClearPopup.h"

// Where the icon stands, and as large.
static SceneObject* CopyOfIcon(const WGEventButtonV2& entry, SceneObject* parent) {
  const SceneObject* const icon = entry.icon->object();
  SceneObject* const copy = SceneObject::Copy(icon, parent);
  // The world position is set last, so that the new anchor and size cannot leave the copy
  // displaced.
  copy->SetAnchor({0.5f, 0.5f});
  copy->SetSize(icon->size());
  copy->SetWorldPosition(icon->worldPosition());
  return copy;
}

Routine RaidMadnessEventHandler::DoLevelCompleteEventProgressAnimation(
    WGEventButtonV2* eventButton, WGEventButtonV2* eventProgressUI, WGLevelClearPopup* popup) {
  // References replace the raw pointers before the first wait, so each later step can test whether
  // its object still exists. Without a separate progress entry, the button plays both parts.
  const Ref<WGEventButtonV2> button = eventButton;
  const Ref<WGEventButtonV2> entry = eventProgressUI ? eventProgressUI : eventButton;
  const Ref<SceneObject> card = popup->object();
  if (!button) co_return;

  // The tally is already 0 by now, so the shown number tells whether this level earned points.
  // Without any, the button just fades in, and the routine goes on only for a reward already
  // reached.
  if (shownInLevel_ < 1) {
    Tween::Alpha(button->canvasGroup->object(), 1, 1).From(0);
    co_await Seconds(1.5);
    if (!HasReachedReward()) co_return;  // else one is left over from an interrupted game
  } else {
    Tween::Alpha(button->canvasGroup->object(), 1, 0.8f).From(0).SetDelay(0.1f);
    co_await Seconds(0.5);
    if (button && entry) co_await FlyPoints(button, entry);
  }
  // Set here as well as on landing, because the flight may have been skipped or cut short.
  EventButtonDisplayPoints = PointsCollected();
  co_await HandOutRewards(button, entry, card);
}

Routine RaidMadnessEventHandler::FlyPoints(Ref<WGEventButtonV2> button,
                                           Ref<WGEventButtonV2> entry) {
  constexpr float kFlight = 0.65f;
  SceneObject* const icon = CopyOfIcon(*entry, entry->object());
  const Vec2 target = button->object()->worldPosition();
  const Action landed(this, [this, button, entry, icon] {
    // The level's number drops to 0 in the same step in which the button takes the new total, so
    // the points seem to move from one to the other.
    shownInLevel_ = 0;
    EventButtonDisplayPoints = PointsCollected();
    PlaySound("Dig");
    UpdateProgress();
    // When both are the same object, fading the entry would hide the button that has just received
    // the points.
    if (entry != button) Tween::Alpha(entry->canvasGroup->object(), 0, 1).From(1);
    if (button->efxUpdate) button->efxUpdate->Play();
    icon->Destroy();
  });
  // Different easing for X and Y bends the path into a curve. The icon lands after 0.15 + 0.05 +
  // 0.65 = 0.85 seconds, and the button's punch adds 0.35.
  const Tween flight = Sequence(entry)
                           .Append(Tween::Scale(icon, 1.15f, 0.15f).SetEase(Ease::kOutBack))
                           .Wait(0.05f)
                           .Append(Tween::WorldX(icon, target.x, kFlight).SetEase(Ease::kOutSine))
                           .Join(Tween::WorldY(icon, target.y, kFlight).SetEase(Ease::kInCirc))
                           .Join(Tween::Scale(icon, 1, kFlight))
                           .Call(landed)
                           .Append(Tween::PunchScale(button->object(), {0.25f, 0.25f}, 0.35f));
  co_await flight;
}

Routine RaidMadnessEventHandler::HandOutRewards(Ref<WGEventButtonV2> button,
                                                Ref<WGEventButtonV2> entry, Ref<SceneObject> card) {
  // One level can reach several rewards, so each pass hands out one and then looks again.
  while (card && HasReachedReward()) {
    co_await Seconds(1);
    // Must come before ShowRewardCollection, which otherwise returns no window.
    suppressRewardCollectionPopup = false;
    co_await DoRewardSequence(button, entry, card);
    if (!card) co_return;

    const int collectedBefore = ProgressLevel();
    const Ref<SceneObject> window = ShowRewardCollection();
    // Waits until the window is gone. If there was none, this passes at once and the next test
    // ends the routine.
    co_await While([&window] { return static_cast<bool>(window); });
    // An unchanged level means the reward was not taken. Going on would offer the same one again
    // straight away.
    if (!card || ProgressLevel() == collectedBefore) co_return;  // it waits for the next level

    if (!HasCollectedAllRewards()) {
      if (auto* const next = MetaGame().ShowPanelryFlyOut<NextRewardPopup>()) {
        next->SetUp(*this);
        co_await next->PlayNextRewardSequence(button);
      }
    }
    // Runs after the preview of the next reward, so the progress moves on to the new step only
    // then.
    UpdateProgress();
  }
  // Also reached when the loop never ran, so a finished ladder still opens the event's window,
  // provided the card is there.
  if (card && HasCollectedAllRewards()) ShowPopup(false);
}

Routine RaidMadnessEventHandler::DoRewardSequence(Ref<WGEventButtonV2> eventButton,
                                                  Ref<WGEventButtonV2> eventProgressUI,
                                                  Ref<SceneObject> popup) {
  constexpr float kFlight = 0.65f;
  if (!eventButton || !eventProgressUI || !popup) co_return;
  SceneObject* const icon = CopyOfIcon(*eventProgressUI, popup);
  // The copy takes its look and size from the progress entry but starts at the button, where the
  // points have landed.
  icon->SetWorldPosition(eventButton->object()->worldPosition());
  icon->SetScale(1);
  icon->DestroyAfter(kFlight + 1.25f);
  Tween::Scale(icon, 8, kFlight).SetEase(Ease::kOutBack);
  Tween::Move(icon, popup->position() + Vec2{0, 160}, kFlight).SetEase(Ease::kOutSine);
  // Waits 0.65 + 1.25 = 1.9 seconds, the same time after which the icon is destroyed, so the
  // caller opens the reward window as the icon goes. Change both together.
  co_await Seconds(kFlight + 1.25f);
}
