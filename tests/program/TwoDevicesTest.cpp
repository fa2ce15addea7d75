// One player on two devices, on one of which something happens to him without his doing. It is no
// reason to undo what he does on the other one.

#include "engine/data/Decimal.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <optional>

using testing::HasSubstr;

namespace {

// Runs the program twice, each with its own data folder, against one local server and signed in to
// one account, to see how two saves are joined. Begin sets both up; then they mostly drift apart,
// offline or with the server's answers held back, and Leave lets a device exchange its save.
// Coins, levels and the notice are compared at the end. The order of the Leave calls is part of
// each test, for it decides whose save the server has when the other one asks. Both devices share
// server_, so an answer prepared with Next may go to either.
class TwoDevicesTest : public testing::Test {
 protected:
  // The folder is declared before the game, so the program has ended by the time its data is
  // removed.
  struct Device {
    TestFolder data;
    std::optional<PlayedGame> game;
  };

  // The player's script runs on the phone alone, before it signs in; the tablet gets that player
  // through the account. The phone leaves once more at the end to hear what the tablet's sign-in
  // has changed.
  void Begin(const std::string& game, const std::string& player) {
    options_ = Concat("--server ", server_.Url(), " --game ", game);
    for (Device* const device : {&phone_, &tablet_}) {
      Open(*device);
      if (device == &phone_) device->game->Do(player);
      EXPECT_TRUE(device->game->Does("account ann@mail.example"));
      Leave(*device);
    }
    Leave(phone_);
  }
  void Open(Device& device, bool isOffline = false) {
    // The old program ends before failures are prepared, so that it cannot use them up itself.
    device.game.reset();
    // The new program asks the server while it starts, before "offline on" can reach it. Failing
    // answers keep it from hearing anything until then.
    if (isOffline) server_.Next(R"({"path": "/api/users", "status": 500, "times": 9})");
    device.game.emplace(device.data.path(), options_);
    device.game->Does(isOffline ? "offline on" : "offline off");
    // If the program has used up two of the nine failures, the other seven are fetched here. Left
    // in place, they would spoil the answers when the device is to go online later.
    while (server_.Ask("GET", "/api/users/nobody").status >= 500) {  // those that it didn't need
    }
    for (const char* command : {"until Coins/Store", "idle", "wait 2", "idle"})
      device.game->Does(command);
  }
  // He is back at once, and has heard what he did elsewhere.
  static void Leave(Device& device) {
    for (const char* command : {"idle", "leave", "wait 1.2", "idle"}) device.game->Does(command);
  }
  // One window may take its time to follow another.
  static void TapAway(Device& device) {
    // Four rounds without anything to tap end it. A tap sets the count back to 0 and the loop
    // makes it 1, so three more quiet rounds must follow the last tap.
    for (int quiet = 0; quiet < 4; ++quiet) {
      if (device.game->Does("on")) quiet = 0;
      for (const char* command : {"idle", "wait 1"}) device.game->Does(command);
    }
  }
  static void GoHome(Device& device) {
    for (const char* command : {R"(link {"notification_type": "lobby"})", "wait 3"})
      device.game->Does(command);
  }
  static bool IsTold(Device& device) { return device.game->Does("on SaveNotice/Card/Continue"); }
  // The phone hears of the tablet when he has begun that.
  void HearsAfter(const char* touch) {
    // The next two answers are held until LetGo, so the phone goes online and is called back, but
    // his touch comes before the answer. Letting go any earlier would turn this order round.
    server_.Next(R"({"path": "/api/users", "wait": 1000, "times": 2})");
    for (const char* command : {"wait 4", "offline off", "leave", touch})
      EXPECT_TRUE(phone_.game->Does(command)) << command;
    server_.LetGo();
  }
  void ExpectToBeToldAfterThis() {
    // The notice must be absent at first and then come without another touch; only both together
    // show that it waited for what he had begun.
    phone_.game->Does("wait 1");
    EXPECT_FALSE(Contains(phone_.game->Do("tree"), "SaveNotice/"));
    EXPECT_TRUE(phone_.game->Does("until SaveNotice/Card/Continue"));
  }
  // What comes by itself is taken, and each has heard of the other.
  void BothAreAlike() {
    // Leaving first fetches what the other device has done, and leaving again hands on what the
    // taps have brought. The phone has the last turn, so it also hears of the tablet's second one.
    for (Device* const device : {&phone_, &tablet_, &phone_, &tablet_, &phone_}) {
      Leave(*device);
      TapAway(*device);
      Leave(*device);
    }
    TapAway(phone_);
  }
  static Json Restaurant(Device& device) { return device.game->Ask("restaurant"); }
  // Plays until the player stands at the given level, so from 60 a 61 means one win. Commands that
  // do not fit the screen merely fail, which lets one list serve several games. After 60 tries it
  // gives up without a word, and the test's own checks have to notice.
  static void Win(Device& device, int level) {
    for (int tries = 0; tries < 60 && device.game->Ask("player")["level"].Int() < level; ++tries)
      for (const char* command :
           {"solve", "on", "tap Play", "tap NextPuzzle", "tap NextQuiz", "wait 1"})
        device.game->Does(command);
    device.game->Does("wait 3");
    GoHome(device);
  }

  // Declared before the devices and therefore destroyed after them: the server is there as long as
  // a program runs.
  const LocalServer server_;
  Device phone_, tablet_;

