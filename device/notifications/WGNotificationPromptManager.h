#pragma once
// Keeps when and how often the player was asked to allow notifications, for devices that need his
// leave. This kind needs none, so the question is never due here.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"

class WGNotificationPromptManager : public KestrelSingleton<WGNotificationPromptManager> {
 public:
  bool ShouldShowNotif() const { return false; }
  static bool promptEnabled();  // Nothing calls this yet.

  static DateTime notifyAtDate();  // Nothing calls this yet. Local; not to be asked before.
  static void SetNotifyAtDate(DateTime date);
  static int numTimesSeen();
  static void SetNumTimesSeen(int times);

  static void SetPromptSeen();
  static void SetNotifVisibility(bool enabled);
};
