// Commands of the driver for a quiz. They tap as a player would; only the answers are known to
// them.

#include "engine/data/Random.h"
#include "engine/play/Driver.h"
#include "engine/play/Sight.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "games/trivia/categories/QZRCategoryButton.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "games/trivia/screen/QZRQuestionButton.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

// The first button of that name that would answer.
static bool TapIfReady(Driver& driver, std::string_view name) {
  const Sight sight;
  for (const Sight::Seen& seen : sight.all()) {
    const Button* const button = seen.object->name() == name ? seen.object->Get<Button>() : nullptr;
    if (!button || !button->interactable() || !FadeGroup::TakesInput(seen.object)) continue;
    const Sight::Reach reach = sight.Touch(seen.object);
    if (!reach.obstacle.empty()) continue;
    driver.Touch({reach.place});
    return true;
  }
  return false;
}

// There is none, nor a manager, while the game starts anew.
template <class Manager>
static const SceneObject* WindowOf() {
  const Manager* const manager = Manager::Instance();
  return manager ? manager->CurrentWindow() : nullptr;
}

static std::string WindowInFront() {
  const SceneObject* window = WindowOf<WGFlyoutManager>();
  if (!window) window = WindowOf<WGWindowManager>();
  return window ? window->name() : "";
}

// The button that leads on from the round's own windows; none for those of others.
static std::vector<std::string> WaysOn(const std::string& window) {
  if (window == "QZRCategorySelection") {
    const SceneObject* const front = WGWindowManager::Instance()->CurrentWindow();
    const auto& offer = front->Get<QZRCategorySelection>()->catButtons;
    const auto marked = std::ranges::find_if(offer, [](const QZRCategoryButton* category) {
      return category->eventIcon->object()->active();  // it counts for an event, too
    });
    return {(marked != offer.end() ? *marked : Random().Pick(offer))->name()};
  }
  if (window == "QZRQuestionComplete") return {"NextQuestionButton"};
  if (window == "QZRCategoryRankPopup") return {"Collect"};
  if (window == "QZRAskExpertPopup") return {"Ask", "Close"};
  if (window == "QZRExtraLifePopup" || window == "QZRExpertAdvicePopup") return {"Continue"};
  if (window == "QZRPowerupFtuxWindow" || window == "QZRHintReminderPopup")
    return {"FiftyFifty", "RerollQuestion", "AskExpert"};
  return {};
}

// One step on the way. False where the player has to decide: at any other window.
static bool GoOn(Driver& driver) {
  const std::string window = WindowInFront();
  const std::vector<std::string> ways = WaysOn(window);
  for (const std::string& way : ways)
    if (TapIfReady(driver, way)) break;
  driver.Wait(0.1);
  return window.empty() || !ways.empty();
}

// All answers have come in, and a finger reaches each.
static bool TakesAnswers(const QZRQuizProgress& quiz) {
  const Sight sight;
  return std::ranges::all_of(
      quiz.currentGameplayState.activeButtons, [&](const std::string& answer) {
        const QZRQuestionButton* const button = QZRGameplayUI::Instance()->ButtonOf(answer);
        return button && button->Get<FadeGroup>()->alpha() == 1 &&
               sight.Touch(button->object()).obstacle.empty();
      });
}

static QZRQuestionButton* ButtonFor(const QZRQuizProgress& quiz, bool right) {
  for (const std::string& answer : quiz.currentGameplayState.activeButtons)
    if ((answer == quiz.currentQuestionData.answer) == right)
      return QZRGameplayUI::Instance()->ButtonOf(answer);
  return nullptr;
}

constexpr int kPatience = 300;  // steps

// Goes on until a question takes answers.
static DriverAnswer ReachQuestion(Driver& driver) {
  for (int step = 0; step < kPatience && QZRMainController::Instance(); ++step) {
    const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
    if (quiz && quiz->currentGameplayState.awaitsAnswer() && WindowInFront().empty() &&
        TakesAnswers(*quiz))
      return DriverAnswer::Ok();
    if (!GoOn(driver)) return DriverAnswer::Error(WindowInFront() + " is in the way");
  }
  return DriverAnswer::Error("no question comes");
}

static DriverAnswer Give(Driver& driver, bool right) {
  if (const DriverAnswer reached = ReachQuestion(driver); !reached.ok) return reached;
  const QZRMainController::Quiz quiz = QZRMainController::Instance()->currentGame;
  TapIfReady(driver, ButtonFor(*quiz, right)->name());
  return quiz->currentGameplayState.hasSelectedAnswer()
             ? DriverAnswer::Ok()
             : DriverAnswer::Error("the answer was not taken");
}

// Gives so many right answers; a whole quiz is played up to the window that follows it.
static DriverAnswer Solve(Driver& driver, int answers) {
  for (int given = 0; given < answers; ++given) {
    if (const DriverAnswer answer = Give(driver, true); !answer.ok) return answer;
    if (QZRMainController::IsPlayingQotd()) break;
    if (!QZRMainController::getCurrentGame()->quizCompleted) continue;
    if (answers != DriverSolver::kAll) break;
    const QZRMainController::Quiz won = QZRMainController::Instance()->currentGame;
    try {
      for (int step = 0; step < kPatience && QZRMainController::getCurrentGame() == won.get();
           ++step)
        if (!GoOn(driver)) break;
    } catch (const Driver::GameGone&) {  // the way on led out of the scene
    }
    break;
  }
  return DriverAnswer::Ok();
}

static const DriverCommand answer(
    "answer", "right|wrong|wait",
    "goes on to the next question of a quiz and answers it, or not yet",
    [](Driver& driver, const std::string& how) {
      if (how == "wait") return ReachQuestion(driver);
      if (how == "right" || how == "wrong") return Give(driver, how == "right");
      return DriverAnswer::Error("right, wrong or wait?");
    });
static const DriverSolver solver({.name = "quiz",
                                  .present =
                                      [] { return QZRMainController::Instance() != nullptr; },
                                  .solve = Solve,
                                  .help =
                                      [](Driver& driver) {
                                        const DriverAnswer reached = ReachQuestion(driver);
                                        return reached.ok ? driver.Run("tap FiftyFifty") : reached;
                                      }});
