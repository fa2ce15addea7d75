#pragma once
// Runs one level of the letter-tile game: opens it as it was left, judges each word, grants free
// letters, sells hints, and ends the level. Grid, answers and tutorials listen to its events. The
// next level comes with the next scene.

#include "app/KestrelSingleton.h"
#include "games/tiles/level/ZVTContent.h"
#include "games/tiles/level/ZVTLevel.h"

#include <memory>
#include <set>
#include <string>
#include <vector>

class PanelryGenericCoinsGainedAnim;

namespace KVQ::Tilewhirl {

class ZVTTextPreview;

class ZVTMainController : public KestrelSingleton<ZVTMainController> {
 public:
  std::vector<std::string> commonWordsSources, uncommonWordsSources, rareWordsSources;
  Ref<PanelryGenericCoinsGainedAnim> coinsGainedAnim;
  Ref<SceneObject> freeCoinButton;
  Ref<Button> hintButton;
  bool lastWordhack = false;

  bool isLevelCompleted = false;
  std::vector<std::string> availableWords;  // the open answers, in the order of their lines
  ZVTLevel* CurrentLevel() const { return currentLevel.get(); }  // none past the last level
  bool HasLongWordsInCurrentLevel() const;
  static int CompareWords(std::string_view x, std::string_view y) {
    return ZVTLevel::CompareWords(x, y);
  }

  Event<const std::string&> OnWordSubmitted;   // an answer or an extra word
  Event<const std::string&> OnExtraWordFound;  // while a free letter has lines to choose from
  Event<int> OnLetterTileRemoved;              // how many; not for the last answer
  Event<> OnHintedUsed, OnLevelCompleted;

  // `gridPath` is empty for an answer that hints have completed.
  void CheckAnswer(std::string word, const TilePath& gridPath);
  bool CheckDispensableTile(Tile& tile);
  int RemovedTiles() const;
  void HintClick(bool free);
  void GrantCoins(int coins);  // Nothing calls this yet.
  void SaveLevel();
  void SettleLetters(int letters);  // that were owed, and are there now

  // ---- for the debug page and the test bot ----
  void Hack_GrantWord();
  void Hack_CompleteLevel();
  void Find_Dispensable_tiles();  // Nothing calls this yet.

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override { LoadData(); }

 private:
  void LoadData();
  void StartLevel();
  void CheckAvailableAndFoundWords();
  Routine LoadLevel();
  void ShowMoreLevelsMessage();

  bool IsWord(const std::string& word) const;
  void Accept(const std::string& word, const TilePath& gridPath);
  void TakeAnswer(const std::string& word, const TilePath& gridPath);
  void TakeExtraWord(const std::string& word);
  void WordSubmitted(const std::string& word) { OnWordSubmitted(word); }
  void NotifyExtraWordFound(const std::string& word) { OnExtraWordFound(word); }
  void NotifyRemovedTiles(int tiles) {
    if (!availableWords.empty()) OnLetterTileRemoved(tiles);
  }

  void GrantLettersReward(int randomLetters);
  Routine GrantReward(int randomLetters);
  bool GrantRandomLetter();
  Routine LevelCompleted();

  std::vector<Json> levels;  // only the one in play becomes a ZVTLevel
  WordSet commonWords, uncommonAndRareWords;
  std::set<std::string> foundWords;  // answers and extra words
  std::unique_ptr<ZVTLevel> currentLevel;
  Ref<ZVTTextPreview> textPreview;
};

}  // namespace KVQ::Tilewhirl
