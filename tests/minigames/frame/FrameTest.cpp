/*
 * Plays the frame around the mini-games, mostly through Whack: ranks and checkpoints, the price of
 * a continue, rewards, knobs, downloads, and links between scenes. Apart from the joining of
 * saves, the tests begin with Play or OpenList, which start the app if need be and go through the
 * lobby. They tap what is on screen by its name, then read the session, the prefs and the balance.
 * Restart stands for a kill, after which only stored state counts. Scenes and windows change over
 * many frames, so most steps wait for a condition before the next tap.
 */
#include "app/AppConfigs.h"
#include "app/due/Winnings.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/PlayerProperties.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "economy/purchases/Checkout.h"
#include "engine/data/Files.h"
#include "engine/draw/Atlas.h"
#include "engine/play/Driver.h"
#include "engine/scene/Resources.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigamesKnobsManager.h"
#include "minigames/frame/Round.h"
#include "minigames/frame/RunPurchases.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "minigames/frame/windows/ProgressWindows.h"
#include "net/downloads/DLCManager.h"
#include "tests/minigames/frame/MinigameTest.h"
#include "ui/popups/WGMessagePopup.h"

using namespace KVQ::Minigames;
using testing::HasSubstr;

class FrameTest : public MinigameTest {
 protected:
  // Loses the level and returns with the offer on screen, with half a second more for the window
  // to come to rest. A failed ASSERT_TRUE leaves only this helper; the test itself goes on with
  // the failure noted.
  void Fail() {
    Session().HandleLevelFailed();
    ASSERT_TRUE(Until([] { return Sees("UseCoins"); }));
    Wait(0.5);
  }
  // Both must hold before the next step: the session is running again, and no window card is left
  // on screen to take the taps.
  void Settle() {
    ASSERT_TRUE(Until([] { return !Session().IsInterrupted() && !Sees("Card"); }));
  }
};

TEST_F(FrameTest, LevelsLeadThroughCheckpointsAndRanks) {
  Play("Whack");
  // A level is 100 for each rank plus the checkpoint. Checkpoint 75 and 25 wins make 100, which is
  // rank 1 at checkpoint 0. In the last rank 575 and 25 wins would make 600, the maximum, so the
  // count falls back to 500 and that rank is played over. Rank 9 with checkpoint -3 is brought
  // into range and starts at 500, and text that is no record starts at 0.
  const struct {
    const char* record;
    int wins, level, rank, checkpoint;
    const char* window;
  } cases[] = {
      {"{}", 5, 5, 0, 5, "Only 6 checkpoints until"},
      {R"({"checkpoint": 50})", 25, 75, 0, 75, "Only 1 checkpoint until"},
      {R"({"checkpoint": 75})", 25, 100, 1, 0, "GOLD REACHED"},
      {R"({"rank": 5, "checkpoint": 75})", 25, 500, 5, 0, "MASTER REACHED"},
      {R"({"rank": 9, "checkpoint": -3})", 5, 505, 5, 5, "Only 6 checkpoints left as Master"},
      {"no record", 5, 5, 0, 5, "Only 6 checkpoints until"},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.record);
    Prefs::SetString("Whack", one.record);
    // Makes the session take up the record just written, in place of the level that the last row
    // reached.
    Session().HandleGameRestart();
    // The wins of a row end exactly on a checkpoint, so only the last one may report it.
    for (int win = 1; win <= one.wins; ++win)
      EXPECT_EQ(Session().HandleLevelComplete(), win == one.wins);
    EXPECT_EQ(Session().currentPlayerLevel, one.level);
    Json record = JsonOf(Prefs::GetString("Whack"));
    // The reward has to be in the record, but its content is left out of the comparison.
    EXPECT_TRUE(record.Remove("cps_reward"));
    EXPECT_EQ(record,
              Json().Set("rank", one.rank).Set("checkpoint", one.checkpoint).Set("cps_reached", 1));
    ASSERT_TRUE(Until([] { return Sees("Continue"); }));
    EXPECT_THAT(Text("Popups"), HasSubstr(one.window));
    Tap("Continue");
    Settle();
  }
}

