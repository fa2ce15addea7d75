/*
 * Decides when play stands still and runs the pause menu that can hold it. Enabling and disabling
 * the menu's object sets and clears shownMenu, which IsHeld reads together with the session's
 * interruptions and ads; SecondsOfPlay asks IsHeld anew each frame.
 */
#include "minigames/frame/hud/MinigamePause.h"

#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames {

DESCRIBE(MinigamePauseMenu, Component) {
  REQUIRED(resume, quit);
}

static Ref<MinigamePauseMenu> shownMenu;

bool IsHeld() {
  const MinigameManager* const session = MinigameManager::Instance();
  const auto* const ads = ApplovinMaxPlugin::Instance();
  return shownMenu || (session && session->IsInterrupted()) || (ads && ads->showingAd());
}

Routine SecondsOfPlay(float seconds) {
  while (seconds > kTimeSlack) {
    co_await NextFrame();
    // Held frames take nothing off: a wait of 3 seconds with a pause of 2 in it ends about 5
    // seconds after it began.
    if (!IsHeld()) seconds -= Time::delta();
  }
}

void MinigamePauseMenu::OnEnabled() {
  shownMenu = this;
}

void MinigamePauseMenu::OnDisabled() {
  shownMenu = nullptr;
}

void MinigamePauseMenu::ToggleCurrent() {
  auto* const menu = Scenes::FindFirst<MinigamePauseMenu>(true);
  if (!menu) return;
  if (menu->object()->active()) return menu->Resume();
  menu->resume->clicked.AddOnce(menu, &MinigamePauseMenu::Resume);
  menu->quit->clicked.AddOnce(menu, &MinigamePauseMenu::Quit);
  menu->object()->SetActive(true);
  Audio().PlayButtonSound();
}

bool MinigamePauseMenu::LeaveShown() {
  if (!shownMenu) return false;
  // Raised as the button's own event, so that whatever else listens to it runs too, not just
  // Resume.
  shownMenu->resume->clicked();
  return true;
}

void MinigamePauseMenu::Resume() {
  object()->SetActive(false);
  Audio().PlayButtonSound();
}

void MinigamePauseMenu::Quit() {
  // A Quit that arrives when the menu is already closed must not bring up the game-over window.
  if (!object()->active()) return;
  object()->SetActive(false);
  MinigamesUIController::Instance()->ShowGameOver();
}

}  // namespace KVQ::Minigames
