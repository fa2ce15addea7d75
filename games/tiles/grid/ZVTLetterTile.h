#pragma once
// A tile on the screen: its letter, a dot for each open answer through it, a disc while the path
// holds it. Once no answer needs it, a pale mark stays in its place.

#include "engine/data/Names.h"
#include "engine/ui/Sprites.h"
#include "games/tiles/level/Tile.h"
#include "words/input/LetterTile.h"

namespace KVQ::Tilewhirl {

class ZVTLetterTile : public LetterTile {
 public:
  static constexpr std::string_view STATUS_KEY = "status", TILE_KEY = "tile";
  enum class Status { DEFAULT = 0, HINT = 1, REMOVED = 2 };

  Ref<Image> background;
  Color hintColor;
  Ref<SceneObject> grid;  // its children are the dots
  SpriteRef restingFace, chosenFace, removedFace;
  Ref<Canvas> front;  // disc and letter, which stand above the line while they are on it
  Ref<Particles> petals;

  Tile* tile = nullptr;  // the level's
  Status status = Status::DEFAULT;

  void SetStatus(Status newStatus);
  void SetHighlight(bool state) override;
  void UpdateTile();
  void Leave(float delay);  // REMOVED, with a flourish
  std::string Serialize() const;
  void Deserialize(const std::string& savedInfo);

  void OnCreated() override;
  void OnStart() override { SetStatus(status); }

 private:
  void ShowDisc();

  std::vector<SceneObject*> counterObjects;
  Color discColor_;
};

}  // namespace KVQ::Tilewhirl
