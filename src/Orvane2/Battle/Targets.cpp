#include "Orvane2/Battle/Targets.h"

#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using SharedModel::Room;
namespace SaveDataConfig = TenvoEngine::SaveDataConfig;

DESCRIBE_COMPONENT(BattleRoomTargetIconCell, Engine::Component)
    MEMBERS(roomIcon, roomProgressBar)
END

DESCRIBE_COMPONENT(BattleRoomTargetIconsController, Engine::Component)
    MEMBERS(cellTemplate, contentContainer, others)
END

DESCRIBE_COMPONENT(BattleGuideAimTargetHandler, Engine::Component)
    MEMBERS(iconsTemplate, lineTemplate)
END

// ---- The signs above a target ----

void BattleRoomTargetIconCell::Show(Room& attacker) {
    _room = &attacker;
    ShowIcon();
}

// Its ammunition, or else the sign of the room.
void BattleRoomTargetIconCell::ShowIcon() {
    _shownMissile = _room->MissileDesignId;
    const SharedModel::MissileDesign* const missile = _room->MissileDesign();
    const SharedModel::ItemDesign* const ammo =
        _room->Design().CanEquipItems() && missile ? missile->ItemDesign() : nullptr;
    const Asset* const logo = Asset::FindById(_room->Design().LogoAssetId.value_or(0));
    if (ammo && ammo->ImageAssetId) LoadAsset(*roomIcon, Asset::FindById(*ammo->ImageAssetId));
    else LoadAsset(*roomIcon, logo ? logo : ConfigAsset<AssetConfig>().DefaultRoomIconAsset);
}

void BattleRoomTargetIconCell::Update() {
    if (_shownMissile != _room->MissileDesignId) ShowIcon();
    const bool isAlwaysReady = _room->Design().ReloadTime < 1;
    roomProgressBar->SetFillAmount(isAlwaysReady ? 1 : static_cast<float>(_room->Progress));
}

void BattleRoomTargetIconsController::Show(const std::vector<Room*>& attackers) {
    constexpr float Place = 16.5f;  // of each sign
    const auto places = static_cast<size_t>(std::max(Object().Parent()->Rectangle().Width / Place, 1.0f));
    const size_t shown = attackers.size() <= places ? attackers.size() : places - 1;
    while (_cells.size() < shown)
        _cells.push_back(&cellTemplate->Instantiate<BattleRoomTargetIconCell>(contentContainer.TryGet()));
    for (size_t i = 0; i < _cells.size(); ++i) {
        if (i < shown) _cells[i]->Show(*attackers[i]);
        _cells[i]->Object().SetActive(i < shown);
    }
    others->Object().Parent()->SetActive(shown < attackers.size());
    others->SetText(fmt::format("+{}", attackers.size() - shown));
    Object().SetActive(!attackers.empty());
}

// ---- Who aims where ----

void BattleGuideAimTargetHandler::OnStart() {
    BattleSceneController::Instance()->BattleEnded.Add([this](ResultPanelType) { Hide(); });
}

static std::vector<RoomBattleEntity*> AllRooms() {
    std::vector<RoomBattleEntity*> rooms;
    for (const ShipBattleEntity* const ship : BattleSceneController::Instance()->AllShips())
        for (RoomEntity* const room : ship->RoomEntities()) rooms.push_back(dynamic_cast<RoomBattleEntity*>(room));
    return rooms;
}

std::vector<BattleGuideAimTargetHandler::Aim> BattleGuideAimTargetHandler::AimsToShow() const {
    std::vector<Aim> aims;
    if (SaveDataConfig::TargetAimOff) return aims;
    const bool isAlways = SaveDataConfig::TargetAimAlways;
    const GameEntity* const picked = Selection::Picked();
    for (const RoomBattleEntity* const room : AllRooms())
        if (room->Room->TargetRoom && !room->IsDestroyed() && (isAlways || room == picked))
            aims.push_back({room->RoomId, room->Room->TargetRoom->Id});
    return aims;
}

