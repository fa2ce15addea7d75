#include "events/frame/kit/PetCardRewards.h"

#include "app/behavior/MetaGameBehavior.h"

const PetCardRewards* PetCardRewards::OfThisGame() {
  return MetaGame().supportsPets() ? Provider()() : nullptr;
}

Question<const PetCardRewards*>& PetCardRewards::Provider() {
  static auto& question = *new Question<const PetCardRewards*>("PetCardRewards.Provider");
  return question;
}
