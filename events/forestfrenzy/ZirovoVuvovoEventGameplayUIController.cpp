/*
 * Keeps a shovel counter attached to the event's button during a level. A timer and two
 * notifications lead to RefreshUI, which compares the figure shown with the stored balance and
 * hands a difference to UpdateCurrency; the manager also calls UpdateCurrency directly when
 * shovels change. Both go through Place first, which makes, moves or removes the counter as the
 * button comes and goes.
 */
#include "events/forestfrenzy/ZirovoVuvovoEventGameplayUIController.h"

#include "app/NotificationCenter.h"
#include "common/meters/TweenCoinsText.h"
#include "events/forestfrenzy/ZirovoVuvovoEcon.h"
#include "events/forestfrenzy/ZirovoVuvovoEventHandler.h"
#include "events/forestfrenzy/ZirovoVuvovoEventProgress.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "ui/stage/StagePart.h"

DESCRIBE(ZirovoVuvovoEventGameplayUIController, Component) {
  REQUIRED(glowMoldkit, currencyTextDisplayMoldkit);
  Function("OnZirovoVuvovoEventDataUpdate", &ZirovoVuvovoEventGameplayUIController::RefreshUI);
  Function("OnGameEventButtonUpdate", &ZirovoVuvovoEventGameplayUIController::RefreshUI);
}
static const StagePart part(kFrenzyGames, StagePart::Flying, 60, "events/forestfrenzy/InLevel");

void ZirovoVuvovoEventGameplayUIController::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this,
      {ZirovoVuvovoEventHandler::kDataUpdated, WGEventButton_Game::ON_WGEVENT_GAME_BUTTON_UPDATE});
  Every(0.25f, "place",
        {this, &ZirovoVuvovoEventGameplayUIController::RefreshUI});  // the buttons take their
                                                                     // events with a delay
}

bool ZirovoVuvovoEventGameplayUIController::IsFeaturedGameEvent() const {
  const ZirovoVuvovoEventHandler* const frenzy = ZirovoVuvovoEventHandler::Instance;
  const WGEventButton_Game* const button = frenzy ? WGEventButton_Game::For(frenzy) : nullptr;
  // A button alone is not enough: it must have this event as its current one.
  return button && button->currentEventHandler.get() == frenzy;
}

bool ZirovoVuvovoEventGameplayUIController::Place() {
  SceneObject* const button =
      IsFeaturedGameEvent() ? WGEventButton_Game::AnchorFor(ZirovoVuvovoEventHandler::Instance)
                            : nullptr;
  // Nothing is rebuilt while the anchor stays the same; with no button before or now, this gives
  // false.
  if (button == eventButton.get()) return button;
  if (_CurrencyTextDisplayGroup) _CurrencyTextDisplayGroup->Destroy();
  eventButton = button;
  if (!button) return false;
  _CurrencyTextDisplayGroup = SceneObject::Copy(currencyTextDisplayMoldkit, button);
  _ShovelsTweenText = _CurrencyTextDisplayGroup->GetBelow<TweenCoinsText>(true);
  // A new counter starts at the stored balance, without animation.
  _ShovelsTweenText->Set(ZirovoVuvovoEventProgress::AccumulatedCurrency());
  return true;
}

void ZirovoVuvovoEventGameplayUIController::UpdateCurrency(int from, int to) {
  if (!Place()) return;
  // Only a gain is animated: 5 to 8 counts up with a glow, while 30 to 16 is set outright.
  if (from >= to) return _ShovelsTweenText->Set(to);
  _ShovelsTweenText->Tween(from, to, 0.5f);
  SceneObject::Copy(glowMoldkit, eventButton)->DestroyAfter(1);
}

void ZirovoVuvovoEventGameplayUIController::RefreshUI() {
  // A running tween shows figures between its ends, such as 6 on the way from 5 to 8; comparing
  // those with the balance would start it over at each refresh.
  if (!Place() || _ShovelsTweenText->IsTweening()) return;
  const int shown = _ShovelsTweenText->CurrentTextValue().ToInt();
  const int balance = ZirovoVuvovoEventProgress::AccumulatedCurrency();
  if (shown != balance) UpdateCurrency(shown, balance);
}
