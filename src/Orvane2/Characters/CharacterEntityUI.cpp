#include "Orvane2/Characters/CharacterEntityUI.h"

#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "SharedModel/Models/Character/Character.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(CharacterEntityUI, CharacterEntityBase)
END

void CharacterEntityUI::Show(std::shared_ptr<SharedModel::Character> character) {
    if (_atlas) RefreshCharacterWithNewData(std::move(character));
    else InitializeByCharacterData(std::move(character));
    _record.Cleanup();
    _record.AddTracker(_characterModel, [this] { ShowLook(); });
}

void CharacterEntityUI::Show(const SharedModel::CharacterDesign& design) {
    const auto anybody = std::make_shared<SharedModel::Character>();
    anybody->CharacterDesignId = design.Id;
    Show(anybody);
}

void CharacterEntityUI::LoadCharacter() {
    CharacterEntityBase::LoadCharacter();
    SetColor(_color);
}

void CharacterEntityUI::SetColor(Engine::Color color) {
    _color = color;
    if (_atlas) _atlas->Object().Get<Engine::Graphic>()->SetColor(color);
}

void CharacterEntityUI::Appear() {
    constexpr double AppearTime = 0.8;
    const Engine::Handle<Engine::Graphic> figure = _atlas->Object().Get<Engine::Graphic>();
    const auto light = std::make_shared<Engine::Material>(Engine::Material{
        "Effects",
        {{"_FullGlowDissolveFade", Engine::Vector4(0)}, {"_FullGlowDissolveEdgeColor", {1.9f, 1.4f, 0.5f, 0}}}});
    figure->SetMaterial(light);
    Engine::Tween::MaterialValue(light, "_FullGlowDissolveFade", 1, AppearTime, &figure->Object()).OnComplete([figure] {
        figure->SetMaterial(nullptr);
    });
}

}  // namespace Orvane2
