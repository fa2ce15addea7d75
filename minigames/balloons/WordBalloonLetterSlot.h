#pragma once
// A place in a column of the grid, and the balloon that floats after it.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/touch/Pointer.h"

namespace KVQ::Minigames::WordBalloon {

class WordBalloonLetterSlot;

enum class SlotDirection { NONE, LEFT, RIGHT, ABOVE, BELOW };
enum class LetterTileState { IDLE, SELECTED };

struct LetterSlotLink {
  WordBalloonLetterSlot *left = nullptr, *right = nullptr, *above = nullptr, *below = nullptr;

  WordBalloonLetterSlot* GetLinkedSlot(SlotDirection direction) const;
};

class WordBalloonLetterTile : public Component, public PressHandler, public HoverHandler {
 public:
  static constexpr float kRiseSeconds = 0.55f;

  Ref<Label> label;
  Ref<Image> sprite;  // the coloured skin: the fainter, the more of a white balloon shows
  std::string value;
  bool interactable = true;
  Ref<WordBalloonLetterSlot> parentSlot;
  LetterTileState currentState = LetterTileState::IDLE;
  bool isHighlighted = false;
  Tween moveTween;
  Ref<SceneObject> body, halo;
  std::vector<Color> colors;

  const std::string& Value() const { return value; }
  void Initialize(WordBalloonLetterSlot* slotToAttachTo, const std::string& letter);
  void ChangeState(LetterTileState incomingState);
  void Highlight();
  void UpdatePosition(bool isAnimated, bool delayed);

  void OnPointerDown(const Pointer&) override;
  void OnPointerUp(const Pointer& pointer) override;
  void OnPointerEnter(const Pointer&) override;

 private:
  Routine UpdateAfterLayout(bool isAnimated);
};

class WordBalloonLetterSlot : public Component {
 public:
  int Uid = 0, columnId = 0;  // as the level names it, for good
  int rowId = 0;              // now
  LetterSlotLink SlotLink;
  Ref<WordBalloonLetterTile> letterTile;

  bool HasLetterTile() const { return bool(letterTile); }
  int ColumnId() const { return columnId; }  // Nothing calls this yet.
  int RowId() const { return rowId; }        // Nothing calls this yet.
  WordBalloonLetterTile* LetterTile() const { return letterTile; }

  void Initialize(int uId, int colId, int row);
  void SetTile(WordBalloonLetterTile* tileToBindTo) { letterTile = tileToBindTo; }
  void SetLinksToNeighborSlots(WordBalloonLetterSlot* left, WordBalloonLetterSlot* right,
                               WordBalloonLetterSlot* above, WordBalloonLetterSlot* below) {
    SlotLink = {left, right, above, below};
  }
};

}  // namespace KVQ::Minigames::WordBalloon
