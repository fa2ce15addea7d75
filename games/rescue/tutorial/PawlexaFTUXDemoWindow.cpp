/*
 * Leads a new player through the first level and explains special tiles when they first appear.
 * OnEnabled starts ToggleFtux, which picks what is due; a routine then shows texts, hand or bubble
 * and waits in AwaitProceed until Proceed lets it go on. CloseWindow ends each path: it marks the
 * tutorial as done, saves, gives the board back and closes the window. currentFtux tells which
 * tutorial runs, and currentTargetTile which tile may be tapped.
 */
#include "games/rescue/tutorial/PawlexaFTUXDemoWindow.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Bits.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/player/PWQPlayer.h"
#include "ui/windows/CloseOnce.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <algorithm>

using namespace Pawlexa;

DESCRIBE(PawlexaFTUXDemoWindow, FTUXDemoWindow) {
  REQUIRED(tutorialText, descriptionText, bubbleLabel, handCursor, bubbleObject, bubbleTailTop,
           bubbleTailBottom, howToPlayText, bubbleButton, skipButton);
  FIELDS(cursorPosOffset, cursorBounce, screenPaddingForBubbleObject, bubbleTailPadding,
         speechBubbleOffsetBottom, speechBubbleOffsetTop);
}

static void Mark(FtuxId id, bool set) {
  // A reference into the player's state, with one bit for each id. Nothing is saved here;
  // CloseWindow does that after its marks.
  int& done = PWQPlayer::Instance()->tutorialCompleted;
  done = SetUnsetBit(done, static_cast<int>(id), set);
}

// Nothing but what is lifted takes a tap.
static void Spotlight(float dim, const std::vector<SceneObject*>& lifted) {
  auto* const overlay = GameMaskOverlay::Instance();
  // This holds at a dim of 0, too: the board then looks as usual but takes no taps.
  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  overlay->SetOptions(Color{0, 0, 0, dim}, dim > 0 ? 0.25f : 0, 0.15f);
  overlay->ShowOverlay(lifted);
}

// ---- what is due ----

namespace {

// Ties a tutorial to the board method that finds its tiles and to the text that explains them.
struct SpecialTile {
  FtuxId id;
  PWQGameUIController::LetterTiles (PWQGameUIController::*tiles)() const;
  std::string_view key, message;
};

// The order is the priority: with a crate and a web both new on the board, the crate is explained
// first.
constexpr SpecialTile kSpecialTiles[] = {
    {FtuxId::TileCrate, &PWQGameUIController::GetTilesWithCrate, "pwq_ftux_crate",
     "Remove Crates by using adjacent letters!"},
    {FtuxId::TileBalloon, &PWQGameUIController::GetTilesWithBalloon, "pwq_ftux_balloon",
     "When Balloons have nothing on top, they float away, taking any pets with them!"},
    {FtuxId::TileSpiderweb, &PWQGameUIController::GetTilesWithSpiderWeb, "pwq_ftux_web",
     "Clear Spider Webs by using adjacent letters!"},
};

const SpecialTile* Unexplained() {
  if (!PWQGameUIController::Instance()) return nullptr;
  // A kind counts only while at least one of its tiles is on the board, so the caller can rely on
  // finding one.
  for (const SpecialTile& special : kSpecialTiles)
    if (!PawlexaFTUXDemoWindow::WasTutorialShown(special.id) && !(Board().*special.tiles)().empty())
      return &special;
  return nullptr;
}

}  // namespace

bool PawlexaFTUXDemoWindow::WasTutorialShown(FtuxId id) {
  return IsBitSet(PWQPlayer::Instance()->tutorialCompleted, static_cast<int>(id));
}

bool PawlexaFTUXDemoWindow::LeadsThisLevel() {
  // Needs both: a player who has been past the tutorial's level is not led again, even if the bit
  // was never set.
  return MetaGame().PlayerLevelHighest() <= MetaGame().FTUXLevel() &&
         !WasTutorialShown(FtuxId::GameplayLevel1);
}

bool PawlexaFTUXDemoWindow::CanShow() {
  // Answers for special tiles only; LeadsThisLevel answers for the first level.
  return Unexplained();
}

// ---- the window ----

void PawlexaFTUXDemoWindow::Open() {
  MetaGame().ShowPanelryMonolith<PawlexaFTUXDemoWindow>();
}

