// The support desk, other apps, and what the device says by itself.

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "device/apps/IntentPlugin.h"
#include "device/apps/SharePlugin.h"
#include "device/plugins/NativeCallbacks.h"
#include "device/plugins/RunkitBridge.h"
#include "device/support/HelpshiftPlugin.h"
#include "engine/data/Files.h"
#include "engine/scene/Scenes.h"
#include "net/downloads/ImageRequest.h"
#include "platform/ClipboardHelper.h"
#include "platform/Device.h"
#include "platform/NativePlugin.h"
#include "platform/TrackingFile.h"
#include "tests/device/DeviceTest.h"

#include <thread>

using ServicesTest = DeviceTest;

TEST_F(ServicesTest, MessagesOfTheDevice) {
  Arrive();
  // Sends a message as the native side does. The result tells whether there was a receiver for it.
  const auto send = [](std::string_view message, std::string_view text) {
    EXPECT_TRUE(NativePlugin::SendMessage("NativeCallbacks", message, text)) << message;
  };
  for (const char* text : {"first", "fail"}) {
    send("OnAdxReferral", text);
    send("OnFacebookRequestAppUserId", text);
    send("ReceivedLowMemWarning", text);
  }
  // The second referral does not replace the first.
  EXPECT_EQ(Prefs::GetString("adxReferral"), "first");
  EXPECT_EQ(Prefs::GetString("facebook_app_user_id"), "sent");
  EXPECT_TRUE(Logged("Low Memory Warning on iOS. first")) << "a second one would fail the test";

  Device::facts().pushToken = "late";
  Wait(3.5);
  const std::string written = Files::Read(TrackingFile::Path()).value();
  // Two pieces mean that the text occurs exactly once, although the token came after the start and
  // several seconds have passed.
  EXPECT_EQ(Split(written, "register for notifications").size(), 2u) << "until it is taken";
}

TEST_F(ServicesTest, TheSupportDeskKnowsThePlayerAsHeIsNow) {
  HelpshiftPlugin::Instance()->ShowSupport();
  EXPECT_TRUE(Lines("opened").empty()) << "not before the start";
  Arrive();
  // Changed after the start, so the desk's data must be gathered when it is opened and not before.
  App::Player()->SetLevel(7);
  App::Player()->total_purchased = 1;
  // This, the purchase above and the crash mark below each add one of the expected tags.
  NativeCallbacks::setVideoWatcher();
  Prefs::SetInt("runkit_crashed", 1);
  MetaGame().ShowWindow("WGHelpMenuPopup");
  Tap("Questions");
  const Json known = Opened()["metadata"];
  EXPECT_EQ(known["level"].Text(), "7");
  EXPECT_EQ(known["tags"], JsonOf(R"(["purchaser", "watcher", "runkit_crashed"])"));
  EXPECT_TRUE(known["hs-tags"].empty());

  HelpshiftPlugin::Instance()->ShowSupport("Hello");
  EXPECT_EQ(Opened()["options"]["conversationPrefillText"].Text(), "Hello");
  // The bytes become lower-case hex digits in groups of four bytes, within angle brackets.
  EXPECT_EQ(HelpshiftPlugin::formatDeviceToken("\x01\x02\xab\xcd\x05\x06\x07\x08"),
            "<0102abcd 05060708>");
}

TEST_F(ServicesTest, TrollsHaveNoWayToTheDesk) {
  Arrive();
  App::Player()->isTroll = true;
  MetaGame().ShowWindow("WGHelpMenuPopup");
  // Waiting for another button of the same menu makes sure that it is open before Questions is
  // found missing.
  Do("until Privacy");
  EXPECT_FALSE(Sees("Questions"));
}

