#pragma once
// A trivia game in the test's own process, with the verbs of a quiz.

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"
#include "tests/support/GameTest.h"
#include "ui/windows/WGWindowManager.h"

class QuizTest : public GameTest {
 protected:
  QuizTest() : GameTest(GameId::Quizline) {}

  static QZRMainController& round() { return *QZRMainController::Instance(); }
  static QZRQuizProgress& quiz() { return *round().currentGame; }
  static QZRPlayerPersistenceManager& progress() { return QZRDataParser::Progress(); }
  static void SetGems(int gems) { player().AddGems(gems - player().gems(), "Not Tracked"); }
  static std::string Window() {
    const SceneObject* const window = WGWindowManager::Instance()->CurrentWindow();
    return window ? window->name() : "";
  }

  // Closes whatever else comes first.
  void GetTo(std::string_view window) {
    ASSERT_TRUE(Until([&] {
      if (Window() != window) WGWindowManager::Instance()->CloseCurrentWindow();
      return Window() == window && Sees(window);
    })) << window;
  }
  // At the offer, and reminded of no power-up.
  void Offer(int level, int gems = 500) {
    player().SetLevel(level);
    SetGems(gems);
    QZREcon::Get().dbFtuxLevel = 1000000;  // no daily bonus
    CKeystash::SetInt("lastPowerupUsedLevel", level - 1);
    Enter(SceneType::Game);
    GetTo("QZRCategorySelection");
  }
  void Begin(int level, int gems = 500, const std::string& category = "Animals") {
    Offer(level, gems);
    Wait(2);  // for all that comes by itself
    WGWindowManager::Instance()->CloseAllWindows();
    round().OnCategorySelected({category});
    GetTo("QZRQuestionComplete");
  }
  int Points() { return std::stoi(Text("Timer/Running/Points")); }
};
