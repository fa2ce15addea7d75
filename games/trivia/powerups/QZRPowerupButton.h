#pragma once
// What the power-ups of the question screen share: when they show and what they cost, their
// tutorial, the glow that reminds of them, and the way to the store and back to the question.

#include "app/econ/PowerupEcon.h"
#include "common/controls/MyButton.h"
#include "games/trivia/econ/QuizTerms.h"

class DynamicToolTip;

struct QZRPowerup {
  explicit QZRPowerup(QZRPowerupType type) : type(type) {}

  QZRPowerupType type;
  float remainingTime = 0;  // whole seconds of the question, as its button last heard
  bool forceFree = false;   // by the reminder

  PowerupEcon econ() const;  // with the expert's own price
  bool IsUnlocked() const;
  bool IsFreeCost() const;
  int price() const { return IsFreeCost() ? 0 : econ().cost; }
};

class QZRPowerupButton : public MyButton {
 public:
  static constexpr std::string_view LastHintUsedCPrefKey = "lastPowerupUsedLevel";
  static int lastLevelAnyPowerupUsed();
  static void SetLastLevelAnyPowerupUsed(int level);
  static void Spotlight(const std::vector<SceneObject*>& lifted);  // dims all else

  Ref<Label> costText;
  Ref<SceneObject> currencyIcon;
  Ref<Particles> glow;
  QZRPowerup powerup;
  Action supplmentalOneTimeOnClickAction;

  void UpdateButton();  // shows it when it is eligible; never hides it
  void FadeOut();
  void DisableButton();
  virtual void SetupButtonUI();  // can be tapped again, if it is available
  virtual void PlayReminderAnim(int remainingTime);
  bool IsEligible() const;
  virtual bool IsPowerupAvailable() const { return true; }
  bool IsFtuxDue() const;
  // After a tap that the reminder made free. One that opens something which the player may leave
  // unused runs `remindAgain` then.
  virtual void OnGivenByReminder(Action /*remindAgain*/) {}

  void OnButtonClick() override;

 protected:
  explicit QZRPowerupButton(QZRPowerupType type) : powerup(type) {}

  virtual std::string_view pref_ftux_shown_key() const = 0;
  virtual void OnPowerupSuccess() = 0;  // takes the gems, too
  virtual void OnPowerupFailed();
  virtual std::string GetFtuxText() const = 0;
  virtual bool IsEligibleToShowInQOTD() const { return true; }

 private:
  void ShowCost();
  void ShowFtux();
  void EndFtux();
  Routine Glow();
  Routine ResumeAfterStore();

  Ref<DynamicToolTip> notEnoughCoinsTooltip, ftuxTooltip;
  bool isShowingFTUX = false;
  bool startedGlow = false;
};
