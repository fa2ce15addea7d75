#pragma once
// The daily challenge's card in the lobby: sun or moon, a badge while that challenge waits, and
// once it is done its stars and the time to the next. A tap opens the calendar as soon as the
// server's data is there.

#include "ui/stage/WGUnlockableUIElement.h"

class DailyChallengeStarGroup;
class PanelryNetworkedButton;

class UnlockableUIDailyChallenge : public WGUnlockableUIElement {
 public:
  Ref<SceneObject> morningImage, eveningImage;  // on the disc; the lock greys only its own picture
  Ref<DailyChallengeStarGroup> starsParent;

  PanelryNetworkedButton* netWorkedButton() const;
  void TakeClicks();  // again, after a tutorial has had them
  static void ShowConnectionRequired();

  EntryState State() const override;
  void OnCreated() override { TakeClicks(); }

 protected:
  bool FeatureHidden() const override;
  int UnlockLevel() const override;
  void UpdateButton() override;

 private:
  void OnConnectionClicked(bool connected);
  void OnComplete(bool success);
};
