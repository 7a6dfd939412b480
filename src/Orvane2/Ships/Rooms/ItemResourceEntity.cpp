#include "Orvane2/Ships/Rooms/ItemResourceEntity.h"

#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Ships/Rooms/RoomMainEntity.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(ItemResourceEntity, Engine::Component)
    MEMBERS(model)
    ACTION(CollectResources)
END

void ItemResourceEntity::SetQuantity(int quantity) {
    _quantity = quantity;
    Object().SetActive(quantity > 0);
}

void ItemResourceEntity::UpdateResourceModel(const SharedModel::RoomDesign& design) {
    const AssetConfig& assets = ConfigAsset<AssetConfig>();
    if (design.RoomType == SharedModel::RoomType::Supply) return LoadAsset(*model, assets.PlaceholderItemIconAsset);
    LoadAsset(*model,
              design.ManufactureType == SharedModel::ItemType::Gas ? assets.GasSpriteAsset : assets.MineralSpriteAsset);
}

void ItemResourceEntity::CollectResources() { Object().GetInParents<RoomMainEntity>()->CollectResources(true, true); }

void ItemResourceEntity::OnEnable() {
    constexpr float Height = 1.5f;
    model->Object().SetPosition(Engine::Vector3(0));
    _float = Engine::Tween::Position(model->Object(), {0, Height, 0}, 1.6).Ease(Engine::Easing::InOut).Loop(true);
}

}  // namespace Orvane2
