#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Shape.h"
#include "engine/ui/layout/Row.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "ui/windows/backdrop/PanelryMonolithTutorialHighlights.h"

namespace {

class GameMaskOverlayTest : public WindowTest {
 protected:
  GameMaskOverlayTest() {
    row_->Add<Row>()->SetSpacing(50);
    for (SceneObject*& button : buttons_) {
      // The distance from the start of the array is the index, so the names run from B0 to B3.
      button = Pad(Concat("B", &button - buttons_), {0, 0, 200, 200}, row_);
      button->Add<Shape>()->SetRadius(0);
      button->Add<Button>()->clicked.Add(button, [this] { ++clicks_; });
    }
    // The row lays out its buttons during a frame. Read earlier, the places would all be wrong,
    // and so would each later comparison.
    Frame();
    places_ = Places();
    overlay_ = Resources::Make("ui/windows/GameMaskOverlay", root_)->GetBelow<GameMaskOverlay>();
    // Black at 0.8 leaves a fifth of the white below it: 255 * 0.2 = 51, the value expected of a
    // dimmed button.
    overlay_->SetOptions(Color{0, 0, 0, 0.8f}, 0.15f, 0.15f);
  }
  std::vector<Vec2> Places() const {
    std::vector<Vec2> places;
    for (const SceneObject* button : buttons_) places.push_back(button->worldPosition());
    return places;
  }
  void ExpectAllHome() {
    // The order must be right at once, but the places only after the row has had a frame to lay
    // itself out again.
    EXPECT_EQ(row_->children(), std::vector<SceneObject*>(buttons_, buttons_ + 4));
    Frame();
    EXPECT_EQ(Places(), places_);
    EXPECT_EQ(overlay_->overlayObjectContainer->children().size(), 0u);
  }

