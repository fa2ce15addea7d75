/*
 * Joins the player's taps to the field and the pause screen. At the start each button gets its
 * handler, and from then on everything runs through events. A tap fires an arrow, the field asks
 * back for a check or a cross, and pausing swaps the game screen for the pause screen. When play
 * stops outside the framework, a button offers the next level.
 */
#include "minigames/arrows/ArrowWheelUIController.h"

#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "minigames/arrows/ArrowWheelGameManager.h"
#include "minigames/arrows/ArrowWheelLogic.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames::ArrowWheel {

DESCRIBE(ArrowWheelUIController, Component) {
  REQUIRED(GameScreen, PauseScreen, InfoText, CheckMark, XMark, HeartsDisplay, TapArea,
           ButtonContinue, ButtonQuit, ButtonResume);
}

void ArrowWheelUIController::InitKestrelSingleton() {
  ArrowWheelGameManager::Instance()->OnPlayingStateChanged.Add(
      this, &ArrowWheelUIController::OnPlayingStateChanged);
  TapArea->clicked.Add(this, &ArrowWheelUIController::OnTapped);
  ButtonContinue->clicked.Add(this, &ArrowWheelUIController::OnContinueButtonClicked);
  ButtonQuit->clicked.Add(this, &ArrowWheelUIController::OnQuitButtonClicked);
  ButtonResume->clicked.Add(this, &ArrowWheelUIController::OnResumeButtonClicked);
  // Without a session the game runs alone, and there are no pause or restart events to listen to.
  MinigameManager* const session = MinigameManager::Instance();
  if (!session) return;
  session->OnPauseClicked.Add(this, &ArrowWheelUIController::OnPauseClicked);
  session->OnRestartMinigame.Add(this, &ArrowWheelUIController::OnRestartClicked);
}

void ArrowWheelUIController::OnTapped() {
  if (!ArrowWheelGameManager::Instance()->IsPlaying() || IsHeld()) return;
  ArrowWheelLogic::Instance()->FireArrow();
  SetActiveInfoText(false);
}

void ArrowWheelUIController::UpdateUIHearts(int currentHearts) {
  // Showing the hearts also takes away the button that OnPlayingStateChanged brings up.
  ButtonContinue->object()->SetActive(false);
  HeartsDisplay->UpdateLivesDisplay(currentHearts);
}

void ArrowWheelUIController::ShowMark(SceneObject* mark) {
  // A mark that is up keeps its half second and a new one is dropped, so the two do not lie over
  // each other: a cross 0.3 seconds after a check is not shown.
  if (CheckMark->active() || XMark->active()) return;
  mark->SetActive(true);
  After(0.5f, "marks", {this, &ArrowWheelUIController::HideFeedbacks});
}

void ArrowWheelUIController::HideFeedbacks() {
  CheckMark->SetActive(false);
  XMark->SetActive(false);
}

// ---- pause ----

void ArrowWheelUIController::ShowPause(bool paused) {
  GameScreen->SetVisible(!paused);
  PauseScreen->SetActive(paused);
}

void ArrowWheelUIController::OnPauseClicked() {
  // A second press while paused makes no sound and changes nothing.
  if (PauseScreen->active()) return;
  Audio().PlayButtonSound();
  ShowPause(true);
}

void ArrowWheelUIController::OnResumeButtonClicked() {
  Audio().PlayButtonSound();
  ShowPause(false);
}

void ArrowWheelUIController::OnQuitButtonClicked() {
  MinigamesUIController* const windows = MinigamesUIController::Instance();
  // Leaving works only from the pause screen, and only with a window to go to; otherwise the
  // screen stays as it is.
  if (!windows || !PauseScreen->active()) return;
  ShowPause(false);  // it would lie over the window
  windows->ShowGameOver();
}

// ---- without a frame ----

void ArrowWheelUIController::OnPlayingStateChanged(bool isPlaying) {
  if (!isPlaying && !ArrowWheelGameManager::Instance()->inMinigameFramework)
    ButtonContinue->object()->SetActive(true);
}

void ArrowWheelUIController::OnContinueButtonClicked() {
  ArrowWheelGameManager::Instance()->StartNewLevel();
}

}  // namespace KVQ::Minigames::ArrowWheel
