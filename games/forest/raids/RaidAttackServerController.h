#pragma once
// The forest game's client of the raid server. An operation that lacks an id sends nothing, and but
// for GrowTree nobody hears of a failure. Any reply may tell what others did to the player's
// forest; README.md says how that is counted once, whatever the order of the replies.

#include "features/raids/RaidServerClient.h"
#include "games/forest/raids/UserForestProfile.h"

#include <optional>

namespace Groveline {

using RequestType = RaidServerClient::RequestType;

class RaidAttackServerController : public RaidServerClient {
 public:
  static constexpr int REQUEST_TIMEOUT = 20;
  static constexpr std::string_view api_ns = "/api/words/forests";

  RaidAttackServerController() : RaidServerClient(api_ns, REQUEST_TIMEOUT) {}

  // The first contact is made, and was made for the account that plays now.
  static bool KnowsMyForest();

  // ---- the player's forest ----
  struct ProfileUpdate {
    std::optional<int> level = {};
    std::optional<Map> map = {};
    std::optional<int> acorns = {}, shields = {};
    std::string fbid = {};
  };
  void InitialRequest(OnReply callback);
  void GetForestProfile(OnReply callback);
  void SetForestProfile(const ProfileUpdate& update, OnReply callback = {});
  // Nothing calls this yet.
  void GrowTree(int treeId, int growthCost, Callback<void(bool, const Json&)> callback);
  void ResetForest();
  void GetEcon();

  // ---- other forests ----
  void GetRaidOpponentPool(OnReply callback);
  void InitializeRaid(int opponentId, OnReply callback);
  void ConcludeRaid(std::string_view raidId, const std::vector<int>& chosenIndexes,
                    OnReply callback = {});
  void GetAttackOpponentPool(OnReply callback);
  void GetRevengeOpponentPool(OnReply callback);
  void GetFriendsOpponentPool(const std::vector<std::string>& fbids, OnReply callback);
  void ResolveAttack(int opponentId, int treeId, std::optional<bool> autoSuccess,
                     OnReply callback = {});

  // For the debug pages.
  int acornsLostBetweenSessions = 0, shieldsLostBetweenSessions = 0;

 protected:
  void TryPostUpdate(const Json& reply) override;

 private:
  void ProcessMyselfData(const Json& myself);
  void MeetMyForest(const Json& myself, const UserForestProfile& profile);
  void FollowMyForest(const Json& myself, const UserForestProfile& profile);
  void ApplyAcornsLost(int loss);
  static bool ApplyPossibleAttacksOnMap(int attacks);  // whether a tree fell
  bool TakeBackAttacksOnMap(int attacks);
  static void ApplyPossibleShieldsLost(int lost);
};

}  // namespace Groveline
