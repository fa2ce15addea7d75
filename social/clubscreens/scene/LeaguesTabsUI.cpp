#include "social/clubscreens/scene/LeaguesTabsUI.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "ui/themes/ThemeTextSettings.h"

namespace KVQ::Social::Leagues {

using This = LeaguesTabsUI;

static const auto described =
    Describe<This, Component>("LeaguesTabsUI")
        .Field("desiredSiblingIndex", &This::desiredSiblingIndex)
        .Field("selectedByDefault", &This::selectedByDefault)
        .Field("page", &This::page)
        .Field("tabsBar", &This::tabsBar)
        .Field("themedText", &This::themedText)
        .Field("selectedTabTextSetting", &This::selectedTabTextSetting)
        .Field("unselectedTabTextSetting", &This::unselectedTabTextSetting)
        .Field("icon", &This::icon)
        .Field("textOutline", &This::textOutline);

// A tab may be chosen in the very frame in which its page first appears.
void This::OnCreated() {
  if (textOutline) rim_ = textOutline->outline();
  Get<Toggle>()->changed.Add(this, &This::OnToggled);
  if (themedText) ShowText(selectedByDefault);
}

void This::OnStart() {
  if (Get<Toggle>()->on() != selectedByDefault) OnToggled(!selectedByDefault);
}

void This::OnToggled(bool on) {
  ShowText(on);
  Get<Toggle>()->SetInteractable(!on);
  SetShown(page, on);
  if (!on) return object()->SetIndex(desiredSiblingIndex);
  if (tabsBar) tabsBar->MoveToFront();
  object()->MoveToFront();
}

void This::ShowText(bool selected) {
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
