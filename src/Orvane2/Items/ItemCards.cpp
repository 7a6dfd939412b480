#include "Orvane2/Items/ItemCards.h"

#include <cmath>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Helpers/SpriteHelper.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignManagers/VipDesignManager.h"
#include "SharedModel/Helpers/StringExtension.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Handle, Engine::Label;
using SharedModel::CharacterStatDesign, SharedModel::ItemDesign, SharedModel::ParseObject, SharedModel::Translate;

DESCRIBE_COMPONENT(ItemFact, Engine::Component)
    MEMBERS(icon, value, title)
END

DESCRIBE_COMPONENT(ItemBasicView, Engine::Component)
    MEMBERS(itemProfileImage, itemNameTxt, itemClassTxt, itemDescText, itemQuantityText, itemDamageTypeText,
            itemCategoryText, rarityUiController, statContainer, weaponContainer, statText, showsWorn)
    MEMBERS(saleReductionTxt, claimedMark, bonusText)
END

DESCRIBE_COMPONENT(ItemRewardViewController, Engine::Component)
    MEMBERS(rewardViewPref, container)
END

DESCRIBE_COMPONENT(ItemRewardAnimationViewController, ItemRewardViewController)
    MEMBERS(startDelay, intervalDelay)
END

static void Show(const Handle<Label>& label, std::string text) {
    if (label) label->SetText(std::move(text));
}
static void ShowOrHide(const Handle<Label>& label, const std::string& text) {
    if (label) label->Object().SetActive(!text.empty());
    Show(label, text);
}

void AddItemFact(Engine::Object& container, const SharedModel::Asset* picture, std::string value, std::string title,
                 const char* look) {
    Engine::TemplateLink(look)
        ->Instantiate<ItemFact>(&container)
        .UpdateWith(picture, std::move(value), std::move(title));
}

void ItemFact::UpdateWith(const SharedModel::Asset* picture, std::string valueText, std::string titleText) {
    icon->Object().SetActive(picture);
    if (picture) LoadAsset(*icon, picture);
    ShowOrHide(value, valueText);
    ShowOrHide(title, titleText);
}

// ---- The card ----

void ItemBasicView::UpdateItemBasicInfo(const ItemDesign* design) {
    if (!design) return Core::LogError("UpdateItemBasicInfo ItemDesign is null");
    _curItemDesign = design;
    LoadItemProfile();
    Show(itemNameTxt, Translate(design->ItemDesignName));
    Show(itemDescText, Translate(design->ItemDesignDescription));
    const auto* const category = SharedModel::ItemCategoryDesign::FindById(design->ItemCategoryDesignId);
    Show(itemCategoryText, category ? Translate(category->Name) : "");
    const std::string damage = design->GetItemDamageTypeDisplay();
    ShowOrHide(itemDamageTypeText, damage.empty() ? "" : "(" + damage + ")");
    const bool hasClass = design->ItemSubType != SharedModel::ItemSubType::None;
    ShowOrHide(itemClassTxt, hasClass ? Translate(design->ItemSubClassTextDisplay()) : "");
    if (rarityUiController) rarityUiController->SetRarityColor(design->Rarity);

    for (const auto& facts : {statContainer, weaponContainer})
        if (facts) facts->DestroyChildren();
    if (design->ItemType == SharedModel::ItemType::Module) AddModuleFacts();
    else if (const auto* const stat = CharacterStatDesign::GetFromStatEnhancementType(design->EnhancementType))
        AddItemStatCellView(design->EnhancementType, stat->ValuePerPoint * design->EnhancementPoint);
    if (weaponContainer && design->ItemSubType == SharedModel::ItemSubType::EquipmentWeapon) AddWeaponFacts();
}

void ItemBasicView::UpdateItemViewWithQuantityString(const ItemDesign* design, const std::string& quantity) {
    UpdateItemBasicInfo(design);
    ShowOrHide(itemQuantityText, quantity);
}

static const SharedModel::Asset* PictureOfCurrency(int itemDesignId) {
    const AssetConfig& art = ConfigAsset<AssetConfig>();
    switch (itemDesignId) {
        case SharedModel::Constant::KORRIN_ITEM_DESIGN_ID: return art.KorrinSpriteAsset;
        case SharedModel::Constant::DOVE_ITEM_DESIGN_ID: return art.DoveSpriteAsset;
        default: return nullptr;
    }
}

