// What the three power-ups do on the pet-rescue board. The game mode takes the coins.

#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/board/PWQGameUIResizer.h"
#include "games/rescue/levels/LetterGetter.h"
#include "games/rescue/levels/LevelKeys.h"
#include "games/rescue/levels/SideBySide.h"
#include "games/rescue/modes/PWQGameMode.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/words/PWQWordList.h"
#include "ui/audio/Play.h"

namespace Pawlexa {

// One that is tapped while a turn is played out comes when the board rests. Its own show takes no
// second tap, which would buy it again.
bool PWQGameUIController::TakesPowerUp(PowerUp tapped) {
  // The handler itself is the key here: it is compared with the last one taken, and kept in asked_
  // for OnUpdate to call once the board takes power-ups again.
  if (TakesPowerUps()) {
    lastTaken_ = tapped;
    return true;
  }
  // lastTaken_ outlives the show, so powersUp_ has to be true as well. A second tap on the new
  // column during its show is dropped, while a tap on new letters then is kept. There is one place
  // to wait in, so a later tap replaces an earlier one.
  const bool again = powersUp_ && tapped == lastTaken_;
  if (isPlaying && !initilizing && !inFTUX && !again) asked_ = tapped;
  return false;
}

// Each may come from the popup of a lost level, which it takes up again.

void PWQGameUIController::OnHintClicked() {
  if (!TakesPowerUp(&PWQGameUIController::OnHintClicked)) return;
  ResumePlay();
  // A valid word is ready to submit, so nothing is bought.
  if (isValidWordSelected) return;
  std::string word = HintedWord();
  // A word that is still held skips the mode altogether, and with it the price. Otherwise the mode
  // is asked for one that takes the letters already tapped into account.
  const bool found = !word.empty() || mode().OnHintClicked(CountLetters(SelectedWord()), word);
  // Worked out while the selection stands, because SpellHint passes the tapped tiles to the
  // solver. After DeselectAllTiles their places would be lost to it.
  const std::vector<TilePlace> places = SpellHint(word).tiles;
  DeselectAllTiles();
  if (!found) return;

  Prefs::SetString(kHintedWordKey, word);
  SaveGame();
  PlaySound(GeneralClip::UseHint);
  SelectPlaces(places);
  DoPlayerTurnComplete();
}

LevelSolver::Spelling PWQGameUIController::SpellHint(std::string_view upperCase) const {
  return LevelSolver(ShippedWords()).Spell(*currentData, upperCase, PlacesOf(currentSelectedTiles));
}

void PWQGameUIController::SelectPlaces(const std::vector<TilePlace>& places) {
  for (const auto [column, row] : places) SelectTile(currentColumns[column]->LetterAt(row));
}

// What was paid for is there again after a slip or a restart. When new letters or a new version of
// the lists have taken its word, another one comes in its place, for nothing.

void PWQGameUIController::ForgetHintedWord() {
  // Overwrites the word but keeps the key, and HoldsHint goes by the key: the next hint still
  // costs 0. Without the check, a player who holds no hint would get a key here, and so a free
  // one.
  if (Prefs::HasKey(kHintedWordKey)) Prefs::SetString(kHintedWordKey, "");
}

bool PWQGameUIController::HoldsHint() const {
  // The key stays after the word has been played, so hintPlayed_ has to tell the two apart.
  // Submitting the hinted word sets it, and HintCost is the full price again.
  return !hintPlayed_ && Prefs::HasKey(kHintedWordKey);
}

Decimal PWQGameUIController::HintCost() const {
  return HoldsHint() ? 0 : Econ().PowerupCostWordHint();
}

std::string PWQGameUIController::HintedWord() const {
  // Tested at each call against the lists and the board as they are now, since either may have
  // changed after the word was stored. A spelling with a relief below 0 is turned down.
  const std::string word = Prefs::GetString(kHintedWordKey);
  return ShippedWords().IsWord(word) && SpellHint(word).relief >= 0 ? word : "";
}

void PWQGameUIController::TakeUpHint() {
  if (HintedWord().empty()) ForgetHintedWord();
  SelectPlaces(SpellHint(HintedWord()).tiles);
}

void PWQGameUIController::OnAddColumnClicked() {
  if (!TakesPowerUp(&PWQGameUIController::OnAddColumnClicked)) return;
  ResumePlay();
  DeselectAllTiles();
  mode().OnAddColumnClicked();
  if (processingPetAnimation) SaveGame();  // the column together with its price
  PlaySound(GeneralClip::UseHint);
}

void PWQGameUIController::OnRefreshHintClicked() {
  if (!TakesPowerUp(&PWQGameUIController::OnRefreshHintClicked)) return;
  ResumePlay();
  DeselectAllTiles();
  mode().OnRefreshHintClicked();
  // RefreshHint raises this flag in its first line and has changed the letters before it first
  // waits, so the save gets the new ones.
  if (processingPetAnimation) SaveGame();
  PlaySound(GeneralClip::UseHint);
}

void PWQGameUIController::EndPowerUp() {
  processingPetAnimation = powersUp_ = false;
  // New letters are no promise of a word, so the loss is looked for here too.
  if (CheckNoMoreWords()) OnGameEnded(false, LoseCondition::NoMoreWords);
  DoPlayerTurnComplete();
}

std::string PWQGameUIController::GetSolvableRandomLetters(int qtyOfLetters,
                                                          bool ignoreExistingGridLetters) const {
  // An empty base asks the new letters to make a word among themselves, as for a refresh. For a
  // new column, they may make one together with what is on the board.
  const LetterCounts base =
      ignoreExistingGridLetters ? LetterCounts{} : currentData->CharCount(false);
  std::string letters(qtyOfLetters, ' ');
  // Each attempt draws the whole set anew and stops at the first that holds a word. After 101
  // attempts the last set is returned as it is, so callers must not count on a word.
  for (int attempt = 0; attempt < 101; ++attempt) {
    LetterCounts all = base;
    for (char& letter : letters) {
      // Draw is given base and not all, so the letters drawn earlier in the same attempt have no
      // say in the next one.
      letter = LetterGetter::Draw(UseEasyLetters(), base);
      ++all[letter - 'a'];
    }
    if (PWQWordList::Instance()->TryFormWord(all)) break;
  }
  return letters;
}

// Letters that have come to lie side by side may read as something ugly. Then two change places,
// but none that he has tapped.
void PWQGameUIController::KeepDecent() {
  LetterTiles tapped;
  // A tile tapped early may be gone by now, and PlacesOf does not test for null.
  for (const auto& tile : early_)
    if (tile) tapped.push_back(tile);
  if (!inFTUX) MakeDecent(*currentData, PlacesOf(tapped));
  // MakeDecent works on the level data, and this carries the result to the tiles. It also brings
  // over letters that a caller has changed in the data beforehand, and so runs in the tutorial as
  // well.
  for (PWQLetterTile* const tile : AllLetterTiles()) {
    const char letter = tile->Column()->myData->letterData[tile->RowIndex()];
    if (tile->myCharacter() != letter) tile->SwapChar(letter);
  }
}

// ---- a new column ----

std::vector<int> PWQGameUIController::HasEmptiedColumns() const {
  std::vector<int> emptied;
  // Highest id first, so that RemoveEmptyColumns can erase as it goes. With 1 and 3 emptied it
  // gets 3, 1; erasing 1 first would move column 3 to place 2.
  for (int id = int(currentData->colData.size()) - 1; id >= 0; --id)
    if (currentData->colData[id]->letterData.empty()) emptied.push_back(id);
  return emptied;
}

bool PWQGameUIController::HasRoomForColumn() const {
  // A full board still has room if an emptied column can be replaced.
  return currentColumns.size() < MAX_COLUMNS || !HasEmptiedColumns().empty();
}

bool PWQGameUIController::DoAddColumnHint() {
  if (!HasRoomForColumn()) return false;
  StartRoutine(AddColumnHint());
  return true;
}

Routine PWQGameUIController::AddColumnHint() {
  processingPetAnimation = powersUp_ = true;
  const int height = currentData->TallestColumn();
  // With four columns and none emptied, the new one gets id 4 at the end. If column 2 is emptied,
  // it goes and the new one takes id 2.
  int id = int(currentColumns.size());
  if (const std::vector<int> emptied = HasEmptiedColumns(); !emptied.empty()) {
    id = Random().Pick(emptied);
    currentColumns[id]->object()->Destroy();
    currentColumns.erase(currentColumns.begin() + id);
    currentData->colData.erase(currentData->colData.begin() + id);
  }
  const auto data = std::make_shared<ColData>(
      id, Json()
              .Set(LevelKeys::MAX_COL_HEIGHT, height)
              .Set(LevelKeys::LETTER_DATA, GetSolvableRandomLetters(height, false)));
  currentData->AddColumn(data);
  ++NewColumnsUsed();
  ++PWQPlayer::Instance()->powerupUsageNewColumn;
  ++PWQPlayer::Instance()->powerupUsageLifetime;

  PWQGameColumn* const column = AddNewCol(data);
  // Comes before AddLettersToColumn, which reads the letters from the data as they are after any
  // swap.
  KeepDecent();
  PWQGameUIResizer::Instance()->Recalculate();
  co_await AddLettersToColumn(column, data->letterData, true);
  co_await Seconds(1.5);
  EndPowerUp();
}

Routine PWQGameUIController::RemoveEmptyColumns() {
  std::vector<Ref<SceneObject>> aside;
  for (const int id : HasEmptiedColumns()) {
    // Held here because the lists let go of the columns at once, while their objects stay for
    // another 0.1 seconds.
    aside.push_back(currentColumns[id]->object());
    currentColumns.erase(currentColumns.begin() + id);
    currentData->colData.erase(currentData->colData.begin() + id);
  }
  // Erasing shifts the columns behind it, and places on the board are looked up by using the id as
  // an index.
  currentData->RenumberColumns();
  if (!aside.empty()) co_await Seconds(0.1);
  for (const auto& column : aside) column->Destroy();
  co_await EndOfFrame();
  PWQGameUIResizer::Instance()->Recalculate();
}

// ---- new letters ----

void PWQGameUIController::DoRefreshHint() {
  StartRoutine(RefreshHint());
}

Routine PWQGameUIController::RefreshHint() {
  processingPetAnimation = powersUp_ = true;
  ForgetHintedWord();
  // One letter is drawn for each of these tiles, letters[i] for tiles[i]. Tiles that cannot be
  // selected keep theirs and are not counted on for the word.
  const LetterTiles tiles = GetTilesWithSelectableLetters();
  const std::string letters = GetSolvableRandomLetters(int(tiles.size()), true);
  for (size_t i = 0; i < tiles.size(); ++i)
    tiles[i]->Column()->myData->ModifyTileLetter(tiles[i]->RowIndex(), letters[i]);
  KeepDecent();
  co_await Seconds(1);
  EndPowerUp();
}

// ---- a word for who has left the level ----

void PWQGameUIController::DoLevelAnswerNotification() const {
  // Cancelled before any of the returns below, so that an earlier word does not arrive for a board
  // that has changed.
  WGGenericNotificationsManager::CancelLevelAnswerNotification();
  if (!WGGenericNotificationsManager::levelAnswerEnabled()) return;
  const PWQGameColumn* lowest = nullptr;
  for (const auto& column : currentColumns)
    if (column->HasPet() && (!lowest || column->GetLetterHeight() < lowest->GetLetterHeight()))
      lowest = column;
  if (!lowest) return;

  std::string underPet;
  for (const PWQLetterTile* const tile : lowest->GetLetterTiles())
    if (tile->IsSelectable()) underPet += tile->myCharacter();
  const auto word =
      PWQWordList::Instance()->TryWordHint(CountLetters(underPet), currentData->CharCount(false));
  // A word without a letter from the pet's column would not lower the pet, and the message would
  // be untrue.
  if (word && ToLower(*word).find_first_of(lowest->myData->letterData) != std::string::npos)
    WGGenericNotificationsManager::SendLevelAnwserNotification(
        *word, false,
        Localization::Localize("pwq_notif_word",
                               "Stuck in level {0}? {1} brings a pet closer to the ground!"));
}

}  // namespace Pawlexa
