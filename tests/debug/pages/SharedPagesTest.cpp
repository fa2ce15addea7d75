/*
 * Exercises the debug pages that are not tied to one game: clock, notifications, awards, ads,
 * store, languages, reports and resets. Each test starts on a test device, opens one page by name
 * and presses its rows. The effect is then read from preferences, the server, the HUD or the app's
 * own objects. Tests whose rows call the server start it before the game.
 */
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "debug/pages/DebugOPtions_Languages.h"
#include "debug/panel/DebugPanel.h"
#include "engine/ui/graphics/Label.h"
#include "net/ServerHandler.h"
#include "platform/NotificationTray.h"
#include "tests/debug/panel/DebugTest.h"
#include "ui/windows/KVQHUDWindow.h"

using testing::HasSubstr;
using SharedPagesTest = DebugTest;

TEST_F(SharedPagesTest, TheClockStepsAreStoredAndTheResetRemovesThem) {
  StartOnTestDevice();
  Open("DebugOptions_DateTime");
  for (const char* row : {"AddSeconds1h", "AddSeconds1h", "Sub1", "AddSeconds15"}) Use(row);
  // The steps add up in seconds: two hours make 7200, a day back takes 86400, and 15 are added.
  EXPECT_EQ(Prefs::GetInt("DebugTimeDateCheat"), 7200 - 86400 + 15);
  Use("ResetDate");
  // The reset removes the key instead of storing a zero.
  EXPECT_FALSE(Prefs::HasKey("DebugTimeDateCheat"));
  Use("TimeScale025");
  EXPECT_EQ(Time::scale(), 0.25f);
}

TEST_F(SharedPagesTest, NotificationsComeFromDeviceAndServerButNotWithoutTheAccessValue) {
  StartServer();
  StartOnTestDevice();
  Do("idle");
  Open("DebugOptions_General");
  // Other notifications may be scheduled already, so only the growth of the list is checked.
  const size_t before = NotificationTray::Schedule().size();
  Use("SendAllLocalNotifications");
  EXPECT_GT(NotificationTray::Schedule().size(), before);

  Use("SendRemoteNotification");
  Do("idle");
  EXPECT_FALSE(Logged("hack for remote notifications failed"));
  EXPECT_THAT(server().Ask("GET", "/local/users").body, HasSubstr("Test notification"));

  // The file is replaced while the game runs, so the next press must work with the wrong value and
  // be turned away.
  WriteResource("debug/panel/settings.json", R"({"accessValue": "wrong"})");
  Use("SendRemoteNotification");
  Do("idle");
  EXPECT_TRUE(Logged("hack for remote notifications failed"));
  Logged("403");
}

TEST_F(SharedPagesTest, AFakeAwardWaitsLikeOneOfTheServer) {
  StartOnTestDevice();
  Open("DebugOptions_General");
  Use("HackPetsFoodAward");
  const auto& awards = ServerHandler::Instance()->Awards();
  ASSERT_EQ(awards.size(), 1u);
  // Kind and amount are joined to check both at once: "pets_food" and 20.
  EXPECT_EQ(awards[0].kind + ToText(awards[0].amount), "pets_food20");
}

TEST_F(SharedPagesTest, CooldownsOfAdsAreShortenedButNeverStarted) {
  StartOnTestDevice();
  Open("DebugOptions_Ads");
  // With no cooldown running there is nothing to shorten, and both rows refuse.
  EXPECT_FALSE(Does("debug press ResetNoAdsCooldown"));
  EXPECT_FALSE(Does("debug press ResetNoAdsVideo"));
  EXPECT_EQ(Get("NoAdsCooldown"), "00:00");
  Use("HideAds");
  // The cooldown keeps counting down, so only the beginning of the text is compared.
  EXPECT_THAT(Get("NoAdsCooldown"), testing::StartsWith("479:59"));
  Use("ResetNoAdsCooldown");
  Use("ResetNoAdsVideo");
  EXPECT_THAT(Get("NoAdsCooldown"), testing::StartsWith("09:5"));
  Use("AdsOrganic");
  EXPECT_EQ(Get("AdSegment"), "highval") << "he has paid";
  Use("AddMinusFourHackedVideos");
  EXPECT_THAT(Get("GetHackedVideos"), testing::StartsWith("-4/"));
}

