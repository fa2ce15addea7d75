#pragma once
// Turns the rows of the track into things in the garden, a section ahead of the snake, and clears
// away those far behind it.

#include "engine/scene/Component.h"
#include "minigames/blocksnake/SnakeTrack.h"

#include <deque>

namespace KVQ::Minigames::SnackBlock {

// On everything that stands on the track. Its kind, not that of its space, says what a touch does.
class BlockSnakeBlock : public Component {
 public:
  SnakeGridSpaceType myType = SnakeGridSpaceType::blank;
  Ref<Label> wordText;

  bool IsWord() const;
  bool Hurts() const;
  void SetupFromData(int row, int column) const;
  bool RemoveLastLetter() const;  // true: none is left
};

class BlockSnakeLevelStreamer : public Component {
 public:
  SceneObject *blockerObject = nullptr, *blockerObject2 = nullptr;
  SceneObject *correctWord = nullptr, *incorrectWord = nullptr;
  SceneObject *correctWordFtux = nullptr, *incorrectWordFtux = nullptr;
  SceneObject *foodObject = nullptr, *finishLinePart = nullptr, *ftuxMessageBlank = nullptr;
  float spriteWidth = 1.5f;

  SceneObject* getSnakeLevel() const;  // the oldest section
  float ColumnX(int column) const;

  void Spawnlevel();  // afresh, up to the second row of words
  void SpawnNextSections();

 private:
  Routine SpawnNext();
  void AddSectionHolder();
  bool SpawnRow();  // the next one; true when it has words
  SceneObject* SpawnThing(SnakeGridSpaceType type, float x, int y) const;
  SceneObject* TemplateOf(SnakeGridSpaceType type) const;

  std::deque<Ref<SceneObject>> sectionHolders;
  int lastRowSpawned = -1;
};

}  // namespace KVQ::Minigames::SnackBlock
