#pragma once
// The alphabet collection: tiles found on the board fill a box of five letters, an opened box fills
// places in the words of a collection, and a full collection pays coins. This holds its data and
// state, for its screens and for features that give letters. See README.md.

#include "app/Games.h"
#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "app/player/Prefs.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"

#include <map>

class AlphabetTile;
class WordRegion;

inline constexpr Games kAlphabetGames =
    kWordGames.Except(GameId::Pocketril).Except(GameId::Groveline);

enum class LetterRarity { COMMON, UNCOMMON, RARE, SUPER };
ENUM_NAMES(LetterRarity, COMMON, UNCOMMON, RARE, SUPER)

// A place in the collection.
struct Word_Index {
  std::string word;
  int index = 0;
  bool operator==(const Word_Index&) const = default;
};

class Alphabet2Manager : public KestrelSingleton<Alphabet2Manager> {
 public:
  using Rarity = LetterRarity;
  using Texts = std::vector<std::string>;
  static constexpr std::string_view supportLangs[] = {"en", "es"};
  static constexpr int tilesPerCollectionBox = 5;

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

  // ---- whether there is one ----
  static bool IsAvailable();
  static bool LanguageSupported();
  bool isAvailable() const;  // by the player's level alone
  bool hasDataLoaded() const { return !AlphabetCollections.empty() && !AlphabetLetterData.empty(); }
  static bool canAddGameplayTile();
  bool inFTUX() const { return record().nextLevelWithTile == 0; }
  static bool ShouldShowFTUX() { return false; }

  // ---- data ----
  void ParseAlphabetData();
  // A collection that is begun keeps its language and its words, whatever becomes of the lists; the
  // next one is in that of the game.
  void FollowLanguage();
  const Texts& GetCurrentCollection() const;
  static Rarity GetRarity(float frequency);
  Rarity GetRarity(std::string_view letter) const;
  Rarity GetCurrentRarity() const { return GetRarity(currentCollectionLetter.get()); }
  static Decimal GetRewardByRarity(Rarity rarity);
  Decimal GetRewardForLetter(std::string_view letter) const;

  // ---- letters; drawing gives none of them ----
  std::string PickNextCollectionLetter() const;  // as often as in the language; empty without data
  // Of any class, where the collection has none of that one.
  Texts RollLettersForRarity(Rarity rarity, int count) const;
  Texts SortedByRarity(Texts letters) const;  // the common ones first
  // Where they land, in that order. The same for ever, for the same box and collection.
  std::vector<Word_Index> GetRandomSeededPositionsForCollection(const Texts& box) const;

  // ---- the box of the board's tiles ----
  Texts& GetCurrentCollectionBox() const { return record().currentCollectionBox; }
  bool IsCollectionBoxFull() const;
  void FillCollectionBoxRandomly(int count);
  // Nothing calls this yet.
  void ClearAndFillCollectionBox(int count) { FillCollectionBoxRandomly(count); }
  void CollectFTUXBox();

  // ---- opening a box ----
  // Boxes of letters bought or won wait in the settings, and are opened before the own one.
  void KeepBox(const Texts& letters);
  bool HasKeptBox() const { return !KeptBoxes().empty(); }
  // The next one. Letters that the collection lacks, as from the one before, are drawn anew.
  Texts BoxToOpen();
  static Decimal redrawCoinCost();
  static Decimal GetRedrawCost() { return redrawCoinCost(); }
  Texts DrawOtherBox();  // what a redraw might bring; none when it would be the same again
  bool RedrawBox();      // pays and saves; false, and nothing changed, when it cannot
  void SaveBox();        // its letters go to their places, and it is gone

  // ---- progress; the first two save nothing ----
  const Texts& GetCurrentCollectionProgress() const { return record().currentCollectionProgress; }
  // One that is filled already adds to the reward instead.
  void CollectTileFromBox(const std::string& word, int letterIndex);
  bool HasCollectedWordAtIndex(const std::string& word, int letterIndex) const;
  // For each letter of the word "1" when it is there, else "0".
  static std::string FlagsOf(const std::string& word, const Texts& progress);
  bool IsCurrentCollectionComplete() const;
  static Decimal completeCollectionReward();
  Decimal GetCurrentRewardAmount() const;
  void CompleteCurrentCollection();  // on to the next; whoever calls it has paid

  // ---- the tile of a level (Alphabet2ManagerPlay.cpp) ----
  StoredSetting<std::string> currentCollectionLetter{"ab_curr_coll_ltr"};  // empty: no tile
  StoredSetting<int> currentLineWord{"ab_curr_lineword", -1}, currentCell{"ab_curr_cell", -1};
  StoredSetting<int> lastLevelWithTile{"ab_last_lvl"}, lastGameModeWithTile{"ab_last_gmode", 1};
  StoredSetting<std::string> lastGameModeSecondayId{"ab_last_gsubmode"};  // the category pack
  StoredSetting<std::string> lastTileType{"ab_last_type", "regular"};     // or "pet"
  StoredSetting<std::string> lastLevelWithTileRarity{"ab_last_rarity"};
  StoredSetting<bool> collectedLastLevel{"ab_collected_last"};
  StoredSetting<int> levelsLapsedSinceTileSpawned{"ab_lvls_lapsed"};
  Ref<SceneObject> currentAlphabetTileObject;  // until it has flown into the flyout

  void WatchBoard(WordRegion& board);  // before it loads
  void OnLevelComplete();
  std::string GetCurrentCollectionLetter() const { return currentCollectionLetter; }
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
  // What the player record keeps, and sends to the server.
  struct Record {
    int &currentCollectionIndex, &totalCollectionsComplete, &nextLevelWithTile, &lifetimeRedraws;
    Decimal& currentCollectionRewardBonus;
    Texts &currentCollectionBox, &currentCollectionProgress, &currentCollectionWords;
    std::string& currentLanguage;
  };
  static Record record();
  static Json KeptBoxes();
  void ReplaceBoxToOpen(const Texts& letters);
  std::string WantedLanguage() const;
  const Texts& ListedCollection() const;
  bool InCollection(const std::string& letter) const;
  Routine SampleDraws();

  void onWordRegionLoaded();
  void onWordRegionWordFound(const std::string& word);
  void RestoreTile();
  void PlaceTile(bool regular);
  void Follow(AlphabetTile& tile, bool showPet);
  AlphabetTile* TileOnBoard() const;
  void ShiftCurrentLetter();
  void CollectCurrentLetter();
  void AddToBox(const std::string& letter);
  void ClearPendingTile();

  std::map<int, Texts> AlphabetCollections;
  std::vector<std::pair<std::string, float>> AlphabetLetterData;  // in percent, in file order
  std::string loadedLanguage_;
  std::string currentVideoRewardLetter;
};

inline Alphabet2Manager& Alphabet() {
  return *Alphabet2Manager::Instance();
}
