#include "Orvane2/Social/ChatTable.h"

#include <algorithm>
#include <ranges>

#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/ChatLines.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(ChatTable, Engine::Component)
    MEMBERS(seats, guest, bubble, tail, stage)
END

void ChatTable::OnStart() {
    for (size_t i = 0; i < seats.size(); ++i)
        seats[i]->Clicked.Add([this, i] {
            if (_places.at(i).Who) OpenPlayerCard(_places[i].Who, seats[i]->Object());
        });
}

void ChatTable::Show(const std::vector<ChatLine>& lines) {
    _places.resize(seats.size());
    bubble->Object().SetActive(!lines.empty());
    // The player, and those who spoke last: each once, and no more than there are seats for.
    std::vector<ChatLine> speakers;
    const auto hasSeat = [&](int userId) {
        return std::ranges::count(speakers, userId, [](const ChatLine& line) { return line->SenderUserId; }) > 0;
    };
    size_t free = seats.size() - 1;
    for (const ChatLine& line : lines | std::views::reverse) {
        const bool isOwn = line->SenderUserId == Player().Id;
        if (hasSeat(line->SenderUserId) || (!isOwn && !free)) continue;
        if (!isOwn) --free;
        speakers.push_back(line);
    }
    for (Place& place : _places) {
        if (hasSeat(place.UserId)) continue;
        if (place.Figure) place.Figure->Object().Destroy();
        place = {};
    }
    _newest = nullptr;
    for (auto line = speakers.rbegin(); line != speakers.rend(); ++line) Say(*line);
}

ChatTable::Place* ChatTable::SeatOf(const ChatLine& line) {
    if (line->SenderUserId == Player().Id) return &_places.front();
    const std::span guests = std::span(_places).subspan(1);
    const auto known = std::ranges::find(guests, line->SenderUserId, &Place::UserId);
    return &*(known != guests.end() ? known : std::ranges::min_element(guests, {}, &Place::Spoke));
}

ChatLine ChatTable::Say(const ChatLine& line) {
    if (!line->SharedUser || _places.size() < 2) return line;
    Place& place = *SeatOf(line);
    const auto seat = static_cast<size_t>(&place - _places.data());
    if (std::exchange(place.UserId, line->SenderUserId) != line->SenderUserId || !place.Figure)
        Sit(place, seats[seat]->Object(), line);
    else
        place.Figure->Object().GetInChildren<CharacterAtlasController>(true)->SetSkeletonAnimation(
            "Talking", {.AnimationLoop = false, .TrackIndex = 3});
    place.Who = line->SharedUser;
    place.Spoke = ++_count;
    _speaker = seat;
    bubble->Object().SetActive(true);
    bubble->SetData(TenvoEngine::ItemList(std::vector{line})[0]);
    TurnToSpeaker();
    return std::exchange(_newest, line);
}

bool ChatTable::IsCut(const ChatLine& line) const { return _newest == line && bubble->chatText->Layout().IsCramped(); }

// Whoever sat there makes room.
void ChatTable::Sit(Place& place, Engine::Object& seat, const ChatLine& line) {
    constexpr double Time = 0.4;
    const auto person = LeaderOf(*line->SharedUser);
    if (place.Figure) place.Figure->Object().Destroy();
    place.Figure = nullptr;
    if (!person) return;
    place.Figure = &guest->Instantiate<CharacterEntityUI>(&seat);
    place.Figure->Show(person);
    Engine::Object& body = place.Figure->Object();
    const Engine::Vector3 at = body.Placement().Position;
    body.SetPosition(at - Engine::Vector3(0, seat.Rectangle().Height, 0));
    Engine::Tween::Position(body, at, Time);
}

// The bubble stays within its place, and its tail follows the speaker. Over the player's own seat, which is beside that
// place, there is room for it too.
void ChatTable::TurnToSpeaker() {
    if (_speaker >= seats.size()) return;
    const Engine::Object& seat = seats[_speaker]->Object();
    const float hidden = stage->Rectangle().Width - stage->Parent()->Rectangle().Width;
    const Engine::Placement& place = seat.Placement();
    const float at = (place.AnchorMin.x + place.AnchorMax.x) / 2 * stage->Rectangle().Width;
    const float left = std::clamp(at - stage->Parent()->Rectangle().Width / 2, 0.0f, std::max(0.0f, hidden));
    stage->SetPosition({-left, stage->Placement().Position.y, 0});

    constexpr float Most = 560, Edge = 40;
    Engine::Object& words = bubble->Object();
    const Engine::Object& room = *words.Parent();
    const Engine::Rectangle& space = room.Rectangle();
    const float speaker = room.ToLocal(seat.WorldPosition()).x, width = std::min(Most, space.Width);
    const float end = speaker > space.Max().x ? speaker + Edge : space.Max().x;
    const float first = space.X + width / 2, x = std::clamp(speaker, first, std::max(first, end - width / 2));
    words.SetSize({width, words.Placement().Size.y});
    words.SetPosition({x - space.Center().x, words.Placement().Position.y, 0});
    const float reach = std::max(0.0f, width / 2 - Edge);  // before the first layout there is no room yet
    tail->SetPosition({std::clamp(speaker - x, -reach, reach), tail->Placement().Position.y, 0});
}

}  // namespace Orvane2
