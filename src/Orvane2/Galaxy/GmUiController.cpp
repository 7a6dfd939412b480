#include "Orvane2/Galaxy/GmUiController.h"

#include <algorithm>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmGround.h"
#include "Orvane2/Galaxy/GmLinks.h"
#include "Orvane2/Galaxy/GmMissionFlags.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Galaxy/GmPanels.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/GalaxyManager.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using Engine::Handle, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(GmUiController, Engine::Component)
    MEMBERS(magnitueMultiply, galaxyViewStateController, gmStarUI, gmPlanetUI, ground, stars, links, markers,
            gmMissionIndicatorSpline, missionFlags, missionCard)
END

void GmUiController::RenderStarSystem() {
    for (const SharedModel::StarSystem* const system : SharedModel::StarSystemManager::GetLinkableStarSystems()) {
        auto& node = Engine::Template::Load("Galaxy/StarNode")->Instantiate<GmStarNode>(stars.TryGet());
        node.Object().SetPosition(Vector3(system->X, 0, system->Y) * magnitueMultiply);
        node.Object().SetLayer(stars->Layer());
        node.SetStarSystem(*system);
        auto& marker = Engine::Template::Load("Galaxy/StarMarker")->Instantiate<GmStarNodeUi>(markers.TryGet());
        marker.floatingTarget = node.foot;
        marker.SetGmStarNode(node);
        _starNodes.emplace_back(&node);
    }
}

void GmUiController::RenderStarSystemLinkConnection() {
    const GmController& map = *GmController::Instance();
    for (const Handle<GmStarNode>& star : _starNodes)
        for (const StarSystemLinkNode* const link :
             map.GalaxyMap().GetSystemLinksBySystemNodeId(star->StarSystem().Id)) {
            const int fromId = link->FromStarSystemNode(), toId = link->ToStarSystemNode();
            GmStarNode *const from = map.GetSystemNodeById(fromId), *const to = map.GetSystemNodeById(toId);
            // Each way stands there twice: two of them for one direction each, or one for both.
            if (!from || !to || from->GetGmStarConnectionLinkByFromToId(fromId, toId)) continue;
            auto& line = Engine::Object::Create("Way", links.TryGet()).Add<GmStarConnectionLink>();
            line.SetSystemLink(*link, *from, *to);
            from->systemLinksList.emplace_back(&line), to->systemLinksList.emplace_back(&line);
            _links.emplace_back(&line);
        }
    OpenGround(0);
    WatchStars();
}

Engine::Routine GmUiController::WatchStars() {
    for (;; co_await Engine::Wait(1)) {
        const GmController& map = *GmController::Instance();
        if (map.curGmViewState == GalaxyViewState::Ship || map.floatingWarpSmoothstep->IsInTransitionState()) continue;
        if (std::ranges::none_of(_starNodes, [](const auto& node) { return node->HasChanged(); })) continue;
        GmStarNode* const star = map.GetCurrentDepartStarSystemNode();
        const bool wasDark = star && star->Explored() < 1;
        ShowExplored();
        if (wasDark && star->Explored() >= 1) Celebrate(*star);
    }
}

constexpr double SlideTime = 0.5;  // of the sheets of night

// The flame jumps up, the night slides back, and then the buoys catch fire, outwards.
void GmUiController::Celebrate(GmStarNode& star) {
    constexpr double FlameTime = 0.4, KindleTime = 0.6;
    Others().Sounds->Play(AudioType::StarLit);
    Engine::Tween::Pulse(star.star->Object(), 1.35f, FlameTime);
    for (const Handle<GmStarConnectionLink>& way : star.systemLinksList) way->Kindle(star, SlideTime, KindleTime);
}

void GmUiController::ShowExplored() {
    for (const Handle<GmStarNode>& node : _starNodes) node->ShowExplored();
    for (const Handle<GmStarConnectionLink>& link : _links) link->ShowExplored();
    OpenGround(SlideTime);
}

void GmUiController::ShowSailed() {
    const GmController& map = *GmController::Instance();
    const SharedModel::Ship& ship = PlayersShip();
    const std::vector<int>& path = map.CurrentPath();
    for (size_t i = 1; i < path.size(); ++i) {
        GmStarNode *const from = map.GetSystemNodeById(path[i - 1]), *const to = map.GetSystemNodeById(path[i]);
        auto* const way = from ? from->GetGmStarConnectionLinkByFromToId(path[i - 1], path[i]) : nullptr;
        const bool isHere = path[i - 1] == ship.FromStarSystemId && path[i] == ship.NextStarSystemId;
        if (way && to) way->ShowShip((isHere ? _gmShipNode->Object() : to->Object()).WorldPosition());
        if (isHere) break;  // nothing is sailed yet of those behind the next star
    }
    gmStarUI->ShowSailed();
}

void GmUiController::OpenGround(double seconds) {
    const auto flat = [](const GmStarNode& node) {
        const Vector3 place = node.Object().WorldPosition();
        return Vector2(place.x, place.z);
    };
    std::vector<GmGround::Lamp> lamps;
    for (const auto& node : _starNodes) lamps.push_back({flat(*node), node->Light(), node->Explored()});
    std::vector<GmGround::Way> ways;
    for (const auto& link : _links)
        if (link->LinkNode().CanTravelFrom() && link->LinkNode().CanTravelTo()) {
            const auto end = [&](int id) {
                return flat(
                    **std::ranges::find(_starNodes, id, [](const auto& node) { return node->StarSystem().Id; }));
            };
            ways.push_back({end(link->LinkNode().FromStarSystemNode()), end(link->LinkNode().ToStarSystemNode())});
        }
    ground->Open(lamps, ways, seconds);
}

void GmUiController::UpdateLinkConnectorGroupAlpha(float alpha) { links->Get<Engine::CanvasGroup>()->SetAlpha(alpha); }

}  // namespace Orvane2
