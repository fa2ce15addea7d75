#pragma once
// All that the game knows of clubs: the player's membership and club, other clubs, the last
// season. Screens read it directly, ask it for changes, and redraw on the notices of
// LeaguesNotifyType. Reached through LeaguesManager::DAO().

#include "app/Steps.h"
#include "social/clubs/LeaguesServerController.h"

#include <optional>

struct Notification;

namespace KVQ::Social::Leagues {

// clang-format off
enum class GuildStateChange {
  joinGuild, leaveGuild, createGuild, seasonRollover, becameMaster, bacameOfficer, nowPendingInvite,
  none
};
// clang-format on

class LeaguesDataController : public Component {
 public:
  // Is always called, once. False: refused here or by the server, and nothing was charged; or
  // there is no answer yet, see Orders::IsOpen.
  using ResultAction = Callback<void(bool success)>;

  // The "tournament_info" of an answer, in games that have tournaments.
  static inline Lasting<Steps<const Json&>> TournamentInfoArrived;

  bool FirstGuild = false;
  bool HasCollectedFirstGuildReward = true;
  // Reported again by ShowNews, until a screen has shown it and sets it back.
  GuildStateChange statusChangeToShowThisSession = GuildStateChange::none;
  bool needToShowSeasonResultsThisSession = false;
  void ShowNews();  // after every answer, and when the clubs' screen comes
  // -1: there would have been one for a member of a club. Real ones are paid by Collect...Reward.
  Decimal DailyRewardAmount, SeasonRewardAmount;
  bool SeasonPromotion = false, SeasonDemotion = false;
  int LastSeasonRank = -1, LastSeasonTier = -1;
  Decimal LastSeasonMultiplier{"1.0"};
  std::vector<GuildPtr> LastSeasonGuildRanking;
  GuildMembers SeasonMvpMembers;
  int MyId = -1;  // until the server has told

  // ---- what is known ----
  ProfilePtr MyProfile() const;  // never none: a blank one with the id -1 until the server has told
  GuildPtr MyGuild() const;      // may be none
  int MyGuildServerId() const;
  GuildPtr GetGuild(int guildId) const;
  ProfilePtr GetGuildMember(int memberId) const { return knownMembers.Find(memberId); }
  std::vector<GuildPtr> GuildsToJoin() const { return eligibleGuilds.Values(); }
  std::vector<GuildPtr> GuildsInvited() const { return myGuildInvites.Values(); }
  std::vector<GuildPtr> GuildsInMyTier() const { return rankedGuilds.Values(); }  // best first
  std::vector<GuildPtr> GuildsInSearchedTier() const { return rankedGuildsInTier.Values(); }
  std::vector<GuildPtr> GetKnownGuildsByName(std::string_view queryString) const;

  void AddOrMergeKnownGuild(const GuildPtr& toKnow);
  void DecodeAndAddOrMergeGuild(const Json& responseObject);
  void AddOrMergeKnownMember(const ProfilePtr& toKnow);
  void DecodeAndAnddOrMergeGuildMember(const Json& guildMemberData);  // Nothing calls this yet.
  void RemoveGuildInviteById(int guildId) { myGuildInvites.Remove(guildId); }

  // ---- the membership at the last answer; stored, so that what happened meanwhile is noticed ----
  int Pref_GuildId() const;  // -1: no club; -2: no answer yet
  void SetPref_GuildId(int id);
  bool Pref_CreatedGuild() const;
  void SetPref_CreatedGuild(bool creating);
  bool IsMaster() const;
  void SetIsMaster(bool master);
  bool IsOfficer() const;
  void SetIsOfficer(bool officer);
  int Pref_PendingInviteId() const;
  void SetPref_PendingInviteId(int id);

  // ---- prizes: credited, cleared and saved in one step; give what was paid, 0 for nothing ----
  Decimal CollectDailyReward();
  void RecallDailyReward();  // from the Winnings
  // In coins or gems, as the game has it. Tracks the rollover, too.
  Decimal CollectSeasonReward();

  // ---- contributions ----
  void ContributePoints(int points);  // see LeaguesManager::ContributePointsFromWinnings
  void OnPointsTaken(int points, const Json& answer);
  void ContributeCoins(const Decimal& coinsToContribute, ResultAction resultAction);
  void ContributeMultiplier(int multiplierOption, const Decimal& multiplierToContribute,
                            const Decimal& multiplierCost, ResultAction resultAction);

