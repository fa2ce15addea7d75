// The three events that mark a category of the offer.

#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/events/championship/QZRStarChampionshipEventHandler.h"
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"
#include "games/trivia/events/masters/TriviaMastersEventHandler.h"
#include "games/trivia/events/pursuit/QZRTriviaPursuitEventHandler.h"
#include "games/trivia/round/KeptQuiz.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/games/trivia/events/QuizEventTest.h"

#include <algorithm>
#include <set>

class PursuitTest : public QuizEventTest {
 protected:
  // Looked up through the instance at each call, because a reference kept over a restart could
  // point into an event that is gone.
  static auto& Progress() { return QZRTriviaPursuitEventHandler::Instance->eventProgress; }
  static std::string Name(int index) { return Progress().SelectedCategories[index].CategoryName; }
  static int Marks(const QuizListener::Categories& offer) {
    return std::ranges::count_if(offer, [](const auto& entry) { return entry->firstEvent(); });
  }
};

TEST_F(PursuitTest, ItsLastQuizPaysOnceAndTheNextDrawIsFree) {
  BeginWith(R"(TriviaPursuit {"economy": {"req": 1, "rew": 120}})");
  ReachOffer();
  // With a goal of 1, two of the three categories are now finished, so a single quiz in the third
  // completes the set.
  Progress().SelectedCategories[0].Progress = Progress().SelectedCategories[1].Progress = 1;
  Progress().SaveToJSON();
  const int gems = Gems();
  Choose(Name(2));
  AnswerUpTo();
  Await("QZRTriviaPursuitPopup");
  EXPECT_EQ(Text("Tile3/Bar"), "1/1");
  Tap("Collect");
  Await("Reroll");
  EXPECT_EQ(Gems(), gems + 120);

  // The prize was collected before this restart, so it must not come again, and the fresh draw
  // starts at 0 of 3.
  ComeBack();
  EXPECT_EQ(Gems(), gems + 120);
  EXPECT_EQ(QZRTriviaPursuitEventHandler::Instance->GetEventProgressText(), "0/3");
}

TEST_F(PursuitTest, ARedrawCostsGemsOnceAndLeadsToTheStoreWithoutThem) {
  BeginWith("TriviaPursuit");
  App::Player()->AddGems(60 - Gems(), "Not Tracked");
  Tap("Events/Event");
  Tap("Reroll");
  // Two taps in a row cost one redraw: 60 - 25 = 35, where paying twice would leave 10.
  Tap("Reroll");
  EXPECT_EQ(Gems(), 35);
  const Json stored = JsonOf(Prefs::GetString("qzr_pursuit_evt_prg"));
  // The categories are stored as JSON text inside JSON text, and each entry is text once more, so
  // every layer has to be parsed by itself.
  EXPECT_EQ(JsonOf(JsonOf(stored["categories"].Text())[size_t{2}].Text())["category"].Text(),
            Name(2));

  Wait(2);
  // Leaves 35 - 11 = 24 gems, one short of the price, so the tap must lead to the store and take
  // nothing.
  App::Player()->AddGems(-11, "Not Tracked");
  Tap("Reroll");
  ASSERT_TRUE(Until([] { return Window() == "WGStoreProxy"; }));
  Wait(1);
  // Other windows may lie over the store, so Back is pressed until the event's popup is on top,
  // five times at most.
  for (int i = 0; i < 5 && Window() != "QZRTriviaPursuitPopup"; ++i) {
    Do("key Back");
    Wait(1);
  }
  Await("Reroll");
  EXPECT_EQ(Gems(), 24);
}

TEST_F(PursuitTest, ARerollBringsThreeOthers) {
  BeginWith("TriviaPursuit");
  // The draw is random, so one lucky round would prove little. None of the three old names may
  // return in any of ten rounds.
  for (int tries = 0; tries < 10; ++tries) {
    const std::set<std::string> before = {Name(0), Name(1), Name(2)};
    QZRTriviaPursuitEventHandler::Instance->RerollCategoriesData();
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(before.contains(Name(i))) << Name(i);
  }
}

