#include "events/spinking/WGSpinKingSlotPopup.h"

#include "app/App.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/golden/GoldenCurrencyIcon.h"
#include "engine/scene/Resources.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/PetCardRewards.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "events/spinking/SpinKingReelsController.h"

using This = WGSpinKingSlotPopup;
using Handler = SpinKingEventHandler;
using Machine = SpinKingSlotMachine;

static const auto described =
    Describe<This, Component>("WGSpinKingSlotPopup")
        .Required("window", &This::window)
        .Required("progressBar", &This::progressBar)
        .Required("spin_result_go", &This::spin_result_go)
        .Required("spin_result_text", &This::spin_result_text)
        .Required("spin_result_icon", &This::spin_result_icon)
        .Required("popupInfoBtn", &This::popupInfoBtn)
        .Required("footerTimer", &This::footerTimer)
        .Required("no_spin_popup", &This::no_spin_popup)
        .Required("no_spin_level_btn", &This::no_spin_level_btn)
        .Required("no_spin_continue_btn", &This::no_spin_continue_btn)
        .Required("ftux_go", &This::ftux_go)
        .Required("ftux_message_text", &This::ftux_message_text)
        .Required("text_progress", &This::text_progress)
        .Required("time_left_text", &This::time_left_text)
        .Required("spinBtn", &This::spinBtn)
        .Required("ReelController", &This::ReelController)
        .Required("prizes", &This::prizes)
        .Required("rules", &This::rules)
        .Required("counters", &This::counters)
        .Required("no_spin_close_btn", &This::no_spin_close_btn)
        .Required("ftux_spinBtn", &This::ftux_spinBtn)
        .Required("coinsAnimControl", &This::coinsAnimControl)
        .Required("goldCurrencyAnimControl", &This::goldCurrencyAnimControl)
        .Required("gemAnimControl", &This::gemAnimControl)
        .Required("foodAnimControl", &This::foodAnimControl)
        .Field("big_coin_sprite", &This::big_coin_sprite)
        .Field("small_coin_sprite", &This::small_coin_sprite)
        .Field("card_sprite", &This::card_sprite)
        .Field("food_sprite", &This::food_sprite)
        .Field("gem_sprite", &This::gem_sprite);

void This::InitKestrelSingleton() {
  apple_sprite = GoldenCurrencyIcon::OfThisGame();
  Get<EventWindow>()->refreshed.Add(this, &This::UpdateClock);
  spinBtn->clicked.Add(this, &This::Spin);
  ftux_spinBtn->clicked.Add(this, &This::Spin);
  no_spin_continue_btn->clicked.Add(this, &This::Close);
  popupInfoBtn->Get<Button>()->clicked.Add(this, [this] { rules->SetActive(!rules->active()); });
  ReelController->OnSpinReelStop.Add(this, &This::OnSpinReelStop);
  if (const PetCardRewards* const pets = PetCardRewards::OfThisGame())
    petsCardAnimControl = pets->MakeCounter(*counters);
  ListPrizes();
}

void This::Close() {
  Get<EventWindow>()->Close();
}

void This::OnDisabled() {
  if (!Handler::Instance) return;
  Handler::Instance->PayPrize();
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);  // also without a flight
}

// ---- what it shows ----

SpriteRef This::GetSymbolSprite(Machine::SpinKingSymbol symbol) const {
  const SpriteRef symbolSprites[] = {nullptr,     big_coin_sprite, small_coin_sprite, apple_sprite,
                                     card_sprite, food_sprite,     gem_sprite};
  return symbolSprites[symbol];
}

void This::ListPrizes() {
  for (const auto& [type, amount, weight] : Machine::outComesConfig) {
    if (type == Machine::NoReward || !Handler::CanBeWon(type)) continue;
    const SceneObject* const line = Resources::Make("events/spinking/prize", prizes);
    int reel = 0;
    for (Image* const symbol : line->GetAllBelow<Image>(true)) {
      symbol->SetSprite(GetSymbolSprite(Machine::SymbolOf(type)));
      symbol->object()->SetActive(reel++ < Machine::ReelsOf(type));
    }
    line->GetBelow<Label>(true)->SetText(Concat("+", amount));
  }
}

