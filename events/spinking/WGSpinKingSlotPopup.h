#pragma once
// Spin King's window: the bank, three reels, what they can win, and the button that spends a spin.
// The handler pays; the window says when, and shows it.

#include "app/KestrelSingleton.h"
#include "engine/draw/Sprite.h"
#include "events/spinking/SpinKingSlotMachine.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
class PetCardCounter;
class SpinKingReelsController;

class WGSpinKingSlotPopup : public KestrelSingleton<WGSpinKingSlotPopup> {
 public:
  Ref<SceneObject> window, progressBar, prizes, spin_result_go, popupInfoBtn, rules, footerTimer,
      no_spin_popup, no_spin_close_btn, ftux_go, counters;
  Ref<Label> text_progress, spin_result_text, time_left_text, ftux_message_text;
  Ref<Image> spin_result_icon;
  Ref<Button> spinBtn, ftux_spinBtn, no_spin_level_btn, no_spin_continue_btn;
  Ref<SpinKingReelsController> ReelController;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<CurrencyCollectAnimationInstantiator> gemAnimControl, goldCurrencyAnimControl,
      foodAnimControl;
  SpriteRef big_coin_sprite, small_coin_sprite, card_sprite, food_sprite, gem_sprite;

  SpriteRef GetSymbolSprite(SpinKingSlotMachine::SpinKingSymbol symbol) const;
  void SetPlayFromLevelComplete(bool levelComplete);
  void UpdateProgress(bool animate);
  void Spin();
  void Close();

  void OnDisabled() override;

 private:
  void InitKestrelSingleton() override;
  void ListPrizes();
  void UpdateClock();
  void GetNewPet();
  void OnSpinReelStop(int reel);
  Routine ShowReward(SpriteRef icon, int amount, Action onComplete);
  void FlyIn();

  SpriteRef apple_sprite;                   // the golden currency of this game
  Ref<PetCardCounter> petsCardAnimControl;  // none in a game without pets
  std::string petCard;
  SpinKingOutCome spinResult;
  bool levelComplete_ = false;
  RoutineHandle reward_;
};
