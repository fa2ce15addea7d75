// The ways to the clubs: the lobby's dock, the level and the feature menu.

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/entry/WGLeaguesLoadingPopup.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/stage/StagePart.h"

namespace KVQ::Social::Leagues {

static bool GameHasClubs() {
  return App::getGameEcon()->leaguesUnlockLevel != -1;
}

// Letter tiles, picture pairs, blocks and pets earn no points for a club.
static constexpr Games kClubGames = kAllGames.Except(GameId::Tilewhirl)
                                        .Except(GameId::Pairsnap)
                                        .Except(GameId::Timberlyn)
                                        .Except(GameId::Pawlexa);
// Hides by itself, as the server may tell only after a first start which games have clubs.
static const StagePart inDock(kClubGames, StagePart::Dock, 20, "social/clubscreens/entry/Lobby");
static const StagePart inLevel(kWordGames, StagePart::Counters, 30,
                               "social/clubscreens/entry/Level", GameHasClubs);

static void OnClickLeagueItem(WGFeatureMenu& menu) {
  if (menu.HasNoInternet()) return;
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::leagues_featuremenu_leagues_button;
  WGLeaguesLoadingPopup::Open();
  menu.Close();
}

static void SetupLeaguesItem(WGFeatureMenu& menu) {
  FeatureMenuItem* const item = GameHasClubs() ? menu.getNewItem() : nullptr;
  if (!item) return;
  const int level = App::getGameEcon()->leaguesUnlockLevel;
  item->Setup({.onClickAction = {&menu, [&menu] { OnClickLeagueItem(menu); }},
               .enabled = App::Player()->level() >= level,
               .itemSprite = "social/clubscreens/crest",
               .featureNameText = Localization::Localize("the_league_upper", "The League"),
               .featureUnlockLevel = level,
               .featureActionable =
                   LeaguesManager::IsAvailableAndInGuild() && Clubs()->SeasonRewardAmount > 0});
}

static const FeatureMenuEntry inMenu(kClubGames, FeatureMenuEntry::Leagues, SetupLeaguesItem);

}  // namespace KVQ::Social::Leagues
