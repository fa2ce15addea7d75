/*
 * Puts a lightning countdown in the place of an event button and opens and closes the flyout of
 * the strike. ShowCountdown() picks a free button, hides it and builds the countdown there;
 * RemoveCountdown() destroys the countdown and brings the button back. Two displays can run side
 * by side, because the fade state of a hidden button tells the other one that the place is taken.
 */
#include "events/lightning/LightningDisplay.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/EventHooks.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/lightning/LightningFlyouts.h"
#include "ui/audio/Play.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/WordRegion.h"

DESCRIBE(LightningCountdownButton, Component) {
  REQUIRED(lightningWords, lightningLevels, icon, countdown, eventButton);
}

void LightningCountdownButton::OnCreated() {
  // Remembers the template's size before anything changes it, so that a size of 0 can restore it
  // later.
  defaultFontSize = countdown->size();
  eventButton->clicked.Add(this, [] {
    const WordRegion* const board = WordRegion::instance();
    // On a solved board the tap does nothing; without a board the list still opens.
    if (!board || !board->solved()) MetaGame().ShowWindow("WGEventsListPopup");
  });
}

void LightningCountdownButton::Setup(LightningEvents event) {
  icon->SetSprite(event == LightningEvents::LightningWords ? lightningWords : lightningLevels);
}

void LightningCountdownButton::SetupCountdownText(std::string_view text, int size) {
  countdown->SetText(text);
  countdown->SetSize(size == 0 ? defaultFontSize : static_cast<float>(size));
}

// ---- when a countdown stands still ----

bool LightningDisplay::HasValidQueuedWindows() {
  const WGWindowManager* const windows = WGWindowManager::Instance();
  return windows && windows->HasQueuedWindows();
}

bool LightningDisplay::IsLevelCovered() {
  const ApplovinMaxPlugin* const ads = ApplovinMaxPlugin::Instance();
  // One of these is enough. The ad plugin may be absent, which counts as no ad.
  return HasValidQueuedWindows() || MetaGame().overlaySceneShowing() || (ads && ads->showingAd()) ||
         EventHooks::Get().pointGainShowing();
}

// ---- the countdown ----

// The first, unless the other event's countdown stands there.
static SceneObject* FreeEventButton() {
  SceneObject* free = nullptr;
  for (const WGEventButton_Game* const button : Scenes::FindAll<WGEventButton_Game>()) {
    const auto* const fade = button->Get<FadeGroup>();
    // Hide() leaves this mark: a fade group that lets input through. A button without a fade group
    // is free.
    const bool taken = fade && !fade->blocksInput();
    // A runner-up is taken only while nothing else has been found, and any later button that is
    // not a runner-up replaces it. The result is null if every button is taken.
    if (!taken && (!free || !button->runnerUp)) free = button->object();
  }
  return free;
}

// Transparency and input change together. FreeEventButton() reads the input flag, so changing only
// the transparency would let the other countdown choose the same button.
static void Hide(SceneObject& button, bool hidden) {
  FadeGroup& fade = *button.GetOrAdd<FadeGroup>();
  fade.SetAlpha(hidden ? 0 : 1);
  fade.SetBlocksInput(!hidden);
}

void LightningDisplay::ShowCountdown() {
  // A second call keeps the countdown that stands. If no button is free, nothing is built and a
  // later call can try again.
  if (countdownButton) return;
  eventButton = FreeEventButton();
  if (!eventButton) return;
  Hide(*eventButton, true);
  countdownButton =
      Resources::Make<LightningCountdownButton>("events/lightning/countdown", eventButton);
  countdownButton->Setup(thisEvent);
  WordGameEventsController::OnEventHandlerProgress();  // the other events make room
}

// The other countdown may have had the first button, and have ended.
void LightningDisplay::KeepCountdownFirst() {
  if (!countdownButton || !eventButton->Get<WGEventButton_Game>()->runnerUp) return;
  // The countdown's own button counts as taken here, so this asks whether another one is free.
  // Without one, the countdown stays instead of being rebuilt in the same place.
  if (!FreeEventButton()) return;
  // Removal comes first, since ShowCountdown() does nothing while a countdown exists. It also
  // frees the old button for the new choice.
  RemoveCountdown();
  ShowCountdown();
}

void LightningDisplay::RemoveCountdown() {
  if (!countdownButton) return;
  countdownButton->object()->Destroy();
  if (eventButton) Hide(*eventButton, false);
}

// ---- the strike ----

void LightningDisplay::OpenStrikeFlyout() {
  // An earlier flyout is closed before its pointer is overwritten; otherwise CloseStrikeFlyout()
  // could no longer reach it.
  CloseStrikeFlyout();
  lightningStrikeFlyout = MetaGame().ShowPanelryFlyOut<WGLightningProgressPopup>();
  if (lightningStrikeFlyout) lightningStrikeFlyout->Setup(thisEvent);
}

void LightningDisplay::CloseStrikeFlyout() {
  // The pointer is emptied before the flyout closes, so a repeated call finds nothing to close.
  if (WGLightningProgressPopup* const flyout = std::exchange(lightningStrikeFlyout, nullptr))
    flyout->ClosePopup();
}

void LightningDisplay::PlayLightningSFX() {
  PlaySound("LightningSoundEffect");
}
