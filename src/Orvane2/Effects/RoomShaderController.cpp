#include "Orvane2/Effects/RoomShaderController.h"

#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using Engine::Vector4;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(RoomShaderController, Engine::Component)
    MEMBERS(comes, goes)
END

void RoomShaderController::HighlightRoomWithColor(const Engine::Object& model, Engine::Color color, bool isLooped) {
    StopHighlightRoom();
    const auto light = std::make_shared<Engine::Material>(
        Engine::Material{.Shader = "Effects", .Values = {}, .Textures = {}, .Blend = Engine::Blend::Light});
    light->Values.Set(ShaderController::AddColorColor, {color.R, color.G, color.B, 1});
    light->Values.Set(ShaderController::Alpha, Vector4(0));
    _handler = MaterialHandler(model).AddMaterial(light);
    const float whole = comes + goes;
    const auto show = [this, light, whole](float time) {
        const float strength = time < comes ? time / comes : (whole - time) / goes;
        light->Values.Set(ShaderController::Alpha, Vector4(strength));
        Engine::StageGraphic::Changed();
    };
    _tween = Engine::Tween::Value(0, whole, whole, show, &Object()).Ease(Engine::Easing::Linear);
    if (isLooped) _tween.Loop();
    else _tween.OnComplete([this] { StopHighlightRoom(); });
}

void RoomShaderController::StopHighlightRoom() {
    _tween.Stop();
    _handler.ResetMaterial();
}

}  // namespace Orvane2
