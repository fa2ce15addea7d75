#pragma once
// The windows of Forest Frenzy: the one that holds the place of its scene among the game's windows,
// and the three that open within that scene.

#include "ui/overlay/OverlayWindowManager.h"
#include "ui/windows/KVQWindow.h"

class CurrencyCollectAnimationInstantiator;

// The scene is open for as long as this is, and no banner shows.
class ZirovoVuvovoMonolithProxy : public Component {
 public:
  static inline Ref<ZirovoVuvovoMonolithProxy> Instance;

  void Close() { KVQWindow::CloseWindow(object()); }

  void OnCreated() override { Instance = this; }
  void OnEnabled() override;
  void OnDisabled() override;
};

class ZirovoVuvovoWindow : public KVQWindow {};
class ZirovoVuvovoWindowManager
    : public OverlayWindowManager<ZirovoVuvovoWindowManager, ZirovoVuvovoWindow> {};

class ZirovoVuvovoInfoPopup : public Component {};

class ZirovoVuvovoOutOfShovelsPopup : public Component {
 public:
  Ref<Button> closeButton, playButton;
  Ref<Label> description, playButtonText;

  void OnStart() override;
};

// Shows the coins, which are paid already, and closes by itself.
class ZirovoVuvovoForestCompleteRewardPopup : public Component {
 public:
  Ref<CurrencyCollectAnimationInstantiator> coins_anim;
  Ref<Label> text_reward_amount;

  void OnStart() override;

 private:
  int fromValue = 0;
};

std::string FrenzyLevelText();  // "LEVEL 26"
