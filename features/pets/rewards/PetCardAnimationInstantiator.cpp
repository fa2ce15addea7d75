/*
 * Plays the gain of pet cards as one routine: a view is copied for each reward, then they fade in
 * one by one while their bars grow to the end balance. Rewards are passed to Play directly or
 * gathered first through AddCard. The background stays up for the whole run, and the callback
 * comes last, when the views have been told to go.
 */
#include "features/pets/rewards/PetCardAnimationInstantiator.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/GiftRewardItems.h"
#include "features/pets/LXQPetsManager.h"
#include "ui/audio/Play.h"

DESCRIBE(PetCardAnimationInstantiator, Component) {
  REQUIRED(background, rows, petCardMoldkit);
}

PetCardInfo CardOf(const LXQPet& pet) {
  return {.prettyName = pet.GetPrettyName(),
          .cardIcon = pet.Info.CardIcon,
          .unlocked = pet.IsUnlocked,
          .maxLevel = LXQPetsManager::IsPetMaxLevel(pet),
          .level = pet.LevelIndex,
          .cards = pet.Cards,
          .cardsRequired = LXQPetsManager::GetUpgradeRequirement(pet.LevelIndex).Cards};
}

// Only the pet's address is kept, so the pet must live until the routine has finished.
void PetCardAnimationInstantiator::AddCard(const LXQPet& pet, const Decimal& startBalance,
                                           const Decimal& endBalance) {
  petCards.push_back({&pet, startBalance, endBalance});
}

void PetCardAnimationInstantiator::Play(std::vector<PetCardReward> rewards) {
  StartRoutine(Collect(std::move(rewards)));
}

// The rewards are taken by value because the routine goes on after its caller has returned; a
// reference could dangle at the first wait.
Routine PetCardAnimationInstantiator::Collect(std::vector<PetCardReward> rewards) {
  background->SetActive(true);
  std::vector<GiftRewardUI_PetCard*> petCardsUI;
  for (const PetCardReward& reward : rewards) {
    auto* const view = SceneObject::Copy(petCardMoldkit, rows)->Get<GiftRewardUI_PetCard>();
    view->GetOrAdd<FadeGroup>()->SetAlpha(0);
    view->Setup(CardOf(*reward.pet), reward.startBalance);
    view->object()->Find("Back")->SetActive(false);
    petCardsUI.push_back(view);
  }
  // Each reward takes a second, half to fade in and half to wait, so three take about 3 seconds
  // and the closing wait makes it 4.
  for (size_t i = 0; i < rewards.size(); ++i) {
    const PetCardInfo card = CardOf(*rewards[i].pet);
    PlaySound("Progress Update");
    co_await Tween::Alpha(petCardsUI[i]->object(), 1, 0.5f);
    petCardsUI[i]->OnPetCardRewardAction(
        card, GiftRewardUI_PetCard::Progress(card, rewards[i].endBalance));
    co_await Seconds(0.5);
  }
  co_await Seconds(1);
  for (const GiftRewardUI_PetCard* const view : petCardsUI) view->object()->Destroy();
  background->SetActive(false);
  // An empty list gets here too, after just the closing second.
  Guard::Call(OnCompleteCallback);
}
