#pragma once
// For tests of what follows a level: the real game scene, whose levels are solved at a word.

#include "app/App.h"
#include "app/GameTypes.h"
#include "app/ZareRir.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/GameTest.h"
#include "tests/words/Kept.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/completion/CompletionHooks.h"
#include "words/completion/LevelCompletePopup.h"

class CompletionTest : public GameTest {
 protected:
  // The game scene anew, as after a start of the game, without what it wants to explain.
  void Enter(int level) {
    App::Player()->SetLevel(level);
    GameTest::Enter(SceneType::Game);
    Until(ZareRir::DeferredEventHasFired);
    Wait(1);
    VazezeZudozaZuvivir::Instance()->SetGoldenAppleFtuxShown();
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(0.5);
  }
  // Until the level is settled; the popup takes two seconds more.
  static void Solve() {
    const std::vector<Ref<LineWord>> lines = WordRegion::instance()->lines;
    for (const LineWord* const line : lines) WordRegion::instance()->CheckAnswer(line->answer);
    Wait(1.7);
  }
  static void SolveAndWait() {
    Solve();
    Wait(2.2);
  }

  static SceneObject* Window() { return WGWindowManager::Instance()->CurrentWindow(); }
  static LevelCompletePopup* Popup() {
    return Window() && Window()->activeInTree() ? Window()->Get<LevelCompletePopup>() : nullptr;
  }
  static SceneObject* Part(std::string_view name) { return Window()->FindBelow(name); }
  static std::string TextOf(std::string_view name) {
    return Part(name)->GetBelow<Label>(true)->text();
  }
  // Switched on in the window, if not yet in sight.
  static bool Shows(std::string_view name) { return Part(name) && Part(name)->activeInTree(); }
  void TapOn(std::string_view name) {
    ASSERT_TRUE(Shows(name)) << name;
    Tap(Part(name)->worldPosition());
  }

 private:
  const Kept<CompletionHooks> hooks_{CompletionHooks::Get()};
};
