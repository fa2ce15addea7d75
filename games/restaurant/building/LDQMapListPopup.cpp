/*
 * Fills a recycled list with one row for each restaurant, then either waits to be closed or plays
 * the step from one restaurant to the next and closes itself. The list asks the popup for the
 * number of rows, the starting row and their contents; the rows turn back to the popup for their
 * pictures and for closing it. unlockingNewRestaurant chooses between the two ways and should be
 * set before OnStart, which hides the close button by it. The callback at the end of the slide is
 * where the player's restaurant has to move on, as the unlocking compares it with the number noted
 * at the start.
 */
#include "games/restaurant/building/LDQMapListPopup.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/touch/Input.h"
#include "games/restaurant/building/LDQRestaurantUI.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQMapListItem, Component) {
  REQUIRED(contentTransform, button, restaurantTitleText, restaurantImage, lockImage, dotsTransform,
           glow, burstParticles, dots, land);
}
DESCRIBE(LDQMapListPopup, Component) {
  REQUIRED(mainContentGroup, backgroundGroup, closeButton, scrollView, restaurantIcons);
  FIELDS(restaurantItemParent);
}

static constexpr Color kWhite{1, 1, 1, 1}, kGrey{0.5f, 0.5f, 0.5f, 1};

static Color LightOf(const LDQLevelDef& restaurant) {
  return LDQRestaurantManager::Instance()->LightOf(restaurant.levelNumber);
}

// Counts from 1, like levelNumber. The popup's currentRestaurantID counts from 0, so the two
// differ by one for the same restaurant.
static int PlayersRestaurant() {
  return LDQRestaurantManager::Instance()->CurrentRestaurantID();
}

// ---- one restaurant ----

void LDQMapListItem::OnStart() {
  // The lambda looks up OnItemClicked at each click, so SetForestInfo can replace the action
  // without binding the button again.
  button->clicked.Add(this, [this] { OnItemClicked(); });
}

// Gives -1 until the row has been filled for the first time.
int LDQMapListItem::GetId() const {
  return LevelData ? LevelData->levelNumber - 1 : -1;
}

// Rows are reused while the list scrolls, so all that depends on the restaurant is set anew here.
// Only a pointer to the definition is kept, so the definition must outlive the row's use of it.
void LDQMapListItem::SetForestInfo(const LDQLevelDef& levelData) {
  const int level = levelData.levelNumber;
  const bool even = level % 2 == 0;
  Tween::KillAll(this);  // it may have been unlocking another restaurant
  LevelData = &levelData;
  restaurantTitleText->SetText(Format("{0}. {1}", level, levelData.restaurantName));
  // Even and odd restaurants stand on opposite sides. The negative scale below mirrors the land
  // and the dots to match.
  contentTransform->SetPosition({even ? 141.7f : -82, contentTransform->position().y});
  for (SceneObject* const side : {land.get(), dotsTransform.get()})
    side->SetScale({even ? -1.f : 1.f, 1});
  // No way leads to the first restaurant, so it has no dots.
  dotsTransform->SetActive(level != 1);
  restaurantImage->SetSprite(LDQMapListPopup::Instance()->GetLevelTexture(level));
  OnItemClicked = {LDQMapListPopup::Instance(), &LDQMapListPopup::OnCloseButtonClicked};
  // For a player in restaurant 5, row 4 is reached but not current, row 5 is both and row 6 is
  // neither.
  Show(level <= PlayersRestaurant(), level == PlayersRestaurant());
}

// Also resets what the sequences animate, so a reused row keeps no half-played glow, tint or faded
// lock.
void LDQMapListItem::Show(bool reached, bool current) {
  for (Image* const dot : dots) dot->SetTint(reached ? kWhite : kGrey);
  restaurantImage->SetTint(LightOf(*LevelData) * (reached ? kWhite : kGrey));
  // Unlocking fades the lock to alpha 0; full white makes it visible again for the next use.
  lockImage->SetTint(kWhite);
  lockImage->object()->SetActive(!reached);
  glow->SetScale(0);
  button->SetInteractable(current);
  contentTransform->Find("Here")->SetActive(current);
}

