#include "games/phrases/screen/SWQKeyButton.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/phrases/level/Phrases.h"

using This = SWQKeyButton;
static const auto described = Describe<This, Component>("SWQKeyButton")
                                  .Required("letterText", &This::letterText)
                                  .Required("buttonImage", &This::buttonImage)
                                  .Required("myButton", &This::myButton)
                                  .Required("powerupRemovedGroup", &This::powerupRemovedGroup)
                                  .Field("buttonCorrectColor", &This::buttonCorrectColor)
                                  .Field("buttonWrongColor", &This::buttonWrongColor)
                                  .Field("letterCorrectColor", &This::letterCorrectColor)
                                  .Field("letterWrongColor", &This::letterWrongColor)
                                  .Required("glowAnim", &This::glowAnim);

void This::Init(char32_t myCharacter, KeyState state) {
  myButton->clicked.Add(this, &This::OnClick);
  keyChar_ = myCharacter;
  if (Phrases::IsLetter(keyChar_)) {
    letterText->SetText(Phrases::Text(keyChar_));
    object()->SetName("Key" + Phrases::Text(keyChar_));
  }
  if (state == KeyState::Purchased) return SetPurchased(true);
  if (state == KeyState::PowerupRemoved) return SetPowerupRemoved();
  SetUnused(state);
}

void This::Enter(KeyState state) {
  myState_ = state;
  myButton->SetInteractable(state == KeyState::Active);
  GetOrAdd<FadeGroup>()->SetAlpha(state == KeyState::Inactive ? 0.22f : 1);
}

void This::SetUnused(KeyState state) {
  Enter(state);
  powerupRemovedGroup->SetAlpha(0);
  StopHighlight();
}

// It lies flat from now on, so that the colour alone need not tell.
void This::SetPurchased(bool isCorrectLetter) {
  if (!Phrases::IsLetter(keyChar_) || myState_ == KeyState::Purchased) return;
  Enter(KeyState::Purchased);
  StopHighlight();
  buttonImage->SetSprite("games/phrases/screen/key-down");
  buttonImage->SetTint(isCorrectLetter ? buttonCorrectColor : buttonWrongColor);
  letterText->SetTint(isCorrectLetter ? letterCorrectColor : letterWrongColor);
  letterText->object()->SetAnchored({0, -1});
}

void This::SetPowerupRemoved() {
  if (!Phrases::IsLetter(keyChar_)) return;
  Enter(KeyState::PowerupRemoved);
  powerupRemovedGroup->SetAlpha(1);
  buttonImage->SetAlpha(0);
  letterText->SetTint({1, 1, 1, 0.34f});
}

void This::SetHighlight() {
  glowAnim->object()->SetActive(true);
}

void This::StopHighlight() {
  glowAnim->object()->SetActive(false);
}
