#pragma once
// One column of a pet-rescue level: its letters from the ground up, what covers them, and its pet.
// The column on the board shares this record with the level, so play changes what is saved.

#include <string>

class Json;

namespace Pawlexa {

enum class SnugpawType : int;

class ColData {
 public:
  static constexpr char TILE_PROP_ON = 'x', TILE_PROP_NULL = '-';
  static constexpr SnugpawType kNoPet = SnugpawType(-1);

  ColData(int id, const Json& map);
  Json ToSerializableDictionary() const;

  int Id = 0;         // its place from the left
  int maxHeight = 0;  // tiles that it is built and refilled with
  bool initialPet = false;
  SnugpawType petType = kNoPet;
  int petTimerCount = 0;
  std::string letters;     // fixed by the designer; empty: all are drawn
  std::string letterData;  // as they stand now
  // A character for each tile. Rows beyond the end of one are off.
  std::string tileCrateData, tileBalloonData, tileSpiderwebData, tileButterflyData;

  const std::string& initialLetters() const { return letters; }  // Nothing calls this yet.
  void SetPet(bool hasPet) { initialPet = hasPet; }

  bool IsTileCrate(int rowIndex) const { return IsOn(tileCrateData, rowIndex); }
  bool IsTileBalloon(int rowIndex) const { return IsOn(tileBalloonData, rowIndex); }
  bool IsTileSpiderweb(int rowIndex) const { return IsOn(tileSpiderwebData, rowIndex); }
  bool IsTileButterfly(int rowIndex) const { return IsOn(tileButterflyData, rowIndex); }
  bool IsTileUsable(int rowIndex) const;  // neither crate nor web
  void SetTileCrate(int rowIndex, bool isOn) { Set(tileCrateData, rowIndex, isOn); }
  void SetTileBalloon(int rowIndex, bool isOn) { Set(tileBalloonData, rowIndex, isOn); }
  void SetTileSpiderweb(int rowIndex, bool isOn) { Set(tileSpiderwebData, rowIndex, isOn); }
  void SetTileButterfly(int rowIndex, bool isOn) { Set(tileButterflyData, rowIndex, isOn); }

  void AddTile(char letter, bool fromBottom);
  void RemoveTile(int rowIndex);
  void ModifyTileLetter(int tileIndex, char letter);
  static void InitializeTilePropertyData(int colHeight, std::string& data);
  void FitFlags(int rows);  // cuts or fills up all four

  std::string Design() const;  // the fixed letters, or a placeholder for each one to be drawn
  int FlyingBalloons() const;  // the unbroken run of free balloons from the top

 private:
  static bool IsOn(const std::string& flags, int rowIndex);
  static void Set(std::string& flags, int rowIndex, bool isOn);
};

}  // namespace Pawlexa
