// Reads every template that comes with the game, as the whole program would.

#include "common/resources/Shelves.h"
#include "engine/draw/Renderer.h"
#include "engine/play/Content.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/sound/Sounds.h"

#include <gtest/gtest.h>

TEST(TemplatesTest, NoneIsBroken) {
  const auto renderer = Renderer::Open({.hidden = true});
  ASSERT_TRUE(renderer);
  Sounds::Open(false);  // without it every sound counts as broken once its file has been tried
  World::Reset();
  Content::Open();
  EXPECT_TRUE(Resources::HasTemplate("ui/card"));
  for (const TemplateFault& fault : Templates::CheckAll())
    ADD_FAILURE() << fault.file << ":" << fault.line << ": " << fault.what;
  for (const std::string& twice : Shelves::Doubles()) ADD_FAILURE() << twice;
  World::Reset();
  Sounds::Close();
}
