// Two people with one phone, played from outside: what one has ordered is never the other's.

#include "tests/support/PlayedTest.h"

class TwoAccountsTest : public PlayedTest {
 protected:
  void SignIn(const std::string& address) {
    Run({"tap Menu", "until Restore", "wait 1", "tap Restore", "until WGRestoreProgressionPopup",
         "wait 1"});
    if (Does("tap Logout")) Do({"wait 1", "tap Confirm", "idle", "until Init", "wait 1"});
    Do({"tap Init/Email", "wait 1", "tap AddressField", "type " + address, "tap SubmitAddress",
        "idle", "wait 1", "tap CodeField"});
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
  Do({"pay hold", "tap PackItem_1330", "idle", "wait 1"});
  EXPECT_TRUE(Does("errors"));  // the store's answer was lost
  Start();
  SignIn("carl@mail.example");
  Do({"until There", "tap There/Choose", "idle", "wait 3", "idle"});
  EXPECT_EQ(game->Ask("player")["level"].Int(), 1) << "he begins a game of his own";
  const int atFirst = Coins();
  Start();
  Do({"until Play", "idle"});
  EXPECT_EQ(Coins(), atFirst);
  Do({"account ann@mail.example", "wait 3", "idle"});
  EXPECT_EQ(Coins(), ofAnn + 1330);
}
