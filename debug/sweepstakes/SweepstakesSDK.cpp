/*
 * Turns calls into signed JSON posts and the answers into local state. The public calls wrap their
 * arguments in a payload and pass it to DoPost, which refuses it without a session; only
 * Initialize skips that check, since its answer brings the session. SignRequest wraps the payload
 * with the data that identifies and signs it. Answers reach OnSweepstakesResponse, which updates
 * the session and the balances before it runs the caller's completion, so a completion can read
 * the new values. Once Terminate's answer has cleared the session, Initialize is needed again.
 */
#include "debug/sweepstakes/SweepstakesSDK.h"

#include "debug/sweepstakes/AnalyticsEvent.h"
#include "debug/sweepstakes/Security.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/DeviceProperties.h"

#include <stdexcept>

namespace Dovrelin {

// With a keyLength of 32, a value of 31 letters throws, and the message names the setting at
// fault.
static void CheckLength(std::string_view setting, std::string_view value) {
  if (LetterCount(value) != SweepstakesSDK::keyLength)
    throw std::invalid_argument(
        Concat(setting, " must have ", SweepstakesSDK::keyLength, " characters"));
}

SweepstakesSDK::SweepstakesSDK(std::string_view serverUrl, std::string applicationVersion,
                               std::string key, std::string secret, int campaign)
    : apiRequester(serverUrl),
      apiKey(std::move(key)),
      apiSecret(std::move(secret)),
      appVersion(std::move(applicationVersion)),
      campaignId(campaign) {
  // The checks read the members, because the constructor's own parameters have already been moved
  // from.
  CheckLength("apiKey", apiKey);
  CheckLength("apiSecret", apiSecret);
  // Must come before the next two lines, which hand on the agent strings that it fills in.
  SaveDeviceIdentifiers();
  apiRequester.UserAgent = UserAgent;
  apiRequester.XuserAgent = xUserAgent;
}

// Has just two results: a platform other than "ios" goes out as "Android", with a warning in the
// log if it is not "android" either.
static std::string PlatformName() {
  const std::string platform = DeviceProperties::Platform();
  if (platform == "ios") return "iOS";
  if (platform != "android")
    Log::Warning("WARNING: Setting Android User-Agent for platform ", platform);
  return "Android";
}

void SweepstakesSDK::SaveDeviceIdentifiers() {
  const std::string id = DeviceIdPlugin::GetDeviceId();
  // Each identifier is sent as a list of one value. An id "an-12ab" gives the serial "12ab", while
  // openudid is the hash of the id with its prefix.
  deviceIdentifiers.Set("android-id", Json().Add(DeviceIdPlugin::GetGoogleAdId()))
      .Set("android-serial", Json().Add(Replace(id, "an-", "")))
      .Set("openudid", Json().Add(Security::OpenUdidGenerator(id)));
  const std::string platform = PlatformName();
  // With client version 3.0 and application version 2.1 on iOS this gives "Runkit/3.0
  // DovrelinSDK/2.1 iOS/0.0", and the line below gives "DovrelinSDK/2.1 (iOS; 0.0)".
  UserAgent = Format(UserAgentFormat, "Runkit", DeviceIdPlugin::GetClientVersion(), appVersion,
                     platform, "0.0");
  xUserAgent = Format(xUserAgentFormat, appVersion, platform, "0.0");
}

// ---- calls ----

void SweepstakesSDK::Initialize(Completion done) {
  // The payload names the key but not the secret, which goes only into the signature. The final
  // false lifts the session check.
  DoPost("initialize",
         Json()
             .Set("api", Json().Set("key", apiKey))
             .Set("campaign", campaignId)
             .Set("identifiers", deviceIdentifiers),
         done, false);
}

void SweepstakesSDK::Terminate(Completion done) {
  // Without a payload, SignRequest leaves that field out of the body, and Sign hashes the word
  // "empty" in its place.
  DoPost("terminate", {}, done);
}

void SweepstakesSDK::Ping(Completion done) {
  DoPost("ping", {}, done);
}

void SweepstakesSDK::Perform(std::string_view name, const Json& parameters, Completion done) {
  // Null parameters are sent as an empty list, so the field is there in either case.
  const Json list = parameters.IsNull() ? Json::EmptyArray() : parameters;
  DoPost("perform", Json().Set("name", name).Set("parameters", list), done);
}

void SweepstakesSDK::Redeem(int count, Completion done) {
  DoPost("redeem", Json().Set("count", count), done);
}

void SweepstakesSDK::Log(const std::vector<std::string>& logs, Completion done) {
  DoPost("log", Json().Set("logs", JsonList(logs)), done);
}

void SweepstakesSDK::LogAnalytics(const std::vector<AnalyticsEvent>& events, Completion done) {
  Json list = Json::EmptyArray();
  for (const AnalyticsEvent& event : events) list.Add(event.ToDictionary());
  DoPost("analytics", Json().Set("events", list), done);
}

void SweepstakesSDK::Payout(std::string_view email, std::string_view firstName,
                            std::string_view lastName, std::string_view addressOne,
                            std::string_view city, std::string_view state, std::string_view zip,
                            uint64_t phone, std::string_view birthdate, std::string_view payMethod,
                            Completion done, std::string_view addressTwo) {
  DoPost("payout",
         Json()
             .Set("email", email)
             .Set("first_name", firstName)
             .Set("last_name", lastName)
             .Set("address_one", addressOne)
             .Set("address_two", addressTwo)
             .Set("city", city)
             .Set("state", state)
             .Set("zip", zip)
             .Set("phone", phone)
             .Set("birthdate", birthdate)
             .Set("method", payMethod),
         done);
}

void SweepstakesSDK::Amoe(std::string_view email, Completion done) {
  DoPost("amoe", Json().Set("email", email), done);
}

void SweepstakesSDK::Coupon(std::string_view code, Completion done) {
  DoPost("coupon", Json().Set("code", code), done);
}

// ---- the wire ----

std::string SweepstakesSDK::Url(std::string_view endpoint) {
  // "ping" becomes "/v1/ping", a path without the server, which apiRequester got in the
  // constructor.
  return Format(apiFormat, apiVersion, endpoint);
}

void SweepstakesSDK::DoPost(const std::string& endpoint, const Json& payload, Completion done,
                            bool checkInitialization) {
  // Nothing is sent in this case. The completion runs at once, before DoPost returns, with the
  // caller's endpoint and an empty object.
  if (checkInitialization && !Initialized()) {
    ::Log::Error("[WARNING] Trying to make an API call while Sweepstakes is not initialized!");
    return done(endpoint, Json::EmptyObject());
  }
  // The requester may answer after this client is gone. lives_ ends with the client, so the
  // expired check has to stand before any use of a member. An answer without an error flag is
  // logged as an error, since the fallback is true.
  const auto answered = [this, endpoint, done, lives = std::weak_ptr(lives_)](const Json& answer) {
    if (lives.expired()) return;
    ::Log::Info("response from '", Url(endpoint),
                "': ", answer["response"]["error"].Bool(true) ? "error" : "ok");
    OnSweepstakesResponse(answer, done);
  };
  apiRequester.DoPost(Url(endpoint), SignRequest(payload), answered);
}

Json SweepstakesSDK::SignRequest(const Json& payload) const {
  // Id, time and seed are drawn once and kept, because the values in the request must be the very
  // ones that were signed. The order of the list below is part of the signature too.
  const std::string id = Security::RequestId();
  const int seed = Security::Seed(), time = Security::UnixTimestamp();
  const std::string signature = Security::Sign(
      {apiKey, apiSecret, ToText(campaignId), id, ToText(time), ToText(seed)}, payload);
  // Until an answer has brought a device hash, the agent string describes the device; from then on
  // the hash alone does.
  const Json device =
      deviceHash.empty() ? Json().Set("type", xUserAgent) : Json().Set("hash", deviceHash);
  Json request;
  request.Set("id", id).Set("device", device).Set("seed", seed).Set("time", time);
  request.Set("signature", signature);
  // Absent from the first initialize, as no session exists yet.
  if (Initialized()) request.Set("session", session);

  Json body;
  if (!payload.IsNull()) body.Set("payload", payload);
  return body.Set("request", request);
}

// ---- answers ----

static std::optional<Response> Parse(const Json& answer) {
  // A Response that cannot be built becomes nullopt, so the exception does not escape into the
  // requester's callback.
  try {
    return Response(answer);
  } catch (const std::invalid_argument& fault) {
    Log::Error("Malformed sweepstakes answer: ", fault.what());
    return std::nullopt;
  }
}

void SweepstakesSDK::OnSweepstakesResponse(const Json& json, const Completion& done) {
  const std::optional<Response> answer = Parse(json);
  if (!answer) return;
  // Taken from each well-formed answer, so a later one can enable the client again. A disabling
  // answer returns before the session or the balances change.
  enabled = answer->Enabled;
  if (!enabled) return ::Log::Error("Sweepstakes is disabled");

  if (answer->Endpoint == "initialize") {
    OnInitialize(*answer);
  } else if (answer->Endpoint == "terminate") {
    OnTerminate(*answer);
  } else if (answer->Endpoint == "perform") {
    OnPerform(*answer);
  } else {
    ::Log::Warning("API Endpoint ", answer->Endpoint, " has no special handling logic");
  }
  // A value that the answer leaves out keeps its old state: a balance of 5 stays 5 rather than
  // dropping to 0.
  balance = answer->Balance.value_or(balance);
  entries = answer->Entries.value_or(entries);
  lastBalance = answer->LastBalance.value_or(lastBalance);
  lastEntries = answer->LastEntries.value_or(lastEntries);
  done(answer->Endpoint, answer->Payload);
}

void SweepstakesSDK::OnInitialize(const Response& answer) {
  // Session, device hash and iaps are taken even from an answer that reports an error. What
  // follows the error check is replaced only on success.
  if (!answer.Session.empty()) session = answer.Session;
  if (!answer.DeviceHash.empty()) deviceHash = answer.DeviceHash;
  if (answer.Payload.Has("iaps")) iaps = answer.Payload["iaps"];
  if (answer.Error) return;
  user = answer.Payload["user"];
  application = answer.Payload["application"];
  applicationName = application["name"].Text();
  assets = answer.Payload["assets"];
  // An answer without prizes leaves the earlier distribution in place.
  if (answer.Prizes) distribution = *answer.Prizes;
}

void SweepstakesSDK::OnTerminate(const Response& answer) {
  if (!answer.Payload.Has("destroyed")) return;
  // A mismatch is only logged; the session ends either way. Without "destroyed" in the payload it
  // stays open.
  if (answer.Payload["destroyed"].Text() != session)
    ::Log::Warning("Sweepstakes Session Mismatch!");
  session.clear();
}

void SweepstakesSDK::OnPerform(const Response& answer) const {
  if (answer.Payload.Has("success"))
    ::Log::Info("Perform success? ", answer.Payload["success"].Bool(), " ", entries);
}

}  // namespace Dovrelin
