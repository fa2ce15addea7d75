#include "minigames/arrows/ArrowWheelUIController.h"

#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "minigames/arrows/ArrowWheelGameManager.h"
#include "minigames/arrows/ArrowWheelLogic.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames::ArrowWheel {

using This = ArrowWheelUIController;
using Game = ArrowWheelGameManager;
static const auto described = Describe<This, Component>("ArrowWheelUIController")
                                  .Required("MainCanvas", &This::MainCanvas)
                                  .Required("GameScreen", &This::GameScreen)
                                  .Required("PauseScreen", &This::PauseScreen)
                                  .Required("InfoText", &This::InfoText)
                                  .Required("CheckMark", &This::CheckMark)
                                  .Required("XMark", &This::XMark)
                                  .Required("HeartsDisplay", &This::HeartsDisplay)
                                  .Required("TapArea", &This::TapArea)
                                  .Required("ButtonContinue", &This::ButtonContinue)
                                  .Required("ButtonQuit", &This::ButtonQuit)
                                  .Required("ButtonResume", &This::ButtonResume);

Routine SecondsOfPlay(float seconds) {
  while (seconds > kTimeSlack) {
    co_await NextFrame();
    if (!IsHeld()) seconds -= Time::delta();
  }
}

void This::InitKestrelSingleton() {
  Game::Instance()->OnPlayingStateChanged.Add(this, &This::OnPlayingStateChanged);
  TapArea->clicked.Add(this, &This::OnTapped);
  ButtonContinue->clicked.Add(this, &This::OnContinueButtonClicked);
  ButtonQuit->clicked.Add(this, &This::OnQuitButtonClicked);
  ButtonResume->clicked.Add(this, &This::OnResumeButtonClicked);
  MinigameManager* const session = MinigameManager::Instance();
  if (!session) return;
  session->TogglePopupWindow.Add(this, &This::TogglePopupWindow);
  session->OnPauseClicked.Add(this, &This::OnPauseClicked);
  session->OnRestartMinigame.Add(this, &This::OnRestartClicked);
}

void This::OnTapped() {
  if (!Game::Instance()->IsPlaying() || IsHeld()) return;
  ArrowWheelLogic::Instance()->FireArrow();
  SetActiveInfoText(false);
}

void This::UpdateUIHearts(int currentHearts) {
  ButtonContinue->object()->SetActive(false);
  HeartsDisplay->UpdateLivesDisplay(currentHearts);
}

void This::ShowMark(SceneObject* mark) {
  if (CheckMark->active() || XMark->active()) return;
  mark->SetActive(true);
  After(0.5f, "marks", {this, &This::HideFeedbacks});
}

void This::HideFeedbacks() {
  CheckMark->SetActive(false);
  XMark->SetActive(false);
}

void This::TogglePopupWindow(bool showing) {
  MainCanvas->SetAlpha(showing ? 0 : 1);
}

// ---- pause ----

void This::ShowPause(bool paused) {
  GameScreen->SetVisible(!paused);
  PauseScreen->SetActive(paused);
}

void This::OnPauseClicked() {
  if (PauseScreen->active()) return;
  MinigameAudioController::Instance()->PlayButtonSound();
  ShowPause(true);
}

void This::OnResumeButtonClicked() {
  MinigameAudioController::Instance()->PlayButtonSound();
  ShowPause(false);
}

void This::OnQuitButtonClicked() {
  MinigamesUIController* const windows = MinigamesUIController::Instance();
  if (!windows || !PauseScreen->active()) return;
  ShowPause(false);  // it would lie over the window
  windows->ShowGameOver();
}

// ---- without a frame ----

void This::OnPlayingStateChanged(bool isPlaying) {
  if (!isPlaying && !Game::Instance()->inMinigameFramework)
    ButtonContinue->object()->SetActive(true);
}

void This::OnContinueButtonClicked() {
  Game::Instance()->StartNewLevel();
}

}  // namespace KVQ::Minigames::ArrowWheel
