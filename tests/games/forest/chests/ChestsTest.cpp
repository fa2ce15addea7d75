/*
 * Checks the chests that lie on the letters of a level: how words and hints move or collect them,
 * what they hold, and that they pay once even if the game is killed or the level is won on two
 * devices. InLobby sets level 9 and forest 4, PlayWith stores chests for chosen lines and enters
 * the level, and Find or FindAll answer words. Open skips the board and opens chests directly.
 * Tests that need known cards replace the reward pool before the chests are opened.
 */
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/WholePlayer.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "games/forest/chests/ChestHooks.h"
#include "games/forest/chests/GVQMysteryChestDisplay.h"
#include "games/forest/chests/GVQMysteryChestUI.h"
#include "tests/games/forest/ForestTest.h"
#include "tests/support/OtherDevice.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

using namespace Groveline;
using enum GVQRewardType;
using testing::ElementsAre;

class ChestsTest : public ForestTest {
 protected:
  // The hook belongs to a shared object that outlives the test, so an answer left there would
  // reach the next one.
  ~ChestsTest() override { ChestHooks::Get().islandSymbolsWanted.answer = nullptr; }

  static GVQMysteryChestManager& Chests() { return *GVQMysteryChestManager::Instance(); }
  static WordRegion& Board() { return *WordRegion::instance(); }
  static void Find(size_t line) { Board().CheckAnswer(Board().lines.at(line)->answer); }
  static void FindAll() {
    for (size_t line = 0; line < Board().lines.size(); ++line) Find(line);
  }
  static std::vector<ChestRewards> Open(int count) {
    std::vector<GVQWordChestType> grades;
    return Chests().OpenMysteryChest(count, grades);
  }

  void InLobby(int forest = 4) {
    Arrive(SceneType::Lobby, 9, Format(R"({"forest": {0}})", forest));
  }
  // A level with a chest at the start of each of these lines.
  void PlayWith(std::vector<int> lines) {
    InLobby();
    // Level 9 in the placements below is the one InLobby has set. They are stored before the scene
    // is entered, so the board finds its chests when it comes up.
    Chests().CompleteFTUX();
    for (int chest = 0; const int line : lines)
      Chests().SetCurrentChestLocData(GameplayMode::NormalProgression, 9, line, 0, false, chest++);
    Enter(SceneType::Game);
    Wait(1);
  }
  void KillAndReturn() {
    Frame();
    Restart();
    Enter(SceneType::Game);
    Wait(0.5);
  }
};

TEST_F(ChestsTest, TheFirstChestsBringTheLessonsInOrderAndPayWhatTheyHold) {
  InLobby();
  Me().tutorialCompleted = 0;
  const Decimal coins = Me().credits();
  const std::vector<ChestRewards> chests = Open(3);
  ASSERT_THAT(chests, testing::Each(testing::SizeIs(3)));
  EXPECT_EQ(chests[0].back().rewardType, Attack);
  EXPECT_EQ(chests[1].front().rewardType, Shield);
  EXPECT_EQ(chests[1].back().rewardType, Attack);
  EXPECT_EQ(chests[2].back().rewardType, Raid);
  const auto all = [&](GVQRewardType type) {
    return AmountIn(chests[0], type) + AmountIn(chests[1], type) + AmountIn(chests[2], type);
  };
  // The balances must equal the sums over the three chests, so a card that goes unpaid or is paid
  // twice shows up here.
  EXPECT_EQ(Me().starsLevelBalance(), all(Acorn));
  EXPECT_EQ(Me().credits(), coins + all(Coin));
  EXPECT_EQ(Me().shields, 1);
}

