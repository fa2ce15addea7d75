/*
 * Tests the panel itself with a page made for the purpose instead of a game's real one.
 * SamplePage, its entry on the main page and a text source are registered by static objects, so
 * they exist before a test starts. OpenSample goes to the page by key and tap, after which rows
 * are worked by finger or by debug commands. Lamp plays a manager that may be absent, and the rest
 * covers tab, pins, minigames button, screenshots and the memory stress.
 */
#include "app/AppConfigs.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugPanel.h"
#include "debug/panel/DebugText.h"
#include "debug/panel/QaPanel_Instantiator.h"
#include "engine/data/Files.h"
#include "platform/ClipboardHelper.h"
#include "tests/debug/panel/DebugTest.h"

using testing::ElementsAre;

namespace {

// Rows that belong to Lamp work only while a Lamp exists. No test has one unless it adds the
// component itself.
struct Lamp : KestrelSingleton<Lamp> {
  int watts = 40;
  void Dim() { watts /= 2; }
};

struct SamplePage : BrannochDebugOptionsParent<SamplePage> {
  // Counts the pages made, so a test can tell whether a call created one.
  static inline int made = 0;
  SamplePage() { ++made; }

  int count = 5;
  bool on = false;
  std::string word;

  // The number after the label orders the rows on the page, and rows with equal numbers keep the
  // order in which they are listed. In() names the owner of the rows that follow it.
  void List(DebugRows& rows) override {
    rows.Back("Sample");
    rows.In("Lamp");
    rows.Button("Dim", "Dim it", 9, &Lamp::Dim).HidesPanel();
    rows.Edits("Watts", "Watts", 8, &Lamp::watts);
    rows.In("Own");
    // The value stays between 0 and 10 and moves by 4 with each tap.
    rows.Edits("Count", "Count", 1, &count).Range(0, 10, 4);
    rows.Edits("Lit", "Lit", 1, &on);
    rows.Edits("Word", "Word", 1, &word);
    rows.Shows("Twice", "Twice", -5, [this] { return 2 * count; });
    rows.Hud("Watch", "Watch", 2, "The count", "SampleText").HidesPanel();
    // No page of this name is registered, so the row must be left out and the name reported by
    // Absent().
    rows.Opens("Nowhere", "Nowhere", 2, "DeletedPage");
    rows.AsOnMain("Show", 3);
  }
};

const DebugPage::Entry<SamplePage> page(kAllGames);
// Adds a button to the main page from outside that page, which is how OpenSample gets to the
// sample.
const DebugPage::More more(kAllGames, DebugRows::kMain, [](DebugRows& rows) {
  rows.Opens("Sample", "Sample", 0, "SamplePage");
});
// The Watch row refers to this source by its name, so both strings must agree.
const DebugText text("SampleText", [] { return ToText(SamplePage::Instance()->count); });

class DebugPanelTest : public DebugTest {
 protected:
  void OpenSample() {
    StartOnTestDevice();
    Do("key F1");
    Tap("Sample");
  }
  std::vector<std::string> Members() {
    std::vector<std::string> members;
    for (const Json& row : Lines("debug rows")) members.push_back(row["row"].Text());
    return members;
  }
};

// Uses the plain Start, without the test device. Shortcuts, keys and commands must then create no
// panel, even when called directly.
TEST_F(DebugPanelTest, NothingOfItExistsOnAPlayersDevice) {
  Start();
  QaPanelShortcuts::AddDebug();
  Frames(2);
  QaPanelShortcuts::ShowDebugPanel();
  Do("key F1");
  Do("key F12");
  EXPECT_FALSE(Scenes::FindFirst<DebugPanel>(true));
  EXPECT_FALSE(Scenes::FindFirst<QaPanel_Instantiator>(true));
  EXPECT_FALSE(Does("debug open"));
  EXPECT_FALSE(Logged("Captured screenshot"));
  // The component switches off the object it is added to when the device is not one for testing.
  root_->Add<DisableOnNonCompanyDevice>();
  EXPECT_FALSE(root_->active());
}

TEST_F(DebugPanelTest, OpensByADoubleTapInEverySceneAndClosesByTheBackKey) {
  StartOnTestDevice();
  Enter(SceneType::Game);
  Tap("DebugTab");
  Wait(1);
  // Two taps a second apart do not count as a double tap. The third follows the second at once,
  // and that pair opens the panel.
  Tap("DebugTab");
  EXPECT_FALSE(Sees("CopyErrors"));
  Tap("DebugTab");
  EXPECT_TRUE(Sees("CopyErrors"));
  Tap("SystemTab");
  EXPECT_THAT(Text("ENV"), testing::HasSubstr("PRODUCTION"));
  Do("key Back");
  EXPECT_FALSE(DebugPanel::IsVisible());
}

TEST_F(DebugPanelTest, RowsStandInOrderWithoutThoseThatLeadNowhere) {
  OpenSample();
  // Twice comes first with -5 and Dim last with 9. Count, Lit and Word share the number 1 and stay
  // in their listed order. Nowhere is missing between Watch and Show.
  EXPECT_THAT(Members(), ElementsAre("Back", "Twice", "Count", "Lit", "Word", "Watch", "Show",
                                     "Watts", "Dim"));
  EXPECT_THAT(SamplePage::Instance()->Absent(), ElementsAre("DeletedPage"));
}

TEST_F(DebugPanelTest, EachKindOfRowIsEditedByFingerAndThePageRemembers) {
  OpenSample();
  Tap("Count/More");
  // One step takes Count from 5 to 9, so Twice shows 18. The next would reach 13 and is held at
  // 10.
  EXPECT_THAT(Text("Twice"), testing::EndsWith("18"));
  Tap("Count/More");
  EXPECT_EQ(Get("Count"), "10");
  EXPECT_FALSE(Does("debug set Count many"));
  Tap("Lit/Toggle");
  Tap("Word/Field");
  Do("type Fox");
  Do("key Return");
  Tap("Back");
  Tap("Sample");
  // The page was left and opened again, yet its values are still there: the panel shows the same
  // page object.
  EXPECT_EQ(Get("Lit") + Get("Word"), "TrueFox");
  Tap("Watch");
  Frame();
  EXPECT_FALSE(DebugPanel::IsVisible());
  EXPECT_EQ(Text("HUD/Panel/Title"), "The count");
}

TEST_F(DebugPanelTest, ARowWithoutItsManagerTellsWhy) {
  OpenSample();
  Tap("Dim");
  EXPECT_EQ(Text("Refusal"), "There is no Lamp now.");
  // Without a Lamp the row shows 0, not the 40 a new Lamp starts with.
  EXPECT_EQ(Get("Watts"), "0");
  root_->Add<Lamp>();
  Set("Watts", "100");
  Tap("Dim");
  EXPECT_EQ(Lamp::Instance()->watts, 50);
  // HidesPanel takes effect only when the press succeeds. The refused one above left the panel
  // open with its reason.
  EXPECT_FALSE(DebugPanel::IsVisible());
}

TEST_F(DebugPanelTest, PinnedRowsStayWhileItIsClosedUntilBack) {
  OpenSample();
  Tap("Heading[2]/Pin");
  Tap("ClosePanel");
  // The panel is closed, but the pinned copy of the row still works: 5 less one step of 4 is 1.
  Tap("PinnedOptions/Count/Less");
  EXPECT_EQ(SamplePage::Instance()->count, 1);
  Do("key F1");
  // Leaving the page by Back drops the pins, so opening the panel again must not bring them back.
  Tap("Back");
  Do("key F1");
  EXPECT_FALSE(Sees("Pinned"));
}

TEST_F(DebugPanelTest, AnAnnouncementShowsTheValueAtOnceButMakesNoPage) {
  const int before = SamplePage::made;
  // The call is static and may come when no one has opened the page. It must not create one.
  SamplePage::NotifyPropertyChanged("Count");
  EXPECT_EQ(SamplePage::made, before);
  OpenSample();
  SamplePage::Instance()->count = 7;
  // The count was written past the rows, so the announcement is what brings Twice up to date.
  SamplePage::NotifyPropertyChanged("Count");
  Frame();
  EXPECT_THAT(Text("Twice"), testing::EndsWith("14"));
}

TEST_F(DebugPanelTest, HomeHasOneMinigamesButtonWhereThereAreMinigames) {
  OpenSample();
  EXPECT_EQ(Do("debug press Back"), "BrannochDebugOptionsMain");
  App::Configuration()->minigamesConfig->minigames.push_back({.id = "Any"});
  // Going home twice must still show a single button, so it may not be added again on each visit.
  for (int visit = 0; visit < 2; ++visit) {
    Use("Sample");
    EXPECT_EQ(Do("debug press Back"), "BrannochDebugOptionsMain MinigameOptionsButton");
  }
}

TEST_F(DebugPanelTest, ErrorsAreCopiedAndTheKeySavesAScreenshot) {
  StartOnTestDevice();
  Log::Error("first slip");
  EXPECT_TRUE(Logged("first slip"));
  Use("CopyErrors");
  EXPECT_THAT(ClipboardHelper::clipBoard(), testing::HasSubstr("first slip"));
  // Frames must be drawn first so that there is a picture to save.
  DrawFrames();
  Frame();
  Do("key F12");
  EXPECT_THAT(Files::List(Options::current().data),
              testing::Contains(testing::ContainsRegex("Screenshot--.*-[AP]M.png")));
}

TEST_F(DebugPanelTest, TheMemoryStressIsBoundedAndLetsGo) {
  StartOnTestDevice();
  QaPanel_Instantiator& tools = *QaPanel_Instantiator::Instance();
  tools.StartMemoryStress();
  size_t most = 0;
  // 800 steps of 0.05 make 40 seconds of game time, enough to fill up to the limit and let go
  // again. The highest count must equal the limit exactly, and nothing may remain at the end.
  for (int step = 0; step < 800; ++step) {
    World::Frame(0.05);
    most = std::max(most, tools.stressPictures());
  }
  EXPECT_EQ(most, QaPanel_Instantiator::kMostPictures);
  EXPECT_EQ(tools.stressPictures(), 0u);
}

}  // namespace
