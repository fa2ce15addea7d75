#include "device/notifications/WGPushNotificationPrompt.h"

#include "device/notifications/WGNotificationPromptManager.h"
#include "engine/ui/controls/Button.h"
#include "ui/windows/KVQWindow.h"

using This = WGPushNotificationPrompt;
static const auto described = Describe<This, Component>("WGPushNotificationPrompt")
                                  .Required("yesButton", &This::yesButton)
                                  .Required("noThanksButton", &This::noThanksButton);

void This::OnCreated() {
  yesButton->clicked.Add(this, &This::OnClickYes);
  noThanksButton->clicked.Add(this, &This::OnClickNoThanks);
  WGNotificationPromptManager::SetPromptSeen();
}

void This::OnClickYes() {
  WGNotificationPromptManager::SetNotifVisibility(true);
  KVQWindow::CloseWindow(object());
}

void This::OnClickNoThanks() {
  KVQWindow::CloseWindow(object());
}
