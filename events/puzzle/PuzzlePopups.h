#pragma once
// The windows of the puzzle collection: the picture as far as it is uncovered, and a whole one with
// its prize. Both read all from the handler's stored values.

#include "events/frame/kit/EventWindow.h"

class PrizeView;

class WGPuzzleProgressPopup : public EventPopup {
 public:
  Ref<Image> puzzleImage;
  Ref<SceneObject> puzzleBoard;  // its children are the sixteen covers, row by row
  Ref<Label> description, puzzleTimeEnds, piecesText;
  Ref<PrizeView> reward;
  float revealingPuzzlePieceSpeed = 0.5f;  // of a cover's alpha, a second

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void UpdatePuzzleBoard();
  Routine FadeOutPuzzlePiece(Ref<SceneObject> cover);
  void UpdateRewardInfo();
  void UpdatePuzzleEndTime();
  void ShowPicture();
  void OnClick_EarnPuzzlePieces();
};

class WGPuzzleCompletePopup : public EventPopup {
 public:
  static constexpr std::string_view FREE_COIN_SOURCE = "Puzzle Collect Reward";

  Ref<Image> puzzleImage;
  Ref<Button> collectButton;
  Ref<PrizeView> reward;

  void OnClicked_Collect();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void OnCoinsAnimFinished();
  void Close();
};
