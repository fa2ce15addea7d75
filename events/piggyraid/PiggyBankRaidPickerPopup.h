#pragma once
// A raid: presents the opponent, lets the player smash three of their four piggies, and hands the
// loot over to the player's bank.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

struct PiggyBankRaidProgress;

class PiggyBankRaidPickerPopup : public Component {
 public:
  Ref<SceneObject> introGroup, raidGroup, addToPiggyGroup;
  Ref<Button> continueButton, addToPiggyButton;
  Ref<Image> profileImage;
  Ref<Label> profileNameText, profileCoinAmountText;
  Ref<Label> pickAmountText, youStoleAmountText, addToPiggyAmountText;
  Ref<Particles> coinBurstParticle;

  // One for each piggy.
  std::vector<Ref<Button>> raidButtons;
  std::vector<Ref<SceneObject>> raidPiggyImages, raidAmountGroups;
  std::vector<Ref<Label>> raidAmountTexts;
  std::vector<Ref<Particles>> raidParticles;

  // Goes on where the raid was left. `onClose` runs however it closes.
  void Initialize(const PiggyBankRaidProgress& raid, Action onClose);

  void OnStart() override;
  void OnDisabled() override { onCloseCallback(); }

 private:
  void Continue();
  void Pick(size_t piggy);
  void Open(size_t piggy);
  void ShowTexts();
  void FinishRaid();
  void AddToPiggy();

  Event<> onCloseCallback;
  std::vector<Decimal> pickerCoinOptions;
  std::vector<int> smashedBefore_;
  Decimal stoleAmount;
  int pickAmount = 3;  // left
  bool added_ = false;
};
