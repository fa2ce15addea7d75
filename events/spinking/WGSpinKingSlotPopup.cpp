/*
 * Runs a spin from the button to the reward. Spin takes the outcome from the handler and starts
 * the reels; when the last reel stops, OnSpinReelStop has the prize paid and starts ShowReward,
 * which calls FlyIn for the animation that fits the prize. The outcome waits in spinResult
 * meanwhile. Whether spinBtn is interactable serves as the lock: Spin turns it off, and a losing
 * stop or ShowReward turns it on again.
 */
#include "events/spinking/WGSpinKingSlotPopup.h"

#include "app/player/Prefs.h"
#include "common/AmountText.h"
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
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/PetCardRewards.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "events/spinking/SpinKingReelsController.h"
#include "ui/audio/Play.h"

DESCRIBE(WGSpinKingSlotPopup, Component) {
  REQUIRED(window, progressBar, spin_result_go, spin_result_text, spin_result_icon, popupInfoBtn,
           footerTimer, no_spin_popup, no_spin_level_btn, no_spin_continue_btn, ftux_go,
           ftux_message_text, text_progress, time_left_text, spinBtn, ReelController, prizes, rules,
           counters, no_spin_close_btn, ftux_spinBtn, coinsAnimControl, goldCurrencyAnimControl,
           gemAnimControl, foodAnimControl);
  // apple_sprite is not among these, since InitKestrelSingleton takes it from the golden currency
  // of the game.
  FIELDS(big_coin_sprite, small_coin_sprite, card_sprite, food_sprite, gem_sprite);
}

void WGSpinKingSlotPopup::InitKestrelSingleton() {
  apple_sprite = GoldenCurrencyIcon::OfThisGame();
  Get<EventWindow>()->refreshed.Add(this, &WGSpinKingSlotPopup::UpdateClock);
  spinBtn->clicked.Add(this, &WGSpinKingSlotPopup::Spin);
  ftux_spinBtn->clicked.Add(this, &WGSpinKingSlotPopup::Spin);
  no_spin_continue_btn->clicked.Add(this, &WGSpinKingSlotPopup::Close);
  popupInfoBtn->Get<Button>()->clicked.Add(this, [this] { rules->SetActive(!rules->active()); });
  ReelController->OnSpinReelStop.Add(this, &WGSpinKingSlotPopup::OnSpinReelStop);
  if (const PetCardRewards* const pets = PetCardRewards::OfThisGame())
    petsCardAnimControl = pets->MakeCounter(*counters);
  // Must come after apple_sprite is set, because the line for Apples reads it through
  // GetSymbolSprite.
  ListPrizes();
}

void WGSpinKingSlotPopup::Close() {
  Get<EventWindow>()->Close();
}

void WGSpinKingSlotPopup::OnDisabled() {
  // Covers a window that goes away while the reels still turn, before OnSpinReelStop has asked for
  // the payment. It also runs after a spin that was paid there, so it relies on PayPrize not
  // paying the same spin twice.
  if (SpinKingEventHandler::Instance) SpinKingEventHandler::Instance->PayPrize();
}

// ---- what it shows ----

SpriteRef WGSpinKingSlotPopup::GetSymbolSprite(SpinKingSlotMachine::SpinKingSymbol symbol) const {
  // In the order of SpinKingSymbol, whose value is the index; NON has no sprite.
  const SpriteRef symbolSprites[] = {nullptr,     big_coin_sprite, small_coin_sprite, apple_sprite,
                                     card_sprite, food_sprite,     gem_sprite};
  return symbolSprites[symbol];
}

