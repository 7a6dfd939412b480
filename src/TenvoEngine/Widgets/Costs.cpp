/*
 * Shows costs and rewards as cells with an icon, a quantity and colours that tell whether the ship
 * can pay. A list controller empties its container and creates one cell for each cost it keeps, or
 * a free text when none is left; a group gives each of its lists one part of a whole price. A
 * config travels down with the cost and changes the text, colours and sizes after the plain values
 * are set. A cell keeps its price only when the config asks for the check, and ShinesForPayable
 * asks the cells below it for the result in every Update.
 */
#include "TenvoEngine/Widgets/Costs.h"

#include <algorithm>

#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using SharedModel::CurrencyType, SharedModel::ICostReward, SharedModel::NumberHelper;
using Config = ResourcesCostUIConfig;

DESCRIBE(ResourcesCostUIConfig)
    MEMBERS(UserResourceSufficentCheck, UseBonusStyle, PostFixStr, CustomTitle, ZeroDeActive, UsingFormatString,
            TitleResourceColorUpdate, OriginalQuantity, CustomIconSize, ShowZeroValue, NoCostLabelText,
            CustomQuantityColor, CustomTitleColor, CustomResourceIconColor, CustomPadding)
END

DESCRIBE_COMPONENT(ResourcesCostUI, Engine::Component)
    MEMBERS(resourcesImage, resourcesQuantity, originalQuantity, title, affordable, unAffordable)
END

DESCRIBE_COMPONENT(ResourcesCostRenderer, ResourcesCostUI)
END

DESCRIBE_COMPONENT(ResourcesCostUIController, Engine::Component)
    MEMBERS(costUiConfig, resourcesCostPref, freeTextPref, resourcesContainer)
END

DESCRIBE_COMPONENT(ShinesForPayable, Engine::Component)
END

DESCRIBE_COMPONENT(ResourceUIGroupController, Engine::Component)
    MEMBERS(deActivate, resourcesCostUIControllers)
END

DESCRIBE_COMPONENT(CostStateUiController, Engine::Component)
    MEMBERS(stateController, valueText)
END

const Config Config::ResoucesCheck{.UserResourceSufficentCheck = true, .NoCostLabelText = "Free"};
const Config Config::BonusStyle{.UseBonusStyle = true};
const Config Config::NegativeStyle{.PostFixStr = "-"};
const Config Config::PositiveStyle{.PostFixStr = "+"};
const Config Config::NegativeNonZeroStyle{.PostFixStr = "-", .ZeroDeActive = true};
const Config Config::BonusStyleNonZero{.UseBonusStyle = true, .ZeroDeActive = true};
const Config Config::FreeLabelTextConfig{.NoCostLabelText = "Free"};

// ---- One amount ----

static const char* IconOf(CurrencyType type) {
    // A currency's own record comes first, and the switch serves types without one. Null tells
    // ShowIcon that there is no fixed icon, which is the case it needs for items.
    if (const auto* const currency = FindCurrency(&SharedModel::CurrencyItem::CurrencyType, type))
        return currency->Icon;
    switch (type) {
        case CurrencyType::Trophy: return "icons/trophy";
        case CurrencyType::XP: return "icons/medal";
        case CurrencyType::FtlPoint: return "icons/ftl";
        default: return nullptr;
    }
}

// What is earned and spent everywhere has the same colour everywhere.
static std::optional<Engine::Color> ColorOf(CurrencyType currency) {
    // These are colour names, so they must be defined before a cell is shown. An empty result, for
    // other currencies or an unknown name, makes ShowIcon use the icon's first colour.
    switch (currency) {
        case CurrencyType::Gas: return Engine::Color::Parse("Iris");
        case CurrencyType::Mineral: return Engine::Color::Parse("Glass");
        case CurrencyType::Korrin: return Engine::Color::Parse("Lamp");
        default: return std::nullopt;
    }
}

void ResourcesCostUI::ShowIcon(const ICostReward& cost) {
    if (!resourcesImage) return;
    // Kept once, before the first tint. A cell used again for a currency without its own colour
    // gets this one back instead of the tint of the previous currency.
    if (!_iconColor) _iconColor = resourcesImage->Color();
    if (const char* const icon = IconOf(cost.CurrencyType())) {
        resourcesImage->SetPicture(icon);
        resourcesImage->SetColor(ColorOf(cost.CurrencyType()).value_or(*_iconColor));
    } else if (cost.CurrencyType() == CurrencyType::Item) {
        resourcesImage->SetPicture("icons/crate");
        // The crate stays where no picture can be shown. An item without a design takes the
        // default asset, while a design without a picture gives null and keeps the crate.
        const auto* const design = SharedModel::ItemDesign::FindById(cost.ResourceId());
        const SharedModel::Asset* const picture =
            design ? design->ProfileImageAssetDesign()
                   : SharedModel::Asset::FindById(SharedModel::Constant::DEFAULT_ITEM_PROFILE_IMAGE_ASSET_ID);
        if (!picture || !ShowAssetPicture) return;
        resourcesImage->SetColor({});
        ShowAssetPicture(*resourcesImage, picture);
    }
}

