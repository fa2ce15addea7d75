#pragma once
// One ticket subscription as the game server describes it. Whether it is active, and whether the
// day's reward is due, go by the server's clock.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "net/JsonSerializable.h"

struct SubscriptionModel : JsonSerializable<SubscriptionModel> {
  std::string packageName;  // the store's product
  std::string purchaseId;
  Decimal collected_at, expire_at, start_at;  // Unix seconds; never collected: 0
  bool trial = false;
  std::string InternalId, token;  // Nothing fills these yet.

  DateTime collectedTime() const;
  DateTime expireTime() const;
  DateTime startTime() const;
  bool IsActive() const;
  bool CanCollect() const;  // once on each day of UTC

  // From the server; the last collection never moves back.
  void Take(const Json& record);
  std::string ToString() const { return Serialize(JsonFormat::Indented); }

 private:
  // Collected while the clock of device or server was ahead, by a day or more: that holds up no
  // other day.
  bool IsCollectedAhead() const;
};
