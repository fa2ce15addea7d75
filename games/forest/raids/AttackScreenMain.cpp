/*
 * Runs one attack on a rival's forest, from the choice of the rival to the text with the result.
 * OnStart picks a due lesson or a random rival, and ShowUserForest puts the forest on view with a
 * target on each grown tree. Until a target is tapped, the rival can be changed through the
 * buttons and ChangeTarget. The tap sets `attacked`, which closes those ways; the outcome is then
 * decided and booked, and only after that do the axe, the blow and the result play.
 */
#include "games/forest/raids/AttackScreenMain.h"

#include "app/App.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "features/forestmap/GVQForestContent.h"
#include "features/forestmap/GVQTree.h"
#include "features/raids/RaidAttackWindowManager.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/model/GVQGameEcon.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/raids/RaidAttackManager.h"
#include "games/forest/raids/RaidAttackScreenTransition.h"
#include "games/forest/raids/RaidAttackScreenUI.h"
#include "games/forest/raids/RivalForestView.h"
#include "games/forest/raids/RivalPopups.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/TrackerManager.h"
#include "social/network/FacebookPlugin.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace Groveline {

DESCRIBE(AttackScreenMain, Component) {
  REQUIRED(view, revengeButton, friendsButton, revengeFtuxButton, revengeFtux, axe, shieldBlock,
           leaves, flash, noTreeNote, noFriendsNote, chopEffect);
  FUNCTIONS(OnOtherForestClicked);
}

// The place in `room` so high up the tree, kept from the edges, where trees stand partly outside.
static Vec2 InSight(const SceneObject* room, const GVQTree* tree, float height, float margin) {
  // Only the sideways place is limited: in a room from -300 to 300 with a margin of 60, -290
  // becomes -240. The room must be at least twice the margin wide, since std::clamp needs its
  // lower bound not to exceed the upper.
  const Vec2 place = room->FromWorld(tree->object()->ToWorld({0, height}));
  return {std::clamp(place.x, room->rect().left() + margin, room->rect().right() - margin),
          place.y};
}

// ---- opening ----

void AttackScreenMain::OnStart() {
  revengeButton->OnConnectionClick.Add(this, &AttackScreenMain::OnRevengeButtonClicked);
  revengeFtuxButton->OnConnectionClick.Add(this, &AttackScreenMain::OnRevengeButtonClicked);
  friendsButton->OnConnectionClick.Add(this, &AttackScreenMain::OnFriendsButtonClicked);
  view->ftuxCloseButton->clicked.Add(this, &AttackScreenMain::OnFtuxButtonClicked);
  RaidAttackManager::lastAttackResult = false;  // for a player who walks away

  // The later entry wins, so a player who has learned neither gets Attack first, and AttackBlocked
  // on another visit.
  for (const FtuxId due : {FtuxId::AttackBlocked, FtuxId::Attack})
    if (!Me().HasLearned(due)) lesson = due;
  if (lesson == FtuxId::None) {
    ShowUserForest(nullptr, AttackOpponentType::Random, 0);
  } else {
    GVQGameEcon& econ = *GVQGameEcon::Instance();
    const float grown = econ.ftuxForestGrowthPercent[lesson];
    ShowUserForest(UserForestProfile::CreateDummyProfile(2, false, grown, grown),
                   AttackOpponentType::Random, econ.ftuxForestInitDestroyedTrees[lesson]);
  }
  ShowTutorials();
}

void AttackScreenMain::ShowUserForest(Rival target, AttackOpponentType type, int treesToChop) {
  // Asked for once and then kept, so that coming back from a friend or an avenger shows the same
  // rival again. A lesson brings its own target and leaves this one empty.
  if (!target && !initialRandomOpponent) initialRandomOpponent = Raids().GetAttackRandomOpponent();
  opponent = target ? target : initialRandomOpponent;
  opponentType = type;
  forestContent = view->ShowForest(*opponent, treesToChop);
  view->forestLabel->SetText(NameOf(*opponent));
  CreateAttackSpots();
  noTreeNote->SetActive(buttonAttackSpots.empty());
}

