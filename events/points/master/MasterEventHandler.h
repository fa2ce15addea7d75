#pragma once
// What Forest Master and Restaurant Master do alike: while one runs, each completed forest or
// restaurant pays a prize of its own. It is noted when the last piece stands, and so outlasts a
// kill and the event itself. A subclass has the record, says what the prize is, and offers it.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/ForestListener.h"
#include "events/points/tables/RestaurantMasterEconDataHelper.h"

struct MasterEcon {
  explicit MasterEcon(const Json& eventData = {});
  const RewardList* GetRewardsList(int playerLevel) const { return rewardData.Find(playerLevel); }

  RestaurantMasterRewardData rewardData;
  int unlockPlayerLevel = 2;  // a forest or restaurant; -1: never
};

class MasterEventHandler : public WGEventHandler, public ForestListener {
 public:
  MasterEcon econ;

  static int PlayerLevel();  // the forest or restaurant
  // Of the one in hand, or else of the one just completed.
  Decimal GetCoinReward(bool inHand) { return AmountOf(LDQEventRewardType::Coins, inHand); }

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord&) override { SetupEvent(); }
  WonPrize Owes() override;
  void MarkEventRewarded() override;
  bool IsEventValid() override;
  int UnlockLevel() override;

 protected:
  // Saves know a prize by `name` and its row, and the last one by the setting `lastRow`.
  MasterEventHandler(std::string_view name, std::string_view lastRow)
      : name_(name), lastRow_(lastRow) {}

  virtual EventProgression& Record() = 0;
  virtual int& UnpaidRow() = 0;   // in the record; 0: no prize waits
  virtual WonPrize Prize() = 0;   // for the one just completed
  virtual void OfferPrize() = 0;  // if one waits, and this is the moment

  virtual int RowInHand() { return PlayerLevel(); }  // of the table, for the one in hand
  int Row(bool inHand);                              // or of the one just completed
  Decimal AmountOf(LDQEventRewardType type, bool inHand);

  bool IsPrizeReady() { return UnpaidRow() > 0 && UnpaidRow() < RowInHand(); }
  bool IsHad(int row);
  void OwePrize(int row);

 private:
  void SetupEvent();
  std::string OnceFor(int row) const { return Concat(name_, " ", row); }

  const std::string_view name_, lastRow_;
};
