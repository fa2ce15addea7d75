// Signing in, and the progress of an earlier player. The answers are those of the game server.

#include "app/NotificationCenter.h"
#include "app/due/Receipts.h"
#include "app/player/Prefs.h"
#include "engine/play/Settings.h"
#include "engine/play/WorldServer.h"
#include "net/ServerHandler.h"
#include "social/account/RestoreProgressManager.h"
#include "social/account/WGEmailLoginPopup.h"
#include "social/account/WGPreviousProgressionPopup.h"
#include "social/account/WGRestoreProgressionPopup.h"
#include "tests/words/menus/MenusTest.h"

using Manager = RestoreProgressManager;

// The coins have a fraction so that two things can be told apart: the window shows 76, while the
// manager keeps 75.5.
static constexpr const char* kFound =
    R"({"success":true,"verified":true,"status":"progression","progression":)"
    R"({"last_played":1700000000,"level":50,"coins":75.5,"golden_currency":12}})";

class RestoreProgressTest : public MenusTest {
 protected:
  // The player here is at level 30, below the 50 on offer, so the two sides of the choice differ.
  RestoreProgressTest() { Enter(30); }

  static Manager& Restore() { return *Manager::Instance(); }
  // Hands the answer straight to the manager, so most tests need no server, and then lets the
  // windows settle.
  static void Answer(std::string_view json) {
    Restore().OnServerResponse(Json::Parse(json).value());
    Settle();
  }
  // The view to be seen.
  static std::string View() {
    // The first of these that shows is returned, so their order decides if two are visible. If
    // none is, the name of the window is the answer.
    for (const char* const view :
         {"Init", "EmailPanel", "Logged", "ConfirmLogout", "Found", "Reminder", "Loading"})
      if (Shows(view)) return view;
    return Seen();
  }
  static void Wanted() { Open("WGRestoreProgressionPopup"); }
};

TEST_F(RestoreProgressTest, EveryAnswerLeavesTheLoadingView) {
  struct Case {
    const char* answer;
    const char* view;
  };
  for (const Case& c : {
           Case{R"({"success":true,"status":"email_confirmation"})", "EmailPanel"},
           Case{R"({"success":true,"status":"new_user"})", "Logged"},
           Case{R"({"success":true,"status":"logout"})", "Init"},
           Case{kFound, "Found"},
           Case{R"({"success":true,"status":"odd"})", "WGMessagePopup"},
           Case{R"({"success":true,"status":"imported"})", "WGMessagePopup"},
           Case{R"({"success":false,"error_status":"Timeout"})", "WGMessagePopup"},
           Case{"null", "WGMessagePopup"},
       }) {
    SCOPED_TRACE(c.answer);
    // The case with kFound leaves an offer behind, and the window of the next case would open with
    // that.
    Prefs::DeleteKey(Manager::PREVIOUS_PROGRESSION);
    Wanted();
    // Puts the window into its loading view first; without that, an answer that did nothing could
    // pass. An import without a user ends in a message like a failure.
    Window()->Get<WGRestoreProgressionPopup>()->emailLoginPopup->OnLoginAction(true);
    EXPECT_EQ(View(), "Loading");
    Answer(c.answer);
    EXPECT_EQ(View(), c.view);
    WGWindowManager::Instance()->CloseAllWindows();
    Settle();
  }
}

using AccountMenuTest = MenusTest;

TEST_F(AccountMenuTest, TheMenuLeadsToSigningInAndComesBack) {
  Enter(10);
  Open("WGFeatureMenu");
  EXPECT_EQ(After("Restore"), "WGRestoreProgressionPopup");
  EXPECT_EQ(After("Close"), "WGFeatureMenu");
}

TEST_F(RestoreProgressTest, AWrongCodeCanBeTypedAgain) {
  Wanted();
  Answer(R"({"success":true,"status":"email_confirmation"})");
  // While a code is awaited, a refusal without error_status means the code was wrong, and the
  // panel stays. With one the connection failed, so a message comes, and closing it leads back.
  Answer(R"({"success":false})");
  EXPECT_EQ(View(), "EmailPanel");
  EXPECT_TRUE(Shows("Alert"));
  Answer(R"({"success":false,"error_status":"ConnectFailure"})");
  EXPECT_EQ(Seen(), "WGMessagePopup");
  EXPECT_EQ(After("First"), "WGRestoreProgressionPopup");
}

TEST_F(RestoreProgressTest, TheOfferWaitsForADecision) {
  Wanted();
  Answer(kFound);
  // 1700000000 is November 14, 2023 in UTC, and 75.5 coins are shown as 76.
  EXPECT_EQ(Text("There/Text"), "Last Played: 11/14/2023\nLevel: 50\nCoins: 76\nGolden Apples: 12");
  EXPECT_THAT(Text("Here/Text"), testing::HasSubstr("\nLevel: 30\n"));
  // Written out before the manager is destroyed, as the new one has nothing but the stored offer
  // to go by.
  Settings::FlushNow();
  Scenes::FindFirst<Manager>()->object()->DestroyNow();
  const Ref<Manager> again = SceneObject::Make("Restore")->Add<Manager>();
  ASSERT_TRUE(again->previousProgression);
  EXPECT_EQ(again->previousProgression->coins, Decimal("75.5"));

  again->ConfirmImport(false);
  EXPECT_TRUE(Manager::HasPreviousProgression()) << "the answer may get lost";
  // The offer goes when the server has answered, not when the player chooses, so a lost answer
  // leaves it there to choose again.
  again->OnServerResponse(Json::Parse(R"({"success":true,"status":"new_user"})").value());
  EXPECT_FALSE(Manager::HasPreviousProgression());
}

