#include "net/PanelryNetworkedButton.h"

#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/touch/Input.h"
#include "engine/ui/touch/Reach.h"
#include "net/NetworkConnectivityPinger.h"

DESCRIBE(PanelryNetworkedButton, MultiGraphicButton) {
  FIELDS(behaveAsNormalButton, waitingDisplay, hiddenWhileWaiting, subButtonsToControl,
         OnConnectionClick);
  FUNCTIONS(CheckConnectivity);
}

Ref<PanelryNetworkedButton>& PanelryNetworkedButton::told = PerWorld();
static Ref<PanelryNetworkedButton>& asking = PerWorld();  // what the player has tapped last

void PanelryNetworkedButton::OnStart() {
  MultiGraphicButton::OnStart();
  clicked.AddOnce(this, &PanelryNetworkedButton::OnClick);
}

void PanelryNetworkedButton::Click() {
  told = this;
  MultiGraphicButton::Click();
  told = nullptr;
}

// Asked anew each time: a window may give the button another task while it is open.
void PanelryNetworkedButton::OnClick() {
  if (!behaveAsNormalButton) CheckConnectivity();
}

// Two answers at once would open two screens, so the last tap counts.
void PanelryNetworkedButton::CheckConnectivity() {
  NetworkConnectivityPinger* const pinger = NetworkConnectivityPinger::Instance();
  if (!pinger) return OnConnectionClick(false);
  if (asking == this) return;
  AskOn();
  pinger->OnPingDone.Add(this, &PanelryNetworkedButton::OnPingDone);
  pinger->PingGoogle();
}

bool PanelryNetworkedButton::isAsking() const {
  return asking == this;
}

void PanelryNetworkedButton::AskOn() {
  if (asking && asking != this) asking->StopAsking();
  asking = this;
  wasInReach_ = IsInReach(*this);
  begun_ = Input::begun();
  WaitingStatus(true);
}

bool PanelryNetworkedButton::IsAnswerWanted() {
  if (asking != this) return false;
  StopAsking();
  Rest();
  return !wasInReach_ || IsInReach(*this);  // else he looks at something else by now
}

// Called off at once, so that he can tap it again.
void PanelryNetworkedButton::OnUpdate() {
  if (asking == this && begun_ != Input::begun()) StopAsking();
}

void PanelryNetworkedButton::OnPingDone(bool connected) {
  if (!IsAnswerWanted()) return;
  told = this;
  OnConnectionClick(connected);
  told = nullptr;
}

void PanelryNetworkedButton::StopAsking() {
  asking = nullptr;
  if (auto* const pinger = NetworkConnectivityPinger::Instance()) pinger->OnPingDone.Remove(this);
  WaitingStatus(false);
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

// The answer reaches nobody any more.
void PanelryNetworkedButton::OnDisabled() {
  MultiGraphicButton::OnDisabled();
  if (asking == this) StopAsking();
}
