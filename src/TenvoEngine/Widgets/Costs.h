#pragma once
#include "Engine/Canvas/Layout.h"
#include "Engine/Template.h"
#include "SharedModel/Models/ParseObject.h"
#include "TenvoEngine/States/UIStateController.h"

// Prices, rewards and stocks: a cell for each part with its icon and its amount.
namespace SharedModel {
struct Asset;
}

namespace TenvoEngine {

// Shows the picture of an asset as soon as it is there. The program that has assets sets it; without them an image
// keeps what it shows.
inline std::function<void(Engine::Image& image, const SharedModel::Asset* asset)> ShowAssetPicture;

struct ResourcesCostUIConfig {
    bool UserResourceSufficentCheck = false;  // the amount's colour tells whether the player can pay
    bool UseBonusStyle = false;               // "+5"
    Core::Text PostFixStr;                    // stands before the amount
    Core::Text CustomTitle;
    bool ZeroDeActive = false;             // a cell for nothing is hidden
    bool UsingFormatString = true;         // plain numbers are shortened: "1.2k"
    bool TitleResourceColorUpdate = true;  // the title shares the colour of the check
    Core::Text OriginalQuantity;           // an old price beside the new one
    float CustomIconSize = 0;
    bool ShowZeroValue = false;  // a list has cells for parts of 0
    Core::Text NoCostLabelText = "Rush";
    std::optional<Engine::Color> CustomQuantityColor, CustomTitleColor, CustomResourceIconColor;
    std::optional<Engine::Padding> CustomPadding;

    static const ResourcesCostUIConfig ResoucesCheck, BonusStyle, NegativeStyle, PositiveStyle, NegativeNonZeroStyle,
        BonusStyleNonZero, FreeLabelTextConfig;
    RECORD
};

// One amount.
class ResourcesCostUI : public Engine::Component {
public:
    Engine::Handle<Engine::Image> resourcesImage;
    Engine::Handle<Engine::Label> resourcesQuantity, originalQuantity, title;
    Engine::Color affordable{0, 0.3529412f, 0.7294118f, 1}, unAffordable{0.8784314f, 0.007843138f, 0.32941177f, 1};

    virtual void UpdateUI(const SharedModel::ICostReward& cost, const ResourcesCostUIConfig* config = nullptr);
    void UpdateUI(int value, const ResourcesCostUIConfig* config = nullptr);
    bool IsPayable() const;                           // what is no price always is
    void Update() override { ShowWhetherPayable(); }  // the stock may change at any time
    COMPONENT

private:
    void ShowWhetherPayable();
    void ShowIcon(const SharedModel::ICostReward& cost);
    void ApplyConfig(int value, const ResourcesCostUIConfig& config);
    std::optional<Engine::Color> _iconColor;  // of currencies; things keep their own colours
    // Where the colour tells whether the player can pay.
    struct Price {
        int ItemDesignId, Quantity;
        bool ColorsTitle;
    };
    std::optional<Price> _price;
};

// The same for things in the world: nothing to pay reads "FREE", and numbers stay short whatever stands before them.
class ResourcesCostRenderer : public ResourcesCostUI {
public:
    using ResourcesCostUI::UpdateUI;
    void UpdateUI(const SharedModel::ICostReward& cost, const ResourcesCostUIConfig* config = nullptr) override;
    COMPONENT
};

// All parts of a cost, or a word where there is nothing to pay.
class ResourcesCostUIController : public Engine::Component {
public:
    using Costs = std::vector<std::shared_ptr<const SharedModel::ICostReward>>;

    std::optional<ResourcesCostUIConfig> costUiConfig;  // for the cells, whatever a caller passes
    Engine::TemplateLink resourcesCostPref, freeTextPref;
    Engine::Handle<Engine::Object> resourcesContainer;  // its own object, unless told otherwise

    void UpdateUI(const Costs& costs, const ResourcesCostUIConfig* config = nullptr);
    void UpdateUI(const SharedModel::ParseObject& cost, const ResourcesCostUIConfig* config = nullptr);
    void UpdateUI(const SharedModel::ICostReward* cost, const ResourcesCostUIConfig* config = nullptr);
    // A cell also for nothing.
    void UpdateUINonFree(const SharedModel::ICostReward* cost, const ResourcesCostUIConfig* config = nullptr);
    void UpdateRewards(const Costs& rewards, const ResourcesCostUIConfig* config = nullptr);
    void UpdateFreeUI(const ResourcesCostUIConfig* config = nullptr);
    COMPONENT

private:
    Engine::Object& Container() const { return resourcesContainer ? *resourcesContainer : Object(); }
    const ResourcesCostUIConfig* Chosen(const ResourcesCostUIConfig* config) const {
        return costUiConfig ? &*costUiConfig : config;
    }
    void AddCell(const SharedModel::ICostReward& cost, const ResourcesCostUIConfig* config);
};

// On a button with a price: it shines for those who can pay. Others may touch it all the same, and hear what they lack.
class ShinesForPayable : public Engine::Component {
public:
    void Update() override;
    COMPONENT

private:
    std::vector<std::pair<Engine::Handle<Engine::Graphic>, Engine::Color>> _bright;  // while it is dim
};

// A fixed row of lists, one for each part.
class ResourceUIGroupController : public Engine::Component {
public:
    bool deActivate = false;  // hides lists whose part is 0
    std::vector<Engine::Handle<ResourcesCostUIController>> resourcesCostUIControllers;

    using Costs = ResourcesCostUIController::Costs;
    // A null part leaves its list as it is; there is a config, which may be null, for each part.
    void UpdateResourceView(const Costs& parts, const std::vector<const ResourcesCostUIConfig*>& configs,
                            bool showFreeForZeroCost);
    void UpdateResourceViewSameConfig(const Costs& parts, const ResourcesCostUIConfig* config,
                                      bool showFreeForZeroCost) {
        UpdateResourceView(parts, std::vector(parts.size(), config), showFreeForZeroCost);
    }
    void Clean();
    void OnWake() override { Clean(); }
    COMPONENT
};

// An amount that is good or bad.
class CostStateUiController : public Engine::Component {
public:
    Engine::Handle<UIStateController> stateController;
    Engine::Handle<Engine::Label> valueText;
    void UpdateUi(int value, bool positive);
    COMPONENT
};

}  // namespace TenvoEngine
