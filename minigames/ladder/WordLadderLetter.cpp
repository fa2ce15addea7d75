/*
 * Turns taps on tiles and keys into calls to the screen, and flies a copy of the chosen key to its
 * tile. Tiles and keys share one click handler and differ in OnTapped.
 */
#include "minigames/ladder/WordLadderLetter.h"

#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/ladder/WordLadderController.h"
#include "minigames/ladder/WordLadderUIController.h"

#include <cmath>

namespace KVQ::Minigames::Ladder {

Routine Approach(Ref<SceneObject> moved, Vec2 stop, float share) {
  for (Vec2 left = moved->worldPosition() - stop; std::hypot(left.x, left.y) > 0.01f;) {
    co_await NextFrame();
    // Raising to the power of the frame time keeps the speed equal at any frame rate. With a share
    // of 0.4, a frame of 1/30 second leaves 0.6 * 0.6 = 0.36 of the way.
    left = left * std::pow(1 - share, 60 * Time::delta());
    moved->SetWorldPosition(stop + left);
  }
}

// ---- tiles and keys ----

DESCRIBE(WordLadderLetter, Component) {
  REQUIRED(myLetter);
  FIELDS(image);
}
DESCRIBE(WordLadderKeyboardLetter, WordLadderLetter) {}

void WordLadderLetter::OnCreated() {
  Get<Button>()->clicked.Add(this, [this] {
    if (WordLadderController::Instance()->takesTaps()) OnTapped();
  });
}

void WordLadderLetter::Setup(std::string_view shown, int place) {
  letter = shown;
  index = place;
  myLetter->SetText(letter);
}

void WordLadderLetter::SetSpriteAndText(const SpriteRef& s, float textSize) {
  // Without an image the text size stays as it is, too.
  if (!image) return;
  image->SetSprite(s);
  myLetter->SetSize(textSize);
}

void WordLadderLetter::OnTapped() {
  WordLadderUIController::Instance()->LetterChosen(index);
}

void WordLadderKeyboardLetter::OnTapped() {
  WordLadderUIController::Instance()->SubmitLetter(this);
}

// ---- the flying key ----

DESCRIBE(FlyKeyBoardLetter, Component) {
  REQUIRED(keyboardLettet);
}

void FlyKeyBoardLetter::setUp(std::string_view letter, Vec2 start, Vec2 stop, Action callback) {
  // Drops a flight still under way together with its callback, so that two cannot move the same
  // object.
  StopAllRoutines();
  object()->SetWorldPosition(start);
  object()->SetActive(true);
  keyboardLettet->Setup(letter, -1);
  StartRoutine(FlyTo(stop, std::move(callback)));
}

Routine FlyKeyBoardLetter::FlyTo(Vec2 stop, Action callback) {
  co_await Approach(object(), stop, 0.4f);
  // The tile gets its new letter before the flying key disappears, so the old letter does not show
  // in between.
  callback();
  Hide();
}

}  // namespace KVQ::Minigames::Ladder