Sequence LDQMapListItem::DoCompleteSequence() {
  SetCompleted();
  burstParticles->Play();
  return Sequence(this)
      .Wait(0.5f)
      .Append(Tween::Tint(restaurantImage->object(), LightOf(*LevelData) * kGrey, 1)
                  .SetEase(Ease::kInQuad))
      .Wait(1);
}

Sequence LDQMapListItem::DoUnlockSequence() {
  SetLocked();  // one that has just come into sight was filled as the current one
  Sequence unlock(this);
  // Holds the sound and the glow until the dots are lit. With 4 dots the wait is 0.2 * 5 = 1
  // second, and the last dot starts at 0.6 and is done at 0.95.
  unlock.Wait(0.2f * static_cast<float>(dots.size() + 1))
      .Call([] { PlaySound("RestaurantUnlocked"); })
      .Append(Tween::Scale(glow, 1, 0.5f))
      .Wait(0.8f)
      .Append(Tween::Alpha(lockImage->object(), 0, 0.5f))
      .Join(Tween::Scale(glow, 0, 0.3f))
      .Append(Tween::Tint(restaurantImage->object(), LightOf(*LevelData), 1))
      .Call(this, &LDQMapListItem::SetCurrent);
  // Insert places these at fixed times from the start, beside the chain above, so they make use of
  // its first wait.
  for (size_t i = 0; i < dots.size(); ++i)
    unlock.Insert(0.2f * static_cast<float>(i), Tween::Tint(dots[i]->object(), kWhite, 0.35f));
  return unlock;
}

// ---- the list ----

int LDQMapListPopup::GetItemCount() {
  return static_cast<int>(LDQGameEcon::LevelDefs().size());
}

// Turns the order round, so that the first restaurant is at the bottom: of 10 rows, index 0 shows
// definition 9 and index 9 shows definition 0. The cast needs every cell of the list to be an
// LDQMapListItem.
void LDQMapListPopup::SetCell(ICell& cell, int index) {
  static_cast<LDQMapListItem&>(cell).SetForestInfo(
      LDQGameEcon::LevelDefs()[GetItemCount() - 1 - index]);
}

// The player's row in the reversed order: restaurant 3 of 10 gives 7, and SetCell turns row 7 into
// definition 2, whose number is 3. A number beyond the list ends at row 0.
int LDQMapListPopup::GetStartPos() {
  return std::clamp(GetItemCount() - PlayersRestaurant(), 0, GetItemCount());
}

SpriteRef LDQMapListPopup::GetLevelTexture(int level) const {
  // The pictures repeat when there are more restaurants than icons: with 5 icons, level 6 gets the
  // first again. The max keeps a level of 0 from wrapping to a huge index. At least one icon is
  // needed.
  return restaurantIcons[static_cast<size_t>(std::max(level - 1, 0)) % restaurantIcons.size()];
}

LDQMapListItem* LDQMapListPopup::CellOf(int id) const {
  return static_cast<LDQMapListItem*>(scrollView->FindCellByIndex(id));
}

// ---- coming and going ----

static void ShowBarsAndName(bool shown) {
  // The popup can lie over the slot or the restaurant screen, so each is asked for and skipped
  // when absent.
  if (const auto* const slot = LDQSlotUIManager::Instance())
    shown ? slot->topUIController->Show() : slot->topUIController->Hide();
  if (auto* const screen = LDQRestaurantUI::Instance()) {
    shown ? screen->FrontUI()->Show() : screen->FrontUI()->Hide();
    shown ? screen->ShowNamePopup() : screen->HideNamePopup();
  }
}

void LDQMapListPopup::SetOnTweenInCompleteCallback(Action callback) {
  // Adds to the callbacks that are there; despite the name, an earlier one is not replaced.
  TweenInCompleteCallback.Add(this, [callback] { callback(); });
}

