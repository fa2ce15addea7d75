#pragma once
// Chooses the language of the device at the start of the game, until the player has chosen one in
// the language popup. Stands on the object of Localization.

#include "engine/scene/Component.h"

#include <string>
#include <string_view>

class Localization;

class SetLangugeFromOS : public Component {
 public:
  bool disableLanguageSelection = true;  // off: also whenever the game comes back to the front

  bool SetupLanguage();  // whether it switched
  void SetLanguage(std::string_view code);
  static void NoteChoice();  // of the player, whatever the device speaks
  // The offered language that fits a locale such as "en-US" best; empty when none does.
  static std::string checkIfLanguageExists(std::string_view deviceLocale);

  void OnCreated() override;
  void OnPause(bool paused) override {
    if (!paused && active) SetupLanguage();
  }

 private:
  bool active = true;  // looks again when the game comes back
  Ref<Localization> localization;
  std::string previousLanguage;
};
