/*
 * Opens the special categories event through the menu, from the category offer and from a running
 * quiz. Closing it must lead back to the same screen, and entering it must cost a fee only if the
 * current entry is already used.
 */
#include "tests/games/trivia/events/QuizEventTest.h"

namespace {

class EventsFromMenuTest : public QuizEventTest {
 protected:
  void OpenEvent() {
    Tap(Window() + "/Safe/TopBar/Menu");
    Tap("FeatureMenuItem");
    Tap("SpecialCategories/View");
    Await("QZRSpecialCategoriesPopup");
  }
};

TEST_F(EventsFromMenuTest, AnEventOpensAtOnceAndLeadsBack) {
  BeginWith("SpecialCategories");
  ReachOffer();
  for (const std::string from : {"QZRCategorySelection", "QZRQuestionComplete"}) {
    Await(from);
    OpenEvent();
    Tap("QZRSpecialCategoriesPopup/Card/Close");
    Tap("WGEventsListPopup/Card/Close");
    Await(from);
    EXPECT_EQ(WGWindowManager::Instance()->GetActiveAndQueuedWindowCount(), 1);
    // Moves the test on to the quiz screen, where the second pass begins.
    Choose("Animals");
  }
}

TEST_F(EventsFromMenuTest, AnEventQuizIsPaidUnlessTheEntryIsUnused) {
  BeginWith("SpecialCategories");
  ReachOffer();
  for (const auto& [from, fee] :
       {std::pair{"QZRCategorySelection", 0}, {"QZRQuestionComplete", 100}}) {
    Await(from);
    const int coins = Coins();
    OpenEvent();
    // The entry paid for the offer is still unused, so the event takes it over for 0. The second
    // pass starts inside that event quiz and pays 100 anew.
    Tap("Enter");
    Wait(4);
    EXPECT_EQ(Window(), "QZRQuestionComplete");
    EXPECT_TRUE(Quiz().isEventQuiz());
    EXPECT_EQ(Coins(), coins - fee);
  }
}

}  // namespace
