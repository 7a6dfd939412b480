#include "Orvane2/Battle/PendingOrders.h"

#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Battle/CrewPaths.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Characters/CharacterEntityDummy.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Widgets/DelayRing.h"

namespace Orvane2 {

using SharedModel::Command;

DESCRIBE_COMPONENT(BattlePendingOrders, Engine::Component)
    MEMBERS(markTemplate)
END

void BattlePendingOrders::OnStart() {
    BattleSceneController& scene = *BattleSceneController::Instance();
    scene.CommandGiven.Add([this](const Command& order) { Mark(order); });
    scene.CommandConfirmed.Add([this](const Command& order) { Confirm(order); });
}

// Rooms and crew have numbers of their own.
static int WhoIsOrdered(const Command& order) { return order.CharacterId ? -order.CharacterId : order.RoomId; }

void BattlePendingOrders::Mark(const Command& order) {
    constexpr float UsualTime = 3;
    const BattleSceneController& scene = *BattleSceneController::Instance();
    RoomBattleEntity* const target = scene.GetRoomEntity(order.TargetRoomId);
    const bool isAim = order.CommandType == SharedModel::BattleCommandType::SetTarget;
    if (!scene.IsDuel() || !isAim || !target) return;
    Engine::Handle<DelayRing>& mark = _marks[WhoIsOrdered(order)];
    if (mark) mark->Object().Destroy();
    if (const CharacterEntityBase* const person = scene.GetCharacterEntity(order.CharacterId)) {
        Object().Get<BattleCharacterPathRenderer>()->HideShadow(order.CharacterId);  // nobody has two
        auto& shadow = CharacterEntityDummy::Of(*person, *target->shipEntity->characterLayer);
        shadow.ShowBlackAndWhite();
        shadow.UpdateCharacterFacing(false);
        shadow.Object().SetPosition(target->LocalPosition() - Engine::Vector3(0, target->Height() / 2, 0));
        mark = shadow.Object().Get<DelayRing>();
    } else {
        mark = &markTemplate->Instantiate<DelayRing>(&target->Object());
    }
    mark->Begin(UsualTime);
}

void BattlePendingOrders::Confirm(const Command& order) {
    if (order.CommandType != SharedModel::BattleCommandType::SetTarget) return;  // no other has a mark
    const int frames = order.Frame - BattleSceneController::Instance()->BattleFrameHandler().CurrentFrame();
    if (const auto mark = _marks.Get(WhoIsOrdered(order)))
        mark->Confirm(static_cast<float>(frames) / SharedModel::FramesPerSecond);
    _marks.Erase(WhoIsOrdered(order));  // it stays until then, whatever is ordered next
}

}  // namespace Orvane2
