#pragma once
// The screen of Word Snake: the surface that takes the finger, the pause, and the lesson that holds
// a first game until the first drag.

#include "engine/scene/Component.h"

class InputEventsHandler;

namespace KVQ::Minigames::SnackBlock {

class BlockSnakeUIController : public Component {
 public:
  Ref<InputEventsHandler> dragInput;
  Ref<Canvas> mainCanvas;  // of the garden
  Ref<SceneObject> pauseCanvas, FtuxUI;
  Ref<SceneObject> testButtons;
  Ref<Button> quitCanvasButton, resumeCanvasButton;
  bool showingFtux = false;

  InputEventsHandler* GetDragInput() const { return dragInput; }
  void ShowFTUX();
  void HideUIForPopup(bool showingPopup);
  void UpdateUI(bool paused) const { pauseCanvas->SetActive(paused); }

  void OnClick_Pause() { Pause(true); }
  void OnClick_Resume() { Pause(false); }
  void OnClick_Quit();
  void OnClick_Fail();
  void OnClick_Win();
  void DragInput_HandleDragAction(float obj);

  void OnStart() override;

 private:
  void Pause(bool paused) const;
};

}  // namespace KVQ::Minigames::SnackBlock
