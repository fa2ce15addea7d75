/*
 * Writes the club's points and ranks as text and lays the clubs of its tier along a track. News of
 * the club or the profile refreshes both, while news of the club list moves only the track. The
 * zones and the racers both take their positions from PlacesInTrack, so a change to the spacing
 * there moves them together. The racers are copied once, by the first UpdateRaceTrack, and from
 * then on only dressed anew, moved and hidden.
 */
#include "social/clubscreens/myclub/LeaguesUI_MyClubDetails.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/Ordinal.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ClubStyle.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/giving/WGClubMultiplierPopup.h"
#include "social/clubscreens/myclub/LeaguesUIClubRacerItem.h"
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"
#include "social/clubscreens/seasons/SeasonRules.h"

#include <algorithm>
#include <cmath>

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUI_MyClubDetails, Component) {
  REQUIRED(leaguePointsText, leaguePointsBonusText, leaguePointsTotalText,
           leaguePointsMultiplierText, myRankText, clubRankText, mySeasonPoints,
           increaseMultiplierButton, clubRacer, raceTrack, trackGround, redZone, greenZone,
           seasonRolloverInfo);
  FIELDS(tierDisplay, greenZoneFudge, redZoneFudge);
  Function("OnMyGuildUpdate", &LeaguesUI_MyClubDetails::Refresh);
  Function("OnMyProfileUpdate", &LeaguesUI_MyClubDetails::Refresh);
  Function("OnGuildListUpdate", &LeaguesUI_MyClubDetails::CheckRaceTrackUpdate);
}

void LeaguesUI_MyClubDetails::OnCreated() {
  using enum LeaguesNotifyType;
  Observe(this, {OnMyGuildUpdate, OnMyProfileUpdate, OnGuildListUpdate});
  increaseMultiplierButton->clicked.Add(
      this, &LeaguesUI_MyClubDetails::OnIncreaseMultiplierButtonClicked);
}

void LeaguesUI_MyClubDetails::Refresh() {
  UpdateUI();
  CheckRaceTrackUpdate();
}

void LeaguesUI_MyClubDetails::OnIncreaseMultiplierButtonClicked() {
  MetaGame().ShowPanelryMonolith<WGClubMultiplierPopup>();
}

// ---- the figures ----

static std::string MyPoints() {
  const Decimal& points = Clubs()->MyProfile()->leaguePoints;
  const WGSubscriptionManager* const tickets = WGSubscriptionManager::Instance();
  // The multiplier is only written beside the points, not worked into them: 50 points with a
  // multiplier of 2 read "50 x2". Without points or a subscription the plain number stands alone.
  const bool multiplied = ClubStyle::OfThisGame()().pointsTimesTicket && points > 0 && tickets &&
                          tickets->hasAnySubscription();
  return multiplied ? Format("{0} x{1}", AmountText(points), tickets->pointMultiplier())
                    : AmountText(points);
}

void LeaguesUI_MyClubDetails::UpdateUI() {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return;
  const Decimal total = club->LeaguePointsFinal();
  leaguePointsText->SetText(AmountText(club->LeaguePoints));
  leaguePointsTotalText->SetText(AmountText(total));
  // The bonus is what the final total adds to the plain points: 100 points and a total of 120 show
  // "+20".
  leaguePointsBonusText->SetText(Format("+{0}", AmountText(total - club->LeaguePoints)));
  leaguePointsMultiplierText->SetText(
      Format("x {0}", InPlayersLanguage(ToText(club->LeaguePointsMultiplier))));
  if (tierDisplay) tierDisplay->UpdateTierUI(club->tier);

  clubRankText->SetText(Format("{0} - {1}<size=45>{2}</size>",
                               Localization::Localize("club_rank_upper", "CLUB RANK"),
                               AmountText(club->rank), Ordinal::AddOrdinal(club->rank)));
  const int myRank = club->GetRankInGuildById(Clubs()->MyId);
  myRankText->SetText(Format("{0}{1} {2}", AmountText(myRank), Ordinal::AddOrdinal(myRank),
                             Localization::Localize("position_in_club", "IN CLUB")));
  // The colour tags are arguments like the number, so a translation can put its own words outside
  // the coloured part.
  mySeasonPoints->SetText(Format(Localization::Localize("my_season_league_pts_format", "{0}{1}{2}"),
                                 "<color=#FFFFFFFF>", MyPoints(), "</color>"));
}

