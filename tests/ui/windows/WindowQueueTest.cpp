/*
 * Drives the window queues of popups and flyouts: a manager shows one window at a time, and its
 * end brings the next. ShowPanelryMonolith makes and queues a window that comes alive later, so
 * tests set its fields straight after the call and Wait before they look. Results are read through
 * Seen, the close actions, pixels of the background, and `changes`, which gains a word when the
 * windows turn busy or idle. Tests that need several fresh worlds call StartOver and make a new
 * manager themselves.
 */
#include "app/GameTypes.h"
#include "app/NotificationCenter.h"
#include "app/behavior/GameplayBehavior.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Shape.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/windows/backdrop/WGWindowBackgroundHandler.h"

// Finds that it has nothing to show.
struct ShyWindow : PlainWindow {
  bool early = false;
  void OnCreated() override {
    if (early) OnEnabled();
  }
  void OnEnabled() override { KVQWindow::CloseWindow(object()); }
};

struct LastingWindow : PlainWindow {
  // Static, so that the answer can be read after the window is gone.
  static inline std::string end;
  // Disabling happens on a close and on the loss of the scene alike, so WasClosed has to tell them
  // apart at this point.
  void OnDisabled() override { end = KVQWindow::WasClosed(this) ? "closed" : "gone"; }
};