void ItemBasicView::LoadItemProfile() {
    if (!itemProfileImage) return;
    if (showsWorn) {
        const Core::Text worn = TryGetIconByTraitId(_curItemDesign->CharacterTraitDesignId);
        if (!worn.IsNullOrEmpty()) return itemProfileImage->SetPicture(worn);
    }
    const AssetConfig& art = ConfigAsset<AssetConfig>();
    const SharedModel::Asset* picture = isReward ? PictureOfCurrency(_curItemDesign->Id) : nullptr;
    if (!picture) picture = _curItemDesign->ProfileImageAssetDesign();
    if (!picture)
        picture = _curItemDesign->GetEquippable() ? art.PlaceholderEquipmentIconAsset : art.PlaceholderItemIconAsset;
    LoadAsset(*itemProfileImage, picture);
}

// ---- Facts ----

static std::string HighestOf(const CharacterStatDesign& stat) {
    const std::string most = Core::FormatNumber(stat.MaximumRange, "0.##");
    return stat.RangeType == SharedModel::RangeType::PERCENTAGE ? "≤" + most + "%" : "<=" + most;
}

void ItemBasicView::AddItemStatCellView(SharedModel::StatsEnhancementType type, double value) {
    constexpr double Nothing = 0.01;
    const CharacterStatDesign* const stat = CharacterStatDesign::GetFromStatEnhancementType(type);
    const bool isRange = statText == ItemStatText::Range;
    if (!statContainer || !stat || (!isRange && std::abs(value) < Nothing)) return;
    AddItemFact(
        *statContainer, ConfigAsset<AssetConfig>().GetItemStatSprite(type),
        isRange ? HighestOf(*stat) : (value < 0 ? "" : "+") + Core::FormatNumber(value, "0.##"),
        Translate(statText == ItemStatText::Name ? SharedModel::StringExtension::SeparateWordsByCapitals(stat->Name)
                                                 : stat->ShortName.Value()),
        "Common/ItemStat");
}

// In hit points and seconds. Battles count in hundredths and frames.
void ItemBasicView::AddModuleFacts() {
    constexpr double Hundred = 100;
    const ItemDesign& module = *_curItemDesign;
    const auto add = [&](double value, std::string_view title) {
        if (statContainer && value > 0)
            AddItemFact(*statContainer, nullptr, Core::FormatNumber(value, "0.##"), Translate(title),
                        "Common/ItemStat");
    };
    const double points = module.EnhancementPoint;
    switch (module.ModuleType) {
        case SharedModel::ModuleType::Trap:
            if (module.EnhancementType == SharedModel::StatsEnhancementType::Damage) add(points, "Damage");
            else add(points * Hundred / SharedModel::Battle::FramesPerSecond, "Seconds frozen");
            break;
        case SharedModel::ModuleType::Sandbag: add(points, "Hit points"); break;
        case SharedModel::ModuleType::Turret:
            add(module.ModuleArgument / Hundred, "Damage a second");
            add(points, "Hit points");
            break;
        case SharedModel::ModuleType::WaterSprinkler: add(points, "Water on fires"); break;
        default: break;
    }
}

void ItemBasicView::AddWeaponFacts() {
    constexpr double UnarmedReload = 3;  // seconds
    const ItemDesign& weapon = *_curItemDesign;
    const auto add = [&](const SharedModel::Asset* picture, std::string value, std::string_view title) {
        AddItemFact(*weaponContainer, picture, std::move(value), Translate(title));
    };
    const AssetConfig& art = ConfigAsset<AssetConfig>();
    add(art.GetItemWeaponAttachDistanceTypeIcon(weapon.WeaponAttackDistanceType), "",
        Core::EnumName(weapon.WeaponAttackDistanceType));
    add(art.GetItemWeaponDamageRangeTypeIcon(weapon.WeaponDamageRangeType), "",
        Core::EnumName(weapon.WeaponDamageRangeType));
    add(art.GetItemWeaponTargetPreferenceTypeIcon(weapon.WeaponTargetPreferenceType), "",
        Core::EnumName(weapon.WeaponTargetPreferenceType));

    const std::pair<double, const char*> damages[] = {{weapon.PhysicalDamageMultiplier, "Physical DMG"},
                                                      {weapon.FireDamageMultiplier, "Fire DMG"},
                                                      {weapon.FreezeDamageMultiplier, "Freeze DMG"},
                                                      {weapon.BioDamageMultiplier, "Bio DMG"},
                                                      {weapon.EmpDamageMultiplier, "EMP DMG"}};
    for (const auto& [multiplier, name] : damages)
        if (multiplier > 0) add(nullptr, Core::FormatNumber(multiplier, "0.###") + "x", name);
    const double reload =
        weapon.Reload ? static_cast<double>(weapon.Reload) / SharedModel::Battle::FramesPerSecond : UnarmedReload;
    add(nullptr, Core::FormatText(Translate("{0} sec"), reload), "Reload each");
}

