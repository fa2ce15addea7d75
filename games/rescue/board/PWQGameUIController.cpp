/*
 * Builds a level and runs what surrounds the board: prices, progress and the groups of buttons.
 * Init resets what the last level left and starts CoolInit, which clears the old columns, fills
 * the new ones and opens play. It then chooses between the tutorial, the replay of an escape, an
 * immediate loss and the intro. Pet lists and saving go through the current game mode, so one must
 * exist before Init is called.
 */
#include "games/rescue/board/PWQGameUIController.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/board/PWQGameUIResizer.h"
#include "games/rescue/board/PWQWordDisplay.h"
#include "games/rescue/levels/SideBySide.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/popups/PWQLevelIntroPopup.h"
#include "games/rescue/popups/PWQMessageBanner.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "games/rescue/tutorial/PawlexaFTUXDemoWindow.h"
#include "ui/audio/Play.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>
#include <cmath>

namespace Pawlexa {

DESCRIBE(PWQGameUIController, Component) {
  REQUIRED(PWQColumn, PWQTile, PWQPetTile, columnParent, petAnimationTransform, petEscapeTransform,
           petCaptureTransform, topUICG, hintCG, progressCG, mainLayoutCanvasGroup, freeCoinsButton,
           howToPlayButton, tutorialLevelTwoDescription, levelText, levelProgressBar,
           levelProgressText, levelProgressButton, levelProgressRefillIcon, levelProgressObject,
           levelProgressRays, messageBanner, myDisplay, submitButton, buttonRetry, buttonRetryLabel,
           buttonRefresh, buttonRefreshLabel, buttonAddColumn, buttonAddColumnLabel, buttonWordHint,
           buttonWordHintLabel, buttonRefreshCoinIcon, buttonAddColumnCoinIcon,
           buttonWordHintCoinIcon);
  FIELDS(tileSprites, tileFonts);
  FUNCTIONS(OnSubmitButtonClicked);
}

// ---- what it asks of others ----

PWQGameMode& PWQGameUIController::mode() {
  return *PawlexaController::Instance()->currentGame();
}

// Null while the mode holds no backup, so callers test it first.
const PWQLevelData* PWQGameUIController::backupData() const {
  return mode().backupLevelData.get();
}

// Gives a reference into the player's own record: writing through it changes the count there. The
// next two work alike.
int& PWQGameUIController::HintsUsed() {
  return PWQPlayer::Instance()->powerupUsageHintCurrentLevel;
}

int& PWQGameUIController::NewColumnsUsed() {
  return PWQPlayer::Instance()->powerupUsageNewColumnCurrentLevel;
}

int& PWQGameUIController::ShufflesUsed() {
  return PWQPlayer::Instance()->powerupUsageShuffleCurrentLevel;
}

int PWQGameUIController::EasyLettersMaxLevel() {
  return Econ().maxLevelEasyLetters;
}

// The limit itself is included: with a limit of 5, level 5 still gets easy letters and level 6
// doesn't.
bool PWQGameUIController::UseEasyLetters() {
  return App::Player()->level() <= EasyLettersMaxLevel();
}

void PWQGameUIController::SaveGame() const {
  // Once won_ is set nothing more is saved, so a board that is already won isn't stored as one in
  // play.
  if (!inEditor && !won_) mode().SaveGame();
}

// ---- building a level ----

void PWQGameUIController::OnStart() {
  WGWindowManager::Instance()->onWindowClosed.Add(this, &PWQGameUIController::OnWindowClosed);
  buttonRetry->clicked.Add(this, &PWQGameUIController::OnVoluntaryRetryClicked);
  buttonRefresh->clicked.Add(this, &PWQGameUIController::OnRefreshHintClicked);
  buttonAddColumn->clicked.Add(this, &PWQGameUIController::OnAddColumnClicked);
  buttonWordHint->clicked.Add(this, &PWQGameUIController::OnHintClicked);
  levelProgressButton->clicked.Add(this, &PWQGameUIController::OnLevelProgressClicked);
}

void PWQGameUIController::Init(std::shared_ptr<PWQLevelData> levelData) {
  currentData = std::move(levelData);
  // Changes the level data in place, and so has to run before columns and tiles are made from it.
  MakeDecent(*currentData);
  // Set before the build because CoolInit's first progress update already shows the refill icon by
  // it.
  isTileRefillActive = !mode().petsSpawnList.empty();
  // A routine of the level before would otherwise go on working with columns that are about to be
  // destroyed.
  StopAllRoutines();
  deselecting_.Kill();
  initilizing = true;
  processingPetAnimation = isValidWordSelected = inFTUX = doneItBefore = won_ = settling_ =
      submitAsked_ = hintPlayed_ = powersUp_ = false;
  asked_ = nullptr;
  currentSelectedTiles.clear();
  early_.clear();
  myDisplay->DeselectAllTiles();
  submitButton->SetActive(false);

  const int level = App::Player()->level();
  levelText->SetText(Format(Localization::Localize("level_#_upper", "LEVEL {0}"), level));
  tutorialLevelTwoDescription->SetActive(currentData->level == 2);
  const AdsManager* const ads = AdsManager::Instance();
  // Without an ads manager the button stays hidden.
  freeCoinsButton->SetActive(ads && ads->VideoEnabledAndUnlocked());
  howToPlayButton->SetActive(level < PWQGameEcon::Instance()->howToPlayButtonLevelLimit);
  ShowPrices();
  StartRoutine(CoolInit());
}

void PWQGameUIController::ShowPrices() {
  // A cost of 50 shows the number and the coin; a cost of 0 hides the coin and shows the word
  // instead.
  const auto show = [](Label* label, SceneObject* coin, const Decimal& cost, const char* whenFree) {
    label->SetText(cost > 0 ? ToText(cost) : whenFree);
    coin->SetActive(cost > 0);
  };
  const PWQGameEcon& econ = *PWQGameEcon::Instance();
  buttonRetryLabel->SetText("RETRY");
  show(buttonRefreshLabel, buttonRefreshCoinIcon, econ.PowerupCostRefresh(), "REFRESH");
  show(buttonAddColumnLabel, buttonAddColumnCoinIcon, econ.PowerupCostAddColumn(), "FREE");
  // A held hint costs nothing and reads "FREE"; "HINT" appears when the price is zero without one.
  show(buttonWordHintLabel, buttonWordHintCoinIcon, HintCost(), HoldsHint() ? "FREE" : "HINT");
}

Routine PWQGameUIController::CoolInit() {
  // Asked once and kept, so that the hiding of the UI here and inFTUX after the build agree.
  const bool tutorial = !inEditor && PawlexaFTUXDemoWindow::LeadsThisLevel();
  mainLayoutCanvasGroup->SetTakesInput(false);
  ToggleAllUI(!tutorial);
  UpdateProgressUI(true);
  co_await ClearCurrentGrid();
  co_await GenerateNewGrid();
  co_await Seconds(0.4);

  mainLayoutCanvasGroup->SetTakesInput(true);
  // Has to follow the build, since it enables the buttons by the letters that now lie on the
  // board.
  DoPlayerTurnComplete();
  isPlaying = true;
  OnLevelCreated();
  inFTUX = tutorial;
  // Saved while initilizing still holds off taps, so what is stored is the board as built.
  SaveGame();
  initilizing = false;
  if (inEditor) co_return;
  // Whatever opens next waits for as long as the start popups keep the player busy.
  co_await While(&StartPopups::IsPlayerBusy);
  if (!inFTUX) TakeUpHint();
  // Left at a loss, the player comes back to it.
  if (inFTUX) {
    PawlexaFTUXDemoWindow::Open();
  } else if (PetHasEscaped()) {
    mode().petsEscapedList.clear();  // they are on the board, and fly again
    // Taps were let in when initilizing went false; this shuts them out again while the escape is
    // replayed.
    processingPetAnimation = true;
    co_await DoEndOfTurnGridResolution();
  } else if (CheckNoMoreWords()) {
    // A board on which no word can be made, perhaps one that was restored, is lost at once instead
    // of getting an intro.
    OnGameEnded(false, LoseCondition::NoMoreWords);
  } else {
    MetaGame().ShowPanelryMonolith<PWQLevelIntroPopup>();
  }
}

Routine PWQGameUIController::ClearCurrentGrid() {
  // The list lets go of the columns before their objects are destroyed, so code that walks it
  // during the waits below meets none that are going away.
  currentColumns.clear();
  while (SceneObject* const leaving = petAnimationTransform->child(0)) leaving->Destroy();
  // Takes the first child until none is left, with a wait after each so that the work is spread
  // over frames.
  while (SceneObject* const column = columnParent->child(0)) {
    column->Destroy();
    co_await EndOfFrame();
  }
  co_await NextFrame();
}

Routine PWQGameUIController::GenerateNewGrid() {
  for (const auto& data : currentData->colData) AddNewCol(data);
  co_await EndOfFrame();
  // All columns must stand before the sizes are worked out, and the sizes must be known before the
  // first tile is fitted to them.
  PWQGameUIResizer::Instance()->Recalculate();
  for (size_t i = 0; i < currentColumns.size(); ++i) {
    const std::shared_ptr<ColData> data = currentColumns[i]->myData;
    co_await AddLettersToColumn(currentColumns[i], data->letterData, true);
    if (!data->initialPet) continue;
    // A pet already recorded in the data keeps its type and timer. Otherwise the next one is drawn
    // and its rarity sets the moves it has; if none is left, the type stays no pet and
    // AddPetToColumn does nothing.
    if (const Snugpaw* const pet = IsPet(data->petType) ? nullptr : mode().GetNextPet()) {
      data->petType = pet->getType();
      data->petTimerCount =
          PWQShelterController::Instance()->GetMovesBeforeEscape(pet->getRarity());
    }
    co_await AddPetToColumn(currentColumns[i], data->petType, data->petTimerCount);
  }
  // CoolInit plays the end of the turn for an escape, so no columns are checked and no pets added
  // here.
  if (PetHasEscaped()) co_return;
  // A kill right after pets were brought back has cut their turn short.
  co_await CheckColumns();
  if (PetIsDue()) co_await CheckAddPets();
  UpdateTileRefillStatus();
}

// The Id is also the place in the list, so it must lie between 0 and the current number of
// columns. Inserting Id 2 into five columns moves the old third to fifth one place to the right.
PWQGameColumn* PWQGameUIController::AddNewCol(std::shared_ptr<ColData> data) {
  // Read now, because data is moved into the column below.
  const int id = data->Id;
  auto* const column = SceneObject::Copy(PWQColumn, columnParent)->Get<PWQGameColumn>();
  column->Init(int(PWQTile->height()), std::move(data));
  column->object()->SetName(Concat("Column", id));
  column->object()->SetIndex(id);
  currentColumns.insert(currentColumns.begin() + id, column);
  return column;
}

static void Fit(PWQGameTile& tile) {
  const Vec2 size = PWQGameUIResizer::Instance()->CurrentTileSize();
  tile.SetDimension(size.x, size.y);
}

// Column and letters are taken by value, since the routine goes on after its caller's own
// variables may be gone.
Routine PWQGameUIController::AddLettersToColumn(Ref<PWQGameColumn> column, std::string characters,
                                                bool isInitialPopulation) {
  // A refill has the covers that the column began with; one that was added since has none.
  std::shared_ptr<const ColData> covers = isInitialPopulation ? column->myData : nullptr;
  if (!covers && backupData() && column->Id() < std::ssize(backupData()->colData))
    covers = backupData()->colData[column->Id()];

  // Letters are due 0.05 seconds apart from the start, not from each other's arrival. If the first
  // wait ends at 0.12, the second letter, due at 0.10, drops at once and the third waits until
  // 0.15.
  double due = Time::now();
  for (int row = 0; row < std::ssize(characters); ++row) {
    due += 0.05;  // several may be due in one slow frame
    if (due > Time::now()) co_await Seconds(due - Time::now());
    auto* const tile = SceneObject::Copy(PWQTile, column->object())->Get<PWQLetterTile>();
    tile->SetLetter(characters[row]);
    Fit(*tile);
    // Letters of a refill are new to the column's record and get written there; those of the first
    // build are in it already.
    column->AddTile(tile, isInitialPopulation);
    if (!covers) continue;
    // The row counts from the first letter of this call, so covers fit their places when the
    // column starts out empty.
    tile->SetHasCrate(covers->IsTileCrate(row));
    tile->SetHasBalloon(covers->IsTileBalloon(row));
    tile->SetHasSpiderWeb(covers->IsTileSpiderweb(row));
  }
  if (!characters.empty()) PlaySound("RescueDrop");
  co_await NextFixedStep();
}

Routine PWQGameUIController::AddPetToColumn(Ref<PWQGameColumn> column, SnugpawType petType,
                                            int petMoveTimer) {
  if (!IsPet(petType)) co_return;
  co_await Seconds(0.02);
  auto* const tile = SceneObject::Copy(PWQPetTile, column->object())->Get<Pawlexa::PWQPetTile>();
  // Has to come after the letters: the column recognises its pet by looking at the last tile
  // alone.
  column->AddTile(tile, true);
  tile->DisplayPet(PWQShelterController::Instance()->GetPet(petType), petMoveTimer);
  Fit(*tile);
}

// ---- its tiles ----

PWQGameUIController::LetterTiles PWQGameUIController::AllLetterTiles() const {
  LetterTiles tiles;
  for (const auto& column : currentColumns)
    for (PWQLetterTile* const tile : column->GetLetterTiles()) tiles.push_back(tile);
  return tiles;
}

// Starts from all letters and drops those that fail the test, so the board's order is kept.
PWQGameUIController::LetterTiles PWQGameUIController::TilesThat(bool (PWQLetterTile::*are)()
                                                                    const) const {
  LetterTiles tiles = AllLetterTiles();
  std::erase_if(tiles, [are](const PWQLetterTile* tile) { return !(tile->*are)(); });
  return tiles;
}

PWQGameUIController::LetterTiles PWQGameUIController::GetTilesWithSelectableLetters() const {
  return TilesThat(&PWQLetterTile::IsSelectable);
}

PWQGameUIController::LetterTiles PWQGameUIController::GetTilesWithCrate() const {
  return TilesThat(&PWQLetterTile::HasCrate);
}

PWQGameUIController::LetterTiles PWQGameUIController::GetTilesWithBalloon() const {
  return TilesThat(&PWQLetterTile::HasBalloon);
}

PWQGameUIController::LetterTiles PWQGameUIController::GetTilesWithSpiderWeb() const {
  return TilesThat(&PWQLetterTile::HasSpiderWeb);
}

// A column holds at most one pet, so counting the columns with a pet counts the pets.
int PWQGameUIController::PetsInPlay() const {
  return int(std::ranges::count_if(currentColumns, [](auto& column) { return column->HasPet(); }));
}

// ---- around the board ----

void PWQGameUIController::DoPlayerTurnComplete() {
  // With two selectable letters left, refresh and hint are both disabled; three are enough.
  const bool enoughLetters = GetTilesWithSelectableLetters().size() >= MIN_LETTERS;
  buttonRefresh->SetInteractable(enoughLetters);
  buttonWordHint->SetInteractable(enoughLetters);
  buttonAddColumn->SetInteractable(HasRoomForColumn());
  ShowPrices();
  OnPlayerTurnComplete();
  DoLevelAnswerNotification();
}

// The win counts those, too, that are still on their way.
int PWQGameUIController::PetsAtHome() const {
  // If the win has brought the count to 5 while 2 freed pets are still on the ground, this gives
  // 3, and it rises as they leave their columns.
  return mode().PetsCaptured() - (won_ ? int(FreedPets().size()) : 0);
}

void PWQGameUIController::UpdateProgressUI(bool skipAnimation) {
  const int captured = PetsAtHome(), required = currentData->petsRequired();
  // Ends the previous fill, so that two tweens don't pull at the bar together.
  Tween::KillAll(levelProgressBar->object());
  // At 2 out of 5 the bar goes to 0.4; the lower bound of 1 avoids dividing by zero when no pets
  // are required.
  Tween::Fill(levelProgressBar->object(), float(captured) / float(std::max(required, 1)), 1);
  levelProgressText->SetText(Concat(captured, "/", required));
  levelProgressRefillIcon->SetActive(isTileRefillActive);
  // Bar and text are up to date by now; what is skipped is the sound, the jump and the rays.
  if (skipAnimation || captured == 0) return;

  PlaySound("RescueHome");
  // Completed, not killed: the new jump returns to wherever the object is now, so one cut off in
  // mid-air would leave it displaced for good.
  Tween::CompleteAll(levelProgressObject);
  Tween::Jump(levelProgressObject, levelProgressObject->position(), 15, 1, 0.5f);
  Tween::KillAll(this, "rays");
  Sequence(this)
      .Append(Tween::Scale(levelProgressRays, 1, 0.3f))
      .Join(Tween::Alpha(levelProgressRays, 1, 0.3f))
      .Append(Tween::Scale(levelProgressRays, 0, 0.8f))
      .Join(Tween::Alpha(levelProgressRays, 0, 0.8f))
      .SetName("rays");
}

void PWQGameUIController::OnLevelProgressClicked() {
  const int required = currentData->petsRequired();
  // The noun follows the required number: "1 out of 3 Pets", but "1 out of 1 Pet".
  messageBanner->ShowMessage(
      Format("You've rescued {0} out of {1} {2}!", PetsAtHome(), required, PetsWord(required)));
}

void PWQGameUIController::OnWindowClosed() {
  // Waits for the last queued window, so the message isn't shown between two of them.
  if (AllowUserInput() && !WGWindowManager::Instance()->HasQueuedWindows()) TellOfRareWords();
  const auto due = [this] {
    return isPlaying && !inEditor && !WGWindowManager::Instance()->HasQueuedWindows() &&
           PawlexaFTUXDemoWindow::CanShow();
  };
  if (!due()) return;
  // Windows closed in quick succession restart the delay, which leaves one pending check instead
  // of several.
  delayShowFtuxTween.Kill();
  delayShowFtuxTween = Tween::Delay(this, 0.1f, [due] {
                         // Asked again after the delay, because another window may have been
                         // queued or the scene may have changed in that tenth of a second.
                         if (due() && MetaGame().getActiveSceneType() == SceneType::Game)
                           PawlexaFTUXDemoWindow::Open();
                       }).InRealTime();
}

// Alpha and input change together, so a group that can't be seen doesn't take taps either.
static void Reveal(FadeGroup& group, bool show) {
  group.SetAlpha(show ? 1 : 0);
  group.SetTakesInput(show);
}

void PWQGameUIController::ToggleAllUI(bool show) {
  ToggleTopUI(show);
  ToggleHints(show);
  ToggleProgress(show);
}

void PWQGameUIController::ToggleTopUI(bool show) {
  Reveal(*topUICG, show);
}

void PWQGameUIController::ToggleHints(bool show) {
  Reveal(*hintCG, show);
}

void PWQGameUIController::ToggleProgress(bool show) {
  Reveal(*progressCG, show);
}

}  // namespace Pawlexa
