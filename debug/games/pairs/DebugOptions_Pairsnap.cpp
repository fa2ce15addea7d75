// The home page of the picture-pair game.

#include "debug/pages/HomeRows.h"
#include "debug/panel/DebugPage.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/play/PSQGameplayController.h"

namespace {

using namespace KVQ::Pairsnap;

// Lays out the pair game's page, whose buttons act on the board, gameplay, chest and collection
// controllers. Conditions decide whether a button may run, and each comes with the text for a
// refusal. The bomb and the timer ask whether play is going on, whereas completing the level only
// asks that it isn't completed yet. The chest buttons carry no condition.
bool IsPlaying() {
  return PSQGameplayController::Instance()->IsPlaying();
}

// Tests the instance first, so without a gameplay controller the answer is false; with one, any
// state but Completed counts as unwon.
bool IsUnwon() {
  return PSQGameplayController::Instance() && PSQGameplayController::Instance()->CurrentState() !=
                                                  PSQGameplayController::State::Completed;
}

std::string ChestProgress(PSQTreasureChestController& chest) {
  // With 40 stars of 100 required this gives 40/100; the requirement comes from the economy data,
  // not from the chest.
  return Format("{0}/{1}", chest.CurrentStars, PSQDataController::Instance()->Econ().ChestStarReq);
}

void CompleteCollection(PSQCollectionsManager& collections) {
  // The index comes from the current level, so this needs a gameplay controller. The row's
  // condition passes Instance itself, whose null pointer counts as no.
  collections.HACK_CompleteCollection(
      PSQGameplayController::Instance()->CurrentLevel.imageSetIndex);
}

class DebugOptions_Pairsnap : public BrannochDebugOptionsParent<DebugOptions_Pairsnap> {
  void List(DebugRows& rows) override {
    constexpr const char* kOver = "The level is over.";
    ListHomeRows(rows);
    rows.AsOnMain("GenericUIs", 5);

    rows.In("Game");
    rows.Button("GrantExtraWord", "Grant A Match", 100, &PSQBoardController::Hack_GrantMatch)
        .Needs([] { return PSQBoardController::Instance()->IsReady(); },
               "The board takes no match now.");
    rows.Button("GrantExplosion", "We Have Explosion", 102,
                &PSQGameplayController::QA_HACK_ExplodeBomb)
        .Needs(IsPlaying, kOver);
    rows.Button("TimeRemaing5", "Set 5 secs remaining", 103,
                [](PSQGameplayController& game) { game.QA_HACK_SetTime(5); })
        .Needs(IsPlaying, kOver);
    rows.AsOnMain("CompleteLevel", 105).Needs(IsUnwon, kOver);
    rows.AsOnMain("DailyBonus", 113);
    rows.AsOnMain("DisplayLevelInfo", 113);

    rows.In("Chest Reward");
    rows.Shows("ChestRewards", "Rewards: ", 200, &PSQTreasureChestController::TotalRewards);
    rows.Button("AddChestReward", "+1 Chest Reward", 201,
                [](PSQTreasureChestController& chest) { chest.AddChestReward(1); });
    rows.Shows("ChestProgress", "Progress: ", 202, ChestProgress).Otherwise("Nan");
    rows.Button("AddStars", "+100 stars", 203,
                [](PSQTreasureChestController& chest) { chest.AddStarProgress(100, false); });

    rows.In("Collections");
    rows.Button("CompleteCollection", "Complete Collection", 101, CompleteCollection)
        .Needs(PSQGameplayController::Instance, "Only in a level.");

    rows.In("Debug");
    // Only the label differs from the main page's row.
    rows.AsOnMain("Show", 302).label = "Debug Banner";
  }
};

const DebugPage::Entry<DebugOptions_Pairsnap> page(Games{GameId::Pairsnap});

}  // namespace
