#include "Orvane2/Battle/CrewPaths.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Characters/CharacterEntityDummy.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Room.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using Engine::Vector2;
using SharedModel::PathFinding::Path;
using SharedModel::PathFinding::Position;
namespace SaveDataConfig = TenvoEngine::SaveDataConfig;

DESCRIBE_COMPONENT(BattleCharacterPathRenderer, Engine::Component)
    MEMBERS(pathLineTemplate)
END

// What is left of it, from the goal to where they stand. Nothing where it is not to be shown.
static Path WayToShow(const SharedModel::Character& person, bool isOnlyOrdered) {
    const bool isOnTheirWay = person.BattleCharacterHp > 0 && person.CurrentGridRoom && !person.HasNoPath();
    if (!isOnTheirWay || (isOnlyOrdered && person.IsTargetAIActive)) return {};
    const Position here{person.XInGrid, person.YInGrid};
    const auto passed = std::ranges::find(person.Path, here);
    Path ahead(passed == person.Path.end() ? person.Path.begin() : passed + 1, person.Path.end());
    std::ranges::reverse(ahead);
    if (!ahead.empty()) ahead.push_back(here);
    return ahead;
}

void BattleCharacterPathRenderer::OnStart() {
    BattleSceneController::Instance()->View().WayChanged.Add(
        [this](const SharedModel::Character& person, bool isNew) { _ways[person.Id].IsOver = !isNew; });
}

void BattleCharacterPathRenderer::Update() {
    const bool isOff = SaveDataConfig::PathOffFilter, isOnlyOrdered = SaveDataConfig::PathSelectedFilter;
    const std::pair choice(isOff, isOnlyOrdered);
    if (std::exchange(_choice, choice) != choice)  // all are drawn anew
        for (auto& [id, way] : _ways) way.IsOver = false;
    const BattleSceneController& scene = *BattleSceneController::Instance();
    for (const ShipBattleEntity* const ship : scene.AllShips())
        for (CharacterEntityBase* const person : ship->CharacterEntities()) {
            const SharedModel::Character& record = *person->CharacterModel();
            if (ship->IsEnemy()) continue;
            Way& way = _ways[record.Id];
            Path cells = isOff || way.IsOver ? Path() : WayToShow(record, isOnlyOrdered);
            if (cells == way.Cells) continue;
            way.Cells = std::move(cells);
            way.Ship = record.CurrentGridRoom ? scene.GetShipEntityByShipId(record.CurrentGridRoom->ShipId) : nullptr;
            Show(dynamic_cast<const CharacterEntityShipBattle&>(*person), way);
        }
}

// Even dots along the way.
static std::vector<Vector2> DotsAlong(const std::vector<Vector2>& corners) {
    constexpr float Between = 5;
    std::vector<Vector2> dots;
    for (size_t i = 1; i < corners.size(); ++i) {
        const int count =
            std::max(1, static_cast<int>(std::lround(glm::distance(corners[i - 1], corners[i]) / Between)));
        for (int dot = 0; dot < count; ++dot)
            dots.push_back(glm::mix(corners[i - 1], corners[i], static_cast<float>(dot) / static_cast<float>(count)));
    }
    return dots;
}

void BattleCharacterPathRenderer::Show(const CharacterEntityShipBattle& person, Way& way) {
    const bool isShown = !way.Cells.empty() && way.Ship;
    if (way.Line) way.Line->Object().SetActive(isShown);
    if (way.Shadow) way.Shadow->Object().SetActive(isShown);
    if (!isShown) return;
    Engine::Object* const layer = way.Ship->characterLayer.TryGet();
    if (!way.Line) way.Line = &pathLineTemplate->Instantiate<ShipGridCells>(layer);
    way.Line->Object().SetParent(layer);
    std::vector<Vector2> corners;
    for (const Position cell : way.Cells)
        corners.push_back(way.Ship->gridEntity->GetCellWithin(cell.X, cell.Y).LocalPosition);
    way.Line->SetCells(DotsAlong(corners));
    ShowShadow(person, way);
}

// On the floor of the goal, behind everybody.
void BattleCharacterPathRenderer::ShowShadow(const CharacterEntityShipBattle& person, Way& way) {
    constexpr float Behind = 15;
    Engine::Object* const layer = way.Ship->characterLayer.TryGet();
    if (!way.Shadow) way.Shadow = &CharacterEntityDummy::Of(person, *layer);
    const Position goal = way.Cells.front();
    const Vector2 place = way.Ship->gridEntity->GetCellWithin(goal.X, goal.Y).LocalPosition;
    way.Shadow->Object().SetParent(layer);
    way.Shadow->Object().SetPosition({place.x, place.y - ShipGridCell::GridHalfWidth + 1, Behind});
    way.Shadow->ShowPathEffect(true);
    way.Shadow->UpdateCharacterFacing(goal.X <= person.CharacterModel()->Path.front().X);
}

}  // namespace Orvane2
