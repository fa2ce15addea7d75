// The plugins that lead to other apps, as a desktop has them.

#include "engine/play/Options.h"
#include "platform/ClipboardHelper.h"
#include "platform/NativePlugin.h"
#include "platform/TrackingFile.h"
#include "platform/outside/Outside.h"

#include <filesystem>

using Arguments = NativePlugin::Arguments;

// Pairs names with arguments by position: the size of the facts so far is the index of the next
// argument. With "text" and "url", argument 0 becomes the text and argument 1 the address. The
// names in a list must therefore differ and keep the order in which the game passes its arguments.
static Json Named(const Arguments& arguments, std::initializer_list<std::string_view> names) {
  Json facts;
  for (const std::string_view name : names) facts.Set(name, arguments.at(facts.size()));
  return facts;
}

// Returns an empty answer, so that a plugin method can open something and return in one statement.
static Json Open(std::string_view kind, const Json& facts) {
  Outside::Open(kind, facts);
  return {};
}

// For what happens without leaving the game: it goes into the tracking file, and no notice is
// shown.
static Json NoteOtherApps(std::string_view service, const Json& facts) {
  TrackingFile::Add(service, facts);
  return {};
}

// ---- our other games ----

// One is installed when it has a save in this data folder: "games.quizline" in "Quizline".
static bool IsInstalled(const std::string& package) {
  const std::string& data = Options::current().data;
  // With the error code, a folder that can't be opened gives an empty loop instead of an
  // exception, and the game counts as not installed.
  std::error_code none;
  for (const auto& entry : std::filesystem::directory_iterator(data, none))
    if (EqualsIgnoreCase(package, "games." + entry.path().filename().string())) return true;
  return false;
}

// The answer has one mark for each package, in the order asked: "101" means that the second of
// three is missing. No package gives an empty text.
static Json CheckInstalledApps(const Arguments& arguments) {
  std::string marks;
  for (const Json& package : arguments.at(0)) marks += IsInstalled(package.Text()) ? '1' : '0';
  return marks;
}

// An installed game is opened as an app, any other leads to its page in the store. The package is
// set once more as "text" or within "url", because those are the facts a notice shows. The
// referrer goes along either way.
static Json OpenApp(const Arguments& arguments) {
  Json facts = Named(arguments, {"package", "referrer"});
  const std::string package = facts["package"].Text();
  if (IsInstalled(package)) return Open("app", facts.Set("text", package));
  return Open("store", facts.Set("url", "market://details?id=" + EscapeUrl(package)));
}

static const NativePlugin apps("InstalledAppsPlugin",
                               {{"checkInstalledApps", CheckInstalledApps}, {"openApp", OpenApp}});

// ---- sharing ----

static Json ShareContent(const Arguments& arguments) {
  return Open("share", Named(arguments, {"text", "url", "subject", "body", "image"}));
}

// The order differs from that of sharing: here the subject comes first and the text second.
static Json SendEmail(const Arguments& arguments) {
  return Open("mail", Named(arguments, {"subject", "text", "url", "image"}));
}

static Json SendSms(const Arguments& arguments) {
  return Open("sms", Named(arguments, {"text", "url"}));
}

static Json CopyToClipboard(const Arguments& arguments) {
  ClipboardHelper::SetClipBoard(arguments.at(1).Text());  // after its label
  return {};
}

static const NativePlugin share("SharePlugin", {{"shareContent", ShareContent},
                                                {"sendEmail", SendEmail},
                                                {"sendSMS", SendSms},
                                                {"copyToClipboard", CopyToClipboard}});

// ---- intents, and the device's index of what its apps can do ----

static Json ShowIntent(const Arguments& arguments) {
  return Open("intent", Named(arguments, {"network", "text", "file"}));
}

static Json MediaScan(const Arguments& arguments) {
  return NoteOtherApps("gallery", Named(arguments, {"file"}));
}

// Start and end are filed under the same service. The first argument is named "start" or "end",
// which tells the two records apart.
static Json StartAction(const Arguments& arguments) {
  return NoteOtherApps("app index", Named(arguments, {"start", "url", "description"}));
}

static Json EndAction(const Arguments& arguments) {
  return NoteOtherApps("app index", Named(arguments, {"end", "url"}));
}

// Twitter is always reported as not installed, whatever the desktop has.
static const NativePlugin intents("IntentPlugin", {{"showIntent", ShowIntent},
                                                   {"isTwitterInstalled",
                                                    [](const Arguments&) { return Json(false); }},
                                                   {"mediaScanIntent", MediaScan}});
static const NativePlugin indexing("AppIndexingPlugin", {{"IndexAndLogAction", StartAction},
                                                         {"LogEndAction", EndAction}});
