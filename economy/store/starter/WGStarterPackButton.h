#pragma once
// The starter pack's entry in the lobby, with the time that is left. It is there while the pack is.

#include "ui/stage/StageEntry.h"

class WGStarterPackButton : public EntrySource {
 public:
  Ref<SceneObject> opposingButton;  // optional: gives way while this one shows

  EntryState State() const override;
  void OnClick();
  void OnPurchaseCompleted() { object()->SetActive(false); }

  void OnEnabled() override;
  void OnDisabled() override { Replace(false); }

 private:
  void Replace(bool shown);

  bool thisWasActive = false, wasActive = false;  // the second is of the opposing button
};
