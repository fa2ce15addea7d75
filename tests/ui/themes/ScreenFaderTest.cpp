/*
 * Runs the fader, the overlay, the fading groups and the input switch against two tiny scenes, Red
 * and Green, whose flat colours let a single pixel tell which scene is on view. The constructor
 * loads Red first and then makes a fader that survives scene changes. From there each test starts
 * a change or a fade and samples it at chosen times, so the waits have to fall inside the right
 * phase.
 */
#include "app/scenes/SceneChange.h"
#include "app/scenes/SceneDictator.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Shape.h"
#include "engine/ui/touch/Input.h"
#include "tests/support/GameTest.h"
#include "ui/themes/PanelryFadeCanvasGroup.h"
#include "ui/themes/ScreenFaderV2.h"
#include "ui/themes/ScreenOverlay.h"
#include "ui/themes/UUI_EventsController.h"

class ScreenFaderTest : public GameTest {
 protected:
  ScreenFaderTest() {
    for (const char* name : {"Red", "Green"})
      Scenes::Register(
          name, Action([name] {
            // Counts how often a scene is built, which shows whether a second request loaded it
            // again.
            ++built;
            SceneObject* const back = SceneObject::Make(name);
            back->SetTag("background_image");
            back->Stretch();
            back->Add<Shape>()->SetColor(name[0] == 'R' ? Color{1, 0, 0, 1} : Color{0, 1, 0, 1});
            if (name[0] != 'R') return;
            back->Get<Shape>()->SetColor({0, 0, 1, 1});  // all of it lies behind the rest
            // Red's background is blue with a red child in front. If the two were faded one by
            // one, blue would show through the half-clear red, so a blue value of 0 proves that
            // they fade as one picture.
            SceneObject* const front = SceneObject::Make("Front", back);
            front->Stretch();
            front->Add<Shape>()->SetColor({1, 0, 0, 1});
          }));
    Scenes::Load("Red");
    Wait(0.1);
    SceneObject* const fader = Resources::Make("ui/themes/ScreenFader", nullptr);
    // Without this the load of the next scene would take the fader away in the middle of its work.
    fader->Survive();
    fader->Stretch();
    fader_ = fader->Get<ScreenFaderV2>();
    // Building Red has already been counted, and the tests count only what comes after.
    built = 0;
  }
  float Alpha() const { return fader_->Get<FadeGroup>()->alpha(); }

  static inline int built = 0;
  Ref<ScreenFaderV2> fader_;
};

TEST_F(ScreenFaderTest, HidesTheChangeBehindTheOldBackground) {
  SceneChange::FadeAndLoadScene("Green");
  // The second request comes while the first is under way and must be dropped. That is why built
  // is 1 at the end.
  SceneChange::FadeAndLoadScene("Green");
  EXPECT_TRUE(SceneChange::IsLoadingScene());
  Wait(0.1);
  EXPECT_GT(Alpha(), 0);
  EXPECT_EQ(PixelAt(Screen::visible().centre()).r, 255);  // it does not darken halfway
  EXPECT_EQ(PixelAt(Screen::visible().centre()).b, 0);    // nor does what lies behind show through
  EXPECT_TRUE(Scenes::Find("Red"));
  while (!Scenes::Find("Green")) Frame();
  // This is the first frame in which Green exists, and the picture of the old background still has
  // to cover it.
  EXPECT_GT(PixelAt(Screen::visible().centre()).r, 200);  // still the old one's
  EXPECT_TRUE(SceneChange::IsLoadingScene());
  Wait(0.3);
  EXPECT_EQ(Alpha(), 0);
  EXPECT_FALSE(SceneChange::IsLoadingScene());
  EXPECT_GT(PixelAt(Screen::visible().centre()).g, 200);
  EXPECT_EQ(built, 1);
  EXPECT_EQ(Scenes::FindTagged("background_image")->name(), "Green");
}

TEST_F(ScreenFaderTest, ComesBackWhenThereIsNoSuchScene) {
  // No scene of this name is registered. The fader must still fade back and let go of the input,
  // or the player would be stuck behind it.
  fader_->GotoScene("Blue");
  Wait(0.6);
  EXPECT_EQ(Alpha(), 0);
  EXPECT_FALSE(fader_->busy());
  EXPECT_TRUE(Scenes::Find("Red"));
  EXPECT_FALSE(fader_->Get<FadeGroup>()->blocksInput());
  EXPECT_TRUE(Logged("Scene Blue cannot be loaded"));
  EXPECT_TRUE(Logged("goes on without scene Blue"));
}

TEST_F(ScreenFaderTest, OverlayDarkensAndHoldsFingers) {
  SceneObject* const object = Resources::Make("ui/themes/ScreenOverlay", nullptr);
  auto* overlay = object->Get<ScreenOverlay>();
  const Graphic& blocker = *overlay->screenBlocker;
  EXPECT_EQ(blocker.color().a, 0);

  overlay->ToggleDarkener(true);
  EXPECT_EQ(blocker.color(), (Color{0, 0, 0, 0.78f}));
  EXPECT_TRUE(blocker.touch());
  // Touch is given back at once while the colour takes 0.4 seconds: it is still visible after 0.2
  // and gone after 0.5.
  overlay->ToggleDarkener(false, true, 0.4f);
  EXPECT_FALSE(blocker.touch());
  Wait(0.2);
  EXPECT_GT(blocker.color().a, 0);
  Wait(0.3);
  EXPECT_EQ(blocker.color().a, 0);
}

TEST_F(ScreenFaderTest, GroupsFadeWhenTheyAppear) {
  SceneObject* const object = SceneObject::Make("Group");
  // The group is switched off while it is set up, because appearing is what starts the fade.
  object->SetActive(false);
  auto* group = object->Add<FadeGroup>();
  auto* fade = object->Add<PanelryFadeCanvasGroup>();
  fade->delay = 0.5f;
  fade->duration = 0.5f;
  group->SetBlocksInput(false);
  fade->setBlockRayCastOnComplete = true;

  object->SetActive(true);
  Wait(0.4);
  object->SetActive(false);
  object->SetActive(true);  // the wait begins anew
  // By now 0.8 seconds have passed in all, more than the delay of 0.5, but only 0.4 since the
  // restart, so alpha is still 0. At 0.75 half of the fade is done, and at 1.15 it is over. Only
  // then does the group block input.
  Wait(0.4);
  EXPECT_EQ(group->alpha(), 0);
  Wait(0.35);
  EXPECT_NEAR(group->alpha(), 0.5f, 0.1f);
  EXPECT_FALSE(group->blocksInput());
  Wait(0.4);
  EXPECT_EQ(group->alpha(), 1);
  EXPECT_TRUE(group->blocksInput());

  fade->runOnce = true;
  // With runOnce set, a finished fade does not start over, so alpha stays at 1 rather than going
  // back to 0 for the delay.
  fade->Execute();
  Wait(0.1);
  EXPECT_EQ(group->alpha(), 1);
}

TEST_F(ScreenFaderTest, InputsAreSwitchedOffUntilTheNextScene) {
  SceneObject::Make("Events")->Add<UUI_EventsController>();
  UUI_EventsController::DisableInputs();
  UUI_EventsController::DisableInputs();
  EXPECT_FALSE(Input::on());
  // Switching off is not counted: one call to enable undoes two to disable.
  UUI_EventsController::EnableInputs();
  EXPECT_TRUE(Input::on());

  UUI_EventsController::DisableInputs();
  Scenes::Load("Green");
  Wait(0.1);
  EXPECT_TRUE(Input::on());
}
