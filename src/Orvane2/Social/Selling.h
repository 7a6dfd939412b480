#pragma once
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Social/PriceHistory.h"

// The player's own stall, and the old till that asks for a price.
namespace SharedModel {
struct Item;
}
namespace TenvoEngine {
class ValueAdjustController;
}

namespace Orvane2 {

// A key that goes down under the finger.
class SinkingKey : public Engine::Button {
public:
    Engine::Handle<Engine::Object> face;
    COMPONENT

protected:
    void OnStateChanged(State state, bool atOnce) override;
};

// Numbers pop up on flags, the last one on the right.
class KeypadController : public Engine::Component {
public:
    int maxInputLength = 6;
    Engine::Handle<Engine::Button> clearButton, enterButton;
    std::vector<Engine::Handle<Engine::Label>> display;  // from left to right, each on its flag
    Engine::Signal<> Changed;

    int Input() const;
    void SetInput(int value);
    void OnNumberButtonClick(int digit);
    void OnBackButtonClick();
    void OnClearButtonClick();
    void OnEnterButtonClick();
    void OnStart() override { Show(); }
    COMPONENT

private:
    void Type(std::string_view text);
    void Take(std::string_view text);
    void Show();
    std::string input;
};

class SocialMarketSellingMenuPanel : public SocialMarketHistoryPanel {
public:
    static constexpr const char* TemplatePath = "SocialMarketSellingMenuPanel";
    Engine::Handle<TenvoEngine::ValueAdjustController> quantityController;
    Engine::Handle<KeypadController> priceKeypad;
    Engine::Handle<Engine::Label> descriptionText;
    Engine::Handle<TenvoEngine::ResourcesCostUI> sellButton;
    Core::Event<bool> OnSellItemComplete;  // with whether the server agreed

    void InitItemModel(const std::shared_ptr<SharedModel::Item>& item);
    Engine::Routine OnEnterToConfirmSelling();
    void ShowWhatItBrings();
    void CloseMenu() override;
    COMPONENT

protected:
    void UpdateCurrentSalesUi(const Sales& sales) override { NoSellerInfoGo->SetActive(sales.empty()); }

private:
    static Engine::Routine SellItem(Engine::Handle<SocialMarketSellingMenuPanel> till,
                                    std::shared_ptr<SharedModel::Item> item, int price, int quantity);
    void CountStock();
    void LeaveIfAllIsSold();
    std::shared_ptr<SharedModel::Item> _curItemModel;
    ModelUpdateTracker _stock{*this};
};

}  // namespace Orvane2
