#include "social/network/ShareFacebookAchievementPopup.h"

#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"
#include "social/network/FacebookPlugin.h"

using This = ShareFacebookAchievementPopup;
using Task = FacebookPlugin::FBTasks;
using Asked = FacebookPlugin::FBRequest;
static const auto described =
    Describe<This, Component>("ShareFacebookAchievementPopup")
        .Function("ShareClicked", &This::ShareClicked)
        .Function("ResetAndClose", &This::ResetAndClose)
        .Function(FacebookPlugin::OnFacebookPluginUpdate, &This::OnFacebookPluginUpdate);

void This::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, FacebookPlugin::OnFacebookPluginUpdate);
}

void This::ShareClicked() {
  if (FacebookPlugin::TaskComplete(Task::PUBLISH)) return ResetAndClose();
  fbTriggered = true;
  if (FacebookPlugin::TaskComplete(Task::TASK_LOGIN))
    FacebookPlugin::PerformTask(Task::PUBLISH);
  else
    FacebookPlugin::PerformFirstAvailableTask();
}

void This::OnFacebookPluginUpdate(Notification& update) {
  if (!fbTriggered) return;
  const auto request = static_cast<Asked>(update.data["request"].Int(-1));
  if (request == Asked::LOGIN && update.data["success"].Bool())
    FacebookPlugin::PerformTask(Task::PUBLISH);
  else if (request == Asked::LOGIN || request == Asked::PUBLISH)
    ResetAndClose();
}

void This::ResetAndClose() {
  fbTriggered = false;
  object()->SetActive(false);
}
