// The piggy bank raid: whom a player may raid, what a raid takes, and the raids that seeded people
// make on a bank that is left alone.
//
// A real player's bank is the progress of the run: "coins", "level", and "safe_until", before which
// no seeded raider comes. A seeded person's bank follows from the levels they have played.
#include "engine/data/Cipher.h"
#include "server/Tables.h"
#include "server/events/LiveEvents.h"
#include "server/limits/Limits.h"
#include "server/people/People.h"

#include <algorithm>

namespace {

const Tables kPiggyRaidsTables(
    "piggyraid", {"CREATE TABLE piggy_raids (game TEXT, run INTEGER, raider TEXT, victim TEXT,"
                  " coins INTEGER, at TEXT);"
                  "CREATE INDEX piggy_raids_by_victim ON piggy_raids (game, run, victim)"});

constexpr char kType[] = "PiggyBankRaid";
constexpr int kTopLevel = 5;
constexpr size_t kPiggyRaidsPoolSize = 20, kRealInPool = 5;
constexpr int64_t kWorthARaid = 100;  // coins
constexpr int64_t kMostCoins = 1'000'000'000;
const TimeSpan kPeace = TimeSpan::FromHours(8);  // after an upload or a seeded raid

struct Bank {
  int level = 1;
  int64_t coins = 0;
};

// ---- the run's economy; games have the same defaults ----

int64_t Capacity(const EventRun& run, int level) {
  constexpr int64_t kUsual[kTopLevel] = {600, 1200, 2400, 4500, 9000};
  const Json& entry = run.data["economy"]["levels"][static_cast<size_t>(level - 1)];
  return std::clamp<int64_t>(entry[1].Long(kUsual[level - 1]), 1, kMostCoins);
}

// With the three best piggies, each rounded up.
int64_t MostLoot(const EventRun& run, int64_t coins) {
  const Json& shares = run.data["economy"]["r_o_m"];
  double share = shares.empty() ? 0.35 : 0;
  for (size_t i = 0; i < 3 && !shares.empty(); ++i) share += shares[i % shares.size()].Double();
  return std::min(coins, static_cast<int64_t>(coins * std::clamp(share, 0., 1.)) + 2);
}

// ---- banks ----

Bank BankIn(const Json& progress) {
  return {std::clamp(progress["level"].Int(1), 1, kTopLevel), progress["coins"].Long()};
}

// They open each bank as soon as it is full, and half of them began with a larger one.
Bank SeededBank(ServerCall& call, const EventRun& run, const Person& person) {
  constexpr double kLootPerLevel = 45;
  StableRandom dice = People::Dice(Concat(person.id, " ", run.id));
  Bank bank{.level = dice.Chance(0.5) ? 1 : dice.FromTo(2, kTopLevel)};
  bank.coins = static_cast<int64_t>(Capacity(run, bank.level) * dice.FloatFromTo(0.25f, 0.9f)) +
               person.Score(run.start, std::min(call.now, run.end), kLootPerLevel);
  while (bank.level < kTopLevel && bank.coins >= Capacity(run, bank.level))
    bank.coins -= Capacity(run, bank.level++);
  const auto lost = call.database.Run(
      "SELECT sum(coins) FROM piggy_raids WHERE game = ? AND run = ? AND victim = ?", call.game,
      run.id, person.id);
  bank.coins = std::min(bank.coins, Capacity(run, bank.level)) - Json(lost[0][0]).Long();
  bank.coins = std::max<int64_t>(bank.coins, 0);
  return bank;
}

void NoteRaid(ServerCall& call, const EventRun& run, const std::string& raider,
              const std::string& victim, int64_t coins, DateTime at) {
  call.database.Run("INSERT INTO piggy_raids VALUES (?, ?, ?, ?, ?, ?)", call.game, run.id, raider,
                    victim, coins, at);
  Limits::Note(call, "raid a bank", raider, victim, coins, at);
}

// Who came by a clock that was ahead has not come yet.
void TakeBackTheFuture(ServerCall& call, const EventRun& run, const std::string& player,
                       Json& progress) {
  const DateTime latest = call.now + kPeace;
  if (DateTime safe; !FromText(progress["safe_until"].Text(), safe) || safe <= latest) return;
  const auto ofFuture = [&](std::string_view what) {
    return call.database.Run(
        Concat(what, " FROM piggy_raids WHERE game = ? AND run = ? AND victim = ? AND at > ?"),
        call.game, run.id, player, call.now);
  };
  progress.Set("coins", BankIn(progress).coins + Json(ofFuture("SELECT sum(coins)")[0][0]).Long())
      .Set("safe_until", ToText(latest));
  ofFuture("DELETE");
  LiveEvents::SetProgress(call, run, player, progress);
}

// A real player's progress, after the raids that are due by now. Each takes 5 to 12 per cent.
Json Settled(ServerCall& call, const EventRun& run, const std::string& player) {
  Json progress = LiveEvents::Progress(call, run, player);
  TakeBackTheFuture(call, run, player, progress);
  const DateTime until = std::min(call.now, run.end);
  DateTime safe;
  while (FromText(progress["safe_until"].Text(), safe) && BankIn(progress).coins >= kWorthARaid) {
    const std::string occasion = Concat(player, " ", safe);
    if (safe >= until) break;
    const Person raider = People::Rivals(call, 1, occasion)[0];
    const std::vector<DateTime> occasions = raider.Sittings(safe, safe.AddDays(2));
    if (occasions.empty() || occasions.front() > until) break;
    const DateTime at = occasions.front();
    if (Limits::Allows(call, "raid a bank", raider.id, player)) {
      const int64_t coins = BankIn(progress).coins;
      const int64_t stolen = coins * People::Dice(occasion).FromTo(5, 12) / 100;
      NoteRaid(call, run, raider.id, player, stolen, at);
      progress.Set("coins", coins - stolen);
    }
    progress.Set("safe_until", ToText(at + kPeace));
    LiveEvents::SetProgress(call, run, player, progress);
  }
  return progress;
}

Bank BankOf(ServerCall& call, const EventRun& run, const Person& person) {
  return person.seeded() ? SeededBank(call, run, person) : BankIn(Settled(call, run, person.id));
}

// ---- the player's own ----

void TakeUpload(ServerCall& call, const EventRun&, const Json& sent, Json& progress) {
  const Bank kept = BankIn(progress);
  progress.Set("level", std::max(kept.level, BankIn(sent).level))
      .Set("coins", std::clamp<int64_t>(sent["coins"].Long(kept.coins), 0, kMostCoins))
      .Set("safe_until", ToText(call.now + kPeace));
}

// Who knows the id of a real player can act as that player, so others get one that stands for it.
std::string PublicId(const Person& person) {
  return person.seeded() ? person.id : "player-" + Sha256(person.id).substr(0, 24);
}

std::optional<Person> ByPublicId(ServerCall& call, const std::string& id) {
  for (const Person& person : People::Real(call))
    if (PublicId(person) == id) return person;
  return People::Find(call, id);
}

Json AsProfile(const Person& person) {
  return Json()
      .Set("user_id", PublicId(person))
      .Set("name", person.name)
      .Set("avatar_id", person.avatar);
}

void DescribeBank(ServerCall& call, const EventRun& run, Json& data) {
  const Json progress = Settled(call, run, call.player);
  if (!progress.Has("coins")) return;
  Json news = Json::EmptyArray();
  for (const auto& row : call.database.Run(
           "SELECT raider, coins, at FROM piggy_raids WHERE game = ? AND run = ? AND victim = ?",
           call.game, run.id, call.player))
    if (const std::optional<Person> raider = People::Find(call, row[0]))
      news.Add(AsProfile(*raider).Set("coins", Json(row[1]).Long()).Set("time", row[2]));
  const Bank bank = BankIn(progress);
  data.Set("coins", bank.coins).Set("progress", Json().Set("level", bank.level).Set("news", news));
}

const LiveEvents::Rules kPiggyRaidRules(kType, {.upload = TakeUpload, .describe = DescribeBank});

// ---- those of others ----

// Real players first. All banks are within a level of the caller's.
const Route kPool("GET", "/api/game_events/*/raid_pool", [](ServerCall& call) {
  const std::optional<EventRun> run = LiveEvents::Find(call, call.names[0]);
  if (!run || run->type != kType) return call.Refuse(404);
  const int ownLevel = BankIn(LiveEvents::Progress(call, *run, call.player)).level;
  Json pool = Json::EmptyArray();
  const auto fill = [&](const std::vector<Person>& people, size_t upTo) {
    for (const Person& person : people) {
      if (pool.size() >= upTo) return;
      if (person.id == call.player ||
          (!person.seeded() && !Limits::Allows(call, "raid a bank", call.player, person.id)))
        continue;
      const Bank bank = BankOf(call, *run, person);
      if (bank.coins < kWorthARaid || std::abs(bank.level - ownLevel) > 1) continue;
      pool.Add(AsProfile(person)
                   .Set("level", bank.level)
                   .Set("raidable_coins", bank.coins)
                   .Set("auto_created", false));
    }
  };
  fill(People::Real(call), kRealInPool);
  fill(People::Rivals(call, People::kSeeded, Concat(call.player, " ", call.now.date())),
       kPiggyRaidsPoolSize);
  return Success().Set("pool", pool);
});

// The raider's own gain comes with their next upload.
const Route kRaid("POST", "/api/game_events/*/raid", [](ServerCall& call) {
  const std::optional<EventRun> run = LiveEvents::Find(call, call.names[0]);
  if (!run || run->type != kType) return call.Refuse(404);
  const std::optional<Person> raider = People::Find(call, call.player);
  const std::optional<Person> victim = ByPublicId(call, call.body["receiver_id"].Text());
  if (!raider || raider->seeded() || !victim || victim->id == raider->id || call.now >= run->end ||
      !Limits::Allows(call, "raid a bank", raider->id, victim->id))
    return call.Refuse();

  const int64_t coins = BankOf(call, *run, *victim).coins;
  const int64_t stolen = std::min(call.body["coins"].Long(), MostLoot(*run, coins));
  if (stolen <= 0) return call.Refuse();
  NoteRaid(call, *run, raider->id, victim->id, stolen, call.now);
  if (!victim->seeded())
    LiveEvents::SetProgress(
        call, *run, victim->id,
        LiveEvents::Progress(call, *run, victim->id).Set("coins", coins - stolen));
  return Success();
});

}  // namespace
