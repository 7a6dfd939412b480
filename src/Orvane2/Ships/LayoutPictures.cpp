#include "Orvane2/Ships/LayoutPictures.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <glm/trigonometric.hpp>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Render/Renderer.h"
#include "Engine/Stage/CameraView.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/World.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using SharedModel::Ship, SharedModel::ShipLayout;

static constexpr int PictureWidth = 640, PictureHeight = 320;

static std::string FileOf(int shipId, int layoutId) {
    return fmt::format("{}/LayoutPictures/{}.png", TenvoEngine::SaveManager::persistentDataPath(),
                       SharedModel::KeyOfPlayer(fmt::format("{}-{}-", shipId, layoutId)));
}

static std::shared_ptr<Engine::Texture> TextureOf(const Engine::Pixels& pixels) {
    auto texture = std::make_shared<Engine::Texture>(pixels.Width, pixels.Height);
    texture->Write(0, 0, pixels.Width, pixels.Height, pixels.Rgba);
    return texture;
}

// Views may write into what they show.
static std::shared_ptr<Ship> CopyWith(const Ship& ship, const ShipLayout& layout) {
    const std::shared_ptr<Ship> shown = ship.HideDetail();
    shown->Rooms = ship.Rooms, shown->Items = ship.Items;
    shown->ActiveLayout()->Json = layout.Json;
    shown->ActiveLayout()->CurrentShipSkinDesignId = ship.ActiveLayout()->CurrentShipSkinDesignId;
    return Core::FromJson<Ship>(shown->ToJson());
}

// Where no other camera looks, each beside the others.
static ShipBaseEntity& Build(std::shared_ptr<Ship> ship) {
    constexpr float Far = 5000, Apart = 2000;
    constexpr int Most = 16;
    static int built = 0;
    Engine::Object& stage = Engine::Object::Create("LayoutCapture");
    stage.SetPosition({0, -Far - Apart * static_cast<float>(built++ % Most), 0});
    ShipBaseEntity& view = CreateShipByType(ShipEntityType::ShipLayoutCapture, std::move(ship), stage);
    stage.SetLayer(Engine::LayerNumber("ShipLayoutCapture"));
    return view;
}

static void LookAt(Engine::Camera& eye, const Engine::Box& thing) {
    constexpr float Margin = 1.04f;
    const Engine::Vector3 size = thing.Size();
    const float height = std::max(size.y, size.x * PictureHeight / PictureWidth) * Margin;
    const float distance = height / 2 / std::tan(glm::radians(eye.FieldOfView / 2));
    eye.Object().SetWorldPosition(thing.Center() - Engine::Vector3(0, 0, distance));
}

// Again until its drawings are there, which the first one asks for. It ends with the ship.
static Engine::Operation<Engine::Pixels> PhotographOf(ShipBaseEntity& ship) {
    constexpr double LongestWait = 5;
    auto& eye = Engine::Object::Create("Eye", ship.Object().Parent()).Add<Engine::Camera>();
    eye.SetEnabled(false);
    eye.LayerMask = Engine::LayerMask::Of({"ShipLayoutCapture"});  // nothing else, and no sky
    const double end = Engine::World::Current().RealTime() + LongestWait;
    const auto isLate = [end] { return Engine::World::Current().RealTime() >= end; };
    Engine::Pixels pixels;
    for (int64_t known = -1; known != Engine::Drawing::Changes() && !isLate();) {
        known = Engine::Drawing::Changes();
        if (const Engine::Box hull = ship.model->WorldBounds(); !hull.IsEmpty()) {
            LookAt(eye, hull);
            Engine::Pending<Engine::Pixels> photo;
            Engine::Photograph(eye, PictureWidth, PictureHeight,
                               [photo](const Engine::Pixels& taken) { photo.Complete(taken); });
            co_await Engine::Until([=] { return photo.IsComplete() || isLate(); });
            if (photo.IsComplete()) pixels = photo.await_resume();
        }
        co_await Engine::Until([=] { return !Engine::Drawing::IsAwaited() || isLate(); });
    }
    co_return pixels;
}

Engine::Operation<std::shared_ptr<Engine::Texture>> CaptureLayout(const Ship& ship, const ShipLayout& layout) {
    if (!Engine::Renderer::Window()) co_return nullptr;  // a game without a window draws nothing
    const std::string file = FileOf(ship.Id, layout.Id);
    ShipBaseEntity& view = Build(CopyWith(ship, layout));
    const Engine::Handle<Engine::Object> stage = view.Object().Parent();
    const Engine::Pixels pixels = co_await PhotographOf(view);
    stage->Destroy();
    if (pixels.Rgba.empty()) {
        Core::LogWarning("The picture of the layout could not be taken.");
        co_return nullptr;
    }
    try {
        std::filesystem::create_directories(std::filesystem::path(file).parent_path());
        Core::WriteFile(file, Engine::Pictures::EncodePng(pixels.Width, pixels.Height, pixels.Rgba));
    } catch (const std::exception& error) {
        Core::LogError(std::string("The picture of the layout is not kept: ") + error.what());
        co_return nullptr;
    }
    co_return TextureOf(pixels);
}

std::shared_ptr<Engine::Texture> LayoutPicture(int shipId, int layoutId) {
    const std::optional<std::string> file = Core::TryReadFile(FileOf(shipId, layoutId));
    const std::optional<Engine::Pixels> pixels = file ? Engine::Pictures::DecodePixels(*file) : std::nullopt;
    return pixels ? TextureOf(*pixels) : nullptr;
}

}  // namespace Orvane2
