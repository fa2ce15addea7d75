#pragma once
// What was bought for money, by the store's tokens, and what links gave, as this save knows it.
// Another save may take its place: that of the player who signs in, or of a device on which more
// was done. With it the balances change; but what is paid for must be had. So what the other save
// doesn't know of comes along, and is given there (see PurchasesHandler and DeeplinkDelegate).
//
// Until the server's copy of the save knows of a purchase, only this device and the store do. So
// the store is to hold it as long.

#include "engine/data/Json.h"

#include <string_view>

class Receipts {
 public:
  static bool Has(std::string_view token);
  // In one save with the goods: the record of a purchase, or as text what a link gave. Without
  // them, nothing of it could come along.
  static void Add(std::string_view token, const Json& goods = {});

  static Json All();                            // of the save that goes
  static void BringAlong(const Json& earlier);  // into the one that is there now
  // Balances come from elsewhere, while all else in this save stays: none of it is had any more.
  static void BringAllAlong();
  // The player who was here before keeps these. The store may still report them, but gives nothing.
  static void AreAnothers(const Json& kept);
  static Json In(const Json& copy);  // the same of another save
  // The game of that player was given up for this one, so what he has still ordered is this one's.
  static void TakeOver(std::string_view player);
  static bool HasTakenOver(std::string_view player);
  static Json Due();  // came along, and is not given yet: {token: goods}

  static Json UnknownToServer();                     // {token: goods}
  static void ServerKnows(const Json& unknownThen);  // what was so when it was asked
};
