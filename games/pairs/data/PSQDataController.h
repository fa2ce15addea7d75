#pragma once
// Holds the content of the picture-pair game, "game/Pairsnap/PSQData.json", and makes levels of it:
// a shape, its mechanics, and every picture four times. It lives through lobby and levels.

#include "app/KestrelSingleton.h"
#include "engine/draw/Sprite.h"
#include "games/pairs/data/PSQEcon.h"

namespace KVQ::Pairsnap {

// Never change the pictures of a released set, nor their order: the players' collections are
// counted by position (see PSQCollectionsManager).
struct PSQImageSet {
  int Index = 0;
  std::string Name;
  std::vector<std::string> Sprites;  // by name, so that only the set in play takes memory
};

struct PSQData {
  PSQEcon Econ;
  std::vector<PSQLevelDefinition> LevelDefinitions;
  std::vector<PSQImageSet> ImageSets;

  static PSQData Of(const Json& data);
};

// Lasts only while the game runs; nothing is stored under its keys.
struct PSQGameStatus : EventProgression {
  static constexpr std::string_view PREF_PSQ_GAME_STATUS = "psq_game_status";
  static constexpr std::string_view SEEN_IMG_SETS_KEY = "seen_img_sets";

  std::vector<int> SeenImageSets;
};

class PSQDataController : public KestrelSingleton<PSQDataController> {
 public:
  static constexpr int DEFAULT_TILES_PER_PAIR = 4;

  PSQData staticPSQData;
  PSQGameStatus gameStatus;

  PSQEcon& Econ() { return staticPSQData.Econ; }
  void Tune();  // by the knobs in force
  const std::vector<PSQImageSet>& ImageSets() const { return staticPSQData.ImageSets; }
  bool HasSprite(int imageSetIndex, int spriteIndex) const;
  SpriteRef GetSprite(int imageSetIndex, int spriteIndex) const;

  PSQLevel GetNewLevel(int levelIndex);
  PSQMovementMechanic GetMovementMechanic();
  PSQBombMechanic GetBombMechanic();
  // Each in play once before any comes again; the first `least` are.
  const PSQImageSet& GetNewImageSet(int least = 1);
  // Different ones; those for the level's collection tiles stand first.
  static std::vector<int> GetRandomSprites(int levelIndex, const PSQImageSet& imageSet, int count);
  static void AddLevelTiles(std::vector<PSQTileData>& levelTiles, int tilesPerPair, int imageSet,
                            int spriteIndex);
  // Tiles that showed the same picture still do, and no others.
  void ChangeImageSet(PSQLevel& level);

 private:
  void InitKestrelSingleton() override;
  void ChooseShape(PSQLevel& level);

  PSQEcon shippedEcon_;
};

// That of the running game, for whoever stands in its lobby or level.
inline PSQEcon& PairsEcon() {
  return PSQDataController::Instance()->Econ();
}

}  // namespace KVQ::Pairsnap