TEST_F(RestoreProgressTest, WhoHasNotChosenInTimeOrHasClosedTheWindowIsWhereHeWas) {
  for (const bool closes : {true, false}) {
    App::Player()->email = "ann@mail.example";
    Wanted();
    Answer(kFound);
    EXPECT_TRUE(Restore().IsLoggedIn());
    // Both ways of not deciding: closing the window, or letting 15 minutes pass. The casts give
    // both branches the same type.
    closes ? void(After("Close")) : void(Do("clock +15m"));
    EXPECT_FALSE(Manager::HasPreviousProgression()) << closes;
    // The address was set before the offer, so the restart must not bring the sign-in back along
    // with it.
    Restart();
    Wait(2);
    EXPECT_FALSE(Restore().IsLoggedIn()) << closes;
    EXPECT_EQ(Seen(), "") << closes;
  }
}

TEST_F(RestoreProgressTest, AGameThatHeLeftIsNotCalledHisAccount) {
  Wanted();
  Answer(kFound);
  EXPECT_EQ(Text("There/Title"), "YOUR ACCOUNT");
  // The same level, but marked as left: the title and the button change with that mark alone.
  Answer(R"({"success":true,"status":"progression","progression":{"level":50,"left":true}})");
  EXPECT_EQ(Text("There/Title"), "AN EARLIER GAME");
  EXPECT_EQ(Text("There/Choose/Label"), "GO BACK TO IT");
}

TEST_F(RestoreProgressTest, WhatHeHasBoughtIsSaidToComeAlongOnlyWhenItDoes) {
  Wanted();
  Answer(kFound);
  EXPECT_FALSE(Shows("Bought"));
  // A receipt on this device is what makes the line about purchases appear.
  Receipts::Add("token", Json().Set("id", "coins"));
  Answer(kFound);
  EXPECT_TRUE(Shows("Bought"));
  // A copy of the offer, changed and given to the window directly. The receipt is still there, so
  // signedIn alone takes the line away.
  Manager::Progression left = *Restore().previousProgression;
  left.signedIn = true;
  Window()->Get<WGRestoreProgressionPopup>()->progressionPopup->LoadProgression(left);
  EXPECT_FALSE(Shows("Bought")) << "it stays with his account";
}

TEST_F(RestoreProgressTest, NobodyIsAskedForEverWhenTheServerForgotHim) {
  StartServer();
  Enter(30);
  ServerHandler::Instance()->RequestDataFlush();
  // The player needs an id from the server before he can ask it anything.
  ASSERT_TRUE(Until([] { return !Trim(App::Player()->id).empty(); }));
  for (const bool import : {false, true}) {
    Answer(kFound);
    // The offer came from the test, so the server knows nothing of it. Whichever way he chooses,
    // the offer must end, or he would be asked at each start.
    Restore().ConfirmImport(import);
    EXPECT_TRUE(Until([] { return !Manager::HasPreviousProgression(); })) << import;
    EXPECT_FALSE(App::Player()->properties->verifiedEmail) << "he can sign in again";
  }
}

TEST_F(RestoreProgressTest, ServerHearsAtOnceWhoIsSignedIn) {
  StartServer();
  Enter(30);
  ServerHandler::Instance()->RequestDataFlush();
  ASSERT_TRUE(Until([] { return !Trim(App::Player()->id).empty(); }));
  // Asks the server and not the game, since the point is what has arrived there.
  const auto signedIn = [] {
    return WorldServer::Ask("GET", "/local/users/" + App::Player()->id).body["verified_email"];
  };
  App::Player()->email = "ann@mail.example";
  Answer(kFound);
  Answer(R"({"success":true,"status":"new_user"})");
  EXPECT_TRUE(Until([&] { return signedIn().Bool(); }));
}

TEST_F(RestoreProgressTest, OfWhomTheServerHasNoSaveBeginsWithHisRecord) {
  // Values of the player on the screen that must not mix with the imported record, which has no
  // stars.
  App::Player()->SetCredits(900);
  App::Player()->SetStars(62);
  Answer(kFound);
  Answer(
      R"({"success":true,"status":"imported","old_support_id":"AB-12",)"
      R"("user":{"level":12,"credits":"75","email":"ann@mail.example","verified_email":"True"}})");
  // The record takes effect with the next start, so the comparisons below come after Restart.
  EXPECT_TRUE(Settings::awaitNewStart()) << "what is on the screen was the other player's";
  Restart();
  const Player& player = *App::Player();
  EXPECT_EQ(player.level(), 12) << "also when that is less";
  EXPECT_EQ(player.credits(), 75);
  EXPECT_EQ(player.stars(), 0) << "nothing is left of the other one";
  EXPECT_EQ(player.properties->oldSupportId, "AB-12");
  EXPECT_TRUE(Restore().IsLoggedIn());
  EXPECT_FALSE(Manager::HasPreviousProgression());
}

