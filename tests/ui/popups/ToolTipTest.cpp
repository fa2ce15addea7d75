/*
 * Places tooltips through the placement manager and checks where the bubble and its tail end up,
 * how long a tip stays and who may show one. Most tests go through Show, which takes a tip from
 * the manager and hangs it on an empty target of no size, so the target's position alone decides
 * the result. StandOver is tested on plain objects, without a tip.
 */
#include "tests/ui/popups/PopupTest.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/popups/DynamicToolTipButton.h"
#include "ui/popups/PanelryDynamicPlacementManager.h"

namespace {

using enum DynamicPlacementLocation;

class ToolTipTest : public PopupTest {
 protected:
  ToolTipTest() {
    placement_ = Resources::Make<PanelryDynamicPlacementManager>("ui/popups/placement", root_);
    Frame();
  }
  DynamicToolTip* Show(const Vec2& target, const ToolTipSettings& settings) {
    auto* const tip = placement_->PlacePropnode<DynamicToolTip>(none);
    tip->ShowToolTip(Make("Target", {target.x, target.y, 0, 0}), settings);
    return tip;
  }

  PanelryDynamicPlacementManager* placement_;
};

TEST_F(ToolTipTest, TheBubbleKeepsOffTheEdges) {
  // The centre of the bubble stays at least 0.45 of its width from the edge. For a width of 400
  // that is 180, so a target at 1080 gives 900 and one at 0 gives 180, while 540 needs no shift.
  const struct {
    float target, bubble;  // x
  } cases[] = {{540, 540}, {1080, 1080 - 0.45f * 400}, {0, 0.45f * 400}};
  for (const auto& c : cases) {
    const ToolTipBubble& above = *Show({c.target, 960}, {.text = "Here", .width = 400})->top;
    EXPECT_NEAR(above.box->worldPosition().x, c.bubble, 1);
    EXPECT_NEAR(above.pick->worldPosition().x, c.target, 1) << "the tail stays on the target";
    EXPECT_GT(above.pick->worldPosition().y, 960);
  }
  const auto* const low = Show({540, 960}, {.text = "Low", .topToolTip = false});
  EXPECT_FALSE(low->top->object()->activeInTree());
  EXPECT_LT(low->bottom->box->worldRect().top(), 960);
  // The viewport ends at 0.9 of the height, which is 1728 of 1920. The target at 1900 lies above
  // that, so the box is held at 1728.
  const auto* const kept = Show({540, 1900}, {.text = "High", .viewport = {{0, 1, 0, 0.9f}}});
  EXPECT_NEAR(kept->top->box->worldPosition().y, 1920 * 0.9f, 1);
}

TEST_F(ToolTipTest, TheBubbleKeepsOffTheEdgesWhereverItsTargetGoes) {
  const DynamicToolTip& tip = *Show({540, 960}, {.text = "Here", .width = 400});
  // ShowToolTip is not called again. The tip has to notice by itself that its parent has moved.
  tip.object()->parent()->SetWorldPosition({1080, 960});
  Frames(2);
  EXPECT_NEAR(tip.top->box->worldPosition().x, 1080 - 0.45f * 400, 1);
}

TEST_F(ToolTipTest, OverABoardTheBubbleHangsBelowWhatHasNoRoomAbove) {
  const Rect board{40, 800, 1000, 900};
  SceneObject* const bubble = Make("Bubble", {0, 0, 900, 130});
  bubble->SetPivot({0.5f, 0});
  SceneObject* const pick = SceneObject::Make("Pick", bubble);
  // The board ends at 1700. A cell at 1400 ends at 1480, and with the gap of 30 the bubble stands
  // from 1510 to 1640, which fits. From a cell at 1600 it would reach 1840, so it hangs below
  // instead, at 1600 - 30 - 130 = 1440. Centred on x 140 it would begin at -310, so it is pushed
  // to the board's left edge at 40.
  for (const auto& [cell, bottom] : {std::pair{1400.0f, 1510.0f}, {1600.0f, 1440.0f}}) {
    const SceneObject* const target = Make("Cell", {100, cell, 80, 80});
    DynamicToolTip::StandOver(*bubble, *pick, *target, 30, board);
    EXPECT_EQ(bubble->worldRect(), (Rect{40, bottom, 900, 130}));
    // The tail sits on the side that faces the cell: the bubble's top edge when it hangs below,
    // else its bottom edge.
    EXPECT_EQ(pick->worldPosition(), (Vec2{140, cell > bottom ? bottom + 130 : bottom}));
  }
}

TEST_F(ToolTipTest, ItGoesByItselfUnlessItWaitsForThePlayer) {
  int gone = 0, understood = 0;
  // A Ref turns false once its object is destroyed, so it can be asked after the tip has gone.
  const Ref<DynamicToolTip> brief = Show(middle_, {.text = "Brief", .displayDuration = 1});
  const Ref<DynamicToolTip> waits =
      Show(middle_,
           {.text = "Waits", .displayDuration = 1, .showGotItButton = true, .gotItCallback = [&] {
              ++understood;
            }});
  brief->onDestroyAction = waits->onDestroyAction = [&] { ++gone; };
  Wait(1.3);
  EXPECT_FALSE(brief);
  ASSERT_TRUE(waits);
  Tap(waits->top->gotItButton->object()->worldPosition());
  EXPECT_EQ(understood, 1);
  // By the end gone is 2, one for each tip, so the tap and this call together run the destroy
  // action of the waiting tip just once.
  waits->Dismiss();
  Wait(0.3);
  EXPECT_FALSE(waits);
  EXPECT_EQ(gone, 2);
}

TEST_F(ToolTipTest, AButtonExplainsItselfOnceAtATime) {
  SceneObject* const pad = Pad("Help", {500, 900, 100, 100});
  pad->Add<Button>();
  pad->Add<DynamicToolTipButton>()->toolTipText = "This is help";
  const auto count = [&] { return pad->GetAllBelow<DynamicToolTip>().size(); };
  Frame();
  Tap(pad->worldPosition());
  Tap(pad->worldPosition());
  EXPECT_EQ(count(), 1u);
  EXPECT_EQ(pad->GetBelow<Label>()->text(), "This is help");
  Wait(3.8);
  EXPECT_EQ(count(), 0u);
  Tap(pad->worldPosition());
  EXPECT_EQ(count(), 1u);
}

TEST_F(ToolTipTest, APlaceHasOnePoint) {
  EXPECT_FALSE(placement_->PlacePropnode<DynamicToolTip>(bottomCenter));
  EXPECT_TRUE(Logged("No placement point found/set at bottomCenter"));
  SceneObject* points[2];
  for (SceneObject*& point : points) {
    point = SceneObject::Make("Point", root_);
    point->Add<DynamicPlacementPoint>()->myLocation = bottomCenter;
    // Each point gets a frame of its own, so the first holds the place before the second asks for
    // it and is refused.
    Frame();
  }
  EXPECT_TRUE(Logged("Duplicate placement points with position of bottomCenter"));
  points[1]->Destroy();
  Frame();
  auto* const placed = placement_->PlacePropnode<DynamicToolTip>(bottomCenter);
  ASSERT_TRUE(placed) << "the one that was refused took the other with it";
  EXPECT_EQ(placed->object()->parent(), points[0]);
  EXPECT_EQ(placed->object()->position(), (Vec2{1, 1}));
}

}  // namespace
