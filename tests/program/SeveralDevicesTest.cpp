// One player on two or three devices, at random. He plays, pays, is given prizes, follows links,
// loses requests and answers, is offline for hours, is killed and installs the game anew. A book
// says what he paid for and was given: all of it is there, once, and his devices are alike as soon
// as each has heard twice from the server. The short run plays a few rounds in one game. Many, in
// one game or another:
//
//   ROUNDS=60 build/program_tests --gtest_also_run_disabled_tests --gtest_filter='*ManyRounds*'

#include "engine/data/Decimal.h"
#include "engine/data/Random.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <optional>
#include <set>
#include <vector>

namespace {

struct Device {
  char name;
  TestFolder data;
  std::optional<PlayedGame> game;  // while it runs
};

constexpr int kFirstLevel = 40;  // at which he begins

// What play has brought and cost: the balances without all that was paid for or given.
struct Earned {
  Decimal coins, gems;
  Decimal bonus;  // at most, for loyal buyers, on top of what they paid for
};

// A save, as far as the book goes.
struct Had {
  size_t paid = 0, given = 0;  // how many purchases and prizes
  Earned earned;
  std::string all;  // to compare
};

class SeveralDevicesTest : public testing::TestWithParam<const char*> {
 protected:
  void Play(int rounds, int seed);

 private:
  void Begin();
  void Start(Device& device);
  void Leave(Device& device);
  void Step(Device& device);
  void Meet();

  void Win(Device& device);
  void Buy(Device& device);
  void Order(Device& device);
  void BeginEvent(Device& device);
  void Give();
  void FollowLink(Device& device);
  void LoseRequests();
  void InstallAnew(Device& device);

  // He may go on from another device's save, but what was paid for and given is on top of it.
  Had Look(Device& device, bool hasPlayed = false);
  bool IsPossible(const Earned& earned, bool hasPlayed) const;
  void Write(const Device& device, std::string_view what) {
    story_ += Concat(device.name, " ", what, "\n");
  }

