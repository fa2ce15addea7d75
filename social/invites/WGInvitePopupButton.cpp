#include "social/invites/WGInvitePopupButton.h"

#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "common/meters/ExtraProgress.h"
#include "engine/ui/graphics/Label.h"
#include "social/invites/WGInviteManager.h"
#include "ui/stage/StagePart.h"

#include <algorithm>

using This = WGInvitePopupButton;
static const auto described =
    Describe<This, MyButton>("WGInvitePopupButton")
        .Required("tierProgression", &This::tierProgression)
        .Required("invitesProgressionText", &This::invitesProgressionText)
        .Required("notificationIcon", &This::notificationIcon)
        .Required("completedGroup", &This::completedGroup)
        .Function(WGInviteManager::ON_INVITES_READY, &This::OnInvitesReady)
        .Function(ZareRir::ON_DEFERRED_READY, &This::OnDeferredReady);
static const StagePart entry(kAllGames, StagePart::RailRight, 30, "social/invites/Entry",
                             [] { return WGInviteManager::Instance() != nullptr; });

void This::OnStart() {
  MyButton::OnStart();
  if (!WGInviteManager::IsEnabled()) return object()->SetActive(false);
  for (const std::string_view notice :
       {ZareRir::ON_DEFERRED_READY, WGInviteManager::ON_INVITES_READY})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
  OnInvitesReady();
}

void This::OnDeferredReady() {
  object()->SetActive(WGInviteManager::IsEnabled());
}

void This::OnInvitesReady() {
  const WGInviteManager* const manager = WGInviteManager::Instance();
  if (!manager || !WGInviteManager::isV2()) return;
  const int friends = manager->InvitesCollected() - manager->LastInviteTierCollected();
  const int needed = manager->NextTargetTierInvites() - manager->LastInviteTierCollected();
  const bool full = manager->TierRewardAvailable();
  invitesProgressionText->object()->parent()->SetActive(true);
  invitesProgressionText->SetText(Format("{0}/{1}", friends, needed));
  tierProgression->target = static_cast<float>(std::max(needed, 1));
  tierProgression->SetCurrent(full ? tierProgression->target : static_cast<float>(friends));
  notificationIcon->SetActive(full);
  completedGroup->SetActive(full);
}

void This::OnButtonClick() {
  WGInviteManager::ShowInvitePopup(WGInvite::WGInviteStatus::INVITE);
  MyButton::OnButtonClick();
}
