#include "Orvane2/Assets/AssetPackController.h"

#include <gmock/gmock.h>

#include <mutex>
#include <span>
#include <thread>

#include "Core/Strings.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/TestWorld.h"
#include "Engine/Workers.h"
#include "LocalServer/AssetHost.h"
#include "Orvane2/Assets/AssetPackConfig.h"
#include "Orvane2/Assets/AssetRepair.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/PreloadingAlert.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/TestDesigns.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

using SharedModel::Translate;
using testing::AllOf, testing::ElementsAre, testing::HasSubstr, testing::Not;

// A client whose assets come from another machine.
struct RemoteAssets : testing::Test {
    RemoteAssets() {
        TenvoEngine::SaveManager::Open(testing::TempDir());
        Configuration::SetCommandLineUrl("http://127.0.0.1:" + std::to_string(_server.Port()));
        SharedModel::InstallDesigns<Asset>(R"({"1":{"Id":1,"AssetDesignName":"gasIcon","AssetType":3},
            "2":{"Id":2,"AssetDesignName":"RoomBoiler1","AssetType":3}})");
    }
    ~RemoteAssets() override {
        Configuration::SetCommandLineUrl("");
        Engine::AssetFiles::UseFolder("content");
    }
    bool IsReadyAfterReload() {
        Loader.Reload();
        return World.StepUntil([this] { return Loader.IsReady() || TenvoEngine::AlertController::IsAlertShown(); }) &&
               Loader.IsReady();
    }
    template <class T>
    T Wait(const Engine::Operation<T>& operation) {
        EXPECT_TRUE(World.StepUntil([&] { return operation.IsComplete(); }));
        return operation.await_resume();
    }
    // The files that were asked for since the last call.
    std::vector<std::string> Asked() {
        const std::scoped_lock lock(_lock);
        return std::exchange(_asked, {});
    }
    std::string ShownTexts() const {
        std::string texts;
        for (const auto& root : World.Roots())
            for (const auto& label : root->GetAllInChildren<Engine::Label>()) texts += label->Text().Value() + "|";
        return texts;
    }

    // The server answers nothing as long as somebody holds this.
    std::unique_lock<std::mutex> Stall() { return std::unique_lock(_lock); }

    std::atomic<int> Status = 200, Arrived = 0;
    Engine::TestWorld World;
    AssetPackController& Loader = Engine::Object::Create("Services").Add<AssetPackController>();

private:
    std::mutex _lock;
    std::vector<std::string> _asked;
    LocalServer::AssetHost _host{"content"};
    Engine::HttpServer _server{0, {.Answer = [this](const Engine::HttpRequest& request) -> Engine::HttpResponse {
                                   ++Arrived;
                                   const std::scoped_lock lock(_lock);
                                   _asked.push_back(request.Url.substr(request.Url.rfind('/') + 1));
                                   if (Status != 200) return {.Status = Status};
                                   return {.Status = 200, .Body = _host.FileAt(request.Url).value_or("")};
                               }}};
};

TEST_F(RemoteAssets, OnlyWhatIsNeededIsFetchedAndOnlyOnce) {
    const Asset* const gas = Asset::FindById(1);
    ASSERT_TRUE(IsReadyAfterReload());
    EXPECT_GT(AssetPackController::GetDownloadSize(gas), 100);
    EXPECT_GT(Engine::Drawing::Find("StarHush", Engine::Drawing::Parts::Groups)->Frame().Width, 0);  // without waiting
    const auto model = LoadAssetByAssetDesign<Model>(Asset::FindById(2));
    EXPECT_NE(Wait(model), GetDefaultAssetHolder<Model>());
    EXPECT_TRUE(Wait(Loader.PreloadAssets({gas, gas, Asset::FindById(2)})).IsSuccess);
    EXPECT_THAT(Asked(), ElementsAre("catalog_default.json", "RoomBoiler1.svg", "gasIcon.svg"));
    EXPECT_EQ(AssetPackController::GetDownloadSize(gas), 0);

    ASSERT_TRUE(IsReadyAfterReload());
    EXPECT_TRUE(Wait(Loader.PreloadAssets({gas})).IsSuccess);
    EXPECT_THAT(Asked(), ElementsAre("catalog_default.json"));
}

TEST_F(RemoteAssets, PeopleAndIconsAreHereBeforeTheyAreSeen) {
    ASSERT_TRUE(IsReadyAfterReload());
    EXPECT_TRUE(Wait(Loader.PreloadPrimaryAsset()).IsSuccess);
    for (const Engine::AssetFile& file : Engine::AssetFiles::Catalog()->Files())
        if (file.Kind() == "figures" || file.HasLabel("icons"))
            EXPECT_EQ(Engine::AssetFiles::MissingBytes(file), 0) << file.Path;
}

