/*
 * Turns an opened bonus game into a kept winning and pays it out. The two rewards open the wheel
 * or the slot machine through Play, which records the game and gives the popup the id and name
 * under which it was kept. The subclass later calls PayCoins or PayGoldenCurrency, which take that
 * game by its id and give the amount. AnnouncePrize and the two Show methods merely display what
 * has been paid.
 */
#include "events/bonus/BonusGamePopup.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/due/Winnings.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Ledger.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/ui/graphics/Label.h"
#include "events/bonus/BonusGameSlotMachinePopup.h"
#include "events/bonus/BonusGameWheelPopup.h"
#include "events/frame/WordGameEventsController.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(BonusGamePopup, Component) {
  REQUIRED(coinsAnim, invitation, prize, prizeInCoins, prizeInGolden, prizeText);
}

// The game is the player's from now on, whatever becomes of the event that it was won in: one that
// is left before its spin waits in the lobby.
static bool Play(BonusGamePopup* popup, std::string_view type, std::string_view source,
                 const std::string& once, const Action& paid) {
  // Returning here leaves paid uncalled and records nothing, so the caller learns that no game was
  // opened.
  if (!popup) return false;
  if (!source.empty()) popup->trackEventSource = source;
  WonPrize game{.id = Concat("bonus game ", Orders::NewId()),
                .wonIn = ToUpper(Localization::Localize("won_bonus_game", "A bonus game")),
                .source = popup->trackEventSource,
                .things = {{std::string(type), 1}}};
  game.name = once.empty() ? game.id : once;  // he may open it on another device, or here again
  paid();
  Winnings::Keep(game, popup);
  popup->id = game.id;
  popup->name = game.name;
  return true;
}
static constexpr Rewards::Words kInWords = {"won_bonus_game", "A bonus game"};
// The same key names the reward here and the thing that Play records, so the two must be kept
// alike.
static const Rewards::Game wheelAsReward(
    kAllGames, "bonus_wheel",
    [](std::string_view source, const std::string& once, Action paid) {
      return Play(MetaGame().ShowNext<BonusGameWheelPopup>(), "bonus_wheel", source, once, paid);
    },
    kInWords);
static const Rewards::Game slotsAsReward(
    kAllGames, "bonus_spin",
    [](std::string_view source, const std::string& once, Action paid) {
      return Play(MetaGame().ShowNext<BonusGameSlotMachinePopup>(), "bonus_spin", source, once,
                  paid);
    },
    kInWords);

// Pure virtual in the class, yet it needs a body, because the destructors of the subclasses call
// it.
BonusGamePopup::~BonusGamePopup() = default;

void BonusGamePopup::SetOnClose(Action action) {
  Get<KVQWindow>()->WhenClosed(std::move(action));
}

void BonusGamePopup::PayCoins(int amount) {
  // Held until the method returns, so the kept game is taken in the same scope in which its prize
  // is given; Play must have set id by then.
  const Winnings::Taking game(id);
  Rewards::Give("credits", amount, {trackEventSource, game_}, Rewards::kFlies);
  // The new balance is announced when the window closes, not at the payment, which comes before
  // the prize is shown.
  SetOnClose([] { CurrencyController::HandleBalanceChanged(CurrencyType::credits); });
}

void BonusGamePopup::PayGoldenCurrency(int amount) {
  const Winnings::Taking game(id);
  Rewards::Give("golden_plain", amount, {trackEventSource, game_});
  // Besides the balance notice, the events controller hears of the gain, if there is one when the
  // window closes.
  SetOnClose([] {
    NotificationCenter::DefaultCenter()->PostNotification(VazezeZudozaZuvivir::Instance(),
                                                          VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
    if (auto* const events = WordGameEventsController::Instance())
      events->OnBonusGameGoldCurrencyRewardGranted();
  });
}

void BonusGamePopup::AnnouncePrize(int amount, bool coins) {
  invitation->SetActive(false);
  prizeText->SetText(AmountText(amount));
  prizeInCoins->SetActive(coins);
  prizeInGolden->SetActive(!coins);
  prize->SetActive(true);
}

void BonusGamePopup::ShowCoins(int amount, Action then) {
  coinsAnim->PlayGain(amount, std::move(then), prize);
}

void BonusGamePopup::ShowGoldenCurrency(CurrencyCollectAnimationInstantiator& counter, int amount,
                                        Action then) {
  if (amount == 0) return then();  // nothing would ever arrive
  counter.PlayGain(amount, std::move(then), prize);
}
