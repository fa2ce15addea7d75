/*
 * Shows a rival's forest with some of its trees already cut, then a lesson with pointing hands if
 * one is needed, and at last the result. The raid and attack screens drive it from outside:
 * ShowForest returns the copied forest for them to work on, and the exit button hands control back
 * to their common opener.
 */
#include "games/forest/raids/RivalForestView.h"

#include "common/AmountText.h"
#include "economy/ads/AdsUIController.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/forestmap/GVQForestContent.h"
#include "features/forestmap/GVQTree.h"
#include "features/raids/RaidAvatars.h"
#include "games/forest/raids/RaidAttackScreenUI.h"
#include "ui/audio/Play.h"

namespace Groveline {

DESCRIBE(RivalForestView, Component) {
  REQUIRED(forestContainer, bannerArea, pickingState, rewardState, ftuxRoot, ftuxTooltip, avatar,
           forestLabel, rewardPicture, rewardAmount, rewardText, ftuxText, rewardButton,
           ftuxCloseButton);
}

std::string NameOf(const UserForestProfile& rival) {
  return Replace(rival.name, "<", "‹");
}

void RivalForestView::OnEnabled() {
  if (const auto* const ads = AdsUIController::Instance())
    bannerArea->SetActive(ads->GetBannerAdHeight() > 0);
}

void RivalForestView::OnStart() {
  rewardButton->clicked.Add(this, &RivalForestView::OnExitScreenClicked);
}

GVQForestContent* RivalForestView::ShowForest(const UserForestProfile& rival, int treesToChop) {
  // A second call replaces the forest, so a pointer returned by an earlier call must not be used
  // after it.
  if (forestContent) forestContent->object()->Destroy();
  forestContent =
      SceneObject::Copy(GVQForestContent::Layout(rival.level)->object(), forestContainer)
          ->Get<GVQForestContent>();
  forestContent->Initialize(rival.map);
  RaidAvatars::Show(*avatar, rival.avatarId);

  std::vector<Ref<GVQTree>> standing = forestContent->trees;
  std::erase_if(standing, [](GVQTree* tree) { return tree->GrowthState() != MapItem::kGrown; });
  Random().Shuffle(standing);
  // Stopping at i + 1 keeps one grown tree standing: with 3 grown and 5 to chop, only 0 and 1 are
  // cut. With none grown the loop does not run.
  for (int i = 0; i < treesToChop && i + 1 < std::ssize(standing); ++i)
    standing[i]->SetGrowthState(MapItem::kDamaged, true, false, nullptr);
  return forestContent;
}

void RivalForestView::ShowLesson(std::string_view text) {
  ftuxText->SetText(text);
  ftuxTooltip->SetActive(!text.empty());
  ftuxRoot->SetActive(true);
}

SceneObject* RivalForestView::PointAt(SceneObject* spot) {
  constexpr float kReach = 180;
  // The hand reaches 180 to the right of its spot. Where that would cross the root's right edge,
  // it is mirrored to the left instead.
  const bool room =
      ftuxRoot->FromWorld(spot->worldPosition()).x + kReach < ftuxRoot->rect().right();
  const float side = room ? 1 : -1;
  SceneObject* const cursor = Resources::Make("games/forest/raids/Cursor", spot);
  // The offset is set while the spot is still the parent, so it counts from the spot; only then
  // does the hand move below the lesson's root.
  cursor->SetPosition({100 * side, -100});
  cursor->SetScale({side, 1});
  cursor->SetParent(ftuxRoot);
  hands.push_back({cursor, spot});
  return cursor;
}

void RivalForestView::OnResized() {
  // The scale's x is the side chosen in PointAt, 1 or -1, so it gives back the same offset.
  // Entries stay in the list, and those whose hand or spot is gone are passed over.
  for (const auto& [cursor, spot] : hands)
    if (cursor && spot) cursor->SetWorldPosition(spot->ToWorld({100 * cursor->scale().x, -100}));
}

void RivalForestView::ShowResult(std::string_view text, int acorns, std::string_view picture) {
  rewardPicture->SetSprite(picture);
  rewardAmount->SetText(AmountText(acorns));
  rewardText->SetText(text);
  ftuxRoot->SetActive(false);
  rewardState->SetActive(true);
  Tween::Alpha(rewardState, 1, 0.15f).From(0);
  Tween::Scale(rewardText->object()->parent(), 1, 0.3f).From(0.8f).SetEase(Ease::kOutBack);
  PlayAnySound("AcornsCounted");
}

void RivalForestView::OnExitScreenClicked() {
  // Switched off first, so that a second tap cannot go back twice.
  rewardButton->SetInteractable(false);
  if (auto* const opener = RaidAttackScreenUI::Instance()) opener->BackButtonPressed();
}

}  // namespace Groveline