// On another of his devices (app/player/JoinedSave.h).
TEST_F(FrameTest, OfEachMiniGameTheFurtherRecordCountsWhole) {
  const auto record = [](int rank, int checkpoint, int due) {
    return Json().Set("rank", rank).Set("checkpoint", checkpoint).Set("cps_reached", due).Write();
  };
  const auto save = [](int level, const std::string& whack) {
    const Json texts = Json().Set("player_id", "ann");
    return Json()
        .Set("whole", Json().Set("player_level", level))
        .Set("texts", whack.empty() ? texts : Json(texts).Set("Whack", whack));
  };
  // The higher rank wins, then the higher checkpoint, and that record is taken whole: rank 1 at 15
  // with nothing due beats rank 1 at 5 with 4 due, and the 4 are not added. In a tie the smaller
  // number due counts, so that a reward collected on one device is not offered by the other. The
  // last row has a save without any record of the game.
  const struct {
    std::string own, other, both;
  } cases[] = {{record(0, 75, 2), record(1, 0, 3), record(1, 0, 3)},
               {record(1, 15, 0), record(1, 5, 4), record(1, 15, 0)},
               {record(0, 50, 5), record(0, 50, 0), record(0, 50, 0)},  // collected there
               {"", record(0, 5, 1), record(0, 5, 1)}};
  for (const auto& [own, other, both] : cases) {
    // The two records change sides while level 2 stays with the first save. Its level is kept both
    // times, so the record is chosen apart from the rest of the save.
    EXPECT_EQ(JoinedSave::Of(save(2, own), save(1, other)), save(2, both)) << own << other;
    EXPECT_EQ(JoinedSave::Of(save(2, other), save(1, own)), save(2, both)) << other << own;
  }
}

TEST_F(FrameTest, EachContinueCostsMoreAndVideosCountAcrossADetour) {
  Play("Whack");
  // The first continue costs 25 and leaves 49, one coin short of the second at 50. From there on a
  // continue has to come from videos.
  App::Player()->SetCredits(74);
  Fail();
  Tap("UseCoins");
  Settle();
  EXPECT_EQ(App::Player()->credits(), Decimal(49));
  // The bought continue counts as played on once its level has ended. Otherwise the next offer
  // would still be that paid one and name no price.
  RunPurchases::LevelEnded();
  Session().HandleGameRestart();

  Fail();
  EXPECT_EQ(Text("Price/Count"), "50");
  // Settles how the next video ends, so it has to come before the tap that starts it.
  Do("ad watched");
  Tap("WatchVideos");
  ASSERT_TRUE(Until([] { return Sees("Earned"); }));
  // The same button now takes the continue that the video has earned.
  Tap("WatchVideos");
  Settle();

  Fail();
  EXPECT_EQ(Text("Offer/Text"), "CONTINUE w/ 2 VIDEOS");
  Wait(10);  // for the next video to load
  Do("ad watched");
  Tap("WatchVideos");
  ASSERT_TRUE(Until([] { return Text("Offer/Count") == "1/2"; }));
  Wait(10);
  // A skipped video adds nothing, so the count below must still be 1/2 after the way through the
  // store.
  Do("ad skipped");
  Tap("WatchVideos");
  Tap("\"TRY AGAIN\"");
  Tap("UseCoins");  // too few: the store
  ASSERT_TRUE(Until([] { return !Sees("UseCoins"); }));
  // Closes whatever lies over the offer, by the button it happens to have. Does reports a missing
  // button instead of failing, so it can be tried again and again until the offer is back.
  ASSERT_TRUE(Until([this] {
    if (!Does("tap CloseStore")) Does("tap Close");
    return Sees("UseCoins");
  }));
  EXPECT_EQ(Text("Offer/Count"), "1/2");
  EXPECT_EQ(App::Player()->credits(), Decimal(49));

  Restart();
  Play("Whack");
  Fail();
  // The continue earned by the first video had no level ended after it, so it is still open after
  // the kill and is offered without a new video.
  EXPECT_FALSE(Sees("WatchVideos")) << "his last continue was never played on";
  Tap("UseCoins");
  Settle();
  // What he takes here was already his, so it does not count as a continue for coins and does not
  // raise their price.
  EXPECT_EQ(Session().numCoinContinuesUsed, 0);
  Fail();  // this run asks for one video, and he has watched it
  EXPECT_TRUE(Sees("Earned"));
  Tap("WatchVideos");
  Settle();
  Fail();
  // The one video kept from before the kill went into the continue just taken. The second one by
  // video asks for two, counted from nothing.
  EXPECT_EQ(Text("Offer/Count"), "0/2");
}

