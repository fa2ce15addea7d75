#pragma once
// Says on the extra-words button how many were found in this level; before the first, what the
// button is for.

#include "engine/scene/Component.h"

class ExtraWordGameplayIcon : public Component {
 public:
  Ref<Label> wordCountLabel, descriptionLabel;

  void OnStart() override;

 private:
  void Show(int count);

  bool isWordCountDisplayed = false;
};