TEST_F(RemoteAssets, WhoGivesUpDoesNotWaitForOthers) {
    ASSERT_TRUE(IsReadyAfterReload());
    const Engine::AssetFile file = *Engine::AssetFiles::Catalog()->Find("art", "gasIcon");
    const auto isHere = [&] { return Engine::AssetFiles::IsHere("content/" + file.Path); };
    {
        const auto stalled = Stall();
        const int before = Arrived;
        EXPECT_FALSE(isHere());
        ASSERT_TRUE(World.StepUntil([&] { return Arrived > before; }));
        const auto fetching = Engine::AssetFiles::Fetch({file});
        std::this_thread::sleep_for(std::chrono::milliseconds(50));  // until its thread waits
        const auto start = std::chrono::steady_clock::now();
        fetching.Stop();
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
    }
    EXPECT_TRUE(World.StepUntil(isHere));
}

TEST_F(RemoteAssets, WhileTheHostIsSilentAllOtherWorkGoesOn) {
    constexpr size_t Many = 40;
    ASSERT_TRUE(IsReadyAfterReload());
    const auto stalled = Stall();
    for (const Engine::AssetFile& file : std::span(Engine::AssetFiles::Catalog()->Files()).first(Many))
        EXPECT_FALSE(Engine::AssetFiles::IsHere("content/" + file.Path));
    const auto work = Engine::Workers::Compute<int>([] { return 1; });
    EXPECT_TRUE(World.StepUntil([&] { return work.IsComplete(); }));
}

TEST_F(RemoteAssets, AnImageStreamsItsPicture) {
    ASSERT_TRUE(IsReadyAfterReload());
    auto& image = Engine::Object::Create("Canvas").Add<Engine::Canvas>().Object().Add<Engine::Image>();
    LoadAsset(image, Asset::FindById(1), true);
    EXPECT_TRUE(image.Object().Find("Loading"));
    ASSERT_TRUE(World.StepUntil([&] { return !image.Object().Find("Loading"); }));
    EXPECT_EQ(image.Object().Placement().Size, Engine::Vector2(24));

    const auto stalled = Stall();
    LoadAsset(image, Asset::FindById(2));
    EXPECT_TRUE(image.Object().Find("Loading"));
    LoadAsset(image, Asset::FindById(1));
    EXPECT_FALSE(image.Object().Find("Loading")) << "of a picture that it no longer shows";
}

TEST_F(RemoteAssets, ACrateStandsForAPictureThatCannotBeFetched) {
    Engine::Pictures::SetFolder(Engine::Pictures::Folder());  // forgets what others have drawn
    ASSERT_TRUE(IsReadyAfterReload());
    auto& image = Engine::Object::Create("Canvas").Add<Engine::Canvas>().Object().Add<Engine::Image>();
    Status = 500;
    LoadAsset(image, Asset::FindById(1));
    EXPECT_TRUE(World.StepUntil([&] { return image.Picture() == "icons/crate"; }));
    Status = 200;
    LoadAsset(image, Asset::FindById(1));
    ASSERT_TRUE(World.StepUntil([&] { return !image.Object().Find("Loading"); }));
    World.Steps(20);
    EXPECT_EQ(image.Picture(), PictureOf(Asset::FindById(1)));
}

TEST_F(RemoteAssets, AnAlertTellsHowFarADownloadIs) {
    ASSERT_TRUE(IsReadyAfterReload());
    const auto loading = ShowPreloadingAlert("The lobby", {Asset::FindById(1), Asset::FindById(2)});
    EXPECT_TRUE(TenvoEngine::AlertController::IsAlertShown());
    std::string last;
    const Core::Subscription progress(Loader.OnDownLoadAssetProgress, [&](const auto&) { last = ShownTexts(); });
    EXPECT_TRUE(Wait(loading));
    EXPECT_THAT(last, HasSubstr("The lobby|Downloaded:2/2|"));
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown());
    EXPECT_TRUE(ShowPreloadingAlert("The lobby", {Asset::FindById(1)}).IsComplete()) << "it is here";
}

TEST_F(RemoteAssets, WhenTheGameBeginsAnewNobodyWaitsForADownloadAnyMore) {
    ASSERT_TRUE(IsReadyAfterReload());
    auto stalled = Stall();
    const auto loading = ShowPreloadingAlert("The battle", {Asset::FindById(1)});
    TenvoEngine::AlertController::HideAllAlerts();
    TenvoEngine::AlertController::ShowBasicAlert("Oops", "Something else");
    stalled.unlock();
    ASSERT_TRUE(World.StepUntil([] { return AssetPackController::GetDownloadSize(Asset::FindById(1)) == 0; }));
    World.Steps(5);
    EXPECT_FALSE(loading.IsComplete());
    EXPECT_TRUE(TenvoEngine::AlertController::IsAlertShown());
}