void AttackScreenMain::CreateAttackSpots() {
  // Spots are made anew for each forest. The list is emptied first, so it holds no spot that is
  // being destroyed.
  for (SceneObject* const old : std::exchange(buttonAttackSpots, {})) old->Destroy();
  attackedTrees.clear();
  for (int index = 0; index < std::ssize(forestContent->trees); ++index) {
    GVQTree* const tree = forestContent->trees[index];
    // The index kept for the tap is the tree's place in the whole forest, not the spot's place in
    // the list. If the second of three trees is not grown, spots 0 and 1 stand for trees 0 and 2.
    if (tree->GrowthState() != MapItem::kGrown) continue;
    SceneObject* const spot = Resources::Make("games/forest/raids/Target", view->pickingState);
    spot->Get<Button>()->clicked.Add(this, [this, index] { OnAttackSpotClicked(index); });
    buttonAttackSpots.emplace_back(spot);
    attackedTrees.emplace_back(tree);

    SceneObject* const sight = spot->child(0);
    // Drawn anew for each use, so that the targets do not pulse in step: the slow half takes
    // between 2 and 3 seconds.
    const auto about = [] { return Random().FloatFromTo(0.8f, 1.2f); };
    Sequence(sight)
        .Append(Tween::Scale(sight, 0.85f, 2.5f * about()).SetEase(Ease::kLinear))
        .Append(Tween::Scale(sight, 1, 0.25f * about()).SetEase(Ease::kOutBack))
        .SetLoops(-1);
    Tween::RotateBy(sight, -360, 16 * Random().FloatFromTo(0.75f, 1))
        .SetEase(Ease::kLinear)
        .SetLoops(-1);
  }
  // The spots get their places here, which needs both lists to be filled.
  OnResized();
}

void AttackScreenMain::OnResized() {
  for (size_t i = 0; i < buttonAttackSpots.size(); ++i) {
    SceneObject* const spot = buttonAttackSpots[i];
    if (spot && attackedTrees[i])  // on the crown: animals stand before the trunks
      spot->SetPosition(InSight(spot->parent(), attackedTrees[i], 230, 60));
  }
  view->OnResized();  // the hand points at one of them
}

void AttackScreenMain::ShowTutorials() {
  if (lesson == FtuxId::None) {
    // The hint needs the flag from the raids as well as an unlearned lesson. Both are used up as
    // it is shown, so it does not come twice.
    if (!Raids().isEligibleForRevengeFtux || Me().HasLearned(FtuxId::Revenge)) return;
    Raids().isEligibleForRevengeFtux = false;
    Me().SetLearned(FtuxId::Revenge);
    return revengeFtux->SetActive(true);
  }
  // A lesson's outcome is fixed for its own rival, so the ways to another one are hidden.
  revengeButton->object()->SetActive(false);
  friendsButton->object()->SetActive(false);
  // Learned as soon as it is shown, so walking away does not bring it back. `lesson` keeps its
  // value, because DecideOutcome still needs it.
  Me().SetLearned(lesson);
  const std::string text = Localization::Localize(
      "gvq_attack_lesson", "You’ve entered {0}'s Village. Tap any tree to cut it down!");
  view->ShowLesson(lesson == FtuxId::Attack ? Format(text, NameOf(*opponent)) : "");
  if (buttonAttackSpots.empty()) return;
  highlightedSpot = Random().Pick(buttonAttackSpots);
  Tween::Delay(this, 0.05f, [this] {
    // From here until OnFtuxButtonClicked the spot hangs under the lesson's layer instead of among
    // the other targets.
    highlightedSpot->SetParent(view->ftuxRoot);
    view->PointAt(highlightedSpot);
  }).InRealTime();
}

void AttackScreenMain::OnFtuxButtonClicked() {
  // The spot goes back before the layer is switched off, or it would disappear along with it.
  // Outside a lesson there is no such spot, and the call does no harm when an attack begins.
  if (highlightedSpot) highlightedSpot->SetParent(view->pickingState);
  view->ftuxRoot->SetActive(false);
}

// ---- the attack ----

void AttackScreenMain::OnAttackSpotClicked(int treeIndex) {
  // The first tap counts. From now on over() is true, and neither a late list nor ChangeTarget can
  // bring in another rival.
  if (std::exchange(attacked, true)) return;
  revengeButton->SetInteractable(false);
  friendsButton->SetInteractable(false);
  revengeFtux->SetActive(false);
  OnFtuxButtonClicked();
  // Decided before Book, which may take a shield from the rival: with one shield left, deciding
  // afterwards would turn a blocked attack into a won one. Both come before the axe, so a player
  // who leaves during the swing still has the acorns.
  isSuccessful = DecideOutcome();
  Book(treeIndex);
  for (SceneObject* const spot : buttonAttackSpots) {
    spot->Get<Button>()->SetInteractable(false);
    // The target's pulse and turn repeat without end, so they are stopped before the spot around
    // it shrinks.
    Tween::KillAll(spot->child(0));
    Tween::Scale(spot, 0, Random().FloatFromTo(0.1f, 0.3f)).SetEase(Ease::kInBack);
  }
  Swing(forestContent->trees[treeIndex]);
}