TEST_F(FrameTest, CoinsThatArePaidLaterAreInTheBar) {
  Play("Whack");
  const auto* const bar = Scenes::FindFirst<MinigamesCheckpointSlider>();
  Do("pay pending");
  Checkout::Buy(&Session(), *PurchaseModel::Of("id_credits1"));
  Wait(2);
  // Read after two seconds with the payment still open, so that a later change of the text comes
  // from the settling and not from the purchase's own start.
  const std::string before = bar->coinAmountText->text();
  Do("pay settle");
  EXPECT_TRUE(Until([&] { return bar->coinAmountText->text() != before; }));
}

TEST_F(FrameTest, APaidContinueThatNobodyPlayedOnNamesNoPrice) {
  Play("Whack");
  Fail();
  Tap("UseCoins");
  Settle();
  // Loses the level itself, so it needs a running one, and leaves the offer open without taking
  // it. That is why the same continue can be found again after the restart.
  const auto isPaid = [this] {
    Fail();
    return Text("UseCoins/Label") == "CONTINUE" && !Sees("UseCoins/Price");
  };
  Session().HandleGameRestart();
  EXPECT_TRUE(isPaid());
  Restart();
  Play("Whack");
  EXPECT_TRUE(isPaid());
}

TEST_F(FrameTest, TheRewardOutlivesAKillAndIsPaidOnce) {
  Play("Whack");
  // Three checkpoints are due in this record, which makes 30 coins. The restart has the session
  // take it up.
  const auto win = [] {
    Prefs::SetString("Whack", R"({"rank": 1, "checkpoint": 15, "cps_reached": 3})");
    Session().HandleGameRestart();
  };
  win();
  // One win after checkpoint 15 reaches no new checkpoint, so the kill loses it. The game comes
  // back at level 115, which the bar, counting from 1, shows as 116.
  Session().HandleLevelComplete();
  Restart();
  ASSERT_TRUE(Until([] { return !Winnings::Abandoned().empty(); })) << "the lobby offers it";
  EXPECT_EQ(Winnings::Abandoned()[0].things[0].second, Decimal(30));
  Play("Whack");
  EXPECT_EQ(Text("TopBar/Level"), "LVL 116");
  // Once the lobby has offered the reward, the session may not owe it as well, or it could be paid
  // a second time.
  EXPECT_EQ(Session().UnpaidReward(), Decimal(0));
  win();
  const Decimal before = App::Player()->credits();
  Tap("Pause");
  Tap("Quit");
  ASSERT_TRUE(Until([] { return Sees("Collect"); }));
  EXPECT_EQ(Text("Prize/Rank"), "GOLD II");
  // A detour to the store must lead back to the prize with the reward still to be collected.
  Tap("Card/Store");
  ASSERT_TRUE(Until([] { return !Sees("Collect"); }));
  Tap("CloseStore");
  Tap("Collect");
  // The button may be gone by now, which Does allows. If it still takes the tap, the balance must
  // nevertheless have risen by 30 only once.
  Does("tap Collect");
  EXPECT_EQ(App::Player()->credits(), before + Decimal(30));
  EXPECT_EQ(App::Player()->properties->MGPlaysCount, 1);
  Tap("Home");
  ASSERT_TRUE(ListComes());
  EXPECT_FALSE(Scenes::Find("minigame_whack"));
  EXPECT_EQ(Text("Games/Whack/Rank"), "GOLD II");
  EXPECT_EQ(MinigameManager::LoadMiniGameData("Whack").checkpointsReached, 0);
}

TEST_F(FrameTest, ARewardThatWasTakenOnAnotherDeviceIsNotOffered) {
  // The first pass leaves its reward unclaimed. The second saves another but notes it as had, as
  // if another device had paid it, so the list must still hold one.
  for (const bool isTaken : {false, true}) {
    Play("Whack");
    Session().currentPlayerData.checkpointsReached = 1;
    Session().SaveCurrentPlayerData();
    // Comes after the save, since the reward is read back from the stored record.
    if (isTaken) Ledger::NoteHad(MinigameManager::LoadMiniGameData("Whack").reward);
    Restart();
    ASSERT_TRUE(Until([] { return !Winnings::Abandoned().empty(); }));
    EXPECT_EQ(Winnings::Abandoned().size(), 1u) << "the first";
  }
}

