#pragma once
// One club in a list: with its tier and members, or in a ranking with its rank and points.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"
#include "social/clubs/Guild.h"

namespace KVQ::Social::Leagues {

class LeaguesUIGuildGridItem : public Component {
 public:
  Ref<Image> bgImage, bgTileImage;
  SpriteRef you, notYou, youBG, notYouBG;  // for those two
  Ref<Image> GuildImage;                   // optional
  Ref<Label> GuildNameText, GuildMemberCountText, LeaguePointsAmount, Rank;
  Ref<Label> GuildTierText, GuildTierRuneslate;
  Ref<SceneObject> league_points_section, member_count_section, tierSection, RankPropnode;
  Color normalColor{1, 1, 1, 1}, promotionColor{0, 1, 1 / 255.f, 1},
      demotionColor{253 / 255.f, 0, 0, 1};
  // Each of these may be missing.
  Ref<SceneObject> YourClubObject, up_arrow_promotion, down_arrow_demotion;
  Ref<Label> seasonRewardPointsText;

  // Without a club the row hides. `finalSeasonRank` is -1 but in the ranking of the last season.
  void UpdateUIFromGuild(int guildId, bool rankingView, bool showMemberCount, int finalSeasonRank);
  void UpdateUIFromGuild(const GuildPtr& guild, bool rankingView, bool showMemberCount,
                         int finalSeasonRank);
  void SetClickable(bool takesTaps) { clickable = takesTaps; }

  void OnClickGuildItem();
  // For an invitation.
  void OnClick_JoinButton();
  void OnClick_IgnoreButton();

 private:
  void ShowRank(int rank, int tier);
  void ShowWhose();

  int guildDisplaying = -1;
  bool clickable = true;
};

}  // namespace KVQ::Social::Leagues
