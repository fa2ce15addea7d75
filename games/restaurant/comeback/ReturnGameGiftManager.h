#pragma once
// The gift for coming back. Whenever the player leaves, it notes the time and posts four
// notifications that tell what is waiting; whenever he returns, it offers the gift for that
// absence. The amounts are the economy's.

#include "app/KestrelSingleton.h"
#include "app/econ/GameEcon.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"

class ReturnGameGiftPopup;

class ReturnGameGiftManager : public KestrelSingleton<ReturnGameGiftManager> {
 public:
  static constexpr std::string_view LASTPLAYEDTIMEKEY = "lrq_returngametime";

  void CheckReturnGameGiftReward();
  void OnPauseGame(bool returnedToGame);
  // The absence is paid for; saved together with the payment.
  void OnGiftCollected(const Decimal& coins);
  static void Reset();

  // ---- notifications ----
  void ScheduleNotifications() const;
  static void KillNotifications();
  static std::string GetNotificationTitle() { return "Larder Lux"; }
  static std::string GetNotificationMessage(const ReturnGameGiftReward& reward);
  static Json GetExtraData(int tier);

  // ---- for the debug page: the same four, but soon, until ClearHacks ----
  void TestReturnGameGiftNotifications() { PostTestNotifications(TimeSpan::FromSeconds(15)); }
  void TestReturnGameGiftNotifications2() { PostTestNotifications(TimeSpan::FromMinutes(1)); }
  void TestReturnGameGiftNotifications3() { PostTestNotifications(TimeSpan::FromMinutes(5)); }
  void ClearHacks();

  void OnPause(bool paused) override { OnPauseGame(!paused); }

 protected:
  void InitKestrelSingleton() override { CheckReturnGameGiftReward(); }

 private:
  Routine CheckReturnGameGiftAvailable();
  void PostTestNotifications(TimeSpan apart);

  RoutineHandle check_;
  Ref<ReturnGameGiftPopup> popup_;
  bool hackedNotifications = false;
  // Not yet reckoned, or its gift not collected: leaving now must not end that absence.
  bool absenceIsOpen_ = false;
  bool away_ = false;  // a game that is ended in the background was left earlier
};
