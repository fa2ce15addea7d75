#pragma once
// The board of the pet-rescue game. It builds a level's columns, takes the taps, plays each turn
// out and ends the level; the game mode owns the pet lists, the saving and the paying. Its code is
// in five files: the set-up here, then Selection, Turn, PowerUps and LevelEnd.

#include "app/KestrelSingleton.h"
#include "engine/scene/World.h"
#include "games/rescue/board/PWQGameColumn.h"
#include "games/rescue/endings/LoseCondition.h"
#include "games/rescue/levels/LevelSolver.h"

namespace Pawlexa {

class PWQGameMode;
class PWQMessageBanner;
class PWQWordDisplay;

class PWQGameUIController : public KestrelSingleton<PWQGameUIController> {
 public:
  using LetterTiles = std::vector<PWQLetterTile*>;
  static constexpr int MAX_COLUMNS = 7, MIN_LETTERS = 3, MAX_LETTERS = 9;
  // The rule as shipped: one escape loses.
  static inline bool& HACK_InstantFailEscape = PerWorld(true);

  SceneObject *PWQColumn = nullptr, *PWQTile = nullptr, *PWQPetTile = nullptr;  // templates
  // The next four share their origin, the middle of the ground: their heights are compared.
  Ref<SceneObject> columnParent, petAnimationTransform, petEscapeTransform, petCaptureTransform;
  Ref<FadeGroup> topUICG, hintCG, progressCG, mainLayoutCanvasGroup;
  Ref<SceneObject> freeCoinsButton, howToPlayButton, tutorialLevelTwoDescription;
  Ref<Image> levelProgressBar;
  Ref<Label> levelText, levelProgressText;
  Ref<Button> levelProgressButton;
  Ref<SceneObject> levelProgressRefillIcon, levelProgressObject, levelProgressRays;
  Ref<PWQMessageBanner> messageBanner;
  std::vector<SpriteRef> tileSprites;  // normal, highlighted
  std::vector<PWQLetterTile::Font> tileFonts;
  Ref<PWQWordDisplay> myDisplay;
  Ref<SceneObject> submitButton;
  Ref<Button> buttonRetry, buttonRefresh, buttonAddColumn, buttonWordHint;
  Ref<Label> buttonRetryLabel, buttonRefreshLabel, buttonAddColumnLabel, buttonWordHintLabel;
  Ref<SceneObject> buttonRefreshCoinIcon, buttonAddColumnCoinIcon, buttonWordHintCoinIcon;

  std::vector<Ref<PWQGameColumn>> currentColumns;  // left to right
  LetterTiles currentSelectedTiles;                // in the order of the taps
  std::shared_ptr<PWQLevelData> currentData;
  bool initilizing = false;             // from Init to the end of the build
  bool processingPetAnimation = false;  // something is being played out
  bool inFTUX = false;                  // the tutorial says what may be tapped
  bool isPlaying = false;
  bool isValidWordSelected = false;
  bool isTileRefillActive = false;  // there are still pets to come
  bool inEditor = false;            // builds end without intro, tutorial and save

  Event<> OnLevelCreated, OnPlayerTurnComplete;
  Event<bool> OnTileRefillStateChanged;

  // The player's counts for this level.
  static int& HintsUsed();
  static int& NewColumnsUsed();
  static int& ShufflesUsed();
  static int EasyLettersMaxLevel();
  static bool UseEasyLetters();
  const PWQLevelData* backupData() const;

  // ---- set-up ----
  void Init(std::shared_ptr<PWQLevelData> levelData);
  PWQGameColumn* AddNewCol(std::shared_ptr<ColData> data);
  Routine AddLettersToColumn(Ref<PWQGameColumn> column, std::string characters,
                             bool isInitialPopulation);
  Routine AddPetToColumn(Ref<PWQGameColumn> column, SnugpawType petType, int petMoveTimer);
  void DoPlayerTurnComplete();
  void UpdateProgressUI(bool skipAnimation);
  void UpdateRemainingPetsUI() {}  // Nothing calls this yet.
  void OnLevelProgressClicked();
  void ToggleAllUI(bool show);
  void ToggleTopUI(bool show);
  void ToggleHints(bool show);
  void ToggleProgress(bool show);

  // ---- its tiles: columns left to right, each from the ground up ----
  LetterTiles AllLetterTiles() const;
  LetterTiles GetTilesWithSelectableLetters() const;
  LetterTiles GetTilesWithCrate() const;
  LetterTiles GetTilesWithBalloon() const;
  LetterTiles GetTilesWithSpiderWeb() const;
  LetterTiles GetAdjacentTilesUnique(const LetterTiles& tiles) const;
  PWQLetterTile* FindLetterTile(char letter) const;  // free to be selected
  int PetsInPlay() const;

