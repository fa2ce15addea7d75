#pragma once
// The two windows that a won level may bring, and the invitation back to the main game.

#include "engine/scene/Component.h"

namespace KVQ::Minigames {

class MinigameRankSpriteDisplay;

class MinigamesCheckpoint_Window : public Component {
 public:
  Ref<Label> descText;
  Ref<Button> continueButton;
  Ref<Slider> nextRankSlider;

  void OnStart() override;
  void OnEnabled() override;
};

class MinigamesRankup_Window : public Component {
 public:
  Ref<Label> titleText;
  Ref<Button> continueButton;
  Ref<MinigameRankSpriteDisplay> rankSpriteDisplay;

  void OnStart() override;
  void OnEnabled() override;
};

// Nothing opens this window yet.
class MinigamesRedirect_Window : public Component {
 public:
  Ref<TextureImage> main_game_advert;
  Ref<Label> rediret_text;
  Ref<Button> play_now_button, close_button;

  void PlayNow();
  void Close();

  void OnCreated() override;
};

}  // namespace KVQ::Minigames
