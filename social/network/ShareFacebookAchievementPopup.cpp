/*
 * Leads a click through the network's tasks and closes the panel on the answer. ShareClicked asks
 * for PUBLISH if the player is logged in, else for the first available task, and
 * OnFacebookPluginUpdate decides what follows. fbTriggered links the two.
 */
#include "social/network/ShareFacebookAchievementPopup.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"
#include "social/network/FacebookPlugin.h"

DESCRIBE(ShareFacebookAchievementPopup, Component) {
  FUNCTIONS(ShareClicked, ResetAndClose);
  Function(FacebookPlugin::OnFacebookPluginUpdate,
           &ShareFacebookAchievementPopup::OnFacebookPluginUpdate);
}

void ShareFacebookAchievementPopup::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, FacebookPlugin::OnFacebookPluginUpdate);
}

void ShareFacebookAchievementPopup::ShareClicked() {
  if (FacebookPlugin::TaskComplete(FacebookPlugin::FBTasks::PUBLISH)) return ResetAndClose();
  // Raised before the task is started, since an answer that came during the call would else be
  // ignored.
  fbTriggered = true;
  if (FacebookPlugin::TaskComplete(FacebookPlugin::FBTasks::TASK_LOGIN))
    FacebookPlugin::PerformTask(FacebookPlugin::FBTasks::PUBLISH);
  else
    FacebookPlugin::PerformFirstAvailableTask();
}

void ShareFacebookAchievementPopup::OnFacebookPluginUpdate(Notification& update) {
  if (!fbTriggered) return;
  // The fallback -1 matches no request, so an update without a number changes nothing. Updates on
  // friends and basic info, which a login also sets off, are passed over too.
  const auto request = static_cast<FacebookPlugin::FBRequest>(update.data["request"].Int(-1));
  if (request == FacebookPlugin::FBRequest::LOGIN && update.data["success"].Bool())
    FacebookPlugin::PerformTask(FacebookPlugin::FBTasks::PUBLISH);
  else if (request == FacebookPlugin::FBRequest::LOGIN ||
           request == FacebookPlugin::FBRequest::PUBLISH)
    ResetAndClose();
}

void ShareFacebookAchievementPopup::ResetAndClose() {
  fbTriggered = false;
  object()->SetActive(false);
}
