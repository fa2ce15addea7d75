#pragma once
// What the taps on the hint buttons do. The puzzle's behaviour decides which hints a game has and
// calls these; the hints plug themselves in from their own .cpp:
//
//   static const Step pick(HintButtons::Get().pickerHint, 0, [](bool free) { ... });
//   static const Answer shows(HintButtons::Get().hintDemoShowing,
//                             &WGHintButtonDemoPopup::IsShowing);

#include "app/player/PlayerHooks.h"

struct HintButtons {
  static HintButtons& Get();

  Steps<bool> pickerHint, megaHint;                   // true: it is free
  Question<bool> hintDemoShowing, pickerDemoShowing;  // the hint it teaches is free
  Question<bool> pickerWaits;                         // for the player to pick a cell
};