void This::SetPlayFromLevelComplete(bool levelComplete) {
  constexpr std::string_view kExplained = "spinKing_popup_frux";
  const Handler& handler = *Handler::Instance;
  levelComplete_ = levelComplete;
  popupInfoBtn->SetActive(!levelComplete);
  footerTimer->SetActive(!levelComplete);
  no_spin_level_btn->object()->SetActive(!levelComplete);
  no_spin_continue_btn->object()->SetActive(levelComplete);
  UpdateProgress(false);
  const bool explains = levelComplete && handler.isBankedSpinsMax() && !Prefs::GetInt(kExplained);
  ftux_go->SetActive(explains);
  spinBtn->object()->SetActive(!explains);
  if (!explains) return;
  ftux_message_text->SetText(Format(
      Localization::Localize("spin_king_ftux",
                             "YOU'VE COLLECTED {0} SPINS! PRESS THE SPIN BUTTON TO WIN PRIZES!"),
      handler.econ.MaxBankedSpins));
  Prefs::SetInt(kExplained, 1);
}

void This::UpdateClock() {
  const std::string left = TimeLeft::Ticking(Handler::Instance->GetRemainingTime());
  time_left_text->SetText(Concat(Localization::Localize("spin_king_ends", "SPIN KING ENDS:"),
                                 left.find(':') == 1 ? " 0" : " ", left));
}

void This::UpdateProgress(bool animate) {
  const EventProgress bank = *Handler::Instance->GetProgressBar();
  Slider* const bar = progressBar->Get<Slider>();
  const auto fill = [bar](float value) {
    bar->SetValue(value);
    bar->fill->SetActive(value > 0);
  };
  text_progress->SetText(bank.text);
  if (!animate) return fill(bank.value);
  Tween::Number(bar, bar->value(), bank.value, 0.3f, fill).SetEase(Ease::kLinear);
}

// ---- a spin ----

void This::Spin() {
  Handler* const handler = Handler::Instance;
  if (!handler || !spinBtn->interactable()) return;
  ftux_go->SetActive(false);
  rules->SetActive(false);
  spinBtn->object()->SetActive(true);
  if (handler->BankedSpins() == 0 && !handler->QAHACK_FreeSpins) {
    window->SetActive(false);
    no_spin_close_btn->SetActive(!levelComplete_);
    return no_spin_popup->SetActive(true);
  }
  spinBtn->SetInteractable(false);
  spinResult = handler->Spin();
  ReelController->StartSpin();
  PlayEventSound("SpinKingRun");
  UpdateProgress(true);
}

void This::GetNewPet() {
  if (!petsCardAnimControl) return;
  petCard = PetCardRewards::OfThisGame()->GetRandomPet();
  petsCardAnimControl->Setup(petCard);
}

void This::OnSpinReelStop(int reel) {
  if (reel != Machine::NumberOfReel - 1 || !Handler::Instance) return;
  if (spinResult.SType == Machine::NoReward) return spinBtn->SetInteractable(true);
  if (spinResult.SType == Machine::Cards) GetNewPet();
  Handler::Instance->PayPrize(petCard);
  PlayEventSound("SpinKingWin");
  ReelController->PopSymbols(Machine::SymbolOf(spinResult.SType));
  reward_.Stop();
  reward_ = StartRoutine(ShowReward(GetSymbolSprite(Machine::SymbolOf(spinResult.SType)),
                                    spinResult.Reward, {this, &This::FlyIn}));
}

Routine This::ShowReward(SpriteRef icon, int amount, Action onComplete) {
  spin_result_icon->SetSprite(icon);
  spin_result_text->SetText(ToText(amount));
  co_await Tween::Scale(spin_result_go, 1.f, 0.2f);
  onComplete();
  co_await Seconds(1);
  spinBtn->SetInteractable(true);
  co_await Seconds(0.5f);
  co_await Tween::Scale(spin_result_go, 0.f, 0.3f);
}

void This::FlyIn() {
  constexpr Vec2 kBelowReward{0, -230};  // where they hide neither it nor the middle row
  const int amount = spinResult.Reward;
  SceneObject* const origin = spin_result_icon->object();
  switch (spinResult.SType) {
    case Machine::Apples:
      return goldCurrencyAnimControl->PlayGain(amount, {}, origin);
    case Machine::Food:
      return foodAnimControl->PlayGain(amount, {}, origin);
    case Machine::Gems:
      return gemAnimControl->PlayGain(amount, {}, origin);
    case Machine::Cards:
      if (petsCardAnimControl) petsCardAnimControl->PlayGain(amount, origin);
      return;
    default:
      coinsAnimControl->SetCoinStartPosition(spin_result_go->ToWorld(kBelowReward));
      coinsAnimControl->Play(App::Player()->credits() - amount, App::Player()->credits());
  }
}
