#include "words/streak/LevelCompleteGoldenApplesUI.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/golden/GoldenCurrencyCollectAnimationInstantiator.h"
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

using UI = LevelCompleteGoldenApplesUI;
static const auto described =
    Describe<UI, Component>("LevelCompleteGoldenApplesUI")
        .Required("goldenMultiplierGroup", &UI::goldenMultiplierGroup)
        .Required("goldenMultiplierBonusApples", &UI::goldenMultiplierBonusApples)
        .Required("collector", &UI::collector)
        .Required("goldenApplesGroup_difficulty", &UI::goldenApplesGroup_difficulty)
        .Required("goldenApplesBonus_difficulty", &UI::goldenApplesBonus_difficulty)
        .Required("difficultySettingButton", &UI::difficultySettingButton)
        .Required("goldenApplesGroup_pets", &UI::goldenApplesGroup_pets)
        .Required("goldenApplesBonus_pets", &UI::goldenApplesBonus_pets)
        .Required("petFtuxGroup", &UI::petFtuxGroup)
        .Required("petFtuxDescription", &UI::petFtuxDescription)
        .Required("petFtuxOkButton", &UI::petFtuxOkButton);

static bool PetHelped() {
  const RewardHooks::BonusPet* const pet = RewardHooks::Get().pet();
  return pet && pet->fed();
}

// Of the level just completed.
static int Multiplied() {
  return GoldenMultiplierManager::IsAvaialable()
             ? GoldenMultiplierManager::Instance()->GetCurrentLevelCompleteBonus()
             : 0;
}

static const StagePart part(kWordGames, StagePart::Gains, 10, "words/streak/BonusApples", [] {
  return Multiplied() > 0 || DifficultySettingManagerGameplay::ApplesPaid() > 0 || PetHelped();
});

void UI::OnCreated() {
  difficultySettingButton->clicked.Add(this,
                                       [] { MetaGame().ShowFlyout("WGDifficultySettingPopup"); });
  petFtuxOkButton->clicked.Add(this, [this] {
    if (auto* const overlay = GameMaskOverlay::Instance())
      overlay->CloseOverlay({this, [this] { petFtuxGroup->SetActive(false); }});
  });
}

void UI::Setup(LevelCompletePopup&) {
  SetupDifficultySettingUI();
  SetupPetsUI();
}

void UI::Play() {
  if (Multiplied() > 0) StartRoutine(PlayGoldenCurrencyGet(Multiplied()));
}

// The balance holds them already.
Routine UI::PlayGoldenCurrencyGet(int amount) {
  co_await Seconds(2);
  goldenMultiplierBonusApples->SetText(Concat("+", amount));
  goldenMultiplierGroup->SetActive(true);
  const int balance = App::Player()->stars();
  collector->Play(balance - amount, balance);
}

void UI::SetupDifficultySettingUI() {
  const int apples = DifficultySettingManagerGameplay::ApplesPaid();
  goldenApplesGroup_difficulty->SetActive(apples > 0);
  goldenApplesBonus_difficulty->SetText(Concat("+", apples));
}

void UI::SetupPetsUI() {
  goldenApplesGroup_pets->SetActive(PetHelped());
  petFtuxGroup->SetActive(false);
  if (!PetHelped()) return;
  const RewardHooks::BonusPet& pet = *RewardHooks::Get().pet();
  goldenApplesBonus_pets->SetText(Concat("+", pet.bonus()));
  if (pet.introduce()) StartRoutine(ExplainPet());
}

Routine UI::ExplainPet() {
  co_await EndOfFrame();
  petFtuxDescription->SetText(
      Format(Localization::Localize("lxqpets_extra_golden_currency_ftux",
                                    "When fed, {0} gives you additional #currency every level!"),
             RewardHooks::Get().pet()->name()));
  petFtuxGroup->SetActive(true);
  auto* const overlay = GameMaskOverlay::Instance();
  if (!overlay) co_return;
  overlay->CloseOverlay(true);
  overlay->SetOptions(Color{0, 0, 0, 0.45f}, 0.25f, 0.15f);
  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  overlay->ShowOverlay({petFtuxGroup.get(), goldenApplesGroup_pets.get()});
}
