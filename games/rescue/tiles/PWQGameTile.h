#pragma once
// What letters and pets have in common on the pet-rescue board: a column, a slot to fall into, and
// a size. Tiles own their look and movement; the board decides what happens to them.

#include "engine/scene/Component.h"

#include <optional>

namespace Pawlexa {

class PWQGameColumn;

class PWQGameTile : public Component {
 public:
  float fallSpeed = 2000;           // units a second
  float FallAnimationDuration = 0;  // of its last move

  void Init(float startingHeight, PWQGameColumn* myColumn, bool initial, bool moveUp);
  void InitBottom(PWQGameColumn* myColumn);
  void FallToPosition(float yPos, bool initial, bool moveUp);
  void ExpandToPosition();
  void StandAt(float yPos);  // at once, also out of a fall

  char myCharacter() const { return character_; }
  virtual bool IsLetter() const { return true; }
  virtual void SetLetter(char letter) { character_ = letter; }
  virtual void SetDimension(float width, float height);
  virtual void HideTile();

  int RowIndex() const;  // from the ground; -1 once it has left
  PWQGameColumn* Column() const;

 protected:
  char character_ = 0;
  std::optional<Vec2> defaultTileSize;

 private:
  Ref<Component> column;
  bool initialised = false;
};

}  // namespace Pawlexa
