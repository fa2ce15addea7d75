#pragma once
// An answer on the board: a row of cells that stay empty until the player finds the word or a hint
// reveals single letters. Boards make and place the lines; hints and features work on them.

#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

class Cell;

class LineWord : public Component {
 public:
  std::string answer;            // in upper case, without star
  float cellSize = 0;            // given by the board before Build
  std::vector<Ref<Cell>> cells;  // in a crossword some belong to crossing lines, too
  int numLetters = 0;
  float lineWidth = 0;
  bool isShown = false;    // found, or revealed letter by letter
  bool isStarred = false;  // finding it pays coins

  // ---- made by the board ----
  void Build(const SceneObject* cellType, bool clickable);
  void ReBuild();  // lays out the cells for another size
  void SetLineWidth();
  void SetStarred();
  void SetProgress(std::string_view progress);  // a "1" for each cell shown, else "0"
  std::string GetProgress() const;

  // ---- revealing ----
  void SetAnswer();                             // at once
  void ShowAnswer(float waitTime = 0);          // letters fly in from the preview, one by one
  Vec2 ShowHint(Cell* cell = nullptr);          // where that cell is; {0, 0} when none was left
  Cell* ShowHintGetCell(Cell* cell = nullptr);  // without a cell the first hidden one
  int GetHintCellIndex(Cell* cell = nullptr) const;  // that ShowHint would reveal; -1: none
  void CheckShown();
  void ShowExists();  // was found before
  void MakeVisible(bool visible);

  std::vector<Cell*> HiddenCells() const;
  int HiddenCellsCount() const { return static_cast<int>(HiddenCells().size()); }
  int numLettersFound() const;
  // Nothing calls this yet.
  int numLettersRemaining() const { return numLetters - numLettersFound(); }
  bool Has(const Cell* cell) const;

  void DisplayDefiniton();  // Nothing calls this yet.

 private:
  void OnCellClicked(Cell* cell);
  Routine RevealLetters(float waitTime);
};
