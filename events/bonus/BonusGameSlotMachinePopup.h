#pragma once
// A slot machine for one spin: two reels spell an amount, the third shows its currency. The prize
// is the player's as soon as SPIN is pressed; the reels and COLLECT only show it.

#include "events/bonus/BonusGamePopup.h"
#include "events/frame/kit/EventReward.h"

class SlotMachineReel;

enum class BonusGameSlotMachineRewardType { Coin, GoldenApple };

class BonusGameSlotMachinePopup : public BonusGamePopup {
 public:
  Ref<Button> mainButton;
  Ref<Label> mainButtonText;
  // The sign on the machine, with the most that can be won.
  Ref<Label> amountText;
  Ref<Image> coinIcon, appleIcon;
  Ref<SlotMachineReel> amountReel1;  // 1 to 9
  Ref<SlotMachineReel> amountReel2;  // 0 to 9, then 00
  Ref<SlotMachineReel> typeReel;     // golden currency, coins
  Ref<CurrencyCollectAnimationInstantiator> starsAnim;
  Ref<ClipPlayer> lever;

  bool hasPrize = false;
  int prizeAmount = 0;
  BonusGameSlotMachineRewardType rewardType = BonusGameSlotMachineRewardType::Coin;

  BonusGameSlotMachinePopup();
  void OnButtonPressed();
  void OnSpinPressed();
  void OnCollectPressed();
  void OnRewardAnimationComplete();

  // For the debug panel; on test devices only. Coins and GoldenCurrency count.
  static GameEventRewardType QAHACK_ForceAwardType();
  static void SetQAHACK_ForceAwardType(GameEventRewardType type);
  static GameEventRewardType& qaHackFlagAwardType;

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void DrawPrize();
  Routine SpinReels();
  void OnReelsStopped();
};
