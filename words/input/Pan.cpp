/*
 * Load builds a tile for each letter string, picks an order, lays out the ring and, a frame later,
 * tells the LineDrawer which slots are free. tileStrings and letterTexts share the tile index,
 * while indexes leads from slot to tile; a shuffle changes indexes alone and then flies the tiles
 * to their new places. Touches of one finger go on to the LineDrawer, which comes back with
 * questions by slot, such as which letter lies under a point. TextPreview gets its own copy of the
 * letters when the order changes.
 */
#include "words/input/Pan.h"

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Deeds.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "ui/audio/Play.h"
#include "ui/stage/StagePart.h"
#include "ui/themes/PanelryFadeCanvasGroup.h"
#include "ui/tutorials/FTUXDemoWindow.h"
#include "words/board/KestrelUtils.h"
#include "words/board/WGGameplayMessage.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/input/LetterTile.h"
#include "words/input/LineDrawer.h"
#include "words/input/TextPreview.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/Lists.h"
#include "words/levels/Vocabulary.h"
#include "words/levels/WordLevelEcon.h"
#include "words/tutorials/WGFTUXManager.h"

#include <algorithm>
#include <limits>
#include <numbers>
#include <numeric>

DESCRIBE(Pan, Component) {
  REQUIRED(centerPoint);
  FUNCTIONS(Shuffle);
}

static const StagePart panPart(kWordGames, StagePart::Wheel, 0, "words/input/Wheel");

void Pan::OnCreated() {
  OneInScene::OnCreated();
  canvasGroup = GetOrAdd<FadeGroup>();
  canvasGroup->SetTakesInput(false);
  canvasGroup->SetBlocksInput(false);
}

void Pan::OnStart() {
  if (MainController* const flow = MainController::instance())
    flow->onBeforeLevelComplete.Add(this, &Pan::OnLevelComplete);
  if (WordRegion* const board = WordRegion::instance())
    board->onWordFound.Add(this, &Pan::OnWordFound);
}

void Pan::EnablePan() {
  canvasGroup->SetTakesInput(true);
  canvasGroup->SetBlocksInput(true);
  if (auto* const fader = Get<PanelryFadeCanvasGroup>()) fader->Execute();
}

void Pan::OnLevelComplete() {
  for (LetterTile* const tile : letterTexts) Tween::Alpha(tile->letterText->object(), 0, 0.5f);
}

// ---- the level's letters ----

static std::vector<std::string> LettersOfWheel(std::string_view word) {
  // Bars part a word into tiles of one or more letters: QU|I|T gives three. Without bars there is
  // one part, which is cut into its letters, so CAT gives C, A, T.
  const std::vector<std::string> tiles = Split(Trim(word), "|", EmptyParts::Drop);
  return tiles.size() < 2 ? Letters(Join(tiles, "")) : tiles;
}

static std::vector<int> Decent(const std::vector<std::string>& tiles, std::vector<int> order) {
  return Vocabulary::Of(GameLevel::CurrentLanguage()).DecentOrder(tiles, std::move(order));
}

void Pan::Load(const std::shared_ptr<GameLevel>& level) {
  tileStrings = LettersOfWheel(level ? level->word : "");
  // The order of these calls matters: tiles are made from tileStrings, PlaceOfTile looks them up
  // in indexes, and the preview is filled from both.
  MakeTiles();
  indexes = level ? Decent(tileStrings, FirstOrder(*level)) : std::vector<int>();
  RecalculatePanPositions();
  ShowOrderInPreview();
  StartRoutine(EnableLetters());
}