 private:
  std::string options_;
};

// The save is printed with one record a line, and its value is JSON within a text, so it is parsed
// a second time. Lines that are no JSON are passed over, and a key that is not there gives an
// empty Json.
Json Saved(PlayedGame& game, std::string_view key) {
  for (const std::string& line : Split(game.Do("save"), "\n"))
    if (const Json one = Json::Parse(line).value_or(Json()); one["key"] == Json(key))
      return Json::Parse(one["value"].Text()).value();
  return {};
}

// In coins, as the save has it.
int WonAndNotTaken(PlayedGame& game) {
  // Each thing is a pair of kind and amount. A prize with "credits" 2000 and another kind beside
  // it adds 2000 and nothing for the other.
  Decimal coins;
  const Json prizes = Saved(game, "won_and_not_taken");
  for (const Json& prize : prizes)
    for (const Json& thing : prize["things"])
      if (thing[size_t{0}].Text() == "credits") coins += thing[size_t{1}].Decimal();
  return coins.ToInt();
}

// A restaurant with the lessons behind it and enough spins for all that the tests below do.
constexpr const char* kRestaurant = R"(restaurant {"taught": true, "level": 12, "spins": 40})";

TEST_F(TwoDevicesTest, RivalsInAnOpenGameUndoNoSpinElsewhere) {
  Begin("Larderlux", kRestaurant);
  TapAway(tablet_);
  Leave(tablet_);
  Leave(phone_);
  tablet_.game->Does("tap Coins");
  const int coins = tablet_.game->Coins();
  // Thirty steps of ten minutes let five hours pass in the open game, in which he does nothing
  // himself.
  for (int minutes = 0; minutes < 300; minutes += 10)
    for (const char* command : {"clock +10m", "wait 2"}) tablet_.game->Does(command);
  // The rivals must really have cost him something; else there would be no conflict to settle.
  EXPECT_LT(tablet_.game->Coins(), coins);

  TapAway(phone_);
  EXPECT_TRUE(phone_.game->Does("solve 1"));
  Leave(phone_);
  // What the phone has after his spin is the measure. The tablet's save has changed too, but not
  // by his doing, so both must end with exactly this.
  const Json played = Restaurant(phone_);
  Leave(tablet_);
  Leave(phone_);
  EXPECT_EQ(Restaurant(phone_), played);
  EXPECT_EQ(Restaurant(tablet_), played);
}

TEST_F(TwoDevicesTest, ASpinThatIsUsedElsewhereIsUsed) {
  Begin("Larderlux", kRestaurant);
  BothAreAlike();
  for (Device* const device : {&phone_, &tablet_})
    for (const char* command : {"event none", "offline on"}) device->game->Does(command);
  // The outcome is set to None before each spin, so that the number of spins falls by the spins
  // themselves and by nothing that they bring.
  const auto spin = [](Device& device, int times) {
    for (; times > 0; --times)
      for (const char* command : {R"(restaurant {"next": "None"})", "tap Spin", "wait 6"})
        EXPECT_TRUE(device.game->Does(command)) << command;
  };
  spin(tablet_, 1);
  spin(phone_, 3);
  const int spins = Restaurant(phone_)["spins"].Int();
  for (Device* const device : {&tablet_, &phone_, &tablet_, &phone_}) {
    device->game->Does("offline off");
    Leave(*device);
  }
  // Both began with the same number. From 40 the tablet goes to 39 and the phone to 37; together
  // four are used, which leaves 36, one fewer than the phone had.
  EXPECT_EQ(Restaurant(phone_)["spins"].Int(), spins - 1);
}

// With the server's answer his game starts anew, as he was last seen on the other device.
TEST_F(TwoDevicesTest, AScriptLeadsBackToAnEarlierRestaurant) {
  Begin("Larderlux", kRestaurant);
  BothAreAlike();
  Leave(phone_);
  // The tablet is the last to play and to leave, so the server holds a restaurant at a higher
  // level than the script sets. That one must not come back over the script.
  tablet_.game->Does("wait 60");
  Leave(tablet_);
  EXPECT_TRUE(phone_.game->Does(R"(restaurant {"level": 3, "built": 4})"));
  const Json now = Restaurant(phone_);
  EXPECT_EQ(now["level"].Int(), 3);
  EXPECT_EQ(now["built"].Int(), 4);
}

TEST_F(TwoDevicesTest, AnAbsenceBringsBothTheSameBlows) {
  Begin("Larderlux", kRestaurant);
  for (int absence = 1; absence <= 3; ++absence) {
    phone_.game.reset();
    tablet_.game.reset();
    // 18000 seconds, five hours, pass on the server while neither program runs. Each then works
    // out for itself what happened meanwhile, and the results must agree, in the third round as in
    // the first.
    server_.Ask("POST", "/local/clock", R"({"pass": 18000})");
    Open(tablet_);
    Open(phone_);
    EXPECT_EQ(Restaurant(phone_), Restaurant(tablet_)) << absence;
  }
}

// He gets it once, whether the save from the other device comes before it or after.
TEST_F(TwoDevicesTest, TheGiftOfALinkOutlivesTheSaveThatItCameInto) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  for (const char* key : {"early", "late"}) {
    TapAway(tablet_);
    // One solved step gives the tablet a save that is newer than the phone's. It fails until a
    // level is open, hence the tries.
    for (int tries = 0; tries < 20 && !tablet_.game->Does("solve 1"); ++tries)
      for (const char* command : {"on", "tap Play", "wait 1"}) tablet_.game->Does(command);
    Leave(tablet_);
    const int coins = tablet_.game->Coins();
    const std::string link = Concat(R"(link {"credits": 500, "onetimekey": ")", key, "\"}");
    // Held back for two seconds, the answer with the tablet's save comes after the link; in the
    // first round nothing holds it.
    if (key == std::string("late")) server_.Next(R"({"path": "/api/users", "wait": 2})");
    // The same link is followed twice with one key, and the second time must bring nothing.
    for (const std::string& command : {link, std::string("wait 12"), link, std::string("wait 12")})
      EXPECT_TRUE(phone_.game->Does(command));
    TapAway(phone_);
    // If he has taken it before the answer was here, the two saves join when he is back.
    for (Device* const device : {&phone_, &phone_, &tablet_, &tablet_}) Leave(*device);
    GoHome(tablet_);  // where the game begins anew if the phone's save counts
    TapAway(tablet_);
    EXPECT_GE(phone_.game->Coins(), coins + 500) << key;
    // A second gift would make it 1000 more. The room between 500 and 900 is for what he wins on
    // the way.
    EXPECT_LT(phone_.game->Coins(), coins + 900) << key;
    EXPECT_EQ(tablet_.game->Coins(), phone_.game->Coins()) << key;
  }
}

TEST_F(TwoDevicesTest, TheGiftOfALinkComesOnceThoughTheGameIsKilledBeforeItIsTaken) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  for (Device* const device : {&phone_, &tablet_}) {
    TapAway(*device);
    Leave(*device);
  }
  // The first gift has twelve seconds to get to the server and the second only half a second
  // before the phone is left as it is; the program is ended when Open starts it again below.
  for (const char* const command : {R"(link {"credits": 500, "onetimekey": "told"})", "wait 12",
                                    R"(link {"credits": 500, "onetimekey": "untold"})", "wait 0.5"})
    EXPECT_TRUE(phone_.game->Does(command));
  Win(tablet_, 61);
  Leave(tablet_);
  for (Device* const device : {&phone_, &tablet_, &phone_, &tablet_}) {
    Open(*device);
    device->game->Does("wait 12");
    TapAway(*device);
    Leave(*device);
  }
  // 5000 and two gifts of 500 make 6000. With one of them lost he would have about 5500, and with
  // one paid twice about 6500, so both mistakes fall outside the limits.
  EXPECT_GE(tablet_.game->Coins(), 6000);
  EXPECT_LT(tablet_.game->Coins(), 6400);
}

