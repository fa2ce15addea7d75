#pragma once
// What the piggy bank raid keeps of one run: the player's bank, the place of the tile, and the
// raids suffered. An opponent's bank is the same record as the player's.

#include "app/player/EventProgression.h"
#include "app/support/EncodableModel.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"

struct PurchaseModel;

struct PiggyBankRaidPlayerProfile : EncodableModel {
  std::string userId;
  int avatarId = 0;
  std::string name = "Player";
  int bankLevel = 1;
  Decimal coins;
  bool isDummyAccount = false;  // made up on this device
  bool autoCreated = false;     // made up by the server

  // Nobody is told of a raid on such a one.
  bool IsDummyAccount() const { return isDummyAccount || autoCreated || userId.empty(); }

  Json Encode(TemplateModel destination = TemplateModel::Server) const override;
  bool Decode(const Json& map, TemplateModel source = TemplateModel::Server) override;
};

struct PiggyBankRaidNewsArticle : EncodableModel {
  std::string senderName, senderUserId;
  int senderAvatarId = 0;
  Decimal coins;
  DateTime time;

  static std::vector<PiggyBankRaidNewsArticle> ListOf(const Json& articles);
};

struct PiggyBankRaidProgress : EventProgression {
  int eventId = 0;
  int eventTimestamp = 0;
  bool isMaxPiggyPurchased = false;
  PiggyBankRaidPlayerProfile player;

  // The tile: the player's level when it came, and indices of the board. -1: none.
  int currentAssociatedLevel = -1;
  int currentLineWord = -1;
  int alternateLineWord = -1;  // crosses it there
  int currentCell = -1;

  std::vector<PiggyBankRaidNewsArticle> raidNewsList;  // oldest first

  bool raidDue = false;  // a tile is won, and its loot not yet in the bank
  // That raid, once it is drawn. A kill changes nothing of it.
  PiggyBankRaidPlayerProfile opponent;
  std::vector<Decimal> loot;  // in each piggy
  std::vector<int> smashed;   // piggies

  int BankLevel() const;          // 1 to 5
  std::string PackageId() const;  // that opens the bank at this level
  // Empties it and raises its level. False for the package of another level.
  bool OpenBank(const PurchaseModel& purchase);
  void Report() const;  // to the server, which has to know the bank as it is here

  std::string_view Key() const override { return "piggybankraid_prg"; }
};
