/*
 * Lays out words on a fixed grid, from its centre outwards, with a window around what is placed.
 * AddWord matches the letters of a new word with the open crosspoints, keeps the places that
 * CanPlaceWord allows and draws one. PlaceWord then writes the letters, closes cells that can
 * serve no more and opens new crosspoints. Trim comes once, after the last word: it changes the
 * places from grid to layout positions, and a second call would shift them again.
 */
#include "words/levels/crossword/Crossword.h"

#include "engine/data/Random.h"
#include "engine/data/Text.h"

#include <utility>

// For each direction, where its next letter lies.
static constexpr int HORIZGAIN[] = {1, 0};
static constexpr int VERTGAIN[] = {0, 1};

// Beyond the widest layout: the cells just before and after a word are looked at, too.
static constexpr int kMargin = 3;

// For a width of 10 the grid has 27 columns with the centre at 13. The layout can then reach
// columns 4 to 22, so a look one or two cells beyond it stays inside the grid.
Crossword::Crossword(int maxWidth, int maxHeight)
    : wMax_(maxWidth),
      hMax_(maxHeight),
      wDataMax_(2 * maxWidth + 2 * kMargin + 1),
      hDataMax_(2 * maxHeight + 2 * kMargin + 1) {
  Reset();
}

void Crossword::Reset() {
  xOffset_ = wDataMax_ / 2;
  yOffset_ = hDataMax_ / 2;
  xWindow_ = yWindow_ = 1;
  turned_ = false;
  cells_.assign(static_cast<size_t>(wDataMax_ * hDataMax_), Cell());
  crosspoints_.clear();
  WordTuples.clear();
}

// ---- placing words ----

static std::u32string LettersOf(std::string_view word) {
  std::u32string letters;
  for (size_t at = 0; at < word.size();) letters += NextCodePoint(word, at);
  return letters;
}

bool Crossword::AddWord(const std::string& word) {
  const Letters letters = LettersOf(word);
  const int length = static_cast<int>(letters.size());
  if (length == 0 || WordTuples.contains(word)) return false;

  places_.clear();
  if (WordTuples.empty()) {
    if (length <= wMax_) places_.push_back({xOffset_, yOffset_, WordTuple::kAcross});
    if (length <= hMax_) places_.push_back({xOffset_, yOffset_, WordTuple::kDown});
  }
  // A place that crosses two words can be found from both crosspoints. It is then in the list
  // twice, which makes it likelier to be drawn.
  for (const Crosspoint& point : crosspoints_) {
    for (int i = 0; i < length; ++i) {
      if (letters[static_cast<size_t>(i)] != point.letter) continue;
      const Place place = {point.x - i * HORIZGAIN[point.dir], point.y - i * VERTGAIN[point.dir],
                           point.dir};
      if (CanPlaceWord(letters, place)) places_.push_back(place);
    }
  }
  if (places_.empty()) return false;
  const Place place = Random().Pick(places_);
  PlaceWord(letters, place);
  WordTuples[word] = {word, place.x, place.y, place.dir};
  return true;
}

bool Crossword::CanPlaceWord(const Letters& word, const Place& place) const {
  const int dx = HORIZGAIN[place.dir], dy = VERTGAIN[place.dir];
  int x = place.x, y = place.y;
  for (char32_t letter : word) {
    if (!IsValidPosition(x, y)) return false;
    if (!HasLetter(x, y)) {
      // Looks to both sides of the word, as `dx` and `dy` are swapped here. At a crossing this is
      // left out, since the letters beside it belong to the crossed word.
      if (HasLetter(x - dy, y - dx) || HasLetter(x + dy, y + dx)) return false;
    } else if (cell(x, y).letter != letter) {
      return false;
    }
    x += dx;
    y += dy;
  }
  return !HasLetter(place.x - dx, place.y - dy) && IsValidPosition(x, y) && !HasLetter(x, y);
}

// The layout, grown to hold the cell, is not too large, and the cell is free to use.
bool Crossword::IsValidPosition(int x, int y) const {
  // The more the window has grown, the less room is left: with `wMax_` 10 and columns 10 to 15 in
  // use, x may be 6 to 19.
  return xOffset_ + xWindow_ - wMax_ <= x && x < xOffset_ + wMax_ &&
         yOffset_ + yWindow_ - hMax_ <= y && y < yOffset_ + hMax_ && cell(x, y).isAvail;
}