TEST_F(ServicesTest, TheListOfGamesIsAskedForUntilItComes) {
  using Apps = InstalledAppsPlugin;
  // The first ten requests for the list get an empty object, so the game has to keep asking before
  // it learns of any app.
  StartServer().Ask("POST", "/local/next", R"({"path": "/api/network_games", "body": "{}",
                                               "times": 10})");
  // On the desktop a data folder with the app's name makes it count as installed.
  Files::MakeFolder(folder_ / "data/Quizline");
  Arrive();
  EXPECT_FALSE(Apps::Fetched());
  ASSERT_TRUE(Until([] { return !Apps::PackagesToCheck().empty(); }));

  std::vector<std::string> installed;
  for (const GameApp& game : Apps::PackagesToCheck()) {
    if (game.isInstalled) installed.push_back(game.uniqueName);
    // An icon has to be there twice, in the cache shipped with the game and on the server.
    EXPECT_TRUE(ImageRequest::LoadFromPreCache("networkgameicon" + game.assetName));
    EXPECT_TRUE(server().Ask("GET", "/content/network_games/" + game.assetName).ok());
  }
  EXPECT_THAT(installed, testing::ElementsAre("Quizline")) << "and never this game itself";
  // This app is not installed, so its store page opens instead of the app.
  Apps::OpenApp("games.saywheel", "");
  EXPECT_EQ(Opened()["kind"].Text(), "store");
}

TEST_F(ServicesTest, TextsReachOtherAppsAsTheyAre) {
  // Plus and ampersand have a meaning of their own in a query. Unless they are escaped, as %2B and
  // %26, the text would arrive changed or cut off.
  SharePlugin::ShareTwitter("1 + 1 & more", "https://a.example/?b");
  EXPECT_THAT(Opened()["url"].Text(),
              testing::EndsWith("/intent/tweet?text=1%20%2B%201%20%26%20more&url="
                                "https%3A%2F%2Fa.example%2F%3Fb"));
  SharePlugin::SendEmail("subject", "body", "link", "");
  EXPECT_EQ(Opened()["text"].Text(), "body");
  SharePlugin::CopyToClipBoard("abc", "code");
  EXPECT_EQ(ClipboardHelper::clipBoard(), "abc");
  // A space is put before the inner capital, and the one that is already there is not doubled.
  EXPECT_EQ(IntentPlugin::defaultMachineName("LuckyStar Reels"), "Lucky Star Reels");

  // Without the native plugin the call must do nothing, and do it without an error.
  NativePlugin::Remove("SharePlugin");
  SharePlugin::SendSMS("text", "link");
  EXPECT_TRUE(Lines("opened").empty());
}

TEST_F(ServicesTest, ALevelCanBeShared) {
  StartServer();
  App::Player()->SetLevel(7);
  Arrive();
  Enter(SceneType::Game);
  Wait(2);
  // Other windows could cover the button.
  WGWindowManager::Instance()->CloseAllWindows();
  Tap("ShareLevel");
  ASSERT_TRUE(Until([] { return Sees("OutsideNotice"); }));
  const Json shared = Opened();
  EXPECT_THAT(shared["url"].Text(), testing::HasSubstr(".example/word/invite?chars="));
  // The picture is handed over as a path, so the file must still exist when the other app reads
  // it.
  EXPECT_TRUE(Files::Exists(shared["image"].Text()));
}

TEST_F(ServicesTest, TheHostPageAnswersOrIsGivenUp) {
  // Keeps the last answer and counts the callbacks, so that a request told twice can be noticed.
  struct Request : NetworkRequest {
    void finalize(const HttpAnswer& got) override { answer = got; }
    void fireCallback() override { ++told; }
    HttpAnswer answer;
    int told = 0;
  };
  StartServer();
  for (const std::string_view path : {"/ping", "/nothing"}) {
    const auto request = std::make_shared<Request>();
    const Ref<HostRequestHandler> handler = SceneObject::Make("")->Add<HostRequestHandler>();
    handler->Request = request;
    RunkitBridge::Send(server().Url(path), "GET", {}, *handler);
    EXPECT_THAT(handler->name(), testing::MatchesRegex("nthread_[0-9a-z]{16}"));
    while (Http::underWay()) std::this_thread::yield();
    // The traffic is over by now, so the game time that passes here cannot run out before a real
    // answer arrives. After these 21 seconds the handler must be gone on both paths.
    Wait(21);
    EXPECT_FALSE(handler);
    // Answering and giving up must not both call back.
    EXPECT_EQ(request->told, 1);
    EXPECT_EQ(request->answer.body.starts_with(R"({"success":true)"), path == "/ping");
  }
}
