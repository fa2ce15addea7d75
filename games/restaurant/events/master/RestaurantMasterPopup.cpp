#include "games/restaurant/events/master/RestaurantMasterPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/MetricSystem.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/points/PointEventPopup.h"
#include "games/restaurant/events/master/RestaurantMasterEventHandler.h"
#include "ui/audio/WGAudioController.h"
#include "ui/audio/WGSoundController.h"
#include "ui/windows/KVQWindow.h"

using This = RestaurantMasterPopup;
static const auto described = Describe<This, Component>("RestaurantMasterPopup")
                                  .Required("viewGroup", &This::viewGroup)
                                  .Required("collectGroup", &This::collectGroup)
                                  .Required("coinsViewText", &This::coinsViewText)
                                  .Required("spinsViewText", &This::spinsViewText)
                                  .Required("coinsCollectText", &This::coinsCollectText)
                                  .Required("spinsCollectText", &This::spinsCollectText)
                                  .Required("timerText", &This::timerText)
                                  .Required("gotItButton", &This::gotItButton)
                                  .Required("collectButton", &This::collectButton)
                                  .Required("coinsAnim", &This::coinsAnim)
                                  .Required("spinsAnim", &This::spinsAnim);

RestaurantMasterEventHandler* This::handler() const {
  return Get<EventWindow>()->handler<RestaurantMasterEventHandler>();
}

void This::SetupView() {
  ShowGroup(false);
}

void This::SetupCollect() {
  ShowGroup(true);
  Get<KVQWindow>()->Action_OnClose = {handler(), [event = handler()] { event->PayReward(); }};
  if (auto* const audio = WGAudioController::Instance())
    audio->sound->PlayGeneralSound(GeneralClip::LevelComplete);
}

void This::ShowGroup(bool collects) {
  viewGroup->SetActive(!collects);
  collectGroup->SetActive(collects);
  timerText->object()->parent()->SetActive(!collects);
  const RestaurantMasterEventHandler& event = *handler();
  (collects ? coinsCollectText : coinsViewText)
      ->SetText(MetricSystem::Abbreviate(event.GetCoinReward(!collects), 3, false));
  (collects ? spinsCollectText : spinsViewText)->SetText(ToText(event.GetSpinReward(!collects)));
}

void This::OnStart() {
  gotItButton->clicked.Add(this, &This::Close);
  collectButton->clicked.Add(this, &This::OnCollectClicked);
  Get<EventWindow>()->refreshed.Add(this, &This::ShowTime);
  ShowTime();
}

void This::ShowTime() {
  if (handler())
    timerText->SetText(PointEventPopup::HoursLeftText(TimeLeft::Until(handler()->TimeExpire())));
}

void This::OnCollectClicked() {
  collectButton->SetInteractable(false);
  if (!handler()) return Close();
  const Decimal coins = handler()->GetCoinReward(false);
  const int spins = handler()->GetSpinReward(false);
  if (!handler()->PayReward()) return Close();

  const Action flyCoins(this, [this, coins] {
    if (coins <= 0) return Close();
    coinsAnim->OnCompleteCallback = {this, &This::Close};
    coinsAnim->Play(App::Player()->credits() - coins, App::Player()->credits());
  });
  if (spins <= 0) return flyCoins();
  spinsAnim->PlayGain(spins, flyCoins);
}

void This::Close() {
  Get<EventWindow>()->Close();
}
