/*
 * Turns a press, reported by the networked button on the same object, into a shared screenshot, or
 * into the offline message when there is no connection.
 */
#include "ui/popups/WGScreenshotButton.h"

#include "engine/scene/SceneObject.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/popups/WGScreenshotter.h"

DESCRIBE(WGScreenshotButton, MyButton) {}

void WGScreenshotButton::OnCreated() {
  if (auto* const networked = Get<PanelryNetworkedButton>())
    networked->OnConnectionClick.Add(this, &WGScreenshotButton::HandleConnectionClick);
}

void WGScreenshotButton::HandleConnectionClick(bool connected) {
  if (!connected) return WGMessagePopup::TellOfflineNext();
  WGScreenshotter* const shots = WGScreenshotter::Instance();
  // Must be set before the capture starts, for the routine calls it at its end. It replaces any
  // callback set earlier.
  shots->OnScreenshotTaken = {shots, [shots] {
                                shots->OnScreenshotTaken = {};
                                shots->ClearScreenshot();
                              }};
  shots->DoTakeScreenshot(true);
}
