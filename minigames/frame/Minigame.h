#pragma once
// How a mini-game announces itself, from a static variable in its own folder:
//
//   static const Minigame whack(30, {.id = "Whack", .name = "Whack", .scene = "minigame_whack",
//                                    .sprite = "Icon_Whack", .unlockLevel = 20,
//                                    .dlcPack = "whack", .deeplinkIndex = 1});
//
// Its scene is the template "Scenes/minigame_whack", its pack is named after its folder.

#include "app/AppConfigs.h"
#include "app/scenes/GameScene.h"

#include <source_location>

namespace KVQ::Minigames {

class Minigame {
 public:
  // `order` is its place in the list.
  Minigame(int order, MiniGame row, std::source_location from = std::source_location::current());

 private:
  const MiniGame row_;
  const GameScene scene_;
};

}  // namespace KVQ::Minigames
