/*
 * Builds the collection of experts as sections of cards and leads from a card to its profile or to
 * the store. Build fills the list through Init, then runs a start action if one was left for it,
 * such as reopening a profile. An expert ready to upgrade can have two cards, one in the extra
 * section at the start and one in its own, so closing a profile refreshes both. A store visit
 * closes this popup, and a new one is shown afterwards; what must survive travels in the callback.
 */
#include "games/trivia/experts/QZRExpertsCollectionPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/experts/QZRExpertDisplay.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "games/trivia/experts/QZRExpertsProfilePopup.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/windows/Doors.h"

#include <algorithm>

DESCRIBE(QZRExpertCategoryDisplay, Component) {
  REQUIRED(titleText, cardsParent);
}
DESCRIBE(QZRExpertsCollectionPopup, Popup) {
  REQUIRED(expertDisplayMoldkit, catDisplayMoldkit, sectionParent, infoButton, homeButton,
           coinStoreButton, gemStoreButton, infoPanel, progressText, infoCooldownText, scrollView);
  FUNCTIONS(HideInfo);
}

// ---- a section ----

void QZRExpertCategoryDisplay::Init(const SceneObject* displayMoldkit,
                                    const QZRCategoryExpertEcon& incEcon,
                                    QZRExpertsCollectionPopup* myPopup) {
  // A copy, so that sorting it leaves the order of the shared section alone.
  myEcon = incEcon;
  titleText->SetText(myEcon.GetLocalizedName());
  std::ranges::sort(myEcon.experts, {}, [](const QZRExpert* expert) {
    return std::tie(expert->rarity, expert->expertName);
  });
  for (const QZRExpert* const expert : myEcon.experts) {
    auto* const card = SceneObject::Copy(displayMoldkit, cardsParent)->Get<QZRExpertDisplay>();
    const QZRExpertProgressData* const progress = Experts().ProgressOf(*expert);
    card->object()->SetName(expert->expertName);
    card->Init(*expert, progress, false, false);
    card->Get<Button>()->SetInteractable(progress);
    // The progress is looked up at the click, not when the card is made.
    card->Get<Button>()->clicked.Set(
        myPopup, [=] { myPopup->DisplayExpert(*expert, Experts().ProgressOf(*expert), card); });
    // The key is the expert's address, so CardOf finds the economy's own object but not a copy of
    // it.
    myDisplays[expert] = card;
  }
}

// Cards are hidden rather than removed, so they can return. An expert that becomes ready after the
// section was made gets no card here until the popup is built again.
void QZRExpertCategoryDisplay::RefreshDisplay() {
  if (!myEcon.upgradeOnlyEcon) return;
  bool any = false;
  for (const auto& [expert, card] : myDisplays) {
    const bool ready = Experts().IsReadyToUpgrade(*expert);
    card->object()->SetActive(ready);
    if (ready) card->Init(*expert, Experts().ProgressOf(*expert), false, false);
    any |= ready;
  }
  object()->SetActive(any);
}

QZRExpertDisplay* QZRExpertCategoryDisplay::CardOf(const QZRExpert& expert) const {
  const auto found = myDisplays.find(&expert);
  return found == myDisplays.end() ? nullptr : found->second.get();
}

// ---- the list ----

Routine QZRExpertsCollectionPopup::Build() {
  Init();
  // Comes after Init because the action may look for a card through CardOf, which needs the
  // sections. Taking it out first keeps it from running twice.
  std::exchange(onStartAction, {})();
  for (int frame = 0; frame < 3; ++frame) co_await NextFrame();
  scrollView->SetPosition({0, 1});
}

