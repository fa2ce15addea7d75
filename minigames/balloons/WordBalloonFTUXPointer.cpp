/*
 * Builds an endless tween that fades the pointer in at one object, moves it to another, fades it
 * out and rests; with a move of 1 second a round takes 1.8.
 */
#include "minigames/balloons/WordBalloonFTUXPointer.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

namespace KVQ::Minigames::WordBalloon {

DESCRIBE(WordBalloonFTUXPointer, Component) {
  REQUIRED(pointerGraphic);
}

void WordBalloonFTUXPointer::MoveAlong(const SceneObject* startObj, const SceneObject* endObj,
                                       float moveAlongDuration, Loop moveAlongLoopType,
                                       Ease moveAlongEaseType) {
  // The old sequence must end first, or two would pull at the same pointer.
  Stop();
  object()->SetWorldPosition(startObj->worldPosition());
  pointerGraphic->SetAlpha(0);
  pointerMoveSeq =
      Sequence(this)
          .Append(Tween::Alpha(pointerGraphic->object(), 1, 0.15f))
          .Append(Tween::MoveWorld(object(), endObj->worldPosition(), moveAlongDuration)
                      .SetEase(moveAlongEaseType))
          .Append(Tween::Alpha(pointerGraphic->object(), 0, 0.15f))
          .Wait(0.5f)
          .SetLoops(-1, moveAlongLoopType);
}

}  // namespace KVQ::Minigames::WordBalloon