// What he has won on the device that is behind comes along, and he is told so.
TEST_F(TwoDevicesTest, WhoGotFurtherElsewhereIsToldWhereTheGameGoesOnAndWhatComesAlong) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  tablet_.game->Does("offline on");
  const int before = tablet_.game->Coins();
  Win(tablet_, 61);
  // What the tablet wins offline at one level. The phone gets to 63, so its save is the one that
  // goes on, and these coins have to be added to it.
  const int won = tablet_.game->Coins() - before;
  EXPECT_GT(won, 0);
  Win(phone_, 63);
  const int there = phone_.game->Coins();
  Leave(phone_);

  tablet_.game->Does("offline off");
  Leave(tablet_);
  // The first time he only sees the notice and the tablet is started again. The second time it
  // must say the same, while the phone's coins have grown by the winnings just once.
  for (const char* const when : {"at once", "after he has left it unread"}) {
    EXPECT_TRUE(tablet_.game->Does("until SaveNotice/Card/Continue")) << when;
    const std::string told = tablet_.game->Text("Card");
    EXPECT_TRUE(Contains(told, "at level 63.")) << told;
    EXPECT_TRUE(Contains(told, Concat(won, " coins"))) << told;
    Leave(phone_);
    EXPECT_EQ(phone_.game->Coins(), there + won) << when;
    if (when == std::string("at once")) Open(tablet_);
  }
  TapAway(tablet_);
  EXPECT_EQ(tablet_.game->Ask("player")["level"].Int(), 63);
  EXPECT_EQ(tablet_.game->Coins(), there + won);
}

// There it has come along already when he comes back here, and he has spent some of it since.
TEST_F(TwoDevicesTest, WhatCameAlongIsToldThoughTheOtherDeviceWasTheFirstToHearOfIt) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  tablet_.game->Does("offline on");
  Win(tablet_, 63);
  const auto stars = [this] { return phone_.game->Ask("player")["stars"].Int(); };
  const int before = stars(), coins = phone_.game->Coins();
  Win(phone_, 61);
  // Exactly 900 coins above the start, whatever the level has brought, so that the amount in the
  // notice can be foreseen.
  phone_.game->Do(Concat("player {\"credits\": ", coins + 900, "}"));
  Leave(phone_);
  phone_.game->Does("offline on");
  tablet_.game->Does("offline off");
  // Once to hear of the phone's save and take its winnings over, and once more to hand the joined
  // save on before the phone asks.
  for (int times = 0; times < 2; ++times) Leave(tablet_);
  // The help costs coins, so he spends part of what has already come along on the other device.
  for (int tries = 0; tries < 20 && !phone_.game->Does("solve help"); ++tries)
    for (const char* command : {"on", "tap Play", "wait 1"}) phone_.game->Does(command);
  Win(phone_, 62);
  // Both are counted from the start and not from the last exchange. If help and winnings bring the
  // 900 down to 820, the notice has to say 820 coins.
  const int won = stars() - before, left = phone_.game->Coins() - coins;
  EXPECT_GT(won, 0);
  EXPECT_LT(left, 900);
  phone_.game->Does("offline off");
  Leave(phone_);
  EXPECT_TRUE(phone_.game->Does("until SaveNotice/Card/Continue"));
  EXPECT_THAT(phone_.game->Text("Card"),
              HasSubstr(Concat("\n", left, " coins\n", won, " Golden Apples")));
  TapAway(phone_);
  // Another exchange after he has read it must not bring the notice up again.
  for (Device* const device : {&tablet_, &phone_}) Leave(*device);
  EXPECT_FALSE(IsTold(phone_)) << "once";
}

// The server gets it bit by bit, before he is told.
TEST_F(TwoDevicesTest, WhoPlaysOnBeforeHeIsToldIsToldOfAllThatCameAlong) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  const auto stars = [this] { return tablet_.game->Ask("player")["stars"].Int(); };
  // Taken before the first round and not renewed, so the second notice has to name the stars of
  // both levels together.
  const int before = stars();
  Win(phone_, 64);
  Leave(phone_);
  for (const int level : {61, 62}) {
    // Started offline, the tablet lets him play on before it hears that the phone is further.
    Open(tablet_, true);
    Win(tablet_, level);
    const int won = stars() - before;
    EXPECT_GT(won, 0);
    tablet_.game->Does("offline off");
    Leave(tablet_);
    EXPECT_TRUE(tablet_.game->Does("until SaveNotice/Card/Continue"));
    EXPECT_THAT(tablet_.game->Text("Card"), HasSubstr(Concat("\n", won, " Golden Apples")));
  }
  Win(phone_, 65);
  Leave(phone_);
  // The notice of the second round was left unread. After one more exchange it has to name the
  // phone's new level.
  Leave(tablet_);
  tablet_.game->Does("wait 4");
  EXPECT_THAT(tablet_.game->Text("Card"), HasSubstr("at level 65."));
}

TEST_F(TwoDevicesTest, TheGameBeginsAnewBehindNoOpenWindowOrLevel) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  int level = 60;
  for (const char* open : {"tap Safe/Settings", "tap Play"}) {
    Win(tablet_, level + 1);
    Leave(tablet_);
    // The phone is called back, but its answers are held until the window or the level is open.
    server_.Next(R"({"path": "/api/users", "wait": 1000, "times": 2})");
    for (const char* command : {"leave", "wait 1", open, "wait 3"})
      EXPECT_TRUE(phone_.game->Does(command)) << command;
    server_.LetGo();
    phone_.game->Does("wait 8");
    // Eight seconds after the answer he is still in the old game: nothing is exchanged under an
    // open window or a level in play.
    EXPECT_EQ(phone_.game->Ask("player")["level"].Int(), level) << open;
    phone_.game->Does("key Back");
    // The game has begun anew by now, but he had done nothing on the phone that could be lost, so
    // there is nothing to tell.
    EXPECT_FALSE(phone_.game->Does("until SaveNotice/Card/Continue")) << open;
    // Raised in the comparison itself: the first round expects 61, and the next one starts from
    // there.
    EXPECT_EQ(phone_.game->Ask("player")["level"].Int(), ++level) << open;
    TapAway(phone_);
  }
}