void BattleGuideAimTargetHandler::Update() {
    if (_hasEnded) return;
    const auto* const picked = dynamic_cast<const RoomBattleEntity*>(Selection::Picked());
    const std::optional<int> focus =
        picked && picked->HasCell() ? std::optional(picked->Room->TargetRoomId()) : std::nullopt;
    std::vector<Aim> aims = AimsToShow();
    // Above a target, who aimed there first stands first.
    std::ranges::stable_sort(aims, {},
                             [this](const Aim& aim) { return std::ranges::find(_aims, aim) - _aims.begin(); });
    if (aims == _aims && focus == _focus) return;
    _aims = std::move(aims);
    _focus = focus;
    ShowAims();
}

void BattleGuideAimTargetHandler::ShowAims() {
    for (RoomBattleEntity* const room : AllRooms()) ShowAimsAt(*room);
    ShowLines();
}

void BattleGuideAimTargetHandler::ShowAimsAt(RoomBattleEntity& target) {
    std::vector<Room*> attackers;
    for (const Aim& aim : _aims)
        if (aim.At == target.RoomId)
            attackers.push_back(BattleSceneController::Instance()->GetRoomEntity(aim.From)->Room.get());
    using Flag = Room3dOverlayFlag;
    const SharedModel::RoomDesign& design = target.Room->Design();
    const bool isEnemy = target.shipEntity->IsEnemy();
    Room3dOverlay& overlay = *target.room3dOverlay;
    overlay.EnableUi(design, isEnemy ? Flag::AimTargetEnemyEffect : Flag::AimTargetPlayerEffect, !attackers.empty());
    if (!isEnemy) return;
    overlay.EnableUi(design, Flag::DimAimTargetIndicator, _focus && *_focus != target.RoomId);
    if (FeatureManager::Flags.AimTargetMode != AimTargetMode::Icon) return;
    auto* icons = overlay.Object().GetInChildren<BattleRoomTargetIconsController>(true);
    if (!icons && attackers.empty()) return;
    if (!icons) icons = &iconsTemplate->Instantiate<BattleRoomTargetIconsController>(&overlay.Object());
    icons->Show(attackers);
}

// From where the shots leave. Each runs to its target when somebody begins to aim there.
void BattleGuideAimTargetHandler::ShowLines() {
    if (FeatureManager::Flags.AimTargetMode != AimTargetMode::Line) return;
    const BattleSceneController& scene = *BattleSceneController::Instance();
    if (!_lineGroup) _lineGroup = &Engine::Object::Create("AimLines", scene.frontLayer.TryGet());
    std::erase_if(_lines, [this](const auto& line) {
        const bool isOver = std::ranges::find(_aims, line.first) == _aims.end();
        if (isOver) line.second->Object().Destroy();
        return isOver;
    });
    for (const Aim& aim : _aims) {
        if (std::ranges::find(_lines, aim, [](const auto& line) { return line.first; }) != _lines.end()) continue;
        const RoomBattleEntity &weapon = *scene.GetRoomEntity(aim.From), &target = *scene.GetRoomEntity(aim.At);
        if (!target.shipEntity->IsEnemy() || weapon.Room->RoomType() == SharedModel::RoomType::Teleport) continue;
        auto& line = lineTemplate->Instantiate<Engine::LineRenderer>(_lineGroup.TryGet());
        line.SetPoints({weapon.LaunchPoint(), target.Object().WorldPosition()});
        _lines.emplace_back(aim, &line);
    }
}

Engine::Color BattleGuideAimTargetHandler::AimLineColor() const {
    return _lines.empty() ? Engine::Color() : _lines.front().second->Color();
}

void BattleGuideAimTargetHandler::SetAimLineColor(Engine::Color color) {
    for (const auto& [aim, line] : _lines) line->SetColor(color);
}

// The battle is decided. Lines fade softly.
void BattleGuideAimTargetHandler::Hide() {
    constexpr double FadeTime = 1;
    _hasEnded = true;
    if (FeatureManager::Flags.AimTargetMode == AimTargetMode::Frame) return;
    const auto clear = [this] {
        _aims.clear();
        ShowAims();
    };
    if (_lines.empty()) return clear();
    const auto fade = [this](float alpha) { SetAimLineColor(AimLineColor().WithAlpha(alpha)); };
    Engine::Tween::Value(1, 0, FadeTime, fade, &Object()).OnComplete(clear);
}

}  // namespace Orvane2
