/*
 * Keeps a puzzle piece on the word board during a level and stores its place, so that the level
 * can be left and entered again. UpdatePuzzleCollectionUI is the way in: it waits for
 * LevelFinishedLoading, then clears up after an expired event or lets InitializePuzzlePiece choose
 * between a new piece, the stored one and none. New and restored pieces both go through Adopt,
 * which ties their events to the handlers here. Those handlers write the static settings and
 * report a won or lost piece to PuzzleCollectionHandler. The tooltip and the hidden coin follow
 * puzzlePiece, so it has to be set or emptied before they are updated.
 */
#include "events/puzzle/PuzzleCollectionUIController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/touch/Input.h"
#include "events/board/PlayedMode.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/puzzle/PuzzleCollectionHandler.h"
#include "ui/audio/Play.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/OneAtATime.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

DESCRIBE(PuzzlePiece, CellThing) {
  REQUIRED(glow);
  FIELDS(puzzlePieceMoveDuration, glowDuration, glowEffectOffset);
}
DESCRIBE(PuzzleCollectionUIController, Component) {
  REQUIRED(puzzlePieceMoldkit, toolTipMoldkit, toolTipPickMoldkit);
}
static const StagePart part(kWordGames, StagePart::Board, 60, "events/puzzle/boardController");

// ---- what is kept ----

static constexpr std::string_view kLanguageKey = "puzzle_saved_lang";

// With no stored language this answers the current one, so InitializePuzzlePiece sees no change of
// language on a first run.
std::string PuzzleCollectionUIController::SavedLanguage() {
  return Prefs::GetString(kLanguageKey, MetaGame().GetCurrentLanguage());
}

void PuzzleCollectionUIController::ResetPuzzleLevelUI() {
  // The index -1 fails IsPuzzlePlacementDataValid until OnPieceMoved has stored a real place.
  PuzzleWordIndex.Set(-1);
  PuzzleLetterIndex.Set(0);
  ObtainedPuzzlePiece.Set(false);
  IsPuzzlePieceAvailable.Set(true);
}

void PuzzleCollectionUIController::ResetUIProgress() {
  // Deleting the keys brings back the fallbacks. It needs no controller, so it also works where no
  // board stands.
  for (const std::string_view key : {PuzzleWordIndex.key, PuzzleLetterIndex.key, kLanguageKey,
                                     ObtainedPuzzlePiece.key, IsPuzzlePieceAvailable.key})
    Prefs::DeleteKey(key);
  if (PuzzleCollectionUIController* const board = Instance()) board->ClearUIProgress();
}

bool PuzzleCollectionUIController::IsPuzzlePlacementDataValid() const {
  const WordRegion* const board = WordRegion::instance();
  const int line = PuzzleWordIndex(), cell = PuzzleLetterIndex();
  // The line is checked before it is used as an index. In a word of five cells the cell may be 0
  // to 4.
  return board && line >= 0 && line < std::ssize(board->lines) && cell >= 0 &&
         cell < std::ssize(board->lines[line]->cells);
}

// ---- placing it ----

void PuzzleCollectionUIController::OnStart() {
  WordRegion* const board = WordRegion::instance();
  if (!board) return;
  board->addOnPreprocessPlayerTurnAction(
      this, &PuzzleCollectionUIController::OnWordRegionPreprocessPlayerTurn);
  board->addOnValidWordSubmittedAction(this, &PuzzleCollectionUIController::OnWordSubmitted);
}

void PuzzleCollectionUIController::LevelFinishedLoading() {
  // Must come first, as UpdatePuzzleCollectionUI returns at once while this is false.
  hasLevelFinishedLoading = true;
  UpdatePuzzleCollectionUI();
}

void PuzzleCollectionUIController::UpdatePuzzleCollectionUI() {
  PuzzleCollectionHandler* const handler = PuzzleCollectionHandler::Instance;
  if (!hasLevelFinishedLoading || !handler || !IsLevelInPlay()) return;
  if (handler->IsEventExpired()) {
    ClearUIProgress();
    handler->UpdateProgress();
  } else if (handler->PlayingChallenge()) {
    InitializePuzzlePiece();
  }
}

