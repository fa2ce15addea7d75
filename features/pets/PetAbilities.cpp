// Where each ability takes effect, and what the pets tell others. Cards are in rewards/.

#include "app/App.h"
#include "app/Features.h"
#include "app/player/Player.h"
#include "economy/ads/AdsHooks.h"
#include "engine/data/Random.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/LXQPetsScreenUI.h"
#include "net/ServerHandler.h"
#include "net/tracking/TrackedPurchase.h"
#include "net/tracking/TrackingHandler.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/StartPopups.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/hints/HintHooks.h"
#include "words/hints/HintPrice.h"
#include "words/levels/GameLevel.h"
#include "words/streak/RewardHooks.h"

namespace {

using enum LXQPetAbility;

// False also when no pet has the ability, so callers need no null check of their own.
bool IsActive(LXQPetAbility ability) {
  const LXQPet* const pet = LXQPetsManager::GetPetByAbility(ability);
  return pet && pet->IsActive();
}

// Whoever has a card or a pet has them, at any level.
const Feature pets(kPetGames, "pets", [] { return LXQPetsManager::IsFeatureUnlocked() ? 0 : -1; });

// ---- hints ----

const Step discount(kPetGames, HintHooks::Get().discounts, 10, [](HintPrice& price) {
  // Any kind other than Picker counts as a regular hint.
  const auto ability =
      price.kind == HintKind::Picker ? DECREASE_PICKER_HINT_COST : DECREASE_REGULAR_HINT_COST;
  // The pointer only guards the lookup and supplies the name. Hunger is not tested here, because
  // ExactModifier is already 0 for a locked or hungry pet.
  if (const LXQPet* const pet = LXQPetsManager::GetPetByAbility(ability))
    price.Lower(LXQPetsManager::ExactModifier(ability),
                Format("Pet Ability: {0} Discount", pet->Info.Name));
});
const Answer picker(kPetGames, HintHooks::Get().pickerUnlockedByPet, [] {
  // Asks for unlocked, not active: a pet that gets hungry stops lowering the price but does not
  // lock the picker again.
  return LXQPetsManager::GetUnlockedPetByAbility(DECREASE_PICKER_HINT_COST);
});

bool Introduce() {
  return LXQPetsManager::Instance() && LXQPetsManager::Instance()->CheckFTUX();
}
const HintTutorial tutorial(kPetGames, 50, [] {
  // Shown is reported only if CheckFTUX found new pets to introduce; otherwise this tutorial is
  // not due.
  return Introduce() ? HintTutorials::Shown : HintTutorials::NotDue;
});
// A second chance once a hint tutorial has closed; the result is dropped because no tutorial is
// being chosen at this point.
const Step afterTutorial(kPetGames, HintHooks::Get().tutorialClosed, 0, [] { Introduce(); });

// ---- videos ----

const Answer videoUnlocked(kPetGames, AdsHooks::Get().videosNeedNoLevel, [] {
  // As with the picker, being unlocked is enough here, while the two answers below depend on the
  // pet being fed.
  return LXQPetsManager::GetUnlockedPetByAbility(INCREASE_VIDEO_REWARD_COINS);
});
const Answer videoActive(kPetGames, AdsHooks::Get().videoPetActive,
                         [] { return IsActive(INCREASE_VIDEO_REWARD_COINS); });
const Answer videoBonus(kPetGames, AdsHooks::Get().videoPetBonus,
                        [] { return LXQPetsManager::ExactModifier(INCREASE_VIDEO_REWARD_COINS); });

// ---- golden apples; LXQPetsManager_Gameplay pays them ----

struct ApplePet : RewardHooks::BonusPet {
  // Looked up on each call, since applePet is a static object and holds no pet of its own.
  static LXQPet& pet() {
    return *LXQPetsManager::GetPetByAbility(BONUS_GOLDEN_APPLES_ON_LEVEL_COMPLETE);
  }
  bool fed() const override { return pet().IsActive(); }
  // Reads the pet's cached value without a hunger check of its own; fed() is the method that
  // answers that.
  float bonus() const override { return pet().CachedValueModifier; }
  std::string name() const override { return pet().GetPrettyName(); }
  bool introduce() const override { return pet().Introduce(); }
} const applePet;

const Answer apples(kPetGames, RewardHooks::Get().pet, []() -> const RewardHooks::BonusPet* {
  // Without the manager no pet is offered, so the lookups in ApplePet are not reached through this
  // answer.
  return LXQPetsManager::Instance() ? &applePet : nullptr;
});

// ---- letter tiles ----

struct TilePet : Alphabet2Manager::TilePet {
  static constexpr auto kAbility = INCREASE_CHANCE_ALPHABET_TILES_APPEARING;
  bool active() const override { return IsActive(kAbility); }
  bool bringsTile() const override {
    // Draws 0 to 99 and compares it with the chance in percent. At a modifier of 0.07 the limit is
    // 7, so draws 0 to 6 bring a tile and 7 to 99 do not; at 0 even a draw of 0 fails. Decimal
    // keeps the limit exact, where binary floating point could land just above 7 and let one more
    // draw through.
    if (!active() || Decimal(Random().Below(100)) >= LXQPetsManager::ExactModifier(kAbility) * 100)
      return false;
    // A successful draw sets both facts, since the pet's tile is an alphabet tile and a bonus one;
    // a failed draw records nothing here.
    LXQPetsManager::Instance()->Tracking_HasAlphabetTile();
    LXQPetsManager::Instance()->Tracking_HasBonusAlphabetTile();
    return true;
  }
  void visit() const override {
    LXQPetsScreenUI::ShowMainScreen(LXQPetsManager::GetPetByAbility(kAbility));
  }
} const tilePet;

// Offered without asking for the manager, because bringsTile() uses the instance only after
// active() has found a fed pet.
const Answer tiles(kPetGames, Alphabet2Manager::Pet(),
                   []() -> const Alphabet2Manager::TilePet* { return &tilePet; });

// ---- the server, and tracking ----

const Step upload(kPetGames, ServerHandler::PlayerUploads(), 0, [](Json& user) {
  // The levels go up as JSON text inside the user's record, not as a nested object, so a reader
  // has to parse the field again.
  if (LXQPetsManager::Instance()) user.Set("pets", LXQPetsManager::SerializeUnlockedPets().Write());
});
const Step food(kPetGames, PlayerHooks::Get().foodGained, 0, [](int amount) {
  if (LXQPetsManager::Instance())
    LXQPetsManager::Instance()->Tracking_LifetimeFoodIncreased(amount);
});
const Step levelFacts(kPetGames, FlowHooks::Get().levelCompleteFacts, 30, [](Json& facts) {
  if (LXQPetsManager::Instance()) LXQPetsManager::Instance()->AppendLevelCompleteData(facts);
});
const Step appleFacts(kPetGames, FlowHooks::Get().streakAppleFacts, 0, [](Json& facts) {
  const WordRegion* const board = WordRegion::instance();
  // The streak count is read from the level on the board, so without either there is nothing to
  // report.
  if (!board || !board->gameLevel) return;
  // Works from the same streak count that LXQPetsManager_Gameplay pays by. Without a bonus the
  // result is null and the loop adds no facts.
  const Json bonus = LXQPetsManager::GetBonusGoldenApplesRewardTrackingParameters(
      board->gameLevel->goldenApplesStreaks);
  for (const auto& [name, value] : bonus.Members()) facts.Set(name, value);
});
const Step purchaseFacts(kPetGames, TrackingHandler::TransactionFacts(), 0,
                         [](Json& facts, const TrackedPurchase& purchase) {
                           if (!LXQPetsManager::Instance()) return;
                           // The balance is taken to include the purchase already, so the earlier
                           // one is found by subtraction: 30 cards now and 10 bought give 20
                           // before. Run ahead of the reward, both facts would be too low.
                           const Decimal cards = LXQPetsManager::GetCardsBalance();
                           facts.Set("Current Cards", cards);
                           facts.Set("Previous Cards", cards - purchase.PetCards);
                         });
const Step playerFacts(kPetGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  // Having the manager is not enough: until its data is initialized, statuses and cards would be
  // reported from pets that are not ready.
  if (!LXQPetsManager::Instance() || !LXQPetsManager::Instance()->IsDataInitialized) return;
  for (const LXQPet& pet : LXQPetsManager::GetAllPetsCollection()) {
    // The pet's name is part of the key, which keeps the facts of different pets apart; two pets
    // with the same pretty name would overwrite each other.
    facts.Set(Format("Pet {0} Status", pet.GetPrettyName()), ToText(pet.GetStatus()));
    facts.Set(Format("Pet {0} Cards", pet.GetPrettyName()), pet.Cards);
  }
  facts.Set("Lifetime Food", LXQPetsManager::Instance()->LifetimeTrackingInfo.Food);
  facts.Set("Card Balance", LXQPetsManager::GetCardsBalance());
  facts.Set("food_balance", App::Player()->food());
});

}  // namespace
