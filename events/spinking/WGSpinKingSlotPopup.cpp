#include "events/spinking/WGSpinKingSlotPopup.h"

#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/PetCardRewards.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "events/spinking/SpinKingReelsController.h"

using This = WGSpinKingSlotPopup;
using Handler = SpinKingEventHandler;
using Machine = SpinKingSlotMachine;

static const auto described = Describe<This, Component>("WGSpinKingSlotPopup")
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
                                  .Required("foodAnimControl", &This::foodAnimControl);

std::string_view This::GetSymbolSprite(Machine::SpinKingSymbol symbol) {
  constexpr std::string_view kSprites[] = {"",
                                           "events/spinking/coins",
                                           "ui/currencies/coin",
                                           "ui/currencies/apple",
                                           "events/spinking/card",
                                           "ui/currencies/food",
                                           "ui/currencies/gem"};
  return kSprites[symbol];
}

void This::OnCreated() {
  EventWindow* const frame = Get<EventWindow>();
  frame->refreshed.Add(this, &This::UpdateClock);
  spinBtn->clicked.Add(this, &This::Spin);
  no_spin_continue_btn->clicked.Add(frame, &EventWindow::Close);
  popupInfoBtn->Get<Button>()->clicked.Add(this, [this] {
    ftux_message_text->SetText(Localization::Localize(
        "spin_king_rules",
        "Find the word with the slot machine on it to earn a spin. The middle row wins!"));
    ftux_go->SetActive(!ftux_go->active());
  });
  ReelController->OnSpinReelStop.Add(this, &This::OnSpinReelStop);
}

void This::OnDisabled() {
  if (Handler::Instance) Handler::Instance->PayPrize();
}

void This::SetPlayFromLevelComplete(bool levelComplete) {
  constexpr std::string_view kExplained = "spinKing_popup_frux";
  const Handler& handler = *Handler::Instance;
  popupInfoBtn->SetActive(!levelComplete);
  footerTimer->SetActive(!levelComplete);
  no_spin_level_btn->object()->SetActive(!levelComplete);
  no_spin_continue_btn->object()->SetActive(levelComplete);
  UpdateProgress(false);
  const bool explains = levelComplete && handler.isBankedSpinsMax() && !Prefs::GetInt(kExplained);
  ftux_go->SetActive(explains);
  if (!explains) return;
  ftux_message_text->SetText(Format(
      Localization::Localize("spin_king_ftux",
                             "YOU'VE COLLECTED {0} SPINS! PRESS THE SPIN BUTTON TO WIN PRIZES!"),
      handler.econ.MaxBankedSpins));
  Prefs::SetInt(kExplained, 1);
}

void This::UpdateClock() {
  const std::string left = TimeLeft::Ticking(Get<EventWindow>()->handler()->GetTimeLeft());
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

void This::Spin() {
  Handler* const handler = Handler::Instance;
  if (!handler || !spinBtn->interactable()) return;
  ftux_go->SetActive(false);
  if (handler->BankedSpins() == 0 && !handler->QAHACK_FreeSpins) {
    window->SetActive(false);
    return no_spin_popup->SetActive(true);
  }
  spinBtn->SetInteractable(false);
  spinResult = handler->Spin();
  ReelController->StartSpin();
  UpdateProgress(true);
}

void This::OnSpinReelStop(int reel) {
  if (reel != Machine::NumberOfReel - 1 || !Handler::Instance) return;
  if (spinResult.SType == Machine::NoReward) return spinBtn->SetInteractable(true);
  Handler::Instance->PayPrize();
  PlayEventSound("SpinKingWin");
  reward_.Stop();
  reward_ = StartRoutine(ShowReward());
}

Routine This::ShowReward() {
  spin_result_icon->SetSprite(GetSymbolSprite(Machine::SymbolOf(spinResult.SType)));
  spin_result_text->SetText(ToText(spinResult.Reward));
  co_await Tween::Scale(spin_result_go, 1.f, 0.2f);
  FlyIn();
  co_await Seconds(1);
  spinBtn->SetInteractable(true);
  co_await Seconds(0.5f);
  co_await Tween::Scale(spin_result_go, 0.f, 0.3f);
}

void This::FlyIn() {
  RewardCollector& collector = *Get<EventWindow>()->collector;
  const PetCardRewards* const pets = PetCardRewards::OfThisGame();
  if (spinResult.SType == Machine::Apples) return collector.Show(0, spinResult.Reward);
  if (spinResult.SType == Machine::Food) return foodAnimControl->PlayGain(spinResult.Reward);
  if (spinResult.SType == Machine::Cards && pets && Handler::Instance)
    return pets->Show({{Handler::Instance->petCard, spinResult.Reward}}, *object(), {});
  collector.Show(spinResult.Reward, 0);
}
