#include "Orvane2/Effects/RoomShaderController.h"

#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(RoomShaderController, Engine::Component)
    MEMBERS(highlightController)
END

void RoomShaderController::OnStart() {
    highlightController->Finished.Add([this] { _handler.ResetMaterial(); });
}

void RoomShaderController::HighlightRoomWithColor(Engine::Object& model, Engine::Color color, bool isLooped) {
    _handler.ResetMaterial();
    const auto light = std::make_shared<Engine::Material>(
        Engine::Material{.Shader = "Effects", .Values = {}, .Textures = {}, .Blend = Engine::Blend::Light});
    light->Values.Set(TenvoEngine::ShaderController::AddColorColor, {color.R, color.G, color.B, 1});
    _handler = MaterialHandler(model).AddMaterial(light);
    highlightController->InitWithMaterial(model, light);
    highlightController->loopAnimation = isLooped;
    highlightController->Run();
}

void RoomShaderController::StopHighlightRoom() {
    highlightController->Stop();
    _handler.ResetMaterial();
}

}  // namespace Orvane2
