/*
 * Fills one reward row with its text, shortened amount, currency sprite and optional multiplier
 * card, and gives out the object of its currency image.
 */
#include "games/trivia/completion/QZRLevelCompleteReward.h"

#include "common/AmountText.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/cardpick/CardFace.h"

DESCRIBE(QZRLevelCompleteReward, Component) {
  REQUIRED(rewardDescText, rewardValueText, rewardCurrencyImage, cardMultiImage);
  FIELDS(coinSprite, starSprite, gemSprite);
}

void QZRLevelCompleteReward::Init(const QZRLevelReward& reward) {
  rewardDescText->SetText(reward.desc);
  rewardValueText->SetText(AmountText(reward.value));
  // The arguments must keep the order coins, stars, gems that Choose expects.
  rewardCurrencyImage->SetSprite(reward.Choose(coinSprite, starSprite, gemSprite));
  // Set both ways, so a row filled again without a card also hides the old one.
  cardMultiImage->object()->SetActive(reward.cardMulti > 0);
  if (reward.cardMulti > 0) cardMultiImage->Show(reward.cardMulti);
}

SceneObject* QZRLevelCompleteReward::rewardCurrencyLocation() const {
  return rewardCurrencyImage->object();
}
