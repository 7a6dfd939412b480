#include "AdmiralAtHome.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Social/Market.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

PROMISE("a search among 5,000 offers, until grid or list show it", "ms", 5) {
    AdmiralAtHome home;
    OpenSpecificSocialPanel(SocialTabEnum::Market);
    home.StepUntil([] { return SaleManager::Instance() && !SaleManager::Instance()->CurrenSales().empty(); });
    auto& market = *home.World.FindFirst<SocialMarketController>();
    const SharedModel::Sale known = *SaleManager::Instance()->CurrenSales().front();
    const auto& designs = SharedModel::ItemDesign::AllDesignsList();
    for (int i = 0; i < 5000; ++i) {
        SharedModel::MarketFeedSocketResponse push;
        push.Sale = std::make_shared<SharedModel::Sale>(known);
        push.Sale->ItemDesignId = designs[static_cast<size_t>(i) % designs.size()]->Id;
        push.Sale->Id = 9'000'000 + i;
        push.Sale->KorrinValue = 1 + i % 100;
        const auto kind = SharedModel::WssMessageType::MARKET_SELL;
        Pushes(kind)({.Kind = kind, .Json = push.ToJson()});
    }
    const auto search = [&](std::string name) {
        market.searchInput->SetValue(std::move(name));
        market.OnSearchInputChanged();
        market.RefreshUi();
        home.Work();
    };
    double slowest = 0;
    for (int view = 0; view < 2; ++view) {
        for (const char* const name : {"a", "e"}) {
            search(name);
            for (int i = 0; i < 50; ++i) home.Frame(0.05);  // until all pictures are there
        }
        int searches = 0;
        const double searching = Benchmarks::Microseconds([&] { search(++searches % 2 ? "a" : "e"); });
        slowest = std::max(slowest, searching - Benchmarks::Microseconds([&] { home.Work(); }));
        market.OnViewButtonClicked();
    }
    return slowest / 1000;
}

}  // namespace Orvane2
