// Two players on two or three devices, at random. They play, pay, hold tickets, win events, are
// given prizes, follow links, change devices and accounts, lose requests and answers, are away for
// hours or months, are killed and install the game anew. Each has a book: what his balances hold is
// what his devices have added (their lines in the save), what came by an id, and what he has paid
// for, and nothing of that is ever missing. To balances that he builds with, what he adds on other
// devices comes and nothing else. His devices are alike as soon as each has heard twice from the
// server. The short run plays a few rounds in one game. Many, in all of them:
//
//   ROUNDS=60 build/program_tests --gtest_also_run_disabled_tests --gtest_filter='*ManyRounds*'

#include "engine/data/Decimal.h"
#include "engine/data/Random.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <optional>
#include <set>
#include <vector>

namespace {

constexpr int kFirstLevel = 40;  // at which they begin
constexpr int64_t kDay = 86400;
// The balances, by their names in the save and in receipts. Spins come back with time.
constexpr std::pair<const char*, const char*> kBalances[] = {{"player_credits", "credits"},
                                                             {"player_gems", "gems"},
                                                             {"player_stars", "golden_currency"},
                                                             {"player_pet_food", "pets_food"}};

struct Device {
  char name;
  TestFolder data = {};
  std::optional<PlayedGame> game = {};  // while it runs
  size_t player = 0;
  bool isGuest = true;  // he has not signed in yet
  // What was paid for, and is reported late. Who signs out before has it or has not; else the store
  // keeps it until he is back there.
  std::array<size_t, 2> waiting = {};
};

// A subscription.
struct Ticket {
  std::string product;
  size_t player;
  const Device* store;  // which renews it until it is cancelled; none for that of an old phone
};

// What a save says of where its balances come from.
struct Book {
  std::map<std::string, Decimal> before;   // there was a book, by balance
  std::set<std::string> paid;              // purchases
  std::map<std::string, Decimal> given;    // what came by a prize, or waits to be taken
  std::map<std::string, std::string> ids;  // of all that is had once, in whichever order
  std::map<std::string, Json> lines;       // of each device, how far, and what it has added
  std::map<std::string, int> tickets;      // how often each was paid out on a day: "PRODUCT 20820"
  std::set<std::string> valid;             // tickets
  std::string done;                        // the same until he does something, or others to him
  std::string all;                         // to compare
};

struct Account {
  std::string address, id;
  std::map<std::string, Decimal> prizes;  // by id
  size_t paid = 0;                        // how often, without tickets
  std::optional<Book> first;
  std::map<std::string, int> lines;  // how far each device has got
  int64_t otherGivenUp = 0;          // the day on which he kept one of two games
};

class SeveralDevicesTest : public testing::TestWithParam<const char*> {
 protected:
  void Play(int rounds, int seed);

 private:
  void Begin();
  void PlayAsGuest(Device& device);
  void Start(Device& device);
  void Leave(Device& device);
  void TellServer(Device& device);
  void ComeToAnEnd(Device& device);
  void SignIn(Device& device, size_t player);
  void KeepGame(Device& device);
  void Meet(size_t player);

  void Move(Device& device);
  void Win(Device& device);
  void PlayApart(const std::vector<Device*>& his);
  void WinEvent(Device& device);
  void BuyPack(Device& device);
  void BuyTicket(Device& device);
  void BuyPass(Device& device);
  void GiveToClub(Device& device);
  void GetPrize(Account& player);
  void FollowLink(Device& device);
  void InstallAnew(Device& device);
  void ChangePhone(Device& device);

  bool Open(Device& device, const std::string& entry);
  void Pay(Device& device, const std::string& button);
  static std::map<std::string, int> Sold(Device& device);
  void LoseRequests();
  void HearAll();
  int64_t Now();

