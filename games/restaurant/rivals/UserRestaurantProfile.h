#pragma once
// The owner of a restaurant: the player as the raid server knows them, or a rival, who is always
// made up on the device.

#include "engine/data/Decimal.h"
#include "features/raids/RivalProfile.h"
#include "games/restaurant/model/Map.h"

namespace Larderlux {

struct UserRestaurantProfile : RivalProfile {
  static constexpr int kRandomObjects = -1;
  static UserRestaurantProfile CreateDummyProfile(int baseLevel, bool forAttack,
                                                  int objectAmount = kRandomObjects);

  Decimal credits;  // of a rival: what a raid can find
  int stars = 0;
  Map map;

  void ProgressMapForAttack();

  bool Decode(const Json& json, TemplateModel source = TemplateModel::Server) override;
  void Merge(const EncodableModel& other) override;
  Json EncodeStored() const;
  static UserRestaurantProfile DecodeStored(const Json& json);
};

}  // namespace Larderlux
