/*
 * Records what the game opens outside itself, then shows it in a browser or as a notice.
 * Everything goes through Open: it files the record for the driver, passes its text on in search
 * of an invitation, and tries the browser before it falls back on the notice. OpenUrl only picks
 * the kind, and AwaitMail gets there once the server has answered with a code. One notice is kept
 * at a time, and a new one destroys the one before.
 */
#include "platform/outside/Outside.h"

#include "engine/play/Driver.h"
#include "engine/play/Journal.h"
#include "engine/play/Options.h"
#include "engine/play/WorldServer.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "platform/links/DesktopLinks.h"

#include <SDL2/SDL_misc.h>
#include <SDL2/SDL_video.h>

static constexpr std::string_view kMail = "inbox";

static Journal opened;
static Ref<SceneObject> outsideShown;

static const DriverCommand openedCommand(
    "opened", "[KIND]", "what the game opened outside since the last time asked",
    [](Driver&, const std::string& kind) {
      return DriverAnswer::Of(kind.empty() ? opened.Take() : opened.Take("kind", kind));
    },
    DriverCommand::kFromAfar);

static void ShowNotice(std::string_view kind, std::string_view detail) {
  constexpr float kFade = 0.25f;
  // The fade comes on top: a mail starts to fade after 8 seconds and is destroyed at 8.25, others
  // at 2.5 and 2.75.
  const float seconds = kind == kMail ? 8 : 2.5f;  // he has to type it
  if (outsideShown) outsideShown->Destroy();
  outsideShown = Resources::Make("platform/OutsideNotice", nullptr);
  if (!outsideShown) return;
  outsideShown->Survive();
  SceneObject* const headings = outsideShown->FindBelow("Heading");
  // The heading is looked up by the kind itself, so a kind without a piece of that name gets
  // "other".
  SceneObject* const heading = headings->Find(kind);
  (heading ? heading : headings->Find("other"))->SetActive(true);
  Label* const text = outsideShown->FindBelow("Detail")->Get<Label>();
  text->SetText(detail);
  if (kind == kMail) text->SetSize(56);
  Tween::Alpha(outsideShown.get(), 1, kFade);
  Tween::Delay(outsideShown.get(), seconds, [] { Tween::Alpha(outsideShown.get(), 0, kFade); });
  Tween::Delay(outsideShown.get(), seconds + kFade, [] { outsideShown->Destroy(); });
}

static bool SomebodyWatches() {
  // SDL gives null while no video driver is running, which counts as offscreen here.
  const char* const driver = SDL_GetCurrentVideoDriver();
  const std::string_view video = driver ? driver : "offscreen";
  const Options& options = Options::current();
  return !options.headless && options.drive.empty() && video != "offscreen" && video != "dummy";
}

// No other address goes to the system: it may have come from anywhere.
static bool ShowInBrowser(const std::string& url) {
  // The check for an empty prefix matters: every address starts with an empty text, so without it
  // any address would pass. If SDL fails to open the page, the result is false and the notice
  // appears after all.
  const std::string pages = WorldServer::Url("/pages/");
  return !pages.empty() && url.starts_with(pages) && SomebodyWatches() &&
         SDL_OpenURL(url.c_str()) == 0;
}

void Outside::Open(std::string_view kind, const Json& facts) {
  Json record = Json().Set("kind", kind);
  // The facts lie beside the kind in one record, so a fact named "kind" would replace it.
  for (const auto& [name, value] : facts.Members()) record.Set(name, value);
  opened.Add(record);
  // The whole record is searched, unescaped, so an invitation is found in whichever fact holds it,
  // even inside an escaped address.
  DesktopLinks::PassOn(UnescapeUrl(record.Write()));

  const std::string url = facts["url"].Text();
  if (!ShowInBrowser(url)) ShowNotice(kind, url.empty() ? facts["text"].Text() : url);
}

void Outside::AwaitMail(const std::string& address) {
  // The address is copied, as the reply comes later. Case is ignored, and of several mails to the
  // address the last in the reply counts. Without a code nothing is shown.
  WorldServer::Send("GET", "/local/mails", {}, [=](const WorldServer::Reply& reply) {
    std::string code;
    for (const Json& mail : reply.body)
      if (EqualsIgnoreCase(mail["to"].Text(), address)) code = mail["code"].Text();
    if (!code.empty()) Open(kMail, Json().Set("text", code));
  });
}

void Outside::CloseNotice() {
  if (outsideShown) outsideShown->Destroy();
}

void Outside::OpenUrl(std::string_view url) {
  Open(url.starts_with("market:") ? "store" : "page", Json().Set("url", url));
}
