/*
 * Decides which lesson of the letter-tile game is shown and when, and keeps in Prefs which are
 * finished. CheckFTUX runs at the start of each level and either teaches at once or waits for the
 * event of a removed tile. The extra-word lesson runs apart from these: it starts from
 * OnExtraWordFound, holds back the letter the player has earned until its window lets it fly, and
 * ends in CompleteExtraWordFtux.
 */
#include "games/tiles/tutorials/ZVTFtuxController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/EncodableModel.h"
#include "games/tiles/ZVTGameEcon.h"
#include "games/tiles/answers/ZVTWordRegion.h"
#include "games/tiles/play/ZVTHintButton.h"
#include "games/tiles/play/ZVTMainController.h"
#include "games/tiles/tutorials/ZVTExtraWordFtuxWindow.h"
#include "games/tiles/tutorials/ZVTFtuxDemoWindow.h"
#include "games/tiles/tutorials/ZVTHintButtonDemoPopup.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTFtuxController, Component) {
  Field(Described::key_basic_ftux_finished, &Described::isAllFtuxFinished).Mark("kept");
  Field(Described::key_tile_removed_ftux_finished, &Described::isTileRemovedFtuxFinished)
      .Mark("kept");
  Field(Described::key_random_letters_reward_ftux_finished,
        &Described::isRandomLettersRewardFtuxFinished)
      .Mark("kept");
  Field(Described::key_extra_word_ftux_finished, &Described::isExtraWordFtuxFinished).Mark("kept");
}

void ZVTFtuxController::LoadFtuxStatus() {
  DecodeKept(Prefs::GetJson(pref_ftux_finished), *this);
}

void ZVTFtuxController::SaveFtuxStatus() const {
  Prefs::SetJson(pref_ftux_finished, EncodeKept(*this));
}

// ---- at the start of a level ----

static void Teach(FTUX_TYPE type) {
  if (auto* const window = MetaGame().ShowPanelryMonolith<ZVTFtuxDemoWindow>())
    window->ShowFtux(type);
}

void ZVTFtuxController::CheckFTUX() {
  if (isAllFtuxFinished) return;
  const int level = App::Player()->level();
  // The first level teaches swiping and nothing else; the second goes on to the checks below.
  if (level == 1) return Teach(FTUX_TYPE::SWIPE_TO_MAKE_WORDS);
  if (level == 2) Teach(FTUX_TYPE::EACH_WORD_GIVES_RANDOM_FREE_LETTER);
  // The hint demo needs three things: the level is high enough, hints are still free, and the
  // player has not used one.
  if (level >= ZVTGameEcon::Instance()->hintTutorialLevel && ZVTHintButton::isFree() &&
      !Prefs::HasUsedHint())
    MetaGame().ShowPanelryMonolith<ZVTHintButtonDemoPopup>();

  ZVTMainController& game = *ZVTMainController::Instance();
  // The lessons on removed tiles and on long words come in this order. The second waits for a
  // later level start, as this call only subscribes while the first is open.
  if (!isTileRemovedFtuxFinished) {
    game.OnLetterTileRemoved.Add(this, &ZVTFtuxController::OnZvtLetterTileRemoved);
  } else if (!isRandomLettersRewardFtuxFinished && game.HasLongWordsInCurrentLevel()) {
    Teach(FTUX_TYPE::SIX_SEVEN_WORDS_GIVES_TWO_RANDOM_FREE_LETTERS);
    // This branch is reached only with the tile lesson finished, so both are done now and later
    // calls return at once.
    isRandomLettersRewardFtuxFinished = isAllFtuxFinished = true;
    SaveFtuxStatus();
  }
}

void ZVTFtuxController::OnZvtLetterTileRemoved(int) {
  // Unsubscribing first makes this a single lesson, however many tiles go later in the level.
  ZVTMainController::Instance()->OnLetterTileRemoved.Remove(
      this, &ZVTFtuxController::OnZvtLetterTileRemoved);
  Teach(FTUX_TYPE::TILE_REMOVED);
  isTileRemovedFtuxFinished = true;
  // Only when both lessons are done may CheckFTUX stop looking; otherwise the one on long words
  // would never come.
  if (isRandomLettersRewardFtuxFinished) isAllFtuxFinished = true;
  SaveFtuxStatus();
}

// ---- extra words ----

void ZVTFtuxController::OnStart() {
  // Subscribed in each scene until the lesson has been completed once.
  if (!isExtraWordFtuxFinished)
    ZVTMainController::Instance()->OnExtraWordFound.Add(this,
                                                        &ZVTFtuxController::ShowExtraWordFTUX);
}

void ZVTFtuxController::ShowExtraWordFTUX(const std::string& word) {
  // A further extra word during the lesson neither opens a second window nor changes the word
  // shown.
  if (isExtraWordFtuxStarted) return;
  auto* const window = MetaGame().ShowPanelryMonolith<ZVTExtraWordFtuxWindow>();
  if (!window) return;
  // Set only once the window exists, so that after a failure the next extra word tries again.
  isExtraWordFtuxStarted = true;
  window->ShowFtuxIntro(word);
}

void ZVTFtuxController::SetupExtraWordRewardLetter(LineWord* word, Cell* letter) {
  // Turns the region to this answer first, so that the cell is in view when the letter flies to
  // it.
  ZVTWordRegion::Instance()->TurnTo(word->answer);
  ZVTExtraWordFtuxWindow::TargetLetter = letter->getLetter();
  // Runs when the letter lands. The cell is opened first and the debt settled after, because
  // settling saves the level and the save must include the letter. Until then the letter stays
  // owed, so a game closed during the lesson grants it at the next start.
  DefferedShowHint = Action(word, [word, letter] {
    ZVTWordRegion::Instance()->ShowHint(true, word, letter);
    ZVTMainController::Instance()->SettleLetters(1);
  });
}

void ZVTFtuxController::CompleteExtraWordFtux() {
  isExtraWordFtuxFinished = true;
  isExtraWordFtuxStarted = false;
  // Extra words found later in this scene no longer call for the lesson; the saved flag does the
  // same for later scenes.
  ZVTMainController::Instance()->OnExtraWordFound.Remove(this,
                                                         &ZVTFtuxController::ShowExtraWordFTUX);
  SaveFtuxStatus();
}

}  // namespace KVQ::Tilewhirl
