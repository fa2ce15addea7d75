// What stands around the panel: log, messages, banner, tab and the two developer aids.

#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/DebugHooks.h"
#include "app/support/KVQDebug.h"
#include "debug/panel/DebugTab.h"
#include "debug/panel/ExecutionOrderTester.h"
#include "debug/panel/overlay/DebugBanner.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "debug/panel/overlay/DebugWindowManager.h"
#include "debug/panel/overlay/KVQ_MocksViewer.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/TextureImage.h"
#include "net/JsonApiRequester.h"
#include "tests/debug/panel/DebugTest.h"
#include "tests/support/LocalServer.h"

using testing::HasSubstr;
using DebugAidsTest = DebugTest;

TEST_F(DebugAidsTest, TheLogIsStampedAndKeepsItsLastCharacters) {
  // Brings the clock to exactly 12.5 seconds, whatever the start took, so the stamp can be
  // compared literally.
  Wait(12.5 - Time::now());
  KVQDebug::Log("a");
  EXPECT_EQ(KVQDebug::GetLogs(), "0012.50s: <color=#FFFFFF>a</color>\n");
  // Each line has 37 characters, so 400 of them make 14,800 and the log must be cut to 10,000. The
  // umlauts take two bytes each: the limit counts characters, and the cut must not split one.
  for (int line = 0; line < 400; ++line) KVQDebug::Log("äöü");
  EXPECT_EQ(LetterCount(KVQDebug::GetLogs()), 10000u);
  EXPECT_TRUE(IsUtf8(KVQDebug::GetLogs()));
}

TEST_F(DebugAidsTest, TheFirstReportedErrorFreezesTheLog) {
  StartOnTestDevice();
  Log::Error("a slip");
  EXPECT_TRUE(Logged("a slip"));
  Frames(2);
  KVQDebug::Log("later", "#FF0000", true);
  // The reported error must remain the last entry, so the line logged after it is dropped.
  EXPECT_THAT(KVQDebug::GetLogs(), testing::EndsWith("a slip</color>\n"));
}

TEST_F(DebugAidsTest, ANewMessageReplacesTheOldWithItsTimerAndATapEndsIt) {
  StartOnTestDevice();
  DebugMessageDisplay::DisplayMessage("one", 1);
  DebugHooks::Get().showMessage.Run("two", 3);
  // By now the one second of the first message is long over. Had its timer survived, it would have
  // taken the second message away. That one ends after its own three seconds.
  Wait(2.5);
  EXPECT_EQ(Text("DebugMessage"), "two");
  Wait(1);
  EXPECT_FALSE(Sees("DebugMessage"));

  // A minute is far longer than the test waits, so only the tap can make the message go.
  DebugMessageDisplay::DisplayMessage("three", 60);
  Wait(0.3);
  Tap("DebugMessage");
  Wait(0.3);
  EXPECT_FALSE(Sees("DebugMessage"));
}

TEST_F(DebugAidsTest, TheBannerShowsFlagsAndServerErrorsOnceSwitchedOn) {
  StartServer();
  StartOnTestDevice();
  EXPECT_FALSE(Sees("DebugBanner/Status"));
  Set("Show", "True");
  // The switch is stored, so the banner must be there after a restart without being set again.
  Kill();
  StartOnTestDevice();
  // Making the banner a second time must not leave two of them.
  Resources::Make("debug/panel/DebugBanner", root_);
  EXPECT_EQ(Scenes::FindAll<DebugBanner>().size(), 1u);

  App::Player()->isTroll = true;
  // Prepares the server's next answer for this path, so the post below comes back with an error
  // message.
  server().Next(
      Json().Set("path", "/api/clubs").Set("body", R"({"error_message": "no such club"})").Write());
  App::ApiRequester()->DoPost("/api/clubs", {});
  Wait(1);
  EXPECT_THAT(Text("DebugBanner/Status"), HasSubstr("Troll"));
  EXPECT_TRUE(Sees("\"no such club\""));
  // The error is visible one second after the post and gone by about three.
  Wait(2.1);
  EXPECT_FALSE(Sees("\"no such club\""));
}

TEST_F(DebugAidsTest, TheDateShowsOnlyWhileTheClockIsShifted) {
  StartOnTestDevice();
  EXPECT_FALSE(Sees("SimulatedClock"));
  DateTimeCheat::AddDays(3);
  EXPECT_EQ(Text("SimulatedClock"), DateTimeCheat::GetSimulatedDate());
  DateTimeCheat::ResetDate();
  // The reset must hide the date again as well as put the clock right.
  EXPECT_FALSE(Sees("SimulatedClock"));
}

TEST_F(DebugAidsTest, AHiddenTabStillOpensThePanelAndComesBackWithItsButton) {
  StartOnTestDevice();
  Do("key F1");
  Tap("SystemTab");
  Tap("HideTab");
  Tap("ClosePanel");
  Wait(0.3);
  EXPECT_THAT(Text("DebugMessage"), HasSubstr("will now be hidden"));
  EXPECT_FALSE(Sees("DebugTab/Look/Grip"));
  // The tab's look is hidden, but its object is still there under its tag. Its centre is taken
  // once and tapped twice, since a double tap opens the panel.
  const Vec2 tab = Scenes::FindTagged(DebugTab::kTag)->worldRect().centre();
  Tap(tab);
  Tap(tab);
  Wait(0.3);
  // The same button that hid the tab brings it back, so the panel must be reached through the
  // invisible tab first.
  EXPECT_THAT(Text("DebugMessage"), HasSubstr("will be visible"));
}

TEST_F(DebugAidsTest, TheOrderTesterLogsOnlyThePhasesThatAreSwitchedOn) {
  // The probe first logs being enabled and disabled. Then visibility is switched on and enabling
  // off, so waking it logs only that it is visible. With doLog off, its destruction adds nothing.
  SceneObject* const probe = SceneObject::Make("Probe", root_);
  auto* const tester = probe->Add<ExecutionOrderTester>();
  Frames(2);
  probe->SetActive(false);
  tester->logVisible = true;
  tester->logEnabled = false;
  probe->SetActive(true);
  Frames(2);
  tester->doLog = false;
  probe->DestroyNow();
  EXPECT_THAT(log_.lines(LogLevel::Warning),
              testing::ElementsAre("[ExecutionOrderTester] - Enabled: Probe",
                                   "[ExecutionOrderTester] - Disabled: Probe",
                                   "[ExecutionOrderTester] - Visible: Probe"));
}

TEST_F(DebugAidsTest, TheMockViewerIsMadeOnceAndFadesWithItsSlider) {
  StartOnTestDevice();
  const std::string file = folder_.path() + "/mock.png";
  Picture(4, 4, Rgba()).SavePng(file);
  // The second call with the same file must reuse the viewer and not stack another on top.
  Do("mock " + file);
  Do("mock " + file);
  const auto viewers = Scenes::FindAll<KVQ_MocksViewer>();
  ASSERT_EQ(viewers.size(), 1u);
  EXPECT_EQ(viewers[0]->GetImage()->width(), 4);
  Do("drag Handle 0,110");
  // At the lower end of the slider the picture is fully transparent.
  EXPECT_EQ(viewers[0]->currentMock->color().a, 0);
  viewers[0]->object()->DestroyNow();
  // After its object is destroyed, the manager must still be able to hand out a viewer.
  EXPECT_TRUE(DebugWindowManager::Instance()->GetWindow<KVQ_MocksViewer>());
}
