/*
 * Opens overlay scenes above the running lobby and checks what is drawn, what takes touches and
 * which window manager answers while they stand, and that closing them gives the lobby back. The
 * fixture writes two small scenes, each with its own manager, and puts a yellow mark in the corner
 * of the lobby: a yellow pixel there means the lobby is in sight, a black one that an overlay
 * covers it. Closing callbacks add letters to one string, so their order can be compared. A scene
 * comes some frames after it is asked for, so tests wait before they look for it.
 */
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/Shape.h"
#include "tests/support/GameTest.h"
#include "ui/menus/settings/WGLanguageSelectPopup.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/overlay/OverlayWindowManager.h"
#include "ui/popups/PanelryDynamicPlacementManager.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/DescribeWindowManager.h"
#include "ui/windows/OneAtATime.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

// Each overlay gets a manager type of its own, so a test can tell from the instance which scene a
// window request was routed to.
struct LowerWindow : KVQWindow {};
struct LowerManager : OverlayWindowManager<LowerManager, LowerWindow> {};
struct UpperWindow : KVQWindow {};
struct UpperManager : OverlayWindowManager<UpperManager, UpperWindow> {};
// The two screens are empty; only whether they are running matters, as that shows which one is up.
struct FirstScreen : Component {};
struct SecondScreen : Component {};

namespace {

// The names given here are the tags by which WriteScene places the managers in its XML.
const auto lower = DescribeWindowManager<LowerManager, LowerWindow>("LowerManager", "LowerWindow");
const auto upper = DescribeWindowManager<UpperManager, UpperWindow>("UpperManager", "UpperWindow");
DESCRIBE(FirstScreen, Component) {}
DESCRIBE(SecondScreen, Component) {}
// The lower one comes first in the order, as the clubs do before the store.
const WindowRoute lowerRoute(kAllGames, WindowRoutes::Windows(), 1, LowerManager::Host);
// With both scenes open, the upper manager must be found although its number is the later one, so
// the order alone does not decide.
const WindowRoute upperRoute(kAllGames, WindowRoutes::Windows(), 2, UpperManager::Host);

// These have to go with the scene files written in the constructor: the lower type opens the scene
// with LowerManager, the upper type the one with UpperManager.
constexpr SceneType kLower = SceneType::Library, kUpper = SceneType::Pets;
constexpr Rgba kYellow{255, 255, 0}, kBlack{0, 0, 0};
constexpr Vec2 kCorner{60, 60};

// In the real lobby, with a yellow mark on a canvas of its own.
class OverlaySceneTest : public GameTest {
 protected:
  // The scene files are written before the lobby is entered. Windows that the lobby opens by
  // itself are then closed, and given a second to go, so that nothing but an overlay can hide the
  // mark.
  OverlaySceneTest() {
    WriteScene("TheLibraryScene", "LowerManager");
    WriteScene("LXQPetsScene", "UpperManager");
    for (const char* name : {"FirstScreen", "SecondScreen"})
      WriteResource(Concat("test/Screens/", name, ".xml"),
                    Concat("<object name='", name, "'><", name, "/></object>"));
    App::Player()->SetLevel(3);
    Enter(SceneType::Lobby);
    Wait(1);
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(1);
    mark_ = SceneObject::Make("Mark", SceneObject::Make("Marks"));
    mark_->SetWorldPosition(kCorner);
    // The same yellow as kYellow, with channels from 0 to 1 instead of 0 to 255.
    mark_->Add<Shape>()->SetColor({1, 1, 0});
    // Being touchable, the mark would take the hit in the corner if the overlay let touches
    // through.
    mark_->Get<Shape>()->SetTouch(true);
    mark_->Add<Canvas>()->SetOrder(5);
    // Kept from before any overlay opens, to check later that Instance gives the lobby's own mask
    // again.
    spotlight_ = GameMaskOverlay::Instance();
  }