  // ---- coming and going; for a club that is not known, nothing is sent ----
  // None with too few coins, and while another order is under way.
  GuildPtr PurchaseGuild(int guildIconIndex, std::string_view guildName, std::string_view motto,
                         bool requiresInvite, int vipLevelRequired, ResultAction resultAction = {});
  GuildPtr JoinGuild(int idToJoin);  // a private one is only asked
  void JoinPrivateGuild(int idToJoin);
  void RemoveGuildMember(ProfilePtr toRemove);    // MyProfile() to leave
  void ResetMembership(std::string_view fields);  // Nothing calls this yet.
  void UpdateMyGuildInvites();
  // Nothing calls this yet.
  void InviteMemberToMyGuild(int memberID, OnAnswer responseObject = {});
  void RespondToClubInvite(int clubID, bool accepted);

  // ---- running the club; nothing happens without the right to it ----
  void PromoteMember(const ProfilePtr& toPromote, OnAnswer responseCallback = {});
  void DemoteMember(const ProfilePtr& toDemote, OnAnswer responseCallback = {});
  void AcceptGuildRequest(GuildJoinRequestPtr inviteRequest);
  void RejectGuildRequest(GuildJoinRequestPtr inviteRequest);
  void UpdateMyGuildInfo(ResultAction resultAction);  // sends MyGuild() as it stands

  // ---- fetching; these give what is known now ----
  GuildPtr GetGuildAndMembers(int guildId);
  GuildPtr GetMembersAndUpdateMyGuild();
  void FetchMyClub();                          // its members and its ranking
  void AskHowThingsAre(int leftGuildId = -1);  // after what nobody has waited for
  void UpdateEligibleGuildsToJoin();
  const Guilds& GetGuildsInMyTier();
  void RequestGuildsByTier(int tier, Action callBack = {});
  std::optional<Guilds> GetGuildsByName(std::string_view queryString);  // from two letters on

  // ---- chat and log ----
  void GetGuildChat();
  // The club's chat holds the message by the time the callback hears of its success.
  void SendChatMessage(const std::string& message,
                       Callback<void(bool, const std::string&)> OnMessagerResponse = {});
  void GetGuildLog();  // Nothing calls this yet.

  // ---- keeping the profile in step with the player ----
  void UpdateMyProfileInfo(bool force = false);
  void UpdateLocalProfile();  // Nothing calls this yet.
  bool ProfileNeedsUpdate() const;
  void UpdateMyProfileBeforeSync();
  // What the player has is in his save alone: with another save he has another count, and what the
  // clubs knew of the first would come on top.
  void SyncGoldenCurrency();
  void SynchedProfileCallback(const Json& response);
  void OnFacebookPluginUpdate(Notification& notification);
  void GiveUpIdentity();    // what the server has refused gives way to what it knows
  void ForgetMembership();  // another player's progress was restored

  // ---- answers ----
  void DataFilter(const Json& responseObject);
  void GetGuildAndMembersCallback(const Json& responseObject);

  void OnCreated() override;

 private:
  void ForgetSeasonsToCome(const Json& answer);
  void TakeSeasonResults(const Json& answer);
  void TakeMyself(const Json& myself);
  void TakeEarlierPoints(const Json& myself);
  void ReportMembershipChanges();
  void TakeDailyReward(const Json& answer);
  Routine DelayedGetGuildAndMembers(Json responseObject);
  void SendProfile();
  bool MayAnswerRequests() const;
  void TakeLines(Guild& guild, const Json& answer);
  void SetOfficer(Profile& member, bool officer);
  void OnLeft(int guildId);
  static void JoinIdentity(Profile& told);
  Reply OrRefresh(OnAnswer onComplete);
  Reply Paying(const Price& price, OnAnswer accepted, ResultAction resultAction);

  ProfilePtr dummyProfile;
  Guilds rankedGuilds, rankedGuildsInTier, knownGuilds, eligibleGuilds, myGuildInvites;
  GuildMembers knownMembers;

  int seasonOnOffer_ = 0;   // that of SeasonRewardAmount
  Profile told_;            // his own, as the server last knew it
  int64_t chatSerial_ = 0;  // the server's, of the chat that is held
  int sentBeforeChat_ = 0;  // the last request that went out before that chat came in
};

}  // namespace KVQ::Social::Leagues
