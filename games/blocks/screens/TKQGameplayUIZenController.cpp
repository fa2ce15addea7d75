/*
 * Runs a Zen game by reacting to the events of GamePlay. OnStart attaches the handlers and then
 * starts the game; placed pieces and cleared lines feed UpdatePlayerScore, which changes the score
 * kept in SlabwisePlayer and lets the labels count up to it. Both banners go through Slide and
 * share one sequence. A check that finds no room ends the game, and isGameOverShown makes sure
 * that this end is handled and tracked once until the next level is initialized.
 */
#include "games/blocks/screens/TKQGameplayUIZenController.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "common/AmountText.h"
#include "common/Extensions.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/levelfile/TKQDataParser.h"
#include "games/blocks/pieces/ShapeInfo.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/popups/TKQGameOverZenScreen.h"
#include "games/blocks/screens/TKQGameplayUIHelper.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace Tessarock {

DESCRIBE(TKQGameplayUIZenController, Component) {
  REQUIRED(scoreBestLabel, scoreCurrentLabel, multiLineCelebrationGroup, multiLineCelebrationText,
           highScoreCelebrationGroup, highScoreCelebrationText);
}

static constexpr std::string_view kScoreText = "SCORE: {0}", kBestText = "BEST: {0}";
static constexpr std::string_view kHighScoreShownKey = "tkq_zenhighshown";  // in this game

static SlabwisePlayer& Me() {
  return *SlabwisePlayer::Instance();
}

void TKQGameplayUIZenController::OnStart() {
  GamePlay& game = *GamePlay::Instance();
  game.OnLevelDataInitialized.Add(this, &TKQGameplayUIZenController::OnLevelInitialized);
  game.OnGameOver.Add(this, &TKQGameplayUIZenController::OnGameOver);
  game.OnShapePlaced.Add(this, &TKQGameplayUIZenController::OnShapePlaced);
  game.OnShapesChecked.Add(this, &TKQGameplayUIZenController::OnShapesChecked);
  game.OnBlocksCleared.Add(this, &TKQGameplayUIZenController::OnBlocksCleared);
  TKQDataParser::Instance()->Initialize();
  // Init waits for the end of the frame, when the handlers above are attached and the parser is
  // initialized; started earlier, the game could announce its level before this screen listens.
  DelayedCallEndOfFrame(this, [] { GamePlay::Instance()->Init(GameMode::Zen); });
}

void TKQGameplayUIZenController::OnDestroyed() {
  // Leaving in the middle of a game is tracked here as not out of moves. After a game over
  // OnGameOver has already tracked it, so the flag prevents a second report.
  if (!isGameOverShown && !World::quitting()) TrackModeComplete(false);
}

void TKQGameplayUIZenController::OnLevelInitialized(const Level&) {
  static constexpr std::array kOrigins = {9, 40, 49, 90};
  // A count that still runs would go on writing the old game's numbers over the label set below.
  tweenerScoreCurrent.Kill();
  scoreBestLabel->SetText(Format(kBestText, AmountText(Me().zenModeScoreBest)));
  scoreCurrentLabel->SetText(Format(kScoreText, AmountText(Me().zenModeScoreCurrent)));
  // With a best of 0 the first placed piece would already beat it, so the banner is marked as
  // shown and stays away for this whole game.
  if (Me().zenModeScoreBest < 1) Prefs::SetInt(kHighScoreShownKey, 1);  // nothing to beat yet
  isGameOverShown = false;
  TKQGameplayUIHelper::PlayLevelIntroAnimation(Random().Pick(kOrigins));
  TrackModeStart();
}

// ---- the score ----

void TKQGameplayUIZenController::OnShapePlaced(ShapeInfo* shape) {
  // Placing pays per block: a piece of 4 blocks brings 4 times the base score, whether or not it
  // completes a line.
  UpdatePlayerScore(int(shape->ShapeBlocks.size()) *
                    SlabwiseGameEcon::Instance()->zenBaseScorePerBlock);
  ++Me().zenModePiecesPlacedCurrent;
}

void TKQGameplayUIZenController::OnBlocksCleared(const GamePlay::Lines& blocksCleared) {
  const SlabwiseGameEcon& econ = *SlabwiseGameEcon::Instance();
  const int lines = int(blocksCleared.size());
  int points = 0;
  // Each line pays for its own cells, so two lines of 9 cells bring 18 times the base score, and a
  // cell listed in both lines counts twice.
  for (const Cells& line : blocksCleared) points += int(line.size()) * econ.zenBaseScorePerBlock;
  // The bonus comes on top of the cells and needs an entry for exactly this number of lines;
  // without one, find returns the end and the cells alone count.
  const auto bonus = std::ranges::find(econ.zenLineClearScoreBonus, lines, &LineClearBonus::ln);
  if (bonus != econ.zenLineClearScoreBonus.end()) points += bonus->bn;
  if (points >= 1) UpdatePlayerScore(points);
  if (lines >= 3) ShowMultilineCelebration(lines);
}

