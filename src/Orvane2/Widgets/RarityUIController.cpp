#include "Orvane2/Widgets/RarityUIController.h"

#include "Orvane2/Helpers/ColorHelper.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace Orvane2 {

using Engine::Color, SharedModel::Rarity;

DESCRIBE(RarityGraphic)
    MEMBERS(graphic, OutlineEffect, SpriteRenderer, MaterialColorPropertyName, colorType, colorAlpha)
END

DESCRIBE(RarityGradient)
    MEMBERS(UIGradient, GradientEffect, color1Type, color2Type, color1Alpha, color2Alpha)
END

DESCRIBE_COMPONENT(RarityUIController, Engine::Component)
    MEMBERS(rarityGraphics, rarityGradients)
END

DESCRIBE_COMPONENT(RarityPips, Engine::Component)
END

DESCRIBE_COMPONENT(ResourceCostUIRarity, TenvoEngine::ResourcesCostUI)
    MEMBERS(rarityUIController)
END

static void Paint(const RarityGraphic& part, Color color) {
    if (part.graphic) part.graphic->SetColor(color);
    if (part.OutlineEffect) part.OutlineEffect->SetColor(color);
    if (!part.SpriteRenderer) return;
    if (part.MaterialColorPropertyName.IsNullOrEmpty()) return part.SpriteRenderer->SetColor(color);
    if (const auto material = part.SpriteRenderer->Material())
        material->Values.Set(Engine::ShaderProperty(part.MaterialColorPropertyName),
                             {color.R, color.G, color.B, color.A});
    Engine::StageGraphic::Changed();
}

void RarityUIController::SetRarityColor(Rarity rarity) {
    if (!TypeOf(rarity).IsDefined(static_cast<int>(rarity))) return;
    const auto colorOf = [main = ORVColor::MainColor(rarity)](RarityColorType type, float alpha) {
        return (type == RarityColorType::MainColor ? main : Color{0, 0, 0, 1}).WithAlpha(alpha);
    };
    for (const RarityGraphic& part : rarityGraphics) Paint(part, colorOf(part.colorType, part.colorAlpha));
    for (const RarityGradient& part : rarityGradients) {
        const Color first = colorOf(part.color1Type, part.color1Alpha),
                    second = colorOf(part.color2Type, part.color2Alpha);
        if (part.UIGradient) part.UIGradient->SetColor(first, second);
        if (part.GradientEffect) part.GradientEffect->SetStops({{0, second}, {1, first}});
    }
}

void RarityPips::Show(SharedModel::Rarity rarity) {
    constexpr int Most = static_cast<int>(SharedModel::Rarity::Legendary) + 1;
    Engine::Image& signs = *Object().Get<Engine::Image>();
    signs.SetFillAmount(static_cast<float>(static_cast<int>(rarity) + 1) / Most);
    signs.SetColor(ORVColor::MainColor(rarity));
}

void ResourceCostUIRarity::UpdateUI(const SharedModel::ICostReward& cost,
                                    const TenvoEngine::ResourcesCostUIConfig* config) {
    ResourcesCostUI::UpdateUI(cost, config);
    const auto* const design = SharedModel::ItemDesign::FindById(cost.ResourceId());
    if (rarityUIController && design) rarityUIController->SetRarityColor(design->Rarity);
}

}  // namespace Orvane2
