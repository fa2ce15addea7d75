// How the test bot plays the trivia game: the solver never acts itself, but names the button to tap
// next.

#include "debug/bot/AutopilotGameplay.h"
#include "debug/bot/AutopilotManager.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "games/trivia/categories/QZRCategoryButton.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "games/trivia/screen/QZRQuestionButton.h"
#include "games/trivia/screen/QZRQuestionComplete.h"
#include "ui/windows/WGWindowManager.h"

namespace quorvale::Autopilot {
namespace {

// Decides afresh at each call from what is on screen. Between calls it keeps only the kind of
// scene, set by OnSceneLoaded, and the last button named, which tells progress from repetition.
class QZRAutopilotGameplay : public AutopilotGameplay {
 public:
  bool IsExecutable() override {
    if (Wanders()) return false;
    // Any scene but the lobby and the game gives an empty name, which ends the call without an
    // instruction.
    const std::string tap = sceneType == SceneType::Lobby  ? "QZR_Button_Green"
                            : sceneType == SceneType::Game ? NextTapInQuiz()
                                                           : "";
    if (tap.empty()) return false;
    AutopilotManager& bot = *AutopilotManager::Instance();
    bot.AddInstruction({tap}, true);
    // Only a change of button counts as progress, so a bot stuck on one button reports none after
    // the first time. lastTap starts empty, so the first tap counts.
    if (tap != lastTap) bot.NoteProgress();
    lastTap = tap;
    return false;
  }

  void OnSceneLoaded(SceneType loaded) override { sceneType = loaded; }

 private:
  // Empty when there is none.
  static std::string NextTapInQuiz() {
    const auto* const windows = WGWindowManager::Instance();
    // An open window goes before the question beneath it. A window of none of these three kinds
    // falls through to the answer buttons.
    if (const SceneObject* const window = windows ? windows->CurrentWindow() : nullptr) {
      if (const auto* const picker = window->Get<QZRCategorySelection>()) return AnyOf(*picker);
      if (window->Get<QZRQuestionComplete>()) return "NextQuestionButton";
      if (window->name() == "QZRLevelComplete") return "postQuestionButton";
    }
    const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
    const auto* const screen = QZRGameplayUI::Instance();
    // Without a running quiz and its screen there is no answer to look up, and the empty name
    // makes IsExecutable wait for a later call.
    if (!quiz || quiz->quizCompleted || !screen) return {};
    const auto* const right = screen->ButtonOf(quiz->currentQuestionData.answer);
    return right ? right->name() : "";
  }

  static std::string AnyOf(const QZRCategorySelection& categorySelection) {
    Log::Info("QZRAutopilotGameplay QZRCategorySelection");
    // The random pick below needs at least one button to choose from.
    if (categorySelection.catButtons.empty()) return {};
    const std::string& name = Random().Pick(categorySelection.catButtons)->name();
    Log::Info("QZRAutopilotGameplay: ", name);
    return name;
  }

  // Neither the lobby nor the game, so nothing is tapped before the first scene is reported.
  SceneType sceneType = SceneType::Bootstrap;
  std::string lastTap;
};

const AutopilotGameplay::Entry<QZRAutopilotGameplay> entry(Games{GameId::Quizline});

}  // namespace
}  // namespace quorvale::Autopilot
