#pragma once
// What a feature shows in the level-complete popup. It derives from this, puts it on a template,
// and registers the template for one of the popup's places from its own folder:
//
//   static const CompletionPart::Entry iq(CompletionPart::Gains, 10, "social/WordIQGain",
//                                         [] { return WordIQ::Unlocked(); });

#include "engine/scene/Component.h"

class LevelCompletePopup;

class CompletionPart : public Component {
 public:
  enum Place {
    Gains,         // a column above the buttons: what the level brought
    Entries,       // round buttons below the card
    CategoryPack,  // in place of the way through the book, after a level of a pack
  };

  // Each time the popup appears, and 0.1 s later.
  virtual void Setup(LevelCompletePopup&) {}
  virtual void Play() {}

  struct Entry {
    // Without `wanted` it is always there. Asked when the popup is made.
    Entry(Place place, int order, std::string_view moldkit, bool (*wanted)() = nullptr);
  };
  // The popup calls it once, while it is created.
  static void AddAll(const SceneObject& popup);
};
