/*
 * Places a small panel by a member's row and carries out what its buttons ask. SetupControls must
 * come first, as it stores the profile that the handlers act on. Each handler checks the player's
 * rights through MayAct, sends the request and closes the panel without waiting for the answer.
 * The messages about a promotion or demotion are therefore prepared beforehand and handed over
 * with the request.
 */
#include "social/clubscreens/members/GuildMemberControlsFlyout.h"

#include "common/ForeignText.h"
#include "common/Localization.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Ease.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "ui/popups/WGMessageFlyout.h"
#include "ui/windows/KVQWindow.h"

using namespace KVQ::Social;
using namespace KVQ::Social::Leagues;

DESCRIBE(GuildMemberControlsFlyout, Component) {
  REQUIRED(panel, nameText, avatar, extraData, button_kick, button_promote, button_demote);
}

// Above the row, so that a second tap of the finger that opened it kicks nobody.
void GuildMemberControlsFlyout::SetupControls(const SceneObject* gridItem,
                                              const ProfilePtr& profile, bool promoteButton,
                                              bool demoteButton) {
  // Half of both heights plus a gap of 10: a row 100 high and a panel 60 high put the panel 90
  // above the row's position.
  const Vec2 above{0, (gridItem->height() + panel->height()) / 2 + 10};
  panel->SetWorldPosition(gridItem->worldPosition() + above);
  currentProfile = profile;
  nameText->SetText(ForeignText(profile->Name));
  avatar->Setup(*profile);
  extraData->Setup(*profile);
  SetShown(button_promote, promoteButton);
  SetShown(button_demote, demoteButton);
}

void GuildMemberControlsFlyout::OnCreated() {
  button_kick->clicked.Add(this, &GuildMemberControlsFlyout::OnClick_Kick);
  button_promote->clicked.Add(this, &GuildMemberControlsFlyout::OnClick_Promote);
  button_demote->clicked.Add(this, &GuildMemberControlsFlyout::OnClick_Demote);
  // The timer does nothing when it ends. What counts is that HasTimer in OnUpdate finds it for the
  // first half second and ignores presses outside the panel.
  After(0.5f, "opened", [] {});  // by a double tap, of which the second closes nothing
  Tween::Scale(panel, 1, 0.25f).From(Vec2{0.8f, 0.8f}).SetEase(Ease::kOutBack);
}

void GuildMemberControlsFlyout::OnUpdate() {
  // A press inside the panel is left to the buttons.
  if (Input::pressed() && !HasTimer("opened") && !panel->worldRect().Contains(Input::position()))
    CloseFlyout();
}

void GuildMemberControlsFlyout::CloseFlyout() {
  KVQWindow::CloseWindow(object());
}

// Asked at the tap and not when the panel opens, because roles can change in between. Before
// SetupControls there is no profile and the answer is no.
bool GuildMemberControlsFlyout::MayAct() const {
  return currentProfile && LeaguesUIManager::MayControl(*currentProfile);
}

void GuildMemberControlsFlyout::OnClick_Kick() {
  if (MayAct()) {
    Clubs()->RemoveGuildMember(currentProfile);
    // Marked as clubless at once, without waiting for the server, but after the request, which
    // still gets the profile with its club id.
    currentProfile->GuildServerId = -1;
  }
  CloseFlyout();
}

// The answer comes when this is gone, so it belongs to the scene.
static OnAnswer Announce(const std::string& format, const Profile& member) {
  // The text is finished here and kept by value, so the answer needs neither the profile nor the
  // flyout. For Ann it holds "Ann promoted to Co-Leader!".
  const auto announce = [message = Format(format, ForeignText(member.Name))](const Json& answer) {
    if (answer.Has("success")) WGMessageFlyout::Tell(message);
  };
  return {LeaguesUIManager::Instance(), announce};
}

void GuildMemberControlsFlyout::OnClick_Promote() {
  if (MayAct())
    Clubs()->PromoteMember(
        currentProfile,
        Announce(Localization::Localize("member_promoted_co_leader", "{0} promoted to Co-Leader!"),
                 *currentProfile));
  CloseFlyout();
}

void GuildMemberControlsFlyout::OnClick_Demote() {
  if (MayAct()) {
    const OnAnswer announce = Announce(
        Localization::Localize("member_no_longer_co_leader", "{0} is no longer a Co-Leader!"),
        *currentProfile);
    // The lambda holds its own copy of announce, since this method has long returned when the
    // answer arrives.
    Clubs()->DemoteMember(currentProfile, [announce](const Json& answer) {
      Log::Info("Demoted: ", answer["success"].Write());
      announce(answer);
    });
  }
  CloseFlyout();
}
