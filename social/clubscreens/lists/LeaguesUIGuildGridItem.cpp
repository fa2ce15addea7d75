/*
 * Fills one row of a club list, either as a ranking with points, rank and arrows or as a plain
 * entry with tier and member count. The row is hidden when there is no club to show. The id kept
 * from the last fill is what the click handlers act on, whether they open the club, accept its
 * invitation or turn it down.
 */
#include "social/clubscreens/lists/LeaguesUIGuildGridItem.h"

#include "common/AmountText.h"
#include "common/ForeignText.h"
#include "common/MetricSystem.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"
#include "social/clubscreens/seasons/SeasonRules.h"
#include "social/identity/AvatarConfig.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIGuildGridItem, Component) {
  REQUIRED(bgImage, bgTileImage, GuildNameText, GuildMemberCountText, LeaguePointsAmount, Rank,
           GuildTierText, GuildTierRuneslate, league_points_section, member_count_section,
           tierSection, RankPropnode);
  FIELDS(you, notYou, youBG, notYouBG, GuildImage, normalColor, promotionColor, demotionColor,
         YourClubObject, up_arrow_promotion, down_arrow_demotion, seasonRewardPointsText);
  FUNCTIONS(OnClickGuildItem, OnClick_JoinButton, OnClick_IgnoreButton);
}

void LeaguesUIGuildGridItem::UpdateUIFromGuild(int guildId, bool rankingView, bool showMemberCount,
                                               int finalSeasonRank) {
  // An id of -1 stands for an empty row and is not looked up; a club that is not found ends the
  // same way, as a hidden row.
  UpdateUIFromGuild(guildId == -1 ? nullptr : Clubs()->GetGuild(guildId), rankingView,
                    showMemberCount, finalSeasonRank);
}

void LeaguesUIGuildGridItem::UpdateUIFromGuild(const GuildPtr& guild, bool rankingView,
                                               bool showMemberCount, int finalSeasonRank) {
  object()->SetActive(guild != nullptr);
  if (!guild) return;
  guildDisplaying = guild->ServerId;
  if (GuildImage)
    GuildImage->SetSprite(
        LeaguesUIManager::guildAvatarHandler().GetAvatarSpriteByID(guild->AvatarId));
  GuildNameText->SetText(ForeignText(guild->Name));
  GuildMemberCountText->SetText(ToText(guild->MemberCount));
  // Sections are set both ways on each fill, so a row used before for the other view keeps nothing
  // of it. A ranking leaves out the member count even if it was asked for.
  member_count_section->SetActive(showMemberCount && !rankingView);
  league_points_section->SetActive(rankingView);
  tierSection->SetActive(!rankingView);
  RankPropnode->SetActive(false);

  if (rankingView) {
    LeaguePointsAmount->SetText(AmountText(guild->LeaguePointsFinal()));
    // Here finalSeasonRank serves as a switch only: from 0 upwards the club's tier of last season
    // is used in place of its present one, for the reward as well as for the arrows.
    const bool lastSeason = finalSeasonRank >= 0;
    const int tier = lastSeason ? Clubs()->LastSeasonTier : guild->tier;
    if (lastSeason && !seasonRewardPointsText) return;
    if (lastSeason)
      seasonRewardPointsText->SetText(AmountText(SeasonRules::Reward(guild->rank, tier)));
    ShowRank(guild->rank, tier);
  } else {
    LeaguesUIGuildTierDisplay::ShowTier(guild->tier, *GuildTierText, *GuildTierRuneslate);
  }
  if (YourClubObject) ShowWhose();
}

void LeaguesUIGuildGridItem::ShowRank(int rank, int tier) {
  // What a rank means depends on the tier, so the two must belong to the same season. Should both
  // tests hold, the promotion colour wins.
  const bool up = SeasonRules::Promoted(rank, tier), down = SeasonRules::Demoted(rank, tier);
  SetShown(up_arrow_promotion, up);
  SetShown(down_arrow_demotion, down);
  const Color& color = up ? promotionColor : down ? demotionColor : normalColor;
  Rank->SetText(Format("<color=#{0}>{1}</color>", MetricSystem::ColorToHex(color), rank));
  RankPropnode->SetActive(true);
}

// Must run after the sections are set, since it hides the tier again for the player's own club to
// make room for its label. The sprites are set for other clubs too, which clears the highlight
// from a row used before.
void LeaguesUIGuildGridItem::ShowWhose() {
  const bool mine = guildDisplaying == Clubs()->MyGuildServerId();
  // Below the name there is room for one line.
  YourClubObject->SetActive(mine);
  if (mine) tierSection->SetActive(false);
  if (mine) clickable = true;
  bgImage->SetSprite(mine ? you : notYou);
  bgTileImage->SetSprite(mine ? youBG : notYouBG);
}

void LeaguesUIGuildGridItem::OnClickGuildItem() {
  // The scene may be gone, and a row that is not clickable swallows the tap.
  if (auto* const scene = LeaguesUIManager::Instance(); scene && clickable)
    scene->ShowGuildInfoPopup(guildDisplaying);
}

void LeaguesUIGuildGridItem::OnClick_JoinButton() {
  LeaguesManager::Instance()->AcceptInvitation(guildDisplaying);
}

void LeaguesUIGuildGridItem::OnClick_IgnoreButton() {
  // The refusal goes out first, then the invitation is dropped from the local list and the row
  // hidden at once, without waiting for an answer.
  Clubs()->RespondToClubInvite(guildDisplaying, false);
  Clubs()->RemoveGuildInviteById(guildDisplaying);
  object()->SetActive(false);
}

}  // namespace KVQ::Social::Leagues
