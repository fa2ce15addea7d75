#pragma once
// Managers that must stand in a scene before anyone asks for them (a KestrelSingleton is only ever
// found). Each registers itself with the scene it belongs to and its place in the order; whoever
// builds a scene calls SceneManagers::AddTo first.
//
//   static const SceneManager<UserConsentManager> consent("UserConsentManager",
//                                                         SceneType::Bootstrap, 30);
//   static const GameManager<WGAudioController> audio("Audio", 10, InMinigames::kStays);

#include "app/SceneType.h"
#include "engine/scene/SceneObject.h"

#include <string>
#include <string_view>
#include <vector>

enum class InMinigames { kGoes, kStays };

class SceneManagers {
 public:
  struct Manager {
    std::string name;  // of its object
    int order;
    void (*add)(SceneObject& object);
    InMinigames inMinigames = InMinigames::kGoes;
  };

  // Makes those of this scene. The lobby and the game scene also get the managers that live through
  // both.
  static void AddTo(SceneType scene);

  static void Register(SceneType scene, const Manager& manager);
  static void RegisterForGame(const Manager& manager);
  static const std::vector<Manager>& ForGame();  // made by WGManagerLoader
};

// Made anew with each scene of that type, and gone with it unless it lets its object survive.
template <class T>
struct SceneManager {
  SceneManager(std::string_view name, SceneType scene, int order) {
    SceneManagers::Register(
        scene, {std::string(name), order, [](SceneObject& object) { object.Add<T>(); }});
  }
};

// Made once and kept while the player goes between lobby and game; while a mini-game plays, only
// those that stay are there.
template <class T>
struct GameManager {
  GameManager(std::string_view name, int order, InMinigames inMinigames = InMinigames::kGoes) {
    SceneManagers::RegisterForGame(
        {std::string(name), order, [](SceneObject& object) { object.Add<T>(); }, inMinigames});
  }
};
