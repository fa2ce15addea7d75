/*
 * Readies Groveline for the forest tests, with short access to its singletons and one way to bring
 * a player to a scene.
 */
#pragma once

#include "app/player/Prefs.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQPlayer.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"

class ForestTest : public GameTest {
 protected:
  ForestTest() : GameTest(GameId::Groveline) {}

  static Groveline::GVQPlayer& Me() { return *Groveline::GVQPlayer::Instance(); }
  static Groveline::GVQGameEcon& Econ() { return *Groveline::GVQGameEcon::Instance(); }
  static Groveline::GVQForestManager& Forest() { return *Groveline::GVQForestManager::Instance(); }

  // A player who needs no more lessons.
  void Arrive(SceneType scene, int level, std::string_view forest = "{}") {
    Me().SetLevel(level);
    // All bits set means all lessons done. This is saved before Start so that the starting game
    // finds it.
    Me().tutorialCompleted = ~0;
    Me().SaveState();
    Start();
    Do(Concat("forest ", forest));
    Enter(scene);
    Wait(2);
  }
};
