// What members do in their club. The leader may do everything; a co-leader lets people in and
// removes plain members; everybody talks, gives and may leave. The game charges what these cost,
// when it hears that they went well.

#include "server/clubs/ClubCall.h"
#include "server/clubs/ClubTalk.h"
#include "server/limits/Limits.h"

#include <algorithm>

namespace {

using enum Caller;
// Lets the routes below name the error function without its class.
constexpr auto ClubError = ClubCall::Error;

constexpr size_t kClubRoutesNameLetters = 20, kMottoLetters = 60, kMessageLetters = 140;
constexpr int kHighestMultiplier = 999;
constexpr int64_t kClockSlack = 60;  // the game counts the wait between gifts by its own clock

// ---- founding and editing ----

// Gives the error, if any; `club` may be half changed then.
Json TakeSettings(ClubCall& asked, Club& club) {
  // Texts are cleaned before they are checked, so a name of nothing but blanks has no letters left
  // and is refused. A crest out of range is moved to the nearest valid one instead of being an
  // error.
  const Json& sent = asked["guild"];
  club.name = PlainText(sent["name"].Text(), kClubRoutesNameLetters);
  club.motto = PlainText(sent["motto"].Text(), kMottoLetters);
  club.crest = std::clamp(sent["avatar"].Int(), 0, Crowd::kCrests - 1);
  club.closed = sent["private"].Bool();
  club.requirement = sent["vip_req"].Long();
  if (LetterCount(club.name) < 2) return ClubError("Name is not allowed");
  // The club's own id is left out, so that an edit may keep the name or change only its capitals.
  // Other clubs' names are compared without regard to case.
  for (const auto& [id, other] : asked.league.clubs)
    if (id != club.id && EqualsIgnoreCase(other.name, club.name)) return ClubError("Name is taken");
  return asked.league.economy.IsRequirement(club.requirement) ? Json()
                                                              : ClubError("Invalid amount");
}

Json Found(ClubCall& asked) {
  if (asked.me.club != Club::kNone) return ClubError("Already in a club");
  Club draft;
  if (const Json error = TakeSettings(asked, draft); !error.IsNull()) return error;
  // Both questions leave a trace: the wish is saved and the founding counts towards the limit.
  // They come last, so that a refused name costs the player nothing.
  if (!asked.IsLastWish() || !asked.MayStill("found a club")) return ClubCall::TooMuch();
  return asked.WithClub(asked.league.Found(draft, asked.me));
}
const Route kFound("POST", "/api/league/clubs", For<kAnybody, Found>);

Json Edit(ClubCall& asked) {
  // TakeSettings may stop half way, so it works on a copy, and the club in the league stays as it
  // was after an error.
  Club edited = *asked.club;
  if (const Json error = TakeSettings(asked, edited); !error.IsNull()) return error;
  // This has to come before the assignment below, after which the old name is gone.
  if (edited.name != asked.club->name)
    asked.league.Announce(edited, "The club is now called " + edited.name);
  asked.league.Save(*asked.club = edited);
  return asked.WithClub(*asked.club);
}
const Route kEdit("PUT", "/api/league/clubs/*", For<kLeader, Edit>);

// ---- members ----

Member* MemberNamed(ClubCall& asked, std::string_view by) {
  // Null also for a member of another club, so a leader can't reach beyond his own. `asked.club`
  // must exist here, which the callers make sure of first.
  Member* const member = asked.league.FindMember(asked[by].Int());
  return member && member->club == asked.club->id ? member : nullptr;
}

Json Remove(ClubCall& asked) {
  // Leaving is open to any role and answers with success even if he is already out. The membership
  // is tested before the wish, as IsLastWish would save it.
  if (asked["membership_id_to_remove"].Int() == asked.me.id) {
    if (asked.InClub() && asked.IsLastWish()) asked.league.Leave(asked.me);
    return {};  // he may have left on another device
  }
  // The route is open to anybody for the sake of those who leave, so removing others needs its own
  // check of the club.
  if (!asked.InClub()) return ClubError("Forbidden");
  Member* const member = MemberNamed(asked, "membership_id_to_remove");
  if (!member) return ClubError("Member not found");
  // Roles are compared as numbers, plain 0, co-leader 1 and leader 2: a co-leader removes plain
  // members but no other co-leader.
  if (asked.me.role <= member->role) return ClubError("Not allowed");
  asked.league.Leave(*member, &asked.me);
  return asked.WithClub(*asked.club);
}
const Route kRemove("DELETE", "/api/league/clubs/*/members", For<kAnybody, Remove>);

// One function serves both routes, which share a path and differ in method: POST makes a
// co-leader, DELETE a plain member.
template <int role>
Json Appoint(ClubCall& asked) {
  Member* const member = MemberNamed(asked, "co_leader_membership_id");
  if (!member) return ClubError("Member not found");
  // A leader who changed his own role here would leave the club without one.
  if (member == &asked.me) return ClubError("Not allowed");
  asked.league.SetRole(*member, role);
  return asked.WithClub(*asked.club).Set("membership", asked.league.ForGame(*member));
}
const Route kPromote("POST", "/api/league/clubs/*/co_leaders",
                     For<kLeader, Appoint<Member::kCoLeader>>);
const Route kDemote("DELETE", "/api/league/clubs/*/co_leaders",
                    For<kLeader, Appoint<Member::kPlain>>);

template <bool accepted>
Json Decide(ClubCall& asked) {
  // The first "*" of these paths is the id of a request, not of a club. So `asked.club` is not
  // used, and the club and the sender's role are checked against the request itself.
  League& league = asked.league;
  const auto request =
      std::ranges::find(league.requests, Json(asked.call.names[0]).Int(), &ClubRequest::id);
  // Invitations and declined requests count as not found: only somebody who asked to join can be
  // let in or turned away.
  if (request == league.requests.end() || request->kind != ClubRequest::kAsked)
    return ClubError("Request not found");
  if (request->club != asked.me.club || asked.me.role == Member::kPlain)
    return ClubError("Not allowed");
  // Both are looked up before the league changes; `request` is not read again after that.
  Club& club = *league.FindClub(request->club);
  Member& sender = *league.FindMember(request->member);
  // Only accepting needs a free seat, so a full club can still turn people away.
  if (accepted && !league.HasSeatFor(sender, club)) return ClubError("Club is full");

  accepted ? league.Join(sender, club) : league.DropRequests(sender.id, club.id);
  Json answer = asked.WithClub(club).Set("invites", league.RequestsForGame(club));
  return accepted ? answer.Set("membership", league.ForGame(sender)) : answer;
}
const Route kAccept("POST", "/api/league/invites/*/accept", For<kAnybody, Decide<true>>);
const Route kReject("POST", "/api/league/invites/*/reject", For<kAnybody, Decide<false>>);

// An invitation gets round the club's conditions, so where there are any, it takes a co-leader.
Json Invite(ClubCall& asked) {
  League& league = asked.league;
  Club& club = *asked.club;
  if ((club.closed || club.requirement > 0) && asked.me.role == Member::kPlain)
    return ClubError("Not allowed");
  Member* const guest = league.FindMember(asked["invited_membership_id"].Int());
  if (!guest) return ClubError("Member not found");
  if (guest->club != Club::kNone) return ClubError("Already in a club");
  if (!league.HasSeatFor(*guest, club)) return ClubError("Club is full");
  // MayStill would count towards the club; this counts towards the guest. It comes after all other
  // checks, so a refused invitation uses up nothing.
  if (!Limits::May(asked.call, "invite to a club", asked.me.player, ToText(guest->id)))
    return ClubCall::TooMuch();
  // A seeded member joins at once, while a real player gets an invitation to decide on.
  guest->seeded ? league.Join(*guest, club)
                : league.AddRequest(club.id, guest->id, ClubRequest::kInvited);
  return {};
}
const Route kInvite("POST", "/api/league/clubs/*/invites", For<kMember, Invite>);

// ---- giving ----

Json GiveCoins(ClubCall& asked) {
  League& league = asked.league;
  const Decimal coins = asked["coins"].Decimal();
  if (!league.economy.IsGift(coins)) return ClubError("Invalid amount");
  // A first gift never waits, as 0 means that none was made. Otherwise, with the usual day of
  // 86400 seconds, the next is taken from 86340 seconds after the last. The time is that of the
  // last gift to any club, so changing clubs does not shorten the wait.
  if (asked.me.gaveAt != 0 &&
      league.now() + kClockSlack < asked.me.gaveAt + league.economy.secondsBetweenGifts())
    return ClubError("Too soon to contribute again");
  if (league.economy.LevelAt(asked.club->coins) == league.economy.TopLevel())
    return ClubError("Club is at its highest level");
  league.Give(asked.me, coins.ToLong());
  return asked.WithClub(*asked.club);
}
const Route kCoins("POST", "/api/league/clubs/*/coins", For<kMember, GiveCoins>);

// It holds to the end of the season. Whether a player can pay is only known to the game, so there
// is an end to what one may spend in a day.
Json RaiseMultiplier(ClubCall& asked) {
  Club& club = *asked.club;
  const Decimal step = asked["multiplier"].Decimal();
  const Decimal price = ClubEconomy::PriceOfStep(asked.call, step, club.multiplier);
  // A price of 0 means that the step is not on sale. The multiplier may reach 999 but not pass it:
  // from 998.5 a step of 0.5 is taken, one of 1.0 refused.
  if (price <= 0 || step > Decimal(kHighestMultiplier) - club.multiplier)
    return ClubError("Invalid amount");
  // The limit counts the price rather than the number of raises, and the price has to be taken
  // before the multiplier grows.
  if (!asked.MayStill("raise a multiplier", price.ToLong())) return ClubCall::TooMuch();
  club.multiplier += step;
  asked.league.Save(club);
  asked.league.Announce(club,
                        Concat(asked.me.name, " raised the multiplier to x", club.multiplier));
  return asked.WithClub(club).Set("points_multiplier", club.multiplier);
}
const Route kMultiplier("POST", "/api/league/clubs/*/points_multiplier",
                        For<kMember, RaiseMultiplier>);

// ---- the wall ----

// The screens never ask for the log, so it comes with the chat. Who is no longer a member gets
// neither, and learns it from "myself".
Json ReadWall(ClubCall& asked) {
  if (!asked.InClub()) return {};
  Json chat = Json::EmptyArray();
  for (const Json& entry : asked.league.Read(*asked.club, League::kChat))
    chat.Add(ClubTalk::InLanguage(entry.Text(), asked.league.language));
  return Json()
      .Set("chat", chat)
      .Set("chat_serial", asked.league.ChatSerial(*asked.club))
      .Set("log", asked.league.Read(*asked.club, League::kLog));
}
const Route kChat("GET", "/api/league/clubs/*/chat", For<kAnybody, ReadWall>);
const Route kLog("GET", "/api/league/clubs/*/log", For<kAnybody, ReadWall>);

Json Say(ClubCall& asked) {
  League& league = asked.league;
  // PlainText also removes the mark that divides wall entries, so typed text can't pose as one of
  // the ready-made lines.
  const std::string message = PlainText(asked["message"].Text(), kMessageLetters);
  if (message.empty()) return ClubError("Message is empty");
  if (!asked.MayStill("talk in a club")) return ClubCall::TooMuch();
  // The message goes in before ReplyTo is called, and the wall is read last, so the answer already
  // holds it.
  league.Write(*asked.club, League::kChat, league.now(), Concat(asked.me.name, ": ", message));
  league.ReplyTo(asked.me, message);
  return ReadWall(asked);
}
const Route kSay("POST", "/api/league/clubs/*/chat", For<kMember, Say>);

}  // namespace
