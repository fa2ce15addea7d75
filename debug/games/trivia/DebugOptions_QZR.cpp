// The home page of the trivia game, and the page of its locales.

#include "app/econ/GiftRewards.h"
#include "debug/pages/HomeRows.h"
#include "debug/pages/QuizRows.h"
#include "debug/panel/DebugPage.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/round/QZRStreakManager.h"

#include <cmath>

namespace {

// Lists the trivia page and its locale page, with helpers for the rows that need logic. Auto
// answer and fast mode are two static flags of the main controller that are linked one way:
// switching auto answer on also switches fast mode on, but switching it off leaves fast mode as it
// is. The expert, streak and answer-share rows work on classes of their own.
void SetAutoAnswer(bool on) {
  QZRMainController::QAHACK_CORRECT = on;
  if (on) QZRMainController::QAHACK_HURRY = true;
}

std::string AnswerShare(QZRDataParser& bank) {
  const int correct = bank.playerPersistance->totalCorrectQuestions;
  const int seen = bank.playerPersistance->totalSeenQuestions;
  // The seen < 1 test avoids dividing by zero for a new player. 2 of 3 gives 67; nearbyint sends
  // halves to the even neighbour by default, so 1 of 8, or 12.5, gives 12.
  const int percent = seen < 1 ? 0 : int(std::nearbyint(float(correct) / float(seen) * 100));
  return Format("{0} / {1} = {2}", correct, seen, percent);
}

auto DealExperts(int cards) {
  // Returns the action instead of running it, with the count copied in, so one function serves
  // three buttons. The flag exists only because the call wants it; its value isn't used
  // afterwards.
  return [cards](QZRExpertsController& experts) {
    bool readyToUpgrade = false;
    experts.DetermineExpertCards(GiftRewardSource::ChapterReward, readyToUpgrade, cards);
  };
}

class DebugOptions_QZR : public BrannochDebugOptionsParent<DebugOptions_QZR> {
  void List(DebugRows& rows) override {
    rows.In("Logs");
    rows.AsOnMain("CopyErrors", 0);
    rows.AsOnMain("ShareErrors", 0);

    rows.In("Game");
    ListStoredSwitch(rows, "HighlightCorrectAnswer", "hackAnswer");
    ListStoredSwitch(rows, "DisplayCardValue", "DisplayCardValue");
    rows.AsOnMain("DisplayLevelInfo", 113);
    rows.Opens("HackCategories", "Category Hack", 113, "DebugOptions_QZRCategoryHack");
    // Bound straight to the flag, whereas auto answer below goes through a setter for its side
    // effect.
    rows.Edits("FastMode", "Fast Mode", 113, &QZRMainController::QAHACK_HURRY);
    rows.Edits(
        "AutoAnswer", "Auto Answer", 113, [] { return QZRMainController::QAHACK_CORRECT; },
        SetAutoAnswer);
    rows.Shows("AnswerPct", "Answer %", 113, AnswerShare);

    ListHomeRows(rows);
    rows.AsOnMain("GenericUIs", 5);

    rows.In("Features");
    rows.AsOnMain("ShowEventHacks", 24);
    rows.AsOnMain("ShowTournamentsHacks", 25);
    rows.AsOnMain("DailyBonus", 113);

    rows.In("Experts");
    for (const int cards : {10, 100, 10000})
      rows.Button(Concat("Add", cards, "Experts"), Concat("Add ", cards, " Expert Cards"), 113,
                  DealExperts(cards));

    rows.In("Streaks");
    rows.Shows("ViewStreaks", "Current Streak", 114, QZRStreakManager::getCurrentStreak);
    rows.Button("Add10Streaks", "Add 10 Streaks", 114,
                [] { QZRStreakManager::AddHackedStreaks(10); });

    rows.In("Debug");
    rows.AsOnMain("Show", 302);

    rows.In("Language/Locale");
    rows.Opens("Locales", "Locale Settings", 0, "DebugOptions_Locales_QZR");
  }
};

class DebugOptions_Locales_QZR : public BrannochDebugOptionsParent<DebugOptions_Locales_QZR> {
  void List(DebugRows& rows) override {
    // The string must name the home page's class.
    rows.BackToParent("DebugOptions_QZR");
    ListLocaleRows<QZRDataParser>(rows, "Current Category Econ Locale");
  }
};

const DebugPage::Entry<DebugOptions_QZR> home(Games{GameId::Quizline});
const DebugPage::Entry<DebugOptions_Locales_QZR> locales(Games{GameId::Quizline});

}  // namespace
