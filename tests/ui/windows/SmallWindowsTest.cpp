/*
 * Tries small windows and screen parts one at a time: a word's definition card, a proxy that holds
 * the popup queue, a mask that takes a tap, a text HUD, parts that fade as a level ends, and a
 * blur. A test shows its subject through popups_ or flyouts_, or makes it under root_, then moves
 * time on with Wait or Frame and reads texts, alphas or pixels. A Ref to a window turns false when
 * that window is gone, which is how closing is checked.
 */
#include "engine/data/Json.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Shape.h"
#include "platform/ClipboardHelper.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/windows/FlyoutDefinition.h"
#include "ui/windows/KVQHUDWindow.h"
#include "ui/windows/WGGameSceneFlyoutProxy.h"
#include "ui/windows/backdrop/BlurCanvas.h"
#include "ui/windows/backdrop/PanelryClickableMask.h"
#include "ui/windows/moves/AnimatedTransitionUIElement.h"

namespace {

int leftWhileLoading = 0;
const Step<> left(kAllGames, DisplayWordDefinition::LeftWhileLoading(), 0,
                  [] { ++leftWhileLoading; });

using SmallWindowsTest = WindowTest;

TEST_F(SmallWindowsTest, ADefinitionGoesAfterAWhileOrAtATouch) {
  for (const bool touched : {false, true}) {
    leftWhileLoading = 0;
    const Ref<DisplayWordDefinition> card = flyouts_->ShowPanelryMonolith<DisplayWordDefinition>();
    ASSERT_TRUE(card);
    card->OpenButLoad("CAT");
    Wait(0.9);
    EXPECT_EQ(card->wordText->text(), "CAT");
    EXPECT_EQ(card->definitionText->text(), " .  . ");
    EXPECT_EQ(card->Get<FadeGroup>()->alpha(), 1);
    EXPECT_TRUE(card->object()->FindBelow("NoConnection")->active());

    if (touched) {
      Tap(corner_);
      EXPECT_EQ(leftWhileLoading, 1);
    } else {
      // The definition arrives at 0.9 s and restarts the card's time: 2.4 s later, 3.3 s after
      // opening, it is still opaque. After 0.2 s more the fade is under way, so the tap below
      // finds a card that is already leaving.
      card->Init(Json::Parse(R"({"lookup": "CAT", "lexical_category": "Noun"})").value());
      EXPECT_EQ(card->wordTypeText->text(), "noun");
      Wait(2.4);
      EXPECT_EQ(card->Get<FadeGroup>()->alpha(), 1) << "its time began anew";
      Wait(0.2);
      EXPECT_EQ(leftWhileLoading, 0);
    }
    Tap(corner_);  // does not begin the fade again
    Wait(0.4);
    EXPECT_FALSE(card);
    EXPECT_FALSE(flyouts_->HasQueuedWindows());
  }
}

TEST_F(SmallWindowsTest, ADefinitionGivesWayToTheNextWindowButNotToThatOfItsWord) {
  const auto* const words = popups_->ShowPanelryMonolith<RedWindow>();
  Wait(0.3);
  const Ref<DisplayWordDefinition> card = flyouts_->ShowPanelryMonolith<DisplayWordDefinition>();
  card->OpenButLoad("CAT");
  // Green merely waits behind Red here, so the card must outlast the next second; it goes when Red
  // closes and Green takes the screen.
  popups_->ShowPanelryMonolith<GreenWindow>();
  Wait(1);
  EXPECT_TRUE(card);
  KVQWindow::CloseWindow(words->object());
  Wait(0.6);
  EXPECT_EQ(Seen(*popups_), "GreenWindow");
  EXPECT_FALSE(card);
}

// It appears a moment after the tap on its word; a second finger may be quicker.
TEST_F(SmallWindowsTest, ADefinitionDoesNotComeOverWhatHeHasTappedMeanwhile) {
  int tapped = 0;
  // The pad spans 440 to 640 across and 860 to 1060 down, so a tap at middle_ (540, 960) hits it.
  Button* const store = Pad("Store", {440, 860, 200, 200})->Add<Button>();
  store->clicked.Add([&] { ++tapped; });
  const Ref<DisplayWordDefinition> card = flyouts_->ShowPanelryMonolith<DisplayWordDefinition>();
  card->OpenButLoad("CAT");
  Tap(middle_);
  EXPECT_EQ(tapped, 1);
  Wait(0.3);
  EXPECT_FALSE(card);
}

TEST_F(SmallWindowsTest, AProxyHoldsThePopupsWhileItsPanelShows) {
  int shown = 0;
  // The callback runs when the proxy's turn comes, not inside this call, and Red waits until the
  // proxy is closed.
  popups_->ShowPanelryMonolith<WGGameSceneFlyoutProxy>()->setCallback([&] { ++shown; });
  popups_->ShowPanelryMonolith<RedWindow>();
  EXPECT_EQ(shown, 0);
  Wait(0.3);
  EXPECT_EQ(shown, 1);
  EXPECT_EQ(Seen(*popups_), "WGGameSceneFlyoutProxy");
  popups_->GetWindow<WGGameSceneFlyoutProxy>()->Close();
  Wait(0.3);
  EXPECT_EQ(Seen(*popups_), "RedWindow");
}

TEST_F(SmallWindowsTest, AMaskWaitsForItsTap) {
  WriteResource("game/WordGame/Generic/Moldkits/Windows/PanelryClickableMask.xml",
                "<object name='PanelryClickableMask' stretch='0 0 0 0'><Image/><Button/>"
                "<PanelryClickableMask button='PanelryClickableMask'/></object>");
  int clicks = 0;
  const Ref<PanelryClickableMask> mask = popups_->ShowPanelryMonolith<PanelryClickableMask>();
  Wait(0.3);
  Tap(corner_);
  ASSERT_TRUE(mask) << "without an action, a tap does nothing";
  mask->OnClickAction = [&] { ++clicks; };
  Tap(corner_);
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(mask);
}

TEST_F(SmallWindowsTest, TheHudShowsATextAsItChanges) {
  // No HUD exists yet, so this text reaches nobody and the HUD made next stays hidden.
  KVQHUDWindow::SetupHUD("Nobody", [] { return std::string("hears this"); });
  auto* const hud = Resources::Make("ui/windows/KVQHUDWindow", root_)->GetBelow<KVQHUDWindow>();
  Frame();
  EXPECT_FALSE(hud->uiobject->active());
  int number = 1;
  // The function is asked again as frames pass, and it reads number by reference, so the change to
  // 2 shows without another SetupHUD.
  KVQHUDWindow::SetupHUD("Pool", [&] { return ToText(number); });
  Frame();
  EXPECT_EQ(hud->title->text(), "Pool");
  EXPECT_EQ(hud->nfo->text(), "1");
  number = 2;
  Frame();
  EXPECT_EQ(hud->nfo->text(), "2");
  hud->copyButton->clicked();
  EXPECT_EQ(ClipboardHelper::clipBoard(), "2");
  Tap(hud->uiobject->Find("Close")->worldPosition());
  EXPECT_FALSE(hud->uiobject->active());
  EXPECT_EQ(hud->nfo->text(), "");
}

TEST_F(SmallWindowsTest, PartsOfTheGameSceneFadeWithTheLevel) {
  // Static, so that the captureless lambda below can name it.
  static Event<> completes;
  const auto add = [&](float outDelay) {
    SceneObject* const pad = Pad("Hint", {0, 0, 100, 100});
    pad->Add<Button>();
    auto* const element = pad->Add<AnimatedTransitionUIElement>();
    element->outDelay = outDelay;
    element->TransitionIn = true;
    Frame();
    return element;
  };
  EXPECT_FALSE(add(0)->enabled()) << "no level runs here";

  AnimatedTransitionUIElement::LevelFlow().answer = [] {
    return AnimatedTransitionUIElement::Flow{&completes, 0.5f};
  };
  // Its own delay of 9 s is cut to the level's 0.5 s: still opaque 0.45 s after completes(), gone
  // by 0.8 s.
  auto* const element = add(9);
  const auto alpha = [&] { return element->Get<FadeGroup>()->alpha(); };
  EXPECT_EQ(alpha(), 0);
  Wait(0.3);
  EXPECT_EQ(alpha(), 1);
  completes();
  EXPECT_FALSE(element->Get<Button>()->interactable());
  Wait(0.45);
  EXPECT_EQ(alpha(), 1);
  Wait(0.35);
  EXPECT_EQ(alpha(), 0) << "no later than the level itself";
  // LevelFlow is shared, so an answer left here would make later elements believe that a level
  // runs.
  AnimatedTransitionUIElement::LevelFlow().answer = nullptr;
}

TEST_F(SmallWindowsTest, ABlurShowsTheScreenSoftly) {
  Put<Shape>({0, 0, 540, 1920})->SetRadius(0);
  SceneObject* const pause = SceneObject::Make("Pause", root_);
  pause->Stretch();
  auto* const blur = pause->Add<BlurCanvas>();
  // The white half ends at x = 540. The point edge lies 8 pixels beyond it, near enough for the
  // blur to lighten; left and right, 240 and 260 pixels away, must keep their pure colours.
  const Vec2 edge{548, 960}, left{300, 960}, right{800, 960};
  Frame();
  EXPECT_EQ(PixelAt(edge).r, 0);
  blur->DoBlur();
  EXPECT_GT(PixelAt(edge).r, 50);
  EXPECT_LT(PixelAt(edge).r, 200);
  EXPECT_EQ(PixelAt(left).r, 255);
  EXPECT_EQ(PixelAt(right).r, 0);
  blur->StopBlur();
  EXPECT_EQ(PixelAt(edge).r, 0);
}

}  // namespace
