// Entries for which their place on the screen has no room stand at the end of the feature menu.

#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/stage/StageEntry.h"
#include "ui/stage/StagePlace.h"

// The item taps the entry's own button, so the feature reacts as it does on the stage. The entry
// is held as a Ref and tested at the tap, not when the item is made: if it is gone by then, the
// menu only closes.
static void Add(WGFeatureMenu& menu, StageEntry* entry) {
  const auto open = [&menu, entry = Ref<StageEntry>(entry)] {
    if (entry) entry->Get<Button>()->clicked();
    menu.Close();
  };
  // ownPicture() gives the coloured sprite even while the entry itself shows grey. A locked entry
  // gets its item too, but not enabled.
  menu.getNewItem()->Setup({.onClickAction = {&menu, open},
                            .enabled = !entry->locked(),
                            .itemSprite = Sprites::NameOf(entry->ownPicture()),
                            .featureNameText = entry->title ? entry->title->text() : entry->name(),
                            .featureUnlockLevel = entry->state().unlockLevel,
                            .featureActionable = !entry->state().badge.empty()});
}

// Takes the lists as the last Refresh of each place left them, and asks no entry anew.
static const FeatureMenuEntry overflow(kAllGames, FeatureMenuEntry::Overflow,
                                       [](WGFeatureMenu& menu) {
                                         for (const StagePlace* const place :
                                              Scenes::FindAll<StagePlace>())
                                           for (const Ref<StageEntry>& entry : place->overflow())
                                             if (entry && entry->overflowsToMenu)
                                               Add(menu, entry.get());
                                       });
