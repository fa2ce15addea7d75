#include "words/completion/WGChapterSelectLevelItem.h"

#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/localization/Localization.h"

using This = WGChapterSelectLevelItem;
static const auto described = Describe<This, Component>("WGChapterSelectLevelItem")
                                  .Required("playbutton", &This::playbutton)
                                  .Required("levelText", &This::levelText)
                                  .Required("checkmarkGroup", &This::checkmarkGroup)
                                  .Required("checkmark", &This::checkmark)
                                  .Required("playButtonGroup", &This::playButtonGroup)
                                  .Required("darkOverlay", &This::darkOverlay)
                                  .Required("letterContainers", &This::letterContainers);

static constexpr size_t kFewestLetters = 3;

void WGChapterSelectLevelItem::OnCreated() {
  playbutton->clicked.Add(this, &This::OnClickPlayLevel);
}

void WGChapterSelectLevelItem::ScrollCellIndex(int index) {
  if (auto* const list = object()->GetAbove<ChapterLevelList>()) list->SetupGridItem(*this, index);
}

void WGChapterSelectLevelItem::Setup(int levelName, int currentLevel, std::string_view levelWord,
                                     Callback<void(int)> playLevelCallback) {
  object()->SetActive(levelName >= 0);
  PlayLevelCallback = std::move(playLevelCallback);
  thisLevel = levelName;
  checkmarkGroup->SetActive(levelName != currentLevel);
  checkmark->SetActive(levelName < currentLevel);
  playButtonGroup->SetActive(levelName == currentLevel);
  darkOverlay->SetActive(levelName > currentLevel);
  levelText->SetText(Format(Localization::Localize("level_#_upper", "LEVEL {0}"), levelName));
  ShowWord(levelName > currentLevel ? "" : Replace(levelWord, "|", ""));
}

void WGChapterSelectLevelItem::ShowWord(std::string word) {
  const size_t most = kFewestLetters + letterContainers.size() - 1;
  if (word.empty()) word.assign(static_cast<size_t>(Random().FromTo(3, 7)), '?');
  const std::vector<std::string> letters = Letters(word);
  // The tiles that come closest; one letter too many is left out, one too few leaves a tile empty.
  const size_t shown = std::clamp(letters.size(), kFewestLetters, most) - kFewestLetters;
  for (size_t i = 0; i < letterContainers.size(); ++i) letterContainers[i]->SetActive(i == shown);
  const std::vector<SceneObject*>& tiles = letterContainers[shown]->children();
  for (size_t i = 0; i < tiles.size(); ++i)
    tiles[i]->GetBelow<Label>(true)->SetText(i < letters.size() ? letters[i] : "");
}

void WGChapterSelectLevelItem::OnClickPlayLevel() {
  std::exchange(PlayLevelCallback, {})(thisLevel);
}
