/*
 * Opens from a button in the lobby dock and lists the categories the player has met, with crowns,
 * rank and progress, below the totals. One row is copied for each such category, and the card is
 * then shrunk to fit the rows. With no rows a notice is shown and the card keeps its size.
 */
#include "games/trivia/lobby/QZRPlayerProgressWindow.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Layout.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/categories/QZRCategoryRankController.h"
#include "ui/stage/StagePart.h"

#include <algorithm>

DESCRIBE(QZRPlayerProgressButton, Component) {}
DESCRIBE(QZRPlayerProgressRow, QZRCategoryDisplay) {
  REQUIRED(rankBar, rank);
}
DESCRIBE(QZRPlayerProgressWindow, Popup) {
  REQUIRED(numCrownsText, totalCorrect, catDisplayMoldkit, categoryParent, nothingYet, card);
}
static const StagePart inDock(kTrivia, StagePart::Dock, 40, "games/trivia/lobby/ProgressEntry");

void QZRPlayerProgressButton::OnEnabled() {
  // Armed for one click each time the button is enabled, so a quick double tap opens one window.
  Get<Button>()->clicked.AddOnce(this, &QZRPlayerProgressButton::OnClick);
}

void QZRPlayerProgressButton::OnClick() {
  MetaGame().ShowPanelryMonolith<QZRPlayerProgressWindow>();
}

static void Fill(QZRPlayerProgressRow& row, const std::string& name,
                 const QZRSubCategoryProgress& progress) {
  // A fraction, used as it is for the bar and cut down to whole percent for the text: 0.357 reads
  // 35, and 0.999 still reads 99.
  const float share = QZRCategoryRankController::GetCategoryProcess(progress);
  row.DisplayCategory(name, QZRUtils::Instance()->GetCategoryIcon(name), false);
  row.DisplayCategoryDetails(progress.crownsCollected, static_cast<int>(share * 100));
  row.rank->SetText(Format(Localization::Localize("qzr_progress_rank", "Rank {0}"), progress.rank));
  row.rankBar->SetFill(share);
}

void QZRPlayerProgressWindow::DisplayCategoryData() {
  QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
  numCrownsText->SetText(AmountText(progress.GetCrownsCollected()));
  totalCorrect->SetText(AmountText(progress.totalCorrectQuestions));
  for (const auto& [name, level] : QZRDataParser::Instance()->CategoryUnlockLevels())
    if (const QZRSubCategoryProgress& played = progress.GetSubCatProgress(name);
        played.totalQuestionsSeen() > 0)
      Fill(*SceneObject::Copy(catDisplayMoldkit, categoryParent)->Get<QZRPlayerProgressRow>(), name,
           played);
  // Judged by the children of the parent, so that object must hold nothing but the copied rows.
  nothingYet->SetActive(categoryParent->children().empty());
  if (!nothingYet->active()) FitCard();
}

// No higher than its rows, with room for two at least.
void QZRPlayerProgressWindow::FitCard() {
  const float list = categoryParent->parent()->height(), rows = Layout::Wanted(categoryParent)->y;
  // Taking off the old list height leaves the frame, and the new height is added to it. A card of
  // 900 with a list of 700 and rows of 400 becomes 600; rows of 100 count as 332 and give 532;
  // rows of 1000 are held to 700 and the card stays at 900. The list must be at least 332 high, as
  // clamp needs its bounds in order.
  card->SetSize({card->width(), card->height() - list + std::clamp(rows, 332.f, list)});
}
