/*
 * Places a tutorial bubble inside a fixed area and checks its button. Reposition moves the box and
 * its tail separately: the box is held inside the area, while the tail keeps pointing at the place
 * as far as the box allows.
 */
#include "engine/scene/Resources.h"
#include "engine/ui/controls/Button.h"
#include "tests/support/GameTest.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/tutorials/FtuxTooltip.h"

class FtuxTooltipTest : public GameTest {
 protected:
  FtuxTooltipTest() {
    tip_ = root_->Add<FtuxTooltip>();
    // The area spans 100 to 900 across and 200 to 1200 up. With the margins below, the box may
    // begin at 130 and end at 1150 at the top.
    tip_->area = Make("Area", {100, 200, 800, 1000});
    tip_->bubble = Resources::Make<ToolTipBubble>("ui/popups/bubble", root_);
    tip_->left = 30;
    tip_->top = 50;
    tip_->bubble->box->SetSize({400, 200});
  }
  Rect box() const { return tip_->bubble->box->worldRect(); }
  float tail() const { return tip_->bubble->pick->worldPosition().x; }

  FtuxTooltip* tip_;
};

TEST_F(FtuxTooltipTest, StaysInItsAreaAndPointsAtItsPlace) {
  tip_->Reposition({500, 600});
  EXPECT_EQ(box().centre().x, 500);
  EXPECT_GT(box().bottom(), 600);
  EXPECT_EQ(tail(), 500);

  tip_->Reposition({200, 600});  // too far to the left
  EXPECT_EQ(box().left(), 130);
  EXPECT_EQ(tail(), 200);
  // The box is held at 130 to 530 with its centre at 330. The tail cannot follow to 120 and stops
  // at 170.
  tip_->Reposition({120, 600});
  EXPECT_EQ(tail(), box().centre().x - 160);  // never at the box's corner

  tip_->Reposition({880, 1190});
  EXPECT_EQ(box().right(), 900);
  EXPECT_EQ(box().top(), 1150);

  tip_->Reposition({500, 600}, {0, 40});
  EXPECT_EQ(box().centre().x, 500);
  EXPECT_GT(box().bottom(), 640);
}

TEST_F(FtuxTooltipTest, ItsButtonDoesWhatItWasToldLast) {
  std::string done;
  Button& button = *tip_->bubble->gotItButton;
  EXPECT_FALSE(button.object()->activeInTree());
  tip_->SetupButton("OPEN", Action([&] { done += "a"; }));
  tip_->SetupButton("CLOSE", Action([&] { done += "b"; }));
  // Text without an action changes only the text. The action set before it stays, and it had
  // replaced the first one.
  tip_->SetupButton("DONE");
  Frame();
  Tap(button.object()->worldPosition());
  EXPECT_EQ(done, "b");
}
