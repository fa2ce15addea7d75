#pragma once
// What ads and their popups ask of features on higher floors. Each plugs itself in from its own
// .cpp, as with PlayerHooks.

#include "app/Steps.h"
#include "engine/data/Decimal.h"

#include <string>

struct AdsHooks {
  static inline Lasting<AdsHooks> Get;

  // In some games always, in others from the pet below on.
  Question<bool> videosNeedNoLevel{"AdsHooks.videosNeedNoLevel"};

  // ---- the pet that raises the coins for a video ----
  Question<bool> videoPetActive{"AdsHooks.videoPetActive"};
  Question<Decimal> videoPetBonus{"AdsHooks.videoPetBonus"};  // coins; 0 unless it is fed

  // A live event that adds coins to each video, for holders of the golden ticket.
  struct Gala {
    virtual ~Gala() = default;
    virtual Decimal adCoinReward() const = 0;
    virtual bool IsSubscriptionActive() const = 0;
    virtual void showInfo(Action closed) const = 0;  // as a flyout
  };
  Question<const Gala*> gala{"AdsHooks.gala"};  // none unless it is running

  // For tracking the gems of a video: "Special Category Level" during such a quiz.
  Question<std::string> gemsSubSource{"AdsHooks.gemsSubSource"};
};
