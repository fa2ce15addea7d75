// Small scenes in which things fall, meet and are destroyed on the way.

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace {

// Builds scenes in the one World of the program, which is emptied before and after each test.
// Places are given by their lower left corner and size, with y pointing up, while objects are
// positioned by their centre: {100, 500, 80, 80} stands at {140, 540}.
class PhysicsTest : public testing::Test {
 protected:
  PhysicsTest() { World::Reset(); }
  ~PhysicsTest() override { World::Reset(); }

  static SceneObject* Make(std::string_view name, Rect place, SceneObject* parent = nullptr) {
    SceneObject* made = SceneObject::Make(name, parent);
    made->SetSize(place.size());
    made->SetWorldPosition(place.centre());
    return made;
  }
  template <class Shape = BoxCollider>
  static Body* Fall(Rect place) {
    SceneObject* made = Make("Falling", place);
    made->Add<Shape>();
    return made->Add<Body>();
  }
  static BoxCollider* Floor() { return Make("Floor", {0, 0, 1000, 100})->Add<BoxCollider>(); }

  static void Run(double seconds) {
    // Frames last 0.02 seconds, 50 to the second. Taking off a half keeps rounding from adding a
    // frame: for 0.2 seconds, i runs while below 9.5, which makes 10 frames.
    for (int i = 0; i < seconds * 50 - 0.5; ++i) World::Frame(0.02);
  }
  static float Height(const Component* one) { return one->object()->worldPosition().y; }
};

}  // namespace

TEST_F(PhysicsTest, ThingsFallAndComeToRestOnWhatStands) {
  Floor();
  const Body* box = Fall({100, 500, 80, 80});
  const Body* ball = Fall<CircleCollider>({500, 500, 80, 80});
  Run(0.2);
  // Free fall from 540: 981 * 0.04 / 2 is 19.6, so about 520. The tolerance leaves room for moving
  // in steps.
  EXPECT_NEAR(Height(box), 540 - 981 * 0.2 * 0.2 / 2, 3);
  Run(5);
  // The floor ends at 100 and half the height of the box is 40.
  EXPECT_NEAR(Height(box), 140, 2);
  EXPECT_NEAR(Height(ball), 140, 2);
}

