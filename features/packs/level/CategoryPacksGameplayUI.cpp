/*
 * Two steps hooked into the level flow do their work only while a pack is being played. One
 * replaces the level's name with the pack's title and the place of the level in it; the other lays
 * a coloured ground under the cells of the base word. Neither keeps state: the pack, its progress
 * and its colour are read from the manager each time.
 */
#include "features/packs/level/CategoryPacksGameplayUI.h"

#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/packs/CategoryPacksManager.h"
#include "ui/themes/ThemesHandler.h"
#include "ui/themes/UITheme.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"

static const Step named(kPackGames, FlowHooks::Get().boardLoads, 0, [](WordRegion&) {
  if (CategoryPacksManager::IsPlaying())
    CategoryPacksGameplayUI::UpdateLevelName(*MainController::instance());
});
static const Step colored(kPackGames, FlowHooks::Get().levelLoaded, 0, [](MainController&) {
  if (CategoryPacksManager::IsPlaying())
    CategoryPacksGameplayUI::OnLevelLoaded(*WordRegion::instance());
});

void CategoryPacksGameplayUI::UpdateLevelName(MainController& flow) {
  const CategoryPacksManager& packs = *CategoryPacksManager::Instance();
  SceneObject& group = *flow.levelNameGroup;
  group.SetSize({500, group.size().y});
  // It stands alone there, and keeps clear of the counter beside it.
  flow.levelNameText->object()->Stretch(0, 0, 50, 0);
  // Progress counts the levels already done, so the one on the board is the next: after 12 of 100
  // it reads 13/100.
  flow.SetLevelName(Format("{0} - {1}/{2}", packs.CurrentCategoryPackInfo->FullTitle(),
                           packs.GetPackProgress(CategoryPacksManager::kCurrent) + 1,
                           packs.GetPackSize(CategoryPacksManager::kCurrent)),
                    true);
}

static const SceneObject* LetterCell() {
  // The theme's own cell comes first. Without a handler, a current theme or a cell in that theme,
  // the common template serves.
  const UITheme* const theme =
      ThemesHandler::Instance() ? ThemesHandler::Instance()->CurrentTheme() : nullptr;
  return theme && theme->categoryLetterCell ? theme->categoryLetterCell
                                            : Resources::Template("features/packs/letterCell");
}

void CategoryPacksGameplayUI::OnLevelLoaded(const WordRegion& board) {
  const std::string word = board.gameLevel->baseWord();
  const auto line =
      std::ranges::find(board.lines, word, [](const auto& line) { return line->answer; });
  // A board with no line for the base word simply stays uncoloured.
  if (line == board.lines.end()) return;
  const CategoryColor& color = *CategoryPacksManager::GetColor(
      CategoryPacksManager::Instance()->CurrentCategoryPackInfo->color);
  for (const Ref<Cell>& cell : (*line)->cells) {
    // The copy becomes a child of the cell, and index 0 puts it before the others there, so that
    // the letter is drawn over it.
    SceneObject* const ground = SceneObject::Copy(LetterCell(), cell->object());
    ground->SetIndex(0);
    ground->Get<Image>()->SetSprite(color.tileSprite);
    ground->Get<Image>()->SetColor(color.colorValue);
  }
}