void QZRExpertsCollectionPopup::Init() {
  HideInfo();
  // With nobody ready there is no such section, and upgradeDisplay has to be tested wherever it is
  // used. It stays out of catDisplays, so that CardOf finds the card in the expert's own section.
  if (auto ready = Experts().GetAllExpertsReadyToUpgrade(); !ready.empty())
    upgradeDisplay =
        AddSection({Localization::Localize("experts_category_upgrade_ready", "UPGRADE READY!"),
                    std::move(ready), true});
  const QZRExpertEcon& econ = Experts().getEcon();
  for (const QZRCategoryExpertEcon& section : econ.econs)
    catDisplays.emplace_back(AddSection(section));
  // Counts the progress entries without asking whether the expert is unlocked.
  progressText->SetText(Format("{0}/{1}", Experts().getProgress().size(), econ.all().size()));
  infoCooldownText->SetText(
      Format(Localization::Localize("experts_info_cooldown",
                                    "Each expert can only be asked once every {0} hours."),
             econ.getExpertCooldown()));
  coinStoreButton->clicked.Set(this, &QZRExpertsCollectionPopup::OnClickCoinBalance);
  gemStoreButton->clicked.Set(this, &QZRExpertsCollectionPopup::OnClickGemBalance);
  homeButton->clicked.Set(this, &QZRExpertsCollectionPopup::Close);
  infoButton->clicked.Set(this, [this] { infoPanel->SetActive(true); });
}

QZRExpertCategoryDisplay* QZRExpertsCollectionPopup::AddSection(const QZRCategoryExpertEcon& econ) {
  auto* const section =
      SceneObject::Copy(catDisplayMoldkit, sectionParent)->Get<QZRExpertCategoryDisplay>();
  section->object()->SetName(econ.upgradeOnlyEcon ? "UpgradeReady" : econ.Category);
  section->Init(expertDisplayMoldkit, econ, this);
  return section;
}

QZRExpertDisplay* QZRExpertsCollectionPopup::CardOf(const QZRExpert& expert) const {
  for (const QZRExpertCategoryDisplay* const section : catDisplays)
    if (QZRExpertDisplay* const card = section->CardOf(expert)) return card;
  return nullptr;
}

// ---- one of them ----

void QZRExpertsCollectionPopup::DisplayExpert(const QZRExpert& expert,
                                              const QZRExpertProgressData* data,
                                              QZRExpertDisplay* display) {
  // An expert without progress has no profile to open, and the window itself may fail to show.
  auto* const profile = data ? MetaGame().ShowPanelryFlyOut<QZRExpertsProfilePopup>() : nullptr;
  if (!profile) return;
  // Coming back from the store there is no clicked card, so the one in the expert's own section
  // stands in.
  if (!display) display = CardOf(expert);
  profile->Init(expert, *data);
  // The expert is captured by reference and must outlive the profile, as one held by the economy
  // does.
  profile->onClose = Action(this, [=, this, &expert] { UpdateExpert(expert, data, display); });
  profile->onOpenStore = Action(this, [this, &expert] { VisitStore("", &expert); });
}

void QZRExpertsCollectionPopup::UpdateExpert(const QZRExpert& exp,
                                             const QZRExpertProgressData* data,
                                             QZRExpertDisplay* display) {
  display->Init(exp, data, false, false);
  // Without the extra section the clicked card is the only one, and it is up to date already.
  if (!upgradeDisplay) return;
  upgradeDisplay->RefreshDisplay();
  // The clicked card may have been the one in the extra section, so the expert's own section is
  // brought up to date too.
  CardOf(exp)->Init(exp, data, false, false);
}

// ---- ways out ----

void QZRExpertsCollectionPopup::OnClickGemBalance() {
  VisitStore(GameStoreUI::GemsTitle(), nullptr);
}

void QZRExpertsCollectionPopup::VisitStore(const std::string& focus, const QZRExpert* from) {
  // A second press while the window is closing must not open the store again.
  if (Get<KVQWindow>()->leaving()) return;
  // The close action is moved out of this window, so that the Close below does not run it, and is
  // handed on to the popup shown after the store.
  const Visit again{.showNext = true, .back = std::exchange(Get<KVQWindow>()->Action_OnClose, {})};
  // Captures no pointer to this popup, which is closed by the time the store calls back.
  const Action comeBack = [again, from] {
    QZRExpertsCollectionPopup* const popup = again.Show<QZRExpertsCollectionPopup>();
    if (!popup || !from) return;
    // Build of the new popup runs this once its cards exist. The progress is fetched afresh, as
    // the visit may have changed it.
    popup->onStartAction = Action(popup, [popup, from] {
      popup->DisplayExpert(*from, Experts().ProgressOf(*from), nullptr);
    });
  };
  WGStoreProxy::Open(TrackerPurchasePoints::Post_Question_Store,
                     {.focus = focus, .onClose = comeBack});
  Close();
}