void Crossword::PlaceWord(const Letters& word, const Place& place) {
  const int dx = HORIZGAIN[place.dir], dy = VERTGAIN[place.dir];
  const int length = static_cast<int>(word.size());
  const int endX = place.x + length * dx, endY = place.y + length * dy;

  // Gathered before the letters are written, because afterwards each cell of the word has one.
  std::vector<std::pair<int, int>> crossings;
  for (int i = 0; i < length; ++i) {
    const int x = place.x + i * dx, y = place.y + i * dy;
    if (HasLetter(x, y)) crossings.emplace_back(x, y);
    cell(x, y).letter = word[static_cast<size_t>(i)];
  }
  ExtendWindow(place.x, place.y);
  ExtendWindow(endX - dx, endY - dy);

  MarkUnavailable(place.x - dx, place.y - dy);
  MarkUnavailable(endX, endY);
  for (const auto& [x, y] : crossings) {
    MarkUnavailable(x, y);
    CloseCornersAround(x, y);
  }

  // Comes after the closing, so that closed cells give no crosspoint. A word that crosses this one
  // runs the other way, hence `1 - place.dir`.
  for (int i = 0; i < length; ++i) {
    const int x = place.x + i * dx, y = place.y + i * dy;
    if (cell(x, y).isAvail)
      crosspoints_.push_back({x, y, word[static_cast<size_t>(i)], 1 - place.dir});
  }
}

void Crossword::ExtendWindow(int x, int y) {
  const auto extend = [](int at, int& offset, int& window) {
    if (at < offset) {
      // The window has to grow before the offset moves. Columns 13 to 17 and a new 11 give window
      // 7 and offset 11, which still ends at 17.
      window += offset - at;
      offset = at;
    } else if (at >= offset + window) {
      window = at - offset + 1;
    }
  };
  extend(x, xOffset_, xWindow_);
  extend(y, yOffset_, yWindow_);
}

void Crossword::MarkUnavailable(int x, int y) {
  cell(x, y).isAvail = false;
  std::erase_if(crosspoints_, [&](const Crosspoint& p) { return p.x == x && p.y == y; });
}

// No later word could use the cells that two crossing words enclose. Closing them now saves
// looking at them again and again.
void Crossword::CloseCornersAround(int x, int y) {
  // With a crossing at (5, 5) and letters at (6, 5) and (5, 6), a word through the empty cell (6,
  // 6) would touch one of them side by side, whichever way it runs.
  for (int down : {-1, 1})
    for (int right : {-1, 1})
      if (IsLettercorner(x + right, y + down)) MarkUnavailable(x + right, y + down);
  if (IsSandwiched(x, y - 1, WordTuple::kAcross)) MarkUnavailable(x, y - 1);
  if (IsSandwiched(x + 1, y, WordTuple::kDown)) MarkUnavailable(x + 1, y);
  if (IsSandwiched(x, y + 1, WordTuple::kAcross)) MarkUnavailable(x, y + 1);
  if (IsSandwiched(x - 1, y, WordTuple::kDown)) MarkUnavailable(x - 1, y);
}

// Letters both beside it and above or below it.
bool Crossword::IsLettercorner(int x, int y) const {
  return (HasLetter(x - 1, y) || HasLetter(x + 1, y)) &&
         (HasLetter(x, y - 1) || HasLetter(x, y + 1));
}

// With both neighbours along `dir` closed, no word of two or more letters can pass through the
// cell in that direction.
bool Crossword::IsSandwiched(int x, int y, int dir) const {
  const int dx = HORIZGAIN[dir], dy = VERTGAIN[dir];
  return !cell(x - dx, y - dy).isAvail && !cell(x + dx, y + dy).isAvail;
}

// ---- the finished layout ----

void Crossword::Trim() {
  turned_ = xWindow_ < yWindow_;
  if (turned_) std::swap(xWindow_, yWindow_);
  // With the offset (10, 11), a word across at (13, 11) comes to (3, 0). If the layout is turned,
  // it ends up at (0, 3) and runs down.
  for (auto& [word, place] : WordTuples) {
    place.x -= xOffset_;
    place.y -= yOffset_;
    if (!turned_) continue;
    std::swap(place.x, place.y);
    place.dir = 1 - place.dir;
  }
}

// Trim leaves the cells themselves as they are, so the position in a turned layout is swapped back
// here.
char32_t Crossword::At(int x, int y) const {
  if (turned_) std::swap(x, y);
  return cell(xOffset_ + x, yOffset_ + y).letter;
}

std::string Crossword::ToString() const {
  std::string rows;
  for (int y = 0; y < Height(); ++y) {
    if (y > 0) rows += '\n';
    for (int x = 0; x < Width(); ++x) AppendCodePoint(rows, At(x, y));
  }
  return rows;
}

int Crossword::CountFreeSpaces() const {
  int free = 0;
  for (int y = 0; y < Height(); ++y)
    for (int x = 0; x < Width(); ++x) free += At(x, y) == kEmpty;
  return free;
}