  SceneObject* row_ = Make("Row", {0, 800, 1080, 300});
  SceneObject* buttons_[4];
  std::vector<Vec2> places_;
  int clicks_ = 0;
  GameMaskOverlay* overlay_ = nullptr;
};

TEST_F(GameMaskOverlayTest, LiftedObjectsStandBrightAndAnswer) {
  overlay_->ShowOverlay({buttons_[2], nullptr, buttons_[1], buttons_[2]});
  Wait(0.3);
  EXPECT_EQ(Places(), places_) << "the row did not move";
  EXPECT_GT(PixelAt(places_[1]).g, 250);
  EXPECT_NEAR(PixelAt(places_[0]).g, 51, 3);
  SceneObject* const standIn = overlay_->GetStandInTransformForObject(buttons_[1]);
  ASSERT_TRUE(standIn);
  EXPECT_EQ(standIn->name(), "[MaskStandIn] B1");
  EXPECT_EQ(standIn->worldPosition(), places_[1]);
  EXPECT_EQ(overlay_->GetStandInTransformForObject(buttons_[0]), nullptr);

  Tap(places_[1]);
  Tap(places_[0]);
  EXPECT_EQ(clicks_, 1) << "only what is lifted answers";
  overlay_->SetInteractable(false);
  Tap(places_[1]);
  EXPECT_EQ(clicks_, 1);
  // The two switches are separate: the one above silences what is lifted, this one lets touches
  // through to what lies below.
  overlay_->SetBlockRaycasts(false);
  Tap(places_[0]);
  EXPECT_EQ(clicks_, 2) << "the screen below answers again";

  overlay_->CloseOverlay(true);
  ExpectAllHome();
}

TEST_F(GameMaskOverlayTest, AllComeBackWhateverEndsIt) {
  // The case that removes the overlay comes last, since the others still need it.
  const struct {
    const char* how;
    std::function<void()> end;
  } cases[] = {
      {"switched off and on", [&] { overlay_->SetEnabled(false), overlay_->SetEnabled(true); }},
      {"hidden", [&] { overlay_->object()->SetActive(false); }},
      {"closed", [&] { overlay_->CloseOverlay(true); }},
      {"removed", [&] { SceneObject::Destroy(overlay_); }},
  };
  for (const auto& c : cases) {
    // Needed after the case that hides the overlay. In the other rounds it changes nothing.
    overlay_->object()->SetActive(true);
    // The order differs from that in the row, so putting the objects back in the order given would
    // mix them up.
    overlay_->ShowOverlay({buttons_[3], buttons_[0], buttons_[2]});
    Frame();
    c.end();
    Frame();
    EXPECT_EQ(row_->children(), std::vector<SceneObject*>(buttons_, buttons_ + 4)) << c.how;
    EXPECT_EQ(Places(), places_) << c.how;
  }
}

TEST_F(GameMaskOverlayTest, AnotherShowEndsTheCloseThatStillFades) {
  std::string told;
  overlay_->OnOverlayOpened = [&] { told += "opened "; };
  overlay_->OnOverlayClosed = [&] { told += "closed "; };
  overlay_->ShowOverlay({buttons_[0]});
  overlay_->CloseOverlay([&] { told += "done "; });
  Frame();
  EXPECT_EQ(told, "opened ");
  overlay_->ShowOverlay({buttons_[3]});
  // The new show first finishes the close that was still fading. Its callback and the closed event
  // come before the second opened, and B0 is home before B3 leaves.
  EXPECT_EQ(told, "opened done closed opened ");
  EXPECT_EQ(buttons_[0]->parent(), row_);
  EXPECT_NE(buttons_[3]->parent(), row_);
  Wait(0.3);
  EXPECT_GT(PixelAt(places_[3]).g, 250);
  EXPECT_NEAR(PixelAt(places_[0]).g, 51, 3);
  overlay_->CloseOverlay();
  Wait(0.3);
  ExpectAllHome();
}

TEST_F(GameMaskOverlayTest, MoreToLiftDoesNotDarkenAtOnce) {
  overlay_->ShowOverlay({buttons_[0]});
  Frame();
  overlay_->ShowOverlay({buttons_[3]});
  Frame();
  // The dimming has only just begun. A second show must carry on from there and not jump to the
  // full 51, and the close below must fade from there too.
  EXPECT_GT(PixelAt(places_[1]).g, 200);
  overlay_->CloseOverlay();
  Frame();
  EXPECT_GT(PixelAt(places_[1]).g, 200);
}

TEST_F(GameMaskOverlayTest, WhatIsLiftedFollowsTheScreen) {
  // Tied to the right edge, the row moves when the screen grows wider, so the lifted buttons have
  // to move as well.
  row_->SetAnchors({1, 0}, {1, 0});
  row_->SetAnchored({-600, 800});
  Frame();
  overlay_->ShowOverlay({buttons_[3], buttons_[0]});
  Wait(0.3);
  const ScreenFit before = Screen::fit();
  bool isTold = false;
  overlay_->OnLiftedAgain = [&isTold] { isTold = true; };
  renderer().Resize(static_cast<int>(2 * before.pixels.x), static_cast<int>(before.pixels.y));
  Wait(0.4);
  // B1 and B2 were never lifted and show the true distance between neighbours. The lifted B3 must
  // stand just as far from B2.
  const float step = buttons_[2]->worldPosition().x - buttons_[1]->worldPosition().x;
  EXPECT_GT(buttons_[1]->worldPosition().x, places_[1].x + 100);
  EXPECT_NEAR(buttons_[3]->worldPosition().x, buttons_[2]->worldPosition().x + step, 1);
  EXPECT_GT(PixelAt(buttons_[3]->worldPosition()).g, 250) << "it is lifted again";
  EXPECT_TRUE(isTold);
  overlay_->CloseOverlay(true);
  EXPECT_EQ(row_->children(), std::vector<SceneObject*>(buttons_, buttons_ + 4));
  // The old size is put back for whatever uses the renderer next.
  renderer().Resize(static_cast<int>(before.pixels.x), static_cast<int>(before.pixels.y));
}

TEST_F(GameMaskOverlayTest, ObjectsShareTheFateOfTheirHome) {
  auto* const wide = Make("Wide", {}, row_->parent());
  // This one takes its size from its parent, so a change of parent would alter its size if nothing
  // made up for it.
  wide->Stretch(40, 900, 40, 900);
  const Rect place = wide->worldRect();
  const Ref<SceneObject> orphan = Make("Orphan", {0, 0, 10, 10}, Make("Home", {}));
  overlay_->ShowOverlay({wide, orphan, buttons_[0]});
  EXPECT_EQ(wide->worldRect(), place) << "also one that spans its parent";
  orphan->Destroy();
  const Ref<SceneObject> other = buttons_[0];
  row_->Destroy();
  Frame();
  overlay_->CloseOverlay(true);
  EXPECT_FALSE(other);
  EXPECT_EQ(wide->worldRect(), place);
  EXPECT_EQ(root_->Find("Home")->children().size(), 0u);
}

TEST_F(GameMaskOverlayTest, HighlightsGoOnStageAndBack) {
  auto* const highlights = Make("Tutorial", {})->Add<PanelryMonolithTutorialHighlights>();
  SceneObject* const stage = Make("Stage", {100, 100, 500, 500});
  // With nothing highlighted this must do no harm, and an index past the end gives null.
  highlights->UnhighlightCurrent();
  highlights->Highlights = {buttons_[2], buttons_[1]};
  EXPECT_EQ(highlights->HighlightByIndex(5, stage), nullptr);
  for (const int index : {1, 0}) {
    SceneObject* const shown = highlights->HighlightByIndex(index, stage);
    ASSERT_EQ(shown, highlights->Highlights[index]);
    EXPECT_EQ(shown->parent(), stage);
    Frame();
    EXPECT_EQ(Places(), places_);
    highlights->UnhighlightCurrent();
    ExpectAllHome();
  }
}

}  // namespace
