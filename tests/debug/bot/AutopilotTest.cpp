#include "debug/bot/AutopilotGameplay.h"
#include "debug/bot/AutopilotManager.h"
#include "debug/bot/AutopilotRequester.h"
#include "engine/data/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "net/tracking/TrackerManager.h"
#include "tests/debug/panel/DebugTest.h"
#include "tests/support/LocalServer.h"
#include "ui/overlay/OverlayScene.h"

using namespace quorvale::Autopilot;
using testing::ElementsAre;

namespace {

class AutopilotTest : public DebugTest {
 protected:
  // The bot before a sheet of the test's own, which covers the game.
  void Begin() {
    StartServer();
    Options::current().botMinutes = 10;
    StartOnTestDevice();
    Wait(0.1);
    bot().AddInstruction({}, true);
    sheet_ = SceneObject::Make("Sheet");
    sheet_->Survive();
    sheet_->Stretch();
    Touchable(sheet_);
    sheet_->Add<Canvas>()->SetOrder(30'000);
    Wait(3.5);  // the scene has settled
  }
  static void Touchable(SceneObject* object) { object->Add<Image>()->SetTouch(true); }
  SceneObject* Thing(const std::string& name, float x) {
    SceneObject* const object = SceneObject::Make(name, sheet_);
    object->SetAnchored({x, 0});
    Touchable(object);
    return object;
  }
  SceneObject* MakeButton(const std::string& name, float x) {
    SceneObject* const object = Thing(name, x);
    object->Add<Button>()->clicked.Add([this, name] { pressed_.push_back(name); });
    return object;
  }
  void Presses(size_t count) {
    ASSERT_TRUE(Until([&] { return pressed_.size() >= count; }));
  }
  Json Ask(std::string_view path) {
    Do("idle");
    return JsonOf(server().Ask("GET", path).body);
  }
  static AutopilotManager& bot() { return *AutopilotManager::Instance(); }

  SceneObject* sheet_ = nullptr;
  std::vector<std::string> pressed_;
};

TEST_F(AutopilotTest, APlayersDeviceHasNoBot) {
  Options::current().botMinutes = 10;
  Start();
  Wait(1);
  EXPECT_FALSE(AutopilotManager::Instance());
}

TEST_F(AutopilotTest, PressesWhatItHasPressedLeastAndCanReach) {
  Begin();
  MakeButton("Covered", -400);
  Thing("Lid", -400);
  MakeButton("Outside", 4000);
  MakeButton("QaPanelRow", -250);
  SceneObject::Make("ends_the_program", MakeButton("Quit", -100));
  MakeButton("Off", 50)->Get<Button>()->SetInteractable(false);
  SceneObject* const first = MakeButton("A", 200);
  MakeButton("B", 350);
  Presses(3);
  first->DestroyNow();  // made anew, it keeps its count
  MakeButton("A", 200)->MoveToBack();
  Presses(4);
  EXPECT_THAT(pressed_, ElementsAre("A", "B", "A", "B"));
}

TEST_F(AutopilotTest, AnInstructionWaitsForItsControlAndBeatsTheIgnoreSet) {
  Begin();
  MakeButton("Free", 0);
  bot().AddIgnore("Wanted", true);
  bot().AddInstruction({"Want"}, true);
  Presses(1);
  MakeButton("Wanted", 200);
  Presses(3);
  EXPECT_THAT(pressed_, ElementsAre("Free", "Wanted", "Free"));
  EXPECT_EQ(bot().ButtonPressedCount("/Sheet/Wanted", true), 1);
  EXPECT_EQ(bot().ButtonPressedCount("/Sheet/Wanted", false), 0);
}

TEST_F(AutopilotTest, TheSolverPlaysOnAfterAVisitToTheStore) {
  Options::current().botMinutes = 10;
  StartOnTestDevice();
  Wait(0.1);
  bot().PauseAutomation(true);
  Enter(SceneType::Game);
  const auto plays = [] { return bot().gameplay->IsExecutable(); };
  ASSERT_TRUE(Until(plays));
  OverlayScene::Open(SceneType::Store);
  Wait(2);
  EXPECT_FALSE(plays());
  OverlayScene::Close(SceneType::Store);
  EXPECT_TRUE(Until(plays));
}

TEST_F(AutopilotTest, StopsAfterAnIdleMinuteWithALastPicture) {
  Begin();
  Do("idle");  // an answer may set the clock right
  bot().NoteProgress();
  Wait(50);
  EXPECT_FALSE(bot().stopped());
  Wait(15);
  ASSERT_TRUE(bot().stopped());
  const Json stop = Ask("/local/bot/events?name=auto_stop_actions")[0];
  EXPECT_EQ(stop["globals"]["Level"], Json(1));
  const std::string tag = stop["unique_tag"].Text("none");
  EXPECT_TRUE(Picture::Decode(server().Ask("GET", "/local/bot/picture?tag=" + tag).body));
}

TEST_F(AutopilotTest, TheEleventhRecordSendsAllAndAnErrorLeavesAtOnce) {
  Begin();
  bot().requester->SendEvents();
  const auto arrived = [this] { return Ask("/local/bot/events?name=mine"); };
  for (int i = 0; i < 10; ++i) TrackerManager::Instance()->track("mine", "timestamp", 7);
  EXPECT_EQ(arrived().size(), 0u);
  TrackerManager::Instance()->track("mine");
  const Json records = arrived();
  ASSERT_EQ(records.size(), 11u);
  EXPECT_EQ(records[0]["timestamp"], Json(7));
  EXPECT_GT(records[10]["timestamp"].Long(), 7);

  // The picture is refused, which is no reason for another report.
  server().Next(R"({"path": "/api/automated_tests/screenshots", "status": 500})");
  Log::Error("Something broke");
  ASSERT_TRUE(Until([this] { return Logged("Error on uploading screenshot"); }));
  Wait(1);
  EXPECT_TRUE(Logged("Something broke"));
  const Json errors = Ask("/local/bot/events?name=auto_errors");
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_EQ(errors[0]["message"].Text(), "Something broke");
  MakeButton("GoesOn", 0);
  Presses(1);
}

TEST_F(AutopilotTest, TheServerAsksForTheAccessValue) {
  StartServer();
  const auto post = [this](std::string_view path) {
    return server().Ask("POST", path, R"({"events": [], "valid": "guess"})").status;
  };
  EXPECT_EQ(post("/api/automated_tests/events"), 403);
  EXPECT_EQ(post("/api/automated_tests/screenshots"), 403);
}

TEST(PinnedKeyTest, OnlyACertificateForThatKeyIsAccepted) {
  using Pinned = AcceptAllCertificatesSignedWithASpecificKeyPublicKey;
  const std::string certificate = *FromBase64(
      "MIIBLDCB36ADAgECAhRuz45QlqDjwFZ64E1iBByUgKnosTAFBgMrZXAwDDEKMAgGA1UEAwwBdDAeFw0y"
      "NjEyMjYxOTMxMDJaFw0yNzAxMDQxOTMxMDJaMAwxCjAIBgNVBAMMAXQwKjAFBgMrZXADIQBA5OmVSVdR"
      "RTii0eV5+A1eSMvZrJQkeE+GtI7pLeav0KNTMFEwHQYDVR0OBBYEFEtcPlHOzYyJPt1BLCQVTSnfDCD8"
      "MB8GA1UdIwQYMBaAFEtcPlHOzYyJPt1BLCQVTSnfDCD8MA8GA1UdEwEB/wQFMAMBAf8wBQYDK2VwA0EA"
      "5rtQRdP4S8+66+y06t63/Mp2dQrSaQv2ieyIwBa7SrwQKTpUIFAjY5IksSYuofbnubh2BXu1Hy6RLbuc"
      "RYD1Cg==");
  const Pinned pinned{"MCowBQYDK2VwAyEAQOTplUlXUUU4otHlefgNXkjL2ayUJHhPhrSO6S3mr9A="};
  EXPECT_TRUE(pinned.ValidateCertificate(certificate));
  EXPECT_FALSE(pinned.ValidateCertificate(certificate.substr(0, 100)));
  EXPECT_FALSE(Pinned{Replace(pinned.key, "MCow", "MCox")}.ValidateCertificate(certificate));
  EXPECT_FALSE(Pinned{""}.ValidateCertificate(""));
}

}  // namespace
