#include "events/puzzle/PuzzleCollectionUIController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/touch/Input.h"
#include "events/board/BoardTip.h"
#include "events/board/PlayedMode.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/frame/kit/EventSound.h"
#include "events/puzzle/PuzzleCollectionHandler.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

using This = PuzzleCollectionUIController;
using Handler = PuzzleCollectionHandler;

static const auto describedPiece =
    Describe<PuzzlePiece, CellThing>("PuzzlePiece")
        .Field("puzzlePieceMoveDuration", &PuzzlePiece::puzzlePieceMoveDuration)
        .Field("glowDuration", &PuzzlePiece::glowDuration)
        .Required("glow", &PuzzlePiece::glow)
        .Field("glowEffectOffset", &PuzzlePiece::glowEffectOffset);
static const auto described = Describe<This, Component>("PuzzleCollectionUIController")
                                  .Required("puzzlePieceMoldkit", &This::puzzlePieceMoldkit)
                                  .Required("toolTipMoldkit", &This::toolTipMoldkit)
                                  .Required("toolTipPickMoldkit", &This::toolTipPickMoldkit);
static const StagePart part(kWordGames, StagePart::Board, 60, "events/puzzle/boardController");

// ---- what is kept ----

static constexpr std::string_view kLanguageKey = "puzzle_saved_lang";

std::string This::SavedLanguage() {
  return Prefs::GetString(kLanguageKey, MetaGame().GetCurrentLanguage());
}

void This::ResetPuzzleLevelUI() {
  PuzzleWordIndex.Set(-1);
  PuzzleLetterIndex.Set(0);
  ObtainedPuzzlePiece.Set(false);
  IsPuzzlePieceAvailable.Set(true);
}

void This::ResetUIProgress() {
  for (const std::string_view key : {PuzzleWordIndex.key, PuzzleLetterIndex.key, kLanguageKey,
                                     ObtainedPuzzlePiece.key, IsPuzzlePieceAvailable.key})
    Prefs::DeleteKey(key);
  if (This* const board = Instance()) board->ClearUIProgress();
}

bool This::IsPuzzlePlacementDataValid() const {
  const WordRegion* const board = WordRegion::instance();
  const int line = PuzzleWordIndex(), cell = PuzzleLetterIndex();
  return board && line >= 0 && line < std::ssize(board->lines) && cell >= 0 &&
         cell < std::ssize(board->lines[line]->cells);
}

// ---- placing it ----

void This::OnStart() {
  WordRegion* const board = WordRegion::instance();
  if (!board) return;
  board->addOnPreprocessPlayerTurnAction(this, &This::OnWordRegionPreprocessPlayerTurn);
  board->addOnValidWordSubmittedAction(this, &This::OnWordSubmitted);
}

void This::LevelFinishedLoading() {
  hasLevelFinishedLoading = true;
  UpdatePuzzleCollectionUI();
}

void This::UpdatePuzzleCollectionUI() {
  Handler* const handler = Handler::Instance;
  if (!hasLevelFinishedLoading || !handler || !IsLevelInPlay()) return;
  if (handler->IsEventExpired()) {
    ClearUIProgress();
    handler->UpdateProgress();
  } else if (handler->PlayingChallenge()) {
    InitializePuzzlePiece();
  }
}

void This::InitializePuzzlePiece() {
  if (Handler::IsNewCycle()) {
    Handler::IsNewCycle.Set(false);
    ClearUIProgress();
  }
  const std::string language = MetaGame().GetCurrentLanguage();
  const bool sameLanguage = SavedLanguage() == language;
  Prefs::SetString(kLanguageKey, language);

  if (!Handler::Instance->IsSolvingInProgress()) return PlaceNewPiece();
  if (ObtainedPuzzlePiece()) return;
  if (!sameLanguage) return PlaceNewPiece();
  if (IsPuzzlePieceAvailable() && !puzzlePiece && IsPuzzlePlacementDataValid()) ShowPuzzlePiece();
}

CellThingRules This::Rules() const {
  return {.look = Resources::PathOf(puzzlePieceMoldkit)};
}

// Where no line is free, it stays due.
void This::PlaceNewPiece() {
  ResetPuzzleLevelUI();
  Adopt(CellThing::Place(*Handler::Instance, Rules()));
  if (puzzlePiece) Handler::Instance->SaveEventProgress();
}

void This::ShowPuzzlePiece() {
  Adopt(CellThing::PlaceAt(*Handler::Instance, Rules(), PuzzleWordIndex(), PuzzleLetterIndex()));
}