bool ResourcesCostUI::IsPayable() const {
    // A cell without a price never stands in the way of paying. With a price, a missing ship
    // counts as unable to pay, and owning exactly the quantity is enough.
    if (!_price) return true;
    const auto ship = SharedModel::Services().Client->Ship();
    return ship && ship->GetItemCountByItemDesignIdWithReservedCount(_price->ItemDesignId) >= _price->Quantity;
}

void ResourcesCostUI::ShowWhetherPayable() {
    if (!_price) return;
    const Engine::Color color = IsPayable() ? affordable : unAffordable;
    resourcesQuantity->SetColor(color);
    if (title && _price->ColorsTitle) title->SetColor(color);
}

void ResourcesCostUI::UpdateUI(const ICostReward& cost, const Config* config) {
    ShowIcon(cost);
    resourcesQuantity->SetText(NumberHelper::ToFormattedString(cost.Quantity(), true));
    // Cleared before the config is looked at, so a cell used again without the check does not keep
    // judging its former price.
    _price.reset();
    if (!config) return;
    // Must run before ShowWhetherPayable: the payable colour then wins over CustomTitleColor when
    // both apply to the title.
    ApplyConfig(cost.Quantity(), *config);
    if (config->UserResourceSufficentCheck)
        _price = {cost.ResourceId(), cost.Quantity(), config->TitleResourceColorUpdate};
    ShowWhetherPayable();
}

void ResourcesCostUI::UpdateUI(int value, const Config* config) {
    const bool isShort = config && config->UsingFormatString;
    // A bare number has no currency, so this overload touches neither the icon nor the price.
    // Digits are written in full unless the config asks for the formatted string.
    resourcesQuantity->SetText(isShort ? NumberHelper::ToFormattedString(value, true) : std::to_string(value));
    if (config) ApplyConfig(value, *config);
}

void ResourcesCostUI::ApplyConfig(int value, const Config& config) {
    // Replaces the formatted text with full digits: 5 becomes "+5", while 0 and -3 stay "0" and
    // "-3".
    if (config.UseBonusStyle) resourcesQuantity->SetText((value > 0 ? "+" : "") + std::to_string(value));
    // Despite its name, PostFixStr goes in front: "-" with 5 gives "-5". It writes the text anew,
    // so a plus sign from the bonus style is lost here.
    if (!config.PostFixStr.IsNullOrEmpty())
        resourcesQuantity->SetText(std::string(config.PostFixStr) + std::to_string(value));
    if (title && !config.CustomTitle.IsNullOrEmpty()) {
        title->Object().SetActive(true);
        title->SetText(config.CustomTitle);
    }
    // With the check on, the quantity's colour belongs to ShowWhetherPayable, so a custom one is
    // left out.
    if (!config.UserResourceSufficentCheck && config.CustomQuantityColor)
        resourcesQuantity->SetColor(*config.CustomQuantityColor);
    // Sets the activity both ways, so a cell hidden at 0 comes back when a later value is not 0.
    Object().SetActive(value != 0 || !config.ZeroDeActive);
    if (originalQuantity && !config.OriginalQuantity.IsNullOrEmpty()) {
        originalQuantity->Object().SetActive(true);
        originalQuantity->SetText(config.OriginalQuantity);
    }
    if (resourcesImage && config.CustomResourceIconColor) resourcesImage->SetColor(*config.CustomResourceIconColor);
    if (auto* const size = resourcesImage ? resourcesImage->Object().Get<Engine::LayoutElement>() : nullptr;
        size && config.CustomIconSize > 0)
        Size(*size, config.CustomIconSize, config.CustomIconSize);
    if (auto* const layout = Object().Get<Engine::LayoutGroup>(); layout && config.CustomPadding) {
        // The group is refreshed by hand after its padding was written directly.
        layout->Padding = *config.CustomPadding;
        layout->Refresh();
    }
    if (title && config.CustomTitleColor) title->SetColor(*config.CustomTitleColor);
}

void ResourcesCostRenderer::UpdateUI(const ICostReward& cost, const Config* config) {
    // The base goes first because its config step writes texts of its own, which the lines below
    // replace. Here prefix and plus sign are both kept, and the number stays formatted: a quantity
    // of 5 in the bonus style reads "+5".
    ResourcesCostUI::UpdateUI(cost, config);
    // An unknown currency hides the icon; the next known one brings it back.
    resourcesImage->Object().SetActive(cost.CurrencyType() != CurrencyType::Unknown);
    const int quantity = cost.Quantity();
    std::string text = quantity ? NumberHelper::ToFormattedString(quantity, true) : SharedModel::Translate("FREE");
    if (config && config->UseBonusStyle && quantity > 0) text = "+" + text;
    if (config) text = std::string(config->PostFixStr) + text;
    resourcesQuantity->SetText(text);
}

// ---- Lists ----

void ResourcesCostUIController::AddCell(const ICostReward& cost, const Config* config) {
    resourcesCostPref->Instantiate<ResourcesCostUI>(&Container()).UpdateUI(cost, Chosen(config));
}

