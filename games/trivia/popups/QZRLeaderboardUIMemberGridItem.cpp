/*
 * Gives the trivia leaderboard its own row, in which the amount is written with thousands
 * separators, as 12,345.
 */
#include "games/trivia/popups/QZRLeaderboardUIMemberGridItem.h"

#include "app/InPlaceOf.h"
#include "common/AmountText.h"
#include "engine/ui/graphics/Label.h"
#include "events/leaderboard/LeaderboardPlayerInfo.h"
#include "games/trivia/Quizline.h"

DESCRIBE(QZRLeaderboardUIMemberGridItem, LeaderboardUIMemberGridItem) {}
static const InPlaceOf<LeaderboardUIMemberGridItem, QZRLeaderboardUIMemberGridItem> row(kTrivia);

void QZRLeaderboardUIMemberGridItem::UpdateUIFromMember(const LeaderboardPlayerInfo& info) {
  LeaderboardUIMemberGridItem::UpdateUIFromMember(info);
  // Has to follow the base call, so that this text is the one that stays.
  apples->SetText(AmountText(info.apples(), "#,##0"));
}
