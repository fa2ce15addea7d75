#include "events/spinking/SpinKingEventUIController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/KeystashX.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/scene/tweens/Tween.h"
#include "events/board/PlayedMode.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/frame/kit/EventSound.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "net/PanelryNetworkedButton.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

using This = SpinKingEventUIController;
using Handler = SpinKingEventHandler;
using Tag = SpinKingEventButtonTag;

static const auto described =
    Describe<This, Component>("SpinKingEventUIController")
        .Field("spinPieceMoldkit", &This::spinPieceMoldkit)
        .Field("eventBtnTagMoldkit", &This::eventBtnTagMoldkit)
        .Field("spinPieceMoveDuration", &This::spinPieceMoveDuration)
        .Function("OnGameEventHandlerProgress", &This::OnGameEventHandlerProgress)
        .Function(WGEventButton_Game::ON_WGEVENT_GAME_BUTTON_UPDATE,
                  &This::OnGameEventHandlerProgress);
static const auto describedPiece = Describe<SpinKingPiece, CellThing>("SpinKingPiece");
static const auto describedTag = Describe<Tag, Component>("SpinKingEventButtonTag")
                                     .Required("obtained_ring", &Tag::obtained_ring)
                                     .Required("no_new_spins_ring", &Tag::no_new_spins_ring)
                                     .Required("max_tag", &Tag::max_tag);

static constexpr std::string_view kWord = "spin_word_index", kLetter = "spin_letter_index",
                                  kObtained = "spin_piece_obtained", kLanguage = "spin_saved_lang";
static constexpr std::string_view kAvailable = "spin_piece_lost";  // true while it is not lost

This* This::OfThisLevel() {
  WordRegion* const board = WordRegion::instance();
  if (Instance() || !board) return Instance();
  return Resources::Make<This>("events/spinking/onBoard", board->object());
}

void This::InitKestrelSingleton() {
  NotificationCenter& notices = *NotificationCenter::DefaultCenter();
  notices.AddObserver(this, "OnGameEventHandlerProgress");
  notices.AddObserver(this, WGEventButton_Game::ON_WGEVENT_GAME_BUTTON_UPDATE);
}

// ---- what is stored ----

int This::spinWordIndex() {
  return Prefs::GetInt(kWord, DEFAULT_SPIN_WORD_INDEX);
}

int This::spinLetterIndex() {
  return Prefs::GetInt(kLetter, DEFAULT_SPIN_LETTER_INDEX);
}

bool This::obtainedSpinPiece() {
  return KeystashX::GetBool(kObtained, DEFAULT_OBTAINED_SPIN_PIECE);
}

bool This::IsSpinPieceAvailable() {
  return KeystashX::GetBool(kAvailable, DEFAULT_IS_SPIN_PIECE_AVAILABLE);
}

std::string This::SavedLanguage() {
  return Prefs::GetString(kLanguage, MetaGame().GetCurrentLanguage());
}

void This::ResetSpinLevelUI() {
  Prefs::SetInt(kWord, DEFAULT_SPIN_WORD_INDEX);
  Prefs::SetInt(kLetter, DEFAULT_SPIN_LETTER_INDEX);
  KeystashX::SetBool(kObtained, DEFAULT_OBTAINED_SPIN_PIECE);
  KeystashX::SetBool(kAvailable, DEFAULT_IS_SPIN_PIECE_AVAILABLE);
  App::Player()->SaveState();
}

bool This::IsSpinPlacementDataValid() {
  const auto& lines = WordRegion::instance()->lines;
  const int word = spinWordIndex(), letter = spinLetterIndex();
  return word >= 0 && word < std::ssize(lines) && letter >= 0 &&
         letter < std::ssize(lines[word]->cells);
}

// ---- the piece ----

CellThingRules This::Rules() const {
  return {.look = spinPieceMoldkit,
          .line = CellThingRules::kFirstLetterHidden,
          .wonByCrossingWord = true,
          .movesWithWords = false};
}

void This::UpdateSpinCollectionUI() {
  Handler& handler = *Handler::Instance;
  if (handler.IsEventExpired()) {
    DestroySpinPiece();
    return handler.UpdateProgress();
  }
  if (handler.PlayingChallenge() && IsLevelInPlay()) InitializeSpinPiece();
  OnGameEventHandlerProgress();
}

