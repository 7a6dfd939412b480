#include "Engine/Assets/AssetFiles.h"

#include "Engine/TestWorld.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <mutex>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Engine/Net/Http.h"

namespace Engine {
namespace {

// A host of a few files, which a test can break.
struct AssetFilesTest : testing::Test {
    ~AssetFilesTest() override { AssetFiles::UseFolder("content"); }

    void Offer(const std::string& path, const std::string& content) {
        _offered.push_back({path, static_cast<int64_t>(content.size()), AssetFile::HashOf(content)});
        _contents["/" + path] = content;
        Begin();
    }
    void Begin() {  // as a new run of the program does
        AssetFiles::UseHost(std::make_shared<AssetCatalog>(_offered),
                            "http://127.0.0.1:" + std::to_string(_server.Port()), Cache);
    }
    std::string Kept(const std::string& content) const { return Cache + "/" + AssetFile::HashOf(content); }
    std::string Fetch(std::function<void(const AssetFiles::Progress&)> tell = {}) {
        const auto fetching = AssetFiles::Fetch(AssetFiles::Catalog()->Files(), std::move(tell));
        EXPECT_TRUE(World.StepUntil([&] { return fetching.IsComplete(); }));
        return fetching.await_resume().Reason;
    }
    std::vector<std::string> Asked() {
        const std::scoped_lock lock(_lock);
        return std::exchange(_asked, {});
    }

    const std::string Cache = testing::TempDir() + "/files";
    // What the server sends instead the next times; an empty text is status 500.
    std::vector<std::string> Faults;
    TestWorld World;

private:
    HttpResponse Answer(const HttpRequest& request) {
        const std::scoped_lock lock(_lock);
        _asked.push_back(request.Url);
        if (Faults.empty()) return {.Status = 200, .Body = _contents[Core::PercentDecode(request.Url)]};
        const std::string fault = Faults.front();
        Faults.erase(Faults.begin());
        return {.Status = fault.empty() ? 500 : 200, .Body = fault};
    }
    std::vector<AssetFile> _offered;
    std::map<std::string, std::string> _contents;
    std::mutex _lock;
    std::vector<std::string> _asked;
    HttpServer _server{0, {.Answer = [this](const HttpRequest& request) { return Answer(request); }}};
};

TEST_F(AssetFilesTest, AFileIsFetchedOnceAndKept) {
    Offer("sounds/the bell.ogg", "ding");
    EXPECT_EQ(Core::ReadFile(AssetFiles::PathOf("content/sounds/the bell.ogg")), "ding");
    EXPECT_EQ(AssetFiles::PathOf("content/sounds/the bell.wav"), "content/sounds/the bell.wav") << "nobody has it";
    Begin();
    EXPECT_EQ(AssetFiles::PathOf("content/sounds/the bell.ogg"), Kept("ding"));
    EXPECT_THAT(Asked(), testing::ElementsAre("/sounds/the%20bell.ogg"));
}

TEST_F(AssetFilesTest, WhatBreaksIsFetchedAgain) {
    Offer("art/Kettle.svg", "a kettle");
    Faults = {"half a ket", ""};
    EXPECT_EQ(Fetch(), "");
    EXPECT_EQ(Asked().size(), 3u);
    Core::WriteFile(Kept("a kettle"), "a kettlX");  // the disk forgets, too
    Begin();
    EXPECT_EQ(Core::ReadFile(AssetFiles::PathOf("content/art/Kettle.svg")), "a kettle");
    EXPECT_EQ(Asked().size(), 1u);
}

TEST_F(AssetFilesTest, AServerThatDiesHalfWayEndsTheFetchingWithItsReason) {
    constexpr int Files = 200;  // many more than are asked for at once
    for (int i = 0; i < Files; ++i)
        Offer("art/" + std::to_string(i) + ".svg", std::string(1000, 'a' + i % 26) + "x" + std::to_string(i));
    Faults.assign(1000, "");
    EXPECT_THAT(Fetch(), testing::HasSubstr("answered 500"));
    EXPECT_LT(Asked().size(), Files / 2u) << "the others are not tried in vain";
    Faults.clear();
    int mostFiles = 0;
    double megabytes = 0;
    EXPECT_EQ(Fetch([&](const AssetFiles::Progress& progress) {
                  mostFiles = std::max(mostFiles, progress.FilesDone);
                  megabytes = progress.BytesDone;
              }),
              "");
    EXPECT_EQ(mostFiles, Files);
    EXPECT_GT(megabytes, Files * 1000);
}

TEST_F(AssetFilesTest, WhatAFullDiskCannotTakeIsHeldInMemory) {
    constexpr const char* Kettle = "a kettle that is too large";
    Offer("art/Kettle.svg", Kettle);
    std::filesystem::create_directories(Cache);
    std::filesystem::create_symlink("/dev/full", Kept(Kettle) + "." + std::to_string(getpid()) + ".new");
    EXPECT_EQ(Fetch(), "");
    EXPECT_FALSE(std::filesystem::exists(Kept(Kettle))) << "half of it";
    EXPECT_EQ(Core::ReadFile(AssetFiles::PathOf("content/art/Kettle.svg")), Kettle);
}

TEST_F(AssetFilesTest, WhoCannotWaitIsToldLater) {
    Offer("art/Kettle.svg", "a kettle");
    EXPECT_FALSE(AssetFiles::IsHere("content/art/Kettle.svg"));
    EXPECT_TRUE(World.StepUntil([] { return AssetFiles::IsHere("content/art/Kettle.svg"); }));
    EXPECT_TRUE(AssetFiles::IsHere("content/art/Teapot.svg")) << "there is nothing to wait for";
}

}  // namespace
}  // namespace Engine
