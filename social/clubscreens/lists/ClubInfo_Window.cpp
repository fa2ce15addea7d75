/*
 * Shows one club and lets the player join it or ask to. ShowGuild sets the id, asks the server for
 * the club and its members, and draws what is known already; the answers come back as
 * notifications that draw everything again. While the window is open OnUpdate repeats the request
 * at a fixed interval. A tap on the join button tests the conditions afresh and either explains
 * the refusal in a tooltip or hands the club to LeaguesManager and closes the window.
 */
#include "social/clubscreens/lists/ClubInfo_Window.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/ForeignText.h"
#include "common/Localization.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/lists/LeaguesUIGuildDisplay.h"
#include "social/clubscreens/members/LeaguesUIMembersView.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Social::Leagues {

DESCRIBE(ClubInfo_Window, Component) {
  REQUIRED(leaguePoints, activeMembers, vipRequirement, mottoText, requirementMetByYou, joinButton,
           joinButtonText, errorTooltip, errorTooltipMessage, membersView, infoDisplay);
  FIELDS(errorTooltipCurrencyImage);
  Function("OnMyGuildUpdate", &ClubInfo_Window::RefreshInfoAndMembers);
  Function("OnGuildListUpdate", &ClubInfo_Window::RefreshInfoAndMembers);
}

static bool MeetsRequirement(const Guild& guild) {
  return Clubs()->MyProfile()->goldenCurrency >= guild.requiredVIPLevel;
}

// A pending request counts only while the club still takes members by request; if it opens its
// doors, the button can be used again.
static bool Requested(const Guild& guild) {
  return guild.InviteRequired && Clubs()->MyProfile()->PendingGuildRequestId == guild.ServerId;
}

void ClubInfo_Window::OnCreated() {
  Observe(this, {LeaguesNotifyType::OnMyGuildUpdate, LeaguesNotifyType::OnGuildListUpdate});
  joinButton->OnConnectionClick.Add(this, &ClubInfo_Window::OnJoinGuildClick);
}

void ClubInfo_Window::OnEnabled() {
  RequestGuildUpdate();
  RefreshInfoAndMembers();  // the first answer may have come while it waited
}

void ClubInfo_Window::OnUpdate() {
  if (Time::now() > nextSlowRefresh) RequestGuildUpdate();
}

void ClubInfo_Window::OnDisabled() {
  // The action is taken out before it runs, so it runs once, and one that it sets itself for the
  // next hiding is kept.
  std::exchange(onHidden, {})();
  SetShown(errorTooltip, false);
}

void ClubInfo_Window::ShowGuild(int guildId) {
  guildIdToDisplay = guildId;
  RequestGuildUpdate();
  RefreshInfoAndMembers();
}

void ClubInfo_Window::RequestGuildUpdate() {
  // Leaves before the deadline moves. With no club chosen OnUpdate may therefore call this in
  // every frame once the deadline has passed, and no request is sent.
  if (guildIdToDisplay == -1) return;
  // Any request puts off the next one, so one made by ShowGuild or OnEnabled is not followed at
  // once by the timed one.
  nextSlowRefresh = Time::now() + LeaguesManager::SlowRefreshRequestInterval;
  Clubs()->GetGuildAndMembers(guildIdToDisplay);
}

void ClubInfo_Window::RefreshInfoAndMembers() {
  Refresh();
  infoDisplay->Refresh(guildIdToDisplay);
  membersView->Refresh(guildIdToDisplay);
}

void ClubInfo_Window::Refresh() {
  currentGuildId = guildIdToDisplay;
  const GuildPtr guild = Clubs()->GetGuild(currentGuildId);
  // A club not yet fetched leaves the labels as they are; the notification that follows its
  // arrival draws them.
  if (!guild) return;
  leaguePoints->SetText(AmountText(guild->LeaguePointsFinal()));
  mottoText->SetText(ForeignText(guild->Motto));
  activeMembers->SetText(Format("{0}/{1} {2}", guild->MemberCount, guild->maximumMembers,
                                Localization::Localize("members_upper", "MEMBERS")));

  // With the lock, the button of a club out of reach takes the tap and explains.
  const bool lock = MetaGame().supportsLeaguesLowPointJoinLock(), met = MeetsRequirement(*guild);
  const std::string needed = AmountText(guild->requiredVIPLevel);
  // Red marks a requirement that is not met, and only in games with the lock. Needing 10 with 7 in
  // hand gives a red 10 there and a plain 10 elsewhere.
  vipRequirement->SetText(lock && !met ? Format("<color=#D4513F>{0}</color>", needed) : needed);
  // Depends on there being a requirement at all, not on whether the player meets it.
  SetShown(requirementMetByYou, guild->requiredVIPLevel != 0);

  SetShown(joinButton, MetaGame().CanShowLeaguesJoinLeagueButton(ToText(guild->ServerId)));
  joinButton->SetInteractable((lock || met) && !Requested(*guild));
  joinButtonText->SetText(Requested(*guild) ? Localization::Localize("requested_upper", "REQUESTED")
                          : guild->InviteRequired
                              ? Localization::Localize("request_join", "REQUEST JOIN")
                              : Localization::Localize("join_club", "JOIN CLUB"));
}

void ClubInfo_Window::OnJoinGuildClick(bool connected) {
  if (!connected) return LeaguesUIManager::Instance()->ShowConnectionRequired();
  const GuildPtr guild = Clubs()->GetGuild(currentGuildId);
  if (!guild) return;
  // The tooltip serves all refusals, so its currency image is set before the first of them can be
  // shown; for a full club it is hidden again.
  SetShown(errorTooltipCurrencyImage,
           MetaGame().supportsLeaguesLowPointJoinLock() && !MeetsRequirement(*guild));
  // The first condition that fails gives the message. They are tested again here because the club
  // may have changed since the button was drawn. A club of 49 out of 50 passes the next test, one
  // of 50 does not.
  if (!MeetsRequirement(*guild))
    return Refuse(
        Format(Localization::Localize("clubs_item_requirement_not_met", "{0} requirement not met."),
               MetaGame().GetGoldenAppleNameForGame()));
  if (guild->MemberCount >= guild->maximumMembers)
    return Refuse(Localization::Localize("club_full", "Club is full!"));
  if (Requested(*guild))
    return Refuse(Localization::Localize("request_already_sent", "Request already sent!"));
  LeaguesManager::Instance()->OnLeaveGuildClicked(guild->ServerId, guild->InviteRequired);
  KVQWindow::CloseWindow(object());
}

void ClubInfo_Window::Refuse(const std::string& reason) {
  errorTooltipMessage->SetText(reason);
  errorTooltip->SetActive(true);
  // Brings a shake still running to its end, so that quick taps do not start the next from a
  // shifted place. The tooltip then stays until OnDisabled hides it.
  Tween::CompleteAll(errorTooltip);
  Tween::Shake(errorTooltip, Vec2{15, 0}, 0.3f);
}

}  // namespace KVQ::Social::Leagues
