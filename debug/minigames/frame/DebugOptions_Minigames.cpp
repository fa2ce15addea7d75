// Levels, checkpoints and ranks of the mini-game in play. Single games add rows of their own.

#include "debug/panel/DebugPage.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"

namespace {

using namespace KVQ::Minigames;

// Turns a method of MinigameManager into a button action that also updates the checkpoint slider.
// The step runs first, as the slider would otherwise be updated from the state before it.
auto AndShow(auto step) {
  return [step](MinigameManager& session) {
    (session.*step)();
    // There may be no slider at the moment, and then the step alone is enough.
    if (auto* const slider = MinigamesCheckpointSlider::Instance()) slider->UpdateUI();
  };
}

class DebugOptions_Minigames : public BrannochDebugOptionsParent<DebugOptions_Minigames> {
  void List(DebugRows& rows) override {
    rows.Back("Player");

    // Gives the three progress buttons the same condition and the same slider update. The
    // condition reads the manager directly, so it may only be asked while there is one.
    const auto progress = [&](const char* member, const char* label, int sort, auto step) {
      rows.Button(member, label, sort, AndShow(step))
          .Needs([] { return !MinigameManager::Instance()->IsInterrupted(); },
                 "Answer the game's window first.");
    };
    rows.In("Progress Hacks");
    progress("CompleteLevel", "Complete Level", 10, &MinigameManager::HandleLevelComplete);
    progress("FailLevel", "Fail Level", 11, &MinigameManager::HandleLevelFailed);
    progress("RestartLevel", "Restart Level", 12, &MinigameManager::HandleGameRestart);

    rows.In("Checkpoint");
    // The checkpoint rows hand over the manager's methods as they are, without AndShow and without
    // the condition on interruptions.
    rows.Shows("CheckPoint", "current:", -1, &MinigameManager::currentPlayerLevel);
    rows.Button("PlayerLevelUp1", "+1", 1, &MinigameManager::QAHACK_IncrementCheckpoint);
    rows.Button("PlayerLevelDown1", "-1", 1, &MinigameManager::QAHACK_DecrementCheckpoint);

    rows.In("Rank");
    // A lambda is needed because the name is a field of the rank that is returned, not a member of
    // the manager. The row has "0" to fall back on.
    rows.Shows("Rank", "current:", -1,
               [](MinigameManager& session) { return session.GetCurrentRank().rankName; })
        .Otherwise("0");
    rows.Button("PlayerRankUp1", "+1", 1, &MinigameManager::QAHACK_IncrementRank);
    rows.Button("PlayerRankDown1", "-1", 1, &MinigameManager::QAHACK_DecrementRank);

    rows.In("Continues");
    rows.Edits("FreeContinues", "Free Continues", 1, &MinigameManager::QAHACK_freeContinues);
  }
};

const DebugPage::Entry<DebugOptions_Minigames> page(kAllGames);

}  // namespace
