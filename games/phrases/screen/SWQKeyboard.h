#pragma once
// The keys under the board: A to Z, quit and backspace, the same in every language. A tap goes to
// the controller.

#include "engine/scene/Component.h"

#include <map>

class SWQGameplayState;
class SWQKeyButton;

class SWQKeyboard : public Component {
 public:
  static constexpr char32_t KEY_QUIT = U'\a', KEY_BACKSPACE = U'\b';
  static constexpr std::u32string_view LettersPerRow[] = {U"QWERTYUIOP", U"ASDFGHJKL",
                                                          U"\aZXCVBNM\b"};

  std::vector<Ref<SceneObject>> keyRows;
  SceneObject* keyButtonMoldkit = nullptr;
  SceneObject* keyButtonBackspaceMoldkit = nullptr;
  SceneObject* keyButtonQuitMoldkit = nullptr;

  static bool IsLetter(char32_t c);
  static bool IsVowel(char32_t c);  // without an accent

  void UpdateKeyboard(const SWQGameplayState& state);
  void ResetKeyboard();  // Nothing calls this yet.

 private:
  void SetupNewKeyboard();
  void UpdateTutorialKeyboard(const SWQGameplayState& state);
  void OnKeyClicked(char32_t key);

  std::map<char32_t, Ref<SWQKeyButton>> keyboardKeys;
};