  // As the game's own, it goes before the real scene of that name.
  void WriteScene(const std::string& name, const char* manager) const {
    WriteResource(
        "test/Scenes/" + name + "@Lexomire.xml",
        Concat("<use template='ui/overlay/scene'><at path='Screens'><MoldkitsFromFolder "
               "folder='Moldkits/Screens'/></at><at path='Manager'><",
               manager, " moldkitsFromFolder='Windows' backgroundHandler='Manager'/></at></use>"));
  }
  // Goes through the game and not to a manager, so the routes decide where the popup appears.
  static void ShowPopup() { MetaGame().ShowPanelryMonolith<WGLanguageSelectPopup>(); }
  Action Note(const char* letter) {
    return [this, letter] { said_ += letter; };
  }
  // Gives null if the scene has not come within three frames.
  OverlayScene* Opened(SceneType type, Action whenClosed = {}) {
    OverlayScene::Open(type, {}, std::move(whenClosed));
    Frames(3);
    return OverlayScene::Find(type);
  }
  static void PressBack() {
    Input::Feed({.kind = RawInput::kKey, .key = {.key = "Back"}});
    Wait(0.5);
  }
  // Counts the scene objects themselves, so one left behind is noticed even where IsOpen says no.
  static size_t Count() { return Scenes::FindAll<OverlayScene>(true).size(); }

