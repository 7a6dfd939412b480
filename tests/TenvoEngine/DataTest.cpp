#include <gtest/gtest.h>

#include <fcntl.h>
#include <sys/stat.h>

#include <mutex>

#include "Core/Errors.h"
#include "Core/Files.h"
#include "Engine/Net/Http.h"
#include "Engine/Silence.h"
#include "Engine/TestWorld.h"
#include "TenvoEngine/Controller/SoundController.h"
#include "TenvoEngine/Data/AssetController.h"
#include "TenvoEngine/Data/DataHandler.h"

namespace TenvoEngine {

struct DataTest : testing::Test {
    const std::string Folder = testing::TempDir() + "data-test";
};

TEST_F(DataTest, KeepsTextsInTheirFolder) {
    DataHandler::SaveText(Folder, "a/old.txt", "1");
    DataHandler::SaveText(Folder + "/", "new.txt", "2");
    DataHandler::SaveText(Folder, "picture.png", "3");
    EXPECT_EQ(DataHandler::LoadText(Folder + "/new.txt"), "2");
    EXPECT_EQ(DataHandler::LoadText(Folder + "/none.txt"), std::nullopt);
    for (const char* name : {"../out.txt", "a/../../out.txt", "/out.txt", "", ".", "a/"})
        EXPECT_THROW(DataHandler::SaveText(Folder, name, "x"), Core::ArgumentError) << name;

    const timespec long_ago[2] = {{1000, 0}, {1000, 0}};
    utimensat(AT_FDCWD, (Folder + "/a/old.txt").c_str(), long_ago, 0);
    const auto found = DataHandler::GetFileInfoInDirectory(Folder, "*.txt");
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(found[0].filename(), "new.txt");
    EXPECT_EQ(found[1].filename(), "old.txt");
    EXPECT_EQ(DataHandler::FileNameExcludeExtension("a/b.txt"), "b");
    EXPECT_TRUE(DataHandler::DeleteDirectory(Folder));
    EXPECT_FALSE(DataHandler::DeleteDirectory(Folder));
}

TEST_F(DataTest, DownloadsFilesAndGoesOnAfterOneThatFails) {
    Engine::TestWorld world;
    SaveManager::Open(Folder);
    Core::WriteFile(DataHandler::AssetStoragePath() + "gone.ogg", "old");
    std::mutex lock;
    std::vector<std::string> asked;
    Engine::HttpServer server(0, {.Answer = [&](const Engine::HttpRequest& request) {
                                  const std::lock_guard guard(lock);
                                  asked.push_back(request.Url);
                                  const bool isFlaky = request.Url.starts_with("/flaky") && asked.size() < 3;
                                  if (isFlaky || request.Url.starts_with("/gone"))
                                      return Engine::HttpResponse{.Status = 500};
                                  return Engine::HttpResponse{.Status = 200, .Body = "new"};
                              }});
    AssetController::BaseAddress = "http://127.0.0.1:" + std::to_string(server.Port()) + "/";
    std::vector<std::pair<int, bool>> results;
    const Core::DateTime date = Core::DateTime() + Core::TimeSpan::FromSeconds(7.005);
    AssetController::DownloadAssets(
        {{3, "../out.ogg", date}, {2, "gone.ogg", date}, {1, "flaky one.ogg", date}},
        [&](const auto& result) { results.emplace_back(result.FileId, result.IsSuccess); }, 0, 1);
    world.StepUntil([&] { return results.size() == 3; });
    EXPECT_EQ(results, (std::vector<std::pair<int, bool>>{{1, true}, {2, false}, {3, false}}));
    EXPECT_EQ(asked[0], "/flaky%20one.ogg?p=75");
    EXPECT_EQ(asked.size(), 3u + 4 + 4);
    EXPECT_EQ(Core::ReadFile(DataHandler::AssetStoragePath() + "flaky one.ogg"), "new");
    EXPECT_EQ(Core::ReadFile(DataHandler::AssetStoragePath() + "gone.ogg"), "old");
    EXPECT_FALSE(std::filesystem::exists(Folder + "/out.ogg"));
}

TEST_F(DataTest, SoundsFadeToSilence) {
    Engine::TestWorld world;
    Core::WriteFile(Folder + "/Tap.wav", Engine::Silence());
    Engine::Audio::SetFolder(Folder);
    const int kept = SoundController::FadeIn({.Path = "Tap", .Volume = 1.5f, .IsLooped = true}, 1);
    const int ended = Engine::Audio::Play({.Path = "Tap", .Volume = 0.5f, .IsLooped = true});
    EXPECT_EQ(Engine::Audio::Volume(kept), 1);
    SoundController::FadeOut(kept, 0.4, false);
    SoundController::FadeOut(ended, 0.4, true);
    world.Steps(2);
    EXPECT_NEAR(Engine::Audio::Volume(ended), 0.25, 1e-3);
    world.Steps(3);
    EXPECT_TRUE(Engine::Audio::IsPlaying(kept));
    EXPECT_EQ(Engine::Audio::Volume(kept), 0);
    EXPECT_FALSE(Engine::Audio::IsPlaying(ended));
    Engine::Audio::StopAll();
    Engine::Audio::SetFolder("content/sounds");
}

}  // namespace TenvoEngine
