// The screen of a tournament's results, with a result that is made up.

#include "debug/panel/DebugPage.h"
#include "social/tournaments/TournamentsManager.h"

namespace {

// Holds no results of its own: each button passes on a method of the TournamentsManager, which
// does the work when it is pressed.
class DebugOptions_Tournaments : public BrannochDebugOptionsParent<DebugOptions_Tournaments> {
  void List(DebugRows& rows) override {
    using Manager = TournamentsManager;
    rows.Back("Tournaments Hacks");
    rows.In("Fake Tournament Results");
    // The labels of the first four buttons cover ranks 1 to 50 without gap or overlap: rank 3
    // belongs to the first, rank 4 to the second.
    rows.Button("ExpertsRewardResult", "Rank 1-3 Result", 1, &Manager::Hack_1_thru_3);
    rows.Button("HighRankResult", "Rank 4-10 Result", 2, &Manager::Hack_4_thru_10);
    rows.Button("MiddlingResult", "Rank 11-30 Result", 3, &Manager::Hack_11_thru_30);
    rows.Button("LoserResult", "Rank 31-50 Result", 4, &Manager::Hack_31_thru_50);
    // The last two buttons stand for a promotion and a demotion, not for a band of ranks.
    rows.Button("MasterPromotedResult", "Master Promoted Result", 5,
                &Manager::Hack_Master_Promoted);
    rows.Button("BronzeVIIDemotedResult", "Bronze VII Demoted Result", 6,
                &Manager::Hack_BronzeVII_Demoted);
  }
};

const DebugPage::Entry<DebugOptions_Tournaments> page(kAllGames);

}  // namespace
