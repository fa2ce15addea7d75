#pragma once
// Managers that must stand in a scene before anyone asks for them (a KestrelSingleton is only ever
// found). Each registers itself with its games, the scene it belongs to and its place in the order;
// whoever builds a scene calls SceneManagers::AddTo first. The name is that of its object, and a
// game that registers another one under it gets that one instead.
//
//   static const SceneManager<UserConsentManager> consent(kAllGames, "UserConsentManager",
//                                                         SceneType::Bootstrap, 30);
//   static const GameManager<WGAudioController> audio(kAllGames, "Audio", 10, InMinigames::kStays);

#include "app/Plugs.h"
#include "app/SceneType.h"
#include "engine/scene/SceneObject.h"

#include <initializer_list>
#include <string>
#include <string_view>

enum class InMinigames { kGoes, kStays };

class SceneManagers {
 public:
  using Fill = void (*)(SceneObject& object);
  struct Manager {
    std::string name;
    Fill add;
    InMinigames inMinigames = InMinigames::kGoes;
  };

  // Makes those of this scene. The lobby and the game scene also get the managers that live through
  // both.
  static void AddTo(SceneType scene);

  // One that is more than a single component, or belongs to several scenes.
  struct Entry {
    Entry(Games games, std::string_view name, std::initializer_list<SceneType> scenes, int order,
          Fill fill, std::source_location from = std::source_location::current());
  };
  static inline Lasting<Plugs<Manager>> ForGame{"manager"};  // made by WGManagerLoader
};

// Made anew with each scene of that type, and gone with it unless it lets its object survive.
template <class T>
struct SceneManager : SceneManagers::Entry {
  SceneManager(Games games, std::string_view name, SceneType scene, int order,
               std::source_location from = std::source_location::current())
      : Entry(
            games, name, {scene}, order, [](SceneObject& object) { object.Add<T>(); }, from) {}
};

// Made once and kept while the player goes between lobby and game; while a mini-game plays, only
// those that stay are there.
template <class T>
struct GameManager {
  GameManager(Games games, std::string_view name, int order,
              InMinigames inMinigames = InMinigames::kGoes,
              std::source_location from = std::source_location::current()) {
    SceneManagers::ForGame().Add(
        {games, order, std::string(name), from},
        {std::string(name), [](SceneObject& object) { object.Add<T>(); }, inMinigames});
  }
};
