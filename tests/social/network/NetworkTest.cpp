// The social network, with its stand-in and the people of the local server.

#include "app/AppConfigs.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Canvas.h"
#include "platform/NativePlugin.h"
#include "social/links/DeeplinkAction.h"
#include "social/network/FacebookAvatarHelper.h"
#include "social/network/FacebookPlugin.h"
#include "tests/support/GameTest.h"
#include "ui/menus/settings/SettingsHooks.h"

using enum FacebookPlugin::FBTasks;

class NetworkTest : public GameTest {
 protected:
  void Connect() {
    StartServer();
    Start();
    Wait(2);
  }
  void LogIn() {
    SettingsHooks::Get().logIn.Run();
    Tap("Confirm");
    Do("idle");
    Frames(2);
  }
  static PlayerProperties& Me() { return *App::Player()->properties; }
  // Counts over the server's whole list of requests, so it holds the login's upload as well as
  // those of later visits.
  long Uploads() {
    return std::ranges::count_if(
        server().Requests(), [](const std::string& line) { return Contains(line, "credentials"); });
  }
};

TEST_F(NetworkTest, LoggingInBringsNameFriendsAndTheBonusOnce) {
  Connect();
  // A login that is cancelled or fails leaves the task open and pays nothing, so the final balance
  // is exactly 500 above this one, even after a restart.
  const Decimal before = CurrencyController::GetBalance();
  for (const char* outcome : {"signin cancel", "signin fail"}) {
    Do(outcome);
    FacebookPlugin::PerformFirstAvailableTask();
    Frames(3);
    EXPECT_TRUE(FacebookPlugin::TaskAvailable(TASK_LOGIN) && !FacebookPlugin::IsLoggedIn())
        << outcome;
  }
  LogIn();
  EXPECT_TRUE(FacebookPlugin::TaskComplete(TASK_LOGIN) &&
              !FacebookPlugin::TaskAvailable(TASK_LOGIN));
  EXPECT_EQ(Me().profile_name, "Robin F.");
  EXPECT_EQ(Me().offline_fb_id, FacebookPlugin::userFbid());
  EXPECT_EQ(FacebookPlugin::userFriendsIds().value().size(), 12u);
  EXPECT_FALSE(Logged(FacebookPlugin::UserAccessToken()));
  Restart();
  EXPECT_TRUE(Until([] { return FacebookPlugin::userFriendsIds().has_value(); }));
  EXPECT_EQ(CurrencyController::GetBalance(), before + 500);
}

TEST_F(NetworkTest, PoorAnswersKeepWhatIsKnown) {
  Connect();
  LogIn();
  // None of the answers below carries an id, so this one must outlive them.
  Me().offline_fb_id = "older";
  // With a last name alone, the profile name is its first letter and a full stop. É takes two
  // bytes in UTF-8, so cutting off one byte would break it. The answers after it name nobody and
  // leave the name as it is.
  FacebookPlugin::OnBasicInfo(
      "", R"({"last_name":"Éluard","picture":{"data":{"is_silhouette":true}}})");
  FacebookPlugin::OnBasicInfo("", R"({"picture":{"data":{"is_silhouette":true}}})");
  FacebookPlugin::OnBasicInfo("", "{}");
  FacebookPlugin::OnBasicInfo("", "<html>");
  FacebookPlugin::OnFriends("", "{}");
  EXPECT_EQ(Me().profile_name, "É.");
  EXPECT_EQ(Me().offline_fb_id, "older");
  EXPECT_EQ(FacebookPlugin::userFriendsIds().value().size(), 12u);
}

TEST_F(NetworkTest, ATokenIsUploadedUntilItArrives) {
  Connect();
  server().Next(R"({"path": "/facebook/credentials", "body": "{\"success\": false}"})");
  LogIn();
  // The login's upload is refused, the first visit sends the same token again and succeeds, and
  // the second has nothing more to send: two in all.
  for (int visits = 0; visits < 2; ++visits) {
    FacebookPlugin::SetUserAccessToken(Me().fb_access_token);
    Do("leave");
    Do("idle");
  }
  EXPECT_EQ(Uploads(), 2);
}

TEST_F(NetworkTest, OnlyPicturesAreRemembered) {
  Connect();
  std::vector<std::string> heard;
  const auto request = [&] {
    FacebookAvatarHelper::RequestProfilePic(
        "person-1", [&](const std::string& key, const TextureRef&) { heard.push_back(key); },
        [&] { heard.push_back("none"); });
  };
  // The first request meets a 500 and hears none, which is not kept, so the second loads the
  // picture. The third, offline, is answered at once from what is remembered, which is why nothing
  // waits before the check.
  server().Next(R"({"path": "/social/person-1/picture", "status": 500})");
  for (const size_t count : {1, 2}) {
    request();
    ASSERT_TRUE(Until([&] { return heard.size() == count; }));
  }
  Do("offline on");
  request();
  EXPECT_THAT(heard, testing::ElementsAre("none", "fbavatar_person-1", "fbavatar_person-1"));
  Logged("500");
}

TEST_F(NetworkTest, ADialogTellsWhetherItPosted) {
  std::vector<bool> heard;
  const auto share = [&] {
    FacebookPlugin::ShareDialog("", [&](bool posted) { heard.push_back(posted); });
  };
  share();  // before the start: nothing
  Connect();
  for (const char* button : {"Cancel", "Confirm"}) {
    share();
    Tap(button);
  }
  EXPECT_EQ(heard, (std::vector{false, true}));
  EXPECT_EQ(Lines("opened post").at(0)["url"].Text(),
            App::Configuration()->gameConfig->facebookRecommenderUrl);

  Resources::Make("social/network/ShareAchievement", root_)->Add<Canvas>()->SetOrder(290);
  // The login behind Share is cancelled, and the window must not stay open waiting for it.
  Do("signin cancel");
  Tap("Share");
  Frames(3);
  EXPECT_FALSE(Sees("ShareAchievement")) << "it closes when the login does not come about";
}

TEST_F(NetworkTest, ItsLinksAreFollowed) {
  Do("signin link https://x.example/?g=" + DeeplinkAction::Base64ForUrlEncode(R"({"scene":1})"));
  Start();
  EXPECT_TRUE(Until([] { return SceneDictator::IsInGameScene(); }));
  EXPECT_EQ(Lines("tracked Deeplink Parsed").at(0)["properties"]["source"].Text(), "Facebook");
}

TEST_F(NetworkTest, SoAreItsInvitations) {
  Do("signin link https://lexomire-invite.x.example/?a=123456&c=02N9C");
  Start();
  Do("wait 1");
  // The property holds its JSON as text, so it is parsed once more to reach a.
  const Json link = Lines("tracked Deeplink Parsed").at(0)["properties"]["deeplink data"];
  EXPECT_EQ(JsonOf(link.Text())["a"].Text(), "123456");
}

TEST_F(NetworkTest, WithoutThePluginNothingIsOffered) {
  // Taken away before Start, so that setting up finds no plugin. Neither the network nor the
  // settings may then offer a login.
  NativePlugin::Remove("FacebookPlugin");
  Start();
  Wait(1);
  EXPECT_FALSE(FacebookPlugin::PluginInitialized() || SettingsHooks::Get().canLogIn());
}
