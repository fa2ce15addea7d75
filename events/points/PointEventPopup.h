#pragma once
// What the windows of events with a ladder show alike: the bar, the reward at its end and the time
// left. Their templates use "events/points/window".

#include "engine/data/DateTime.h"
#include "engine/ui/Sprites.h"
#include "events/frame/kit/EventReward.h"
#include "events/frame/kit/EventWindow.h"

class PointEventHandler;

class PointEventPopup : public EventPopup {
 public:
  Ref<Slider> progressBar;
  Ref<Label> progressText, rewardAmountText, timerText;
  Ref<Image> rewardIconImage;  // the amount stands on it
  SpriteRef iconCoins, iconSpins, iconGold, iconGoldPrize, iconFood;

  void SetTimer();
  virtual std::string GetTimerText();
  virtual std::string GetAmountString(const Decimal& amount);

  static std::string HoursLeftText(TimeSpan left);  // "Time Left: 26:05:09"

  void OnStart() override;

 protected:
  // With the handler alive: at the start, each second, and after each change.
  virtual void Show(PointEventHandler& handler) = 0;

  // The bar and its reward; when all are collected it is full.
  void ShowLadder(PointEventHandler& handler);
  void ShowProgress(int points, int required);
  void ShowCompleted();
  SpriteRef IconOf(LDQEventRewardType type) const;  // none where the template has none
  static std::string AllCollectedText();

 private:
  void Refresh();
  PointEventHandler* handler() const;
};
