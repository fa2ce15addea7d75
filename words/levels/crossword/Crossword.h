#pragma once
// A crossword that grows word by word: each new word crosses one that is there, and no two words
// touch side by side. It stays within the width and height it was made for. CrosswordGenerator
// fills it and then reads where the words lie.

#include <map>
#include <string>
#include <string_view>
#include <vector>

// A placed word. `x` counts columns, `y` rows, both from the top left.
struct WordTuple {
  enum Direction { kAcross = 0, kDown = 1 };

  std::string word;
  int x = 0, y = 0;  // of its first letter
  int dir = kAcross;
};

class Crossword {
 public:
  Crossword(int maxWidth, int maxHeight);

  void Reset();
  // False when it fits nowhere. Of several places one is drawn.
  bool AddWord(const std::string& word);
  bool HasAvailableCrosspoints() const { return WordTuples.empty() || !crosspoints_.empty(); }
  // When all words are there: counts places from the top left of the layout, and turns it if it is
  // taller than wide.
  void Trim();

  int Width() const { return xWindow_; }
  int Height() const { return yWindow_; }
  std::map<std::string, WordTuple> WordTuples;

  static constexpr char32_t kEmpty = U' ';
  char32_t At(int x, int y) const;  // within the layout

  // ---- for the debug page ----
  std::string ToString() const;  // a line for each row
  int CountFreeSpaces() const;

 private:
  struct Cell {
    char32_t letter = kEmpty;
    bool isAvail = true;  // may take a letter, or be crossed
  };
  // A letter that another word may cross, in direction `dir`.
  struct Crosspoint {
    int x, y;
    char32_t letter;
    int dir;
  };
  struct Place {
    int x, y;  // of the first letter
    int dir;
  };
  using Letters = std::u32string;

  Cell& cell(int x, int y) { return cells_[static_cast<size_t>(y * wDataMax_ + x)]; }
  const Cell& cell(int x, int y) const { return cells_[static_cast<size_t>(y * wDataMax_ + x)]; }
  bool HasLetter(int x, int y) const { return cell(x, y).letter != kEmpty; }

  bool IsValidPosition(int x, int y) const;
  bool CanPlaceWord(const Letters& word, const Place& place) const;
  void PlaceWord(const Letters& word, const Place& place);
  void ExtendWindow(int x, int y);
  void MarkUnavailable(int x, int y);
  void CloseCornersAround(int x, int y);
  bool IsLettercorner(int x, int y) const;
  bool IsSandwiched(int x, int y, int dir) const;

  const int wMax_, hMax_;
  const int wDataMax_, hDataMax_;  // of the grid: room to grow from its centre in any direction
  int xOffset_, yOffset_;          // the layout within the grid
  int xWindow_, yWindow_;
  bool turned_ = false;
  std::vector<Cell> cells_;
  std::vector<Crosspoint> crosspoints_;
  std::vector<Place> places_;  // where the word of the moment fits
};
