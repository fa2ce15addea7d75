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

using This = LetterBankEventGameplayUIController;
using Handler = LetterBankEventHandler;
static const auto described =
    Describe<This, Component>("LetterBankEventGameplayUIController")
        .Required("glowMoldkit", &This::glowMoldkit)
        .Required("currencyTextDisplayGroup", &This::currencyTextDisplayGroup)
        .Required("tweenCoinsText", &This::tweenCoinsText)
        .Function("OnLetterBankEventDataUpdate", &This::RefreshUI)
        .Function("OnGameEventButtonUpdate", &This::RefreshUI);
static const StagePart counter(kWordGames, StagePart::Messages, 5, "social/letterbank/counter");

void This::OnStart() {
  for (const char* notice : {"OnLetterBankEventDataUpdate", "OnGameEventButtonUpdate"})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
  RefreshUI();
}

// The button moves with the board.
void This::OnLateUpdate() {
  if (eventButton && currencyTextDisplayGroup->active())
    object()->SetWorldPosition(eventButton->worldPosition());
}

bool This::IsFeaturedGameEvent() {
  const auto* const events = WordGameEventsController::Instance();
  return events && Handler::Instance &&
         events->GetGameSceneOrderedEventHandler(PlayerHooks::Get().playingDailyChallenge()) ==
             Handler::Instance.get();
}

bool This::ShowIfFeatured() {
  const bool featured = IsFeaturedGameEvent();
  eventButton = featured ? WGEventButton_Game::AnchorFor(Handler::Instance) : nullptr;
  currencyTextDisplayGroup->SetActive(eventButton && Handler::EligibleForEvent());
  return currencyTextDisplayGroup->active();
}

void This::RefreshUI() {
  ShowIfFeatured();
  if (!tweenCoinsText->IsTweening() && tweenCoinsText->CurrentTextValue() <= Handler::MyScore())
    tweenCoinsText->Set(Handler::MyScore());
}

void This::UpdateCurrency(int from, int to) {
  constexpr float kCountSeconds = 0.5f, kGlowSeconds = 1;
  if (!ShowIfFeatured()) return;
  if (from >= to) return tweenCoinsText->Set(to);
  tweenCoinsText->Tween(from, to, kCountSeconds);
  glowEffect = SceneObject::Copy(glowMoldkit, eventButton);
  glowEffect->Get<Particles>()->Play();
  glowEffect->DestroyAfter(kGlowSeconds);
}
