/*
 * Captures the screen at the end of a frame, keeps it as a texture and, for sharing, saves it as a
 * PNG that goes to the share sheet with a text and a link. DoTakeScreenshot starts one of two
 * routines, and both end by calling OnScreenshotTaken. ShareDefault takes neither routine nor
 * callback: it shares a picture drawn from a template. Either way the link is built from what
 * LevelToShare answers at that moment.
 */
#include "ui/popups/WGScreenshotter.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/resources/WGResources.h"
#include "device/apps/SharePlugin.h"
#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "engine/draw/Renderer.h"
#include "engine/play/Options.h"
#include "engine/ui/Camera.h"
#include "engine/ui/Screen.h"
#include "net/tracking/TrackingComponent.h"

#include <algorithm>
#include <set>

void WGScreenshotter::OnCreated() {
  object()->Survive();
}

// ---- pictures ----

void WGScreenshotter::DoTakeScreenshot(bool share) {
  StartRoutine(share ? TakeScreenshot() : TakeQuickScreenShot());
}

// To be called after EndOfFrame, as both routines do, since the frame is not completely drawn
// before. The new texture replaces the last one in `tex`.
Picture WGScreenshotter::Capture() {
  Picture picture = Screen::Screenshot();
  tex = Texture::FromPicture(picture);
  return picture;
}

// The share sheet reads the file when it likes; those of earlier shares are done with.
static std::string PathOfNewShot() {
  const std::string folder = Concat(Options::current().data, "/screenshots");
  for (const std::string& old : Files::List(folder)) Files::Remove(Concat(folder, "/", old));
  Files::MakeFolder(folder);
  return Concat(folder, "/", Clock::localNow().Format("yyyy-MM-dd-HHmmss"), ".png");
}

Routine WGScreenshotter::TakeScreenshot() {
  co_await EndOfFrame();
  const Picture picture = Capture();
  const std::string path = PathOfNewShot();
  // A picture that could not be saved is not shared, but the callback below still runs, so whoever
  // cleans up in it gets to do so.
  if (picture.SavePng(path)) Share(path);
  OnScreenshotTaken();
}

Routine WGScreenshotter::TakeQuickScreenShot() {
  co_await EndOfFrame();
  Capture();
  OnScreenshotTaken();
}

static void DrawDefault(const std::string& path) {
  constexpr int kSide = 1080;
  const auto* const moldkit = WGResources::Load<SceneObject>("Default/share-default");
  if (!moldkit || !Renderer::current()) return;
  // Works on a copy, because the camera may have to be added and the loaded template is shared.
  SceneObject* const shown = SceneObject::Copy(moldkit);
  if (const TextureRef drawn = shown->GetOrAdd<Camera>()->Snapshot(shown, kSide, kSide))
    Renderer::current()->Read(*drawn).SavePng(path);
  shown->DestroyNow();  // before anybody sees it
}

void WGScreenshotter::ShareDefault() {
  const std::string path = Concat(Options::current().data, "/share-default.png");
  // Drawn once and then reused. The file lies outside the screenshots folder, so PathOfNewShot
  // does not delete it.
  if (!Files::Exists(path)) DrawDefault(path);
  Share(path);
}

void WGScreenshotter::Share(const std::string& imagePath) {
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Share);
  // A hashtag ends at a space, so a game called "Word Hill" becomes "#WordHill".
  const std::string hashtag =
      Concat("#", Replace(App::Configuration()->appConfig->gameName, " ", ""));
  const std::string text = Format(
      Localization::Localize("share_screenshot", MetaGame().GetShareTextScreenShot()), hashtag);
  SharePlugin::Share(text, CurrentLevelLink(), text, "", imagePath);
}

// ---- the link ----

std::string WGScreenshotter::urlShare() {
  return Format(MetaGame().GetUrlSharePrefix(), App::Configuration()->gameConfig->recommenderUrl);
}

// The shortest ones. Friends see what was found, and the length of the others.
static std::string WordsToShare(const SharedLevel& level) {
  constexpr size_t kMost = 8;
  const std::set<std::string> found(level.found.begin(), level.found.end());
  std::vector<std::string> words = level.answers;
  // Stable, so words of equal length stay in the order of the answers. With the answers CAT, AT
  // and COAT, of which only AT is found, the result is "AT_000_0000".
  std::ranges::stable_sort(words, {}, [](const std::string& word) { return Letters(word).size(); });
  if (words.size() > kMost) words.resize(kMost);
  for (std::string& word : words)
    if (!found.contains(word)) word = std::string(Letters(word).size(), '0');
  return Join(words, "_");
}

std::string WGScreenshotter::CurrentLevelLink() const {
  const SharedLevel level = LevelToShare()();
  if (level.name.empty()) return urlShare();
  // The parameters follow the prefix directly, so urlShare has to end where a parameter can begin.
  // Each value is escaped by itself, which keeps an "&" in a level name from starting another one.
  return Concat(urlShare(), "chars=", EscapeUrl(level.letters), "&level=", EscapeUrl(level.name),
                "&words=", EscapeUrl(WordsToShare(level)));
}