// ---- Sales, mails and rewards ----

void ItemBasicView::UpdateBasicSaleView(const DailySaleItemModel& offer) {
    UpdateItemBasicInfo(offer.SaleItemDesign);
    Show(saleReductionTxt, Core::ShortestDouble(Core::RoundHalfEven(offer.SalePercentage * 100)) + "%");
}

void ItemBasicView::UpdateItemMailBoxUi(const ItemDesign* design, int quantity, bool isClaimed) {
    UpdateItemViewWithQuantity(design, quantity);
    if (claimedMark) claimedMark->SetActive(isClaimed);
}

void ItemBasicView::UpdateItemBonusView(int bonus) {
    if (!bonusText) return;
    bonusText->Object().Parent()->SetActive(bonus > 0);
    bonusText->SetText("+" + std::to_string(bonus));
}

// ---- Rewards ----

void ItemRewardViewController::Clear() { (container ? *container : Object()).DestroyChildren(); }

ItemBasicView& ItemRewardViewController::AddCard(const SharedModel::ParseEntity& item) {
    auto& card = rewardViewPref->Instantiate<ItemBasicView>(container ? container.TryGet() : &Object());
    card.isReward = true;
    card.UpdateItemViewWithQuantity(item.ItemDesign(), item.count);
    return card;
}

void ItemRewardViewController::UpdateItemUsingParseObject(const ParseObject& reward, bool includeBonus) {
    if (reward.Items.empty()) return;
    SharedModel::ParseEntities items = reward.Items;
    if (includeBonus)
        for (SharedModel::ParseEntity& item : items)
            if (item.CurrencyType() == SharedModel::CurrencyType::Korrin)
                item.count += SharedModel::VipDesignManager::GetUserVipBonus(
                    item.count, SharedModel::VipBonusType::BonusKorrinPercentage);
    Clear();
    CreateCellViews(items);
}

void ItemRewardViewController::UpdateItemUsingParseObject(const ParseObject& reward, const ParseObject& bonus) {
    if (reward.Items.empty()) return;
    Clear();
    for (const SharedModel::ParseEntity& item : reward.Items)
        AddCard(item).UpdateItemBonusView(bonus.ItemCount(item.designId));
}

void ItemRewardViewController::CreateCellViews(const SharedModel::ParseEntities& items) {
    for (const SharedModel::ParseEntity& item : items) AddCard(item);
}

void ItemRewardAnimationViewController::CreateCellViews(const SharedModel::ParseEntities& items) {
    _reveal.Stop();
    _reveal = Reveal(items);
}

Engine::Routine ItemRewardAnimationViewController::Reveal(SharedModel::ParseEntities items) {
    constexpr float SmallAtFirst = 0.6f;
    constexpr double GrowTime = 0.22;
    co_await Engine::Wait(startDelay);
    std::vector<Handle<Engine::CanvasGroup>> cards;  // all take their places before the first one shows
    for (const SharedModel::ParseEntity& item : items) {
        cards.push_back(&AddCard(item).Object().GetOrAdd<Engine::CanvasGroup>());
        cards.back()->SetAlpha(0);
    }
    for (const auto& card : cards) {
        if (!card) co_return;  // another reward came
        TenvoEngine::Theme::PlaySound("TaskCompleted");
        card->SetAlpha(1);
        card->Object().SetScale(Engine::Vector3(SmallAtFirst));
        Engine::Tween::Scale(card->Object(), Engine::Vector3(1), GrowTime);
        co_await Engine::Wait(intervalDelay);
    }
}

}  // namespace Orvane2
