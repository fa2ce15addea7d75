/*
 * Runs a visit to the chests in two states: it offers the missing keys until the handler lets the
 * player in, then lays out the rewards and is told through OnCollect which chests were opened. The
 * draw is kept in Winnings at the start and after each chest, so a visit that breaks off can go on
 * later. Keys and payment belong to the event handler, and OnKeyBalanceChanged brings its balance
 * back here, which can also switch the state. SetupReward begins a visit and EndVisit ends it
 * once, after the last reveal or when the window is closed.
 */
#include "events/keys/KeyToRichesPopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/frame/kit/TimeLeft.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(KeyToRichesPopup, EventPopup) {
  REQUIRED(keyBalance, description, chestMoldkit, chestParent, keyStart, defaultMode, rewardMode,
           purchaseButton, promptPurchaseButton, prompt, message, promptCloseButton, okayButton,
           messageTitle, messageText);
  FIELDS(heldKeys, rewardPictures, delayBeforeReveal, delayAfterReveal, delayBeforePrompt);
  FUNCTIONS(OnToggleKTRChestContent);
}

void KeyToRichesPopup::OnCreated() {
  using enum TrackerPurchasePoints;
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnToggleKTRChestContent");
  window().refreshed.Add(this, &KeyToRichesPopup::UpdateTimer);
  purchaseButton->OnConnectionClick.Add(
      this, [this](bool connected) { Purchase(connected, Key_to_Riches_event_window); });
  promptPurchaseButton->OnConnectionClick.Add(
      this, [this](bool connected) { Purchase(connected, key_to_riches_ook); });
  promptCloseButton->clicked.Add(this, [this] { StartRoutine(RevealAndClose()); });
  okayButton->clicked.Add(this, [this] { message->SetActive(false); });
  // The object names count from 1, but the place in chests, which OnCollect and the others take as
  // index, counts from 0: Chest1 is index 0.
  for (int i = 1; i <= Handler::kChests; ++i) {
    SceneObject* const chest = SceneObject::Copy(chestMoldkit, chestParent);
    chest->SetName(Concat("Chest", i));
    chest->SetActive(true);
    chests.push_back(chest->Get<KeyToRichesChest>());
  }
}

// The balance listener is added only for a running event. Whoever may open chests goes straight to
// them; for the others the offer is what is missing, so with one key in hand it is 3 - 1 = 2 keys.
void KeyToRichesPopup::OnStart() {
  Handler* const event = Handler::Instance;
  if (!event || event->EventCompleted()) return Close();
  event->OnKeyBalanceChanged.Add(this, &KeyToRichesPopup::OnKeyBalanceChanged);
  ShowKeys(event->KeyCount());
  description->SetText(Format(
      Localization::Localize("key_riches_event_text",
                             "Keys appear every {0} levels.\nCollect 3 Keys to open Chests!"),
      event->LevelsPerKey()));
  if (event->CanOpenChests()) return SetupReward(event->HoldsBoughtKeys());
  for (KeyToRichesChest* const chest : chests) chest->ShowDebugText(event->showChestContent);
  Offer(*purchaseButton, Handler::kKeysToEnter - event->KeyCount());
}

void KeyToRichesPopup::ShowKeys(int count) {
  keyBalance->SetText(ToText(count));
  for (int i = 0; i < std::ssize(heldKeys); ++i) heldKeys[i]->SetActive(i < count);
  // Using a key lowers the count first, so the first empty socket is where that key lay: going
  // from 3 to 2 makes heldKeys[2] the start. With more keys than sockets the old start stays.
  if (count < std::ssize(heldKeys)) keyStart = heldKeys[count];  // the one just used
  rewardMode->FindBelow("Words")->SetActive(count > 0);
}

void KeyToRichesPopup::UpdateTimer() {
  window().timeLeft->SetText(TimeLeft::Ticking(window().handler()->GetTimeLeft()));
}

void KeyToRichesPopup::OnToggleKTRChestContent(Notification& notification) {
  for (KeyToRichesChest* const chest : chests)
    chest->ShowDebugText(notification.data["show"].Bool());
}

// ---- the chests ----

