#include "events/frame/kit/PetCardRewards.h"

const PetCardRewards* PetCardRewards::OfThisGame() {
  return Provider()();
}

Question<const PetCardRewards*>& PetCardRewards::Provider() {
  static auto& question = *new Question<const PetCardRewards*>("PetCardRewards.Provider");
  return question;
}
