/*
 * Fetches bundles through a queue whose first entry is the one being worked on. DownloadResource
 * answers from the loaded ones, joins a request that waits, or queues a new one. Execute finds the
 * first entry on the device or launches a Download, which unpacks it and reports to Finish. Finish
 * records the bundle, starts the next request and then answers the callers. The names saved in
 * Prefs let LoadAssets ask for earlier bundles again.
 */
#include "net/downloads/DLCManager.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/player/Prefs.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "net/downloads/ImageRequest.h"

#include <algorithm>
#include <filesystem>
#include <map>

// Version by name, of all that was ever fetched.
static constexpr std::string_view PP_SavedDLC = "PP_SavedDLC";
static constexpr std::string_view kBundlePath = "word_games";

static std::map<std::string, BundleRef, std::less<>>& loadedAssets = PerWorld();
std::string& DLCManager::contentUrl = PerWorld();

static std::string Folder() {
  return ImageRequest::StoragePath() + "/bundles";
}

// For "word_games", "lobby" and 130 this is "word_games/v130/lobby", the same below the server's
// address as below Folder().
static std::string PathOf(std::string_view bundlePath, std::string_view name, int version) {
  return Concat(bundlePath, "/v", version, "/", name);
}

struct DLCManager::Download : NetworkRequest {
  Ref<DLCManager> manager;
  std::string folder;
  bool isHere = false;

  void finalize(const HttpAnswer& answer) override {
    if (!answer.ok())
      Log::Warning("DLCManager :: Error loading: ", http.url, "  (", answer.trouble(), ")");
    // A failed download and a broken archive both end as false; fireCallback only passes the
    // result on.
    isHere = answer.ok() && ContentBundle::Unpack(answer.body, folder);
  }
  void fireCallback() override {
    if (manager) manager->Finish(isHere);
  }
};

void DLCManager::OnCreated() {
  // Each scene load asks again, which gives bundles that failed another chance; loaded ones are
  // answered from the map.
  Scenes::loaded.Add(this, [this](Scene*, LoadKind) { LoadAssets(); });
  LoadAssets();
}

void DLCManager::LoadAssets() {
  const DLCConfig& config = *App::Configuration()->dlcConfig;
  const Json saved = Prefs::GetJson(PP_SavedDLC);
  // The saved version is not used here: asking for the configured one brings bundles of earlier
  // runs up to date. A name that is also among the tags is not fetched twice, as DownloadResource
  // joins the two.
  for (const auto& [name, version] : saved.Members())
    DownloadResource(kBundlePath, name, config.version);
  for (const std::string& name : config.packing_tags)
    DownloadResource(kBundlePath, name, config.version);
}

void DLCManager::DownloadResource(std::string_view bundlePath, std::string_view bundleName,
                                  int bundleVersion, OnDownloaded onDownloaded) {
  if (const BundleRef bundle = GetBundle(bundleName)) return onDownloaded(bundle);
  // The request under way stays in the queue until Finish, so it is found here too. Versions are
  // not compared: whoever joins gets the version that was asked for first.
  for (DLCRequest& waiting : requestsQueue_)
    if (waiting.asset == bundleName) return waiting.OnDownloaded.Add(std::move(onDownloaded));

  DLCRequest request{std::string(bundleName), PathOf(bundlePath, bundleName, bundleVersion),
                     bundleVersion};
  request.OnDownloaded.Add(std::move(onDownloaded));
  requestsQueue_.push_back(std::move(request));
  // With more than one entry something is already under way, and Finish will get to this one.
  if (requestsQueue_.size() == 1) Execute();
}

void DLCManager::Execute() {
  Resources::AddMadeRoot(Folder());  // a copy of the game has its own, see Program::Branch
  const std::string& path = requestsQueue_.front().path;
  // The folder appears under this name only by the rename at the end of ContentBundle::Unpack, so
  // its existence means a whole bundle.
  if (Files::Exists(Folder() + "/" + path)) return Finish(true);
  const std::string& server = App::Configuration()->appConfig->GetServerURL();
  // With no server to ask, the callers hear it within this same call.
  if (contentUrl.empty() && server.empty()) return Finish(false);
  const auto download = std::make_shared<Download>();
  download->http = {.url = Concat(contentUrl.empty() ? server + "/content" : contentUrl, "/", path),
                    .timeout = 600,
                    .maxBytes = 500'000'000};
  download->manager = this;
  download->folder = Folder() + "/" + path;
  NetworkThreadingHandler::Launch(download);
}

void DLCManager::Finish(bool isHere) {
  DLCRequest request = std::move(requestsQueue_.front());
  requestsQueue_.pop_front();
  BundleRef bundle;
  if (isHere) {
    bundle = loadedAssets[request.asset] = std::make_shared<ContentBundle>(request.path);
    Remember(request);
  }
  // Must come before the answer. A callback may ask for another bundle, and if the queue is empty
  // then, DownloadResource starts it; running Execute after that would start it twice. A next
  // bundle that is on the device already is therefore answered before this one.
  if (!requestsQueue_.empty()) Execute();
  request.OnDownloaded(bundle);
}

void DLCManager::Remember(const DLCRequest& request) {
  Json saved = Prefs::GetJson(PP_SavedDLC);
  // Without a saved version this is the new one, so nothing is removed. With 129 saved and 130
  // just loaded, the folder of v129 goes. Finish calls this only after success, so the old files
  // stay until the new ones are here.
  const int before = saved[request.asset].Int(request.version);
  std::error_code ignored;
  if (before != request.version)
    std::filesystem::remove_all(Folder() + "/" + PathOf(kBundlePath, request.asset, before),
                                ignored);
  Prefs::SetJson(PP_SavedDLC, saved.Set(request.asset, request.version));
}

BundleRef DLCManager::GetBundle(std::string_view bundleName) {
  const auto found = loadedAssets.find(bundleName);
  return found == loadedAssets.end() ? nullptr : found->second;
}

void DLCManager::Discard(std::string_view bundleName) {
  const auto found = loadedAssets.find(bundleName);
  if (found == loadedAssets.end()) return;
  std::error_code ignored;
  // Both the files and the map entry have to go, since either would satisfy the next request. The
  // saved version stays, so LoadAssets asks for the bundle again at the next scene load.
  std::filesystem::remove_all(Folder() + "/" + found->second->Path(""), ignored);
  loadedAssets.erase(found);
}

// True as well when the configuration names no bundles.
bool DLCManager::dlc_loaded() const {
  return std::ranges::all_of(App::Configuration()->dlcConfig->packing_tags, IsAssetAvailable);
}
