// What the picture-pair game stores and is told: level, knobs, chest and collections.

#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/PlayerProperties.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "tests/games/pairs/PairsTest.h"

namespace KVQ::Pairsnap {
namespace {

struct RecordsTest : PairsTest {
  // Runs before the body of each test, so the data and the collections exist there. The chest is
  // left to OpenChest, since some tests have no use for it.
  RecordsTest() { OpenData(); }
  void OpenChest() { SceneObject::Make("Chest", root_)->Add<PSQTreasureChestController>(); }
};

// The definition is JSON text within JSON, hence the escaped quotes. Its board is two wide and one
// high, and the two tiles lie at 2,1 and 1,1, so positions count from one. Both tiles show picture
// 9 and make a pair.
const std::string kStored =
    R"({"Level":4,"LevelDefinition":"{\"Height\":1,\"Width\":2,\"SelectionWeight\":0,\"Time\":90}",)"
    R"("MovementMechanic":1,"BombMechanic":2,"Points":7,"timeRemaining":50,"totalTime":120,)"
    R"("collectedChestRewards":1,"directionIndex":-1,"imageSetIndex":3,"hintsUsed":1,)"
    R"("shufflesUsed":2,"imageChangesUsed":3,"freeHintsUsed":4,"collectionItems":5,)"
    R"("collectedCollectionItems":6,"LevelTiles":[)"
    R"({"ImageSetIndex":3,"SpriteIndex":9,"IsRemoved":false,"type":1,"location":"2,1"},)"
    R"({"ImageSetIndex":3,"SpriteIndex":9,"IsRemoved":false,"type":0,"location":"1,1"}]})";

TEST_F(RecordsTest, ALevelIsStoredAsItWasRead) {
  // The mechanic is put in by its name but expected back as the number 1, so reading takes both
  // forms and writing uses the number. The rest has to come back letter for letter, with the keys
  // in the same order.
  Prefs::SetString(PSQLevel::LEVEL_PROGRESS_KEY, Replace(kStored, R"("MovementMechanic":1)",
                                                         R"("MovementMechanic":"ONE_DIRECTION")"));
  PSQLevel level = Data().GetNewLevel(4);
  level.LoadFromJSON();
  level.SaveToJSON();
  EXPECT_EQ(Prefs::GetString(PSQLevel::LEVEL_PROGRESS_KEY), kStored);

  PSQLevel::Restart();
  EXPECT_TRUE(PSQLevel::IsNew()) << "there was no snapshot of its start";
}

TEST_F(RecordsTest, ALevelThatDoesNotFitChangesNothing) {
  // Each entry spoils one thing in a record that is otherwise good: another level's number, no
  // time left, broken JSON, a tile off the board, two tiles on one cell, an unknown type, numbers
  // out of range, or a board too high for its two tiles.
  const std::pair<std::string, std::string> changes[] = {
      {R"("Level":4)", R"("Level":3)"},
      {R"("timeRemaining":50)", R"("timeRemaining":0)"},
      {R"("LevelTiles":[)", R"("LevelTiles":)"},
      {R"("location":"2,1")", R"("location":"9,1")"},
      {R"("location":"2,1")", R"("location":"1,1")"},
      {R"("type":1)", R"("type":"Cake")"},
      {R"("SpriteIndex":9)", R"("SpriteIndex":99)"},
      {R"("imageSetIndex":3)", R"("imageSetIndex":-2)"},
      {R"(\"Height\":1)", R"(\"Height\":7)"},
  };
  for (const auto& [right, wrong] : changes) {
    Prefs::SetString(PSQLevel::LEVEL_PROGRESS_KEY, Replace(kStored, right, wrong));
    PSQLevel level = Data().GetNewLevel(4);
    level.LoadFromJSON();
    EXPECT_EQ(level.Points, 0) << wrong;
    // 36 tiles are what the new level was dealt, and 0 points stand where the record has 7. A load
    // that stopped halfway would show in one of them.
    EXPECT_EQ(level.LevelTiles.size(), 36u) << wrong;
    EXPECT_TRUE(PSQLevel::IsNew()) << wrong;
  }
  EXPECT_TRUE(Logged("the stored level is damaged"));
  EXPECT_TRUE(Logged("it does not fit :: key: \"type\""));
  EXPECT_TRUE(Logged("it does not fit :: key: \"LevelTiles\""));
}

TEST_F(RecordsTest, KnobsAreTakenOneByOneAndWithinBounds) {
  PSQEcon econ;
  econ.Follow(JsonOf(R"({"p_ups": {"h_c": 1}})"));
  EXPECT_EQ(econ.HintCost, 40) << "a single key is no set of knobs";
  // Knobs are judged singly. The text "75" is read as a number and 9 is taken as it is, while
  // "dear" and -3 leave their costs at 40 and 80. Too small a bomb time ends at 60, the zeros at
  // 1, and 40 items per level at 16.
  econ.Follow(JsonOf(R"({"bt_s": 5, "c_r": {"lpcr": 0, "c_sr": 0},
                         "p_ups": {"h_c": "75", "sh_c": "dear", "ci_c": -3, "et_c": 9},
                         "psq_col": {"lp_ci": 0, "ci_pl": 40}})"));
  EXPECT_EQ((std::array{econ.HintCost, econ.ShuffleCost, econ.ChangeImagesCost, econ.ExtraTimeCost,
                        econ.BombTime, econ.LevelPerChestReward, econ.ChestStarReq,
                        econ.LevelPerCollection, econ.CollectionItemPerLevel}),
            (std::array{75, 40, 80, 9, 60, 1, 1, 1, 16}));
}

TEST_F(RecordsTest, TheChestGivesByItsSlotsAndBeginsAnew) {
  OpenChest();
  EXPECT_TRUE(Chest().LevelRewards().empty());
  Chest().AddStarProgress(950, true);
  Chest().AddChestReward(8);
  EXPECT_EQ(Chest().LevelRewards().size(), 8u) << "nine rows of coins, less one";

  App::Player()->SetLevel(5);
  const Gift gift = Chest().LevelRewards();
  ASSERT_EQ(gift.size(), 9u) << "as many as it has told";
  EXPECT_TRUE(std::ranges::is_sorted(gift, {}, &GiftReward::Type));
  // Starts from the coins he has, so the sum is what he should own after collecting. Pictures are
  // counted apart and are taken off again below, one for each copy found in the collections, until
  // none is left over.
  int coins = Coins(), pictures = 0;
  for (const GiftReward& reward : gift)
    (reward.Type == GiftRewardType::COINS ? coins : pictures) += reward.Amount.ToInt();
  PairsEcon().ChestRewards.resize(1);
  EXPECT_EQ(Chest().LevelRewards().size(), 1u) << "never nothing";

  Chest().CollectRewards(gift);
  EXPECT_EQ(Coins(), coins);
  for (const PSQCollection& collection : Collections().collections)
    for (const int copies : collection.itemProgression) pictures -= copies;
  EXPECT_EQ(pictures, 0);
  // Taking away more stars than there are stops at zero. The chest was emptied by collecting just
  // before, so its count of rewards is back at 1.
  Chest().AddStarProgress(-300, false);
  EXPECT_EQ(App::Player()->properties->treasure_chest, R"({"c_stars":0,"rewards":1})");
}

TEST_F(RecordsTest, TheChestGivesPicturesOfAFullCollectionOnlyWhenAllAreFull) {
  OpenChest();
  App::Player()->SetLevel(5);
  Collections().HACK_CompleteCollection(0);
  Collections().CollectCollectionCompleted(0);
  // The draw is random, so it is repeated: with set 0 full and paid for, twenty draws must all
  // come from set 1.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(Collections().GetRandomItem().imageSet, 1);
  Collections().HACK_CompleteCollection(1);
  EXPECT_TRUE(Collections().GetRandomItem().isCompleted);
}

TEST_F(RecordsTest, AChestThatIsOpenedOnTwoDevicesGivesTheSamePictures) {
  OpenChest();
  App::Player()->SetLevel(5);
  // All nine slots give pictures, so the comparison below is not padded with coins, which would be
  // equal anyway.
  PairsEcon().ChestRewards.assign(9, {PSQChestRewards::RewardType::Collection, 0});
  Chest().AddStarProgress(1000, false);
  Chest().AddChestReward(7);
  std::string pictures[2];
  // The two devices are played by asking the same chest twice. The pictures must follow from the
  // state of the chest and not from how often it was asked.
  for (std::string& all : pictures)
    for (const GiftReward& reward : Chest().LevelRewards())
      all += Concat(reward.collectionItem.imageSet, " ", reward.collectionItem.itemIndex, "\n");
  EXPECT_FALSE(pictures[0].empty());
  EXPECT_EQ(pictures[0], pictures[1]);
}

TEST_F(RecordsTest, TheChestComesBackFromThePlayersRecord) {
  OpenChest();
  Chest().OnServerSync();  // before the record has come
  // The stars fit and are taken, but a count of 0 rewards does not fit and leaves the 1 that was
  // there.
  App::Player()->properties->treasure_chest = R"({"c_stars":250,"rewards":0})";
  Chest().OnServerSync();
  EXPECT_EQ(std::pair(Chest().CurrentStars, Chest().TotalRewards), std::pair(250, 1));
  EXPECT_TRUE(Logged("it does not fit :: key: \"rewards\""));

  Prefs::SetString(PSQTreasureChestController::TREASURE_CHEST_KEY, "[damaged");
  Chest().LoadFromJson();
  // Damaged text must not leave the 250 stars from before in place.
  EXPECT_EQ(Chest().CurrentStars, 0);
}

TEST_F(RecordsTest, AChestThatHeHasOpenedOnAnotherDeviceIsEmptyHereAndTheNextOneIsNot) {
  const auto startAgain = [this] {
    // The old controller has to be gone before the new one is made, which then finds its state in
    // what was stored, as after a start of the program.
    Chest().object()->DestroyNow();
    OpenChest();
  };
  OpenChest();
  Chest().AddStarProgress(1000, false);
  // Notes the full chest as already had, as if the other device had opened it. The stars are still
  // stored here, and the new start has to drop them.
  Ledger::NoteHad(Ledger::Earned(PSQTreasureChestController::TREASURE_CHEST_KEY));
  startAgain();
  EXPECT_EQ(Chest().CurrentStars, 0);

  Chest().AddStarProgress(700, false);
  // Lowering the need to 600 makes a chest with 700 stars full at the next start. It must not be
  // mistaken for the earlier one that was had.
  PairsEcon().ChestStarReq = 600;
  startAgain();
  EXPECT_EQ(Chest().CurrentStars, 700) << "it needs fewer now, and so is full";
}

// Players' saves count copies by position: this list may never change.
TEST_F(RecordsTest, CollectionsAreTheSameForEver) {
  const PSQCollection& reef = *Collections().GetCollection(1);
  EXPECT_EQ(Join(reef.itemIndexes, " "), "16 2 3 0 6 20 12 10 1 22 18 23 7 5 11 4");
  // The positions above point into the pictures of a set, with numbers up to 23, so a set has to
  // keep its 24.
  for (const PSQImageSet& set : Data().ImageSets()) EXPECT_EQ(set.Sprites.size(), 24u) << set.Name;
}

TEST_F(RecordsTest, ACollectionCountsCopiesAndPaysOnce) {
  const PSQCollection& collection = *Collections().GetCollection(2);
  // Six copies of three different pictures: two of the first, one of the second and three of the
  // third. Progress counts the different ones, so it reads 3/16.
  for (const int position : {0, 0, 1, 2, 2, 2})
    Collections().CollectItem(2, collection.itemIndexes[position]);
  // A picture that is in no collection and a collection past the end are passed over.
  Collections().CollectItem(2, 99);
  Collections().CollectItem(Collections().count(), 0);
  EXPECT_EQ(collection.ProgressText(), "3/16");
  EXPECT_EQ(collection.CoinReward(), 43);
  EXPECT_TRUE(Collections().ShowLossProgress(2));
  Collections().SetBackground(2);
  EXPECT_EQ(Collections().CurrentBckgIndex(), -1);

  Collections().HACK_CompleteCollection(2);
  EXPECT_FALSE(Collections().ShowLossProgress(2));
  const int before = Coins();
  Collections().CollectCollectionCompleted(2);
  // The second call pays nothing: the coins below have grown by 46 for both calls together.
  Collections().CollectCollectionCompleted(2);
  Collections().CollectItem(2, collection.itemIndexes[0]);
  Collections().SetBackground(2);
  EXPECT_EQ(Coins() - before, 46);

  // Emptied in memory, so what is read next can come from the store alone. The reference taken at
  // the top still points to this collection and shows what was loaded.
  Collections().collections[2].itemProgression = {};
  Collections().LoadFromJson();
  EXPECT_EQ(collection.CoinReward(), 46);
  EXPECT_EQ(Collections().CurrentBckgIndex(), 2);
  EXPECT_EQ(Collections().GetCompletedCollectionIndex(), -1);
}

TEST_F(RecordsTest, OfTwoDevicesPicturesAddUpAndTheBackgroundIsThatOfTheLast) {
  const auto record = [](const char* pictures, int background) {
    return Json()
        .Set("collections", Json::Parse(pictures).value())
        .Set("backgroundIndex", background)
        .Write();
  };
  const auto save = [&](const char* pictures, int background) {
    Prefs::SetString(PSQCollectionsManager::COLLECTIONS_KEY, record(pictures, background));
    return WholePlayer::Save();
  };
  const Json own = save(R"([{"progress": [2, 0]}])", 5);
  // This choice comes after the first save, so the second device holds the later background, and
  // it must win in whichever order the two are joined.
  Collections().SetBackground(PSQCollectionsManager::DEFAULT_BG_INDEX);
  const Json other = save(R"([{"progress": [1, 3]}])", -1);
  for (const Json& joined : {JoinedSave::Of(own, other), JoinedSave::Of(other, own)})
    EXPECT_EQ(joined["texts"][PSQCollectionsManager::COLLECTIONS_KEY].Text(),
              record(R"([{"progress": [2, 3]}])", -1));
}

}  // namespace
}  // namespace KVQ::Pairsnap
