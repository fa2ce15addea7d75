/*
 * Shows the player's letter count on the level's event button while the letter bank is the event
 * featured there. Two notifications lead to RefreshUI, which looks up the button again and brings
 * the figure up to date; UpdateCurrency counts up from one figure to another with a glow. Both
 * first pass through ShowIfFeatured, which sets eventButton and decides whether the group is
 * visible, and OnLateUpdate then keeps the counter on that button.
 */
#include "social/letterbank/LetterBankEventGameplayUIController.h"

#include "app/NotificationCenter.h"
#include "app/player/PlayerHooks.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "social/letterbank/LetterBankEventHandler.h"
#include "ui/stage/StagePart.h"

DESCRIBE(LetterBankEventGameplayUIController, Component) {
  REQUIRED(glowMoldkit, currencyTextDisplayGroup, tweenCoinsText);
  Function("OnLetterBankEventDataUpdate", &LetterBankEventGameplayUIController::RefreshUI);
  Function("OnGameEventButtonUpdate", &LetterBankEventGameplayUIController::RefreshUI);
}
// Above the button, below the messages that cover both.
static const StagePart counter(kWordGames, StagePart::Preview, 5, "social/letterbank/counter");

void LetterBankEventGameplayUIController::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnLetterBankEventDataUpdate", "OnGameEventButtonUpdate"});
  RefreshUI();
}

// The button moves with the board.
void LetterBankEventGameplayUIController::OnLateUpdate() {
  if (eventButton && currencyTextDisplayGroup->active())
    object()->SetWorldPosition(eventButton->worldPosition());
}

bool LetterBankEventGameplayUIController::IsFeaturedGameEvent() {
  const auto* const events = WordGameEventsController::Instance();
  return events && LetterBankEventHandler::Instance &&
         events->GetGameSceneOrderedEventHandler(PlayerHooks::Get().playingDailyChallenge()) ==
             LetterBankEventHandler::Instance.get();
}

bool LetterBankEventGameplayUIController::ShowIfFeatured() {
  const bool featured = IsFeaturedGameEvent();
  eventButton =
      featured ? WGEventButton_Game::AnchorFor(LetterBankEventHandler::Instance) : nullptr;
  currencyTextDisplayGroup->SetActive(eventButton && LetterBankEventHandler::EligibleForEvent());
  return currencyTextDisplayGroup->active();
}

void LetterBankEventGameplayUIController::RefreshUI() {
  ShowIfFeatured();
  // A running count is left to finish, and a shown number is not lowered: with 12 on display and a
  // score of 9, the 12 stays.
  if (!tweenCoinsText->IsTweening() &&
      tweenCoinsText->CurrentTextValue() <= LetterBankEventHandler::MyScore())
    tweenCoinsText->Set(LetterBankEventHandler::MyScore());
}

void LetterBankEventGameplayUIController::UpdateCurrency(int from, int to) {
  constexpr float kCountSeconds = 0.5f, kGlowSeconds = 1;
  if (!ShowIfFeatured()) return;
  // Without a rise there is nothing to count, so the number is set at once and no glow is made.
  if (from >= to) return tweenCoinsText->Set(to);
  tweenCoinsText->Tween(from, to, kCountSeconds);
  // Each rise gets its own copy, which outlasts the count by half a second. The button is sure to
  // be set here, as ShowIfFeatured returns true only with one.
  glowEffect = SceneObject::Copy(glowMoldkit, eventButton);
  glowEffect->Get<Particles>()->Play();
  glowEffect->DestroyAfter(kGlowSeconds);
}
