/*
 * Checks that once one object has begun its tip, others must wait, and so must a caller that names
 * none, until that object is destroyed.
 */
#include "engine/scene/SceneObject.h"
#include "events/board/BoardTip.h"
#include "tests/support/GameTest.h"

using BoardTipTest = GameTest;

TEST_F(BoardTipTest, OneWaitsForTheOther) {
  SceneObject& first = *SceneObject::Make("First");
  const SceneObject& second = *SceneObject::Make("Second");
  EXPECT_FALSE(BoardTip::MustWait(&first));
  BoardTip::Begin(first);
  EXPECT_FALSE(BoardTip::MustWait(&first));
  EXPECT_TRUE(BoardTip::MustWait(&second));
  EXPECT_TRUE(BoardTip::MustWait());
  first.Destroy();
  EXPECT_FALSE(BoardTip::MustWait(&second));
}
