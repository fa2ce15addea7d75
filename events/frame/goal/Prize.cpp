#include "events/frame/goal/Prize.h"

#include "app/player/Ledger.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/golden/GoldenCurrencyIcon.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/EventHooks.h"

#include <optional>

using enum GameEventRewardType;

DESCRIBE(PrizeView, Component) {
  REQUIRED(picture, reward, rewardBonusGameLabel);
}

bool GrantPrize(const EventReward& prize, std::string_view source, Action markPaid,
                const std::string& once) {
  if (prize.isBonusGame())
    return EventHooks::Get().playBonusGame({prize.type, std::string(source), markPaid, {}});
  std::optional<Ledger::Once> paid;
  if (!once.empty() && prize.amount > Decimal()) paid.emplace(once);
  if (prize.amount <= Decimal() || !prize.Pay(source)) return false;
  markPaid();
  return true;
}

void PrizeView::Show(const EventReward& prize) {
  object()->SetActive(prize.type != None);
  if (prize.type == None) return;
  picture->SetSprite(prize.type == GoldenCurrency ? GoldenCurrencyIcon::OfThisGame()
                                                  : Sprites::Get(prize.picture()));
  reward->object()->SetActive(!prize.isBonusGame());
  reward->SetText(AmountText(prize.amount));
  rewardBonusGameLabel->object()->SetActive(prize.isBonusGame());
  rewardBonusGameLabel->SetText(prize.type == BonusWheel
                                    ? Localization::Localize("bonus_wheel_upper", "BONUS WHEEL")
                                    : Localization::Localize("bonus_spin_upper", "BONUS SPIN"));
}
