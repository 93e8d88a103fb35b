// Tests the encryption of files, the download cache, and loading images from both.
#include <gtest/gtest.h>
#include <unistd.h>
#include <zip.h>

#include <filesystem>

#include "engine/assets/package.h"
#include "engine/log.h"
#include "engine/run/frame.h"
#include "engine/run/frames_test.h"
#include "engine/store/files.h"
#include "engine/store/web.h"
#include "stock/foundation/remote_res_manager.h"
#include "stock/foundation/resource_cipher.h"
#include "stock/foundation/texture_loader.h"

namespace {

namespace fs = std::filesystem;

class RemoteTest : public testing::Test {
 protected:
  RemoteTest() {
    fs::create_directories(path);
    UseDataFolder(path);
    inside::OpenPackage(path + "/package");
    Util::Key = "0123456789abcdef";
    answer.reset();
    auto scripted = std::make_unique<ScriptedWeb>();
    web = scripted.get();
    UseWeb(std::move(scripted));
    ListenToLog([this](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) errors.push_back(text);
      return false;
    });
  }
  ~RemoteTest() override {
    ListenToLog({});
    fs::remove_all(path);
  }

  bool Fetch(const std::string& name) {
    answer.reset();
    RemoteResManager::TryToCacheSourceImg("https://content/", name, [](bool isThere) { answer = isThere; });
    for (int frames = 0; frames < 10 && !answer; frames++) NextFrameOfGame();
    return answer.value();
  }

  // Returns a zip archive that contains one file.
  std::string Archive(const std::string& name, const std::string& text) const {
    std::string file = path + "/made.zip";
    zip_t* zip = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    zip_file_add(zip, name.c_str(), zip_source_buffer(zip, text.data(), text.size(), 0), 0);
    zip_close(zip);
    return DataFolder().Read("made.zip").value();
  }

  static std::string Png(Color color) {
    draw::Picture picture(3, 2);
    picture.Set(0, 0, color);
    std::vector<std::uint8_t> bytes = draw::ToPng(picture);
    return {bytes.begin(), bytes.end()};
  }

  const std::string path = fs::temp_directory_path() / ("calmo-remote-" + std::to_string(getpid()));
  std::vector<std::string> errors;
  ScriptedWeb* web;
  static inline std::optional<bool> answer;
};

}  // namespace

TEST_F(RemoteTest, ArchivesAreUnpackedOnce) {
  web->replies = {{"Toys.ziip", {200, "", *Util::Encrypt(Archive("in/a.txt", "duck"))}}};
  EXPECT_TRUE(Fetch("Toys.ziip"));
  EXPECT_EQ(DataFolder().Read("Cache/Toys/in/a.txt"), "duck");
  EXPECT_TRUE(Fetch("Toys.ziip"));
  EXPECT_EQ(web->requests.size(), 1);

  DataFolder().Write("package/Hats.ziip", *Util::Encrypt(Archive("b.txt", "hat")));
  RemoteResManager::InternalCheckZip({"Toys.ziip", "Hats.ziip", "None.ziip"});
  EXPECT_EQ(DataFolder().Read("Cache/Hats/b.txt"), "hat");
  EXPECT_TRUE(errors.empty());
}

TEST_F(RemoteTest, FailedDownloadsAreRetried) {
  web->replies = {{"Toys.ziip", {200, "", "an error page"}}};
  EXPECT_FALSE(Fetch("Toys.ziip"));
  EXPECT_FALSE(Fetch("Other.png"));
  EXPECT_FALSE(Fetch("../Toys.ziip"));
  EXPECT_FALSE(DataFolder().Exists("Cache/Toys"));
  web->replies = {{"Toys.ziip", {200, "", *Util::Encrypt(Archive("a.txt", "duck"))}}};
  EXPECT_TRUE(Fetch("Toys.ziip"));
}

TEST_F(RemoteTest, EncryptedImagesAreDecrypted) {
  const Color red(1, 0, 0);
  DataFolder().Write("package/Res1/Nose.pnng", *Util::Encrypt(Png(red)));
  DataFolder().Write("Cache/Level.png", Png(red));
  DataFolder().Write("Cache/Broken.pnng", Png(red));
  EXPECT_EQ(TextureLoader::LoadTexture("Res1/Nose.pnng").At(0, 0), red);
  EXPECT_EQ(TextureLoader::LoadTexture("Level.png").At(0, 0), red);
  EXPECT_EQ(TextureLoader::LoadTexture(path + "/Cache/Level.png").At(0, 0), red);
  EXPECT_FALSE(TextureLoader::LoadTexture("Broken.pnng"));
  EXPECT_FALSE(TextureLoader::LoadTexture("Missing.png"));

  Node tool = Scene().Create("Tool");
  static ResManager::Sprite sprite;
  TextureLoader::LoadSprite("Res1/Nose.pnng", [](ResManager::Sprite loaded) { sprite = loaded; });
  tool.SetSprite(TextureLoader::LoadTexture("Res1/Nose.pnng"));
  EXPECT_TRUE(sprite);
  EXPECT_EQ(tool.SpriteSize(), Vec(0.03f, 0.02f));
  tool.Destroy();

  static int width;
  for (auto [name, expected] : {std::pair("Level.png", 3), {"Missing.png", 2}}) {
    width = 0;
    TextureLoader::LoadTextureAsync(name, [](draw::Picture picture) { width = picture.width; });
    Soon([] { return width > 0; });
    EXPECT_EQ(width, expected);
  }
}

TEST_F(RemoteTest, FoldersAreCopiedInEncryptedForm) {
  for (std::string name :
       {"UI/a.png", "UI/b.txt", "UI/c.txt.meta", "Makeups/eyes/d.png", "Makeups/lips/e.zip", "Result.png"})
    DataFolder().Write("Resources.zip/Cache/Res/" + name, name);
  EXPECT_TRUE(Util::StartEncryptWithPath(path + "/Resources.zip/Cache/Res"));
  Folder copy(path + "/Resources.zip/Cache/Res1");
  EXPECT_EQ(Util::DecryptString(copy.Read("UI/a.pnng").value()), "UI/a.png");
  EXPECT_EQ(copy.Read("UI/b.txt"), "UI/b.txt");
  EXPECT_EQ(copy.Read("Makeups/eyes/d.png"), "Makeups/eyes/d.png");
  EXPECT_TRUE(copy.Exists("Makeups/lips/e.ziip") && copy.Exists("Res1ult.pnng"));
  EXPECT_FALSE(copy.Exists("UI/c.txt.meta"));

  DataFolder().Write("Cache/Res/only.png", "x");  // now "Res" contains only a file, and no subfolder
  Util::Key = "";
  Util::TransformDictionResToRes1();
  EXPECT_TRUE(DataFolder().Exists("Cache/Res/only.png"));
  Util::Key = "0123456789abcdef";
  Util::TransformDictionResToRes1();
  EXPECT_TRUE(DataFolder().Exists("Cache/Res1/only.pnng"));
  EXPECT_FALSE(DataFolder().Exists("Cache/Res"));

  DataFolder().Remove("Cache/Res1");
  // First a package without the folder, then two versions with it: only the first is copied
  for (const char* text : {"", "x", "y"}) {
    if (*text) DataFolder().Write("package/Res1/UI/a.pnng", text);
    Util::TransformStreamingAssetsRes1ToCache();
  }
  EXPECT_EQ(DataFolder().Read("Cache/Res1/UI/a.pnng"), "x");
}