namespace {

const Describe<ShyWindow, PlainWindow> shy("ShyWindow");
const Describe<LastingWindow, PlainWindow> lasting("LastingWindow");

std::string changes;
const Step<bool> changed(kAllGames, WGWindowManager::WindowsChanged(), 0,
                         [](bool any) { changes += any ? "busy " : "idle "; });

// Parts for a window that takes 0.25 s to come in and 0.18 s to leave; tests pass them in place of
// an empty string to strike while a window still moves.
constexpr const char* kMoves =
    "<WGWindow/><WindowTransitionTween tweenDuration='0.25' exitDuration='0.18'/>";

class WindowQueueTest : public WindowTest {
 protected:
  WindowQueueTest() { changes.clear(); }
  // The KVQWindow stands on the same object. RedWindow is written without one, yet it is there as
  // soon as ShowPanelryMonolith returns.
  KVQWindow* Own(const PlainWindow* window) { return window->Get<KVQWindow>(); }
};

TEST_F(WindowQueueTest, ShowsOneAfterAnotherOverOneBackgroundWithoutAFlash) {
  for (const char* name : {"RedWindow", "GreenWindow", "BlueWindow"})
    WriteWindow(name, "color='#ffffff'", kMoves);
  // A bright screen to stand behind the windows. corner_ (60, 60) lies outside a window's square,
  // which spans 340 to 740 across, so its pixel tells of the background alone.
  Make("Screen", {0, 0, 1080, 1920})->Add<Shape>()->SetRadius(0);
  auto* const behind = root_->Find("Screen");
  behind->MoveToBack();
  const Rgba bright = PixelAt(corner_);

  popups_->ShowPanelryMonolith<RedWindow>();
  popups_->ShowPanelryMonolith<GreenWindow>();
  popups_->ShowPanelryMonolith<BlueWindow>();
  EXPECT_EQ(popups_->GetActiveAndQueuedWindowCount(), 3);
  EXPECT_EQ(Seen(*popups_), "") << "its callers may still set it up";
  Wait(0.6);
  const Rgba dark = PixelAt(corner_);
  EXPECT_LT(dark.r, bright.r / 2);

  for (const char* name : {"RedWindow", "GreenWindow", "BlueWindow"}) {
    EXPECT_EQ(Seen(*popups_), name);
    popups_->CloseCurrentWindow();
    if (std::string_view(name) == "BlueWindow") break;
    // A flash would be a frame in which the background lightens between two windows. These looks
    // also carry time on, since the next round expects the next window without a Wait.
    for (int i = 0; i < 36; ++i) ASSERT_EQ(PixelAt(corner_), dark) << name << ", frame " << i;
  }
  Wait(0.6);
  EXPECT_EQ(PixelAt(corner_), bright);
  // One busy and one idle for the whole row, with nothing between windows.
  EXPECT_EQ(changes, "busy idle ");
  EXPECT_FALSE(popups_->HasQueuedWindows());
}

TEST_F(WindowQueueTest, AWindowMayCloseItselfWhileItAppears) {
  WriteWindow("ShyWindow", "color='#ffffff'", kMoves);
  for (const bool early : {false, true}) {
    int closed = 0;
    const Ref<ShyWindow> window = popups_->ShowPanelryMonolith<ShyWindow>();
    window->early = early;
    Own(window)->Action_OnClose = [&] { ++closed; };
    popups_->ShowPanelryMonolith<RedWindow>();
    Wait(1);
    EXPECT_FALSE(window);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(Seen(*popups_), "RedWindow");
    popups_->CloseCurrentWindow();
    Wait(1);
    EXPECT_FALSE(popups_->HasQueuedWindows());
  }
}

// Whatever ends a window, whenever: it is gone, its close action has run once, and the next one
// shows.
TEST_F(WindowQueueTest, EveryEndOfAWindowBringsTheNext) {
  struct Case {
    const char* how;
    void (*end)(SceneObject*);
  };
  const Case cases[] = {
      {"closed", [](SceneObject* w) { KVQWindow::CloseWindow(w); }},
      {"closed twice",
       [](SceneObject* w) {
         KVQWindow::CloseWindow(w);
         KVQWindow::CloseWindow(w);
       }},
      {"deactivated", [](SceneObject* w) { w->SetActive(false); }},
      {"destroyed", [](SceneObject* w) { w->Destroy(); }},
  };
  for (const char* moves : {"", kMoves}) {
    WriteWindow("RedWindow", "", moves);
    StartOver();
    for (const Case& c : cases) {
      // 0 and 0.05 s strike before the window is active, 0.2 s falls within the 0.25 s entrance
      // when it moves, and at 1 s it stands still.
      for (const double after : {0.0, 0.05, 0.2, 1.0}) {
        if (after < 0.15 && std::string_view(c.how) == "deactivated") continue;  // not active yet
        SCOPED_TRACE(Concat(c.how, " after ", after, " s", *moves ? ", moving" : ""));
        Screen::Start();
        SceneObject* const manager = Resources::Make("ui/windows/WGWindowManager", nullptr);
        popups_ = manager->GetBelow<WGWindowManager>();
        int closed = 0;
        Ref<SceneObject> first = popups_->ShowPanelryMonolith<RedWindow>()->object();
        first->Get<KVQWindow>()->Action_OnClose = [&] { ++closed; };
        popups_->ShowPanelryMonolith<GreenWindow>();
        popups_->ShowPanelryMonolith<BlueWindow>();
        Wait(after);
        c.end(first);
        Wait(1);
        EXPECT_FALSE(first);
        // One that was destroyed before it ever lived can tell nobody.
        EXPECT_EQ(closed, after < 0.15 && std::string_view(c.how) == "destroyed" ? 0 : 1);
        EXPECT_EQ(Seen(*popups_), "GreenWindow");
        EXPECT_EQ(popups_->GetActiveAndQueuedWindowCount(), 2);
        StartOver();
      }
    }
  }
}

TEST_F(WindowQueueTest, AWindowThatGoesWithItsSceneOrTheGameWasNotClosed) {
  struct Case {
    const char* end;
    void (*happens)(SceneObject*);
  };
  const Case cases[] = {
      {"closed", [](SceneObject* window) { KVQWindow::CloseWindow(window); }},
      {"closed", [](SceneObject* window) { window->SetActive(false); }},
      {"gone", [](SceneObject* window) { window->parent()->Destroy(); }},
      {"gone", [](SceneObject*) { World::Quit(); }},
  };
  for (const Case& c : cases) {
    StartOver();
    Screen::Start();
    WriteWindow("LastingWindow", "");
    popups_ = Resources::Make("ui/windows/WGWindowManager", nullptr)->GetBelow<WGWindowManager>();
    SceneObject* const window = popups_->ShowPanelryMonolith<LastingWindow>()->object();
    Wait(0.3);
    // Forgets whatever the window noted earlier, so that the word read below stems from the event.
    LastingWindow::end.clear();
    c.happens(window);
    World::Frame(0);
    EXPECT_EQ(LastingWindow::end, c.end) << "case " << &c - cases;
  }
}

TEST_F(WindowQueueTest, KnowsItsPlaces) {
  auto* const shown = popups_->ShowPanelryMonolith<RedWindow>();
  popups_->ShowPanelryMonolith<GreenWindow>();
  EXPECT_EQ(popups_->ShowPanelryMonolith<RedWindow>(), shown) << "queued once";
  // Queues Blue without displacing Red from the screen. The count of 3 holds Red once, as the
  // second call for it added nothing.
  auto* const next = popups_->ShowNext<BlueWindow>();
  EXPECT_EQ(popups_->GetActiveAndQueuedWindowCount(), 3);
  EXPECT_TRUE(popups_->ShowingWindow<RedWindow>());

  // One that closes while it waits takes only itself away.
  KVQWindow::CloseWindow(popups_->GetWindow<GreenWindow>()->object());
  Wait(0.3);
  EXPECT_EQ(Seen(*popups_), "RedWindow");
  popups_->CloseCurrentWindow();
  Wait(0.3);
  EXPECT_EQ(popups_->CurrentWindow(), next->object());
  popups_->CloseCurrentWindow();
  Wait(0.3);
  EXPECT_EQ(Seen(*popups_), "");
}

TEST_F(WindowQueueTest, CallersSetAWindowUpBeforeItLives) {
  auto* const window = popups_->ShowPanelryMonolith<RedWindow>();
  // Set after the window was made but before OnCreated runs, which is why textWhenCreated holds it
  // 0.3 s later.
  window->text = "set up";
  Own(window)->tapToCloseOnAwake = true;
  Wait(0.3);
  EXPECT_EQ(window->textWhenCreated, "set up");
  const Ref<SceneObject> object = window->object();
  // tapToCloseOnAwake concerns taps on the window itself: the corner leaves it open, the middle
  // closes it at once.
  Tap(corner_);
  EXPECT_TRUE(object);
  Tap(middle_);
  EXPECT_FALSE(object);
}

TEST_F(WindowQueueTest, WhatAClosingWindowOpensAgainComes) {
  for (const char* moves : {"", kMoves}) {
    for (const bool kept : {false, true}) {
      SCOPED_TRACE(Concat(*moves ? "moving" : "still", kept ? ", kept" : ""));
      WriteWindow("BlueWindow", "", moves);
      auto* const first = popups_->ShowPanelryMonolith<BlueWindow>();
      // A kept object outlives its closing, so showing the window again meets a different state
      // from that after a destroyed one; the new text must arrive in both.
      Own(first)->dontDestroyOnDisable = kept;
      Own(first)->Action_OnClose = [&] {
        popups_->ShowPanelryMonolith<BlueWindow>()->text = "again";
      };
      Wait(0.5);
      popups_->CloseCurrentWindow();
      Wait(1);
      ASSERT_EQ(Seen(*popups_), "BlueWindow");
      EXPECT_EQ(popups_->GetWindow<BlueWindow>()->text, "again");

      // Also from outside, while it still leaves.
      popups_->CloseCurrentWindow();
      // In the moving rounds the closed window is still within its 0.18 s exit, and this call must
      // not be swallowed by it.
      popups_->ShowPanelryMonolith<BlueWindow>()->text = "third";
      Wait(1);
      ASSERT_EQ(Seen(*popups_), "BlueWindow");
      EXPECT_EQ(popups_->GetWindow<BlueWindow>()->text, "third");
      KVQWindow::CloseWindow(popups_->CurrentWindow(), true, false);
      Wait(1);
      EXPECT_FALSE(popups_->HasQueuedWindows());
      World::Frame(0);
    }
  }
}

TEST_F(WindowQueueTest, TheBackKeyClosesWhatIsOnTop) {
  popups_->ShowPanelryMonolith<RedWindow>();
  popups_->ShowPanelryMonolith<GreenWindow>();
  Wait(0.3);
  flyouts_->ShowPanelryMonolith<BlueWindow>();
  Wait(0.3);
  Key("Back");
  Wait(0.3);
  EXPECT_EQ(Seen(*flyouts_), "");
  EXPECT_EQ(Seen(*popups_), "RedWindow");
  Key("Back");
  // This press must be lost rather than close Green ahead of its time.
  Key("Back");  // the next one is not there yet
  Wait(0.3);
  EXPECT_EQ(Seen(*popups_), "GreenWindow");

  // Waits behind Green: the first Back closes Green, the second meets this window and does
  // nothing.
  auto* const strict = Own(popups_->ShowNext<RedWindow>());
  strict->backButtonCanClose = false;
  Key("Back");
  Wait(0.3);
  Key("Back");
  Wait(0.3);
  EXPECT_EQ(Seen(*popups_), "RedWindow");
}

TEST_F(WindowQueueTest, TheBackKeyTapsTheWayOnOnceThatIsInSight) {
  // backButtonCanClose is off, so Back can do no more here than press the button, and that only
  // while a finger could: not at alpha 0, and not under the pad laid over it later.
  WriteWindow("RedWindow", "color='#ff0000'",
              "<KVQWindowSetting backButtonCanClose='false'/><object name='On' size='100 100'>"
              "<FadeGroup alpha='0'/><Image/><Button/><BackKeyButton/></object>");
  const SceneObject* const button =
      popups_->ShowPanelryMonolith<RedWindow>()->object()->FindBelow("On");
  int taps = 0;
  button->Get<Button>()->clicked.Add([&] { ++taps; });
  Wait(0.3);
  Key("Back");
  EXPECT_EQ(taps, 0);
  button->Get<FadeGroup>()->SetAlpha(1);
  Key("Back");
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(Seen(*popups_), "RedWindow");
  Pad("Lesson", {0, 0, 1080, 1920}, popups_->CurrentWindow());
  Key("Back");
  EXPECT_EQ(taps, 1) << "a finger would not reach it either";
}

TEST_F(WindowQueueTest, TheBackKeyIsForAFlyoutThoughAPopupCameLater) {
  for (const char* background : {"DARKEN", "UNBLOCKED"}) {
    WriteWindow("BlueWindow", "color='#0000ff'",
                Concat("<KVQWindowSetting backgroundType='", background, "'/>"));
    flyouts_->ShowPanelryMonolith<BlueWindow>();
    Wait(0.3);
    popups_->ShowPanelryMonolith<RedWindow>();
    Wait(0.3);
    // The flyout goes first although the popup came later, and this holds whether its background
    // is DARKEN or UNBLOCKED; the second press closes the popup.
    for (const char* left : {"RedWindow", ""}) {
      Key("Back");
      Wait(0.3);
      EXPECT_EQ(Seen(*flyouts_), "");
      EXPECT_EQ(Seen(*popups_), left);
    }
  }
}

TEST_F(WindowQueueTest, FlyoutsComeAndGoBesidePopups) {
  popups_->ShowPanelryMonolith<RedWindow>();
  popups_->ShowPanelryMonolith<GreenWindow>();
  flyouts_->ShowPanelryMonolith<BlueWindow>();
  Wait(0.3);
  EXPECT_EQ(Seen(*popups_), "RedWindow");
  EXPECT_EQ(Seen(*flyouts_), "BlueWindow");
  flyouts_->CloseCurrentWindow();
  Wait(0.3);
  EXPECT_EQ(Seen(*popups_), "RedWindow");
  EXPECT_EQ(popups_->GetActiveAndQueuedWindowCount(), 2);
}

TEST_F(WindowQueueTest, WhatAnActionShowsThoughItWaitsAlreadyComesOnce) {
  WriteWindow("BlueWindow", "", kMoves);
  popups_->ShowPanelryMonolith<RedWindow>();
  // The action has its place right behind Red. When it runs, Blue is already waiting from the next
  // line, so it must not be queued again: a second Blue would stand where Green is expected.
  popups_->AfterThese([this] { popups_->ShowPanelryMonolith<BlueWindow>(); });
  popups_->ShowPanelryMonolith<BlueWindow>();
  popups_->ShowPanelryMonolith<GreenWindow>();
  for (const char* name : {"RedWindow", "BlueWindow", "GreenWindow"}) {
    Wait(0.6);
    EXPECT_EQ(Seen(*popups_), name);
    popups_->CloseCurrentWindow();
  }
  EXPECT_FALSE(popups_->HasQueuedWindows());
}

TEST_F(WindowQueueTest, CloseAllDropsThoseThatWait) {
  int closed = 0;
  for (int round = 0; round < 2; ++round) {
    // Red adds 1 and Green 10, so the total tells who ran: 2 after two rounds means that Red's
    // action ran twice and that of the waiting Green not at all.
    Own(popups_->ShowPanelryMonolith<RedWindow>())->Action_OnClose = [&] { closed += 1; };
    Own(popups_->ShowPanelryMonolith<GreenWindow>())->Action_OnClose = [&] { closed += 10; };
    Wait(0.3);
    popups_->CloseAllWindows();
    EXPECT_FALSE(popups_->HasQueuedWindows());
  }
  Wait(0.5);
  EXPECT_EQ(closed, 2);
  EXPECT_EQ(Seen(*popups_), "");
  EXPECT_EQ(changes, "busy idle busy idle ");
  EXPECT_EQ(popups_->backgroundHandler->currentState(), WGWindowBackgroundType::UNBLOCKED);
}

struct PickingGame : GameplayBehavior {
  static inline bool picks = false;
  bool IsPickerHintActivated() const override { return picks; }
};

class PickingTest : public WindowTest {
 protected:
  PickingTest() : WindowTest(GameId::Quillrush) {}

