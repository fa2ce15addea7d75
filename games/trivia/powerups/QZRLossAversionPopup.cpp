/*
 * Offers a life for gems before the player loses the streak or the chest. Continuing pays, lets
 * the gem counter run and then resumes through GoOn; declining breaks the streak, concludes the
 * question and plays the loss. Both paths call Decide, which shuts the buttons so that one choice
 * excludes the other. BreakStreak only draws: the loss is already recorded when it starts.
 */
#include "games/trivia/powerups/QZRLossAversionPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "common/meters/TweenCoinsText.h"
#include "economy/counters/CurrencyStatViewInstantiator.h"
#include "economy/counters/GemCounter.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRQuestionComplete.h"
#include "games/trivia/screen/QZRStreakStatView.h"
#include "ui/audio/Play.h"
#include "ui/localization/PanelryLocalizeComponent.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(QZRLossAversionPopup, Component) {
  REQUIRED(descText, costText, continueButton, exitQuizButton, chestImage, bronzeChest, silverChest,
           goldenChest, gcAnim, mainGroup, streakBrokenGroup, streakStatViewInstantiator,
           streakImage, streakSprite, brokenStreakSprite, streakText, streakAmountText);
}

void QZRLossAversionPopup::OnStart() {
  // The chest's numeric value picks the sprite, so the array must keep the order of the enum: 0
  // bronze, 1 silver, 2 golden. Without a current quiz the image stays as it is.
  if (const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame())
    chestImage->SetSprite(std::array{bronzeChest, silverChest, goldenChest}[int(quiz->myChest)]);
  continueButton->clicked.Set(this, &QZRLossAversionPopup::OnClickContinue);
  exitQuizButton->clicked.Set(this, &QZRLossAversionPopup::OnClickNoThanks);
  Prices::changed.Add(this, &QZRLossAversionPopup::ShowCost);
  ShowCost();
  mainGroup->SetActive(true);
  streakBrokenGroup->SetActive(false);
  // The cast gives null for another kind of view, which is then left alone.
  if (auto* const streak = dynamic_cast<QZRStreakStatView*>(streakStatViewInstantiator->StatView()))
    streak->SetTextCrossout();
  // Without a streak there is none to warn about, so its view is hidden and the text speaks of the
  // chest alone.
  if (QZRStreakManager::getCurrentStreak() < 1) {
    streakStatViewInstantiator->object()->SetActive(false);
    descText->SetText(
        Localization::Localize("qzr_loss_warning_chest", "Use an extra life, or lose your chest!"));
    descText->Get<PanelryLocalizeText>()->key.clear();  // or it would write the usual text
  }
  if (const CurrencyStatView* const gems = gcAnim->Counter(); gems && gems->storeButton) {
    gems->storeButton->clicked.Set(this, &QZRLossAversionPopup::VisitStore);
    gems->storeButton->object()->SetActive(true);
  }
}

void QZRLossAversionPopup::ShowCost() {
  costText->SetText(ToText(QZREcon::Get().extraLifeCost));
}

// Nothing can be tapped any more, the way to the store included.
void QZRLossAversionPopup::Decide() {
  continueButton->SetInteractable(false);
  exitQuizButton->SetInteractable(false);
  if (CurrencyStatView* const gems = gcAnim->Counter()) gems->SetInteractable(false);
}

// ---- a life for gems ----

void QZRLossAversionPopup::OnClickContinue() {
  // Kept from before the purchase, as the start of the counter's run: 100 gems and a cost of 20
  // count from 100 to 80.
  const int before = App::Player()->gems();
  // When the gems do not suffice, nothing is decided yet: the buttons stay live, and the player
  // can still choose either way.
  if (!WGStoreProxy::Affords({QZREcon::Get().extraLifeCost, CurrencyType::gems},
                             TrackerPurchasePoints::qzr_loss_aversion, {.from = this}))
    return;
  QZRMainController::Instance()->PurchaseExtraLife(true);
  Decide();
  CurrencyStatView* const counter = gcAnim->Counter();
  // With no counter there is no animation to wait for, and its callback would not come.
  if (!counter) return GoOn();
  gcAnim->OnCompleteCallback = Action(this, &QZRLossAversionPopup::GoOn);
  gcAnim->Play(before, App::Player()->gems(), -1, continueButton->object(), counter->AppleIcon());
}

void QZRLossAversionPopup::GoOn() {
  if (Get<KVQWindow>()->leaving()) return;  // the counter may come to rest more than once
  QZRMainController::Instance()->OnExtraLifeClicked();
  PlaySound("QZRExtraLife");
  MetaGame().ShowPanelryMonolith<QZRQuestionComplete>();
  KVQWindow::CloseWindow(object());
}

void QZRLossAversionPopup::VisitStore() {
  WGStoreProxy::Open(TrackerPurchasePoints::qzr_loss_aversion,
                     {.outOf = CurrencyType::gems, .from = this});
}

// ---- giving up ----

void QZRLossAversionPopup::OnClickNoThanks() {
  // Read before the streak is broken, because the animation still needs the old length.
  const int lost = QZRStreakManager::getCurrentStreak();
  QZRStreakManager::BreakStreak();
  QZRMainController::Instance()->ConcludeQuestionComplete();
  Decide();
  // There was no streak, so there is no loss to play.
  if (lost < 1) return KVQWindow::CloseWindow(object());
  StartRoutine(BreakStreak(lost));
}

Routine QZRLossAversionPopup::BreakStreak(int lost) {
  streakImage->SetSprite(streakSprite);
  // Made transparent before the group is switched on, or it would flash up over the main group.
  streakBrokenGroup->Get<FadeGroup>()->SetAlpha(0);
  streakText->SetAlpha(0);
  streakBrokenGroup->SetActive(true);
  // Brings the number to the full streak while the group is still transparent.
  streakAmountText->CountUp(lost, 0.1f);
  co_await Tween::Alpha(mainGroup, 0, 0.3f);
  // Not awaited: the fade runs during the pause below.
  Tween::Alpha(streakBrokenGroup, 1, 0.2f);
  co_await Seconds(0.3);
  // Counts down to 1 and leaves the last step for the break. A streak of 7 runs from 7 to 1, then
  // drops to 0 with the sound; a streak of 1 stays at 1 until then.
  streakAmountText->CountUp(std::min(lost, 1), 1);
  co_await Seconds(1);

  streakAmountText->Set(0);
  PlaySound("QZRStreakBroken");
  Tween::PunchScale(streakImage->object(), {1.01f, 1.01f}, 0.2f);
  Tween::Alpha(streakText->object(), 1, 0.2f);
  co_await Seconds(0.1);
  // Swapped a tenth of a second into the punch, so the image breaks while it is still moving.
  streakImage->SetSprite(brokenStreakSprite);
  co_await Seconds(1.5);
  co_await Tween::Alpha(streakBrokenGroup, 0, 0.2f);
  KVQWindow::CloseWindow(object());
}
