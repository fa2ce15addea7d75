#pragma once
// The client of the raid server, which keeps the player's restaurant for another device and may
// overrule the economy. Its first answer on a device restores the profile, unless the device is
// further; after that the device only tells.

#include "features/raids/RaidServerClient.h"
#include "games/restaurant/model/Map.h"

namespace Larderlux {

class LDQRaidAttackServerController : public RaidServerClient {
 public:
  static constexpr int REQUEST_TIMEOUT = 15;  // seconds
  static constexpr std::string_view api_ns = "/api/words/restaurants";

  // What is left out stays as the server has it.
  struct Changes {
    std::optional<int> level;
    std::optional<Map> map;
    std::optional<int> stars, shields;
    std::string name;
    std::optional<int> avatarId;
  };

  LDQRaidAttackServerController() : RaidServerClient(api_ns, REQUEST_TIMEOUT) {}

  void InitialRequest(OnReply onReply = {});
  void SetMapProfile(const Changes& changes, OnReply onReply = {});
  void ResetForest();

  void TryPostUpdate(const Json& reply) override;
  void ProcessMyselfData(const Json& myself);
  void ProcessKnobsData(const Json& econ);
  std::string lastServerResponse() const;  // for the debug pages

  bool resetting = false;  // replies change nothing any more
  bool hasParsedEcon = false;
};

}  // namespace Larderlux
