/*
 * Checks the ways a singleton comes into being: found in the scene, generated on first use, or
 * copied from a template resource. In each case Instance() is the way in, and it must notice
 * objects that appear or are destroyed between calls. Quitting and duplicates are covered as well.
 */
#include "app/KestrelSingletonInstantiateFromResources.h"
#include "app/timing/AsyncExecution.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "tests/engine/scene/Probe.h"
#include "tests/support/GameTest.h"

namespace {
class Found : public KestrelSingleton<Found> {
 public:
  int setUps = 0;

 protected:
  // Counts the set-ups, so that a test can tell whether the rejected newcomer set up the first one
  // again.
  void InitKestrelSingleton() override { ++setUps; }
};

class SelfMade : public KestrelSingletonSelfGenerating<SelfMade> {};
}  // namespace

class SingletonTestCopied : public KestrelSingletonInstantiateFromResources<SingletonTestCopied> {};
DESCRIBE(SingletonTestCopied, Component) {}

using SingletonTest = GameTest;

TEST_F(SingletonTest, FoundOneIsNeverMadeAndKeepsItsPlace) {
  // This failed search must not be remembered, or the object added next would go unnoticed.
  EXPECT_EQ(Found::Instance(), nullptr);
  auto* first = SceneObject::Make("First")->Add<Found>();  // after a search that found none
  EXPECT_EQ(Found::Instance(), first);

  const Ref<SceneObject> second = SceneObject::Make("Second");
  second->Add<Found>();
  // The newcomer's object is destroyed and the first stays in place.
  EXPECT_FALSE(second);
  EXPECT_TRUE(Logged("Second - Another instance of this KestrelSingleton already exists (First)"));
  EXPECT_EQ(Found::Instance(), first);
  EXPECT_EQ(first->setUps, 1);

  first->object()->Destroy();
  // After its destruction the old instance is forgotten, which leaves the place free for a third.
  EXPECT_EQ(Found::Instance(), nullptr);
  auto* third = SceneObject::Make("Third")->Add<Found>();
  EXPECT_EQ(Found::Instance(), third);
}

// While a scene comes to life, some are created before others.
TEST_F(SingletonTest, IsFoundByThoseCreatedBeforeIt) {
  EXPECT_EQ(Found::Instance(), nullptr);
  bool found = false;
  // Runs while Early is being created. Early is made before Late, yet its search must already find
  // the singleton on Late.
  Probe::reactions["Early.created"] = [&](Probe&) { found = Found::Instance(); };
  Scenes::Register("WithFound", [] {
    SceneObject::Make("Early")->Add<Probe>();
    SceneObject::Make("Late")->Add<Found>();
  });
  Scenes::Load("WithFound");
  World::Frame(0.1);
  World::Frame(0.1);
  // The reaction refers to a local variable of this test and must not outlive it.
  Probe::reactions.clear();
  EXPECT_TRUE(found);
}

TEST_F(SingletonTest, SelfMadeAppearsOnFirstUseAndNeverWhileQuitting) {
  EXPECT_FALSE(SelfMade::InstanceExists());
  const Ref<SelfMade> made = SelfMade::Instance();
  ASSERT_TRUE(made);
  EXPECT_TRUE(made->name().ends_with("SelfMade_(self-generated)"));
  EXPECT_EQ(SelfMade::Instance(), made);

  made->object()->Destroy();
  EXPECT_FALSE(SelfMade::InstanceExists());
  // A destroyed instance is replaced by a new one on the next use.
  EXPECT_NE(SelfMade::Instance(), nullptr);

  World::Quit();
  // After quitting, the call returns null instead of generating another object.
  EXPECT_EQ(SelfMade::Instance(), nullptr);
}

TEST_F(SingletonTest, IsCopiedFromItsTemplate) {
  // The template is missing at first: the call gives null and logs the path it tried. Once the
  // resource exists, the next call succeeds.
  EXPECT_EQ(SingletonTestCopied::Instance(), nullptr);
  EXPECT_TRUE(Logged("Could not find Moldkits/SingletonTestCopied in resources."));
  WriteResource("Moldkits/SingletonTestCopied.xml",
                "<object name='Box'><SingletonTestCopied/><object name='Lid'/></object>");
  SingletonTestCopied* const made = SingletonTestCopied::Instance();
  ASSERT_TRUE(made);
  // The child shows that the whole template was copied, not just the component.
  EXPECT_TRUE(made->object()->Find("Lid"));
  EXPECT_EQ(SingletonTestCopied::Instance(), made);
}

TEST_F(SingletonTest, OfSeveralTheLastIsUsedAndAllAreReported) {
  SceneObject::Make("A")->Add<SelfMade>();
  auto* last = SceneObject::Make("B")->Add<SelfMade>();
  // Both were added before the first call, whose search takes the last one and logs every
  // candidate with its index.
  EXPECT_EQ(SelfMade::Instance(), last);
  EXPECT_TRUE(Logged("instances[0] = A"));
  EXPECT_TRUE(Logged("instances[1] = B"));
}
