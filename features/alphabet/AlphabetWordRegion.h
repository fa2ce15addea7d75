#pragma once
// A small board in the alphabet's popups: the words of a collection, with tiles where the player
// has the letter and pale letters elsewhere.

#include "words/board/WordRegionBase.h"

class Cell;
struct Word_Index;

class AlphabetWordRegion : public WordRegionBase {
 public:
  using Texts = std::vector<std::string>;
  SceneObject *lineWordMoldkit = nullptr, *cellMoldkit = nullptr;

  void Setup(Texts requiredWords, const Texts& progressWords);  // in place of what it showed
  Cell* CellAt(const Word_Index& place) const;
  bool IsFull() const;

  void OnLateUpdate() override { ScaleToFit(); }

 private:
  void CountColumns(const Texts& words);
};
