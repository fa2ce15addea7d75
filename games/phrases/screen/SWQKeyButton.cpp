/*
 * Holds the state of one key and draws it: open for taps, pale, bought or taken away. Init hooks
 * up the button and puts the key into its first state, and later calls move it on through Enter,
 * which also settles whether it takes taps. A tap runs onClickAction, which the owner must set
 * after creating the key. Characters that are not letters keep the label of their mold and can be
 * neither bought nor removed.
 */
#include "games/phrases/screen/SWQKeyButton.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/phrases/level/Phrases.h"

DESCRIBE(SWQKeyButton, Component) {
  REQUIRED(letterText, buttonImage, myButton, powerupRemovedGroup, glowAnim);
  FIELDS(buttonCorrectColor, buttonWrongColor, letterCorrectColor, letterWrongColor);
}

void SWQKeyButton::Init(char32_t myCharacter, KeyState state) {
  myButton->clicked.Add(this, &SWQKeyButton::OnClick);
  keyChar_ = myCharacter;
  if (Phrases::IsLetter(keyChar_)) {
    letterText->SetText(Phrases::Text(keyChar_));
    object()->SetName("Key" + Phrases::Text(keyChar_));
  }
  if (state == KeyState::Purchased) return SetPurchased(true);
  if (state == KeyState::PowerupRemoved) return SetPowerupRemoved();
  SetUnused(state);
}

void SWQKeyButton::Enter(KeyState state) {
  // Active is the one state that takes taps, and Inactive the one that fades the whole key, to
  // 0.22.
  myState_ = state;
  myButton->SetInteractable(state == KeyState::Active);
  GetOrAdd<FadeGroup>()->SetAlpha(state == KeyState::Inactive ? 0.22f : 1);
}

void SWQKeyButton::SetUnused(KeyState state) {
  Enter(state);
  powerupRemovedGroup->SetAlpha(0);
  StopHighlight();
}

// It lies flat from now on, so that the colour alone need not tell.
void SWQKeyButton::SetPurchased(bool isCorrectLetter) {
  // The keyboard passes every bought letter again on each update, so a key that is already down
  // stops here.
  if (!Phrases::IsLetter(keyChar_) || myState_ == KeyState::Purchased) return;
  Enter(KeyState::Purchased);
  StopHighlight();
  buttonImage->SetSprite("games/phrases/screen/key-down");
  buttonImage->SetTint(isCorrectLetter ? buttonCorrectColor : buttonWrongColor);
  letterText->SetTint(isCorrectLetter ? letterCorrectColor : letterWrongColor);
  letterText->object()->SetAnchored({0, -1});
}

void SWQKeyButton::SetPowerupRemoved() {
  if (!Phrases::IsLetter(keyChar_)) return;
  Enter(KeyState::PowerupRemoved);
  powerupRemovedGroup->SetAlpha(1);
  buttonImage->SetAlpha(0);
  letterText->SetTint({1, 1, 1, 0.34f});
}

void SWQKeyButton::SetHighlight() {
  glowAnim->object()->SetActive(true);
}

void SWQKeyButton::StopHighlight() {
  glowAnim->object()->SetActive(false);
}
