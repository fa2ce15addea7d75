#pragma once
// Hot 'n Spicy: while it runs the reels have a seventh symbol. Three of them, attacks and raids all
// earn points, times the bet.

#include "events/points/PointEventHandler.h"
#include "games/restaurant/events/SlotPointFlow.h"
#include "games/restaurant/events/spicy/HotNSpicyEcon.h"

struct HotNSpicyProgress : PointEventProgress {
  // The tier is fixed after the server has had its say.
  HotNSpicyProgress() : PointEventProgress("evt_hotnspicy_prg") { playerTierAtEventStart = -1; }
};

class HotNSpicyEventHandler : public Larderlux::AtSlotMachine<PointEventHandler> {
 public:
  static constexpr std::string_view HOTNSPICY_EVENT_ID = "HotNSpicy";
  static constexpr std::string_view EVENT_TRACKING_ID = "Hot N Spicy";
  static inline Ref<HotNSpicyEventHandler> Instance;
  static bool IsEventActive() { return Instance && Instance->ActivelyPlayingGameMode(); }

  HotNSpicyEcon econ;
  HotNSpicyProgress progressData;
  HotNSpicyEcon& Econ() override { return econ; }
  HotNSpicyProgress& ProgressData() override { return progressData; }

  void OnAttackCompleted(bool success) { AddPointsCollected_LDQ(PointsForAttack(success)); }
  void OnRaidCompleted(bool perfect) { AddPointsCollected_LDQ(PointsForRaid(perfect)); }
  void OnEventIconCollected(int amount) { AddPointsCollected_LDQ(amount); }
  void AddPointsCollected_LDQ(int points);
  void ShowRewardCollection();
  void ResetEventProgress() override { ForgetProgress(); }

  void OnCreated() override;
  void Init(const EventRecord& record) override;
  void Dispose() override;
  bool EventCompleted() override { return !IsEventValid() || HasCollectedAllRewards(); }
  bool IsEventHidden() override { return IsEventExpired(); }
  void OnLevelComplete(int) override { econ.ReadTable(); }
  void OnSpinStarted() override;
  void OnMainMenuButtonPressed(bool connected) override;
  void OnGameButtonPressed(bool connected) override;
  void LoadEventListItemContent(MoldkitsFromFolder&) override {}

 protected:
  void SetupEvent() override;
  void ForgetProgress() override;

 private:
  int PointsForAttack(bool success) const;
  int PointsForRaid(bool perfect) const;

  bool isInitialized = false;  // it has put its symbol on the reels
};
