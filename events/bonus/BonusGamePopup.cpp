#include "events/bonus/BonusGamePopup.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/due/Winnings.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/ui/graphics/Label.h"
#include "events/bonus/BonusGameSlotMachinePopup.h"
#include "events/bonus/BonusGameWheelPopup.h"
#include "events/frame/EventHooks.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventReward.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(BonusGamePopup, Component) {
  REQUIRED(coinsAnim, invitation, prize, prizeInCoins, prizeInGolden, prizeText);
}

static BonusGamePopup* Open(GameEventRewardType game) {
  if (game == GameEventRewardType::BonusWheel) return MetaGame().ShowNext<BonusGameWheelPopup>();
  return MetaGame().ShowNext<BonusGameSlotMachinePopup>();
}

// The game is the player's from now on, whatever becomes of the event that it was won in: one that
// is left before its spin waits in the lobby.
static bool Play(const BonusGameRequest& request) {
  BonusGamePopup* const popup = Open(request.game);
  if (!popup) return false;
  if (!request.source.empty()) popup->trackEventSource = request.source;
  WonPrize game{.id = Concat("bonus game ", Orders::NewId()),
                .wonIn = ToUpper(Localization::Localize("won_bonus_game", "A bonus game")),
                .source = popup->trackEventSource};
  EventReward{request.game, 1}.AddTo(game);
  Winnings::Keep(game, popup);
  request.onRewarded();
  popup->OnRewarded = [id = game.id] { Winnings::Remove(id); };
  popup->SetOnClose(request.onClosed);
  return true;
}
static const Answer plays(kAllGames, EventHooks::Get().playBonusGame, &Play);
static constexpr Rewards::Words kInWords = {"won_bonus_game", "A bonus game"};
static const Rewards::Game wheelAsReward(
    kAllGames, "bonus_wheel",
    [](std::string_view source, Action paid) {
      return Play({GameEventRewardType::BonusWheel, std::string(source), paid, {}});
    },
    kInWords);
static const Rewards::Game slotsAsReward(
    kAllGames, "bonus_spin",
    [](std::string_view source, Action paid) {
      return Play({GameEventRewardType::BonusSlots, std::string(source), paid, {}});
    },
    kInWords);

BonusGamePopup::~BonusGamePopup() = default;

void BonusGamePopup::SetOnClose(Action action) {
  Get<KVQWindow>()->WhenClosed(std::move(action));
}

void BonusGamePopup::PayCoins(int amount) {
  Rewards::Give("credits", amount, {trackEventSource, game_});
  Settle();
}

void BonusGamePopup::PayGoldenCurrency(int amount) {
  Rewards::Give("golden_plain", amount, {trackEventSource, game_});
  SetOnClose([] {
    NotificationCenter::DefaultCenter()->PostNotification(VazezeZudozaZuvivir::Instance(),
                                                          VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
    if (auto* const events = WordGameEventsController::Instance())
      events->OnBonusGameGoldCurrencyRewardGranted();
  });
  Settle();
}

void BonusGamePopup::AnnouncePrize(int amount, bool coins) {
  invitation->SetActive(false);
  prizeText->SetText(AmountText(amount));
  prizeInCoins->SetActive(coins);
  prizeInGolden->SetActive(!coins);
  prize->SetActive(true);
}

void BonusGamePopup::Settle() {
  Guard::Call(std::exchange(OnRewarded, {}));
}

void BonusGamePopup::ShowCoins(int amount, Action then) {
  coinsAnim->PlayGain(amount, std::move(then), prize);
}

void BonusGamePopup::ShowGoldenCurrency(CurrencyCollectAnimationInstantiator& counter, int amount,
                                        Action then) {
  if (amount == 0) return then();  // nothing would ever arrive
  counter.PlayGain(amount, std::move(then), prize);
}
