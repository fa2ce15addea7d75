/*
 * Switches the running game between its normal play and the level editor, and writes edited levels
 * into the chapter data. The first opening makes the panels for editing and trying; which of them
 * is active is the whole record of the mode, and the board and PWQLevelEditorUI ask for it.
 * Enabling the trying panel builds the board, so the panels must be switched in the right order.
 * Saving replaces one level in its chapter and stores the chapter as a whole.
 */
#include "games/rescue/editor/SnugpawLevelEditor.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "device/plugins/RunkitBridge.h"
#include "engine/data/Log.h"
#include "engine/ui/controls/Button.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/editor/PWQLevelEditorUI.h"
#include "games/rescue/levels/PWQDataParser.h"
#include "games/rescue/modes/PawlexaController.h"

namespace Pawlexa::LevelEditor {

DESCRIBE(SnugpawLevelEditor, Component) {
  REQUIRED(panels, panelsParent, toggleButton);
}
DESCRIBE(PWQPlayMode, Component) {
  FUNCTIONS(ReloadLevel, ReturnToEditMode);
}

// ---- modes ----

void SnugpawLevelEditor::OnStart() {
  toggleButton->object()->SetActive(CompanyDevices::CompanyDevice());
  toggleButton->clicked.Add(this, &SnugpawLevelEditor::QAHack_ToggleEditMode);
  // The flag outlasts this object, so an editor left on opens again with the next level.
  if (levelEditEnabled) Open();
}

void SnugpawLevelEditor::QAHack_ToggleEditMode() {
  // Checked here as well as in OnStart, since hiding the button does not keep others from calling
  // this.
  if (!CompanyDevices::CompanyDevice()) return;
  levelEditEnabled = !levelEditEnabled;
  if (levelEditEnabled) return Open();
  // The game goes on with the level as it is stored.
  PWQGameMode& mode = *PawlexaController::Instance()->currentGame();
  // Replaced before the restart, or the game would go on with the design last tried in the editor.
  mode.backupLevelData = PWQDataParser::Instance()->GetLevelData(App::Player()->level());
  mode.RestartLevel();
}

void SnugpawLevelEditor::Open() {
  PWQGameUIController::Instance()->inEditor = true;
  // The panels are copied once and kept; later openings just load the level again. The two names
  // must match the children of the template.
  if (!editModeParent) {
    const SceneObject* const made = SceneObject::Copy(panels, panelsParent);
    editModeParent = made->Find("Editing");
    playModeParent = made->Find("Trying");
    // The new panels would otherwise lie over the button that switches the editor off.
    toggleButton->object()->MoveToFront();
  }
  PWQLevelEditorUI::Instance()->ResetLevelData();
}

// False as long as the panels have not been made, so isInPlayMode is true then. If both panels are
// active, trying wins.
bool SnugpawLevelEditor::isInEditMode() const {
  return editModeParent && editModeParent->active() && !playModeParent->active();
}

void SnugpawLevelEditor::SwitchToPlayMode() {
  // Goes first: enabling the other panel calls BuildBoard, which must already find play mode.
  editModeParent->SetActive(false);
  playModeParent->SetActive(true);
}

void SnugpawLevelEditor::SwitchToEditMode() {
  playModeParent->SetActive(false);
  editModeParent->SetActive(true);
  // Comes last, because BuildUI adds the column buttons only in edit mode.
  PWQLevelEditorUI::Instance()->TestLevel();
}

void PWQPlayMode::ReloadLevel() {
  // Starts a new try from the edited level, with letters drawn anew and unsaved changes included.
  PWQLevelEditorUI::Instance()->BuildBoard();
}

void PWQPlayMode::ReturnToEditMode() {
  SnugpawLevelEditor::Instance()->SwitchToEditMode();
}

// ---- saving ----

void SnugpawLevelEditor::UpdateLevelData(int level, const PWQLevelData& newData) {
  PWQDataParser& parser = *PWQDataParser::Instance();
  Json levels = parser.getLevelChapterData(level);
  size_t index = 0;
  while (index < levels.size() && levels[index][LevelKeys::LEVEL_ID_KEY].Int(-1) != level) ++index;
  // The level is not in its chapter, so nothing is written. An entry without an id reads as -1 and
  // matches no real level.
  if (index == levels.size()) return;

  // A copy, because the drawn letters are cleared below while the editor goes on using newData.
  // This needs the copy to have columns of its own.
  PWQLevelData design(newData);
  design.level = level;
  for (const auto& column : design.colData) column->letterData.clear();  // drawn for each try
  levels.Set(index,
             design.ToSerializableDictionary().Set(LevelKeys::PETS_REQ_KEY, design.petsRequired()));
  const int chapter = parser.GetChapterForPlayerLevel(level);
  // LEVEL_ID_KEY has two uses: here it holds the chapter's list of levels, and inside each entry
  // the number of that level.
  WriteCachedData(chapter, Json()
                               .Set(LevelKeys::CHAPTER_NUM_ID_KEY, ToText(chapter))
                               .Set(LevelKeys::LEVEL_ID_KEY, levels));
}

void SnugpawLevelEditor::WriteCachedData(int chapter, const Json& modifiedChapterData) {
  PWQDataParser::Instance()->StoreChapter(chapter, modifiedChapterData);
  Log::Error("writing new data of:\n", modifiedChapterData.WritePretty());
}

void SnugpawLevelEditor::DisplayChapterData() {
  PWQDataParser& parser = *PWQDataParser::Instance();
  const int level = App::Player()->level();
  // Shows the stored chapter, so edits that were not saved are not in it.
  const std::string text = parser.getLevelChapterData(level).WritePretty();
  Log::Error(text);
  RunkitBridge::OpenUrl("about:blank", text,
                        Concat("Chapter ", parser.GetChapterForPlayerLevel(level)));
}

}  // namespace Pawlexa::LevelEditor