void This::Adopt(CellThing* piece) {
  puzzlePiece = dynamic_cast<PuzzlePiece*>(piece);
  if (!puzzlePiece) return;
  puzzlePiece->moved.Add(this, &This::OnPieceMoved);
  puzzlePiece->lost.Add(this, &This::OnPieceLost);
  puzzlePiece->collected.Add(this, &This::OnPieceCollected);
  puzzlePiece->arrived.Add(this, &This::OnCollectedPuzzlePiece);
  OnPieceMoved();
}

void This::DestroyPuzzlePiece() {
  if (PuzzlePiece* const piece = std::exchange(puzzlePiece, nullptr)) piece->Remove();
  FixStarredCoinUI();
}

void This::ClearUIProgress() {
  DestroyPuzzlePiece();
  DestroyTooltip();
}

// ---- play ----

void This::OnWordRegionPreprocessPlayerTurn(bool, const std::string& word, LineWord*, Cell*) {
  if (puzzlePiece && Handler::Instance && Handler::Instance->IsEventExpired())
    UpdatePuzzleCollectionUI();
  if (puzzlePiece && puzzlePiece->line()->answer == word)
    WordRegion::instance()->isMovingObjectCollected = true;
}

// Who has lost a piece and plays on has understood.
void This::OnWordSubmitted(const std::string&, bool extra) {
  if (!extra && !puzzlePiece && Handler::Instance && Handler::Instance->PlayingChallenge())
    Handler::IsFTUX.Set(false);
}

void This::OnPieceMoved() {
  PuzzleWordIndex.Set(puzzlePiece->lineIndex());
  PuzzleLetterIndex.Set(puzzlePiece->cellIndex());
  FixStarredCoinUI();
  DestroyTooltip();
  if (IsFTUX()) ShowToolTip();
}

void This::OnPieceLost() {
  puzzlePiece = nullptr;
  ClearUIProgress();
  IsPuzzlePieceAvailable.Set(false);
  Handler::EarnedPuzzlePiece.Set(false);
}

void This::OnPieceCollected() {
  puzzlePiece = nullptr;
  lastLetter = nullptr;
  DestroyTooltip();
  Handler::IsFTUX.Set(false);
  ObtainedPuzzlePiece.Set(true);
  Handler::Instance->CollectPiece();
}

void This::OnCollectedPuzzlePiece() {
  if (Handler::Instance) Handler::Instance->PuzzlePieceAnimationComplete();
}

void This::FixStarredCoinUI() {
  if (lastLetter && lastLetter->isStarred && !lastLetter->isShown) lastLetter->ShowStarred();
  lastLetter = puzzlePiece ? puzzlePiece->cell() : nullptr;
  if (lastLetter) lastLetter->HideStarred();
}

Routine PuzzlePiece::FlyAway() {
  const float seconds = puzzlePieceMoveDuration;
  const Ref<SceneObject> button = WGEventButton_Game::AnchorFor(owner());
  PlayEventSound("PuzzlePiece");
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

bool This::IsFTUX() const {
  if (!Handler::IsFTUX() || !puzzlePiece) return false;
  const int cell = puzzlePiece->cellIndex();
  return cell == 0 || cell + 1 == std::ssize(puzzlePiece->line()->cells);
}

void This::ShowToolTip() {
  if (toolTipBase || !puzzlePiece) return;
  destroyTooltipUponClick.Stop();
  destroyTooltipUponClick = StartRoutine(ShowTooltip());
}

// A window, or another lesson.
static bool MustWait(const SceneObject& tip) {
  const GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  return BoardTip::MustWait(&tip) || (overlay && overlay->overlayCanvas->visible());
}

// As wide as the board, above the piece, until the next touch that is meant for the board.
Routine This::ShowTooltip() {
  constexpr float kAir = 30;
  co_await EndOfFrame();
  toolTipBase = SceneObject::Copy(toolTipMoldkit, object());
  SceneObject* const pointer = SceneObject::Copy(toolTipPickMoldkit, toolTipBase);
  bool waits = true;
  do {  // the board may still be finding its place
    if (!puzzlePiece) break;
    const SceneObject& cell = *puzzlePiece->cell()->object();
    const Vec2 top = cell.worldPosition() + Vec2{0, cell.height() / 2};
    toolTipBase->SetWorldPosition({toolTipBase->worldPosition().x, top.y + kAir});
    pointer->SetWorldPosition({top.x, pointer->worldPosition().y});
    waits = MustWait(*toolTipBase);
    if (!waits) BoardTip::Begin(*toolTipBase);
    toolTipBase->SetActive(!waits);
    co_await NextFrame();
  } while (!Input::pressed() || waits);
  toolTipBase->Destroy();
}

void This::DestroyTooltip() {
  destroyTooltipUponClick.Stop();
  if (toolTipBase) toolTipBase->Destroy();
}
