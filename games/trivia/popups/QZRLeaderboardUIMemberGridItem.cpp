#include "games/trivia/popups/QZRLeaderboardUIMemberGridItem.h"

#include "app/InPlaceOf.h"
#include "common/AmountText.h"
#include "engine/ui/graphics/Label.h"
#include "events/leaderboard/LeaderboardPlayerInfo.h"
#include "games/trivia/Quizline.h"

using This = QZRLeaderboardUIMemberGridItem;
static const auto described =
    Describe<This, LeaderboardUIMemberGridItem>("QZRLeaderboardUIMemberGridItem");
static const InPlaceOf<LeaderboardUIMemberGridItem, This> row(kTrivia);

void This::UpdateUIFromMember(const LeaderboardPlayerInfo& info) {
  LeaderboardUIMemberGridItem::UpdateUIFromMember(info);
  apples->SetText(AmountText(info.apples(), "#,##0"));
}
