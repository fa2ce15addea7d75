/*
 * SetupControls ties the panel to one member, and the button handlers then act on that profile and
 * close the flyout.
 */
#pragma once
// Kick, promote and demote, on the row of one member. A touch anywhere else closes it.

#include "engine/scene/Component.h"
#include "social/clubs/Profile.h"
#include "social/clubscreens/profile/LeaguesUIProfileExtraData.h"

class AvatarSlotPanelry;

class GuildMemberControlsFlyout : public Component {
 public:
  Ref<SceneObject> panel;
  Ref<Label> nameText;
  Ref<AvatarSlotPanelry> avatar;
  Ref<KVQ::Social::Leagues::LeaguesUIProfileExtraData> extraData;
  Ref<Button> button_kick, button_promote, button_demote;

  // The profile must not be null. The two flags just show or hide buttons; the right to act is
  // checked again at the tap.
  void SetupControls(const SceneObject* gridItem, const KVQ::Social::ProfilePtr& profile,
                     bool promoteButton, bool demoteButton);
  void OnClick_Kick();
  void OnClick_Promote();
  void OnClick_Demote();
  void CloseFlyout();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  bool MayAct() const;

  KVQ::Social::ProfilePtr currentProfile;
};
