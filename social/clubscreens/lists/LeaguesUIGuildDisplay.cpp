/*
 * Draws a club's badge from the data already held and turns a tap into opening that club. Refresh
 * may be called from outside with any id, or the badge follows the player's own club, when it is
 * enabled or when that club changes, as two flags decide. It sends no request for a club it cannot
 * find.
 */
#include "social/clubscreens/lists/LeaguesUIGuildDisplay.h"

#include "common/ForeignText.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"
#include "social/identity/AvatarConfig.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIGuildDisplay, Component) {
  REQUIRED(guildName, guildAvatar);
  FIELDS(guildTierDisplay, guildButton, defaultToMyGuildOnEnable, refreshOnMyGuildUpdate);
  FUNCTIONS(OnMyGuildUpdate);
}

// The page of a new club appears in the midst of the answer that describes it.
void LeaguesUIGuildDisplay::OnCreated() {
  if (guildButton) guildButton->clicked.Add(this, &LeaguesUIGuildDisplay::OnThisButtonClicked);
  if (refreshOnMyGuildUpdate) Observe(this, {LeaguesNotifyType::OnMyGuildUpdate});
}

void LeaguesUIGuildDisplay::OnEnabled() {
  if (defaultToMyGuildOnEnable) Refresh(Clubs()->MyProfile()->GuildServerId);
}

void LeaguesUIGuildDisplay::OnMyGuildUpdate() {
  if (refreshOnMyGuildUpdate) Refresh(Clubs()->MyProfile()->GuildServerId);
}

void LeaguesUIGuildDisplay::Refresh(int guildId) {
  const GuildPtr guild = Clubs()->GetGuild(guildId);
  // Returns before guildDisplaying changes, so the badge and the club a tap opens stay the same
  // one.
  if (!guild) return;
  guildDisplaying = guildId;
  guildName->SetText(ForeignText(guild->Name));
  guildAvatar->SetSprite(
      LeaguesUIManager::guildAvatarHandler().GetAvatarSpriteByID(guild->AvatarId));
  if (guildTierDisplay) guildTierDisplay->Refresh(guildId);
}

void LeaguesUIGuildDisplay::OnThisButtonClicked() {
  // An action set by the owner replaces the usual opening altogether, and then no scene is needed.
  if (OnGuildDisplayClicked) return OnGuildDisplayClicked();
  if (auto* const scene = LeaguesUIManager::Instance()) scene->ShowGuildInfoPopup(guildDisplaying);
}

void LeaguesUIGuildDisplay::SetButtonInteractable(bool isInteractable) {
  if (guildButton) guildButton->SetInteractable(isInteractable);
}

}  // namespace KVQ::Social::Leagues
