// Levels, checkpoints and ranks of the mini-game in play. Single games add rows of their own.

#include "debug/panel/DebugPage.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"

namespace {

using namespace KVQ::Minigames;
using Manager = MinigameManager;

auto AndShow(auto step) {
  return [step](Manager& session) {
    (session.*step)();
    if (auto* const slider = MinigamesCheckpointSlider::Instance()) slider->UpdateUI();
  };
}

class DebugOptions_Minigames : public BrannochDebugOptionsParent<DebugOptions_Minigames> {
  void List(DebugRows& rows) override {
    rows.Back("Player");

    rows.In("Progress Hacks");
    rows.Button("CompleteLevel", "Complete Level", 10, AndShow(&Manager::HandleLevelComplete));
    rows.Button("FailLevel", "Fail Level", 11, AndShow(&Manager::HandleLevelFailed));
    rows.Button("RestartLevel", "Restart Level", 12, AndShow(&Manager::HandleGameRestart));

    rows.In("Checkpoint");
    rows.Shows("CheckPoint", "current:", -1, &Manager::currentPlayerLevel);
    rows.Button("PlayerLevelUp1", "+1", 1, &Manager::QAHACK_IncrementCheckpoint);
    rows.Button("PlayerLevelDown1", "-1", 1, &Manager::QAHACK_DecrementCheckpoint);

    rows.In("Rank");
    rows.Shows("Rank", "current:", -1,
               [](Manager& session) { return session.GetCurrentRank().rankName; })
        .Otherwise("0");
    rows.Button("PlayerRankUp1", "+1", 1, &Manager::QAHACK_IncrementRank);
    rows.Button("PlayerRankDown1", "-1", 1, &Manager::QAHACK_DecrementRank);

    rows.In("Continues");
    rows.Edits("FreeContinues", "Free Continues", 1, &Manager::QAHACK_freeContinues);
  }
};

const DebugPage::Entry<DebugOptions_Minigames> page(kAllGames);

}  // namespace
