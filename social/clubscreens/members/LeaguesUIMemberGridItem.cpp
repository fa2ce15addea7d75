/*
 * Fills one row with a member or with somebody who asks to join, and passes on the taps on it.
 * UpdateUIFromMember stores the member, the request and the click action, and the handlers later
 * work with these. A rank below 1 together with a request turns the row into a question with two
 * buttons in the place of gifts and points. Answering uses up the stored request and hides the row
 * until it is filled again.
 */
#include "social/clubscreens/members/LeaguesUIMemberGridItem.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/ForeignText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/clubscreens/profile/LeaguesUIProfileExtraData.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIMemberGridItem, Component) {
  REQUIRED(mainButton, rankText, memberNameText, memberContributionText, memberPointsText,
           memberAvatarSlot, memberPointsContributionGroup, contributionGroup, acceptInviteButton,
           rejectInviteButton, acceptInviteButtonText, yourProfileObject);
  FIELDS(leaderImage, coLeaderImage, inactiveImage, inactiveText, asksToJoin, goldenTicketImage,
         hasGT, noGT);
  FUNCTIONS(AcceptRequest_button, RejectRequest_button, ToggleCoLeader_button, RemovePlayer_button,
            OnClick, OnClick_ProMembership);
}

void LeaguesUIMemberGridItem::UpdateUIFromMember(const ProfilePtr& shown, int rank,
                                                 bool showLeadersOptions,
                                                 const GuildJoinRequestPtr& asking, bool,
                                                 bool specialMVPMode, OnClicked clickOutAction) {
  object()->SetActive(shown != nullptr);
  // The fields keep their former values here; nothing below may run without a member, as it is
  // dereferenced throughout.
  if (!shown) return;
  member = shown;
  request = asking;
  onClickAction = std::move(clickOutAction);

  // Both cases set text, scale and outline, because the same row may show a request now and a
  // member after the next filling. Without the second case the larger size and the white outline
  // would stay.
  rankText->SetText(rank < 1 ? "<color=#FF0000FF>!</color>" : ToText(rank));
  rankText->object()->SetScale(rank < 1 ? 1.6f : 1);
  rankText->SetOutline(rank < 1 ? 3 : 0);
  rankText->SetOutlineColor(rank < 1 ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1});
  memberAvatarSlot->Setup(*member);
  memberNameText->SetText(ForeignText(member->Name));
  contributionGroup->SetActive(!specialMVPMode);
  memberContributionText->SetText(Abbreviated(member->GetLeagueCoins()));
  memberPointsText->SetText(Abbreviated(member->leaguePoints));
  ShowRole(showLeadersOptions);

  const bool me = member->ServerId == Clubs()->MyId;
  yourProfileObject->SetActive(me);
  if (goldenTicketImage) goldenTicketImage->SetSprite(member->hasSubscriptionActive ? hasGT : noGT);
  SetShown(goldenTicketImage, MetaGame().supportsSubscriptions());

  // The buttons need a leader or co-leader looking on, a request and a rank below 1. A list that
  // hides the leader's options passes false and gets no buttons even for a request.
  const bool mayAnswer = showLeadersOptions && (Clubs()->IsMaster() || Clubs()->IsOfficer());
  ShowRequest(mayAnswer && request && rank < 1 && !me && !member->GuildMaster);
}

void LeaguesUIMemberGridItem::ShowRole(bool show) {
  const bool active = member->isMemberActive || request;  // who asks to join is here right now
  // At most one of the three marks shows. An inactive leader gets the inactive mark and not the
  // leader's, and a leader who is also an officer gets just the leader's.
  SetShown(inactiveImage, show && !active);
  if (inactiveText) inactiveText->SetText(LeaguesUIProfileExtraData::InactiveText(*member));
  SetShown(leaderImage, show && active && member->GuildMaster);
  SetShown(coLeaderImage, show && active && !member->GuildMaster && member->Officer);
}

void LeaguesUIMemberGridItem::ShowRequest(bool show) {
  SetShown(acceptInviteButton, show);
  SetShown(rejectInviteButton, show);
  SetShown(asksToJoin, show);
  // The points and the two buttons take turns, so a row that becomes a member's again gets its
  // points back.
  memberPointsContributionGroup->SetActive(!show);
  if (!show) return;
  const GuildPtr club = Clubs()->MyGuild();
  // A club with 50 members of at most 50 is full: accepting is blocked and reads FULL, while
  // rejecting still works. If the own club is not known, it counts as not full.
  const bool full = club && club->MemberCount >= club->maximumMembers;
  acceptInviteButton->SetInteractable(!full);
  acceptInviteButtonText->SetText(full ? Localization::Localize("full_upper", "FULL")
                                       : Localization::Localize("accept_upper", "ACCEPT"));
}

// Once, however often it is tapped before the list is filled anew.
void LeaguesUIMemberGridItem::AnswerRequest(void (GuildJoinRequest::*answer)()) {
  // Taking the request out of the field makes a second tap find null and end at the next line. The
  // local pointer still holds the request for the call below.
  const GuildJoinRequestPtr answered = std::exchange(request, nullptr);
  if (!answered) return;
  object()->SetActive(false);
  (*answered.*answer)();
}

void LeaguesUIMemberGridItem::AcceptRequest_button() {
  AnswerRequest(&GuildJoinRequest::AcceptRequest);
}

void LeaguesUIMemberGridItem::RejectRequest_button() {
  AnswerRequest(&GuildJoinRequest::RejectRequest);
}

void LeaguesUIMemberGridItem::ToggleCoLeader_button() {
  member->Officer ? Clubs()->DemoteMember(member) : Clubs()->PromoteMember(member);
}

void LeaguesUIMemberGridItem::OnClick() {
  // An action given by the list replaces the opening of the profile.
  if (onClickAction) return onClickAction(member->ServerId);
  LeaguesUIManager::ShowPlayerProfile(member->ServerId, object());
}

}  // namespace KVQ::Social::Leagues
