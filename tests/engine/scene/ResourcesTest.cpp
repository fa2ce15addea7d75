/*
 * Checks how resources are found on disk and kept in memory. Each test writes small files with
 * File, points the roots of Resources at them and asks for them by path, mostly without the
 * ending. The inherited set-up already adds the test's folder as a root, so tests that want other
 * roots call ClearRoots first.
 */
#include "engine/data/Log.h"
#include "tests/engine/scene/TemplateParts.h"

class ResourcesTest : public FreshResources {};

TEST_F(ResourcesTest, TheFirstRootWins) {
  File("hand/texts/a.txt", "by hand");
  File("built/texts/a.txt", "built");
  File("built/texts/b.json", "{}");
  File("built/texts/deep/c.txt", "deep");
  Resources::ClearRoots();
  Resources::AddRoot(folder_ + "/hand");
  Resources::AddRoot(folder_ + "/built");
  EXPECT_EQ(Resources::Text("texts/a"), "by hand");
  EXPECT_EQ(Resources::Text("texts/b"), "{}");
  EXPECT_EQ(Resources::Text("texts/b.json"), "{}");
  EXPECT_EQ(Resources::Text("texts/none"), std::nullopt);
  EXPECT_EQ(Resources::Locate("texts/b.json"), folder_ + "/built/texts/b.json");
  EXPECT_EQ(Resources::List("texts", "txt"), std::vector<std::string>{"texts/a"});
  // List stops at the folder itself; ListBelow also goes into "deep". The built a.txt adds no
  // second "texts/a".
  EXPECT_EQ(Resources::ListBelow("texts", "txt"),
            (std::vector<std::string>{"texts/a", "texts/deep/c"}));

  File("hand/texts/a.txt", "changed");
  EXPECT_EQ(Resources::Text("texts/a"), "changed") << "texts are not kept";
}

// As in an installed game.
TEST_F(ResourcesTest, WhatWasMadeIsFoundThoughNobodyLooksThroughIt) {
  File("content/resources/Windows/A.xml", "<object/>");
  File("content/sounds/b.wav", "b");
  Resources::ClearRoots();
  Resources::AddLastingRoot(folder_ + "/content/resources");
  Resources::AddMadeRoot(folder_ + "/content");
  // All gives only what lies below the lasting root, though b.wav is found by its path and by
  // List.
  EXPECT_EQ(Resources::All(), std::vector<std::string>{"Windows/A.xml"});
  EXPECT_EQ(Resources::Bytes("sounds/b.wav"), "b");
  EXPECT_EQ(Resources::List("sounds", "wav"), std::vector<std::string>{"sounds/b"});
}

TEST_F(ResourcesTest, NoPathLeadsOutside) {
  // Lies just above the root, so "../secret" would find a real file if the path were followed.
  File("secret.txt", "secret");
  File("root/a.txt", "a");
  Resources::ClearRoots();
  Resources::AddRoot(folder_ + "/root");
  for (const std::string path :
       {"../secret", "a/../../secret", "/etc/passwd", "", ".", "..\\secret"})
    EXPECT_FALSE(Resources::Text(path)) << path;
}

TEST_F(ResourcesTest, KeepsTemplatesUntilReset) {
  File("rows/a.xml",
       R"(<object name="A"><object name="Inner"><Panel count="3"/></object></object>)");
  File("rows/b.xml", R"(<object name="B"/>)");
  SceneObject* a = Resources::Template("rows/a");
  ASSERT_TRUE(a);
  EXPECT_EQ(Resources::Template("rows/a"), a);
  EXPECT_EQ(Resources::PathOf(a), "rows/a");
  EXPECT_FALSE(a->activeInTree());
  EXPECT_EQ(Resources::Templates("rows").size(), 2u);
  EXPECT_TRUE(Resources::HasTemplate("rows/b"));
  EXPECT_FALSE(Resources::HasTemplate("rows/c"));

  SceneObject* parent = SceneObject::Make("Parent");
  auto* made = Resources::Make<Panel>("rows/a", parent);
  ASSERT_TRUE(made);
  EXPECT_EQ(made->count, 3);
  EXPECT_TRUE(made->running());
  const LogCapture log;
  EXPECT_EQ(Resources::Make("rows/c", parent), nullptr);
  EXPECT_TRUE(log.Has("rows/c"));

  // The reset drops the kept template, so the next request reads the changed file. Without it the
  // old object would come back, as above.
  World::Reset();
  File("rows/a.xml", R"(<object name="Changed"/>)");
  EXPECT_EQ(Resources::Template("rows/a")->name(), "Changed");
}
