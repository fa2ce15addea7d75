/*
 * Answers the app's questions that depend on the player, the scene or a package, for games with
 * coins, gems and stars. The methods work independently of each other, except that the three
 * counters share one helper for their place. Entering the clubs has an order to keep: the access
 * point and the action for the start are set before the loading popup is shown.
 */
#include "features/quizmeta/QuizMetaGameBehavior.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/WindowRoutes.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/clubscreens/entry/WGLeaguesBenefitsWindow.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/clubscreens/scene/LeaguesWindowManager.h"

// ---- clubs ----

bool QuizMetaGameBehavior::CanShowLeaguesJoinLeagueButton(std::string_view) const {
  // The club asked about plays no part: the button depends only on whether the player has a club
  // already.
  return BehaviorHooks::Get().playersClub().empty();
}

SceneObject* QuizMetaGameBehavior::OnLeaguesEntryButtonClicked() {
  using namespace KVQ::Social::Leagues;
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  // Any scene other than the game counts as the lobby.
  AmplitudePluginHelper::lastFeatureAccessPoint = getActiveSceneType() == SceneType::Game
                                                      ? leagues_gameplay_leagues_button
                                                      : leagues_lobby_theleague_button;
  // Set ahead of the loading popup, so that the action is in place whenever the clubs' UI starts.
  // A player with a club gets no such window.
  if (BehaviorHooks::Get().playersClub().empty())
    LeaguesUIManager::DoOnStart.Set(
        [] { LeaguesWindowManager::Instance()->ShowPanelryMonolith<WGLeaguesBenefitsWindow>(); });
  const Component* const loading =
      WindowRoutes::Windows().Show("WGLeaguesLoadingPopup", false, WindowRoutes::kMain);
  // Null when no popup came up.
  return loading ? loading->object() : nullptr;
}

// ---- money and store ----

Json QuizMetaGameBehavior::FilterSubscriptionDictionary(const Json& package) const {
  const bool golden = package["id"].Text() == "id_golden_ticket_subscription";
  if (!golden && package["id"].Text() != "id_silver_ticket_subscription") return package;
  Json priced = package;
  // A sale price is replaced only where there is one, so a package without a sale doesn't gain
  // one, while "initial" is written either way. A golden ticket on sale leaves with 16.99 and
  // 0.99, a silver one with 3.99 and 0. Other packages have returned unchanged above.
  if (priced.Has("sale_price")) priced.Set("sale_price", golden ? 16.99f : 3.99f);
  priced.Set("initial", golden ? 0.99f : 0.f);
  return priced;
}

static void PlaceInTopBar(SceneObject* view, float x) {
  // The anchor is the parent's top left corner, so x counts from the left edge and -67 lies below
  // the top one. The three counters differ only in x.
  view->SetAnchor({0, 1});
  view->SetAnchored({x, -67});
}

void QuizMetaGameBehavior::SetToCreditsStatViewPos(SceneObject* view) const {
  PlaceInTopBar(view, 267.75f);
}

void QuizMetaGameBehavior::SetToGemsStatViewPos(SceneObject* view) const {
  PlaceInTopBar(view, 593.5f);
}

void QuizMetaGameBehavior::SetToGoldenStatViewPos(SceneObject* view) const {
  PlaceInTopBar(view, 924.25f);
}

// ---- texts and tracking ----

std::string QuizMetaGameBehavior::GetGoldenAppleNameForGame() const {
  return Localization::Localize("stars_meta", "Stars");
}

std::string QuizMetaGameBehavior::NotifImgUrlDailyBonus() const {
  return ContentUrl("QZR_RPNS/QZR_PushNotifications_Generic-NoBanner.png");
}

void QuizMetaGameBehavior::AppendPurchaseTracking(Json& tracking, const Json& pm) const {
  tracking.Set("Current Gems", App::Player()->gems()).Set("Current Stars", App::Player()->stars());
  // Left out when the purchase brings no stars, rather than tracked as zero.
  if (const Decimal stars = pm["GoldenCurrency"].Decimal(); stars > 0)
    tracking.Set("Star Amount", stars);
}
