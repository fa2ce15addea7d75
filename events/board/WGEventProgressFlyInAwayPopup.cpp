/*
 * Queues events and shows their progress one at a time while holding back the completion of the
 * level. SetUp fills the queue and sets the blocker; ShowPopup, started by OnStart, takes entries
 * off the front, fills the panel through SetUpUI and runs PlayFallAnimation for the usable ones.
 * When the queue is empty it closes the window. ReleaseLevel is called from both Close and
 * OnDisabled, so the level is also let go if the popup is disabled some other way.
 */
#include "events/board/WGEventProgressFlyInAwayPopup.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventLook.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"
#include "words/board/WordRegion.h"

DESCRIBE(WGEventProgressFlyInAwayPopup, Component) {
  REQUIRED(flyoutRectTransform, titleText, textProgress, look, rewardIconImage, progressSlider);
}

static constexpr auto kBlocker = LevelCompleteBlockerType::EVENT_PROGRESS_FLYAWAY;

void WGEventProgressFlyInAwayPopup::SetUp(WGEventHandler& handler, Action onCloseCallback) {
  // A handler already waiting keeps its first entry; the callback of the second call is dropped.
  for (const EventProgressPopupData& queued : eventsProgressPopupData)
    if (queued.eventHandler.get() == &handler) return;
  if (WordRegion* const board = WordRegion::instance())
    board->AddLevelCompleteBlocker(kBlocker, this);
  eventsProgressPopupData.push_back({&handler, onCloseCallback});
}

Routine WGEventProgressFlyInAwayPopup::ShowPopup() {
  while (!eventsProgressPopupData.empty()) {
    // Copied and taken off before the waits, since SetUp may add to the vector while the animation
    // plays.
    const EventProgressPopupData entry = eventsProgressPopupData.front();
    eventsProgressPopupData.erase(eventsProgressPopupData.begin());
    // An event that has ended or fails must not keep the level waiting.
    EventProgressStep step;
    if (entry.eventHandler && Guard::Run(this, [&] { step = SetUpUI(*entry.eventHandler); })) {
      co_await PlayFallAnimation(step);
      co_await Seconds(0.2);
    }
    Guard::Call(entry.onCLose);
  }
  Close();
}

EventProgressStep WGEventProgressFlyInAwayPopup::SetUpUI(WGEventHandler& handler) {
  const EventProgress standing = handler.GetProgressBar().value_or(EventProgress());
  // Without a step to show, before and after are the same standing, so the bar stays still.
  const EventProgressStep step =
      handler.GetProgressStep().value_or(EventProgressStep{standing, standing});
  look->Show(handler);
  titleText->SetText(handler.GetEventDisplayName());
  rewardIconImage->SetSprite(step.rewardPicture);
  textProgress->SetText(step.before.text);
  ShowBar(step.before.value);
  return step;
}

void WGEventProgressFlyInAwayPopup::ShowBar(float value) {
  progressSlider->SetValue(value);
  progressSlider->fill->SetActive(value > 0);
}

Routine WGEventProgressFlyInAwayPopup::PlayFallAnimation(EventProgressStep step) {
  // The pivot moves, not the position: from half a height below the panel to a quarter above its
  // top, which lowers the panel by 1.75 heights.
  constexpr Vec2 kAway{0.5f, -0.5f}, kInSight{0.5f, 1.25f};
  flyoutRectTransform->SetPivot(kAway);
  Tween::Pivot(flyoutRectTransform, kInSight, 0.5f);
  co_await Seconds(0.5);
  Tween::Number(this, step.before.value, step.after.value, 1,
                {this, &WGEventProgressFlyInAwayPopup::ShowBar})
      .OnComplete(this, [this, text = step.after.text] { SwitchText(text); });
  // Covers the bar's 1 s and the text's 0.3 s, and leaves 0.3 s to read the result.
  co_await Seconds(1.6);
  Tween::Pivot(flyoutRectTransform, kAway, 0.5f);
  co_await Seconds(0.5);
}

void WGEventProgressFlyInAwayPopup::SwitchText(const std::string& text) {
  Sequence(this)
      .Append(Tween::Scale(textProgress->object(), 1.2f, 0.2f))
      .Append(Tween::Scale(textProgress->object(), 1, 0.1f).SetEase(Ease::kInBack));
  Tween::Delay(this, 0.1f, [this, text] {
    textProgress->SetText(text);
    PlaySound("Progress Update");
  });
}

void WGEventProgressFlyInAwayPopup::ReleaseLevel() {
  if (WordRegion* const board = WordRegion::instance()) board->RemoveLevelCompleteBlocker(kBlocker);
}

void WGEventProgressFlyInAwayPopup::Close() {
  StopAllRoutines();
  ReleaseLevel();
  KVQWindow::CloseWindow(object());
}
