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

    const auto progress = [&](const char* member, const char* label, int sort, auto step) {
      rows.Button(member, label, sort, AndShow(step))
          .Needs([] { return !Manager::Instance()->IsInterrupted(); },
                 "Answer the game's window first.");
    };
    rows.In("Progress Hacks");
    progress("CompleteLevel", "Complete Level", 10, &Manager::HandleLevelComplete);
    progress("FailLevel", "Fail Level", 11, &Manager::HandleLevelFailed);
    progress("RestartLevel", "Restart Level", 12, &Manager::HandleGameRestart);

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
