#pragma once
// The level is lost, or the player thinks of giving it up. It tells why, and offers the ways on:
// bringing pets back, a power-up, or another try for a life.

#include "engine/scene/Component.h"
#include "games/rescue/endings/LoseCondition.h"

class Decimal;
enum class TrackerPurchasePoints;

namespace Pawlexa {

class PWQGameOverPopup : public Component {
 public:
  static void Show(LoseCondition condition, bool showNext = false);

  Ref<SceneObject> petEscapedWindow, noMoreWordsWindow;
  Ref<Button> petEscapeCloseButton, bringBackButton, petEscapeRetryButton,
      petEscapeWatchVideoButton;
  Ref<Label> petEscapeInfoText, bringBackPriceText;
  Ref<SceneObject> petEscapedParent;
  SceneObject* petEscapedMoldkit = nullptr;
  Ref<Label> noMoreWordsHeaderText, noMoreWordsInfoText;
  Ref<Button> noMoreWordsCloseButton, noMoreWordsRetryButton, noMoreWordsWatchVideoButton;
  Ref<Button> hintAddColumnButton, hintRefreshButton, hintWordButton;
  Ref<SceneObject> hintAddColumnCoinIcon, hintRefreshCoinIcon, hintWordCoinIcon;
  Ref<Label> hintAddColumnCostText, hintRefreshCostText, hintWordCostText;

  void Setup(LoseCondition condition);

  void OnRetryClicked();
  void OnCloseButtonClicked();
  void OnBringBackClicked();
  void OnWatchVideoClicked();
  void OnHintAddColumnClicked();
  void OnHintRefreshClicked();
  void OnHintWordClicked();

  void OnCreated() override;

 private:
  void OfferVideo();
  void ShowEscape();
  void ShowPowerups();
  bool CloseToPay(const Decimal& price, TrackerPurchasePoints point);
  static void TrackLevelFail(LoseCondition condition);

  LoseCondition loseCondition = LoseCondition::None;
};

}  // namespace Pawlexa
