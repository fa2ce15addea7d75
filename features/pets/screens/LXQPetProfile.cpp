#include "features/pets/screens/LXQPetProfile.h"

#include "app/App.h"
#include "app/Games.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/PetFigure.h"
#include "features/pets/screens/WGStore_LXQPets.h"

using This = LXQPetProfile;
using Pets = LXQPetsManager;
static const auto described = Describe<This, FrameSkipper>("LXQPetProfile")
                                  .Required("petName", &This::petName)
                                  .Required("description", &This::description)
                                  .Required("figure", &This::figure)
                                  .Required("levelupAnim", &This::levelupAnim)
                                  .Required("feedButton", &This::feedButton)
                                  .Required("upgradeButton", &This::upgradeButton)
                                  .Required("feedArrow", &This::feedArrow)
                                  .Required("upgradeArrow", &This::upgradeArrow)
                                  .Required("fedGroup", &This::fedGroup)
                                  .Required("fedTime", &This::fedTime)
                                  .Required("unlockNow", &This::unlockNow)
                                  .Required("upgradeCostGroup", &This::upgradeCostGroup)
                                  .Required("upgradeCost", &This::upgradeCost)
                                  .Required("upgradeProgressText", &This::upgradeProgressText);

void This::OnStart() {
  feedButton->clicked.Add(this, &This::OnClick_FeedAllPets);
  upgradeButton->clicked.Add(this, &This::OnClick_Upgrade);
}

void This::Setup(LXQPet& pet) {
  StopAllRoutines();
  levelupAnim->SetActive(false);
  justRaised_ = false;
  thisPet = &pet;
  petName->SetText(Format(App::Game() == GameId::Lexomire ? "• {0} •" : "{0}", pet.Info.Name));
  description->SetText(Pets::GetAbilityDescription(pet));
  figure->Show(pet);
  SetupFeeding();
  SetupUpgrade();
}

// ---- feeding ----

void This::SetupFeeding() {
  const bool fed = Pets::IsAnyPetUnlocked() && !Pets::IsAnyPetHungry();
  fedGroup->SetActive(fed);
  feedButton->object()->SetActive(!fed);
  feedButton->SetInteractable(Pets::IsAnyPetHungry());
  feedArrow->SetActive(false);
  UpdateTimer();
}

void This::UpdateTimer() {
  if (!thisPet || !fedGroup->active()) return;
  const TimeSpan left = std::max(Pets::Instance()->GetTimeCountdownToNextFeed(), TimeSpan());
  const std::string hours = Format("{0}h {1}m", TwoDigits(left.hours()), TwoDigits(left.minutes()));
  fedTime->SetText(left.days() > 0 ? Format("{0}d {1}", left.days(), hours) : hours);
}

void This::OnClick_FeedAllPets() {
  if (!Pets::IsAnyPetHungry()) return;
  if (!Pets::Instance()->FeedAllPets()) return WGStore_LXQPets::Open(true);
  figure->Eat();
  PlayEventSound("PetsFed");
}

// ---- raising ----

void This::SetupUpgrade() {
  const LXQPet& pet = *thisPet;
  const LXQPetUpgradeRequirement price = Pets::GetUpgradeRequirement(pet.LevelIndex);
  const bool ready = pet.HasCardsForUpgrade(), unlocks = ready && !pet.IsUnlocked;
  upgradeButton->object()->SetActive(!Pets::IsPetMaxLevel(pet));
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
void This::OnClick_Upgrade() {
  if (justRaised_ || !Pets::Instance()->UpgradePet(*thisPet)) return;
  feedArrow->SetActive(thisPet->LevelIndex == 1 && Pets::IsAnyPetHungry());
  StartRoutine(PlayLevelUp());
}

Routine This::PlayLevelUp() {
  justRaised_ = true;
  figure->Cheer();
  PlayEventSound("PetLevelUp");
  levelupAnim->SetActive(true);
  co_await Tween::Alpha(levelupAnim, 1, 0.3f).From(0);
  co_await Seconds(0.5);
  justRaised_ = false;
  co_await Seconds(0.5);
  co_await Tween::Alpha(levelupAnim, 0, 0.3f);
  co_await Seconds(0.5);
  levelupAnim->SetActive(false);
}
