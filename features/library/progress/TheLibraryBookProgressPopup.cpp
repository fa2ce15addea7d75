/*
 * Lists the levels of one chapter under the row of its book and lets the player go on to the game.
 * DisplayBookProgress stores what is to run on closing and then takes the same path as a click on
 * a chapter: OnChapterClicked records book and chapter, resizes the list and sets the row up again
 * with itself as the callback. SetupGridItem derives each level from those two recorded fields.
 */
#include "features/library/progress/TheLibraryBookProgressPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/ButtonGotoScene.h"
#include "app/scenes/SceneDictator.h"
#include "common/Extensions.h"
#include "engine/ui/controls/ScrollView.h"
#include "features/library/progress/TheLibraryBooksEarnedScreen.h"
#include "features/library/screens/TheLibraryUI.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/WGWindowManager.h"
#include "words/completion/LevelCompletePopup.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/PlayingLevel.h"

DESCRIBE(TheLibraryBookProgressPopup, Component) {
  REQUIRED(list, bookRow);
  FUNCTIONS(Close);
}

void TheLibraryBookProgressPopup::DisplayBookProgress(int bookIndex, int chapterNumber,
                                                      Action onClosedCallback) {
  Get<KVQWindow>()->Action_OnClose = std::move(onClosedCallback);
  OnChapterClicked(bookIndex, chapterNumber);
}

void TheLibraryBookProgressPopup::OnChapterClicked(int bookIndex, int chapter) {
  // Both fields are stored before the list gets its new count, since SetupGridItem computes levels
  // from them.
  currentBookIndex = bookIndex;
  currentChapterNumber = chapter;
  list->SetCount(ChapterBookLogic::GetLevelsPerChapter(bookIndex + 1, chapter));
  ScrollToTop(list->Get<ScrollView>());
  bookRow->SetupGridItem(bookIndex, {this, &TheLibraryBookProgressPopup::OnChapterClicked});
  // Comes after the row's setup, which resets each cell's highlight and overlay by its state and
  // would undo the selection.
  bookRow->ToggleChapterSelected(chapter);
}

// Only looks at the level: choosing it would count its words as played.
void TheLibraryBookProgressPopup::SetupGridItem(WGChapterSelectLevelItem& gridItem, int index) {
  // An index past the end gets an item without level, word or click action.
  if (index >= list->count()) return gridItem.Setup(-1, -1, "", {});
  const int level = ChapterBookLogic::GetCumulativeLevelFromBookAndChapter(
      currentBookIndex + 1, currentChapterNumber, index);
  const auto predefined = LXQChapterManager::GetGameLevel(level);
  gridItem.Setup(level, MetaGame().PlayerLevel(), predefined ? predefined->word : "",
                 {this, &TheLibraryBookProgressPopup::OnPlayLevelClicked});
}

void TheLibraryBookProgressPopup::OnPlayLevelClicked(int) {
  // Emptied before anything closes: the action passed in by the screen of earned books would open
  // that screen again over the game.
  Get<KVQWindow>()->Action_OnClose = {};
  TheLibraryUI::ForceTheLibraryClose();
  // The scene is loaded unless a regular level is already being played; in that case closing the
  // windows is enough to return to it.
  if (!SceneDictator::IsInGameScene() || !PlayingLevel::IsRegular()) {
    ButtonGotoScene::DailyChallengeAborted().Run();
    AmplitudePluginHelper::lastFeatureAccessPoint =
        AmplitudePluginHelper::FeatureAccessPoints::game_chaptersmenu_play_button;
    MetaGame().LoadScene(SceneType::Game, false);
  }
  WGWindowManager* const windows = WGWindowManager::Instance();
  // A level complete popup that is showing is left open.
  if (windows && !windows->ShowingWindow<LevelCompletePopup>()) windows->CloseCurrentWindow();
}

void TheLibraryBookProgressPopup::Close() {
  KVQWindow::CloseWindow(object());
}