  // ---- selection ----
  bool AllowUserInput() const { return !processingPetAnimation && !initilizing; }
  bool TakesLetters() const { return AllowUserInput() || settling_; }
  void ClickTile(PWQLetterTile* tile);  // one that comes too early is taken as soon as can be
  void SelectTile(PWQLetterTile* tile);
  void SelectWord(std::string_view word);  // Nothing calls this yet.
  void DeselectTile(PWQLetterTile* tile);  // and all after it
  void DeselectTile(int selectionIndex, bool deselectSubsequent, bool dontAnimate);
  void DeselectAllTiles() { DeselectTile(0, true, true); }
  std::string SelectedWord() const;  // upper case
  void CheckWord();
  void OnSubmitButtonClicked();
  void ClearCrateSpiderWeb();
  void ProcessPostSubmitMechanics() { ClearCrateSpiderWeb(); }  // Nothing calls this yet.

  // ---- power-ups: a button asks the game mode, which calls Do... when it is paid ----
  void OnHintClicked();
  LevelSolver::Spelling SpellHint(std::string_view upperCase) const;
  static constexpr std::string_view kHintedWordKey = "pwq_hinted_word";  // bought, not played
  bool HoldsHint() const;
  static void ForgetHintedWord();  // its letters go: what is paid for will be another word
  Decimal HintCost() const;        // nothing while he holds one
  void OnAddColumnClicked();
  void OnRefreshHintClicked();
  bool DoAddColumnHint();  // false when there is no room
  void DoRefreshHint();
  std::vector<int> HasEmptiedColumns() const;  // their places, right to left
  std::string GetSolvableRandomLetters(int qtyOfLetters, bool ignoreExistingGridLetters) const;
  void DoLevelAnswerNotification() const;
  Routine RemoveEmptyColumns();  // Nothing calls this yet.

  // ---- the end ----
  void OnGameEnded(bool didPlayerWin, LoseCondition loseCondition);
  bool CheckVictory();
  bool CheckNoMorePets();
  bool CheckNoMoreWords() const;
  void ClearPets();
  void OnVoluntaryRetryClicked();
  void SkipFTUX();
  void BringBackPets() { ResumePlay(); }
  void ResumePlay() { isPlaying = !won_; }
  bool won() const { return won_; }
  void QAHACK_GiveRandomPet();
  void QAHACK_ClearLevel();
  void QAHACK_FailLevel();

  void OnStart() override;
  void OnUpdate() override;

 private:
  static PWQGameMode& mode();
  LetterTiles TilesThat(bool (PWQLetterTile::*are)() const) const;
  static std::vector<TilePlace> PlacesOf(const LetterTiles& tiles);
  void SelectPlaces(const std::vector<TilePlace>& places);
  void ClickEarly(PWQLetterTile* tile);
  void TakeEarlyLetters();
  using PowerUp = void (PWQGameUIController::*)();
  bool TakesPowerUp(PowerUp tapped);
  std::string HintedWord() const;  // of the hint that he holds; empty when it can't be spelled
  bool TakesPowerUps() const { return AllowUserInput() && !inFTUX && !won_; }
  bool HasRoomForColumn() const;
  void ShowPrices();
  void SaveGame() const;
  void SaveTurn();              // its word is played
  static bool PetHasEscaped();  // which loses the level, unless it is brought back
  void OnWindowClosed();
  void TellOfRareWords() const;
  void KeepDecent();
  void ToggleTileSelectionVisualState(PWQLetterTile* tile, bool isSelected, bool skipAnimation);
  PWQGameColumn* ColumnForNewPet() const;
  bool PetIsDue() const;
  void UpdateTileRefillStatus();
  void EndPowerUp();

  Routine CoolInit();
  Routine ClearCurrentGrid();
  Routine GenerateNewGrid();
  Routine SubmitStepline();
  Routine ProceedTutorial(float delay);
  Routine DoEndOfTurnGridResolution();
  Routine CheckPetCapture();
  Routine ProcessBalloons();
  Routine FlyAway(Ref<SceneObject> transform);
  Routine CheckColumns();
  Routine CheckAddPets();
  Routine Settle();
  void TakeUpHint();
  std::vector<Pawlexa::PWQPetTile*> FreedPets() const;
  int PetsAtHome() const;
  void WinWithThisWord();
  void Win();
  Routine AddColumnHint();
  Routine RefreshHint();

  LetterCounts butterflyCharCount{};  // letters that a word would have to have
  Tween delayShowFtuxTween, deselecting_;
  bool doneItBefore = false;  // the first level's scripted refill has been given
  bool won_ = false;
  bool settling_ = false;     // all lies still at the end of a turn: the next word may begin
  bool submitAsked_ = false;  // and was even submitted
  bool hintPlayed_ = false;   // by the word that is being played out
  bool powersUp_ = false;     // a power-up shows what it does
  PowerUp asked_ = nullptr;   // tapped while a turn was played out
  PowerUp lastTaken_ = nullptr;
  std::vector<Ref<PWQLetterTile>> early_;  // tapped while all was still moving
};

inline PWQGameUIController& Board() {
  return *PWQGameUIController::Instance();
}

}  // namespace Pawlexa
