// Stars, tiles and the tutorial of the daily challenge: its page, its reports, and its rows on the
// shared pages.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "debug/pages/DebugOptions_Player.h"
#include "debug/panel/DebugText.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/level/WGDailyChallengeWordRegion.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"

#include <algorithm>

namespace {

// Games without the challenge have its manager all the same.
WGDailyChallengeManager* Supported() {
  // The game is asked first, because a manager that exists proves nothing. The result serves both
  // as a condition for rows and as the pointer to call through, with null meaning that there is no
  // challenge.
  return MetaGame().DailyChallengeSupported() ? WGDailyChallengeManager::Instance() : nullptr;
}

// Returns an action for a button, with the amount stored in it. The player is looked up at each
// press, not when the row is made.
auto AddStars(int stars) {
  return [stars] {
    int& own = App::Player()->dcStars;
    // The sum is made in 64 bits, so it can't overflow before it is clamped to 0 through INT_MAX.
    // With 5 stars, -10 gives 0; with INT_MAX stars, +100 leaves INT_MAX.
    own = std::clamp<int64_t>(int64_t{own} + stars, 0, INT_MAX);
  };
}

void SetStars(const std::string& text) {
  // FromText writes straight into the player's stars and returns whether it could read the text.
  // The state is saved only after a successful read.
  if (FromText(text, App::Player()->dcStars)) App::Player()->SaveState();
}

// Besides listing the rows, the page holds the two day counts that testers type in. The edit rows
// write them and the buttons next to them read them.
class DebugOptions_DailyChallenge : public BrannochDebugOptionsParent<DebugOptions_DailyChallenge> {
  // The second count is an offset from now, hence negative for the past: -30 stands for thirty
  // days ago.
  int days = 7, lastPlayedDays = -30;

  void List(DebugRows& rows) override {
    rows.Back("Resets");

    rows.In("Daily Challenge");
    rows.Edits(
        "SetStars", "Stars", 0, [] { return ToText(App::Player()->dcStars); }, SetStars);
    rows.Button("Add100Stars", "+100", 1, AddStars(100));
    rows.Button("Add10Stars", "+10", 2, AddStars(10));
    rows.Button("ResetStars", "Reset to 0", 3, [] { App::Player()->dcStars = 0; });
    rows.Button("Minus10Stars", "-10", 4, AddStars(-10));
    rows.Button("Minute100Stars", "-100", 5, AddStars(-100));
    rows.Button("GrantSunMoonWord", "Grant Sun/Moon Word", 6,
                &WGDailyChallengeWordRegion::Hack_GrantSunMoonWord);
    // This HUD and the next fetch their text by name from the `texts` below, so a name has to be
    // changed in both places.
    rows.Hud("CheckLevelInfoHUD", "Check Level Info", 7, "Daily Challenge Info HUD",
             "GetDailyChallengeLevelInfo")
        .HidesPanel();
    rows.Hud("CheckTilesInfoHUD", "Tiles Info", 8, "Daily Challenge Tiles Info",
             "GetDailyChallengeTileInfo")
        .HidesPanel();
    rows.Button("HackThisMonthStars", "Grant all stars for this month", 12,
                &WGDailyChallengeManager::Hack_CompleteMonthStars)
        .HidesPanel();
    rows.Button("HackThisWeekStars", "Grant all stars for this week", 13,
                &WGDailyChallengeManager::Hack_CompleteWeekStars)
        .HidesPanel();
    rows.Edits("OverrideServerTime", "Override server time", 14,
               &WGDailyChallengeManager::HackDateTime);
    rows.Button("ResetDailyChallenge", "Reset Daily Challenge", 13,
                &WGDailyChallengeManager::Hack_ResetDailyChallenge)
        .HidesPanel();

    rows.In("Progress Hacks");
    rows.Edits("Days", "Days", 9, &days);
    // Captures the page, not the number, so the count is read at the press: type 3 into "Days" and
    // the manager gets 3, not the 7 it started with.
    rows.Button("CompleteWithFullStars", "Complete Days w/ Full Stars", 9,
                [this](WGDailyChallengeManager& daily) { daily.Hack_FillStars(days); })
        .HidesPanel();
    rows.Button("ResetMonthTile", "Reset Month Tile", 10,
                &WGDailyChallengeManager::Hack_ResetMonthTileOnServer)
        .HidesPanel();
    rows.Button("HackMonthTileCollection", "Hack Month Tile Collection", 11,
                &WGDailyChallengeManager::Hack_MonthTileCollection)
        .HidesPanel();

    rows.In("Tutorial");
    // Supported returns a pointer, and null counts as a condition not met. The tutorial's own
    // manager isn't asked whether the game has the challenge.
    rows.Button("StartTutorial", "Start Tutorial", -2,
                &DailyChallengeTutorialManager::QAHACK_StartTutorial)
        .Needs(Supported, "This game has no daily challenge.")
        .HidesPanel();
    rows.Shows("LastPlayedDate", "LastPlayedDate", -1, [](WGDailyChallengeManager& daily) {
      return daily.LastPlayedDailyChallenge().Format("MM/dd/yyyy HH:mm:ss");
    });
    rows.Edits("DaysSincePlayed", "DaysSincePlayed", 9, &lastPlayedDays);
    rows.Button("SetLastPlayedTime", "Set Last Played Time [Now + DaysSincePlayed]", 13,
                [this](WGDailyChallengeManager& daily) {
                  // The offset is added to the current time, so on 31 March the default of -30
                  // gives 1 March. A positive count would put the last play in the future.
                  daily.SetLastPlayedDailyChallenge(DateTimeCheat::Now().AddDays(lastPlayedDays));
                });
    rows.Button("ResetLastPlayTime", "Reset Last Played Time", 14,
                &WGDailyChallengeManager::Hack_ResetLastPlayedTime);
  }
};

const DebugPage::Entry<DebugOptions_DailyChallenge> page(kAllGames);

// Each report asks Supported before it calls the manager, so in a game without the challenge the
// manager's text is never built.
const DebugText texts[] = {{"GetDailyChallengeLevelInfo",
                            [] { return Supported() ? Supported()->Hack_GetLevelInfo() : ""; }},
                           {"GetDailyChallengeTileInfo",
                            [] { return Supported() ? Supported()->Hack_GetTileInfo() : ""; }}};

// Adds a row to the main page from here, so that page needs to know nothing of the daily
// challenge.
const DebugPage::More onMain(kAllGames, DebugRows::kMain, [](DebugRows& rows) {
  rows.In("QA Hacks");
  rows.Button("SkipDailyChallengeTutorial", "Skip DC Tutorial", 10,
              &DailyChallengeTutorialManager::QAHACK_SKIPTUTORIAL);
});

// The same reset as on this feature's own page, placed on the player's page with a condition on
// the game's support.
const DebugPage::More onPlayer(kAllGames, "DebugOptions_Player", [](DebugRows& rows) {
  rows.Button("ResetDailyChallenge", "ResetDailyChallenge", 0,
              &WGDailyChallengeManager::Hack_ResetDailyChallenge)
      .Needs(Supported, "This game has no daily challenge.");
});

// Ties the challenge to the willReset hook of the player's page, so that its progress is reset
// along with the player. No row stands in between to check for support, so the step does it
// itself; a test for the manager alone would let every game through.
const Step reset(kAllGames, DebugOptions_Player::hooks().willReset, 0, [] {
  if (Supported()) Supported()->Hack_ResetDailyChallenge();
});

}  // namespace