TEST_F(PursuitTest, ACategoryIsOfferedEveryFewLevelsAlsoWhenOneIsSkipped) {
  // Equal bounds take chance out of the distance: after a mark at 33 the next is due at 35.
  BeginWith(R"(TriviaPursuit {"economy": {"min": 2, "max": 2}})");
  const std::vector<std::string> others = {"a", "b", "c"};
  // Asking twice at level 33 gives the mark twice, so merely showing an offer does not use it up.
  const std::pair<int, int> marksAt[] = {{33, 1}, {33, 1}, {34, 0}, {35, 1}};
  for (const auto& [level, marks] : marksAt) {
    App::Player()->SetLevel(level);
    EXPECT_EQ(Marks(Offer(others)), marks) << level;
  }
  // The category is in this offer by itself, so it is marked where it stands and not added a
  // second time. The next mark moves to 35 + 2 = 37.
  const auto natural = Offer({"a", Name(1), "c"});
  EXPECT_EQ(Marks(natural), 1);
  EXPECT_TRUE(natural[1]->firstEvent());
  EXPECT_EQ(Progress().NextTPLevel, 37);

  Localization::instance()->SetCurrentLanguage("es");
  EXPECT_EQ(Marks(Offer({"a", Name(1), "c"})), 0) << "it has English questions only";
}

TEST_F(PursuitTest, AnotherCategoryTakesThePlaceOfOneThatIsGone) {
  BeginWith("TriviaPursuit");
  // The reference is read again after the offer, so this relies on the entry being replaced in
  // place. The name changes and the progress of 2 stays.
  TriviaPursuitCategory& gone = Progress().SelectedCategories[1];
  gone.CategoryName = "Beasts";
  gone.Progress = 2;
  Offer({"a", "b", "c"});
  EXPECT_TRUE(QZRDataParser::Instance()->HasSubCategory(gone.CategoryName));
  EXPECT_EQ(gone.Progress, 2);
}

TEST_F(PursuitTest, ARecordWithoutCategoriesGetsNewOnes) {
  BeginWith("TriviaPursuit");
  Progress().SelectedCategories.clear();
  // Saving the empty list makes the restart read a record without categories, which must be filled
  // with three new ones.
  Progress().SaveToJSON();
  ComeBack();
  EXPECT_EQ(Progress().SelectedCategories.size(), 3);
}

class MastersTest : public QuizEventTest {
 protected:
  static auto& Progress() { return TriviaMastersEventHandler::Instance->eventProgress; }
};

TEST_F(MastersTest, TheMarkedQuizEarnsThePrizeEvenIfItIsNeverCollected) {
  BeginWith(R"(TriviaMasters {"economy": {"tk_req": 1, "rew": {"c": 300}}})");
  ReachOffer();
  Choose(std::string(Progress().SelectedCategory));
  // Read before the answers, since the 300 coins are paid with the win. Collect then only closes
  // the popup and adds nothing.
  const int coins = Coins();
  AnswerUpTo();
  Await("QZRTriviaMastersEventRewardPopup");
  EXPECT_EQ(Text("Prize/Amount"), "300");
  EXPECT_EQ(Coins(), coins + 300);
  Tap("Collect");
  Await("QZRTriviaMastersEventPopup");
  EXPECT_EQ(Text("Goal/Bar"), "0/1");
  EXPECT_EQ(Coins(), coins + 300);
}

TEST_F(MastersTest, AnotherPickUsesTheChanceUpAndALoweredGoalIsPaid) {
  BeginWith(R"(TriviaMasters {"economy": {"tk_req": 5, "min_int": 3, "max_int": 3}})");
  App::Player()->SetLevel(33);  // past the level of the mark
  const auto offer = Offer({"a", "b", "c"});
  ASSERT_NE(Progress().SelectedCategory, "");
  // Takes the second entry if the first is the marked one, else the first, so the pick is always
  // an unmarked category.
  Events().OnEventCategorySelected(*offer[offer[0]->firstEvent() ? 1 : 0]);
  Events().OnCategoryComplete();
  EXPECT_EQ(Progress().Tokens, 0);
  // Passing over the mark uses the chance up: the next comes at 33 + 3 = 36.
  EXPECT_EQ(Progress().NextTMLevel, 36);

  const int gems = Gems();
  // Five saved tokens look like a goal that was lowered to what the player already had. The first
  // restart pays 150 gems, the second nothing more.
  Progress().Tokens = 5;
  Progress().SaveToJSON();
  ComeBack();
  ComeBack();
  EXPECT_EQ(Gems(), gems + 150);
}

class CrazyTest : public QuizEventTest {
 protected:
  // The stars of the quiz, just paid.
  int PlayMarked(bool marked) {
    ReachOffer();
    // Copied before the choice. If the bonus is on Animals, the unmarked pick is Food, so it
    // cannot meet the mark by chance.
    const std::string bonus = QZRCrazyCategoriesEventHandler::Instance->bonusCategory;
    Choose(marked ? bonus : bonus == "Animals" ? "Food" : "Animals");
    OpenChest();
    // This figure leaves the event's doubling out, which is why callers multiply a marked quiz by
    // two.
    return Quiz().finalStarReward;
  }
};

