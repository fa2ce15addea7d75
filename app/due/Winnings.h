#pragma once
// What the player has won and not taken yet. A prize is kept here from the moment it is certain,
// apart from the level, event or window that it came from, and so outlives them.
//
//   const WonPrize prize{.id = "chest", .wonIn = "TREASURE", .things = {{"credits", 150}}};
//   Winnings::Keep(prize, this);
//   ...
//   Winnings::Pay(prize, {this, &Chest::MarkTaken});  // all in one save
//
// Who has no record of his own to mark gives it by its id: Give("chest") does so while it is here.
// Whose window gives something else, or more, does that while there is a Taking("chest"). MarkHad
// ends it without giving anything.
//
// While whoever offers it is there, its own window gives it. Otherwise a notice in the lobby does:
// after Back, after a kill, or when a live event has ended meanwhile. A save also comes from newer
// versions of the game: what this one cannot give stays here for one that can.

#include "app/Rewards.h"
#include "app/due/SettledIds.h"
#include "app/player/Ledger.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/scene/Object.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct WonPrize {
  std::string id;                                       // another prize of this id takes its place
  std::string wonIn;                                    // the title of the notice
  std::string source = "Won Before";                    // for tracking
  std::vector<std::pair<std::string, Decimal>> things;  // by the names of Rewards
  std::map<std::string, std::string> sources;           // of things that have another
  Json facts;                                           // for tracking, too
  DateTime offeredUntil;                                // those who offer it come back until then
  DateTime openUntil;                                   // as that of a contest that goes on
  std::string feature;                                  // and only while that is open (Features.h)
  std::string drawnAs;                                  // if it came by chance, see Drawn
  std::string once;             // by which his devices know it; empty: each may win its own
  std::string name;             // in its place; given by Winnings
  std::vector<WonPrize> steps;  // of a ladder that the server knows, too: each device owes it by
                                // itself, and each step comes by its own `once`

  const std::string& ComesBy() const { return once.empty() ? name : once; }  // see Ledger::Once
  void Add(std::string_view type, const Decimal& amount);                    // 0 adds nothing
  void AddStep(const WonPrize& step);
  Decimal AmountOf(std::string_view type) const;
  bool operator==(const WonPrize&) const = default;
};

class Winnings {
 public:
  // ---- won ----
  static void Keep(const WonPrize& prize, Object* offeredBy = nullptr);
  // The next of its kind, if there is anything in it. The one before, if it is still here, goes to
  // the notice: who owed it marks it as taken, and may owe more.
  static void KeepNext(const WonPrize& prize);
  // What is earned again and again and waits to be collected, such as a full chest (Ledger::Earn).
  // Its own window offers it for as long as he likes; the notice does when another device's save
  // counts, which has no such chest, or while the `feature` is closed, such as in another language.
  // Called again while it waits, it is the same with other things.
  static void Earn(WonPrize prize);
  // What chance put into a box that the player has not opened yet. It is drawn once, and the same
  // until it is given: by the box, which then keeps null, or here with the prize that names it.
  static Json Drawn(std::string_view box);
  static void KeepDrawn(std::string_view box, const Json& things);

  // ---- taken ----
  // What its own window does: the prize is on the balance, waits no longer and is marked as `taken`
  // in one frame. So the player gets the same there as by the notice, and tracking hears the same.
  // What is played for comes alone, opens as the next window, and is marked by it. False for
  // nothing, which is marked too, so that no window comes again for a prize of 0.
  static bool Pay(WonPrize prize, Action taken = {});
  // False when it is not here, any more. What is played for, such as a wheel, stays.
  static bool Give(std::string_view id);
  // It is given otherwise: all that comes to the balances while there is one is what it held.
  struct Taking : Ledger::Once {
    [[nodiscard]] explicit Taking(std::string_view id);
  };
  static void MarkHad(std::string_view id) { const Taking had(id); }  // it waits no longer
  // By which it comes, for a window that gives it later: see Ledger::Once.
  static std::string NameOf(std::string_view id);
  // One thing of it comes by the name that this tells; the rest is another prize.
  static std::string TakeOne(std::string_view id, std::string_view type);
  static bool PlayOne(std::string_view id);  // what is played for; false if that can't begin

  // ---- for the notice ----
  // Nobody else will offer this one. Any number may have the same id.
  static void HandOver(WonPrize prize);
  static void HandOver(std::string_view id);  // the one that waits here, if any
  static std::vector<WonPrize> Abandoned();   // time for it

  // ---- what is known of them ----
  static constexpr std::string_view kWaiting = "won_and_not_taken", kTaken = "won_and_taken";
  static constexpr size_t kMostTaken = 1000;
  static std::vector<WonPrize> All();
  static std::optional<WonPrize> Find(std::string_view id);
  static bool Knows(std::string_view once);  // he has had it, or it waits; a step: for the notice
  static Json Waiting(std::string_view butFor = {});  // {once: ...}, but of that prize
  // Those that were given. An event that goes on after all forgets its own.
  static inline const SettledIds<> given{kTaken, kMostTaken};
  // The id of one that came along from another device, whose event here has nothing to do with it.
  static std::string CameAlong(std::string_view once) { return Concat(once, " left"); }
};
