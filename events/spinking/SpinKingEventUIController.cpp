#include "events/spinking/SpinKingEventUIController.h"

#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "events/board/CellThing.h"
#include "events/board/PlayedMode.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "words/board/Cell.h"

using This = SpinKingEventUIController;
using Tag = SpinKingEventButtonTag;

static const auto described = Describe<This, Component>("SpinKingEventUIController");
static const auto describedTag = Describe<Tag, Component>("SpinKingEventButtonTag")
                                     .Required("obtained_ring", &Tag::obtained_ring)
                                     .Required("no_new_spins_ring", &Tag::no_new_spins_ring)
                                     .Required("max_tag", &Tag::max_tag);

Routine Tag::ShowObtainedRing() {
  co_await Seconds(1);  // the piece's flight
  co_await Tween::Alpha(obtained_ring, 1, 0.3f);
  co_await Seconds(2);
  co_await Tween::Alpha(obtained_ring, 0, 0.3f);
}

int This::spinWordIndex() const {
  return spinPiece ? spinPiece->lineIndex() : -1;
}

void This::UpdateSpinCollectionUI() {
  SpinKingEventHandler& handler = *Get<SpinKingEventHandler>();
  if (handler.IsEventExpired()) return handler.UpdateProgress();
  if (handler.PlayingChallenge() && IsLevelInPlay()) InitializeSpinPiece();
}

void This::InitializeSpinPiece() {
  SpinKingEventHandler& handler = *Get<SpinKingEventHandler>();
  const CellThingRules rules{
      .key = "spin_piece", .line = CellThingRules::kFirstLetterHidden, .wonByCrossingWord = true};
  CellThing* const piece = CellThing::WasOnThisBoard(rules) ? CellThing::Restore(handler, rules)
                                                            : CellThing::Place(handler, rules);
  if (!piece || piece == spinPiece.get()) return;
  spinPiece = piece;
  piece->collected.Add(this, &This::CollectSpinPiece);
  piece->moved.Add(this, &This::FixStarredCoinUI);
  FixStarredCoinUI();
}

void This::FixStarredCoinUI() {
  if (Cell* const letter = spinPiece->cell()) letter->HideStarred();
}

void This::CollectSpinPiece() {
  Get<SpinKingEventHandler>()->HandleSpinPieceCollected();
  if (eventBtnTag && eventBtnTag->running())
    eventBtnTag->StartRoutine(eventBtnTag->ShowObtainedRing());
}

// The button may come later than the board.
void This::OnUpdate() {
  SpinKingEventHandler& handler = *Get<SpinKingEventHandler>();
  if (spinWordIndex() >= 0 && handler.IsEventExpired()) {
    spinPiece->Remove();
    spinPiece = nullptr;
    handler.UpdateProgress();
  }
  if (!eventBtnTag) {
    const auto* const button = WGEventButton_Game::For(&handler);
    if (!button) return;
    eventBtnTag = Resources::Make("events/spinking/tag", button->object())->Get<Tag>();
  }
  eventBtnTag->max_tag->SetActive(handler.isBankedSpinsMax());
  eventBtnTag->no_new_spins_ring->SetActive(handler.isBankedSpinsMax() &&
                                            !handler.isGotSpinInLevel);
}
