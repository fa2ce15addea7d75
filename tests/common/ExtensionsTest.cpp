/*
 * Exercises small helpers on scene objects, a bit wrapper and a bounded queue. The fixture builds
 * a root with children A, B and C, each carrying a Probe that notes what happens to it. Those
 * notes gather in static storage until Take() empties it, so setup drains them and the destructor
 * clears them, or one test would read the leftovers of another. The bit and queue tests need no
 * game and use no fixture.
 */
#include "common/Bits.h"
#include "common/Extensions.h"
#include "common/LimitedQueue.h"
#include "engine/data/Text.h"
#include "tests/engine/scene/Probe.h"
#include "tests/support/GameTest.h"

class ExtensionsTest : public GameTest {
 protected:
  void SetUp() override {
    root = MakeProbe("Root");
    for (const char* name : {"A", "B", "C"}) MakeProbe(name, root);
    Probe::Take();
  }
  ~ExtensionsTest() override { Probe::reactions.clear(); }
  static SceneObject* MakeProbe(std::string_view name, SceneObject* parent = nullptr) {
    return SceneObject::Make(name, parent)->Add<Probe>()->object();
  }
  SceneObject* root = nullptr;
};

TEST_F(ExtensionsTest, ChildrenTogether) {
  MakeProbe("Below", root->child(1));
  EXPECT_EQ(GetChildCountRecursively(root), 4);
  // Four counts A, B, C and the grandchild Below, but not the root itself.
  SetActiveChildren(root, false);
  EXPECT_FALSE(root->child(0)->active() || root->child(2)->active());
  SetActiveChildren(root, true);
  // Throws away the notes made by switching the children off and on, so the next Take() holds only
  // the destruction.
  Probe::Take();

  DestroyChildrenImmediate(root->child(1));
  EXPECT_EQ(Probe::Take(), "Below.disabled Below.destroyed");
  // Unlike the immediate form above, this empties the list of children at once but has produced no
  // notes yet.
  DestroyChildren(root);
  EXPECT_TRUE(root->children().empty());
  EXPECT_EQ(Probe::Take(), "");
}

TEST_F(ExtensionsTest, LooksAtATargetWhereverItsParentsTurn) {
  SceneObject* const child = root->child(0);
  child->SetPosition({50, 0});
  LookAt2D(child, child->worldPosition() + Vec2{0, 200});
  EXPECT_NEAR(child->rotation(), 0, 0.01f);
  LookAt2D(child, child->worldPosition() + Vec2{200, 0});
  EXPECT_NEAR(child->rotation(), -90, 0.01f);

  root->SetRotation(30);
  root->SetScale(2);
  // The offset is 500 long (300, 400, 500). The parent's scale of 2 turns 250 local units into
  // those 500, and dividing by the child's own scale cancels that one, so the tip of its up axis
  // must meet the target.
  const Vec2 target = child->worldPosition() + Vec2{-300, 400};
  LookAt2D(child, target);
  const Vec2 up = child->ToWorld({0, 250 / child->scale().y});
  EXPECT_NEAR(up.x, target.x, 0.1f);
  EXPECT_NEAR(up.y, target.y, 0.1f);
}

TEST_F(ExtensionsTest, DelayedCallWaitsForTheEndOfTheFrameAndDiesWithItsOwner) {
  int calls = 0;
  DelayedCallEndOfFrame(root->Get<Probe>(), [&] { ++calls; });
  EXPECT_EQ(calls, 0);
  World::Frame(0.02);
  World::Frame(0.02);
  EXPECT_EQ(calls, 1);

  DelayedCallEndOfFrame(root->Get<Probe>(), [&] { ++calls; });
  // The call is still pending when its owner goes, and the count must stay at 1.
  root->Destroy();
  World::Frame(0.02);
  EXPECT_EQ(calls, 1);
}

TEST_F(ExtensionsTest, AnchorsToAnEdgeOfTheParent) {
  SceneObject* const child = root->child(0);
  SetUIAnchor(child, Anchor::bottomRight);
  // The value none leaves the anchors as the previous call set them.
  SetUIAnchor(child, Anchor::none);
  EXPECT_EQ(child->anchorMin(), (Vec2{1, 0}));
  EXPECT_EQ(child->pivot(), (Vec2{1, 0}));
  SetUIAnchor(child, Anchor::centerLeft);
  EXPECT_EQ(child->anchorMax(), (Vec2{0, 0.5f}));

  SetUIAnchor_WRONGLY(child, Anchor::bottomRight);
  EXPECT_EQ(child->anchorMax(), (Vec2{0, 1}));
  EXPECT_EQ(child->pivot(), (Vec2{0, 0.5f}));
}

TEST(Bits, WrapAfterThirtyTwo) {
  // 33 wraps to bit 1, hence 2.
  EXPECT_EQ(SetBit(0, 33), 2);
  EXPECT_TRUE(IsBitSet(-1, 31));
  EXPECT_TRUE(IsBitSet(SetBit(0, 31), 31));
  EXPECT_EQ(SetUnsetBit(7, 1, false), 5);
}

TEST(LimitedQueue, ForgetsTheOldest) {
  LimitedQueue<int> queue(3);
  for (int i = 1; i <= 5; ++i) queue.Enqueue(i);
  EXPECT_EQ(Join(queue, " "), "3 4 5");
  queue.Limit = 1;
  // A lowered limit takes effect with this call, which has to drop three old entries, not just
  // one.
  queue.Enqueue(6);
  EXPECT_EQ(Join(queue, " "), "6");
}
