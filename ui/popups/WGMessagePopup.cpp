/*
 * Fills a message with up to as many answers as it has buttons, and closes it when the chosen
 * answer allows. A click goes from OnDialogClick to DoCloseCallbacks, by way of Collect if there
 * is something to collect, whose animation then calls DoCloseCallbacks at its end.
 * dialogClickedIndex and showCollectAmount tell how far this has come, and the back key is held
 * off by them. SetupMessage sets everything for one showing; OnDisabled drops the answers.
 */
#include "ui/popups/WGMessagePopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "ui/popups/OfflineWords.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGMessagePopup, Component) {
  REQUIRED(title, message, close_button, response_buttons, response_buttons_text);
  FIELDS(coinCollectAnimation, messenger, gift);
}

// ---- filling it ----

void WGMessagePopup::SetupMessage(std::string_view titleTxt, std::string_view messageTxt,
                                  const std::vector<bool>& shownButtons,
                                  const std::vector<std::string>& buttonTexts, bool showClose,
                                  std::vector<Answer> buttonCallbacks, const Decimal& collectAmount,
                                  std::string_view collectType) {
  title->SetText(titleTxt);
  // The title's parent is hidden with it, so an empty title leaves no empty bar.
  SceneObject* const bar = title->object()->parent();
  (bar ? bar : title->object())->SetActive(!titleTxt.empty());
  message->SetText(messageTxt);
  if (messenger) messenger->SetActive(true);
  if (gift) gift->SetActive(false);

  current_button_callbacks = std::move(buttonCallbacks);
  showCollectAmount = collectAmount;
  showCollectType = collectType;
  for (size_t i = 0; i < response_buttons.size(); ++i) {
    // The lists may be shorter than the row of buttons: {true} shows the first and hides the
    // others, and a missing text becomes empty.
    response_buttons[i]->object()->SetActive(i < shownButtons.size() && shownButtons[i]);
    // An earlier answer may have left them off.
    response_buttons[i]->SetInteractable(true);
    response_buttons_text[i]->SetText(i < buttonTexts.size() ? buttonTexts[i] : "");
  }
  close_button->object()->SetActive(showClose);

  // With an amount of zero or less, the coins and all counters are hidden, whatever the type.
  const bool collects = collectAmount > 0, coins = collects && collectType == "credits";
  if (coins && !coinCollectAnimation) CreateCoinCounter();
  if (coinCollectAnimation) coinCollectAnimation->object()->SetActive(coins);
  for (MessageCounter* counter : object()->GetAllBelow<MessageCounter>(true))
    counter->object()->SetActive(collects && counter->collectType() == collectType);
}

// To be called after SetupMessage, which shows the messenger and hides the gift.
void WGMessagePopup::ShowGift() {
  messenger->SetActive(false);
  gift->SetActive(true);
}

void WGMessagePopup::TellIn(WGMessagePopup* message, std::string_view title, std::string_view text,
                            Action then) {
  // Without a message, `then` is not run. Otherwise the answer runs it and returns true, which
  // lets the message close.
  if (message)
    message->SetupMessage(title, text, {true}, {Localization::Localize("ok_upper", "OK")}, false,
                          {[then] { return then(), true; }});
}

void WGMessagePopup::TellOffline(Action then) {
  TellOfflineIn(MetaGame().ShowPanelryFlyOut<WGMessagePopup>(), std::move(then));
}

void WGMessagePopup::TellOfflineNext(Action then) {
  TellOfflineIn(MetaGame().ShowNext<WGMessagePopup>(), std::move(then));
}

void WGMessagePopup::TellOfflineIn(WGMessagePopup* message, Action then) {
  if (message) message->SetupInternetRequired({[then] { return then(), true; }});
}

void WGMessagePopup::SetupInternetRequired(std::vector<Answer> buttonCallbacks) {
  // The second button is hidden, so its text is not seen.
  SetupMessage(OfflineWords::Title(), OfflineWords::Message(), {true, false},
               {Localization::Localize("ok_upper", "OK"), "NULL"}, false,
               std::move(buttonCallbacks));
}

void WGMessagePopup::SetupPurchaseFail(std::vector<Answer> buttonCallbacks) {
  SetupMessage(Localization::Localize("purchase_failed_upper"),
               Localization::Localize("purchase_failed_explanation"), {true, false},
               {Localization::Localize("ok_upper", "OK"), "NO"}, false, std::move(buttonCallbacks));
}

