#pragma once
// Reads the ladders of the events of points from tables that come with the game: lines of cells
// between tabs, in which every block has fixed line numbers. A reward's amount is a number, or the
// id of a column ("C3" for coins, "A3" for golden currency) of amounts by level.

#include "events/frame/kit/EventReward.h"

#include <optional>
#include <span>
#include <vector>

struct LDQEventCoinValue {
  int levelGrpMin = 0;
  int levelGrpMax = 0;  // 0: no end
  Decimal coinValue;
};

using RewardList = std::vector<LDQEventRewardData>;
using CoinLists = std::vector<std::vector<LDQEventCoinValue>>;  // by column

// Both by player tier, the first at 0. Empty when the game has no such table.
struct TieredRewardData {
  std::vector<RewardList> rewardListTier;
  std::vector<CoinLists> coinValuesTiers;
};

class CommonEventEconDataHelper {
 public:
  // Where one tier stands in its table. Lines count from 0, empty ones too.
  struct TierLayout {
    int firstReward, lastReward, pointsCell;
    int firstGroup, lastGroup, coinLists;
  };

  // With the amounts for the player's level of now. Rows that could never be earned or paid are
  // left out.
  static TieredRewardData ReadTable(std::string_view path, std::span<const TierLayout> tiers);
  static std::vector<std::string> ReadLines(std::string_view path);  // none when it is missing

  static void ParseRewardTierList(std::string_view line, int pointsReqColIndex, int rewQtyColIndex,
                                  int rewTypeColIndex, int currRowIndex, RewardList& tierList);
  static void ParseCoinValueTierList(std::string_view line, int tierStartColumn, int tierLastColumn,
                                     int currRowIndex, CoinLists& tierList);
  static std::optional<Decimal> ParseNumber(std::string_view cell);  // also " 1,500 "

  // A level outside all groups takes the nearest. The amount stays -1 when there is no such column.
  static std::optional<LDQEventRewardData> GetDynamicEventReward(const RewardList& tierList,
                                                                 const CoinLists& coinList,
                                                                 int rewardProgressLevel);
  static RewardList GetDynamicEventRewardList(const RewardList& tierList,
                                              const CoinLists& coinList);

  static bool OfForest();      // in the forest game the same tables hold other columns
  static int GetPlayerTier();  // 1 to 3, by the spins that the player holds

  // Tables and economies are read again and again; each fault of theirs is told once a run.
  static void WarnOnce(const std::string& fault);
};
