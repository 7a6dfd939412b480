#include "Orvane2/Ships/Rooms/RoomBuilder.h"

#include "Engine/Assets/AssetFiles.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Template.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomStateManager.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAsset.h"
#include "SharedModel/Models/Room/Room.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(RoomBuilder, Engine::Component)
    MEMBERS(modelContainer)
END

// Of rooms that a ship has many of there are several drawings: RoomPassage1, RoomPassage1_2, ...
static std::string OneOfTheDrawings(const std::string& picture, int roomId) {
    const auto catalog = Engine::AssetFiles::Catalog();
    const auto another = [&](int number) { return picture + "_" + std::to_string(number); };
    int drawings = 1;
    while (catalog->Find("art", another(drawings + 1))) ++drawings;
    const int number = 1 + std::abs(roomId) % drawings;
    return number > 1 ? another(number) : picture;
}

void RoomBuilder::BuildBaseRoomView(RoomEntity& room) {
    ChangeRoomModel(room, SharedModel::OrBlank(room.RoomDesign()), room.ConstructingState());
}

void RoomBuilder::ChangeRoomModel(RoomEntity& room, const SharedModel::RoomDesign& design, bool constructing) {
    Object().SetSize(Engine::Vector2(design.Columns, design.Rows) * ShipGridCell::GridWidth);
    const auto& assets = SharedModel::RoomDesignAsset::GetRoomDesignAssetWithRoomDesignId(design.Id);
    if (_model) _model->Destroy();
    Engine::LayeredPicture& model =
        Engine::TemplateLink("Stage/Room")->Instantiate<Engine::LayeredPicture>(modelContainer.TryGet());
    model.SetStandIn(GetDefaultRoomPlaceHolderName(design));
    if (!assets.empty())
        model.SetPicture(
            OneOfTheDrawings(assets.front()->RoomModelAssetKey(constructing), room.Room ? room.Room->Id : 0));
    _model = &model.Object();
    if (design.RoomType == SharedModel::RoomType::Storage && room.shipEntity)
        _model->Add<StorageRoomStateManager>().Follow(*room.shipEntity, design.ManufactureType);
    room.stateManager->SetModel(*_model);
    room.OnRoomModelCreatedOrUpdated();
    if (room.shipEntity) room.shipEntity->OnRoomModelSpawned(room);
}

}  // namespace Orvane2
