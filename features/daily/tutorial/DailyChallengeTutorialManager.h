#pragma once
// Leads through a first daily challenge: the card in the lobby, two given words on a fixed level,
// then the calendar. No player is offered it, so this manager exists only once the debug page has
// started it; while it does, the lobby's start popups end at its place in their list.

#include "app/KestrelSingleton.h"
#include "features/daily/DailyChallengeProgress.h"

class DailyChallengeTutorialCalendarHelper;
class DailyChallengeTutorialGameplayHelper;

class DailyChallengeTutorialManager : public KestrelSingleton<DailyChallengeTutorialManager> {
 public:
  enum Status { kNotSeen = 0, kFinished = 1, kBegun = 2 };  // as the player's record keeps it

  bool TutorialActive = false;  // from the tap in the lobby to the end of the calendar's step
  bool GameplayTutorialActive = false;
  int GameplayTutorialStep = 0;  // 1 to 5
  static bool IsActive() { return Instance() && Instance()->TutorialActive; }

  // ---- whom it is for ----
  static bool PlayerShouldSeeTutorial() { return false; }
  // Nothing calls these yet.
  static bool HasSeenTutorial();
  static bool HasAnyDailyChallengeProgress();
  static bool HasPlayedDailyChallenge30Days();

  // ---- its course ----
  void TryShowLobbyTutorial();
  void HandleLobbyTutorialClicked();
  void ShowGameplayTutorial();
  void HandleGameplayTutorialComplete() { GameplayTutorialActive = false; }
  void HandlePreviousChallengesPrompted();
  void HandleGameplayTutorialAborted();
  void CheckHomeClick();
  static DailyChallengeTutorialGameplayHelper* GetGameplayHelper();
  static DailyChallengeTutorialCalendarHelper* GetCalendarHelper();  // Nothing calls this yet.

  // ---- its level ----
  static std::shared_ptr<GameLevel> GetGameLevel();
  static DailyChallengeGameLevel GetDailyChallengeGameLevel();
  int GetSunMoonWordIndex() const;  // -1: any
  std::vector<bool> GetAllowedLettersForPan(int lettersSize,
                                            const std::vector<std::string>& lettersArray,
                                            const std::vector<int>& indexes) const;

  // ---- for the debug page ----
  static void QAHACK_StartTutorial();  // in the lobby
  void QAHACK_SKIPTUTORIAL();

 protected:
  void InitKestrelSingleton() override { object()->Survive(); }
};
