/*
 * Counts right answers towards the next rank, pays when the goal is met and saves the result. It
 * holds no state: the caller's progress is changed in place, and the goals and rewards come from
 * QZREcon.
 */
#include "games/trivia/categories/QZRCategoryRankController.h"

#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Ledger.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/categories/QZRCategoryRankPopup.h"

// None at the highest.
static const QZRCategoryRankInfo* RankAfter(int rank) {
  const auto& ranks = QZREcon::Get().QZRCategoryRankEcon;
  // A row is stored under the rank it leads to, so rank 2 looks up row 3.
  const auto next = ranks.find(rank + 1);
  return next == ranks.end() ? nullptr : &next->second;
}

void QZRCategoryRankController::ProcessCategoryRank(const std::string& categoryName,
                                                    QZRSubCategoryProgress& subcategoryProgress) {
  const QZRCategoryRankInfo* const next = RankAfter(subcategoryProgress.rank);
  // At the highest rank nothing is counted or saved any more.
  if (!next) return;
  // With a goal of 5, the answer that lifts progress from 4 to 5 raises the rank, and counting
  // restarts at 0.
  if (++subcategoryProgress.rankProgress >= next->goal) {
    const int oldRank = subcategoryProgress.rank++;
    subcategoryProgress.rankProgress = 0;
    // Built after the rank has gone up, so that its key names the new rank, and before the reward,
    // so that it is in scope while that is given.
    const Ledger::Once once(Concat("rank of ", categoryName, " ", subcategoryProgress.rank));
    CollectReward(next->reward);
    const QZRCategoryRankInfo* const further = RankAfter(subcategoryProgress.rank);
    if (auto* const popup = MetaGame().ShowNext<QZRCategoryRankPopup>())
      popup->Init(QZRUtils::Instance()->GetCategoryIcon(categoryName), oldRank,
                  further ? further->goal : 0, next->reward);
  }
  QZRDataParser::Progress().SaveProgress();
}

float QZRCategoryRankController::GetCategoryProcess(
    const QZRSubCategoryProgress& subcategoryProgress) {
  const QZRCategoryRankInfo* const next = RankAfter(subcategoryProgress.rank);
  // 2 of 5 gives 0.4, and the highest rank a full bar.
  return next ? float(subcategoryProgress.rankProgress) / float(next->goal) : 1;
}

void QZRCategoryRankController::CollectReward(int reward) {
  Rewards::Give("credits", reward, {"Category Rank Complete"}, Rewards::kFlies);
}
