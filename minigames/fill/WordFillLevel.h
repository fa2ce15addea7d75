#pragma once
// A board of Word Fill, and the shapes that tile it. Rows count from the top, and a cell's index is
// x + y * width.

#include <set>
#include <string>
#include <vector>

namespace KVQ::Minigames::WordFill {

class WFLShape {
 public:
  static constexpr char kNoCell = '-', kBlank = ' ';

  std::string grid;  // by index
  int width = 0, height = 0;

  WFLShape(int columns, int rows) : grid(columns * rows, kBlank), width(columns), height(rows) {}
  virtual ~WFLShape() = default;

  char& At(int x, int y) { return grid[x + y * width]; }
  char At(int x, int y) const { return grid[x + y * width]; }
  std::vector<std::string> Rows() const;

  virtual void HFlip();
  virtual void VFlip();
  virtual void Rot();       // a quarter turn clockwise
  void DebugPrint() const;  // Nothing calls this yet.

 protected:
  std::string GridText() const;
};

class WordFillLevel : public WFLShape {
 public:
  enum PathKind { kHFlip, kVFlip, kRot };

  std::vector<std::string> answers;
  std::vector<std::set<int>> answerPaths;  // the cells of each answer

  explicit WordFillLevel(int cellCount = 6);

  void AddShape(const WFLShape& shape);  // its first cell on the first blank one
  void HFlip() override;
  void VFlip() override;
  void Rot() override;

  // From before the grid was mirrored or turned to now.
  void PathMod(int kind);
  int PathHFlip(int index) const { return index + width - 1 - 2 * (index % width); }
  int PathVFlip(int index) const { return index % width + (height - 1 - index / width) * width; }
  int PathRot(int index) const { return width * (index % height) + width - 1 - index / height; }

  std::vector<int> Trace(size_t answer) const;  // its cells in an order that spells it, or none
  void DebugPrintLevel() const;                 // Nothing calls this yet.

 private:
  bool TraceOn(size_t answer, std::vector<int>& trace) const;
};

class WordFillFtuxLevel : public WordFillLevel {
 public:
  explicit WordFillFtuxLevel(int level);  // 0 or 1
};

}  // namespace KVQ::Minigames::WordFill