TEST_F(TwoDevicesTest, WhoFoundsAClubIsToldNothingBeforeHeLeavesIt) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  Win(tablet_, 61);
  Leave(tablet_);
  // The answer with the tablet's further save waits until the club's name is typed, so it arrives
  // in the middle of the form.
  server_.Next(R"({"path": "/api/users", "wait": 1000, "times": 2})");
  for (const char* command : {"leave", "wait 1", "tap Dock/Club", "until Tabs/CreateTab", "wait 1",
                              "tap Tabs/CreateTab", "wait 1", "tap Form/ClubName", "type Owls"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  server_.LetGo();
  phone_.game->Does("wait 3");
  // The form must still work with the answer there: the club is founded, and only then do two
  // steps back lead to the notice.
  for (const char* command :
       {"tap Form/Found", "gone Form/Found", "wait 2", "key Back", "wait 2", "key Back"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  for (const char* const when : {"at once", "after he has left it unread"}) {
    EXPECT_TRUE(phone_.game->Does("until SaveNotice/Card/Continue")) << when;
    // Started again without a tap on Continue, so the notice has to come a second time.
    if (when == std::string("at once")) Open(phone_);
  }
}

TEST_F(TwoDevicesTest, AClubHasItsPriceThoughTheAnswerGetsLostAndThenThePhone) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  const int before = phone_.game->Coins();
  for (const char* command : {"tap Dock/Club", "until Tabs/CreateTab", "wait 1",
                              "tap Tabs/CreateTab", "wait 1", "tap Form/ClubName", "type Owls"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  // Only the answer about the club is lost. The phone has to take the price without having heard
  // how the founding went.
  server_.Next(R"({"path": "/api/league/clubs", "lost": true})");
  for (const char* command : {"tap Form/Found", "wait 4"}) phone_.game->Does(command);
  const int left = phone_.game->Coins();
  EXPECT_LT(left, before);
  // Killed without leaving first, so the price must have reached the server already for the tablet
  // to learn of it.
  phone_.game->Kill();
  Leave(tablet_);
  EXPECT_EQ(tablet_.game->Coins(), left);
}

TEST_F(TwoDevicesTest, WhatIsSetOnTheServerHoldsOnceThoughBothHearOfIt) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 1000})");
  BothAreAlike();
  server_.Ask("POST",
              Concat("/games/Lexomire/local/users/", phone_.game->Ask("player")["id"].Text()),
              R"({"credits": 5000})");
  // Both are called back shortly after one another, so each hears of the new amount by itself
  // before the saves are joined.
  for (Device* const device : {&phone_, &tablet_})
    for (const char* command : {"leave", "wait 0.5"}) device->game->Does(command);
  BothAreAlike();
  // If the change from 1000 to 5000 were added by each device, it would come to 9000; it has to be
  // the amount that was set.
  EXPECT_EQ(phone_.game->Coins(), 5000);
  EXPECT_EQ(tablet_.game->Coins(), 5000);
}

// The server has heard that he has had it.
TEST_F(TwoDevicesTest, APrizeIsNotLostWithTheDeviceThatTookIt) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  EXPECT_TRUE(phone_.game->Does(
      R"(event LightningLevels {"economy": {"rew": {"coins": 2000}, "req_lvl": 1,)"
      R"( "interval": {"min": 0, "max": 0}, "sec_per_wd": 600}})"));
  // The event was set on the phone alone; the tablet starts again to play with it too.
  Open(tablet_);
  BothAreAlike();
  tablet_.game->Does("offline on");
  // Each device wins the same prize, and on both it is still waiting to be taken.
  for (Device* const device : {&tablet_, &phone_}) {
    Win(*device, 61);
    EXPECT_EQ(WonAndNotTaken(*device->game), 2000);
  }
  const int before = phone_.game->Coins();
  TapAway(phone_);
  EXPECT_EQ(phone_.game->Coins(), before + 2000);
  phone_.game.reset();
  Open(tablet_);
  TapAway(tablet_);
  // The tablet still held a prize of its own. Taking that as well would make 4000 more, and losing
  // the phone's would leave him well below 1950 more.
  EXPECT_GE(tablet_.game->Coins(), before + 2000 - 50) << "one level may have brought more";
  EXPECT_LT(tablet_.game->Coins(), before + 4000);
}

// The rest of it waits for him on the tablet, and he is told only of what he had on the phone.
TEST_F(TwoDevicesTest, AContestPaysWhatIsWonWhereHeGotFurther) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  EXPECT_TRUE(phone_.game->Does(R"(event CrownClashPvP {"economy": {"ai_min": 0, "ai_max": 1,)"
                                R"( "golden": {"0": 0}, "coins": {"0": 500, "50": 7000}}})"));
  Open(tablet_);
  BothAreAlike();
  for (Device* const device : {&phone_, &tablet_}) device->game->Does("offline on");
  const int before = phone_.game->Coins();
  // One level on the phone is worth the small prize and four on the tablet the great one, for the
  // same contest.
  Win(phone_, 61);
  Win(tablet_, 64);
  for (const char* command : {"clock +73h", "wait 1"}) phone_.game->Does(command);
  Leave(phone_);
  TapAway(phone_);
  const int won = phone_.game->Coins() - before;
  EXPECT_GE(won, 500);
  EXPECT_LT(won, 600);
  Leave(tablet_);
  // Divided without remainder, so that 7000 and some small winnings beside it pass alike.
  EXPECT_EQ(WonAndNotTaken(*tablet_.game) / 1000, 7);
  for (Device* const device : {&tablet_, &phone_}) {
    device->game->Does("offline off");
    Leave(*device);
  }
  EXPECT_TRUE(IsTold(phone_));
  EXPECT_THAT(phone_.game->Text("Card"), HasSubstr(Concat("\n", won, " coins")));
  BothAreAlike();
  for (Device* const device : {&phone_, &tablet_}) {
    // The 500 that the phone has paid are part of the 7000. Paid on top, they would make 7500 and
    // break the upper limit.
    EXPECT_GE(device->game->Coins(), before + 7000);
    EXPECT_LT(device->game->Coins(), before + 7200);
  }
}

// What somebody else was told on this tablet is no part of it.
TEST_F(TwoDevicesTest, EachPlayerOfADeviceIsToldOfAllThatHeHasWonThere) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  Open(tablet_);
  // A third device for the second player. It is started in the second round only, while the tablet
  // goes over to his account.
  Device bobs;
  for (Device* const further : {&phone_, &bobs}) {
    if (further == &bobs) {
      Open(bobs);
      bobs.game->Do(R"(player {"level": 80, "credits": 5000})");
      for (Device* const device : {&bobs, &tablet_}) {
        EXPECT_TRUE(device->game->Does("account bob@mail.example"));
        Leave(*device);
      }
    }
    for (Device* const device : {further, &tablet_}) {
      Leave(*device);
      device->game->Does("offline on");
    }
    // Read anew in each round, so that it belongs to the player who is on the tablet now.
    const Json before = tablet_.game->Ask("player");
    // Three levels here against one on the tablet: the tablet is behind and has to tell him what
    // came along.
    Win(*further, before["level"].Int() + 3);
    Win(tablet_, before["level"].Int() + 1);
    const int won = tablet_.game->Ask("player")["stars"].Int() - before["stars"].Int();
    for (Device* const device : {further, &tablet_}) {
      device->game->Does("offline off");
      Leave(*device);
    }
    EXPECT_TRUE(IsTold(tablet_));
    // If the tablet kept one tally for everybody, the first player's stars would be in the second
    // one's number.
    EXPECT_THAT(tablet_.game->Text("Card"), HasSubstr(Concat("\n", won, " Golden Apples")));
    EXPECT_TRUE(tablet_.game->Does("tap SaveNotice/Card/Continue"));
    Leave(tablet_);
  }
}

