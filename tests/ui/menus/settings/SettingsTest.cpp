/*
 * Tests both settings popups, the small one from the menu and the large one: the way back from
 * each detour, the switches, the login bonus, the pause screen and the end of the ads. Login is
 * played by a flag which the hooks read and `LogIn` changes before it posts the notification.
 * Purchases and restored ones are likewise set off by hand, through a hook and a notification,
 * with no store behind them.
 */
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "net/PanelryNetworkedButton.h"
#include "net/ServerHandler.h"
#include "tests/ui/popups/PopupTest.h"
#include "ui/audio/WGAudioController.h"
#include "ui/menus/WGMenuPopup.h"
#include "ui/menus/settings/ConnectBonus.h"
#include "ui/menus/settings/SettingsHooks.h"
#include "ui/menus/settings/WGLanguageSelectPopup.h"
#include "ui/menus/settings/WGSettingsMiniPopup.h"
#include "ui/menus/settings/WGSettingsPopup.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"

namespace {

// Stands for the state of the login service; both hooks read it when they are asked, so a change
// holds at once.
bool loggedIn = false;

class SettingsTest : public PopupTest {
 protected:
  SettingsTest() {
    SettingsHooks& hooks = SettingsHooks::Get();
    loggedIn = false;
    hooks.canLogIn.answer = [] { return !loggedIn; };
    hooks.loggedIn.answer = [] { return loggedIn; };
    SceneObject::Make("Audio", root_)->Add<WGAudioController>();
    // Leaves notifications switched on, which the test of the switches takes as its start.
    LocalNotificationsPlugin::Initialize("Rubcard", true);
  }
  ~SettingsTest() override {
    SettingsHooks& hooks = SettingsHooks::Get();
    // The hooks outlive the fixture, so the answers are taken back for tests that set none.
    hooks.canLogIn.answer = hooks.loggedIn.answer = nullptr;
  }

  // An empty id logs out. The flag and the id must both be set before the notification goes out,
  // as its listeners look at them.
  static void LogIn(const std::string& id) {
    loggedIn = !id.empty();
    App::Player()->properties->online_fb_id = id;
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, ConnectBonus::kLoginChanged);
  }
};

TEST_F(SettingsTest, EveryDetourComesBack) {
  Open<WGMenuPopup>();
  TapOn("Settings");
  ASSERT_TRUE(Shown<WGSettingsMiniPopup>());
  TapOn("Language");
  ASSERT_TRUE(Shown<WGLanguageSelectPopup>());
  TapOn("Close");
  ASSERT_TRUE(Shown<WGSettingsMiniPopup>());

  // False says that there is no connection, so the click must end in a message and not in a login.
  Shown<WGSettingsMiniPopup>()->Button_FbConnect->OnConnectionClick(false);
  Settle();
  ASSERT_TRUE(Shown<WGMessagePopup>());
  EXPECT_EQ(TextOf("Title"), "INTERNET REQUIRED");
  Key("Back");
  Settle();
  ASSERT_TRUE(Shown<WGSettingsMiniPopup>());

  TapOn("Close");
  ASSERT_TRUE(Shown<WGMenuPopup>());
  Settle();  // it has just come under the finger
  TapOn("Close");
  EXPECT_FALSE(popups_->HasQueuedWindows());
}

TEST_F(SettingsTest, SwitchesWorkAtOnceAndLater) {
  Open<WGSettingsMiniPopup>();
  // Sound, music and notifications in this order. The expected values go through the same
  // `Concat`, so it does not matter how it writes a bool.
  const auto state = [] {
    return Concat(WGSoundController::IsEnabled(), WGMusicController::IsEnabled(),
                  LocalNotificationsPlugin::notification_status());
  };
  TapOn("Sound");
  EXPECT_EQ(state(), Concat(false, false, true)) << "who wants silence wants no music";
  TapOn("Sound");
  EXPECT_EQ(state(), Concat(true, false, true)) << "but music does not come back by itself";
  TapOn("Notifications");
  EXPECT_EQ(state(), Concat(true, false, false));
  TapOn("Close");

  // A fresh popup has to show what is stored, and drawing its switches must not set them again.
  Open<WGSettingsMiniPopup>();
  const auto shows = [&](const char* name) {
    return popups_->CurrentWindow()->FindBelow(name)->FindBelow("On")->activeInTree();
  };
  EXPECT_TRUE(shows("Sound"));
  EXPECT_FALSE(shows("Music"));
  EXPECT_FALSE(shows("Notifications"));
  EXPECT_EQ(state(), Concat(true, false, false));
}