PawlexaFTUXDemoWindow* PawlexaFTUXDemoWindow::Current() {
  // Null as well when the window shown is of another kind.
  return dynamic_cast<PawlexaFTUXDemoWindow*>(Shown());
}

void PawlexaFTUXDemoWindow::OnCreated() {
  bubbleButton->clicked.Add(this, &PawlexaFTUXDemoWindow::OnContinueButtonClicked);
  skipButton->clicked.Add(this, &PawlexaFTUXDemoWindow::OnSkipButtonClicked);
}

void PawlexaFTUXDemoWindow::OnEnabled() {
  FTUXDemoWindow::OnEnabled();
  // A tutorial that is already running is not started again when the window is enabled once more.
  if (currentFtux == FtuxId::None && PWQGameUIController::Instance()) ToggleFtux();
}

void PawlexaFTUXDemoWindow::ToggleFtux() {
  if (LeadsThisLevel()) return TriggerLevelOne();
  // Level 2 has nothing to show: it falls through to CloseWindow, which marks it as done and
  // closes at once. Special tiles wait until the next time the window opens.
  if (MetaGame().PlayerLevel() == 2 && !WasTutorialShown(FtuxId::GameplayLevel2)) {
    currentFtux = FtuxId::GameplayLevel2;
  } else if (const SpecialTile* const special = Unexplained()) {
    currentFtux = special->id;
    std::vector<SceneObject*> tiles;
    for (const PWQLetterTile* const tile : (Board().*special->tiles)())
      tiles.push_back(tile->object());
    return TriggerSpecialTileSequence(Localization::Localize(special->key, special->message),
                                      tiles);
  }
  CloseWindow();
}

// The board is the player's again, whatever was shown.
void PawlexaFTUXDemoWindow::CloseWindow() {
  // The exchange clears the id as it is read, so a second call marks nothing.
  if (currentFtux != FtuxId::None) Mark(std::exchange(currentFtux, FtuxId::None), true);
  // This bit is set only while the first level is led, and is cleared before the save so that it
  // is not stored as set.
  Mark(FtuxId::ColumnRefill, false);
  PWQPlayer::Instance()->SaveState();
  // The board's controls come back only if a tutorial had taken them.
  if (std::exchange(Board().inFTUX, false)) Board().ToggleAllUI(true);
  skipButton->object()->SetActive(false);
  howToPlayText->SetActive(false);  // the level's name stands there again
  // The window goes only after the overlay has closed.
  GameMaskOverlay::Instance()->CloseOverlay(Action(this, [this] { CloseOnce(this); }));
}

bool PawlexaFTUXDemoWindow::Proceed(const SceneObject* target) {
  // A tap on another tile than the wanted one is refused and the routine keeps waiting. A null
  // target stands for something other than a tile and passes.
  if (target && currentTargetTile && target != currentTargetTile) return false;
  return proceed = true;
}

Routine PawlexaFTUXDemoWindow::AwaitProceed() {
  // Cleared first, so that an earlier tap cannot end this wait.
  proceed = false;
  co_await Until([this] { return proceed; });
}

// ---- the first level ----

void PawlexaFTUXDemoWindow::TriggerLevelOne() {
  currentFtux = FtuxId::GameplayLevel1;
  // The window's own object can equal no tile, so Proceed refuses each tile until AwaitTile names
  // one.
  currentTargetTile = object();  // no tile is wanted yet
  StartRoutine(LevelOneSequence());
}