// Shows itself when the coins begin to fly, where lobby and game have theirs.
void WGMessagePopup::CreateCoinCounter() {
  SceneObject* const counter = SceneObject::Make("GridCoinCollectAnimationInstantiator", object());
  counter->SetActive(false);  // it makes its parts when it is created, and wants to be set up first
  counter->SetAnchor({1, 1});
  counter->SetSize({});
  counter->SetAnchored({-360, -14});
  coinCollectAnimation = counter->Add<GridCoinCollectAnimationInstantiator>();
  coinCollectAnimation->enabledByDefault = false;
  coinCollectAnimation->anchorOverride = Anchor::none;
}

// ---- the answer ----

void WGMessagePopup::OnCreated() {
  close_button->clicked.Add(this, &WGMessagePopup::Close);
  // The number of the button is also that of its answer in current_button_callbacks.
  for (size_t i = 0; i < response_buttons.size(); ++i)
    response_buttons[i]->clicked.Add(this, [this, i] { OnDialogClick(static_cast<int>(i)); });
}

void WGMessagePopup::OnDialogClick(int index) {
  dialogClickedIndex = index;
  // Nothing to collect, or already collected: the answer is asked at once.
  if (!(showCollectAmount > 0)) return DoCloseCallbacks();
  // The coins fly once, and the answer that set them off is the one that counts.
  for (const Ref<Button>& button : response_buttons) button->SetInteractable(false);
  Collect(*response_buttons[static_cast<size_t>(index)]);
}

void WGMessagePopup::Collect(const Button& pressed) {
  const Vec2 kAbove{0, 120};
  // Leaves -1 behind, so if the answer refuses to close, the next click doesn't collect again.
  const Decimal amount = std::exchange(showCollectAmount, -1);
  const Action then(this, &WGMessagePopup::DoCloseCallbacks);
  if (showCollectType == "credits") {
    const Decimal& credits = App::Player()->credits();
    // SetupMessage has made the animation for this type. The callback is set before Play, whose
    // end it waits for.
    coinCollectAnimation->OnCompleteCallback = then;
    coinCollectAnimation->SetCoinStartPosition(pressed.object()->worldPosition() + kAbove);
    // With 100 credits and an amount of 25 it counts from 100 to 125.
    coinCollectAnimation->Play(credits, credits + amount, 0.5f, 0.25f);
  } else if (MessageCounter* const counter = CounterOf(showCollectType)) {
    counter->Collect(amount, then);
  } else {
    // Nothing on the message can show this type, so the answer goes on without an animation.
    then();
  }
}

MessageCounter* WGMessagePopup::CounterOf(std::string_view type) const {
  for (MessageCounter* counter : object()->GetAllBelow<MessageCounter>(true))
    if (counter->collectType() == type) return counter;
  return nullptr;
}

// Runs the answer, so it must be called once per choice. A button without an answer may close; one
// that returns false keeps the message open.
bool WGMessagePopup::MayClose(size_t index) const {
  // A copy: an answer that hides the message empties the list.
  const Answer answer =
      index < current_button_callbacks.size() ? current_button_callbacks[index] : Answer();
  return !answer || answer();
}

void WGMessagePopup::DoCloseCallbacks() {
  // Reset before the answer is asked, so the back key works again if it refuses. If the message
  // was disabled meanwhile this is already -1, and no answer is run.
  const int answered = std::exchange(dialogClickedIndex, -1);
  if (answered >= 0 && MayClose(static_cast<size_t>(answered))) return Close();
  // The answer refused, so the player may choose again.
  for (const Ref<Button>& button : response_buttons) button->SetInteractable(true);
}

void WGMessagePopup::Close() {
  // A message without a window of its own stays where it is.
  if (Get<KVQWindow>()) KVQWindow::CloseWindow(object());
}

// ---- the back key: like the close button, else like the first answer ----

void WGMessagePopup::HandleBackPressed() {
  // MayClose(0) runs the first answer, and is not reached while the close button is visible.
  if (close_button->object()->activeInTree() || MayClose(0)) Close();
}

// From now on this hears the key before the window does, which would close without asking.
void WGMessagePopup::OnEnabled() {
  // Taken at each enabling, since OnDisabled gives the keys back.
  Input::TakeKeys(this, {this, &WGMessagePopup::OnKey});
}

bool WGMessagePopup::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  const auto* const window = Get<KVQWindow>();
  // Collect clears the amount when it starts, but the index stays until DoCloseCallbacks, so Back
  // is held off for the whole animation.
  const bool waits = showCollectAmount > 0 || dialogClickedIndex >= 0;  // for what it gives
  if (!waits && !(window && window->leaving())) HandleBackPressed();
  // Back is used up even when nothing is done, so it doesn't reach the window.
  return true;
}

void WGMessagePopup::OnDisabled() {
  Input::LeaveKeys(this);
  // Forgets a click still under way, so an animation that ends later finds no answer to run.
  dialogClickedIndex = -1;
  current_button_callbacks.clear();
}
