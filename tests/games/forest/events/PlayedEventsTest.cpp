/*
 * Drives the game by text commands from the calendar's start of Forest Master to its prize. The
 * first run finishes the forest and stops with the reward window open but not taken. The second
 * Start opens the game anew, and the prize must be offered again and paid in acorns.
 */
#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

#include <algorithm>

class PlayedForestEventsTest : public PlayedTest {
 protected:
  bool Runs(const std::string& event) {
    return std::ranges::any_of(Lines("events"), [&](const Json& type) {
      return type["type"].Text() == event && type["running"].Bool();
    });
  }

  // Gives up after 40 rounds of about a second. A failed ASSERT leaves only this helper, so the
  // calling test goes on.
  void TapOnUntil(const std::string& name) {
    for (int seconds = 0; !Sees(name); ++seconds) {
      ASSERT_LT(seconds, 40) << name;
      Does("on");
      Do({"wait 1"});
    }
  }
};

TEST_F(PlayedForestEventsTest, ForestMasterComesByTheCalendarAndPaysAfterAKill) {
  Start("--game Groveline");
  Run({R"(player {"level": 6})", "until Play", "event calendar", "wait 2"});
  for (int weeks = 0; weeks < 2 && !Runs("ForestMaster"); ++weeks)
    Run({"clock +7d", "event calendar", "wait 2"});
  Run({R"(forest {"forest": 6, "trees": 19, "acorns": 90000})", "event calendar", "tap Dock/Forest",
       "wait 2", "tap Buttons/ForestMasterButton", "until Card/Body/Bar"});
  // Nineteen trees of twenty: 19 / 20 = 95%.
  EXPECT_EQ(game->Text("Card/Body/Bar"), "95%");
  Run({"tap Card/Body/Grow", "wait 1", "tap Grow", "wait 3", "tap NextForest", "tap Chest"});
  TapOnUntil("ForestMasterRewardPopup");

  Start("--game Groveline");
  Run({"until Play", "idle", "tap Dock/Forest"});
  TapOnUntil("ForestMasterRewardPopup");
  Do({"wait 1"});
  const int before = game->Number("Safe/Acorns"), prize = game->Number("AcornPrize");
  Run({"tap Card/Body/Collect", "wait 5"});
  EXPECT_GT(prize, 0);
  EXPECT_EQ(game->Number("Safe/Acorns"), before + prize);
}
