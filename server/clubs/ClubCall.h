#pragma once
// One request of the game to the clubs, with the member who sends it. A route is written as a
// function of this, and says who may call it:
//
//   const Route kEdit("PUT", "/api/league/clubs/*", For<Caller::kLeader, Edit>);
//
// Every good answer gets "myself" and what else the player has to know. A refusal has the status
// 200 and "errors", whose texts the game shows in the player's language.

#include "server/clubs/League.h"

enum class Caller {
  kAnybody,
  kNamed,   // the membership of the first "*"
  kMember,  // of the club of the first "*"
  kLeader   // of that club
};

struct ClubCall {
  ServerCall& call;
  League& league;
  Member& me;
  Club* club;  // that of the first "*", if there is such a club

  const Json& operator[](std::string_view name) const;  // of the body or the query
  bool InClub() const { return club && club->id == me.club; }
  // He wishes to be somewhere else, unless another of his devices has told a later wish before.
  bool IsLastWish() const;
  Json WithClub(Club& shown) const { return Json().Set("guild", league.ForGame(shown)); }
  Json WithHisClub() const;  // if he is in one

  // Whether the Limits leave the sender that much of it towards the club; it counts as done.
  bool MayStill(std::string_view deed, int64_t amount = 1) const;

  static Json Error(std::string_view text);
  static Json TooMuch() { return Error("Please try again later"); }
  static Json Run(ServerCall& call, Caller caller, Json (*answer)(ClubCall&));
};

template <Caller caller, Json (*answer)(ClubCall&)>
Json For(ServerCall& call) {
  return ClubCall::Run(call, caller, answer);
}

// Others read it: one line of so many letters at most, without the marks that divide wall entries.
std::string PlainText(std::string_view text, size_t letters, std::string_view without = "|");

// For the hooks of Clubs.h.
void JoinClubAnswer(ServerCall& call, Json& answer);
void TellOfPoints(ServerCall& call, int points);
