#pragma once
// A picture-pair level in play: its shape, its tiles, its clock and what was used and won in it.
// It is stored as it stands, so that it goes on after any interruption, and once more as it began,
// for the lobby's restart button.

#include "app/player/EventProgression.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"

#include <optional>
#include <vector>

namespace KVQ::Pairsnap {

enum class PSQMovementMechanic { NO_MOVEMENT, ONE_DIRECTION, FOUR_DIRECTIONS };
enum class PSQBombMechanic { NO_BOMB, ONE_BOMB, TWO_BOMBS };  // also their number

// Column from the left, row from the top. Tiles begin at 1: around them runs an empty ring.
struct GridPos {
  int x = 0, y = 0;

  GridPos operator+(GridPos other) const { return {x + other.x, y + other.y}; }
  bool operator==(const GridPos&) const = default;
  friend std::string ToText(GridPos cell) { return Format("{0},{1}", cell.x, cell.y); }
  friend bool FromText(std::string_view text, GridPos& cell);
};

struct PSQLevelDefinition : EncodableModel {
  int Height = 0, Width = 0;
  int SelectionWeight = 0;
  int Time = 0;  // seconds

  int ExtraTime() const { return Time / 2; }
};

struct PSQTileData : EncodableModel {
  enum class Type { None, Bomb, ChestReward, Collection };  // the timed object on it

  int ImageSetIndex = 0, SpriteIndex = 0;
  Type type = Type::None;
  bool IsRemoved = false;
  GridPos location;  // 0,0 until the board has placed it
};

class PSQLevel : public EventProgression {
 public:
  static constexpr std::string_view LEVEL_PROGRESS_KEY = "psq_level_progress_v2";
  static constexpr std::string_view LEVEL_START_KEY = "psq_level_start_v2";

  int LevelIndex = 0;  // the player's level, less one
  PSQLevelDefinition LevelDefinition;
  PSQMovementMechanic MovementMechanic{};
  PSQBombMechanic BombMechanic{};
  int ChestReward = 0;  // chest tiles that a new level gets
  std::vector<PSQTileData> LevelTiles;
  int Points = 0;
  int timeRemaining = -1, totalTime = -1;  // seconds; every bonus adds to both
  int totalStars = 0;
  int collectedChestRewards = 0;
  int directionIndex = -1;  // of the slide; -1: the board draws one
  int imageSetIndex = 0;
  int hintsUsed = 0, shufflesUsed = 0, imageChangesUsed = 0, freeHintsUsed = 0;
  int collectionItems = 0, collectedCollectionItems = 0;
  bool hintShown = false;  // it is paid for, and none of its pair was matched yet

  static bool IsNew();  // no progress is stored
  // Takes what is stored for this level. What is for another one, or damaged, is thrown away and
  // changes nothing here.
  void LoadFromJSON() override;
  void SaveToJSON() override { SaveToPrefs(false); }
  void SaveStartToJSON() const { SaveToPrefs(true); }
  void SaveToPrefs(bool saveStart) const;
  void Delete() override;
  static void Restart();  // a hint that is paid for stays so; pictures to collect don't
  static bool CanRestart();
  static void ForbidRestart();         // it is lost
  static bool HasPicturesToCollect();  // on the board that waits

 private:
  bool IsPlayable() const;
};

}  // namespace KVQ::Pairsnap

ENUM_NAMES(KVQ::Pairsnap::PSQMovementMechanic, NO_MOVEMENT, ONE_DIRECTION, FOUR_DIRECTIONS)
ENUM_NAMES(KVQ::Pairsnap::PSQBombMechanic, NO_BOMB, ONE_BOMB, TWO_BOMBS)
ENUM_NAMES(KVQ::Pairsnap::PSQTileData::Type, None, Bomb, ChestReward, Collection)
