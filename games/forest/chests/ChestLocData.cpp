/*
 * Writes the chests of a level as text and reads them back. Serialize turns each chest into a
 * text, the list of them into another, and puts that beside the level number; Parse opens the
 * layers from the outside in. It gives nothing if the list or one of its chests can't be read.
 */
#include "games/forest/chests/ChestLocData.h"

#include "engine/data/Json.h"

#include <algorithm>

namespace Groveline {

std::optional<ChestData> ChestData::Parse(std::string_view text) {
  const auto json = Json::Parse(text);
  if (!json || !json->IsObject()) return {};
  const Json& chest = *json;
  // Either mark is enough to count as collected, and Serialize writes both. Missing indexes become
  // -1.
  return ChestData(chest["wi"].Int(-1), chest["ci"].Int(-1),
                   chest["cl"].Int() == 1 || chest["Collected"].Bool());
}

std::string ChestData::Serialize() const {
  return Json()
      .Set("wi", WordIndex)
      .Set("ci", CellIndex)
      .Set("cl", collected)
      .Set("Collected", Collected())
      .Write();
}

std::optional<ChestLocData> ChestLocData::Parse(std::string_view text) {
  // An unreadable outer text needs no test of its own: the list is then missing, and the next
  // check ends the reading.
  const Json json = Json::Parse(text).value_or(Json());
  const auto chests = Json::Parse(json["ChestsData"].Text());
  if (!chests || !chests->IsArray()) return {};
  ChestLocData placement;
  placement.GameLevel = json["GameLevel"].Int(-1);
  for (const Json& stored : *chests) {
    const auto chest = ChestData::Parse(stored.Text());
    // One bad chest drops the whole placement, since leaving it out would shift the positions of
    // those after it.
    if (!chest) return {};
    placement.ChestsData.push_back(*chest);
  }
  return placement;
}

std::string ChestLocData::Serialize() const {
  Json chests = Json::EmptyArray();
  for (const ChestData& chest : ChestsData) chests.Add(chest.Serialize());
  return Json().Set("GameLevel", GameLevel).Set("ChestsData", chests.Write()).Write();
}

std::vector<int> ChestLocData::WordIndexes() const {
  // Keeps one entry for each chest in stored order, so a chest that has left the board still
  // appears, as -1.
  std::vector<int> words;
  for (const ChestData& chest : ChestsData) words.push_back(chest.WordIndex);
  return words;
}

int ChestLocData::CollectedCount() const {
  return static_cast<int>(std::ranges::count_if(ChestsData, &ChestData::Collected));
}

}  // namespace Groveline
