// How lightning levels show on buttons, in the list and at the end of a level.

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "events/board/WGEventProgressFlyInAwayPopup.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "events/lightning/LightningDisplay.h"
#include "events/lightning/LightningLevelsEventHandler.h"
#include "events/lightning/LightningPopups.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/WGWindowManager.h"

// ---- texts ----

std::string LightningLevelsEventHandler::GetLightningEventNameLoc() {
  return Localization::Localize("lightning_levels_upper", "LIGHTNING LEVELS");
}

std::string LightningLevelsEventHandler::GetLightningEventProgress(bool spaced) {
  return CountText(eventProgress.CompletedCount, Econ.RequiredLevels, spaced);
}

std::string LightningLevelsEventHandler::GetMainMenuButtonText() {
  // With 3 of 10 levels won the button reads LIGHTNING LEVELS with 3/10 on the line below, both at
  // size 25.
  return Format("<size={0}>{1}\n{2}</size>", "25", GetLightningEventNameLoc(),
                GetLightningEventProgress(false));
}

bool LightningLevelsEventHandler::ShowEventUI(LayoutType, DisplayContext context) {
  if (PlayerHooks::Get().playingDailyChallenge()) return false;
  // After a level the button shows only while a win still waits to fly to it; TakeShownWin ends
  // that. Elsewhere it shows when the next level will be struck or a struck one still has its
  // countdown.
  if (context == DisplayContext::LevelComplete) return isLevelClearSuccessful;
  return IsReady() || (levelProgress.CountdownInSeconds >= 1 && IsPlayingLightningLevel());
}

// ---- windows ----

void LightningLevelsEventHandler::OnPressed(bool inLevel) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  if (EventCompleted()) return;
  ShowLightningPopup();
  AmplitudePluginHelper::lastFeatureAccessPoint =
      inLevel ? lightninglevels_gameplay_event_button : lightninglevels_lobby_event_button;
}

static bool Stays(const SceneObject* window) {
  // A window on its way out counts as gone, so a press during its closing can open a new one.
  return window && !window->Get<KVQWindow>()->leaving();
}

// Above another window it does not wait for its turn. There are two queues, but only one popup.
void LightningLevelsEventHandler::ShowLightningPopup() {
  WGWindowManager* const windows = WGWindowManager::Instance();
  if (!windows || (popup_ && Stays(popup_->object()))) return;
  // The list gives way, and comes back afterwards.
  const bool fromList = static_cast<bool>(OnMyPopupWasClosed_action);
  // A fly-out is used only above a window that stays. With no such window, or when the list is the
  // one giving way, the popup takes its turn in the ordinary queue.
  popup_ = Stays(windows->CurrentWindow()) && !fromList
               ? MetaGame().ShowPanelryFlyOut<WGLightningLevelsPopup>()
               : MetaGame().ShowPanelryMonolith<WGLightningLevelsPopup>();
}

bool LightningLevelsEventHandler::HasValidQueuedWindows() const {
  // UpdateTimer asks this, so the countdown also halts for the event's own popup, whichever queue
  // it went into.
  return LightningDisplay::HasValidQueuedWindows() || popup_;
}

void LightningLevelsEventHandler::ShowLightningProgressInGamePopup() {
  if (auto* const flyIn = MetaGame().ShowPanelryMonolith<WGEventProgressFlyInAwayPopup>())
    flyIn->SetUp(*this);
}

std::optional<EventProgressStep> LightningLevelsEventHandler::GetProgressStep() {
  const auto at = [this](int count) {
    // The leading colons reach the type; inside this class the plain name means the method
    // EventProgress(). With 3 of 10 won, the step runs from 3 to 4.
    return ::EventProgress::Of(count, Econ.RequiredLevels, "{0} / {1}");
  };
  return EventProgressStep{at(eventProgress.CompletedCount), at(eventProgress.CompletedCount + 1)};
}

// ---- a win flies to the event's button ----

Routine LightningLevelsEventHandler::DoLevelCompleteEventProgressAnimation(
    WGEventButtonV2* eventButton, WGEventButtonV2* eventProgressUI, WGLevelClearPopup*) {
  // ShowWin holds the buttons by Ref, not as raw pointers, and tests them again after its waits.
  return ShowWin(eventButton, eventProgressUI);
}

static Tween FadeIn(WGEventButtonV2* button, float seconds) {
  // Without a button an empty Tween comes back, so callers can chain SetDelay without a test of
  // their own.
  return button ? Tween::Alpha(button->canvasGroup->object(), 1, seconds).From(0) : Tween();
}

Routine LightningLevelsEventHandler::ShowWin(Ref<WGEventButtonV2> eventButton,
                                             Ref<WGEventButtonV2> eventProgressUI) {
  // The player has already seen this count, so nothing flies; the button fades in and the routine
  // waits 1.5 seconds.
  if (eventProgress.CompletedCount <= CacheOverallEventProgress) {
    FadeIn(eventButton, 1);
    co_await Seconds(1.5);
    co_return;
  }
  FadeIn(eventButton, 0.8f).SetDelay(0.1f);
  co_await Seconds(0.5);
  if (eventButton && eventProgressUI) {
    // A copy of the icon makes the flight, so the one in the panel stays where it is.
    const SceneObject* const icon = eventProgressUI->icon->object();
    co_await WGEventButtonV2::FlyProgress(SceneObject::Copy(icon, icon->parent()), eventProgressUI,
                                          eventButton);
  }
  // Only now does the win count as shown. Done before the comparison at the top, this would make
  // the counts equal and skip the flight.
  TakeShownWin();
  if (eventButton) co_await Tween::PunchScale(eventButton->object(), {0.25f, 0.25f}, 0.35f);

  if (!IsRewardReadyToCollect()) co_return;
  co_await Seconds(1);
  // OnLevelComplete may have opened the popup already, and then that one is used. The routine
  // lasts until popup_ is empty, so whoever waits for it goes on only after the popup is gone.
  if (!popup_) popup_ = MetaGame().ShowPanelryFlyOut<WGLightningLevelsPopup>();
  while (popup_) co_await NextFrame();
}

void LightningLevelsEventHandler::TakeShownWin() {
  CacheOverallEventProgress = eventProgress.CompletedCount;
  isLevelClearSuccessful = false;
  UpdateProgress();
}
