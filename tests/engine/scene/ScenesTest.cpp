/*
 * Checks how scenes are loaded, replaced, overlaid and unloaded. The fixture registers two scenes,
 * each building two probes, and adds listeners that write scene events into the same list as the
 * probes' callbacks, so that one string shows the order of both. Scenes::Load only asks for a
 * scene; World::Frame does the work, and LoadNow runs frames until the load is done. World::Reset
 * in the inherited set-up comes before the scenes and listeners are added.
 */
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/scene/Probe.h"

#include <stdexcept>

class ScenesTest : public FreshWorld {
 protected:
  void SetUp() override {
    FreshWorld::SetUp();
    for (const char* name : {"Menu", "Game"}) {
      Scenes::Register(name, [name] {
        MakeProbe(name);
        MakeProbe(std::string(name) + "2");
      });
    }
    Scenes::activeChanged.Add([](Scene* old, Scene* now) {
      // The first load has no old scene, hence "active:->Menu".
      Note("active:" + (old ? old->name() : "-") + ">" + (now ? now->name() : "-"));
    });
    Scenes::loaded.Add([](Scene* scene, LoadKind kind) {
      Note((kind == LoadKind::kReplace ? "loaded:" : "overlaid:") + scene->name());
    });
    Scenes::unloaded.Add([](Scene* scene) { Note("unloaded:" + scene->name()); });
  }
  static void Note(const std::string& what) {
    Probe::calls += (Probe::calls.empty() ? "" : " ") + what;
  }
  static std::string Names() {
    std::string names;
    for (const Scene* scene : Scenes::all()) names += (names.empty() ? "" : " ") + scene->name();
    return names;
  }
  static std::shared_ptr<SceneLoad> LoadNow(std::string_view name,
                                            LoadKind kind = LoadKind::kReplace) {
    auto load = Scenes::Load(name, kind);
    // Stops after five frames, so a load that does not get done cannot hang the test.
    for (int i = 0; i < 5 && !load->done(); ++i) World::Frame(0.1);
    return load;
  }
};

TEST_F(ScenesTest, ReplacesInOrder) {
  LoadNow("Menu");
  EXPECT_EQ(Probe::Take(),
            "Menu.created Menu2.created Menu.enabled Menu2.enabled active:->Menu loaded:Menu "
            "Menu.start Menu2.start");
  SceneObject* survivor = MakeProbe("Window", Scenes::active()->Find("Menu"));
  // Takes the window out of Menu, below whose object it was made. It outlives two replacements and
  // is then listed under "surviving".
  survivor->Survive();
  World::Frame(0.1);
  Probe::Take();

  // The second "Game" replaces a scene of the same name: the old one is fully unloaded before the
  // new one is created.
  for (const char* again : {"Game", "Game"}) LoadNow(again);
  EXPECT_EQ(Probe::Take(),
            "Menu.disabled Menu2.disabled Menu.destroyed Menu2.destroyed unloaded:Menu "
            "Game.created Game2.created Game.enabled Game2.enabled active:Menu>Game loaded:Game "
            "Game.start Game2.start "
            "Game.disabled Game2.disabled Game.destroyed Game2.destroyed unloaded:Game "
            "Game.created Game2.created Game.enabled Game2.enabled active:Game>Game loaded:Game "
            "Game.start Game2.start");
  EXPECT_EQ(Names(), "Game surviving");
  EXPECT_EQ(Scenes::FindObject("Window"), survivor);
}

namespace {
struct Heavy : Component {
  static inline int alive = 0, atTheStart = 0;
  Heavy() { ++alive; }
  ~Heavy() override { --alive; }
  void OnCreated() override { atTheStart = alive; }
};
}  // namespace

