#pragma once
// Something of a live event that lies on a cell of the board and, once collected, flies to the
// button of its event.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Ease.h"

class GenericMovingObject : public Component {
 public:
  Ref<SceneObject> itemGroup;  // flies, with the next two in it
  Ref<SceneObject> item;
  Ref<Particles> particle;                                                // bursts on arrival
  float flyToPreDelay = 0.2f, flyToDuration = 1, flyToAfterDelay = 0.2f;  // seconds
  Ease easeX = Ease::kOutQuad, easeY = Ease::kOutQuad;

  void Init(SceneObject* eventButton) { eventButton_ = eventButton; }
  void ShiftToCell(SceneObject* newParent);  // Nothing calls this yet.
  void Collect();                            // hides the object at the end
  void Remove() { object()->Destroy(); }

  void OnDestroyed() override;

 private:
  Routine FlyToButton();

  Ref<SceneObject> eventButton_;
};