// ---- the track ----

bool LeaguesUI_MyClubDetails::RacersOverlapping(float xPosA, float xPosB) {
  return std::abs(xPosA - xPosB) < 4.5f;
}

// Needs the clubs of the tier sorted with the best first, as it reads the highest and lowest
// totals from the two ends. With 500 at the front and 100 at the back, 200 points give (200 - 100)
// / (500 - 100) = 0.25. When the best has nothing or all are equal the result is 0, which also
// keeps the division from a zero divisor.
float LeaguesUI_MyClubDetails::CalculateRaceTrackBounds(const Decimal& points) {
  const std::vector<GuildPtr> clubs = Clubs()->GuildsInMyTier();
  if (clubs.empty()) return 0;
  const Decimal most = clubs.front()->LeaguePointsFinal(),
                least = clubs.back()->LeaguePointsFinal();
  if (most == 0 || most == least) return 0;
  return static_cast<float>(std::clamp(((points - least) / (most - least)).ToDouble(), 0., 1.));
}

Vec2 LeaguesUI_MyClubDetails::GetPosInTrack(const Decimal& points) const {
  return {raceTrack->width() * CalculateRaceTrackBounds(points), 0};
}

// Of the clubs of the tier, the best first. Points decide, but nobody stands on another: they stand
// by turns above and below the road, so each needs room beside the next but one.
std::vector<float> LeaguesUI_MyClubDetails::PlacesInTrack() const {
  constexpr float kRoom = 88;
  std::vector<float> places;
  for (const GuildPtr& club : Clubs()->GuildsInMyTier())
    places.push_back(GetPosInTrack(club->LeaguePointsFinal()).x);
  const int last = static_cast<int>(places.size()) - 1;
  // An empty list makes last -1 and must leave here before front() is read.
  if (last < 1 || places.front() == places.back()) return places;  // nobody has run yet
  // One side holds at most last / 2 + 1 clubs, and they must all fit. Fifteen clubs on a track 400
  // wide have 8 on one side, so the room shrinks from 88 to 50.
  const float room = std::min(kRoom, raceTrack->width() / static_cast<float>(last / 2 + 1));
  for (int i = 0; i <= last; ++i) {
    // First each club is pushed forward far enough to leave room for those behind it on its side,
    // then held back behind the one ahead. The second step can't undo the first, because the club
    // ahead was given one room more. With five clubs, a width of 300 and places 300, 290, 280, 10,
    // 0, the third moves back to 300 - 88 = 212 and the others stay.
    places[i] = std::max(places[i], room * static_cast<float>((last - i) / 2));
    if (i >= 2) places[i] = std::min(places[i], places[i - 2] - room);
  }
  return places;
}

void LeaguesUI_MyClubDetails::CheckRaceTrackUpdate() {
  const bool rolling = LeaguesManager::Instance()->IsInSeasonRollover;
  seasonRolloverInfo->SetActive(rolling);
  raceTrack->SetActive(!rolling);
  trackGround->SetActive(!rolling);
  // A routine is started only while this component runs. OnEnabled refreshes again, so news
  // skipped here is caught up then.
  if (!rolling && running()) StartRoutine(UpdateRaceTrack());
}

Routine LeaguesUI_MyClubDetails::UpdateRaceTrack() {
  // The copies stay hidden until PlaceRacers has dressed them a frame later. Later calls find the
  // list filled and go straight on.
  if (clubRacerList.empty()) {
    for (int i = 0; i < MAX_CLUBS; ++i) {
      SceneObject* const racer = SceneObject::Copy(clubRacer, raceTrack);
      racer->SetLayer(raceTrack->layer());
      racer->SetActive(false);
      clubRacerList.push_back(racer->Get<LeaguesUIClubRacerItem>());
    }
    co_await NextFrame();
  }
  // Read after the wait, since the player's club can change during that frame.
  if (const GuildPtr club = Clubs()->MyGuild()) {
    ShowZones(club->tier);
    PlaceRacers();
  }
}

