/*
 * Opens the collection of experts from a lobby button and from a window that announces upgrades.
 * The button's arrow is brought up to date on creation, on each Check and on the way back from the
 * collection. The window appears only for upgrades it has not told of yet, and it notes them once
 * it has been closed.
 */
#include "games/trivia/experts/ExpertEntries.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SettledIds.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/experts/QZRExpertsCollectionPopup.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/Doors.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGFlyoutManager.h"

DESCRIBE(QZRExpertEntryButton, EntrySource) {
  REQUIRED(entryButton, upgradeArrow);
}
DESCRIBE(QZRExpertReadyPopup, Popup) {
  REQUIRED(continueButton, closeButton, portrait);
}
static const StagePart dock(kTrivia, StagePart::Dock, 30, "games/trivia/experts/Entry");

// ---- in the lobby ----

void QZRExpertEntryButton::OnCreated() {
  entryButton->clicked.Add(this, &QZRExpertEntryButton::OnClick);
  CheckUpgradeArrow();
}

EntryState QZRExpertEntryButton::State() const {
  return {.unlockLevel = QZREcon::Get().expertsUnlockLevel};
}

void QZRExpertEntryButton::CheckUpgradeArrow() {
  upgradeArrow->SetActive(QZRExpertsController::UpgradeWaits());
}

void QZRExpertEntryButton::OnClick() {
  Visit{.back = {this, &QZRExpertEntryButton::CheckUpgradeArrow}}.Show<QZRExpertsCollectionPopup>();
}

// ---- after a gift ----

static constexpr std::string_view kExpertReady = "experts";
static const SettledIds told("experts_told_ready");

// The level is part of the id, as in "Ada 3", so an expert becomes news again after each upgrade.
static std::string NextStarOf(const QZRExpert& expert) {
  return Concat(expert.expertName, " ", Experts().ProgressOf(expert)->level());
}

void QZRExpertReadyPopup::ShowNews(bool inTurn, Action then) {
  QZRExpertsController::Experts news = Experts().GetAllExpertsReadyToUpgrade();
  std::erase_if(news, [](const QZRExpert* expert) { return told.Has(NextStarOf(*expert)); });
  // With nothing to show, `then` runs at once, or whatever waits for this window would never go
  // on.
  if (news.empty() || (inTurn && !StartPopups::MayAsk(kExpertReady))) return then();
  StartPopups::NoteAsked(kExpertReady);
  auto* const popup = Visit{.showNext = true, .back = std::move(then)}.Show<QZRExpertReadyPopup>();
  if (!popup) return;
  popup->portrait->SetSprite(news.front()->mySprite());
  for (const QZRExpert* const expert : news) popup->stars_.push_back(NextStarOf(*expert));
}

void QZRExpertReadyPopup::OnEnabled() {
  continueButton->clicked.Set(this, &QZRExpertReadyPopup::Continue);
  closeButton->clicked.Set(this, &QZRExpertReadyPopup::Close);
}

void QZRExpertReadyPopup::OnDisabled() {
  // A window that is disabled without being closed has not done its telling, so its news is kept
  // for another time.
  if (!KVQWindow::WasClosed(this)) return;
  for (const std::string& star : stars_) told.Add(star);
}

void QZRExpertReadyPopup::Continue() {
  if (Get<KVQWindow>()->leaving()) return;
  // Without the flyout window, the close action moves on to the collection, so that it runs after
  // that and not at the Close below; the exchange leaves this window with an empty one.
  if (Get<WGFlyoutWindow>())
    MetaGame().ShowPanelryFlyOut<QZRExpertsCollectionPopup>();
  else
    Visit{.showNext = true, .back = std::exchange(Get<KVQWindow>()->Action_OnClose, {})}
        .Show<QZRExpertsCollectionPopup>();
  Close();
}
