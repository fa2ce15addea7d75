#pragma once
// What happens in the forest, for events that derive from this beside WGEventHandler. The
// restaurant tells only of OnForestUpdated.

class ForestListener {
 public:
  virtual void OnForestComplete(int /*levelsProgressed*/) {}
  virtual void OnNewForestShown() {}
  virtual void OnForestUpdated() {}  // a tree or an object stands, and is saved
  virtual void OnMysteryChestCollected() {}

 protected:
  ~ForestListener() = default;
};
