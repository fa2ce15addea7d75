/*
 * Gives the card a timer and fades. SetUp chooses the group to show by the connection and restarts
 * the clock, which OnFixedStep runs up to timeToDisplay_. A touch, the end of that time and an
 * opening window all lead to DisableMe, which fades the card out and then closes its window.
 */
#include "ui/windows/FlyoutDefinition.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/touch/Input.h"
#include "net/NetworkConnectivityPinger.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/WGWindowManager.h"

#include <utility>

DESCRIBE(FlyoutDefinition, DisplayWordDefinition) {
  REQUIRED(definitionGroup, InternetConnectionGroup);
  FIELDS(timeToDisplayDefinition, timeToDisplayInternetConnection, timeToDisplayTutorialMessage,
         tutorialGroup);
}

// ---- what it shows ----

void FlyoutDefinition::SetUp() {
  // The card may be asked for again while it fades out: that fade is stopped, and the updates that
  // a touch or the timer had switched off go on.
  closing_.Kill();
  SetEnabled(true);
  // Remembered until the first appearance, where OnEnabled compares it to notice a touch that
  // began in between.
  if (!appeared_) begun_ = Input::begun();
  const bool connected = NetworkConnectivityPinger::Connected();
  definitionGroup->SetActive(connected);
  InternetConnectionGroup->SetActive(!connected);
  timeToDisplay_ = connected ? timeToDisplayDefinition : timeToDisplayInternetConnection;
  currentDisplayTime_ = 0;
}

void FlyoutDefinition::OpenButLoad(std::string_view word) {
  SetUp();
  DisplayWordDefinition::OpenButLoad(word);
  if (tutorialGroup) tutorialGroup->SetActive(false);
}

// What is known needs no connection.
void FlyoutDefinition::Init(const Json& definition) {
  // Restarts the clock, so that the time spent on loading isn't taken from the time to read.
  SetUp();
  definitionGroup->SetActive(true);
  InternetConnectionGroup->SetActive(false);
  timeToDisplay_ = timeToDisplayDefinition;
  DisplayWordDefinition::Init(definition);
}

void FlyoutDefinition::ShowFTUXMessage() {
  definitionGroup->SetActive(false);
  InternetConnectionGroup->SetActive(false);
  if (tutorialGroup) tutorialGroup->SetActive(true);
  timeToDisplay_ = timeToDisplayTutorialMessage;
}

// ---- how it comes and goes ----

void FlyoutDefinition::OnCreated() {
  if (auto* const windows = WGWindowManager::Instance())
    windows->onWindowOpened.Add(this, [this](bool) { DisableMe(); });
}

void FlyoutDefinition::OnEnabled() {
  constexpr float kFadeIn = 0.3f;
  DisplayWordDefinition::OnEnabled();
  auto* const group = GetOrAdd<FadeGroup>();
  const bool first = !std::exchange(appeared_, true);
  if (first && begun_ != Input::begun()) return Disable();  // he has gone on before it came
  group->SetAlpha(first ? 0 : 1);
  if (first) Tween::Alpha(object(), 1, kFadeIn);
}

void FlyoutDefinition::OnFixedStep() {
  if (currentDisplayTime_ < timeToDisplay_) {
    currentDisplayTime_ += Time::fixedStep();
  } else {
    SetEnabled(false);
    DisableMe();
  }
}

bool FlyoutDefinition::checkTouchedMe() const {
  return Input::pointerDown();
}

void FlyoutDefinition::DisableMe() {
  // Several causes may come together; a fade-out that runs isn't started anew.
  if (closing_.active()) return;
  Tween::KillAll(object());
  // KillAll may have cut the fade-in short, so the alpha first goes up to 1.
  closing_ = Sequence(this)
                 .Append(Tween::Alpha(object(), 1, 0.1f))
                 .Append(Tween::Alpha(object(), 0, 0.3f))
                 .OnComplete(this, &FlyoutDefinition::Disable);
}

void FlyoutDefinition::Disable() {
  KVQWindow::CloseWindow(object());
}
