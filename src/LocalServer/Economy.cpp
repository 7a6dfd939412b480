#include "LocalServer/Economy.h"

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "LocalServer/Mails.h"
#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace LocalServer {

Stock StockOf(Player& player) {
    Stock stock;
    for (const std::shared_ptr<Item>& item : Each(player.Ship().Items)) stock.emplace_back(item.get(), item->Quantity);
    return stock;
}

void TouchDifferences(Player& player, const Stock& before) {
    for (const auto& [item, quantity] : before)
        if (item->Quantity != quantity) player.Touch(*item);
}

// What TryConsumeResources pays; everything else of a cost is taken from the stacks.
static bool IsPaidByShip(int itemDesignId) {
    return itemDesignId == Constant::GAS_ITEM_DESIGN_ID || itemDesignId == Constant::MINERAL_ITEM_DESIGN_ID ||
           itemDesignId == Constant::KORRIN_ITEM_DESIGN_ID;
}

void Pay(Player& player, const ParseObject& cost, bool useKorrin) {
    for (const ParseEntity& entry : cost.Items) {
        Require(entry.count >= 0, "A cost cannot be negative.");
        if (!IsPaidByShip(entry.designId)) Take(player, entry.designId, entry.count);
    }
    Trade(player, [&] { return player.Ship().TryConsumeResources(cost, useKorrin); });
}

void PayKorrin(Player& player, int korrin) { Pay(player, ParseObject().AddKorrin(std::max(korrin, 0))); }

void PayForTime(Player& player, double seconds) { PayKorrin(player, player.User().GetKorrinNeededToSpeedUp(seconds)); }

void TakeFrom(Player& player, Item& stack, int count) {
    stack.Quantity -= count;
    if (stack.Quantity > 0 || IsCurrency(stack.ItemDesignId)) player.Touch(stack);
    else player.Remove(stack);
}

void Take(Player& player, int itemDesignId, int count) {
    Ship& ship = player.Ship();
    const auto items = Each(ship.Items);  // a copy: empty stacks go
    for (const std::shared_ptr<Item>& item : items) {
        if (item->ItemDesignId != itemDesignId || count < 1) continue;
        const int taken = std::clamp(ItemManager::Safely_GetQuantity(*item, &ship), 0, count);
        if (!taken) continue;
        count -= taken;
        TakeFrom(player, *item, taken);
    }
    if (count > 0)
        throw Refusal(Core::FormatText("You do not have enough {0}.",
                                       OrBlank(ItemDesign::FindById(itemDesignId)).ItemDesignName.Value()));
}

Item& StackOf(Player& player, int itemDesignId) {
    for (const std::shared_ptr<Item>& item : Each(player.Ship().Items))
        if (item->ItemDesignId == itemDesignId && item->BonusEnhancementType == StatsEnhancementType::None)
            return *item;
    auto stack = std::make_shared<Item>();
    stack->ItemDesignId = itemDesignId;
    return player.Add(stack);
}

ParseObject TakeAboard(Player& player, const ParseObject& reward) {
    ParseObject rest, fitting;
    player.Ship().HasEnoughCapacity(reward, rest, fitting);
    for (const ParseEntity& entry : reward.Items) {
        const int64_t count = int64_t{entry.count} - rest.ItemCount(entry.designId);
        if (count < 1) continue;
        Item& stack = StackOf(player, entry.designId);
        player.Touch(stack).Quantity = Core::ClampToInt32(stack.Quantity + count);
    }
    for (const ParseEntity& entry : reward.Characters)
        for (int i = 0; i < entry.count; ++i)
            Hire(player, Found(CharacterDesign::FindById(entry.designId), "There is no such crew."));
    for (const ParseEntity& entry : reward.Rooms)
        for (int i = 0; i < entry.count; ++i) {
            auto room = std::make_shared<Room>();
            room->RoomDesignId = entry.designId;
            player.Add(room);
        }
    if (reward.Trophy()) player.Touch(player.User()).Trophy += reward.Trophy();
    Teach(player, reward.Xp());
    rest.RemoveUseless(true);
    return rest;
}

bool Receive(Player& player, const ParseObject& reward) {
    const ParseObject rest = TakeAboard(player, reward);
    if (rest.Items.empty()) return true;
    SendMore(player, "This did not fit into your stores. Claim it once you have room.", rest);
    return false;
}

void Teach(Player& player, int xp, const std::set<int>& without) {
    if (xp < 1) return;
    for (const std::shared_ptr<Character>& member : Each(player.Ship().Characters))
        if (!without.contains(member->Id) && player.Ship().GetCharacterRoomLayout(member->Id) && member->UpdateXp(xp))
            player.Touch(*member);
}

// The orders of its type; where it has none, those that somebody of the crew follows already.
static std::vector<AILayout> FirstOrders(const Ship& ship, const CharacterDesign& design) {
    std::vector<AILayout> orders;
    for (const auto* action : CharacterDesignAction::ListAllCharacterDesignActionsByCharacterDesignId(design.Id))
        orders.push_back({static_cast<int>(orders.size()), action->ConditionTypeId, action->ActionTypeId});
    for (const CharacterLayout* colleague : ship.GetCharacterLayouts())
        if (orders.empty() && colleague) orders = colleague->AILayouts;
    return orders;
}

Character& Hire(Player& player, const CharacterDesign& design) {
    auto member = std::make_shared<Character>();
    member->CharacterDesignId = design.Id;
    member->CharacterName = CharacterDesignTraitHelper::GetRandomName(&design);
    if (member->CharacterName.IsNullOrEmpty()) member->CharacterName = design.CharacterDesignName;
    member->Level = 1;
    if (design.Rarity == Rarity::Special) member->Stars = design.GetMaximumStar();
    member->CharacterLookJson =
        std::make_shared<CharacterLookJson>(CharacterDesignTraitHelper::BuildCharacterLookJson(design.Id));
    member->PreviousCharacterLayoutJson->AILayouts = FirstOrders(player.Ship(), design);
    player.Add(member).OwnerShipId = player.Ship().Id;
    player.SortCrew();
    member->CurrentHp = member->Hp();
    return *member;
}

}  // namespace LocalServer