void This::InitializeSpinPiece() {
  if (spinPiece && spinPiece->onBoard()) return;
  const std::string language = MetaGame().GetCurrentLanguage();
  const bool sameLanguage = SavedLanguage() == language;
  Prefs::SetString(kLanguage, language);
  if (sameLanguage && Handler::IsSolvingInProgress()) {
    if (!obtainedSpinPiece() && IsSpinPieceAvailable() && IsSpinPlacementDataValid())
      ShowSpinPiece();
    return;
  }
  if (!sameLanguage && obtainedSpinPiece()) return;  // another language brings no second piece
  ResetSpinLevelUI();
  Follow(CellThing::Place(*Handler::Instance, Rules()));
  if (spinPiece) Handler::SaveEventProgress();
}

void This::ShowSpinPiece() {
  Follow(CellThing::PlaceAt(*Handler::Instance, Rules(), spinWordIndex(), spinLetterIndex()));
}

void This::Follow(CellThing* piece) {
  spinPiece = piece;
  if (!piece) return;
  piece->moved.Add(this, &This::NotePlace);
  piece->collected.Add(this, &This::CollectSpinPiece);
  piece->lost.Add(this, [] { LoseSpinPiece(); });
  NotePlace();
}

void This::NotePlace() {
  Prefs::SetInt(kWord, spinPiece->lineIndex());
  Prefs::SetInt(kLetter, spinPiece->cellIndex());
  App::Player()->SaveState();
  FixStarredCoinUI();
}

void This::FixStarredCoinUI() {
  if (spinPiece->line()->isStarred) spinPiece->cell()->HideStarred();
}

void This::ShiftSpinPiece() {
  if (spinPiece) spinPiece->MoveSoon();
}

void This::CollectSpinPiece() {
  KeystashX::SetBool(kObtained, true);
  App::Player()->SaveState();
  Handler::Instance->HandleSpinPieceCollected();
}

void This::LoseSpinPiece() {
  KeystashX::SetBool(kAvailable, false);
  App::Player()->SaveState();
}

void This::DestroySpinPiece() {
  if (spinPiece && spinPiece->onBoard()) std::exchange(spinPiece, nullptr)->Remove();
}

Routine SpinKingPiece::FlyAway() {
  PlayEventSound("Progress Update");
  const float seconds = This::Instance()->spinPieceMoveDuration;
  if (const SceneObject* const button = WGEventButton_Game::AnchorFor(owner()))
    Tween::MoveWorld(object(), button->worldPosition(), seconds).SetEase(Ease::kInOutSine);
  Tween::RotateBy(object(), static_cast<float>(Random().FromTo(-720, 719)), seconds);
  co_await Tween::Scale(object(), 0.3f, seconds).SetEase(Ease::kInQuad);
  This::Instance()->OnSpinPieceMoveComplete();
}

void This::OnSpinPieceMoveComplete() {
  if (eventBtnTag) eventBtnTag->ShowObtainedRing();
  if (Handler::Instance) Handler::Instance->UpdateProgress();
}

// ---- the tag ----

// Events take turns at the buttons, so the tag goes where this one shows, and only there.
void This::OnGameEventHandlerProgress() {
  const Handler* const handler = Handler::Instance;
  const WGEventButton_Game* const button = handler ? WGEventButton_Game::For(handler) : nullptr;
  SceneObject* const eventButton = button && button->currentEventHandler.get() == handler
                                       ? button->event_button->object()
                                       : nullptr;
  if (eventBtnTag && eventBtnTag->object()->parent() != eventButton)
    std::exchange(eventBtnTag, nullptr)->object()->Destroy();
  if (!eventButton) return;
  if (!eventBtnTag) eventBtnTag = Resources::Make<Tag>(eventBtnTagMoldkit, eventButton);
  const bool wonHere = obtainedSpinPiece() && Handler::IsSolvingInProgress();
  eventBtnTag->ShowMaxTag(handler->isBankedSpinsMax());
  eventBtnTag->ShowNoNewSpinsRing(handler->isBankedSpinsMax() && !wonHere);
}

void Tag::ShowObtainedRing() {
  Tween::KillAll(this);
  Sequence glow(this);
  glow.Append(Tween::Alpha(obtained_ring, 1, 0.3f).From(0));
  glow.Wait(2);
  glow.Append(Tween::Alpha(obtained_ring, 0, 0.3f));
}
