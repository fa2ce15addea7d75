// Two players on two or three devices, at random. They play, pay, win events, are given prizes,
// follow links, change devices, lose requests and answers, are away for hours or months, are killed
// and install the game anew. Each has a book: what his balances hold is what his devices have added
// (their lines in the save), what came by an id, and what he has paid for, and nothing of that is
// ever missing. His devices are alike as soon as each has heard twice from the server. The short
// run plays a few rounds in one game. Many, in all of them:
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
  size_t player = 0;
};

constexpr int kFirstLevel = 40;  // at which they begin

// What a save says of where its balances come from.
struct Book {
  Decimal coins, gems;                // from before there was a book
  Decimal bonus;                      // at most, for loyal buyers, on top of what they paid for
  std::set<std::string> paid, given;  // purchases and prizes
  std::map<std::string, int> lines;   // of each device, how far
  std::string all;                    // to compare
};

struct Account {
  std::string address, id;
  std::set<std::string> prizes;  // ids
  size_t paid = 0;               // how often
  std::optional<Book> first;
  std::map<std::string, int> lines;  // how far each device has got
};

class SeveralDevicesTest : public testing::TestWithParam<const char*> {
 protected:
  void Play(int rounds, int seed);

 private:
  void Begin();
  void SignIn(Device& device, size_t player);
  void Start(Device& device);
  void Leave(Device& device);
  void Step(Device& device);
  void Meet(size_t player);

  void Win(Device& device);
  void Buy(Device& device);
  void Order(Device& device);
  void WinEvent(Device& device);
  void Give(Account& player);
  void FollowLink(Device& device);
  void LoseRequests();
  void InstallAnew(Device& device);

  Book Look(Device& device);
  Account& Of(const Device& device) { return players_[device.player]; }
  static size_t Sold(Device& device);
  void Write(const Device& device, std::string_view what) {
    story_ += Concat(device.name, " ", what, "\n");
  }

  StableRandom random_{0};
  std::optional<LocalServer> server_;
  std::vector<std::unique_ptr<Device>> devices_;
  std::vector<Account> players_;
  int prizes_ = 0;
  std::string story_;
};

// ---- the world ----

void SeveralDevicesTest::Begin() {
  devices_.clear();
  story_.clear();
  server_.emplace();
  players_ = {{.address = "ann@mail.example"}, {.address = "bob@mail.example"}};
  const int count = random_.FromTo(2, 3);
  for (int i = 0; i < count; ++i) {
    const size_t player = size_t(i) % 2;
    Device& device = *devices_.emplace_back(new Device{.name = char('A' + i), .player = player});
    Start(device);
    if (i == 0)
      device.game->Do(
          R"(server POST /local/knobs {"word_gameplay": {"db_ftux": {"lvl": 1000000}, "ec_l": -1,)"
          R"( "fr_in": {"FI FTUX": 1000000, "Rcmd Lvl": 1000000}},)"
          R"( "ad_display": {"android_playerLevel_gotw": 1000000}})");
    if (i < 2)
      device.game->Do(
          Concat(R"(player {"credits": 3000, "gems": 50, "level": )", kFirstLevel, "}"));
    if (i > 0 && random_.Chance(0.3)) Buy(device);  // as a guest
    SignIn(device, player);
    Leave(device);
  }
}

