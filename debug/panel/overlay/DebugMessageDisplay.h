#pragma once
// A short message over everything, by which a debug option confirms what it did. A new one replaces
// the old, and a tap sends it away. Lower floors reach it through DebugHooks.

#include "app/KestrelSingleton.h"

class DebugMessageDisplay : public KestrelSingleton<DebugMessageDisplay> {
 public:
  Ref<Label> textMessage;
  Ref<FadeGroup> canvasGroup;

  static void DisplayMessage(std::string_view msgTxt, float displayTime = 3);
  static void SelfInstantiate();

  void ShowMessage(std::string_view msgTxt, float displayTime);
  void HideMessage();
  void OnClick() { HideMessage(); }

 protected:
  void InitKestrelSingleton() override { object()->Survive(); }

 private:
  void FadeCanvas(float from, float to, float duration);  // ends a waiting timer, too
  Routine Fade(float from, float to, float duration);
  Routine HideAfter(float seconds);
};
