#pragma once
// One card on the table. The button keeps its place while the picture flies to it and turns over.

#include "engine/scene/Component.h"

class CardFace;

class PickerGameButton : public Component {
 public:
  Ref<CardFace> face;
  Ref<SceneObject> chosenOutline;
  Action onClickAction;
  int value = 0;  // what it shows when it is turned

  Button* myButton() const;
  void OnClick() { onClickAction(); }

  void SetImageLocation(const SceneObject* pos);  // unseen and face down
  void TweenImageHome(float duration);
  void RevealMe(bool selected) { StartRoutine(doReveal(selected)); }

  void OnCreated() override;

 private:
  Routine doReveal(bool selected);
};
