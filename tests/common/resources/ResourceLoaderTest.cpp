/*
 * Puts a small bundle on disk and checks what can be taken from it before and after it is loaded.
 * Until LoadBundle has run, a request gives nothing and logs why. The second test does the same
 * through UIParasite, which fills in a picture for the object it sits on and then removes itself.
 */
#include "common/pictures/UIParasite.h"
#include "common/resources/ResourceLoader.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/Picture.h"
#include "engine/play/Options.h"
#include "engine/ui/graphics/Image.h"
#include "net/downloads/DLCManager.h"
#include "tests/support/GameTest.h"

#include <filesystem>

class ResourceLoaderTest : public GameTest {
 protected:
  void SetUp() override {
    // The path repeats the group, version and name that LoadBundle asks for, so the two must
    // change together.
    const std::string bundle = folder_ / "data/bundles/word_games/v1/Quiz";
    Files::MakeFolder(bundle);
    Picture(3, 2, {255, 0, 0}).SavePng(bundle + "/icon.png");
    Files::Write(bundle + "/Lobby.xml", "<object name='Lobby'/>");
  }
  static void LoadBundle() {
    SceneObject::Make("App")->Add<DLCManager>()->DownloadResource("word_games", "Quiz", 1);
  }
};

TEST_F(ResourceLoaderTest, GivesWhatABundleHolds) {
  EXPECT_FALSE(ResourceLoader::GetSpriteFromBundle("Quiz", "icon"));
  EXPECT_TRUE(Logged("ResourceLoader.Sprite icon not loaded because Quiz hasn't loaded either."));

  LoadBundle();
  const SpriteRef sprite = ResourceLoader::GetSpriteFromBundle("Quiz", "icon");
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->size, Vec2(3, 2));
  // A second request returns the very same sprite, not a new one.
  EXPECT_EQ(ResourceLoader::GetSpriteFromBundle("Quiz", "icon"), sprite);
  EXPECT_TRUE(ResourceLoader::GetTextureFromBundle("Quiz", "icon"));  // of the same name
  EXPECT_EQ(ResourceLoader::GetMoldkitFromBundle("Quiz", "Lobby")->name(), "Lobby");
  EXPECT_FALSE(ResourceLoader::GetTextureFromBundle("Quiz", "none"));
}

TEST_F(ResourceLoaderTest, ParasitesLeaveWhenTheirWorkIsDone) {
  const auto settle = [] {
    SceneObject* object = SceneObject::Make("Picture");
    // Inactive until Setup has told the parasite what to fetch; it acts when the object is
    // switched on.
    object->SetActive(false);
    object->Add<Image>();
    object->Add<UIParasite>()->Setup(UIType::Sprite, "Quiz", "icon");
    object->SetActive(true);
    return object;
  };
  // Without the bundle the parasite can't finish, so it stays.
  EXPECT_TRUE(settle()->Get<UIParasite>());
  LoadBundle();
  const SceneObject* object = settle();
  EXPECT_TRUE(object->Get<Image>()->sprite());
  EXPECT_FALSE(object->Get<UIParasite>());
  EXPECT_TRUE(Logged("Quiz hasn't loaded either"));
}
