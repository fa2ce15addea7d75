#pragma once
// Somebody whom the player may raid or attack, or the player: as a raid server tells of them, or
// made up on the device. What they own is the game's own affair.

#include "app/support/EncodableModel.h"

struct RivalProfile : EncodableModel {
  int serverId = 0;  // below 0: made up on the device
  int avatarId = 0;
  std::string name = "Player";
  std::string facebookId;
  int level = 1;
  int shields = 0;
  bool isDummyAccount = false;
  bool autoCreated = false;  // made up by the server

  bool IsDummyAccount() const { return isDummyAccount || autoCreated; }
  bool Decode(const Json& json, TemplateModel source = TemplateModel::Server) override;

 protected:
  void MakeUp(int id);  // with a name and a portrait
};
