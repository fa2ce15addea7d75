/*
 * Builds the path and body of each club request and brings them all through DoRequest, which
 * numbers them and either sends them through the App's requester or places them among the Orders.
 * The answer comes back into one closure: it settles a wish if there was one, passes
 * PreProcessFilter, and ends in the caller's onComplete or onRequestFails. The numbers, the last
 * settled wish and BlockingRequest are static, so the chat requests share them; from them
 * KnowsMyself and TryPostUpdate judge whether an answer is still current. Requests marked by Wish
 * stand in one row of the Orders.
 */
#include "social/clubs/LeaguesServerController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "engine/scene/World.h"
#include "net/JsonApiRequester.h"
#include "net/Logger.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesTracker.h"

namespace KVQ::Social::Leagues {

using enum RequestType;
using enum LeaguesNotifyType;

static constexpr std::string_view api_ns = "/api/league";
// Each piece begins and ends with a slash, so that an id fits between two of them: clubs_index, 12
// and clubs_join give /clubs/12/join/.
static constexpr std::string_view clubs_open = "/clubs/open/", clubs_ranks = "/ranks/",
                                  clubs_search = "/clubs/search/", clubs_join = "/join/",
                                  clubs_private_join = "/invites/", clubs_members = "/members/",
                                  accept_invite = "/accept/", reject_invite = "/reject/",
                                  co_leaders = "/co_leaders/", memberships_index = "/memberships/",
                                  reset_index = "/resets/";
static constexpr std::string_view chat_index = "/chat/", log_index = "/log/";

// In the order in which they are posted.
static constexpr std::pair<std::string_view, LeaguesNotifyType> kNotices[] = {
    {"myself", OnMyProfileUpdate},          {"guild", OnMyGuildUpdate},
    {"chat", OnMyGuildChatUpdate},          {"log", OnMyGuildLogsUpdate},
    {"events", OnLeagueEventUpdate},        {"event", OnLeagueEventUpdate},
    {"event_rewards", OnLeagueEventUpdate}, {"event_rewards", OnLeagueEventRewardsUpdate},
    {"guilds", OnGuildListUpdate},          {"memberships", OnGuildMembersUpdate},
    {"membership", OnGuildMembersUpdate}};

int &LeaguesServerController::BlockingRequest = PerWorld(0),
    &LeaguesServerController::lastSent = PerWorld(0),
    &LeaguesServerController::answering = PerWorld(0);
static constexpr std::string_view kWishes = "clubs";  // their row among the Orders
// The last wish that was settled, and the last request that went out before.
static int &wish = PerWorld(0), &askedBeforeIt = PerWorld(0);

// Example: wish 7 goes out, then 8 and 9, then 7 is answered, so wish is 7 and askedBeforeIt is 9.
// The answer to 7 counts, those to 8 and 9 do not, as they may tell of the old state, and 10
// counts again. While another wish is open, none counts.
bool LeaguesServerController::KnowsMyself() {
  return !IsWishOpen() && (answering == wish || answering > askedBeforeIt);
}

bool LeaguesServerController::IsWishOpen() {
  return !Orders::AllOpen({}, kWishes).empty();
}

// To be called while answering still holds the number of the wish's own answer. Taking lastSent at
// this moment shuts out whatever was sent while the wish was under way.
void LeaguesServerController::OnWishSettled() {
  wish = answering;
  askedBeforeIt = lastSent;
}

static bool IsLogged(std::string_view path) {
  return Logger::Leagues && !Contains(path, log_index) && !Contains(path, chat_index);
}

// After a refused wish things are as the one before it has left them, which only the server knows.
static void Fail(const Reply& reply, const std::string& uri) {
  reply.onRequestFails(uri);
  NotificationCenter::DefaultCenter()->PostNotification(LeaguesManager::Instance(),
                                                        LeaguesManager::kRequestFailed);
  // While another wish is open, KnowsMyself would turn down what is asked now, so nothing is asked
  // yet.
  if (reply.isWish && !LeaguesServerController::IsWishOpen())
    LeaguesManager::DAO()->AskHowThingsAre();
}

// ---- sending and receiving ----

void LeaguesServerController::DoRequest(RequestType verb, const std::string& uri,
                                        const Json& requestParameters, Reply reply,
                                        bool doPostUpdate, int request) {
  if (IsLogged(uri))
    Logger::Log(Concat("LEAGUES API REQUEST ", NameOf(verb), ": ", uri, " ", requestParameters));
  // Taken before anything is sent, so the numbers follow the order of the calls. The closure keeps
  // its own, as lastSent may have moved on when the answer comes.
  const int number = ++lastSent;
  const auto done = [this, uri, reply, doPostUpdate, request, number](const Json& answer) {
    answering = number;
    // An order can still be open after an answer. Then the wish is not settled yet, and the player
    // is not told of a refusal, as PreProcessFilter gets an empty text.
    const bool goesOn = reply.isOrder && Orders::IsOpen(uri);
    // Comes before the filter. If wishes 6 and 7 went out together, settling 6 has set
    // askedBeforeIt to 7, and the answer to 7 counts only once wish is 7 itself.
    if (reply.isWish && !goesOn) OnWishSettled();
    const bool accepted = answer.IsObject() && answer["success"].Bool(true);
    // PreProcessFilter stands on the left because it has to run for each answer: it feeds the data
    // filter or reports the refusal. With data_flush it returns false, and then only a reply that
    // settles still reaches onComplete.
    if (PreProcessFilter(uri, answer, goesOn ? "" : reply.ifRefused) ||
        (accepted && reply.settles)) {
      reply.onComplete(answer);
      if (doPostUpdate) TryPostUpdate(answer, request);
      return;
    }
    // This request will post no notices any more, so its hold on those of others has to end here,
    // or later answers would stay silent, too.
    if (request == BlockingRequest) BlockingRequest = 0;
    // Accepted but turned away by data_flush: the caller is told, but as nothing was refused,
    // kRequestFailed is not posted and nothing is asked anew.
    if (accepted) return reply.onRequestFails(uri);
    Fail(reply, uri);
  };
  // A plain request without onRequestFails is marked for destroy, so it must not be one whose
  // answer has to arrive.
  if (!reply.isOrder)
    return App::ApiRequester()->Do(NameOf(verb), uri, requestParameters, {this, done},
                                   {.timeout = REQUEST_TIMEOUT, .destroy = !reply.onRequestFails});
  // Another device may tell a later wish before.
  Json body = requestParameters;
  if (reply.isWish) body.Set("wished", ToText(DateTimeCheat::UtcNow()));
  // Whoever waits hears of it after this call, as of any other failure.
  const bool isPlaced = Orders::Place({.path = uri,
                                       .body = body,
                                       .price = reply.price,
                                       .verb = std::string(NameOf(verb)),
                                       .row = std::string(reply.isWish ? kWishes : ""),
                                       .ifRefused = reply.ifRefused},
                                      {this, done});
  // The block is lifted at once and not with the deferred Fail, so that answers coming in between
  // can post their notices.
  if (!isPlaced) {
    if (request == BlockingRequest) BlockingRequest = 0;
    After(0, "", [reply, uri] { Fail(reply, uri); });
  }
}

// True only if the answer was accepted and has no data_flush. A missing success counts as
// accepted; an answer that is no object, such as null, counts as refused.
bool LeaguesServerController::PreProcessFilter(const std::string& apiCall, const Json& response,
                                               std::string_view ifRefused) {
  if (IsLogged(apiCall))
    Logger::Log(Concat("LEAGUES API RESPONSE: ", apiCall, " :: ", response.WritePretty()));
  if (!response.IsObject() || !response["success"].Bool(true)) {
    LeaguesManager::Instance()->HandleError(apiCall, response, ifRefused);
    return false;
  }
  // The filter belongs to this object and not to the class, so each controller that sends requests
  // needs its own RegisterDataFilter. It runs for data_flush as well.
  dataFilter(response);
  return !response["data_flush"].Bool();
}

// Ordinary requests pass 0 and so stay silent while a block is set. The request that set it lifts
// it here and posts its own notices.
void LeaguesServerController::TryPostUpdate(const Json& responseObject, int request) {
  if (BlockingRequest != 0 && request != BlockingRequest) return;
  BlockingRequest = 0;
  // One key can post two notices: an answer with myself and event_rewards posts OnMyProfileUpdate,
  // OnLeagueEventUpdate, OnLeagueEventRewardsUpdate and, as after any answer that gets here,
  // OnDataUpdate.
  for (const auto& [key, notice] : kNotices)
    if (responseObject.Has(key)) LeaguesManager::NOTIFY_API()->Notify(notice);
  LeaguesManager::NOTIFY_API()->Notify(OnDataUpdate);
}

void LeaguesNotifyController::Notify(LeaguesNotifyType note) {
  NotificationCenter::DefaultCenter()->PostNotification(this, NameOf(note));
}

// Without rest the path ends with the id, as in /api/league/clubs/12, which GetOtherGuild reads
// and UpdateGuildInfo writes.
std::string LeaguesServerController::ClubPath(int id, std::string_view rest) {
  return Concat(api_ns, clubs_index, id, rest);
}

static std::string MemberPath(const Profile& member, std::string_view rest = {}) {
  return Concat(api_ns, memberships_index, member.ServerId, rest);
}

// The server lets its own people speak the player's language.
static Json FromPlayer() {
  return Json().Set("user_id", App::Player()->id).Set("language", MetaGame().GetCurrentLanguage());
}

// Every member sees the ids of memberships, so the server takes one only with the player's.
Json LeaguesServerController::From(const Profile& myself) {
  return FromPlayer().Set("membership_id", myself.ServerId);
}

// ---- the player ----

static Reply Wish(Reply reply) {
  // Both flags are needed: isWish alone would neither place an order nor enter the row. The empty
  // handler gives DoRequest something to call when the wish fails.
  reply.isOrder = reply.isWish = true;
  if (!reply.onRequestFails) reply.onRequestFails = Reply::Unheeded;
  return reply;
}

void LeaguesServerController::InitialRequest(Reply reply) {
  // Nothing is sent then and neither function of the reply is called, so the caller must not count
  // on an answer.
  if (!App::Player()->IsKnownToServer()) return;
  DoRequest(GET, Concat(api_ns, clubs_index), FromPlayer(), reply);
}

// Goes as a wish, so that answers asked for before it was settled cannot pass in KnowsMyself and
// bring back the old name or avatar.
void LeaguesServerController::UpdateUserInfo(const Profile& myself, Reply reply,
                                             bool hasCollectedFirstGuildReward) {
  DoRequest(PUT, MemberPath(myself),
            FromPlayer()
                .Set("name", myself.Name)
                .Set("name_changed", ToText(LeaguesTracker::LastNameChange()))
                .Set("avatar", myself.AvatarId)
                .Set("avatar_changed", ToText(LeaguesTracker::LastAvatarChange()))
                .Set("fbid", myself.FacebookId)
                .Set("level", myself.Level)
                .Set("first_rew", hasCollectedFirstGuildReward)
                .Set("golden_currency", myself.goldenCurrency)
                .Set("use_fb_pic", myself.UseFacebook ? 1 : 0),
            Wish(reply));
}

void LeaguesServerController::ResetMembership(const Profile& member, Reply reply,
                                              std::string_view fields) {
  Json body = FromPlayer();
  if (!fields.empty()) body.Set("fields", fields);
  DoRequest(PUT, Concat(api_ns, reset_index, member.ServerId), body, reply);
}

void LeaguesServerController::PurchaseProMembership(const Profile& myself,
                                                    std::string_view membershipLevel, Reply reply) {
  DoRequest(POST, MemberPath(myself, "/pro/"), FromPlayer().Set("level", membershipLevel), reply);
}

void LeaguesServerController::CollectProMembershipBonus(const Profile& myself, std::string_view,
                                                        Reply reply) {
  DoRequest(POST, MemberPath(myself, "/pro/collect"), FromPlayer(), reply);
}

// ---- contributions ----

// With the device that owes them, and which time it tells of some. Another one may have joined its
// save and send the order, too, and bring it back when this one has its answer.
static Json FromHere(Json body, int points) {
  // timesAccepted is read while the body is built, so it must not be raised until the points told
  // with it are accepted.
  return body.Set("points", points)
      .Set("device", Ledger::Device())
      .Set("time", LeaguesManager::timesAccepted.get());
}

void LeaguesServerController::ContributePoints(const Profile& myself, const Guild& myGuild,
                                               int pointsToContribute, Reply reply) {
  DoRequest(POST, ClubPath(myGuild.ServerId, points_index),
            FromHere(From(myself), pointsToContribute), reply);
}

void LeaguesServerController::ContributePointsNoGuild(const Profile& myself, int pointsToContribute,
                                                      Reply reply) {
  DoRequest(POST, Concat(api_ns, no_club_points), FromHere(From(myself), pointsToContribute),
            reply);
}

void LeaguesServerController::ContributeCoins(const Profile& myself, const Guild& myGuild,
                                              const Decimal& coinsToContribute, Reply reply) {
  // The amount goes as text, unlike points, which go as a number. No device or time is added here.
  DoRequest(POST, ClubPath(myGuild.ServerId, coins_index),
            From(myself).Set("coins", Concat(coinsToContribute)), reply);
}

void LeaguesServerController::ContributeMultiplier(const Profile& myself, const Guild& myGuild,
                                                   const Decimal& multiplierToContribute,
                                                   Reply reply) {
  DoRequest(POST, ClubPath(myGuild.ServerId, multiplier_index),
            From(myself).Set("multiplier", Concat(multiplierToContribute)), reply);
}

// ---- coming and going ----

void LeaguesServerController::CreateGuild(const Guild& guild, Reply reply) {
  DoRequest(POST, Concat(api_ns, clubs_index), FromPlayer().Set("guild", guild.Encode()),
            Wish(reply));
}

void LeaguesServerController::JoinGuild(const Guild& toJoin, Reply reply) {
  DoRequest(POST, ClubPath(toJoin.ServerId, clubs_join), FromPlayer(), Wish(reply));
}

void LeaguesServerController::JoinPrivateGuild(const Guild& toJoin, Reply reply) {
  DoRequest(POST, Concat(api_ns, clubs_private_join), FromPlayer().Set("guild_id", toJoin.ServerId),
            Wish(reply));
}

void LeaguesServerController::RemoveGuildMember(const Profile& myself, const Guild& myGuild,
                                                const Profile& toDelete, Reply reply) {
  // Set before DoRequest, which lifts it again if the order cannot be placed. With lastSent at 41
  // the marker is 42, the number DoRequest will give. Should a second removal set 43 before 42 is
  // answered, the answer to 42 posts nothing, and that to 43 posts and lifts the block.
  BlockingRequest = lastSent + 1;
  DoRequest(DELETE, ClubPath(myGuild.ServerId, clubs_members),
            From(myself).Set("membership_id_to_remove", toDelete.ServerId), Wish(reply), true,
            BlockingRequest);
}

void LeaguesServerController::GetMyGuildInvites(const Profile& member, Reply reply) {
  DoRequest(GET, MemberPath(member, clubs_private_join), FromPlayer(), reply);
}

void LeaguesServerController::InviteToMyGuild(const Profile& me, int myClubId, int idToInvite,
                                              Reply reply) {
  DoRequest(POST, ClubPath(myClubId, clubs_private_join),
            From(me).Set("invited_membership_id", idToInvite), reply);
}

void LeaguesServerController::ConsumeClubInvite(const Profile& me, int inviteClubId, bool accepted,
                                                Reply reply) {
  // accept_invite and reject_invite would double the slash here, as /invites/ already ends with
  // one: the path is /memberships/5/invites/accept.
  DoRequest(POST, MemberPath(me, Concat(clubs_private_join, accepted ? "accept" : "reject")),
            FromPlayer().Set("guild_id", inviteClubId), Wish(reply));
}

// ---- running a club ----

void LeaguesServerController::UpdateGuildInfo(const Profile& myself, const Guild& myGuild,
                                              Reply reply) {
  DoRequest(PUT, ClubPath(myGuild.ServerId), From(myself).Set("guild", myGuild.Encode()),
            Wish(reply));
}

void LeaguesServerController::PromoteMember(const Profile& myself, const Guild& myGuild,
                                            const Profile& toPromote, Reply reply) {
  // DemoteMember sends the same path and body; only the verb tells the two apart.
  DoRequest(POST, ClubPath(myGuild.ServerId, co_leaders),
            From(myself).Set("co_leader_membership_id", toPromote.ServerId), Wish(reply));
}

void LeaguesServerController::DemoteMember(const Profile& myself, const Guild& myGuild,
                                           const Profile& toDemote, Reply reply) {
  DoRequest(DELETE, ClubPath(myGuild.ServerId, co_leaders),
            From(myself).Set("co_leader_membership_id", toDemote.ServerId), Wish(reply));
}

void LeaguesServerController::AcceptInviteRequest(const Profile& myself,
                                                  const GuildJoinRequest& requested, Reply reply) {
  // The id in the path is that of the join request, not of a club or member:
  // /api/league/invites/9/accept/.
  DoRequest(POST, Concat(api_ns, clubs_private_join, requested.ServerId, accept_invite),
            From(myself), Wish(reply));
}

void LeaguesServerController::RejectInviteRequest(const Profile& myself,
                                                  const GuildJoinRequest& requested, Reply reply) {
  DoRequest(POST, Concat(api_ns, clubs_private_join, requested.ServerId, reject_invite),
            From(myself), Wish(reply));
}

// ---- lists ----

void LeaguesServerController::GetOtherGuild(const Profile& member, int guildServerId, Reply reply) {
  // With -1 as the id no membership is sent. The last argument holds back the notices, but the
  // data filter still gets the answer.
  DoRequest(GET, ClubPath(guildServerId), member.ServerId == -1 ? FromPlayer() : From(member),
            reply, false);
}

void LeaguesServerController::GetEligibleGuildsToJoin(Reply reply) {
  DoRequest(GET, Concat(api_ns, clubs_open), FromPlayer(), reply);
}

void LeaguesServerController::GetGuildsByName(std::string_view queryString, Reply reply) {
  DoRequest(GET, Concat(api_ns, clubs_search), FromPlayer().Set("q", queryString), reply);
}

void LeaguesServerController::GetGuildsInMyTier(int serverId, Reply reply) {
  // The id is a club's, where GetGuildsInThisTier names the tier itself in the body.
  DoRequest(GET, ClubPath(serverId, clubs_ranks), FromPlayer(), reply);
}

void LeaguesServerController::GetGuildsInThisTier(int tier, Reply reply) {
  // The server expects both slashes.
  DoRequest(GET, Concat(api_ns, clubs_index, clubs_ranks), FromPlayer().Set("tier", tier), reply);
}

// ---- chat and log ----

void LeaguesChatController::GetGuildLog(const Profile& myself, const Guild& guild, Reply reply) {
  DoRequest(GET, ClubPath(guild.ServerId, log_index), From(myself), reply);
}

void LeaguesChatController::GetGuildChat(const Profile& myself, int guildServerId, Reply reply) {
  // The count is how many messages the store holds of the player's own club, 0 without one, so
  // guildServerId should be the id of that club.
  const GuildPtr mine = LeaguesManager::DAO()->MyGuild();
  DoRequest(GET, ClubPath(guildServerId, chat_index),
            From(myself).Set("count", mine ? mine->chat.size() : 0), reply);
}

void LeaguesChatController::SendChat(const Profile& myself, const Guild& guild,
                                     std::string_view messageToPost, Reply reply) {
  DoRequest(POST, ClubPath(guild.ServerId, chat_index), From(myself).Set("message", messageToPost),
            reply, false);
}

}  // namespace KVQ::Social::Leagues
