#pragma once
// A way into a feature on the lobby or the level: in a rail or the dock, a card, a button of the
// strip or beside the wheel. The shared pieces in "ui/stage/" carry it; the feature puts an
// EntrySource beside it that tells how things stand. See README.md.

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

#include <optional>
#include <string>

struct EntryState {
  bool hidden = false;               // it gives its place up
  int unlockLevel = 0;               // below that level it is locked
  std::string badge;                 // "!" or a number; empty: none
  std::string note;                  // on its tag: "12th"
  std::optional<TimeSpan> timeLeft;  // on its tag, unless there is a note
  std::optional<float> progress;     // of a card's bar, 0 to 1
  std::string progressText;
  std::optional<bool> locked;  // where the level does not decide
};

// Asked a few times a second, the first time before its OnStart.
class EntrySource : public Component {
 public:
  virtual void Check() {}  // before it is asked
  virtual EntryState State() const = 0;
  virtual void OnClickLocked();  // tells the level
};

class StageEntry : public Component {
 public:
  // Entries of one group share a place: it goes to the one that ends soonest.
  std::string group;
  // Without a place it stands in the feature menu. Off for what has another way anyhow: events in
  // their list, offers in the store, features with a menu entry of their own.
  bool overflowsToMenu = true;

  Ref<Image> picture;
  // Covers the entry while it is locked, and takes its taps. A label in it tells the level.
  Ref<Button> lock;
  // A piece may lack any of these. The labels stand on the objects that come and go.
  Ref<Label> title, badge, tag, barText;
  Ref<SceneObject> barFill;
  Ref<Image> disc;  // behind the picture

  static std::string UnlockText(int level);
  // On the side that has room; nothing while its last one is still there.
  void ShowToolTip(std::string text);

  // ---- for its StagePlace ----
  void Ask();
  void Show(bool hasPlace);  // without one it lives on, unseen
  const EntryState& state() const { return state_; }
  bool locked() const;
  const SpriteRef& ownPicture() const;  // in its colours, also while it is locked

  void OnStart() override;

 private:
  void ShowLock();

  EntryState state_;
  SpriteRef coloured_;  // while it shows grey
  Ref<SceneObject> toolTip_;
};