Routine PawlexaFTUXDemoWindow::LevelOneSequence() {
  Mark(FtuxId::ColumnRefill, true);
  Board().ToggleAllUI(false);
  skipButton->object()->SetActive(true);
  howToPlayText->SetActive(true);
  co_await Seconds(0.65);

  Instruct(Localization::Localize("pwq_ftux_tap", "Tap letters to make words"),
           Localization::Localize("pwq_ftux_c", "Tap \"C\""));
  // Columns and rows are those of this level's layout, with rows counted from the ground: C is at
  // column 0, row 1, and A and T are at rows 1 and 0 of column 2.
  co_await AwaitTile(0, 1);
  Instruct(Localization::Localize("pwq_ftux_length", "Words must be 3 or more letters long"),
           Localization::Localize("pwq_ftux_cat", "Spell \"CAT\""));
  co_await AwaitTile(2, 1);
  co_await AwaitTile(2, 0);
  co_await AwaitSubmit();

  // Takes the taps away without dimming while the word is played out. The columns are read only
  // once the board takes input again, when the refilled one is in place.
  Spotlight(0, {});
  co_await Seconds(0.9);
  co_await Until([] { return Board().AllowUserInput(); });
  const PWQGameColumn* const refilled = Board().currentColumns.back();
  Spotlight(0.75f, {refilled->object()});
  // The last tile in the list is the top one, as row 0 is the ground, so the bubble points at the
  // column's upper end.
  ShowSpeechBubble(Localization::Localize("pwq_ftux_refill", "Empty columns refill!"),
                   refilled->myTiles.back()->object(), true);
  co_await AwaitProceed();
  bubbleObject->SetActive(false);
  // The overlay has to go before the next word, or its letters could not be tapped.
  GameMaskOverlay::Instance()->CloseOverlay(true);

  Instruct(
      Localization::Localize("pwq_ftux_ground", "Bring Pets to the ground to complete the level"),
      Localization::Localize("pwq_ftux_dog", "Spell \"DOG\""));
  // C has left column 0, so D is now wanted at its row 0; O and G come from the refilled column 2.
  co_await AwaitTile(0, 0);
  co_await AwaitTile(2, 0);
  co_await AwaitTile(2, 1);
  co_await AwaitSubmit();
  CloseWindow();
}

// An empty line is hidden, with its ground.
void PawlexaFTUXDemoWindow::Instruct(std::string_view description, std::string_view instruction) {
  descriptionText->SetText(description);
  descriptionText->object()->parent()->SetActive(!description.empty());
  tutorialText->SetText(instruction);
  SceneObject* const ground = tutorialText->object()->parent();
  ground->SetActive(!instruction.empty());
  Tween::Scale(ground, 1, 0.25f).From(0.8f).SetEase(Ease::kOutBack);
}

Routine PawlexaFTUXDemoWindow::AwaitTile(int column, int row) {
  const auto& columns = Board().currentColumns;
  const PWQLetterTile* const tile =
      column < std::ssize(columns) ? columns[column]->LetterAt(row) : nullptr;
  if (tile) {  // else the level was edited, and only skipping is left
    // Set before the wait, because Proceed compares each tap with it.
    currentTargetTile = tile->object();
    PointCursor(currentTargetTile);
  }
  co_await AwaitProceed();
}

Routine PawlexaFTUXDemoWindow::AwaitSubmit() {
  Instruct({}, Localization::Localize("pwq_ftux_submit", "Tap the green button to submit!"));
  PointCursor(Board().submitButton);
  // The button may not be there yet right after the last letter. Without this first wait the
  // second would end at once, before the word was submitted.
  co_await Until([] { return Board().submitButton->active(); });
  co_await Until([] { return !Board().submitButton->active(); });
  // Back to a target that no tile matches, so letters are refused while the submitted word is
  // played out.
  currentTargetTile = object();
  cursorSeq.Kill();
  handCursor->object()->SetActive(false);
  Instruct({}, {});
  co_await AwaitProceed();
}

// Not in the midst of a turn, which might win the level a second time.
void PawlexaFTUXDemoWindow::OnSkipButtonClicked() {
  if (currentFtux != FtuxId::GameplayLevel1 || !Board().AllowUserInput()) return;
  // Stops LevelOneSequence, which would otherwise go on giving instructions while the window
  // closes. Skipping also counts as done, since CloseWindow marks the current tutorial.
  StopAllRoutines();
  Board().SkipFTUX();
  CloseWindow();
}

// ---- special tiles ----

void PawlexaFTUXDemoWindow::TriggerSpecialTileSequence(std::string_view message,
                                                       const std::vector<SceneObject*>& tiles) {
  Spotlight(0.75f, tiles);
  const auto height = [](const SceneObject* tile) { return tile->worldPosition().y; };
  // The bubble goes to the highest tile. The list must not be empty here, which Unexplained
  // ensures by choosing only kinds with tiles on the board.
  ShowSpeechBubble(message, std::ranges::max(tiles, {}, height), true);  // so it covers none
  StartRoutine(WaitForContinueClose());
}

