#pragma once
// Puts the puzzle piece on the word board, keeps its place for a level that is left and entered
// again, and points a newcomer at it. One stands in each game scene. The piece walks by itself, as
// every CellThing does.

#include "app/KestrelSingleton.h"
#include "events/board/CellThing.h"
#include "events/puzzle/PuzzleCollectionProgress.h"

class PuzzlePiece : public CellThing {
 public:
  float puzzlePieceMoveDuration = 1, glowDuration = 0.5f;  // seconds
  SceneObject* glow = nullptr;                             // template; plays at the event's button
  Vec2 glowEffectOffset{-40, 0};
  Event<> arrived;  // and its glow is over

 protected:
  Routine FlyAway() override;
};

class PuzzleCollectionUIController : public KestrelSingleton<PuzzleCollectionUIController> {
 public:
  SceneObject *puzzlePieceMoldkit = nullptr, *toolTipMoldkit = nullptr,
              *toolTipPickMoldkit = nullptr;

  // ---- of the level that has the last piece ----
  static constexpr PuzzleSetting<int> PuzzleWordIndex{"puzzle_word_index", -1};
  static constexpr PuzzleSetting<int> PuzzleLetterIndex{"puzzle_letter_index"};
  static constexpr PuzzleSetting<bool> ObtainedPuzzlePiece{"puzzle_piece_obtained"};
  // Its key says the opposite of what it holds.
  static constexpr PuzzleSetting<bool> IsPuzzlePieceAvailable{"puzzle_piece_lost", true};
  static std::string SavedLanguage();
  static void ResetPuzzleLevelUI();
  static void ResetUIProgress();

  void LevelFinishedLoading();
  void UpdatePuzzleCollectionUI();
  bool IsPuzzlePlacementDataValid() const;
  bool IsFTUX() const;  // the help is due, and the piece is at an end of its word
  void ShowToolTip();
  void DestroyPuzzlePiece();
  void DestroyTooltip();
  void ClearUIProgress();

  void OnStart() override;

 private:
  void InitializePuzzlePiece();
  void PlaceNewPiece();
  void ShowPuzzlePiece();
  void Adopt(CellThing* piece);
  CellThingRules Rules() const;
  void OnWordRegionPreprocessPlayerTurn(bool, const std::string&, LineWord*, Cell*);
  void OnWordSubmitted(const std::string&, bool extra);
  void OnPieceMoved();
  void OnPieceLost();
  void OnPieceCollected();
  void OnCollectedPuzzlePiece();
  void FixStarredCoinUI();
  Routine ShowTooltip();

  Ref<PuzzlePiece> puzzlePiece;  // none once it is won or lost
  Ref<Cell> lastLetter;          // whose coin it hides
  Ref<SceneObject> toolTipBase;
  RoutineHandle destroyTooltipUponClick;
  bool hasLevelFinishedLoading = false;
};
