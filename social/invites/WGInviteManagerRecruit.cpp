// How the server learns which friend has brought this player: by a link, by the attribution
// service, by its own memory of the device, or by a typed code.

#include "app/App.h"
#include "app/due/FormerKey.h"
#include "app/due/Orders.h"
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

static constexpr std::string_view kInstallCode = "wfi_install_code",
                                  kChecked = "wfi_checkedInstall", kInvited = "wfi_is_invited",
                                  kTyped = "wfi_code_manually_entered", kRecruits = "/api/recruits";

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

// Noted only after the server has accepted a code, from a link or typed; a stored install code
// alone does not make the player invited.
static void NoteInvited() {
  Prefs::SetInt(kInvited, 1);
}

// ---- the code of the install ----

// He may be known to the server already as another friend's, or have followed his own link.
static void OnSendRecruitCompleted(const Json& answer) {
  if (CompanyDevices::CompanyDevice()) Log::Info("OnSendRecruitCompleted\n", answer.WritePretty());
  if (!answer["success"].Bool())
    return Log::Warning("AmbMgr:  - The amb_code wasn't send to the server ",
                        WGInviteManager::InstallCode());
  Log::Info("AmbMgr: Successfully sent as recruit!!!!! Now check the Ambassador!!");
  NoteInvited();
}

// Late answers to other orders pass here too, hence the check of the path. Typed codes go out
// through the ApiRequester, not through Orders, and have their own answer.
static const Step answeredLate(kAllGames, Orders::SettledLate(), 0,
                               [](const Orders::Order& order, const Json& answer) {
                                 if (order.path == kRecruits) OnSendRecruitCompleted(answer);
                               });

std::string WGInviteManager::InstallCode() {
  return Prefs::GetString(kInstallCode);
}

void WGInviteManager::SaveInstallCode(std::string_view code) {
  Prefs::SetString(kInstallCode, code);
  Prefs::SetInt(kChecked, 1);
}

// Links, the attribution label, the device lookup and the former key all end here. The code is
// stored before the order is placed, so that ParseInstallCode finds it and does not start again
// while the answer is out. An empty code is dropped and leaves a stored one as it is.
void WGInviteManager::SafeSaveAndSend(std::string_view code) {
  if (code.empty() || !Instance()) return;
  SaveInstallCode(code);
  Orders::Place({.path = std::string(kRecruits), .body = WithDevice(Json().Set("amb_code", code))},
                &OnSendRecruitCompleted);
}

static const FormerKey unsent(kAllGames, "wfi_amb_code", [](std::string_view key) {
  WGInviteManager::SafeSaveAndSend(Prefs::GetString(key));
});

// Tries the sources in order: a stored code ends the search, then comes the label from Adjust,
// then the server's queue for this device. The label is read before the test of kChecked, so it is
// still taken after the server had nothing to tell.
void WGInviteManager::ParseInstallCode() {
  if (!InstallCode().empty()) return;
  if (const std::string& label = AdjustPlugin::clickLabelInstall; !label.empty()) {
    Log::Info("WGInviteManager:: trying from Adjust ", label);
    return SafeSaveAndSend(label);
  }
  if (Prefs::HasKey(kChecked)) return;  // only the label may come late
  Log::Info("WGInviteManager:: Trying to Ping for Ambassador Id!");
  const Json device = WithDevice({});
  Log::Info("WGInviteManager:: Pinging for AMB Deferred Deeplink: ", device);
  App::ApiRequester()->DoGet("/api/ambassador_queues",
                             {this, &WGInviteManager::OnAmbassadorQueueResponse}, device);
}

void WGInviteManager::OnAmbassadorQueueResponse(const Json& answer) {
  // Marked when the answer comes, not when the question goes out, so a run that ends in between
  // asks again later. A refusal counts as an answer too.
  Prefs::SetInt(kChecked, 1);
  if (answer["success"].Bool()) return SafeSaveAndSend(answer["amb_code"].Text());
  Log::Info("WGInviteManager:: Not trying to become a recruit, as the server returned false.");
}

// ---- a typed code ----

void WGInviteManager::SentInviteCode(std::string_view code,
                                     Callback<void(const std::string&)> receiver) {
  // Kept before the code is tested, because one that cannot be decoded is answered at once.
  codeResponse = std::move(receiver);
  // The server is sent the member id itself: "00010" decodes to 36, which undoes the padding of
  // FriendCodeOf.
  const std::optional<int64_t> member = Base36::Decode(code);
  // An empty answer takes the path of a refusal, so the receiver hears "unknow" without any
  // request being made.
  if (!member) return OnInviteCodeResponse({});
  App::ApiRequester()->DoPost(
      kRecruits, WithDevice(Json().Set("id", App::Player()->id).Set("amb_code", *member)),
      {this, &WGInviteManager::OnInviteCodeResponse});
}

// The server has registered the friend also when the window that asked is closed by now.
void WGInviteManager::OnInviteCodeResponse(const Json& answer) {
  const bool accepted = answer["success"].Bool();
  if (accepted) {
    Prefs::SetInt(kTyped, 1);
    NoteInvited();
  }
  // The field is emptied before the call, so the receiver hears once and may send another code
  // from within it without having the new callback wiped.
  std::exchange(codeResponse,
                nullptr)(accepted ? "success" : answer["error_status"].Text("unknow"));
}
