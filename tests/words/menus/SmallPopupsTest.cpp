// The story poll, the mystery gift, and the picker of the block puzzle.

#include "net/tracking/TrackerPurchasePoints.h"
#include "tests/words/menus/MenusTest.h"
#include "words/menus/GYQPickerButton.h"

class SmallMenuPopupsTest : public MenusTest {
 protected:
  // Every test here starts inside the place that Enter(30) leads to, so Open has a running game to
  // show its windows in.
  SmallMenuPopupsTest() { Enter(30); }
};

TEST_F(SmallMenuPopupsTest, TheStoryPollKeepsTheVote) {
  struct Case {
    const char *button, *vote, *then;
  };
  // An empty third field means the vote ends the poll at once. "Adventure" leads on to a window
  // with a Continue button, which has to be tapped before nothing is left; "No" is stored as "No
  // Thanks".
  for (const Case& c : {Case{"Adventure", "Adventure", "Continue"}, Case{"No", "No Thanks", ""}}) {
    Open("WGStoryModePopup");
    After(c.button);
    EXPECT_EQ(App::Player()->properties->story_mode_vote, c.vote);
    if (*c.then) After(c.then);
    EXPECT_EQ(Seen(), "");
  }
}

TEST_F(SmallMenuPopupsTest, TheMysteryGiftLeadsToTheGoldenTicket) {
  // Static, so that the hook can write to it without a capture and still has a valid target after
  // the test body ends.
  static TrackerPurchasePoints from;
  MenuHooks::Get().offerGoldenTicket = [](TrackerPurchasePoints point) { from = point; };
  const Decimal before = CurrencyController::GetBalance();
  Open("LXQMysteryGiftPopup");
  EXPECT_EQ(Part("Open")->scale(), Vec2()) << "not before the gift has been seen";
  Wait(3);
  EXPECT_EQ(After("Open"), "");
  EXPECT_EQ(from, TrackerPurchasePoints::GT_Mystery_Gift_Popup);
  EXPECT_EQ(CurrencyController::GetBalance(), before);
}

TEST_F(SmallMenuPopupsTest, ThePickerClearsAContainer) {
  static SceneObject *first, *second, *shape;
  // The lambdas read the pointers when they are called, so the puzzle may be set before the
  // objects exist.
  static const GYQPickerButton::Puzzle puzzle{
      .containers =
          [] {
            return std::vector{first, second};
          },
      .shapes =
          [] {
            return std::vector{shape, shape};
          },
  };
  GYQPickerButton::puzzle = &puzzle;
  first = SceneObject::Make("First");
  second = SceneObject::Make("Second");
  shape = SceneObject::Make("Shape");
  SceneObject::Make("Block", second);
  auto* const picker = SceneObject::Make("Picker")->Add<GYQPickerButton>();
  picker->ChooseCellGroup = SceneObject::Make("Cells");
  picker->ChooseShapeGroup = SceneObject::Make("Shapes");

  picker->Click();
  picker->Click();
  second->Get<Button>()->clicked();
  EXPECT_FALSE(first->Get<Button>()) << "the choice is over";
  // The puzzle names the same shape twice and both must be offered, so equal shapes are not
  // merged.
  ASSERT_EQ(picker->ChooseShapeGroup->children().size(), 2u);
  picker->ChooseShapeGroup->child(0)->Get<Button>()->clicked();
  EXPECT_TRUE(second->children().empty());
  EXPECT_FALSE(picker->ChooseShapeGroup->active());
  // The pointer is static and would outlive the objects of this test.
  GYQPickerButton::puzzle = nullptr;
}
