/*
 * Changes balances, level and identity through the player page and checks what survives a kill or
 * a synchronisation. OpenPage starts the game, so it also serves after Kill. Tests that involve
 * the server must call StartServer first and use Synchronise to bring both sides together.
 */
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/play/Settings.h"
#include "net/ServerHandler.h"
#include "tests/debug/panel/DebugTest.h"

class PlayerPageTest : public DebugTest {
 protected:
  void OpenPage() {
    StartOnTestDevice();
    Do("idle");
    Open("DebugOptions_Player");
  }
  // The first idle lets traffic already under way finish, so the flush starts from a settled
  // state. The second waits for its answer.
  void Synchronise() {
    Do("idle");
    ServerHandler::Instance()->RequestDataFlush();
    Do("idle");
  }
  Json OnServer() { return JsonOf(server().Ask("GET", "/local/users").body)[size_t{0}]; }
};

TEST_F(PlayerPageTest, BalancesDropFractionsAndStopAtZero) {
  OpenPage();
  Player& player = *App::Player();
  // From 7 credits, minus 50 percent leaves 3 and plus 50 percent gives 10. The 5 apples, set
  // through SetStars, halve to 3, so here the half is rounded up. Taking more than there is ends
  // at 0.
  const struct {
    const char *button, *row, *result;
  } cases[] = {{"CreditsMinus50", "Credits", "3"},    {"CreditsPlus50", "Credits", "10"},
               {"CreditsMinus1Hint", "Credits", "0"}, {"GemMinus1000", "Gems", "0"},
               {"GemPlus10000", "Gems", "10,300"},    {"HalfApples", "Apples", "3"},
               {"DoubleApples", "Apples", "10"}};
  for (const auto& [button, row, result] : cases) {
    player.SetCredits(7);
    // Gems have no setter here, so the difference to 300 is added, which may be negative.
    player.AddGems(300 - player.gems(), "Not Tracked");
    player.SetStars(5);
    Use(button);
    EXPECT_EQ(Get(row), result) << button;
  }
}

TEST_F(PlayerPageTest, TheLevelIsAWholeNumberFromOne) {
  OpenPage();
  Set("SetLevel", "50");
  Wait(0.3);
  EXPECT_EQ(Text("DebugMessage"), "Set Player Level to 50");
  // A fraction is not taken as a level, so the 50 stays.
  Set("SetLevel", "7.5");
  EXPECT_EQ(Get("Level"), "50");
  Use("PlayerLevelDown100");
  EXPECT_EQ(Get("Level"), "1");
}

TEST_F(PlayerPageTest, ALowerLevelOutlivesAnAnswerUnderWayAKillAndTheNextSynchronisation) {
  StartServer();
  OpenPage();
  Use("PlayerLevelUp100");
  Synchronise();
  ASSERT_EQ(OnServer()["level"].Int(), 101);

  // The flush is not awaited. Its answer still belongs to level 101 and arrives after the level
  // has been lowered, and it must not raise it again.
  ServerHandler::Instance()->RequestDataFlush();
  Use("PlayerLevelDown10");
  Use("CreditsMinus50");
  const std::string credits = Get("Credits");
  Do("idle");
  EXPECT_EQ(Get("Level"), "91");
  Kill();
  // After the restart the lower level must come from the device and then win over the server in
  // the next synchronisation.
  OpenPage();
  Synchronise();
  EXPECT_EQ(Get("Level"), "91");
  EXPECT_EQ(Get("Credits"), credits);
  EXPECT_EQ(OnServer()["level"].Int(), 91);
}

TEST_F(PlayerPageTest, AResetCountsDownAndLeavesANewPlayerUnderTheSameId) {
  StartServer();
  OpenPage();
  Use("PlayerLevelUp10");
  Synchronise();
  const std::string id = App::Player()->id;
  Prefs::SetInt("anything", 1);
  Use("ResetPlayer");
  // After 3.5 seconds the countdown has reached 0 but the app still runs. It quits within the next
  // 0.6 seconds.
  Wait(3.5);
  EXPECT_TRUE(Logged("Exiting App in 3") && Logged("Exiting App in 0"));
  EXPECT_FALSE(App::IsQuitting());
  Wait(0.6);
  EXPECT_TRUE(App::IsQuitting());
  Kill();
  OpenPage();
  EXPECT_EQ(Get("Level"), "1");
  // Level and preferences are gone, but the id is kept.
  EXPECT_EQ(App::Player()->id, id);
  EXPECT_FALSE(Prefs::HasKey("anything"));
}
