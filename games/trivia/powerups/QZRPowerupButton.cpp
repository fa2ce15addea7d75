#include "games/trivia/powerups/QZRPowerupButton.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/powerups/PowerupButtons.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

DESCRIBE(QZRPowerupButton, MyButton) {
  REQUIRED(costText, currencyIcon, glow);
}

static constexpr std::string_view kFade = "fade";

// ---- the power-up ----

PowerupEcon QZRPowerup::econ() const {
  const QZREcon& all = QZREcon::Get();
  PowerupEcon own = all.PowerupData.at(type);
  if (type == QZRPowerupType::ASK_EXPERT) own.cost = all.askExpertGemCost;
  return own;
}

bool QZRPowerup::IsUnlocked() const {
  return App::Player()->level() >= econ().unlockLevel;
}

bool QZRPowerup::IsFreeCost() const {
  if (QZRMainController::eventEntryType() || !IsUnlocked()) return false;
  return forceFree || App::Player()->level() < econ().freeLevelLimit;
}

int QZRPowerupButton::lastLevelAnyPowerupUsed() {
  return CKeystash::GetInt(LastHintUsedCPrefKey);
}

void QZRPowerupButton::SetLastLevelAnyPowerupUsed(int level) {
  CKeystash::SetInt(LastHintUsedCPrefKey, level);
}

// ---- coming and going ----

bool QZRPowerupButton::IsEligible() const {
  return powerup.IsUnlocked() && (!QZRMainController::IsPlayingQotd() || IsEligibleToShowInQOTD());
}

void QZRPowerupButton::UpdateButton() {
  if (!IsEligible()) return;
  // Until the clock tells otherwise; it may be stopped before its first tick.
  powerup.remainingTime =
      QZRMainController::getCurrentGame()->currentGameplayState.quizDuration - 1;
  SetupButtonUI();
  Tween::KillAll(object(), kFade);
  Tween::Alpha(object(), 1, 0.2f).From(0).SetName(kFade);
  Get<FadeGroup>()->SetBlocksInput(true);
  if (IsFtuxDue()) ShowFtux();
}

void QZRPowerupButton::SetupButtonUI() {
  object()->SetActive(true);
  Get<Button>()->SetInteractable(IsPowerupAvailable());
  Prices::changed.AddOnce(this, &QZRPowerupButton::ShowCost);
  ShowCost();
}

void QZRPowerupButton::ShowCost() {
  const bool free = powerup.IsFreeCost();
  costText->SetText(free ? Localization::Localize("free_upper", "FREE") : ToText(powerup.price()));
  currencyIcon->SetActive(!free);
}

void QZRPowerupButton::DisableButton() {
  Get<Button>()->SetInteractable(false);
}

void QZRPowerupButton::FadeOut() {
  glow->Stop();
  Tween::KillAll(object(), kFade);
  Tween::Alpha(object(), 0, 0.2f).SetName(kFade);
  Get<FadeGroup>()->SetBlocksInput(false);  // the next quiz may have no use for it
}

void QZRPowerupButton::PlayReminderAnim(int remainingTime) {
  if (!object()->activeInTree() || !Get<Button>()->interactable()) return;
  powerup.remainingTime = static_cast<float>(remainingTime);
  if (remainingTime == powerup.econ().reminderTimeRemaining && !startedGlow) StartRoutine(Glow());
}

Routine QZRPowerupButton::Glow() {
  startedGlow = true;
  glow->Play();
  co_await Seconds(0.5);
  glow->Stop();
  co_await Seconds(0.5);
  startedGlow = false;
}

// ---- a tap ----

void QZRPowerupButton::OnButtonClick() {
  if (!QZRMainController::getCurrentGame()->currentGameplayState.awaitsAnswer()) return;
  MyButton::OnButtonClick();
  const Action resume(this, [this] { StartRoutine(ResumeAfterStore()); });
  if (!WGStoreProxy::Affords({powerup.price(), CurrencyType::gems},
                             TrackerPurchasePoints::Category_Select_store, {.onClose = resume})) {
    if (!notEnoughCoinsTooltip)
      notEnoughCoinsTooltip = DynamicToolTip::Show(
          object(),
          {.text = Localization::Localize("qzr_not_enough_gems_upper", "NOT ENOUGH GEMS!"),
           .displayDuration = 3.5f});
    OnPowerupFailed();
  } else if (isShowingFTUX) {
    DisableButton();
    EndFtux();
  } else {
    DisableButton();
    if (!powerup.IsFreeCost()) SetLastLevelAnyPowerupUsed(App::Player()->level());
    OnPowerupSuccess();
  }
  std::exchange(supplmentalOneTimeOnClickAction, {})();
  ShowCost();  // it may have been free this once
}

void QZRPowerupButton::OnPowerupFailed() {
  QZRGameplayUI::Instance()->StopTimer();
  QZRGameplayUI::Instance()->SetGameplayAlpha(false);
}

// A video may be offered on the way out.
Routine QZRPowerupButton::ResumeAfterStore() {
  co_await Seconds(0.2);
  co_await While([] { return QZRGameplayUI::IsCovered(); });
  QZRGameplayUI::Instance()->SetGameplayAlpha(true);
  QZRGameplayUI::Instance()->ContinueTimer(powerup.remainingTime);
}

// ---- its tutorial ----

// Only a tap ends it, so there is none for a button that cannot be tapped.
bool QZRPowerupButton::IsFtuxDue() const {
  return App::Player()->level() == powerup.econ().ftuxLevel &&
         Prefs::GetInt(pref_ftux_shown_key(), 0) != 1 && !QZRMainController::eventEntryType() &&
         IsPowerupAvailable();
}

void QZRPowerupButton::ShowFtux() {
  MetaGame().ShowPanelryMonolith<QZRPowerupFtuxWindow>();
  isShowingFTUX = true;
  QZRGameplayUI::Instance()->StopTimer();
  if (ftuxTooltip) return;
  ftuxTooltip = DynamicToolTip::Show(
      object(),
      {.text = GetFtuxText(), .width = 800, .height = 300, .maxFontSize = 54, .ofALesson = true});
  Spotlight({object()});
}

void QZRPowerupButton::Spotlight(const std::vector<SceneObject*>& lifted) {
  GameMaskOverlay& overlay = *GameMaskOverlay::Instance();
  overlay.SetOptions(Color{0, 0, 0, 0.45f}, 0.25f, 0.15f);
  overlay.SetBlockRaycasts(true);
  overlay.SetInteractable(true);
  overlay.ShowOverlay(lifted);
}

void QZRPowerupButton::EndFtux() {
  Prefs::SetInt(pref_ftux_shown_key(), 1);
  isShowingFTUX = false;
  if (ftuxTooltip) ftuxTooltip->DestroyMe();
  GameMaskOverlay::Instance()->CloseOverlay(Action(this, [this] {
    QZRMainController::Instance()->StartQuiz();
    OnPowerupSuccess();
    if (auto* const window = WGWindowManager::Instance()->GetWindow<QZRPowerupFtuxWindow>())
      window->Close();
  }));
}
