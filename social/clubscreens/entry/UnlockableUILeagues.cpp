/*
 * Decides when the club entry is hidden, locked or open, and plays a one-time animation of the
 * padlock opening. A stored flag records that the animation is done; until then the entry can go
 * on looking locked although the level is reached. When the game's screen is ready, OnGameUIReady
 * starts the animation if it is still owed, and ShowPadlock makes the entry ask for its state
 * again.
 */
#include "social/clubscreens/entry/UnlockableUILeagues.h"

#include "app/App.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/ui/graphics/Image.h"
#include "social/clubs/LeaguesManager.h"
#include "ui/windows/OneAtATime.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

DESCRIBE(UnlockableUILeagues, WGUnlockableUIElement) {
  REQUIRED(exclamationPoint);
}
static constexpr std::string_view kShown = "QZRLeaguesUnlockShown";

void UnlockableUILeagues::OnCreated() {
  ZareRir::DeferredGameUIReadyEvent.Add(this, &UnlockableUILeagues::OnGameUIReady);
}

// ---- its state ----

int UnlockableUILeagues::UnlockLevel() const {
  return App::getGameEcon()->leaguesUnlockLevel;
}

bool UnlockableUILeagues::FeatureHidden() const {
  const int shownFrom = App::getGameEcon()->leaguesButtonDisplayLevel;
  if (shownFrom < 0 || UnlockLevel() == -1) return true;
  // The display level matters only while the feature is locked. If it is 5, a locked entry is
  // hidden at level 4 and shows its padlock at level 5; once unlocked, it shows at any level.
  return FeatureLocked() && App::Player()->level() < shownFrom;
}

EntryState UnlockableUILeagues::State() const {
  EntryState state = WGUnlockableUIElement::State();
  if (KeepsPadlock()) state.locked = true;
  using KVQ::Social::Leagues::LeaguesManager;
  // The badge counts join requests awaiting the player's answer; at 0 the inherited badge stays.
  if (LeaguesManager::IsAvailableAndInGuild())
    if (const int waiting = LeaguesManager::DAO()->MyProfile()->requestsToAnswer)
      state.badge = ToText(waiting);
  return state;
}

void UnlockableUILeagues::UpdateButton() {
  exclamationPoint->SetActive(!FeatureLocked() && !KeepsPadlock());
}

void UnlockableUILeagues::OnClickLocked() {
  // A padlock kept only for the animation belongs to a feature that is already unlocked, so no
  // tooltip explains it.
  if (!KeepsPadlock()) PlaceToolTip();
}

// ---- the padlock springs open ----

bool UnlockableUILeagues::OwesUnlocking() const {
  return MetaGame().supportsLeaguesUnlockingAnimation() && !FeatureHidden() && !FeatureLocked() &&
         !CKeystash::GetBool(kShown);
}

// Also in the lobby's first moments, or it would be open before it is unlocked.
bool UnlockableUILeagues::KeepsPadlock() const {
  return unlocking_ || (!ZareRir::DeferredEventHasFired() && OwesUnlocking());
}

void UnlockableUILeagues::OnGameUIReady() {
  // If the entry is not visible now, the flag stays unset and the animation remains owed.
  if (object()->activeInTree() && OwesUnlocking()) StartRoutine(ShowUnlocking());
}

// Lifted into the spotlight, the entry is out of reach of the dock that would ask it.
void UnlockableUILeagues::ShowPadlock(bool shown) {
  // Must come before Ask, since State reads it through KeepsPadlock.
  unlocking_ = shown;
  entry()->Ask();
  entry()->Show(true);
}

Routine UnlockableUILeagues::ShowUnlocking() {
  ShowPadlock(true);
  co_await Seconds(0.2);
  // Waits for whatever covers the entry to go, so that the animation is not missed.
  co_await While([this] { return OneAtATime::IsCovered(object()); });
  // Who has found a club by now is not asked to join one.
  if (KVQ::Social::Leagues::LeaguesManager::IsAvailableAndInGuild()) {
    // Counts as shown, so the animation will not come up later either.
    CKeystash::SetBool(kShown, true);
    co_return ShowPadlock(false);
  }

  const Ref<GameMaskOverlay> overlay = GameMaskOverlay::Instance();
  overlay->SetOptions(Color{0, 0, 0, 0.5f}, 0.25f, 0.15f);
  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  overlay->ShowOverlay({object()});
  co_await Seconds(0.2);

  SceneObject* const padlock = lockImage();
  co_await Tween::Scale(padlock, 1.2f, 0.5f);
  Tween::ShakeRotation(padlock, 50, 0.4f, 30);
  co_await Seconds(1);
  // Not awaited, so the fade runs together with the growth on the next line.
  Tween::Alpha(padlock, 0, 0.1f);
  co_await Tween::Scale(padlock, 1.5f, 0.2f);

  ShowPadlock(false);
  // The same padlock object is used again, so its size and opacity are restored, but only after
  // the entry has stopped showing it; otherwise it would flash up once more.
  padlock->SetScale({1, 1});
  padlock->Get<Image>()->SetAlpha(1);
  CKeystash::SetBool(kShown, true);
  // The overlay may have gone during the waits. The flag is already stored by then, so only the
  // tooltip is lost.
  if (!overlay) co_return;
  overlay->CloseOverlay(Action(this, [this] {
    entry()->ShowToolTip(
        Localization::Localize("leagues_unlocked_upper", "LEAGUES UNLOCKED!\nJOIN A CLUB NOW!"));
  }));
}
