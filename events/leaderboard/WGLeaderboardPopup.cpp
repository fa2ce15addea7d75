/*
 * Keeps the open window in step with the handler by two routes: a notification refreshes the
 * player's standing and the list, and a FrameSkipper refreshes the remaining time. The second
 * route also notices when a result waits, and then replaces this window with the final one. The
 * handler is fetched anew on each refresh, since it may be gone by then.
 */
#include "events/leaderboard/WGLeaderboardPopup.h"

#include "app/NotificationCenter.h"
#include "app/timing/FrameSkipper.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/leaderboard/LeaderboardEventHandler.h"
#include "events/leaderboard/LeaderboardViews.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/contests/ContestStyle.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGLeaderboardPopup, EventPopup) {
  REQUIRED(rank, playerName, apples, leaderboardEndsText, remainingTime, avatar, membersView);
  FIELDS(prizes, leaders, tab_disable_create);
  // The observer in OnCreated is registered by this name as text, so the two spellings must change
  // together.
  FUNCTIONS(OnGameEventHandlerProgress);
}

void WGLeaderboardPopup::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnGameEventHandlerProgress");
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &WGLeaderboardPopup::RefreshRemainingTime};
  if (prizes) prizes->changed.Add(this, [this](bool) { HandlePrizesTabValueChanged(); });
}

void WGLeaderboardPopup::OnEnabled() {
  const std::string header =
      ContestStyle::OfThisGame()().pluralName
          ? Localization::Localize("leaderboards_ends_upper", "LEADERBOARDS ENDS")
          : Localization::Localize("leaderboard_ends_upper", "LEADERBOARD ENDS");
  leaderboardEndsText->SetText(Localization::WithColon(header));
  SetupPlayerInfo();
}

void WGLeaderboardPopup::OnGameEventHandlerProgress() {
  // A notification may arrive while the window isn't running; OnEnabled reads the player's
  // standing afresh at the next opening.
  if (!running()) return;
  SetupPlayerInfo();
  membersView->DisplayMembers();
}

void WGLeaderboardPopup::SetupPlayerInfo() {
  LeaderboardEventHandler* const handler = LeaderboardEventHandler::Instance;
  if (!handler) return;
  LeaderboardPlayerInfo_Self& me = handler->playerInfo;
  const LeaderboardPlayerInfo* const entry = handler->OwnEntry();
  rank->SetText(handler->GetCurrentRankText());
  apples->SetText(LeaderboardEventHandler::ApplesText(me.apples()));
  avatar->Setup(handler->GetPlayerProfile());
  // Within the first 100 the name is the one in the ranked list; at rankIndex 101, or without an
  // entry, it is the player's own profile name.
  playerName->SetText(entry && me.rankIndex <= LeaderboardEventHandler::kListed ? entry->name()
                                                                                : me.name());
  // Whoever sees the standing here needs no separate notice of the new rank, also when it changes
  // while the window is open.
  me.notifyRankup = false;
}

void WGLeaderboardPopup::RefreshRemainingTime() {
  LeaderboardEventHandler* const handler = LeaderboardEventHandler::Instance;
  if (!handler) return;
  remainingTime->SetText(handler->GetRemainingTime());
  // ResultWaits stays true until the reward is marked, so without the check for leaving, each
  // further refresh during the closing would ask for the final window again.
  if (!handler->ResultWaits() || Get<KVQWindow>()->leaving()) return;
  Close();
  handler->ShowLeaderboardCompletePopup();
}

// Runs when the toggle goes on and when it goes off, and sets the same picture both times.
void WGLeaderboardPopup::HandlePrizesTabValueChanged() {
  if (leaders) leaders->SetSprite(tab_disable_create);
}
