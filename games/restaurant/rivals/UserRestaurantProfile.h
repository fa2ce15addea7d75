#pragma once
// The owner of a restaurant: the player as the raid server knows them, or a rival, who is always
// made up on the device.

#include "app/support/EncodableModel.h"
#include "engine/data/Decimal.h"
#include "games/restaurant/model/Map.h"

namespace Larderlux {

class UserRestaurantProfile : public EncodableModel {
 public:
  static constexpr int kRandomObjects = -1;
  static UserRestaurantProfile CreateDummyProfile(int baseLevel, bool forAttack,
                                                  int objectAmount = kRandomObjects);

  int serverId = 0;  // below 0 for one who is made up
  int avatarId = 0;
  std::string name = "Player", facebookId;
  int level = 1;
  Decimal credits;  // of a rival: what a raid can find
  int stars = 0, shields = 0;
  Map map;
  bool isDummyAccount = false;

  bool IsDummyAccount() const { return isDummyAccount || autoCreated; }
  void ProgressMapForAttack();

  void Decode(const Json& json, TemplateModel source = TemplateModel::Server) override;
  void Merge(const EncodableModel& other) override;
  Json EncodeStored() const;
  static UserRestaurantProfile DecodeStored(const Json& json);

 private:
  bool autoCreated = false;
};

}  // namespace Larderlux
