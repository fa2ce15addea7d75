/*
 * Ties the pause, the lesson and the test buttons to the game. OnStart subscribes the handlers,
 * and after that clicks, drags and popups drive the rest. The pause has no flag of its own: it is
 * the active state of pauseCanvas, which UpdateUI switches. The lesson is kept both in showingFtux
 * and in the active state of FtuxUI, and the two change together.
 */
#include "minigames/blocksnake/BlockSnakeUIController.h"

#include "app/support/CompanyDevices.h"
#include "common/controls/InputEventsHandler.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "minigames/blocksnake/BlockSnakeManager.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames::SnackBlock {

DESCRIBE(BlockSnakeUIController, Component) {
  REQUIRED(dragInput, mainCanvas, pauseCanvas, FtuxUI, testButtons, quitCanvasButton,
           resumeCanvasButton);
  FUNCTIONS(OnClick_Fail, OnClick_Win);
}

void BlockSnakeUIController::OnStart() {
  // Without a session the screen's own buttons and the drag are still wired.
  if (auto* const session = MinigameManager::Instance()) {
    session->OnPauseClicked.Add(this, &BlockSnakeUIController::OnClick_Pause);
    session->TogglePopupWindow.Add(this, &BlockSnakeUIController::HideUIForPopup);
  }
  quitCanvasButton->clicked.Add(this, &BlockSnakeUIController::OnClick_Quit);
  resumeCanvasButton->clicked.Add(this, &BlockSnakeUIController::OnClick_Resume);
  dragInput->HandleDragAction.Add(this, &BlockSnakeUIController::DragInput_HandleDragAction);
  testButtons->SetActive(CompanyDevices::CompanyDevice());
}

void BlockSnakeUIController::ShowFTUX() {
  showingFtux = true;
  FtuxUI->SetActive(true);
}

// The length of the drag is ignored: the first movement ends the lesson, and later drags just
// repeat the same two assignments.
void BlockSnakeUIController::DragInput_HandleDragAction(float) {
  showingFtux = false;
  FtuxUI->SetActive(false);
}

void BlockSnakeUIController::HideUIForPopup(bool showingPopup) {
  mainCanvas->SetVisible(!showingPopup);
}

void BlockSnakeUIController::Pause(bool paused) const {
  Audio().PlayButtonSound();
  UpdateUI(paused);
}

void BlockSnakeUIController::OnClick_Quit() {
  // UpdateUI(false) below closes this gate, so a second click on quit does not ask for the game
  // over again.
  if (!pauseCanvas->active()) return;
  UpdateUI(false);
  if (auto* const windows = MinigamesUIController::Instance()) windows->ShowGameOver();
}

void BlockSnakeUIController::OnClick_Fail() {
  Game().HandleFailed();
}

void BlockSnakeUIController::OnClick_Win() {
  Game().HandleComplete();
}

}  // namespace KVQ::Minigames::SnackBlock
