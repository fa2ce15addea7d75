#pragma once
// One ticket subscription as the game server describes it. Whether it is active, and whether the
// day's reward is due, go by the server's clock.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>

struct SubscriptionModel {
  std::string packageName;  // the store's product
  std::string purchaseId;
  Decimal collected_at, expire_at, start_at;  // Unix seconds; never collected: 0
  bool trial = false;

  DateTime collectedTime() const;
  DateTime expireTime() const;
  DateTime startTime() const;
  bool IsActive() const;
  bool CanCollect() const;  // once on each day of UTC

  void Take(const Json& record);  // from the server; the last collection never moves back

  // ---- as it is stored ----
  std::string Serialize() const { return Encode().Write(); }
  static std::optional<SubscriptionModel> Deserialize(std::string_view text);
  std::string ToString() const { return Encode().WritePretty(); }

 private:
  Json Encode() const;
};
