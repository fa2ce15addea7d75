/*
 * Shows the player's stars as golden apples and keeps the counter hidden while there are none.
 * UpdateBalance lets the base class change the amount, then shows, hides or fades in the
 * arrivesWithFirst group. Two stage parts place the same template, one among the counters and one
 * in the lobby.
 */
#include "economy/golden/GoldenApplesStatView.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "economy/golden/WGGoldenApplesInfoPopup.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "ui/stage/StagePart.h"

DESCRIBE(GoldenApplesStatView, CurrencyStatView) {
  FIELDS(arrivesWithFirst);
  FUNCTIONS(OnStarsUpdated);
}

// This part depends on multiplierInForce being false; the lobby part below has no such condition.
static const StagePart apples(kAllGames.Except(GameId::Groveline), StagePart::Counters, 10,
                              "economy/golden/Apples",
                              [] { return !GoldenHooks::Get().multiplierInForce(); });
static const StagePart goldenApplesStatViewInLobby(kAllGames, StagePart::LobbyCounters, 20,
                                                   "economy/golden/Apples");

void GoldenApplesStatView::UpdateBalance(bool instantly) {
  CurrencyStatView::UpdateBalance(instantly);
  if (!arrivesWithFirst) return;
  // blocksInput doubles as the memory of whether the counter was shown, so it must be read before
  // it is set. The real balance decides here, not artificalTargetBalance.
  const bool wasShown = arrivesWithFirst->blocksInput(), shown = GetCountUpBalance() > 0;
  arrivesWithFirst->SetBlocksInput(shown);
  // Hiding is immediate even when the change is animated.
  if (instantly || !shown) return arrivesWithFirst->SetAlpha(shown ? 1 : 0);
  // Going from 0 to 3 apples plays the entrance below; going from 3 to 5 stops here.
  if (wasShown) return;
  SceneObject* const counter = arrivesWithFirst->object();
  Tween::Alpha(counter, 1, 0.18f);
  // kOutBack carries the scale a little past 1 before it settles.
  Tween::Scale(counter, 1, 0.25f).From(0.6f).SetEase(Ease::kOutBack);
}

// Above the window that the counter may stand in: queued behind it, the answer would come too late.
void GoldenApplesStatView::OnTouchAreaClicked() {
  MetaGame().ShowPanelryFlyOut<WGGoldenApplesInfoPopup>();
}

std::string_view GoldenApplesStatView::GetBalanceUpdateNotificationName() const {
  return VazezeZudozaZuvivir::ON_BALANCE_UPDATE;
}

Decimal GoldenApplesStatView::GetCountUpBalance() const {
  return App::Player()->stars();
}