void WGSpinKingSlotPopup::ListPrizes() {
  for (const auto& [type, amount, weight] : SpinKingSlotMachine::outComesConfig) {
    // A losing spin is no prize, and a kind that this game cannot give is not promised.
    if (type == SpinKingSlotMachine::NoReward || !SpinKingEventHandler::CanBeWon(type)) continue;
    const SceneObject* const line = Resources::Make("events/spinking/prize", prizes);
    int reel = 0;
    // Each Image below the line is taken for a symbol, in order, so the prefab can hold no other
    // pictures. BigCoin2 covers two reels: the first two images show a big coin, those after them
    // are hidden, and the label reads +10.
    for (Image* const symbol : line->GetAllBelow<Image>(true)) {
      symbol->SetSprite(GetSymbolSprite(SpinKingSlotMachine::SymbolOf(type)));
      symbol->object()->SetActive(reel++ < SpinKingSlotMachine::ReelsOf(type));
    }
    line->GetBelow<Label>(true)->SetText(Concat("+", AmountText(amount)));
  }
}

// Set once the first-time message has been shown or a spin has been made; either one keeps the
// message from coming again.
static constexpr std::string_view kExplained = "spinKing_popup_frux";

// Sets the window up for one of its two uses, after a level or opened by itself. The handler must
// exist, as it is used without a check. The flag is kept because Spin needs it later to choose the
// buttons of the popup for an empty bank.
void WGSpinKingSlotPopup::SetPlayFromLevelComplete(bool levelComplete) {
  const SpinKingEventHandler& handler = *SpinKingEventHandler::Instance;
  levelComplete_ = levelComplete;
  popupInfoBtn->SetActive(!levelComplete);
  footerTimer->SetActive(!levelComplete);
  no_spin_level_btn->object()->SetActive(!levelComplete);
  no_spin_continue_btn->object()->SetActive(levelComplete);
  UpdateProgress(false);
  // The message names the full bank as the number of spins collected, so it waits until the bank
  // is full.
  const bool explains = levelComplete && handler.isBankedSpinsMax() && !Prefs::GetInt(kExplained);
  ftux_go->SetActive(explains);
  // The message brings its own spin button, ftux_spinBtn, so the usual one hides until Spin shows
  // it again.
  spinBtn->object()->SetActive(!explains);
  if (!explains) return;
  ftux_message_text->SetText(Format(
      Localization::Localize("spin_king_ftux",
                             "YOU'VE COLLECTED {0} SPINS! PRESS THE SPIN BUTTON TO WIN PRIZES!"),
      handler.econ.MaxBankedSpins));
  // Stored as soon as the message is up, so a player who closes the window without spinning does
  // not see it again.
  Prefs::SetInt(kExplained, 1);
}

void WGSpinKingSlotPopup::UpdateClock() {
  const std::string left = TimeLeft::Ticking(SpinKingEventHandler::Instance->GetRemainingTime());
  // A colon at index 1 means a single leading digit, which gets a zero in front: 5:09:30 becomes
  // 05:09:30, while 12:09:30 only gets the space.
  time_left_text->SetText(Concat(Localization::Localize("spin_king_ends", "SPIN KING ENDS:"),
                                 left.find(':') == 1 ? " 0" : " ", left));
}

void WGSpinKingSlotPopup::UpdateProgress(bool animate) {
  const EventProgress bank = *SpinKingEventHandler::Instance->GetProgressBar();
  Slider* const bar = progressBar->Get<Slider>();
  // Holds the bar by value because the tween goes on calling it after UpdateProgress has returned.
  // The fill is hidden at 0 so that an empty bar shows no remnant of it.
  const auto fill = [bar](float value) {
    bar->SetValue(value);
    bar->fill->SetActive(value > 0);
  };
  text_progress->SetText(bank.text);
  if (!animate) return fill(bank.value);
  Tween::Number(bar, bar->value(), bank.value, 0.3f, fill).SetEase(Ease::kLinear);
}

// ---- a spin ----

