/*
 * Lays out the forests as a trail, slides it in from the right, and can show how the next forest
 * opens. Every forest gets a light place at once, but its item is copied only when the place comes
 * into sight or the unlocking asks for it. The index of the current forest is taken when the
 * window starts and decides the state of each item made later. The open_ flag is set once the
 * window has slid in and cleared when it leaves, and it guards both closing and the callback that
 * announces it.
 */
#include "games/forest/screen/GVQForestListPopup.h"

#include "engine/scene/Resources.h"
#include "engine/ui/InView.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/touch/Input.h"
#include "events/frame/WordGameEventsController.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/screen/ForestPopups.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

namespace Groveline {

DESCRIBE(GVQForestListItem, Component) {
  REQUIRED(contentTransform, dotsTransform, currentForestGlow, lockImage, button, forestTitleText,
           forestTexture, particleSystem, dots, land);
}
DESCRIBE(GVQForestListPopup, Component) {
  REQUIRED(mainContentGroup, backgroundGroup, forestItemParent, closeButton, scrollView,
           forestItemMoldkit);
}

static constexpr Color kWhite{1, 1, 1, 1}, kGrey{0.42f, 0.48f, 0.5f, 1}, kBlack{0, 0, 0, 0.45f};

// ---- one forest ----

void GVQForestListItem::SetForestInfo(int forestIndex, const GVQForestData& forestData,
                                      Action onItemClicked) {
  // The trail zigzags: forests 0, 2 and 4 stand at -115, forests 1 and 3 at 115. Land and dots are
  // drawn for the left side, and a negative x scale turns them over for the right.
  const bool left = forestIndex % 2 == 0;
  forestTitleText->SetText(TitleOf(forestData));
  forestTexture->SetSprite(
      Sprites::Get(Concat("games/forest/list/", forestData.level), Sprites::kWhenSeen));
  // Picture and land are both found by level, so a new forest in the data needs a resource of that
  // name in each of the two folders.
  Resources::Make(Concat("games/forest/trail/lands/", forestData.level), land);
  contentTransform->SetAnchored({left ? -115.f : 115.f, contentTransform->anchored().y});
  for (SceneObject* const mirrored : {land.get(), dotsTransform.get()})
    mirrored->SetScale({left ? 1.f : -1.f, 1});
  // The dots lead here from the forest before, and the first one has none before it.
  dotsTransform->SetActive(forestIndex > 0);
  button->clicked.Add(this, [onItemClicked] { onItemClicked(); });
}

void GVQForestListItem::ToggleDots(bool active) {
  for (Image* const dot : dots) dot->SetTint(active ? kWhite : kBlack);
}

// Sets every part that differs between the states, so an item can go from any state to any other.
// Only the current forest can be tapped.
void GVQForestListItem::Show(bool reached, bool current) {
  ToggleDots(reached);
  button->SetInteractable(current);
  forestTexture->SetTint(reached ? kWhite : kGrey);
  lockImage->SetActive(!reached);
  currentForestGlow->SetActive(current);
  current ? particleSystem->Play() : particleSystem->Stop();
}

// Dots light up one after the other, then the lock fades, then the picture takes on colour. With 6
// dots that is 6 × 0.35 + 0.2 + 0.5 + 1 = 3.8 seconds. The glow runs on its own beside the last
// step. SetCurrent at the end settles what the tweens leave open, such as the lock, which is faded
// but still active.
Tween GVQForestListItem::DoUnlockSequence() {
  Sequence unlock(this);
  for (Image* const dot : dots) unlock.Append(Tween::Tint(dot->object(), kWhite, 0.35f));
  return unlock.Wait(0.2f)
      .Append(Tween::Alpha(lockImage, 0, 0.5f))
      .Call(this,
            [this] {
              PlayAnySound("TreeItemGet");
              currentForestGlow->SetActive(true);
              Tween::Alpha(currentForestGlow, 1, 1).From(0.f);
            })
      .Append(Tween::Tint(forestTexture->object(), kWhite, 1))
      .Call(this, &GVQForestListItem::SetCurrent);
}

// ---- the trail ----

void GVQForestListPopup::OnStart() {
  closeButton->clicked.Add(this, &GVQForestListPopup::OnCloseButtonClicked);
  // Levels count from 1 and places from 0, so level 4 is place 3.
  currentForestID = GVQForestManager::Instance()->CurrentForestLevel() - 1;
  GenerateForestList();
  // The places must exist by now, as the scroll aims at one of them.
  ScrollToForest(currentForestID, true);
  TweenIn();
}

void GVQForestListPopup::GenerateForestList() {
  forestPlaces.resize(GVQForestManager::Instance()->ForestDataList().size());
  // Places are made from the last to the first, but each is stored under its own number, so
  // forestPlaces[i] is still forest i.
  for (int i = static_cast<int>(forestPlaces.size()) - 1; i >= 0; --i) {
    forestPlaces[i] = Resources::Make("games/forest/ListPlace", forestItemParent);
    forestPlaces[i]->GetBelow<InView>()->seen.AddOnce(this, [this, i] { ForestAt(i); });
  }
}

// Gives the item in a place and makes it on the first request. Coming into sight and being
// unlocked may both ask for the same forest in either order, and it is still made only once.
GVQForestListItem* GVQForestListPopup::ForestAt(int index) {
  SceneObject* const place = forestPlaces[index];
  if (auto* const known = place->GetBelow<GVQForestListItem>()) return known;
  auto* const forest = SceneObject::Copy(forestItemMoldkit, place)->Get<GVQForestListItem>();
  forest->SetForestInfo(index, GVQForestManager::Instance()->ForestDataList()[index],
                        {this, &GVQForestListPopup::OnCloseButtonClicked});
  // The state is that of this moment. An item made before currentForestID moves on has to be
  // changed by whoever moves it.
  if (index < currentForestID) forest->SetCompleted();
  if (index == currentForestID) forest->SetCurrent();
  if (index > currentForestID) forest->SetLocked();
  return forest;
}

void GVQForestListPopup::TweenIn() {
  // Starts one full width to the right, out of view, and slides to 0.
  mainContentGroup->SetAnchored({mainContentGroup->width(), 0});
  Tween::AnchoredX(mainContentGroup, 0, 0.5f)
      .SetDelay(0.1f)
      .OnComplete(this, &GVQForestListPopup::OnTweenInComplete);
  Tween::Alpha(backgroundGroup, 1, 0.5f).From(0.f);
}

void GVQForestListPopup::OnTweenInComplete() {
  // Until here open_ is false, so a tap on the close button during the slide does nothing.
  open_ = true;
  // A listener may move the player to the next forest here. The list keeps the index it took at
  // the start, so it can still show the step from the old forest to the new.
  TweenInCompleteCallback();
  // After the last forest there is no next place, and the window stays an ordinary list.
  if (unlockingNewForest && currentForestID + 1 < std::ssize(forestPlaces)) {
    // Events greet the player in the new forest, not above this window.
    Get<KVQWindow>()->Action_OnClose = [] {
      if (auto* const events = WordGameEventsController::Instance()) events->OnNewForestShown();
    };
    StartRoutine(DoUnlockNewForestSequence());
  }
  Input::TakeKeys(this, {this, &GVQForestListPopup::OnAndroidBackButtonPressed});
}

Routine GVQForestListPopup::DoUnlockNewForestSequence() {
  // Both items are fetched before the index moves, so that a next one made just now starts out
  // locked and has something to unlock.
  const Ref completed = ForestAt(currentForestID), next = ForestAt(currentForestID + 1);
  ++currentForestID;
  ScrollToForest(currentForestID, false);
  // As long as the scroll takes, so the dots begin once the new forest is in place.
  co_await Seconds(0.3);
  co_await next->DoUnlockSequence();
  // The finished forest keeps its glow until the new one has opened.
  completed->SetCompleted();
  co_await Seconds(1);
  // Nobody has to close this showing. If the player already did, open_ is false and the call does
  // nothing.
  OnCloseButtonClicked();
}

void GVQForestListPopup::ScrollToForest(int index, bool instant) {
  scrollView->ScrollTo(forestPlaces[index], instant ? 0 : 0.3f);
}

// True keeps the key from going further; other keys are left to whoever else listens.
bool GVQForestListPopup::OnAndroidBackButtonPressed(const KeyPress& press) {
  if (press.key == "Back") OnCloseButtonClicked();
  return press.key == "Back";
}

void GVQForestListPopup::OnCloseButtonClicked() {
  if (!open_) return;
  // Clears open_ at once, so further taps during the slide out end at the check above.
  BeginLeaving();
  Tween::AnchoredX(mainContentGroup, mainContentGroup->width(), 0.5f).OnComplete(this, [this] {
    KVQWindow::CloseWindow(object());
  });
  Tween::Alpha(backgroundGroup, 0, 0.5f);
}

void GVQForestListPopup::BeginLeaving() {
  // The exchange lets the callback through once, and only for a window that had fully slid in.
  if (std::exchange(open_, false)) TweenOutBeginCallback();
}

// Covers a window that goes without its close button. After a normal close open_ is already false,
// so the listeners are not told twice.
void GVQForestListPopup::OnDisabled() {
  Input::LeaveKeys(this);
  BeginLeaving();
}

}  // namespace Groveline