  Book Look(Device& device);
  static void ExpectOnlyGains(Book& last, Book& book);
  static bool IsBuiltWith(std::string_view balance);
  Account& Of(const Device& device) { return players_[device.player]; }
  void Write(const Device& device, std::string_view what) {
    story_ += Concat(device.name, " ", what, "\n");
  }

  StableRandom random_{0};
  std::optional<LocalServer> server_;
  std::vector<std::unique_ptr<Device>> devices_;
  std::vector<Account> players_;
  std::vector<Ticket> tickets_;
  std::map<const Device*, Book> last_;  // as it was looked at
  int prizes_ = 0;
  std::string story_;
};

// ---- the world ----

void SeveralDevicesTest::Begin() {
  devices_.clear();
  tickets_.clear();
  last_.clear();
  story_.clear();
  server_.emplace();
  server_->Ask("POST", Concat("/games/", GetParam(), "/local/knobs"),
               R"({"word_gameplay": {"db_ftux": {"lvl": 1000000}, "ec_l": -1,)"
               R"( "fr_in": {"FI FTUX": 1000000, "Rcmd Lvl": 1000000}},)"
               R"( "ad_display": {"android_playerLevel_gotw": 1000000}})");
  players_ = {{.address = "ann@mail.example"}, {.address = "bob@mail.example"}};
  const int count = random_.FromTo(2, 3);
  for (int i = 0; i < count; ++i) {
    const size_t player = size_t(i) % 2;
    Device& device = *devices_.emplace_back(new Device{.name = char('A' + i), .player = player});
    Start(device);
    if (i < 2)
      device.game->Do(
          Concat(R"(player {"credits": 3000, "gems": 50, "level": )", kFirstLevel, "}"));
    PlayAsGuest(device);
  }
}

// What he has paid for or was given until he signs in, he has from then on.
void SeveralDevicesTest::PlayAsGuest(Device& device) {
  device.isGuest = true;
  device.game->Does(R"(restaurant {"taught": true, "spins": 500})");  // where there is one
  if (random_.Chance(0.3)) BuyPack(device);
  if (random_.Chance(0.3)) BuyTicket(device);
  if (random_.Chance(0.3)) FollowLink(device);
  if (device.isGuest) SignIn(device, device.player);
  Leave(device);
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
  Look(device);
}

void SeveralDevicesTest::TellServer(Device& device) {
  HearAll();
  device.game->Does("offline off");
  Leave(device);
}

// What is offered, he takes.
void SeveralDevicesTest::ComeToAnEnd(Device& device) {
  Start(device);
  device.game->Does("offline off");
  Leave(device);
  // One may follow another, some lead back to the one before, and a large gift is long in opening.
  for (int windows = 0, quiet = 0; windows < 40 && quiet < 2; ++windows) {
    device.game->Does("wait 3");
    quiet = device.game->Does("on") ? 0 : quiet + 1;
  }
  Leave(device);
}

void SeveralDevicesTest::SignIn(Device& device, size_t player) {
  const bool keepsGame = device.isGuest && !players_[player].id.empty() && random_.Chance(0.4);
  Write(device, Concat("is signed in as ", players_[player].address, keepsGame ? " keep" : ""));
  device.game->Does("offline off");
  Leave(device);  // it may be that the server has not heard of all yet
  HearAll();
  EXPECT_TRUE(
      device.game->Does(Concat("account ", players_[player].address, keepsGame ? " keep" : "")));
  device.player = player;
  device.isGuest = false;
  players_[player].id = device.game->Ask("player")["id"].Text();
  players_[player].paid += std::exchange(device.waiting[player], 0);
  if (keepsGame) KeepGame(device);
}

// The other one of that player stays as it is. With each device that comes from there, what was
// paid for there comes along.
void SeveralDevicesTest::KeepGame(Device& device) {
  Account& player = Of(device);
  player.prizes.clear();
  player.first.reset();
  player.lines.clear();
  player.otherGivenUp = Now() / kDay;
  Leave(device);
  bool isAlone = true;
  for (const auto& other : devices_) {
    if (other.get() == &device || other->player != device.player || other->isGuest) continue;
    Start(*other);
    SignIn(*other, device.player);
    isAlone = false;
  }
  if (isAlone)
    std::erase_if(tickets_, [&](const Ticket& ticket) {
      return ticket.player == device.player && ticket.store != &device;
    });
  for (int twice = 0; twice < 2; ++twice) Leave(device);
  player.paid = Look(device).paid.size();
}

// Either the server never hears them, or the game doesn't hear the answers.
void SeveralDevicesTest::LoseRequests() {
  const bool unheard = random_.Chance(0.5), ofSave = random_.Chance(0.5);
  const int times = random_.FromTo(1, 4);
  story_ += Concat(times, unheard ? " requests" : " answers", ofSave ? " with the save" : "",
                   " will be lost\n");
  Json trick = Json().Set("path", ofSave ? "/api/users" : "/api").Set("times", times);
  unheard ? trick.Set("status", 500) : trick.Set("lost", true);
  server_->Next(trick.Write());
}

void SeveralDevicesTest::HearAll() {
  while (server_->Ask("GET", "/api/users/nobody").status >= 500) {
  }
}

int64_t SeveralDevicesTest::Now() {
  const HttpAnswer answer = server_->Ask("GET", "/local/clock");
  return Json::Parse(answer.body).value_or(Json())["seconds"].Long();
}

// ---- the book ----

Book SeveralDevicesTest::Look(Device& device) {
  std::map<std::string, Json> save;
  for (const std::string& line : Split(device.game->Do("save"), "\n"))
    if (const Json one = Json::Parse(line).value_or(Json()); one.Has("key"))
      save[one["key"].Text()] = one["value"];
  const auto read = [&](const char* key) { return Json::Parse(save[key].Text()).value_or(Json()); };
  const Json receipts = read("iap_receipts"), due = read("iap_came_along"),
             lines = read("balances_by_device"), waiting = read("awards_available"),
             won = read("won_and_not_taken"), season = read("SEASON_PASS_PROGRESSION");

  Book book;
  for (const auto& [balance, good] : kBalances) book.before[balance] = save[balance].Decimal();
  const auto without = [&](const Json& amounts) {
    for (auto& [balance, amount] : book.before) amount -= amounts[balance].Decimal();
  };
  for (const auto& [name, line] : lines.Members()) {
    without(line);
    book.lines[name] = line;
  }
  for (const auto& [key, text] : save) {
    if (!key.starts_with("~had ")) continue;
    const std::string id = key.substr(5);
    Json had = Json::Parse(text.Text()).value()[1], amounts = had;
    without(amounts);
    had.Remove("by");  // each of two devices may have been the first
    book.ids[id] = had.Write();
    const std::vector<std::string> words = Split(id, " ");  // "ticket PRODUCT 1798848000"
    if (words[0] == "ticket") ++book.tickets[Concat(words[1], " ", Json(words[2]).Long() / kDay)];
    if (words[0] != "award") continue;
    for (const auto& [balance, good] : kBalances) book.given[id] += amounts[balance].Decimal();
  }
  for (const Json& award : waiting)
    book.given[Concat("award ", award["id"].Text())] += award["amount"].Decimal();
  for (const Json& prize : won)
    for (const Json& thing : prize["things"])
      book.given[prize["once"].Text()] += thing[size_t{1}].Decimal();
  for (const auto& [token, goods] : receipts.Members()) {
    if (!goods.IsObject()) continue;  // a link
    book.paid.insert(token);
    for (const auto& [balance, good] : kBalances)
      book.before[balance] -= goods["rewards"][good].Decimal();
    if (const std::string paid = goods["extras"]["season"].Text(); !paid.empty())
      EXPECT_TRUE(paid != season["eventId"].Text() || season["hasPass"].Bool());
  }
  for (const auto& [token, goods] : due.Members())  // a pass waits for its event in a new game
    if (goods.IsObject()) book.paid.insert(token);
  for (const char* key : {"current_subscriptions_gt", "current_subscriptions_st"})
    if (const Json ticket = read(key); ticket["expire_at"].Long() > Now())
      book.valid.insert(ticket["packageName"].Text());
  for (const char* key :
       {"player_level", "player_no_ads", "bonusRewardPoints", "balances_by_device",
        "awards_received", "save_deeds", "save_deeds_device"})
    book.all += Concat(key, " ", save[key], "\n");
  // Until he has done anything, it is counted from when each device has heard of the gift.
  book.all += Concat("no_ads_end ", save["no_ads_end"].Text().substr(0, sizeof "2027-02-25"), "\n");
  story_ += Concat("  ", device.name, ": level ", save["player_level"], ", deeds ",
                   save["save_deeds"], ", ", book.paid.size(), " paid, ", book.given.size(),
                   " given, ", book.valid.size(), " tickets");
  for (const auto& [balance, amount] : book.before) {
    book.all += Concat(balance, " ", save[balance], "\n");
    if (!save[balance].IsNull())
      story_ += Concat(", ", balance, " ", save[balance].Text(), " (", amount, ")");
  }
  story_ += "\n";
  for (const char* key : {"player_id", "player_level", "save_deeds", "save_deeds_device",
                          "save_blows", "ldq_last_recharge_collected"})
    book.done += Concat(save[key], "\n");
  book.done += read("gvq_raid_account")["settled"].Write();
  if (Book& last = last_[&device]; last.done == book.done) ExpectOnlyGains(last, book);
  return last_[&device] = book;
}

// Of what he builds with, what his other devices have lost is still here.
void SeveralDevicesTest::ExpectOnlyGains(Book& last, Book& book) {
  for (const auto& [balance, before] : last.before) {
    if (!IsBuiltWith(balance)) continue;
    Decimal least = before;
    for (const auto& [name, line] : book.lines)
      least += std::max(last.lines[name][balance].Decimal() - line[balance].Decimal(), Decimal());
    EXPECT_EQ(book.before[balance], least) << balance;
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
  if (his.size() > 1 && random_.Chance(0.4)) PlayApart(his);
  for (Device* const device : his) ComeToAnEnd(*device);
  // What a screen was about to pay, the next start does.
  for (Device* const device : his) {
    device->game.reset();
    ComeToAnEnd(*device);
    player.paid += std::exchange(device->waiting[number], 0);
  }
  for (int twice = 0; twice < 2; ++twice)
    for (Device* const device : his) {
      Leave(*device);  // and hears perhaps only now that he goes on elsewhere
      if (device->game->Does("tap SaveNotice/Card/Continue")) Leave(*device);
    }

  Book book = Look(*his[0]);
  for (Device* const device : his) {
    const Book same = Look(*device);
    EXPECT_EQ(same.all, book.all);
    EXPECT_EQ(same.ids, book.ids);
    EXPECT_EQ(same.valid, book.valid);
  }
  size_t mayWait = 0;
  for (const auto& device : devices_) mayWait += device->waiting[number];
  EXPECT_GE(book.paid.size(), player.paid);
  EXPECT_LE(book.paid.size(), player.paid + mayWait);
  for (const auto& [prize, amount] : player.prizes) EXPECT_EQ(book.given[prize], amount) << prize;
  for (const auto& [day, times] : book.tickets) EXPECT_EQ(times, 1) << day;
  for (const Ticket& ticket : tickets_) {
    if (ticket.player != number) continue;
    const std::string today = Concat(ticket.product, " ", Now() / kDay);
    EXPECT_TRUE(book.valid.contains(ticket.product)) << ticket.product;
    if (player.otherGivenUp != Now() / kDay) EXPECT_TRUE(book.tickets.contains(today)) << today;
  }
  for (const auto& [device, count] : player.lines) {
    EXPECT_GE(book.lines[device]["count"].Int(), count) << device;
  }
  if (!player.first) player.first = book;
  for (const auto& [balance, before] : player.first->before)
    if (!IsBuiltWith(balance)) EXPECT_EQ(book.before.at(balance), before) << balance;
}

// What a building costs and brings goes with its save, and rivals take some of it.
bool SeveralDevicesTest::IsBuiltWith(std::string_view balance) {
  const std::string_view game = GetParam();
  return (game == "Groveline" && balance == "player_stars") ||
         (game == "Larderlux" && (balance == "player_credits" || balance == "player_stars"));
}

// ---- playing ----

void SeveralDevicesTest::Win(Device& device) {
  const bool whole = random_.Chance(0.6);
  Write(device, whole ? "plays a level" : "plays a little");
  PlayedGame& game = *device.game;
  game.Does(R"(restaurant {"bet": 1000})");  // the highest, or thousands of spins take minutes
  const int level = game.Ask("player")["level"].Int(), moves = whole ? 12 : random_.FromTo(1, 3);
  for (int done = 0, tries = 0; done < moves && tries < 25; ++tries) {
    if (game.Does(whole ? "solve" : "solve 1"))
      ++done;
    else
      game.Does("on") || game.Does("tap Play") || game.Does("tap NextPuzzle") ||
          game.Does("tap Reward1");
    game.Does("wait 1");
    if (whole && game.Ask("player")["level"].Int() != level) break;
  }
}

// On each of them before any hears of the others.
void SeveralDevicesTest::PlayApart(const std::vector<Device*>& his) {
  for (Device* const device : his) {
    Start(*device);
    device->game->Does("offline on");
  }
  for (Device* const device : his) {
    Write(*device, "plays apart");
    PlayedGame& game = *device->game;
    for (int moves = random_.FromTo(2, 8); moves > 0; --moves) {
      game.Does("tap Spin") || game.Does("on") || game.Does("solve 1") || game.Does("tap Play");
      game.Does("wait 6");
    }
    Look(*device);
  }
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

// ---- buying ----

// From the lobby, if it is there behind whatever comes first.
bool SeveralDevicesTest::Open(Device& device, const std::string& entry) {
  device.game.reset();
  Start(device);
  for (int tries = 0; tries < 12; ++tries) {
    if (device.game->Does("tap " + entry)) return device.game->Does("wait 1");
    device.game->Does("on");
    device.game->Does("wait 1");
  }
  return false;
}

std::map<std::string, int> SeveralDevicesTest::Sold(Device& device) {
  std::map<std::string, int> sold;
  for (const std::string& line : Split(device.game->Do("pay"), "\n"))
    if (const Json product = Json::Parse(line).value_or(Json()); product.Has("sku"))
      sold[product["sku"].Text()] = product["paid"].Int();
  return sold;
}

// At once, or late: then perhaps somebody else plays there.
void SeveralDevicesTest::Pay(Device& device, const std::string& button) {
  const std::vector<std::string> outcomes = {"buy", "buy", "buy", "hold", "pending"};
  const std::string outcome = random_.Pick(outcomes);
  const size_t buyer = device.player;
  Write(device, Concat("pays by ", button, ", ", outcome));
  const std::map<std::string, int> before = Sold(device);
  device.game->Does("pay " + outcome);
  device.game->Does("tap " + button);
  bool isReported = outcome == "buy";
  if (random_.Chance(0.15)) {
    isReported |= outcome == "hold";  // at the next start
    Write(device, "is killed at it");
    device.game->DoAndKill("wait 3", random_.Below(60));
    device.game.reset();
    Start(device);
  }
  for (const char* command : {"idle", "wait 2", "idle"}) device.game->Does(command);
  if (!isReported && random_.Chance(0.3)) SignIn(device, device.isGuest ? buyer : 1 - buyer);
  if (outcome == "pending") isReported = device.game->Does("pay settle");
  for (const auto& [product, times] : Sold(device)) {
    if (before.contains(product) && before.at(product) == times) continue;
    if (Contains(product, "ticket"))
      tickets_.push_back({product, buyer, &device});
    else
      ++(device.player == buyer && isReported ? players_[buyer].paid : device.waiting[buyer]);
  }
}

void SeveralDevicesTest::BuyPack(Device& device) {
  PlayedGame& game = *device.game;
  if (!game.GetPast("tap Coins/Store") || !game.Does("until CloseStore")) return;
  game.Does("wait 0.5");
  std::vector<std::string> packs;
  for (const std::string& line : Split(game.Do("tree"), "\n")) {
    const Json thing = Json::Parse(line).value_or(Json());
    const std::string path = thing["path"].Text(), name = path.substr(path.rfind('/') + 1);
    if (thing["touch"].Bool() && Contains(name, "PackItem_")) packs.push_back(name);
  }
  if (!packs.empty()) Pay(device, random_.Pick(packs));
  device.game->Does("tap CloseStore");
  device.game->Does("wait 1");
}

// It brings something each day.
void SeveralDevicesTest::BuyTicket(Device& device) {
  if (Open(device, "TicketEntry")) Pay(device, "Subscribe");
}

// Of a season that begins now. All other events end, with what was won in them.
void SeveralDevicesTest::BuyPass(Device& device) {
  device.game->Does("event none");
  if (device.game->Does("event SeasonPass") && Open(device, "Events/Event") &&
      device.game->Does("until ShowPass") && device.game->Does("wait 1") &&
      device.game->Does("tap ShowPass")) {
    device.game->Does("wait 1");
    Pay(device, "Offer/Buy");
  }
  device.game->Does("event calendar");
}

// A gift to his club, for coins. He joins one first.
void SeveralDevicesTest::GiveToClub(Device& device) {
  if (!Open(device, "Dock/Club")) return;
  PlayedGame& game = *device.game;
  for (const char* command : {"idle", "wait 4"}) game.Does(command);
  if (game.Does("on OpenClubs/Rows/Club"))
    for (const char* command : {"tap OpenClubs/Rows/Club", "until Join", "wait 1", "tap Join",
                                "idle", "wait 2", "tap Skip", "wait 1"})
      game.Does(command);
  for (const char* command : {"tap Contribute", "wait 1"}) game.Does(command);
  if (game.Does("tap Give")) Write(device, "gives coins to his club");
  for (const char* command : {"idle", "wait 1", "tap Close", "wait 1", "tap LeaveClubs", "wait 1"})
    game.Does(command);
}

// ---- being given something ----

// The next devices that are heard from get it.
void SeveralDevicesTest::GetPrize(Account& player) {
  const std::string id = Concat("prize ", ++prizes_);
  const int amount = random_.FromTo(300, 999);
  const Json award = Json()
                         .Set("id", id)
                         .Set("kind", random_.Chance(0.5) ? "gems" : "credits")
                         .Set("amount", amount);
  player.prizes["award " + id] = amount;
  story_ += Concat("the server gives ", player.address, " ", award, "\n");
  server_->Ask("POST", Concat("/games/", GetParam(), "/local/users/", player.id),
               Json().Set("awards", Json().Add(award)).Write());
}

void SeveralDevicesTest::FollowLink(Device& device) {
  const std::string key = Concat("key ", ++prizes_);
  const int amount = random_.FromTo(300, 999);
  Of(device).prizes[Concat("award link ", key, " credits")] = amount;
  Write(device, Concat("follows a link for ", amount, " credits"));
  const Json link = Json().Set("credits", amount).Set("onetimekey", key);
  EXPECT_TRUE(device.game->Does("link " + link.Write()));
}

// What no server knows of goes with the save, but for what the store has sold.
void SeveralDevicesTest::InstallAnew(Device& device) {
  TellServer(device);
  Write(device, "installs the game anew");
  device.game.reset();
  Of(device).lines.clear();
  for (const char* part : {"", "-wal", "-shm"})
    std::filesystem::remove(device.data / Concat(GetParam(), "/settings.db", part));
  Start(device);
}

void SeveralDevicesTest::ChangePhone(Device& device) {
  if (device.waiting != decltype(device.waiting){}) return;  // its store would forget it
  TellServer(device);
  Write(device, "is another phone from now on");
  for (Ticket& ticket : tickets_)
    if (ticket.store == &device) ticket.store = nullptr;
  device.game.reset();
  for (const auto& file : std::filesystem::directory_iterator(device.data.path()))
    std::filesystem::remove_all(file);
  Start(device);
  PlayAsGuest(device);
}

void SeveralDevicesTest::Move(Device& device) {
  const auto does = [&](const char* what, const char* command) {
    Write(device, what);
    device.game->Does(command);
  };
  int left = random_.Below(39);
  const auto turn = [&](int often) { return (left -= often) < 0; };
  if (turn(4)) {
    WinEvent(device);
  } else if (turn(5)) {
    BuyPack(device);
  } else if (turn(1)) {
    for (int packs = 21; packs > 0; --packs) BuyPack(device);
  } else if (turn(3)) {
    BuyTicket(device);
  } else if (turn(1)) {
    does("cancels its tickets", "pay unsubscribe");  // they end with the week that is paid
    std::erase_if(tickets_, [&](const Ticket& ticket) { return ticket.store == &device; });
  } else if (turn(2)) {
    BuyPass(device);
  } else if (turn(2)) {
    GiveToClub(device);
  } else if (turn(2)) {
    GetPrize(Of(device));
  } else if (turn(2)) {
    FollowLink(device);
  } else if (turn(2)) {
    does("is offline from now on", "offline on");
    Win(device);
  } else if (turn(2)) {
    does("is online", "offline off");
  } else if (turn(2)) {
    does("is left for some hours", "leave +5h");
  } else if (turn(2)) {  // the others lie in a drawer
    does("is in use after a month", R"(server POST /local/clock {"pass": 2592000})");
    Win(device);
  } else if (turn(2)) {
    SignIn(device, 1 - device.player);
  } else if (turn(1)) {
    InstallAnew(device);
  } else if (turn(1)) {
    ChangePhone(device);
  } else {
    Win(device);
  }
}

void SeveralDevicesTest::Play(int rounds, int seed) {
  constexpr int kRoundsOfAPlayer = 10;
  random_.Seed(uint64_t(seed));
  for (int round = 0; round < rounds && !HasFailure(); ++round) {
    if (round % kRoundsOfAPlayer == 0) Begin();
    story_ += Concat("round ", round + 1, "\n");
    for (int steps = random_.FromTo(2, 5); steps > 0; --steps) {
      Device& device = *random_.Pick(devices_);
      if (random_.Chance(0.4)) LoseRequests();  // one in ten
      Start(device);
      Move(device);
      if (device.game) {
        device.game->Does("wait 0.1");
        for (const auto& [name, line] : Look(device).lines)
          Of(device).lines[name] = std::max(Of(device).lines[name], line["count"].Int());
      }
      if (random_.Chance(0.5)) continue;  // it stays open beside the others
      if (random_.Chance(0.3)) {
        device.game->Does("idle");  // what the book counts is on disk, however slow that is
        device.game->DoAndKill("leave", random_.Below(60));
      }
      device.game.reset();
    }
    HearAll();
    for (size_t player = 0; player < players_.size(); ++player) Meet(player);
    if (std::getenv("STORY")) std::fputs(std::exchange(story_, {}).c_str(), stderr);
  }
  if (HasFailure()) std::fputs(story_.c_str(), stderr);
}

TEST_P(SeveralDevicesTest, HaveWhatWasPaidForAndGivenOnce) {
  Play(2, 301);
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
