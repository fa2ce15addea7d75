#pragma once
// The client of the sweepstakes server: opens a session for one campaign, signs every call, and
// keeps the balance and entries that the answers carry. Of an answer only its endpoint and result
// are logged.

#include "debug/sweepstakes/Response.h"
#include "net/JsonApiRequester.h"

class AnalyticsEvent;

namespace Dovrelin {

class SweepstakesSDK {
 public:
  static constexpr std::string_view UserAgentFormat = "{0}/{1} DovrelinSDK/{2} {3}/{4}";
  static constexpr std::string_view xUserAgentFormat = "DovrelinSDK/{0} ({1}; {2})";
  static constexpr std::string_view apiFormat = "/v{0}/{1}";
  static constexpr std::string_view apiVersion = "1";
  static constexpr size_t keyLength = 32;

  // Not called for an answer that is malformed or disables the client. Without an answer the
  // endpoint is empty.
  using Completion = Callback<void(const std::string& endpoint, const Json& payload)>;

  // Throws std::invalid_argument for a key or secret of another length.
  SweepstakesSDK(std::string_view serverUrl, std::string applicationVersion, std::string apiKey,
                 std::string apiSecret, int campaignId);
  SweepstakesSDK(const SweepstakesSDK&) = delete;

  void Initialize(Completion done = {});
  // These need a session.
  void Terminate(Completion done = {});
  void Ping(Completion done = {});
  void Perform(std::string_view name, const Json& parameters, Completion done = {});
  void Redeem(int count, Completion done = {});
  void Log(const std::vector<std::string>& logs, Completion done = {});
  void LogAnalytics(const std::vector<AnalyticsEvent>& events, Completion done = {});
  void Payout(std::string_view email, std::string_view firstName, std::string_view lastName,
              std::string_view addressOne, std::string_view city, std::string_view state,
              std::string_view zip, uint64_t phone, std::string_view birthdate,
              std::string_view payMethod, Completion done = {}, std::string_view addressTwo = {});
  void Amoe(std::string_view email, Completion done = {});  // a free entry
  void Coupon(std::string_view code, Completion done = {});

  bool Disabled() const { return !enabled; }
  bool Initialized() const { return !session.empty(); }
  double Balance() const { return balance; }
  double LastBalance() const { return lastBalance; }
  int Entries() const { return entries; }
  int LastEntries() const { return lastEntries; }
  const std::vector<Dovrelin::Distribution>& Distribution() const { return distribution; }

 private:
  void SaveDeviceIdentifiers();
  static std::string Url(std::string_view endpoint);
  void DoPost(const std::string& endpoint, const Json& payload, Completion done,
              bool checkInitialization = true);
  Json SignRequest(const Json& payload) const;  // the whole body
  void OnSweepstakesResponse(const Json& answer, const Completion& done);
  void OnInitialize(const Response& answer);
  void OnTerminate(const Response& answer);
  void OnPerform(const Response& answer) const;

  JsonApiRequester apiRequester;
  std::string apiKey, apiSecret, appVersion;
  int campaignId;
  bool enabled = true;
  std::string UserAgent, xUserAgent;
  Json deviceIdentifiers;
  std::string session, deviceHash;
  Json user, iaps, application, assets;
  std::string applicationName;
  std::vector<Dovrelin::Distribution> distribution;
  double balance = 0, lastBalance = 0;
  int entries = 0, lastEntries = 0;
  const std::shared_ptr<bool> lives_ = std::make_shared<bool>();  // an answer may come too late
};

}  // namespace Dovrelin