bool AttackScreenMain::DecideOutcome() const {
  // A real rival is protected by shields alone. A lesson ends as planned, and chance decides just
  // for the other made-up rivals.
  if (!opponent->IsDummyAccount()) return opponent->shields < 1;
  if (lesson != FtuxId::None) return lesson == FtuxId::Attack;
  const int draw = Random().FromTo(0, 100);
  // At a rate of 50, draws from 1 to 50 win. A draw of 0 loses, which keeps a rate of 0 from
  // winning at all.
  return draw != 0 && static_cast<float>(draw) <= GVQGameEcon::Instance()->attackSuccessRate;
}

void AttackScreenMain::Book(int treeIndex) {
  RaidAttackManager::lastAttackResult = isSuccessful;
  const auto& rewards = GVQGameEcon::Instance()->attackRewardAcorns;
  // Forests beyond the table use its last row: if that is 12, forest 15 is paid as 12. A gap in
  // the table, or an empty one, leaves the reward at 0. A won attack pays the row's upper value, a
  // blocked one the lower.
  const int highest = rewards.empty() ? 0 : rewards.rbegin()->first;
  if (const auto row = rewards.find(std::min(highest, Me().currentForestID)); row != rewards.end())
    acornsRewarded = isSuccessful ? row->second.y : row->second.x;

  const bool real = !opponent->IsDummyAccount();
  Raids().ResolveAttack(opponent->serverId, treeIndex,
                        real ? std::nullopt : std::optional(isSuccessful));
  Raids().NotifyAPI()->Notify(RaidAttackNotifyType::OnAttackSent,
                              Json().Set("acornsEarned", acornsRewarded));
  GVQManagerGameplay::WinFromRival(acornsRewarded);
  Me().SoftSave();
  Me().TrackNonCoinReward("Attack", {}, "Golden Currency", ToText(acornsRewarded));
  Json facts;
  if (real) facts.Set("Attacked Opponent ID", opponent->serverId);
  facts.Set("Attack Successful", isSuccessful).Set("Type", ::NameOf(opponentType));
  App::Tracker()->track("Attack Complete", facts);

  // The same chest may hold another attack, before the server has been asked again.
  if (!real) return;
  // The rival's record is changed here too, so that meeting him again shows the felled tree or the
  // spent shield. A real rival blocks only with at least one shield, so the count does not fall
  // below 0.
  std::vector<MapItem>* const trees = opponent->map.GetForestData();
  if (!isSuccessful)
    --opponent->shields;
  else if (trees && treeIndex < std::ssize(*trees))
    (*trees)[treeIndex].status = MapItem::kDamaged;
}

void AttackScreenMain::Swing(GVQTree* tree) {
  // The axe comes from the side on which there is room.
  SceneObject* const stroke = axe->parent();
  stroke->SetPosition(InSight(stroke->parent(), tree, 60, 140));
  // Needs the place set just above: left of the middle, at -200 for instance, the stroke is
  // mirrored.
  stroke->SetScale({stroke->position().x < 0 ? -1.f : 1.f, 1});
  stroke->SetActive(true);
  // Chop comes between the blow and the swing back, 0.83 seconds after the start, so that the tree
  // falls as the axe arrives. The result waits for the whole sequence.
  Sequence(this)
      .Append(Tween::Rotate(axe, 40, 0.7f).SetEase(Ease::kInOutQuad))
      .Append(Tween::Rotate(axe, -31, 0.13f).SetEase(Ease::kOutQuad))
      .Call([this, tree] { Chop(tree); })
      .Append(Tween::Rotate(axe, 0, 0.35f).SetEase(Ease::kOutBack))
      .OnComplete(this, [this] { StartRoutine(ShowResult()); });
}

void AttackScreenMain::Chop(GVQTree* tree) {
  chopEffect->Play();
  flash->SetActive(true);
  Tween::PunchScale(view->forestContainer, {0.02f, 0.02f}, 0.3f, 4, 0);
  if (isSuccessful) {
    tree->SetGrowthState(MapItem::kDamaged, true, false, nullptr);
    leaves->SetActive(true);
    return PlayAnySound("attackSuccess");
  }
  shieldBlock->SetActive(true);
  Tween::Scale(shieldBlock, 1, 0.125f).From(0).SetEase(Ease::kOutQuad);
  PlayAnySound("ThwartedShield");
}

