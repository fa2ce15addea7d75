#pragma once
// Lists the extra words found in this level.

#include "engine/scene/Component.h"

class WGExtraWordsFoundPopup : public Component {
 public:
  Ref<Button> infoButton, closeButton;
  Ref<Label> wordListingLabel;

  void OnStart() override;

 private:
  void LeaveOutInfo();
  void OnClick_Info();
};
