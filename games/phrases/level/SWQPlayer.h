#pragma once
// The player of the phrase game, who also counts how many levels were played and solved.

#include "app/player/Player.h"

class SWQPlayer : public Player {
 public:
  static constexpr std::string_view PREFKEY_STN_LVL_PLAYED = "swq_stn_lvl_played";
  static constexpr std::string_view PREFKEY_STN_LVL_SUCCESS = "swq_stn_lvl_success";
  static constexpr std::string_view PREFKEY_TUTORIAL_COMPLETED = "swq_tuts";

  static SWQPlayer* Instance();

  int standardLevelsPlayed = 0;
  int standardLevelsCompleteSuccess = 0;
  int tutorialCompleted = 0;

  void TrackLevelCompleteSuccessRate(bool isSuccess);
  float SuccessPercentageStandardMode() const;  // 0 before the first level
  std::string SuccessPercentageStandardModeString() const;

 protected:
  void CreateNewPlayer(const std::string& newId) override;
};
