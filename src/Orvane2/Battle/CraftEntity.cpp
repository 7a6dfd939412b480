#include "Orvane2/Battle/CraftEntity.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Room.h"

namespace Orvane2 {

using Engine::Vector3;

DESCRIBE_COMPONENT(CraftEntity, GameEntity)
    MEMBERS(model, craftMoveSpeed, rotationSpeed, targetRoomOrbitRadius, orbitSpeedScaler)
END

static SharedModel::Point CenterOf(const SharedModel::Room* room) {
    return room ? room->CenterPoint().value_or(SharedModel::Point()) : SharedModel::Point();
}

void CraftEntity::Initialise(const SharedModel::Craft& craft, Vector3 takeOffPosition, Vector3 target) {
    constexpr float GoldenAngle = 2.4f;  // those of one hangar fly one after the other, not on top of each other
    _orbitAngle = static_cast<float>(craft.Id) * GoldenAngle;
    _path = {takeOffPosition, target, CenterOf(craft.AttackingRoom), CenterOf(craft.TargetRoom)};
    Object().SetPosition(craft.ReachTargetRoom ? PlaceOnOrbit() : takeOffPosition);
    LookAlong(target - takeOffPosition, 1);
    const SharedModel::ItemDesign* const design = SharedModel::ItemDesign::FindById(craft.ItemDesignId);
    if (!design) return;
    const Asset* const own = design->EngineModelAssetDesign();
    model->SetPicture(PictureOf(own ? own : ConfigAsset<AssetConfig>().CraftDefaultAsset));
}

void CraftEntity::UpdateBattleEntityPosition(const SharedModel::Craft& craft) {
    if (craft.ReachTargetRoom) return Orbit(1.0f / SharedModel::FramesPerSecond);
    const Vector3 place = _path.At(_path.Progress(craft.CurrentPosition));
    LookAlong(place - Object().Placement().Position, 1);
    Object().SetPosition(place);
}

Vector3 CraftEntity::PlaceOnOrbit() const {
    return _path.End + Vector3(std::sin(_orbitAngle), std::cos(_orbitAngle), 0) * targetRoomOrbitRadius;
}

void CraftEntity::Orbit(float seconds) {
    _orbitAngle += craftMoveSpeed * orbitSpeedScaler * seconds;
    const Vector3 way = PlaceOnOrbit() - Object().Placement().Position;
    LookAlong(way, std::min(rotationSpeed * seconds, 1.0f));
    Object().SetPosition(Object().Placement().Position + way * std::min(craftMoveSpeed * seconds, 1.0f));
}

void CraftEntity::LookAlong(Vector3 way, float part) {
    if (glm::length(way) < 1e-5f) return;
    Object().SetRotation(glm::slerp(Object().Placement().Rotation, Facing(way), part));
    model->SetFlip(false, way.x < 0);  // its keel stays below
}

}  // namespace Orvane2
