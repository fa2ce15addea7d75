#pragma once
// What was bought for money, by the store's tokens, what links gave, and each month without ads
// from support, as this save knows it. When two saves are joined, what the one that counts doesn't
// know of comes along and is given there, as a purchase is more than coins.
//
// Until the server's copy of the save knows of a purchase, only this device and the store do. So
// the store is to hold it as long.

#include "app/Steps.h"
#include "app/player/Prefs.h"
#include "engine/data/Json.h"

#include <string_view>

class Receipts {
 public:
  static constexpr std::string_view kGranted = "iap_granted",  // tokens, also of what is due
      kReceipts = "iap_receipts",                              // {token: goods}
      kCameAlong = "iap_came_along",                           // the same
      kUnknown = "iap_unknown_to_server";                      // the same
  static bool Has(std::string_view token);
  // In one save with the goods: the record of a purchase, or as text what a link gave. Without
  // them, nothing of it could come along.
  static void Add(std::string_view token, const Json& goods = {});

  static Json In(const Json& save);  // {token: goods}, also those that are due
  // Who signs in to another game has left these in the one before. Unless it is kept for him there,
  // what he has bought on this device comes along, once.
  static void ComeFrom(const Json& earlier);
  // What came along and is not given yet: {token: goods}.
  static Json Due() { return Prefs::GetJson(kCameAlong); }
  // For who gives what is no purchase. Each that is due comes every second until it is added.
  static inline Lasting<Steps<const std::string&, const Json&>> CameAlong;

  static Json UnknownToServer() { return Prefs::GetJson(kUnknown); }
  static void ServerKnows(const Json& unknownThen);  // what was so when it was asked
};