TEST_F(RestoreProgressTest, OfWhomTheServerHasNoSaveIsSignedInWithAnAppleAccount) {
  Do("signin apple on");
  // No address in this record: the apple_user_id alone is enough to be signed in.
  Answer(R"({"success":true,"status":"imported","user":{"id":"new","level":2,)"
         R"("apple_user_id":"ann"}})");
  Restart();
  EXPECT_TRUE(Restore().IsLoggedIn());
}

TEST_F(RestoreProgressTest, AnImportThatCannotBeRightChangesNothing) {
  App::Player()->SetCredits(900);
  Answer(kFound);
  // One without a level, one with a level below zero, and one whose awards are a number. Each has
  // good credits, which must not be taken over on their own.
  for (const char* user : {R"({"credits":"75"})", R"({"level":-5,"credits":"75"})",
                           R"({"level":12,"credits":"75","awards":7})"}) {
    Answer(Concat(R"({"success":true,"status":"imported","user":)", user, "}"));
    EXPECT_EQ(App::Player()->level(), 30) << user;
    EXPECT_EQ(App::Player()->credits(), 900) << user;
    EXPECT_FALSE(App::Player()->properties->imported) << user;
    EXPECT_TRUE(Manager::HasPreviousProgression()) << "it can be tried again";
  }
}

TEST_F(RestoreProgressTest, WhoseAccountLeadsElsewhereIsTold) {
  App::Player()->email = "ann@mail.example";
  // Imitates the server's answer by its notification. An empty account becomes an empty object,
  // which says that nobody is signed in.
  const auto hear = [](std::string_view account) {
    const Json told = account.empty() ? Json::EmptyObject()
                                      : Json().Set("email", account).Set("verified_email", "True");
    NotificationCenter::DefaultCenter()->PostNotification(
        nullptr, ServerHandler::ONSERVERRESPONDED,
        Json().Set("response", Json().Set("signed_in_as", told)));
  };
  Answer(kFound);
  // While an offer is open, "nobody" does not sign him out. After the choice the same answer does.
  hear("");
  EXPECT_TRUE(Restore().IsLoggedIn()) << "he has yet to choose";
  Answer(R"({"success":true,"status":"new_user"})");
  hear("anna@mail.example");
  EXPECT_EQ(App::Player()->email, "anna@mail.example") << "as he signed in elsewhere";
  hear("");
  EXPECT_FALSE(Restore().IsLoggedIn());
  Wanted();
  EXPECT_EQ(View(), "Reminder");
  EXPECT_THAT(Text("Reminder/Text"), testing::HasSubstr("You are signed out"));
  // Signing in again clears the note that he was signed out.
  Answer(R"({"success":true,"verified":true,"status":"new_user"})");
  EXPECT_FALSE(Manager::IsSignedOut());
}

TEST_F(RestoreProgressTest, RemindsOnce) {
  // Level 84 is one too low and 85 is enough. Showing the reminder uses it up, though the level
  // still fits.
  Game().SetPlayerLevel(84);
  EXPECT_FALSE(Restore().ShouldShowReminder());
  Game().SetPlayerLevel(85);
  ASSERT_TRUE(Restore().ShouldShowReminder());
  Restore().ShowSignInReminder();
  Settle();
  EXPECT_EQ(View(), "Reminder");
  EXPECT_FALSE(Restore().ShouldShowReminder());
}

TEST_F(RestoreProgressTest, KnowsAddresses) {
  for (const char* good : {"a@b.c", "First.Last+tag@mail.ex-ample.com", "o'neil`{x}@1.2"})
    EXPECT_TRUE(WGEmailLoginPopup::isValidEmail(good)) << good;
  for (const char* bad :
       {"", "a", "@b.de", "a@b", "a@b.", "a@.de", "a@b..de", "a b@c.de", "a@b@c.de",
        "a@b.de,c@d.de", "a@-b.de", "a@b-.de", "a..b@c.de", ".a@b.de", "a@"})
    EXPECT_FALSE(WGEmailLoginPopup::isValidEmail(bad)) << bad;
  // A very long name must be turned down too, and without the check failing on its length.
  EXPECT_FALSE(WGEmailLoginPopup::isValidEmail(std::string(100'000, 'a') + "@b.de"));
  // Exactly five digits, and a leading zero is allowed; four, six or a letter among them are not.
  EXPECT_TRUE(WGEmailLoginPopup::isNumber("01234"));
  for (const char* bad : {"1234", "123456", "12a45"})
    EXPECT_FALSE(WGEmailLoginPopup::isNumber(bad)) << bad;
}
