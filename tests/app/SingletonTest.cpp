#include "app/KestrelSingleton.h"
#include "app/timing/AsyncExecution.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "tests/engine/scene/Probe.h"

namespace {
class Found : public KestrelSingleton<Found> {
 public:
  int setUps = 0;

 protected:
  void InitKestrelSingleton() override { ++setUps; }
};

class SelfMade : public KestrelSingletonSelfGenerating<SelfMade> {};
}  // namespace

class SingletonTestCopied : public KestrelSingletonInstantiateFromResources<SingletonTestCopied> {};
static const auto described = Describe<SingletonTestCopied, Component>("SingletonTestCopied");

class SingletonTest : public FreshWorld {};

TEST_F(SingletonTest, FoundOneIsNeverMadeAndKeepsItsPlace) {
  EXPECT_EQ(Found::Instance(), nullptr);
  auto* first = SceneObject::Make("First")->Add<Found>();  // after a search that found none
  EXPECT_EQ(Found::Instance(), first);

  LogCapture log;
  const Ref<SceneObject> second = SceneObject::Make("Second");
  second->Add<Found>();
  EXPECT_FALSE(second);
  EXPECT_TRUE(log.Has("Second - Another instance of this KestrelSingleton already exists (First)"));
  EXPECT_EQ(Found::Instance(), first);
  EXPECT_EQ(first->setUps, 1);

  first->object()->Destroy();
  EXPECT_EQ(Found::Instance(), nullptr);
  auto* third = SceneObject::Make("Third")->Add<Found>();
  EXPECT_EQ(Found::Instance(), third);
}

// While a scene comes to life, some are created before others.
TEST_F(SingletonTest, IsFoundByThoseCreatedBeforeIt) {
  EXPECT_EQ(Found::Instance(), nullptr);
  bool found = false;
  Probe::reactions["Early.created"] = [&](Probe&) { found = Found::Instance(); };
  Scenes::Register("WithFound", [] {
    MakeProbe("Early");
    SceneObject::Make("Late")->Add<Found>();
  });
  Scenes::Load("WithFound");
  World::Frame(0.1);
  World::Frame(0.1);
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
  EXPECT_NE(SelfMade::Instance(), nullptr);

  World::Quit();
  EXPECT_EQ(SelfMade::Instance(), nullptr);
}

TEST_F(SingletonTest, IsCopiedFromItsTemplate) {
  const std::string root = testing::TempDir() + "singletons";
  ASSERT_TRUE(Files::MakeFolder(root + "/Moldkits"));
  ASSERT_TRUE(
      Files::Write(root + "/Moldkits/SingletonTestCopied.xml",
                   "<object name='Box'><SingletonTestCopied/><object name='Lid'/></object>"));
  Resources::ClearRoots();
  {
    LogCapture log;
    EXPECT_EQ(SingletonTestCopied::Instance(), nullptr);
    EXPECT_TRUE(log.Has("Could not find Moldkits/SingletonTestCopied in resources."));
  }
  Resources::AddRoot(root);
  SingletonTestCopied* const made = SingletonTestCopied::Instance();
  ASSERT_TRUE(made);
  EXPECT_TRUE(made->object()->Find("Lid"));
  EXPECT_EQ(SingletonTestCopied::Instance(), made);
  Resources::ClearRoots();
}

TEST_F(SingletonTest, OfSeveralTheLastIsUsedAndAllAreReported) {
  SceneObject::Make("A")->Add<SelfMade>();
  auto* last = SceneObject::Make("B")->Add<SelfMade>();
  LogCapture log;
  EXPECT_EQ(SelfMade::Instance(), last);
  EXPECT_TRUE(log.Has("instances[0] = A"));
  EXPECT_TRUE(log.Has("instances[1] = B"));
}
