#pragma once
// The base of each game's gift manager. Managers keep nothing, so one serves the whole program.

template <class T>
class WGGiftRewardManager {
 public:
  static T& Instance() {
    static T instance;
    return instance;
  }
  virtual ~WGGiftRewardManager() = default;

  virtual void GenerateRewards() {}
  virtual void CollectRewards() {}
};
