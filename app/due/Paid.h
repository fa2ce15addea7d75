#pragma once
// Something that the player pays for before he has it: another try, a look at an answer. It stays
// paid through Back, a kill and days away, until he has had it.
//
//   const Paid retry(Concat("missed day ", date));
//   const Price price{50, CurrencyType::gems, "Daily Retry"};
//   if (!retry.held() && !WGStoreProxy::Affords(price, PurchasePoint::current)) return;
//   retry.Buy(price);
//   ...
//   retry.Had();  // in the frame in which its outcome is booked
//
// Where another device's save takes the place of this one before that, the price comes back.

#include "app/due/Price.h"
#include "app/due/SettledIds.h"
#include "app/player/CKeystash.h"

class Paid {
 public:
  explicit Paid(std::string_view what) : what_(what) {}

  bool held() const { return paidAndNotHad_.Has(what_); }
  // Free while it is held. False: he cannot pay.
  bool Buy(const Price& price) const;
  // It may be a game, which is kept from then on (GameInPlay.h), and is had when that is over.
  void Begin() const { paidAndNotHad_.Forget(what_); }
  void End() const { GoesInto(Paid({})); }
  // It can't be had any more, but for those payments. Each comes back as it was paid; the price
  // tells its currency and its source.
  void GiveBack(Price price, const Json& butFor = {}) const;
  void GoesInto(const Paid& other, Price used = {}) const;           // which it buys instead
  void HasWon(const Price& prize) const { GoesInto(*this, prize); }  // as much of it is used up
  void Had() const { Begin(), End(); }
  // That is charged otherwise, such as a hint in the game. Its id; none when it was free.
  std::string HasCost(const Price& price) const;

  // Each payment by its id, by which it also comes back: "price DEVICE|LINE|NUMBER", of the device
  // that paid. So whoever joins two saves sees which of them know of it.
  static constexpr std::string_view kOpen = "paid_open", kNotHad = "paid_and_not_had";

 private:
  static inline const SettledIds<CKeystash> paidAndNotHad_{kNotHad};
  std::string what_;
};
