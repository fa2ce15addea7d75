// For the driver: steers through the gaps up to the next odd word.

#include "engine/play/Driver.h"
#include "engine/ui/Screen.h"
#include "minigames/blocksnake/BlockSnakeController.h"
#include "minigames/blocksnake/BlockSnakeLevelStreamer.h"
#include "minigames/blocksnake/BlockSnakeManager.h"
#include "minigames/blocksnake/BlockSnakeUIController.h"
#include "minigames/frame/Hands.h"

namespace KVQ::Minigames::SnackBlock {

// The nearest lane that is open in the next row that the head has not left behind.
static float OpenLane(const BlockSnakeManager& game) {
  // Lengths here are in rows, so block positions are divided by kUnit before they are compared
  // with the head.
  const Vec2 head = game.mySnake->place();
  std::vector<Vec2> walls;
  for (const auto* const block : game.streamer->object()->GetAllBelow<BlockSnakeBlock>()) {
    const Vec2 place = block->object()->position() / kUnit;
    // The first harmful block not yet left behind sets the row, and later ones join it at exactly
    // the same height. This relies on the blocks coming from the bottom up. A block up to 0.8
    // below the head still counts.
    const bool next = walls.empty() ? place.y > head.y - 0.8f : place.y == walls[0].y;
    if (block->Hurts() && next) walls.push_back(place);
  }
  // Farther off than any lane, so the first open one replaces it.
  float best = 100;
  for (int column = 0; column < kColumns; ++column) {
    const float x = game.streamer->ColumnX(column);
    const auto closes = [x](Vec2 wall) { return std::abs(wall.x - x) < 0.1f; };
    if (std::ranges::none_of(walls, closes) && std::abs(x - head.x) < std::abs(best - head.x))
      best = x;
  }
  return best;
}

DriverAnswer BlockSnakeManager::Solve(Hands& hands, int) {
  const int level = PlayerLevel();
  const Vec2 middle = Screen::visible().centre();
  const auto under = [&middle](float x) { return middle + Vec2{x * kUnit, 0}; };
  if (uiCont->showingFtux) hands.Touch({middle, under(0.75f)});
  // At 0.02 seconds a step the waits add up to 40 seconds at most.
  for (int step = 0; step < 2000 && TakesMoves(); ++step) {
    const float x = mySnake->place().x, lane = OpenLane(*this);
    // The drag is as long as the way to go: from 0.2 to 0.8 it covers 0.6 rows. Offsets up to 0.35
    // are left alone.
    if (std::abs(lane - x) > 0.35f) hands.Touch({under(x), under(lane)});
    hands.Wait(0.02);
    if (PlayerLevel() > level) return DriverAnswer::Ok();
  }
  return DriverAnswer::Error("the snake does not get through");
}

}  // namespace KVQ::Minigames::SnackBlock
