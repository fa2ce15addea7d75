// Which categories the next quiz offers, and how many questions the present one has left.

#include "debug/panel/DebugPage.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/round/QZRQuizProgress.h"

#include <algorithm>

namespace {

// ---- the category and difficulty of the question that is asked ----

bool IsAsking() {
  // A null quiz means no round is running, and every further check here depends on having one.
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  // The difficulty must also have questions in the quiz data, because Supply dereferences both
  // pointers without a test of its own.
  return quiz && quiz->myData && quiz->myData->OfDifficulty(quiz->currentQuestionData.difficulty);
}

// The numbers behind the category rows, gathered when the object is built. Build it only while
// IsAsking holds. Members are initialised in the order written and each later one reads earlier
// ones, so the order has to stay.
struct Supply {
  const QZRQuizProgress& quiz = *QZRMainController::getCurrentGame();
  const int difficulty = quiz.currentQuestionData.difficulty;
  const int questions = int(quiz.myData->OfDifficulty(difficulty)->size());
  // Held by reference, so that the assignment in NearlyCompleteCat reaches the counter itself. A
  // const Supply still allows that, since const does not pass through a reference member.
  int& seen =
      QZRDataParser::Progress().GetSubCatProgress(quiz.quizCategory).seenQuestions[difficulty];
};

std::string CatInfo() {
  const Supply supply;
  return Format("{0}:{1} {2}/{3} Completed", supply.quiz.quizCategory, supply.difficulty,
                supply.seen, supply.questions);
}

void NearlyCompleteCat() {
  const Supply supply;
  // Leaves at most two questions unseen and never lowers the count: of 40 questions, 10 seen
  // become 38, while 39 stay 39. With a single question the difference is -1 and the present count
  // wins.
  supply.seen = std::max(supply.seen, supply.questions - 2);
}

// ---- the offer ----

std::string Offer(QZRDataParser& bank) {
  return Join(bank.playerPersistance->getCurrentAvailableCategories(), ", ");
}

void SetOffer(QZRDataParser& bank, const std::string& text) {
  QZRDataParser::Names offer;
  // Blank pieces are dropped and spaces trimmed, so "Art, , Music," gives Art and Music. An empty
  // text hands over an empty list.
  for (const std::string& name : Split(text, ","))
    if (!Trim(name).empty()) offer.emplace_back(Trim(name));
  bank.playerPersistance->SetCurrentAvailableCategories(offer);
}

class DebugOptions_QZRCategoryHack
    : public BrannochDebugOptionsParent<DebugOptions_QZRCategoryHack> {
  // The numbers keep their meaning while the app runs, whatever is unlocked or used up.
  const QZRCategoryLists availableSubCategories =
      QZRDataParser::Instance() ? QZRDataParser::Instance()->getAvailableSubCategories()
                                : QZRCategoryLists();
  // The last numbers entered, which the rows read back. They are kept here and not derived from
  // HackCategories.
  int generalCategorySelected = -1, sportsCategorySelected = -1, entertainmentCategorySelected = -1;

  // `number` counts from 1, as the report does; -1 leaves the slot to chance again.
  void Force(QZRDataParser& bank, int slot, std::string_view primary, int number) const {
    if (number == -1) return bank.HackCategories[slot].clear();
    // A number outside the list leaves the slot as it was: with five sub-categories, 5 takes index
    // 4, while 0 and 6 change nothing.
    for (const auto& [name, subCategories] : availableSubCategories)
      if (name == primary && number >= 1 && number <= std::ssize(subCategories))
        bank.HackCategories[slot] = subCategories[number - 1];
  }

  void List(DebugRows& rows) override {
    constexpr const char* kNoQuiz = "no current quiz";
    rows.Back("Resets");
    rows.Edits("SelectedCategories", "SelectedCategories", 0, Offer, SetOffer);

    rows.In("Info");
    rows.Hud("DisplayCategoriesInfo", "Check Available Categories", -12, "All Available Categories",
             "GetQZRCategoriesInfo")
        .HidesPanel();
    // CatInfo and NearlyCompleteCat both build a Supply, which is why both rows depend on
    // IsAsking.
    rows.Shows("CatInfo", "Current Category:Difficulty", -10, CatInfo)
        .Needs(IsAsking, kNoQuiz)
        .Otherwise(kNoQuiz);
    rows.Button("NearlyCompleteCat", "Nearly Exhaust Category:Difficulty", -10, NearlyCompleteCat)
        .Needs(IsAsking, kNoQuiz);

    // The inner callbacks copy what they need, as they can run after List has returned. The
    // pointer leads to a member of this page, so the page has to outlive its rows.
    const auto selection = [&](int slot, const char* primary, int* selected) {
      rows.Edits(
          Concat(primary, "CategorySelected"), primary, -10,
          [selected](QZRDataParser&) { return *selected; },
          [=, this](QZRDataParser& bank, int number) {
            // The assignment is also the argument: it stores the number for the getter above and
            // passes the same value to Force.
            Force(bank, slot, primary, *selected = number);
          });
    };
    rows.In("Selection");
    selection(0, "General", &generalCategorySelected);
    selection(1, "Sports", &sportsCategorySelected);
    selection(2, "Entertainment", &entertainmentCategorySelected);

    rows.In("Adjust");
    rows.Edits("CurrentFakeAdjustCampaign", "Fake Adjust Campaign", 301,
               &QZRDataParser::hackedAdjustCampaign);
  }
};

const DebugPage::Entry<DebugOptions_QZRCategoryHack> page(Games{GameId::Quizline});

}  // namespace
