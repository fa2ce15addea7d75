/*
 * Runs the profile of the chosen pet: feeding for all pets, and unlocking or raising for this one.
 * Setup draws everything from the pet and must come before a tap on the upgrade button. After that
 * UpdateLogic keeps the fed time running, and the two click handlers pass the work to the manager.
 * The level-up effect is a routine that a new Setup cuts short.
 */
#include "features/pets/screens/LXQPetProfile.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/PetFigure.h"
#include "features/pets/screens/WGStore_LXQPets.h"
#include "ui/audio/Play.h"

DESCRIBE(LXQPetProfile, FrameSkipper) {
  REQUIRED(petName, description, figure, levelupAnim, feedButton, upgradeButton, feedArrow,
           upgradeArrow, fedGroup, fedTime, unlockNow, upgradeCostGroup, upgradeCost,
           upgradeProgressText);
  FIELDS(nameFormat);
}

void LXQPetProfile::OnStart() {
  feedButton->clicked.Add(this, &LXQPetProfile::OnClick_FeedAllPets);
  upgradeButton->clicked.Add(this, &LXQPetProfile::OnClick_Upgrade);
}

void LXQPetProfile::Setup(LXQPet& pet) {
  // An effect cut short cannot tidy up after itself, so its picture is hidden and its lock on the
  // upgrade button released by hand. Without that, the button could stay deaf for the next pet.
  StopAllRoutines();
  levelupAnim->SetActive(false);
  justRaised_ = false;
  thisPet = &pet;
  petName->SetText(Format(nameFormat, pet.Info.Name));
  description->SetText(LXQPetsManager::GetAbilityDescription(pet));
  figure->Show(pet);
  SetupFeeding();
  SetupUpgrade();
}

// ---- feeding ----

void LXQPetProfile::SetupFeeding() {
  // With no pet unlocked nobody counts as fed: the feed button shows in place of the time, and can
  // be pressed only if some pet is hungry.
  const bool fed = LXQPetsManager::IsAnyPetUnlocked() && !LXQPetsManager::IsAnyPetHungry();
  fedGroup->SetActive(fed);
  feedButton->object()->SetActive(!fed);
  feedButton->SetInteractable(LXQPetsManager::IsAnyPetHungry());
  feedArrow->SetActive(false);
  UpdateTimer();
}

void LXQPetProfile::UpdateTimer() {
  // The regular update can come before the first Setup, and the text is not needed while its group
  // is hidden.
  if (!thisPet || !fedGroup->active()) return;
  const TimeSpan left =
      std::max(LXQPetsManager::Instance()->GetTimeCountdownToNextFeed(), TimeSpan());
  const std::string hours = TwoDigits(left.hours());
  const std::string days =
      Format(Localization::Localize("days_hours_#", "{0}d {1}h"), left.days(), hours);
  // Days appear only from one day on: 1 day, 5 hours and 7 minutes read "1d 05h 07m" with the
  // default text, while 5 hours and 7 minutes read "05h 07m".
  fedTime->SetText(
      Concat(left.days() > 0 ? days : hours + "h", " ", TwoDigits(left.minutes()), "m"));
}

void LXQPetProfile::OnClick_FeedAllPets() {
  if (!LXQPetsManager::IsAnyPetHungry()) return;
  // Feeding fails while pets are hungry, so the player is sent to the food store, without the
  // eating and its sound.
  if (!LXQPetsManager::Instance()->FeedAllPets()) return WGStore_LXQPets::Open(true);
  figure->Eat();
  PlaySound("PetsFed");
}

// ---- raising ----

void LXQPetProfile::SetupUpgrade() {
  const LXQPet& pet = *thisPet;
  const LXQPetUpgradeRequirement price = LXQPetsManager::GetUpgradeRequirement(pet.LevelIndex);
  // Exactly one of three faces shows on the button: "unlock now" for a locked pet with enough
  // cards, the price in coins for an unlocked one, or the progress when cards are lacking, such as
  // "LOCKED" above "3/10".
  const bool ready = pet.HasCardsForUpgrade(), unlocks = ready && !pet.IsUnlocked;
  upgradeButton->object()->SetActive(!LXQPetsManager::IsPetMaxLevel(pet));
  upgradeButton->SetInteractable(ready);
  unlockNow->SetActive(unlocks);
  upgradeArrow->SetActive(unlocks);
  upgradeCostGroup->SetActive(ready && !unlocks);
  upgradeCost->SetText(AmountText(price.Coins));
  upgradeProgressText->object()->SetActive(!ready);
  upgradeProgressText->SetText(Format("{0}\n{1}/{2}",
                                      pet.IsUnlocked
                                          ? Localization::Localize("upgrade_upper", "UPGRADE")
                                          : Localization::Localize("locked_upper", "LOCKED"),
                                      pet.Cards, price.Cards));
}

// The screen has been set up anew by the time the manager answers.
void LXQPetProfile::OnClick_Upgrade() {
  // The lock is tested first, so a second tap never reaches the manager. The arrow and the effect
  // must come after UpgradePet, because Setup hides the arrow and stops all routines.
  if (justRaised_ || !LXQPetsManager::Instance()->UpgradePet(*thisPet)) return;
  // The level is read after the raise, so the arrow points to feeding just when the pet has
  // arrived at index 1 and some pet is hungry.
  feedArrow->SetActive(thisPet->LevelIndex == 1 && LXQPetsManager::IsAnyPetHungry());
  StartRoutine(PlayLevelUp());
}

Routine LXQPetProfile::PlayLevelUp() {
  justRaised_ = true;
  figure->Cheer();
  PlaySound("PetLevelUp");
  levelupAnim->SetActive(true);
  co_await Tween::Alpha(levelupAnim, 1, 0.3f).From(0);
  co_await Seconds(0.5);
  // The lock opens after 0.8 seconds, 0.3 of fading in and 0.5 of waiting, while the whole effect
  // takes 2.1. A quick player can therefore raise the pet again before it ends.
  justRaised_ = false;
  co_await Seconds(0.5);
  co_await Tween::Alpha(levelupAnim, 0, 0.3f);
  co_await Seconds(0.5);
  levelupAnim->SetActive(false);
}
