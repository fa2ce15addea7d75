#pragma once
// What the store of a desktop lays over the game to ask whether the player wants to buy.

#include "engine/scene/Component.h"
#include "platform/billing/DesktopStore.h"

class BillingSheet : public Component {
 public:
  // `answer` hears once whether to buy. False when the sheet cannot be shown.
  static bool Show(const DesktopStore::Listing& listing, bool subscription,
                   Callback<void(bool)> answer);

  Ref<Label> title, game, price, terms;

  void Buy() { Close(true); }
  void Cancel() { Close(false); }

 private:
  void Close(bool buys);

  Callback<void(bool)> answer_;
};
