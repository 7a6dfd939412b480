#include "LocalServer/Trials/Bargains.h"

#include "LocalServer/Market.h"
#include "LocalServer/Trials/CrewCare.h"
#include "SharedModel/Apis/ItemMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/BLLs/ShopBLL.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"

namespace LocalServer {

// ---- Modules ----

// What is not on board, where requests ask for a room.
static constexpr int Inventory = -1;

static const Room* RoomForModule(const Ship& ship) {
    for (const Room* room : ship.ActiveRoomLayoutsToRooms())
        if (std::ssize(ship.FindRoomLayout(room->Id)->ItemLayouts) < ship.ModuleCapacityOf(*room)) return room;
    return nullptr;
}

static void MendModules(Sitting& sitting) {
    std::vector<std::pair<int, int>> broken;  // rooms, and what is in them
    for (const auto& [roomId, place] : sitting.Ship().ActiveLayout()->RoomLayouts())
        for (const ItemLayout& module : place->ItemLayouts)
            if (const Item* const item = sitting.Ship().GetItem(module.Id); item && item->IsBrokenModule())
                broken.emplace_back(roomId, module.Id);
    for (const auto& [roomId, itemId] : broken) {
        const Item* const item = sitting.Ship().GetItem(itemId);
        if (item && sitting.Ship().HasEnoughItems(item->ItemDesign()->ManufactureCostObject()))
            sitting.Ask<RepairBrokenModulesRequest>([&](auto& request) {
                request.RoomId = roomId, request.DestroyedItemId = itemId, request.Quantity = 1;
            });
    }
}

void FitModules(Sitting& sitting) {
    MendModules(sitting);
    std::vector<int> spares;
    for (const std::shared_ptr<Item>& item : Each(sitting.Ship().Items))
        if (OrBlank(item->ItemDesign()).ItemType == ItemType::Module && !item->IsBrokenModule() &&
            item->QuantityAvailable() > 0)
            spares.push_back(item->Id);
    for (const int id : spares)
        if (const Room* const room = RoomForModule(sitting.Ship()))
            sitting.Ask<MoveItemToRoomRequest>([&, roomId = room->Id](auto& request) {
                request.RoomId = Inventory, request.ToRoomId = roomId, request.ItemId = id;
            });
}

// ---- Using up ----

static bool IsOfUse(const Ship& ship, const ItemDesign& design) {
    const ParseObject content = ParseObject::Parse(design.Content);
    const int ore = ship.AvailableMineralStorage(), gas = ship.AvailableGasStorage();
    switch (design.ItemSubType) {
        case ItemSubType::GasPack:
        case ItemSubType::MineralPack:
        case ItemSubType::Scratchy: return content.Mineral() <= ore && content.Gas() <= gas;
        case ItemSubType::FillMineralStorage: return ore > ship.TotalMineralStorage() / 2;
        case ItemSubType::FillGasStorage: return gas > ship.TotalGasStorage() / 2;
        case ItemSubType::SpeedUpConstruction: return ship.TotalDroneInUse() > 0;
        case ItemSubType::SpeedUpResearch: return ResearchManager::GetFirstResearchingResearch() != nullptr;
        default: return false;
    }
}

static int SpareOf(const Ship& ship, int itemDesignId) {
    int count = 0;
    for (const std::shared_ptr<Item>& item : Each(ship.Items))
        if (item->ItemDesignId == itemDesignId) count += std::max(item->QuantityAvailable(), 0);
    return count;
}

void UseThings(Sitting& sitting) {
    std::vector<int> useful;
    for (const std::shared_ptr<Item>& item : Each(sitting.Ship().Items))
        if (item->QuantityAvailable() > 0 && IsOfUse(sitting.Ship(), OrBlank(item->ItemDesign())))
            useful.push_back(item->Id);
    for (const int id : useful)
        if (const Item* const item = sitting.Ship().GetItem(id); IsOfUse(sitting.Ship(), *item->ItemDesign()))
            sitting.Ask<ActivateItemRequest>([&](auto& request) { request.ItemId = id; });
}

void MakeThings(Sitting& sitting) {
    for (const CraftRecipeDesign* recipe : CraftRecipeDesign::AllDesignsList()) {
        const ParseObject parts = recipe->Ingredient();
        const bool hasParts = std::ranges::all_of(
            parts.Items, [&](const ParseEntity& part) { return SpareOf(sitting.Ship(), part.designId) >= part.count; });
        if (!hasParts || !sitting.Ship().CheckRequirementString(recipe->RequirementString.Value())) continue;
        if (sitting.Ask<CraftingItemRequest>(
                [&](auto& request) { request.CraftRecipeDesignId = recipe->Id, request.Quantity = 1; }))
            sitting.Work.Did.push_back(recipe->CraftRecipeName.Value());
    }
}

// ---- Buying ----

namespace {

struct Offer {
    const ItemDesign* Goods;
    int Price;
    std::function<bool()> Buy;
};

}  // namespace

// For the crew, and for rooms.
static bool IsGear(const ItemDesign& design) {
    return design.ItemType == ItemType::Equipment || design.ItemType == ItemType::Module;
}

static void LookIntoShop(Sitting& sitting, std::vector<Offer>& offers) {
    for (const ItemDesign* design : ItemDesign::AllDesignsList())
        if (IsGear(*design) && design->OurPrice > 0)
            offers.push_back({design, ShopBLL::Price(*design).Korrin(), [&sitting, design] {
                                  return sitting.Do<PurchaseFromShopRequest>(
                                      [&](auto& request) { request.ItemDesignId = design->Id; });
                              }});
}

static void LookAtSaleOfToday(Sitting& sitting, std::vector<Offer>& offers) {
    const auto sale = sitting.Ask<ListDailySalesRequest>();
    if (!sale) return;
    const auto items = ParseObject::MultipleParse(sale->DailySaleItems);
    const auto prices = ParseObject::MultipleParse(sale->DailySalePrices);
    for (size_t i = 0; i < items.size(); ++i) {
        const ItemDesign& design = OrBlank(ItemDesign::FindById(items[i].ResourceId()));
        if (IsGear(design))
            offers.push_back({&design, prices[i].Korrin(), [&sitting, &design, price = prices[i].Korrin()] {
                                  return sitting.Do<PurchaseFromDailySaleRequest>([&](auto& request) {
                                      request.ItemDesignId = design.Id, request.KorrinPrice = price;
                                  });
                              }});
    }
}

static void LookAtMarket(Sitting& sitting, std::vector<Offer>& offers) {
    if (!RoomDesign::IsResearchFinished(sitting.Ship().Researches, FixedIds::MarketResearch)) return;
    const auto market = sitting.Ask<ListMarketSalesRequest>();
    if (!market) return;
    for (const std::shared_ptr<Sale>& sale : market->ActiveSales)
        if (sale->SellerShipId != sitting.Ship().Id && IsGear(OrBlank(sale->SaleItemDesign())))
            offers.push_back({sale->SaleItemDesign(), sale->KorrinValue, [&sitting, id = sale->Id] {
                                  return sitting.Do<BuyItemRequest>(
                                      [&](auto& request) { request.SaleId = id, request.Quantity = 1; });
                              }});
}

static void BuyGear(Sitting& sitting) {
    std::vector<Offer> offers;
    LookIntoShop(sitting, offers), LookAtSaleOfToday(sitting, offers), LookAtMarket(sitting, offers);
    std::ranges::stable_sort(offers, {}, &Offer::Price);
    const auto wanted = std::ranges::find_if(offers, [&](const Offer& offer) {
        if (offer.Goods->ItemType == ItemType::Module) return RoomForModule(sitting.Ship()) != nullptr;
        return std::ranges::any_of(Each(sitting.Ship().Characters), [&](const std::shared_ptr<Character>& member) {
            return Lacks(sitting.Ship(), *member, *offer.Goods);
        });
    });
    if (wanted != offers.end() && wanted->Price <= sitting.SpareKorrin() && wanted->Buy())
        sitting.Work.Did.push_back(wanted->Goods->ItemDesignName.Value());
}

// ---- Selling ----

static void SellSpares(Sitting& sitting) {
    const int places = sitting.Ship().HighestResearched(ResearchDesignType::TradeCapacity);
    if (places < 1) return;
    const auto own = sitting.Ask<ListOwnedMarketSalesRequest>();
    if (!own) return;
    int free = places - static_cast<int>(own->ActiveSales.size());
    for (const std::shared_ptr<Sale>& sale : own->ActiveSales)
        if (!IsOffered(*sale) &&
            sitting.Ask<CollectListedItemRequest>([&](auto& request) { request.SaleId = sale->Id; }))
            ++free;
    std::vector<int> spares;
    for (const std::shared_ptr<Item>& item : Each(sitting.Ship().Items)) {
        const ItemDesign& design = OrBlank(item->ItemDesign());
        if (design.ItemType == ItemType::Equipment && item->QuantityAvailable() > 0 && design.MarketPrice > 0 &&
            design.Flags & static_cast<int>(ItemDesignFlagType::AllowTrading))
            spares.push_back(item->Id);
    }
    for (const int id : spares)
        if (free-- > 0)
            sitting.Ask<SellItemRequest>([&](auto& request) {
                const Item& item = *sitting.Ship().GetItem(id);
                request.ItemId = id, request.Quantity = 1, request.PricePerItem = item.ItemDesign()->MarketPrice;
            });
}

void GoToMarket(Sitting& sitting) {
    SellSpares(sitting);  // what comes aboard now is not left over
    BuyGear(sitting);
}

}  // namespace LocalServer
