/*
 * Measures the social side of the game with much in it: chat, mails, friends, marks and the
 * market. BusyHarbour fills the running game through the same managers that the client uses for
 * what it receives, and can then hear another line, or open, show and close the social menu. The
 * canvas is set to full size although the window is tiny, which works because Show gathers the
 * draw lists without the window. Most benchmarks open the menu once beforehand, so that the
 * loading of its pictures is not measured.
 */
#include "AdmiralAtHome.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/ChatWindow.h"
#include "Orvane2/Social/Market.h"
#include "Orvane2/Social/MessageManager.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {
namespace {

// The harbour has been busy: lines of everybody who ever spoke, mails and friends.
struct BusyHarbour : AdmiralAtHome {
    explicit BusyHarbour(int lines) {
        Engine::Canvas::SetScreen({1920, 1080});
        // Taken before the first new line is heard, so these stay the patterns. There has to be at
        // least one, since Hear divides by their number.
        _speakers = MessageManager::Instance()->CurrentPublicChatMessageList();
        for (int i = 0; i < lines; ++i) Hear();
        auto changes = std::make_shared<SharedModel::ImpactedUserData>();
        changes->UpdatedMessages =
            std::make_shared<SharedModel::OrderedMap<int, std::shared_ptr<SharedModel::Message>>>();
        changes->UpdatedFriends =
            std::make_shared<SharedModel::OrderedMap<int, std::shared_ptr<SharedModel::FriendUserData>>>();
        for (int id = 1'000'000; id < 1'000'100; ++id) {
            const auto mail = std::make_shared<SharedModel::Message>();
            mail->Id = id;
            mail->MessageValue = "The gulls have brought something.";
            changes->UpdatedMessages->Set(id, mail);
            const auto friendly = std::make_shared<SharedModel::FriendUserData>();
            friendly->Friend = std::make_shared<SharedModel::Friend>();
            friendly->Id = friendly->UserId = friendly->Friend->FriendUserId = id;
            friendly->UserName = "Somebody";
            changes->UpdatedFriends->Set(id, friendly);
        }
        // All mails and friends come in as one change, as if from a single answer.
        DataController::Instance()->UserImpactComesIn(changes, true);
        World.Step(0.1);
    }
    // The speakers take turns: with three of them, the fourth line is the first one's again. Each
    // line is a copy with a higher number than the last and a shifted time, so the pattern stays
    // as it was.
    void Hear() {
        const auto line =
            std::make_shared<SocialChatCellData>(*_speakers[static_cast<size_t>(_count) % _speakers.size()]);
        line->MessageId = 1'000'000 + ++_count;
        line->TimStamp = line->TimStamp.AddSeconds(_count);
        MessageManager::Instance()->OnSocialChatMessageReceived(nullptr, line);
    }
    // Work covers the cameras; the canvases are laid out and gathered here in addition.
    void Show() {
        Work();
        std::vector<const Engine::DrawList*> lists;
        Engine::Canvas::LayOutAll();
        Engine::Canvas::DrawAll(lists);
        Benchmarks::Keep(lists.size());
    }
    void Open(int frames = 2) {
        OpenSpecificSocialPanel(SocialTabEnum::Public);
        for (int frame = 0; frame < frames; ++frame) Show();
    }
    // Closes without an animation and steps once, so that the next opening starts from a closed
    // menu.
    void Close() {
        TenvoEngine::MenuPanelController::CloseAllMenuPanels(TenvoEngine::AnimationMode::Instant);
        World.Step(1.0 / 60);
    }

private:
    std::vector<ChatLine> _speakers;
    int _count = 0;
};

constexpr int UntilAllIsDrawn = 60;

}  // namespace

PROMISE("the social menu is open after the touch, with 1,000 lines, 100 mails and 100 friends", "ms", 30) {
    BusyHarbour harbour(1000);
    harbour.Open(UntilAllIsDrawn);
    // The first opening, with its sixty frames, only warms up. The measured runs open for two
    // frames and close again.
    harbour.Close();
    return Benchmarks::Microseconds([&] {
               harbour.Open();
               harbour.Close();
           }) /
           1000;
}

PROMISE("a line that arrives, with 10,000 kept and all chat windows open", "ms", 0.3) {
    BusyHarbour harbour(10'000);
    GameScreen::Part<ChatDisplayToggle>()->MaximiseChatDisplay();
    harbour.Open(UntilAllIsDrawn);
    // Only the arrival of the line is timed, not the frame that shows it.
    return Benchmarks::Microseconds([&] { harbour.Hear(); }) / 1000;
}

PROMISE("our own work for a frame of the public chat with everybody at the table", "ms", 2) {
    BusyHarbour harbour(100);
    harbour.Open(UntilAllIsDrawn);
    return Benchmarks::Microseconds([&] { harbour.Show(); }) / 1000;
}

PROMISE("all rules of the marks together", "ms", 1) {
    AdmiralAtHome home;
    return Benchmarks::Microseconds([] {
               for (const BadgeType type : Core::EnumValues<BadgeType>()) Others().Badges->RefreshBadge(type);
           }) /
           1000;
}

PROMISE("a search among 5,000 offers, until grid or list show it", "ms", 5) {
    AdmiralAtHome home;
    OpenSpecificSocialPanel(SocialTabEnum::Market);
    // One offer has to be there already, since it is the pattern for the 5,000.
    home.StepUntil([] { return SaleManager::Instance() && !SaleManager::Instance()->CurrenSales().empty(); });
    auto& market = *home.World.FindFirst<SocialMarketController>();
    // A copy, because the pushes below may change the list it comes from.
    const SharedModel::Sale known = *SaleManager::Instance()->CurrenSales().front();
    const auto& designs = SharedModel::ItemDesign::AllDesignsList();
    for (int i = 0; i < 5000; ++i) {
        SharedModel::MarketFeedSocketResponse push;
        push.Sale = std::make_shared<SharedModel::Sale>(known);
        // Items take turns through all designs and prices run from 1 to 100, so a search finds a
        // mixture.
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
    // Once for each way of showing the offers; the button at the end of the round switches to the
    // other one.
    for (int view = 0; view < 2; ++view) {
        for (const char* const name : {"a", "e"}) {
            search(name);
            for (int i = 0; i < 50; ++i) home.Frame(0.05);  // until all pictures are there
        }
        int searches = 0;
        // The names take turns so that each search changes the result. The warm-up ended with "e",
        // so the first one here is "a".
        const double searching = Benchmarks::Microseconds([&] { search(++searches % 2 ? "a" : "e"); });
        // The cost of an ordinary frame is taken off, since search contains one.
        slowest = std::max(slowest, searching - Benchmarks::Microseconds([&] { home.Work(); }));
        market.OnViewButtonClicked();
    }
    return slowest / 1000;
}

}  // namespace Orvane2
