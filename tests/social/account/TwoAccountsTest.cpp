// Two people with one phone, played from outside: each has a game of his own, and what he has paid
// for.

#include "tests/support/PlayedTest.h"

#include <filesystem>

// Where other features are there, too, they may give some coins by themselves.
constexpr int kGifts = 100;

// The inherited game is the phone under test; a Phone stands beside it on the same server with a
// data folder of its own. SignOut and SignIn go through the menus tap by tap, while the "account"
// command signs in without them.
class TwoAccountsTest : public PlayedTest {
 protected:
  // Another device, on which that one plays by himself.
  struct Phone {
    // The player argument is any command, run before the sign-in: a "player" line gives this phone
    // a game of its own first, while "wait 1" leaves it as it started.
    Phone(const LocalServer& server, const std::string& player, const std::string& address)
        : game(data.path(), "--server " + server.Url()) {
      for (const std::string& command :
           {std::string("until Play"), std::string("idle"), player, "account " + address})
        EXPECT_TRUE(game.Does(command)) << command;
      Leave(game);
    }
    int Coins() {
      Leave(game);
      return game.Coins();
    }
    // Has to stay above game: members are built in this order and destroyed in reverse, so the
    // folder exists before the game gets its path and outlives it.
    const TestFolder data;
    PlayedGame game;
  };
  static void Leave(PlayedGame& game) {
    // What Does returns is dropped here, so a step that fails does not fail the test.
    for (const char* command : {"idle", "leave", "wait 1.2", "idle"}) game.Does(command);
  }
  void SignOut() {
    Run({"tap Menu", "until Restore", "wait 1", "tap Restore", "until Logout", "wait 1",
         "tap Logout", "wait 1", "tap Confirm", "idle", "until SignIn", "wait 1"});
  }
  void SignIn(const std::string& address) {
    Run({"tap Menu", "until Restore", "wait 1", "tap Restore", "until WGRestoreProgressionPopup",
         "wait 1"});
    // With somebody still signed in, logging out brings up SignIn, which the next line then taps.
    // Does only reports whether a tap worked, so either button may be missing.
    if (Does("tap Logout")) Do({"wait 1", "tap Confirm", "idle", "until SignIn", "wait 1"});
    if (Does("tap SignIn")) Do({"wait 1"});
    Do({"tap Init/Email", "wait 1", "tap AddressField", "type " + address, "tap SubmitAddress",
        "idle", "wait 1", "tap CodeField"});
    // The last mail is taken, so this has to follow SubmitAddress; asked earlier, it could give
    // the code of a sign-in before.
    const Json mails = Json::Parse(server().Ask("GET", "/local/mails").body).value();
    Do({"type " + mails[mails.size() - 1]["code"].Text(), "tap SubmitCode", "idle", "wait 1"});
  }
};

TEST_F(TwoAccountsTest, WhatOneHasOrderedWaitsUntilHeIsBack) {
  Start();
  Run({"until Play", R"(player {"level": 20})", "idle"});
  SignIn("ann@mail.example");
  Do({"until Logged", "tap Continue", "wait 1"});
  Run({"tap Coins/Store", "until CloseStore", "wait 1"});
  const int ofAnn = Coins();
  Do({"pay pending", "tap PackItem_1330", "idle", "wait 1"});
  Start();
  SignIn("carl@mail.example");
  Do({"until Logged"});
  // Ann's order is settled while Carl is signed in: his coins stay at ofAnn, and the 1330 wait
  // until her account is back.
  Do({"pay settle", "idle", "wait 2"});
  EXPECT_EQ(Coins(), ofAnn) << "he goes on with a copy";
  Start();
  Do({"until Play", "idle"});
  EXPECT_EQ(Coins(), ofAnn);
  Do({"account ann@mail.example", "wait 3", "idle"});
  EXPECT_EQ(Coins(), ofAnn + 1330);
}

TEST_F(TwoAccountsTest, WhoBuysAPhoneThatWasSignedOutHasPartedFromItsOwner) {
  Start();
  Run({"until Play", R"(player {"level": 20, "credits": 5000})", "idle"});
  Do({"account ann@mail.example"});
  Phone hers(server(), "wait 1", "ann@mail.example");
  SignOut();
  hers.game.Does(R"(player {"credits": 7777})");
  for (const bool isInstalledAnew : {false, true}) {
    EXPECT_NEAR(hers.Coins(), 7777, kGifts);
    // The game has to end before its folder is removed. In the second round nothing is left in
    // that folder, and the 5000 must come back all the same.
    game.reset();
    if (isInstalledAnew) std::filesystem::remove_all(data / "Lexomire");
    Start();
    Do({"until Play"});
    Leave(*game);
    EXPECT_NEAR(Coins(), 5000, kGifts) << "what the phone showed";
  }
  Do({R"(player {"credits": 10})"});
  Leave(*game);
  EXPECT_NEAR(hers.Coins(), 7777, kGifts);
}

TEST_F(TwoAccountsTest, WhoIsBackIsAskedOnlyWhereHeHasDoneSomethingSince) {
  Start();
  Run({"until Play", R"(player {"level": 20})", "idle", "account ann@mail.example"});
  SignIn("ann@mail.example");
  EXPECT_FALSE(Does("tap There/Choose")) << "he has only signed out";
  Do({"until Play", "idle"});
  SignOut();
  // Buying while signed out gives this phone something that the account lacks, so now the choice
  // has to appear.
  Do({"tap WGRestoreProgressionPopup/Card/Close", "wait 1", "tap Coins/Store", "until CloseStore",
      "wait 1", "pay buy", "tap PackItem_1330", "idle", "wait 3", "on CloseStore", "tap CloseStore",
      "wait 1"});
  SignIn("ann@mail.example");
  Do({"until There"});
}

TEST_F(TwoAccountsTest, ASisterFindsHerGameAgainAfterHerBrotherHasSignedInThere) {
  Phone his(server(), R"(player {"level": 60, "credits": 9000})", "carl@mail.example");
  Start();
  Run({"until Play", R"(player {"level": 20, "credits": 3000})", "idle", "tap Coins/Store",
       "until CloseStore", "wait 1"});
  Do({"pay buy", "tap PackItem_1330", "idle", "wait 3", "on CloseStore", "tap CloseStore",
      "account carl@mail.example", "wait 3", "idle"});
  // Only the purchase moves over to his 9000; her own 3000 do not.
  EXPECT_NEAR(Coins(), 9000 + 1330, kGifts) << "it comes along";
  SignIn("ann@mail.example");
  Do({"until There"});
  // 3000 + 1330 is written as 4,330; stopping at "4,3" leaves room for gifts of up to 69 coins.
  EXPECT_THAT(game->Text("There/Text"), testing::HasSubstr("Level: 20\nCoins: 4,3"));
  Do({"tap There/Choose", "idle", "wait 3", "idle"});
  EXPECT_NEAR(Coins(), 3000 + 1330, kGifts);
  EXPECT_NEAR(his.Coins(), 9000 + 1330, kGifts);
}