TEST_F(PhysicsTest, FieldsDecideHowABodyMoves) {
  struct Case {
    const char* what;
    void (*set)(Body&);
    Vec2 after;  // one second from {500, 1000}
  };
  const Case cases[] = {
      {"light as air", [](Body& b) { b.gravity = 0; }, {500, 1000}},
      {"kinematic",
       [](Body& b) {
         b.kind = BodyKind::Kinematic;
         b.SetVelocity({100, 0});
       },
       {600, 1000}},
      {"static", [](Body& b) { b.kind = BodyKind::Static; }, {500, 1000}},
      {"carried by hand",
       [](Body& b) {
         b.gravity = 0;
         b.object()->SetWorldPosition({40, 50});
       },
       {40, 50}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    Body* body = Fall({450, 950, 100, 100});
    // Set before the first frame. An untouched body would fall some 490 in the second, far outside
    // the tolerance of 3.
    c.set(*body);
    Run(1);
    EXPECT_NEAR(body->object()->worldPosition().x, c.after.x, 3);
    EXPECT_NEAR(Height(body), c.after.y, 3);
    // Gone at once, as the next body starts in the same place.
    body->object()->DestroyNow();
  }
}

TEST_F(PhysicsTest, TurnsItsObjectWhereverThatHangs) {
  SceneObject* parent = Make("Parent", {300, 300, 10, 10});
  parent->SetRotation(90);
  parent->SetScale(2);
  SceneObject* wheel = Make("Wheel", {600, 600, 50, 50}, parent);
  wheel->Add<CircleCollider>();
  Body* body = wheel->Add<Body>();
  body->gravity = 0;
  body->SetSpin(500);
  Run(0.9);  // a turn and a quarter
  // 500 degrees a second for 0.9 seconds are 450, which is 90 after a full turn. The remainder
  // lies between -180 and 180, so being just short of a full turn counts as near 0 too.
  EXPECT_NEAR(std::remainder(wheel->rotation() - 90, 360), 0, 1);
  EXPECT_NEAR(wheel->worldPosition().DistanceTo({625, 625}), 0, 1);
}

// Which shape reaches a point, with everything that can change it.
TEST_F(PhysicsTest, ShapesStandWhereTheyAreSeen) {
  SceneObject* box = Make("Box", {0, 0, 100, 100});
  box->Add<BoxCollider>();
  SceneObject* arm = Make("Arm", {200, 0, 100, 20}, box);  // part of the same body
  arm->Add<BoxCollider>();
  SceneObject* flat = Make("Flat", {800, 0, 100, 0});
  flat->Add<BoxCollider>();

  // Drops a tiny circle from a height of 1000 down to the point and names the first collider it
  // meets. No frame runs in this test, so each change below must count at once.
  const auto at = [](Vec2 point) -> std::string {  // from above
    RayHit hit;
    const bool found = Physics::CastCircle({point.x, 1000}, point, 0.1f, {&hit, 1}) > 0;
    return found ? hit.collider->name() : "";
  };
  EXPECT_EQ(at({95, 95}), "Box");
  EXPECT_EQ(at({105, 95}), "");
  EXPECT_EQ(at({290, 10}), "Arm");
  EXPECT_EQ(at({290, 40}), "");
  // A box without height has no shape to hit.
  EXPECT_EQ(at({850, 0}), "");

  arm->SetScale({1, 3});
  // Around its centre at 10, a height of 20 becomes 60 and reaches from -20 to 40, so 30 now lies
  // inside.
  EXPECT_EQ(at({290, 30}), "Arm");
  box->SetSize({150, 100});
  // The box grows around its centre at 50 and now reaches from -25 to 125.
  EXPECT_EQ(at({120, 95}), "Box");
  box->SetActive(false);
  EXPECT_EQ(at({95, 95}), "");
}

TEST_F(PhysicsTest, TellsBothWhenTheyTouch) {
  std::string heard;
  Collider *const floor = Floor(), *const box = Fall({100, 200, 80, 80})->Get<Collider>();
  for (Collider* const own : {floor, box})
    own->touched.Add([&heard, own](const Contact& contact) {
      heard += own->name() + " touched " + contact.other->name() + ". ";
    });
  Run(1);
  // Only the beginning is compared, since the two may touch again within the second.
  EXPECT_TRUE(heard.starts_with("Floor touched Falling. Falling touched Floor. ")) << heard;
}

TEST_F(PhysicsTest, ThingsMayGoWhileTheyTouch) {
  BoxCollider* floor = Floor();
  std::vector<Ref<Body>> boxes;
  // The boxes are 70 apart and start at the same height, so they land together and some go while
  // others are still to be reported.
  for (int i = 0; i < 5; ++i) boxes.push_back(Fall({float(i) * 150, 150, 80, 80}));
  int touched = 0;
  floor->touched.Add([&](const Contact& contact) {
    ++touched;
    // The first, third and fifth are switched off, the second and fourth destroyed.
    if (touched % 2 == 0) {
      contact.other->object()->DestroyNow();
    } else {
      contact.other->object()->SetActive(false);
    }
  });
  Run(1);
  EXPECT_EQ(touched, 5);

  floor->touched.Clear();
  // Here the floor goes from within its own event. Nothing then holds the last box, which falls
  // below 0.
  floor->touched.Add([&](const Contact&) { floor->object()->Destroy(); });
  const Body* last = Fall({100, 200, 80, 80});
  Run(2);
  EXPECT_LT(Height(last), 0);
}

TEST_F(PhysicsTest, SomeLetOthersThrough) {
  BoxCollider* floor = Floor();
  int touched = 0;
  floor->touched.Add([&](const Contact&) { ++touched; });
  floor->trigger = true;
  const Body* through = Fall({100, 200, 80, 80});
  Run(1);
  EXPECT_LT(Height(through), 0);
  // Passing through takes several frames but is told once.
  EXPECT_EQ(touched, 1);
}

TEST_F(PhysicsTest, JointsHold) {
  struct Case {
    JointKind kind;
    float nearest, furthest;  // from the nail, 200 to the left, over two seconds
  };
  for (const Case& c : {Case{JointKind::Hinge, 198, 202}, Case{JointKind::Rope, 100, 202}}) {
    SCOPED_TRACE(NameOf(c.kind));
    SceneObject* nail = Make("Nail", {300, 1000, 10, 10});
    Body* held = nail->Add<Body>();
    held->kind = BodyKind::Static;
    Body* body = Fall({480, 980, 50, 50});
    auto* joint = body->object()->Add<Joint>();
    joint->kind = c.kind;
    joint->other = held;
    // The hinge sits at the nail, seen from the body: {305, 1005} less {505, 1005} is {-200, 0}.
    // The rope is tied to the centre of the body instead.
    joint->at = nail->worldPosition() - body->object()->worldPosition();
    if (c.kind == JointKind::Rope) joint->at = {};
    const float start = body->object()->worldPosition().DistanceTo(nail->worldPosition());
    for (int i = 0; i < 100; ++i) {
      Run(0.02);
      const float apart = body->object()->worldPosition().DistanceTo(nail->worldPosition());
      // start is 200, so the limits are those of the case. A hinge keeps its distance, while a
      // rope may also go slack and let the body come nearer.
      EXPECT_GT(apart, start - 200 + c.nearest);
      EXPECT_LT(apart, start - 200 + c.furthest);
    }
    nail->Destroy();  // and the joint goes with it
    Run(2);
    EXPECT_LT(Height(body), -500);
    body->object()->Destroy();
  }
}

TEST_F(PhysicsTest, TemplatesBuildIt) {
  std::vector<TemplateFault> faults;
  SceneObject* original = Templates::Read(
      R"(<object name="Ball" size="50 50"><Body kind="Kinematic" fast="true"/>
         <CircleCollider radius="25"/>
         <Joint kind="Rope" other="Ball"/></object>)",
      "ball", &faults);
  for (const TemplateFault& fault : faults) ADD_FAILURE() << fault.what;
  // The rope names the very object it belongs to, and copying as well as five frames must get
  // along with that.
  SceneObject::Copy(original);
  Run(0.1);
  original->Destroy();
}

