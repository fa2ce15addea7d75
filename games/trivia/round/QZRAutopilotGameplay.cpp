#include "games/trivia/round/QZRAutopilotGameplay.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "games/trivia/categories/QZRCategoryButton.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "games/trivia/screen/QZRQuestionButton.h"
#include "games/trivia/screen/QZRQuestionComplete.h"
#include "ui/windows/WGWindowManager.h"

using This = quorvale::Autopilot::QZRAutopilotGameplay;

bool This::IsExecutable() {
  if (App::Player()->level() > LevelsToTest && Random().Chance(0.3)) return false;
  const std::string tap = sceneType == SceneType::Lobby  ? "QZR_Button_Green"
                          : sceneType == SceneType::Game ? NextTapInQuiz()
                                                         : "";
  if (!tap.empty()) AddInstruction({tap}, true);
  return false;
}

std::string This::NextTapInQuiz() {
  const auto* const windows = WGWindowManager::Instance();
  if (const SceneObject* const window = windows ? windows->CurrentWindow() : nullptr) {
    if (const auto* const picker = window->Get<QZRCategorySelection>()) {
      Log::Info("QZRAutopilotGameplay QZRCategorySelection");
      const std::string& name = Random().Pick(picker->catButtons)->name();
      Log::Info("QZRAutopilotGameplay: ", name);
      return name;
    }
    if (window->Get<QZRQuestionComplete>()) return "NextQuestionButton";
    if (window->name() == "QZRLevelComplete") return "postQuestionButton";
  }
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  if (!quiz || quiz->quizCompleted) return {};
  const auto* const right = QZRGameplayUI::Instance()->ButtonOf(quiz->currentQuestionData.answer);
  return right ? right->name() : "";
}
