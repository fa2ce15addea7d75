#pragma once
// One key, which shows what became of its letter.

#include "engine/scene/Component.h"

class SWQKeyButton : public Component {
 public:
  enum class KeyState { Inactive, Active, Purchased, PowerupRemoved };

  Ref<Label> letterText;
  Ref<Image> buttonImage;
  Ref<Button> myButton;
  Ref<FadeGroup> powerupRemovedGroup;
  Color buttonCorrectColor{1, 1, 1, 1}, buttonWrongColor{1, 1, 1, 1};
  Color letterCorrectColor{1, 1, 1, 1}, letterWrongColor{1, 1, 1, 1};
  Ref<Particles> glowAnim;  // its object shows only while the key is pointed at
  Action onClickAction;

  char32_t KeyChar() const { return keyChar_; }  // Nothing calls this yet.
  KeyState myState() const { return myState_; }  // Nothing calls this yet.

  void Init(char32_t myCharacter, KeyState state);
  void SetActive() { SetUnused(KeyState::Active); }
  void SetInactive() { SetUnused(KeyState::Inactive); }
  void SetPurchased(bool isCorrectLetter);  // these two: only for letters
  void SetPowerupRemoved();
  void SetHighlight();
  void StopHighlight();
  void OnClick() { onClickAction(); }

 private:
  void SetUnused(KeyState state);
  void Enter(KeyState state);

  char32_t keyChar_ = 0;
  KeyState myState_ = KeyState::Active;
};