// What he has paid for as a guest, he has from then on.
void SeveralDevicesTest::SignIn(Device& device, size_t player) {
  Write(device, "is signed in as " + players_[player].address);
  Leave(device);
  EXPECT_TRUE(device.game->Does("account " + players_[player].address)) << story_;
  device.player = player;
  players_[player].id = device.game->Ask("player")["id"].Text();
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

Book SeveralDevicesTest::Look(Device& device) {
  std::map<std::string, Json> save;
  for (const std::string& line : Split(device.game->Do("save"), "\n"))
    if (const Json one = Json::Parse(line).value_or(Json()); one.Has("key"))
      save[one["key"].Text()] = one["value"];
  const auto list = [&](const char* key) { return Json::Parse(save[key].Text()).value_or(Json()); };
  const Json receipts = list("iap_receipts"), lines = list("balances_by_device"),
             byId = list("balances_by_id"), received = list("awards_received");

  Book book{.coins = save["player_credits"].Decimal(), .gems = save["player_gems"].Decimal()};
  const auto without = [&](const Json& amounts) {
    book.coins -= amounts["player_credits"].Decimal();
    book.gems -= amounts["player_gems"].Decimal();
  };
  for (const auto& [name, line] : lines.Members()) {
    without(line);
    book.lines[name] = line["count"].Int();
  }
  for (const auto& [id, amounts] : byId.Members()) without(amounts);
  for (const auto& [token, goods] : receipts.Members()) {
    if (!goods.IsObject()) {
      book.given.insert(token);
      continue;
    }
    book.paid.insert(token);
    book.coins -= goods["rewards"]["credits"].Decimal();
    book.gems -= goods["rewards"]["gems"].Decimal();
    book.bonus += goods["rewards"]["credits"].Decimal() / 5;
  }
  for (const Json& id : received) book.given.insert(id.Text());
  for (const char* key : {"player_level", "player_credits", "player_gems", "player_stars",
                          "player_no_ads", "no_ads_end", "balances_by_device", "balances_by_id",
                          "awards_received", "save_deeds", "save_deeds_device"})
    book.all += Concat(key, " ", save[key], "\n");
  story_ += Concat("  ", device.name, ": level ", save["player_level"], ", ",
                   save["player_credits"], " coins, ", save["player_gems"], " gems, of them ",
                   book.coins, " and ", book.gems, " from before, deeds ", save["save_deeds"], ", ",
                   book.paid.size(), " paid, ", book.given.size(), " given\n");
  return book;
}

size_t SeveralDevicesTest::Sold(Device& device) {
  size_t sold = 0;
  for (const std::string& line : Split(device.game->Do("pay"), "\n"))
    sold += size_t(Json::Parse(line).value_or(Json())["paid"].Int());
  return sold;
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
}

void SeveralDevicesTest::Buy(Device& device) {
  const std::vector<std::string> outcomes = {"buy", "buy", "buy", "hold", "pending"};
  PlayedGame& game = *device.game;
  if (!game.GetPast("tap Coins/Store") || !game.Does("until CloseStore")) return;
  game.Does("wait 0.5");
  std::vector<std::string> packs;
  for (const std::string& line : Split(game.Do("tree"), "\n")) {
    const Json thing = Json::Parse(line).value_or(Json());
    const std::string path = thing["path"].Text(), name = path.substr(path.rfind('/') + 1);
    if (thing["touch"].Bool() && Contains(name, "PackItem_")) packs.push_back(name);
  }
  if (packs.empty()) return;
  const std::string pack = random_.Pick(packs), outcome = random_.Pick(outcomes);
  Write(device, Concat("buys ", pack, ", ", outcome));
  const size_t soldBefore = Sold(device);
  game.Does("pay " + outcome);
  game.Does("tap " + pack);
  if (random_.Chance(0.15)) {
    Write(device, "is killed at it");
    game.DoAndKill("wait 3", random_.Below(60));
    device.game.reset();
    Start(device);
  }
  for (const char* command : {"idle", "wait 2", "idle"}) device.game->Does(command);
  if (outcome == "pending") device.game->Does("pay settle");
  Of(device).paid += Sold(device) - soldBefore;
  device.game->Does("tap CloseStore");
  device.game->Does("wait 1");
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
}

// Or wins some levels of it.
void SeveralDevicesTest::WinEvent(Device& device) {
  std::vector<std::string> types;
  for (const std::string& line : Split(device.game->Do("events"), "\n"))
    if (const Json event = Json::Parse(line).value_or(Json()); event.Has("type"))
      types.push_back(event["type"].Text());
  if (types.empty()) return;
  const std::string type = random_.Pick(types);
  Write(device, "meets " + type);
  device.game->Does("event " + type);
  for (int levels = random_.FromTo(1, 6); levels > 0; --levels) Win(device);
}

// The next devices that are heard from get it.
void SeveralDevicesTest::Give(Account& player) {
  const std::string id = Concat("prize ", ++prizes_);
  const Json award = Json()
                         .Set("id", id)
                         .Set("kind", random_.Chance(0.5) ? "gems" : "credits")
                         .Set("amount", random_.FromTo(300, 999));
  player.prizes.insert(id);
  story_ += Concat("the server gives ", player.address, " ", award, "\n");
  server_->Ask("POST", Concat("/games/", GetParam(), "/local/users/", player.id),
               Json().Set("awards", Json().Add(award)).Write());
}

void SeveralDevicesTest::FollowLink(Device& device) {
  const std::string key = Concat("key ", ++prizes_);
  const int amount = random_.FromTo(300, 999);
  Of(device).prizes.insert("link " + key);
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
  Leave(device);  // what no server knows of goes with the save
  Write(device, "installs the game anew");
  device.game.reset();
  Of(device).lines.clear();
  for (const char* part : {"", "-wal", "-shm"})
    std::filesystem::remove(device.data / Concat(GetParam(), "/settings.db", part));
  Start(device);
}

void SeveralDevicesTest::Step(Device& device) {
  Start(device);
  PlayedGame& game = *device.game;
  switch (random_.Below(20)) {
    case 0:
      return Give(Of(device));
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
    case 10:
      return WinEvent(device);
    case 11:
    case 12:
    case 13:
      for (int packs = random_.Chance(0.1) ? 21 : 1; packs > 0; --packs) Buy(device);
      return;
    case 14:
      return FollowLink(device);
    case 15:
      // Only the others lie in a drawer.
      story_ += "a month goes by\n";
      server_->Ask("POST", "/local/clock", R"({"pass": 2592000})");
      return Win(device);
    default:
      return Win(device);
  }
}

// All devices of one player.
void SeveralDevicesTest::Meet(size_t number) {
  Account& player = players_[number];
  std::vector<Device*> his;
  for (const auto& device : devices_)
    if (device->player == number) his.push_back(device.get());
  if (his.empty()) return;
  story_ += Concat(player.address, "\n");
  for (Device* const device : his) {
    Start(*device);
    device->game->Does("offline off");
    Leave(*device);
    // What is still offered there, he takes.
    while (device->game->Does("on")) device->game->Does("wait 1");
    Leave(*device);
  }
  // What a screen was about to pay, the next start does.
  for (Device* const device : his) {
    device->game.reset();
    Start(*device);
    Leave(*device);
  }
  for (int twice = 0; twice < 2; ++twice)
    for (Device* const device : his) Leave(*device);
  const Book book = Look(*his[0]);
  for (Device* const device : his) EXPECT_EQ(Look(*device).all, book.all) << story_;
  EXPECT_EQ(book.paid.size(), player.paid) << story_;
  for (const std::string& prize : player.prizes) EXPECT_TRUE(book.given.contains(prize)) << prize;
  for (const auto& [device, count] : player.lines) {
    const auto line = book.lines.find(device);
    EXPECT_GE(line == book.lines.end() ? 0 : line->second, count) << device << story_;
  }
  if (!player.first) player.first = book;
  EXPECT_EQ(book.gems, player.first->gems) << story_;
  // Rivals take coins there, and what is built on both is paid once.
  if (GetParam() == std::string_view("Larderlux")) return;
  EXPECT_GE(book.coins, player.first->coins) << story_;
  EXPECT_LE(book.coins, player.first->coins + book.bonus) << story_;
}

void SeveralDevicesTest::Play(int rounds, int seed) {
  constexpr int kRoundsOfAPlayer = 10;
  random_.Seed(uint64_t(seed));
  for (int round = 0; round < rounds && !HasFailure(); ++round) {
    if (round % kRoundsOfAPlayer == 0) Begin();
    story_ += Concat("round ", round + 1, "\n");
    for (int steps = random_.FromTo(2, 5); steps > 0; --steps) {
      Device& device = *random_.Pick(devices_);
      Step(device);
      if (device.game) {
        for (const auto& [name, count] : Look(device).lines)
          Of(device).lines[name] = std::max(Of(device).lines[name], count);
      }
      if (random_.Chance(0.5)) device.game.reset();  // else it stays open beside the others
    }
    for (int lost = 0; lost < 8; ++lost) server_->Ask("GET", "/api/users/nobody");
    for (size_t player = 0; player < players_.size(); ++player) Meet(player);
    if (Device& device = *random_.Pick(devices_); random_.Chance(0.2))
      SignIn(device, 1 - device.player);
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
                                         "Pairsnap", "Pocketril", "Tilewhirl", "Timberlyn",
                                         "Pawlexa", "Larderlux"),
                         kName);

}  // namespace
