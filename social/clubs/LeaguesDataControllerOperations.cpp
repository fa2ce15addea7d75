// What changes clubs and memberships, or fetches lists. Each sends one request, and its answer has
// been through DataFilter by the time it is applied here.

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/due/Price.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "common/ForeignText.h"
#include "common/Localization.h"
#include "social/clubs/LeaguesEconomy.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesTracker.h"

namespace KVQ::Social::Leagues {

using enum GuildStateChange;

static LeaguesServerController& Server() {
  return *LeaguesManager::API();
}

// An answer without "guilds" leaves the table as it was, while one with an empty list empties it.
// Clearing first lets clubs go that are no longer in the server's list.
static void Fill(Guilds& table, const Json& answer) {
  if (!answer.Has("guilds")) return;
  table.Clear();
  table.Update(answer["guilds"]);
}

// For changes that were shown before the server agreed.
Reply LeaguesDataController::OrRefresh(OnAnswer onComplete) {
  // The caller has already changed the club that is held. A failure fetches the club again, which
  // replaces the guess with what the server has, so no caller needs an undo of its own.
  return {onComplete, {this, [this](const std::string&) { GetMembersAndUpdateMyGuild(); }}};
}

// ---- paying ----

static CurrencyType In(bool coins) {
  return coins ? CurrencyType::credits : CurrencyType::gems;
}

// Called only from the callbacks for an accepted payment, so that a refused one is not counted as
// a contribution.
static void Track(const Price& price, std::string_view purpose) {
  if (price.currency == CurrencyType::credits)
    return LeaguesTracker::AddDirectCreditContribution(price.amount, purpose);
  LeaguesTracker::AddDirectGemContribution(price.amount, purpose);
}

// Reports failure through resultAction, but never success: the accepted callback has to call
// resultAction(true) itself, after it has applied the answer.
Reply LeaguesDataController::Paying(const Price& price, OnAnswer accepted,
                                    ResultAction resultAction) {
  const auto failed = [resultAction](const std::string&) { resultAction(false); };
  return {.onComplete = {this, accepted},
          .onRequestFails = {this, failed},
          .settles = true,
          .isOrder = true,
          .price = price,
          .ifRefused = Localization::Localize("club_payment_refused",
                                              "You get back what you paid for your club.")};
}

// The points of an order are still in this cache only if this device sent them and nothing has
// been accepted since. An order with the time 4 is owed while timesAccepted is 4, and no longer
// once it is 5.
static bool IsOwedHere(const Json& points) {
  return points["device"].Text() == Ledger::Device() &&
         points["time"].Int() == LeaguesManager::timesAccepted;
}

// The answer to an order that was lost at first may be an old one by now.
static const Step late(kAllGames, Orders::SettledLate(), 0,
                       [](const Orders::Order& order, const Json& answer) {
                         LeaguesDataController* const clubs = LeaguesManager::DAO();
                         // Late orders of other features come through here as well, and the clubs
                         // may not exist at that moment.
                         if (!clubs || !order.path.starts_with("/api/league")) return;
                         // An answer that says nothing of success counts as accepted.
                         const bool accepted = answer["success"].Bool(true);
                         if (!accepted)
                           LeaguesManager::Instance()->HandleError(order.path, answer,
                                                                   order.ifRefused);
                         // PurchaseGuild leaves the mark of founding set while its order is open.
                         // A refusal that comes this late has to take it off here, since the
                         // callback of that time has already run.
                         if (order.price && !accepted) clubs->SetPref_CreatedGuild(false);
                         if (order.body.Has("points") && accepted) {
                           const bool isOwed = IsOwedHere(order.body);
                           // With 0 the cache keeps what it has, which is other points by now, but
                           // the daily reward in the answer is still taken.
                           clubs->OnPointsTaken(isOwed ? order.body["points"].Int() : 0, answer);
                           LeaguesManager::FlushGCContributions();  // what has come since
                         }
                         const int leaver = order.body["membership_id_to_remove"].Int();
                         // Counts as leaving only if he removed himself and the answer has him in
                         // no club. With a guild_id in it he is a member somewhere, and OnLeft
                         // must not run.
                         const bool left = accepted && leaver == clubs->MyId &&
                                           answer["myself"]["guild_id"].Int(-1) == -1;
                         clubs->AskHowThingsAre(left ? clubs->MyGuildServerId() : -1);
                       });

void LeaguesDataController::AskHowThingsAre(int leftGuildId) {
  LeaguesServerController::OnWishSettled();
  const auto refresh = [=, this](const Json& now) {
    DecodeAndAddOrMergeGuild(now["guild"]);
    // Comes after the merge, so that a club in the answer cannot bring back the one he has left.
    if (leftGuildId != -1) OnLeft(leftGuildId);
    LeaguesManager::FlushGCContributions();  // has waited for the membership, if he has signed out
  };
  Server().InitialRequest({{this, refresh}, Reply::Unheeded});
}

// ---- contributions ----

static bool PointsAreUnderWay() {
  // Points go out by one of two requests, with a club or without. Either one blocks the next
  // batch, even if he has joined or left a club in between.
  return Orders::IsOpen(LeaguesServerController::points_index) ||
         Orders::IsOpen(LeaguesServerController::no_club_points);
}

// Until the server has them they stay in the cache, where more may join them.
void LeaguesDataController::ContributePoints(int points) {
  // The points under way are still in the cache, so a second batch sent now would hold them again.
  if (MyId == -1 || PointsAreUnderWay()) return;
  const Reply reply{
      .onComplete = {this, [=, this](const Json& answer) { OnPointsTaken(points, answer); }},
      .onRequestFails = Reply::Unheeded,
      .settles = true,
      .isOrder = true};
  if (const GuildPtr guild = MyGuild())
    Server().ContributePoints(*MyProfile(), *guild, points, reply);
  else
    Server().ContributePointsNoGuild(*MyProfile(), points, reply);
}

void LeaguesDataController::OnPointsTaken(int points, const Json& answer) {
  // Takes off only what was sent. With 50 points sent and 20 won while waiting, the cache holds
  // 70, and the 20 stay for the next batch.
  LeaguesManager::RemoveCachedGC(points);
  if (MyGuild()) LeaguesTracker::AddLeaguePointsContributionFromSlots(points);
  TakeDailyReward(answer);
}

void LeaguesDataController::ContributeCoins(const Decimal& coinsToContribute,
                                            ResultAction resultAction) {
  const Price price{coinsToContribute, In(MetaGame().leaguesContributeCostCoins()),
                    "Club Contribution"};
  // Refused on the spot, before anything is sent. Past this line the result comes from accepted or
  // from the failure callback in Paying.
  if (!MyGuild() || !price.CanPay()) return resultAction(false);
  const auto accepted = [=, this](const Json& answer) {
    DecodeAndAddOrMergeGuild(answer["guild"]);
    Track(price, "Club Level");
    resultAction(true);
  };
  Server().ContributeCoins(*MyProfile(), *MyGuild(), coinsToContribute,
                           Paying(price, accepted, resultAction));
}

void LeaguesDataController::ContributeMultiplier(int multiplierOption,
                                                 const Decimal& multiplierToContribute,
                                                 const Decimal& multiplierCost,
                                                 ResultAction resultAction) {
  const Price price{multiplierCost, In(MetaGame().leaguesMultiplierCostCoins()),
                    Format("Leagues Multiplier Option {0}", multiplierOption)};
  const GuildPtr guild = MyGuild();
  if (!guild || !price.CanPay()) return resultAction(false);
  // Holds on to the club that the order was for. If the player has moved to another one by the
  // time of the answer, the multiplier still goes to the club he paid for.
  const auto accepted = [=](const Json& answer) {
    // An answer without the number keeps the multiplier as it is.
    guild->LeaguePointsMultiplier =
        answer["points_multiplier"].Decimal(guild->LeaguePointsMultiplier);
    Track(price, "Leagues Multiplier");
    resultAction(true);
  };
  Server().ContributeMultiplier(*MyProfile(), *guild, multiplierToContribute,
                                Paying(price, accepted, resultAction));
}

// ---- coming and going ----

static bool IsFounding() {
  return Orders::IsOpen(LeaguesServerController::clubs_index);
}

GuildPtr LeaguesDataController::PurchaseGuild(int guildIconIndex, std::string_view guildName,
                                              std::string_view motto, bool requiresInvite,
                                              int vipLevelRequired, ResultAction resultAction) {
  const Price price{LeaguesEconomy::CostToCreate, CurrencyType::credits, "Club Creation"};
  // One founding at a time: while the first order is open, a second would be another club and
  // another payment.
  if (IsFounding() || !price.CanPay()) {
    resultAction(false);
    return nullptr;
  }
  SetPref_CreatedGuild(true);
  // This club is made here, before the server has agreed, and is returned at once for the screen
  // to show. The server's own version arrives with the answer in founded.
  const GuildPtr guild = Guild::Create(guildName, guildIconIndex, motto, MyProfile(),
                                       requiresInvite, vipLevelRequired);
  const auto founded = [=, this](const Json& answer) {
    DecodeAndAddOrMergeGuild(answer["guild"]);
    // The ranking that was held is from before this club existed. It stays empty until
    // GetGuildsInMyTier has its next answer.
    rankedGuilds.Clear();
    LeaguesManager::Instance()->OnGuildStatusChanged(createGuild);
    resultAction(true);
  };
  // The argument is ignored, because Paying calls this with false only.
  const auto undo = [=, this](bool) {
    // The request may have failed while the order is still open, and then the club may yet be
    // founded. So the mark stays for as long as IsFounding() holds, and goes otherwise.
    SetPref_CreatedGuild(IsFounding());
    MyProfile()->GuildMaster = IsMaster();
    resultAction(false);
  };
  // Undo stands in for resultAction, so that a failure first takes back the local changes. Success
  // does not pass through it: founded calls the real resultAction.
  Reply reply = Paying(price, founded, undo);
  // The reason goes on a line above the general text: "{0} couldn't be founded." with the club's
  // name, then "You get back what you paid for your club."
  reply.ifRefused =
      Concat(Format(Localization::Localize("club_founding_refused", "{0} couldn't be founded."),
                    ForeignText(guildName)),
             "\n", reply.ifRefused);
  Server().CreateGuild(*guild, reply);
  return guild;
}

static std::string CannotJoin(const Guild& guild) {
  return Format(Localization::Localize("club_join_refused", "You couldn't join {0}."),
                ForeignText(guild.Name));
}

GuildPtr LeaguesDataController::JoinGuild(int idToJoin) {
  SetPref_CreatedGuild(false);
  const GuildPtr guild = GetGuild(idToJoin);
  if (!guild) return nullptr;
  // The club is returned here too, although he has only asked to join. A result that is not null
  // does not mean membership.
  if (guild->InviteRequired) {
    JoinPrivateGuild(idToJoin);
    return guild;
  }
  // The old club's id is taken when the request is sent. By the time of the answer, DataFilter has
  // been through it and MyGuildServerId() may already name the new club.
  const auto joined = [this, oldGuild = MyGuildServerId()](const Json& answer) {
    knownGuilds.RemoveKnownGuild(oldGuild);
    DecodeAndAddOrMergeGuild(answer["guild"]);
  };
  Server().JoinGuild(*guild, {.onComplete = {this, joined}, .ifRefused = CannotJoin(*guild)});
  return guild;
}

void LeaguesDataController::JoinPrivateGuild(int idToJoin) {
  if (const GuildPtr guild = GetGuild(idToJoin))
    Server().JoinPrivateGuild(*guild, {.ifRefused = CannotJoin(*guild)});
}

void LeaguesDataController::RemoveGuildMember(ProfilePtr toRemove) {
  const GuildPtr guild = MyGuild();
  if (!guild || !toRemove) return;
  // Shown at once. For another member a failure fetches the club again, and for the player himself
  // stayed puts him back.
  guild->RemoveMember(toRemove);
  if (toRemove->ServerId != MyId)
    return Server().RemoveGuildMember(
        *MyProfile(), *guild, *toRemove,
        OrRefresh([=, this](const Json& answer) { DecodeAndAddOrMergeGuild(answer["guild"]); }));

  const int id = guild->ServerId;
  SetPref_GuildId(-1);  // or the answer would look like being thrown out
  const auto left = [this, id](const Json&) { OnLeft(id); };
  const auto stayed = [this, guild](const std::string& request) {
    // Nothing is put back if he has another club by now, or if the request is still open and may
    // yet succeed.
    if (MyGuild() != guild || Orders::IsOpen(request)) return;
    SetPref_GuildId(guild->ServerId);
    guild->AddMember(MyProfile());
  };
  Server().RemoveGuildMember(
      *MyProfile(), *guild, *toRemove,
      {.onComplete = {this, left},
       .onRequestFails = {this, stayed},
       .ifRefused = Format(Localization::Localize("club_leave_refused", "You couldn't leave {0}."),
                           ForeignText(guild->Name))});
}

void LeaguesDataController::OnLeft(int guildId) {
  knownGuilds.RemoveKnownGuild(guildId);
  // Asks for nothing while MyGuild() gives a club, so it has to come after the removal.
  UpdateEligibleGuildsToJoin();
  LeaguesManager::Instance()->OnGuildStatusChanged(leaveGuild, LeaguesManager::kLeftByChoice,
                                                   guildId);
}

void LeaguesDataController::ResetMembership(std::string_view fields) {
  Server().ResetMembership(*MyProfile(), {}, fields);
}

// ---- invitations ----

void LeaguesDataController::UpdateMyGuildInvites() {
  // Invitations matter only to a player without a club, and the server must have told his id
  // first.
  if (MyGuild() || MyId == -1) return;
  Server().GetMyGuildInvites(
      *MyProfile(),
      {{this, [this](const Json& answer) { Fill(myGuildInvites, answer); }}, Reply::Unheeded});
}

void LeaguesDataController::InviteMemberToMyGuild(int memberID, OnAnswer responseObject) {
  if (MyGuild())
    Server().InviteToMyGuild(*MyProfile(), MyGuildServerId(), memberID, {responseObject});
}

void LeaguesDataController::RespondToClubInvite(int clubID, bool accepted) {
  if (MyGuild()) return;
  // The club may be unknown. The reply to the invitation goes out all the same, since only the
  // refusal text needs the club's name.
  const GuildPtr host = GetGuild(clubID);
  const auto answered = [this](const Json& answer) { DecodeAndAddOrMergeGuild(answer["guild"]); };
  Server().ConsumeClubInvite(
      *MyProfile(), clubID, accepted,
      {.onComplete = {this, answered}, .ifRefused = accepted && host ? CannotJoin(*host) : ""});
}

// ---- running the club ----

void LeaguesDataController::PromoteMember(const ProfilePtr& toPromote, OnAnswer responseCallback) {
  if (!MyProfile()->GuildMaster || !MyGuild()) return;
  // Shown before the server agrees; OrRefresh corrects it if the request fails.
  SetOfficer(*toPromote, true);
  Server().PromoteMember(*MyProfile(), *MyGuild(), *toPromote, OrRefresh(responseCallback));
}

void LeaguesDataController::DemoteMember(const ProfilePtr& toDemote, OnAnswer responseCallback) {
  if (!MyProfile()->GuildMaster || !MyGuild()) return;
  SetOfficer(*toDemote, false);
  Server().DemoteMember(*MyProfile(), *MyGuild(), *toDemote, OrRefresh(responseCallback));
}

// The club's list and the known members each have a copy.
void LeaguesDataController::SetOfficer(Profile& member, bool officer) {
  // The profile passed in may be neither of the two copies, so it is set as well. MyGuild() must
  // not be none here, which both callers check first.
  member.Officer = officer;
  for (const GuildMembers* table : {&knownMembers, &MyGuild()->members})
    if (const ProfilePtr copy = table->Find(member.ServerId)) copy->Officer = officer;
}

bool LeaguesDataController::MayAnswerRequests() const {
  return MyGuild() && (MyProfile()->GuildMaster || MyProfile()->Officer);
}

void LeaguesDataController::AcceptGuildRequest(GuildJoinRequestPtr inviteRequest) {
  if (!MayAnswerRequests()) return;
  const GuildPtr guild = MyGuild();
  // The request leaves the list at once, so it cannot be answered twice while the server is busy.
  // A failure fetches the club again.
  guild->RemoveInvite(inviteRequest);
  const auto accepted = [this, guild](const Json& answer) {
    DecodeAndAddOrMergeGuild(answer["guild"]);
    if (answer.Has("invites")) {
      guild->MergeInvites(answer["invites"]);
      // Those who still wait become known members, so that GetGuildMember finds their profiles.
      knownMembers.UpdateMembers(guild->pendingRequests);
    }
    // Without a membership in the answer there is nobody to add.
    if (!answer["membership"].IsObject()) return;
    const ProfilePtr newcomer = GuildMembers::Decode(answer["membership"]);
    guild->AddMember(newcomer);
    AddOrMergeKnownMember(newcomer);
  };
  Server().AcceptInviteRequest(*MyProfile(), *inviteRequest, OrRefresh({this, accepted}));
}

void LeaguesDataController::RejectGuildRequest(GuildJoinRequestPtr inviteRequest) {
  if (!MayAnswerRequests()) return;
  MyGuild()->RemoveInvite(inviteRequest);
  // Success needs no callback: the request is already off the list.
  Server().RejectInviteRequest(*MyProfile(), *inviteRequest, OrRefresh({}));
}

void LeaguesDataController::UpdateMyGuildInfo(ResultAction resultAction) {
  if (!MyGuild()) return resultAction(false);
  const auto saved = [=, this](const Json& answer) {
    DecodeAndAddOrMergeGuild(answer["guild"]);
    resultAction(true);
  };
  const auto failed = [=, this](const std::string&) {
    // The edits were made in the held club before it was sent, so the server's version has to be
    // fetched over them. The caller hears of the failure without waiting for that.
    GetMembersAndUpdateMyGuild();
    resultAction(false);
  };
  Server().UpdateGuildInfo(*MyProfile(), *MyGuild(), {{this, saved}, {this, failed}});
}

// ---- lists ----

// These are asked for at the start, while the first scene gives way to the next one.

void LeaguesDataController::FetchMyClub() {
  GetMembersAndUpdateMyGuild();
  GetGuildsInMyTier();
}

void LeaguesDataController::UpdateEligibleGuildsToJoin() {
  if (MyGuild()) return;
  const auto fill = [this](const Json& answer) {
    // The clubs on offer are replaced, while the known ones are updated without being cleared, as
    // they also hold clubs from other answers.
    Fill(eligibleGuilds, answer);
    knownGuilds.Update(answer["guilds"]);
  };
  Server().GetEligibleGuildsToJoin({{this, fill}, Reply::Unheeded});
}

const Guilds& LeaguesDataController::GetGuildsInMyTier() {
  if (MyGuildServerId() != -1)
    Server().GetGuildsInMyTier(
        MyGuildServerId(),
        {{this, [this](const Json& answer) { Fill(rankedGuilds, answer); }}, Reply::Unheeded});
  // A reference to the list as it is now. The answer refills the same list later, so whoever needs
  // a fixed state has to copy it.
  return rankedGuilds;
}

void LeaguesDataController::RequestGuildsByTier(int tier, Action callBack) {
  Server().GetGuildsInThisTier(tier, {{this, [this, callBack](const Json& answer) {
                                         // The table is filled before callBack runs, so a screen
                                         // can read GuildsInSearchedTier() from it. After a
                                         // failure callBack is not called.
                                         Fill(rankedGuildsInTier, answer);
                                         callBack();
                                       }}});
}

std::optional<Guilds> LeaguesDataController::GetGuildsByName(std::string_view queryString) {
  // None means that the query was too short to ask, as with "K". An empty list means that it was
  // sent but no known club matches yet.
  if (LetterCount(queryString) < 2) return {};
  // What the server finds goes into knownGuilds and is not in this result. The same query asked
  // again after the answer includes it.
  Server().GetGuildsByName(
      queryString, {{this, [this](const Json& answer) { knownGuilds.Update(answer["guilds"]); }}});
  Guilds known;
  for (const GuildPtr& guild : GetKnownGuildsByName(queryString))
    known.AddGuild(guild->ServerId, guild);
  return known;
}

// ---- chat and log ----

// Answers go to the club that was asked: the player may be in another one by then. Each holds the
// whole wall, so one that was overtaken on its way would take the newest messages off again.
void LeaguesDataController::TakeLines(Guild& guild, const Json& answer) {
  // An answer without a serial takes the one that is held, so it never counts as older.
  const int64_t serial = answer["chat_serial"].Long(chatSerial_);
  // Dropped only if it was asked for before the held chat came in and is also older. Say serial 40
  // came in when request 7 was the last one sent. The answer to request 6 with serial 38 is
  // dropped, with 41 it is taken. The answer to request 8 is taken whatever its serial, because it
  // was asked for later.
  if (LeaguesServerController::answering <= sentBeforeChat_ && serial < chatSerial_) return;
  chatSerial_ = serial;
  // Counts all requests sent up to now, not just the one being answered, since any of them may
  // bring an older wall.
  sentBeforeChat_ = LeaguesServerController::lastSent;
  if (answer.Has("chat")) guild.MergeChat(answer["chat"]);
  if (answer.Has("log")) guild.MergeLog(answer["log"]);
}

void LeaguesDataController::GetGuildChat() {
  if (const GuildPtr guild = MyGuild())
    LeaguesManager::CHAT_API()->GetGuildChat(
        *MyProfile(), guild->ServerId,
        {{this, [=, this](const Json& answer) { TakeLines(*guild, answer); }}});
}

void LeaguesDataController::GetGuildLog() {
  if (const GuildPtr guild = MyGuild())
    LeaguesManager::CHAT_API()->GetGuildLog(
        *MyProfile(), *guild,
        {{this, [=, this](const Json& answer) { TakeLines(*guild, answer); }}});
}

void LeaguesDataController::SendChatMessage(
    const std::string& message, Callback<void(bool, const std::string&)> OnMessagerResponse) {
  const GuildPtr guild = MyGuild();
  // The message goes back with the result in each case, so that the screen need not keep it.
  if (!guild) return OnMessagerResponse(false, message);
  const auto posted = [=, this](const Json& answer) {
    TakeLines(*guild, answer);
    LeaguesTracker::AddToChatMessageCount();
    OnMessagerResponse(true, message);
  };
  // Works on its own copies alone and needs nothing of this object, unlike posted.
  const auto failed = [=](const std::string&) { OnMessagerResponse(false, message); };
  LeaguesManager::CHAT_API()->SendChat(
      *MyProfile(), *guild, message,
      {.onComplete = {this, posted}, .onRequestFails = failed, .settles = true});
}

}  // namespace KVQ::Social::Leagues
