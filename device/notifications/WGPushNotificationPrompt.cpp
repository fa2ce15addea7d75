/*
 * Connects the two buttons and, still at creation, moves the next date on and raises the count
 * before any answer. Yes requests access first and closes the window afterwards.
 */
#include "device/notifications/WGPushNotificationPrompt.h"

#include "device/notifications/WGNotificationPromptManager.h"
#include "engine/ui/controls/Button.h"

DESCRIBE(WGPushNotificationPrompt, Popup) {
  REQUIRED(yesButton, noThanksButton);
}

void WGPushNotificationPrompt::OnCreated() {
  yesButton->clicked.Add(this, &WGPushNotificationPrompt::OnClickYes);
  noThanksButton->clicked.Add(this, &WGPushNotificationPrompt::OnClickNoThanks);
  WGNotificationPromptManager::SetPromptSeen();
}

void WGPushNotificationPrompt::OnClickYes() {
  WGNotificationPromptManager::SetNotifVisibility(true);
  KVQWindow::CloseWindow(object());
}
