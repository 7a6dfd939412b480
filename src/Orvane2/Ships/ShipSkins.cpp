#include "Orvane2/Ships/ShipSkins.h"

#include "Orvane2/Assets/Assets.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {

using Engine::ShaderProperty, Engine::Vector4;
using SharedModel::ShipSkinDesign;

const ShipSkinDesign* SkinOf(const SharedModel::Ship& ship) {
    const auto& layout = ship.ActiveLayout();
    const std::optional<int> own = layout ? layout->CurrentShipSkinDesignId : std::nullopt;
    return ShipSkinDesign::FindById(own ? own : SharedModel::OrBlank(ship.ShipDesign()).DefaultShipSkinDesignId);
}

std::shared_ptr<Engine::Material> SkinMaterial(const ShipSkinDesign* skin, TileableObjectType type) {
    if (!skin) return nullptr;
    auto material = std::make_shared<Engine::Material>(Engine::Material{.Shader = "ShipSkin"});
    const auto paint = [&](std::optional<int> assetId, const char* texture, const char* isOn) {
        if (!assetId) return;
        const auto swatch = GetAssetByAssetDesignId<Engine::Texture>(*assetId);
        if (swatch == GetDefaultAssetHolder<Engine::Texture>()) return;  // it is missing
        material->Textures.Set(ShaderProperty(texture), swatch);
        material->Values.Set(ShaderProperty(isOn), Vector4(1));
    };
    switch (type) {
        case TileableObjectType::ShipExterior:
            paint(skin->ExteriorBaseTextureAssetId, "_Base_Texture", "_HasHullPaint");
            paint(skin->ExteriorAccentTextureAssetId, "_Accent_Texture", "_HasAccentPaint");
            break;
        case TileableObjectType::ExteriorWeapon:
            paint(skin->WeaponBaseTextureAssetId, "_Base_Texture", "_HasHullPaint");
            break;
        case TileableObjectType::RoomFrame:
        case TileableObjectType::Room:
            paint(skin->InteriorAccentTextureAssetId, "inter_tileable1", "inter_accenton");
            material->Values.Set(ShaderProperty("inter_blendpercent"),
                                 Vector4(static_cast<float>(skin->InteriorAccentBlendPercent)));
            break;
    }
    return material->Textures.empty() ? nullptr : material;
}

}  // namespace Orvane2
