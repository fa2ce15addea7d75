// The driver's `sweepstakes`: a tester's way to the client, which no screen of a game uses.

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/support/CompanyDevices.h"
#include "debug/sweepstakes/AnalyticsEvent.h"
#include "debug/sweepstakes/SweepstakesSDK.h"
#include "engine/play/Driver.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "platform/DeviceIdPlugin.h"

#include <stdexcept>

namespace Dovrelin {
namespace {

// Stays empty until a command arrives with a valid configuration and is then reused, so the
// session that `initialize` opens still serves a later `ping`. Settings that change afterwards do
// not reach it.
std::unique_ptr<SweepstakesSDK>& client = PerWorld();

// A game that names no sweepstakes server meets the local one, with the keys of the settings.
SweepstakesConfig Config() {
  SweepstakesConfig config = *App::Configuration()->sweepstakesConfig;
  // A staging server wins over the configured one. The local settings count only when both are
  // empty.
  if (!config.stagingServerUrl.empty()) config.serverUrl = config.stagingServerUrl;
  if (!config.serverUrl.empty()) return config;
  // Missing or unparsable settings become a default Json here, so the command does not stop at
  // this point.
  const Json local =
      Json::Parse(Resources::Text("debug/sweepstakes/settings").value_or("")).value_or(Json());
  config.serverUrl = App::Configuration()->appConfig->GetServerURL();
  config.apiKey = local["apiKey"].Text();
  config.apiSecret = local["apiSecret"].Text();
  return config;
}

// Returns false only for an unknown name. The comma operator yields true once a call has been
// started, whatever its outcome, which arrives through done.
bool Call(const std::string& call, const std::string& value, SweepstakesSDK::Completion done) {
  if (call == "initialize") return client->Initialize(done), true;
  if (call == "terminate") return client->Terminate(done), true;
  if (call == "ping") return client->Ping(done), true;
  if (call == "perform") return client->Perform(value, {}, done), true;
  if (call == "redeem") return client->Redeem(Json(value).Int(1), done), true;
  if (call == "log") return client->Log({value}, done), true;
  if (call == "analytics") return client->LogAnalytics({AnalyticsEvent(value)}, done), true;
  if (call == "amoe") return client->Amoe(value, done), true;
  if (call == "coupon") return client->Coupon(value, done), true;
  if (call != "payout") return false;
  // Only the email comes from the tester; the other fields are fixed sample values.
  client->Payout(value, "Tess", "Tester", "1 Test Lane", "Testville", "OR", "97000", 5'035'550'100,
                 "1990-01-01", "check", done);
  return true;
}

DriverAnswer Sweepstakes(Driver& driver, const std::string& rest) {
  if (!CompanyDevices::CompanyDevice()) return DriverAnswer::Error("only on a test device");
  try {
    // The client's constructor throws for a key or secret of the wrong length. The tester then
    // gets its message, and client stays empty, so the next command tries again.
    const SweepstakesConfig config = Config();
    if (!client)
      client =
          std::make_unique<SweepstakesSDK>(config.serverUrl, DeviceIdPlugin::GetClientVersion(),
                                           config.apiKey, config.apiSecret, config.campaignId);
  } catch (const std::invalid_argument& fault) {
    return DriverAnswer::Error(fault.what());
  }
  // "redeem 3" splits into the call "redeem" and the trimmed value "3". Without a space, find
  // returns npos and the whole text is the call.
  const std::string call = rest.substr(0, rest.find(' '));
  // Shared with the callback, because an answer may still arrive after this function has returned.
  const auto heard = std::make_shared<Json>();
  const auto done = [heard](const std::string&, const Json& payload) { *heard = payload; };
  if (!Call(call, Trim(rest.substr(call.size())), done))
    return DriverAnswer::Error("there is no call " + call);
  driver.Idle();
  // heard stays empty when nothing came back, and also when the client refused the call for want
  // of a session, as it then completes with an empty object. Both are reported as "no answer".
  if (heard->empty() || heard->Has("message"))
    return DriverAnswer::Error((*heard)["message"].Text("no answer"));
  return DriverAnswer::Of({Json()
                               .Set("session", client->Initialized())
                               .Set("balance", client->Balance())
                               .Set("entries", client->Entries())});
}

const DriverCommand command("sweepstakes", "CALL [VALUE]",
                            "on a test device: a call of the sweepstakes client", Sweepstakes);

}  // namespace
}  // namespace Dovrelin
