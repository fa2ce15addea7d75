#pragma once
// Puts the spin piece on the board of a level, remembers where it is, and keeps the tag on the
// event's button in step with the bank. It lives as long as the board; the piece is a CellThing.

#include "app/KestrelSingleton.h"
#include "events/board/CellThing.h"

class SpinKingEventButtonTag : public Component {
 public:
  Ref<SceneObject> obtained_ring, no_new_spins_ring, max_tag;

  void ShowObtainedRing();
  void ShowNoNewSpinsRing(bool show) { no_new_spins_ring->SetActive(show); }
  void ShowMaxTag(bool show) { max_tag->SetActive(show); }
};

class SpinKingPiece : public CellThing {
 protected:
  Routine FlyAway() override;
};

class SpinKingEventUIController : public KestrelSingleton<SpinKingEventUIController> {
 public:
  static constexpr int DEFAULT_SPIN_WORD_INDEX = -1, DEFAULT_SPIN_LETTER_INDEX = -1;
  static constexpr bool DEFAULT_OBTAINED_SPIN_PIECE = false, DEFAULT_IS_SPIN_PIECE_AVAILABLE = true;

  std::string spinPieceMoldkit, eventBtnTagMoldkit;  // templates
  float spinPieceMoveDuration = 1;                   // seconds

  static SpinKingEventUIController* OfThisLevel();  // made when it is missing; none without a board

  // Of the last piece that was placed, as it is stored.
  static int spinWordIndex();
  static int spinLetterIndex();
  static bool obtainedSpinPiece();
  static bool IsSpinPieceAvailable();  // it has not run off its line
  static std::string SavedLanguage();

  void UpdateSpinCollectionUI();
  void ShiftSpinPiece();  // unless the word just found wins it, or another thing
  void DestroySpinPiece();
  void OnSpinPieceMoveComplete();
  void OnGameEventHandlerProgress();

 private:
  void InitKestrelSingleton() override;
  CellThingRules Rules() const;
  void InitializeSpinPiece();
  static void ResetSpinLevelUI();
  static bool IsSpinPlacementDataValid();
  void ShowSpinPiece();
  void Follow(CellThing* piece);
  void NotePlace();
  void FixStarredCoinUI();
  void CollectSpinPiece();
  static void LoseSpinPiece();

  Ref<CellThing> spinPiece;
  Ref<SpinKingEventButtonTag> eventBtnTag;
};