void ResourcesCostUIController::UpdateUI(const Costs& costs, const Config* config) {
    Container().DestroyChildren();
    bool isFree = true;
    for (const auto& cost : costs) {
        // Quantities of 0 or less get no cell unless the config wants them. Costs of 0 and 30 give
        // one cell, and a lone 0 gives the free text, as does an empty list.
        if (cost->Quantity() <= 0 && !(config && config->ShowZeroValue)) continue;
        AddCell(*cost, config);
        isFree = false;
    }
    if (isFree) UpdateFreeUI(config);
}

void ResourcesCostUIController::UpdateRewards(const Costs& rewards, const Config* config) {
    // Chosen is applied before the filter here, so ShowZeroValue and the free text come from the
    // chosen config and not from the one passed in.
    UpdateUI(rewards, Chosen(config));
}

void ResourcesCostUIController::UpdateUI(const SharedModel::ParseObject& cost, const Config* config) {
    UpdateRewards(cost.GetAllCostRewards(), config);
}

void ResourcesCostUIController::UpdateUI(const ICostReward* cost, const Config* config) {
    // A null cost counts as free, like a quantity of 0 or less; ShowZeroValue has no say for a
    // single cost.
    if (cost && cost->Quantity() > 0) UpdateUINonFree(cost, config);
    else UpdateFreeUI(config);
}

void ResourcesCostUIController::UpdateUINonFree(const ICostReward* cost, const Config* config) {
    Container().DestroyChildren();
    // There is no test of the quantity, so a cost of 0 gets its cell. Null just leaves the
    // container empty.
    if (cost) AddCell(*cost, config);
}

void ResourcesCostUIController::UpdateFreeUI(const Config* config) {
    Container().DestroyChildren();
    if (!freeTextPref) return;
    // Without a config the text is the default that a fresh Config carries.
    const std::string text(config ? config->NoCostLabelText : Config().NoCostLabelText);
    auto* const label =
        freeTextPref->Instantiate(&Container()).GetInChildren<Engine::Label>(true);  // alerts are filled unseen
    if (label) label->SetText(SharedModel::Translate(text));
}

void ShinesForPayable::Update() {
    // Asked anew in each Update, so a change in the ship's stock shows without any event. With no
    // cells below, all_of is true and the object counts as payable.
    const bool isPayable = std::ranges::all_of(Object().GetAllInChildren<ResourcesCostUI>(),
                                               [](const auto& price) { return price->IsPayable(); });
    // An empty _bright means the colours are untouched; otherwise it holds the dimmed parts with
    // their former colours. Payable and empty, or unpayable and filled, means the look already
    // fits. This also keeps dimmed colours from being stored as the bright ones.
    if (isPayable == _bright.empty()) return;
    for (const auto& [part, color] : _bright) part->SetColor(color);
    _bright.clear();
    if (isPayable) return;
    const auto dim = [this](Engine::Object& object, std::string_view color) {
        auto* const part = object.Get<Engine::Graphic>();
        _bright.emplace_back(part, part->Color());
        part->SetColor(*Engine::Color::Parse(color));
    };
    // The object itself and its children "Icon" and "Text" must each have a Graphic, since dim
    // uses it unchecked.
    dim(Object(), "Rail");
    for (const char* const name : {"Icon", "Text"}) dim(*Object().Find(name), "Paper");
}

// ---- Groups ----

void ResourceUIGroupController::Clean() {
    for (const auto& list : resourcesCostUIControllers) list->Object().SetActive(false);
}

void ResourceUIGroupController::UpdateResourceView(const Costs& parts, const std::vector<const Config*>& configs,
                                                   bool showFreeForZeroCost) {
    for (size_t i = 0; i < resourcesCostUIControllers.size(); ++i) {
        ResourcesCostUIController& list = *resourcesCostUIControllers[i];
        // A null part leaves its list just as it was, shown or hidden. Lists beyond the last part
        // are hidden: with three lists and two parts, the third goes.
        if (i < parts.size() && !parts[i]) continue;
        // With deActivate set, a part of 0 hides its list, so the free text below can appear only
        // without it. Each list that is shown needs an entry in configs at the same index.
        const bool isShown = i < parts.size() && (!deActivate || parts[i]->Quantity() > 0);
        list.Object().SetActive(isShown);
        if (!isShown) continue;
        // Wrapped as a list of one, a part of 0 can turn into the free text; the other branch
        // gives it a cell with its number.
        if (showFreeForZeroCost) list.UpdateUI(Costs{parts[i]}, configs[i]);
        else list.UpdateUINonFree(parts[i].get(), configs[i]);
    }
}

void CostStateUiController::UpdateUi(int value, bool positive) {
    // The sign is dropped because the look carries it. Widening comes first, since the lowest int
    // has no positive counterpart: -2147483648 reads 2147483648.
    valueText->SetText(std::to_string(std::abs(int64_t{value})));
    stateController->UpdateUIState(positive ? UIStateType::Highlight : UIStateType::Normal);
}

}  // namespace TenvoEngine
