// Picture-pair levels on the screen, from the first tap to the next level.

#include "app/due/Paid.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "economy/ads/RewardedVideo.h"
#include "engine/data/Clock.h"
#include "tests/games/pairs/PairsTest.h"
#include "ui/popups/WGMessagePopup.h"

namespace KVQ::Pairsnap {
namespace {

struct LevelTest : PairsTest {
  static std::string Stored() { return Prefs::GetString(PSQLevel::LEVEL_PROGRESS_KEY); }
  // Tiles that are taken stay in the list but are no longer active, so the size of the list would
  // not do.
  static int TilesInSight() {
    return int(std::ranges::count_if(Board().tiles, [](auto& tile) { return tile->IsActive(); }));
  }
  void RunOutOfTime() {
    // Leaves one second and lets the clock do the rest, so the level fails on the game's own path.
    Game().QA_HACK_SetTime(1);
    Await("PSQLevelFailPopup");
  }
  // Sets the result by hand and reports the level as won, without a match. The tiles are all still
  // there, so this is for what comes after a level, not for the board.
  void Win(int stars, int chests) {
    Level().Points = stars;
    Level().collectedChestRewards = chests;
    Game().OnLevelCompleted();
    Wait(1);
  }
};

TEST_F(LevelTest, TheTutorialTakesThreeMatchesAndHoldsTheClock) {
  Play(1);
  for (const char* step : {"Tap a pair", "Remove all pics", "To match pics"}) {
    Wait(2);
    EXPECT_THAT(Text("Step"), testing::StartsWith(step));
    EXPECT_FALSE(Sees("Hint"));
    // Each step waits two seconds, so a clock that ran would show less than 02:00 at the first
    // look already.
    EXPECT_EQ(Text("Clock"), "02:00");
    Do("solve 1");
  }
  Wait(4);
  EXPECT_FALSE(Sees("Step"));
  EXPECT_TRUE(Sees("Hint"));
  EXPECT_LT(Level().timeRemaining, 120);
}

TEST_F(LevelTest, TheRuleStandsUntilItCanBeReadAndARefusedPairSaysWhy) {
  Play(1);
  Await("Step");
  // Matches as fast as the board allows, quicker than the steps can be read. The last step must
  // still stand after 2.5 seconds and be gone after 5.5.
  for (int matches = 0; matches < 3; ++matches) {
    ASSERT_TRUE(Until([] { return Board().IsReady(); }));
    Board().Hack_GrantMatch();
  }
  Wait(2.5);
  EXPECT_THAT(Text("Step"), testing::StartsWith("To match pics"));
  Wait(3);
  EXPECT_FALSE(Sees("Step"));

  const auto& tiles = Board().tiles;
  // Looks for two tiles with the same picture that no line can join. With j below i each pair
  // comes up once, and the search ends as soon as the rule is seen; the frame after the taps gives
  // it the chance to appear.
  for (size_t i = 0; i < tiles.size() && !Sees("Rule"); ++i)
    for (size_t j = 0; j < i && !Sees("Rule"); ++j)
      if (tiles[i]->IsActive() && tiles[j]->IsActive() && tiles[i]->IsAMatch(*tiles[j]) &&
          Board().LineBetween(int(i), int(j)).empty())
        Tap(tiles[i]->name() + "/Face"), Tap(tiles[j]->name() + "/Face"), Frame();
  EXPECT_THAT(Text("Rule"), testing::HasSubstr("in the way"));
  const int before = Level().timeRemaining;
  Wait(2);
  EXPECT_LT(Level().timeRemaining, before) << "nobody gains time by it";
}

TEST_F(LevelTest, WhoLeftTheTutorialStillReadsTheRule) {
  Play(1);
  Await("Step");
  // Only one of the three steps is done when the game is killed, so the rule has to come by
  // another way than the tutorial.
  Do("solve 1");
  Kill();
  Resume();
  Await("Rule");
  EXPECT_THAT(Text("Rule"), testing::HasSubstr("3 lines or less"));
}

TEST_F(LevelTest, WrongTapsChangeNothing) {
  Play(3);
  const auto& tiles = Board().tiles;
  const auto other =
      std::ranges::find_if(tiles, [&](auto& tile) { return !tile->IsAMatch(*tiles[0]); });
  // Three taps on one tile and one on a tile with another picture: a tile must not pair with
  // itself, nor with a stranger, and nothing may stay selected.
  for (const std::string& name :
       {tiles[0]->name(), tiles[0]->name(), tiles[0]->name(), (*other)->name()})
    Tap(name + "/Face");
  Wait(1);
  EXPECT_FALSE(Board().selected());
  EXPECT_EQ(TilesInSight(), 24);
  EXPECT_EQ(Text("Stars"), "0");
}

TEST_F(LevelTest, ATapBeforeASlideHasEndedCountsAfterIt) {
  Play(9);
  // Not each match sets off a slide, so it goes on until one does. The bound of ten keeps a board
  // that never slides from hanging the test; the assertion then tells.
  for (int i = 0; i < 10 && !Board().needsMovementUpdate; ++i) Board().Hack_GrantMatch();
  ASSERT_TRUE(Board().needsMovementUpdate);
  const auto& tiles = Board().tiles;
  const auto tile =
      std::ranges::find_if(tiles, [](auto& one) { return !one->tileData->IsRemoved; });
  Tap((*tile)->name() + "/Face");
  // The tap is neither obeyed nor dropped while the board is locked: nothing is selected now, and
  // the same tile is once the lock is gone.
  EXPECT_FALSE(Board().selected());
  ASSERT_TRUE(Until([] { return !Board().IsLocked(); }));
  EXPECT_EQ(Board().selected(), tile->get());
}

TEST_F(LevelTest, ArrowsStandWhereTheNextSlideGoes) {
  Play(10);
  int slides = 0;
  for (int match = 0; match < 12 && slides < 4; ++match) {
    // The arrows' place, seen from the middle, serves as the direction of the next slide. It must
    // be read before the match, like the tiles' places.
    const Vec2 arrows = Board().slideMark->position();
    std::vector<Vec2> before;
    for (const auto& tile : Board().tiles) before.push_back(tile->object()->position());
    Board().Hack_GrantMatch();
    if (Board().shuffleUpdate) continue;
    ASSERT_TRUE(Until([] { return !Board().needsMovementUpdate; }));
    // A shuffle can also fall due during the slide, so the flag is looked at once more after the
    // wait.
    if (Board().shuffleUpdate) break;  // that moves them all ways
    for (size_t i = 0; i < before.size(); ++i) {
      const Vec2 way = Board().tiles[i]->object()->position() - before[i];
      // A product of 0 or more means towards the arrows or not at all. With arrows at (0, -300), a
      // move of (0, -120) gives 36000 and passes. A move of (120, 0) gives 0 here, but the next
      // line compares -36000 with 0 and fails.
      EXPECT_GE(way.x * arrows.x + way.y * arrows.y, 0);
      EXPECT_NEAR(way.x * arrows.y, way.y * arrows.x, 1) << "not sideways";
    }
    ++slides;
    Wait(1);
  }
  EXPECT_GT(slides, 0);
}

TEST_F(LevelTest, TheFirstSlideTurnAndBombBringTheirPageOfTheRules) {
  for (const auto& [level, page] : {std::pair{7, "Slide"}, {22, "Turn"}, {12, "Marks"}}) {
    Play(level);
    Await("WGHowToPlayPopup");
    EXPECT_TRUE(Sees(page)) << level;
    Tap("Close");
    Wait(1.5);
    // After a kill only what was stored can tell the game that this page has been read.
    Kill();
    Resume();
    Wait(1);
    EXPECT_FALSE(Sees("WGHowToPlayPopup")) << "only once";
  }
}

TEST_F(LevelTest, TheClockStandsUnderEveryWindowAndInAnotherApp) {
  Play(5);
  // Opens a window, moves the clock an hour on and closes it again. If 100 seconds were left, 99
  // to 101 must be left then, and fewer than 99 three seconds later, which a clock that never
  // started again would fail.
  const auto stands = [&](const std::function<void()>& open, const std::function<void()>& close) {
    open();
    const int before = Level().timeRemaining;
    Wait(1);
    Do("clock +1h");
    Wait(1);
    close();
    Wait(1);
    EXPECT_NEAR(Level().timeRemaining, before, 1);
    Wait(3);
    EXPECT_LT(Level().timeRemaining, before - 1) << "and goes on";
  };
  stands([&] { Tap("Menu"); },
         [&] {
           // The settings lie above the menu, so closing them only leads back to it and the menu
           // needs a close of its own.
           Tap("Settings"), Await("WGSettingsMiniPopup"), Tap("Close"), Await("WGFeatureMenu"),
               Tap("Close");
         });
  stands([&] { Tap("Collection"); }, [&] { Tap("Back"); });
  stands([&] { WGMessagePopup::TellOffline(); }, [&] { Tap("\"OK\""); });
  const int before = Level().timeRemaining;
  Do("leave +1h");
  Wait(1);
  EXPECT_NEAR(Level().timeRemaining, before, 1);
}

TEST_F(LevelTest, TheClockWaitsForAnAd) {
  StartServer();
  Start();
  Do("idle");
  Play(3);
  // Asked again until an ad is accepted, as the first try may be refused.
  ASSERT_TRUE(Until([] { return RewardedVideo::Show({.hasOwnWords = true}); }));
  const int before = Level().timeRemaining;
  Wait(4);
  // Exactly equal, with no second of tolerance: the clock has to stop at once when the ad begins.
  EXPECT_EQ(Level().timeRemaining, before);
}

TEST_F(LevelTest, AServerThatKnowsALaterDayTakesNoSecond) {
  Play(3);
  const int before = Level().timeRemaining;
  // The time of day jumps two days on and later back, but the level may lose only the seconds
  // really played: 2 after the first wait, 4 in all after the second.
  Clock::SetServerNow(Clock::utcNow().AddDays(2));
  Wait(2);
  EXPECT_NEAR(Level().timeRemaining, before - 2, 1);
  Clock::SetServerNow(Clock::utcNow().AddDays(-2));
  Wait(2);
  EXPECT_NEAR(Level().timeRemaining, before - 4, 1);
}

TEST_F(LevelTest, NothingOpensOverALevelThatIsWon) {
  Play(5);
  while (!Board().isLevelCompleted) Board().Hack_GrantMatch(), Frame();
  // The level is won but its popup is not there yet. In this gap the menu must not be tappable, or
  // it would open over the end of the level.
  EXPECT_FALSE(Does("tap Menu"));
  Do("until PSQLevelCompletePopup");
}

TEST_F(LevelTest, PowerUpsCostCoinsAndBringTime) {
  // 165 coins pay for one hint (40), one shuffle (40) and one change of images (80), which leaves
  // 5. A second payment for the double tap would leave too few for the rest.
  Play(5, 165);
  const int set = Level().imageSetIndex;
  Tap("Hint");
  Tap("Hint");  // a double tap
  EXPECT_TRUE(Board().TileAt(Board().validPair->first)->IsAHint());
  Tap("Shuffle");
  // Called directly, past the button, so the game itself has to refuse it; the coins stay at 85.
  Game().OnChangeImageSet();  // not while the tiles are on their way
  EXPECT_EQ(Coins(), 85);

  Do("solve 1");
  Tap("ChangeImages");  // while the pair still leaves
  EXPECT_NE(Level().imageSetIndex, set);
  EXPECT_EQ(Coins(), 5);
  // Three uses were paid and each brought 30 seconds, 270 in all; the second tap on the hint
  // brought none.
  EXPECT_EQ(Level().totalTime, 180 + 3 * 30);
  Do("solve");
  EXPECT_EQ(App::Player()->level(), 6);
}

TEST_F(LevelTest, AHintIsPaidOnceUntilItsPairIsTaken) {
  Play(5, 165);
  // Looks the valid pair up afresh each time, since a shuffle or a match can replace it.
  const auto isLit = [] { return Board().TileAt(Board().validPair->first)->IsAHint(); };
  EXPECT_EQ(Text("Hint/Price/Label"), "40");
  Tap("Hint");
  Wait(1);
  EXPECT_EQ(Text("Hint/Price/Label"), "FREE");
  Tap("Hint");
  EXPECT_EQ(Coins(), 125);
  Tap("Shuffle");
  Wait(2);
  EXPECT_TRUE(isLit()) << "it goes with the tiles";
  Tap("Hint");
  // Only the shuffle was paid here, 125 - 40 = 85. The hint moved along with its tiles and is
  // still free.
  EXPECT_EQ(Coins(), 85);

  Do("solve 1");
  Wait(1);
  EXPECT_FALSE(isLit());
  EXPECT_EQ(Text("Hint/Price/Label"), "40");
  Tap("Hint");
  EXPECT_TRUE(isLit());
  EXPECT_EQ(Coins(), 45);
}

TEST_F(LevelTest, TheHintOfTheSecondLevelIsNotSoldAgain) {
  // The game lights this hint by itself. It is marked FREE, so a tap leaves the 165 coins alone,
  // and the price is back once the pair has been taken.
  Play(2, 165);
  Wait(1);
  EXPECT_TRUE(Board().TileAt(Board().validPair->first)->IsAHint());
  EXPECT_EQ(Text("Hint/Price/Label"), "FREE");
  Tap("Hint");
  EXPECT_EQ(Coins(), 165);
  Do("solve 1");
  Wait(1);
  EXPECT_EQ(Text("Hint/Price/Label"), "40");
  Tap("Hint");
  EXPECT_EQ(Coins(), 125);
}

TEST_F(LevelTest, SecondsArePromisedWhileEveryPowerUpBringsThem) {
  Play(5);
  // Sets the seconds left and gives the reminder one second to come or go; 90 is still too many
  // for it, 50 is few enough.
  const auto isPromised = [](int seconds) {
    Game().QA_HACK_SetTime(seconds);
    Wait(1);
    return Sees("Reminder");
  };
  EXPECT_FALSE(isPromised(90));
  EXPECT_TRUE(isPromised(50));
  Tap("Hint");
  EXPECT_FALSE(isPromised(50)) << "the next tap on it is free and brings none";
  Do("solve 1");
  EXPECT_TRUE(isPromised(50));
}

TEST_F(LevelTest, AKilledLevelGoesOnAndARestartedOneBeginsAsItDid) {
  Play(17);
  // Kept from before the first match, to compare with the tiles of the restarted level.
  const Json start = JsonOf(Prefs::GetString(PSQLevel::LEVEL_START_KEY));
  Do("solve 5");
  Wait(6);
  // Both are read right before the kill, so they are what the resumed level has to show again.
  const std::string stored = Stored(), clock = Text("Clock");
  Kill();
  Resume();
  EXPECT_EQ(Stored(), stored);
  EXPECT_EQ(Text("Clock"), clock);
  EXPECT_EQ(TilesInSight(), 30);

  // Something paid for stays in this list until it has done its work. The shuffle puts an entry
  // there and the restart takes it out.
  const auto hasHelp = [] { return !Prefs::GetJson(Paid::kOpen).empty(); };
  Tap("Shuffle");
  EXPECT_TRUE(hasHelp());
  Enter(SceneType::Lobby);
  Await("\"RESUME\"");
  EXPECT_TRUE(Sees("Restart/Loss"));
  Tap("Restart");
  AwaitBoard();
  EXPECT_FALSE(Sees("Collection")) << "there is nothing to collect";
  EXPECT_EQ(Level().Points, 0);
  EXPECT_EQ(Text("Clock"), "03:30");
  EXPECT_EQ(JsonOf(Stored())["LevelTiles"], start["LevelTiles"]);
  EXPECT_FALSE(hasHelp()) << "it is used up";

  // Unlike the shuffle, a paid hint goes along into the restarted level and is shown there,
  // without leaving an open entry behind.
  Tap("Hint");
  Enter(SceneType::Lobby);
  Await("\"RESUME\"");
  Tap("Restart");
  AwaitBoard();
  EXPECT_TRUE(Level().hintShown) << "it is paid for";
  EXPECT_FALSE(hasHelp()) << "and he has seen it in the one before";
}

TEST_F(LevelTest, ALostLevelIsNotBegunAnew) {
  Play(3);
  RunOutOfTime();
  // Time is already up when the game is killed. If the lobby offered a restart now, a kill would
  // be a way around losing.
  Kill();
  Enter(SceneType::Lobby);
  Await("\"RESUME\"");
  EXPECT_FALSE(Sees("Restart"));
}

TEST_F(LevelTest, ABoardWithoutPairsSaysWhyItIsShuffled) {
  Play(3);
  Board().Hack_GrantMatch();
  // Sets the flag by hand instead of playing on until no pair is left, which would depend on how
  // the tiles were dealt.
  Board().shuffleUpdate = true;
  Wait(1);
  EXPECT_THAT(Text("Rule"), testing::HasSubstr("No more pairs"));
}

TEST_F(LevelTest, AMarkTellsAMissingPictureFromADouble) {
  Play(9);
  const auto marked = std::ranges::find(Board().tiles, PSQTileData::Type::Collection,
                                        [](auto& tile) { return tile->tileData->type; });
  ASSERT_NE(marked, Board().tiles.end());
  // The same tile is watched before and after, so its mark has to change in place when the picture
  // is collected, without a new deal.
  const PSQGridTile& tile = **marked;
  EXPECT_EQ(tile.specialIcon->sprite(), tile.collectionSprite);
  Collections().CollectItem(tile.tileData->ImageSetIndex, tile.tileData->SpriteIndex);
  Wait(1);
  EXPECT_EQ(tile.specialIcon->sprite(), tile.copySprite);
}

TEST_F(LevelTest, AFoundChestTellsWhatItIsGoodFor) {
  Play(3);
  // Any match may bring the first chest, so it plays until one has come, and the rule must not
  // show before. A won level also ends the loop, so it cannot run on.
  while (Level().collectedChestRewards == 0 && !Board().isLevelCompleted) {
    EXPECT_FALSE(Sees("Rule"));
    Board().Hack_GrantMatch();
    Wait(0.5);
  }
  EXPECT_THAT(Text("Rule"), testing::HasSubstr("treasure chest"));
}

TEST_F(LevelTest, APaidCollectionMarksNoTiles) {
  // Counts in the level's data, not on the screen, so it holds at once after a new deal.
  const auto marks = [] {
    return std::ranges::count(Level().LevelTiles, PSQTileData::Type::Collection,
                              &PSQTileData::type);
  };
  const auto pay = [](bool paid) {
    for (PSQCollection& collection : Collections().collections) collection.collected = paid;
  };
  Play(17);
  EXPECT_GT(marks(), 0);
  pay(true);
  // Marks are given out when the images are dealt, so a change of images is what makes the paid
  // collections count.
  Tap("ChangeImages");
  EXPECT_EQ(marks(), 0);

  Play(11);
  EXPECT_EQ(marks(), 0);
  EXPECT_EQ(Level().collectionItems, 0);
}

TEST_F(LevelTest, ACollectionThatIsNotPaidYetWaitsInTheLobby) {
  Play(31);
  Collections().HACK_CompleteCollection(0);
  // The collection is full but its prize has not been handed out, so only the lobby can still do
  // it.
  Kill();
  Enter(SceneType::Lobby);
  Await("PSQCollectionCompletePopup");
  Wait(1);
  Tap("Collect");
  const int coins = Coins();
  EXPECT_GT(coins, 500);
  EXPECT_TRUE(Ledger::Has("collection 0")) << "one prize, also when two of his devices collect it";
  Await("Unlocked/New");
  EXPECT_EQ(Text("Unlocked/New"), "New collections: SEVEN SEAS, ANIMAL FRIENDS");
  Kill();
  Enter(SceneType::Lobby);
  Wait(2);
  EXPECT_FALSE(Sees("PSQCollectionCompletePopup"));
  // The second visit must neither show the popup nor pay again.
  EXPECT_EQ(Coins(), coins);
}

TEST_F(LevelTest, KillsAroundTheLastMatchLoseAndDoubleNothing) {
  Play(3);
  // Takes all but the last of the twelve pairs. The last one is matched directly, so that the kill
  // can follow before any window has opened.
  Do("solve 11");
  ASSERT_TRUE(Until([] { return Board().IsReady(); }));
  Board().Hack_GrantMatch();
  const int stars = Level().Points, chests = Level().collectedChestRewards;
  EXPECT_EQ(App::Player()->level(), 4);
  // The first return must bring the stars and rewards into the chest, and the second must not add
  // them again: 30 stars stay 30.
  for (int kills = 0; kills < 2; ++kills) {
    Kill();
    Resume();
    EXPECT_EQ(App::Player()->level(), 4);
    EXPECT_EQ(std::pair(Chest().CurrentStars, Chest().TotalRewards), std::pair(stars, 1 + chests));
  }
}

TEST_F(LevelTest, ExtraTimeIsBoughtOnceAndKept) {
  Play(3, 130);
  Do("clock +1h");  // frozen far past the end
  Await("PSQLevelFailPopup");
  EXPECT_EQ(Text("Clock"), "00:00");
  EXPECT_EQ(Text("Offer"), "Get an extra 60 seconds and continue.");
  Tap("ExtraTime");
  // Stands for a second tap. Only one purchase may count: 130 coins become 10, and the total of
  // 120 seconds becomes 180.
  Game().ExtraTimeSave();
  EXPECT_EQ(Coins(), 10);
  EXPECT_EQ(JsonOf(Stored())["totalTime"].Int(), 180);
  Wait(3);
  EXPECT_NEAR(Level().timeRemaining, 58, 1);

  RunOutOfTime();
  // The 10 coins left do not buy more time, so the button leads to the store. Coming back must
  // show the lost level again, with nothing spent.
  Tap("ExtraTime");  // leads to the store, and back
  Await("GameStore");
  Do("key Back");
  Await("PSQLevelFailPopup");
  Tap("Counter/Plus");
  Await("GameStore");
  Do("key Back");
  Await("PSQLevelFailPopup");
  EXPECT_EQ(Coins(), 10);
}

TEST_F(LevelTest, ABombEndsTheLevelAlsoAfterAKill) {
  Play(12);
  Await("WGHowToPlayPopup");
  Tap("Close");
  Wait(1);
  Do("clock +61s");
  Await("\"BOMB EXPLODED!\"");
  Kill();
  // The explosion has to be stored, or a kill would undo it and the level would simply go on.
  Resume();
  Await("\"BOMB EXPLODED!\"");
  Tap("NoBombs");
  Wait(2);
  EXPECT_TRUE(Game().IsPlaying());
  EXPECT_EQ(Coins(), 380);
  // The bombs must be gone from the stored level too, otherwise the next resume would bring them
  // back.
  EXPECT_THAT(Stored(), testing::Not(testing::HasSubstr("\"type\":1")));
}

TEST_F(LevelTest, NobodyLeavesBetweenTheExplosionAndItsQuestion) {
  Play(12);
  Await("WGHowToPlayPopup");
  Tap("Close");
  Wait(1);
  Do("clock +61s");
  // The level has failed before its popup is there. A tap in between must not open the menu, where
  // the player could leave without answering.
  ASSERT_TRUE(Until([] { return Game().HasFailed(); }));
  Does("tap Menu");
  Await("\"BOMB EXPLODED!\"");
  EXPECT_FALSE(Sees("WGFeatureMenu"));
  Tap("NoBombs");
}

TEST_F(LevelTest, GivingUpCostsTheCollectionAndStarsAndLeadsOn) {
  Play(5);
  // Refers to the live collection, so the counts below follow what the game does to it.
  const PSQCollection& collection = *Collections().GetCollection(Level().imageSetIndex);
  Collections().CollectItem(collection.imageSetIndex, collection.itemIndexes[0]);
  Chest().AddStarProgress(25, false);
  Level().Points = 40;
  RunOutOfTime();
  Tap("GiveUp");
  // The warning alone takes nothing: after going back the picture is still there. Only Confirm
  // removes it, and Lose then takes the 25 stars.
  Tap("GoBack");
  Await("PSQLevelFailPopup");
  EXPECT_EQ(collection.CollectedItems(), 1);
  Tap("GiveUp");
  Tap("Confirm");
  Await("\"-25\"");
  EXPECT_EQ(collection.CollectedItems(), 0);
  Tap("Lose");
  AwaitLevel(6);
  EXPECT_EQ(Chest().CurrentStars, 0);
}

TEST_F(LevelTest, TheBackKeyAsksBeforeALevelIsLost) {
  Play(3);
  RunOutOfTime();
  Do("key Back");
  Await("\"ARE YOU SURE?\"");
  Wait(1);
  // The first press asks, the second goes back to the offer with the level still at 3, and the
  // third asks again so that giving up can be confirmed.
  Do("key Back");
  Wait(1);
  EXPECT_TRUE(Sees("ExtraTime"));
  EXPECT_EQ(App::Player()->level(), 3);
  Do("key Back");
  Wait(1);
  Tap("\"GIVE UP\"");
  Await("PSQLevelCompleteFailPopup");
  EXPECT_EQ(App::Player()->level(), 4);
}

TEST_F(LevelTest, AFullChestThatAKillKeptFromOpeningLosesNoStars) {
  Play(5);
  // Two stars more than needed, so the chest is full but has not been opened. Giving up then goes
  // straight on with Continue, and the chest stays full.
  Chest().AddStarProgress(PairsEcon().ChestStarReq + 2, false);
  Level().Points = 40;
  RunOutOfTime();
  Tap("GiveUp");
  Await("PSQLevelCompleteFailPopup");
  Tap("Continue");
  AwaitLevel(6);
  EXPECT_TRUE(Chest().IsCompleted());
}

TEST_F(LevelTest, VideosKeepStarsAndBringMore) {
  App::Player()->SetLevel(3);
  StartServer();
  Start();
  Do("idle");
  Play(3);
  Win(30, 2);
  Tap("AddChests");
  Await("\"+130\"");
  // A video that is broken off must bring nothing, so the chest is still empty; only the watched
  // one pays the 130 stars.
  Do("ad skipped");
  Tap("Video");
  Wait(3);
  EXPECT_EQ(Chest().CurrentStars, 0);
  Do("ad watched");
  Tap("Video");
  AwaitLevel(4);
  // The 30 stars of the win have grown to 130 and its two chests to three.
  EXPECT_EQ(std::pair(Chest().CurrentStars, Chest().TotalRewards), std::pair(130, 3));

  Level().Points = 40;
  RunOutOfTime();
  Tap("FreeCoins");
  Await("WGFreeHintPopup");
  Tap("Close");
  Tap("GiveUp");
  Do("ad watched");
  Tap("Video");
  AwaitLevel(5);
  // The watched video saves what was in the chest, but the 40 points of the lost level are not
  // added.
  EXPECT_EQ(Chest().CurrentStars, 130);
}

TEST_F(LevelTest, AFullChestOpensAndItsPictureCompletesACollection) {
  Play(5, 0);
  // Makes each possible reward a picture, so that the draws cannot bring anything else.
  PairsEcon().ChestRewards.assign(8, {PSQChestRewards::RewardType::Collection, 0});
  Collections().collections.resize(2);  // the last is never drawn
  Collections().HACK_CompleteCollection(0);
  Chest().AddStarProgress(980, false);
  Chest().AddChestReward(6);
  // A full collection would otherwise bring its own popup when the level is won. The flag goes
  // back before the chest opens, so that the popup comes after the gifts.
  Collections().collections[0].collected = true;  // not due yet
  Win(30, 0);
  Collections().collections[0].collected = false;
  Tap("Collect");
  Await("\"TAP TO OPEN (7)\"");
  EXPECT_EQ(Coins(), 7) << "each picture of a full collection is a coin";
  Tap("GiftBox");
  Await("Upper/PictureCard");
  EXPECT_FALSE(Sees("Upper/PictureCard/Reward/Back")) << "the first has turned";
  EXPECT_TRUE(Sees("Upper/PictureCard[2]/Reward/Back"));
  // The result of the tap is thrown away by the comma; it taps on through the gifts until the
  // prize can be collected.
  ASSERT_TRUE(Until([&] { return Does("tap PSQGiftRewardPopup/Rewards"), Sees("Prize/Collect"); }));
  // The index counts from 0, so 4 is still level 5.
  EXPECT_EQ(Level().LevelIndex, 4) << "the next level waits for the last window";
  Tap("Prize/Collect");
  Await("SetBackground");
  EXPECT_EQ(Coins(), 47);
  PSQDataController::Instance()->staticPSQData.ImageSets.resize(2);
  Tap("SetBackground");
  AwaitLevel(6);
  EXPECT_EQ(Collections().CurrentBckgIndex(), 0);
  EXPECT_EQ(Chest().CurrentStars, 0);
  Await("\"Add a reward to your treasure chest before it disappears!\"");
  Tap("GotIt");
  EXPECT_FALSE(PSQTreasureChestController::ShowFtux());
}

TEST_F(LevelTest, EachPictureOfTheChestIsCountedAsItIsShown) {
  Play(5, 0);
  PairsEcon().ChestRewards.assign(8, {PSQChestRewards::RewardType::Collection, 0});
  Collections().collections.resize(2);  // the last is never drawn
  Chest().AddStarProgress(980, false);
  Chest().AddChestReward(4);
  Win(30, 0);
  Tap("Collect");
  Await("\"TAP TO OPEN (5)\"");
  // All the pictures belong to the collection as soon as the chest is opened, though the badge
  // below counts them one by one. With more than two, the 1/16 it shows first cannot be the full
  // count.
  const int all = Collections().collections[0].CollectedItems();
  EXPECT_GT(all, 2);
  Tap("GiftBox");
  Wait(2.5);
  EXPECT_EQ(Text("Counters/Badge/Found"), "1/16");

  // Killed in the middle of the show: no picture may be lost, and a message in the lobby tells of
  // them, once.
  Kill();
  App::getGameEcon()->dbFtuxLevel = 1000;
  Enter(SceneType::Lobby);
  Await("\"TREASURE CHEST\"");
  EXPECT_EQ(Collections().collections[0].CollectedItems(), all);
  Tap("\"OK\"");
  Kill();
  App::getGameEcon()->dbFtuxLevel = 1000;
  Enter(SceneType::Lobby);
  Wait(2);
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

TEST_F(LevelTest, TheCollectionsWindowPagesAndChoosesBackgrounds) {
  App::Player()->SetLevel(5);
  Start();
  // Only this collection is unlocked, so it is the one whose choice may change the background from
  // -1, which means none chosen.
  Collections().HACK_CompleteCollection(1);
  Tap("Collections");
  Tap("\"FRUIT MARKET\"");
  EXPECT_FALSE(Sees("Previous"));
  Tap("\"SEVEN SEAS >\"");
  Tap("Choose");
  Tap("\"ANIMAL FRIENDS\"");
  EXPECT_EQ(Collections().CurrentBckgIndex(), -1) << "a locked one only shows its page";
  Tap("Previous");
  Tap("Choose");
  Tap("\"SEVEN SEAS\"");
  EXPECT_TRUE(Sees("Selected"));
  EXPECT_EQ(Collections().CurrentBckgIndex(), 1);
  // The key goes back one step, from the page to the list, and does not close the window.
  Do("key Back");
  EXPECT_TRUE(Sees("\"FRUIT MARKET\""));
  Tap("Back");
  Wait(1);
  EXPECT_FALSE(Sees("PSQCollectionsPopup"));
}

}  // namespace
}  // namespace KVQ::Pairsnap
