/*
 * Lays out templates in feature folders and checks which path a game gets when it asks for a name.
 * The folder that holds a template, such as Windows, acts as a shelf shared by all features, and
 * an @ with a game's name keeps a template for that game. Single lookups, whole shelves and the
 * search for doubled names are each tested against files that differ only in path.
 */
#include "app/App.h"
#include "app/AppConfigs.h"
#include "common/resources/MoldkitLoader.h"
#include "common/resources/Shelves.h"
#include "common/resources/WGResources.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class ShelvesTest : public GameTest {
 protected:
  ShelvesTest() { HideContent(); }
  void Templates(std::initializer_list<std::string> paths) const {
    for (const std::string& path : paths) WriteResource(path + ".xml", "<object name='Any'/>");
  }
  static void Run(std::string_view game) { App::Configuration()->appConfig->gamePathName = game; }
  static std::string Found(std::string_view path) {
    return Resources::PathOf(WGResources::Find<SceneObject>(path));
  }
};

TEST_F(ShelvesTest, FindsATemplateInAnyFeatureAndPrefersTheGamesOwn) {
  Templates({"events/piggy/Windows/Bank", "games/forest/Windows/Bank@Forest",
             "events/piggy/Windows/Neon/Bank", "games/forest/Windows/Tree@Forest",
             "events/piggy/Row", "ui/stage/Scenes/Lobby", "game/Blocks/Scenes/Lobby"});
  // The Moldkits and Skeuomorphic parts of a request are dropped, while Neon must match. Words
  // can't see Tree, which is kept for Forest. Bank is not on the StatViews shelf, and Row lies on
  // no shelf at all. Blocks gets the Lobby from its own game folder, Forest the one from ui/stage.
  const struct {
    const char *game, *asked, *found;
  } cases[] = {
      {"Words", "Moldkits/Windows/Bank", "events/piggy/Windows/Bank"},
      {"Words", "Moldkits/Windows/Skeuomorphic/Bank", "events/piggy/Windows/Bank"},
      {"Words", "Moldkits/Windows/Neon/Bank", "events/piggy/Windows/Neon/Bank"},
      {"Words", "Moldkits/Windows/Tree", ""},
      {"Words", "Moldkits/StatViews/Bank", ""},
      {"Words", "Row", ""},
      {"Forest", "Moldkits/Windows/Skeuomorphic/Bank", "games/forest/Windows/Bank@Forest"},
      {"Forest", "Scenes/Lobby", "ui/stage/Scenes/Lobby"},
      {"Blocks", "Scenes/Lobby", "game/Blocks/Scenes/Lobby"},
  };
  for (const auto& c : cases) {
    Run(c.game);
    EXPECT_EQ(Found(c.asked), c.found) << c.game << " " << c.asked;
  }
  // A general Bank and one for Forest don't count as doubles.
  EXPECT_THAT(Shelves::Doubles(), ElementsAre());
}

TEST_F(ShelvesTest, AWholeShelfHasWhatEveryFeaturePutsThere) {
  Templates({"events/b/Buttons/B", "events/a/Buttons/A", "events/a/Buttons/A@Forest",
             "events/c/Buttons/C@Blocks", "events/a/Buttons/Neon/D"});
  Run("Forest");
  std::vector<std::string> paths;
  for (const SceneObject* one : WGResources::LoadAll("Moldkits/Buttons/Skeuomorphic/"))
    paths.push_back(Resources::PathOf(one));
  // For Forest its own A replaces the general one, C belongs to Blocks, and D is left out because
  // it lies under Neon. The order follows the paths, not the order of writing.
  EXPECT_THAT(paths, ElementsAre("events/a/Buttons/A@Forest", "events/b/Buttons/B"));
}

TEST_F(ShelvesTest, NamesTwoTemplatesOfOneNameForOneGame) {
  Templates({"a/Windows/Shop", "b/Windows/Shop", "a/Windows/Map@Forest", "b/Windows/Map@Forest",
             "b/Windows/Map@Blocks", "a/Row", "b/Row"});
  // Only equal names for the same game clash, so Map@Blocks is fine, and so are the two Rows,
  // which are on no shelf. The later path is reported against the earlier one, and each clash is
  // logged as well.
  EXPECT_THAT(Shelves::Doubles(),
              ElementsAre("b/Windows/Map@Forest.xml has the name of a/Windows/Map@Forest.xml",
                          "b/Windows/Shop.xml has the name of a/Windows/Shop.xml"));
  EXPECT_TRUE(Logged("b/Windows/Shop.xml has the name of"));
  EXPECT_TRUE(Logged("b/Windows/Map@Forest.xml has the name of"));
}
