#pragma once
// One row of a list of members: a member with role, gifts and points, or somebody who asks to join.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"
#include "social/clubs/Guild.h"
#include "social/clubs/Profile.h"

class AvatarSlotPanelry;

namespace KVQ::Social::Leagues {

class LeaguesUIMemberGridItem : public Component {
 public:
  using OnClicked = Callback<void(int memberId)>;

  Ref<Button> mainButton;
  Ref<Label> rankText, memberNameText, memberContributionText, memberPointsText;
  Ref<AvatarSlotPanelry> memberAvatarSlot;
  Ref<SceneObject> memberPointsContributionGroup;
  Ref<SceneObject> contributionGroup;  // within that
  Ref<Button> acceptInviteButton, rejectInviteButton;
  Ref<Label> acceptInviteButtonText;
  Ref<SceneObject> yourProfileObject;
  // Each of these may be missing.
  Ref<SceneObject> leaderImage, coLeaderImage, inactiveImage, asksToJoin;
  Ref<Label> inactiveText;
  Ref<Image> goldenTicketImage;
  SpriteRef hasGT, noGT;

  // Without a member the row hides. A request has a rank below 1.
  void UpdateUIFromMember(const ProfilePtr& member, int rank, bool showLeadersOptions,
                          const GuildJoinRequestPtr& request, bool showMVP, bool specialMVPMode,
                          OnClicked clickOutAction);

  // ---- for the template's buttons ----
  void AcceptRequest_button();
  void RejectRequest_button();
  void ToggleCoLeader_button();  // Nothing calls this yet.
  void RemovePlayer_button() {}  // Nothing calls this yet. The member controls do that.
  void OnClick();
  void OnClick_ProMembership() { onClickAction(-1); }  // Nothing calls this yet.

 private:
  void ShowRole(bool show);
  void ShowRequest(bool show);
  void AnswerRequest(void (GuildJoinRequest::*answer)());

  ProfilePtr member;
  GuildJoinRequestPtr request;
  OnClicked onClickAction;
};

}  // namespace KVQ::Social::Leagues
