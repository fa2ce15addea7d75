#pragma once
// Stars, the golden currency of the phrase game. No ticket adds to them, and no window explains
// them.

#include "economy/golden/VazezeZudozaZuvivir.h"

class SWQStarsManager : public VazezeZudozaZuvivir {
 public:
  void CreditBalance(int earnedAmount, std::string_view source, bool ignoreSubscriptionBonus,
                     std::string_view subSource, bool skipTrack,
                     const Json& additionalParam) override;
};
