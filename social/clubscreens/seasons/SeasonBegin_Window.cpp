#include "social/clubscreens/seasons/SeasonBegin_Window.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Ease.h"
#include "engine/scene/tweens/Tween.h"
#include "social/clubs/Guild.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"

namespace KVQ::Social::Leagues {

using This = SeasonBegin_Window;

static const auto described = Describe<This, Component>("SeasonBegin_Window")
                                  .Required("tierDisplay", &This::tierDisplay)
                                  .Required("promotionGroup", &This::promotionGroup)
                                  .Required("demotionGroup", &This::demotionGroup);

void This::Show() {
  const LeaguesDataController& clubs = *Clubs();
  wasPromoted = clubs.SeasonPromotion;
  wasDemoted = clubs.SeasonDemotion;
  if (const GuildPtr club = clubs.MyGuild()) {
    const int tier = clubs.LastSeasonTier < 0 ? club->tier : clubs.LastSeasonTier;
    tierDisplay->UpdateTierUI(tier);
    tierDisplay->UpdateRankUI(clubs.LastSeasonRank < 0 ? club->rank : clubs.LastSeasonRank, tier,
                              true);
  }
  promotionGroup->SetActive(false);
  demotionGroup->SetActive(false);
  CancelTimers();
  After(1.25f, "NextPhase", {this, &This::NextPhase});
}

void This::NextPhase() {
  if (!wasPromoted && !wasDemoted) return ShowNewRank();
  promotionGroup->SetActive(wasPromoted);
  demotionGroup->SetActive(wasDemoted);
  Tween::Scale(wasPromoted ? promotionGroup : demotionGroup, 1, 0.25f)
      .From(Vec2{})
      .SetEase(Ease::kOutBack);
  PlaySound(wasPromoted ? "ClubFanfare" : "ClubDemoted");
  After(0.5f, "ShowNewRank", {this, &This::ShowNewRank});
}

void This::ShowNewRank() {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return;
  tierDisplay->UpdateTierUI(club->tier);
  tierDisplay->UpdateRankUI(club->rank, club->tier, true);
  Tween::PunchScale(tierDisplay->object(), {0.25f, 0.25f}, 0.4f, 1);
}

void This::OnDisabled() {
  CancelTimers();
  if (Clubs()) Clubs()->SeasonPromotion = Clubs()->SeasonDemotion = false;
}

}  // namespace KVQ::Social::Leagues
