/*
 * Turns a level into JSON text and back. The two halves use the same keys, so a key added to one
 * has to be added to the other. Level::Parse() reads the board first and gives up when it is
 * unusable; after that nothing else makes it fail. Level::ToString() writes what play changes,
 * such as goal progress, blocks and the tray, beside the fixed parts, with enumerations as
 * numbers.
 */
#include "games/blocks/levelfile/Level.h"

#include "engine/data/Log.h"
#include "games/blocks/board/GridLayoutDefinitions.h"
#include "games/blocks/levelfile/LevelJson.h"

namespace Tessarock {

using namespace LevelJson;

// ---- reading ----

static Goal ReadGoal(const Json& json) {
  Goal goal(Enum<Goal::GoalType>(json["goalType"]), json["targetValue"].Int(),
            Enum<BlockColorType>(json["goalColorValue"]));
  // Progress is not among the constructor's arguments here, so it is put back afterwards; without
  // this a resumed goal would lose it.
  goal.currentValue = json["currentValue"].Int();
  return goal;
}

static PlayerGridLayout ReadLayout(const Json& json) {
  PlayerGridLayout layout(json["columnCount"].Int(),
                          List(json["gridData"], [](const Json& word) { return word.Int(); }));
  layout.extraGridData = List(json["extraGridData"], [](const Json& cell) {
    return GridCellData{cell["cellId"].Int(), cell["loopNextCell"].Int(-1)};
  });
  // The constructor has already sized gridBlockData, and the loop follows that size, so further
  // entries in the text are ignored.
  for (size_t node = 0; node < layout.gridBlockData.size(); ++node) {
    const Json& block = json["gridBlockData"][node];
    layout.gridBlockData[node] = {Enum<BlockColorType>(block["fillColorType"]),
                                  block["breaksRequired"].Int()};
  }
  return layout;
}

static bool IsABoard(const GridLayout& layout) {
  // The column count is tested first, so rowCount() is never asked of a layout without columns.
  return layout.columnCount > 0 &&
         layout.columnCount <= GridLayoutDefinitions::MAX_GRID_COLUMN_COUNT_ZEN &&
         layout.rowCount() <= GridLayoutDefinitions::MAX_GRID_ROW_COUNT_ZEN &&
         layout.GridContainsNodeType(GridLayout::NodeType::BlankSpace);
}

std::shared_ptr<Level> Level::Parse(std::string_view text) {
  std::string syntaxError;
  // Text that is no JSON becomes an empty value, which then fails the board test. Both failures
  // leave by the same exit, and syntaxError tells them apart in the log.
  const Json json = Json::Parse(text, &syntaxError).value_or(Json());
  auto level = std::make_shared<Level>();
  level->gridLayout = ReadLayout(json["gridLayout"]);
  if (!IsABoard(level->gridLayout)) {
    Log::Error("Error parsing level: ", syntaxError.empty() ? "it has no board" : syntaxError);
    return nullptr;
  }
  level->gameMode = Enum(json["gameMode"], GameMode::Challenge);
  level->levelId = json["levelId"].Int();
  level->goals = List(json["goals"], ReadGoal);
  level->colorsRemoved =
      List(json["colorsRemoved"], [](const Json& color) { return Enum<BlockColorType>(color); });
  level->usableShapeIds = List(json["usableShapeIds"], [](const Json& slot) {
    return ShapeInfoData{slot["shapeId"].Int(), Enum<BlockColorType>(slot["shapeColor"])};
  });
  level->additionalMechanics = List(json["additionalMechanics"], ReadMechanic);
  return level;
}

// ---- writing ----

static Json WriteGoal(const Goal& goal) {
  return Json()
      .Set("goalType", int(goal.goalType))
      .Set("targetValue", goal.targetValue)
      .Set("currentValue", goal.currentValue)
      .Set("goalColorValue", int(goal.goalColorValue));
}

static Json WriteCell(const GridCellData& cell) {
  return Json().Set("cellId", cell.cellId).Set("loopNextCell", cell.loopNextCell);
}

static Json WriteBlock(const BlockData& block) {
  return Json()
      .Set("fillColorType", int(block.fillColorType))
      .Set("breaksRequired", block.breaksRequired);
}

static Json WriteSlot(const ShapeInfoData& slot) {
  return Json().Set("shapeId", slot.shapeId).Set("shapeColor", int(slot.shapeColor));
}

std::string Level::ToString() const {
  const auto number = [](auto value) { return Json(int(value)); };
  return Json()
      .Set("gameMode", int(gameMode))
      .Set("levelId", levelId)
      .Set("goals", ArrayOrNull(goals, WriteGoal))
      .Set("gridLayout", Json()
                             .Set("columnCount", gridLayout.columnCount)
                             .Set("gridData", Array(gridLayout.gridData, number))
                             .Set("extraGridData", ArrayOrNull(gridLayout.extraGridData, WriteCell))
                             .Set("gridBlockData", Array(gridLayout.gridBlockData, WriteBlock)))
      .Set("colorsRemoved", Array(colorsRemoved, number))
      .Set("usableShapeIds", ArrayOrNull(usableShapeIds, WriteSlot))
      .Set("additionalMechanics", ArrayOrNull(additionalMechanics, WriteMechanic))
      .Write();
}

void Level::SetUsableShapeData(int slot, int shapeId, BlockColorType shapeColor) {
  // The tray gets its three slots with the first piece that is set.
  if (usableShapeIds.empty()) usableShapeIds.resize(3);
  // A negative slot turns into a huge size_t, so one comparison rejects it too: with three slots,
  // -1 and 3 both change nothing.
  if (size_t(slot) < usableShapeIds.size()) usableShapeIds[size_t(slot)] = {shapeId, shapeColor};
}

}  // namespace Tessarock
