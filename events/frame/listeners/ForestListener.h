#pragma once
// What happens in the forest, for events that derive from this beside WGEventHandler.

class ForestListener {
 public:
  virtual void OnForestComplete(int /*levelsProgressed*/) {}
  virtual void OnNewForestShown() {}
  virtual void OnForestUpdated() {}
  virtual void OnMysteryChestCollected() {}

 protected:
  ~ForestListener() = default;
};
