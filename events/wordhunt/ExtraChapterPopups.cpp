/*
 * Shows the event in two forms, both reading their numbers from ExtraChapterEventHandler. The
 * offer window gets its text once through Init and renews time and progress whenever the window
 * refreshes. The strip runs by itself from OnStart: DropIn slides it in, counts three seconds and
 * slides it out, while OnUpdate watches for a held press that ends it early. The two share
 * canClick, which says whether a press may dismiss the strip.
 */
#include "events/wordhunt/ExtraChapterPopups.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "events/wordhunt/ExtraChapterEventHandler.h"
#include "ui/audio/Play.h"

DESCRIBE(WGExtraChapterRewardsPopup, EventPopup) {
  REQUIRED(descriptionText, timeRemainingText, multiplierText, chapterBar, chapterBarText);
}
DESCRIBE(WGExtraChapterEventProgressPopup, Component) {
  REQUIRED(panel, timeRemainingText, currentMultiplierText);
}

// ---- what it offers ----

void WGExtraChapterRewardsPopup::Init(bool particpating) {
  const std::string text =
      particpating ? Localization::Localize("chapter_rewards_unlocked",
                                            "{0}X Chapter Rewards unlocked for a limited time!")
                   : Localization::Localize("complete_chapter",
                                            "Complete a Chapter to unlock {0}X Chapter Rewards!");
  descriptionText->SetText(Format(text, ExtraChapterEventHandler::Multiplier()));
  multiplierText->SetText(Concat(ExtraChapterEventHandler::Multiplier(), "X"));
}

void WGExtraChapterRewardsPopup::OnCreated() {
  window().refreshed.Add(this, &WGExtraChapterRewardsPopup::UpdateTimeRemaining);
}

void WGExtraChapterRewardsPopup::UpdateTimeRemaining() {
  ExtraChapterEventHandler& handler = *ExtraChapterEventHandler::_Instance;
  const bool runs = handler.TimeRemaining() > TimeSpan();
  timeRemainingText->SetText(runs ? handler.TimeRemainingFormatted() : "00:00");
  // Once the time is up the window stays open but offers no play button.
  window().playButton->object()->SetActive(runs);

  // Needs no check for an empty result, since the handler gives a bar in both of its cases, joined
  // or not.
  const EventProgress bar = *handler.GetProgressBar();
  chapterBar->SetValue(bar.value);
  chapterBar->fill->SetActive(bar.value > 0);
  chapterBarText->SetText(bar.text);
}

// ---- after a level ----

void WGExtraChapterEventProgressPopup::Init(float currentMultiplier) {
  currentMultiplierText->SetText(Format(
      Localization::Localize("chapter_complete_reward_upper", "{0} X CHAPTER COMPLETE REWARD"),
      currentMultiplier));
  ShowTime();
  canClick = false;
}

void WGExtraChapterEventProgressPopup::ShowTime() {
  // The handler clears _Instance when the event ends, which can happen while the strip is down.
  // The last time shown then stays.
  if (ExtraChapterEventHandler::_Instance)
    timeRemainingText->SetText(ExtraChapterEventHandler::_Instance->TimeRemainingFormatted());
}

Routine WGExtraChapterEventProgressPopup::DropIn() {
  constexpr float kUntilTheCardIsThere = 0.6f, kFall = 0.125f;
  constexpr Vec2 kAbove{0, 700};
  Init(ExtraChapterEventHandler::Multiplier());
  // Set before the wait, so that the strip is out of the way, 700 above its resting place at zero,
  // until its turn comes.
  panel->SetAnchored(kAbove);
  co_await Seconds(kUntilTheCardIsThere);
  PlaySound("Progress Update");
  co_await Tween::MoveAnchored(panel, {}, kFall).SetEase(Ease::kLinear);

  canClick = true;
  // Waits in steps of one second instead of three at once, so that the time left is renewed in
  // between.
  for (int second = 0; second < 3; ++second) {
    co_await Seconds(1);
    ShowTime();
  }
  co_await Tween::MoveAnchored(panel, kAbove, kFall).SetEase(Ease::kLinear);
  object()->SetActive(false);
}

void WGExtraChapterEventProgressPopup::OnUpdate() {
  constexpr float kPressToDismiss = 0.05f;  // seconds
  // A frame without a press starts the count over, so the press must be unbroken. With frames of
  // 0.02 seconds, two give 0.04 and the third, at 0.06, dismisses.
  pressed = canClick && Input::pointerDown() ? pressed + Time::delta() : 0;
  if (pressed >= kPressToDismiss) object()->SetActive(false);
}

// Runs when a pointer enters the strip or presses on it. Taking canClick away keeps such a press
// from dismissing it, until OnPointerExit gives it back.
void WGExtraChapterEventProgressPopup::Touched() {
  pressed = 0;
  canClick = false;
}
