// The home page of every game that has none of its own. The word board and the daily challenge add
// rows from their own folders.

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/RunkitLoggerListener.h"
#include "debug/panel/overlay/DebugBanner.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "device/apps/SharePlugin.h"
#include "platform/ClipboardHelper.h"

namespace {

// Looked up afresh on each call, so a button acts on the behaviour of the moment it is pressed.
HackBehavior& Hacks() {
  return *App::getBehavior()->hackBehavior;
}

// The entries are joined with nothing between them, so any line breaks must come from the entries
// themselves. The text is also returned for ShareErrors to pass on.
std::string CopyErrors() {
  const std::string errors = Join(RunkitLoggerListener::entries(), "");
  ClipboardHelper::SetClipBoard(errors);
  return errors;
}

// Sharing goes through CopyErrors and so replaces the contents of the clipboard as well.
void ShareErrors() {
  const std::string errors = CopyErrors();
  SharePlugin::Share(errors, {}, "Latest Error Logs", errors, {});
}

// Replaces what a press does on a row that is already listed: the row stays, but shows the message
// instead of opening its page. `supported` is a plain value, settled while the page is being
// listed, whereas Needs takes a function. The press keeps only a view of the message, so callers
// must pass text that outlives the row, such as a literal.
void OnlyWhere(bool supported, std::string_view message, DebugOption& opener) {
  if (!supported) opener.press = [message] { DebugMessageDisplay::DisplayMessage(message, 3); };
}

// A game with a single scene always counts as being in a level, because its scene type is not
// considered at all.
bool InLevel() {
  const SceneType scene = MetaGame().getActiveSceneType();
  return MetaGame().UsesSingleScene() || scene == SceneType::Game || scene == SceneType::GameMode02;
}

class BrannochDebugOptionsMain : public BrannochDebugOptionsParent<BrannochDebugOptionsMain> {
  void List(DebugRows& rows) override {
    // ListHomeRows opens the same five pages with other sorts, for instance Player at 1 instead of
    // 3. This page does not call it, so a change there has to be repeated here.
    rows.Opens("General", "General", 0, "DebugOptions_General");
    rows.Opens("PlayerCheats", "Player", 3, "DebugOptions_Player");
    rows.Opens("DateTime", "Date & Time", 11, "DebugOptions_DateTime");
    rows.Opens("Store", "Store", 21, "DebugOptions_Store")
        .Needs([] { return MetaGame().getActiveSceneType() != SceneType::Minigame; },
               "Not in a mini-game.");
    rows.Opens("Ads", "Ads", 22, "DebugOptions_Ads");
    OnlyWhere(MetaGame().supportsGOTDPopup(), "Does not support game of the day.",
              rows.Opens("GameOfTheDayMenu", "Game of the Day", 22, "DebugOptions_GameOfTheDay"));
    rows.Opens("GenericUIs", "UIs", 23, "DebugOptions_UIs");
    rows.Opens("ShowEventHacks", "Events", 24, "DebugOptions_GameEvents");
    rows.Opens("ShowFriendInviter", "FInviter", 25, "DebugOptions_FriendInviter");

    rows.In("Logs");
    rows.Button("CopyErrors", "Copy Client Errors", 0, CopyErrors);
    rows.Button("ShareErrors", "Share Client Errors", 0, ShareErrors);

    rows.In("Features");
    rows.Opens("ShowWordIQ", "Word IQ", 25, "DebugOptions_WordIQ");
    rows.Opens("ShowTheLibraryHacks", "The Library", 26, "DebugOptions_TheLibrary");
    rows.Opens("ShowChallengeWordHacks", "Challenge Words", 26, "DebugOptions_ChallengeWords");
    rows.Opens("ShowLXQPetsHacks", "Pets", 27, "DebugOptions_LXQPets");
    rows.Opens("ShowTournamentsHacks", "Tournaments", 28, "DebugOptions_Tournaments");

    rows.In("Game");
    rows.Button("CompleteLevel", "Complete Level", 105,
                [] { Hacks().Hack_CompleteLevelBehavior(); })
        .Needs(InLevel, "Only in a level.");
    rows.Button("RestartLevel", "Restart Level", 107, [] { Hacks().Hack_RestartLevel(); })
        .Needs(InLevel, "Only in a level.");
    // One text serves as both label and title here. The source must be the name of a DebugText;
    // "GetWordsInfo", for example, is found in the table in Reports.cpp.
    const auto hud = [&](auto member, auto title, int sort, auto source) {
      rows.Hud(member, title, sort, title, source).HidesPanel();
    };
    hud("DisplayLevelInfo", "Current Level Info", 110, "GetGameLevelInfo");
    hud("DisplayLevelTracking", "Current Level Tracking", 111, "GetGameLevelTrackingInfo");
    OnlyWhere(MetaGame().DailyChallengeSupported(), "Daily Challenge Not Yet Supported",
              rows.Opens("DailyChallenge", "Daily Challenge", 112, "DebugOptions_DailyChallenge"));
    rows.Opens("DailyBonus", "Daily Bonus", 113, "DebugOptions_DailyBonus");
    hud("LevelsSkipped", "Levels Skipped", 114, "GetLevelsSkippedInfo");
    rows.Opens("PrizeBalloon", "Prize Balloon", 116, "DebugOptions_PrizeBalloon");
    hud("ExtraReqWordsHUD", "Extra Required Words HUD", 201, "GetWordsInfo");
    rows.Opens("BonusGamesHUD", "Bonus Games", 202, "DebugOptions_BonusGames");

    rows.In("QA Hacks");
    rows.Opens("LeaguesHacks", "Leagues Hacks", 6, "DebugOptions_Leagues");
    rows.Opens("ToggleAlphabetHacks", "Alphabetv2 Hacks", 8, "DebugOptions_Alphabet");

    rows.In("Debug");
    // The two functions are the getter and the setter of the switch, passed uncalled so that the
    // row can read the present state.
    rows.Edits("Show", "Dynamic Log Banner", 302, DebugBanner::IsShown, DebugBanner::SetShown);
  }
};

const DebugPage::Entry<BrannochDebugOptionsMain> page(kAllGames);

}  // namespace
