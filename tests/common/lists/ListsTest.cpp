/*
 * Runs a members list and a ListView through simulated frames and checks what they did. The test
 * double for the members list writes each row setup into a string, and the list's events add their
 * marks to the same string, so one text holds the order of everything. Update starts a refresh and
 * then steps frames, putting a space before each, so marks that stand together happened in the
 * same frame. The last test measures where ListView puts its items.
 */
#include "common/lists/ListView.h"
#include "common/lists/UIListViewController.h"
#include "engine/data/Log.h"
#include "tests/support/GameTest.h"

namespace {
struct Members : UIListViewController {
  SceneObject* row = nullptr;
  std::string calls;

  SceneObject* GetMemberItemMoldkit() override { return row; }
  void SetupGridItem(int index) override { calls += ToText(index); }
};
}  // namespace

class ListsTest : public GameTest {
 protected:
  void SetUp() override {
    members_ = SceneObject::Make("Members")->Add<Members>();
    members_->row = SceneObject::MakeTemplate("Row");
    members_->gridRootTransform = members_->object();
    members_->OnToggleLoadingUI.Add(members_, [this](bool on) { Note(on ? "(" : ")"); });
    members_->OnFinishedUIUpdate.Add(members_, [this](bool) { Note("made"); });
    members_->OnFinishedUISetup.Add(members_, [this](bool) { Note("filled"); });
  }
  void Note(const char* what) { members_->calls += what; }
  // What happens at once, and in each frame after that.
  std::string Update(int total, double frame = 0.02) {
    members_->curr_total = total;
    members_->UpdateMembersGrid();
    // Seven frames outlast the longest run expected below; Trim drops the spaces of the idle
    // frames at the end.
    for (int i = 0; i < 7; ++i) {
      members_->calls += " ";
      World::Frame(frame);
    }
    return Trim(std::exchange(members_->calls, {}));
  }

  Members* members_ = nullptr;
};

TEST_F(ListsTest, RowsComeOneAFrameAndAFewInASlowOne) {
  // "made" ends a run that had to add rows, "filled" one that had enough. Going from 2 rows to 5,
  // rows 0 and 1 exist, so 0, 1 and 2 are set up at once and 3 and 4 take a frame each.
  EXPECT_EQ(Update(2), "(0 1 made)");
  EXPECT_EQ(Update(5), "(012 3 4 made)");
  // A smaller total keeps the five rows, and all five are set up again.
  EXPECT_EQ(Update(3), "(0 1 2 3 4 filled)");
  members_->memberGridItems[1]->DestroyNow();
  EXPECT_EQ(Update(6), "(01 2345 made)");
  EXPECT_EQ(Update(6, 0.2), "(0 1234 5filled)");
}

TEST_F(ListsTest, AHiddenListStopsAndShowsNoLoadingSign) {
  members_->curr_total = 5;
  members_->UpdateMembersGrid();
  members_->object()->SetActive(false);
  // The closing mark comes from SetActive(false) itself, as no frame has run.
  EXPECT_EQ(members_->calls, "(0)");
  members_->UpdateMembersGrid();
  EXPECT_TRUE(Logged("can't update members grid: not active!"));
  EXPECT_EQ(members_->calls, "(0)");
}

TEST_F(ListsTest, ItemsStandAtEvenSteps) {
  struct Case {
    ListView::Type type;
    bool snap;
    float length, first, step;
  };
  // An item of 80 has its middle 40 from the edge, and three steps of 100 make 300. Snapping adds
  // 50 at both ends: the length becomes 400 and the first middle 50 + 40 = 90.
  for (const Case& c : {Case{ListView::Verticle, false, 300, -40, -100},
                        Case{ListView::Verticle, true, 400, -90, -100},
                        Case{ListView::Horizontal, true, 400, 90, 100}}) {
    SceneObject* root = SceneObject::Make("Root");
    root->SetSize({50, 50});
    for (int i = 0; i < 4; ++i) SceneObject::Make("Item", root)->SetSize({80, 80});
    ListView list(members_);
    list.SetType(c.type).SetSnapScroll(c.snap).SetRoot(root).SetItemSize(100);
    // Forty frames of 0.02 last 0.8 seconds, longer than the 0.5 after which item 1 goes; the
    // other three must close the gap.
    list.DisappearItemsAfterTime(0.5f, {1});
    for (int i = 0; i < 40; ++i) World::Frame(0.02);

    const bool down = c.type == ListView::Verticle;
    EXPECT_EQ(root->size(), down ? Vec2(50, c.length) : Vec2(c.length, 50));
    ASSERT_EQ(list.GetActiveItemsCount(), 3);
    for (int i = 0; i < 3; ++i) {
      const Vec2 place = list.GetActiveItems()[i]->position();
      EXPECT_FLOAT_EQ(down ? place.y : place.x, c.first + c.step * static_cast<float>(i));
    }
  }
}
