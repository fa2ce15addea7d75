#pragma once
// For events that show of which pet the cards are. Others give "pet_cards" (app/Rewards.h).
// The pets answer from their own folder; where nobody does, an event gives something else.

#include "app/Steps.h"
#include "engine/data/Json.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

// The cards of one pet as a counter, for a window in which they are won again and again.
class PetCardCounter : public Component {
 public:
  virtual void Setup(std::string_view pet) = 0;                // with the cards that it has now
  virtual void PlayGain(int amount, SceneObject* origin) = 0;  // of those given since
};

struct PetCardRewards {
  using Cards = std::vector<std::pair<std::string, int>>;  // how many, by the name of the pet

  static const PetCardRewards* OfThisGame();  // none in a game without pets
  static inline Lasting<Question<const PetCardRewards*>> Provider{"PetCardRewards.Provider"};

  virtual ~PetCardRewards() = default;
  virtual std::string GetRandomPet() const = 0;
  virtual void RewardPetCards(int amount, std::string_view pet, std::string_view source,
                              std::string_view subSource, const Json& facts = {}) const = 0;
  // Lets cards that were given already be collected, on that object.
  virtual void Show(const Cards& cards, SceneObject& on, Action then) const = 0;
  virtual PetCardCounter* MakeCounter(SceneObject& on) const = 0;  // unseen until a gain
};
