/*
 * Covers the helpers that act around a scene load: objects switched off under an overlay, a root
 * that outlives its scene, and the ordered steps that ready the lobby. Loads and component
 * callbacks take effect over frames, so the tests call Frames before they look. The steps append
 * words to one shared string, which shows both their order and how often they ran.
 */
#include "app/NotificationCenter.h"
#include "app/scenes/PersistentPropnode.h"
#include "app/scenes/SceneDictator.h"
#include "app/scenes/ToggleOnAsyncSceneLoad.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "engine/scene/Scenes.h"
#include "tests/support/GameTest.h"

namespace {
std::string steps;
const Step starts(kAllGames, WGLaunchSceneManager::LobbyStarts(), 1, [] { steps += "starts "; });
// Declared before its neighbour but numbered 20 against 10, so "levels " must come before "library
// ": the number decides, not the order of declaration.
const Step later(kAllGames, WGLaunchSceneManager::LobbyReady(), 20, [] { steps += "library "; });
const Step sooner(kAllGames, WGLaunchSceneManager::LobbyReady(), 10, [] { steps += "levels "; });
}  // namespace

class SceneHelpersTest : public GameTest {
 protected:
  static void Frames() {
    for (int i = 0; i < 4; ++i) World::Frame(0.1);
  }
};

TEST_F(SceneHelpersTest, WhatShinesThroughIsHiddenMeanwhile) {
  Scenes::Register("Leagues", [] {});
  SceneObject* const shown = SceneObject::Make("Shown");
  SceneObject* const hidden = SceneObject::Make("Hidden");
  // Already inactive before the overlay comes, so it must still be inactive afterwards: only what
  // the toggle itself switched off is switched on again.
  hidden->SetActive(false);
  SceneObject::Make("Toggle")->Add<ToggleOnAsyncSceneLoad>()->GoToToggle = {shown, hidden};
  Frames();

  Scenes::Load("Leagues", LoadKind::kOverlay);
  Frames();
  EXPECT_FALSE(shown->active());
  EXPECT_EQ(Scenes::active()->name(), "Leagues");  // one of those that lead
  Scenes::Unload("Leagues");
  Frames();
  EXPECT_TRUE(shown->active());
  EXPECT_FALSE(hidden->active());
}

TEST_F(SceneHelpersTest, ASecondCopyOfAPersistentObjectGoes) {
  Scenes::Register("WithMusic", [] {
    SceneObject* const root = SceneObject::Make("Root");
    SceneObject::Make("Music", root)->Add<PersistentPropnode>()->makeRootPersistent = true;
  });
  const auto copies = [] {
    Scenes::Load("WithMusic");
    Frames();
    return Scenes::FindAll<PersistentPropnode>();
  };
  const auto first = copies();
  ASSERT_EQ(first.size(), 1u);
  EXPECT_EQ(first[0]->object()->Path(), "Root (Persistent)/Music");
  // The second load builds another Root with its own Music. The new copy goes and the old one
  // stays, so the list holds the same single component.
  EXPECT_EQ(copies(), first);

  // With the surviving root gone, the next copy has no forerunner and is kept.
  first[0]->object()->parent()->Destroy();
  Frames();
  EXPECT_EQ(copies().size(), 1u);
}

TEST_F(SceneHelpersTest, TheLobbyIsReadiedOnce) {
  // The string outlives a single test, so words from an earlier lobby must go first.
  steps.clear();
  auto* lobby = SceneObject::Make("Lobby")->Add<WGLaunchSceneManager>();
  Frames();
  EXPECT_EQ(steps, "starts ");
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnDeferredReady");
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnDeferredReady");
  // A direct call counts like a notification: after the first of the three, the others add no
  // words.
  lobby->OnDeferredReady();
  EXPECT_EQ(steps, "starts levels library ");
}
