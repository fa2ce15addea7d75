// The table of an open chest, its cards, the lessons that they bring and the hand that asks for a
// tap.

#include "app/NotificationCenter.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/ui/graphics/Label.h"
#include "games/forest/chests/GVQMysteryChestDisplay.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/raids/GVQShieldStatView.h"
#include "games/forest/wordchest/RewardIcons.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/tutorials/FtuxTooltip.h"

#include <algorithm>

namespace Groveline {

using enum GVQRewardType;

// ---- the table ----

static std::vector<int> CardsInRows(int cards) {
  // Seven cards would otherwise fall into rows of 3, 3 and 1. Other counts fill rows of three from
  // the top, so 5 gives 3 and 2, and 0 gives no row at all.
  if (cards == 7) return {2, 3, 2};
  std::vector<int> rows;
  for (int left = cards; left > 0; left -= 3) rows.push_back(std::min(left, 3));
  return rows;
}

// Builds a fresh table for n cards. Cells are stored row by row, so the card with index i belongs
// in itemPlacementCoords[i]; with seven cards, index 2 is the first cell of the middle row.
void GVQMysteryChestDisplay::InitItemCardPlacementCoords(int n) {
  constexpr float kCell = 270;
  if (tableObj) tableObj->Destroy();
  itemPlacementCoords.clear();
  tableObj = SceneObject::Make("ItemTable", object());
  tableObj->SetAnchored({0, 350});
  const std::vector<int> rows = CardsInRows(n);
  // Centres a line of cells on zero: three cells lie at -270, 0 and 270, two at -135 and 135.
  const auto offset = [](size_t index, size_t all) { return kCell * (index - (all - 1) / 2.f); };
  for (const int cards : rows) {
    SceneObject* const row = SceneObject::Make("Row", tableObj);
    row->SetPosition({0, -offset(row->index(), rows.size())});
    for (int card = 0; card < cards; ++card) {
      SceneObject* const cell = SceneObject::Make("Cell", row);
      cell->SetSize({kCell, 0});
      cell->SetPosition({offset(card, cards), 0});
      itemPlacementCoords.push_back(cell);
    }
  }
}

// ---- cards ----

SceneObject* GVQMysteryChestDisplay::InstantiateObjectItem(const GVQRewardData& reward, int i,
                                                           bool forOutro) {
  SceneObject* const card = SceneObject::Copy(moldkitCard, itemPlacementCoords[i]);
  card->Get<GVQWordChestItemIcon>()->Initialize(reward);
  if (forOutro) return card;
  // The card already hangs in its cell, so it is put back at the chest in world coordinates and
  // then moves to zero in the cell's own.
  card->SetWorldPosition(chestRoot->worldPosition());
  Tween::Move(card, {}, 0.3f).SetEase(Ease::kOutBack);
  return card;
}

// The reward is looked up when the step runs and not when it is made, so an amount that a raid or
// attack has changed by then is the one shown.
Tween GVQMysteryChestDisplay::CreateMiniSeqSegmentShowItemIntro(int i) {
  const auto popOut = [this, i] {
    SceneObject* const card = InstantiateObjectItem(rewardItemModified[i], i, false);
    Tween::Scale(card, 1, 0.2f).From(0.f).SetEase(Ease::kOutBounce);
    auto* const trail = SceneObject::Copy(moldkitTrail, object())->Get<CurrencyParticles>();
    trail->SetOrigin(chestRoot);
    trail->PlayParticles(itemPlacementCoords[i]->worldPosition(), 1, true);
    trail->object()->DestroyAfter(1.5f);
  };
  return Tween::Delay(this, 0, {this, popOut});
}

// A second card flies, and the first stays on the table.
Tween GVQMysteryChestDisplay::CreateMiniSeqSegmentShowItemOuttro(int i) {
  const auto fly = [this, i] {
    // A copy, because the flight ends about 0.45 seconds later and rewardItemModified may have
    // changed by then.
    const GVQRewardData reward = rewardItemModified[i];
    const Ref<SceneObject> card = InstantiateObjectItem(reward, i, true);
    const SceneObject* const counter = CounterOf(reward.rewardType);
    // A reward without a counter gets its own place as the target, so it shrinks where it is, and
    // Count then does nothing for it.
    const Vec2 target = counter ? counter->worldPosition() : card->worldPosition();
    Sequence(card)
        .Wait(0.1f)
        .Append(Tween::MoveWorld(card, target, 0.35f))
        .Join(Tween::Scale(card, 0, 0.35f))
        .Call(this, [this, card, reward] {
          // The counter moves only now, when the card has reached it.
          card->Destroy();
          Count(reward);
        });
  };
  return Tween::Delay(this, 0, {this, fly});
}

// Raids and attacks are paid in acorns, so their cards fly to the acorn counter and their amounts
// are added there.
static bool BringsAcorns(GVQRewardType type) {
  return type == Acorn || type == Raid || type == Attack;
}

SceneObject* GVQMysteryChestDisplay::CounterOf(GVQRewardType type) const {
  if (type == Coin) return statViewCoins->AppleIcon();
  if (type == Shield) return statViewShields->object();
  return BringsAcorns(type) ? statViewAcorns->AppleIcon() : nullptr;
}

// Raises only the figures on show; the player's own balances are not touched here.
void GVQMysteryChestDisplay::Count(const GVQRewardData& reward) {
  NotificationCenter& notices = *NotificationCenter::DefaultCenter();
  if (BringsAcorns(reward.rewardType)) {
    // The running total is raised first and then given as the target, so cards of 50 and 25 on a
    // balance of 100 ask for 150 and then 175, even if the counter is still on its way to the
    // first.
    statViewAcorns->SetTargetBalance(statViewCurrentValueAcorns += reward.amount.ToInt());
    notices.PostNotification(this, GVQManagerGameplay::ACORN_LEVEL_BALANCE_UPDATED);
  } else if (reward.rewardType == Coin) {
    statViewCoins->SetTargetBalance(statViewCurrentValueCoins += reward.amount);
    // The flag is up only while this notice is posted, so these three lines must stay together and
    // in this order.
    statViewCoins->autoUpdate = true;
    notices.PostNotification(this, "CoinsStatViewUpdate", CurrencyStatView::GetAnimHT(true));
    statViewCoins->autoUpdate = false;
  } else if (reward.rewardType == Shield) {
    // Capping card by card ends at the same figure as capping the sum, which is how the shields
    // are paid: from 2, with a cap of 3, two cards of 1 give 3 either way.
    statViewCurrentValueShields =
        std::min(statViewCurrentValueShields + reward.amount.ToInt(), GVQGameEcon::MaxShields);
    statViewShields->SetTargetBalance(statViewCurrentValueShields);
    notices.PostNotification(this, GVQManagerGameplay::SHIELD_BALANCE_UPDATED);
  }
}

// ---- lessons ----

void GVQMysteryChestDisplay::ShowFtux(FtuxId id) {
  if (GVQPlayer::Instance()->HasLearned(id)) return;
  // This lesson has no text of its own, and LessonText would give it the one for attacks, so it
  // goes straight to the attack's screen.
  if (id == FtuxId::AttackBlocked) return OpenScreenOf(Attack);
  Tween::Delay(this, 0.02f, {this, [this, id] { ShowBubble(id); }}).InRealTime();
}

static std::string LessonText(FtuxId id) {
  if (id == FtuxId::Shield)
    return Localization::Localize(
        "gvq_lesson_shield", "You found a Shield! Shields protect your trees from being cut down!");
  if (id == FtuxId::Raid)
    return Localization::Localize("gvq_lesson_raid",
                                  "It’s time to steal acorns from another player!");
  return Localization::Localize(
      "gvq_lesson_attack", "You found an Axe! Get acorns by chopping down other players' trees!");
}

// The shade goes behind the card that is explained, and the bubble in front of it.
void GVQMysteryChestDisplay::ShowBubble(FtuxId id) {
  constexpr Vec2 kAboveTheCard{0, 230};
  // The index of the pausing card has to be set before a lesson is shown, since the initial -1
  // names no cell.
  SceneObject* const cell = itemPlacementCoords[rewardItemIdThatTriggeredPause];
  ftuxRoot->SetActive(true);
  ftuxRoot->SetParent(cell);
  ftuxRoot->MoveToBack();
  // The bubble leaves ftuxRoot, or it would sit behind the card together with the shade.
  ftuxTooltip->bubble->object()->SetParent(cell);
  ftuxTooltip->SetText(LessonText(id));
  ftuxTooltip->SetupButton(id == FtuxId::Shield
                               ? Localization::Localize("gotit_upper", "GOT IT")
                               : Localization::Localize("gvq_chest_lets_go", "LET'S GO"),
                           {this, [this, id] { OnFtuxButtonClicked(id); }});
  ftuxTooltip->Reposition(cell->ToWorld(kAboveTheCard), {0, -90});
  // Only the shield's lesson ends with its bubble. Nothing is marked for raids and attacks here,
  // as their button leads on to their screens.
  if (id == FtuxId::Shield) GVQPlayer::Instance()->SetLearned(id);
}

void GVQMysteryChestDisplay::OnFtuxButtonClicked(FtuxId id) {
  // Takes shade and bubble out of the cell again. The cell goes with the table when the next one
  // is laid, and they would go with it.
  ftuxRoot->SetParent(object());
  ftuxTooltip->bubble->object()->SetParent(ftuxRoot);
  ftuxRoot->SetActive(false);
  ToggleTapToOpenLabel(isAwaitingPlayerInputForItems);
  // A shield has no screen of its own, so the cards go on at once; for the others the chest stays
  // paused while the screen opens.
  if (id == FtuxId::Shield) return ResumeAllOpenChestSequences();
  OpenScreenOf(id == FtuxId::Raid ? Raid : Attack);
}

// ---- asking for a tap ----

void GVQMysteryChestDisplay::DoAnimatedPointer(const SceneObject* target, bool delayed) {
  StopAnimatedPointer();
  pointer->SetWorldPosition(target->ToWorld({100, -125}));
  const auto wave = [this] {
    pointer->SetActive(true);
    // Replaces the finished delay in pointerSequence, so StopAnimatedPointer ends whichever of the
    // two is running. The wave itself loops until it is killed.
    pointerSequence = Tween::Move(pointer, {40, -40}, 0.35f)
                          .Relative()
                          .SetEase(Ease::kInOutQuad)
                          .SetLoops(-1, Loop::kBackAndForth);
  };
  pointerSequence = Tween::Delay(this, delayed ? 2 : 0, {this, wave}).InRealTime();
}

void GVQMysteryChestDisplay::StopAnimatedPointer() {
  pointerSequence.Kill();
  pointer->SetActive(false);
}

void GVQMysteryChestDisplay::ToggleTapToOpenLabel(bool visible) {
  // A fade still under way is ended first, or two tweens would pull the label's alpha in opposite
  // directions.
  tapToOpenTween.Kill();
  tapToOpenTween = Tween::Alpha(tapToOpenLabel->object(), visible ? 1 : 0, 0.1f);
  visible ? DoAnimatedPointer(chestRoot, true) : StopAnimatedPointer();
}

}  // namespace Groveline
