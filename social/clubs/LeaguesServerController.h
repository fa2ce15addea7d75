#pragma once
// What the game says to the club server, a function for each request. A good answer goes first to
// the data filter, then to the caller, and then notices tell the screens what it held. Any other
// goes to LeaguesManager::HandleError. Screens ask the LeaguesDataController, not these.

#include "app/due/Price.h"
#include "engine/data/Names.h"
#include "engine/scene/Component.h"
#include "social/clubs/Guild.h"

#include <optional>

namespace KVQ::Social::Leagues {

// Each is posted under its own name.
// clang-format off
enum class LeaguesNotifyType {
  OnDataUpdate, OnMyProfileUpdate, OnMyGuildUpdate, OnGuildMembersUpdate, OnMyGuildChatUpdate,
  OnMyGuildLogsUpdate, OnLeagueEventUpdate, OnGuildListUpdate, IGNORE, OnError_Null_Response,
  OnLeagueEventRewardsUpdate, OnLoadingLeagues
};
// clang-format on

enum class RequestType { POST, PUT, GET, DELETE };

using OnAnswer = Callback<void(const Json& answer)>;
using OnFailure = Callback<void(const std::string& apiCall)>;

// Who waits for a request.
struct Reply {
  static void Unheeded(const std::string&) {}  // keeps a request from being dropped

  OnAnswer onComplete = {};
  // With this one, exactly one of the two is called, also after a change of scene. Without it the
  // answer is dropped then.
  OnFailure onRequestFails = {};
  // Something is charged or counted by the answer, so "data_flush" does not turn it away.
  bool settles = false;
  // One of the Orders, which goes on should no answer come; and what it costs, if anything.
  bool isOrder = false;
  std::optional<Price> price = {};
  // He changes by it who he is, where he belongs, or his club: it comes after his wishes before.
  bool isWish = false;
  std::string ifRefused = {};  // is told him then, wherever he is
};

class LeaguesServerController : public Component {
 public:
  static constexpr int REQUEST_TIMEOUT = 20;  // seconds
  // The ends of the paths by which one pays: for a new club, its level, its multiplier.
  static constexpr std::string_view clubs_index = "/clubs/", coins_index = "/coins/",
                                    multiplier_index = "/points_multiplier/";
  static constexpr std::string_view points_index = "/points/",
                                    no_club_points = "/clubs/non_club_points";
  // While a member is being removed, older answers would bring the row back: only the request with
  // this marker posts notices. 0: none.
  static int& BlockingRequest;
  // Requests are numbered as they go out: the last one, and the one whose answer is being handled.
  static int &lastSent, &answering;
  // Whether "myself" in that answer tells how things are now. What was asked before the player
  // heard of his last wish may tell how they were.
  static bool KnowsMyself();
  static bool IsWishOpen();
  static void OnWishSettled();  // by the answer that is being handled

  virtual bool PreProcessFilter(const std::string& apiCall, const Json& response,
                                std::string_view ifRefused = {});
  virtual void RegisterDataFilter(OnAnswer callback) { dataFilter = std::move(callback); }
  virtual void DoRequest(RequestType verb, const std::string& uri, const Json& requestParameters,
                         Reply reply, bool doPostUpdate = true, int request = 0);
  virtual void AwakeLogic() {}
  void TryPostUpdate(const Json& responseObject, int request);

  // ---- the player ----
  void InitialRequest(Reply reply);
  void UpdateUserInfo(const Profile& myself, Reply reply, bool hasCollectedFirstGuildReward);
  // Nothing calls these yet.
  void ResetMembership(const Profile& member, Reply reply, std::string_view fields);
  void PurchaseProMembership(const Profile& myself, std::string_view membershipLevel, Reply reply);
  void CollectProMembershipBonus(const Profile& myself, std::string_view membershipLevel,
                                 Reply reply);

  // ---- contributions ----
  void ContributePoints(const Profile& myself, const Guild& myGuild, int pointsToContribute,
                        Reply reply);
  void ContributePointsNoGuild(const Profile& myself, int pointsToContribute, Reply reply);
  void ContributeCoins(const Profile& myself, const Guild& myGuild,
                       const Decimal& coinsToContribute, Reply reply);
  void ContributeMultiplier(const Profile& myself, const Guild& myGuild,
                            const Decimal& multiplierToContribute, Reply reply);

  // ---- coming and going ----
  void CreateGuild(const Guild& guild, Reply reply);
  void JoinGuild(const Guild& toJoin, Reply reply);
  void JoinPrivateGuild(const Guild& toJoin, Reply reply);
  void RemoveGuildMember(const Profile& myself, const Guild& myGuild, const Profile& toDelete,
                         Reply reply);
  void GetMyGuildInvites(const Profile& member, Reply reply);
  void InviteToMyGuild(const Profile& me, int myClubId, int idToInvite, Reply reply);
  void ConsumeClubInvite(const Profile& me, int inviteClubId, bool accepted, Reply reply);

  // ---- running a club ----
  void UpdateGuildInfo(const Profile& myself, const Guild& myGuild, Reply reply);
  void PromoteMember(const Profile& myself, const Guild& myGuild, const Profile& toPromote,
                     Reply reply);
  void DemoteMember(const Profile& myself, const Guild& myGuild, const Profile& toDemote,
                    Reply reply);
  void AcceptInviteRequest(const Profile& myself, const GuildJoinRequest& requested, Reply reply);
  void RejectInviteRequest(const Profile& myself, const GuildJoinRequest& requested, Reply reply);

  // ---- lists ----
  void GetOtherGuild(const Profile& member, int guildServerId, Reply reply);  // posts no notices
  void GetEligibleGuildsToJoin(Reply reply);
  void GetGuildsByName(std::string_view queryString, Reply reply);
  void GetGuildsInMyTier(int serverId, Reply reply);
  void GetGuildsInThisTier(int tier, Reply reply);

  void OnCreated() override { AwakeLogic(); }

 protected:
  static std::string ClubPath(int id, std::string_view rest = {});
  static Json From(const Profile& myself);

 private:
  OnAnswer dataFilter;
};

class LeaguesChatController : public LeaguesServerController {
 public:
  // Nothing calls this yet.
  void GetGuildLog(const Profile& myself, const Guild& guild, Reply reply);
  void GetGuildChat(const Profile& myself, int guildServerId, Reply reply);
  void SendChat(const Profile& myself, const Guild& guild, std::string_view messageToPost,
                Reply reply);  // posts no notices
};

class LeaguesNotifyController : public LeaguesServerController {
 public:
  void Notify(LeaguesNotifyType note);
};

}  // namespace KVQ::Social::Leagues

ENUM_NAMES(KVQ::Social::Leagues::LeaguesNotifyType, OnDataUpdate, OnMyProfileUpdate,
           OnMyGuildUpdate, OnGuildMembersUpdate, OnMyGuildChatUpdate, OnMyGuildLogsUpdate,
           OnLeagueEventUpdate, OnGuildListUpdate, IGNORE, OnError_Null_Response,
           OnLeagueEventRewardsUpdate, OnLoadingLeagues)
ENUM_NAMES(KVQ::Social::Leagues::RequestType, POST, PUT, GET, DELETE)
