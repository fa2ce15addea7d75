/*
 * Runs one raid from the choice of the rival to the result. OnStart takes up a raid that is still
 * open or begins a new one, places the spots and replays the picks already made; from then on each
 * tap goes through OnRaidXSpotClicked. A tap is counted and kept at once, and the third also books
 * the whole raid, while Dig only plays the animation afterwards. So acornsRaided runs ahead of
 * acornsShown, which grows as each number appears.
 */
#include "games/forest/raids/RaidScreenMain.h"

#include "app/App.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Resources.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "features/forestmap/ForestEffects.h"
#include "features/forestmap/GVQForestContent.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/model/GVQGameEcon.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/raids/RaidAttackManager.h"
#include "games/forest/raids/RivalForestView.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/Play.h"

#include <numeric>

namespace Groveline {

DESCRIBE_AS("GVQRaidXSpotButton", RaidXSpotButton, Component) {}
DESCRIBE(RaidScreenMain, Component) {
  REQUIRED(view, subtitle, perfectRaidBanner);
  FIELDS(pickIcons);
}

static Tween Shrink(SceneObject* object) {
  return Tween::Scale(object, 0, 0.15f).SetEase(Ease::kInBack);
}

// ---- a spot ----

void RaidXSpotButton::Initialize(int id, Callback<void(RaidXSpotButton*)> handler) {
  SpotId = id;
  // The button hands itself over, so one handler can serve all spots and read SpotId.
  Get<Button>()->clicked.Add(this, [this, handler] { handler(this); });
}

bool RaidXSpotButton::Interactable() const {
  return Get<Button>()->interactable();
}

void RaidXSpotButton::SetInteractable(bool interactable) {
  Get<Button>()->SetInteractable(interactable);
}

// ---- opening ----

void RaidScreenMain::OnStart() {
  GVQPlayer& me = *GVQPlayer::Instance();
  view->ftuxCloseButton->clicked.Add(this, &RaidScreenMain::CloseFtux);
  // A lesson that was left open stays a lesson, although the player is marked as having learned it
  // when it is first shown.
  isFtux = !me.HasLearned(FtuxId::Raid) || RaidAttackManager::IsFtuxRaidOpen();
  RaidAttackManager::lastRaidPerfect = false;  // for a player who walks away
  BeginRaid();
  WriteOpponentLabel();
  PlaceSpots(isFtux ? GVQGameEcon::Instance()->ftuxForestInitDestroyedTrees[FtuxId::Raid] : 0);
  // Needs both the picks from BeginRaid and the spots from PlaceSpots, so it comes after them.
  GoOnDigging();
  // With picks taken up, the raid is already kept; going on would overwrite them with an empty
  // list and show the lesson again.
  if (!chosenRewardIndexes.empty()) return;

  Raids().KeepRaid(*opponent, {}, isFtux);  // he sees what is buried: nothing else comes instead
  if (!isFtux) return;
  me.SetLearned(FtuxId::Raid);
  view->ShowLesson(Format(
      Localization::Localize("gvq_raid_lesson",
                             "{0}'s acorns are buried in their village. Pick 3 locations and try "
                             "to find them all!"),
      NameOf(*opponent)));
  for (RaidXSpotButton* const spot : spots) ftuxCursors.emplace_back(view->PointAt(spot->object()));
}

void RaidScreenMain::BeginRaid() {
  // Reads opponent and chosenRewardIndexes when it runs, so both branches below set opponent
  // before they pass it on.
  const Action prizesKnown(this, [this] {
    WriteOpponentLabel();
    Raids().KeepRaid(*opponent, chosenRewardIndexes, isFtux);
  });
  if (isFtux) {
    const float grown = GVQGameEcon::Instance()->ftuxForestGrowthPercent[FtuxId::Raid];
    opponent = UserForestProfile::CreateDummyProfile(3, false, grown, grown);
    // Taken up before the prizes are asked for, so that prizesKnown keeps these picks and not an
    // empty list.
    if (RaidAttackManager::IsFtuxRaidOpen()) chosenRewardIndexes = Raids().TakeUpRaid(*opponent);
    return Raids().InitializeFtuxRaid(prizesKnown);
  }
  opponent = std::make_shared<UserForestProfile>(*Raids().GetRaidRandomOpponent());
  // An open raid is continued without a call to InitializeRaid, which would begin another.
  if (RaidAttackManager::IsRaidOpen())
    chosenRewardIndexes = Raids().TakeUpRaid(*opponent);
  else
    Raids().InitializeRaid(opponent->serverId, prizesKnown);
}

void RaidScreenMain::GoOnDigging() {
  for (int pick = 0; pick < std::ssize(chosenRewardIndexes); ++pick) {
    const int prize = PrizeAt(pick), dug = chosenRewardIndexes[pick];
    // Both sums move together here, as no animation is left to wait for. With prizes of 100 and 0
    // they end at 100, and the raid is no longer perfect.
    acornsShown = acornsRaided += prize;
    isPerfectRaid &= prize > 0;
    // at() throws if a kept index has no spot, so the plain index below is within range.
    spots.at(dug)->SetInteractable(false);
    spots[dug]->object()->SetActive(false);
  }
  // Icons go from the last: with three icons and two picks, numbers 2 and 1 are hidden and 0
  // stays. The smaller of the two sizes keeps the index from running below 0.
  for (size_t i = 0; i < std::min(chosenRewardIndexes.size(), pickIcons.size()); ++i)
    pickIcons[pickIcons.size() - 1 - i]->SetActive(false);
  WriteSubtitle();
}

void RaidScreenMain::PlaceSpots(int treesToChop) {
  GVQForestContent* const forest = view->ShowForest(*opponent, treesToChop);
  if (SceneObject* const sun = forest->object()->FindBelow("Sun")) sun->SetActive(false);
  forest->ToggleRaidXSpots(true);
  for (SceneObject* const place : forest->raidXButtons) {
    place->SetParent(view->pickingState, false);  // out of the dark
    auto* const spot = Resources::Make<RaidXSpotButton>("games/forest/raids/Cross", place);
    // The id is the spot's place in spots, taken before it is added: 0 for the first, 1 for the
    // next. GoOnDigging and PrizeAt rely on this.
    spot->Initialize(static_cast<int>(spots.size()), {this, &RaidScreenMain::OnRaidXSpotClicked});
    spots.emplace_back(spot);
  }
}

void RaidScreenMain::WriteOpponentLabel() {
  // May still be empty when OnStart writes the label, which then shows a sum of 0; prizesKnown
  // writes it again.
  const std::vector<int>& prizes = Raids().currentRaidPickerOptions;
  view->forestLabel->SetText(
      Format(Localization::Localize("gvq_is_hiding", "<color=#FFFAA8>{0}</color>\nis hiding {1}"),
             NameOf(*opponent), AmountText(std::accumulate(prizes.begin(), prizes.end(), 0))));
}

void RaidScreenMain::WriteSubtitle() {
  subtitle->SetText(
      Format(Localization::Localize("gvq_you_stole", "You stole: {0}"), AmountText(acornsShown)));
}

// ---- digging ----

int RaidScreenMain::PrizeAt(int pick) const {
  // After picks of spots 2 and 0, PrizeAt(0) reads option 2 in a usual raid, but option 0 in the
  // lesson, where only the order of the picks counts.
  return Raids().currentRaidPickerOptions.at(isFtux ? pick : chosenRewardIndexes[pick]);
}

void RaidScreenMain::OnRaidXSpotClicked(RaidXSpotButton* spot) {
  if (over() || !areRaidSpotsInteractable) return;
  Raids().KeepRaidPrizes();
  spot->SetInteractable(false);
  // Further taps are ignored until Dig has shrunk this cross and sets the flag again.
  areRaidSpotsInteractable = false;
  // Must come before PrizeAt, which looks the pick up in this list, and before over(), which
  // counts it.
  chosenRewardIndexes.push_back(spot->SpotId);
  const int prize = PrizeAt(static_cast<int>(chosenRewardIndexes.size()) - 1);
  acornsRaided += prize;
  if (prize < 1) isPerfectRaid = false;
  Raids().KeepRaid(*opponent, chosenRewardIndexes, isFtux);
  if (over()) EndRaid();

  if (chosenRewardIndexes.size() <= pickIcons.size())
    Shrink(pickIcons[pickIcons.size() - chosenRewardIndexes.size()]);
  Dig(spot, prize);
  if (!isFtux) return;
  ShowCursors(false);
  // After the third pick this brings no cursor back, because EndRaid has made every spot
  // uninteractable.
  After(5, "cursors", {this, [this] { ShowCursors(true); }});
}

void RaidScreenMain::EndRaid() {
  GVQPlayer& me = *GVQPlayer::Instance();
  // Reached once the third prize is in acornsRaided. Picks taken up from an earlier visit are in
  // it too, so the whole sum is booked here and nowhere earlier.
  Raids().ConcludeRaid(chosenRewardIndexes);
  RaidAttackManager::lastRaidPerfect = isPerfectRaid;
  Raids().NotifyAPI()->Notify(RaidAttackNotifyType::OnRaidSent,
                              Json().Set("acornsEarned", acornsRaided));
  GVQManagerGameplay::WinFromRival(acornsRaided);
  me.playingStarsFromRaid += acornsRaided;
  me.SoftSave();
  Json facts = Json::EmptyObject();
  if (!opponent->IsDummyAccount()) facts.Set("Raided Opponent ID", opponent->serverId);
  App::Tracker()->track("Raid Complete", facts);
  for (RaidXSpotButton* const spot : spots) {
    // The spot just tapped is already uninteractable and is left for Dig to shrink; only untouched
    // ones go here.
    if (spot->Interactable()) Shrink(spot->object());
    spot->SetInteractable(false);
  }
}

void RaidScreenMain::Dig(RaidXSpotButton* spot, int prize) {
  // The hole and the find hang on the spot's parent, so they stay visible when the cross itself is
  // switched off.
  SceneObject* const place = spot->object()->parent();
  auto* const dig = Resources::Make<GVQDigAnimation>(GVQDigAnimation::kMoldkit, place);
  SceneObject* const find = Resources::Make("games/forest/raids/Find", place);
  SceneObject* const number = find->Find("Number");
  number->Get<Label>()->SetText(AmountText(prize));
  if (prize < 1) number->Get<Label>()->SetTint({0.85f, 0.85f, 0.95f, 1});

  Sequence digging(this);
  digging.Append(Shrink(spot->object())).Call([this, spot, dig] {
    // The next spot may be tapped while this hole is still being dug, so several of these
    // sequences can overlap. After the third pick over() still turns taps away.
    areRaidSpotsInteractable = true;
    spot->object()->SetActive(false);
    dig->StartDigAnimation();
    PlayAnySound("Digging");
  });
  if (prize >= 1) {
    digging.Wait(0.35f).Call([find] {
      find->Find("Burst")->Get<Particles>()->Play();
      Tween::Scale(find->Find("Heap"), 1, 0.5f).SetDelay(0.3f).SetEase(Ease::kOutBack);
      PlayAnySound("Dig");
    });
  }
  // A find needs time for its burst and heap: its number starts to grow about 2.2 seconds after
  // the tap, that of an empty hole after about 1.15.
  digging.Wait(prize >= 1 ? 1.6f : 0.9f)
      .Call([dig] { dig->FadeHole(); })
      .Wait(0.1f)
      .Append(Tween::Scale(number, 1, 0.15f).SetEase(Ease::kOutBack))
      .Call([this, prize] {
        acornsShown += prize;
        WriteSubtitle();
      });
  // Tested when the digging is set up, so only the third pick's sequence leads to the result.
  if (over()) digging.OnComplete(this, [this] { StartRoutine(ShowResult()); });
}

Routine RaidScreenMain::ShowResult() {
  co_await SecondsOrTouch(1.5);
  perfectRaidBanner->SetActive(isPerfectRaid);
  // Uses acornsRaided, which is complete even if an earlier hole has yet to add its number to
  // acornsShown.
  view->ShowResult(
      Format(Localization::Localize("gvq_raid_result", "You stole {0} Acorns from {1}!"),
             AmountText(acornsRaided), NameOf(*opponent)),
      acornsRaided, "games/forest/acorns");
}

// ---- the lesson ----

void RaidScreenMain::ShowCursors(bool shown) {
  // Cursors and spots share their index. In a lesson taken up after a pick there are no cursors,
  // and nothing happens.
  for (size_t i = 0; i < ftuxCursors.size(); ++i)
    ftuxCursors[i]->SetActive(shown && spots[i]->Interactable());
}

void RaidScreenMain::CloseFtux() {
  view->ftuxRoot->SetActive(false);
}

}  // namespace Groveline
