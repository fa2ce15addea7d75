/*
 * Declares the popup's scene references, its rows and the reward it last worked out. UpdateLogic
 * is FrameSkipper's hook and writes curr_reward; the collect handler pays from it.
 */
#pragma once
// Lists the maker's other games and pays the daily coins for those on the device.

#include "app/timing/FrameSkipper.h"
#include "engine/data/Decimal.h"

#include <string>
#include <vector>

class GridCoinCollectAnimationInstantiator;
class TimeSpan;
class WGMoreGamesItem;

class WGMoreGamesPopup : public FrameSkipper {
 public:
  Ref<Label> text_description, text_current_bonus, text_countdown_timer;
  Ref<Button> collectButton, button_close;
  Ref<SceneObject> object_bonus_reward_box, object_collect_text;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;  // optional
  Ref<ScrollView> scrollRect;
  Ref<SceneObject> more_games_items_parent;
  SceneObject* moldkit_more_games_item = nullptr;
  // Row i shows game i of the plugin's list; rows are added but not removed.
  std::vector<Ref<WGMoreGamesItem>> moreGamesItems;
  // A tap pays this stored amount and doesn't ask the manager again.
  Decimal curr_reward;

  void UpdateUI();
  void InstantiateMoreGamesItems();
  static std::string FormatTimeRemaining(TimeSpan time);  // "26:05:09"
  void onClick_CollectButton();

  void OnStart() override;
  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  void UpdateLogic() override;
};
