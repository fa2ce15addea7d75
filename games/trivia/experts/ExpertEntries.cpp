#include "games/trivia/experts/ExpertEntries.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/experts/QZRExpertsCollectionPopup.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/WGFlyoutManager.h"

using Entry = QZRExpertEntryButton;
using Ready = QZRExpertReadyPopup;
using Collection = QZRExpertsCollectionPopup;

static const auto describedEntry = Describe<Entry, EntrySource>("QZRExpertEntryButton")
                                       .Required("entryButton", &Entry::entryButton)
                                       .Required("upgradeArrow", &Entry::upgradeArrow);
static const auto describedReady = Describe<Ready, Component>("QZRExpertReadyPopup")
                                       .Required("continueButton", &Ready::continueButton)
                                       .Required("closeButton", &Ready::closeButton)
                                       .Required("portrait", &Ready::portrait);
static const StagePart dock(kTrivia, StagePart::Dock, 30, "games/trivia/experts/Entry");

// ---- in the lobby ----

void Entry::OnCreated() {
  entryButton->clicked.Add(this, &Entry::OnClick);
  CheckUpgradeArrow();
}

EntryState Entry::State() const {
  return {.unlockLevel = QZREcon::Get().expertsUnlockLevel};
}

void Entry::CheckUpgradeArrow() {
  upgradeArrow->SetActive(QZRExpertsController::UpgradeWaits());
}

void Entry::OnClick() {
  Visit{.back = {this, &Entry::CheckUpgradeArrow}}.Show<Collection>();
}

// ---- after a gift ----

void Ready::Show(Action then) {
  Visit{.showNext = true, .back = std::move(then)}.Show<Ready>();
}

void Ready::OnEnabled() {
  continueButton->clicked.Set(this, &Ready::Continue);
  closeButton->clicked.Set(this, &Ready::Close);
  if (const auto ready = QZRExpertsController::Instance()->GetAllExpertsReadyToUpgrade();
      !ready.empty())
    portrait->SetSprite(ready.front()->mySprite());
}

void Ready::Continue() {
  if (Get<KVQWindow>()->leaving()) return;
  if (Get<WGFlyoutWindow>())
    MetaGame().ShowPanelryFlyOut<Collection>();
  else
    Visit{.showNext = true, .back = std::exchange(Get<KVQWindow>()->Action_OnClose, {})}
        .Show<Collection>();
  Close();
}

void Ready::Close() {
  KVQWindow::CloseWindow(object());
}
