#pragma once
#include <set>

#include "Engine/Routine.h"
#include "Orvane2/Api/Pushes.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace SharedModel {
struct MessageApiResponseBase;
}

namespace Orvane2 {

// One line of a chat, as all of them show it.
struct SocialChatCellData {
    int MessageId = 0;     // 0 as long as the server has not numbered it
    int SenderUserId = 0;  // 0 where nobody in particular speaks
    SharedModel::Text ChatMessage, SenderName;
    std::string NoticeOf;  // the name in a notice
    SharedModel::DateTime TimStamp;
    std::shared_ptr<SharedModel::ORVSharedUserBase> SharedUser;  // null for a notice
    float CellSize = 0;

    // What was said before names its speaker in full, with their number; what is just being said does not.
    static std::shared_ptr<SocialChatCellData> ToSocialChatCellData(const SharedModel::MessageApiResponseBase& message);
    static std::shared_ptr<SocialChatCellData> Heard(const Push& push);
};
using ChatLine = std::shared_ptr<SocialChatCellData>;

ENUM(ChatKind, Public = 0, Private = 1, Lobby = 2)

struct IMessageReceiver {
    virtual ~IMessageReceiver() = default;
    virtual ChatKind Hears() const = 0;
    virtual void OnNewMessageReceive(const ChatLine& line) = 0;
};

// What was said in public and between friends, as long as the session lasts, and in the lobby since the player came.
// Fleets have their own lines. Nothing of a player whom this one has blocked is told.
class MessageManager : public TenvoEngine::SingletonBehaviour<MessageManager> {
public:
    // Hears each new line of its kind, once, until it ends or is registered no more.
    void RegisterMessageReceiverDelegate(Engine::Handle<IMessageReceiver> receiver);
    bool DeRegisterMessageReceiverDelegate(const IMessageReceiver& receiver);  // false where it was not registered

    std::vector<ChatLine> CurrentPublicChatMessageList();       // the oldest first
    std::vector<ChatLine> CurrentLobbyMessageList();            // likewise
    bool KnowsWhatWasSaid() { return Now().HasPublicHistory; }  // in public, and not only what came since
    // Both give whether the server has answered; what is known stays where it has not.
    Engine::Operation<bool> GetRecentPublicMessages();
    Engine::Operation<std::optional<std::vector<ChatLine>>> GetRecentFriendChatMessages(int friendUserId);

    // Both give the line as the player sees it until the server has pushed it, or null where there is nothing to say.
    // `answered` hears whether the server took it. What it refuses is gone from the talk.
    ChatLine SendChatMessageToChannel(SharedModel::Text channel, SharedModel::Text text,
                                      std::function<void(bool)> answered = {});
    ChatLine SendPrivateChatMessageToUser(int userId, SharedModel::Text text, std::function<void(bool)> answered = {});
    // A connection that breaks takes answers with it, and the game begins anew: what the server never got is said
    // again.
    Engine::Routine SayWhatWasLost();

    // The origin knows it already.
    void OnSocialChatMessageReceived(const IMessageReceiver* origin, const ChatLine& line);
    void OnPrivateChatMessageReceived(const ChatLine& line);

    static bool IsBlocked(const SocialChatCellData& line);
    static std::set<int> BlockedUsers();

    void SingletonAwake() override;
    COMPONENT

private:
    struct Talk {
        std::vector<ChatLine> Lines;
        bool HasHistory = false;
    };
    struct Session {
        std::weak_ptr<SharedModel::ORVUser> Of;
        SharedModel::OrderedMap<int, ChatLine> Public;  // by their ids
        SharedModel::OrderedMap<int, Talk> Private;     // by the other player
        std::vector<ChatLine> Lobby;
        bool HasPublicHistory = false;
    };
    struct Said {
        ChatLine Line;
        std::string Channel;
        int FriendUserId;  // 0 for everybody who listens
    };
    Session& Now();  // that of the signed-in player
    void Answer(const ChatLine& line);
    ChatLine Write(SharedModel::Text text);
    void Tell(ChatKind kind, const ChatLine& line, const IMessageReceiver* origin);
    void Hear(const Push& push);
    void HearOwn(const SharedModel::Text& channel, const ChatLine& line);

    Session _session;
    std::vector<Said> _unanswered;
    std::vector<Engine::Handle<IMessageReceiver>> _messageReceivers;
    Core::Subscription _lines;
};

}  // namespace Orvane2
