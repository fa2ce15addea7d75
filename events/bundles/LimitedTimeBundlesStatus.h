#pragma once
// How often the bundles' popup has come in this offer period, and how many levels ago.

#include "app/player/EventProgression.h"
#include "engine/data/DateTime.h"

class LimitedTimeBundlesStatus : public EventProgression {
 public:
  DateTime CurrentOfferEndTime;  // local; the earliest between two periods
  int LevelsSincePopupShown = 0;
  int TimesPopupShown = 0;

  std::string_view Key() const override { return "ltb_status"; }
  void LoadFromJSON() override;
  void SaveToJSON() override;
  void ForgetEndedOffer();
};
