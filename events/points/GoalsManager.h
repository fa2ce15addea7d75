#pragma once
// Where a game tells of the deeds that events of points count: attacks, raids, event symbols.
// Neither side knows the other. It is there for the whole run in the games that have raids.

#include "app/KestrelSingleton.h"

#include <algorithm>

class GoalsManager : public KestrelSingleton<GoalsManager> {
 public:
  using FlagListener = Callback<void(bool)>;
  using AmountListener = Callback<void(int)>;

  void AddAttackCompletedListener(FlagListener listener) { OnAttackCompleted.Add(listener); }
  void RemoveAttackCompletedListener(FlagListener listener) { OnAttackCompleted.Remove(listener); }
  void NotifyAttackCompleted(bool isAttackSuccessful);

  void AddRaidCompletedListener(FlagListener listener) { OnRaidCompleted.Add(listener); }
  void RemoveRaidCompletedListener(FlagListener listener) { OnRaidCompleted.Remove(listener); }
  void NotifyRaidCompleted(bool isRaidPerfect) { OnRaidCompleted.Notify(this, isRaidPerfect); }

  // Nothing calls these yet.
  void AddLevelUpStructureListener(Action listener) { OnLevelUpStructure.Add(listener); }
  void RemoveLevelUpStructureListener(Action listener) { OnLevelUpStructure.Remove(listener); }
  void NotifyLevelUpStructure() { OnLevelUpStructure.Notify(this); }

  void AddEventIconCollectedListener(AmountListener listener) {
    OnEventIconCollected.Add(listener);
  }
  void RemoveEventIconCollectedListener(AmountListener listener) {
    OnEventIconCollected.Remove(listener);
  }
  void NotifyEventIconCollected(int amtCollected);

 protected:
  // Unlike an Event, a removal undoes one addition only, and a listener that fails stops the rest.
  template <class... Args>
  struct Listeners {
    using Listener = Callback<void(Args...)>;
    std::vector<Listener> all;

    void Add(Listener listener) {
      std::erase_if(all, [](const Listener& known) { return !known; });
      all.push_back(std::move(listener));
    }
    void Remove(const Listener& listener) {
      const auto last = std::find(all.rbegin(), all.rend(), listener);
      if (last != all.rend()) all.erase(std::next(last).base());
    }
    void Notify(const Object* hub, Args... args) const {
      Guard::Run(hub, [&] {
        for (const Listener& listener : std::vector(all)) listener(args...);
      });
    }
  };

  void InitKestrelSingleton() override { object()->Survive(); }

  Listeners<bool> OnAttackCompleted, OnRaidCompleted;
  Listeners<> OnLevelUpStructure;
  Listeners<int> OnEventIconCollected;
};