TEST_F(SettingsTest, TheServerHearsOfNotificationsOnlyWhenTheyChanged) {
  Do("offline off");
  const LocalServer silent(LocalServer::kBlank);
  // The answer is held back, so that a request which was sent is still under way when it is looked
  // for.
  silent.Next(R"({"wait": 1000})");
  App::Configuration()->appConfig->ProductionServerURL = silent.Url();
  // Two taps bring the switch back to where it was, so nothing is to be sent; one tap leaves it
  // changed.
  for (const int taps : {2, 1}) {
    Open<WGSettingsMiniPopup>();
    for (int i = 0; i < taps; ++i) TapOn("Notifications");
    // The change is reported when the popup is switched off, not at each tap. The check follows at
    // once, before anything settles.
    Shown<WGSettingsMiniPopup>()->object()->SetActive(false);
    EXPECT_EQ(ServerHandler::Instance()->InRequesting(), taps == 1);
    Settle();
  }
}

TEST_F(SettingsTest, OnlyTheFirstLoginIsPaidAndOnlyOnce) {
  SceneObject::Make("ConnectBonus", root_)->Add<ConnectBonus>();
  Player& player = *App::Player();
  player.SetCredits(0);
  const Decimal bonus = App::getGameEcon()->fbConnectBonus;
  auto* const settings = Open<WGSettingsPopup>();
  // The small popup is asked for while the large one is open, so `settings` can still be looked at
  // after the login.
  popups_->ShowPanelryMonolith<WGSettingsMiniPopup>();
  EXPECT_TRUE(Sees("Reward"));
  EXPECT_FALSE(Sees("Share"));

  LogIn("");
  EXPECT_EQ(player.credits(), 0);
  // The credits began at 0, so they now equal the bonus exactly. The logout before it paid
  // nothing.
  LogIn("42");
  EXPECT_EQ(player.credits(), bonus);
  EXPECT_FALSE(settings->Button_FbConnect->object()->active());
  LogIn("");
  EXPECT_TRUE(Sees("Connect"));
  EXPECT_FALSE(Sees("Reward"));
  // Another account after a logout earns nothing more: the bonus belongs to the player, not to the
  // account.
  LogIn("43");
  EXPECT_EQ(player.credits(), bonus);
}

TEST_F(SettingsTest, InALevelTheyAreThePauseScreen) {
  for (const bool inGame : {true, false}) {
    PopupGame::scene = inGame ? SceneType::Game : SceneType::Lobby;
    Open<WGSettingsPopup>();
    EXPECT_EQ(TextOf("Title"), inGame ? "PAUSED" : "SETTINGS");
    EXPECT_EQ(Sees("Home"), inGame);
    EXPECT_EQ(Sees("Quit"), !inGame);
    // Whether there is help depends on the doors the game has, so the test asks them and does not
    // fix a value.
    EXPECT_EQ(Sees("Help"), Doors::Offers("Support", Visit::Settings));
    TapOn("Close");
  }
}

TEST_F(SettingsTest, OnlyWhatWasBoughtEndsTheAds) {
  Player& player = *App::Player();
  Open<WGSettingsMiniPopup>();
  // Buying coins must not count as having paid for an end of the ads.
  SettingsHooks::Get().purchaseCompleted("credits_1");
  EXPECT_FALSE(player.RemovedAds());
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnRestoreTransactionsSuccess");
  Settle();
  EXPECT_FALSE(Shown<WGSettingsMiniPopup>());
  EXPECT_TRUE(player.RestoredTransactions());
  EXPECT_FALSE(player.RemovedAds()) << "there was nothing to restore";
  // The restore has closed the popup, so it is opened again for the purchase.
  Open<WGSettingsMiniPopup>();
  SettingsHooks::Get().purchaseCompleted("remove_ads_1");
  EXPECT_TRUE(player.RemovedAds());
}

}  // namespace
