#pragma once
// Plays the rivals who raid and attack the player. One plan holds the next blow while the game
// runs; another, stored and announced by notifications, holds those of the next days, and is
// carried out when the player has been away. The rules are asked again when a blow falls.

#include "app/SceneType.h"
#include "games/restaurant/rivals/LDQRaidAttackDataController.h"

namespace Larderlux {

struct LDQRaidAttackSchedule {
  DateTime time;  // UTC
  LDQOffensiveAction action = LDQOffensiveAction::RAID;
};

class LDQRaidAttackScheduleController : public Component {
 public:
  // Seconds.
  static constexpr float GENERAL_CHECK_INTERVAL = 1, INGAME_CHECK_INTERVAL = 60,
                         OFFGAME_CHECK_INTERVAL = 60, INACTIVITY_THRESHOLD = 1200;

  // ---- the rules, given what is planned already ----
  bool PlayerCanBeAttacked(int plannedAttacks, int plannedBlocks = 0) const;
  bool PlayerCanBeRaided(int plannedRaids, const Decimal& plannedLoss) const;

  // Carries out what fell due while the player was away, before he is greeted with the news of it.
  void SettleAbsence();

  // ---- the plans ----
  void SchedulInGameOffensiveActions();
  void ScheduleOffGameOffensiveActions();
  void ExecuteInGameOffensiveActions();
  bool ExecuteOffGameOffensiveActions();  // false: none was due
  static std::string GetOffensiveActionLPNTitle() { return "Larder Lux"; }
  static std::string GetOffensiveActionLPNMessage(LDQOffensiveAction action);

  std::optional<LDQRaidAttackSchedule> inGameOffensiveSchedule;

  // ---- one blow; the shields of the moment decide whether an attack is blocked ----
  void ExecuteAttackOnPlayer(const LDQRaidAttackSchedule& entry, bool showFlyout);
  void ExecuteAttackBlockedOnPlayer(const LDQRaidAttackSchedule& entry, bool showFlyout);
  void ExecuteRaidOnPlayer(const LDQRaidAttackSchedule& entry, bool showFlyout);

  // ---- the flyout; of the articles that have to wait only the newest does ----
  void SaveOrShowNews(const NewsArticle& article);
  std::optional<NewsArticle> GetNextArticle() { return std::exchange(articlesToShow, {}); }

  // ---- for the debug pages ----
  std::string RaidAttackProtectionInfo() const;
  bool Hack_CanBeRaided() const { return PlayerCanBeRaided(0, 0); }
  void HackTriggerAttack();
  void HackTriggerRaid();

  void OnCreated() override;
  void OnStart() override;
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override { OnPause(!focused); }

 private:
  void CatchUp();
  void RegularCheck();
  std::optional<LDQOffensiveAction> Choose(int attacks, int blocks, int raids,
                                           const Decimal& loss) const;
  bool TakeBackBlowsToCome();  // false: there were none
  void Execute(const LDQRaidAttackSchedule& entry, bool showFlyout);
  void Report(const NewsArticle& article, bool showFlyout);
  void OnSceneUnloaded(SceneType scene);

  bool started_ = false;
  DateTime lastInGameCheck, lastOffGameCheck;
  std::optional<NewsArticle> articlesToShow;
};

}  // namespace Larderlux
