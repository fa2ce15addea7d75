/*
 * Checks what a player sees and can touch while windows come, go and follow each other. The tests
 * share the window manager popups_ and let time pass with Wait and Frame, reading position, alpha
 * and active state in between. The first sends whole windows through the manager, the next two
 * call its background handler directly, and the last listens to the manager's open and close
 * events.
 */
#include "engine/ui/FadeGroup.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/windows/KVQWindowSetting.h"
#include "ui/windows/backdrop/WGWindowBackgroundHandler.h"
#include "ui/windows/moves/WindowTransitionTween.h"

namespace {

using Background = WGWindowBackgroundType;

class WindowMovesTest : public WindowTest {
 protected:
  // False for a window without a FadeGroup, so such a window cannot pass the check that it answers
  // once it has arrived.
  static bool Answers(const Component* window) {
    return window->Get<FadeGroup>() && FadeGroup::TakesInput(window->object());
  }
};

TEST_F(WindowMovesTest, WindowsLeaveOnTheOtherSideWhenAnotherFollows) {
  struct Case {
    const char* enters;
    Vec2 alone, followed;  // where it leaves to
  };
  // Alone, a window goes back to the side it came from: Left ends at x = -2160. With another
  // behind it, it goes on to the far side, x = 2160. Fade stays in its place in both cases.
  for (const Case& c : {Case{"Left", {-2160, 0}, {2160, 0}}, Case{"Right", {2160, 0}, {-2160, 0}},
                        Case{"Up", {0, 3840}, {0, -3840}}, Case{"Down", {0, -3840}, {0, 3840}},
                        Case{"Fade", {0, 0}, {0, 0}}}) {
    SCOPED_TRACE(c.enters);
    for (const bool followed : {false, true}) {
      const auto parts = Concat("<WGWindow dontDestroyOnDisable='true'/>",
                                "<WindowTransitionTween enterDirection='", c.enters, "'/>");
      WriteWindow("RedWindow", "", parts);
      StartOver();
      Screen::Start();
      // Each round starts over with a manager of its own, so popups_ has to be set again before a
      // window is shown.
      popups_ = Resources::Make("ui/windows/WGWindowManager", nullptr)->GetBelow<WGWindowManager>();
      auto* const window = popups_->ShowPanelryMonolith<RedWindow>();
      if (followed) popups_->ShowPanelryMonolith<GreenWindow>();
      Wait(0.25);
      EXPECT_FALSE(Answers(window)) << "on its way in";
      Wait(0.5);
      EXPECT_TRUE(Answers(window));
      EXPECT_EQ(window->object()->anchored(), Vec2());
      EXPECT_EQ(window->Get<FadeGroup>()->alpha(), 1);

      popups_->CloseCurrentWindow();
      EXPECT_FALSE(Answers(window));
      // Read straight after the close, before a frame has passed: the green window is still in the
      // queue.
      EXPECT_EQ(popups_->HasQueuedWindows(), followed) << "the next one need not wait";
      // Leaving takes more than 0.25 s and no more than 0.35 s. The place is read only once the
      // window is switched off, so it is the end of the way.
      Wait(0.25);
      EXPECT_TRUE(window->object()->active());
      Wait(0.1);
      EXPECT_FALSE(window->object()->active());
      EXPECT_EQ(window->object()->anchored(), followed ? c.followed : c.alone);
    }
  }
}

TEST_F(WindowMovesTest, EachBackgroundHasItsPictures) {
  struct Case {
    Background type;
    const char* pictures;
    bool layer;
    float alpha;
  };
  const Case cases[] = {
      {Background::DARKEN, "Darken ", true, 1},
      {Background::VIGNETTE, "Vignette ", true, 1},
      {Background::VIGNETTE_DARK, "VignetteDark ", true, 1},
      {Background::INVISIBLE, "", true, 0},
      {Background::BLUR_TRANSLUCENT, "Blurred ", true, 1},
      {Background::EXCLUSIVE, "Blurred ", true, 0},
      {Background::UNBLOCKED, "", false, 0},
      {Background::BLUR_EXCLUSIVE, "Blurred ", true, 1},
  };
  WGWindowBackgroundHandler& handler = *popups_->backgroundHandler;
  const SceneObject& layer = *handler.alphaCanvas->object();
  auto* const setting = Make("Window", {})->Add<KVQWindowSetting>();
  // One handler goes through the types in turn, so a picture left on from the type before would
  // add its name to the string. EXCLUSIVE has its picture on at alpha 0, while UNBLOCKED switches
  // off the layer itself.
  for (const Case& c : cases) {
    setting->backgroundType = c.type;
    handler.HandleWindowShowing(setting);
    Wait(0.5);
    std::string pictures;
    for (SceneObject* picture : layer.children())
      if (picture->active()) pictures += picture->name() + " ";
    EXPECT_EQ(pictures, c.pictures) << ToText(c.type);
    EXPECT_EQ(layer.active(), c.layer) << ToText(c.type);
    EXPECT_EQ(handler.alphaCanvas->alpha(), c.alpha) << ToText(c.type);
  }
}

TEST_F(WindowMovesTest, ABackgroundThatIsWantedAgainComesBackFromWhereItWas) {
  WGWindowBackgroundHandler& handler = *popups_->backgroundHandler;
  const auto alpha = [&] { return handler.alphaCanvas->alpha(); };
  handler.HandleWindowShowing(nullptr);
  Wait(0.5);
  handler.CloseBackgrounds();
  Wait(0.1);
  const float left = alpha();
  EXPECT_GT(left, 0);
  EXPECT_LT(left, 1);
  handler.HandleWindowShowing(nullptr);
  // Every frame must be brighter than the one before, beginning with what the broken-off fade had
  // left. The ASSERT also ends the loop should alpha stand still below 1.
  for (float before = left; alpha() < 1; before = alpha()) {
    Frame();
    ASSERT_GT(alpha(), before);
  }
  // Two changes in one frame leave nothing dark behind.
  handler.CloseBackgrounds();
  handler.HandleWindowShowing(nullptr);
  handler.CloseBackgrounds();
  Wait(0.5);
  EXPECT_FALSE(handler.alphaCanvas->object()->active());
}

TEST_F(WindowMovesTest, ListenersLearnWhetherAWindowCoversAll) {
  std::string opened;
  popups_->onWindowOpened.Add([&](bool exclusive) { opened += exclusive ? "all " : "part "; });
  popups_->onWindowClosed.Add([&] { opened += "closed "; });
  popups_->GetWindow<RedWindow>()->GetOrAdd<KVQWindowSetting>()->backgroundType =
      Background::EXCLUSIVE;
  popups_->ShowPanelryMonolith<RedWindow>();
  // Red is still open, so Green is not told yet. The close then brings "closed" and Green's
  // "part", and since no time passes here, the events must come within the calls.
  popups_->ShowPanelryMonolith<GreenWindow>();
  popups_->CloseCurrentWindow();
  EXPECT_EQ(opened, "all closed part ");
}

}  // namespace
