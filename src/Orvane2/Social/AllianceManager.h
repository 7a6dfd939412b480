#pragma once
#include "Orvane2/Social/MessageManager.h"

namespace SharedModel {
struct Asset;
}

namespace Orvane2 {

// What is said in the player's fleet and what happens in it, as long as they belong to it. Whoever has only applied
// hears nothing. It also keeps the fleet's record that of the fleet: NotificationType::AllianceUpdate tells whenever
// the player's fleet, or their rank in it, is another one.
class AllianceManager : public TenvoEngine::SingletonBehaviour<AllianceManager> {
public:
    // Of others, and of the player when the server has it. Screens may outlive the manager.
    inline static Core::Event<const ChatLine&> AllianceMessageReceived;

    std::vector<ChatLine> CurrentAllianceMessage();  // the oldest first
    // Gives whether the server has answered; what is known stays where it has not.
    Engine::Operation<bool> GetRecentAllianceMessages();

    static const SharedModel::Asset& GetAllianceIconAsset(int spriteId);  // of a fleet's flag

    void SingletonAwake() override;
    void Update() override;
    COMPONENT

private:
    struct Standing {  // of the player
        int UserId = 0;
        std::optional<int> AllianceId;
        SharedModel::AllianceMembership Rank = SharedModel::AllianceMembership::None;
        bool operator==(const Standing&) const = default;
    };
    void OnAllianceChatMessageReceived(const Push& push);
    void OnAllianceMessageReceived(const Push& push);
    void Add(const ChatLine& line);
    Engine::Routine FollowFleet();
    Engine::Routine TellOfRank();

    Standing _standing;
    SharedModel::OrderedMap<int, ChatLine> _allianceMessages;  // by their ids
    Core::Subscription _lines, _notices;
    std::optional<SharedModel::AllianceMembership> _newRank;  // the player has not read of yet
    Engine::Routine _telling;
};

}  // namespace Orvane2
