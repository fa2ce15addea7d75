#include "games/trivia/screen/QZRStreakStatView.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/econ/QZREcon.h"
#include "ui/windows/WGWindowManager.h"

using This = QZRStreakStatView;
static const auto described = Describe<This, CurrencyStatView>("QZRStreakStatView")
                                  .Field("textCrossout", &This::textCrossout)
                                  .Function("OnQZRStreakUpdate", &This::OnQZRStreakUpdate);
static const auto describedSpark =
    Describe<QZRStreakParticle, CurrencyParticles>("QZRStreakParticle");
static const auto describedPopup = Describe<QZRStreakPopup, Component>("QZRStreakPopup")
                                       .Required("closeButton", &QZRStreakPopup::closeButton)
                                       .Required("streakText", &QZRStreakPopup::streakText)
                                       .Function("Close", &QZRStreakPopup::Close);

void This::OnEnabled() {
  CurrencyStatView::OnEnabled();
  if (textCrossout) textCrossout->SetActive(false);
}

void This::SetTextCrossout() {
  if (textCrossout) textCrossout->SetActive(true);
}

Decimal This::GetCountUpBalance() const {
  return artificalTargetBalance > 0 ? artificalTargetBalance : QZRStreakManager::currentStreak();
}

void This::UpdateBalance(bool instantly) {
  CurrencyStatView::UpdateBalance(instantly);
  const int streak = QZRStreakManager::currentStreak();
  if (streak != QZREcon::Get().maxStreak) return;
  text->Set(streak);  // a count would write over the word
  text->coinText->SetText(Format(Localization::Localize("qzr_streak_max", "{0} MAX"), streak));
}

void This::OnTouchAreaClicked() {
  if (WGWindowManager::Instance()->HasQueuedWindows())
    MetaGame().ShowPanelryFlyOut<QZRStreakPopup>();
  else
    MetaGame().ShowPanelryMonolith<QZRStreakPopup>(false);
}

void QZRStreakPopup::OnEnabled() {
  closeButton->clicked.Set(this, &QZRStreakPopup::Close);
  streakText->SetText(ToText(QZRStreakManager::currentStreak()));
}

void QZRStreakPopup::Close() {
  KVQWindow::CloseWindow(object());
}
