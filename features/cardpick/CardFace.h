#pragma once
// The picture of a multiplier card, from the front or the back. Higher cards have finer faces.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

#include <vector>

class CardFace : public Component {
 public:
  Ref<Image> myImage;
  Ref<Label> number;
  SpriteRef defaultSprite;                     // the back
  std::vector<SpriteRef> cardSpecificSprites;  // from the value 1 on; the last serves all above

  void Show(int value);
  void ShowBack();
  void SetGrey(bool grey);
};
