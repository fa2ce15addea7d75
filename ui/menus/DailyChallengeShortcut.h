#pragma once
// The way from menu and settings to the daily challenge that is open now, in the colours of morning
// or evening. The daily challenge tells what is open through the hooks.

#include "app/Steps.h"
#include "engine/scene/Component.h"

#include <vector>

class PanelryNetworkedButton;

struct DailyChallengeNow {
  enum Period { None, Morning, Evening };
  Period open = None;      // done or not
  bool due = false;        // the player may play it and has not finished it
  bool dataReady = false;  // the server has sent what belongs to it
};

struct DailyChallengeHooks {
  static inline Lasting<DailyChallengeHooks> Get;

  Question<DailyChallengeNow> now{"DailyChallengeHooks.now"};
  // Fetches fresh data from the server, and tells whether it came.
  Question<void, Callback<void(bool)>> refresh{"DailyChallengeHooks.refresh"};
};

class DailyChallengeShortcut : public Component {
 public:
  std::vector<Ref<SceneObject>> sun_groups, moon_groups;
  Ref<Label> challenge_number_text;
  Ref<PanelryNetworkedButton> challenge_Button;
  Color sunTextColor, moonTextColor;
  Color sunTextOutlineColor{0, 0, 0, 0.5f}, moonTextOutlineColor{0, 0, 0, 0.5f};

  void Show(const DailyChallengeNow& now, bool shown);
};
