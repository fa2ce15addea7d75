#pragma once
// Keeps every touch from the question screen while a question comes and while its answer is shown.

#include "app/KestrelSingleton.h"

class QZRScreenBlocker : public KestrelSingleton<QZRScreenBlocker> {
 public:
  static void SetActive(bool active);
};
