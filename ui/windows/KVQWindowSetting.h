#pragma once
// Says on a window's template what lies behind the window and whether the back key closes it.
// Without one, the window has the darkened background of its game.

#include "engine/scene/Component.h"
#include "ui/windows/backdrop/WGWindowBackgroundHandler.h"

class KVQWindowSetting : public Component {
 public:
  WGWindowBackgroundType backgroundType = WGWindowBackgroundType::DARKEN;
  bool backButtonCanClose = true;
  bool isNotice = false;              // it comes and goes by itself, see OneAtATime.h
  bool leavesRoomForNotices = false;  // above itself
};