// Lets a label count at a steady pace, so the time grows with the gain: from 100 to 137 takes 37 /
// 9.25 = 4 seconds. The old count is killed first, or two tweens would write to the same label. As
// `from` is the stored score and not the number on display, a new gain during a count makes the
// label jump to the full earlier score and go on from there.
static void CountUp(Tween& counting, Label* label, std::string_view text, int from, int to) {
  constexpr float kPointsPerSecond = 9.25f;
  counting.Kill();
  counting =
      Tween::Number(label, float(from), float(to), float(to - from) / kPointsPerSecond,
                    [=](float value) { label->SetText(Format(text, AmountText(int(value)))); })
          .SetEase(Ease::kLinear);
}

// The stored scores change at once and only the labels lag behind, so other code can read the
// right score while they count.
void TKQGameplayUIZenController::UpdatePlayerScore(int scoreToAdd) {
  const int before = Me().zenModeScoreCurrent, score = before + scoreToAdd;
  Me().zenModeScoreCurrent = score;
  Me().zenModeScoreLifetime += scoreToAdd;
  CountUp(tweenerScoreCurrent, scoreCurrentLabel, kScoreText, before, score);
  const int best = Me().zenModeScoreBest;
  // Equalling the best is not beating it: with a best of 100, a score of 100 returns here and 101
  // goes on.
  if (best >= score) return;
  Me().zenModeScoreBest = score;
  ShowHighScoreCelebration();
  CountUp(tweenerScoreBest, scoreBestLabel, kBestText, best, score);
}

// ---- banners ----

void TKQGameplayUIZenController::Slide(SceneObject* banner) {
  constexpr float kAway = 1500;
  // The two banners share this sequence, so one that still runs is completed before the next
  // starts. A full run takes 0.5 + 1 + 0.5 = 2 seconds, after which the banner is switched off.
  celebrationSeq.Complete();
  banner->SetAnchored({0, kAway});
  banner->SetActive(true);
  PlaySound("BlocksCheer");
  celebrationSeq = Sequence(this)
                       .Append(Tween::AnchoredY(banner, 0, 0.5f).SetEase(Ease::kOutBack))
                       .Wait(1)
                       .Append(Tween::AnchoredY(banner, kAway, 0.5f).SetEase(Ease::kInBack))
                       .Call([banner] { banner->SetActive(false); });
}

// OnBlocksCleared asks for praise from three lines on, so three lines get the default.
static std::string_view PraiseFor(int lines) {
  switch (lines) {
    case 4:
      return "Amazing!";
    case 5:
      return "Wow!";
    case 6:
      return "Incredible!";
    default:
      return "Good!";
  }
}

void TKQGameplayUIZenController::ShowMultilineCelebration(int lineCount) {
  multiLineCelebrationText->SetText(PraiseFor(lineCount));
  Slide(multiLineCelebrationGroup->object());
}

void TKQGameplayUIZenController::ShowHighScoreCelebration() {
  // Once the best is beaten, every further gain beats it again and comes here. The mark lets one
  // banner through per game, and as it is kept in Prefs, a resumed game does not cheer a second
  // time.
  if (Prefs::GetInt(kHighScoreShownKey) == 1) return;
  Slide(highScoreCelebrationGroup->object());
  Prefs::SetInt(kHighScoreShownKey, 1);
}

// ---- the end ----

void TKQGameplayUIZenController::OnShapesChecked(bool canFit) {
  if (!canFit) GamePlay::Instance()->GameOver(false);
}

void TKQGameplayUIZenController::OnGameOver(bool) {
  // Sets the flag and reads its old value in one step, so a repeated event does nothing until
  // OnLevelInitialized clears it.
  if (std::exchange(isGameOverShown, true)) return;
  TrackModeComplete(true);
  // Clears the mark for the next game, which may cheer again.
  Prefs::SetInt(kHighScoreShownKey, 0);
  PlaySound("BlocksLost");
  MetaGame().ShowPanelryMonolith<TKQGameOverZenScreen>();
}

void TKQGameplayUIZenController::TrackModeStart() {
  const int score = Me().zenModeScoreCurrent;
  // A score above 0 at the start means that an earlier game goes on.
  App::Tracker()->track("Zen Mode Start",
                        Json().Set("Resumed", score > 0).Set("Starting Score", score));
}

void TKQGameplayUIZenController::TrackModeComplete(bool isOutOfMoves) {
  App::Tracker()->track("Zen Mode Complete",
                        Json()
                            .Set("Score", Me().zenModeScoreCurrent)
                            .Set("# Pieces Placed", Me().zenModePiecesPlacedCurrent)
                            .Set("Out Of Moves", isOutOfMoves));
}

}  // namespace Tessarock
