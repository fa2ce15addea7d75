#pragma once
// For the trivia events: a player of level 31 in the lobby, and no event but those of the test.

#include "events/frame/WordGameEventsController.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "tests/games/trivia/completion/QuizRoadTest.h"
#include "ui/windows/WGFlyoutManager.h"

class QuizEventTest : public QuizRoadTest {
 protected:
  void BeginWith(const std::string& event) {
    Begin(31);
    Do("event " + event);
  }
  void ComeBack() {
    Restart();
    Do("events");
    Wait(1);
  }
  static int Gems() { return App::Player()->gems(); }
  static QZRMainController& Round() { return *QZRMainController::Instance(); }
  static WordGameEventsController& Events() { return *WordGameEventsController::Instance(); }
  static std::string Window() {
    const SceneObject* const window = WGWindowManager::Instance()->CurrentWindow();
    return window ? window->name() : "";
  }
  static QuizListener::Categories Offer(const std::vector<std::string>& names) {
    QuizListener::Categories offer;
    for (const std::string& name : names)
      offer.push_back(std::make_shared<QZRCategorySelectionInfo>(QZRCategorySelectionInfo{name}));
    return Events().GetEventsRegisteredCategories(offer);
  }

  // From the game scene, whatever it shows.
  void Choose(const std::string& category) {
    WGWindowManager::Instance()->CloseAllWindows();
    Round().OnCategorySelected({category});
  }
  // Right answers until the quiz is won, or until that window comes.
  void AnswerUpTo(std::string_view window = "nothing") {
    for (int i = 0; i < 60 && !Quiz().quizCompleted && Window() != window; ++i)
      if (!Does("answer right") && Window() != window) PassOn();
  }
  // Wins the quiz and picks a card; it has just paid then.
  void OpenChest() {
    for (int i = 0; i < 60 && Window() != "QZRLevelComplete"; ++i)
      if (!Does("solve")) PassOn();
    for (int i = 0; i < 60 && !Quiz().hasCollectedChest; ++i) {
      for (const char* tap : {"tap Won/NoThanks", "tap Card 2", "tap ChestGroup/Chest"})
        if (Does(tap)) break;
      Wait(0.5);
    }
    ASSERT_TRUE(Quiz().hasCollectedChest);
  }
  void Await(std::string_view name) {
    ASSERT_TRUE(Until([&] { return Sees(name); })) << name << " is not in sight, but " << Window();
    Wait(0.5);
  }
};