TEST_F(TwoDevicesTest, WhoBeginsWhereSomebodyElseHasBuiltIsToldOfNoLoss) {
  Begin("Larderlux", kRestaurant);
  // The first player's restaurant is far above what the second one builds, so a mix-up of the two
  // would look like a great loss.
  tablet_.game->Do(R"(restaurant {"level": 13})");
  BothAreAlike();
  for (Device* const device : {&phone_, &tablet_}) {
    EXPECT_TRUE(device->game->Does("account bob@mail.example"));
    device->game->Do(Concat(R"(restaurant {"taught": true, "spins": 40, "level": )",
                            device == &phone_ ? "1}" : "2}"));
    Leave(*device);
  }
  Open(phone_);
  EXPECT_FALSE(Contains(phone_.game->Do("tree"), "SaveNotice/"));
  // The phone was at 1 and the tablet at 2, and the further one goes on. He is one level up, so no
  // notice is due.
  EXPECT_EQ(Restaurant(phone_)["level"].Int(), 2);
}

TEST_F(TwoDevicesTest, ALevelIsWonThoughTheGameIsKilledRightAfterItsLastWord) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  phone_.game->Does(R"(event LightningLevels {"economy": {"rew": {"coins": 2000}, "req_lvl": 1,)"
                    R"( "interval": {"min": 0, "max": 0}, "sec_per_wd": 600}})");
  BothAreAlike();
  phone_.game->Does("offline on");
  const int before = phone_.game->Coins();
  // "solve" succeeds once a level is open, and the kill follows at once, before its end has been
  // shown.
  for (int tries = 0; tries < 20 && !phone_.game->Does("solve"); ++tries)
    for (const char* command : {"tap Play", "on", "wait 1"}) phone_.game->Does(command);
  phone_.game->Do("kill");
  // Far ahead by script, so that the tablet's save is the one that goes on.
  tablet_.game->Do(R"(player {"level": 80})");
  Leave(tablet_);
  Open(phone_);
  EXPECT_TRUE(IsTold(phone_)) << "when all that the level brings has been shown";
  TapAway(phone_);
  EXPECT_EQ(phone_.game->Ask("player")["level"].Int(), 80);
  // The phone's level itself is given up, yet the prize that its last word won must be among the
  // coins.
  EXPECT_GE(phone_.game->Coins(), before + 2000);
}

// The next one begins in the same scene.
TEST_F(TwoDevicesTest, WonLevelsAreNotLostWithTheDeviceThatWonThem) {
  Begin("Quizline", R"(player {"level": 30, "credits": 5000})");
  BothAreAlike();
  phone_.game->Do(R"(event TriviaMasters {"economy": {"tk_req": 1, "rew": {"g": 2000},)"
                  R"( "min_int": 0, "max_int": 0}})");
  Win(phone_, 33);
  const int gems = phone_.game->Ask("player")["gems"].Int();
  EXPECT_GT(gems, 2000);
  // The phone ends without having left after its wins, so each of them must have been sent by
  // itself.
  phone_.game.reset();
  Open(tablet_);
  const Json player = tablet_.game->Ask("player");
  EXPECT_EQ(player["level"].Int(), 33);
  EXPECT_EQ(player["gems"].Int(), gems) << "with the prize that the last one brought";
}

// He picks others there, but it is the next key and the next spin that bring something.
TEST_F(TwoDevicesTest, WhatAKeyASpinOrADieBringsComesOnceThoughHeUsesItOnBoth) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  using Taps = std::vector<const char*>;
  // The event's script, what is done on the phone before the tablet knows the event, and then the
  // taps on the phone and on the tablet while both are offline.
  const struct {
    const char* event;
    Taps before, here, there;
  } cases[] = {
      {R"(KeyToRiches {"economy": {"t_rew": {"t1": {"c": [10, 20, 30]}, "t2": {"c": [40]}}}})",
       {"pay buy", "tap Locked/Buy", "until Pick", "wait 1"},
       {"tap Chest1", "tap Chest5", "tap Chest9"},
       {"tap Chest8", "tap Chest3", "tap Chest2"}},
      {R"(SpinKing {"economy": {"ibs": 3}, "progress": {}})",
       {},
       {"tap Slot/Spin", "tap Slot/Spin", "tap Slot/Spin"},
       {"tap Slot/Spin", "tap Slot/Spin", "tap Slot/Spin"}},
      {"SnakesAndLadders", {}, Taps(2, "tap Roll"), Taps(2, "tap Roll")}};
  for (const auto& [event, before, here, there] : cases) {
    const auto use = [](Device& device, const Taps& taps) {
      for (const char* command : {"until Events/Event", "wait 1", "tap Events/Event", "wait 3"})
        EXPECT_TRUE(device.game->Does(command)) << command;
      for (const char* const tap : taps) {
        // Each tap has to count, for one that failed would leave the devices with different
        // numbers of uses; the long wait lets what it brings be shown to the end.
        EXPECT_TRUE(device.game->Does(tap)) << tap;
        device.game->Does("wait 15");
      }
      device.game->Does("tap Card/Close");
    };
    phone_.game->Do("event none");
    phone_.game->Do(Concat("event ", event));
    // The keys are bought before the tablet starts, so both go offline with the same ones.
    if (!before.empty()) use(phone_, before);
    Open(tablet_);
    BothAreAlike();
    for (Device* const device : {&phone_, &tablet_}) device->game->Does("offline on");
    use(phone_, here);
    use(tablet_, there);
    const int won = phone_.game->Coins();
    // The same number of uses must bring the same coins, although the chests differ from one
    // device to the other.
    EXPECT_EQ(tablet_.game->Coins(), won) << event;
    Open(phone_);
    Open(tablet_);
    BothAreAlike();
    // Joined, it is still the amount of one device. Were both added, he would have had each prize
    // twice.
    EXPECT_EQ(phone_.game->Coins(), won) << event;
  }
}

