/*
 * Moves the points won in a level onto the event's button, one stretch at a time, and stops at
 * each reward they reach to hand it over. Play keeps the object alive for the whole show, Run
 * opens and ends it, and Climb repeats the round of flight, reward and next reward. current_ is
 * the count on the button and LevelPoints() what has still to fly; each flight shifts points from
 * the second to the first. The screen may go during any wait, so card, button and entry are
 * checked again afterwards.
 */
#include "games/forest/events/points/LevelEndClimb.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/RewardView.h"
#include "events/frame/panel/NextRewardPopup.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "ui/audio/Play.h"
#include "words/completion/WGLevelClearPopup.h"

#include <cmath>

namespace Groveline {

// Seconds: of one flight, and between two departures.
static constexpr float kFlight = 0.5f, kInterval = 0.11f;

// The cast leaves button_ null if the event's button is of another kind, and Play then skips the
// show.
LevelEndClimb::LevelEndClimb(Ladder ladder, WGEventButtonV2* eventButton,
                             WGEventButtonV2* eventProgressUI, WGLevelClearPopup* popup)
    : ladder_(std::move(ladder)),
      event_(*ladder_.event),
      button_(dynamic_cast<WGEventButtonV2_Reward*>(eventButton)),
      entry_(eventProgressUI),
      card_(popup->object()) {}

Routine LevelEndClimb::Play(Ladder ladder, WGEventButtonV2* eventButton,
                            WGEventButtonV2* eventProgressUI, WGLevelClearPopup* popup) {
  // A local of the routine, so it lives across the waits of Run and is gone when they end.
  LevelEndClimb climb(std::move(ladder), eventButton, eventProgressUI, popup);
  // Both buttons are marked even if the show is skipped below.
  for (WGEventButtonV2* const button : {eventButton, eventProgressUI})
    if (button) button->counting = true;
  if (climb.button_) co_await climb.Run();
}

int LevelEndClimb::LevelPoints() const {
  return event_.ProgressDisplayPoints();
}

bool LevelEndClimb::RewardReached() const {
  // Once all is collected, the points may still meet the last requirement, so that question comes
  // first.
  return !ladder_.allCollected() && event_.PointsCollected() >= event_.PointsRequired();
}

void LevelEndClimb::ShowCurrent() {
  if (button_) button_->buttonLabel->SetText(Format("{0}/{1}", current_, event_.PointsRequired()));
}

Routine LevelEndClimb::Run() {
  // Starts from the standing before the level: 23 points collected, 8 of them just now, begin at
  // 15.
  current_ = std::max(0, event_.PointsCollected() - LevelPoints());
  ShowCurrent();
  Tween::Alpha(button_->canvasGroup->object(), 1, 0.8f).From(0).SetDelay(0.1f);
  // A reward may be left over from a game that was killed before it was collected.
  if (LevelPoints() < 1 && !RewardReached()) co_return;

  co_await Seconds(1);
  co_await Climb();
  if (!card_) co_return;
  // Climb can stop with points left over, for instance after the last reward; they must not be
  // shown again.
  ladder_.setLevelPoints(0);
  if (ladder_.allCollected() && button_)
    Tween::Alpha(button_->canvasGroup->object(), 0, 0.1f).SetDelay(0.05f);
  co_await Seconds(1);
  if (card_ && ladder_.allCollected()) ladder_.showEnd();
  if (entry_) Tween::Alpha(entry_->canvasGroup->object(), 0, 0.8f);
}

Routine LevelEndClimb::Climb() {
  while (card_) {
    const int required = event_.PointsRequired();
    // Flies no further than the next reward. With 22 on the button, 30 required and 20 from the
    // level, 8 fly and 12 remain for the next round.
    if (const int points = std::min(LevelPoints(), required - current_); points > 0) {
      co_await PlayPointCollectionSequence(points);
      ladder_.setLevelPoints(LevelPoints() - points);
      current_ += points;
    }
    if (!card_ || !RewardReached()) co_return;

    // Collecting is recognised by a change in the event's points; an unchanged total means the
    // reward was not taken.
    const int before = event_.PointsCollected();
    co_await RewardSequence();
    // Not collected, it waits for the next level.
    if (ladder_.allCollected() || event_.PointsCollected() == before) co_return;
    // If collecting took 30 off a total of 42, 12 remain, all from this level, and the button
    // starts again at 0.
    current_ = std::max(0, event_.PointsCollected() - LevelPoints());
    ShowCurrent();
    if (entry_) entry_->buttonLabel->SetText(ToText(LevelPoints()));
    if (ladder_.revealsEachReward) co_await SecondsOrTouch(1);
    if (card_ && (ladder_.revealsEachReward || !RewardReached())) co_await PlayNextRewardSequence();
    if (button_) button_->UpdateReward();
  }
}

// It ends with the last departure; the count and the flights go on for a moment.
Routine LevelEndClimb::PlayPointCollectionSequence(int points) {
  // At most ten icons, however many the points: 25 points fly as ten icons while the labels count
  // all 25 in 0.5 + 10 * 0.11 = 1.6 seconds.
  const int icons = std::min(points, 10);
  // Holds copies of the figures, because it goes on counting after this routine has ended and
  // Climb has changed the originals.
  const auto count = [button = button_, entry = entry_, from = current_, left = LevelPoints(),
                      required = event_.PointsRequired(), points](float share) {
    // Both labels use the same rounded number, so their sum never wavers. Halfway through 25
    // points, 12.5 becomes 13: from 10 and 25 the labels go to 23 and 12.
    const auto moved = std::lround(static_cast<double>(share) * points);
    if (button) button->buttonLabel->SetText(Format("{0}/{1}", from + moved, required));
    if (entry) entry->buttonLabel->SetText(ToText(left - moved));
  };
  Tween::Number(card_, 0, 1, kFlight + kInterval * icons, count).SetEase(Ease::kLinear);
  for (int flown = 0; flown < icons; ++flown) {
    FlyIcon();
    co_await Seconds(kInterval);
  }
}

// Where it stands, and as large.
static SceneObject* CopyOf(const SceneObject* original, SceneObject* parent) {
  SceneObject* const copy = SceneObject::Copy(original, parent);
  copy->SetAnchor({0.5f, 0.5f});
  copy->SetSize(original->size());
  copy->SetWorldPosition(original->worldPosition());
  return copy;
}

void LevelEndClimb::FlyIcon() {
  if (!card_ || !button_ || !entry_) return;
  const SceneObject* const to = button_->icon->object();
  SceneObject* const icon = CopyOf(entry_->icon->object(), card_);
  Sequence(icon)
      .Append(Tween::WorldX(icon, to->worldPosition().x, kFlight).SetEase(Ease::kOutSine))
      .Join(Tween::WorldY(icon, to->worldPosition().y, kFlight).SetEase(Ease::kOutCubic))
      .Join(Tween::Scale(icon, to->width() / icon->width(), kFlight))
      .Call([icon, button = button_] {
        if (button && button->efxUpdate) button->efxUpdate->Play();
        PlaySound("Plop");
        icon->Destroy();
      });
}

Routine LevelEndClimb::RewardSequence() {
  co_await SecondsOrTouch(0.5);
  if (card_ && button_) {
    // Refreshed first, as the copy below is taken from what the button shows.
    button_->UpdateReward();
    SceneObject* const reward = CopyOf(button_->reward->object(), card_);
    const Vec2 to = card_->worldPosition() + Vec2{0, 160};
    const bool rises = to.y > reward->worldPosition().y;
    Tween::Scale(reward, 2.5f, 0.5f).From(0.f);
    Tween::WorldX(reward, to.x, 0.5f).SetEase(Ease::kOutSine);
    // Going up, the reward overshoots and settles; going down, it first draws back a little.
    Tween::WorldY(reward, to.y, 0.5f).SetEase(rises ? Ease::kOutBack : Ease::kInBack);
    reward->DestroyAfter(1);
  }
  co_await SecondsOrTouch(1);
  if (!card_) co_return;
  // Shared with the callback, which may come after this routine has given up on a vanished card
  // and its locals are gone.
  const auto closed = std::make_shared<bool>(false);
  ladder_.showReward([closed] { *closed = true; });
  while (card_ && !*closed) co_await NextFrame();
}

Routine LevelEndClimb::PlayNextRewardSequence() {
  auto* const next = MetaGame().ShowPanelryFlyOut<NextRewardPopup>();
  // If the window does not open, the climb simply goes on without it.
  if (!next) co_return;
  next->SetUp(event_);
  co_await next->PlayNextRewardSequence(button_.get());
  if (!ladder_.revealsEachReward) co_await Seconds(0.5);
}

}  // namespace Groveline
