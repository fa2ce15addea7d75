/*
 * Lays out each level, runs its clock and judges the pairs the player ties. GetAndDisplayLevel
 * clears the old board, deals cards and phrases and resets the timers; OnUpdate then drives the
 * clock and the tutorial hand. Pieces report touches here, filling selectedCard and
 * selectedPhrase, and EndDrag compares the two. The outcome goes to EmojiMatchController as Won or
 * Lost, except for a wrong pair in the tutorial, which is undone after a wait. Meanwhile
 * blockInput holds off drags and pausing.
 */
#include "minigames/emojimatch/EmojiMatchUIController.h"

#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Line.h"
#include "minigames/emojimatch/EmojiMatchController.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"

#include <algorithm>
#include <cmath>

namespace KVQ::Minigames::EmojiMatch {

DESCRIBE(EmojiMatchUIController, Component) {
  REQUIRED(draggingLine, FTUXRenderer, cardParent, phraseParent, FTUXHand, FTUXText,
           gameplayContainer, pausedContainer, matchCardMoldkit, phraseCardMoldkit, lrMoldkit,
           livesDisplay, timerSlider);
  FUNCTIONS(OnPausedResume, OnPausedQuit);
}

static constexpr Color BrownPathColor{0.31640625f, 0.23046875f, 0.15234375f, 1};
static constexpr Color GreenPathColor{0.19140625f, 0.66015625f, 0.25390625f, 1};
static constexpr Color RedPathColor{0.74609375f, 0.0390625f, 0.125f, 1};
static constexpr float kHandMoves = 2, kHandRests = 0.2f;
static constexpr float kSecondsToRead = 0.7f;  // a card and its phrase

static bool IsTutorial() {
  // Without a session there is no player level, and so no tutorial.
  const MinigameManager* const session = MinigameManager::Instance();
  return session && session->currentPlayerLevel < 1;
}

static void Span(Line& line, Vec2 from, Vec2 to) {
  // Callers pass world positions, but the line wants its points relative to its own object.
  line.SetPoints({line.object()->FromWorld(from), line.object()->FromWorld(to)});
}

void EmojiMatchUIController::InitKestrelSingleton() {
  if (auto* const session = MinigameManager::Instance())
    session->OnPauseClicked.Add(this, &EmojiMatchUIController::OnPauseClicked);
}

// ---- a level ----

void EmojiMatchUIController::GetAndDisplayLevel() {
  EmojiMatchController& rules = *EmojiMatchController::Instance();
  ClearLevel();
  const Json level = rules.getLevel();
  // Keys count from 1 and indices from 0: a "Pairs" of 3 reads Emoji1 to Emoji3 and deals indices
  // 0 to 2. An empty level counts as 0 pairs.
  for (int k = 1; k <= level[EmojiMatchController::NUM_PAIRS].Int(0); ++k) {
    DisplayCard(level[Format("{0}{1}", EmojiMatchController::EMOJI_KEY_PREFIX, k)].Text(), k - 1);
    DisplayPhrase(level[Format("{0}{1}", EmojiMatchController::PHRASE_KEY_PREFIX, k)].Text(),
                  k - 1);
  }
  // While firstSession is set, the board is untimed whatever its level; the exchange clears the
  // flag, so later boards ask the rules.
  timerDurationToWait = timerFullDuration = std::exchange(firstSession, false)
                                                ? EmojiMatchController::kUntimed
                                                : rules.getLevelDuration();
  timerSlider->SetValue(1);
  // Zero tells MoveFTUXHand that the new cards have not been placed yet.
  handSeconds_ = 0;
  // Four cards give 2.8 seconds before the clock starts.
  readingSeconds_ = kSecondsToRead * float(spawnedCards.size());
  // An empty board would pass CheckGameComplete, so it takes no input.
  blockInput = spawnedCards.empty();
}

static SceneObject* Deal(const SceneObject* moldkit, SceneObject* column, int index) {
  SceneObject* const piece = SceneObject::Copy(moldkit, column);
  piece->SetName(Format("{0}{1}", moldkit->name(), index));
  // A piece goes to the front with a chance that grows with its index: 1 in 2 for index 0, 3 in 4
  // for index 2. Cards and phrases draw separately, so a card's place doesn't give away its
  // phrase.
  if (Random().Below(index + 2) > 0) piece->SetIndex(0);
  // Pieces pop up one after another: index 3 waits 0.12 seconds.
  Tween::Scale(piece, 1, 0.25f).From(0.6f).SetDelay(0.04f * float(index)).SetEase(Ease::kOutBack);
  return piece;
}

void EmojiMatchUIController::DisplayCard(std::string_view emojis, int index) {
  auto* const card = Deal(matchCardMoldkit, cardParent, index)->Get<EmojiMatchCardDisplay>();
  card->Init(emojis, index);
  spawnedCards.emplace_back(card);
}

void EmojiMatchUIController::DisplayPhrase(std::string_view phrase, int index) {
  // Phrases are not listed as cards are; PhraseOf finds them through their column.
  Deal(phraseCardMoldkit, phraseParent, index)->Get<EmojiMatchPhraseDisplay>()->Init(phrase, index);
}

// The caption stays until the first level is done.
void EmojiMatchUIController::ClearLevel() {
  // Asked before the cards are cleared. The check for an empty list matters, since no cards at all
  // would count as complete.
  if (!spawnedCards.empty() && CheckGameComplete()) FTUXText->SetActive(false);
  livesDisplay->UpdateLivesDisplay(EmojiMatchController::Instance()->CurrentLives());
  // Must come before the pieces are destroyed, as it still calls the selected ones.
  DropSelection();
  spawnedCards.clear();
  // A copy of the children is walked, because destroying a piece alters the column. They go at
  // once: a leftover phrase with the same index could be taken by PhraseOf for a new one.
  for (const SceneObject* const column : {&*cardParent, &*phraseParent})
    for (SceneObject* const piece : std::vector(column->children())) piece->DestroyNow();
}

const EmojiMatchUIController::Piece* EmojiMatchUIController::PhraseOf(const Piece& card) const {
  for (const Piece* const phrase : phraseParent->GetAllBelow<Piece>(true))
    if (phrase->index == card.index) return phrase;
  return nullptr;
}

// ---- each frame ----

bool EmojiMatchUIController::TakesInput() const {
  return EmojiMatchController::Instance()->TakesMoves();
}

void EmojiMatchUIController::OnUpdate() {
  // Runs even when no moves are taken, so that the hand gets hidden then.
  MoveFTUXHand();
  if (TakesInput()) Timer();
}

// The clock begins once all pieces can have been read.
void EmojiMatchUIController::Timer() {
  readingSeconds_ -= Time::delta();
  // A negative duration means no limit, and leaves the slider full.
  if (timerFullDuration < 0 || readingSeconds_ > 0) return;
  // Stopping at 0 keeps the slider from going below its end; timerSpeed 0.1 would stretch 5
  // seconds to 50.
  timerDurationToWait = std::max(timerDurationToWait - Time::delta() * timerSpeed, 0.f);
  timerSlider->SetValue(timerDurationToWait / timerFullDuration);
  if (timerDurationToWait > 0) return;
  Audio().PlayGameSpecificSound("Lose");
  EmojiMatchController::Instance()->Lost();
}

// From the top card to its phrase, again and again until the two are tied.
void EmojiMatchUIController::MoveFTUXHand() {
  // Read before handSeconds_ advances below, so it is false only in the first update after a deal.
  const bool laidOut = handSeconds_ > 0;  // a column places new cards after this frame's updates
  const Piece* const card =
      IsTutorial() && TakesInput() && laidOut ? cardParent->GetBelow<Piece>() : nullptr;
  const bool shown = card && !card->completed;
  FTUXRenderer->object()->SetActive(shown);
  // One round takes 2.2 seconds: the hand moves for 2 and is hidden for the last 0.2.
  handSeconds_ = std::fmod(handSeconds_ + Time::delta(), kHandMoves + kHandRests);
  FTUXHand->SetActive(shown && handSeconds_ < kHandMoves);
  if (!shown) return;
  // Each card is dealt together with a phrase of its index, which is why the result is used
  // without a null check.
  const Vec2 from = card->GetLinePosition(), to = PhraseOf(*card)->GetLinePosition();
  Span(*FTUXRenderer, from, to);
  // After 1 second the hand is halfway between the two pieces.
  FTUXHand->SetWorldPosition(from + (to - from) * (handSeconds_ / kHandMoves));
}

// ---- the finger ----

void EmojiMatchUIController::Select(Ref<Piece>& selected, Piece* piece) {
  // UpdateLineRenderer selects the piece under the finger on each move; stopping here for the same
  // piece avoids repeating the sound.
  if (!TakesInput() || selected == piece) return;
  // At most one card and one phrase are selected, so a new one replaces the old.
  if (selected) selected->DisplaySelectedState(false);
  selected = piece;
  piece->DisplaySelectedState(true);
  Audio().PlayButtonSound();
}

void EmojiMatchUIController::Deselect(Ref<Piece>& selected, Piece* piece) {
  // Once a pair is judged, its marks must stay, even if the finger leaves the piece.
  if (EmojiMatchController::Instance()->decided() || blockInput) return;
  piece->DisplaySelectedState(false);
  // The piece left may not be the selected one, whose selection then stands.
  if (selected == piece) selected = nullptr;
}

void EmojiMatchUIController::MaybeDeselectCard(Piece* card, bool isDragging) {
  // A drag from a card must keep that card after the finger leaves it, so without a phrase nothing
  // happens. When the drag came from a phrase, a card merely crossed is let go again.
  if (!isDragging || selectedPhrase) Deselect(selectedCard, card);
}

void EmojiMatchUIController::MaybeDeselectPhrase(Piece* phrase, bool isDragging) {
  // The mirror case: a phrase is kept as the start of a drag, but released if a card is already
  // held.
  if (!isDragging || selectedCard) Deselect(selectedPhrase, phrase);
}

void EmojiMatchUIController::DropSelection() {
  // This also wipes an Incorrect mark, since a wrong pair stays selected until it is dropped.
  if (selectedCard) selectedCard->DisplaySelectedState(false);
  if (selectedPhrase) selectedPhrase->DisplaySelectedState(false);
  selectedCard = selectedPhrase = nullptr;
  // Later moves of the same finger are now ignored by UpdateLineRenderer.
  dragging_ = false;
  draggingLine->Clear();
}

void EmojiMatchUIController::BeginDrag() {
  // The press has selected a piece before its drag begins; if that was refused, there is nothing
  // to pull a line from.
  if (!TakesInput() || (!selectedCard && !selectedPhrase)) return;
  dragging_ = true;
  draggingLine->SetColor(BrownPathColor);
}

void EmojiMatchUIController::UpdateLineRenderer(const Pointer& pointer) {
  if (!dragging_ || (!selectedCard && !selectedPhrase)) return;
  if (Piece* const under = pointer.under() ? pointer.under()->GetAbove<Piece>() : nullptr)
    under->SelectMe();  // it may have been entered before the drag was told
  // An end with no piece follows the finger; once both are selected, the line snaps from card to
  // phrase.
  Span(*draggingLine, selectedCard ? selectedCard->GetLinePosition() : pointer.position,
       selectedPhrase ? selectedPhrase->GetLinePosition() : pointer.position);
}

void EmojiMatchUIController::EndDrag() {
  EmojiMatchController& rules = *EmojiMatchController::Instance();
  // A late release must not drop a pair that is still showing its result.
  if (rules.decided() || blockInput) return;
  // Let go over empty space, the drag ends without a judgement and costs nothing.
  if (!TakesInput() || !selectedCard || !selectedPhrase) return DropSelection();
  // Comes before CheckGameComplete, which relies on the completed flags set here.
  const bool matched = CheckMatch();
  const bool won = CheckGameComplete();
  Audio().PlayGameSpecificSound(won ? "Win" : matched ? "Correct" : "Lose");
  if (won) return rules.Won(wait_for_answer_time);
  if (!matched) OnFailure();
}

// ---- results ----

bool EmojiMatchUIController::CheckMatch() {
  const bool matched = selectedCard->index == selectedPhrase->index;
  // As a child of the card, the line goes away with it when the board is cleared.
  Line& line = *SceneObject::Copy(lrMoldkit, selectedCard->object())->Get<Line>();
  Span(line, selectedPhrase->GetLinePosition(), selectedCard->GetLinePosition());
  line.SetColor(matched ? GreenPathColor : RedPathColor);
  selectedCard->CompleteMe(matched);
  selectedPhrase->CompleteMe(matched);
  // A tied pair is simply forgotten, as DropSelection would turn its Correct mark back to
  // Unselected. A wrong pair stays selected so that TryAgain can reset both pieces, and its line
  // is kept for removal.
  if (matched)
    selectedCard = selectedPhrase = nullptr;
  else
    wrongLine_ = line.object();
  dragging_ = false;
  draggingLine->Clear();
  return matched;
}

bool EmojiMatchUIController::CheckGameComplete() const {
  // True for an empty list as well, so callers must rule that out where it matters.
  return std::ranges::all_of(spawnedCards, [](const Piece* card) { return card->completed; });
}

// In the tutorial it costs nothing: the player tries again.
void EmojiMatchUIController::OnFailure() {
  if (!IsTutorial()) return EmojiMatchController::Instance()->Lost(wait_for_answer_time);
  // Set before the routine starts, so no new drag can replace the pair while its marks are shown.
  blockInput = true;
  StartRoutine(TryAgain());
}

Routine EmojiMatchUIController::TryAgain() {
  co_await SecondsOfPlay(wait_for_answer_time);
  if (wrongLine_) wrongLine_->Destroy();
  // Resets both pieces while input is still blocked; only then may the player select again.
  DropSelection();
  blockInput = false;
}

// ---- pause ----

void EmojiMatchUIController::PauseGame(bool pause) {
  // Pausing is refused while a wrong pair waits to be undone, but resuming always works.
  if (pause && blockInput) return;
  Audio().PlayButtonSound();
  if (TakesInput()) DropSelection();  // a wrong pair stays marked
  pausedContainer->SetActive(pause);
  gameplayContainer->SetActive(!pause);
}

void EmojiMatchUIController::OnPausedQuit() {
  auto* const windows = MinigamesUIController::Instance();
  // Quitting counts only from an open pause panel, so a second call does nothing.
  if (!windows || !pausedContainer->active()) return;
  pausedContainer->SetActive(false);
  windows->ShowGameOver();
}

void EmojiMatchUIController::UnpauseForRestart() {
  // A TryAgain still waiting would otherwise drop the selection on the new board.
  // GetAndDisplayLevel sets blockInput afresh, so cutting the routine short doesn't leave input
  // blocked.
  StopAllRoutines();
  pausedContainer->SetActive(false);
  gameplayContainer->SetActive(true);
}

}  // namespace KVQ::Minigames::EmojiMatch