TEST_F(TwoDevicesTest, BoughtDiceComeAlongWithTheWayThatTheyHaveMade) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  for (const char* command :
       {R"(knob word_gameplay.db_ftux {"lvl": 1000000})", "event none",  // no bonus brings dice
        R"(event SnakesAndLadders {"economy": {"default_dice": 0, "mo_interval": 1000000}})"})
    phone_.game->Do(command);
  Open(tablet_);
  BothAreAlike();
  tablet_.game->Does("offline on");
  // No dice are given at the start, so the first roll leads to the offer. The pack is bought there
  // and three dice are rolled.
  for (const char* command :
       {"until Events/Event", "tap Events/Event", "wait 3", "tap Roll",
        "until WGStarterDicePackPopup", "wait 1", "pay buy", "tap Buy", "until Roll", "wait 1",
        "tap Roll", "wait 15", "tap Roll", "wait 15", "tap Roll", "wait 15", "tap Card/Close"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  const Json there = Saved(*phone_.game, "snl_evt_prg");
  EXPECT_EQ(there["dice_rolled"].Int(), 3);

  // One won level puts the tablet's save ahead, so the dice and the way on the board have to come
  // along from the phone's.
  Win(tablet_, 61);
  tablet_.game->Does("offline off");
  BothAreAlike();
  const Json here = Saved(*tablet_.game, "snl_evt_prg");
  EXPECT_EQ(here["boards"], there["boards"]);
  // Fifteen were bought and three rolled. 15 would mean that the rolls were forgotten, and 0 that
  // the purchase was.
  EXPECT_EQ(here["dice_balance"].Int(), 12) << "of 15";
}

TEST_F(TwoDevicesTest, WhoWatchesAVideoHasWhatItBringsBeforeHeIsTold) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  int level = 60;
  // Once he stays with the video, and once he is called away while it runs.
  for (const bool isCalled : {false, true}) {
    Win(tablet_, ++level);
    Leave(tablet_);
    const int before = phone_.game->Coins();
    // Held until the video can be closed, so that the answer arrives while he still waits for what
    // it brings.
    server_.Next(R"({"path": "/api/users", "wait": 1000})");
    for (const char* command : {"tap Coins/Store", "until CloseStore", "wait 1", "tap CloseStore",
                                "until Prompt/Watch", "wait 1", "tap Prompt/Watch"})
      EXPECT_TRUE(phone_.game->Does(command)) << command;
    if (isCalled) phone_.game->Does("leave");
    EXPECT_TRUE(phone_.game->Does("until CloseAd"));
    server_.LetGo();
    EXPECT_TRUE(IsTold(phone_)) << isCalled;
    // The coins must be there when the notice is, for the game goes on from the joined save
    // afterwards.
    EXPECT_GT(phone_.game->Coins(), before) << isCalled;
    TapAway(phone_);
  }
}

TEST_F(TwoDevicesTest, TheNoticeHidesNoAd) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  tablet_.game->Do(R"(player {"level": 80})");  // beyond all that he plays below
  Leave(tablet_);
  // Held back while he plays until an ad comes, and let go while it is on the screen.
  server_.Next(R"({"path": "/api/users", "wait": 1000})");
  const auto sees = [this](std::string_view part) {
    return Contains(phone_.game->Do("tree"), part);
  };
  // The ad is looked for before each command as well, so that none of them touches it once it is
  // there.
  for (int tries = 0; tries < 20 && !sees("AdCard"); ++tries)
    for (const char* command : {"tap Play", "solve", "on", "tap NextPuzzle", "wait 1"})
      if (!sees("AdCard")) phone_.game->Does(command);
  server_.LetGo();
  phone_.game->Does("wait 3");
  EXPECT_TRUE(sees("AdCard"));
  EXPECT_FALSE(sees("SaveNotice/"));
  EXPECT_TRUE(phone_.game->Does("until CloseAd"));
  phone_.game->Does("tap CloseAd");
  if (!IsTold(phone_)) {  // the next level may have begun below the ad
    phone_.game->Does("solve");
    EXPECT_TRUE(IsTold(phone_)) << "before the one after it";
  }
}

TEST_F(TwoDevicesTest, WhatHeDidHereIsToldOfThoughItBroughtNothing) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  // At first he only opens a level and goes back, and then he solves one step of it. Neither
  // brings coins or a level, but the second is something he did, and it will be lost.
  for (const bool hasPlayed : {false, true}) {
    phone_.game->Does("offline on");
    for (const char* command : {"tap Play", "wait 2", hasPlayed ? "solve 1" : "key Back", "wait 1"})
      EXPECT_TRUE(phone_.game->Does(command)) << command;
    Leave(phone_);
    Win(tablet_, hasPlayed ? 64 : 62);
    Leave(tablet_);
    phone_.game->Does("offline off");
    Leave(phone_);
    EXPECT_FALSE(phone_.game->Does("until SaveNotice/Card/Continue")) << "in the level";
    if (hasPlayed) phone_.game->Does("solve");
    // The notice has to come exactly when he has played.
    EXPECT_EQ(IsTold(phone_), hasPlayed) << "before the next one";
    TapAway(phone_);
  }
}

