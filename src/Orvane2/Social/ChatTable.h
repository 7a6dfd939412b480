#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"
#include "Orvane2/Social/MessageManager.h"

namespace Orvane2 {

class CharacterEntityUI;
class SocialPublicCellViewController;

// The long table in the harbour pub. Whoever spoke last sits there, and the player at the right end; the newest line
// hangs over its speaker. Who was silent longest leaves first.
class ChatTable : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Button>> seats;  // the first is the player's own; a touch opens a card
    Engine::TemplateLink guest;
    Engine::Handle<SocialPublicCellViewController> bubble;
    Engine::Handle<Engine::Object> tail;   // of the bubble: it points down to the speaker
    Engine::Handle<Engine::Object> stage;  // with all of it; where less of it shows, the speaker stays in sight

    void Show(const std::vector<ChatLine>& lines);  // the oldest first
    ChatLine Say(const ChatLine& line);             // gives the one that hung there before
    bool IsCut(const ChatLine& line) const;         // hangs there, but not to its end
    void OnStart() override;
    void OnRectangleChanged() override { TurnToSpeaker(); }
    COMPONENT

private:
    struct Place {
        int UserId = 0;
        std::shared_ptr<SharedModel::ORVSharedUserBase> Who;
        int64_t Spoke = 0;  // counts up
        Engine::Handle<CharacterEntityUI> Figure;
    };
    Place* SeatOf(const ChatLine& line);
    void Sit(Place& place, Engine::Object& seat, const ChatLine& line);
    void TurnToSpeaker();

    std::vector<Place> _places;
    ChatLine _newest;
    int64_t _count = 0;
    size_t _speaker = 0;
};

}  // namespace Orvane2
