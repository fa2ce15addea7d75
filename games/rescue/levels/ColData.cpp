#include "games/rescue/levels/ColData.h"

#include "engine/data/Json.h"
#include "games/rescue/levels/LevelKeys.h"

#include <algorithm>

namespace Pawlexa {

static constexpr int kTallest = 30;  // beyond it a file is damaged
static constexpr std::string ColData::*kFlags[] = {
    &ColData::tileCrateData, &ColData::tileSpiderwebData, &ColData::tileBalloonData,
    &ColData::tileButterflyData};
static constexpr LevelKeys::Key kFlagKeys[] = {
    LevelKeys::TILE_CRATE_KEY, LevelKeys::TILE_SPIDERWEB_KEY, LevelKeys::TILE_BALLOON_KEY,
    LevelKeys::TILE_BUTTERFLY_KEY};

static bool Inside(const std::string& text, int index) {
  return index >= 0 && index < std::ssize(text);
}

ColData::ColData(int id, const Json& map) : Id(id) {
  const Json& pet = map[LevelKeys::INITIAL_PET];
  initialPet = pet == Json(true) || pet == Json("True");
  if (initialPet) {
    petType = SnugpawType(map[LevelKeys::COL_PET_ID].Int(-1));
    petTimerCount = map[LevelKeys::COL_PET_TIMER].Int();
  }
  maxHeight = std::clamp(map[LevelKeys::MAX_COL_HEIGHT].Int(), 0, kTallest);
  letters = ToLower(map[LevelKeys::INITAL_LETTERS].Text()).substr(0, kTallest);
  letterData = ToLower(map[LevelKeys::LETTER_DATA].Text()).substr(0, kTallest);
  for (size_t i = 0; i < std::size(kFlags); ++i) {
    std::string& flags = this->*kFlags[i];
    flags = map[kFlagKeys[i]].Text();
    if (flags.empty()) InitializeTilePropertyData(maxHeight, flags);
  }
}

Json ColData::ToSerializableDictionary() const {
  const auto textOrNull = [](const std::string& text) {
    return text.empty() ? Json() : Json(text);
  };
  Json map;
  map.Set(LevelKeys::INITIAL_PET, initialPet)
      .Set(LevelKeys::COL_PET_ID, int(petType))
      .Set(LevelKeys::COL_PET_TIMER, petTimerCount)
      .Set(LevelKeys::MAX_COL_HEIGHT, maxHeight)
      .Set(LevelKeys::INITAL_LETTERS, textOrNull(letters))
      .Set(LevelKeys::LETTER_DATA, textOrNull(letterData));
  for (size_t i = 0; i < std::size(kFlags); ++i) map.Set(kFlagKeys[i], this->*kFlags[i]);
  return map;
}

bool ColData::IsOn(const std::string& flags, int rowIndex) {
  return Inside(flags, rowIndex) && flags[rowIndex] == TILE_PROP_ON;
}

void ColData::Set(std::string& flags, int rowIndex, bool isOn) {
  if (Inside(flags, rowIndex)) flags[rowIndex] = isOn ? TILE_PROP_ON : TILE_PROP_NULL;
}

bool ColData::IsTileUsable(int rowIndex) const {
  return !IsTileCrate(rowIndex) && !IsTileSpiderweb(rowIndex);
}

void ColData::AddTile(char letter, bool fromBottom) {
  letterData.insert(fromBottom ? 0 : letterData.size(), 1, letter);
  for (const auto flags : kFlags)
    (this->*flags).insert(fromBottom ? 0 : (this->*flags).size(), 1, TILE_PROP_NULL);
}

void ColData::RemoveTile(int rowIndex) {
  if (!Inside(letterData, rowIndex)) return;
  letterData.erase(rowIndex, 1);
  for (const auto flags : kFlags)
    if (Inside(this->*flags, rowIndex)) (this->*flags).erase(rowIndex, 1);
}

void ColData::ModifyTileLetter(int tileIndex, char letter) {
  if (Inside(letterData, tileIndex)) letterData[tileIndex] = letter;
}

void ColData::InitializeTilePropertyData(int colHeight, std::string& data) {
  data.assign(std::max(colHeight, 0), TILE_PROP_NULL);
}

void ColData::FitFlags(int rows) {
  for (const auto flags : kFlags) (this->*flags).resize(rows, TILE_PROP_NULL);
}

std::string ColData::Design() const {
  return letters.empty() ? std::string(maxHeight, LevelKeys::generatedCharacterSpace) : letters;
}

int ColData::FlyingBalloons() const {
  const int height = int(letterData.size());
  int row = height - 1;
  while (IsTileBalloon(row) && !IsTileSpiderweb(row)) --row;
  return height - 1 - row;
}

}  // namespace Pawlexa
