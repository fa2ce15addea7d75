#pragma once
// Fetches content bundles, one at a time, and keeps every loaded one by name for the rest of the
// run. Those of the configuration come at each start, and so does what was fetched in earlier runs;
// what is on the device in the present version is not downloaded again. Reached as App::DLC().

#include "engine/scene/Component.h"
#include "net/downloads/ContentBundle.h"

#include <deque>
#include <string>
#include <string_view>

class DLCManager : public Component {
 public:
  using OnDownloaded = Callback<void(const BundleRef&)>;

  // Always answers, at once when the bundle is here; with none when it cannot be had.
  void DownloadResource(std::string_view bundlePath, std::string_view bundleName, int bundleVersion,
                        OnDownloaded onDownloaded = {});

  static BundleRef GetBundle(std::string_view bundleName);  // none while it is not loaded
  static bool IsAssetAvailable(std::string_view bundleName) {
    return GetBundle(bundleName) != nullptr;
  }
  static void Discard(std::string_view bundleName);  // a damaged one, so that it is fetched anew
  // Nothing calls this yet.
  bool dlc_loaded() const;  // all those of the configuration

  // Where "/word_games/v130/NAME" lies; empty: the game server's.
  static std::string& contentUrl;

  void OnCreated() override;

 private:
  struct DLCRequest {
    std::string asset;
    std::string path;  // on the server, on the device and for Resources
    int version = 0;
    Event<const BundleRef&> OnDownloaded;
  };
  struct Download;

  void LoadAssets();
  void Execute();  // the first request
  void Finish(bool isHere);
  void Remember(const DLCRequest& request);

  std::deque<DLCRequest> requestsQueue_;
};
