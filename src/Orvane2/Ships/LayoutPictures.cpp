#include "Orvane2/Ships/LayoutPictures.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <glm/trigonometric.hpp>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Stage/CameraView.h"
#include "Engine/World.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

static constexpr int PictureWidth = 640, PictureHeight = 480;

static std::string FileOf(int shipId, int layoutId) {
    return fmt::format("{}/LayoutPictures/{}-{}.png", TenvoEngine::SaveManager::persistentDataPath(), shipId, layoutId);
}

static std::shared_ptr<Engine::Texture> TextureOf(const Engine::Pixels& pixels) {
    auto texture = std::make_shared<Engine::Texture>(pixels.Width, pixels.Height);
    texture->Write(0, 0, pixels.Width, pixels.Height, pixels.Rgba);
    return texture;
}

// An eye that sees the whole ship with what stands around its cells.
static Engine::Object& EyeFor(const ShipBaseEntity& ship) {
    constexpr float MarginX = 240, MarginY = 165;
    Engine::Object& object = Engine::Object::Create("LayoutCapture");
    Engine::Camera& eye = object.Add<Engine::Camera>();
    eye.SetEnabled(false);
    const float height = std::max(ship.Height() + MarginY, (ship.Width() + MarginX) * PictureHeight / PictureWidth);
    const float distance = height / 2 / std::tan(glm::radians(eye.FieldOfView / 2));
    object.SetPosition(ship.Object().WorldPosition() - Engine::Vector3(0, 0, distance));
    return object;
}

Engine::Operation<std::shared_ptr<Engine::Texture>> CaptureLayout(ShipBaseEntity& ship, int layoutId) {
    constexpr double LongestWait = 5;
    const std::string file = FileOf(ship.ShipModel()->Id, layoutId);
    std::error_code ignored;
    std::filesystem::remove(file, ignored);

    Engine::Pending<Engine::Pixels> photo;
    Engine::Object& eye = EyeFor(ship);
    Engine::Photograph(*eye.Get<Engine::Camera>(), PictureWidth, PictureHeight,
                       [photo](const Engine::Pixels& pixels) { photo.Complete(pixels); });
    eye.Destroy();
    const double end = Engine::World::Current().RealTime() + LongestWait;
    co_await Engine::Until([photo, end] { return photo.IsComplete() || Engine::World::Current().RealTime() >= end; });
    if (!photo.IsComplete()) {
        Core::LogError("The picture of the layout could not be taken.");
        co_return nullptr;
    }
    const Engine::Pixels pixels = photo.await_resume();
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
