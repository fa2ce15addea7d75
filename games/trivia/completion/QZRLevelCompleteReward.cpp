#include "games/trivia/completion/QZRLevelCompleteReward.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/cardpick/CardFace.h"

using This = QZRLevelCompleteReward;
static const auto described = Describe<This, Component>("QZRLevelCompleteReward")
                                  .Required("rewardDescText", &This::rewardDescText)
                                  .Required("rewardValueText", &This::rewardValueText)
                                  .Required("rewardCurrencyImage", &This::rewardCurrencyImage)
                                  .Required("cardMultiImage", &This::cardMultiImage)
                                  .Field("coinSprite", &This::coinSprite)
                                  .Field("starSprite", &This::starSprite)
                                  .Field("gemSprite", &This::gemSprite);

void This::Init(const QZRLevelReward& reward) {
  rewardDescText->SetText(reward.desc);
  rewardValueText->SetText(ToText(reward.value));
  rewardCurrencyImage->SetSprite(reward.Choose(coinSprite, starSprite, gemSprite));
  cardMultiImage->object()->SetActive(reward.cardMulti > 0);
  if (reward.cardMulti > 0) cardMultiImage->Show(reward.cardMulti);
}

SceneObject* This::rewardCurrencyLocation() const {
  return rewardCurrencyImage->object();
}
