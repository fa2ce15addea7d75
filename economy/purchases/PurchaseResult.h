#pragma once
// How a purchase ended for the one who asked for it.

#include "economy/purchases/PurchaseModel.h"

#include <string>

struct PurchaseResult {
  enum Outcome {
    kBought,   // the goods are given and saved
    kPending,  // not paid or not confirmed yet; the goods come by themselves when it is
    kCancelled,
    kFailed,
    kOffline,
    kNotYet,    // the game server has not heard of the last pack of this kind
    kAnothers,  // the store holds it for another player of this device
    kOver,      // it is no longer on offer
  };

  Outcome outcome = kFailed;
  PurchaseModel purchase;  // once bought: as it was granted, with all bonuses

  bool bought() const { return outcome == kBought; }
  // The player hears why nothing came, but for one who has changed his mind.
  bool needsMessage() const { return outcome != kBought && outcome != kCancelled; }
  std::string title() const;
  std::string message() const;
};