  StableRandom random_{0};
  std::optional<LocalServer> server_;
  std::vector<std::unique_ptr<Device>> devices_;
  std::string player_;                                         // his id
  std::map<std::string, std::pair<std::string, int>> prizes_;  // by theirs
  std::vector<Earned> earned_;                                 // by all of them
  std::string story_;
};

// ---- the world ----

void SeveralDevicesTest::Begin() {
  devices_.clear();
  prizes_.clear();
  earned_.clear();
  story_.clear();
  server_.emplace();
  const int count = random_.FromTo(2, 3);
  for (int i = 0; i < count; ++i) {
    Device& device = *devices_.emplace_back(new Device{.name = char('A' + i)});
    Start(device);
    if (i == 0) {
      device.game->Do(
          R"(server POST /local/knobs {"word_gameplay": {"db_ftux": {"lvl": 1000000}, "ec_l": -1,)"
          R"( "fr_in": {"FI FTUX": 1000000, "Rcmd Lvl": 1000000}},)"
          R"( "ad_display": {"android_playerLevel_gotw": 1000000}})");
      device.game->Do(
          Concat(R"(player {"credits": 3000, "gems": 50, "level": )", kFirstLevel, "}"));
    }
    EXPECT_TRUE(device.game->Does("account ann@mail.example"));
    player_ = device.game->Ask("player")["id"].Text();
    Leave(device);
    Look(device, true);
  }
}

void SeveralDevicesTest::Start(Device& device) {
  if (device.game) return;
  device.game.emplace(device.data.path(),
                      Concat("--server ", server_->Url(), " --game ", GetParam()));
  for (const char* command : {"until Coins/Store", "idle", "wait 1.2", "idle"})
    device.game->Does(command);
}

void SeveralDevicesTest::Leave(Device& device) {
  for (const char* command : {"idle", "leave", "wait 1.2", "idle"}) device.game->Does(command);
}

Had SeveralDevicesTest::Look(Device& device, bool hasPlayed) {
  std::map<std::string, Json> save;
  for (const std::string& line : Split(device.game->Do("save"), "\n"))
    if (const Json one = Json::Parse(line).value_or(Json()); one.Has("key"))
      save[one["key"].Text()] = one["value"];
  const auto list = [&](const char* key) { return Json::Parse(save[key].Text()).value_or(Json()); };
  const Json receipts = list("iap_receipts"), given = list("awards_received");
  Had had;

  Decimal coins = save["player_credits"].Decimal(), gems = save["player_gems"].Decimal();
  Decimal bonus;
  for (const auto& [token, goods] : receipts.Members()) {
    coins -= goods["rewards"]["credits"].Decimal();
    bonus += goods["rewards"]["credits"].Decimal() / 10;
    gems -= goods["rewards"]["gems"].Decimal();
  }
  const Json granted = list("iap_granted");
  for (const Json& token : granted) {
    const auto gift = prizes_.find(token.Text());
    if (gift == prizes_.end()) {
      ++had.paid;
    } else {
      ++had.given;
      coins -= gift->second.second;
    }
  }
  std::set<std::string> waiting;
  const Json available = list("awards_available"), won = list("won_and_not_taken");
  for (const Json& award : available) {
    waiting.insert(award["id"].Text());
    if (!prizes_.contains(award["id"].Text())) coins += award["amount"].Decimal();  // of a link
  }
  for (const Json& prize : won)
    if (prize["id"].Text().starts_with("link ")) coins += prize["things"][0][1].Decimal();
  for (const Json& id : given) {
    const auto prize = prizes_.find(id.Text());
    if (prize == prizes_.end()) continue;
    ++had.given;
    if (waiting.contains(id.Text())) continue;
    (prize->second.first == "gems" ? gems : coins) -= prize->second.second;
  }
  had.earned = {coins, gems, bonus};
  for (const char* key :
       {"player_level", "player_credits", "player_gems", "player_stars", "player_no_ads",
        "no_ads_end", "iap_granted", "awards_received", "save_deeds", "save_deeds_device"})
    had.all += Concat(key, " ", save[key], "\n");
  story_ +=
      Concat("  ", device.name, ": level ", save["player_level"], ", ", coins, " coins, ", gems,
             " gems, deeds ", save["save_deeds"], ", ", had.paid, " paid, ", had.given, " given\n");
  // After a new installation, until it hears who he is.
  if (save["player_level"].Int() < kFirstLevel) return had;
  EXPECT_TRUE(earned_.empty() || IsPossible(had.earned, hasPlayed)) << story_;
  earned_.push_back(had.earned);
  return had;
}

// The smallest pack has 240 coins or 7 gems. What a screen was about to pay, the next start does.
bool SeveralDevicesTest::IsPossible(const Earned& now, bool hasPlayed) const {
  const int leastCoins = hasPlayed ? -1000 : 0, mostCoins = hasPlayed ? 1000 : 200,
            mostGems = hasPlayed ? 100 : 0;
  return std::ranges::any_of(earned_, [&](const Earned& before) {
    const Decimal coins = now.coins - before.coins, gems = now.gems - before.gems;
    return coins + before.bonus >= leastCoins && coins - now.bonus <= mostCoins && gems >= 0 &&
           gems <= mostGems;
  });
}

// ---- what happens ----

void SeveralDevicesTest::Win(Device& device) {
  const bool whole = random_.Chance(0.6);
  Write(device, whole ? "plays a level" : "plays a little");
  PlayedGame& game = *device.game;
  const int level = game.Ask("player")["level"].Int(), moves = whole ? 12 : random_.FromTo(1, 3);
  for (int done = 0, tries = 0; done < moves && tries < 25; ++tries) {
    if (game.Does(whole ? "solve" : "solve 1"))
      ++done;
    else if (!game.Does("on"))
      game.Does("tap Play");
    game.Does("wait 1");
    if (whole && game.Ask("player")["level"].Int() != level) break;
  }
  Look(device, true);
}

void SeveralDevicesTest::Buy(Device& device) {
  const std::vector<std::string> outcomes = {"buy", "buy", "buy", "hold"};
  PlayedGame& game = *device.game;
  if (!game.GetPast("tap Coins/Store") || !game.Does("until CloseStore")) return;
  game.Does("wait 0.5");
  Look(device, true);  // there were other windows before
  std::vector<std::string> packs;
  for (const std::string& line : Split(game.Do("tree"), "\n")) {
    const Json thing = Json::Parse(line).value_or(Json());
    const std::string path = thing["path"].Text(), name = path.substr(path.rfind('/') + 1);
    if (thing["touch"].Bool() && Contains(name, "PackItem_")) packs.push_back(name);
  }
  if (packs.empty()) return;
  const std::string pack = random_.Pick(packs), outcome = random_.Pick(outcomes);
  Write(device, Concat("buys ", pack, ", ", outcome));
  game.Does("pay " + outcome);
  game.Does("tap " + pack);
  if (random_.Chance(0.15)) {
    Write(device, "is killed at it");
    game.DoAndKill("wait 3", random_.Below(60));
    device.game.reset();
    return;
  }
  for (const char* command : {"idle", "wait 2", "idle"}) game.Does(command);
  Look(device);
  game.Does("tap CloseStore");
  game.Does("wait 1");
}

// A gift to his club, for coins.
void SeveralDevicesTest::Order(Device& device) {
  device.game.reset();
  Start(device);
  PlayedGame& game = *device.game;
  if (!Contains(game.Do("tree"), "Dock/Club\"")) return;
  Write(device, "gives coins to his club");
  game.GetPast("tap Dock/Club");
  game.Does("wait 2");
  if (game.Does("tap OpenClubs/Rows/Club"))
    for (const char* command : {"idle", "wait 1", "tap Join", "idle", "wait 2"}) game.Does(command);
  game.Does("tap Skip");
  for (const char* command : {"wait 1", "tap Contribute", "wait 1", "tap Give", "idle", "wait 1",
                              "tap Close", "tap LeaveClubs", "wait 1"})
    game.Does(command);
  Look(device, true);
}

void SeveralDevicesTest::BeginEvent(Device& device) {
  std::vector<std::string> types;
  for (const std::string& line : Split(device.game->Do("events"), "\n"))
    if (const Json event = Json::Parse(line).value_or(Json()); event.Has("type"))
      types.push_back(event["type"].Text());
  if (types.empty()) return;
  const std::string type = random_.Pick(types);
  Write(device, "meets " + type);
  device.game->Does("event " + type);
  Win(device);
}

// The next devices that are heard from get it.
void SeveralDevicesTest::Give() {
  const std::string id = Concat("prize ", prizes_.size()),
                    kind = random_.Chance(0.5) ? "gems" : "credits";
  const int amount = random_.FromTo(300, 999);
  prizes_[id] = {kind, amount};
  story_ += Concat("the server gives ", amount, " ", kind, "\n");
  const Json award = Json().Set("id", id).Set("kind", kind).Set("amount", amount);
  server_->Ask("POST", Concat("/games/", GetParam(), "/local/users/", player_),
               Json().Set("awards", Json().Add(award)).Write());
}

void SeveralDevicesTest::FollowLink(Device& device) {
  const std::string key = Concat("key ", prizes_.size());
  const int amount = random_.FromTo(300, 999);
  prizes_["link " + key] = {"credits", amount};
  Write(device, Concat("follows a link for ", amount, " credits"));
  const Json link = Json().Set("credits", amount).Set("onetimekey", key);
  EXPECT_TRUE(device.game->Does("link " + link.Write())) << story_;
}

// Either the server never hears them, or the game doesn't hear the answers.
void SeveralDevicesTest::LoseRequests() {
  const bool unheard = random_.Chance(0.5);
  const int times = random_.FromTo(1, 4);
  story_ += Concat(times, unheard ? " requests" : " answers", " will be lost\n");
  Json trick = Json().Set("path", "/api/users").Set("times", times);
  unheard ? trick.Set("status", 500) : trick.Set("merge", Json().Set("meta", Json()));
  server_->Next(trick.Write());
}

// What the store has sold, it knows.
void SeveralDevicesTest::InstallAnew(Device& device) {
  Write(device, "installs the game anew");
  device.game.reset();
  for (const char* part : {"", "-wal", "-shm"})
    std::filesystem::remove(device.data / Concat(GetParam(), "/settings.db", part));
  Start(device);
}

void SeveralDevicesTest::Step(Device& device) {
  Start(device);
  PlayedGame& game = *device.game;
  switch (random_.Below(17)) {
    case 0:
      return Give();
    case 1:
    case 2:
      return LoseRequests();
    case 3:
      Write(device, "is offline from now on");
      game.Does("offline on");
      return Win(device);
    case 4:
      Write(device, "is online");
      game.Does("offline off");
      return;
    case 5:
      Write(device, "is left for some hours");
      game.Does("leave +5h");
      return;
    case 6:
      Write(device, "is killed");
      device.game.reset();
      return;
    case 7:
      return InstallAnew(device);
    case 8:
      return Order(device);
    case 9:
      return BeginEvent(device);
    case 10:
    case 11:
    case 12:
      return Buy(device);
    case 13:
      return FollowLink(device);
    default:
      return Win(device);
  }
}

void SeveralDevicesTest::Meet() {
  for (int lost = 0; lost < 8; ++lost) server_->Ask("GET", "/api/users/nobody");
  story_ += "they meet\n";
  for (const auto& device : devices_) {
    Start(*device);
    device->game->Does("offline off");
    Leave(*device);
    Look(*device);
    // What is still offered there, he takes.
    while (device->game->Does("on")) device->game->Does("wait 1");
    Leave(*device);
    Look(*device, true);
  }
  // What a screen was about to pay, the next start does.
  for (const auto& device : devices_) {
    device->game.reset();
    Start(*device);
    Leave(*device);
  }
  for (const auto& device : devices_) Leave(*device);
  const Had first = Look(*devices_[0]);
  size_t paid = 0;
  for (const auto& device : devices_) {
    EXPECT_EQ(Look(*device).all, first.all) << story_;
    for (const std::string& line : Split(device->game->Do("pay"), "\n"))
      paid += size_t(Json::Parse(line).value_or(Json())["paid"].Int());
  }
  EXPECT_EQ(first.paid, paid) << story_;
  EXPECT_EQ(first.given, prizes_.size()) << story_;
}

void SeveralDevicesTest::Play(int rounds, int seed) {
  constexpr int kRoundsOfAPlayer = 5;  // a save knows the goods of its last purchases
  random_.Seed(uint64_t(seed));
  for (int round = 0; round < rounds && !HasFailure(); ++round) {
    if (round % kRoundsOfAPlayer == 0) Begin();
    story_ += Concat("round ", round + 1, "\n");
    for (int steps = random_.FromTo(2, 5); steps > 0; --steps) {
      Device& device = *random_.Pick(devices_);
      Step(device);
      if (random_.Chance(0.5)) device.game.reset();  // else it stays open beside the others
    }
    Meet();
  }
}

TEST_P(SeveralDevicesTest, HaveWhatWasPaidForAndGivenOnce) {
  Play(3, 1);
}

class ManyRoundsTest : public SeveralDevicesTest {};

int Setting(const char* name, int usual) {
  const char* const text = std::getenv(name);
  return text ? std::atoi(text) : usual;
}

TEST_P(ManyRoundsTest, DISABLED_HaveItAfterManyRounds) {
  Play(Setting("ROUNDS", 60), Setting("SEED", 1));
}

constexpr auto kName = [](const auto& game) { return std::string(game.param); };
INSTANTIATE_TEST_SUITE_P(Games, SeveralDevicesTest, testing::Values("Lexomire"), kName);
INSTANTIATE_TEST_SUITE_P(Games, ManyRoundsTest,
                         testing::Values("Lexomire", "Groveline", "Quizline", "Saywheel",
                                         "Pairsnap"),
                         kName);

}  // namespace
