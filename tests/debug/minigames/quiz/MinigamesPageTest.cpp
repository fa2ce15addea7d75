/*
 * Runs the WordQuiz minigame on a test device and works its debug rows for rank, level and
 * answers. It then leaves for the lobby and checks that a HUD window exists there again.
 */
#include "engine/play/Options.h"
#include "tests/minigames/frame/MinigameTest.h"
#include "ui/windows/KVQHUDWindow.h"

using MinigamesPageTest = MinigameTest;

TEST_F(MinigamesPageTest, RanksStopAtBothEndsAndTheGamesOwnRowsWork) {
  Options::current().testDevice = true;
  Play("WordQuiz");
  Do("debug open");
  Do("debug press MinigamesHacks");
  const std::string first = Do("debug get Rank");
  Do("debug press PlayerRankDown1");
  // The session begins at the lowest rank, so a step down changes nothing.
  EXPECT_EQ(Do("debug get Rank"), first);
  Do("debug press CompleteLevel");
  EXPECT_EQ(Do("debug get CheckPoint"), "1");

  const auto& ranks = Session().GetRankData().ranks;
  // Presses once more than there are ranks, so the last presses must stop at the top one.
  for (size_t press = 0; press <= ranks.size(); ++press) Do("debug press PlayerRankUp1");
  EXPECT_EQ(Do("debug get Rank"), ranks.back().rankName);
  EXPECT_NE(Do("debug get WordQuizShowAnswer"), "");
  Do("debug press WordQuizShowCurrentLevelPool");
  EXPECT_EQ(Text("HUD/Panel/Title"), "Current Level Pool + Used Levels");

  Session().HandleHomeClicked(false);
  ASSERT_TRUE(Until([] { return !Scenes::Find("minigame_framework"); }));
  EXPECT_TRUE(KVQHUDWindow::Instance()) << "the lobby has its own again";
}
