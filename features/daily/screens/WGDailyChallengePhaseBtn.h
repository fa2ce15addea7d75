#pragma once
// The morning or the evening challenge of the day chosen in the calendar: its stars, and a button
// that plays it, free or for coins. A perfect one has no button, nor has one that is not open yet.

#include "app/timing/FrameSkipper.h"
#include "engine/data/Decimal.h"

class DailyChallengeStarGroup;
class PanelryNetworkedButton;

class WGDailyChallengePhaseBtn : public FrameSkipper {
 public:
  bool isMorning = true;
  Ref<PanelryNetworkedButton> button_play, button_retry;
  Ref<Label> retryText;  // he may have missed it
  Ref<Label> retryUnlockAmount;
  Ref<DailyChallengeStarGroup> starsGroup;
  Ref<SceneObject> playText;     // beside the free button, in the place of the stars
  Ref<Label> waitText;           // in the place of a button, until the evening
  Ref<SceneObject> perfectText;  // the same with all stars

  void UpdateUIForTodaysChallenge();
  void UpdateUIForPreviousChallenge(int day) { ShowDay(day); }

  void OnCreated() override;

 protected:
  void UpdateLogic() override { ShowDay(day_); }

 private:
  struct Offer {
    enum Kind { NotYet, Free, Retry, Perfect };
    Kind kind = NotYet;
    Decimal price;  // of a retry
    bool operator==(const Offer&) const = default;
  };
  Offer OfferNow() const;
  bool isRetryMode() const { return shown_.kind == Offer::Retry; }
  int Stars() const;
  void ShowDay(int day);
  void Play(bool connected);

  int day_ = 0;
  Offer shown_;
};
