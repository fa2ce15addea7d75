/*
 * Posts a notification named after an enum value, with the controller itself as sender.
 */
#include "features/raids/RaidAttackNotifyController.h"

#include "app/NotificationCenter.h"

void RaidAttackNotifyController::Notify(RaidAttackNotifyType type, Json data) {
  // The names come from ENUM_NAMES in the header, so renaming a value there also changes what
  // observers must listen for.
  NotificationCenter::DefaultCenter()->PostNotification(this, NameOf(type), std::move(data));
}