TEST_F(TwoDevicesTest, WhoseMoveIsLostIsToldThoughTheOtherDeviceHasHeardOfIt) {
  Begin("Tilewhirl", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  // Counts only the moves that succeed. The other tries are spent on getting into a level.
  const auto move = [](Device& device, int times) {
    device.game->Does("offline on");
    for (int tries = 0; tries < 40 && times > 0; ++tries)
      if (device.game->Does("solve 1"))
        --times;
      else
        for (const char* command : {"on", "tap Play", "wait 1"}) device.game->Does(command);
    EXPECT_EQ(times, 0);
    GoHome(device);
  };
  move(tablet_, 1);
  move(phone_, 3);
  // The tablet hands in its one move, the phone puts its three in their place, and the tablet
  // hears of it last. The phone was thus the first to know that a move was dropped, but the notice
  // belongs on the tablet.
  for (Device* const device : {&tablet_, &phone_, &tablet_}) {
    device->game->Does("offline off");
    Leave(*device);
  }
  EXPECT_TRUE(tablet_.game->Does("until SaveNotice/Card/Continue"));
  EXPECT_FALSE(IsTold(phone_));
}

TEST_F(TwoDevicesTest, WhoGetsFurtherBeforeHeCanBeToldGoesOnHere) {
  Begin("Groveline", R"(player {"level": 60})");
  BothAreAlike();
  tablet_.game->Does("offline on");
  // The phone is in the list twice, so it is two moves into the level when the tablet has made
  // one.
  for (Device* const device : {&tablet_, &phone_, &phone_}) {
    for (const char* command : {"tap Play", "wait 3"}) device->game->Does(command);
    TapAway(*device);
    EXPECT_TRUE(device->game->Does("solve 1"));
  }
  Leave(phone_);
  tablet_.game->Does("offline off");
  Leave(tablet_);
  // The tablet has heard that the phone is ahead, but he solves the whole level before the notice
  // can come. Now the tablet is further, and its game goes on.
  for (const char* command : {"solve", "wait 3"}) EXPECT_TRUE(tablet_.game->Does(command));
  EXPECT_FALSE(IsTold(tablet_));
  EXPECT_EQ(tablet_.game->Ask("player")["level"].Int(), 61);
}

TEST_F(TwoDevicesTest, WhoHasOnlyPaidForAQuizIsToldNothingAndHasHisCoinsBack) {
  Begin("Quizline", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  phone_.game->Does("offline on");
  const int before = phone_.game->Coins();
  for (const char* command : {"tap Play", "wait 3", "key Back", "wait 3"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  // Makes sure that going in has cost him something, or the comparison at the end would show
  // nothing.
  EXPECT_LT(phone_.game->Coins(), before);
  Leave(phone_);
  Win(tablet_, 61);
  TapAway(tablet_);
  Leave(tablet_);
  phone_.game->Does("offline off");
  Leave(phone_);
  EXPECT_FALSE(phone_.game->Does("until SaveNotice/Card/Continue"));
  TapAway(phone_);
  // The tablet's save goes on, and the fee paid on the phone is not taken from it.
  EXPECT_EQ(phone_.game->Coins(), tablet_.game->Coins());
}

// Neither what is made for him to see nor what the game puts away as it ends is a deed of his.
TEST_F(TwoDevicesTest, WhoHasOnlyLookedAroundIsToldNothing) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 5000})");
  BothAreAlike();
  // A walk through several windows and lists without a single move in a level. Each step must
  // succeed, or less would be looked at than the test claims.
  for (const char* command :
       {"offline on", "tap Standing/WordIQ", "until Card/Ok", "wait 1", "tap Card/Ok",
        "until Lengths", "wait 1", "tap Lengths/Length4", "wait 1", "tap Words/Word[2]", "wait 2",
        "key Back", "wait 1", "key Back", "wait 1", "key Back", "wait 1"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  int level = 60;
  // A killed program has no time to put anything away, and one that quits has; neither may count
  // as something he did.
  for (const char* end : {"kill", "quit"}) {
    for (const char* command : {"tap Dock/LibraryEntry", "wait 3"})
      EXPECT_TRUE(phone_.game->Does(command)) << command;
    phone_.game->Do(end);
    Win(tablet_, ++level);
    Leave(tablet_);
    Open(phone_);
    EXPECT_FALSE(phone_.game->Does("until SaveNotice/Card/Continue")) << end;
    // The phone has gone over to the tablet's level without a word.
    EXPECT_EQ(phone_.game->Ask("player")["level"].Int(), level) << end;
    TapAway(phone_);
  }
}

// The phrase is lost with its save, and its fee was paid for what it has brought.
TEST_F(TwoDevicesTest, AClosedChestAndAChaptersGiftComeAlongWithoutTheirLevel) {
  Begin("Saywheel", R"(player {"level": 50, "credits": 9000})");
  BothAreAlike();
  for (Device* const device : {&phone_, &tablet_}) device->game->Does("offline on");
  const int before = phone_.game->Coins();
  Win(phone_, 51);
  // Prizes that still wait are not among the coins, so the fall in coins is the fee alone: from
  // 9000 to 8500 it is 500.
  const int fee = before - phone_.game->Coins(), won = WonAndNotTaken(*phone_.game);
  EXPECT_EQ(fee, 500);
  EXPECT_GE(won, fee + 100) << "what it was paid for, and the least gift";
  Win(tablet_, 53);
  TapAway(tablet_);
  // Counted with what still waits, since a chest may be closed or open when the devices are
  // compared.
  const int there = tablet_.game->Coins() + WonAndNotTaken(*tablet_.game);
  for (Device* const device : {&tablet_, &phone_, &tablet_, &phone_, &tablet_}) {
    device->game->Does("offline off");
    Leave(*device);
    TapAway(*device);
  }
  for (Device* const device : {&phone_, &tablet_})
    EXPECT_EQ(device->game->Coins() + WonAndNotTaken(*device->game), there - fee + won);
}

TEST_F(TwoDevicesTest, AGoalThatIsReachedAndNotCollectedComesAlongWithoutItsSave) {
  Begin("Lexomire", R"(player {"level": 60, "credits": 9000})");
  phone_.game->Do(R"(knob word_gameplay.c_w {"ul": 9999})");  // no word brings coins besides
  BothAreAlike();
  phone_.game->Does("offline on");
  const int before = phone_.game->Coins();
  // Three paid helps reach the goal. The count rises only when a help was given, and the other
  // tries open a level.
  for (int hints = 0, tries = 0; hints < 3 && tries < 60; ++tries)
    if (phone_.game->Does("solve help"))
      phone_.game->Does("wait 1.5"), ++hints;
    else
      for (const char* command : {"tap Play", "on", "wait 1"}) phone_.game->Does(command);
  const int spent = before - phone_.game->Coins();
  EXPECT_GT(spent, 0);
  // The goal is reached, but its 60 coins are not yet taken.
  EXPECT_EQ(WonAndNotTaken(*phone_.game), 60);
  Win(tablet_, 63);
  TapAway(tablet_);
  const int there = tablet_.game->Coins();
  phone_.game->Does("offline off");
  GoHome(phone_);
  for (Device* const device : {&tablet_, &phone_, &tablet_, &phone_, &tablet_}) {
    Leave(*device);
    TapAway(*device);
  }
  // The 60 coins come along, and so does as much of the price of the help. The two cancel out, and
  // the tablet's amount stays as it was.
  for (Device* const device : {&phone_, &tablet_})
    EXPECT_EQ(device->game->Coins(), there) << "as much of the help stays paid as it has won";
}

TEST_F(TwoDevicesTest, AChestThatIsOpenedOnBothPaysOnce) {
  Begin("Saywheel", R"(player {"level": 41, "credits": 9000})");
  BothAreAlike();
  Win(phone_, 42);
  // Both devices get the chest before either opens it.
  for (Device* const device : {&phone_, &tablet_, &phone_}) Leave(*device);
  int most = 0;
  for (Device* const device : {&phone_, &tablet_}) {
    device->game->Does("offline on");
    const int before = device->game->Coins();
    device->game->Does("tap Play");
    TapAway(*device);
    EXPECT_GE(device->game->Coins(), before + 300);
    // The chest is opened on both while they are offline, and each has been paid. The larger
    // amount is kept as the measure, for joining them may not add the two.
    most = std::max(most, device->game->Coins());
  }
  for (Device* const device : {&phone_, &tablet_, &phone_, &tablet_}) {
    device->game->Does("offline off");
    GoHome(*device);
    Leave(*device);
    TapAway(*device);
  }
  for (Device* const device : {&phone_, &tablet_}) EXPECT_EQ(device->game->Coins(), most);
}

TEST_F(TwoDevicesTest, WhoStandsInHisRestaurantIsToldThere) {
  Begin("Larderlux", kRestaurant);
  phone_.game->Do(R"(restaurant {"coins": 9000000})");
  BothAreAlike();
  const auto spin = [](Device& device, int times) {
    // Only a spin that succeeds is counted; otherwise what stands in its way is passed first.
    for (int tries = 0; tries < 40 && times > 0; ++tries)
      device.game->Does("solve 1") ? --times : device.game->Does("on");
    TapAway(device);
  };
  phone_.game->Does("offline on");
  // One spin here against four there: the tablet is further, and the phone's spin is what will be
  // lost.
  spin(phone_, 1);
  spin(tablet_, 4);
  Leave(tablet_);
  // The drag leads from the machine into the restaurant, so that the answer finds him there.
  for (const char* command : {"drag 540,500 540,900", "until Restaurant", "wait 3"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  HearsAfter("tap Build");
  ExpectToBeToldAfterThis();
}

// Before he grows more trees that are lost.
TEST_F(TwoDevicesTest, WhoStandsInHisForestIsToldThere) {
  Begin("Groveline", R"(player {"level": 60})");
  phone_.game->Do(R"(forest {"forest": 2, "trees": 3, "acorns": 9000, "taught": true})");
  BothAreAlike();
  // The last tap grows a tree offline, which gives him something to lose before the tablet gets
  // ahead.
  for (const char* command : {"offline on", "tap Dock/Forest", "until Grow", "wait 2", "tap Grow"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  Win(tablet_, 61);
  Leave(tablet_);
  HearsAfter("tap Grow");
  ExpectToBeToldAfterThis();
}

TEST_F(TwoDevicesTest, WhoOnlyLooksAtHisForestIsNotTakenFromThere) {
  Begin("Groveline", R"(player {"level": 60})");
  phone_.game->Do(R"(forest {"forest": 2, "trees": 3, "acorns": 9000, "taught": true})");
  BothAreAlike();
  for (const char* command : {"offline on", "tap Dock/Forest", "until Grow", "wait 2"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  Win(tablet_, 61);
  Leave(tablet_);
  // He has grown nothing yet, so this touch opens a mere window and no notice is due.
  HearsAfter("tap Safe/Info");
  for (const char* command : {"wait 2", "on", "wait 1"}) phone_.game->Does(command);
  // That this tap succeeds shows that he was left in his forest. It is also his first deed there,
  // and the notice has to follow it.
  EXPECT_TRUE(phone_.game->Does("tap Grow"));
  ExpectToBeToldAfterThis();
}

TEST_F(TwoDevicesTest, ASolvedLevelIsWonOnlyWhenHeHasLeftHisForest) {
  Begin("Groveline", R"(player {"level": 60})");
  phone_.game->Do(R"(forest {"forest": 2, "trees": 3, "acorns": 9000, "taught": true})");
  BothAreAlike();
  phone_.game->Does("offline on");
  for (int tries = 0; tries < 20 && !phone_.game->Does("solve"); ++tries)
    for (const char* command : {"tap Play", "on", "wait 1"}) phone_.game->Does(command);
  phone_.game->Do("kill");
  tablet_.game->Do(R"(player {"level": 80})");
  Leave(tablet_);
  // Started offline, so that the phone can reach the forest before it hears of the tablet's level.
  Open(phone_, true);
  for (const char* command : {"tap Dock/Forest", "until Grow", "wait 2"})
    EXPECT_TRUE(phone_.game->Does(command)) << command;
  HearsAfter("tap Safe/Info");
  for (const char* command : {"wait 2", "on", "wait 3"}) phone_.game->Does(command);
  EXPECT_TRUE(phone_.game->Does("tap Grow"));
  GoHome(phone_);
  // The end of the level solved before the kill is played only now that he is out of the forest,
  // although the tablet's further save had come before.
  EXPECT_TRUE(phone_.game->Does("on GVQLevelCompletePopup"));
}

TEST_F(TwoDevicesTest, ASolvedLevelThatGoesOnElsewhereIsWonOnce) {
  Begin("Groveline", R"(player {"level": 60})");
  phone_.game->Do(R"(forest {"forest": 2, "trees": 3, "acorns": 9000, "taught": true})");
  BothAreAlike();
  const auto stars = [](Device& device) { return device.game->Ask("player")["stars"].Int(); };
  const int before = stars(phone_);
  for (int tries = 0; tries < 20 && !phone_.game->Does("solve"); ++tries)
    for (const char* command : {"tap Play", "on", "wait 1"}) phone_.game->Does(command);
  // The save goes out with the level solved but its end not yet played, so the tablet can take up
  // the same level.
  for (const char* command : {"leave", "idle"}) EXPECT_TRUE(phone_.game->Does(command));
  EXPECT_EQ(phone_.game->Ask("player")["level"].Int(), 60) << "its end is still played";
  phone_.game->Do("kill");
  Leave(tablet_);
  Win(tablet_, 61);
  Leave(tablet_);
  const int won = stars(tablet_);
  EXPECT_GT(won, before);
  Open(phone_);
  GoHome(phone_);
  for (Device* const device : {&phone_, &tablet_, &phone_}) Leave(*device);
  // The level's stars are counted on the tablet. If the phone counted them again after its
  // restart, it would have more than the tablet had.
  for (Device* const device : {&phone_, &tablet_}) EXPECT_EQ(stars(*device), won);
}

// What it brings is certain with the spin. The tablet takes the save over meanwhile.
TEST_F(TwoDevicesTest, ARaidThatIsLeftPaysOnce) {
  Begin("Larderlux", kRestaurant);
  BothAreAlike();
  const int before = phone_.game->Coins();
  // He leaves just after the spin, before the raid has been played out.
  for (const char* command : {R"(restaurant {"next": "Raid"})", "tap Spin", "wait 0.6", "leave"})
    EXPECT_TRUE(phone_.game->Does(command));
  phone_.game->Does("idle");
  // The prize is noted as won already, so the other device can pay it out.
  const int won = WonAndNotTaken(*phone_.game);
  EXPECT_GT(won, 0);
  phone_.game->Does("offline on");
  Leave(tablet_);
  TapAway(tablet_);
  EXPECT_EQ(tablet_.game->Coins(), before + won);
  // Offline, the phone knows nothing of that payment, and he plays the raid to its end here too.
  for (int tries = 0; tries < 20 && phone_.game->Coins() == before; ++tries)
    for (const char* command : {"on", "wait 3"}) phone_.game->Does(command);
  EXPECT_EQ(phone_.game->Coins(), before + won);
  for (Device* const device : {&phone_, &tablet_, &phone_, &tablet_}) {
    device->game->Does("offline off");
    Leave(*device);
  }
  // Each device has paid the same raid once. Joined, it has to stay at one payment and not become
  // two.
  for (Device* const device : {&phone_, &tablet_}) EXPECT_EQ(device->game->Coins(), before + won);
}

}  // namespace