void LDQMapListPopup::SetOnTweenOutBeginCallback(Action callback) {
  TweenOutBeginCallback.Add(this, [callback] { callback(); });
}

void LDQMapListPopup::OnStart() {
  closeButton->clicked.Add(this, &LDQMapListPopup::OnCloseButtonClicked);
  closeButton->object()->SetActive(!unlockingNewRestaurant);
  // Noted before the slide, because the callback at its end may move the player on, and the
  // unlocking needs to know where he came from.
  currentRestaurantID = PlayersRestaurant() - 1;
  scrollView->Initialize(this);

  // Starts one panel width to the side, so the tween to 0 slides it in.
  mainContentGroup->SetAnchored({mainContentGroup->width(), 0});
  Tween::AnchoredX(mainContentGroup, 0, 0.5f)
      .SetDelay(0.5f)
      .OnComplete(this, &LDQMapListPopup::OnTweenInComplete);
  Tween::Alpha(backgroundGroup, 1, 0.5f).From(0.f);
  ShowBarsAndName(false);
}

void LDQMapListPopup::OnTweenInComplete() {
  // The callback must run before PlayUnlockSequence, which takes an unchanged restaurant to mean
  // that there is nothing to unlock.
  TweenInCompleteCallback();
  // Clearing the flag is what allows OnCloseButtonClicked to work again, both for the player and
  // at the end of the sequence.
  if (std::exchange(unlockingNewRestaurant, false)) PlayUnlockSequence();
  Input::TakeKeys(this, {this, &LDQMapListPopup::OnKey});
}

void LDQMapListPopup::PlayUnlockSequence() {
  // An attack during the slide has kept the player back.
  if (PlayersRestaurant() - 1 == currentRestaurantID) return OnCloseButtonClicked();
  // The row may be out of sight; then its part is left out and the rest still plays.
  if (LDQMapListItem* const completed = CellOf(currentRestaurantID))
    completed->DoCompleteSequence();
  Sequence unlock(this);
  unlock.Wait(1.2f);
  if (currentRestaurantID > 0)
    unlock.Call(this, [this] { scrollView->ScrollByAmountCell(-1, 0.7f, Ease::kInOutQuad); })
        .Wait(0.7f);
  // The next row is looked up when its turn comes, since it may not have a cell until the list has
  // scrolled.
  const auto openNext = [this] {
    if (LDQMapListItem* const next = CellOf(currentRestaurantID + 1)) next->DoUnlockSequence();
  };
  // The 4.5 seconds must cover DoUnlockSequence, which takes 0.2 * (dots + 1) + 2.8: with 4 dots
  // 3.8 seconds, and up to 7 dots still fit.
  unlock.Call(this, openNext).Wait(4.5f).Call(this, &LDQMapListPopup::OnCloseButtonClicked);
}

bool LDQMapListPopup::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  OnCloseButtonClicked();
  return true;
}

// The next restaurant is unlocked at the end of the slide, so nothing may cut that short.
void LDQMapListPopup::OnCloseButtonClicked() {
  // The order matters: a call refused during the unlocking slide does not set leaving_, so the
  // later one still closes. After that, repeated calls do nothing.
  if (unlockingNewRestaurant || std::exchange(leaving_, true)) return;
  ShowBarsAndName(true);
  TweenOutBeginCallback();
  // Stops a slide that is still coming in, which would otherwise pull the panel the other way. The
  // window itself closes only when the panel is out.
  Tween::KillAll(mainContentGroup);
  Tween::AnchoredX(mainContentGroup, mainContentGroup->width(), 0.5f).OnComplete(this, [this] {
    KVQWindow::CloseWindow(object());
  });
  Tween::Alpha(backgroundGroup, 0, 0.5f);
}

void LDQMapListPopup::OnDisabled() {
  Input::LeaveKeys(this);
}

}  // namespace Larderlux
