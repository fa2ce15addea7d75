#pragma once
// Nothing uses this yet. Says which characters may be typed into a text field.

#include "engine/scene/Component.h"

#include <string>

class InputFieldPlus : public Component {
 public:
  Ref<TextField> inputField;  // none: that on the same object
  bool LetterOrDigit = true, WhiteSpace = true, Punctuation = true;
  std::string Additional;  // further characters

  bool MyValidate(const std::string& letter);

  void OnStart() override;
};
