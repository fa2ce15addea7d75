/*
 * Fetches files, pictures and bundles from a local server and checks what ends up on the device,
 * above all after a failure. The first fixture turns each download's callback into a short text
 * that a test can compare. The second packs small tar bundles for two versions, each holding its
 * version number as text, so a test can tell which one the game has unpacked. The bundle tests
 * also restart the game to see what it remembers.
 */
#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/player/Prefs.h"
#include "engine/data/Files.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Resources.h"
#include "net/downloads/DLCManager.h"
#include "net/downloads/ImageLoadingController.h"
#include "net/downloads/ImageRequest.h"
#include "net/downloads/RemoteResourcesLoadingController.h"
#include "tests/support/GameTest.h"

#include <filesystem>

// ---- single files ----

class DownloadsTest : public GameTest {
 protected:
  DownloadsTest() { StartServer(LocalServer::kBlank); }
  std::string Download(const std::string& path, std::string_view name, std::string_view extension,
                       const std::string& folder) {
    std::string result;
    RemoteResourcesLoadingController::DownloadItem(
        server().Url(path), name, extension, folder, [&](bool success, const std::string& data) {
          // Data is appended after a failure too, so a plain "failed" in a test also shows that no
          // data came with it.
          result = success ? "got " + data : "failed" + data;
        });
    EXPECT_TRUE(Until([&] { return !result.empty(); }));
    return result;
  }
};

TEST_F(DownloadsTest, AFileIsReplacedOnlyByAWholeOne) {
  const std::string folder = folder_ / "pictures/quiz";
  Files::Write(server().folder() / "files/a.txt", "new");
  EXPECT_EQ(Download("/content/a.txt", "a", "txt", folder), "got new");
  EXPECT_EQ(Files::Read(folder + "/a.txt"), "new");
  // The failed download is meant for the same a.txt, which must keep its old contents.
  EXPECT_EQ(Download("/content/none.txt", "a", "txt", folder), "failed");
  EXPECT_EQ(Files::Read(folder + "/a.txt"), "new");
  // Without an extension the file is called "bare", with no dot at its end.
  EXPECT_EQ(Download("/content/a.txt", "bare", "", folder), "got new");
  EXPECT_TRUE(Files::Exists(folder + "/bare"));
  // A name that leads out of the folder is refused and nothing is written.
  EXPECT_EQ(Download("/content/a.txt", "../a", "txt", folder), "failed");
  EXPECT_FALSE(Files::Exists(folder + "/../a.txt"));
}

TEST_F(DownloadsTest, APictureIsKeptOnTheDevice) {
  // Width and height differ, so that the 3 and the 2 below cannot be mixed up.
  EXPECT_TRUE(Picture(3, 2, {255, 0, 0}).SavePng(server().folder() / "files/icon.png"));
  std::string heard;
  // Collects both callbacks in one text, in the order in which they run. What is no picture gives
  // "none" first and then the error.
  const auto load = [&](const std::string& url, const std::string& name) {
    heard.clear();
    ImageRequest::Load(
        server().Url(url), name,
        [&](const std::string& file, const TextureRef& picture) {
          heard += file + (picture ? Concat(" ", picture->width()) : " none");
        },
        [&] { heard += " error"; });
    Until([&] { return !heard.empty(); });
    return heard;
  };
  EXPECT_FALSE(ImageRequest::ImageInLocal("icon.png"));
  EXPECT_EQ(load("/content/icon.png", "icon.png"), "icon.png 3");
  EXPECT_EQ(ImageRequest::LoadLocally("icon.png")->height(), 2);
  EXPECT_EQ(load("/ping", "no-picture"), "no-picture none error");
  EXPECT_FALSE(ImageRequest::ImageInLocal("no-picture"));
  EXPECT_EQ(load("/content/icon.png", "../icon.png"), "../icon.png 3") << "shown, but not saved";
  EXPECT_FALSE(Files::Exists(folder_ / "data/icon.png"));
  Http::SetOffline(true);
  // Load asks the network even for a picture that is already on the device, so offline it reports
  // just the error. LoadLocally is the way to the kept copy.
  EXPECT_EQ(load("/content/icon.png", "icon.png"), " error");

  const SpriteRef sprite = ImageLoadingController::GetSprite(server().folder() / "files/icon.png");
  EXPECT_EQ(sprite->pivot, Vec2(0, 0));
  EXPECT_EQ(ImageLoadingController::GetSprite(folder_ / "none.png"), nullptr);
}

// ---- bundles ----

