#pragma once
// The editing panel of the level editor: it chooses a level, puts a button under each of its
// columns, and tells how it differs from the stored one. The board only ever gets a copy of the
// edited level, so neither building nor trying it changes what is saved.

#include "app/KestrelSingleton.h"
#include "games/rescue/levels/PWQLevelData.h"

namespace Pawlexa {
class PWQGameColumn;
}

namespace Pawlexa::LevelEditor {

class PWQLEColInformation;

class PWQLevelEditorUI : public KestrelSingleton<PWQLevelEditorUI> {
 public:
  Ref<Button> testLevelButton, resetLevelButton, saveLevelButton, displayDiffButton;
  Ref<TextField> chooseLevel;
  SceneObject* ColDataDisplay = nullptr;  // the template of a column's button
  Ref<PWQLEColInformation> colInfoDisplay;
  Ref<SceneObject> AddColButton, parentTransform;
  Ref<Label> curPetsRequiredText;

  std::shared_ptr<PWQLevelData> curData;

  void ChangeLevel(int newLevel);
  void ChangeLevel(const std::string& newLevel);
  void ChangeLevel();
  void IndexLevel(int move);
  void PreviousLevel() { IndexLevel(-1); }
  void NextLevel() { IndexLevel(1); }

  void BuildBoard() const;
  void TestLevel();
  void TestInTestMode();
  void EditLevel();  // Nothing calls this yet.
  void ResetLevelData();
  void SaveLevel();
  void DisplayChapterData();
  void AddCol();

  void CheckDiff();
  std::string getDiff() const;
  void BuildUI();
  void RefreshRowButtons(float delay);
  void UpdatePetRequiredText();

  void OnStart() override;

 private:
  void InitKestrelSingleton() override;
  void RemoveRowButtons();
  Routine AddRowButtons(float delay);
  SceneObject* AddRowButton(PWQGameColumn* column);
};

// Shows the differences whenever it appears.
class PWQDiffDisplay : public Component {
 public:
  Ref<Label> diffText;

  void Show() { object()->SetActive(true); }
  void Hide() { object()->SetActive(false); }
  void OnEnabled() override;
};

}  // namespace Pawlexa::LevelEditor
