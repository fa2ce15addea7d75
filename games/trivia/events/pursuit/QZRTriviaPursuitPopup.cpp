/*
 * Fills the Trivia Pursuit window and runs its spins. Both ways of opening it go through Show,
 * which sets the shared texts and tiles and switches between the regular buttons and the collect
 * button; the caller then hooks up its own buttons. The buttons call back into the event handler,
 * which shows this window again with new data. Work that needs a running component is kept until
 * OnEnabled if the window or a tile isn't running yet.
 */
#include "games/trivia/events/pursuit/QZRTriviaPursuitPopup.h"

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/events/pursuit/QZRTriviaPursuitEventHandler.h"
#include "ui/audio/Play.h"

#include <algorithm>

DESCRIBE(QZRTriviaPursuitCategoryDisplay, Component) {
  REQUIRED(category, progress, categoryIcon, progressBar, done);
}
DESCRIBE(QZRTriviaPursuitPopup, PrizePopup) {
  REQUIRED(categories, description, reward, rerollCost, regularButtonsBottom, rerollButton,
           continueButton, collectButton, gemAnim);
}

// ---- a tile ----

void QZRTriviaPursuitCategoryDisplay::Setup(const Info& info) {
  category->SetText(info.categoryName);
  categoryIcon->SetSprite(info.categoryIcon);
  progress->SetText(info.progressText);
  // Progress is won quizzes over the requirement and may pass 1: 4 wins of 3 give 1.33, which
  // fills the bar to 1 and shows the done mark.
  progressBar->SetFill(std::min(info.progress, 1.f));
  done->SetActive(info.progress >= 1);
}

void QZRTriviaPursuitCategoryDisplay::AnimateCategory(std::vector<std::string> incCats,
                                                      Info finalInfo) {
  // The spin is stored rather than started, since a tile may be filled before it is enabled.
  // Stopping the routines first keeps an earlier spin from writing over this one.
  onStartAction = Action(this, [this, incCats, finalInfo] {
    StopAllRoutines();
    StartRoutine(Spin(incCats, finalInfo));
  });
  if (running()) OnEnabled();
}

Routine QZRTriviaPursuitCategoryDisplay::Spin(std::vector<std::string> names, Info finalInfo) {
  Random().Shuffle(names);
  // 0.2 seconds a name, at most 1.7: 5 names spin for 1 second, 9 or more for 1.7. With no names
  // the end is now, so the loop and its modulo by the size are never reached.
  const double end = Time::now() + std::min(0.2 * static_cast<double>(names.size()), 1.7);
  for (size_t step = 0; Time::now() < end; ++step) {
    const std::string& name = names[step % names.size()];
    Setup({name, QZRUtils::Instance()->GetCategoryIcon(name), 0, ""});
    co_await Seconds(0.08);
  }
  co_await Seconds(0.1);
  Setup(finalInfo);
  PlaySound("Progress Update");
  Tween::PunchScale(categoryIcon->object(), {0.2f, 0.2f}, 0.3f, 1);
}

// ---- the window ----

void QZRTriviaPursuitPopup::OnEnabled() {
  // If Show ran before the window was enabled, the active state of the collect button tells which
  // face it chose.
  ShowPrizeFace(collectButton->object()->active());
}

void QZRTriviaPursuitPopup::Show(const QZRTriviaPursuitEventPopupDisplayInfo& info, bool prize) {
  description->SetText(info.description);
  reward->SetText(ToText(info.reward));
  regularButtonsBottom->SetActive(!prize);
  collectButton->object()->SetActive(prize);
  for (size_t i = 0; i < std::min(categories.size(), info.categories.size()); ++i)
    categories[i]->Setup(info.categories[i]);
  if (running()) ShowPrizeFace(prize);
}

void QZRTriviaPursuitPopup::ShowEventPopup(const QZRTriviaPursuitPopupGeneralDisplayInfo& info) {
  Show(info, false);
  rerollButton->clicked.Set(this, &QZRTriviaPursuitPopup::OnClick_Reroll);
  continueButton->clicked.Set(this, &QZRTriviaPursuitPopup::OnClick_Continue);
  rerollCost->SetText(ToText(info.rerollCost));
  rerollButton->SetInteractable(info.isEligibleToReroll);
  // Show has already put the final tiles in place; the spin covers them and ends on the same
  // infos.
  if (info.shouldAnimateCategories) AnimateCategoryReroll(info.categories);
}

void QZRTriviaPursuitPopup::ShowRewardPopup(const QZRTriviaPursuitPopupRewardDisplayInfo& info) {
  Show(info, true);
  collectButton->SetInteractable(true);
  collectButton->clicked.Set(this, [this, gems = info.reward] { OnClick_Collect(gems); });
}

void QZRTriviaPursuitPopup::AnimateCategoryReroll(const Tiles& finalDisplayInfo) {
  const QZRCategoryLists& open = QZRDataParser::Instance()->getAvailableSubCategories();
  for (size_t i = 0; i < std::min(categories.size(), finalDisplayInfo.size()); ++i) {
    // Tile i spins through the names of the i-th primary category. If that one isn't among the
    // open ones, the list is empty and the tile goes to its final info after a short wait.
    const auto primary =
        std::ranges::find(open, QZRDataParser::categoryNames[i], &QZRPrimaryCategory::name);
    categories[i]->AnimateCategory(
        primary == open.end() ? std::vector<std::string>() : primary->subCategories,
        finalDisplayInfo[i]);
  }
}

void QZRTriviaPursuitPopup::OnClick_Reroll() {
  if (QZRTriviaPursuitEventHandler::Instance)
    QZRTriviaPursuitEventHandler::Instance->RerollAnimateCategories();
}

void QZRTriviaPursuitPopup::OnClick_Collect(int gems) {
  FlyPrize(*collectButton, *gemAnim, gems,
           {this, [this] {
              // The handler is looked up when the gems have landed, as the event may have ended
              // during the flight. If it has, there are no next categories to show and the window
              // closes.
              QZRTriviaPursuitEventHandler::Instance
                  ? QZRTriviaPursuitEventHandler::Instance->ShowTriviaPursuitPopup(true)
                  : Close();
            }});
}
