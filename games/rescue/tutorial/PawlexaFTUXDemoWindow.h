#pragma once
// The tutorials of the pet-rescue game, one each time the window opens: the first level, led by a
// hand, or a bubble at the first crate, balloon or web. They work on the live board, which tells
// of the player's taps through Proceed.

#include "engine/scene/tweens/Tween.h"
#include "ui/tutorials/FTUXDemoWindow.h"

namespace Pawlexa {

// Bits of the player's tutorialCompleted. ColumnRefill is set only while the first level is led.
enum class FtuxId {
  None,
  GameplayLevel1,
  GameplayLevel2,
  TileCrate,
  TileBalloon,
  TileSpiderweb,
  TileButterfly,
  ColumnRefill
};

}  // namespace Pawlexa

class PawlexaFTUXDemoWindow : public FTUXDemoWindow {
 public:
  static bool LeadsThisLevel();  // the first level, for who has neither finished nor skipped it
  static bool CanShow();         // a special tile on the board is still to be explained
  static bool WasTutorialShown(Pawlexa::FtuxId id);
  static void Open();
  static PawlexaFTUXDemoWindow* Current();  // none while none is seen

  Ref<Label> tutorialText, descriptionText, bubbleLabel;
  Ref<Image> handCursor;
  Vec2 cursorPosOffset, cursorBounce{0, 20};  // from the middle of what the hand points at
  Ref<SceneObject> bubbleObject, bubbleTailTop, bubbleTailBottom, howToPlayText;
  Ref<Button> bubbleButton, skipButton;
  float screenPaddingForBubbleObject = 30, bubbleTailPadding = 80;
  Vec2 speechBubbleOffsetBottom, speechBubbleOffsetTop;

  // False when another tile is awaited. Without a target: the word was submitted.
  bool Proceed(const SceneObject* target = nullptr);
  bool CanProceed() const { return proceed; }  // Nothing calls this yet.
  void OnContinueButtonClicked() { proceed = true; }
  void OnSkipButtonClicked();
  void CloseWindow();

  void OnCreated() override;
  void OnEnabled() override;
  void OnResized() override;

 private:
  void ToggleFtux();
  void TriggerLevelOne();
  Routine LevelOneSequence();
  void Instruct(std::string_view description, std::string_view instruction);
  Routine AwaitTile(int column, int row);
  Routine AwaitSubmit();
  Routine AwaitProceed();
  void TriggerSpecialTileSequence(std::string_view message, const std::vector<SceneObject*>& tiles);
  Routine WaitForContinueClose();
  void ShowSpeechBubble(std::string_view bodyText, SceneObject* target, bool tailBottom);
  void PlaceBubble(const SceneObject* target, bool tailBottom);
  void PointCursor(SceneObject* target);
  void SetIdleSequence();

  Pawlexa::FtuxId currentFtux = Pawlexa::FtuxId::None;
  bool proceed = false;
  Tween cursorSeq;
  Ref<SceneObject> cursorTarget, currentTargetTile;
};
