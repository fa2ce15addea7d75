#pragma once
// A page of the debug panel. Each derives from BrannochDebugOptionsParent, writes its table in
// `List` and announces itself from a static variable; others know it only by the name of its class.
// See debug/README.md.

#include "app/Plugs.h"
#include "debug/panel/DebugRows.h"
#include "engine/scene/Callback.h"

class DebugPage {
 public:
  virtual ~DebugPage() = default;

  template <class T>
  struct Entry {
    explicit Entry(Games games, std::source_location from = std::source_location::current()) {
      Pages().Add({games, 0, std::string(TypeName<T>()), from},
                  []() -> DebugPage* { return T::Instance(); });
    }
  };
  // Rows that a feature adds to somebody else's page.
  struct More {
    More(Games games, std::string_view page, void (*list)(DebugRows& rows),
         std::source_location from = std::source_location::current());
  };

  // ---- those of the running game ----
  static std::vector<std::string> Names();
  static bool Exists(std::string_view name) { return Pages().Find(name); }
  static DebugPage* Find(std::string_view name);  // made when first asked for

  virtual std::string_view name() const = 0;
  // As they are shown: Back first, then each heading where its lowest row belongs.
  std::vector<DebugOption> Options();
  std::vector<std::string> Absent();  // what its rows name and this build lacks

  Event<DebugPage*, std::string_view> PropertyChanged;
  virtual void DoOnPropertyChanged(std::string_view propertyName) {
    PropertyChanged(this, propertyName);
  }

 protected:
  // Called whenever the rows are wanted, so it only describes them.
  virtual void List(DebugRows& rows) = 0;
  static void ForgetAtReset(void (*forget)());

 private:
  static inline Lasting<Plugs<DebugPage* (*)()>> Pages{"debug page"};
  DebugRows AllRows();
};

// The one page of class T. It lives as long as the app, so its fields survive between visits.
template <class T>
class BrannochDebugOptionsParent : public DebugPage {
 public:
  static T* Instance() {
    if (!_Instance) {
      _Instance = new T;
      ForgetAtReset([] { delete std::exchange(_Instance, nullptr); });
    }
    return _Instance;
  }
  // For a value that changes by itself: after a press the panel reads all rows again anyhow.
  static void NotifyPropertyChanged(std::string_view propertyName) {
    if (_Instance) _Instance->DoOnPropertyChanged(propertyName);
  }

  std::string_view name() const final { return TypeName<T>(); }

 private:
  static inline T* _Instance = nullptr;
};
