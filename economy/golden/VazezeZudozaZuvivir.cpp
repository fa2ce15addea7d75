/*
 * Credits golden apples to the player's stars. Rewards of the two kinds in won go through Win to
 * CreditBalance, which adds the ticket's bonus, explains the apples if that is still due, raises
 * the balance, tracks the gain and finally raises OnAppleAwarded. Whether the explanation has been
 * shown is kept in CKeystash.
 */
#include "economy/golden/VazezeZudozaZuvivir.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/WindowRoutes.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/golden/WGGoldenApplesInfoPopup.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <climits>

static const GameManager<VazezeZudozaZuvivir> vazezeZudozaZuvivirManager(kAllGames, "GoldenApples",
                                                                         30);

// Unlike what is bought it counts for clubs and events. A ticket adds to the first.
template <bool kIgnoresTicket>
static void Win(const Decimal& amount, const Rewards::Reason& reason) {
  // Without an instance nothing is credited.
  if (auto* const bank = VazezeZudozaZuvivir::Instance())
    bank->CreditBalance(amount.ToInt(), reason.source, kIgnoresTicket, reason.subSource, false,
                        reason.facts);
}
static const Rewards::Kind won[] = {
    {kAllGames, "golden_won", &Win<false>, {"won_golden", "{0} #currency", "{0} #currency_s"}},
    {kAllGames, "golden_plain", &Win<true>, {"won_golden", "{0} #currency", "{0} #currency_s"}},
};

static constexpr std::string_view kShownKey = "gaFtuxShown";

Event<int>& VazezeZudozaZuvivir::OnAppleAwarded = PerWorld();

void VazezeZudozaZuvivir::CreditBalance(int earnedAmount, std::string_view source,
                                        bool ignoreSubscriptionBonus, std::string_view subSource,
                                        bool skipTrack, const Json& additionalParam) {
  int amount = earnedAmount;
  // While multiplierInForce is true the ticket is already part of that multiplier, and adding it
  // here would count it twice. Otherwise 10 apples with a factor of 2 become 20.
  if (!ignoreSubscriptionBonus && !GoldenHooks::Get().multiplierInForce())
    amount += GoldenHooks::TicketBonus(earnedAmount);

  Player& player = *App::Player();
  if (!goldenAppleFtuxShown() &&
      GameEcon::IsEnabledAndLevelMet(player.level(), App::getGameEcon()->goldenAppleFtuxLevel)) {
    // The flag is set only once the popup could be shown; until then each later credit tries
    // again.
    if (WindowRoutes::Windows().Find() && MetaGame().ShowPanelryMonolith<WGGoldenApplesInfoPopup>())
      SetGoldenAppleFtuxShown();
  }
  // The sum is made in 64 bits, since in int it could overflow before the cap applied. A balance
  // of 2147483640 plus 10 stops at 2147483647.
  player.SetStars(static_cast<int>(std::min<int64_t>(int64_t{player.stars()} + amount, INT_MAX)));
  // The tracked amount includes the ticket's bonus. An empty source, like skipTrack, leaves the
  // gain untracked but still credited.
  if (!source.empty() && !skipTrack)
    player.TrackNonCoinReward(source, subSource, "Golden Currency", ToText(amount),
                              additionalParam);
  // Comes after SetStars, so a listener that reads the player's stars finds the new balance.
  OnAppleAwarded(amount);
}

bool VazezeZudozaZuvivir::goldenAppleFtuxShown() const {
  return CKeystash::GetBool(kShownKey);
}

void VazezeZudozaZuvivir::SetGoldenAppleFtuxShown() {
  CKeystash::SetBool(kShownKey, true);
}

bool VazezeZudozaZuvivir::GoldenAppleFtuxShow() {
  // Also false when there is no instance, so false does not prove that the explanation is still
  // due.
  return Instance() && Instance()->goldenAppleFtuxShown();
}