TEST_F(ScenesTest, TheOldSceneLeavesNoMemoryBeforeTheNewOneComesToLife) {
  Scenes::Register("Heavy", [] { SceneObject::Make("Picture")->Add<Heavy>(); });
  for (int i = 0; i < 2; ++i) {
    LoadNow("Heavy");
    // Counted while the new picture is being created. If the old one were still in memory, the
    // second round would give 2.
    EXPECT_EQ(Heavy::atTheStart, 1);
  }
}

TEST_F(ScenesTest, ALoadRestsBetweenTheScenesFirstCallbacksAndItsStart) {
  World::rest.Add([] { Note("rest"); });
  World::input.Add([] { Note("input"); });
  // Expected are one rest before "loaded" and one before the starts, with no input between the
  // scene's first callback and its start.
  LoadNow("Menu");
  EXPECT_EQ(Probe::Take(),
            "input input Menu.created Menu2.created Menu.enabled Menu2.enabled active:->Menu "
            "rest loaded:Menu rest Menu.start Menu2.start");
}

TEST_F(ScenesTest, OverlaysUntilUnloadedByName) {
  LoadNow("Game");
  LoadNow("Menu", LoadKind::kOverlay);
  EXPECT_EQ(Names(), "Game Menu");
  EXPECT_EQ(Scenes::active()->name(), "Game");
  EXPECT_EQ(Scenes::FindAll<Probe>().size(), 4u);
  Probe::Take();

  const auto unload = Scenes::Unload("Menu");
  // Unloading is only asked for here and happens in the next frame.
  EXPECT_FALSE(unload->done());
  World::Frame(0.1);
  EXPECT_TRUE(unload->done());
  EXPECT_EQ(Probe::Take(),
            "Menu.disabled Menu2.disabled Menu.destroyed Menu2.destroyed unloaded:Menu");
  EXPECT_EQ(Names(), "Game");

  LoadNow("Menu", LoadKind::kOverlay);
  Probe::Take();
  Scenes::Unload("Game");
  World::Frame(0.1);
  EXPECT_EQ(Scenes::active(), Scenes::Find("Menu")) << "the one that is left leads";
  EXPECT_TRUE(Contains(Probe::Take(), "active:Game>Menu unloaded:Game"));
}

TEST_F(ScenesTest, CanBeHeldBackJustBeforeActivation) {
  LoadNow("Menu");
  const auto load = Scenes::Load("Game");
  // Must come before the frames, so that the load stops at 0.9, with the old scene still in place,
  // until it is allowed to go on.
  load->AllowActivation(false);
  EXPECT_EQ(load->progress(), 0);
  for (int i = 0; i < 3; ++i) World::Frame(0.1);
  EXPECT_NEAR(load->progress(), 0.9, 0.001);
  EXPECT_EQ(Names(), "Menu");
  EXPECT_FALSE(load->done());
  LoadNow("Menu", LoadKind::kOverlay);  // does not have to wait for the first
  // The first Menu and the one laid over it; Game then replaces both.
  EXPECT_EQ(Names(), "Menu Menu");
  load->AllowActivation(true);
  World::Frame(0.1);
  World::Frame(0.1);
  EXPECT_TRUE(load->done() && load->progress() == 1);
  EXPECT_EQ(Names(), "Game");
}

// Three loads are asked for while Menu is still there: one held back, one laid over what is to
// come, and one from a callback during its destruction. When Game takes over, the two that are
// kept here must report failure, and nothing may be left waiting.
TEST_F(ScenesTest, WhatTheReplacedSceneHadAskedForDoesNotCome) {
  LoadNow("Menu");
  const auto held = Scenes::Load("Menu");
  held->AllowActivation(false);
  World::Frame(0.1);
  EXPECT_TRUE(Scenes::IsComing(LoadKind::kReplace));
  EXPECT_FALSE(Scenes::IsComing(LoadKind::kOverlay));
  Probe::reactions["Menu.destroyed"] = [](Probe&) { Scenes::Load("Menu", LoadKind::kOverlay); };
  Scenes::Load("Game");
  const auto above = Scenes::Load("Menu", LoadKind::kOverlay);
  for (int i = 0; i < 5; ++i) World::Frame(0.1);
  EXPECT_EQ(Names(), "Game");
  EXPECT_TRUE(held->failed() && above->failed());
  EXPECT_FALSE(Scenes::IsComing(LoadKind::kReplace) || Scenes::IsComing(LoadKind::kOverlay));
}

