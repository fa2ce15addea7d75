/*
 * Shows the player's answer streak as a counter and opens a popup about it on touch. The base
 * class does the counting; this code supplies the number from QZRStreakManager and changes the
 * text once the streak reaches its cap.
 */
#include "games/trivia/screen/QZRStreakStatView.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/econ/QZREcon.h"
#include "ui/windows/WGWindowManager.h"

DESCRIBE(QZRStreakStatView, CurrencyStatView) {
  FIELDS(textCrossout);
  FUNCTIONS(OnQZRStreakUpdate);
}
DESCRIBE(QZRStreakParticle, CurrencyParticles) {}
DESCRIBE(QZRStreakPopup, Popup) {
  REQUIRED(closeButton, streakText);
}

void QZRStreakStatView::OnEnabled() {
  CurrencyStatView::OnEnabled();
  if (textCrossout) textCrossout->SetActive(false);
}

void QZRStreakStatView::SetTextCrossout() {
  if (textCrossout) textCrossout->SetActive(true);
}

// A target above zero wins over the real streak, so a target of 0 means that none is set.
Decimal QZRStreakStatView::GetCountUpBalance() const {
  return artificalTargetBalance > 0 ? artificalTargetBalance : QZRStreakManager::currentStreak();
}

// The base runs first, and below the cap its display stands. At a cap of 10, say, the label reads
// "10 MAX" in place of the bare number.
void QZRStreakStatView::UpdateBalance(bool instantly) {
  CurrencyStatView::UpdateBalance(instantly);
  const int streak = QZRStreakManager::currentStreak();
  if (streak != QZREcon::Get().maxStreak) return;
  text->Set(streak);  // a count would write over the word
  text->coinText->SetText(Format(Localization::Localize("qzr_streak_max", "{0} MAX"), streak));
}

// With windows queued the popup comes as a fly-out, otherwise as a monolith.
void QZRStreakStatView::OnTouchAreaClicked() {
  if (WGWindowManager::Instance()->HasQueuedWindows())
    MetaGame().ShowPanelryFlyOut<QZRStreakPopup>();
  else
    MetaGame().ShowPanelryMonolith<QZRStreakPopup>();
}

void QZRStreakPopup::OnEnabled() {
  closeButton->clicked.Set(this, &QZRStreakPopup::Close);
  streakText->SetText(ToText(QZRStreakManager::currentStreak()));
}
