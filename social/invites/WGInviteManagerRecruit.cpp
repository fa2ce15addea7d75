// How the server learns which friend has brought this player: by a link, by the attribution
// service, by its own memory of the device, or by a typed code.

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "common/Base36.h"
#include "engine/data/Log.h"
#include "net/JsonApiRequester.h"
#include "net/tracking/plugins/AdjustPlugin.h"
#include "platform/DeviceProperties.h"
#include "social/invites/WGInviteManager.h"
#include "social/links/DeeplinkDelegate.h"

static constexpr std::string_view kWaitingCode = "wfi_amb_code", kChecked = "wfi_checkedInstall",
                                  kInvited = "wfi_is_invited", kTyped = "wfi_code_manually_entered";

static const Step byLink(kAllGames, DeeplinkDelegate::Followed(), 0,
                         [](const DeeplinkFields& link) {
                           WGInviteManager::SafeSaveAndSend(link.InviteCode);
                         });

bool WGInviteManager::isInvited() {
  return Prefs::GetInt(kInvited) > 0;
}

bool WGInviteManager::CodeManuallyEntered() {
  return Prefs::GetInt(kTyped) > 0;
}

std::string WGInviteManager::DeviceModel() {
  return DeviceProperties::SimpleDeviceModel();
}

static Json WithDevice(Json facts) {
  return facts.Set("platform", DeviceProperties::Platform())
      .Set("os", DeviceProperties::SimpleOSVersion())
      .Set("device_model", WGInviteManager::DeviceModel());
}

static bool PostRecruit(const Json& code, JsonApiRequester::OnComplete then) {
  const Json body = WithDevice(Json().Set("id", App::Player()->id).Set("amb_code", code));
  return App::ApiRequester()->DoPost("/api/recruits", body, std::move(then));
}

static void NoteInvited() {
  Prefs::DeleteKey(kWaitingCode);
  Prefs::SetInt(kInvited, 1);
}

// ---- the code of the install ----

void WGInviteManager::SaveInstallCode(std::string_view code) {
  Prefs::SetString(kWaitingCode, code);
  Prefs::SetInt(kChecked, 1);
}

void WGInviteManager::SafeSaveAndSend(std::string_view code) {
  if (code.empty()) return;
  SaveInstallCode(code);
  if (WGInviteManager* const manager = Instance()) {
    manager->installCode_ = code;
    manager->SendRecruitRequest();
  }
}

void WGInviteManager::ParseInstallCode() {
  installCode_ = AdjustPlugin::clickLabelInstall;
  if (!installCode_.empty()) Log::Info("WGInviteManager:: trying from Adjust ", installCode_);
  // An empty one is stored by any earlier look, and must not hide a label that came late.
  if (const std::string stored = Prefs::GetString(kWaitingCode); !stored.empty()) {
    installCode_ = stored;
    Log::Info("WGInviteManager:: trying from Keystash ", installCode_);
  }
  if (installCode_.empty() && !Prefs::HasKey(kChecked)) {
    Log::Info("WGInviteManager:: Trying to Ping for Ambassador Id!");
    const Json device = WithDevice({});
    Log::Info("WGInviteManager:: Pinging for AMB Deferred Deeplink: ", device);
    App::ApiRequester()->DoGet("/api/ambassador_queues",
                               {this, &WGInviteManager::OnAmbassadorQueueResponse}, device);
    return;
  }
  SaveInstallCode(installCode_);
  SendRecruitRequest();
}

void WGInviteManager::OnAmbassadorQueueResponse(const Json& answer) {
  Prefs::SetInt(kChecked, 1);
  if (answer["success"].Bool()) return SafeSaveAndSend(answer["amb_code"].Text());
  Log::Info("WGInviteManager:: Not trying to become a recruit, as the server returned false.");
}

void WGInviteManager::SendRecruitRequest() {
  if (installCode_.empty() || memberId_ == 0 || Trim(App::Player()->id).empty()) return;
  PostRecruit(installCode_, {this, &WGInviteManager::OnSendRecruitCompleted});
}

// A code that did not get through stays, for the next start or return.
void WGInviteManager::OnSendRecruitCompleted(const Json& answer) {
  if (CompanyDevices::CompanyDevice()) Log::Info("OnSendRecruitCompleted\n", answer.WritePretty());
  if (!answer["success"].Bool())
    return Log::Error("AmbMgr:  - The amb_code wasn't send to the server ", installCode_);
  Log::Info("AmbMgr: Successfully sent as recruit!!!!! Now check the Ambassador!!");
  NoteInvited();
}

// ---- a typed code ----

void WGInviteManager::SentInviteCode(std::string_view code,
                                     Callback<void(const std::string&)> receiver) {
  codeResponse = std::move(receiver);
  const std::optional<int64_t> member = Base36::Decode(code);
  if (!member || !PostRecruit(*member, {this, &WGInviteManager::OnInviteCodeResponse}))
    OnInviteCodeResponse({});
}

// The server has registered the friend also when the window that asked is closed by now.
void WGInviteManager::OnInviteCodeResponse(const Json& answer) {
  const bool accepted = answer["success"].Bool();
  if (accepted) {
    Prefs::SetInt(kTyped, 1);
    NoteInvited();
  }
  std::exchange(codeResponse,
                nullptr)(accepted ? "success" : answer["error_status"].Text("unknow"));
}
