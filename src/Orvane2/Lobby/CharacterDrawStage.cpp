#include "Orvane2/Lobby/CharacterDrawStage.h"

#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Services/Sounds.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using Engine::Tween, Engine::Vector3, Engine::Vector4;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(CharacterDrawCameraController, Engine::Component)
    MEMBERS(drawSceneCameraBrain, zoomInCamera, bartenderCamera, newCharCamera, acceptCamera)
END
DESCRIBE_COMPONENT(CharacterDrawStage, Engine::Component)
    MEMBERS(characterContainer, spawnTransform, hireTransform, drawnCharacterStand, shipCharacterStand, barAnimator)
    MEMBERS(doorGlass, lamps, drinks, drinkPlace, fightingDustCloudEffect)
    ACTION(OnDoorOpened)
    ACTION(OnDoorClosed)
END

void CharacterDrawCameraController::SetCurrentStateCam(SceneState state) {
    const Engine::Handle<Engine::VirtualCamera> cameras[] = {zoomInCamera, bartenderCamera, newCharCamera,
                                                             acceptCamera};
    for (size_t i = 0; i < std::size(cameras); ++i) cameras[i]->Object().SetActive(i == static_cast<size_t>(state));
}

// ---- The counter ----

void CharacterDrawStage::Serve(const SharedModel::DrawDesign& draw, Engine::Ray from) {
    constexpr double SlidingTime = 0.7;
    ClearCounter();
    const size_t index = draw.OrderIndex - 1;
    if (index >= drinks.size()) return;
    Engine::Object& drink = *drinks[index];
    const Vector3 end = drinkPlace->WorldPosition();
    drink.SetActive(true);
    drink.SetWorldPosition(from.Origin + from.Direction * ((end.z - from.Origin.z) / from.Direction.z));
    Tween::Position(drink, drink.Parent()->ToLocal(end), SlidingTime);
}

void CharacterDrawStage::ClearCounter() {
    for (const auto& drink : drinks) {
        Tween::StopAll(*drink);
        drink->SetActive(false);
    }
}

void CharacterDrawStage::LightLamps(int count) {
    for (size_t i = 0; i < lamps.size(); ++i) lamps[i]->SetActive(static_cast<int>(i) < count);
}

// ---- Behind the door ----

void CharacterDrawStage::SetDoorOpen(bool open) {
    if (barAnimator->Get("doorOpen") == open) return;
    barAnimator->Set("doorOpen", open);
    Others().Sounds->Play(open ? AudioType::LobbySmallDoorMoveOpen : AudioType::LobbySmallDoorMoveClose);
}
void CharacterDrawStage::OnDoorOpened() { Others().Sounds->Play(AudioType::LobbySmallDoorStopOpen); }
void CharacterDrawStage::OnDoorClosed() { Others().Sounds->Play(AudioType::LobbySmallDoorStopClose); }

constexpr Vector4 Dark{0.29f, 0.12f, 0.16f, 1};

// Frosted glass has no sharp edges: below the figure lie lines around it, the wider the fainter.
static std::vector<std::shared_ptr<Engine::Material>> SoftEdge() {
    std::vector<std::shared_ptr<Engine::Material>> layers;
    for (const float width : {0.7f, 0.55f, 0.42f, 0.3f, 0.2f, 0.1f})
        layers.push_back(std::make_shared<Engine::Material>(
            Engine::Material{.Shader = "Effects",
                             .Values = {{ShaderController::RiggedOutlineWidth, Vector4(width)},
                                        {ShaderController::OuterOutlineColorColor, Dark}},
                             .Color = {1, 1, 1, 0.22f}}));
    layers.push_back(nullptr);
    return layers;
}

// From a shadow at 0 to themselves at 1.
static void Show(const CharacterEntityDraw& guest, float light) {
    constexpr float ShadowSize = 2;
    guest.characterContainer->SetScale(Vector3(Engine::Lerp(ShadowSize, 1, light)));
    Engine::StageGraphic& figure = *guest.CharacterAtlasController()->Object().Get<Engine::StageGraphic>();
    if (light > 0) figure.SetMaterials({});
    if (light == 1) return figure.SetValues({});
    figure.SetValues(
        {{ShaderController::Brightness, Vector4(light)}, {ShaderController::AddColorColor, Dark * (1 - light)}});
}

void CharacterDrawStage::CastShadow(CharacterEntityDraw& guest) {
    static const auto softEdge = SoftEdge();
    Show(guest, 0);
    guest.CharacterAtlasController()->Object().Get<Engine::StageGraphic>()->SetMaterials(softEdge);
    const Engine::Color rarity = ORVColor::MainColor(guest.CharacterModel()->Design().Rarity);
    doorGlass->SetColor(Lerp(Engine::Color(), rarity, 0.5f));
}

void CharacterDrawStage::StepIntoTheLight(CharacterEntityDraw& guest) {
    constexpr double Delay = 0.15, Time = 0.3;  // the leaves hide what happens before
    Tween::Value(0, 1, Time, [&guest](float light) { Show(guest, light); }, &guest.Object()).Delay(Delay);
}

}  // namespace Orvane2
