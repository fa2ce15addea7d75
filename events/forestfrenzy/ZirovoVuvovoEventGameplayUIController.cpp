#include "events/forestfrenzy/ZirovoVuvovoEventGameplayUIController.h"

#include "app/NotificationCenter.h"
#include "common/meters/TweenCoinsText.h"
#include "events/forestfrenzy/ZirovoVuvovoEcon.h"
#include "events/forestfrenzy/ZirovoVuvovoEventHandler.h"
#include "events/forestfrenzy/ZirovoVuvovoEventProgress.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "ui/stage/StagePart.h"

using This = ZirovoVuvovoEventGameplayUIController;
using Handler = ZirovoVuvovoEventHandler;

static const auto described =
    Describe<This, Component>("ZirovoVuvovoEventGameplayUIController")
        .Required("glowMoldkit", &This::glowMoldkit)
        .Required("currencyTextDisplayMoldkit", &This::currencyTextDisplayMoldkit)
        .Function("OnZirovoVuvovoEventDataUpdate", &This::RefreshUI)
        .Function("OnGameEventButtonUpdate", &This::RefreshUI);
static const StagePart part(kFrenzyGames, StagePart::Flying, 60, "events/forestfrenzy/InLevel");

void This::OnStart() {
  for (const std::string_view notice :
       {Handler::kDataUpdated, WGEventButton_Game::ON_WGEVENT_GAME_BUTTON_UPDATE})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
  Every(0.25f, "place", {this, &This::RefreshUI});  // the buttons take their events with a delay
}

bool This::IsFeaturedGameEvent() const {
  const Handler* const frenzy = Handler::Instance;
  const WGEventButton_Game* const button = frenzy ? WGEventButton_Game::For(frenzy) : nullptr;
  return button && button->currentEventHandler.get() == frenzy;
}

bool This::Place() {
  SceneObject* const button =
      IsFeaturedGameEvent() ? WGEventButton_Game::AnchorFor(Handler::Instance) : nullptr;
  if (button == eventButton.get()) return button;
  if (_CurrencyTextDisplayGroup) _CurrencyTextDisplayGroup->Destroy();
  eventButton = button;
  if (!button) return false;
  _CurrencyTextDisplayGroup = SceneObject::Copy(currencyTextDisplayMoldkit, button);
  _ShovelsTweenText = _CurrencyTextDisplayGroup->GetBelow<TweenCoinsText>(true);
  _ShovelsTweenText->Set(ZirovoVuvovoEventProgress::AccumulatedCurrency());
  return true;
}

void This::UpdateCurrency(int from, int to) {
  if (!Place()) return;
  if (from >= to) return _ShovelsTweenText->Set(to);
  _ShovelsTweenText->Tween(from, to, 0.5f);
  SceneObject::Copy(glowMoldkit, eventButton)->DestroyAfter(1);
}

void This::RefreshUI() {
  if (!Place() || _ShovelsTweenText->IsTweening()) return;
  const int shown = _ShovelsTweenText->CurrentTextValue().ToInt();
  const int balance = ZirovoVuvovoEventProgress::AccumulatedCurrency();
  if (shown != balance) UpdateCurrency(shown, balance);
}
