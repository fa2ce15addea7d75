#pragma once
// How the last season ended for the player's club. It pays the reward, and leads on to the
// SeasonBegin_Window.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

class GemsCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;

namespace KVQ::Social::Leagues {

class LeaguesUIGuildListView;
class LeaguesUIGuildTierDisplay;

class SeasonResult_Window : public Component {
 public:
  Ref<Label> seasonNumber;  // says what its template says
  Ref<LeaguesUIGuildTierDisplay> tierText;
  Ref<Label> rewardAmount;
  Ref<Button> collectButton;
  Ref<LeaguesUIGuildListView> listView;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<GemsCollectAnimationInstantiator> gemAnimControl;  // optional

  void Show();  // by whoever has queued it
  void OnListViewUpdate(ScrollView& scroll);
  void OnCollectClicked();
  void OnCoinsAnimFinished();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  bool isShowing = false;
  Decimal reward;
};

}  // namespace KVQ::Social::Leagues
