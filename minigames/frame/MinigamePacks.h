#pragma once
// The downloads of the mini-games: each has a pack with its art and sounds, and the frame has one
// with the icons of games and ranks.

#include "engine/draw/Sprite.h"
#include "engine/scene/Callback.h"

#include <string_view>

namespace KVQ::Minigames {

class MinigamePacks {
 public:
  static constexpr std::string_view kFramework = "minigames_framework";

  // Tells whether the pack is here; at once when it was before. From then on templates may name
  // its sprites and sounds. A damaged one is thrown away, and comes anew with the next call.
  static void Fetch(std::string_view pack, Callback<void(bool)> then = {});

  // None while the frame's pack is not here.
  static SpriteRef Icon(std::string_view name);
};

}  // namespace KVQ::Minigames
