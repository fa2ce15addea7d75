/*
 * Shows the golden apples gained by the multiplier, by difficulty and by a pet when a level is
 * complete. The stage condition asks for at least one of the three; Setup then fills the groups
 * for difficulty and pet, while Play starts a routine that reveals the multiplier's share later.
 * The amounts are asked from their owners when needed, and nothing is paid here.
 */
#include "words/streak/LevelCompleteGoldenApplesUI.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/golden/GoldenCounter.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/difficulty/DifficultySettingManagerGameplay.h"
#include "words/streak/GoldenMultiplierManager.h"
#include "words/streak/RewardHooks.h"

DESCRIBE(LevelCompleteGoldenApplesUI, Component) {
  REQUIRED(goldenMultiplierGroup, goldenMultiplierBonusApples, collector,
           goldenApplesGroup_difficulty, goldenApplesBonus_difficulty, difficultySettingButton,
           goldenApplesGroup_pets, goldenApplesBonus_pets, petFtuxGroup, petFtuxDescription,
           petFtuxOkButton);
}

static bool PetHelped() {
  const RewardHooks::BonusPet* const pet = RewardHooks::Get().pet();
  return pet && pet->fed();
}

// Of the level just completed.
static int Multiplied() {
  // IsAvaialable has to come first, since its answer is what guarantees an instance to ask.
  return GoldenMultiplierManager::IsAvaialable()
             ? GoldenMultiplierManager::Instance()->GetCurrentLevelCompleteBonus()
             : 0;
}

static const StagePart part(kWordGames, StagePart::Gains, 10, "words/streak/BonusApples", [] {
  return Multiplied() > 0 || DifficultySettingManagerGameplay::ApplesPaid() > 0 || PetHelped();
});

void LevelCompleteGoldenApplesUI::OnCreated() {
  difficultySettingButton->clicked.Add(this,
                                       [] { MetaGame().ShowFlyout("WGDifficultySettingPopup"); });
  petFtuxOkButton->clicked.Add(this, [this] {
    // The explanation is hidden by the callback handed to the overlay, not directly by the tap.
    if (auto* const overlay = GameMaskOverlay::Instance())
      overlay->CloseOverlay({this, [this] { petFtuxGroup->SetActive(false); }});
  });
}

void LevelCompleteGoldenApplesUI::Setup(LevelCompletePopup&) {
  SetupDifficultySettingUI();
  SetupPetsUI();
}

void LevelCompleteGoldenApplesUI::Play() {
  // The amount goes into the routine by value, so the label and the animation agree even though
  // the routine waits before using it.
  if (Multiplied() > 0) StartRoutine(PlayGoldenCurrencyGet(Multiplied()));
}

// The balance holds them already.
Routine LevelCompleteGoldenApplesUI::PlayGoldenCurrencyGet(int amount) {
  co_await Seconds(2);
  goldenMultiplierBonusApples->SetText(Concat("+", AmountText(amount)));
  goldenMultiplierGroup->SetActive(true);
  collector->PlayGain(amount);
}

void LevelCompleteGoldenApplesUI::SetupDifficultySettingUI() {
  const int apples = DifficultySettingManagerGameplay::ApplesPaid();
  // At zero the group is hidden, so the "+0" written below isn't seen.
  goldenApplesGroup_difficulty->SetActive(apples > 0);
  goldenApplesBonus_difficulty->SetText(Concat("+", AmountText(apples)));
}

void LevelCompleteGoldenApplesUI::SetupPetsUI() {
  goldenApplesGroup_pets->SetActive(PetHelped());
  // Hidden before the early return, so that it stays off without a pet. Only ExplainPet turns it
  // on.
  petFtuxGroup->SetActive(false);
  if (!PetHelped()) return;
  // PetHelped has just checked that the pointer isn't null.
  const RewardHooks::BonusPet& pet = *RewardHooks::Get().pet();
  goldenApplesBonus_pets->SetText(Concat("+", pet.bonus()));
  // Asked only after the pet has helped, so that the explanation appears together with the bonus
  // it speaks of.
  if (pet.introduce()) StartRoutine(ExplainPet());
}

Routine LevelCompleteGoldenApplesUI::ExplainPet() {
  // Lets Setup finish, and the frame with it, before the overlay comes up.
  co_await EndOfFrame();
  petFtuxDescription->SetText(
      Format(Localization::Localize("lxqpets_extra_golden_currency_ftux",
                                    "When fed, {0} gives you additional #currency every level!"),
             RewardHooks::Get().pet()->name()));
  petFtuxGroup->SetActive(true);
  auto* const overlay = GameMaskOverlay::Instance();
  // Without an overlay the explanation is still shown, just with nothing dimmed around it.
  if (!overlay) co_return;
  // Closes what the overlay may still be showing before its options are changed for this
  // explanation.
  overlay->CloseOverlay(true);
  overlay->SetOptions(Color{0, 0, 0, 0.45f}, 0.25f, 0.15f);
  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  // The pet's bonus is handed over along with the text, so the overlay treats both alike.
  overlay->ShowOverlay({petFtuxGroup.get(), goldenApplesGroup_pets.get()});
}
