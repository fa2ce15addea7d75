/*
 * Fits the shared currency counter, its particles and a popup to the streak. View and particle
 * both go by ON_STREAK_UPDATE, one through an override and the other through its base constructor,
 * so a single notice drives the two.
 */
#pragma once
// The streak on a screen: its counter, the spark that flies to it, and the window that explains it.

#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "games/trivia/round/QZRStreakManager.h"
#include "ui/windows/Popup.h"

class QZRStreakStatView : public CurrencyStatView {
 public:
  Ref<SceneObject> textCrossout;  // optional

  // Stays in effect until the view is next enabled, which hides the crossout again.
  void SetTextCrossout();
  void UpdateBalance(bool instantly) override;
  void OnQZRStreakUpdate(Notification& notice) { FollowNotice(notice); }

  void OnEnabled() override;

 protected:
  void OnTouchAreaClicked() override;
  std::string_view GetBalanceUpdateNotificationName() const override {
    return QZRStreakManager::ON_STREAK_UPDATE;
  }
  Decimal GetCountUpBalance() const override;
  // The streak is kept by QZRStreakManager, so the number comes from GetCountUpBalance and no
  // currency is named.
  CurrencyType getMyCurrency() const override { return CurrencyType::none; }
};

class QZRStreakParticle : public CurrencyParticles {
 public:
  QZRStreakParticle() : CurrencyParticles(QZRStreakManager::ON_STREAK_UPDATE) {}
};

class QZRStreakPopup : public Popup {
 public:
  Ref<Button> closeButton;
  Ref<Label> streakText;

  void OnEnabled() override;
};