void Pan::MakeTiles() {
  for (LetterTile* const tile : letterTexts) tile->object()->Destroy();
  letterTexts.clear();
  // A flag left on would make RecalculatePanPositions return before it places the new tiles.
  isShuffling = false;  // flights end with their tiles
  const SceneObject* const original = KestrelUtils::instance()->letterTile();
  const float scale = Gameplay().SetWordTileScale(numberOfLetters());
  for (const std::string& letter : tileStrings) {
    SceneObject* const made = SceneObject::Copy(original, centerPoint);
    made->SetName("Letter" + letter);
    made->SetScale(scale);
    made->SetRotation(static_cast<float>(Random().FromTo(-10, 9)));
    letterTexts.push_back(made->Get<LetterTile>());
    // Upper case is for the eye alone; tileStrings keeps the level's spelling, which
    // OrderForLongestAnswer compares with the answers.
    letterTexts.back()->SetLetter(ToUpper(letter));
  }
}

// The tutorial layout wins over the readable one, which holds up to and including
// finalForcedLetterLayoutLevel but not in a daily challenge. All else gets a shuffle seeded by the
// current level.
std::vector<int> Pan::FirstOrder(const GameLevel& level) const {
  if (WGFTUXManager::CanShow())
    return LXZDataParser::GetIndexesForTutorialLevel(MetaGame().PlayerLevel(), numberOfLetters(),
                                                     tileStrings);
  if (MetaGame().PlayerLevel() <= WordLevelEcon::Get().finalForcedLetterLayoutLevel &&
      !PlayerHooks::Get().playingDailyChallenge())
    return OrderForLongestAnswer(level);

  std::vector<int> order(tileStrings.size());
  std::iota(order.begin(), order.end(), 0);
  // A level always begins with the same order.
  StableRandom(static_cast<uint64_t>(Prefs::currentLevel())).Shuffle(order);
  return order;
}

// The first levels are easy to read: their longest answer runs with the clock, its second letter at
// the top.
std::vector<int> Pan::OrderForLongestAnswer(const GameLevel& level) const {
  const std::vector<std::string> answers = Split(level.answers, "|", EmptyParts::Drop);
  const auto longest = std::max_element(
      answers.begin(), answers.end(),
      [](const auto& a, const auto& b) { return LetterCount(a) < LetterCount(b); });
  std::vector<int> order;
  // Takes the first free tile that begins with the letter. A tile serves once, so NOON needs two N
  // tiles; a letter without a free tile, such as the U after a tile QU has served Q, adds nothing.
  const auto take = [&](const std::string& letter) {  // "" takes whatever is left
    for (int tile = 0; tile < numberOfLetters(); ++tile) {
      if (Holds(order, tile)) continue;
      if (!letter.empty() && LetterAt(tileStrings[static_cast<size_t>(tile)], 0) != letter)
        continue;
      return order.push_back(tile);
    }
  };
  if (longest != answers.end())
    for (const std::string& letter : Letters(*longest)) take(letter);
  while (order.size() < tileStrings.size()) take("");

  // Slots run against the clock, so the word is turned round: C A T S becomes S T A C, and moving
  // the last two to the front gives A C S T. Clockwise from slot 1, over slot 0 at the top, that
  // reads C, A, T, S.
  std::reverse(order.begin(), order.end());
  if (order.size() > 2) std::rotate(order.begin(), order.end() - 2, order.end());
  return order;
}

// Has to run after a change of indexes, or the pill would spell other letters than those swiped.
void Pan::ShowOrderInPreview() const {
  TextPreview* const preview = TextPreview::instance();
  if (!preview) return;
  preview->tileStrings.clear();
  for (int slot = 0; slot < numberOfLetters(); ++slot)
    preview->tileStrings.push_back(GetLetter(slot));
}

// In the first levels a tutorial leaves only the letters of one word free, until that is found.
Routine Pan::EnableLetters() {
  co_await NextFrame();
  const MainController* const flow = MainController::instance();
  const bool foundNone = flow && flow->WordsCompleted() == "|";
  // The largest int is meant to lie past the tutorial levels, so from the first found word on, or
  // without a flow, the player's level no longer counts.
  const int level = foundNone ? MetaGame().PlayerLevel() : std::numeric_limits<int>::max();
  if (LineDrawer* const line = LineDrawer::instance())
    line->allowedPositions =
        LXZDataParser::GetAllowedLetters(level, numberOfLetters(), tileStrings, indexes);
}