  SceneObject* mark_;
  GameMaskOverlay* spotlight_;
  std::string said_;
};

TEST_F(OverlaySceneTest, HidesWhatIsBelowAndGivesItBack) {
  // Runs while the scene closes. By then the lobby's mask must be back, and the popup asked for
  // here must go to the lobby's manager, not to the one that is leaving.
  OverlayScene* const scene = Opened(kLower, [&] {
    EXPECT_EQ(GameMaskOverlay::Instance(), spotlight_);
    ShowPopup();
  });
  ASSERT_TRUE(scene);
  EXPECT_EQ(PixelAt(kCorner), kBlack);
  EXPECT_EQ(Screen::Hit(kCorner)->object(), scene->object());
  // While the overlay stands, the mask and the placement manager that Instance gives must be the
  // ones under the scene, or they would work unseen below it.
  EXPECT_TRUE(GameMaskOverlay::Instance()->object()->IsBelow(scene->object()));
  EXPECT_TRUE(PanelryDynamicPlacementManager::Instance()->object()->IsBelow(scene->object()));
  EXPECT_TRUE(OverlayScene::IsInSight(WGFlyoutManager::Instance()->object()));
  ShowPopup();
  Wait(0.5);
  EXPECT_TRUE(LowerManager::Instance()->HasQueuedWindows() && Sees("WGLanguageSelectPopup"));

  scene->Close();
  // The second call must do nothing: running the callback again would ask for another popup.
  scene->Close();
  Wait(0.5);
  EXPECT_TRUE(WGWindowManager::Instance()->HasQueuedWindows() && Sees("WGLanguageSelectPopup"));
  PressBack();
  Wait(0.5);
  EXPECT_EQ(PixelAt(kCorner), kYellow);
  EXPECT_EQ(Count(), 0u);
  EXPECT_FALSE(Logged("Not Called"));
}

TEST_F(OverlaySceneTest, TheBackKeyClosesWindowThenScreenThenScene) {
  OverlayScene* const scene = Opened(kLower, Note("closed"));
  const Component* const shelves = scene->ShowScreen<FirstScreen>();
  scene->ShowScreen<SecondScreen>();
  // Showing the screen that is already up must add no step to go back through: a single press of
  // the key later leads to the first screen.
  const Component* const book = scene->ShowScreen<SecondScreen>();
  ShowPopup();
  Wait(0.5);
  PressBack();
  EXPECT_TRUE(!LowerManager::Instance()->HasQueuedWindows() && book->running());
  EXPECT_FALSE(shelves->running());
  PressBack();
  EXPECT_TRUE(shelves->running() && !book->running());
  // One that has come up below, unseen, stays there.
  WGWindowManager::Instance()->ShowPanelryMonolith<WGLanguageSelectPopup>();
  Wait(0.5);
  PressBack();
  // The overlay takes the key although a popup is open below, and that popup is still there
  // afterwards.
  EXPECT_EQ(said_, "closed");
  EXPECT_TRUE(Sees("WGLanguageSelectPopup"));
}

TEST_F(OverlaySceneTest, OpeningTwiceGivesOneScene) {
  OverlayScene::Open(
      kLower, [&](OverlayScene&) { said_ += "a"; }, Note("A"));
  Frame();
  OverlayScene::Open(
      kLower, [&](OverlayScene&) { said_ += "b"; }, Note("B"));
  Frames(3);
  OverlayScene::Open(kLower, [&](OverlayScene&) { said_ += "c"; });
  Frames(3);
  EXPECT_EQ(Count(), 1u);
  OverlayScene::Close(kLower);
  // The second opening came while the scene was still on its way, so "b" took the place of "a";
  // "c" ran on the scene already open. Closing then ran both closing notes, in the order in which
  // they were given.
  EXPECT_EQ(said_, "bcAB");

  EXPECT_TRUE(Opened(kLower));  // asked for in the frame in which it closed
  EXPECT_EQ(Count(), 1u);
  OverlayScene::Close(kLower);
  EXPECT_EQ(PixelAt(kCorner), kYellow);
}

TEST_F(OverlaySceneTest, OverlaysStandOnOverlays) {
  OverlayScene* const below = Opened(kLower, Note("L"));
  Opened(kUpper);
  // Closing the upper scene must hand the routes back to the lower manager, not to the lobby's,
  // and the lobby stays covered.
  EXPECT_EQ(WindowRoutes::Windows().Find(), UpperManager::Instance());
  PressBack();
  EXPECT_EQ(WindowRoutes::Windows().Find(), LowerManager::Instance());
  EXPECT_EQ(SceneDictator::GetOverlayedSceneType(), kLower);
  EXPECT_EQ(PixelAt(kCorner), kBlack);

  Opened(kUpper, Note("U"));
  // Closing the lower scene takes the upper one with it, and the upper one's callback runs first,
  // hence "UL".
  below->Close();
  EXPECT_EQ(said_, "UL");
  EXPECT_EQ(PixelAt(kCorner), kYellow);
  EXPECT_EQ(Count(), 0u);
}

// The window that leads here leaves others behind, and may come back before them.
TEST_F(OverlaySceneTest, WhatWaitsBelowComesOnlyOnceTheSceneIsGone) {
  const auto show = [](bool isFlyout) -> Component* {
    MetaGameBehavior& game = MetaGame();
    return isFlyout ? static_cast<Component*>(game.ShowPanelryFlyOut<WGMessagePopup>())
                    : game.ShowNext<WGMessagePopup>();
  };
  for (const bool isFlyout : {false, true}) {
    SCOPED_TRACE(isFlyout ? "fly-out" : "window");
    const Component* const first = show(isFlyout);
    // This second window has to wait behind the first, so it is the one that could wrongly appear
    // once the first closes.
    isFlyout ? void(MetaGame().ShowPanelryFlyOut<WGLanguageSelectPopup>()) : ShowPopup();
    Wait(0.5);
    // Opened while the first window still stands. When the scene closes later, its callback asks
    // for the message popup again, which then meets the language popup still waiting below.
    OverlayScene::Open(kLower, {}, [&] { show(false); });
    KVQWindow::CloseWindow(first->object());
    Wait(1);
    ASSERT_TRUE(OverlayScene::Find(kLower));
    EXPECT_FALSE(Scenes::FindFirst<WGLanguageSelectPopup>());
    EXPECT_FALSE(OneAtATime::IsCovered(OverlayScene::Find(kLower)->object()));

    // Both kinds of window must still work inside the scene, and closing them must not bring up
    // the one that waits below.
    for (const bool isOwnFlyout : {false, true}) {
      show(isOwnFlyout);
      Wait(0.5);
      EXPECT_TRUE(Sees("WGMessagePopup"));
      PressBack();
    }
    EXPECT_FALSE(Sees("WGLanguageSelectPopup"));
    PressBack();
    EXPECT_EQ(Count(), 0u);
    // A fly-out stands in front of the window that has come back; else that one has to close first.
    for (const bool isLanguagesTurn : {isFlyout, !isFlyout}) {
      // With a fly-out the turns are {true, false}: languages first, then the message. With a
      // window they are {false, true}: the message first, then languages. Exactly one of the two
      // is in sight each time.
      Wait(0.5);
      EXPECT_EQ(Sees("WGLanguageSelectPopup"), isLanguagesTurn);
      EXPECT_NE(Sees("WGMessagePopup"), isLanguagesTurn);
      PressBack();
    }
    Wait(0.5);
    EXPECT_FALSE(Sees("WGMessagePopup") || Sees("WGLanguageSelectPopup"));
  }
}

TEST_F(OverlaySceneTest, WhatWaitsBelowComesForTheSceneThatAsksForItToo) {
  const Component* const first = MetaGame().ShowPanelryFlyOut<WGMessagePopup>();
  MetaGame().ShowPanelryFlyOut<WGLanguageSelectPopup>();
  Wait(0.5);
  OverlayScene::Open(kLower);
  KVQWindow::CloseWindow(first->object());
  Wait(1);
  ASSERT_TRUE(OverlayScene::Find(kLower));
  EXPECT_FALSE(Sees("WGLanguageSelectPopup"));
  // The same popup is already waiting below. Asked for from the scene, it shows at once, and that
  // uses up the waiting request: after the scene has closed it does not come a second time.
  MetaGame().ShowPanelryFlyOut<WGLanguageSelectPopup>();
  Wait(0.5);
  EXPECT_TRUE(Sees("WGLanguageSelectPopup"));
  PressBack();
  EXPECT_EQ(Count(), 1u);
  PressBack();
  Wait(0.5);
  EXPECT_FALSE(Sees("WGLanguageSelectPopup"));
}

TEST_F(OverlaySceneTest, ALinkToTheSceneBelowClosesWhatGivesWay) {
  Opened(kLower)->givesWay = false;
  Opened(kUpper);
  // Stands for the moment before another scene shows. Only overlays that give way are closed by
  // it, so the lower one, told not to, stays while the upper one goes.
  BehaviorHooks::Get().sceneWillShow.Run();
  EXPECT_TRUE(OverlayScene::IsOpen(kLower));
  EXPECT_FALSE(OverlayScene::IsOpen(kUpper));
}

TEST_F(OverlaySceneTest, GoesWithTheSceneBelowWheneverThatIsReplaced) {
  // For -1 the change is asked for before the opening, for 0 in the same frame right after it; 1
  // and 5 catch the overlay on its way or already open. In each case it must go with the scene
  // below.
  for (const int later : {-1, 0, 1, 5}) {  // frames from the opening to the change
    SCOPED_TRACE(later);
    if (later < 0) Scenes::Load("LaunchScene");
    OverlayScene::Open(kLower, {}, Note("called into a scene that is gone"));
    Frames(later);
    if (later >= 0) Scenes::Load("LaunchScene");
    Frames(5);
    EXPECT_EQ(Count(), 0u);
    EXPECT_FALSE(OverlayScene::IsOpen(kLower));
    EXPECT_TRUE(OverlayScene::IsInSight(WGWindowManager::Instance()->object()));
  }
  // None of the four rounds may run its closing callback, since that would act on a scene that no
  // longer exists.
  EXPECT_EQ(said_, "");
  EXPECT_TRUE(Opened(kLower));
}

TEST_F(OverlaySceneTest, NobodyWaitsForASceneThatDoesNotCome) {
  OverlayScene::Open(
      kLower, [&](OverlayScene&) { said_ += "seen "; }, Note("called off"));
  // Called before a single frame has passed: the opening callback must never run, but the closing
  // one still does, so whoever waits for the end is told.
  OverlayScene::Close(kLower);
  for (int i = 0; i < 4; ++i) EXPECT_EQ(PixelAt(kCorner), kYellow);
  EXPECT_EQ(Count(), 0u);
  EXPECT_EQ(said_, "called off");

  EXPECT_FALSE(OverlayScene::Open(SceneType::GameMode02));
  EXPECT_TRUE(Logged("There is no scene"));
  MetaGame().LoadScene(SceneType::Lobby, false);
  // With a change of scene under way, opening is refused.
  EXPECT_FALSE(OverlayScene::Open(kLower));
}

TEST_F(OverlaySceneTest, ATutorialThatLedHereCanStillEndItsSpotlight) {
  SceneObject* const home = mark_->parent();
  spotlight_->ShowOverlay({mark_});
  Opened(kLower);
  // The call goes to whichever mask Instance gives while the overlay stands, yet it has to end the
  // spotlight begun in the lobby and put the mark back under its first parent.
  GameMaskOverlay::Instance()->CloseOverlay(true);
  EXPECT_EQ(mark_->parent(), home);
}

}  // namespace
