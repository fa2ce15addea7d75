// The home page of the phrase game, and the page of its locales.

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "debug/pages/HomeRows.h"
#include "debug/pages/QuizRows.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/overlay/DebugBanner.h"
#include "games/phrases/level/SWQDataParser.h"
#include "games/phrases/play/SWQGameplayController.h"

namespace {

// Sets up two pages that refer to each other by class name in strings: the home page opens the
// locale page, which leads back. The condition here guards the level actions that change play,
// since it is true only when a gameplay controller exists and reports itself open. The banner
// switch keeps its state in the page object.
bool IsOpen() {
  return SWQGameplayController::Instance() && SWQGameplayController::Instance()->IsOpen();
}

class DebugOptions_SWQ : public BrannochDebugOptionsParent<DebugOptions_SWQ> {
  bool isDebugBannerShown = true;

  void List(DebugRows& rows) override {
    constexpr const char* kNotOpen = "Only while a phrase is to be solved.";
    rows.In("Game");
    ListStoredSwitch(rows, "DisplayCardValue", "DisplayCardValue");
    rows.AsOnMain("CompleteLevel", 105).Needs(IsOpen, kNotOpen);
    // The behavior is looked up at the press, not when the rows are listed.
    rows.Button("CompleteChapter", "Complete Chapter", 106,
                [] { App::getBehavior()->hackBehavior->Hack_CompleteChapterBehavior(); })
        .Needs(IsOpen, kNotOpen);
    rows.AsOnMain("RestartLevel", 107).Needs(IsOpen, kNotOpen);
    rows.AsOnMain("DisplayLevelInfo", 113);

    ListHomeRows(rows);
    rows.AsOnMain("GenericUIs", 5);

    rows.In("Features");
    rows.AsOnMain("ShowEventHacks", 24);
    rows.AsOnMain("DailyBonus", 113);

    rows.In("Debug");
    // Both lambdas capture the page, so the rows mustn't outlive it. The setter stores the new
    // value and passes that same value to the banner; the getter reads only the member, which
    // starts as true.
    rows.Edits(
        "Show", "Debug Banner", 302, [this] { return isDebugBannerShown; },
        [this](bool shown) { DebugBanner::SetShownForThisRun(isDebugBannerShown = shown); });

    rows.In("Language/Locale");
    rows.Opens("Locales", "Locale Settings", 0, "DebugOptions_Locales_SWQ");
  }
};

class DebugOptions_Locales_SWQ : public BrannochDebugOptionsParent<DebugOptions_Locales_SWQ> {
  void List(DebugRows& rows) override {
    rows.BackToParent("DebugOptions_SWQ");
    ListLocaleRows<SWQDataParser>(rows, "Current Level Data Locale");
  }
};

const DebugPage::Entry<DebugOptions_SWQ> home(Games{GameId::Saywheel});
const DebugPage::Entry<DebugOptions_Locales_SWQ> locales(Games{GameId::Saywheel});

}  // namespace
