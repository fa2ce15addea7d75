// The home page of Pocketril: the most used rows of the main page, in an order of its own.

#include "debug/pages/HomeRows.h"
#include "debug/panel/DebugPage.h"

namespace {

// Most rows are borrowed by name through AsOnMain, so their labels and actions are defined
// elsewhere.
class DebugOptions_Pocketril : public BrannochDebugOptionsParent<DebugOptions_Pocketril> {
  void List(DebugRows& rows) override {
    rows.In("Logs");
    rows.AsOnMain("CopyErrors", 0);
    rows.AsOnMain("ShareErrors", 0);

    // Placed between the log rows and the menus below, so moving this call changes the order of
    // the page.
    ListHomeRows(rows);
    rows.AsOnMain("GameOfTheDayMenu", 4);
    rows.AsOnMain("GenericUIs", 5);
    rows.AsOnMain("DailyChallenge", 303);
    rows.AsOnMain("ShowEventHacks", 304);
    rows.AsOnMain("ShowFriendInviter", 305);

    rows.In("Game");
    // The name has to match the row on the main page: "GrantExtraWord" is defined in WordRows.cpp,
    // there also with 100, as are "CompleteChapter" with 106 and "ToggleTapToRevealSpace" with
    // 115.
    rows.AsOnMain("GrantExtraWord", 100);
    rows.AsOnMain("CompleteLevel", 105);
    rows.AsOnMain("CompleteChapter", 106);
    rows.AsOnMain("DisplayLevelInfo", 110);
    rows.AsOnMain("DisplayLevelTracking", 111);
    rows.AsOnMain("ExtraReqWordsHUD", 201);
    rows.AsOnMain("PrizeBalloon", 203);

    rows.In("UI");
    // Defined here and not borrowed. "GetInfinityModeInfo" is the name under which WordReports.cpp
    // offers its text, and the two must agree.
    rows.Hud("InfinityModeInfoHUD", "Infinity Mode HUD", 202, "Infinity Mode HUD",
             "GetInfinityModeInfo")
        .HidesPanel();

    rows.In("Tap to reveal spaces");
    rows.AsOnMain("ToggleTapToRevealSpace", 115);

    rows.In("QA Hacks");
    rows.AsOnMain("LeaguesHacks", 6);
    rows.AsOnMain("ToggleAlphabetHacks", 8);
    rows.AsOnMain("SkipDailyChallengeTutorial", 10);

    rows.In("Features");
    rows.AsOnMain("ShowWordIQ", 25);
    rows.AsOnMain("ShowTheLibraryHacks", 26);
    rows.AsOnMain("ShowLXQPetsHacks", 27);
    rows.AsOnMain("ShowTournamentsHacks", 28);

    rows.In("Debug");
    rows.AsOnMain("Show", 302);
  }
};

// Entered for Pocketril alone, unlike pages that are given kAllGames.
const DebugPage::Entry<DebugOptions_Pocketril> pocketrilPage(Games{GameId::Pocketril});

}  // namespace