TEST_F(RemoteAssets, AMissingCatalogIsToldAndLookedForAgain) {
    Status = 404;
    EXPECT_FALSE(IsReadyAfterReload());
    EXPECT_THAT(ShownTexts(), HasSubstr("Error code 101|Cannot initialise asset version 11239|"));
    TenvoEngine::AlertController::HideAllAlerts();
    Status = 200;
    EXPECT_TRUE(IsReadyAfterReload());
}

TEST_F(RemoteAssets, WhatCannotBeFetchedIsToldInASentence) {
    ASSERT_TRUE(IsReadyAfterReload());
    Status = 404;
    EXPECT_FALSE(Wait(Loader.PreloadAssets({Asset::FindById(1)})).IsSuccess);
    EXPECT_THAT(ShownTexts(),
                HasSubstr(Translate("Asset Error") + "|" + Translate("This requires update to latest version.") + "|"));
    TenvoEngine::AlertController::HideAllAlerts();
    Status = 500;
    EXPECT_FALSE(Wait(Loader.PreloadPrimaryAsset()).IsSuccess);
    EXPECT_THAT(ShownTexts(), HasSubstr(Translate("Connection Issue!") + "|" +
                                        Translate("There's a connection issue. Please try again.") + "|"));
}

TEST_F(RemoteAssets, AHostThatSendsNothingAtAllIsToldOnceItIsSilentForFifteenSeconds) {
    ASSERT_TRUE(IsReadyAfterReload());
    const auto stalled = Stall();
    const auto loading = Loader.PreloadAssets({Asset::FindById(1)});
    World.Steps(145, 0.1);
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown());
    World.Steps(10, 0.1);
    EXPECT_THAT(ShownTexts(), HasSubstr(Translate("Time out!") + "|" + Translate("Get download size time out.") + "|"));
}

TEST_F(RemoteAssets, ABadConnectionIsNotTakenForBrokenFiles) {
    ASSERT_TRUE(IsReadyAfterReload());
    Status = 500;
    for (int i = 0; i < 3; ++i) Wait(LoadAssetByAssetDesign<Model>(Asset::FindById(2)));
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown());
}

TEST_F(RemoteAssets, AFullDiskIsToldOnceAndInterruptsNothing) {
    ASSERT_TRUE(IsReadyAfterReload());
    const Engine::AssetFiles::Failure noRoom{Engine::AssetFiles::Failure::Kind::NoRoom, "disk"};
    ErrorLoadingAsset(noRoom);
    EXPECT_THAT(ShownTexts(), HasSubstr(Translate("There is no room for the game's files on this device.")));
    TenvoEngine::AlertController::DismissFocusedAlert();
    for (int i = 0; i < 3; ++i) ErrorLoadingAsset(noRoom);
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown());
}

TEST_F(RemoteAssets, WhatTheDiskHasNoRoomForIsHereAllTheSame) {
    ASSERT_TRUE(IsReadyAfterReload());
    Engine::AssetFiles::UseHost(Engine::AssetFiles::Catalog(), AssetPackConfig::Address(), "/dev/full");
    const Engine::AssetFile file = *Engine::AssetFiles::Catalog()->Find("art", "gasIcon");
    EXPECT_FALSE(Wait(Engine::AssetFiles::Fetch({file})));
    EXPECT_EQ(Engine::AssetFile::HashOf(Engine::AssetFiles::Read(file)), file.Hash);
    EXPECT_EQ(Engine::AssetFiles::MissingBytes(file), 0);
}

TEST_F(RemoteAssets, APictureOfTheWebIsFetchedOnceForAllWhoWait) {
    const std::string pixels(4, '\xff');
    const std::string png =
        Engine::Pictures::EncodePng(1, 1, {reinterpret_cast<const uint8_t*>(pixels.data()), pixels.size()});
    Engine::HttpServer web(0,
                           {.Answer = [&](const auto&) { return Engine::HttpResponse{.Status = 200, .Body = png}; }});
    const std::string url = "http://127.0.0.1:" + std::to_string(web.Port()) + "/../face.png";
    const auto first = Loader.LoadSprite(url, true), second = Loader.LoadSprite(url, true);
    const auto sprite = Wait(first);
    ASSERT_TRUE(sprite);
    EXPECT_EQ(Wait(second), sprite);
    EXPECT_NE(Wait(Loader.LoadSprite(url, false, true)), sprite) << "it was asked for anew";
    EXPECT_EQ(Wait(Loader.LoadSprite("face.png")), nullptr);
}

}  // namespace
}  // namespace Orvane2
