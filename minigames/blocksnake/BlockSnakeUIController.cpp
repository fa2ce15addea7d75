#include "minigames/blocksnake/BlockSnakeUIController.h"

#include "app/support/CompanyDevices.h"
#include "common/controls/InputEventsHandler.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "minigames/blocksnake/BlockSnakeManager.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames::SnackBlock {

using This = BlockSnakeUIController;
static const auto described = Describe<This, Component>("BlockSnakeUIController")
                                  .Required("dragInput", &This::dragInput)
                                  .Required("mainCanvasGroup", &This::mainCanvasGroup)
                                  .Required("mainCanvas", &This::mainCanvas)
                                  .Required("pauseCanvas", &This::pauseCanvas)
                                  .Required("FtuxUI", &This::FtuxUI)
                                  .Required("testButtons", &This::testButtons)
                                  .Required("quitCanvasButton", &This::quitCanvasButton)
                                  .Required("resumeCanvasButton", &This::resumeCanvasButton)
                                  .Function("OnClick_Fail", &This::OnClick_Fail)
                                  .Function("OnClick_Win", &This::OnClick_Win);

static BlockSnakeManager& Game() {
  return *BlockSnakeManager::Instance();
}

void This::OnStart() {
  if (auto* const session = MinigameManager::Instance())
    session->OnPauseClicked.Add(this, &This::OnClick_Pause);
  quitCanvasButton->clicked.Add(this, &This::OnClick_Quit);
  resumeCanvasButton->clicked.Add(this, &This::OnClick_Resume);
  dragInput->HandleDragAction.Add(this, &This::DragInput_HandleDragAction);
  testButtons->SetActive(CompanyDevices::CompanyDevice());
}

InputEventsHandler* This::GetDragInput() const {
  return dragInput;
}

void This::ShowFTUX() {
  showingFtux = true;
  FtuxUI->SetActive(true);
}

void This::DragInput_HandleDragAction(float) {
  showingFtux = false;
  FtuxUI->SetActive(false);
}

void This::HideUIForPopup(bool showingPopup) const {
  mainCanvasGroup->SetAlpha(showingPopup ? 0 : 1);
  mainCanvas->SetVisible(!showingPopup);
}

void This::UpdateUI(bool paused) const {
  pauseCanvas->SetActive(paused);
}

void This::Pause(bool paused) const {
  MinigameAudioController::Instance()->PlayButtonSound();
  Game().OnPauseInput(paused);
  UpdateUI(paused);
}

void This::OnClick_Quit() {
  if (!pauseCanvas->active()) return;
  UpdateUI(false);
  if (auto* const windows = MinigamesUIController::Instance()) windows->ShowGameOver();
}

void This::OnClick_Fail() {
  Game().HandleFailed();
}

void This::OnClick_Win() {
  Game().HandleComplete();
}

}  // namespace KVQ::Minigames::SnackBlock