void PuzzleCollectionUIController::InitializePuzzlePiece() {
  if (PuzzleCollectionHandler::IsNewCycle()) {
    // The flag is used up here, so a later call in the same cycle leaves the piece alone.
    PuzzleCollectionHandler::IsNewCycle.Set(false);
    ClearUIProgress();
  }
  const std::string language = MetaGame().GetCurrentLanguage();
  // Compared before the next line overwrites the stored language.
  const bool sameLanguage = SavedLanguage() == language;
  Prefs::SetString(kLanguageKey, language);

  // The order of these cases matters. A puzzle not yet being solved gets a new piece; a piece
  // already won gives none; after a change of language the stored indices belong to other words,
  // so a new piece is placed. Only then is the old place used, unless the piece was lost or
  // already stands.
  if (!PuzzleCollectionHandler::Instance->IsSolvingInProgress()) return PlaceNewPiece();
  if (ObtainedPuzzlePiece()) return;
  if (!sameLanguage) return PlaceNewPiece();
  if (IsPuzzlePieceAvailable() && !puzzlePiece && IsPuzzlePlacementDataValid()) ShowPuzzlePiece();
}

CellThingRules PuzzleCollectionUIController::Rules() const {
  return {.look = Resources::PathOf(puzzlePieceMoldkit)};
}

// Where no line is free, it stays due.
void PuzzleCollectionUIController::PlaceNewPiece() {
  // Resets before placing, because Adopt stores the new indices through OnPieceMoved and a later
  // reset would wipe them.
  ResetPuzzleLevelUI();
  Adopt(CellThing::Place(*PuzzleCollectionHandler::Instance, Rules()));
  if (puzzlePiece) PuzzleCollectionHandler::Instance->SaveEventProgress();
}

void PuzzleCollectionUIController::ShowPuzzlePiece() {
  Adopt(CellThing::PlaceAt(*PuzzleCollectionHandler::Instance, Rules(), PuzzleWordIndex(),
                           PuzzleLetterIndex()));
}

void PuzzleCollectionUIController::Adopt(CellThing* piece) {
  // The cast gives null for a null piece as well as for another type, and then nothing is tied.
  puzzlePiece = dynamic_cast<PuzzlePiece*>(piece);
  if (!puzzlePiece) return;
  puzzlePiece->moved.Add(this, &PuzzleCollectionUIController::OnPieceMoved);
  puzzlePiece->lost.Add(this, &PuzzleCollectionUIController::OnPieceLost);
  puzzlePiece->collected.Add(this, &PuzzleCollectionUIController::OnPieceCollected);
  puzzlePiece->arrived.Add(this, &PuzzleCollectionUIController::OnCollectedPuzzlePiece);
  // Called by hand for the first place, which stores it, hides the coin under it and may show the
  // help.
  OnPieceMoved();
}

void PuzzleCollectionUIController::DestroyPuzzlePiece() {
  // The member is emptied before Remove, so whatever that sets off finds no piece, and
  // FixStarredCoinUI then gives the coin back.
  if (PuzzlePiece* const piece = std::exchange(puzzlePiece, nullptr)) piece->Remove();
  FixStarredCoinUI();
}

void PuzzleCollectionUIController::ClearUIProgress() {
  DestroyPuzzlePiece();
  DestroyTooltip();
}

// ---- play ----

void PuzzleCollectionUIController::OnWordRegionPreprocessPlayerTurn(bool, const std::string& word,
                                                                    LineWord*, Cell*) {
  // Time may run out in mid-level. The update then takes the piece away before the word is
  // compared with it below.
  if (puzzlePiece && PuzzleCollectionHandler::Instance &&
      PuzzleCollectionHandler::Instance->IsEventExpired())
    UpdatePuzzleCollectionUI();
  if (puzzlePiece && puzzlePiece->line()->answer == word)
    WordRegion::instance()->isMovingObjectCollected = true;
}

// Who has lost a piece and plays on has understood.
void PuzzleCollectionUIController::OnWordSubmitted(const std::string&, bool extra) {
  if (!extra && !puzzlePiece && PuzzleCollectionHandler::Instance &&
      PuzzleCollectionHandler::Instance->PlayingChallenge())
    PuzzleCollectionHandler::IsFTUX.Set(false);
}

void PuzzleCollectionUIController::OnPieceMoved() {
  PuzzleWordIndex.Set(puzzlePiece->lineIndex());
  PuzzleLetterIndex.Set(puzzlePiece->cellIndex());
  FixStarredCoinUI();
  // The old tooltip points at the former cell and has to go first, since ShowToolTip does nothing
  // while one stands.
  DestroyTooltip();
  if (IsFTUX()) ShowToolTip();
}

