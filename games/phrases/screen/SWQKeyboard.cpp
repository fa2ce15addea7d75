/*
 * Builds the on-screen keys from the row strings and keeps them in step with the game state. The
 * keys are made at the first update and kept in a map by character, through which later updates
 * find them. A tap runs the key's action, which hands its character to the gameplay controller;
 * the keyboard itself decides nothing about the letter. In the tutorial it also limits which keys
 * work and writes the banner text.
 */
#include "games/phrases/screen/SWQKeyboard.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "games/phrases/screen/SWQGameplayUIController.h"
#include "games/phrases/screen/SWQKeyButton.h"

DESCRIBE(SWQKeyboard, Component) {
  REQUIRED(keyButtonMoldkit, keyButtonBackspaceMoldkit, keyButtonQuitMoldkit);
  FIELDS(keyRows);
}

bool SWQKeyboard::IsLetter(char32_t c) {
  return Phrases::IsLetter(c);
}

bool SWQKeyboard::IsVowel(char32_t c) {
  return std::u32string_view(U"aeiouAEIOU").find(c) != std::u32string_view::npos;
}

void SWQKeyboard::SetupNewKeyboard() {
  // The keys are built once; a filled map means they are there.
  if (!keyboardKeys.empty()) return;
  // LettersPerRow has three strings, so keyRows must not hold more than three rows, and their
  // order has to match.
  for (size_t row = 0; row < keyRows.size(); ++row)
    for (const char32_t c : LettersPerRow[row]) {
      const SceneObject* const moldkit = c == KEY_BACKSPACE ? keyButtonBackspaceMoldkit
                                         : c == KEY_QUIT    ? keyButtonQuitMoldkit
                                                            : keyButtonMoldkit;
      auto* const key = SceneObject::Copy(moldkit, keyRows[row])->Get<SWQKeyButton>();
      key->Init(c, SWQKeyButton::KeyState::Active);
      // The character is captured by value, so each key goes on reporting its own after the loop
      // has ended.
      key->onClickAction = {this, [this, c] { OnKeyClicked(c); }};
      keyboardKeys[c] = key;
    }
}

void SWQKeyboard::ResetKeyboard() {
  SetupNewKeyboard();
  for (const auto& [c, key] : keyboardKeys) key->SetActive();
}

void SWQKeyboard::OnKeyClicked(char32_t key) {
  SWQGameplayController::Instance()->OnLetterPressed(key);
}

void SWQKeyboard::UpdateKeyboard(const SWQGameplayState& state) {
  SetupNewKeyboard();
  for (const char32_t letter : state.lettersPurchased)
    if (keyboardKeys.contains(letter)) keyboardKeys[letter]->SetPurchased(state.Holds(letter));
  for (const char32_t letter : state.lettersPowerupRemoved)
    if (keyboardKeys.contains(letter)) keyboardKeys[letter]->SetPowerupRemoved();
  // This comes last, so that in the tutorial a bought letter the phrase lacks ends up inactive.
  UpdateTutorialKeyboard(state);
}

void SWQKeyboard::UpdateTutorialKeyboard(const SWQGameplayState& state) {
  if (!SWQGameplayController::Instance()->IsKeyboardTutorial()) return;
  for (const auto& [c, key] : keyboardKeys) {
    // Keys the phrase does not hold go dead; of the rest, just the letter asked for glows.
    if (!state.Holds(c))
      key->SetInactive();
    else
      c == state.currentTutorialLetter ? key->SetHighlight() : key->StopHighlight();
  }
  SWQGameplayUIController::Instance()->UpdateTutorialText(Format(
      "{0}\n{1}", Localization::Localize("SWQ_FTUX1_ln1", "Tap letters to guess the phrase."),
      Format(Localization::Localize("SWQ_FTUX1_ln2", "Tap {0} now!"),
             Phrases::Text(state.currentTutorialLetter))));
}
