#include "Orvane2/Battle/CrewPaths.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <ranges>

#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Characters/CharacterEntityDummy.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Room.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using Engine::Vector2;
using SharedModel::PathFinding::Position, SharedModel::PathLine;
namespace SaveDataConfig = TenvoEngine::SaveDataConfig;

DESCRIBE_COMPONENT(BattleCharacterPathRenderer, Engine::Component)
    MEMBERS(pathLineTemplate)
END

static Vector2 MiddleOf(const ShipBattleEntity& ship, Position cell) {
    return ship.gridEntity->GetCellWithin(cell.X, cell.Y).LocalPosition;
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

void BattleCharacterPathRenderer::UpdateCharacterPathRenderer(PathLine state, const CharacterEntityShipBattle& person) {
    const SharedModel::Character& record = *person.CharacterModel();
    const bool isWanted =
        !SaveDataConfig::PathOffFilter && !(SaveDataConfig::PathSelectedFilter && record.IsTargetAIActive);
    Way& way = _ways[record.Id];
    if (state != PathLine::Moving || !isWanted) Hide(way);
    if (state == PathLine::Die || !isWanted || !record.CurrentGridRoom || record.HasNoPath()) return;
    const Position here{record.XInGrid, record.YInGrid};
    const bool isNew = state == PathLine::PathChange;
    if (isNew) Show(person, way);
    else if (!way.Here || way.Here == here) return;
    if (!way.Ship) return;
    std::vector<Vector2> corners;  // from the goal on; the whole way until they leave their cell
    for (const Position cell : record.Path | std::views::reverse) {
        if (cell == here && !isNew) break;
        corners.push_back(MiddleOf(*way.Ship, cell));
    }
    way.Line->SetCells(DotsAlong(corners));
    way.Here = here;
}

void BattleCharacterPathRenderer::Hide(Way& way) {
    way.Here.reset();
    if (way.Line) way.Line->Object().SetActive(false);
    if (way.Shadow) way.Shadow->Object().SetActive(false);
}

// The shadow stands on the floor of the goal, behind everybody.
void BattleCharacterPathRenderer::Show(const CharacterEntityShipBattle& person, Way& way) {
    constexpr float Behind = 15;
    const SharedModel::Character& record = *person.CharacterModel();
    way.Ship = BattleSceneController::Instance()->GetShipEntityByShipId(record.CurrentGridRoom->ShipId);
    if (!way.Ship) return;
    Engine::Object& layer = *way.Ship->characterLayer;
    if (!way.Line) way.Line = &pathLineTemplate->Instantiate<ShipGridCells>(&layer);
    if (!way.Shadow) way.Shadow = &CharacterEntityDummy::Of(person, layer);
    for (Engine::Object* const part : {&way.Line->Object(), &way.Shadow->Object()}) {
        part->SetParent(&layer);
        part->SetActive(true);
    }
    const Position goal = record.Path.back();
    const Vector2 place = MiddleOf(*way.Ship, goal);
    way.Shadow->Object().SetPosition({place.x, place.y - ShipGridCell::GridHalfWidth + 1, Behind});
    way.Shadow->ShowPathEffect(true);
    way.Shadow->UpdateCharacterFacing(goal.X <= record.Path.front().X);
}

void BattleCharacterPathRenderer::HideShadow(int characterId) {
    const Way* const way = _ways.Find(characterId);
    if (way && way->Shadow) way->Shadow->Object().SetActive(false);
}

}  // namespace Orvane2