void WGSpinKingSlotPopup::Spin() {
  SpinKingEventHandler* const handler = SpinKingEventHandler::Instance;
  // ftux_spinBtn leads here too, so the state of spinBtn is checked here and not left to the
  // button that was pressed.
  if (!handler || !spinBtn->interactable()) return;
  ftux_go->SetActive(false);
  rules->SetActive(false);
  spinBtn->object()->SetActive(true);
  // With an empty bank nothing is drawn and the lock is not taken; the window makes way for the
  // popup that says so. After a level its close button is hidden, as SetPlayFromLevelComplete
  // offers the continue button there.
  if (handler->BankedSpins() == 0 && !handler->QAHACK_FreeSpins) {
    window->SetActive(false);
    no_spin_close_btn->SetActive(!levelComplete_);
    return no_spin_popup->SetActive(true);
  }
  spinBtn->SetInteractable(false);
  Prefs::SetInt(kExplained, 1);  // who has spun knows how
  // Comes before UpdateProgress, so that the bar moves to what the bank holds after this spin.
  spinResult = handler->Spin();
  ReelController->StartSpin();
  PlaySound("SpinKingRun");
  UpdateProgress(true);
}

void WGSpinKingSlotPopup::GetNewPet() {
  // Without a pet counter there is no card to choose, and petCard stays as it was.
  if (!petsCardAnimControl) return;
  petCard = PetCardRewards::OfThisGame()->GetRandomPet();
  petsCardAnimControl->Setup(petCard);
}

void WGSpinKingSlotPopup::OnSpinReelStop(int reel) {
  // The reels report one by one; with three of them only index 2 goes on. The reels must therefore
  // stop in order, or the reward would show while another still turns.
  if (reel != SpinKingSlotMachine::NumberOfReel - 1 || !SpinKingEventHandler::Instance) return;
  if (spinResult.SType == SpinKingSlotMachine::NoReward) return spinBtn->SetInteractable(true);
  if (spinResult.SType == SpinKingSlotMachine::Cards) GetNewPet();
  // Paid before the show begins, so closing the window during the animation costs the player
  // nothing. GetNewPet has to run first, since the chosen card goes along with the payment.
  SpinKingEventHandler::Instance->PayPrize(petCard);
  PlaySound("SpinKingWin");
  ReelController->PopSymbols(SpinKingSlotMachine::SymbolOf(spinResult.SType));
  // The button works again before the last reward has shrunk away, so an earlier show may still be
  // running and would fight over the same scale.
  reward_.Stop();
  reward_ =
      StartRoutine(ShowReward(GetSymbolSprite(SpinKingSlotMachine::SymbolOf(spinResult.SType)),
                              spinResult.Reward, {this, &WGSpinKingSlotPopup::FlyIn}));
}

// The reward grows for 0.2 seconds, and onComplete runs at full size, not at the end of the
// routine. The button comes back one second after that, and the reward stays half a second longer
// before it shrinks for 0.3, about two seconds in all.
Routine WGSpinKingSlotPopup::ShowReward(SpriteRef icon, int amount, Action onComplete) {
  spin_result_icon->SetSprite(icon);
  spin_result_text->SetText(AmountText(amount));
  co_await Tween::Scale(spin_result_go, 1.f, 0.2f);
  onComplete();
  co_await Seconds(1);
  spinBtn->SetInteractable(true);
  co_await Seconds(0.5f);
  co_await Tween::Scale(spin_result_go, 0.f, 0.3f);
}

// Only plays the gain, since PayPrize has been called by now. A Cards prize without a pet counter
// shows no flight, and the coin types share the default branch.
void WGSpinKingSlotPopup::FlyIn() {
  constexpr Vec2 kBelowReward{0, -230};  // where they hide neither it nor the middle row
  const int amount = spinResult.Reward;
  SceneObject* const origin = spin_result_icon->object();
  switch (spinResult.SType) {
    case SpinKingSlotMachine::Apples:
      return goldCurrencyAnimControl->PlayGain(amount, {}, origin);
    case SpinKingSlotMachine::Food:
      return foodAnimControl->PlayGain(amount, {}, origin);
    case SpinKingSlotMachine::Gems:
      return gemAnimControl->PlayGain(amount, {}, origin);
    case SpinKingSlotMachine::Cards:
      if (petsCardAnimControl) petsCardAnimControl->PlayGain(amount, origin);
      return;
    default:
      coinsAnimControl->SetCoinStartPosition(spin_result_go->ToWorld(kBelowReward));
      coinsAnimControl->PlayGain(amount);
  }
}
