/*
 * Hands cases of the quiz and of the question of the day to tests shared with other features, each
 * case being a static object. In a WonPlace the first function wins or pays something, then comes
 * the break it names, and the second function puts what is left into one string to compare with
 * the last entry. A WayToStore names a button, how the visit to the store ends and a function that
 * brings the player there. Two of these share PlayQuiz, which loses a quiz on purpose.
 */
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "games/trivia/daily/QZRQuestionOfTheDayManager.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"
#include "tests/program/WonEvent.h"
#include "ui/windows/WGWindowManager.h"

static void PlayQuiz(StoreVisitor& player, const char* window) {
  player.Enter(SceneType::Game);
  player.Wait(2);
  WGWindowManager::Instance()->CloseAllWindows();
  QZRMainController::Instance()->OnCategorySelected({"Animals"});
  // The condition acts as well as looks: each round tries one more wrong answer until the window
  // is there.
  player.Until([&] {
    player.Does("answer wrong");
    return StoreVisitor::Sees(window);
  });
}

static const WonPlace dailyquestionWon({
    "features/dailyquestion",
    GameId::Quizline,
    30,
    WonAndPaidTest::Break::kHome,
    [](WonAndPaidTest& player) {
      QZRQuestionOfTheDayManager::Instance()->Play();
      player.Wait(3);
      player.Do("answer right");  // and whatever comes, comes before its window
    },
    [](WonAndPaidTest& player) {
      // Does lets the tap fail without harm, as Collect may not be on the screen after the break.
      player.Does("tap Collect");
      player.Enter(SceneType::Lobby);
      player.TakeWon();
      return Concat(player.Gain(), " ", App::Player()->gems());
    },
    "40 500",
});

static const WonPlace dailyquestionWon2({
    "features/dailyquestion",
    GameId::Quizline,
    30,
    WonAndPaidTest::Break::kLink,
    [](WonAndPaidTest& player) {
      QZRQuestionOfTheDayManager::Instance()->Play();
      player.Wait(3);
      player.Tap("FiftyFifty");
    },
    [](WonAndPaidTest& player) {
      player.Enter(SceneType::Lobby);
      QZRQuestionOfTheDayManager::Instance()->Play();
      player.Wait(3);
      const QZRQuizProgress& day = *QZRMainController::getCurrentGame();
      // Two buttons of the four answers are still active after the break, and the gems are 470,
      // not the 500 of the case above: FiftyFifty stays paid and keeps its effect.
      return Concat(day.currentGameplayState.activeButtons.size(), " ", App::Player()->gems());
    },
    "2 470",
});

// Play takes 100 and leaves a quiz waiting, so that the fee is not lost with the break.
static const WonPlace triviaWon({
    "games/trivia",
    GameId::Quizline,
    12,
    WonAndPaidTest::Break::kEnd,
    [](WonAndPaidTest& player) { player.Tap("Play"); },
    [](WonAndPaidTest& player) { return Concat(KeptQuiz::Waits(false), " ", player.Gain()); },
    "True -100",
});

static const WonPlace triviaWon2({
    "games/trivia",
    GameId::Quizline,
    12,
    WonAndPaidTest::Break::kOfflineStart,
    [](WonAndPaidTest& player) {
      KeptQuiz::Enter(false, 100, "Test");
      player.Enter(SceneType::Game);
      player.Wait(2);
      WGWindowManager::Instance()->CloseAllWindows();
      QZRMainController::Instance()->OnCategorySelected({"Animals"});
      player.Do("answer right");
      player.Wait(3);
    },
    [](WonAndPaidTest&) {
      const auto quiz = KeptQuiz::Resume(false);
      // Without a quiz to resume the result is an empty string, which fails the comparison instead
      // of reading through an empty value.
      return quiz ? Concat(quiz->quizCategory, " ", quiz->countedAnswers()) : "";
    },
    "Animals 1",
});

static const WayToStore triviaStore({"games/trivia", GameId::Quizline, 12, "Play",
                                     StoreVisitor::End::kPackBought, [](StoreVisitor&) {}});

static const WayToStore triviaStore2(
    {"games/trivia", GameId::Quizline, 12, "BuyLife", StoreVisitor::End::kClosed,
     [](StoreVisitor& player) { PlayQuiz(player, "QZRLossAversionPopup"); }, true});

static const WayToStore triviaStore3({
    "games/trivia",
    GameId::Quizline,
    40,
    "Reroll",
    StoreVisitor::End::kCancelled,
    [](StoreVisitor& player) {
      player.Enter(SceneType::Game);
      player.GetTo("until Reroll");
    },
    true,
});

static const WayToStore triviaStore4({"games/trivia", GameId::Quizline, 12, "TryAgain",
                                      StoreVisitor::End::kCancelled, [](StoreVisitor& player) {
                                        PlayQuiz(player, "QZRLossAversionPopup");
                                        // TryAgain is offered after the first window has been
                                        // given up, so the way leads through both.
                                        player.Tap("GiveUp");
                                        player.GetTo("until TryAgain");
                                      }});

// A chest that is still closed when the event ends.
static const WonEvent starChampionshipWon({
    "games/trivia",
    GameId::Quizline,
    "StarChampionship",
    [](WGEventHandler& event) {
      // The chest holds the same 90000 stars that the event is told of, and the latest possible
      // date keeps the offer from running out before the event does.
      Winnings::Keep({.id = "quiz_chest",
                      .things = {{"chest_stars", 90000}},
                      .offeredUntil = DateTime::Latest()});
      event.OnAppleAwarded(90000);
    },
    WonEvent::Comes::kByNotice,
});
