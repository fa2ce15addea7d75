#pragma once
// The button of everything that needs the network: a click first finds out whether the device is
// online, with a spinner meanwhile, and then tells its owner. What follows, also a message that
// there is no connection, is up to the owner, who may show the waiting state for work of its own.

#include "common/controls/MultiGraphicButton.h"

class PanelryNetworkedButton : public MultiGraphicButton {
 public:
  bool behaveAsNormalButton = false;  // no check; only `clicked`
  Ref<SceneObject> waitingDisplay;    // shown while waiting; else a wheel in its middle
  std::vector<Ref<SceneObject>> hiddenWhileWaiting;
  std::vector<Ref<Button>> subButtonsToControl;  // switched off while waiting

  Event<bool> OnConnectionClick;  // whether connected

  // As by a click. Who has begun something else since, or could not tap this button any more, is
  // not led here.
  void CheckConnectivity();
  bool isAsking() const;
  void WaitingStatus(bool waiting);
  // For who then needs an answer of his own before he can open anything: the wheel turns until he
  // has it. False as above, and nothing may open.
  void AskOn();
  bool IsAnswerWanted();

  // Whose listeners run just now. What they set off may go on with its wheel.
  static Ref<PanelryNetworkedButton>& told;

  void OnStart() override;
  void OnUpdate() override;
  void OnDisabled() override;

 protected:
  void Click() override;

 private:
  void OnClick();
  void OnPingDone(bool connected);
  void StopAsking();

  // When it was tapped.
  bool wasInReach_ = false;
  int begun_ = 0;
};
using PanelryNetworkedButtonMultiGraphic = PanelryNetworkedButton;
