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

#include "app/due/Price.h"

#include <string>
#include <string_view>

class Paid {
 public:
  explicit Paid(std::string_view what) : what_(what) {}

  bool Buy(const Price& price) const;  // free while it is held; false: he cannot pay
  bool held() const;
  void Had() const;

 private:
  std::string what_;
};