TEST_F(PhysicsTest, ACircleMeetsTheNearestThingsOnItsWay) {
  Make("Far", {900, 0, 100, 100})->Add<BoxCollider>();
  Make("Ball", {600, 0, 100, 100})->Add<CircleCollider>();
  Make("Corner", {300, 80, 100, 100})->Add<BoxCollider>();
  Make("Trigger", {100, 0, 100, 100})->Add<BoxCollider>()->trigger = true;
  Make("Behind", {-120, 0, 100, 100})->Add<BoxCollider>();
  Make("Beside", {0, -101, 1000, 100})->Add<BoxCollider>();

  RayHit hits[4];
  // The circle sweeps heights 0 to 100. It meets the corner at {300, 80}, 30 above its path, when
  // the centre is 40 before it, as 30, 40 and 50 make a right triangle: 260. Ball, centred at 650,
  // is met 100 earlier. The trigger does not count, nor does Behind, which the circle overlaps at
  // the start but moves away from; Beside ends 1 below.
  ASSERT_EQ(Physics::CastCircle({0, 50}, {2000, 50}, 50, hits), 3u);
  EXPECT_NEAR(hits[0].distance, 260, 0.1);
  EXPECT_NEAR(hits[0].point.y, 80, 0.1);
  EXPECT_NEAR(hits[1].distance, 550, 0.1);
  EXPECT_NEAR(hits[2].point.x, 900, 0.1);
  // From the other side Far and Ball come first. With room for two, the nearest two are kept and
  // Corner is left out.
  ASSERT_EQ(Physics::CastCircle({2000, 50}, {0, 50}, 50, std::span(hits, 2)), 2u);
  EXPECT_EQ(hits[1].collider->name(), "Ball");
  // Stops at 250, 10 short of touching Corner.
  EXPECT_EQ(Physics::CastCircle({0, 50}, {250, 50}, 50, hits), 0u);
}

TEST_F(PhysicsTest, ARopeIsSlackUpToItsLength) {
  Body* const nail = Make("Nail", {-5, 995, 10, 10})->Add<Body>();
  nail->kind = BodyKind::Static;
  Body* const weight = Fall({-50, 850, 100, 100});
  Joint& rope = *weight->object()->Add<Joint>();
  rope.kind = JointKind::Rope;
  rope.other = nail;
  rope.length = 400;
  Run(3);
  // The weight starts 100 below the nail, falls freely for 300 and then hangs at 1000 - 400.
  EXPECT_NEAR(Height(weight), 600, 2);
}
