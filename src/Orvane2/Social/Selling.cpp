#include "Orvane2/Social/Selling.h"

#include <algorithm>
#include <charconv>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Theme.h"
#include "TenvoEngine/Widgets/ValueAdjust.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::Item, SharedModel::Translate, TenvoEngine::AlertController;

DESCRIBE_COMPONENT(SinkingKey, Engine::Button)
    MEMBERS(face)
END

DESCRIBE_COMPONENT(KeypadController, Engine::Component)
    MEMBERS(maxInputLength, clearButton, enterButton, display, Changed)
    ACTION(OnNumberButtonClick)
    ACTION(OnBackButtonClick)
    ACTION(OnClearButtonClick)
    ACTION(OnEnterButtonClick)
END

DESCRIBE_COMPONENT(SocialMarketSellingMenuPanel, SocialMarketHistoryPanel)
    MEMBERS(quantityController, priceKeypad, descriptionText, sellButton)
    ACTION(OnEnterToConfirmSelling)
    ACTION(ShowWhatItBrings)
END

// ---- The keys ----

void SinkingKey::OnStateChanged(State state, bool atOnce) {
    constexpr float Depth = 5;
    constexpr double Time = 0.12;
    Button::OnStateChanged(state, atOnce);
    Engine::Tween::Position(*face, {0, state == State::Pressed ? -Depth : 0, 0}, atOnce ? 0 : Time);
}

int KeypadController::Input() const {
    int value = 0;
    if (!input.empty() && std::from_chars(input.data(), input.data() + input.size(), value).ec != std::errc())
        Core::LogWarning("Invalid input: Not a valid integer");
    return value;
}

void KeypadController::SetInput(int value) { Take(std::to_string(value)); }

void KeypadController::Take(std::string_view text) {
    input = text.substr(0, static_cast<size_t>(maxInputLength));
    Show();
}

void KeypadController::Type(std::string_view text) {
    TenvoEngine::Theme::PlaySound("Rooms_removed");
    Take(text);
}

void KeypadController::OnNumberButtonClick(int digit) { Type(input + std::to_string(digit)); }
void KeypadController::OnBackButtonClick() { Type(input.substr(0, input.empty() ? 0 : input.size() - 1)); }
void KeypadController::OnClearButtonClick() { Type(""); }

void KeypadController::OnEnterButtonClick() {
    Core::Log(Core::LogLevel::Info, "Entered value: " + input);
    Type("");
}

void KeypadController::Show() {
    constexpr double PopTime = 0.12;
    const size_t hidden = display.size() - std::min(display.size(), input.size());
    for (size_t i = 0; i < display.size(); ++i) {
        Engine::Object& flag = *display[i]->Object().Parent();
        const bool isShown = i >= hidden;
        if (isShown) display[i]->SetText(std::string(1, input[i - hidden]));
        if (isShown && !flag.IsActiveSelf()) {
            flag.SetPosition({0, -flag.Rectangle().Height, 0});
            Engine::Tween::Position(flag, {}, PopTime);
        }
        flag.SetActive(isShown);
    }
    clearButton->Object().SetActive(!input.empty());
    enterButton->SetInteractable(!input.empty());
    Changed();
}

// ---- The stall ----

void OpenSelling(const std::shared_ptr<Item>& item) {
    GameScreen::Current()->OpenMenuPanel<SocialMarketSellingMenuPanel>(
        [&](SocialMarketSellingMenuPanel& panel) { panel.InitItemModel(item); });
}

void SocialMarketSellingMenuPanel::InitItemModel(const std::shared_ptr<Item>& item) {
    _curItemModel = item;
    _curItemDesign = &SharedModel::OrBlank(item->ItemDesign());
    _stock.AddTracker(item, [this] { CountStock(); });
    _stock.AddTracker(DataController::Instance()->Ship(), [this] { LeaveIfAllIsSold(); });
    CountStock();
    priceKeypad->SetInput(_curItemDesign->MarketPrice);
    if (descriptionText)
        descriptionText->SetText(Core::FormatText(Translate("All sold items are subject to a {0}% market tax"),
                                                  SharedModel::Sale::TaxInPercent));
    seller->Show(LeaderOf(PlayersShip()));
}

