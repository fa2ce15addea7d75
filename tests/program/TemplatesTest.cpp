// Reads every template that comes with the game, as the whole program would.

#include "common/resources/Shelves.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Templates.h"
#include "tests/support/GameTest.h"

using TemplatesTest = GameTest;

TEST_F(TemplatesTest, NoneIsBroken) {
  EXPECT_TRUE(Resources::HasTemplate("ui/card"));
  for (const TemplateFault& fault : Templates::CheckAll())
    ADD_FAILURE() << fault.file << ":" << fault.line << ": " << fault.what;
  for (const std::string& twice : Shelves::Doubles()) ADD_FAILURE() << twice;
}
