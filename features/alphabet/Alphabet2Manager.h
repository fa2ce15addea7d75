#pragma once
// The letter tile of a level: when there is one, and how it gets into the box. Its way along the
// line is that of every CellThing. Others reach the whole alphabet here; what it holds can be read
// alone: AlphabetLetters knows and draws the letters, AlphabetCollection opens boxes and fills
// words.

#include "app/Games.h"
#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "app/player/Prefs.h"
#include "features/alphabet/AlphabetCollection.h"

class AlphabetTile;
class WordRegion;

inline constexpr Games kAlphabetGames =
    kWordGames.Except(GameId::Pocketril).Except(GameId::Groveline);

class Alphabet2Manager : public KestrelSingleton<Alphabet2Manager>, public AlphabetCollection {
 public:
  // The pet that brings more tiles.
  struct TilePet {
    virtual ~TilePet() = default;
    virtual bool active() const = 0;
    virtual bool bringsTile() const = 0;  // draws anew, once for each board
    virtual void visit() const = 0;
  };
  static inline Lasting<Question<const TilePet*>> Pet{"Alphabet2Manager.Pet"};

  Event<> OnAlphabetTileCollected;
  Event<> OnAlphabetCollectionCompleted;  // a tile filled the box
  Event<> OnPetAlphabetTileSpawned;       // each listener hears it once

  static bool IsAvailable();
  bool isAvailable() const;  // by the player's level alone
  static bool canAddGameplayTile();

  // ---- the tile ----
  StoredSetting<std::string> currentCollectionLetter{"ab_curr_coll_ltr"};  // empty: no tile
  StoredSetting<int> currentLineWord{"ab_curr_lineword", -1}, currentCell{"ab_curr_cell", -1};
  StoredSetting<int> lastLevelWithTile{"ab_last_lvl"}, lastGameModeWithTile{"ab_last_gmode", 1};
  StoredSetting<std::string> lastGameModeSecondayId{"ab_last_gsubmode"};  // the category pack
  StoredSetting<std::string> lastTileType{"ab_last_type", "regular"};     // or "pet"
  StoredSetting<std::string> lastLevelWithTileRarity{"ab_last_rarity"};
  StoredSetting<bool> collectedLastLevel{"ab_collected_last"};
  StoredSetting<int> levelsLapsedSinceTileSpawned{"ab_lvls_lapsed"};
  Ref<SceneObject> currentAlphabetTileObject;  // until it has flown into the flyout

  void OnLocalize();
  void WatchBoard(WordRegion& board);  // before it loads
  void OnLevelComplete();
  std::string GetCurrentCollectionLetter() const { return currentCollectionLetter; }
  Rarity GetCurrentRarity() const { return GetRarity(currentCollectionLetter.get()); }
  int GetAbWordIndex() const;  // -1 without a tile
  bool IsCurrentLevelWithTile() const;
  bool IsCurrentModeEqualsModeWithTile() const;
  bool IsAlphabetTileReady() const;
  static bool IsPetAlphabetTileReady();
  SceneObject* GetLetterTransform() const;  // the cell under the tile, or none
  Json GetLevelTracking() const;
  static void onTileClicked();

  // ---- a tile for a video ----
  bool ShouldShowPostLevelAd() const;  // draws anew each time
  const std::string& GetCurrentVideoRewardLetter();
  void GrantVideoRewardTile();           // when the video ends: it is in the box
  void CollectCurrentVideoRewardTile();  // only shows it

  // ---- for the debug page ----
  bool QAHACK_alwaysPostLevelTile = false;
  void QAHACK_GetTile();
  void QAHACK_AddTile();
  void QAHACK_FillBoxAndCollect();
  void QAHACK_CompleteCurrentCollection();
  void QAHACK_SampleTileCollection() { StartRoutine(SampleDraws()); }

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override { object()->Survive(); }

 private:
  void onWordRegionLoaded();
  void RestoreTile();
  void PlaceTile(bool regular);
  void Follow(AlphabetTile& tile, bool showPet);
  AlphabetTile* TileOnBoard() const;
  void ShiftCurrentLetter();
  void CollectCurrentLetter();
  void AddToBox(const std::string& letter);
  void ClearPendingTile() override;
  Routine SampleDraws();

  std::string currentVideoRewardLetter;
};

inline Alphabet2Manager& Alphabet() {
  return *Alphabet2Manager::Instance();
}
