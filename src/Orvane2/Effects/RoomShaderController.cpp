#include "Orvane2/Effects/RoomShaderController.h"

#include "Orvane2/Effects/FactureHelper.h"
#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(RoomShaderController, Engine::Component)
    MEMBERS(highlightController)
END

void RoomShaderController::OnStart() {
    highlightController->Finished.Add([this] { Restore(); });
}

void RoomShaderController::Restore() {
    for (MaterialHandler& handler : std::exchange(_materialHandlers, {})) handler.ResetMaterial();
}

void RoomShaderController::HighlightRoomWithColor(Engine::Object& model, Engine::Color color, bool isLooped) {
    Restore();
    const auto light = std::make_shared<Engine::Material>(
        Engine::Material{.Shader = "Effects", .Values = {}, .Textures = {}, .Blend = Engine::Blend::Light});
    light->Values.Set(TenvoEngine::ShaderController::AddColorColor, {color.R, color.G, color.B, 1});
    for (const Engine::StageGraphic* const renderer : FactureHelper::GetAllRenderers(model))
        _materialHandlers.push_back(MaterialHandler(renderer->Object()).AddMaterial(light));
    highlightController->InitWithMaterial(model, light);
    highlightController->loopAnimation = isLooped;
    highlightController->Run();
}

// ---- Named, but read by nobody ----

void RoomShaderController::StopHighlightRoom() {
    highlightController->Stop();
    Restore();
}

}  // namespace Orvane2
