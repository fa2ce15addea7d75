#include "games/tiles/tutorials/ZVTFtuxController.h"

#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "events/frame/EventProgression.h"
#include "games/tiles/ZVTGameEcon.h"
#include "games/tiles/answers/ZVTWordRegion.h"
#include "games/tiles/play/ZVTHintButton.h"
#include "games/tiles/play/ZVTMainController.h"
#include "games/tiles/tutorials/ZVTExtraWordFtuxWindow.h"
#include "games/tiles/tutorials/ZVTFtuxDemoWindow.h"
#include "games/tiles/tutorials/ZVTHintButtonDemoPopup.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTFtuxController, Component) {}

void ZVTFtuxController::LoadFtuxStatus() {
  const Json saved = KeptProgress::ReadKey(pref_ftux_finished);
  isAllFtuxFinished = saved[key_basic_ftux_finished].Bool();
  isTileRemovedFtuxFinished = saved[key_tile_removed_ftux_finished].Bool();
  isRandomLettersRewardFtuxFinished = saved[key_random_letters_reward_ftux_finished].Bool();
  isExtraWordFtuxFinished = saved[key_extra_word_ftux_finished].Bool();
}

void ZVTFtuxController::SaveFtuxStatus() const {
  KeptProgress::WriteKey(
      pref_ftux_finished,
      Json()
          .Set(key_basic_ftux_finished, isAllFtuxFinished)
          .Set(key_tile_removed_ftux_finished, isTileRemovedFtuxFinished)
          .Set(key_random_letters_reward_ftux_finished, isRandomLettersRewardFtuxFinished)
          .Set(key_extra_word_ftux_finished, isExtraWordFtuxFinished));
}

// ---- at the start of a level ----

static void Teach(FTUX_TYPE type) {
  if (auto* const window = WGWindowManager::Instance()->ShowPanelryMonolith<ZVTFtuxDemoWindow>())
    window->ShowFtux(type);
}

void ZVTFtuxController::CheckFTUX() {
  if (isAllFtuxFinished) return;
  const int level = App::Player()->level();
  if (level == 1) return Teach(FTUX_TYPE::SWIPE_TO_MAKE_WORDS);
  if (level == 2) Teach(FTUX_TYPE::EACH_WORD_GIVES_RANDOM_FREE_LETTER);
  if (level >= ZVTGameEcon::Instance()->hintTutorialLevel && ZVTHintButton::isFree() &&
      !Prefs::HasUsedHint())
    WGWindowManager::Instance()->ShowPanelryMonolith<ZVTHintButtonDemoPopup>();

  ZVTMainController& game = *ZVTMainController::Instance();
  if (!isTileRemovedFtuxFinished) {
    game.OnLetterTileRemoved.Add(this, &ZVTFtuxController::OnZvtLetterTileRemoved);
  } else if (!isRandomLettersRewardFtuxFinished && game.HasLongWordsInCurrentLevel()) {
    Teach(FTUX_TYPE::SIX_SEVEN_WORDS_GIVES_TWO_RANDOM_FREE_LETTERS);
    isRandomLettersRewardFtuxFinished = isAllFtuxFinished = true;
    SaveFtuxStatus();
  }
}

void ZVTFtuxController::OnZvtLetterTileRemoved(int) {
  ZVTMainController::Instance()->OnLetterTileRemoved.Remove(
      this, &ZVTFtuxController::OnZvtLetterTileRemoved);
  Teach(FTUX_TYPE::TILE_REMOVED);
  isTileRemovedFtuxFinished = true;
  if (isRandomLettersRewardFtuxFinished) isAllFtuxFinished = true;
  SaveFtuxStatus();
}

// ---- extra words ----

void ZVTFtuxController::OnStart() {
  if (!isExtraWordFtuxFinished)
    ZVTMainController::Instance()->OnExtraWordFound.Add(this,
                                                        &ZVTFtuxController::ShowExtraWordFTUX);
}

void ZVTFtuxController::ShowExtraWordFTUX(const std::string& word) {
  if (isExtraWordFtuxStarted) return;
  auto* const window = WGWindowManager::Instance()->ShowPanelryMonolith<ZVTExtraWordFtuxWindow>();
  if (!window) return;
  isExtraWordFtuxStarted = true;
  window->ShowFtuxIntro(word);
}

void ZVTFtuxController::SetupExtraWordRewardLetter(LineWord* word, Cell* letter) {
  ZVTWordRegion::Instance()->TurnTo(word->answer);
  ZVTExtraWordFtuxWindow::TargetLetter = letter->getLetter();
  DefferedShowHint = Action(word, [word, letter] {
    ZVTWordRegion::Instance()->ShowHint(true, word, letter);
    ZVTMainController::Instance()->SettleLetters(1);
  });
}

void ZVTFtuxController::CompleteExtraWordFtux() {
  isExtraWordFtuxFinished = true;
  isExtraWordFtuxStarted = false;
  ZVTMainController::Instance()->OnExtraWordFound.Remove(this,
                                                         &ZVTFtuxController::ShowExtraWordFTUX);
  SaveFtuxStatus();
}

}  // namespace KVQ::Tilewhirl
