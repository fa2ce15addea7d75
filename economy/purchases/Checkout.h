#pragma once
// How a feature sells something; see economy/README.md.
//
//   Checkout::Buy(this, *PurchaseModel::Of("id_gems2"), [this](const PurchaseResult& result) {
//     if (result.bought()) Celebrate(result.purchase);
//   });
//
// The asker hears one outcome, in a later frame, and none once it is gone. Hearing it is for the
// show only: the goods come whether anybody listens or not, also after a kill.

#include "app/Steps.h"
#include "economy/purchases/PurchaseResult.h"
#include "engine/scene/Callback.h"

#include <functional>

class Checkout {
 public:
  using Then = std::function<void(const PurchaseResult& result)>;
  enum Messages {
    kShowsMessages,  // a flyout tells the player why nothing came
    kSilent,         // the asker shows the result's title and message itself
  };

  // Asks whether the thing can still be had, and tells it later.
  using Check = std::function<void(Callback<void(bool)> then)>;
  // Those that a pack needs for what is in it, whichever window sells it.
  static inline Lasting<Steps<const PurchaseModel&, std::vector<Check>&>> ChecksOfGoods;

  // There is one purchase at a time. Meanwhile the last other wish waits for its turn; whose wish
  // gives way to another one's hears kCancelled. The same one again is a double tap, and dropped.
  // Called by a networked button, its wheel turns until the outcome. What fails the check is not
  // sold: kOver.
  static void Buy(Object* asker, PurchaseModel purchase, Then then = {},
                  Messages messages = kShowsMessages, Check check = {});
  // For a window that closes now. A message tells why nothing came; then the window comes back and
  // is set up, or, if it may not, what was to follow it. Unless `mayReturn` says otherwise, an
  // offer that waits to be paid or is over is not made a second time.
  static void GiveWay(const Component* window, const PurchaseResult& result,
                      std::function<bool()> mayReturn = {},
                      std::function<void(Component& again)> setUp = {});
  static bool busy();
  // Whoever closes this window now does not buy what he has tapped there: the store has not heard
  // of it yet.
  static bool IsWaitingIn(const SceneObject* window);
  // While the goods of the last purchase fly on a screen, the next one waits.
  static void SetShowing(Object* screen, bool shows);
  static bool isShowing();
  static bool isAskerThere();  // who has asked for what the store sells now
};
