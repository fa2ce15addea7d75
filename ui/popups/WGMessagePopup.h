#pragma once
// The one window for all that the player must be told: a title, a text, up to two answers. Show it
// like any window and fill it in the same frame:
//
//   WGMessagePopup::TellIn(MetaGame().ShowPanelryMonolith<WGMessagePopup>(), title, text);
//
// That there is no connection takes no more than WGMessagePopup::TellOffline().

#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

class GridCoinCollectAnimationInstantiator;

// The counter of another currency than coins, on the template of the message.
class MessageCounter : public Component {
 public:
  virtual std::string_view collectType() const = 0;  // "gems", "pets_food"
  // Counts up by what the player is about to get, then calls back.
  virtual void Collect(const Decimal& amount, Action then) = 0;
};

class WGMessagePopup : public Component {
 public:
  // Asked when the player has answered; whether the window may close.
  using Answer = Callback<bool()>;

  Ref<Label> title, message;
  Ref<Button> close_button;
  std::vector<Ref<Button>> response_buttons;
  std::vector<Ref<Label>> response_buttons_text;  // in the same order
  Ref<SceneObject> messenger, gift;  // one of them stands above the text; a template may lack them
  Ref<GridCoinCollectAnimationInstantiator> coinCollectAnimation;  // made when it is needed

  // What has no other answer than OK, which leads to `then`. No message is fine.
  static void TellIn(WGMessagePopup* message, std::string_view title, std::string_view text,
                     Action then = {});
  // That there is no connection: above the window that asks, or after it, where that closes. The
  // player's answer leads to `then`.
  static void TellOffline(Action then = {});
  static void TellOfflineNext(Action then = {});
  // In a message that the asker shows himself, such as a part of his window. No message is fine.
  static void TellOfflineIn(WGMessagePopup* message, Action then = {});

  // One entry for each button in every list; without callbacks, each answer closes the window. With
  // an amount, an answer first lets it fly into the counter of its kind ("credits", "gems" ...).
  // The player's balance is up to the caller.
  void SetupMessage(std::string_view titleTxt, std::string_view messageTxt,
                    const std::vector<bool>& shownButtons,
                    const std::vector<std::string>& buttonTexts, bool showClose = false,
                    std::vector<Answer> buttonCallbacks = {}, const Decimal& collectAmount = -1,
                    std::string_view collectType = {});
  void ShowGift();  // after a setup: what it says is a gift
  void SetupPurchaseFail(std::vector<Answer> buttonCallbacks = {});  // Nothing calls this yet.

  void OnDialogClick(int index);
  void DoCloseCallbacks();
  void Close();  // one that is part of a window goes with that
  void HandleBackPressed();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void SetupInternetRequired(std::vector<Answer> buttonCallbacks);
  void CreateCoinCounter();
  MessageCounter* CounterOf(std::string_view type) const;
  void Collect(const Button& pressed);
  bool MayClose(size_t index) const;
  bool OnKey(const KeyPress& press);

  std::vector<Answer> current_button_callbacks;
  Decimal showCollectAmount = -1;  // not above 0: nothing to collect
  std::string showCollectType;
  int dialogClickedIndex = -1;
};