// They reach to the last club that goes up and the first that goes down, and move with the racers.
void LeaguesUI_MyClubDetails::ShowZones(int tier) {
  std::vector<GuildPtr> clubs = Clubs()->GuildsInMyTier();
  // Sorts a copy, so that rank r is found at index r - 1. A rank beyond the end counts as 0
  // points, which hides the zone that depends on it.
  std::ranges::stable_sort(clubs, {}, &Guild::rank);
  const auto pointsOf = [&](int rank) {
    return rank <= std::ssize(clubs) ? clubs[rank - 1]->LeaguePointsFinal() : 0;
  };

  const Decimal up = pointsOf(SeasonRules::kLastPromoted),
                down = pointsOf(SeasonRules::kFirstDemoted);
  // The green zone needs three clubs, points for the last one promoted and a tier from which the
  // first can rise. The red one needs points for the first one demoted and a tier from which the
  // last place can fall.
  greenZone->SetActive(clubs.size() >= 3 && up != 0 && SeasonRules::Promoted(1, tier));
  redZone->SetActive(down != 0 && SeasonRules::Demoted(MAX_CLUBS, tier));
  const std::vector<float> places = PlacesInTrack();
  const auto placeOf = [&](int rank) { return rank <= std::ssize(places) ? places[rank - 1] : 0; };
  // The green zone covers what is left from its club to the end of the track: 800 wide, a place of
  // 600 and a fudge of 5 make 195. The lower bound keeps the width from going negative when that
  // club is close to the end. The red zone runs from the start instead, and its negative fudge
  // widens it: a place of 100 gives 105.
  greenZone->SetSize(
      {std::max(raceTrack->width() - placeOf(SeasonRules::kLastPromoted) - greenZoneFudge, 0.f),
       greenZone->height()});
  redZone->SetSize({placeOf(SeasonRules::kFirstDemoted) - redZoneFudge, redZone->height()});
}

// Of clubs in the same place the best shows, and always the player's own.
void LeaguesUI_MyClubDetails::PlaceRacers() {
  const std::vector<GuildPtr> clubs = Clubs()->GuildsInMyTier();
  const auto own = std::ranges::find(clubs, Clubs()->MyGuildServerId(), &Guild::ServerId);
  const std::vector<float> places = PlacesInTrack();
  const bool hasBegun = !places.empty() && places.front() != places.back();
  // Far enough from any place on the track that the first racer on each side is never taken for
  // overlapping.
  float lastShown[] = {-100, -100};  // above and below
  for (int i = 0; i < MAX_CLUBS; ++i) {
    SceneObject* const racer = clubRacerList[i]->object();
    // Racers are reused, so those left over from a fuller tier have to be hidden.
    if (i >= std::ssize(clubs)) {
      racer->SetActive(false);
      continue;
    }
    const Guild& club = *clubs[i];
    const bool yours = club.ServerId == Clubs()->MyGuildServerId();
    clubRacerList[i]->SetupUI(club.AvatarId, yours, i + 1, club.tier);
    // An even distance from the own club stands above, so that one always does. If it is at index
    // 4, then 3 and 5 are below, 2 and 6 above.
    clubRacerList[i]->Stand((own - clubs.begin() - i) % 2 == 0);  // the neighbours of the own below
    // A move still under way from the last update would pull against the new one.
    Tween::KillAll(racer);
    Tween::MoveAnchored(racer, {places[i], 0}, 0.6f);
    // Sides alternate by index, so i % 2 keeps one last place for each. Before the race has begun
    // all stand at one spot and share a single entry: the first racer shows, the rest are hidden,
    // except the own club.
    float& before = lastShown[hasBegun ? i % 2 : 0];
    racer->SetActive(yours || !RacersOverlapping(places[i], before));
    if (racer->active()) before = places[i];
  }
}

}  // namespace KVQ::Social::Leagues
