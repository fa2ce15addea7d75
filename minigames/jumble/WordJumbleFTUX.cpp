/*
 * Leads the player through the first word by unlocking one tile at a time, in the order of the
 * answer, while a flashing hand follows the tile to tap. Init locks the tiles and hooks into the
 * word area, whose letter callback moves on to the next tile and whose completion callback hides
 * the hand and the caption.
 */
#include "minigames/jumble/WordJumbleFTUX.h"

#include "engine/data/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "minigames/jumble/WordJumbleGameplayController.h"

#include <algorithm>

namespace KVQ::Minigames::WordJumble {

DESCRIBE(WordJumbleFTUX, Component) {
  REQUIRED(handImage, caption);
}

static constexpr Vec2 kHandOffset{30, -30};

void WordJumbleFTUX::Init(const WordJumbleGameplayController& controller) {
  WordJumbleWordArea& area = *controller.getWordAreas().front();
  answer = area.correctAnswer;
  Log::Info("cur answer ", answer);
  tiles.clear();
  for (const char character : answer) {
    // FreeTile passes over locked tiles, so locking each one at once gives a repeated letter its
    // own tile: the second O of BOOK gets the other O. This needs a fresh area with no tile used.
    WordJumbleLetterTile* const tile = area.FreeTile(character);
    Log::Info("checking selected tiles and it's null? ", tile == nullptr);
    tile->button->SetInteractable(false);
    tiles.emplace_back(tile);
  }
  Log::Info("Tiles ", tiles.size());
  // While this is set, the area neither takes letters back nor gives hints, either of which would
  // upset the fixed order.
  area.guided = true;
  area.onLetterSubmitted = Action(this, &WordJumbleFTUX::OnTileClicked);
  area.onWordComplete = Action(this, &WordJumbleFTUX::OnWordComplete);
  progress_ = 0;
  step_ = 0.02f;
  handImage->SetColor({1, 1, 1, 0});
  handImage->object()->SetActive(true);
  caption->SetActive(true);
  SetEnabled(true);
  PointAtNextTile();
}

void WordJumbleFTUX::PointAtNextTile() {
  // Worked out before the tile is removed: with 3 of 4 tiles left, the letter asked for has index
  // 1.
  curIndex = int(answer.size() - tiles.size());
  curTile = tiles.front();
  tiles.erase(tiles.begin());
  curTile->button->SetInteractable(true);
}

void WordJumbleFTUX::OnTileClicked() {
  if (tiles.empty())
    Log::Info("FTuX COMPLETE");
  else
    PointAtNextTile();
}

void WordJumbleFTUX::OnWordComplete() {
  handImage->object()->SetActive(false);
  caption->SetActive(false);
  SetEnabled(false);
}

void WordJumbleFTUX::OnFixedStep() {
  if (!curTile) return;
  progress_ += step_;
  // The value may pass an end by a step before it turns, hence the clamp below. One fade takes
  // about 50 fixed steps.
  if (progress_ > 1 || progress_ < 0) step_ = -step_;
  handImage->SetColor({1, 1, 1, std::clamp(progress_, 0.f, 1.f)});
  // Placed anew at each step, since the tile still moves while its tray grows into place.
  handImage->object()->SetWorldPosition(curTile->object()->worldPosition() + kHandOffset);
}

}  // namespace KVQ::Minigames::WordJumble
