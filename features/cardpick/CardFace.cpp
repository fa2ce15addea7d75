/*
 * Draws a card's front, with a picture and number for its value, or its back, and can tint both
 * picture and number grey.
 */
#include "features/cardpick/CardFace.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

DESCRIBE(CardFace, Component) {
  REQUIRED(myImage, number);
  FIELDS(defaultSprite, cardSpecificSprites);
}

void CardFace::Show(int value) {
  const int faces = std::ssize(cardSpecificSprites);
  // Sprites count from 1. With 5 of them, 8 shows the fifth and 0 the first, while the label keeps
  // the true value. With none the picture stays as it was.
  if (faces > 0) myImage->SetSprite(cardSpecificSprites[std::clamp(value, 1, faces) - 1]);
  number->SetText(Concat("×", value));
}

void CardFace::ShowBack() {
  myImage->SetSprite(defaultSprite);
  number->SetText("");
}

void CardFace::SetGrey(bool grey) {
  constexpr Color kWhite{1, 1, 1, 1};
  myImage->SetTint(grey ? Color{0.5f, 0.5f, 0.5f, 1} : kWhite);
  number->SetTint(grey ? Color{0.75f, 0.75f, 0.75f, 1} : kWhite);
}
