/*
 * Keeps a tab's look, its place among its siblings and its page in step with its toggle. OnCreated
 * starts listening, OnStart corrects a toggle that differs from the default, and from then on
 * OnToggled follows each change.
 */
#include "social/clubscreens/scene/LeaguesTabsUI.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "ui/themes/ThemeTextSettings.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesTabsUI, Component) {
  FIELDS(desiredSiblingIndex, selectedByDefault, page, tabsBar, themedText, selectedTabTextSetting,
         unselectedTabTextSetting, icon, textOutline);
}

// A tab may be chosen in the very frame in which its page first appears.
void LeaguesTabsUI::OnCreated() {
  // Remembered before ShowText can set the outline to 0, as the width could not be restored
  // otherwise.
  if (textOutline) rim_ = textOutline->outline();
  Get<Toggle>()->changed.Add(this, &LeaguesTabsUI::OnToggled);
  if (themedText) ShowText(selectedByDefault);
}

void LeaguesTabsUI::OnStart() {
  // A toggle that agrees with the default leaves the scene as laid out. Otherwise the negated
  // default is the toggle's actual state.
  if (Get<Toggle>()->on() != selectedByDefault) OnToggled(!selectedByDefault);
}

void LeaguesTabsUI::OnToggled(bool on) {
  ShowText(on);
  // The selected tab takes no taps, so tapping it again cannot switch it off.
  Get<Toggle>()->SetInteractable(!on);
  SetShown(page, on);
  if (!on) return object()->SetIndex(desiredSiblingIndex);
  // The bar goes first and the tab second, which leaves the tab in front of the bar.
  if (tabsBar) tabsBar->MoveToFront();
  object()->MoveToFront();
}

void LeaguesTabsUI::ShowText(bool selected) {
  if (themedText) {
    const ThemeTextSettings& settings =
        *(selected ? selectedTabTextSetting : unselectedTabTextSetting);
    themedText->ApplyThemeTextSettings(settings);
    if (icon) icon->SetColor(settings.color);
  } else if (textOutline) {
    textOutline->SetOutline(selected ? rim_ : 0);
  }
}

}  // namespace KVQ::Social::Leagues
