/*
 * Hangs MyValidate into a text field as the test for what is typed. A character passes when at
 * least one of the classes switched on, or Additional, has it.
 */
#include "common/controls/InputFieldPlus.h"

#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/TextField.h"

#include <cwctype>
#include <locale.h>

DESCRIBE(InputFieldPlus, Component) {
  FIELDS(inputField, LetterOrDigit, WhiteSpace, Punctuation, Additional);
}

void InputFieldPlus::OnStart() {
  if (!inputField) inputField = Get<TextField>();
  if (inputField) inputField->accepts = {this, &InputFieldPlus::MyValidate};
}

bool InputFieldPlus::MyValidate(const std::string& letter) {
  // Knows the letters of all languages, whatever that of the device is.
  static const locale_t kUnicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  size_t at = 0;
  const wint_t c = NextCodePoint(letter, at);
  // The C library counts these as punctuation too, but here Punctuation does not let them in: "$"
  // passes only if Additional holds it.
  const bool isSymbol = c < 128 && Contains("$+<=>^`|~", letter);
  return (LetterOrDigit && iswalnum_l(c, kUnicode)) || (WhiteSpace && iswspace_l(c, kUnicode)) ||
         (Punctuation && iswpunct_l(c, kUnicode) && !isSymbol) || Contains(Additional, letter);
}
