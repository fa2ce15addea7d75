// Coins for an address, and both ways to sign in, with the local server.

#include "app/econ/CurrencyController.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "engine/play/Settings.h"
#include "social/account/RestoreProgressManager.h"
#include "social/account/SignInWithApplePlugin.h"
#include "social/account/WGEmailCollectManager.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedTest.h"
#include "ui/windows/Doors.h"

class SigningInTest : public GameTest {
 protected:
  // Typing goes to the field tapped last and adds to what is there, so an address can be entered
  // in two parts.
  void Type(std::string_view field, std::string_view text) {
    Tap(field);
    Do(Concat("type ", text));
  }
  bool Comes(std::string_view name) {
    return Until([name] { return Sees(name); });
  }
  static LoginMethod Method() { return RestoreProgressManager::Instance()->loginMethod; }
};

TEST_F(SigningInTest, AnAddressIsAskedForEveryTwoWeeksWhileOnline) {
  StartServer();
  App::Player()->SetLevel(51);
  // A blank counts as no address. The player is one level above 50, where asking does not begin
  // yet.
  App::Player()->email = " ";
  Start();
  // Closing the window starts the two weeks, and the restart shows that the date is kept: not due
  // after 13 days, due after 14.
  Tap("WGEmailCollectPopup/Card/Close");
  Wait(1);
  Restart();
  Wait(2);
  const auto due = [] { return WGEmailCollectManager::Instance()->CheckAvailable(); };
  Do("clock +13d");
  EXPECT_FALSE(due());
  Do("clock +1d");
  EXPECT_TRUE(due());
  App::Player()->SetLevel(50);
  EXPECT_FALSE(due());
  App::Player()->SetLevel(51);
  App::Player()->email = "a@b.c";
  EXPECT_FALSE(due());
  App::Player()->email = "";
  EXPECT_TRUE(due());
  { const Ledger::Once onAnotherDevice(WGEmailCollectManager::kPrize); }
  // With the prize in the ledger there is nothing left to offer, even though the address is empty.
  EXPECT_FALSE(due());
}

TEST_F(SigningInTest, ByAnAddressAndItsCode) {
  StartServer();
  Start();
  Doors::Open("WGRestoreProgressionPopup");
  Tap("Init/Email");
  EXPECT_FALSE(Sees("Apple"));
  Type("AddressField", "ann@mail");
  Frame();
  EXPECT_FALSE(Sees("Invalid")) << "not while he is typing";
  Do("key Return");
  EXPECT_TRUE(Comes("Invalid"));
  Type("AddressField", ".example");
  Tap("SubmitAddress");

  // Delays the next answer by 0.3 seconds, so the alert has to be waited for.
  server().Next(R"({"wait": 0.3})");
  Tap("Resend");
  ASSERT_TRUE(Comes("Alert"));
  EXPECT_EQ(Text("Alert"), "Code Sent! Check your Inbox!");
  EXPECT_FALSE(Sees("Sending"));
  // The code is known from the server's own list of mails, where the test reads it as a player
  // would read his inbox.
  const Json mail = JsonOf(server().Ask("GET", "/local/mails").body)[size_t{0}];
  EXPECT_EQ(mail["to"].Text(), "ann@mail.example");
  Type("CodeField", mail["code"].Text());
  Tap("SubmitCode");
  ASSERT_TRUE(Comes("Logged"));
  EXPECT_EQ(Method(), LoginMethod::EMAIL);
}

TEST_F(SigningInTest, AndroidHasNoAppleAccount) {
  Start();
  // Asking whether somebody is signed in must not create the plugin, so this comes before
  // Instance() is called.
  EXPECT_FALSE(SignInWithApplePlugin::IsLoggedIn() || SignInWithApplePlugin::InstanceExists());
  // Fails if the plugin reports anything, success or not: without Apple accounts LogIn has to stay
  // silent.
  SignInWithApplePlugin::OnSignInComplete().Add(root_, [](bool) { ADD_FAILURE(); });
  SignInWithApplePlugin::Instance()->LogIn();
  Wait(1);
  EXPECT_FALSE(Sees("AccountSheet"));
}

TEST_F(SigningInTest, WithAnAppleAccountWhereThereIsOne) {
  StartServer();
  // Before Start, so the game finds Apple accounts there when it begins.
  Do("signin apple on");
  Start();
  Doors::Open("WGRestoreProgressionPopup");
  Tap("Apple");
  // Cancelling must leave the button usable, so it is tapped again.
  Tap("Sheet/Cancel");
  Tap("Apple");
  Tap("Sheet/Confirm");
  ASSERT_TRUE(Comes("Logged"));
  Restart();
  Wait(1);
  EXPECT_EQ(Method(), LoginMethod::APPLE);

  // A name unlike the default, so that its return to "Player" shows the sign-out has cleared the
  // player.
  App::Player()->properties->profile_name = "Robin";
  RestoreProgressManager::Instance()->LogoutRequest();
  // The sign-out asks for a new start once it is through. Restarting earlier would not test what
  // it leaves behind.
  EXPECT_TRUE(Until([] { return ::Settings::awaitNewStart(); }));
  Restart();
  EXPECT_EQ(Method(), LoginMethod::NONE);
  EXPECT_EQ(App::Player()->properties->profile_name, "Player");
  EXPECT_EQ(App::Player()->properties->appleUserId, "");
}