// The player's other device may sell some, too.
void SocialMarketSellingMenuPanel::CountStock() {
    const int most = std::max(_curItemModel->QuantityAvailable(), 1);
    quantityController->InitValueAdjustController(1, most, 1, std::clamp(quantityController->CurrentValue(), 1, most),
                                                  true);
    ShowItem(*_curItemDesign, _curItemModel->Quantity);
    ShowWhatItBrings();
}

// Or all of it. Whoever sells the last one here waits for the answer.
void SocialMarketSellingMenuPanel::LeaveIfAllIsSold() {
    const bool isSelling = !sellButton->Object().Get<Engine::Button>()->IsInteractable();
    if (!isSelling && !PlayersShip().GetItem(_curItemModel->Id)) CloseMenu();
}

void SocialMarketSellingMenuPanel::ShowWhatItBrings() {
    if (!_curItemModel) return;
    const int quantity = quantityController->CurrentValue(), price = priceKeypad->Input();
    const int owned = std::max(_curItemModel->QuantityAvailable(), 1),
              places = static_cast<int>(counter->things.size());
    // Some of those on the counter stay in the dark as long as the player keeps any.
    const int shown = std::min(owned, places);
    counter->Show(*_curItemDesign, shown, quantity == owned ? shown : std::min(quantity, shown - 1));
    chartUiView->ShowTag(price);
    TenvoEngine::ResourcesCostUIConfig look;
    look.CustomTitle = Core::FormatText(Translate("Sell x{0}"), quantity);
    sellButton->UpdateUI(static_cast<int>(std::min<int64_t>(int64_t{price} * quantity, INT32_MAX)), &look);
}

void SocialMarketSellingMenuPanel::CloseMenu() {
    if (IsShown()) UnsubscribeFromMarketFeed();  // which began with the list of what others sell
    SocialMarketHistoryPanel::CloseMenu();
}

Routine SocialMarketSellingMenuPanel::OnEnterToConfirmSelling() {
    const int quantity = quantityController->CurrentValue(), price = priceKeypad->Input();
    if (price < 1) co_return;
    const std::string question = Core::FormatText(Translate("Confirm sale of {0} items at {1} Korrin each?"),
                                                  ColorHelper::Highlighted(std::to_string(quantity)),
                                                  ColorHelper::Highlighted(std::to_string(price)));
    if (co_await AlertController::ShowConfirmedAlert("Sell Item", question))
        SellItem(this, _curItemModel, price, quantity);
}

// Who has left the till meanwhile is told, too.
Routine SocialMarketSellingMenuPanel::SellItem(Engine::Handle<SocialMarketSellingMenuPanel> till,
                                               std::shared_ptr<Item> item, int price, int quantity) {
    const AskingButton asking(*till->sellButton->Object().Get<Engine::Button>());
    const auto answer = co_await Orvane2::SellItem(item->Id, price, quantity);
    if (answer.IsSuccess) {
        TenvoEngine::NotificationController::Instance()->SendNotification(
            TenvoEngine::NotificationType::ItemSoldSuccessfully, item);
        AlertController::ShowBasicAlert("Sell Item", "Item has been sold successfully!");
    } else if (const Item* const kept = PlayersShip().GetItem(item->Id);
               kept && kept->QuantityAvailable() >= quantity) {  // or else an earlier tap has sold them
        AlertController::ShowBasicAlert("Sell Item Error", answer.Message, TenvoEngine::AlertType::Error);
    }
    if (!till) co_return;
    till->CloseMenu();
    till->OnSellItemComplete(answer.IsSuccess);
}

}  // namespace Orvane2