TEST_F(ScenesTest, NothingComesUpInAGameThatEnds) {
  LoadNow("Menu");
  Scenes::Load("Game");
  World::Frame(0.1);
  Scenes::StopLoading();
  for (int i = 0; i < 3; ++i) World::Frame(0.1);
  EXPECT_EQ(Names(), "Menu");
}

TEST_F(ScenesTest, AFailedLoadLeavesTheGameUsable) {
  // Throws with one object already made. "Half" must not get a single callback, nor be among the
  // probes found at the end.
  Scenes::Register("Broken", [] {
    MakeProbe("Half");
    throw std::runtime_error("broken");
  });
  const LogCapture log;
  LoadNow("Menu");
  EXPECT_FALSE(Scenes::Exists("Nowhere"));
  EXPECT_TRUE(LoadNow("Nowhere")->failed());
  EXPECT_TRUE(LoadNow("Broken", LoadKind::kOverlay)->failed());
  EXPECT_EQ(Names(), "Menu");

  Probe::Take();
  // This time the broken scene was to replace Menu. Whatever that leaves behind, the next load
  // must work as usual.
  EXPECT_TRUE(LoadNow("Broken")->failed());
  EXPECT_FALSE(Contains(Probe::Take(), "Half"));
  EXPECT_FALSE(LoadNow("Menu")->failed());
  EXPECT_EQ(Names(), "Menu");
  EXPECT_EQ(Scenes::FindAll<Probe>().size(), 2u);
}

TEST_F(ScenesTest, WhatTheLastCallbacksMakeIsGoneToo) {
  LoadNow("Menu");
  // Makes an object when the old scene is almost gone. It must go with that scene and not slip
  // into the new one, while "Effect", made during the creation of Game, belongs to Game.
  Probe::reactions["Menu.destroyed"] = [](Probe&) { MakeProbe("Stray"); };
  Probe::reactions["Game.created"] = [](Probe&) { MakeProbe("Effect"); };
  Probe::Take();
  LoadNow("Game");
  EXPECT_FALSE(Contains(Probe::Take(), "Stray"));
  EXPECT_EQ(Scenes::active()->roots().size(), 3u) << "two of the scene and the effect";
}

TEST_F(ScenesTest, SearchesActiveObjectsUnlessAsked) {
  SceneObject* root = SceneObject::Make("Root");
  SceneObject* hidden = MakeProbe("Hidden", root, false);
  hidden->SetTag("card");
  EXPECT_EQ(Scenes::FindFirst<Probe>(), nullptr);
  EXPECT_EQ(Scenes::FindFirst<Probe>(true), hidden->Get<Probe>());
  EXPECT_EQ(Scenes::FindObject("Hidden"), nullptr);
  EXPECT_EQ(Scenes::FindTagged("card"), nullptr);

  SceneObject* card = SceneObject::Make("Card", root);
  FrameProbe* derived = card->Add<FrameProbe>();
  card->SetTag("card");
  // A second card with the same name and tag inside the first: searches by name and tag give the
  // outer one, and the full path gives the inner.
  SceneObject::Make("Card", card)->SetTag("card");
  EXPECT_EQ(Scenes::FindFirst<Probe>(), derived) << "subclasses count";
  EXPECT_EQ(Scenes::FindObject("Card"), card);
  EXPECT_EQ(Scenes::FindObject("Root/Card/Card"), card->child(0));
  EXPECT_EQ(Scenes::FindTagged("card"), card);
}
