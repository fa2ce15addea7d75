/*
 * Decodes one ticket's record and answers questions about it against the server's clock. Take
 * merges a newer record into the one held, and the collection time that it keeps is what
 * CanCollect then compares by calendar date.
 */
#include "economy/subscriptions/SubscriptionModel.h"

#include "app/timing/TrueTime.h"
#include "net/JsonDictionary.h"
#include "net/ServerHandler.h"

#include <algorithm>

DESCRIBE(SubscriptionModel) {
  Field("InternalId", &Described::InternalId).Mark("if any", "null");
  Field("package_name", &Described::packageName).Mark("prefs", "packageName");
  Field("token", &Described::token).Mark("if any", "null");
  Field("product_id", &Described::purchaseId).Mark("prefs", "purchaseId");
  FIELDS(collected_at, expire_at, start_at, trial);
}

DateTime SubscriptionModel::collectedTime() const {
  return JsonDictionary::ConvertToUTC(collected_at);
}

DateTime SubscriptionModel::expireTime() const {
  return JsonDictionary::ConvertToUTC(expire_at);
}

DateTime SubscriptionModel::startTime() const {
  return JsonDictionary::ConvertToUTC(start_at);
}

bool SubscriptionModel::IsActive() const {
  return ServerHandler::ServerTime() < expireTime();
}

bool SubscriptionModel::CanCollect() const {
  return IsActive() &&
         (ServerHandler::ServerTime().date() > collectedTime().date() || IsCollectedAhead());
}

bool SubscriptionModel::IsCollectedAhead() const {
  return collectedTime() > ServerHandler::ServerTime().AddDays(1) && TrueTime::IsCertain();
}

void SubscriptionModel::Take(const Json& record) {
  // Read before Decode, which may overwrite collected_at. With 1000 held and 900 in the record,
  // 1000 stays; a time judged to be ahead counts as 0, so the record's own value wins.
  const Decimal last = IsCollectedAhead() ? 0 : collected_at;
  Decode(record);
  collected_at = std::max(collected_at, last);
}
