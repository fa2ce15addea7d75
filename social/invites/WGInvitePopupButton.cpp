/*
 * Shows or hides the lobby button and draws how far the player has come toward the next invite
 * tier. OnStart draws once from what the manager already holds; after that, one notification
 * redraws the figures and the other rechecks whether the button is shown at all. The figures are
 * read afresh from WGInviteManager each time.
 */
#include "social/invites/WGInvitePopupButton.h"

#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "common/meters/ExtraProgress.h"
#include "engine/ui/graphics/Label.h"
#include "social/invites/WGInviteManager.h"
#include "ui/stage/StagePart.h"

#include <algorithm>

DESCRIBE(WGInvitePopupButton, MyButton) {
  REQUIRED(tierProgression, invitesProgressionText, notificationIcon, completedGroup);
  Function(WGInviteManager::ON_INVITES_READY, &WGInvitePopupButton::OnInvitesReady);
  Function(ZareRir::ON_DEFERRED_READY, &WGInvitePopupButton::OnDeferredReady);
}
static const StagePart entry(kAllGames, StagePart::RailRight, 30, "social/invites/Entry",
                             [] { return WGInviteManager::Instance() != nullptr; });

void WGInvitePopupButton::OnStart() {
  MyButton::OnStart();
  if (!WGInviteManager::IsEnabled()) return object()->SetActive(false);
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {ZareRir::ON_DEFERRED_READY, WGInviteManager::ON_INVITES_READY});
  OnInvitesReady();
}

void WGInvitePopupButton::OnDeferredReady() {
  object()->SetActive(WGInviteManager::IsEnabled());
}

void WGInvitePopupButton::OnInvitesReady() {
  const WGInviteManager* const manager = WGInviteManager::Instance();
  if (!manager || !WGInviteManager::isV2()) return;
  // Both figures count from the last collected tier, not from zero: with 7 invites, a tier
  // collected at 5 and the next at 15, the label reads 2/10.
  const int friends = manager->InvitesCollected() - manager->LastInviteTierCollected();
  const int needed = manager->NextTargetTierInvites() - manager->LastInviteTierCollected();
  const bool full = manager->TierRewardAvailable();
  invitesProgressionText->object()->parent()->SetActive(true);
  invitesProgressionText->SetText(Format("{0}/{1}", friends, needed));
  tierProgression->target = static_cast<float>(std::max(needed, 1));
  // Invites may run past the tier, so a full bar is set to its target and not to the count.
  tierProgression->SetCurrent(full ? tierProgression->target : static_cast<float>(friends));
  notificationIcon->SetActive(full);
  completedGroup->SetActive(full);
}

void WGInvitePopupButton::OnButtonClick() {
  WGInviteManager::ShowInvitePopup(WGInvite::WGInviteStatus::INVITE);
  MyButton::OnButtonClick();
}
