#pragma once
// Shows one tutorial step and records it when it is done: a bubble that waits for the player to
// act, a goal's tooltip, the rules, or a hand that shows the way. The Challenge screen says when.

#include "engine/scene/tweens/Tween.h"
#include "games/blocks/tutorials/FtuxId.h"
#include "ui/tutorials/FTUXDemoWindow.h"

#include <optional>

namespace Tessarock {

class TKQPowerupShapeButton;

class TKQFTUXDemoWindow : public FTUXDemoWindow {
 public:
  Ref<Image> handCursor;
  Ref<SceneObject> bubbleObject;
  Ref<Image> bubbleTipImageDown, bubbleTipImageUp;
  Ref<Label> bubbleHeader;
  std::vector<Ref<Label>> bubbleLabel;
  Ref<Button> bubbleButton;
  Ref<SceneObject> groupButton, groupNoButton;
  Ref<SceneObject> tutorialTitle;
  Ref<Button> skipButton;

  static FtuxId CurrentFtux();  // NONE while no step shows
  static bool ShowAgain();      // what it waits for; false while no step shows

  // In the frame in which the window is asked for. `targetGO` is a piece of the tray, or none.
  void ShowFTUXStep(FtuxId stage, SceneObject* targetGO);
  void ShowSpeechBubble(std::string_view header, std::string_view body,
                        std::optional<Vec2> worldPos, bool tipFaceUp, bool noButton,
                        std::optional<Color> maskBgColor);
  void HideSpeechBubble() { bubbleObject->SetActive(false); }
  void CloseWindow(bool immediate = false);

  void OnStart() override;

 private:
  void DisplayFTUXStep();
  void ShowPowerupStep();
  void ShowRotationStep();
  void ShowGoalStep();
  void ShowPointerDemo();
  void MovePointerAlong(Vec2 startPos, Vec2 endPos, float moveAlongDuration, Loop moveAlongLoopType,
                        Ease moveAlongEaseType);
  void HideExplanation();  // bubble and hand
  void OfferSkip(Color shade);
  void OnSkipTutorialClick();
  void Complete();
  void OnSpeechBubbleButtonClicked() { Complete(); }
  void OnPowerupMode(bool isOn);
  TKQPowerupShapeButton* ButtonOfStep() const;  // none unless it is about a power-up
  SceneObject* SlotOfPiece() const;             // none when the piece is gone

  FtuxId currentFtuxFlag = FtuxId::NONE;
  Ref<SceneObject> actedObject;
  bool stepCompletedByPlayer = false;
  Tween pointerMoveSeq;
};

}  // namespace Tessarock
