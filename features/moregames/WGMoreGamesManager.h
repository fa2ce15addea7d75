#pragma once
// Pays coins every day for each other game of the maker that is on the device. The list of games
// comes from InstalledAppsPlugin; without one nothing of this shows. All its state is
// static.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"

#include <string_view>

class WGMoreGamesManager : public KestrelSingleton<WGMoreGamesManager> {
 public:
  static constexpr std::string_view pref_next_show_time = "prefs_moregames_time";
  static constexpr std::string_view pref_next_collect_time = "moregames_n_c";
  static constexpr std::string_view pref_no_install_consecutive_days = "moregames_n_i_d";

  static int unlockLevel();  // -1: off
  static int AmountPerInstall();
  static int GetTotalBonus();  // coins to be had now
  static bool IsAvailable();
  static bool CanShowMoreGames();  // available, and there are such games
  static bool CanCollect();

  // ---- after the daily bonus, unless nobody ever installs one of the games ----
  static bool ReadyToShowInBonusFlow();
  static void ShowPopupDuringBonusCollectFlow();
  static void HandlePopupClosed();
  static void HandlePopupCollected();

  static void Refresh();  // counts again which games are there
  static Event<>& RefreshUI();

  // ---- stored ----
  static DateTime NextMoreGamesBonusShowTime();
  static void SetNextMoreGamesBonusShowTime(DateTime time);
  static DateTime NextMoreGamesCollectTime();
  static void SetNextMoreGamesCollectTime(DateTime time);
  static int ConsecutiveNoInstallDays();
  static void SetConsecutiveNoInstallDays(int days);

  // The settings "mo_ga" of the server; what makes no sense changes nothing.
  static bool DigestMoreGamesKnobs(const Json& knobs);
  static std::string GetDebugData();  // for the debug page

  void OnInstalledAppsResponded() { LookAgain(); }
  void OnPause(bool paused) override {
    if (!paused) LookAgain();
  }

 private:
  void InitKestrelSingleton() override;
  static void UpdateDebugData(std::string_view key, Json value);
  static void LookAgain();
};
