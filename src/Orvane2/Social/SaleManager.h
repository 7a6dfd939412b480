#pragma once
#include "Core/Event.h"
#include "Engine/Routine.h"
#include "Orvane2/Api/Pushes.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace SharedModel {
struct History;
struct ORVUser;
struct Sale;
}  // namespace SharedModel

namespace Orvane2 {

using Sales = std::vector<std::shared_ptr<SharedModel::Sale>>;

// What is offered on the market, as long as the session lasts. The server tells of changes from the first refresh on.
class SaleManager : public TenvoEngine::SingletonBehaviour<SaleManager> {
public:
    const Sales& CurrenSales() { return Now().All; }
    const Sales& CurUserSales() { return Now().Own; }  // also those that nobody wanted in time
    // Both ask the server for one of these, and give whether it answered: what is known stays where it has not.
    Engine::Operation<bool> RefreshSales();
    Engine::Operation<bool> RefreshUserSales();

    // It is sold, or partly; it is new, or changed. Screens may outlive the manager.
    inline static Core::Event<const std::shared_ptr<SharedModel::Sale>&> OnNewBuySaleMessageReceived,
        OnNewSellSaleMessageReceived;

    // Asks first, and tells what became of it: whether the player has bought it, or nothing where they declined.
    Engine::Operation<std::optional<bool>> PurchaseSale(std::shared_ptr<SharedModel::Sale> sale);

    // Asks the server what is left, and tells all who show this one.
    Engine::Routine LookAgainFor(std::shared_ptr<SharedModel::Sale> gone);

    void SingletonAwake() override;
    COMPONENT

private:
    struct Session {
        std::weak_ptr<SharedModel::ORVUser> Of;
        Sales All, Own;
    };
    Session& Now();
    void Add(const Push& push);
    void Sell(const Push& push);

    Session _session;
    Core::Subscription _offers, _purchases;
};

// What was paid for each thing in the last days.
class HistoryManager : public TenvoEngine::SingletonBehaviour<HistoryManager> {
public:
    using Prices = std::vector<std::shared_ptr<SharedModel::History>>;

    // The server is asked once a day, and again when one was sold. Nothing comes when it does not answer.
    Engine::Operation<std::optional<Prices>> GetPriceHistoryForItemDesign(int itemDesignId);
    void Forget(int itemDesignId) { _known.Erase(itemDesignId); }
    COMPONENT

private:
    SharedModel::OrderedMap<int, Prices> _known;  // by the ids of the designs
    SharedModel::DateTime _day;
};

}  // namespace Orvane2