 private:
  // A static member, so the entry is registered before the fixture's constructor starts a
  // Quillrush game.
  static inline const GameTypes::Entry game_{
      {.id = GameId::Quillrush,
       .gameplayBehavior = GameTypes::Make<GameplayBehavior, PickingGame>}};
};

TEST_F(PickingTest, ThePlayerSeesTheLetterThatHePickedBeforeAWindowComes) {
  PickingGame::picks = true;
  popups_->ShowPanelryMonolith<RedWindow>();
  Wait(2);
  PickingGame::picks = false;
  // The window stays away for the 2 s of picking and for 0.9 s afterwards, and is there by 1.4 s.
  Wait(0.9);
  EXPECT_EQ(Seen(*popups_), "");
  Wait(0.5);
  EXPECT_EQ(Seen(*popups_), "RedWindow");
}

TEST_F(WindowQueueTest, AWindowMadeForAnotherManagerKeepsItsCloseButton) {
  // The flyout manager swaps this WGWindow for a WGFlyoutWindow. The button's link goes by name,
  // and it must still close the window after the swap.
  WriteWindow("BlueWindow", "", "<WGWindow/><Button clicked='BlueWindow.CloseWindow'/>");
  flyouts_->ShowPanelryMonolith<BlueWindow>();
  Wait(0.3);
  Tap("BlueWindow");
  Wait(0.5);
  EXPECT_EQ(Seen(*flyouts_), "");
}

TEST_F(WindowQueueTest, SaysWhatIsWrongWithAWindow) {
  EXPECT_EQ(popups_->ShowPanelryMonolith<PlainWindow>(), nullptr);
  EXPECT_TRUE(Logged("KVQWindowManager: Could Not GetWindow for type PlainWindow!!"));
  EXPECT_TRUE(Logged("KVQWindowManager: Could Not ShowPanelryMonolith for type PlainWindow!!"));

  WriteWindow("BlueWindow", "", "<WGWindow tapToCloseOnAwake='true'/>");
  auto* const flyout = flyouts_->GetWindow<BlueWindow>();
  EXPECT_TRUE(Logged("BlueWindow had a WGWindow instead of a WGFlyoutWindow"));
  // The misplaced component is replaced, not joined by another, and its setting carries over to
  // the new one.
  ASSERT_EQ(flyout->object()->GetAll<KVQWindow>().size(), 1u);
  EXPECT_TRUE(Own(flyout)->tapToCloseOnAwake);

  flyouts_->ShowPanelryMonolith<BlueWindow>();
  Wait(0.3);
  EXPECT_FALSE(Logged("Not Called"));
  // Ends the window without CloseWindow, which is what the logged complaint is about; until now
  // there was none.
  flyout->object()->SetActive(false);
  EXPECT_TRUE(Logged("KVQWindow::CloseWindow(Propnode) Not Called! on BlueWindow"));
  EXPECT_TRUE(Logged("No moldkit found for type Moldkits/Windows/PlainWindow"));
}

}  // namespace