void KeyToRichesPopup::SetupReward(bool isPurchase) {
  state = REWARD;
  visiting_ = true;
  // The order matters: a fresh draw fills the list, a kept one then overwrites it, and only after
  // that do the chests get their rewards. Saving at the end makes a new draw binding before a
  // chest is touched.
  currentRewards = Handler::Instance->GenerateRewards(isPurchase);
  ReturnToChests();
  defaultMode->SetActive(false);
  rewardMode->SetActive(true);
  for (int i = 0; i < Handler::kChests; ++i) {
    chests[i]->Setup(i, currentRewards[i], *this);
    // Chests opened earlier in this visit are only shown again. They don't pass through OnCollect,
    // so nothing is counted or animated twice.
    if (openedChests.contains(i)) chests[i]->RevealReward();
  }
  KeepChests();
}

// Who breaks off a visit finds the chests as he left them.
void KeyToRichesPopup::ReturnToChests() {
  // Without a kept draw of exactly nine the fresh one from GenerateRewards stands and all chests
  // are closed. The number in type is the enum's value, so reordering RewardType would change the
  // meaning of what devices have stored.
  const Json kept = Winnings::Drawn(Handler::EVENT_ID);
  if (kept.size() != Handler::kChests) return;
  for (int i = 0; const Json& chest : kept) {
    currentRewards[i] = {static_cast<Handler::RewardType>(chest["type"].Int()),
                         chest["count"].Int()};
    if (chest["open"].Bool()) openedChests.insert(i);
    ++i;
  }
}

void KeyToRichesPopup::KeepChests() const {
  Json kept;
  // With no key left, or all chests open, an empty list is stored. ReturnToChests turns it down
  // for its size, so the next visit starts with a new draw.
  if (Handler::Instance->KeyCount() > 0 && openedChests.size() < Handler::kChests)
    for (int i = 0; i < Handler::kChests; ++i)
      kept.Add(Json()
                   .Set("type", static_cast<int>(currentRewards[i].rewardType))
                   .Set("count", currentRewards[i].count)
                   .Set("open", openedChests.contains(i)));
  Winnings::KeepDrawn(Handler::EVENT_ID, kept);
}

// Whichever chest he picks, the next key brings the same on all his devices.
void KeyToRichesPopup::PutNextInto(int index) {
  // When the contents are on display the rewards have to stay where they are shown.
  if (Handler::Instance->showChestContent) return;
  // The walk down moves the reward of the lowest closed chest into the picked one and shifts the
  // others up in order. With 0 open, B, C, D in 1 to 3 and E in 4, picking 4 leaves C, D, E in 1
  // to 3 and B in 4. The next key then brings C, whichever chest is picked.
  for (int i = index - 1; i >= 0; --i) {
    if (openedChests.contains(i)) continue;
    std::swap(currentRewards[i], currentRewards[index]);
    chests[i]->Hold(currentRewards[i]);
  }
  chests[index]->Hold(currentRewards[index]);
}

// Follows the opening of a chest and decides how the visit goes on: all open ends it, no key left
// brings the offer, and otherwise it waits for the next pick.
void KeyToRichesPopup::OnCollect(int index) {
  openedChests.insert(index);
  KeepChests();
  // Counted here and taken off again in AnimateReward, so this has to run before the coins fly.
  if (currentRewards[index].rewardType == Handler::COIN)
    coinsToCome_ += currentRewards[index].count;
  const int closed = Handler::kChests - static_cast<int>(openedChests.size());
  if (closed == 0) {
    After(delayBeforePrompt, "close", Action(this, [this] { StartRoutine(RevealAndClose()); }));
  } else if (Handler::Instance->KeyCount() == 0) {
    // No more keys than there are closed chests: after seven openings two are offered, not three.
    Offer(*promptPurchaseButton, std::min(Handler::kKeysToEnter, closed));
    After(delayBeforePrompt, "prompt", Action(this, [this] {
            prompt->SetActive(true);
            PlaySound("WindowOpen");
          }));
  }
}

void KeyToRichesPopup::AnimateReward(int index) {
  const auto [type, count] = currentRewards[index];
  const RewardCollector& collector = *window().collector;
  if (type == Handler::COIN) {
    // The balance already holds the coins of chests that are still opening. With 100 coins and
    // wins of 20 and 30 it is 150; the 20 fly first, leaving 30 to come, so the counter runs from
    // 100 to 120, and the 30 then take it from 120 to 150.
    coinsToCome_ -= count;
    const Decimal coins = App::Player()->credits() - coinsToCome_;  // others may still be opening
    collector.coins->SetCoinStartPosition(chests[index]->object()->worldPosition());
    collector.coins->Play(coins - count, coins);
  } else if (type == Handler::GOLDEN_CURRENCY) {
    collector.golden->PlayGain(count, {}, chests[index]->object());
  }
}

