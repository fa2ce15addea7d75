#pragma once
// One attack: the player picks a tree of a rival's forest, which falls unless a shield is in the
// way. Before that, a friend or somebody who struck first may be chosen instead. The first two
// attacks are lessons: one that succeeds, one that is blocked.

#include "engine/data/Names.h"
#include "features/raids/RaidAttackHost.h"
#include "games/forest/Groveline.h"
#include "games/forest/model/FtuxId.h"
#include "games/forest/raids/UserForestProfile.h"

class PanelryNetworkedButton;

namespace Groveline {

class RivalForestView;

class AttackScreenMain : public KestrelSingleton<AttackScreenMain>, public RaidAttackScreen {
 public:
  enum class AttackOpponentType { Random = 0, Revenge = 1, Friend = 2 };

  Ref<RivalForestView> view;
  Ref<PanelryNetworkedButton> revengeButton, friendsButton, revengeFtuxButton;
  Ref<SceneObject> revengeFtux, axe, shieldBlock, leaves, flash;
  Ref<SceneObject> noTreeNote, noFriendsNote;
  Ref<Particles> chopEffect;

  // Without a target, the rival with whom the screen began.
  void ShowUserForest(Rival target, AttackOpponentType type, int treesToChop);
  void ChangeTarget(Rival target, AttackOpponentType type);  // behind the curtains

  void OnAttackSpotClicked(int treeIndex);
  void OnRevengeButtonClicked(bool connected);
  void OnFriendsButtonClicked(bool connected);
  void OnOtherForestClicked();
  void OnFtuxButtonClicked();
  bool over() const override { return attacked || buttonAttackSpots.empty(); }
  void OnStart() override;
  void OnResized() override;

 private:
  void CreateAttackSpots();
  void ShowTutorials();
  bool DecideOutcome() const;
  void Book(int treeIndex);
  void Swing(GVQTree* tree);
  void Chop(GVQTree* tree);
  Routine ShowResult();
  void AwaitList(PanelryNetworkedButton* button);
  bool ListCame(PanelryNetworkedButton* button);  // or not in time; false: too late for him

  Rival opponent, initialRandomOpponent;
  AttackOpponentType opponentType = AttackOpponentType::Random;
  Ref<GVQForestContent> forestContent;
  std::vector<Ref<SceneObject>> buttonAttackSpots;
  std::vector<Ref<GVQTree>> attackedTrees;  // one for each spot
  Ref<SceneObject> highlightedSpot;
  FtuxId lesson = FtuxId::None;
  bool attacked = false, isSuccessful = false;
  int acornsRewarded = 0;
};

}  // namespace Groveline

ENUM_NAMES(Groveline::AttackScreenMain::AttackOpponentType, Random, Revenge, Friend)
