// Pages with one row or none. No other page leads to them; a script opens them by name.

#include "app/App.h"
#include "app/player/Player.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/QaPanel_Instantiator.h"
#include "engine/data/Log.h"
#include "net/JsonApiRequester.h"

namespace {

class DebugOptions_Resets : public BrannochDebugOptionsParent<DebugOptions_Resets> {
  void List(DebugRows& rows) override {
    rows.BackToMain("Resets");
    rows.In("Friend Inviter");
    rows.Button("ResetInvites", "Reset Invites", 0, [] {
      // The player is looked up when the button is pressed, not when the page is listed. The id is
      // escaped because it becomes one segment of the path.
      App::ApiRequester()->DoPost(
          Format("/api/word/resets/{0}/recruits", EscapeUrl(App::Player()->id)), {});
    });
  }
};

class DebugOptions_PluginTracker : public BrannochDebugOptionsParent<DebugOptions_PluginTracker> {
  void List(DebugRows& rows) override {
    rows.BackToMain("Plugin Tracker");
    rows.In("Plugin Tracker");
    // The log text, too, is fetched only on the press.
    rows.Button("LogGitlog", "Log Gitlog", -1,
                [] { Log::Info("Github Log", QaPanel_Instantiator::GetGitlog()); });
  }
};

class DebugOptions_UITweaks : public BrannochDebugOptionsParent<DebugOptions_UITweaks> {
  // BackToMain returns the row it has added, so its label can be replaced here. DebugList swaps
  // the arrow for "‹" when it shows the row.
  void List(DebugRows& rows) override { rows.BackToMain("UI Tweaks").label = "← Back"; }
};

class DebugOptions_Sampling : public BrannochDebugOptionsParent<DebugOptions_Sampling> {
  void List(DebugRows& rows) override { rows.BackToMain("Sampling"); }
};

class DebugOptions_Achievements : public BrannochDebugOptionsParent<DebugOptions_Achievements> {
  void List(DebugRows& rows) override { rows.BackToMain("Achievements"); }
};

class DebugOptions_Ambassador : public BrannochDebugOptionsParent<DebugOptions_Ambassador> {
  // Again through the returned row, this time to replace its sort.
  void List(DebugRows& rows) override { rows.BackToMain("Ambassador").sort = -2; }
};

class DebugOptions_BYOC : public BrannochDebugOptionsParent<DebugOptions_BYOC> {
  void List(DebugRows& rows) override { rows.BackToMain("BYOC"); }
};

class DebugOptions_DailyGoals : public BrannochDebugOptionsParent<DebugOptions_DailyGoals> {
  void List(DebugRows& rows) override { rows.BackToMain("Daily Goals").sort = -2; }

  // Without every shortest stretch from `begin` to `end`, such as the tags of a rich text.
  static std::string RemoveBetween(std::string text, char begin, char end) {
    // After an erase the search goes on from the same place, where the following text has moved
    // up. With '<' and '>', "<b>Hi</b>" first becomes "Hi</b>" and then "Hi".
    for (size_t from = 0; (from = text.find(begin, from)) != text.npos;) {
      // Starting one further on lets `begin` and `end` be the same character: with '*' for both,
      // "*x*y" becomes "y".
      const size_t to = text.find(end, from + 1);
      // An opening without an end stays in the text, with all that follows it.
      if (to == text.npos) break;
      text.erase(from, to - from + 1);
    }
    return text;
  }
};

// Each page class needs an Entry of its own, as nothing else in this file refers to the classes
// outside their definitions.
const DebugPage::Entry<DebugOptions_Resets> resets(kAllGames);
const DebugPage::Entry<DebugOptions_PluginTracker> pluginTracker(kAllGames);
const DebugPage::Entry<DebugOptions_UITweaks> tweaks(kAllGames);
const DebugPage::Entry<DebugOptions_Sampling> sampling(kAllGames);
const DebugPage::Entry<DebugOptions_Achievements> achievements(kAllGames);
const DebugPage::Entry<DebugOptions_Ambassador> ambassador(kAllGames);
const DebugPage::Entry<DebugOptions_BYOC> byoc(kAllGames);
const DebugPage::Entry<DebugOptions_DailyGoals> dailyGoals(kAllGames);

}  // namespace
