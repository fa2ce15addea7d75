#pragma once
// The panel of the level-complete popup for an ordinary level: the level-complete effect, at most
// one offer, and the button to the next level, which comes after two seconds or at a touch.

#include "engine/data/Names.h"
#include "engine/scene/Component.h"

class AdsUIController;
class LevelCompletePopup;
class PanelryNetworkedButton;

enum class OfferButton { None = 0, RewardedVideo = 1, CollectionTile = 2, AdsControl = 3 };
ENUM_NAMES(OfferButton, None, RewardedVideo, CollectionTile, AdsControl)

class WGLevelClearPopup : public Component {
 public:
  Ref<Button> buttonContinue;
  Ref<FadeGroup> tapToContinueCanvasGroup, postLevelButtonsCanvasGroup;
  // The offers; each may be missing.
  Ref<PanelryNetworkedButton> postLevelRewardedButton, postLevelAlphabetButton,
      postLevelAdControlButton;
  Ref<Label> postLevelAdControlButtonText;
  Ref<SceneObject> postLevelAlphabetRewardGroup;  // plays the video, and shows the letter won
  Ref<SceneObject> completeAnimation;             // plays when it is switched on
  Ref<LevelCompletePopup> levelCompletePopup;     // sets this itself

  // Works whether the popup is to be seen already or waits for its turn.
  void Setup(bool shouldBeShowing);
  virtual void PlayStartAnims();
  virtual void OnClick_TapToContinue();
  // Nothing calls this yet. For the debug page.
  void ForceShowOfferButton(OfferButton offer) { offerButton = offer; }

  void OnEnabled() override;
  void OnStart() override;
  void OnUpdate() override;

 protected:
  virtual void Hurry();  // the player would rather get on than watch
  virtual void UpdateUI();
  virtual OfferButton GetOfferButtonToShow() const;

 private:
  void Init();
  PanelryNetworkedButton* OfferedButton(const AdsUIController& ads) const;
  void OnClick_PostLevelRewardedButton(bool connected);
  void OnClick_PostLevelAlphabetButton(bool connected);
  void OnClick_PostLevelAdControlButton(bool connected);

  OfferButton offerButton = OfferButton::None;  // chosen once
  bool initWhenEnabled_ = false;
};
