#include "events/spinking/SpinKingEventUIController.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/KeystashX.h"
#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/scene/tweens/Tween.h"
#include "events/board/PlayedMode.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

DESCRIBE(SpinKingEventUIController, Component) {
  FIELDS(spinPieceMoldkit, eventBtnTagMoldkit, spinPieceMoveDuration);
  FUNCTIONS(OnGameEventHandlerProgress);
  Function(WGEventButton_Game::ON_WGEVENT_GAME_BUTTON_UPDATE,
           &SpinKingEventUIController::OnGameEventHandlerProgress);
}
DESCRIBE(SpinKingPiece, CellThing) {}
DESCRIBE(SpinKingEventButtonTag, Component) {
  REQUIRED(obtained_ring, no_new_spins_ring, max_tag);
}

static constexpr std::string_view kWord = "spin_word_index", kLetter = "spin_letter_index",
                                  kObtained = "spin_piece_obtained", kLanguage = "spin_saved_lang";
static constexpr std::string_view kAvailable = "spin_piece_lost";  // true while it is not lost

SpinKingEventUIController* SpinKingEventUIController::OfThisLevel() {
  WordRegion* const board = WordRegion::instance();
  if (Instance() || !board) return Instance();
  return Resources::Make<SpinKingEventUIController>("events/spinking/onBoard",
                                                    board->object()->parent());
}

void SpinKingEventUIController::InitKestrelSingleton() {
  NotificationCenter& notices = *NotificationCenter::DefaultCenter();
  notices.AddObserver(this, "OnGameEventHandlerProgress");
  notices.AddObserver(this, WGEventButton_Game::ON_WGEVENT_GAME_BUTTON_UPDATE);
}

// ---- what is stored ----

int SpinKingEventUIController::spinWordIndex() {
  return Prefs::GetInt(kWord, DEFAULT_SPIN_WORD_INDEX);
}

int SpinKingEventUIController::spinLetterIndex() {
  return Prefs::GetInt(kLetter, DEFAULT_SPIN_LETTER_INDEX);
}

bool SpinKingEventUIController::obtainedSpinPiece() {
  return KeystashX::GetBool(kObtained, DEFAULT_OBTAINED_SPIN_PIECE);
}

bool SpinKingEventUIController::IsSpinPieceAvailable() {
  return KeystashX::GetBool(kAvailable, DEFAULT_IS_SPIN_PIECE_AVAILABLE);
}

std::string SpinKingEventUIController::SavedLanguage() {
  return Prefs::GetString(kLanguage, MetaGame().GetCurrentLanguage());
}

void SpinKingEventUIController::ResetSpinLevelUI() {
  Prefs::SetInt(kWord, DEFAULT_SPIN_WORD_INDEX);
  Prefs::SetInt(kLetter, DEFAULT_SPIN_LETTER_INDEX);
  KeystashX::SetBool(kObtained, DEFAULT_OBTAINED_SPIN_PIECE);
  KeystashX::SetBool(kAvailable, DEFAULT_IS_SPIN_PIECE_AVAILABLE);
}

bool SpinKingEventUIController::IsSpinPlacementDataValid() {
  const auto& lines = WordRegion::instance()->lines;
  const int word = spinWordIndex(), letter = spinLetterIndex();
  return word >= 0 && word < std::ssize(lines) && letter >= 0 &&
         letter < std::ssize(lines[word]->cells);
}

// ---- the piece ----

CellThingRules SpinKingEventUIController::Rules() const {
  return {.look = spinPieceMoldkit,
          .line = CellThingRules::kFirstLetterHidden,
          .wonByCrossingWord = true,
          .movesWithWords = false};
}

void SpinKingEventUIController::UpdateSpinCollectionUI() {
  SpinKingEventHandler& handler = *SpinKingEventHandler::Instance;
  if (handler.IsEventExpired()) {
    DestroySpinPiece();
    return handler.UpdateProgress();
  }
  if (handler.PlayingChallenge() && IsLevelInPlay()) InitializeSpinPiece();
  OnGameEventHandlerProgress();
}

