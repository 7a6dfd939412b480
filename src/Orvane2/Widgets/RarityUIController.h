#pragma once
#include "Engine/Canvas/Effects.h"
#include "Engine/Stage/Stage.h"
#include "SharedModel/Models/ItemTypes.h"
#include "TenvoEngine/Widgets/Costs.h"
#include "TenvoEngine/Widgets/ImageEffects.h"

// Frames, grounds and names in the colours of how rare something is.
namespace Orvane2 {

ENUM(RarityColorType, MainColor = 1, BlackColor = 2)

// Something with one colour: what is on a canvas, an outline, or what stands in the world.
struct RarityGraphic {
    Engine::Handle<Engine::Graphic> graphic;
    Engine::Handle<Engine::Shadow> OutlineEffect;
    Engine::Handle<Engine::StageGraphic> SpriteRenderer;
    Core::Text MaterialColorPropertyName;  // colours this value of the renderer's material, with all who share it
    RarityColorType colorType = RarityColorType::MainColor;
    float colorAlpha = 1;
    RECORD
};

// Something that goes from one colour to another.
struct RarityGradient {
    Engine::Handle<TenvoEngine::UIGradientBasic> UIGradient;
    Engine::Handle<Engine::Gradient> GradientEffect;  // starts with the second colour
    RarityColorType color1Type = RarityColorType::MainColor, color2Type = RarityColorType::BlackColor;
    float color1Alpha = 1, color2Alpha = 1;
    RECORD
};

class RarityUIController : public Engine::Component {
public:
    std::vector<RarityGraphic> rarityGraphics;
    std::vector<RarityGradient> rarityGradients;

    void SetRarityColor(SharedModel::Rarity rarity);
    COMPONENT
};

// A row of signs on a filled image: the more of them, the rarer.
class RarityPips : public Engine::Component {
public:
    void Show(SharedModel::Rarity rarity);
    COMPONENT
};

// An amount of an item in its colour.
class ResourceCostUIRarity : public TenvoEngine::ResourcesCostUI {
public:
    Engine::Handle<RarityUIController> rarityUIController;
    using ResourcesCostUI::UpdateUI;
    void UpdateUI(const SharedModel::ICostReward& cost,
                  const TenvoEngine::ResourcesCostUIConfig* config = nullptr) override;
    COMPONENT
};

}  // namespace Orvane2
