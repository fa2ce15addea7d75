/*
 * Fills the view of one prize with its picture and either an amount or the name of a bonus game.
 * Each call sets both labels anew, so the view can be used again for another prize.
 */
#include "events/frame/goal/Prize.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/golden/GoldenCurrencyIcon.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

using enum GameEventRewardType;

DESCRIBE(PrizeView, Component) {
  REQUIRED(picture, reward, rewardBonusGameLabel);
}

void PrizeView::Show(const EventReward& prize) {
  object()->SetActive(prize.type != None);
  // Returns before a picture is looked up, as there is none to show.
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
