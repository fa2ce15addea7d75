/*
 * Runs one window in two modes: a view of the next prize with the time left, and the collection of
 * the one owed. The collect button pays at once, lets the spins fly, then the coins, and closes
 * the window last. Closing without the button pays as well, through the close action set in
 * SetupCollect.
 */
#include "games/restaurant/events/master/RestaurantMasterPopup.h"

#include "common/MetricSystem.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/points/PointEventPopup.h"
#include "games/restaurant/events/master/RestaurantMasterEventHandler.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(RestaurantMasterPopup, EventPopup) {
  REQUIRED(viewGroup, collectGroup, coinsViewText, spinsViewText, coinsCollectText,
           spinsCollectText, timerText, gotItButton, collectButton, coinsAnim, spinsAnim);
}

RestaurantMasterEventHandler* RestaurantMasterPopup::handler() const {
  return window().handler<RestaurantMasterEventHandler>();
}

void RestaurantMasterPopup::SetupCollect() {
  ShowGroup(true);
  // After a collect this runs too, but then PayReward finds nothing owed and returns false.
  Get<KVQWindow>()->Action_OnClose = {handler(), [event = handler()] { event->PayReward(); }};
  PlaySound(GeneralClip::LevelComplete);
}

// The amounts are asked for with the opposite flag: a view wants the next level's (true), a
// collection those in hand (false).
void RestaurantMasterPopup::ShowGroup(bool collects) {
  viewGroup->SetActive(!collects);
  collectGroup->SetActive(collects);
  timerText->object()->parent()->SetActive(!collects);
  RestaurantMasterEventHandler& event = *handler();
  (collects ? coinsCollectText : coinsViewText)
      ->SetText(MetricSystem::Abbreviate(event.GetCoinReward(!collects), 3, false));
  (collects ? spinsCollectText : spinsViewText)->SetText(ToText(event.GetSpinReward(!collects)));
}

void RestaurantMasterPopup::OnStart() {
  gotItButton->clicked.Add(this, &RestaurantMasterPopup::Close);
  collectButton->clicked.Add(this, &RestaurantMasterPopup::OnCollectClicked);
  window().refreshed.Add(this, &RestaurantMasterPopup::ShowTime);
  // Sets the time at once rather than at the first refresh.
  ShowTime();
}

void RestaurantMasterPopup::ShowTime() {
  if (handler())
    timerText->SetText(PointEventPopup::HoursLeftText(TimeLeft::Until(handler()->TimeExpire())));
}

void RestaurantMasterPopup::OnCollectClicked() {
  // A second click must not start the payment and the flight again.
  collectButton->SetInteractable(false);
  if (!handler()) return Close();
  // Read before paying, since the amounts may differ once the debt is settled.
  const Decimal coins = handler()->GetCoinReward(false);
  const int spins = handler()->GetSpinReward(false);
  if (!handler()->PayReward()) return Close();
  window().Hold(true);  // until it has flown

  const auto icon = [](const Label& amount) { return amount.object()->parent()->Find("Icon"); };
  // Serves as the end of the spins' flight, so coins is captured by value: this method has
  // returned by then. With 20 spins and no coins, the spins fly and the window closes.
  const Action flyCoins(this, [this, coins, icon] {
    if (coins <= 0) return Close();
    coinsAnim->PlayGain(coins, {this, &RestaurantMasterPopup::Close}, icon(*coinsCollectText));
  });
  if (spins <= 0) return flyCoins();
  spinsAnim->PlayGain(spins, flyCoins, icon(*spinsCollectText));
}
