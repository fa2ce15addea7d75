#pragma once
// Spin King's window: the bank, three reels and the button that spends a spin.

#include "engine/scene/Component.h"
#include "events/spinking/SpinKingSlotMachine.h"

class Button;
class CurrencyCollectAnimationInstantiator;
class Image;
class Label;
class SpinKingReelsController;

class WGSpinKingSlotPopup : public Component {
 public:
  Ref<SceneObject> window, progressBar, spin_result_go, popupInfoBtn, footerTimer, no_spin_popup,
      ftux_go;
  Ref<Label> text_progress, spin_result_text, time_left_text, ftux_message_text;
  Ref<Image> spin_result_icon;
  Ref<Button> spinBtn, no_spin_level_btn, no_spin_continue_btn;
  Ref<SpinKingReelsController> ReelController;
  Ref<CurrencyCollectAnimationInstantiator> foodAnimControl;

  static std::string_view GetSymbolSprite(SpinKingSlotMachine::SpinKingSymbol symbol);
  void SetPlayFromLevelComplete(bool levelComplete);
  void Spin();

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void UpdateClock();
  void UpdateProgress(bool animate);
  void OnSpinReelStop(int reel);
  Routine ShowReward();
  void FlyIn();

  SpinKingOutCome spinResult;
  RoutineHandle reward_;
};
