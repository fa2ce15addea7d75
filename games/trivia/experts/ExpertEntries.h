#pragma once
// The two ways into the collection: its place in the lobby, and the window that tells of an expert
// who has cards enough for the next level.

#include "ui/stage/StageEntry.h"
#include "ui/windows/Popup.h"

class QZRExpertEntryButton : public EntrySource {
 public:
  Ref<Button> entryButton;
  Ref<SceneObject> upgradeArrow;

  void CheckUpgradeArrow();
  void OnClick();

  void OnCreated() override;
  void Check() override { CheckUpgradeArrow(); }
  EntryState State() const override;
};

class QZRExpertReadyPopup : public Popup {
 public:
  // As the next window, when an upgrade has become ready of which the player has not heard yet;
  // `inTurn`: or later, if something else may ask on this visit. `then` runs after it, or after the
  // collection that it leads to.
  static void ShowNews(bool inTurn, Action then);

  Ref<Button> continueButton, closeButton;
  Ref<Image> portrait;

  void Continue();

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  std::vector<std::string> stars_;  // of which it tells
};
