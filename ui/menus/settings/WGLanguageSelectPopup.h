#pragma once
// Lets the player choose the language of the game. From then on the game no longer follows the
// device, and the screen is built anew.

#include "engine/ui/Sprites.h"
#include "ui/windows/Popup.h"

#include <string>
#include <string_view>
#include <vector>

class LanguageSelectToggle;

class WGLanguageSelectPopup : public Popup {
 public:
  Ref<SceneObject> togglesParent;          // also the group in which one language is on
  std::vector<std::string> flagLanguages;  // whose flags these are, in the same order
  std::vector<SpriteRef> flags;
  Ref<SceneObject> bottom_confirm_group;  // hidden when there is no choice
  Ref<Button> button_confirm, button_close;
  Ref<SceneObject> main_vertical_group;

  static std::string FormatNameToKey(std::string_view name);
  SpriteRef GetFlagSpriteByIndex(size_t index) const;  // none: it cannot be chosen

  void OnValueChanged(bool isOn);
  void OnLocalize();
  void OnClick_Confirm();
  void OnClick_Close() { Close(); }

  void OnCreated() override;

 private:
  void GenerateToggleableButton(size_t index);

  LanguageSelectToggle* toggleTemplate_ = nullptr;
  std::vector<std::string> languageNames;                     // codes, such as "de"
  std::vector<Ref<LanguageSelectToggle>> languageSelections;  // named after their language
  bool hasInitialized = false;
  std::string useLanguage;
};
