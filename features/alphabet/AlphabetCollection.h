#pragma once
// The collection that the player fills, and the boxes of letters that fill it. A box is settled in
// two steps: its letters are stored when they are won, and their places follow from them alone.

#include "engine/data/Json.h"
#include "features/alphabet/AlphabetLetters.h"

class AlphabetCollection : public AlphabetLetters {
 public:
  static constexpr int tilesPerCollectionBox = 5;

  // ---- the box of the board's tiles ----
  Texts& GetCurrentCollectionBox() const;
  bool IsCollectionBoxFull() const;
  void FillCollectionBoxRandomly(int count);
  // Nothing calls this yet.
  void ClearAndFillCollectionBox(int count) { FillCollectionBoxRandomly(count); }
  bool inFTUX() const;
  static bool ShouldShowFTUX() { return false; }
  void CollectFTUXBox();

  // ---- opening a box ----
  // Boxes of letters bought or won wait in the settings, and are opened before the own one.
  void KeepBox(const Texts& letters);
  bool HasKeptBox() const { return !KeptBoxes().empty(); }
  // The next one. Letters that the collection lacks, as from the one before, are drawn anew.
  Texts BoxToOpen();
  static Decimal GetRedrawCost();
  Texts DrawOtherBox();  // what a redraw might bring; none when it would be the same again
  bool RedrawBox();      // pays and saves; false, and nothing changed, when it cannot
  void SaveBox();        // its letters go to their places, and it is gone

  // ---- progress; the first two save nothing ----
  const Texts& GetCurrentCollectionProgress() const;
  // One that is filled already adds to the reward instead.
  void CollectTileFromBox(const std::string& word, int letterIndex);
  bool HasCollectedWordAtIndex(const std::string& word, int letterIndex) const;
  // For each letter of the word "1" when it is there, else "0".
  static std::string FlagsOf(const std::string& word, const Texts& progress);
  bool IsCurrentCollectionComplete() const;
  Decimal GetCurrentRewardAmount() const;
  void CollectReward();
  void CompleteCurrentCollection();  // on to the next, without it

 protected:
  void LeaveIfCollectedElsewhere();  // its reward, on another device or in another language

 private:
  static Json KeptBoxes();
  void ReplaceBoxToOpen(const Texts& letters);
};
