/*
 * Plays the block puzzle's screens as a player would, by taps, keys and drags, and checks lives,
 * coins and levels afterwards. A test sets the player up with BeAt(), may save a dead end for the
 * level to open with, and then enters it through PlayLevel(). The order counts, since the saved
 * board is built from the player's current level. Restart() ends the run and starts again from
 * what was stored, which shows whether something was really saved or paid.
 */
#include "app/App.h"
#include "app/due/Paid.h"
#include "engine/ui/controls/Button.h"
#include "games/blocks/GYQBehaviors.h"
#include "games/blocks/goals/GoalDisplayIcon.h"
#include "games/blocks/goals/GoalDisplayUI.h"
#include "games/blocks/popups/TKQGoalTooltipPopup.h"
#include "games/blocks/screens/TKQGameplayUIHelper.h"
#include "games/blocks/tutorials/TKQFTUXDemoWindow.h"
#include "tests/games/blocks/TimberlynTest.h"
#include "tests/support/OtherDevice.h"

namespace Tessarock {

using BlocksScreensTest = TimberlynTest;

TEST_F(BlocksScreensTest, ADeadEndIsPlayedOnOrStartedOverForOneLife) {
  BeAt(5);
  SaveDeadEnd(GameMode::Challenge);
  PlayLevel();
  EXPECT_EQ(Text("NoSpace"), "NO MORE SPACE (USE TRASH CAN)");
  Tap("NoSpace");
  Tap("KeepPlaying");
  Tap("NoSpace");
  // Closing the popup to play on is free, as often as it is opened. Only starting over takes a
  // life.
  EXPECT_EQ(Me().livesBalance, 5);
  GamePlay::Instance()->UsePowerup(PowerUpType::Bomb, false);
  // The bomb's payment stays on record while its board can still be played, and is settled once
  // that board is given up.
  EXPECT_FALSE(Prefs::GetJson(Paid::kOpen).empty());
  Tap("Restart");
  EXPECT_TRUE(Prefs::GetJson(Paid::kOpen).empty()) << "used up";
  // A second tap may or may not still find the button, so its result is not checked. Either way
  // just one life may go.
  Does("tap Restart");

  Restart();  // before the new board has come
  EXPECT_EQ(Me().livesBalance, 4);
  PlayLevel();
  EXPECT_FALSE(Sees("NoSpace"));
}

TEST_F(BlocksScreensTest, WhoTriesALostLevelAgainIsToldOfHisOtherDeviceBeforeIt) {
  BeAt(5);
  SaveDeadEnd(GameMode::Challenge);
  PlayLevel();
  const OtherDevice tablet;
  Tap("NoSpace");
  tablet.IsHeardOf();
  Wait(2);
  // Word from the tablet alone must not stop a player who can still play on. The question comes
  // when he starts the level over.
  EXPECT_FALSE(WholePlayer::waits()) << "he may play on";
  Tap("Restart");
  EXPECT_TRUE(Until(&WholePlayer::waits));
}

TEST_F(BlocksScreensTest, AGoalIsExplainedAtItsIconAlsoWhenTheScreenChangesItsShape) {
  BeAt(5);
  PlayLevel();
  const GoalDisplayIcon& icon = *GoalDisplayUI::Instance()->GoalDisplayIconList().front();
  icon.button->clicked();
  Await("Okay");
  const auto* const bubble = Scenes::FindFirst<TKQGoalTooltipPopup>(true);
  // The arrow and the icon both move when the screen changes its shape, so the distance between
  // them is compared and not their places.
  const auto away = [&] {
    return bubble->arrow->worldPosition() - icon.button->object()->worldPosition();
  };
  Wait(0.5);
  const Vec2 before = away();
  Do("size 1080 2400");
  Wait(0.5);
  EXPECT_LT((away() - before).Length(), 1);
}

TEST_F(BlocksScreensTest, AfterAWonLevelATouchBringsTheWayOnAtOnce) {
  BeAt(5);
  PlayLevel();
  Do("solve");
  Await("TKQLevelClearPopup");
  // The button does not take taps yet. A touch anywhere brings it on without the full wait.
  EXPECT_FALSE(Does("tap Continue"));
  Do("tap 540,960");
  Wait(0.1);
  Tap("Continue");
  EXPECT_TRUE(Until([] { return Sees("Start"); }));
  EXPECT_EQ(Me().level(), 6);
}

TEST_F(BlocksScreensTest, AfterAWonLevelTheBackKeyGoesOnOnceTheButtonWould) {
  BeAt(5);
  PlayLevel();
  Do("solve");
  Await("TKQLevelClearPopup");
  // Back is ignored as long as the Continue button would be, and works like it after the touch.
  Do("key Back");
  Wait(0.5);
  EXPECT_TRUE(Sees("TKQLevelClearPopup"));
  Do("tap 540,960");
  Wait(0.1);
  Do("key Back");
  EXPECT_TRUE(Until([] { return Sees("Start"); }));
  EXPECT_EQ(Me().level(), 6);
}

TEST_F(BlocksScreensTest, AFinishedChapterOpensItsChest) {
  // Level 10 is the last of chapter 1, so winning it brings the chest.
  BeAt(10);
  PlayLevel();
  Do("solve");
  Await("TKQLevelClearPopup");
  EXPECT_EQ(Text("Cheer/Label"), "CHAPTER 1 CLEAR!");
  const int coins = Coins();
  // The chest must not open by itself, and the way on must not show before it is collected.
  Wait(4.5);
  EXPECT_FALSE(Sees("Opened") || Sees("Continue"));
  Tap("Collect");
  Wait(0.5);
  EXPECT_TRUE(Sees("Opened") && Sees("Continue"));
  EXPECT_GT(Coins(), coins);
}

TEST_F(BlocksScreensTest, TheTrashStepIsFreeAndGivesTheBoardBack) {
  BeAt(5, FtuxId::POWERUP_TRASH);
  SaveDeadEnd(GameMode::Challenge);
  const int coins = Coins();
  PlayLevel();
  Await("Bubble");
  // While the step shows, the board is locked, and it must be given back when the step ends.
  EXPECT_FALSE(Game().GridCellsInteractable);
  Do("solve 1");
  Await("NoSpace");
  EXPECT_TRUE(Me().GetFtuxStatus(FtuxId::POWERUP_TRASH));
  EXPECT_TRUE(Game().GridCellsInteractable);
  // The lesson does not use up the player's own free trash, and it costs no coins either.
  EXPECT_TRUE(Me().IsFreePowerupAvailable(PowerUpType::Trash));
  EXPECT_EQ(Coins(), coins);
}

TEST_F(BlocksScreensTest, TheBombIsFreeOnlyWhileItsStepShows) {
  BeAt(6, FtuxId::POWERUP_BOMB);
  const int coins = Coins();
  PlayLevel();
  Await("Bubble");
  Do("press Bomb");
  // Over the menu the bomb is still held and the bubble is hidden. Let go away from the board, it
  // is not used, so the step shows again.
  Do("move Menu");
  EXPECT_FALSE(Sees("Bubble"));
  Do("move 20,1900");
  Do("release");
  Await("Bubble");
  Do("drag Bomb Board");
  Wait(1);
  EXPECT_EQ(TKQFTUXDemoWindow::CurrentFtux(), FtuxId::NONE);
  EXPECT_EQ(Coins(), coins);
  // With the step over, the bomb has its price again.
  EXPECT_EQ(Text("Powerups/Bomb"), "60");
}

TEST_F(BlocksScreensTest, WithoutALifeTheWayLeadsPastTheStoreAndBackToTheLevel) {
  BeAt(5);
  Me().DebitLife(5);
  // One coin short of the price of 195, so Buy opens the store and not the refill.
  Me().SetCredits(194);
  Enter(SceneType::Game);
  Tap("Start");
  Tap("Buy");
  ASSERT_TRUE(Until([] { return MetaGame().overlaySceneShowing(); }));
  Me().SetCredits(195);
  Wait(1);
  Do("key Back");
  Tap("TKQOutOfLivesPopup/Card/Buy");
  // The second tap may miss, so its result is not checked. The coins must end at 0 and the lives
  // at 5.
  Does("tap Buy");
  EXPECT_EQ(Coins(), 0);
  EXPECT_EQ(Me().livesBalance, 5);
  Tap("Start");
  Wait(1);
  EXPECT_TRUE(Does("solve 1"));
  // Starting a level and making a move cost no life.
  EXPECT_EQ(Me().livesBalance, 5);
}

TEST_F(BlocksScreensTest, OnlyAVideoWatchedToItsEndGivesALife) {
  StartServer();
  Start();
  Do("idle");
  BeAt(8);
  Me().DebitLife(5);
  Tap("Play");
  Do("ad skipped");
  Tap("Watch");
  Wait(2);
  // A video that was skipped pays nothing, and the popup stays for another try.
  EXPECT_EQ(Me().livesBalance, 0);
  Do("ad watched");
  Tap("Watch");
  Do("gone TKQOutOfLivesPopup");
  EXPECT_EQ(Me().livesBalance, 1);
}

TEST_F(BlocksScreensTest, WhoWaitsUntilTheLivesAreFullIsOfferedNoneAnyMore) {
  Start();
  BeAt(8);
  Me().DebitLife(5);
  Tap("Play");
  Await("\"OUT OF LIVES\"");
  // The first life comes back while the popup is open, so it no longer says the player is out of
  // lives and offers only the four that are missing.
  Do("clock +15m");
  Wait(1);
  EXPECT_EQ(Text("TKQOutOfLivesPopup/Card/Title"), "LIVES");
  EXPECT_EQ(Text("Buy/Amount"), "+4");
  Do("clock +1d");
  // After a day the lives are full, so the popup has nothing to sell and goes by itself.
  Do("gone TKQOutOfLivesPopup");
  EXPECT_EQ(Me().livesBalance, 5);
}

TEST_F(BlocksScreensTest, AChaptersCoinsArePaidOnceWhetherCollectedOrNot) {
  for (const bool collects : {true, false}) {
    // Each pass needs a fresh player, or the second would start with the coins and level of the
    // first.
    StartOver();
    BeAt(3);
    const int coins = Coins();
    PlayLevel();
    GYQHackBehavior().Hack_CompleteChapterBehavior();
    Await("\"100%\"");
    EXPECT_EQ(Coins(), coins);
    if (collects) Tap("Collect");
    Restart();
    TakeWon();
    PlayLevel();
    EXPECT_EQ(Text("LevelName"), "LEVEL 11");
    // The 16 coins come once, whether they were collected before the restart or handed over after
    // it.
    EXPECT_EQ(Coins(), coins + 16);
  }
}

TEST_F(BlocksScreensTest, TheLevelPageNamesTheLatestTheme) {
  BeAt(23);
  PlayLevel();
  // The last entry is the latest theme, so [4,-1] has none although a theme came before.
  for (const auto& [themes, name] : {std::pair("[4,-1]", "None"), {"[-1,5]", "ClearStones"}}) {
    Prefs::SetString("tkq_prev_tm", themes);
    std::string page;
    GYQHackBehavior().AppendGameLevelInfo(page);
    EXPECT_TRUE(page.starts_with("<b>Level Generation Info [Level <b>23</b> | Chapter <b>3</b>]"));
    EXPECT_NE(page.find(Concat("Theme Mechanic is <b>", name, "</b>")), page.npos) << page;
  }
}

TEST_F(BlocksScreensTest, RipplesRunInRings) {
  BeAt(2);
  PlayLevel();
  std::vector<size_t> sizes;
  for (const auto& ring : TKQGameplayUIHelper::GetGridRingedPattern(40))
    sizes.push_back(ring.size());
  // Cell 40 is the middle of the board of nine by nine, and a ring holds the cells that are
  // equally many steps away, not counting diagonals. The sizes add up to 81. From the corner the
  // farthest cell is 8 + 8 steps away, which with the corner itself makes 17 rings.
  EXPECT_EQ(sizes, (std::vector<size_t>{1, 4, 8, 12, 16, 16, 12, 8, 4}));
  EXPECT_EQ(TKQGameplayUIHelper::GetGridRingedPattern(0).size(), 17u);
}

TEST_F(BlocksScreensTest, ZenIsForBucketBAndScoresPiecesAndLines) {
  Me().playerBucket = "A";
  Start();
  Await("Play");
  EXPECT_FALSE(Sees("Zen"));
  // The button must appear without a restart once the bucket changes.
  Me().playerBucket = "B";
  Me().zenModeScoreBest = 50;
  Tap("Zen");
  Await("\"SCORE: 0\"");
  Do("solve 1");
  const int placed = Me().zenModeScoreCurrent;
  EXPECT_GT(placed, 0);
  Game().OnBlocksCleared(GamePlay::Lines(3, Cells(10)));
  // Three lines at once add 65 to what the piece gave, which beats the earlier best of 50 in any
  // case.
  EXPECT_EQ(Me().zenModeScoreBest, placed + 30 + 35);
  Await("\"Good!\"");
}

TEST_F(BlocksScreensTest, AZenGameEndsOnceAndIsNotResumed) {
  Start();
  SaveDeadEnd(GameMode::Zen);
  Me().zenModeScoreCurrent = 77;
  MetaGame().LoadScene(SceneType::GameMode02, false);
  Await("NewGame");
  EXPECT_EQ(Text("Head/Score"), "77");
  // Holding Review hides the popup to show the board, and letting go brings it back.
  Do("press Review");
  Wait(0.3);
  EXPECT_FALSE(Sees("NewGame"));
  Do("release");
  Await("NewGame");
  Do("leave");
  Tap("NewGame");
  Await("\"SCORE: 0\"");
  // The popup came up twice, but the end of the game is counted once.
  EXPECT_EQ(Lines("tracked Zen Mode Complete").size(), 1u);
  EXPECT_TRUE(Does("solve 1"));
}

TEST_F(BlocksScreensTest, AZenGameThatIsOverAlsoLeadsHome) {
  Start();
  SaveDeadEnd(GameMode::Zen);
  MetaGame().LoadScene(SceneType::GameMode02, false);
  Await("NewGame");
  Tap("Close");
  Await("Play");
  // Closing leads home for good, and the popup does not follow.
  EXPECT_FALSE(Sees("NewGame"));
}

}  // namespace Tessarock
