#pragma once
// One answer of the sweepstakes server, taken out of its envelope, and one prize of a campaign.
// Both throw std::invalid_argument for a member of the wrong kind, and name only the member.

#include "engine/data/Json.h"

namespace Dovrelin {

struct Distribution {
  explicit Distribution(const Json& prize);
  double Value() const { return value.value_or(0); }

  std::string Type;
  std::optional<double> value;  // of cash only
  int Frequency = 1;
};

struct Response {
  explicit Response(const Json& answer);

  std::string DeviceHash;
  bool Enabled = false;
  bool Error = true;
  std::string Endpoint;
  std::string Session;
  std::optional<double> Balance, LastBalance;
  std::optional<int> Entries, LastEntries;
  Json Payload = Json::EmptyObject();
  Json Security = Json::EmptyObject();  // the envelope's "response"
  std::optional<std::vector<Distribution>> Prizes;

 private:
  void ReadSession();
};

}  // namespace Dovrelin
