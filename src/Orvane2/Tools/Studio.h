#pragma once
#include "Engine/Render/Svg.h"
#include "Engine/Stage/Camera.h"
#include "Orvane2/Tools/StudioModels.h"
#include "Orvane2/Tools/ToolScene.h"
#include "TenvoEngine/Widgets/DropDowns.h"
#include "TenvoEngine/Widgets/Hint.h"

// The capture studio turns the models of the game into pictures, by the set-ups of OVStudioConfig.
namespace Orvane2 {

class OVStudioUIController : public ToolScreen {
public:
    Engine::Handle<Engine::Object> uploadPngProgress;
    Engine::Handle<Engine::Label> uploadProgressDesc;
    Engine::Handle<TenvoEngine::DisabledReason> uploadShipBtn, uploadRoomBtn;
    std::function<void()> OnFetchDesignComplete;  // of whoever drives the studio

    void UploadShipEnable(bool enable) { Enable(*uploadShipBtn, enable); }
    void UploadRoomEnable(bool enable) { Enable(*uploadRoomBtn, enable); }
    void EnableUploadProgressView(bool enable) { uploadPngProgress->SetActive(enable); }
    void UpdateProgressUI(int remaining);

    void OnWake() override;
    COMPONENT

protected:
    void OnDesignsLoaded() override;

private:
    static void Enable(TenvoEngine::DisabledReason& button, bool enable);
};

class OVStudioController : public Engine::Component {
public:
    Engine::Handle<OVStudioUIController> ui;
    Engine::Handle<Engine::Camera> camera;
    Engine::Handle<Engine::Object> studio;  // where the models stand, one at a time
    Engine::Handle<TenvoEngine::DropDownListEx> setups;
    Engine::Handle<TenvoEngine::DisabledReason> choice, capture;

    void ChooseSetup(int index);  // shows its first model
    void Capture() { TakePictures(); }

    void OnWake() override;
    void Update() override { Frame(); }  // drawings tell their size late
    COMPONENT

private:
    void Show(const StudioModel& model);
    bool Frame();  // false while nothing is there to be seen
    Engine::Operation<std::optional<Engine::Pixels>> TakePicture();
    Engine::Routine TakePictures();
    void Lock(std::string reason);

    OVStudioCaptureConfig _setup;
    std::vector<StudioModel> _models;
};

}  // namespace Orvane2
