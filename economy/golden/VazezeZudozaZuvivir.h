#pragma once
// What Rewards does with golden apples that are won; a Price in goldenCurrency spends them. They
// are the player's stars; displays follow when "OnStarsUpdated" is posted, which whoever credits
// does in its own time.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"

#include <string_view>

class VazezeZudozaZuvivir : public KestrelSingleton<VazezeZudozaZuvivir> {
 public:
  static constexpr std::string_view ON_BALANCE_UPDATE = "OnStarsUpdated";
  // How many, all included. They are certain, and may reach the balance later.
  static Event<int>& OnAppleAwarded;

  // Adds what a golden ticket gives on top, unless told to ignore it. `source`, `subSource` and
  // `additionalParam` are for tracking.
  virtual void CreditBalance(int earnedAmount, std::string_view source,
                             bool ignoreSubscriptionBonus = false, std::string_view subSource = {},
                             bool skipTrack = false, const Json& additionalParam = {});

  // Golden apples have been explained to the player.
  bool goldenAppleFtuxShown() const;
  void SetGoldenAppleFtuxShown();
  static bool GoldenAppleFtuxShow();
};