Routine PawlexaFTUXDemoWindow::WaitForContinueClose() {
  co_await AwaitProceed();
  bubbleObject->SetActive(false);
  CloseWindow();
}

// ---- bubble and hand ----

void PawlexaFTUXDemoWindow::ShowSpeechBubble(std::string_view bodyText, SceneObject* target,
                                             bool tailBottom) {
  bubbleLabel->SetText(bodyText);
  bubbleObject->SetActive(true);
  GameMaskOverlay::Instance()->ShowOverlay({bubbleObject});
  // The bubble is placed again when the overlay lifts its objects anew, as the target may then
  // stand elsewhere.
  GameMaskOverlay::Instance()->OnLiftedAgain = {
      this, [this, target = Ref(target), tailBottom] { PlaceBubble(target, tailBottom); }};
  PlaceBubble(target, tailBottom);
}

void PawlexaFTUXDemoWindow::PlaceBubble(const SceneObject* target, bool tailBottom) {
  if (!target) return;
  const Vec2 wanted = object()->FromWorld(target->worldPosition()) +
                      (tailBottom ? speechBubbleOffsetBottom : speechBubbleOffsetTop);
  // How far the bubble's centre may go from the middle of the window. With a window 1080 wide, a
  // bubble of 600 and a padding of 20 that is 240 - 20 = 220, so a wanted x of 400 becomes 220.
  const Vec2 room = (object()->size() - bubbleObject->size()) / 2 -
                    Vec2{screenPaddingForBubbleObject, screenPaddingForBubbleObject};
  const auto within = [](float value, float reach) {
    // Written without std::clamp, which is undefined when the lower bound exceeds the upper. That
    // happens with a negative reach, when the bubble is too large for the window; this then gives
    // -reach.
    return std::max(-reach, std::min(value, reach));
  };
  const Vec2 place{within(wanted.x, room.x), within(wanted.y, room.y)};
  bubbleObject->SetWorldPosition(object()->ToWorld(place));

  bubbleTailBottom->SetActive(tailBottom);
  bubbleTailTop->SetActive(!tailBottom);
  SceneObject* const tail = tailBottom ? bubbleTailBottom : bubbleTailTop;
  // The tail makes up for what the bubble was held back: 400 - 220 = 180 to the right, so it still
  // points at the target. It stops short of the bubble's corners by its own padding.
  tail->SetAnchored({within(wanted.x - place.x, bubbleObject->width() / 2 - bubbleTailPadding),
                     tail->anchored().y});
}

void PawlexaFTUXDemoWindow::PointCursor(SceneObject* target) {
  SceneObject* const hand = handCursor->object();
  const Vec2 goal = target->worldPosition() + cursorPosOffset;
  // Ends the old move or the endless bounce, which would pull the hand back to the former target.
  cursorSeq.Kill();
  cursorTarget = target;
  if (hand->active()) {
    // The move just killed may have been the fade-in, which would leave the hand half seen.
    handCursor->SetAlpha(1);
    cursorSeq = Tween::MoveWorld(hand, goal, 0.3f);
  } else {
    // A hidden hand appears right at the goal instead of sliding in from where it was last.
    hand->SetActive(true);
    hand->SetWorldPosition(goal);
    cursorSeq = Tween::Alpha(hand, 1, 0.2f).From(0).SetEase(Ease::kLinear);
  }
  cursorSeq.OnComplete(this, &PawlexaFTUXDemoWindow::SetIdleSequence);
}

void PawlexaFTUXDemoWindow::OnResized() {
  constexpr float kUntilLaidOut = 0.2f;
  After(kUntilLaidOut, "point again", [this] {
    // Tiles move with the layout but the hand does not follow them, so a visible hand is sent to
    // its target again after the delay.
    if (cursorTarget && handCursor->object()->active()) PointCursor(cursorTarget);
  });
}

void PawlexaFTUXDemoWindow::SetIdleSequence() {
  if (!cursorTarget) return;
  // Runs once the hand has arrived, so it swings between the goal and cursorBounce beyond it. It
  // has no end of its own and lasts until cursorSeq is killed.
  cursorSeq =
      Tween::MoveWorld(handCursor->object(),
                       cursorTarget->worldPosition() + cursorPosOffset + cursorBounce, 0.35f)
          .SetEase(Ease::kInOutQuad)
          .SetLoops(-1, Loop::kBackAndForth);
}
