#pragma once
// The level editor of the pet-rescue game, on test devices: it switches between editing a level on
// the real board and trying it, and writes it back into the device's chapter file.

#include "app/KestrelSingleton.h"
#include "engine/scene/World.h"

namespace Pawlexa {
class PWQLevelData;
}

namespace Pawlexa::LevelEditor {

class SnugpawLevelEditor : public KestrelSingleton<SnugpawLevelEditor> {
 public:
  static inline bool& levelEditEnabled = PerWorld(false);  // from level to level

  SceneObject* panels = nullptr;  // the template with both modes
  Ref<SceneObject> panelsParent;
  Ref<Button> toggleButton;
  Ref<SceneObject> editModeParent, playModeParent;  // none until it is switched on

  bool isInEditMode() const;
  bool isInPlayMode() const { return !isInEditMode(); }
  void SwitchToPlayMode();
  void SwitchToEditMode();
  void QAHack_ToggleEditMode();

  void UpdateLevelData(int level, const PWQLevelData& newData);
  static void WriteCachedData(int chapter, const Json& modifiedChapterData);
  static void DisplayChapterData();

  void OnStart() override;

 private:
  void Open();
};

// The panel over a level that is being tried.
class PWQPlayMode : public Component {
 public:
  void ReloadLevel();
  void ReturnToEditMode();
  void OnEnabled() override { ReloadLevel(); }
};

}  // namespace Pawlexa::LevelEditor