TEST_F(CrazyTest, OnlyTheMarkedCategoryPaysTwiceAndAKillLosesNothing) {
  BeginWith("CrazyCategories");
  int stars = PlayMarked(false);
  Wait(3);
  EXPECT_EQ(App::Player()->stars(), stars);
  stars += 2 * PlayMarked(true);
  Wait(3);
  EXPECT_EQ(App::Player()->stars(), stars);

  stars += 2 * PlayMarked(true);
  // Makes sure that the stars are still unpaid here. Otherwise the restart would come too late to
  // put them at risk.
  ASSERT_LT(App::Player()->stars(), stars);
  ComeBack();
  TakeWon();
  EXPECT_EQ(App::Player()->stars(), stars);
}

TEST_F(CrazyTest, AChestLeftBehindHoldsTheBonusToo) {
  BeginWith("CrazyCategories");
  ReachOffer();
  Choose(std::string(QZRCrazyCategoriesEventHandler::Instance->bonusCategory));
  AnswerUpTo();
  // A chest is worth at least twice the points, and the event doubles that again. With 10 points
  // the player must get at least 40 stars, and a better chest may give more.
  const int leastWithoutBonus = 2 * Quiz().totalPointsGained();
  ComeBack();
  TakeWon();
  EXPECT_GE(App::Player()->stars(), 2 * leastWithoutBonus);
}

TEST_F(CrazyTest, AQuizThatGoesOnAfterAKillKeepsItsMark) {
  BeginWith("CrazyCategories");
  KeptQuiz::Enter(false, 0, {});
  ReachOffer();
  Choose(std::string(QZRCrazyCategoriesEventHandler::Instance->bonusCategory));
  Do("answer right");
  // The restart falls between two questions, so the mark must come back with the kept quiz to
  // double its stars.
  ComeBack();
  Enter(SceneType::Game);
  OpenChest();
  Wait(3);
  EXPECT_EQ(App::Player()->stars(), 2 * Quiz().finalStarReward);
}

using EventBarTest = QuizEventTest;

TEST_F(EventBarTest, TheOfferComesBackAfterWindowListOrTheEndOfTheEvent) {
  BeginWith("CrazyCategories");
  Do("event YouBetcha");
  ReachOffer();
  Tap("EventButton/Card/Event");
  Await("Card/Close");
  Tap("Card/Close");
  Await("Category1");

  Tap("PreviousEvent");
  // Going back from the first event wraps round to the entry for the whole list.
  Wait(0.2);
  EXPECT_EQ(Text("EventButton"), "VIEW ALL EVENTS");
  Tap("EventButton/Card/Event");
  Await("WGEventsListPopup");
  Tap("Close");
  Await("Category1");

  Tap("EventButton/Card/Event");
  Await("Card/Close");
  // The event ends while its own window is open. The offer must return all the same, now without a
  // card.
  Do("event none");
  Await("Category1");
  EXPECT_FALSE(Sees("EventButton/Card"));
}

TEST_F(EventBarTest, TheLobbysCardBeginsAgainWhenItsEventHasGone) {
  BeginWith("CrazyCategories");
  Do("event StarChampionship");
  Tap("Events/Next");
  Wait(0.5);
  EXPECT_THAT(Text("Events/Event"), testing::HasSubstr("STAR CHAMPIONSHIP"));
  // So many stars finish the championship. The card falls back to the one event left, and with
  // nothing to page to, Next disappears.
  Events().OnAppleAwarded(25'000);
  Wait(0.5);
  EXPECT_EQ(Text("Events/Event"), "CRAZY CATEGORIES");
  EXPECT_FALSE(Sees("Events/Next"));
}

TEST_F(PursuitTest, RecordsKeepTheirForm) {
  Begin(31);
  // These are the stored forms of the records. A renamed key or a changed nesting would lose the
  // progress of players who already have one.
  ExpectKept<TriviaPursuitEventProgress>(
      R"({"timestamp":1,"last_prog_timestamp":2,"isEventShown":true,"nextTPLevel":40,)"
      R"("categories":"[\"{\\\"category\\\":\\\"Art\\\",\\\"progress\\\":2}\"]"})");
  ExpectKept<TriviaMastersEventProgress>(
      R"({"timestamp":1,"last_prog_timestamp":2,"tokens":3,"nextTMLevel":40,"isEventShown":true})");
  ExpectKept<StarChampionshipEventProgress>(
      R"({"timestamp":1,"last_prog_timestamp":2,"stars":3,"rewarded":true,"isEventShown":true,)"
      R"("eventID":4})");
}