void SpinKingEventUIController::InitializeSpinPiece() {
  if (spinPiece && spinPiece->onBoard()) return;
  const std::string language = MetaGame().GetCurrentLanguage();
  const bool sameLanguage = SavedLanguage() == language;
  Prefs::SetString(kLanguage, language);
  if (sameLanguage && SpinKingEventHandler::IsSolvingInProgress()) {
    if (!obtainedSpinPiece() && IsSpinPieceAvailable() && IsSpinPlacementDataValid())
      ShowSpinPiece();
    return;
  }
  if (!sameLanguage && obtainedSpinPiece()) return;  // another language brings no second piece
  ResetSpinLevelUI();
  Follow(CellThing::Place(*SpinKingEventHandler::Instance, Rules()));
  if (spinPiece) SpinKingEventHandler::SaveEventProgress();
}

void SpinKingEventUIController::ShowSpinPiece() {
  Follow(CellThing::PlaceAt(*SpinKingEventHandler::Instance, Rules(), spinWordIndex(),
                            spinLetterIndex()));
}

void SpinKingEventUIController::Follow(CellThing* piece) {
  spinPiece = piece;
  if (!piece) return;
  piece->moved.Add(this, &SpinKingEventUIController::NotePlace);
  piece->collected.Add(this, &SpinKingEventUIController::CollectSpinPiece);
  piece->lost.Add(this, [] { LoseSpinPiece(); });
  NotePlace();
}

void SpinKingEventUIController::NotePlace() {
  Prefs::SetInt(kWord, spinPiece->lineIndex());
  Prefs::SetInt(kLetter, spinPiece->cellIndex());
  FixStarredCoinUI();
}

void SpinKingEventUIController::FixStarredCoinUI() {
  if (spinPiece->line()->isStarred) spinPiece->cell()->HideStarred();
}

void SpinKingEventUIController::ShiftSpinPiece() {
  if (spinPiece) spinPiece->MoveSoon();
}

void SpinKingEventUIController::CollectSpinPiece() {
  KeystashX::SetBool(kObtained, true);
  SpinKingEventHandler::Instance->HandleSpinPieceCollected();
}

void SpinKingEventUIController::LoseSpinPiece() {
  KeystashX::SetBool(kAvailable, false);
}

void SpinKingEventUIController::DestroySpinPiece() {
  if (spinPiece && spinPiece->onBoard()) std::exchange(spinPiece, nullptr)->Remove();
}

Routine SpinKingPiece::FlyAway() {
  PlaySound("Progress Update");
  const float seconds = SpinKingEventUIController::Instance()->spinPieceMoveDuration;
  if (const SceneObject* const button = WGEventButton_Game::AnchorFor(owner()))
    Tween::MoveWorld(object(), button->worldPosition(), seconds).SetEase(Ease::kInOutSine);
  Tween::RotateBy(object(), static_cast<float>(Random().FromTo(-720, 719)), seconds);
  co_await Tween::Scale(object(), 0.3f, seconds).SetEase(Ease::kInQuad);
  SpinKingEventUIController::Instance()->OnSpinPieceMoveComplete();
}

void SpinKingEventUIController::OnSpinPieceMoveComplete() {
  if (eventBtnTag) eventBtnTag->ShowObtainedRing();
  if (SpinKingEventHandler::Instance) SpinKingEventHandler::Instance->UpdateProgress();
}

// ---- the tag ----

// Events take turns at the buttons, so the tag goes where this one shows, and only there.
void SpinKingEventUIController::OnGameEventHandlerProgress() {
  const SpinKingEventHandler* const handler = SpinKingEventHandler::Instance;
  const WGEventButton_Game* const button = handler ? WGEventButton_Game::For(handler) : nullptr;
  SceneObject* const eventButton = button && button->currentEventHandler.get() == handler
                                       ? button->event_button->object()
                                       : nullptr;
  if (eventBtnTag && eventBtnTag->object()->parent() != eventButton)
    std::exchange(eventBtnTag, nullptr)->object()->Destroy();
  if (!eventButton) return;
  if (!eventBtnTag)
    eventBtnTag = Resources::Make<SpinKingEventButtonTag>(eventBtnTagMoldkit, eventButton);
  const bool wonHere = obtainedSpinPiece() && SpinKingEventHandler::IsSolvingInProgress();
  eventBtnTag->ShowMaxTag(handler->isBankedSpinsMax());
  eventBtnTag->ShowNoNewSpinsRing(handler->isBankedSpinsMax() && !wonHere);
}

void SpinKingEventButtonTag::ShowObtainedRing() {
  Tween::KillAll(this);
  Sequence glow(this);
  glow.Append(Tween::Alpha(obtained_ring, 1, 0.3f).From(0));
  glow.Wait(2);
  glow.Append(Tween::Alpha(obtained_ring, 0, 0.3f));
}