TEST_F(FrameTest, KnobsChangeWhatTheyNameAndAreRefusedWhenUnplayable) {
  Play("Whack");
  // Each value is judged by itself. The price 7 is taken, while a text for the hint, a negative
  // increment and a rank without checkpoints leave 120, 25 and 600 as they were.
  Session().UpdateGameplayDataFromKnobs(JsonOf(R"({"whack": {"econ": {"c_p": 7, "h_p": "x",
      "c_i": -1, "ranks": [{"level": 0, "name": "None"}]}}})"));
  EXPECT_EQ(Session().GetCurrentContinueCost(), Decimal(7));
  EXPECT_EQ(Session().hintCost, Decimal(120));
  EXPECT_EQ(Session().continueIncrement, Decimal(25));
  EXPECT_EQ(Session().GetMaximumPlayerLevel(), 600);

  // A playable set of ranks replaces the old one. The last rank starts at 4 and its last
  // checkpoint is 3 further, so the maximum becomes 7. The answer is also kept in the prefs.
  MinigamesKnobsManager::OnEconDataRequestComplete(JsonOf(R"({"success": true, "data": {"knobs":
      {"whack": {"econ": {"ranks": [{"level": 0, "name": "None", "checkpoints": [2, 4]},
                                    {"level": 4, "name": "Gold", "checkpoints": [3]}]}}}}})"));
  EXPECT_EQ(Session().GetMaximumPlayerLevel(), 7);
  EXPECT_THAT(Prefs::GetString("mg_knbs"), HasSubstr("checkpoints"));
}

TEST_F(FrameTest, OfflineOnlyWhatWasDownloadedStarts) {
  OpenList();
  Do("offline on");
  Tap("Games/Whack");
  ASSERT_TRUE(Until([] { return Sees("\"INTERNET REQUIRED\""); }));
  Do("offline off");
  Tap("\"OK\"");
  ASSERT_TRUE(ListComes());
  Tap("Games/Whack");
  ASSERT_TRUE(Until([] { return Sees("Field"); }));
  // Nothing loaded survives the restart, so the offline start that follows has to come from what
  // the download left on disk.
  Restart();
  OpenList();
  Do("offline on");
  Tap("Games/Whack");
  EXPECT_TRUE(Until([] { return Sees("Field"); }));
}

TEST_F(FrameTest, AFailedDownloadSaysSoAndLeadsBackToTheList) {
  OpenList();
  DLCManager::contentUrl = server().Url() + "/content/nowhere";
  Tap("Games/Whack");
  ASSERT_TRUE(Until([] { return Sees("\"UNAVAILABLE\""); }));
  // The same card must start the game once the address is in order, so a failed download may leave
  // nothing behind that blocks another try.
  DLCManager::contentUrl.clear();
  Tap("\"OK\"");
  ASSERT_TRUE(ListComes());
  Tap("Games/Whack");
  EXPECT_TRUE(Until([] { return Sees("Field"); }));
}

TEST_F(FrameTest, ACutOrWrongDownloadIsRefusedAndADamagedPackComesAnew) {
  OpenList();
  Do("idle");
  const std::string pack =
      Concat("word_games/v", App::Configuration()->dlcConfig->version, "/whack");
  const std::string header = "a" + std::string(511, '\0');  // of an empty file
  // The first body stops after the header, like a download that was cut. The second is closed by
  // 1024 zero bytes, as a tar archive is, but holds nothing of the game. Neither may be installed.
  for (const std::string& body : {header, header + std::string(1024, '\0')}) {
    // Stands in for one answer only, so after the loop the same path gives the real pack.
    Do("server POST /local/next " +
       Json().Set("path", "/content/" + pack).Set("body", body).Write());
    Tap("Games/Whack");
    ASSERT_TRUE(Until([] { return Sees("\"UNAVAILABLE\""); }));
    Tap("\"OK\"");
    ASSERT_TRUE(ListComes());
  }
  Tap("Games/Whack");
  ASSERT_TRUE(Until([] { return Sees("Field"); }));

  // Damages the installed pack. After the restart the first tap fails on it and a later one starts
  // the game, so the failure has to clear the way for a fresh download.
  const std::string atlas = Resources::Locate(pack + "/atlas/minigames/whack.atlas");
  ASSERT_TRUE(Files::Write(atlas, "page"));
  Restart();
  OpenList();
  Tap("Games/Whack");
  ASSERT_TRUE(Until([] { return Sees("\"UNAVAILABLE\""); }));
  Tap("\"OK\"");
  ASSERT_TRUE(ListComes());
  Do("idle");
  Tap("Games/Whack");
  EXPECT_TRUE(Until([] { return Sees("Field"); }));
}

