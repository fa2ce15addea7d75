#pragma once
// Shows cards of pets that were just given, over any screen: they appear one by one, in rows, and
// their bars grow. Its template is "features/pets/cardRewards".

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"
#include "features/pets/LXQPet.h"

class GiftRewardUI_PetCard;
struct PetCardInfo;

struct PetCardReward {
  const LXQPet* pet;
  Decimal startBalance, endBalance;  // of its cards
};

// A pet as the cards of gifts want it.
PetCardInfo CardOf(const LXQPet& pet);

class PetCardAnimationInstantiator : public Component {
 public:
  Ref<SceneObject> background;
  Ref<SceneObject> rows;  // a grid, whose columns say how many share a row
  SceneObject* petCardMoldkit = nullptr;
  Action OnCompleteCallback;

  void AddCard(const LXQPet& pet, const Decimal& startBalance, const Decimal& endBalance);
  void Play(std::vector<PetCardReward> rewards);
  void Play() { Play(std::exchange(petCards, {})); }

 private:
  Routine Collect(std::vector<PetCardReward> rewards);

  std::vector<PetCardReward> petCards;
};
