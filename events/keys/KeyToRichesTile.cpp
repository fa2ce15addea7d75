/*
 * Puts short messages about the keys on the screen: a flyout in the level that tells how many are
 * missing or how to get them, and a tip that points at an object. Both wait for or register with
 * OneAtATime, so that they don't lie over other windows.
 */
#include "events/keys/KeyToRichesTile.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/ui/touch/Input.h"
#include "events/keys/KeyToRichesEventHandler.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/popups/PanelryDynamicPlacementManager.h"
#include "ui/popups/WGMessageFlyout.h"
#include "ui/windows/OneAtATime.h"

DESCRIBE(KeyToRichesTile, FlyingThing) {}

// Empty when there are enough.
static std::string KeysToGo() {
  using Handler = KeyToRichesEventHandler;
  // Right after 2 of 3 keys this is 1 and takes the singular text. Once the chests were entered no
  // count is given, even if fewer than three keys are left.
  const int missing = Handler::kKeysToEnter - Handler::Instance->KeyCount();
  if (Handler::Instance->CanOpenChests()) return {};
  return Format(
      missing < 2 ? Localization::Localize("key_riches_next_single", "{0} Key until next reward!")
                  : Localization::Localize("key_riches_next_plural", "{0} Keys until next reward!"),
      missing);
}

void KeyToRichesTile::SetupAndShowFlyout(bool isFtux) {
  // A flyout that is still waiting is dropped, so a second call replaces the first. The text is
  // made now and handed over by value, since the routine outlives this call.
  flyout_.Stop();
  const std::string text =
      isFtux ? Localization::Localize("key_riches_ftux_tooltip", "Identify words to collect Keys")
             : KeysToGo();
  if (!text.empty()) flyout_ = StartRoutine(ShowFlyout(text));
}

Routine KeyToRichesTile::ShowFlyout(std::string text) {
  co_await Seconds(0.5);  // the windows of the level's start are queued by then
  co_await While([] { return OneAtATime::MustWait(); });
  // The key may have left the board during the waits, and its message would then come too late.
  if (!onBoard()) co_return;
  if (auto* const notice = MetaGame().ShowPanelryFlyOut<WGMessageFlyout>())
    notice->SetupMessage(text, 4);
}

static Ref<DynamicToolTip> shownTip;

// The touch goes through, so a word that is begun at once is not lost.
static Routine DismissAtTouch(DynamicToolTip* tip) {
  // The frame in between keeps the touch that brought up the tip from dismissing it at once.
  co_await NextFrame();
  co_await Until([] { return Input::pressed(); });
  tip->Dismiss();
}

void KeyTip::Show(SceneObject& at, const std::string& text) {
  auto* const placement = PanelryDynamicPlacementManager::Instance();
  if (!placement) return;
  Hide();
  shownTip = placement->PlacePropnode<DynamicToolTip>(DynamicPlacementLocation::none);
  if (!shownTip) return;
  // Announced only after the tip exists, so a failed placement leaves nothing registered.
  OneAtATime::Begin(*shownTip->object());
  shownTip->ShowToolTip(&at, {.text = text, .displayDuration = 4, .width = 700});
  shownTip->StartRoutine(DismissAtTouch(shownTip));
}

void KeyTip::Hide() {
  // The pointer is cleared before the tip is destroyed, which makes a second call do nothing.
  if (shownTip) std::exchange(shownTip, nullptr)->DestroyMe();
}
