#include "social/clubscreens/lists/LeaguesUIGuildDisplay.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ForeignText.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"
#include "social/identity/AvatarConfig.h"

namespace KVQ::Social::Leagues {

using This = LeaguesUIGuildDisplay;

static const auto described =
    Describe<This, Component>("LeaguesUIGuildDisplay")
        .Required("guildName", &This::guildName)
        .Required("guildAvatar", &This::guildAvatar)
        .Field("guildTierDisplay", &This::guildTierDisplay)
        .Field("guildButton", &This::guildButton)
        .Field("defaultToMyGuildOnEnable", &This::defaultToMyGuildOnEnable)
        .Field("refreshOnMyGuildUpdate", &This::refreshOnMyGuildUpdate)
        .Function("OnMyGuildUpdate", &This::OnMyGuildUpdate);

// The page of a new club appears in the midst of the answer that describes it.
void This::OnCreated() {
  if (guildButton) guildButton->clicked.Add(this, &This::OnThisButtonClicked);
  if (refreshOnMyGuildUpdate) Observe(this, {LeaguesNotifyType::OnMyGuildUpdate});
}

void This::OnEnabled() {
  if (defaultToMyGuildOnEnable) Refresh(Clubs()->MyProfile()->GuildServerId);
}

void This::OnMyGuildUpdate() {
  if (refreshOnMyGuildUpdate) Refresh(Clubs()->MyProfile()->GuildServerId);
}

void This::Refresh(int guildId) {
  const GuildPtr guild = Clubs()->GetGuild(guildId);
  if (!guild) return;
  guildDisplaying = guildId;
  guildName->SetText(ForeignText(guild->Name));
  guildAvatar->SetSprite(
      LeaguesUIManager::guildAvatarHandler().GetAvatarSpriteByID(guild->AvatarId));
  if (guildTierDisplay) guildTierDisplay->Refresh(guildId);
}

void This::OnThisButtonClicked() {
  if (OnGuildDisplayClicked) return OnGuildDisplayClicked();
  if (auto* const scene = LeaguesUIManager::Instance()) scene->ShowGuildInfoPopup(guildDisplaying);
}

void This::SetButtonInteractable(bool isInteractable) {
  if (guildButton) guildButton->SetInteractable(isInteractable);
}

}  // namespace KVQ::Social::Leagues
