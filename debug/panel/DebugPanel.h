#pragma once
// The overlay in which testers see the debug pages: a tab for the options, one for facts about the
// system, and a strip of pinned options that stays while it is closed. It opens by a double tap on
// its tab at the screen's edge, or by F1. It exists only on test devices; elsewhere every function
// here does nothing.

#include "app/KestrelSingleton.h"
#include "debug/panel/DebugOption.h"

class DebugList;
class DebugPage;

class DebugPanel : public KestrelSingleton<DebugPanel> {
 public:
  static constexpr std::string_view kKey = "F1";

  Ref<SceneObject> window, systemTools, optionsMark, systemMark, pinStrip;
  Ref<DebugList> list, pinnedList;
  Ref<ScrollView> view;
  Ref<Label> note;

  static void Init();

  static bool IsVisible();
  static void Show();
  static void Hide();

  // ---- pages ----
  static void Open(std::string_view page);  // in place of all that are there
  static void AddOptionContainer(DebugPage* page);
  static std::vector<DebugPage*> Pages();
  static std::vector<DebugOption> Options();  // of all of them, a heading's rows together

  // ---- pins ----
  static void PinAllOptions(std::string_view category);  // of the pages that are there now
  static void ClearPinnedOptions();

  static void AddSystemInfo(std::string_view category, std::string_view name,
                            std::function<std::string()> value);

  void ShowOptions();
  void ShowSystem();
  void Close() { Hide(); }
  void OnUpdate() override;

 private:
  void InitKestrelSingleton() override;
  bool TakeKey(const KeyPress& press);
  void TogglePin(const std::string& category);
  void Fill();
  void FillPins();
  void Refresh();

  std::vector<DebugPage*> pages_;
  std::vector<DebugOption> system_, pinned_;
  bool showsSystem_ = false;
  double refreshAt_ = 0;  // real time
};
