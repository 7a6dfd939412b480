#include "LocalServer/Economy.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Settle.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace LocalServer {

static Research& Begin(Player& player, const ResearchDesign& design, bool useKorrin) {
    Pay(player, design.CostParseObject(), useKorrin);
    auto research = std::make_shared<Research>();
    research->ResearchDesignId = design.Id;
    research->ResearchState = ResearchState::Researching;
    research->ResearchStartDate = Core::Clock::UtcNow();
    return player.Add(research);
}

template <class Request>
static void ServeBeginning(Router& router) {
    router.Serve<Request>([](Call& call, const auto& request, auto& response) {
        const ResearchDesign& design =
            Found(ResearchDesign::FindById(request.ResearchDesignId), "There is no such research.");
        Player& me = call.Me();
        Require(!ResearchManager::GetFirstResearchingResearch(), "The Lamp Study is busy.");
        Require(design.AvailabilityMask & 1 &&
                    ResearchManager::AvailableForResearch(design, OrBlank(me.Ship().BestLaboratory()).Level),
                "This research is not open to you.");
        if (design.RequiredItemDesignId) {
            const Item* const item = me.Ship().GetItemByItemDesignId(*design.RequiredItemDesignId);
            Require(item && item->Quantity > 0, "Something is missing for this research.");
        }
        const Research& research = Begin(me, design, request.UseKorrinConvert);
        if constexpr (requires { response.Research; }) response.Research = CopyOf(research);
    });
}

// Layouts and drones need no time and no laboratory.
static void DoAtOnce(Call& call, const ResearchDesign* design, bool useKorrin) {
    Research& research = Begin(call.Me(), Found(design, "There is nothing more to find out."), useKorrin);
    Complete(call.Me(), research);
}

void ServeResearch(Router& router) {
    ServeBeginning<AddResearchByPointRequest>(router);
    ServeBeginning<AddResearchRequest>(router);
    router.Serve<SpeedUpResearchUsingCreditsRequest>([](Call& call, const auto& request, auto&) {
        Player& me = call.Me();
        Research& research =
            Found(ResearchManager::GetResearch(request.ResearchId).get(), "You have no such research.");
        Trade(me, [&] { return research.SpeedUpResearchByKorrin(me.Ship()); });
        Complete(me, research);
    });
    router.Serve<ResearchShipLayoutRequest>([](Call& call, const auto&, auto&) {
        // The request cannot say so, but the player has agreed before to pay in korrin what is lacking.
        DoAtOnce(call, ResearchManager::GetNextAvailableResearchDesignByType(ResearchDesignType::ShipLayout), true);
    });
    router.Serve<ResearchConstructionDroneRequest>([](Call& call, const auto&, auto&) {
        Require(call.Ship().ShipLevel() >= ResearchDesign::ShipLevelForDrones,
                "Your ship has no room for more drones.");
        DoAtOnce(call, ResearchDesign::GetNextDroneResearchDesign(), false);
    });
    router.Serve<ListAllResearchesRequest>(
        [](Call& call, const auto&, auto& response) { response.Researches = Each(call.Ship().Researches); });
}

}  // namespace LocalServer