TEST_F(SharedPagesTest, ThePriceWithoutAdsGoesRoundOnlyAmongItsFour) {
  StartOnTestDevice();
  Open("DebugOptions_Store");
  // A reference to the live setting: writing it sets the starting price, and reading it after the
  // press shows the result.
  float& price = App::getGameEcon()->NoAdsPackagePriceToUse;
  // The circle is 2.99, 9.99, 5.99, 7.99 and back to 2.99. A price outside it, such as 4.99, is
  // left alone.
  for (const auto& [from, to] :
       {std::pair(2.99f, 9.99f), {9.99f, 5.99f}, {5.99f, 7.99f}, {7.99f, 2.99f}, {4.99f, 4.99f}}) {
    price = from;
    Use("ToggleNoAdsPackage");
    EXPECT_EQ(price, to);
  }
}

TEST_F(SharedPagesTest, ALanguageWithTextsIsLoadedAndOneWithoutChangesNothing) {
  using Page = DebugOPtions_Languages;
  StartOnTestDevice();
  Open("DebugOPtions_Languages");
  Use("de");
  // Chinese as zhTW is refused, and the German chosen before must stay, both on the page and in
  // the preferences.
  EXPECT_FALSE(Does("debug press zhTW"));
  EXPECT_EQ(Get("Language"), "Deutsch");
  EXPECT_EQ(Prefs::GetString("Language"), "de");
  EXPECT_EQ(Do("debug press Back"), "DebugOptions_General");
  // Letter case does not matter in the lookup, and an unknown code gives no value rather than a
  // default language.
  EXPECT_EQ(Page::LanguageStringToEnum("zh_cn"), Page::Languages::zh_CN);
  EXPECT_EQ(Page::LanguageStringToEnum("xx"), std::nullopt);
}

TEST_F(SharedPagesTest, ReportsGoToTheHudAndAllButOneHideThePanel) {
  StartOnTestDevice();
  App::Player()->SetLevel(12);
  Open("DebugOptions_UIs");
  for (const Json& row : Lines("debug rows")) {
    const std::string member = row["row"].Text();
    if (member == "Back" || member == "ClearQueuedWindowOps") continue;
    // The press before may have hidden the panel, so the page is opened afresh for each row. Back
    // is skipped above because it would leave the page.
    Open("DebugOptions_UIs");
    Use(member);
    // Comparing the two truth values checks both directions: this one row keeps the panel, the
    // others hide it.
    EXPECT_EQ(DebugPanel::IsVisible(), member == "PlayerAddedNonCoinsTraceHUD") << member;
  }
  Use("PlayerAllInfoTraceHUD");
  EXPECT_THAT(Text("HUD/Panel/View"), HasSubstr("level_: 12"));
  const SceneObject* const text = KVQHUDWindow::Instance()->nfo->object();
  const float top = text->worldPosition().y;
  Do("drag HUD/Panel/View HUD/Panel/Title");
  // Dragging upwards must move the text by more than 100 units, which shows that it really
  // scrolls.
  EXPECT_GT(text->worldPosition().y, top + 100) << "a long report scrolls";
  Do("size 1000 500");
  Frame();
  // The aspect ratio is width by height: 1000 / 500 = 2.000.
  EXPECT_EQ(Report("ScreenInfo"), "1000x500 <color=#999999>AR: 2.000</color>");
}

TEST_F(SharedPagesTest, TheResetOfInvitesNamesThePlayer) {
  StartServer();
  StartOnTestDevice();
  Do("idle");
  Open("DebugOptions_Resets");
  Use("ResetInvites");
  Do("idle");
  EXPECT_THAT(server().Requests(),
              testing::Contains(HasSubstr("/api/word/resets/" + App::Player()->id + "/recruits")));
}
