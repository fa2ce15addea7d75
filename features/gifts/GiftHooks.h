#pragma once
// What gifts ask of the features whose things they hold, and tell those that hand them out. Each
// plugs itself in from its own .cpp; what nobody answers for is in no gift.

#include "app/Steps.h"
#include "features/gifts/GiftReward.h"

#include <string>
#include <string_view>

// A pet as its card shows it.
struct PetCardInfo {
  std::string prettyName;
  std::string cardIcon;  // the name of a sprite
  bool unlocked = false;
  bool maxLevel = false;
  int level = 0;
  int cards = 0;
  int cardsRequired = 1;  // for the next level
};

struct GiftHooks {
  static inline Lasting<GiftHooks> Get;

  // Pets go by their names here.
  struct Pets {
    virtual ~Pets() = default;
    virtual std::string GetRandomPet() const = 0;
    virtual bool WantCards() const { return true; }  // not when all are at their top
    virtual PetCardInfo Card(std::string_view pet) const = 0;
    virtual void RewardPetCards(int amount, std::string_view pet) const = 0;  // without tracking
    virtual float BonusCoins() const = 0;  // that a fed pet puts into a gift
    // ---- after cards were shown ----
    virtual std::string GetAnyUnlockablePet() const = 0;  // empty: none has cards enough
    virtual void ShowPetUnlockedPopup(std::string_view pet) const = 0;
    virtual bool IsAnyPetHungry() const = 0;
    virtual void ShowFeedYourPetsPopup() const = 0;
  };
  Question<const Pets*> pets{"GiftHooks.pets"};  // none in games without them

  // Its dice are given as the reward "dice_rolls" (Rewards.h), and counted by CounterHooks.
  Question<bool> boardEventRuns{"GiftHooks.boardEventRuns"};
  // For a game whose coins follow no table: the amount in any gift.
  Question<Decimal> coins{"GiftHooks.coins"};
  // For a game in which golden currency buys ever dearer things: the price of one. Its gifts hold
  // so many of these, and have a card for them.
  Question<int> goldenUnit{"GiftHooks.goldenUnit"};

  Steps<GiftRewardSource> collected;  // saved together with what the gift held
};
