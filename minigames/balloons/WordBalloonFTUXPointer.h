#pragma once
// The hand that shows a swipe, again and again.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

namespace KVQ::Minigames::WordBalloon {

class WordBalloonFTUXPointer : public Component {
 public:
  Ref<Image> pointerGraphic;
  Tween pointerMoveSeq;

  void MoveAlong(const SceneObject* startObj, const SceneObject* endObj, float moveAlongDuration,
                 Loop moveAlongLoopType, Ease moveAlongEaseType);
  void Stop() { pointerMoveSeq.Kill(); }
};

}  // namespace KVQ::Minigames::WordBalloon
