// The art and the fonts that the build makes, as the game meets them.

#include "engine/ui/Sprites.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/GameTest.h"

using testing::Each;
using testing::Not;
using testing::StartsWith;

using ArtTest = GameTest;

TEST_F(ArtTest, TheDefaultGameLoadsNoOtherGamesArt) {
  Sprites::Clear();  // what earlier tests have loaded
  StartOver();
  for (const SceneType scene : {SceneType::Lobby, SceneType::Game}) {
    Enter(scene);
    Shot();
    const auto pages = Sprites::LoadedPages();
    EXPECT_THAT(pages, testing::Contains(StartsWith("valley")));
    EXPECT_THAT(pages, Each(Not(testing::ContainsRegex("^games[/.]|^minigames/frame/"))));
  }
}

TEST_F(ArtTest, LabelsShowEmojiInTheirOwnColours) {
  auto* label = Put<Label>({140, 760, 800, 400});
  label->SetSize(200);
  label->SetColor({0, 0, 1, 1});
  const struct {
    const char* text;
    bool red;
  } cases[] = {{"🍎", true}, {"🟢", false}, {"❤️", true}, {"🇨🇳", true}};
  for (const auto& [text, red] : cases) {
    label->SetText(text);
    const Rgba middle = PixelAt({550, 945});
    EXPECT_GT(red ? middle.r : middle.g, 150) << text;
    EXPECT_LT(red ? middle.g : middle.r, 140) << text;
  }
}