// Shows what the closed chests held before the window goes. The visit ends before the second wait,
// so closing the window during that wait finds it already ended.
Routine KeyToRichesPopup::RevealAndClose() {
  prompt->SetActive(false);
  rewardMode->FindBelow("Words")->SetActive(false);
  co_await Seconds(delayBeforeReveal);
  for (int i = 0; i < Handler::kChests; ++i)
    if (!openedChests.contains(i)) chests[i]->RevealReward();
  EndVisit();
  co_await Seconds(delayAfterReveal);
  Close();
}

void KeyToRichesPopup::EndVisit() {
  // Both RevealAndClose and OnDisabled come here, and the flag lets just the first one through. A
  // window that only offered keys has no visit to end.
  if (!std::exchange(visiting_, false)) return;
  for (const char* notice : {"CoinsStatViewUpdate", "OnStarsUpdated"})
    NotificationCenter::DefaultCenter()->PostNotification(this, notice);
  if (Handler::Instance) Handler::Instance->OnRewardComplete();
}

// When it goes with its scene, letters that were won wait for the lobby.
void KeyToRichesPopup::OnDisabled() {
  if (KVQWindow::WasClosed(this)) EndVisit();
}

// ---- buying keys ----

void KeyToRichesPopup::Offer(PanelryNetworkedButton& button, int keys) {
  // Both buttons share this number, and Purchase reads it at the tap. The latest offer is
  // therefore the one that is bought.
  keysToPurchase = keys;
  button.object()->FindBelow("Amount")->Get<Label>()->SetText(ToText(keys));
  button.object()->FindBelow("Price")->Get<Label>()->SetText(
      Handler::GetPackagePriceByKeyCount(keys));
}

void KeyToRichesPopup::Purchase(bool connected, TrackerPurchasePoints point) {
  if (!connected) return ShowMessage({PurchaseResult::kOffline, {}});
  // A held window is busy, so a second tap can't start another checkout while the first one runs.
  if (!Handler::Instance || window().busy()) return;
  PurchasePoint::current = point;
  window().Hold(true);
  Handler::Instance->PurchaseKeys(keysToPurchase, this, [this](const PurchaseResult& result) {
    window().Hold(false);
    if (!result.needsMessage()) return;
    // Looked up when the answer comes, because the event may end while the store is still at work.
    // The message then goes into a window of its own, as this one closes with the event.
    const bool leaves = result.outcome == PurchaseResult::kOver || !Handler::Instance ||
                        Handler::Instance->EventCompleted();
    leaves ? TellAfterEnd(result) : ShowMessage(result);
  });
}

// The window goes with its event. Keys that are still to be paid come with the next.
void KeyToRichesPopup::TellAfterEnd(const PurchaseResult& result) {
  WGMessagePopup* const next = MetaGame().ShowNext<WGMessagePopup>();
  if (result.outcome != PurchaseResult::kPending)
    return WGMessagePopup::TellIn(next, result.title(), result.message());
  WGMessagePopup::TellIn(
      next, Localization::Localize("key_riches_keys_kept_upper", "YOUR KEYS ARE SAFE"),
      Localization::Localize("key_riches_keys_kept",
                             "This event has just ended. Your keys will be there as soon as the "
                             "next Key to Riches begins!"));
}

// Bought keys come this way, also those that were paid late.
void KeyToRichesPopup::OnKeyBalanceChanged() {
  const int keys = Handler::Instance->KeyCount();
  ShowKeys(keys);
  // This is how a purchase turns the offer into a visit without reopening the window. During a
  // visit the chests stay as they are and only the keys are refreshed.
  if (state == DEFAULT && Handler::Instance->CanOpenChests()) return SetupReward(true);
  if (keys == 0) return;
  // The offer may still be waiting for its delay, so the timer has to go as well as the prompt, or
  // it would open although there are keys again.
  CancelTimer("prompt");
  prompt->SetActive(false);
}

void KeyToRichesPopup::ShowMessage(const PurchaseResult& result) {
  messageTitle->SetText(result.title());
  messageText->SetText(result.message());
  message->SetActive(true);
}
