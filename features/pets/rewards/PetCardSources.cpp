// Cards of pets for those who give them without knowing the pets: gifts, events and purchases.

#include "app/Rewards.h"
#include "app/behavior/WindowRoutes.h"
#include "common/Localization.h"
#include "engine/scene/Resources.h"
#include "events/frame/kit/PetCardRewards.h"
#include "features/gifts/GiftHooks.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/rewards/PetCardAnimationInstantiator.h"
#include "features/pets/rewards/PetsCardStatView.h"
#include "ui/popups/WGMessageFlyout.h"

namespace {

// Needs a manager and does not test for one: the two answers at the end hand out inGifts and
// inEvents only while it exists.
std::string RandomName() {
  return ToText(LXQPetsManager::Instance()->GetRandomPet().Info.Name);
}

// Holds no state of its own. Pets cross this border as names, which are looked up again on each
// call, so the gifts never hold a pet.
struct InGifts : GiftHooks::Pets {
  std::string GetRandomPet() const override { return RandomName(); }
  bool WantCards() const override {
    // The pet comes from a call of its own, not from the name that GetRandomPet gave before. Cards
    // are wanted when that pet is below its top level.
    return !LXQPetsManager::IsPetMaxLevel(LXQPetsManager::Instance()->GetRandomPet());
  }
  PetCardInfo Card(std::string_view name) const override {
    const LXQPet* const pet = LXQPetsManager::GetPetByName(name);
    // A name that matches no pet gives a default card, not a failure.
    return pet ? CardOf(*pet) : PetCardInfo();
  }
  void RewardPetCards(int amount, std::string_view name) const override {
    LXQPetsManager::Instance()->RewardPetCards(amount, LXQPetsManager::GetPetByName(name));
  }
  float BonusCoins() const override {
    return LXQPetsManager::GetLevelCurveModifier(
        LXQPetAbility::BONUS_COIN_REWARD_DAILY_BONUS_CHAPTER_REWARD);
  }
  std::string GetAnyUnlockablePet() const override {
    const LXQPet* const pet = LXQPetsManager::GetAnyUpgradeablePet(true);
    // Empty text tells the caller that there is no such pet.
    return pet ? ToText(pet->Info.Name) : "";
  }
  void ShowPetUnlockedPopup(std::string_view name) const override {
    if (LXQPet* const pet = LXQPetsManager::GetPetByName(name))
      LXQPetsManager::ShowPetUnlockedPopup(*pet);
  }
  bool IsAnyPetHungry() const override { return LXQPetsManager::IsAnyPetHungry(); }
  void ShowFeedYourPetsPopup() const override { LXQPetsManager::ShowFeedYourPetsPopup(); }
} const inGifts;

// One pet's counter for an event. Setup picks the pet and must come first; PlayGain then sends
// cards flying and lets the bar grow a second later. If the name matched no pet, both do nothing
// more.
class PetsCardEventCounter : public PetCardCounter {
 public:
  void Setup(std::string_view name) override {
    pet_ = LXQPetsManager::GetPetByName(name);
    // The present count is also the start of the bar, so it rests there until GrowBar moves it.
    if (pet_) view().Setup(*pet_, pet_->Cards);
  }
  void PlayGain(int amount, SceneObject* origin) override {
    if (!pet_) return;
    flyIn().Play(0, amount, -1, nullptr, origin);
    After(1, "landed", {this, &PetsCardEventCounter::GrowBar});
  }

 private:
  // The pet is read afresh here, so the bar goes to the count at this moment and not to the one at
  // take-off. The share is held at 1: 15 of 20 cards give 0.75, while 25 of 20 would give 1.25 and
  // fill the bar just once. Taking at least 1 as the divisor avoids a division by zero when
  // nothing is required.
  void GrowBar() {
    const PetCardInfo card = CardOf(*pet_);
    const float share = static_cast<float>(card.cards) / std::max<float>(card.cardsRequired, 1);
    view().OnPetCardRewardAction(*pet_, std::min(share, 1.f));
  }
  LXQPetCardAnimationInstantiator& flyIn() { return *Get<LXQPetCardAnimationInstantiator>(); }
  // The cast is to a reference, so a counter of another kind throws std::bad_cast here and does
  // not pass as null.
  PetsCardStatView& view() { return dynamic_cast<PetsCardStatView&>(*flyIn().Counter()); }

  const LXQPet* pet_ = nullptr;
};
DESCRIBE(PetsCardEventCounter, Component) {}

// The events' side of the same manager. Unlike the gifts, it passes on the source, the sub-source
// and the facts with each reward.
struct InEvents : PetCardRewards {
  std::string GetRandomPet() const override { return RandomName(); }
  void RewardPetCards(int amount, std::string_view name, std::string_view source,
                      std::string_view subSource, const Json& facts) const override {
    LXQPetsManager::Instance()->RewardPetCards(amount, LXQPetsManager::GetPetByName(name), source,
                                               subSource, facts);
  }
  PetCardCounter* MakeCounter(SceneObject& on) const override {
    return Resources::Make<PetCardCounter>("features/pets/cardCounter", &on);
  }
  void Show(const Cards& cards, SceneObject& on, Action then) const override {
    // An animation already below this object is used again, so repeated shows do not pile up
    // copies.
    auto* show = on.GetBelow<PetCardAnimationInstantiator>();
    if (!show)
      show = Resources::Make<PetCardAnimationInstantiator>("features/pets/cardRewards", &on);
    // The cards must have been rewarded before this call, since the start is worked out backwards:
    // a pet that now has 12 cards and won 5 grows from 7 to 12. Names without a pet are skipped.
    for (const auto& [name, count] : cards)
      if (const LXQPet* const pet = LXQPetsManager::GetPetByName(name))
        show->AddCard(*pet, pet->Cards - count, pet->Cards);
    // Set before Play because the routine calls it at its end. It replaces the callback of an
    // earlier show on the same animation.
    show->OnCompleteCallback = std::move(then);
    show->Play();
  }
} const inEvents;

// The answer is null while there is no manager, which is what lets the methods of inGifts use the
// instance untested.
const Answer gifts(kPetGames, GiftHooks::Get().pets, []() -> const GiftHooks::Pets* {
  return LXQPetsManager::Instance() ? &inGifts : nullptr;
});
const Answer events(kPetGames, PetCardRewards::Provider(), []() -> const PetCardRewards* {
  return LXQPetsManager::Instance() ? &inEvents : nullptr;
});

// For a pet drawn by chance, so the player is told which.
void GiveCards(const Decimal& amount, const Rewards::Reason& reason) {
  LXQPetsManager* const pets = LXQPetsManager::Instance();
  if (!pets) return;
  LXQPet& pet = pets->GetRandomPet();
  // Converted once, so that the number rewarded and the number told agree. The same number chooses
  // the wording: 1 gives "1 card for", 3 gives "3 cards for".
  const int cards = amount.ToInt();
  pets->RewardPetCards(cards, &pet, reason.source);
  // The cards are already given at this point, so leaving here costs only the message.
  if (!WindowRoutes::Flyouts().Find()) return;  // the game is still starting
  WGMessageFlyout::Tell(Format(
      Localization::Localize("cards_for_pet", "{0} cards for {1}!", "{0} card for {1}!", cards),
      cards, pet.GetPrettyName()));
}

// Only in the games that have pets: elsewhere a bundle neither shows nor sells their cards.
const Rewards::Kind cards(kPetGames, "pet_cards", &GiveCards,
                          {"won_cards", "{0} pet cards", "{0} pet card"});

}  // namespace
