/*
 * Plays the step from the last season's tier to the present one in timed phases. Enabling runs
 * Show, which displays the old tier; after 1.25 seconds NextPhase reveals the promotion or
 * demotion, and half a second later ShowNewRank puts up the present tier. With neither flag set,
 * NextPhase goes straight to ShowNewRank.
 */
#include "social/clubscreens/seasons/SeasonBegin_Window.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Ease.h"
#include "engine/scene/tweens/Tween.h"
#include "social/clubs/Guild.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"
#include "ui/audio/Play.h"

namespace KVQ::Social::Leagues {

DESCRIBE(SeasonBegin_Window, Component) {
  REQUIRED(tierDisplay, promotionGroup, demotionGroup);
}

void SeasonBegin_Window::Show() {
  const LeaguesDataController& clubs = *Clubs();
  wasPromoted = clubs.SeasonPromotion;
  wasDemoted = clubs.SeasonDemotion;
  if (const GuildPtr club = clubs.MyGuild()) {
    // A negative value means that no last season is recorded; the present tier then stands in.
    const int tier = clubs.LastSeasonTier < 0 ? club->tier : clubs.LastSeasonTier;
    tierDisplay->UpdateTierUI(tier);
    tierDisplay->UpdateRankUI(clubs.LastSeasonRank < 0 ? club->rank : clubs.LastSeasonRank, tier,
                              true);
  }
  promotionGroup->SetActive(false);
  demotionGroup->SetActive(false);
  // Phases left from an earlier Show must not run into this one.
  CancelTimers();
  After(1.25f, "NextPhase", {this, &SeasonBegin_Window::NextPhase});
}

void SeasonBegin_Window::NextPhase() {
  if (!wasPromoted && !wasDemoted) return ShowNewRank();
  promotionGroup->SetActive(wasPromoted);
  demotionGroup->SetActive(wasDemoted);
  Tween::Scale(wasPromoted ? promotionGroup : demotionGroup, 1, 0.25f)
      .From(Vec2{})
      .SetEase(Ease::kOutBack);
  PlaySound(wasPromoted ? "ClubFanfare" : "ClubDemoted");
  After(0.5f, "ShowNewRank", {this, &SeasonBegin_Window::ShowNewRank});
}

void SeasonBegin_Window::ShowNewRank() {
  const GuildPtr club = Clubs()->MyGuild();
  // The club may be gone by the time the timer fires; the old tier then stays in view.
  if (!club) return;
  tierDisplay->UpdateTierUI(club->tier);
  tierDisplay->UpdateRankUI(club->rank, club->tier, true);
  Tween::PunchScale(tierDisplay->object(), {0.25f, 0.25f}, 0.4f, 1);
}

void SeasonBegin_Window::OnDisabled() {
  CancelTimers();
  // The outcome is used up here, so a later opening doesn't announce it again.
  if (Clubs()) Clubs()->SeasonPromotion = Clubs()->SeasonDemotion = false;
}

}  // namespace KVQ::Social::Leagues