Routine AttackScreenMain::ShowResult() {
  co_await SecondsOrTouch(1.5);
  const std::string text =
      isSuccessful ? Localization::Localize("gvq_attack_won",
                                            "You attacked {0}'s village and won {1} Acorns.")
                   : Localization::Localize("gvq_attack_blocked",
                                            "{0} blocked your attack. You won {1} Acorns.");
  view->ShowResult(Format(text, NameOf(*opponent), AmountText(acornsRewarded)), acornsRewarded,
                   isSuccessful ? "games/forest/raids/axe" : "games/forest/shield");
}

// ---- other targets ----

void AttackScreenMain::OnRevengeButtonClicked(bool connected) {
  // The button inside the hint leads here as well, but it is revengeButton that waits for the list
  // in either case.
  revengeFtux->SetActive(false);
  if (attacked) return revengeButton->SetInteractable(false);
  if (!connected) return RaidAttackScreenUI::Instance()->ShowConnectionRequired();
  // The wait begins before the request. If the answer came at once, a timer started after it would
  // go on running and report a lost connection.
  AwaitList(revengeButton);
  const auto came = [this](const Rivals& list) {
    if (!ListCame(revengeButton)) return;
    if (auto* popup = RaidAttackWindowManager::Instance()->ShowPanelryMonolith<GVQRevengePopup>())
      popup->Initialize(initialRandomOpponent, list);
  };
  Raids().GetRevengeOpponentPool({this, came});
}

// Works like the revenge list, except that an empty answer shows a note for 3 seconds instead of a
// window. Without friends from Facebook, the request still goes out with an empty list.
void AttackScreenMain::OnFriendsButtonClicked(bool connected) {
  if (attacked) return friendsButton->SetInteractable(false);
  if (!connected) return RaidAttackScreenUI::Instance()->ShowConnectionRequired();
  AwaitList(friendsButton);
  const auto came = [this](const Rivals& list) {
    if (!ListCame(friendsButton)) return;
    if (list.empty()) {
      noFriendsNote->SetActive(true);
      return After(3, "note", {this, [this] { noFriendsNote->SetActive(false); }});
    }
    auto* const windows = RaidAttackWindowManager::Instance();
    if (auto* popup = windows->ShowPanelryMonolith<GVQAttackFriendsPopup>())
      popup->Initialize(list);
  };
  // The server adds those who came by link or code.
  Raids().GetFriendsOpponentPool(
      FacebookPlugin::userFriendsIds().value_or(std::vector<std::string>()), {this, came});
}

// A request that fails tells nobody, so a list that stays away is taken for one.
void AttackScreenMain::AwaitList(PanelryNetworkedButton* button) {
  constexpr float kPatience = 8;  // seconds
  button->AskOn();
  // The timer bears the button's name, so waiting for one list does not disturb the other.
  After(kPatience, button->name(), {this, [this, button] {
                                      if (ListCame(button))
                                        RaidAttackScreenUI::Instance()->ShowConnectionRequired();
                                    }});
}

// The answer and the timeout both end here, and whichever comes first stops the timer. The button
// works again unless the attack has begun, in which case the list is refused however quickly it
// came.
bool AttackScreenMain::ListCame(PanelryNetworkedButton* button) {
  CancelTimer(button->name());
  const bool isWanted = button->IsAnswerWanted();
  button->SetInteractable(!attacked);
  return isWanted && !attacked;
}

void AttackScreenMain::OnOtherForestClicked() {
  // A random rival is kept as long as he has a tree to chop. Otherwise a made-up one for the
  // player's own forest takes his place, and later returns lead to him.
  if (!initialRandomOpponent || !initialRandomOpponent->HasTreeToChop())
    initialRandomOpponent =
        UserForestProfile::CreateDummyProfile(Me().currentForestID, true, 0.1f, 0.99f);
  ChangeTarget(nullptr, AttackOpponentType::Random);
}

void AttackScreenMain::ChangeTarget(Rival target, AttackOpponentType type) {
  auto* const curtains = RaidAttackScreenTransition::Instance();
  if (attacked || curtains->IsShowing()) return;
  // The forest is exchanged in the callback, while the curtains hide it. The target is captured by
  // value, because the callback may run after this method has returned.
  curtains->ExtendCurtains(RaidAttackActionType::None, {this, [this, curtains, target, type] {
                                                          ShowUserForest(target, type, 0);
                                                          curtains->WithdrawCurtains(0);
                                                        }});
}

}  // namespace Groveline
