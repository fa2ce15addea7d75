#pragma once
// What the player reads when there is no connection, for screens that have a place of their own for
// it. All others call WGMessagePopup::TellOffline.

#include <string>

struct OfflineWords {
  static std::string Title();
  static std::string Message();
};
