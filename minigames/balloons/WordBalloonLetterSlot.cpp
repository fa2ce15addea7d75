/*
 * Moves and colours the balloons and passes touches on them to the grid. A slot is only a marker;
 * its tile travels to it whenever OnGridChanged fires, after waiting for the end of the frame.
 * ChangeState derives the look from the state and the highlight flag together. A touch registers a
 * slot only while the grid is in input mode and the manager takes input.
 */
#include "minigames/balloons/WordBalloonLetterSlot.h"

#include "engine/data/Random.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/balloons/WordBalloonGrid.h"
#include "minigames/balloons/WordBalloonManager.h"

namespace KVQ::Minigames::WordBalloon {

DESCRIBE(WordBalloonLetterSlot, Component) {}

WordBalloonLetterSlot* LetterSlotLink::GetLinkedSlot(SlotDirection direction) const {
  // The order must match SlotDirection, whose value is the index; NONE gives null.
  WordBalloonLetterSlot* const byDirection[] = {nullptr, left, right, above, below};
  return byDirection[int(direction)];
}

void WordBalloonLetterSlot::Initialize(int uId, int colId, int row) {
  Uid = uId;
  columnId = colId;
  rowId = row;
}

// ---- the balloon ----

DESCRIBE(WordBalloonLetterTile, Component) {
  REQUIRED(label, sprite, body, halo);
  FIELDS(colors);
}

void WordBalloonLetterTile::Initialize(WordBalloonLetterSlot* slotToAttachTo,
                                       const std::string& letter) {
  parentSlot = slotToAttachTo;
  value = letter;
  label->SetText(letter);
  if (!colors.empty()) sprite->SetColor(Random().Pick(colors));
  ChangeState(LetterTileState::IDLE);
  WordBalloonGrid::Instance()->OnGridChanged.Add(this, [this] { UpdatePosition(true, true); });
  UpdatePosition(false, true);

  // Balloons appear from the top left onwards: row 2, column 3 waits 0.02 * 6 = 0.12 seconds. The
  // slot must have its row and column by now.
  Tween::Scale(object(), 1, 0.3f)
      .From(Vec2{})
      .SetEase(Ease::kOutBack)
      .SetDelay(0.02f * float(1 + parentSlot->rowId + parentSlot->columnId));
  Tween::Rotate(body, 3, Random().FloatFromTo(1.2f, 2.2f))
      .From(-3.f)
      .SetEase(Ease::kInOutSine)
      .SetLoops(-1, Loop::kBackAndForth);
}

void WordBalloonLetterTile::ChangeState(LetterTileState incomingState) {
  currentState = incomingState;
  const bool selected = currentState == LetterTileState::SELECTED;
  // Selection wins over the highlight, but does not clear it: a highlighted balloon that is let go
  // returns to 0.15, not to 1.
  sprite->SetAlpha(selected ? 0.35f : isHighlighted ? 0.15f : 1);
  label->SetColor(selected || isHighlighted ? Color::Hex(0x17335c) : Color());
  body->SetScale(selected ? 1.12f : 1);
  halo->SetActive(isHighlighted);
}

void WordBalloonLetterTile::Highlight() {
  isHighlighted = true;
  ChangeState(currentState);
}

void WordBalloonLetterTile::UpdatePosition(bool isAnimated, bool delayed) {
  if (delayed) return void(StartRoutine(UpdateAfterLayout(isAnimated)));
  // A move still under way would pull against the new one.
  moveTween.Kill();
  // Through world coordinates, because slot and tile hang below different parents.
  const Vec2 place = object()->parent()->FromWorld(parentSlot->object()->worldPosition());
  if (!isAnimated) return object()->SetPosition(place);
  moveTween = Tween::Move(object(), place, kRiseSeconds).SetEase(Ease::kOutBounce);
}

Routine WordBalloonLetterTile::UpdateAfterLayout(bool isAnimated) {
  co_await EndOfFrame();
  UpdatePosition(isAnimated, false);
}

void WordBalloonLetterTile::OnPointerDown(const Pointer& pointer) {
  if (!interactable) return;
  // Must come first: it turns on the input mode that OnPointerEnter checks, or the first balloon
  // of a swipe would be missed.
  WordBalloonGrid::Instance()->OnPointerDown(pointer);
  OnPointerEnter(pointer);
}

void WordBalloonLetterTile::OnPointerEnter(const Pointer&) {
  WordBalloonGrid& grid = *WordBalloonGrid::Instance();
  if (interactable && grid.IsInputModeOn() && WordBalloonManager::Instance()->TakesInput())
    grid.RegisterSlotForInput(parentSlot);
}

void WordBalloonLetterTile::OnPointerUp(const Pointer& pointer) {
  if (interactable) WordBalloonGrid::Instance()->OnPointerUp(pointer);
}

}  // namespace KVQ::Minigames::WordBalloon
