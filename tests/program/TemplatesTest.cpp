// Reads every template that comes with the game, as the whole program would.

#include "app/GameTypes.h"
#include "common/resources/ResourceLoader.h"
#include "common/resources/Shelves.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "tests/support/GameTest.h"

using TemplatesTest = GameTest;

TEST_F(TemplatesTest, NoneIsBroken) {
  EXPECT_TRUE(Resources::HasTemplate("ui/card"));
  const auto build = std::filesystem::path(Resources::Locate("atlas")).parent_path().parent_path();
  for (const auto& pack : std::filesystem::directory_iterator(build / "packs"))
    ResourceLoader::OpenArtAndSounds(pack.path());
  for (const TemplateFault& fault : Templates::CheckAll())
    ADD_FAILURE() << fault.file << ":" << fault.line << ": " << fault.what;
  for (const std::string& twice : Shelves::Doubles()) ADD_FAILURE() << twice;
}

// With a slip in its name, or off the shelves, no game would ever get it.
TEST_F(TemplatesTest, AGamesOwnVersionNamesAGameAndStandsOnAShelf) {
  int versions = 0;
  for (const std::string& file : Resources::All()) {
    const size_t mark = file.find('@');
    if (mark == file.npos || !file.ends_with(".xml")) continue;
    ++versions;
    const std::string game = file.substr(mark + 1, file.rfind('.') - mark - 1);
    EXPECT_TRUE(GameTypes::Named(game)) << file << ": there is no such game";
    EXPECT_THAT(file, testing::ContainsRegex("(^|/)[A-Z][^/]*/")) << "is on no shelf";
  }
  EXPECT_GT(versions, 0);
}

// Layers count on the whole screen, not within the window.
TEST_F(TemplatesTest, NoPartOfAWindowIsDrawnBehindIt) {
  const int windows = Resources::Template("ui/windows/WGWindowManager")->Get<Canvas>()->order();
  for (const std::string& file : Resources::All()) {
    if (!file.ends_with(".xml") || !Contains(file, "/Windows/")) continue;
    const SceneObject* const window = Resources::Template(file.substr(0, file.size() - 4));
    for (const Canvas* const layer : window->GetAllBelow<Canvas>(true))
      EXPECT_TRUE(layer->order() <= 0 || layer->order() > windows)
          << file << ": " << layer->object()->Path();
  }
}