TEST_F(ChestsTest, ThePoolFollowsShieldsAndTheIsland) {
  InLobby();
  const auto drawn = [](GVQRewardType type) {
    // Eighty chests are enough for a kind that is in the pool to turn up, so one that doesn't is
    // taken to be left out.
    return std::ranges::any_of(Open(80), [&](const auto& one) { return HasReward(one, type); });
  };
  int shields = 0;
  for (const ChestRewards& one : Open(80)) shields += AmountIn(one, Shield);
  EXPECT_EQ(shields, 3) << "and no card of one for which there is no room";
  EXPECT_EQ(Me().shields, 3);
  EXPECT_FALSE(drawn(Shield));
  EXPECT_FALSE(drawn(IslandParadiseSymbol));
  ChestHooks::Get().islandSymbolsWanted.answer = [] { return true; };
  EXPECT_TRUE(drawn(IslandParadiseSymbol));
  Chests().Hack_ForceIslandParadiseSymbolCount(7);
  // Seven are forced, but a chest in this forest has three cards, so three is as many as it can
  // hold.
  EXPECT_EQ(AmountIn(Open(1)[0], IslandParadiseSymbol), 3);
}

TEST_F(ChestsTest, PlacementsKeepTheirStoredFormAndDamageCostsOnlyThem) {
  InLobby();
  // This record names a level but has no ChestsData. It has to read as no level, -1, and a new
  // placement must work afterwards.
  Prefs::SetString("myschst_curr_chstsloc", R"({"NormalProgression": "{\"GameLevel\": 9}"})");
  EXPECT_EQ(Chests().GetLevelIndex(), -1);
  EXPECT_TRUE(Logged("Can't read saved chest data"));
  Chests().SetCurrentChestLocData(GameplayMode::NormalProgression, 12, 3, 0, false, 0);
  // JSON is nested as text twice: the mode holds a text with the level, and ChestsData within it
  // is a text again, so each layer is parsed by itself.
  const Json level =
      JsonOf(JsonOf(Prefs::GetString("myschst_curr_chstsloc"))["NormalProgression"].Text());
  EXPECT_EQ(level["GameLevel"].Int(), 12);
  EXPECT_EQ(JsonOf(level["ChestsData"].Text())[0].Text(),
            R"({"wi":3,"ci":0,"cl":-1,"Collected":false})");
  EXPECT_EQ(Chests().GetWordIndex(5), -1);
}

TEST_F(ChestsTest, AChestStepsWithWordsAndHintsAndIsLostAtTheEnd) {
  PlayWith({0});
  Find(1);
  EXPECT_EQ(Chests().GetCellIndex(0), 1);
  KillAndReturn();
  LineWord* const line = Board().lines[0];
  EXPECT_TRUE(line->cells[1]->object()->Find("MysteryChest"));
  // Each hint shows the letter under the chest and pushes it one cell on: in a word of four
  // letters, the hints fall on 1, 2 and 3. After the last letter there is no cell left, the word
  // index becomes -1, and the level ends without an opening.
  for (int cell = 1; cell < line->numLetters; ++cell) {
    EXPECT_EQ(Chests().GetCellIndex(0), cell);
    Board().HintClick(true, line, line->cells[cell], false);
  }
  EXPECT_THAT(Chests().GetChestsWordIndexes(), ElementsAre(-1));
  FindAll();
  Wait(2);
  EXPECT_EQ(Me().level(), 10);
}

TEST_F(ChestsTest, AHintThatIsAPresentIsNotHiddenByAChestAndPays) {
  PlayWith({0});
  // The present falls on cell 0, where the chest lies. The letter must show all the same and pay
  // its one acorn, while the chest moves on to cell 1.
  Board().HintReward();
  EXPECT_TRUE(Board().lines[0]->cells[0]->isShown);
  EXPECT_EQ(Chests().GetCellIndex(0), 1);
  EXPECT_EQ(Me().starsLevelBalance(), 1);
}

TEST_F(ChestsTest, ACollectedChestHoldsTheOthersStillOutlivesAKillAndPaysOnce) {
  PlayWith({0, 1});
  Find(1);
  KillAndReturn();
  EXPECT_EQ(Chests().GetCollectedChestCount(), 1);
  EXPECT_EQ(Chests().GetCellIndex(0), 0);
  Econ().mysteryRewards[4] = {{Coin, 2}};
  Econ().wordChestWeight = {{GVQWordChestType::Bronze, 1}};
  FindAll();
  const Decimal coins = Me().credits();
  ASSERT_TRUE(Until([] { return Sees("TapToOpen"); }));
  EXPECT_EQ(Me().level(), 9);
  KillAndReturn();
  ASSERT_TRUE(Until([] { return Me().level() == 10; }));
  // Two coins a card, three cards a chest and two chests make 12. Nobody has tapped a chest: the
  // kill came while they waited, and the return has to settle them by itself.
  EXPECT_EQ(Me().credits(), coins + 2 * 3 * 2);
}