TEST_F(SigningInTest, WithAnAppleAccountOnceTheServerHasAnswered) {
  StartServer();
  Do("signin apple on");
  Start();
  Doors::Open("WGRestoreProgressionPopup");
  // The answer of the import gets lost, which the game logs as 502. The account must not be noted
  // as the player's before the server has confirmed it.
  server().Next(R"({"path": "/api/imports", "lost": true})");
  Tap("Apple");
  Tap("Sheet/Confirm");
  ASSERT_TRUE(Comes("WGMessagePopup"));
  EXPECT_TRUE(Logged("502"));
  EXPECT_EQ(App::Player()->properties->appleUserId, "");
  Restart();
  // Nobody taps here: the sign-in that was cut off is completed after the restart.
  EXPECT_TRUE(Until([] { return Method() == LoginMethod::APPLE; }));
}

TEST_F(SigningInTest, WithOneAccountAtATime) {
  StartServer();
  Do("signin apple on");
  Start();
  Do("account ann@mail.example");
  ASSERT_EQ(Method(), LoginMethod::EMAIL);
  RestoreProgressManager::Instance()->OnAppleLogin("ann");
  // Lets whatever the Apple login might have begun run out before looking; the address must still
  // be the account.
  Do("idle");
  EXPECT_EQ(Method(), LoginMethod::EMAIL);
}

TEST_F(SigningInTest, TheCodeReachesWhoSitsAtTheWindow) {
  StartServer();
  Start();
  RestoreProgressManager::Instance()->OnEmailLogin("Ann@mail.example");
  ASSERT_TRUE(Comes("OutsideNotice"));
  EXPECT_EQ(Text("Detail"),
            JsonOf(server().Ask("GET", "/local/mails").body)[size_t{0}]["code"].Text());
  // The notice goes once a code is handed in, and this one need not be the code from the mail.
  RestoreProgressManager::Instance()->ConfirmVerificationCode("12345");
  Wait(0.1);
  EXPECT_FALSE(Sees("OutsideNotice")) << "he has typed it";
}

TEST_F(SigningInTest, AtAStartNothingIsNewForTheServer) {
  StartServer();
  Start();
  const auto savesOfAStart = [this] {
    // Waits until nothing is under way before counting, or a save still on its way would be
    // counted for the wrong start.
    const auto sent = [this] {
      Do("idle");
      return std::ranges::count(server().Requests(), "PUT /api/users/" + App::Player()->id);
    };
    const auto before = sent();
    Restart();
    Wait(5);
    return sent() - before;
  };
  // The saves of a start without an account are the measure, so the test needs no fixed number.
  const auto usual = savesOfAStart();
  Do("account ann@mail.example");
  EXPECT_EQ(savesOfAStart(), usual);
}

using PlayedEmailTest = PlayedTest;

TEST_F(PlayedEmailTest, TheCoinsForAnAddressOutliveAKillAndComeOnce) {
  // Another window that is there first is sent away. He is asked for one thing a day.
  const auto reach = [&](const std::string& name) {
    // Goes on for up to 60 rounds. When the window is not there and nothing can be sent away
    // either, the player leaves for a day, so that the next thing may come.
    for (int seconds = 0; seconds < 60 && !Sees(name); ++seconds)
      if (Does("wait 1") && !Sees(name) && !Does("on")) Does("leave +1d");
    Do({"until " + name, "wait 1"});
  };
  // Of the daily bonus a new pet may come, which is what he hears of that day.
  server().Ask("POST", "/local/knobs", R"({"word_gameplay": {"db_ftux": {"lvl": 1000000}}})");
  Start();
  Do({"until Play", R"(player {"level": 51})", "wait 2", "leave"});
  reach("WGEmailCollectPopup");
  Do({"tap AddressField", "type ann@mail.example", "tap Submit", "idle"});
  EXPECT_THAT(server().Ask("GET", "/local/users").body, testing::HasSubstr("ann@mail.example"));

  // Starts again with the coins not yet collected; the offer has to come back by itself.
  Start();
  Do({"until First", "wait 1"});
  // Prizes of events that ended meanwhile come first.
  while (!Sees("\"•THANK YOU!•\"")) Do({"tap First", "until First", "wait 1"});
  // Counted after the other prizes are through, or their coins would be added to the 150.
  const int before = Coins();
  Do({"tap First"});
  // The window may have gone after the first tap, so this one is allowed to fail. It must not pay
  // a second time.
  Does("tap First");
  Do({"gone First"});
  EXPECT_EQ(Coins(), before + 150);
}
