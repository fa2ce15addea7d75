#pragma once
// Makes a level by playing it backwards: each word is laid where popping it gives back the block
// as it was, so that the last one placed is the first of the solution. Row 0 is the top, and the
// letters of a column hang from it without a gap.

#include "minigames/balloons/WordBalloonLevelData.h"

#include <array>
#include <map>

namespace KVQ::Minigames::WordBalloon {

enum class OrientationType { HORIZONTAL, VERTICAL };

// A place where a word can go.
struct WordBalloonGridSurface {
  int rowIndex = 0;
  OrientationType orientation = OrientationType::HORIZONTAL;
  std::vector<int> columnIndexes;  // adjacent, ascending
  int Height = 0;                  // the room downwards

  int Width() const { return int(columnIndexes.size()); }
  int FirstColumnIndex() const { return columnIndexes.front(); }
  int LastColumnIndex() const { return columnIndexes.back(); }
  int GetColumnIdBySurfaceIndex(int index) const { return columnIndexes[index]; }
};
std::string ToText(const WordBalloonGridSurface& surface);

class WordBalloonGridGenerator {
 public:
  static constexpr int MAXIMUM_GRID_WIDTH = 9, MAXIMUM_GRID_HEIGHT = 11;

  static WordBalloonGridGenerator& Instance();

  // Words that find no room are tried in other orders, and in the end the longest are left out.
  // The caller names the category.
  WordBalloonLevelData Generate(const std::vector<std::string>& wordList);

  int WeightOf(const WordBalloonGridSurface& surface) const;
  int GetRandomSurfaceIndexForWord(const WordBalloonGridSurface& targetSurface,
                                   int wordLength) const;
  void PrintGridContent() const;  // Nothing calls this yet.

 private:
  WordBalloonGridGenerator() { InitRandomizerWeights(); }
  void InitRandomizerWeights();

  bool PlaceAll(const std::vector<std::string>& words);
  void PlaceDown(const WordBalloonGridSurface& surface, const std::string& word);
  void PlaceAcross(const WordBalloonGridSurface& surface, const std::string& word);
  void FreeColumn(int column);

  void CalculateHorizontalSurfaces();
  void CalculateVerticalSurfaces();
  const WordBalloonGridSurface* GetRandomSurface(const std::string& wordToPlace);  // or none

  std::string GetGridContent(int col, int row) const;
  bool HasLetter(int col, int row) const { return !GetGridContent(col, row).empty(); }
  void SetGridContent(int col, int row, const std::string& letter);
  void SetGridContent(int col, int row, const std::string& letter, const std::string& word,
                      int indexOfValueWithinWord);
  void CutAndPasteGridContent(int fromCol, int fromRow, int toCol, int toRow);
  int GetAmountOfEmptySpacesBelowSlot(int slotX, int slotY) const;
  WordBalloonLevelData PackageEntireGridAsData();

  std::array<std::array<std::string, MAXIMUM_GRID_HEIGHT>, MAXIMUM_GRID_WIDTH> gridContents;
  std::vector<WordBalloonGridSurface> horizontalSurfaceList, verticalSurfaceList;
  std::vector<std::string> populatedWordsList;
  std::vector<WordSolutionData> gridSolutionData;
  // By the ids of the working block, with all its columns.
  std::map<int, std::string> slotIdToWordCollection;
  std::map<std::string, std::vector<int>> wordToSlotListCollection;
  std::array<float, MAXIMUM_GRID_HEIGHT> weightageRow;
  std::array<float, MAXIMUM_GRID_WIDTH> weightageColumnModifier;
};

}  // namespace KVQ::Minigames::WordBalloon
