/*
 * Holds the tile's comparisons and its saved form, and reads words and paths out of chains of
 * nodes. Each ZVTNode points to its parent, so a chain is followed from its last tile back to the
 * first. Neighbours are judged by place alone, while Equals also compares the letter.
 */
#include "games/tiles/level/Tile.h"

#include "engine/data/Text.h"

#include <cstdlib>

namespace KVQ::Tilewhirl {

bool Tile::Equals(const Tile* other) const {
  return other && other->x == x && other->y == y && other->letter == letter;
}

bool Tile::IsNeighbor(const Tile& tile) const {
  // Diagonals count: (2,2) and (3,3) are neighbours, (2,2) and (4,2) are not. A tile is also its
  // own neighbour.
  return std::abs(tile.x - x) <= 1 && std::abs(tile.y - y) <= 1;
}

std::string Tile::ToString() const {
  return Format("x:{0} y:{1} letter:{2} isValid:{3} visited:{4}", x, y, letter, isValid, visited);
}

std::string Tile::SerializePos() const {
  return Format("{0},{1}", x, y);
}

Json Tile::Serialize() const {
  return Json()
      .Set("x", x)
      .Set("y", y)
      .Set("letter", std::string(1, letter))
      .Set("isValid", isValid)
      .Set("visited", visited)
      .Set("fwords", fwords)
      .Set("removedRepeated", removedRepeated)
      .Set("words", JsonList(words));
}

void Tile::Deserialize(const Json& info) {
  // A missing key leaves its field alone, so an empty save changes nothing.
  if (info.Has("x")) x = info["x"].Int();
  if (info.Has("y")) y = info["y"].Int();
  if (info.Has("letter")) {
    const std::string text = info["letter"].Text();
    // Anything but exactly one byte gives the null character.
    letter = text.size() == 1 ? text[0] : '\0';
  }
  if (info.Has("isValid")) isValid = info["isValid"].Bool();
  if (info.Has("visited")) visited = info["visited"].Bool();
  if (info.Has("fwords")) fwords = info["fwords"].Int();
  if (info.Has("removedRepeated")) removedRepeated = info["removedRepeated"].Bool();
  if (!info.Has("words")) return;
  // The saved list replaces the present one instead of adding to it.
  words.clear();
  for (const Json& word : info["words"]) words.push_back(word.Text());
}

bool ZVTNode::IsSameTile(const ZVTNode& node) const {
  return node.tile->x == tile->x && node.tile->y == tile->y;
}

std::string ZVTNode::GetStringPath() const {
  // The parent's letters come first, so the chain C, A, T reads CAT from its last node.
  return (parent ? parent->GetStringPath() : std::string()) + tile->letter;
}

TilePath ZVTNode::GetTilesPath() const {
  TilePath path = parent ? parent->GetTilesPath() : TilePath();
  path.push_back(tile);
  return path;
}

}  // namespace KVQ::Tilewhirl
