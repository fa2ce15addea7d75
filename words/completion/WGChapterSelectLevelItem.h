#pragma once
// A level in the library's list of a chapter: its number, its word (or question marks), and how it
// stands with it. The list around it fills it.

#include "engine/scene/Component.h"
#include "engine/ui/controls/RecyclingList.h"

#include <string_view>

class WGChapterSelectLevelItem;

// The window with that list is one of these.
class ChapterLevelList : public Component {
 public:
  virtual void SetupGridItem(WGChapterSelectLevelItem& gridItem, int index) = 0;
};

class WGChapterSelectLevelItem : public Component, public ListRow {
 public:
  Ref<Button> playbutton;
  Ref<Label> levelText;
  Ref<SceneObject> checkmarkGroup, checkmark, playButtonGroup, darkOverlay;
  Ref<SceneObject> letterContainer;      // a row, scaled down for long words
  SceneObject* letterMoldkit = nullptr;  // a tile

  // A level below 0 hides it. The word may have "|" between its letters.
  void Setup(int levelName, int currentLevel, std::string_view levelWord,
             Callback<void(int)> playLevelCallback);
  void ScrollCellIndex(int index) override;
  void OnClickPlayLevel();

  void OnCreated() override;

 private:
  void ShowWord(std::string word);

  Callback<void(int)> PlayLevelCallback;
  int thisLevel = 0;
};