void Pan::OnWordFound() {
  StartRoutine(EnableLetters());
}

// ---- places ----

void Pan::CalculatePostions() {
  // The factor widens the ring and flattens it alike: 1.25 makes it reach 1.25 radii to each side
  // and 0.8 up and down.
  const float ellipse = Gameplay().GetPanElipseAdjustment();
  const auto radius = static_cast<float>(Gameplay().GetWordPanRadius(0));
  const float step = 360.f / static_cast<float>(tileStrings.size());
  letterLocalPositions.clear();
  for (size_t slot = 0; slot < tileStrings.size(); ++slot) {
    // Slot 0 sits at 90 degrees, the top; with 4 letters the step is 90, so slot 1 is at 180, on
    // the left. Without letters the loop does not run and step goes unused.
    const float angle = (90 + step * static_cast<float>(slot)) * std::numbers::pi_v<float> / 180;
    letterLocalPositions.push_back(Vec2{ellipse * std::cos(angle), std::sin(angle) / ellipse} *
                                   radius);
  }
}

// Everything in the wheel keeps its proportions to the wheel's height.
void Pan::RecalculatePanPositions() {
  CalculatePostions();
  centerPoint->SetScale(object()->height() / Gameplay().GetLetterTileContainerScale());
  // Ring and scale are renewed even in a shuffle, but the tiles belong to their flights until it
  // ends.
  if (isShuffling) return;
  for (size_t tile = 0; tile < letterTexts.size(); ++tile)
    letterTexts[tile]->object()->SetPosition(PlaceOfTile(tile));
}

Vec2 Pan::PlaceOfTile(size_t tile) const {
  // Reads indexes backwards: with 2, 0, 1 tile 0 stands in slot 1. A tile missing there gives a
  // slot past the ring, where at() throws.
  const auto slot = std::find(indexes.begin(), indexes.end(), static_cast<int>(tile));
  return letterLocalPositions.at(static_cast<size_t>(slot - indexes.begin()));
}

Vec2 Pan::LetterPosition(int slot) const {
  return centerPoint->ToWorld(letterLocalPositions.at(static_cast<size_t>(slot)));
}

// ---- letters by slot ----

LetterTile* Pan::TileAt(int slot) const {
  // Slots out of range, -1 among them, count as no tile here, while GetLetter and LetterPosition
  // throw on them.
  if (slot < 0 || slot >= static_cast<int>(indexes.size())) return nullptr;
  return letterTexts.at(static_cast<size_t>(indexes[static_cast<size_t>(slot)])).get();
}

std::string Pan::GetLetter(int slot) const {
  return tileStrings.at(static_cast<size_t>(indexes.at(static_cast<size_t>(slot))));
}

bool Pan::IsInRectofTile(int slot, Vec2 mousePos, float part) const {
  const LetterTile* const tile = TileAt(slot);
  return tile && tile->Contains(mousePos, part);
}

int Pan::IsInRectofAnyTile(Vec2 mousePos, float part) const {
  for (int slot = 0; slot < numberOfLetters(); ++slot)
    if (IsInRectofTile(slot, mousePos, part)) return slot;
  return -1;
}

void Pan::HighlightLetter(int slot, bool on) {
  if (LetterTile* const tile = TileAt(slot)) tile->SetHighlight(on);
}

void Pan::UnhighlightAllLetters() {
  for (LetterTile* const tile : letterTexts) tile->SetHighlight(false);
}

// ---- shuffling ----

