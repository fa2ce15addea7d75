#pragma once
// Invites to the first free hint of the letter-tile game. Using it is the only way on.

#include "words/hints/tutorials/WGHintButtonDemoPopup.h"

namespace KVQ::Tilewhirl {

class ZVTHintButtonDemoPopup : public WGHintButtonDemoPopup {
 public:
  Ref<Label> messageText;

  void SetupButton() override;
  void OnKeyBoardPress() override;
  void OnStart() override;

 private:
  void OnHintUsed() { OnClick_UseHint(); }
};

}  // namespace KVQ::Tilewhirl
