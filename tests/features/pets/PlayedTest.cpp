/*
 * Plays a newcomer from outside the game: daily gifts until a pet is unlocked, then an upgrade, a
 * feeding and a kill, after which food and level must have survived.
 */
#include "tests/support/PlayedTest.h"

#include "engine/data/Text.h"

class PetsPlayedTest : public PlayedTest {
 protected:
  // Each day's bonus holds a card; of five pets one has two within six days.
  bool CollectUntilAPetComes() {
    // Once the popup is up, "on" is withheld so that it cannot dismiss it.
    const auto does = [&](const std::string& tap) {
      return Sees("LXQPetUnlockedPopup") ? tap == "tap Meet" && Does(tap) : Does(tap);
    };
    for (int day = 0; day < 7; ++day) {
      Do({"leave +25h"});
      for (int seconds = 0; seconds < 25; ++seconds) {
        Do({"wait 1"});
        if (does("tap Meet")) return true;
        does("on");
      }
    }
    return false;
  }
};

TEST_F(PetsPlayedTest, APetIsFoundInGiftsUnlockedAndFedAcrossAKill) {
  Start();
  Do({"until Pets/Lock", R"(player {"level": 7})"});
  ASSERT_TRUE(CollectUntilAPetComes());
  Do({"until \"UNLOCK NOW\"", "tap Upgrade"});
  const std::string name = Trim(Replace(game->Text("Sheet/Name"), "•", ""));
  const int food = game->Number("Safe/Food");
  Do({"wait 1", "tap Feed", "leave"});
  DoAndKill("wait 2", 2);

  Start();
  Run({"tap Pets"});
  Do({"until Fed"});
  EXPECT_EQ(game->Number("Safe/Food"), food - 1);
  // The sheet writes the name in capitals, the list as in "Persia".
  EXPECT_EQ(game->Number(name.substr(0, 1) + ToLower(name.substr(1)) + "/Level"), 1);
}
