#include "social/clubscreens/lists/LeaguesUIGuildGridItem.h"

#include "common/AmountText.h"
#include "common/MetricSystem.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubscreens/ForeignText.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"
#include "social/clubscreens/seasons/SeasonRules.h"
#include "social/identity/AvatarConfig.h"

namespace KVQ::Social::Leagues {

using This = LeaguesUIGuildGridItem;

static const auto described = Describe<This, Component>("LeaguesUIGuildGridItem")
                                  .Required("bgImage", &This::bgImage)
                                  .Required("bgTileImage", &This::bgTileImage)
                                  .Field("you", &This::you)
                                  .Field("notYou", &This::notYou)
                                  .Field("youBG", &This::youBG)
                                  .Field("notYouBG", &This::notYouBG)
                                  .Field("GuildImage", &This::GuildImage)
                                  .Required("GuildNameText", &This::GuildNameText)
                                  .Required("GuildMemberCountText", &This::GuildMemberCountText)
                                  .Required("LeaguePointsAmount", &This::LeaguePointsAmount)
                                  .Required("Rank", &This::Rank)
                                  .Required("GuildTierText", &This::GuildTierText)
                                  .Required("GuildTierRuneslate", &This::GuildTierRuneslate)
                                  .Required("league_points_section", &This::league_points_section)
                                  .Required("member_count_section", &This::member_count_section)
                                  .Required("tierSection", &This::tierSection)
                                  .Required("RankPropnode", &This::RankPropnode)
                                  .Field("normalColor", &This::normalColor)
                                  .Field("promotionColor", &This::promotionColor)
                                  .Field("demotionColor", &This::demotionColor)
                                  .Field("YourClubObject", &This::YourClubObject)
                                  .Field("up_arrow_promotion", &This::up_arrow_promotion)
                                  .Field("down_arrow_demotion", &This::down_arrow_demotion)
                                  .Field("seasonRewardPointsText", &This::seasonRewardPointsText)
                                  .Function("OnClickGuildItem", &This::OnClickGuildItem)
                                  .Function("OnClick_JoinButton", &This::OnClick_JoinButton)
                                  .Function("OnClick_IgnoreButton", &This::OnClick_IgnoreButton);

void This::UpdateUIFromGuild(int guildId, bool rankingView, bool showMemberCount,
                             int finalSeasonRank) {
  UpdateUIFromGuild(guildId == -1 ? nullptr : Clubs()->GetGuild(guildId), rankingView,
                    showMemberCount, finalSeasonRank);
}

void This::UpdateUIFromGuild(const GuildPtr& guild, bool rankingView, bool showMemberCount,
                             int finalSeasonRank) {
  object()->SetActive(guild != nullptr);
  if (!guild) return;
  guildDisplaying = guild->ServerId;
  if (GuildImage)
    GuildImage->SetSprite(
        LeaguesUIManager::guildAvatarHandler().GetAvatarSpriteByID(guild->AvatarId));
  GuildNameText->SetText(ForeignText(guild->Name));
  GuildMemberCountText->SetText(ToText(guild->MemberCount));
  member_count_section->SetActive(showMemberCount && !rankingView);
  league_points_section->SetActive(rankingView);
  tierSection->SetActive(!rankingView);
  RankPropnode->SetActive(false);

  if (rankingView) {
    LeaguePointsAmount->SetText(AmountText(guild->LeaguePointsFinal()));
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

void This::ShowRank(int rank, int tier) {
  const bool up = SeasonRules::Promoted(rank, tier), down = SeasonRules::Demoted(rank, tier);
  SetShown(up_arrow_promotion, up);
  SetShown(down_arrow_demotion, down);
  const Color& color = up ? promotionColor : down ? demotionColor : normalColor;
  Rank->SetText(Format("<color=#{0}>{1}</color>", MetricSystem::ColorToHex(color), rank));
  RankPropnode->SetActive(true);
}

void This::ShowWhose() {
  const bool mine = guildDisplaying == Clubs()->MyGuildServerId();
  // Below the name there is room for one line.
  YourClubObject->SetActive(mine);
  if (mine) tierSection->SetActive(false);
  if (mine) clickable = true;
  bgImage->SetSprite(mine ? you : notYou);
  bgTileImage->SetSprite(mine ? youBG : notYouBG);
}

void This::OnClickGuildItem() {
  if (auto* const scene = LeaguesUIManager::Instance(); scene && clickable)
    scene->ShowGuildInfoPopup(guildDisplaying);
}

void This::OnClick_JoinButton() {
  Clubs()->RespondToClubInvite(guildDisplaying, true);
}

void This::OnClick_IgnoreButton() {
  Clubs()->RespondToClubInvite(guildDisplaying, false);
  Clubs()->RemoveGuildInviteById(guildDisplaying);
  object()->SetActive(false);
}

}  // namespace KVQ::Social::Leagues