void PuzzleCollectionUIController::OnPieceLost() {
  // Emptied first, so that ClearUIProgress does not remove a lost piece again but still restores
  // the coin and drops the tooltip.
  puzzlePiece = nullptr;
  ClearUIProgress();
  IsPuzzlePieceAvailable.Set(false);
  PuzzleCollectionHandler::EarnedPuzzlePiece.Set(false);
}

void PuzzleCollectionUIController::OnPieceCollected() {
  puzzlePiece = nullptr;
  // Forgotten without FixStarredCoinUI, which could show the coin again on a cell of the word just
  // solved.
  lastLetter = nullptr;
  DestroyTooltip();
  PuzzleCollectionHandler::IsFTUX.Set(false);
  ObtainedPuzzlePiece.Set(true);
  PuzzleCollectionHandler::Instance->CollectPiece();
}

void PuzzleCollectionUIController::OnCollectedPuzzlePiece() {
  // The flight and the glow have passed since OnPieceCollected, so the handler is looked up
  // afresh.
  if (PuzzleCollectionHandler::Instance)
    PuzzleCollectionHandler::Instance->PuzzlePieceAnimationComplete();
}

// Gives the coin back to the cell the piece has left, if that is starred and not yet shown, then
// hides the one under the piece. When the piece goes from cell 2 to cell 3, the coin of 2 returns
// and that of 3 vanishes.
void PuzzleCollectionUIController::FixStarredCoinUI() {
  if (lastLetter && lastLetter->isStarred && !lastLetter->isShown) lastLetter->ShowStarred();
  lastLetter = puzzlePiece ? puzzlePiece->cell() : nullptr;
  if (lastLetter) lastLetter->HideStarred();
}

// Move, turn and shrink run side by side for the same time, so waiting for the last is enough.
// With the default values the flight takes 1 second and the glow 0.5, and arrived comes after
// about 1.5. Without a button the piece shrinks where it is, and arrived is still raised.
Routine PuzzlePiece::FlyAway() {
  const float seconds = puzzlePieceMoveDuration;
  const Ref<SceneObject> button = WGEventButton_Game::AnchorFor(owner());
  PlaySound("PuzzlePiece");
  if (button) Tween::MoveWorld(object(), button->worldPosition(), seconds);
  Tween::RotateBy(object(), Random().FromTo(-720, 719), seconds).SetEase(Ease::kInQuad);
  co_await Tween::Scale(object(), 0.3f, seconds);

  object()->SetScale(0);
  if (button) {
    SceneObject* const glowEffect = SceneObject::Copy(glow, button);
    glowEffect->SetPosition(glowEffectOffset);
    glowEffect->DestroyAfter(glowDuration);
  }
  co_await Seconds(glowDuration);
  arrived();
}

// ---- the help ----

bool PuzzleCollectionUIController::IsFTUX() const {
  if (!PuzzleCollectionHandler::IsFTUX() || !puzzlePiece) return false;
  const int cell = puzzlePiece->cellIndex();
  return cell == 0 || cell + 1 == std::ssize(puzzlePiece->line()->cells);
}

void PuzzleCollectionUIController::ShowToolTip() {
  if (toolTipBase || !puzzlePiece) return;
  // The tooltip is only created at the end of the frame, so a second call in that frame gets past
  // the test above. Stopping the first routine keeps it to one tooltip.
  destroyTooltipUponClick.Stop();
  destroyTooltipUponClick = StartRoutine(ShowTooltip());
}

// Beside the piece and within the board, until the next touch that is meant for the board.
Routine PuzzleCollectionUIController::ShowTooltip() {
  constexpr float kAir = 30;
  co_await EndOfFrame();
  toolTipBase = SceneObject::Copy(toolTipMoldkit, object());
  SceneObject* const pointer = SceneObject::Copy(toolTipPickMoldkit, toolTipBase);
  bool waits = true;
  do {  // the board may still be finding its place
    if (!puzzlePiece) break;
    DynamicToolTip::StandOver(*toolTipBase, *pointer, *puzzlePiece->cell()->object(), kAir,
                              object()->worldRect());
    // While another has its turn the tooltip stays hidden, and a touch made then does not end the
    // loop.
    waits = OneAtATime::MustWait(toolTipBase);
    if (!waits) OneAtATime::Begin(*toolTipBase);
    toolTipBase->SetActive(!waits);
    co_await NextFrame();
  } while (!Input::pressed() || waits);
  toolTipBase->Destroy();
}

void PuzzleCollectionUIController::DestroyTooltip() {
  // Stopped before the object goes, or the routine would go on placing it.
  destroyTooltipUponClick.Stop();
  if (toolTipBase) toolTipBase->Destroy();
}
