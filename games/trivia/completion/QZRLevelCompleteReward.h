#pragma once
// One row among the rewards of a quiz: what for, how much of which currency, and the card that
// multiplied it.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"
#include "features/gifts/GiftReward.h"

#include <string>

class CardFace;
class QZRExpert;

// Nothing uses this yet. A part of a chapter's gift that may be an expert's cards.
struct QZRChapterReward : GiftReward {
  const QZRExpert* expertReward = nullptr;
};

struct QZRLevelReward {
  enum class RewardType { coins, stars, gems };
  using enum RewardType;

  std::string desc;
  int value = 0;
  RewardType rewardType = coins;
  int cardMulti = 0;  // below 1: no card shows

  // The one that belongs to its currency.
  template <class T>
  const T& Choose(const T& ofCoins, const T& ofStars, const T& ofGems) const {
    if (rewardType == RewardType::coins) return ofCoins;
    return rewardType == RewardType::stars ? ofStars : ofGems;
  }
};

class QZRLevelCompleteReward : public Component {
 public:
  Ref<Label> rewardDescText, rewardValueText;
  Ref<Image> rewardCurrencyImage;
  Ref<CardFace> cardMultiImage;
  SpriteRef coinSprite, starSprite, gemSprite;

  void Init(const QZRLevelReward& reward);
  SceneObject* rewardCurrencyLocation() const;
};
