/*
 * Holds the constant tables for building and scoring levels. Shapes and starting grids are written
 * as small pictures, which Grids unfolds into five by five cells. The tables are filled during
 * start-up, so a static object of another file must not read them while it is being set up.
 */
#include "games/tiles/level/ZVTTables.h"

#include "engine/data/Text.h"

namespace KVQ::Tilewhirl {

// Five by five cells each, of which the pictures give the upper left ones, row by row.
template <class T>
static std::vector<Rows<T>> Grids(std::initializer_list<std::string_view> pictures, T outside,
                                  T (*cell)(char)) {
  std::vector<Rows<T>> grids;
  for (const std::string_view picture : pictures) {
    // The cells that a picture leaves out keep the value `outside`: "010 111 010" fills the upper
    // left three by three with a cross of five tiles and leaves the last two rows and columns at
    // 0. The writes below are not checked, so a picture may have at most five rows of five
    // characters.
    Rows<T>& grid = grids.emplace_back(5, std::vector<T>(5, outside));
    const std::vector<std::string> rows = Split(picture, " ");
    for (size_t y = 0; y < rows.size(); ++y)
      for (size_t x = 0; x < rows[y].size(); ++x) grid[y][x] = cell(rows[y][x]);
  }
  return grids;
}

static std::vector<std::array<int, 2>> EachTwice(std::initializer_list<std::array<int, 2>> pairs) {
  std::vector<std::array<int, 2>> rows;
  // Two copies of each pair stand side by side, so the row at index i comes from pair i / 2.
  for (const auto& pair : pairs) rows.insert(rows.end(), 2, pair);
  return rows;
}

// E with 12702 stands for 12.702 percent. The shares add up to 99999, not 100000, so a weighted
// draw should use their real sum as its range.
const std::vector<Letter> ZVTTables::lettersDist = {
    {'A', 8167}, {'B', 1492}, {'C', 2782}, {'D', 4253}, {'E', 12702}, {'F', 2228}, {'G', 2015},
    {'H', 6094}, {'I', 6966}, {'J', 153},  {'K', 772},  {'L', 4025},  {'M', 2406}, {'N', 6749},
    {'O', 7507}, {'P', 1929}, {'Q', 95},   {'R', 5987}, {'S', 6327},  {'T', 9056}, {'U', 2758},
    {'V', 978},  {'W', 2360}, {'X', 150},  {'Y', 1974}, {'Z', 74}};

// "BU ZZ" becomes B, U over Z, Z in the upper left corner, with the other cells invalid. The type
// is named in the call because it cannot be deduced from a lambda.
const std::vector<Rows<char>> ZVTTables::ftux =
    Grids<char>({"BU ZZ", "WO RD", "EE NT", "AM TH", "TT AR", "DC AR", "OT DN", "WA NT", "BN DE",
                 "RT IP", "DO OG", "OG LN", "IB RD", "TA HN", "CP EA"},
                Tile::InvalidChar, [](char letter) { return letter; });

// Turns the digits into numbers, as ZVTLevel makes a tile of each cell above 0. A 0 may also lie
// inside a shape: "111 101 111" is a ring of eight tiles around a hole.
const std::vector<Rows<int>> ZVTTables::layouts =
    Grids<int>({"11 11",
                "010 111 010",
                "110 111",
                "111 111",
                "110 111 010",
                "011 111 100",
                "010 111 111",
                "110 111 011",
                "111 111 010",
                "0110 1111 0100",
                "111 101 111",
                "1111 1111",
                "0110 1111 0110",
                "110 111 111",
                "111 111 111",
                "00100 01110 11111",
                "1110 1111 0110",
                "0110 1111 1111",
                "1110 1111 0111",
                "010 111 111 111",
                "01110 11111 01110",
                "1100 1110 1111 0110",
                "0110 1111 1111 0110",
                "1111 1111 1111",
                "111 111 111 111",
                "01111 11111 11110",
                "01110 11111 11111",
                "1110 1111 1111 0110",
                "1110 1111 1111 0111",
                "0110 1111 1111 1111",
                "1111 1011 1101 1111",
                "01110 11111 01110 01110",
                "11111 11111 11111",
                "11011 11111 01110 01110",
                "1111 1111 1111 1110",
                "01110 11111 11111 01110",
                "1111 1111 1111 1111",
                "01110 11111 11110 01111",
                "00111 11111 11111 01111",
                "11110 11111 11111 01110",
                "01110 11111 11111 11011",
                "11110 11111 11111 01111",
                "01110 11111 11111 11111",
                "00100 01110 11111 11111 11111",
                "11111 11111 11011 11011",
                "11011 11111 11111 11111",
                "11111 11011 11111 11111",
                "11111 11111 11111 11110",
                "01110 11111 11011 11111 01110",
                "01111 11111 11111 11110 01100",
                "11111 11111 11111 11111"},
               0, [](char digit) { return digit - '0'; });

// The 23 pairs make 46 rows: indexes 0 and 1 both hold {5, 6}, and 2 and 3 hold {5, 7}.
const std::vector<std::array<int, 2>> ZVTTables::levelDefinitions =
    EachTwice({{5, 6},  {5, 7},  {5, 8},  {5, 9},  {6, 8},   {6, 9},   {6, 10}, {6, 11},
               {7, 9},  {7, 10}, {7, 11}, {7, 12}, {8, 10},  {8, 11},  {8, 12}, {8, 13},
               {9, 11}, {9, 12}, {9, 13}, {9, 14}, {10, 12}, {10, 13}, {10, 14}});

// Only the keys 3 to 7 have an entry; at() throws for another, such as 8.
const std::map<int, int> ZVTTables::WordPoints = {{3, 3}, {4, 5}, {5, 8}, {6, 12}, {7, 18}};

}  // namespace KVQ::Tilewhirl
