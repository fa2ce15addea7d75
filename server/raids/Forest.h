#pragma once
// A forest of the forest game, a real player's or a seeded person's, with the blows that it has
// suffered. A real one's record holds "level", "map", "acorns", "shields" and "fbid" as its game
// last sent them, less the blows since.

#include "server/raids/Homes.h"

struct Blow {
  // The last one stands for those before it that never were; it has no sender.
  enum Kind { kRaid, kFelled, kBlocked, kTakenBack };
  int number = 0;  // from 1, in the forest that suffered it
  int sender = 0;
  Kind kind = kRaid;
  int acorns = 0;
  DateTime at;
};

class Forest {
 public:
  static constexpr int kLastLevel = 50, kMostShields = 3, kMostAcorns = 1'000'000'000;

  // A real one has had the visits that were due by now.
  Forest(ServerCall& call, Home home);
  static std::optional<Forest> Find(ServerCall& call, int id);
  static std::vector<Home> Seeded(ServerCall& call);
  static Json Newcomer();
  static int MostLoot(int level) { return level < 2 ? 54 : 36 * level - 18; }

  int id() const { return home_.id; }
  bool seeded() const { return id() < Homes::kFirstId; }
  int level() const { return Count("level"); }
  int acorns() const { return Count("acorns"); }
  int Trees() const;       // that stand
  bool InTheFray() const;  // its owner has reached the chests, and so the shields
  const std::vector<Blow>& blows() const { return blows_; }  // oldest first

  // ---- its owner ----
  void OwnerCame();
  void Update(const Json& values, const Json& query);
  bool Grow(int tree, int price);
  void Reset();
  void CountOne(std::string_view counter);

  // ---- others ----
  // Whether that rival may do it now: "raid a forest" or "attack a forest". Of a real player's
  // forest there is no more to take for a while after each blow, and nothing before the shields.
  // Nobody attacks a finished one: with the last tree its owner has won the next forest.
  bool IsOpenTo(int sender, std::string_view deed) const;
  void Raided(int sender, int acorns, DateTime at);
  // `succeeds` counts only for a seeded forest; a real one has its shields.
  bool Attacked(int sender, int tree, std::optional<bool> succeeds, DateTime at);

  Json Profile() const;  // as others see it
  Json Myself() const;

 private:
  int Count(std::string_view name) const { return home_.record[name].Int(); }
  DateTime Time(std::string_view name) const;
  void Take(std::string_view name, int amount);
  bool SetTree(int tree, int from, int to);
  bool Fell(int tree);
  bool IsFinished() const;
  int LastBlow() const { return blows_.empty() ? 0 : blows_.back().number; }
  void Suffer(Blow blow);
  void Write(const Blow& blow);
  void TakeBackTheFuture();
  void ReceiveVisits();
  Json News() const;
  void Save();

  ServerCall* call_;
  Home home_;
  std::vector<Blow> blows_;
};
