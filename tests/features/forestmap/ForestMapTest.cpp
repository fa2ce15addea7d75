/*
 * Tests the forest at two levels: Map, the plain data of trees and their status with its JSON
 * form, and GVQForestContent, the scene layout that shows such a map. The scene tests plant a map,
 * show it in a copied layout, then grow or fix trees and wait until animating() ends before
 * looking at the result.
 */
#include "engine/scene/Resources.h"
#include "features/forestmap/ForestMaps.h"
#include "features/forestmap/GVQForestContent.h"
#include "features/forestmap/GVQTree.h"
#include "tests/support/GameTest.h"

#include <algorithm>

using namespace ForestMap;

// In the default game, which has no forests of its own.
class ForestMapTest : public GameTest {
 protected:
  // Works on a copy under root_, so growing trees here doesn't change the layout that other tests
  // read through Layout().
  GVQForestContent& Shown(int forest, const Map& map) {
    auto& content = *SceneObject::Copy(GVQForestContent::Layout(forest)->object(), root_)
                         ->Get<GVQForestContent>();
    content.Initialize(map);
    return content;
  }
  // forestItems also holds the animals that are still hidden, so its size alone says nothing about
  // what is shown.
  static int Items(const GVQForestContent& content) {
    return std::ranges::count_if(content.forestItems, [](auto& item) { return item->active(); });
  }
};

TEST_F(ForestMapTest, CountsTreesAndKeepsItsShape) {
  const std::string text =
      R"({"area":[[{"type":"tree","id":0,"status":1},{"type":"tree","id":1,"status":2},)"
      R"({"type":"tree","id":2,"status":0},{"type":"rock","id":3,"status":1}]]})";
  const Map map = Map::Decode(JsonOf(text)).value();
  // Of the three trees one has status 1 and one is damaged with status 2, which counts only when
  // the argument is true. The rock has status 1 too but is no tree, so the results are 1 and 2.
  EXPECT_EQ(map.CurrentForestGrowth(false), 1);
  EXPECT_EQ(map.CurrentForestGrowth(true), 2);
  EXPECT_TRUE(map.ContainsDamagedTrees());
  EXPECT_EQ(map.Encode().Write(), text);
  EXPECT_EQ(Map().Encode().Write(), R"({"area":[[]]})");
  EXPECT_FALSE(Map::Decode(JsonOf(R"({"area": 3})")));
}

TEST_F(ForestMapTest, NewMapsFollowCountOrShare) {
  const struct {
    int count;
    float share;
    bool rival;
    int grown;
  } cases[] = {{0, 0.5f, false, 10}, {4, 0.9f, false, 4}, {1, 0, true, 3}, {0, 1.7f, false, 20}};
  // A count above 0 wins over the share: 4 with 0.9 gives 4. With count 0 the share of the 20
  // trees decides, so 0.5 gives 10, and 1.7 is held at 20.
  for (const auto& [count, share, rival, grown] : cases)
    EXPECT_EQ(ForestMaps::CreateMap(77, count, share, rival).CurrentForestGrowth(true), grown);
}

TEST_F(ForestMapTest, EveryForestHasItsTreesItsAnimalsAndPlacesToDig) {
  for (int forest = 1; forest <= 50; ++forest) {
    const GVQForestContent& layout = *GVQForestContent::Layout(forest);
    EXPECT_EQ(layout.forestId, forest);
    EXPECT_EQ(layout.trees.size(), forest == 1 ? 10u : forest == 2 ? 15u : 20u) << forest;
    EXPECT_GE(layout.forestItems.size(), 4u) << forest;
    EXPECT_EQ(layout.raidXButtons.size(), 4u) << forest;
  }
  // Past the last layout the forest falls back to number 50 and logs it, rather than returning
  // null.
  EXPECT_EQ(GVQForestContent::Layout(51)->forestId, 50);
  EXPECT_TRUE(Logged("Forest Layout Content for forest 51 not found"));
}

TEST_F(ForestMapTest, TreesGrowOneAfterAnotherAndAnimalsFollow) {
  GVQForestContent& forest = Shown(1, Map::Planted(10, 3));
  EXPECT_EQ(Items(forest), 1);
  const SceneObject* const first = forest.AddGrowth(1).at(0);
  const SceneObject* const second = forest.AddGrowth(1).at(0);
  Wait(1.3);
  // Both growths are requested at once but play in turn: after 1.3 seconds the first tree is over
  // half size while the second hasn't started.
  EXPECT_GT(first->scale().x, 0.5f);
  EXPECT_EQ(second->scale().x, 0);
  ASSERT_TRUE(Until([&] { return !forest.animating(); }));
  EXPECT_FLOAT_EQ(second->scale().x, 1);
  EXPECT_EQ(Items(forest), 2);
  // Three planted and two added leave five free places of ten. Six don't fit, and nothing is grown
  // instead of the five that would.
  EXPECT_TRUE(forest.AddGrowth(6).empty());
}

TEST_F(ForestMapTest, ACutTreeSmokesUntilItIsFixed) {
  Map map = Map::Planted(10, 5);
  map.area[0][2].status = MapItem::kDamaged;
  GVQForestContent& forest = Shown(1, map);
  const SceneObject& tree = *forest.trees[2]->object();
  EXPECT_TRUE(tree.Find("Smoke"));
  forest.FixTree(2);
  ASSERT_TRUE(Until([&] { return !forest.animating(); }));
  EXPECT_FALSE(tree.Find("Smoke"));
  // Fixing must not use up a growth: tree 2 was already among the five planted, so the next one to
  // grow is index 5.
  EXPECT_EQ(forest.AddGrowth(1).at(0), forest.trees[5]->originTransform());
}
