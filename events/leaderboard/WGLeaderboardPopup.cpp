#include "events/leaderboard/WGLeaderboardPopup.h"

#include "app/NotificationCenter.h"
#include "app/timing/FrameSkipper.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/leaderboard/LeaderboardEventHandler.h"
#include "events/leaderboard/LeaderboardViews.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/contests/ContestStyle.h"

using This = WGLeaderboardPopup;
using Handler = LeaderboardEventHandler;
static const auto described =
    Describe<This, Component>("WGLeaderboardPopup")
        .Required("rank", &This::rank)
        .Required("playerName", &This::playerName)
        .Required("apples", &This::apples)
        .Required("leaderboardEndsText", &This::leaderboardEndsText)
        .Required("remainingTime", &This::remainingTime)
        .Required("avatar", &This::avatar)
        .Required("membersView", &This::membersView)
        .Field("prizes", &This::prizes)
        .Field("leaders", &This::leaders)
        .Field("tab_disable_create", &This::tab_disable_create)
        .Function("OnGameEventHandlerProgress", &This::OnGameEventHandlerProgress);

void This::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnGameEventHandlerProgress");
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &This::RefreshRemainingTime};
  if (prizes) prizes->changed.Add(this, [this](bool) { HandlePrizesTabValueChanged(); });
}

void This::OnEnabled() {
  const std::string header =
      ContestStyle::OfThisGame().pluralName
          ? Localization::Localize("leaderboards_ends_upper", "LEADERBOARDS ENDS")
          : Localization::Localize("leaderboard_ends_upper", "LEADERBOARD ENDS");
  leaderboardEndsText->SetText(Contains(header, ":") ? header : header + ":");
  SetupPlayerInfo();
}

void This::OnGameEventHandlerProgress() {
  if (!running()) return;
  SetupPlayerInfo();
  membersView->DisplayMembers();
}

void This::SetupPlayerInfo() {
  Handler* const handler = Handler::Instance;
  if (!handler) return;
  LeaderboardPlayerInfo_Self& me = handler->playerInfo;
  const LeaderboardPlayerInfo* const entry = handler->OwnEntry();
  rank->SetText(handler->GetCurrentRankText());
  apples->SetText(Handler::ApplesText(me.apples()));
  avatar->Setup(handler->GetPlayerProfile());
  playerName->SetText(entry && me.rankIndex <= Handler::kListed ? entry->name() : me.name());
  me.notifyRankup = false;
}

void This::RefreshRemainingTime() {
  if (Handler::Instance) remainingTime->SetText(Handler::Instance->GetRemainingTime());
}

void This::HandlePrizesTabValueChanged() {
  if (leaders) leaders->SetSprite(tab_disable_create);
}

void This::Close() {
  Get<EventWindow>()->Close();
}
