/*
 * Fills one row of a chapter's level list. ScrollCellIndex passes the row to the ChapterLevelList
 * above it, and Setup then stores the level and its callback, switches the marks and spells the
 * word on tiles. Rows are reused, so each Setup must overwrite what the last one left.
 */
#include "words/completion/WGChapterSelectLevelItem.h"

#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Layout.h"

DESCRIBE(WGChapterSelectLevelItem, Component) {
  REQUIRED(playbutton, levelText, checkmarkGroup, checkmark, playButtonGroup, darkOverlay,
           letterContainer, letterMoldkit);
}

void WGChapterSelectLevelItem::OnCreated() {
  playbutton->clicked.Add(this, &WGChapterSelectLevelItem::OnClickPlayLevel);
}

void WGChapterSelectLevelItem::ScrollCellIndex(int index) {
  if (auto* const list = object()->GetAbove<ChapterLevelList>()) list->SetupGridItem(*this, index);
}

void WGChapterSelectLevelItem::Setup(int levelName, int currentLevel, std::string_view levelWord,
                                     Callback<void(int)> playLevelCallback) {
  object()->SetActive(levelName >= 0);
  PlayLevelCallback = std::move(playLevelCallback);
  thisLevel = levelName;
  // With current level 12, row 11 shows the checkmark, row 12 only the play button, and row 13 the
  // group without its checkmark under the dark overlay.
  checkmarkGroup->SetActive(levelName != currentLevel);
  checkmark->SetActive(levelName < currentLevel);
  playButtonGroup->SetActive(levelName == currentLevel);
  darkOverlay->SetActive(levelName > currentLevel);
  levelText->SetText(Format(Localization::Localize("level_#_upper", "LEVEL {0}"), levelName));
  ShowWord(levelName > currentLevel ? "" : Replace(levelWord, "|", ""));
}

void WGChapterSelectLevelItem::ShowWord(std::string word) {
  // The random length keeps the question marks from telling how long the hidden word is.
  if (word.empty()) word.assign(static_cast<size_t>(Random().FromTo(3, 7)), '?');
  const std::vector<std::string> letters = Letters(word);
  // Tiles are added but not removed: after a word of seven, CAT uses three and hides four.
  while (letterContainer->children().size() < letters.size())
    SceneObject::Copy(letterMoldkit, letterContainer);
  const std::vector<SceneObject*>& tiles = letterContainer->children();
  for (size_t i = 0; i < tiles.size(); ++i) {
    tiles[i]->SetActive(i < letters.size());
    if (i < letters.size()) tiles[i]->GetBelow<Label>(true)->SetText(letters[i]);
  }
  // A row 300 wide that wants 400 shrinks to 0.75; the lower limit of 1 avoids dividing by zero.
  const float wanted = Layout::Wanted(letterContainer).value_or(Vec2{}).x;
  letterContainer->SetScale(std::min(1.f, letterContainer->width() / std::max(wanted, 1.f)));
}

void WGChapterSelectLevelItem::OnClickPlayLevel() {
  // Emptied before the call, so one Setup starts the level once at most.
  std::exchange(PlayLevelCallback, {})(thisLevel);
}
