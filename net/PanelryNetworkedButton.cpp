#include "net/PanelryNetworkedButton.h"

#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "net/NetworkConnectivityPinger.h"

DESCRIBE(PanelryNetworkedButton, MultiGraphicButton) {
  FIELDS(behaveAsNormalButton, waitingDisplay, hiddenWhileWaiting, subButtonsToControl,
         OnConnectionClick);
  FUNCTIONS(CheckConnectivity);
}

void PanelryNetworkedButton::OnStart() {
  MultiGraphicButton::OnStart();
  clicked.AddOnce(this, &PanelryNetworkedButton::OnClick);
}

// Asked anew each time: a window may give the button another task while it is open.
void PanelryNetworkedButton::OnClick() {
  if (!behaveAsNormalButton) CheckConnectivity();
}

void PanelryNetworkedButton::CheckConnectivity() {
  NetworkConnectivityPinger* const pinger = NetworkConnectivityPinger::Instance();
  if (!pinger) return OnConnectionClick(false);
  if (!pinger->OnPingDone.empty()) return;
  WaitingStatus(true);
  pinger->OnPingDone.Add(this, &PanelryNetworkedButton::OnPingDone);
  pinger->PingGoogle();
}

void PanelryNetworkedButton::OnPingDone(bool connected) {
  WaitingStatus(false);
  OnConnectionClick(connected);
}

void PanelryNetworkedButton::WaitingStatus(bool waiting) {
  if (waiting && !waitingDisplay && !behaveAsNormalButton)
    waitingDisplay = SceneObject::Copy(Resources::Template("ui/waiting"), object());
  SetInteractable(!waiting);
  for (const Ref<Button>& button : subButtonsToControl)
    if (button) button->SetInteractable(!waiting);
  for (const Ref<SceneObject>& object : hiddenWhileWaiting)
    if (object) object->SetActive(!waiting);
  if (waitingDisplay) waitingDisplay->SetActive(waiting);
}

// Its answer reaches nobody any more, and the next click finds the pinger free.
void PanelryNetworkedButton::OnDisabled() {
  MultiGraphicButton::OnDisabled();
  NetworkConnectivityPinger* const pinger = NetworkConnectivityPinger::Instance();
  if (!pinger || !pinger->OnPingDone.Has(this, &PanelryNetworkedButton::OnPingDone)) return;
  pinger->OnPingDone.Remove(this);
  WaitingStatus(false);
}