TEST_F(FrameTest, AGameStartsAsSoonAsTheLastIsLeft) {
  Play("Whack");
  // Kept while the game is still the current one, to start it again by its index.
  const int whack = MinigameManager::currentMinigameIndex();
  Session().HandleHomeClicked(false);
  // Goes on at the first moment when no scene is loading, without waiting for the list to appear.
  ASSERT_TRUE(Until([] { return !Bootstrapper::Instance()->IsLoadingScene(); }));
  Bootstrapper::Instance()->HandlePlayMinigame(whack);
  ASSERT_TRUE(Until([] { return Sees("Field") && !Sees("Lobby"); }));
  Wait(1);
  Tap("Pause");
  Tap("Quit");
  EXPECT_TRUE(Until([] { return Sees("Home"); }));
}

TEST_F(FrameTest, LeavingGivesBackThePicturesOfTheGame) {
  const auto pagesInMemory = [] {
    return std::ranges::count_if(Sprites::atlas().pages(), [](const TextureRef& page) {
      return page->loaded() && Contains(page->path(), "/minigames/whack");
    });
  };
  Play("Whack");
  // Shows that the count finds loaded pages at all; without it the zero below would prove nothing.
  EXPECT_GT(pagesInMemory(), 0);
  Session().HandleHomeClicked(false);
  ASSERT_TRUE(ListComes());
  EXPECT_TRUE(Until([&] { return pagesInMemory() == 0; }));
}

TEST_F(FrameTest, AWindowOfTheLeavingLobbyStaysBehind) {
  OpenList();
  Tap("Games/Whack");
  // Short enough that the lobby is still there when the message opens in it. The message has to go
  // with the lobby, or the session would stay interrupted by a window of a scene that has left.
  Wait(0.1);
  WGMessagePopup::TellOfflineNext();
  ASSERT_TRUE(Until([] { return Sees("Field") && !Sees("Lobby"); }));
  EXPECT_TRUE(Until([] { return !Session().IsInterrupted(); }));
}

// The offer to continue leads to the store, on whose way a sale may come.
TEST_F(FrameTest, AFlyoutComesOverTheWindowThatWaitsForIt) {
  Play("Whack");
  Fail();
  WGMessagePopup::TellOffline();
  Tap("\"OK\"");
  // Exactly the price of the first continue, so the tap pays instead of leading to the store.
  App::Player()->SetCredits(25);
  Tap("UseCoins");
  Settle();
}

TEST_F(FrameTest, ALinkToAnUnknownGameEndsInTheLobby) {
  OpenList();
  Bootstrapper::Instance()->HandlePlayMinigame(99);
  Tap("\"OK\"");
  EXPECT_TRUE(Until([] { return Sees("Lobby") && !Scenes::Find("minigame_framework"); }));
}

TEST_F(FrameTest, ALinkLeadsOutOfOneMinigameIntoTheNext) {
  Play("Whack");
  Do("solve");
  Wait(3);  // the clock runs from the second level on
  Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(1);
  Wait(3);
  EXPECT_TRUE(Sees("TopBar/Pause"));
}

TEST_F(FrameTest, ALinkEndsTheSolvingOfTheGameThatItTakesAway) {
  Play("Whack");
  // Set up beforehand, because Run returns only when the solving has ended. The delay hangs on the
  // Bootstrapper and not on an object of the game that the link takes away.
  Tween::Delay(Bootstrapper::Instance(), 0.5f,
               [] { Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(1); });
  EXPECT_THAT(Driver().Run("solve").text, HasSubstr("has gone"));
}

TEST_F(FrameTest, ALinkWaitsForTheLobbyThatHasBegunToLoad) {
  Play("Whack");
  Session().HandleHomeClicked(false);
  // The link has to come during the load. It may not be dropped, nor may the lobby appear over the
  // game when its load is done.
  ASSERT_TRUE(Until([] { return Bootstrapper::Instance()->IsLoadingScene(); }));
  Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(1);
  Wait(5);
  EXPECT_TRUE(Sees("Field"));
  EXPECT_FALSE(Sees("Lobby"));
}

TEST_F(FrameTest, TheInvitationLeadsIntoTheMainGame) {
  Play("Whack");
  MinigamesWindowManager::Instance()->ShowPanelryMonolith<MinigamesRedirect_Window>();
  Tap("PlayNow");
  EXPECT_TRUE(
      Until([] { return SceneDictator::IsInGameScene() && !Scenes::Find("minigame_framework"); }));
}
