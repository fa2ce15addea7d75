/*
 * Holds the edited level in curData and keeps the board, the column buttons and the save controls
 * in step with it. Changing or resetting the level loads the stored one and goes through
 * TestLevel, which clears the buttons, builds the board from copies and compares with the store.
 * BuildUI, called when the board has made a level, puts the buttons back in edit mode. Saving
 * hands curData to SnugpawLevelEditor. The level number is the player's own, so it must be set
 * before anything is loaded, compared or saved.
 */
#include "games/rescue/editor/PWQLevelEditorUI.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/editor/PWQLEColInformation.h"
#include "games/rescue/editor/SnugpawLevelEditor.h"
#include "games/rescue/levels/PWQDataParser.h"
#include "games/rescue/modes/PawlexaController.h"
#include "ui/audio/WGAudioController.h"

namespace Pawlexa::LevelEditor {

DESCRIBE(PWQLevelEditorUI, Component) {
  REQUIRED(testLevelButton, resetLevelButton, saveLevelButton, displayDiffButton, chooseLevel,
           ColDataDisplay, colInfoDisplay, AddColButton, parentTransform, curPetsRequiredText);
  FUNCTIONS(PreviousLevel, NextLevel, ResetLevelData, SaveLevel, DisplayChapterData, AddCol);
}
DESCRIBE(PWQDiffDisplay, Component) {
  REQUIRED(diffText);
  FUNCTIONS(Show, Hide);
}

// The result becomes curData and is edited in place, so GetLevelData must hand out a separate
// object each time; otherwise getDiff would compare the level with itself.
static std::shared_ptr<PWQLevelData> StoredLevel() {
  return PWQDataParser::Instance()->GetLevelData(App::Player()->level());
}

void PWQLevelEditorUI::InitKestrelSingleton() {
  Board().OnLevelCreated.Add(this, &PWQLevelEditorUI::BuildUI);
  testLevelButton->clicked.Add(this, &PWQLevelEditorUI::TestInTestMode);
  // A lambda picks the overload for text, since ChangeLevel has three.
  chooseLevel->ended.Add(this, [this](const std::string& typed) { ChangeLevel(typed); });
  chooseLevel->SetText(ToText(App::Player()->level()));
}

void PWQLevelEditorUI::OnStart() {
  // The music controller may be missing, so it is checked first.
  if (auto* const audio = WGAudioController::Instance()) audio->music->SetEnabled(false, true);
  WGSoundController::SetEnabled(false);
}

// ---- which level ----

void PWQLevelEditorUI::ChangeLevel(int newLevel) {
  // An impossible number changes nothing. This also stops PreviousLevel and NextLevel at the ends,
  // since IndexLevel passes its sum on unchecked.
  if (!Player::IsPossibleLevel(newLevel)) return;
  // Must come before ResetLevelData, which loads whatever level the player is on.
  App::Player()->SetLevel(newLevel);
  App::Player()->SoftSave();
  chooseLevel->SetText(ToText(newLevel));
  ResetLevelData();
}

void PWQLevelEditorUI::ChangeLevel(const std::string& newLevel) {
  // Text that is no number is ignored.
  if (int level = 0; FromText(newLevel, level)) ChangeLevel(level);
}

void PWQLevelEditorUI::ChangeLevel() {
  ChangeLevel(std::string(chooseLevel->text()));
}

void PWQLevelEditorUI::IndexLevel(int move) {
  ChangeLevel(App::Player()->level() + move);
}

// Throws away edits that were not saved.
void PWQLevelEditorUI::ResetLevelData() {
  curData = StoredLevel();
  TestLevel();
}

// ---- on the board ----

void PWQLevelEditorUI::BuildBoard() const {
  PWQGameMode& mode = *PawlexaController::Instance()->currentGame();
  // Two separate copies: the backup keeps the design as edited, while the other has its letters
  // drawn below. With one shared copy the drawn letters would end up in the design.
  mode.backupLevelData = std::make_shared<PWQLevelData>(*curData);
  mode.currentLeveldata = std::make_shared<PWQLevelData>(*curData);
  mode.currentLeveldata->InitializeLetterData(PWQGameUIController::UseEasyLetters());
  // What the last try left behind is cleared before the spawn list is filled and the board set up.
  mode.petsCapturedList.clear();
  mode.petsEscapedList.clear();
  mode.FillSpawnList();
  Board().Init(mode.currentLeveldata);
  Board().ToggleAllUI(SnugpawLevelEditor::Instance()->isInPlayMode());
}

void PWQLevelEditorUI::TestLevel() {
  // The old buttons go first, because their handlers point to columns of the board that is about
  // to be replaced.
  RemoveRowButtons();
  BuildBoard();
  CheckDiff();
}

// Builds nothing itself: switching modes enables the play panel, and PWQPlayMode then calls
// BuildBoard.
void PWQLevelEditorUI::TestInTestMode() {
  RemoveRowButtons();
  SnugpawLevelEditor::Instance()->SwitchToPlayMode();
}

void PWQLevelEditorUI::EditLevel() {
  saveLevelButton->object()->SetActive(false);
  testLevelButton->object()->SetActive(true);
}

void PWQLevelEditorUI::AddCol() {
  // A new column repeats the last one, with its letters, height and pet. An empty level has none
  // to repeat and starts with an empty column of height 3.
  const auto column = curData->colData.empty()
                          ? std::make_shared<ColData>(0, Json().Set(LevelKeys::MAX_COL_HEIGHT, 3))
                          : std::make_shared<ColData>(*curData->colData.back());
  // The copy still bears the Id of its model. With columns 0 to 3 the size is 4, which is the next
  // index.
  column->Id = int(curData->colData.size());
  curData->AddColumn(column);
  // Adds 1 if the copied column brought a pet along, else 0.
  curData->totalInitialPets += column->initialPet;
  TestLevel();
}

void PWQLevelEditorUI::BuildUI() {
  // The board also makes levels while one is being tried, and there the buttons would be in the
  // way.
  if (!SnugpawLevelEditor::Instance()->isInEditMode()) return;
  RefreshRowButtons(0);
  CheckDiff();
}

void PWQLevelEditorUI::UpdatePetRequiredText() {
  curPetsRequiredText->SetText(ToText(curData->petsRequired()));
}

// Stops the routines first, as an AddRowButtons still waiting would add buttons after the
// clearing. The loop asks for child 0 until there is none, so it relies on Destroy taking a button
// from its parent at once.
void PWQLevelEditorUI::RemoveRowButtons() {
  StopAllRoutines();
  AddColButton->SetActive(false);
  while (SceneObject* const button = parentTransform->child(0)) button->Destroy();
}

void PWQLevelEditorUI::RefreshRowButtons(float delay) {
  RemoveRowButtons();
  StartRoutine(AddRowButtons(delay));
}

// The positions are read after the wait, not when the routine is started. RemoveRowButtons can
// cancel it until then.
Routine PWQLevelEditorUI::AddRowButtons(float delay) {
  co_await Seconds(delay + 0.5);
  // Stands in when there are no columns, so that the add button still has something to be placed
  // beside.
  const SceneObject* last = Board().columnParent;
  for (const auto& column : Board().currentColumns) last = AddRowButton(column);
  AddColButton->SetActive(Board().currentColumns.size() < PWQGameUIController::MAX_COLUMNS);
  AddColButton->SetWorldPosition(last->worldPosition() + Vec2{150, 0});
  // Beside six wide columns there is hardly any screen left.
  const float edge = (AddColButton->parent()->width() - AddColButton->width()) / 2;
  AddColButton->SetPosition(
      {std::min(AddColButton->position().x, edge), AddColButton->position().y});
}

// Makes the button that opens the panel for one column, and shows the column's design on its
// tiles.
SceneObject* PWQLevelEditorUI::AddRowButton(PWQGameColumn* column) {
  SceneObject* const button = SceneObject::Copy(ColDataDisplay, parentTransform);
  // The button hangs 120 below the column's first tile, or below the column itself when it has no
  // tiles.
  const SceneObject* const foot =
      (column->myTiles.empty() ? column->object() : column->myTiles[0]->object());
  button->SetName(Concat("Edit", column->Id()));
  button->SetWorldPosition(foot->worldPosition() - Vec2{0, 120});
  button->Get<Button>()->clicked.Add(column, [this, column] { colInfoDisplay->SetMyCol(column); });

  // Replaces the drawn letters on the tiles by what the design says. The design may have more rows
  // than the column has letters, and those are passed over.
  const std::string design = curData->colData.at(column->Id())->Design();
  for (int row = 0; row < std::ssize(design); ++row)
    if (auto* const tile = column->LetterAt(row)) tile->ShowLetter(design[row]);
  return button;
}

// ---- against the stored level ----

std::string PWQLevelEditorUI::getDiff() const {
  // Compares the edited level with a newly fetched stored one; an empty text means no difference,
  // which CheckDiff relies on. Columns are matched by position, so deleting the first of three
  // reports 3 to 2 and then compares the old first with the old second. The texts count columns
  // from 1, the data from 0.
  const std::shared_ptr<PWQLevelData> stored = StoredLevel();
  std::string diff;
  if (stored->petsRequired() != curData->petsRequired())
    diff += Format("Pets Required changed from {0} to {1}\n", stored->petsRequired(),
                   curData->petsRequired());
  const size_t had = stored->colData.size(), has = curData->colData.size();
  if (has < had) diff += Format("Total cols reduced! from {0} to {1}\n", had, has);
  if (has > had) diff += Format("Total cols increased! from {0} to {1}\n", had, has);
  for (size_t i = 0; i < std::min(had, has); ++i) {
    const ColData &was = *stored->colData[i], &is = *curData->colData[i];
    if (was.initialPet != is.initialPet)
      diff += Format("Col {0} initial pet was {1} but now it is {2}\n", i + 1,
                     TrueOrFalse(was.initialPet), TrueOrFalse(is.initialPet));
    // Drawn letters differ every time, and are no edit.
    if (was.Design() != is.Design() || was.maxHeight != is.maxHeight)
      diff +=
          Format("Col {0} tile data was {1} but now it is {2}\n", i + 1, was.Design(), is.Design());
  }
  return diff;
}

// Saving, resetting and showing the differences are offered only while there are some. Needs
// curData to be loaded.
void PWQLevelEditorUI::CheckDiff() {
  UpdatePetRequiredText();
  const bool differs = !getDiff().empty();
  for (const auto& button : {saveLevelButton, resetLevelButton, displayDiffButton})
    button->object()->SetActive(differs);
}

void PWQLevelEditorUI::SaveLevel() {
  SnugpawLevelEditor::Instance()->UpdateLevelData(App::Player()->level(), *curData);
  // Compares with the store again, so the buttons go away once the saved level matches.
  CheckDiff();
}

void PWQLevelEditorUI::DisplayChapterData() {
  SnugpawLevelEditor::DisplayChapterData();
}

void PWQDiffDisplay::OnEnabled() {
  // Worked out each time the window is enabled, so it includes the latest edits.
  const std::string diff = PWQLevelEditorUI::Instance()->getDiff();
  diffText->SetText(diff.empty() ? "No Difference, how did you see this..." : diff);
}

}  // namespace Pawlexa::LevelEditor