class DLCManagerTest : public GameTest {
 protected:
  void SetUp() override {
    StartServer(LocalServer::kBlank);
    for (const char* version : {"130", "131"})
      for (const char* name : {"Quiz", "Sudoku"}) Pack(name, version, version);
  }
  // On the server, with a single text in it.
  void Pack(const std::string& name, const std::string& version, const std::string& text) {
    const std::string folder = server().folder() / "files/word_games/v" + version;
    Files::MakeFolder(folder + "/new/data");
    Files::Write(folder + "/new/data/version.txt", text);
    // The bundle is a plain tar file without an extension, with its paths relative to the "new"
    // folder; tar returns 0 if it worked.
    EXPECT_EQ(std::system(Concat("tar -C ", folder, "/new -cf ", folder, "/", name, " .").c_str()),
              0);
  }
  static DLCManager* Configure(int version) {
    App::Configuration()->dlcConfig->version = version;
    // Quiz is the only bundle fetched unasked; Sudoku comes just when a test requests it or the
    // game remembers it.
    App::Configuration()->dlcConfig->packing_tags = {"Quiz"};
    return SceneObject::Make("App")->Add<DLCManager>();
  }
  static std::string VersionOf(std::string_view bundle) {
    return Resources::Text(DLCManager::GetBundle(bundle)->Path("data/version")).value_or("none");
  }
  // Each unpacked bundle holds one version.txt, so this counts the bundles on the disk, old
  // versions included.
  size_t Downloads() {
    size_t count = 0;
    for (const auto& entry :
         std::filesystem::recursive_directory_iterator(folder_ / "data/bundles"))
      count += entry.path().filename() == "version.txt";
    return count;
  }
};

TEST_F(DLCManagerTest, FetchesItsBundlesAndRemembersThem) {
  DLCManager* manager = Configure(130);
  int answers = 0;
  // A missing bundle adds 100, so the sum of 2 is reached only if both requests for Sudoku
  // succeed.
  const auto count = [&](const BundleRef& bundle) { answers += bundle ? 1 : 100; };
  for (int i = 0; i < 2; ++i) manager->DownloadResource("word_games", "Sudoku", 130, count);
  EXPECT_FALSE(manager->dlc_loaded());
  EXPECT_TRUE(Until([&] { return answers == 2; }));
  EXPECT_TRUE(manager->dlc_loaded());
  EXPECT_EQ(VersionOf("Sudoku"), "130");
  EXPECT_EQ(Prefs::GetString("PP_SavedDLC"), R"({"Quiz":130,"Sudoku":130})");

  // Here without a network.
  Kill();
  Http::SetOffline(true);
  Configure(130);
  // Checked without waiting: the remembered bundles are there as soon as the manager is.
  EXPECT_TRUE(DLCManager::IsAssetAvailable("Quiz") && DLCManager::IsAssetAvailable("Sudoku"));

  // Newer content takes the place of the old.
  Kill();
  Http::SetOffline(false);
  Configure(131);
  // Sudoku is not among the tags, so it is renewed because the saved list names it.
  EXPECT_TRUE(Until([] { return DLCManager::IsAssetAvailable("Sudoku"); }));
  EXPECT_EQ(VersionOf("Sudoku"), "131");
  // Two and not four: the bundles of version 130 have been removed.
  EXPECT_EQ(Downloads(), 2u);
}

TEST_F(DLCManagerTest, AnswersWhenABundleCannotBeHad) {
  DLCManager* manager = Configure(130);
  const std::string folder = server().folder() / "files/word_games/v130/";
  std::string tar = *Files::Read(folder + "Sudoku");
  // A tar file consists of blocks of 512 bytes, so 1100 bytes end in the middle of the third.
  Files::Write(folder + "Half", std::string_view(tar).substr(0, 1100));
  Files::Write(folder + "Page", "<html>no bundle, but a page that says so</html>");
  // Ten characters replace ten, which leaves all later blocks in their places. The new name would
  // lead out of the bundle's folder.
  tar.replace(512, 10, "../../../x");  // the name of the first file
  Files::Write(folder + "Hostile", tar);
  int failures = 0;
  for (const char* name : {"None", "Half", "Page", "Hostile"})
    manager->DownloadResource("word_games", name, 130,
                              [&](const BundleRef& bundle) { failures += !bundle; });
  EXPECT_TRUE(Until([&] { return failures == 4; }));
  // None of the four failures is remembered or leaves a file behind; Quiz, fetched by its tag, is
  // unharmed by them.
  EXPECT_EQ(Prefs::GetString("PP_SavedDLC"), R"({"Quiz":130})");
  EXPECT_EQ(Downloads(), 1u);
}
