#include "Orvane2/Tools/Studio.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "Core/Cipher.h"
#include "Core/Files.h"
#include "Core/Format.h"
#include "Core/Log.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Rotation.h"
#include "Engine/Stage/CameraView.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/World.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/AssetManager.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"

namespace Orvane2 {

using Engine::Vector3;

// ---- The screen ----

DESCRIBE_COMPONENT(OVStudioUIController, ToolScreen)
    MEMBERS(uploadPngProgress, uploadProgressDesc, uploadShipBtn, uploadRoomBtn)
END

void OVStudioUIController::OnWake() {
    ToolScreen::OnWake();
    UploadShipEnable(false);
    UploadRoomEnable(false);
}

void OVStudioUIController::Enable(TenvoEngine::DisabledReason& button, bool enable) {
    button.SetReason(enable ? "" : "There is no place to send pictures to.");
}

void OVStudioUIController::UpdateProgressUI(int remaining) {
    uploadProgressDesc->SetText(Core::FormatText("In progress: {0} remain", remaining));
}

void OVStudioUIController::OnDesignsLoaded() {
    if (OnFetchDesignComplete) OnFetchDesignComplete();
}

// ---- The work ----

DESCRIBE_COMPONENT(OVStudioController, Engine::Component)
    MEMBERS(ui, camera, studio, setups, choice, capture)
    ACTION(ChooseSetup)
    ACTION(Capture)
END

void OVStudioController::OnWake() {
    ui->OnFetchDesignComplete = [this] {
        std::vector<TenvoEngine::DropdownItem> titles;
        for (const OVStudioCaptureConfig& setup : DataController::StudioConfig().CaptureConfigs())
            titles.push_back({setup.ConfigTitle.Value(), setup.ConfigTitle.Value()});
        setups->RefreshItems(std::move(titles));
        setups->Select(0);
    };
}

void OVStudioController::ChooseSetup(int index) {
    _setup = DataController::StudioConfig().CaptureConfigs().at(static_cast<size_t>(index));
    _models = ListStudioModels(_setup);
    const auto isSize = [](float pixels) { return pixels >= 1 && pixels <= 4096; };
    capture->SetReason(_models.empty() ? "This set-up names no models."
                       : !isSize(_setup.Resolution.x) || !isSize(_setup.Resolution.y)
                           ? "No picture has the Resolution of this set-up."
                           : "");
    ui->EnableUploadProgressView(false);
    studio->DestroyChildren();
    if (!_models.empty()) Show(_models.front());
}

void OVStudioController::Show(const StudioModel& model) {
    studio->DestroyChildren();
    if (model.Person) {
        SharedModel::Character person;
        person.CharacterDesignId = model.Person->Id;
        Engine::TemplateLink("Characters/Figure")->Instantiate<CharacterAtlasController>(&*studio).Show(person);
    } else {
        Engine::Object& shown = PlaceIn(*studio, *GetAssetByAssetDesign<Model>(model.Art));
        if (auto* const hull = shown.Get<Engine::LayeredPicture>()) hull->SetExterior(1);
    }
}

// The camera looks at the middle of the model, from as near as its whole box allows.
bool OVStudioController::Frame() {
    constexpr float Air = 1.05f;
    studio->SetRotation(Engine::FromAngles({0, _setup.TurnAngle, 0}));
    Engine::Box box;
    for (const auto& graphic : studio->GetAllInChildren<Engine::StageGraphic>()) {
        const Engine::Box bounds = graphic->WorldBounds();
        if (!bounds.IsEmpty()) box.Include(bounds.Min), box.Include(bounds.Max);
    }
    if (box.IsEmpty()) return false;
    const Engine::Quaternion look = Engine::FromAngles({_setup.SlopeAngle, 0, 0});
    const float height = std::tan(glm::radians(_setup.CameraFOV / 2)),
                width = height * _setup.Resolution.x / _setup.Resolution.y;
    float distance = 0;
    for (int i = 0; i < 8; ++i) {
        const Vector3 corner = glm::inverse(look) * (box.Corner(i) - box.Center());
        distance = std::max(
            {distance, std::abs(corner.x) * Air / width - corner.z, std::abs(corner.y) * Air / height - corner.z});
    }
    camera->FieldOfView = _setup.CameraFOV;
    camera->Object().SetWorldRotation(look);
    camera->Object().SetWorldPosition(box.Center() - look * Vector3(0, 0, distance));
    return true;
}

// Drawings are made once somebody looks at them, so the first picture may show less than there is.
Engine::Operation<std::optional<Engine::Pixels>> OVStudioController::TakePicture() {
    constexpr double LongestWait = 5;
    const double end = Engine::World::Current().RealTime() + LongestWait;
    while (Engine::World::Current().RealTime() < end) {
        const bool isThere = Frame();
        Engine::Pending<Engine::Pixels> taken;
        Engine::Photograph(*camera, static_cast<int>(_setup.Resolution.x), static_cast<int>(_setup.Resolution.y),
                           [taken](Engine::Pixels pixels) { taken.Complete(std::move(pixels)); });
        Engine::Pixels picture = co_await taken;
        if (isThere && !Engine::Drawing::IsAwaited()) co_return picture;
        co_await Engine::NextFrame();
    }
    co_return std::nullopt;
}

void OVStudioController::Lock(std::string reason) {
    choice->SetReason(reason);
    capture->SetReason(std::move(reason));
}

// The game looks for pictures by their names: one that is no asset would show nothing.
static void Validate(const StudioModel& model, const std::string& suffix) {
    if (!model.Art) return;
    OVStudioAssetValidate found;
    found.AssetName = model.AssetName.Value() + suffix;
    found.LocalSpriteName = model.AssetFullPath;
    if (const Asset* const asset = SharedModel::AssetManager::GetAssetByAssetDesignName(found.AssetName)) {
        found.asset = {asset->Id};
        found.IsAssetPackAsset = asset->DownloadType == SharedModel::DownloadType::Download;
    } else {
        Core::Log(Core::LogLevel::Info, "No asset has the name of this picture yet: " + found.ToJson());
    }
}

Engine::Routine OVStudioController::TakePictures() {
    co_await Engine::NextFrame();  // the tap that asked for them asks for no reason
    Lock("Pictures are being taken.");
    ui->EnableUploadProgressView(true);
    const OVStudioConfig& config = DataController::StudioConfig();
    const std::string versionFile = config.versionLoadPath.Value() + "/" + config.versionFileName.Value();
    std::string outcome;
    try {
        auto versions = Core::TryParseJson<OVStudioFileModel>(Core::TryReadFile(versionFile).value_or(""));
        if (!versions) versions = std::make_shared<OVStudioFileModel>();  // the file said null
        const std::vector<StudioModel> models = _models;
        int left = static_cast<int>(models.size()), taken = 0;
        for (const StudioModel& model : models) {
            ui->UpdateProgressUI(left--);
            Show(model);
            const std::optional<Engine::Pixels> picture = co_await TakePicture();
            if (!picture) {
                Core::LogError("There is nothing to be seen of " + model.ToString());
                continue;
            }
            const std::string file = Engine::Pictures::EncodePng(picture->Width, picture->Height, picture->Rgba);
            Core::WriteFile(model.AssetFullPath.Value(), file);
            versions->DicTemplateVersions.Set(model.AssetName.Value(), Core::Md5Text(file));
            Validate(model, _setup.NameSuffix.Value());
            ++taken;
        }
        Core::WriteFile(versionFile, versions->ToJson());
        outcome = fmt::format("{} pictures are in {}", taken, _setup.PNGLocation.Value());
    } catch (const std::exception& error) {
        outcome = error.what();
    }
    ui->uploadProgressDesc->SetText(outcome);
    Lock("");
}

}  // namespace Orvane2
