#include "economy/subscriptions/SubscriptionModel.h"

#include "net/JsonDictionary.h"
#include "net/ServerHandler.h"

#include <algorithm>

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
  return IsActive() && ServerHandler::ServerTime().date() > collectedTime().date();
}

void SubscriptionModel::Take(const Json& record) {
  start_at = record["start_at"].Decimal();
  expire_at = record["expire_at"].Decimal();
  collected_at = std::max(collected_at, record["collected_at"].Decimal());
  purchaseId = record["product_id"].Text();
  packageName = record["package_name"].Text();
  trial = record["trial"].Bool(trial);
}

Json SubscriptionModel::Encode() const {
  return Json()
      .Set("InternalId", nullptr)
      .Set("packageName", packageName)
      .Set("token", nullptr)
      .Set("purchaseId", purchaseId)
      .Set("collected_at", collected_at)
      .Set("expire_at", expire_at)
      .Set("start_at", start_at)
      .Set("trial", trial);
}

std::optional<SubscriptionModel> SubscriptionModel::Deserialize(std::string_view text) {
  const Json stored = Json::Parse(text).value_or(Json());
  if (!stored.IsObject()) return std::nullopt;
  SubscriptionModel model;
  model.Take(stored);
  model.packageName = stored["packageName"].Text();
  model.purchaseId = stored["purchaseId"].Text();
  return model;
}