// Each has the save from right after its last word.
TEST_F(ChestsTest, ASolvedLevelThatIsWonOnTwoDevicesPaysOnce) {
  PlayWith({0, 1});
  FindAll();
  Frame();
  const Json solved = WholePlayer::Save();
  Json won[2];
  for (Json& save : won) {
    {
      const Ledger::Once noLoss;
      GoBackTo(solved);
      Prefs::SetString("ledger_device", Ledger::Device() + "1");
    }
    Restart();
    Enter(SceneType::Game);
    Econ().mysteryRewards[4] = {{Coin, 2}, {Coin, 5}, {Coin, 9}, {Coin, 1}, {Acorn, 7}};
    // The difference is the index, 0 or 1, so the two devices get different seeds. The pool's
    // cards differ in kind or amount, yet both saves must match the joined one, so the draw can't
    // hang on the random state.
    Random().Seed(uint64_t(&save - won));
    ASSERT_TRUE(Until([] { return Sees("TapToOpen"); }));
    KillAndReturn();
    ASSERT_TRUE(Until([] { return Me().level() == 10; }));
    save = WholePlayer::Save();
  }
  const Json joined = JoinedSave::Of(won[0], won[1]);
  for (const Json& save : won) {
    EXPECT_EQ(joined["texts"]["player_credits"].Text(), save["texts"]["player_credits"].Text());
    EXPECT_EQ(joined["whole"]["player_stars"].Int(), save["whole"]["player_stars"].Int());
  }
}

TEST_F(ChestsTest, QuickTapsDealEveryCardAndTheCountersEndAtTheBalances) {
  PlayWith({0, 1});
  Econ().mysteryRewards[4] = {{Coin, 2}, {Acorn, 7}, {Acorn, 35}, {Shield, 1},
                              {Coin, 1}, {Acorn, 7}, {Acorn, 14}};
  FindAll();
  // The comma drops the tap's result, so the chest is tapped at each check until Continue shows.
  ASSERT_TRUE(Until([this] { return Does("tap Place/Chest"), Sees("Place/Continue"); }));
  Wait(1.5);
  EXPECT_EQ(Text("ChestAcorns"), ToText(Me().starsLevelBalance()));
  EXPECT_EQ(Text("ChestCoins"), ToText(Me().credits()));
  EXPECT_EQ(Me().level(), 9);
  Tap("Place/Continue");
  Wait(0.2);
  EXPECT_EQ(Me().level(), 10);
}

TEST_F(ChestsTest, WithNothingToOpenTheLevelGoesOn) {
  PlayWith({0});
  FindAll();
  Wait(2);
  // 9 is the player's own level, and with it there is nothing left to open, although the chest was
  // collected before. The flow must end by itself and clear its flag.
  Econ().mysteryChestUnlockLevel = 9;  // the raid server has spoken meanwhile
  Wait(1);
  EXPECT_EQ(Me().level(), 10);
  EXPECT_FALSE(GVQMysteryChestUI::isMysteryChestFlowActive);
}

TEST_F(ChestsTest, TheButtonOfALessonKeepsItsOwnCaptionInSpanish) {
  PlayWith({0});
  Localization::instance()->SetCurrentLanguage("es");
  Enter(SceneType::Game);
  Wait(2);
  // Clearing this bit makes the attack lesson due again, while the pool below holds nothing but
  // coins.
  Me().tutorialCompleted &= ~(1 << static_cast<int>(FtuxId::Attack));
  Econ().mysteryRewards[4] = {{Coin, 2}};
  FindAll();
  ASSERT_TRUE(Until([this] { return Does("tap Place/Chest"), Sees("Bubble/Box/Text"); }));
  Wait(0.5);
  EXPECT_EQ(Text("GotIt/Button/Label"), "VAMOS");
}