void Pan::Shuffle() {
  // Not under a finger that is about to read the letters.
  if (FTUXDemoWindow::Shown() || isShuffling || finger_ || indexes.size() < 2) return;
  isShuffling = true;
  // Draws again until the order differs. It is compared by tile, so two equal letters that change
  // places count as new. Fewer than two tiles have a single order and would never get out, hence
  // the check above.
  for (const std::vector<int> before = indexes; indexes == before;) {
    Random().Shuffle(indexes);
    indexes = Decent(tileStrings, indexes);
  }
  ShowOrderInPreview();
  MoveLettersToCenter();

  PlaySound(ButtonClip::Default);
  PlaySound(GeneralClip::ShuffleWords);
  // Lives to the end of the method, so it covers SetShufflesUsed.
  const Deeds::TimePasses noDeed;  // it is counted for tracking only
  MainController* const flow = MainController::instance();
  if (flow && !PlayerHooks::Get().playingDailyChallenge())
    flow->SetShufflesUsed(flow->ShufflesUsed() + 1);
}

static float FlightTime() {
  return Random().FloatFromTo(0.12f, 0.2f);
}

void Pan::MoveLettersToCenter() {
  for (LetterTile* const tile : letterTexts) {
    const Vec2 to{Random().FloatFromTo(-15, 15), Random().FloatFromTo(-15, 15)};
    const float seconds = FlightTime();
    Tween move = Tween::Move(tile->object(), to, seconds).SetEase(Ease::kInQuad);
    // One tile alone carries the way back, or MoveLettersToPositions would start once for each
    // tile.
    if (tile == letterTexts.back()) move.OnComplete(this, &Pan::MoveLettersToPositions);
    Tween::Rotate(tile->object(), static_cast<float>(Random().FromTo(-720, 719)), seconds)
        .SetEase(Ease::kInQuad);
  }
}

void Pan::MoveLettersToPositions() {
  for (size_t i = 0; i < letterTexts.size(); ++i) {
    SceneObject* const tile = letterTexts[i]->object();
    Tween::KillAll(tile);  // some are still on their way to the centre
    const float seconds = FlightTime() + Random().FloatFromTo(0, 0.2f);
    Tween move = Tween::Move(tile, PlaceOfTile(i), seconds);
    if (i + 1 == letterTexts.size()) move.OnComplete(this, [this] { isShuffling = false; });
    Tween::Rotate(tile, Random().FloatFromTo(-10, 10), seconds);
  }
}

// ---- fingers ----

void Pan::OnPointerDown(const Pointer& pointer) {
  if (finger_) return;
  finger_ = pointer.finger;
  didDrag = false;
  if (LineDrawer* const line = LineDrawer::instance()) line->DoPointerDown(pointer.position);
}

void Pan::OnDragBegin(const Pointer& pointer) {
  // An empty finger_ equals no number, so moves that come in after OnDisabled are dropped too.
  if (finger_ != pointer.finger) return;
  didDrag = true;
  if (LineDrawer* const line = LineDrawer::instance()) line->BeginDrag();
}

void Pan::OnDrag(const Pointer& pointer) {
  if (finger_ != pointer.finger) return;
  if (LineDrawer* const line = LineDrawer::instance()) line->DoDrag(pointer.position);
}

void Pan::OnPointerUp(const Pointer& pointer) {
  if (finger_ != pointer.finger) return;
  finger_.reset();
  if (didDrag) {
    wrongClickCount = 0;
  } else {
    CountTap();
  }
  // A tap comes here as well, so a single letter is submitted like a swiped word.
  if (LineDrawer* const line = LineDrawer::instance()) line->EndDrag(true);
}

// Who only taps does not know yet how words are made.
void Pan::CountTap() {
  if (++wrongClickCount < 3) return;
  wrongClickCount = 0;
  if (auto* const message = Scenes::FindFirst<WGGameplayMessage>())
    message->ShowMessage(
        Localization::Localize("gameplay_message_swipe_letters", "Swipe the Letters"));
}

void Pan::OnDisabled() {
  if (!finger_) return;
  // If finger_ stayed set, OnPointerDown would turn away new presses. The half-made word is
  // dropped unchecked.
  finger_.reset();
  if (LineDrawer* const line = LineDrawer::instance()) line->EndDrag(false);
}
