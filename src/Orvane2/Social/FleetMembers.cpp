#include "Orvane2/Social/FleetMembers.h"

#include <algorithm>
#include <array>
#include <numbers>
#include <numeric>

#include "Engine/Text/AsTyped.h"
#include "Engine/Tween.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/UserOptions.h"
#include "Orvane2/Social/UserProfileController.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Extensions/StringHelper.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3, SharedModel::AllianceMembership;

DESCRIBE_COMPONENT(FleetMemberScrollCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(memberProfile, selectionState, frame, plate)
END

DESCRIBE_COMPONENT(FleetMemberScrollViewController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(rankPlates, lamps, moreOnLeft, moreOnRight, freePlace)
    ACTION(ShowWhereMoreHangs)
    ACTION(GoAlong)
END

DESCRIBE_COMPONENT(PopUpAllianceMemberOptionUi, PopUpUiAbstract)
    MEMBERS(nameText, options)
    ACTION(Choose)
    ACTION(OnInspectClicked)
END

bool IsFleetOfficer() { return SharedModel::AlliancePermissions(Player().AllianceMembership).canEditAlliance; }

// ---- A portrait ----

void FleetMemberScrollCellController::UpdateUi(const FleetMember& member, int index) {
    memberProfile->UpdateUI(member);
    Engine::Label& name = *memberProfile->profileTitle;
    name.SetText(std::to_string(index + 1) + " " + name.Text().Value());
    if (member->UserId == Player().Id)
        name.SetText(ColorHelper::ColorString(name.Text().Value(), *Engine::Color::Parse("Lamp")));
    // A long one is written smaller, and ends before those beside it.
    constexpr float most = 140;
    auto& room = name.Object().GetOrAdd<Engine::LayoutElement>();
    room.PreferredWidth = std::min(name.RoomFor(Engine::Axis::X).Preferred, most);
    room.Refresh();
    frame->SetPicture("Portrait" + std::string(Core::EnumName(member->AllianceMembership)));
}

void FleetMemberScrollCellController::Hang(Vector2 nail, Vector2 size, bool isNamed, bool moves) {
    const FleetMember& member = Data();
    plate->SetActive(isNamed);
    if (!SharedModel::IsFleetMember(member->AllianceMembership)) {
        constexpr float aside = 12;
        plate->SetAnchors({1, 0.5f}, {1, 0.5f}), plate->SetPivot({0, 0.5f});
        plate->SetPosition({aside, 0, 0});
    } else {
        constexpr float below = -25;
        plate->SetAnchors({0.5f, 0}, {0.5f, 0}), plate->SetPivot({0.5f, 0});
        plate->SetPosition({0, below, 0});
    }
    Object().SetSize(size);
    const bool isKnown = std::exchange(_hangingUserId, member->UserId) == member->UserId;
    const bool hasRisen = std::exchange(_hangingRank, member->AllianceMembership) != member->AllianceMembership;
    if (isKnown && moves && Object().Placement().Position == Vector3(nail, 0)) return;
    _climb.Stop();
    if (isKnown && moves) {
        _climb = Climb({nail, 0}, hasRisen);
    } else {
        Engine::Tween::StopAll(Object());
        Object().SetPosition({nail, 0}), Object().SetRotation({1, 0, 0, 0});
    }
}

Engine::Routine FleetMemberScrollCellController::Climb(Vector3 nail, bool swings) {
    constexpr double climbTime = 0.22, swingTime = 0.7;
    constexpr float reach = glm::radians(7.0f), turns = 4 * std::numbers::pi_v<float>;
    co_await Engine::Tween::Position(Object(), nail, climbTime);
    if (!swings) co_return;
    const auto swing = [this](float part) {
        const float angle = reach * std::sin(turns * part) * (1 - part);
        Object().SetRotation(Engine::Quaternion(Vector3(0, 0, angle)));
    };
    co_await Engine::Tween::Value(0, 1, swingTime, swing, &Object()).Ease(Engine::Easing::Linear);
}

// ---- The wall ----

// The admirals share the first rail, and applicants stand on the floor. On a phone there are only portraits, without
// names, and those of applicants hang with the others.
static constexpr size_t RailCount = 6, LowestRail = 4, Floor = 5;
static constexpr float Margin = 8;

struct Rail {
    float Top = 0;
    Vector2 Size{0};                                          // of a portrait with its nail
    float LeastStep = 0, NameWidth = 0;                       // between two portraits, and beside each
    std::vector<FleetMemberScrollCellController*> Portraits;  // from the left
    size_t Places = 0;                                        // also those that are free
};
using Wall = std::array<Rail, RailCount>;

static Wall MeasureWall(Vector2 size, bool isNamed) {
    constexpr std::array<float, RailCount> widths = {1.2f, 1, 0.96f, 0.92f, 0.8f, 0.8f};  // beside each other
    constexpr float shape = 1.3f, nameHeight = 30, nameWidth = 156, lampWidth = 56, besideWidth = 196;
    constexpr float floorShare = 0.136f;
    const float below = isNamed ? nameHeight : 0;
    const float height = size.y * (isNamed ? 1 - floorShare : 1) - Margin - below * Floor;
    const float unit = height / (shape * std::accumulate(widths.begin(), widths.end() - 1, 0.0f));
    Wall wall;
    float top = Margin;
    for (size_t i = 0; i < RailCount; ++i) {
        wall[i].Top = top;
        wall[i].Size = widths[i] * unit * Vector2(1, shape);
        wall[i].LeastStep = std::max(wall[i].Size.x * 1.2f, isNamed ? nameWidth : 0);
        top += wall[i].Size.y + below;
    }
    if (isNamed) wall.front().LeastStep = std::max(nameWidth, wall.front().Size.x + lampWidth);
    wall[Floor].Top = size.y - wall[Floor].Size.y - Margin;
    wall[Floor].NameWidth = besideWidth;
    wall[Floor].LeastStep = wall[Floor].Size.x + besideWidth;
    return wall;
}

static AllianceMembership RankOf(const FleetMemberScrollCellController* portrait) {
    return portrait->Data()->AllianceMembership;
}

static void HangByRank(Wall& wall, std::span<FleetMemberScrollCellController* const> portraits, size_t lowest) {
    for (auto* const portrait : portraits) {
        const int below = static_cast<int>(AllianceMembership::ViceAdmiral) - static_cast<int>(RankOf(portrait));
        wall[std::min(static_cast<size_t>(std::max(below, 0)), lowest)].Portraits.push_back(portrait);
    }
    // Whoever leads hangs in the middle, between the lamps.
    auto& admirals = wall.front().Portraits;
    const auto leader = std::ranges::find(admirals, AllianceMembership::FleetAdmiral, RankOf);
    if (leader != admirals.end()) std::swap(*leader, admirals[admirals.size() / 2]);
    for (Rail& rail : wall) rail.Places = rail.Portraits.size();
    wall.front().Places |= 1;
}

// Each beside the middle of its rail.
static void PlacePlates(const Wall& wall, std::span<const Engine::Handle<Engine::Object>> plates) {
    constexpr float inset = 16, middle = 0.57f, apart = 18;
    for (size_t i = 0; i < plates.size(); ++i) {
        const Rail& rail = wall[i ? i - 1 : 0];
        const float shift = i == 0 ? apart : i == 1 ? -apart : 0;  // two ranks on one rail
        plates[i]->SetPosition({inset, -rail.Top - rail.Size.y * middle + shift, 0});
    }
}

void FleetMemberScrollViewController::ReloadCells(const TenvoEngine::ItemList& items) {
    FollowChosen();
    GenericBasicDataDrivenController::ReloadCells(items);
    HangAll(true);
}

void FleetMemberScrollViewController::OnRectangleChanged() {
    if (Initialized()) HangAll(false);
}

void FleetMemberScrollViewController::HangAll(bool moves) {
    constexpr float leastNamedHeight = 600, platesWidth = 170;
    const Vector2 view = ScrollRect()->ViewSize();
    const bool isNamed = view.y > leastNamedHeight;
    Wall wall = MeasureWall(view, isNamed);
    std::vector<FleetMemberScrollCellController*> portraits;
    for (size_t i = 0; i < CellDatas().size(); ++i)
        portraits.push_back(allCells[i]->Get<FleetMemberScrollCellController>());
    HangByRank(wall, portraits, isNamed ? Floor : LowestRail);

    const bool showsRanks = isNamed && !rankPlates.empty() && rankPlates.front()->IsActive();
    const float left = showsRanks ? platesWidth : 0;
    float width = view.x;
    for (const Rail& rail : wall) width = std::max(width, left + rail.LeastStep * static_cast<float>(rail.Places));
    const bool hasChanged = _width != width || _view != view.x;
    _width = width, _view = view.x;
    if (hasChanged) {
        contentContainer->SetSize({width, 0});
        ScrollRect()->SetNormalizedPosition({0.5f, 0});
    }

    Rail& lowest = wall[LowestRail];
    const auto free = static_cast<size_t>(std::max(MaxMemberCount - static_cast<int>(portraits.size()), 0));
    const auto fitting = lowest.LeastStep > 0 ? static_cast<size_t>((width - left) / lowest.LeastStep) : 0;
    lowest.Places = std::max(lowest.Places, std::min(lowest.Places + free, fitting));
    ShowFreePlaces(lowest.Places - lowest.Portraits.size());

    for (const Rail& rail : wall) {
        constexpr float leastTouch = 44, mostStep = 2.2f;
        const float room = (view.x - left) / static_cast<float>(std::max<size_t>(rail.Places, 1));
        const float step = std::max(std::min(room, mostStep * rail.Size.x), rail.LeastStep);
        const float first = (left + width - step * static_cast<float>(rail.Places - 1) - rail.NameWidth) / 2;
        const auto nail = [&](size_t place) { return Vector2(first + step * static_cast<float>(place), -rail.Top); };
        // Free places are on both sides: the middle is seen first where the wall is long.
        const size_t members = rail.Portraits.size(), before = &rail == &lowest ? (rail.Places - members) / 2 : 0;
        for (size_t i = 0; i < members; ++i)
            rail.Portraits[i]->Hang(nail(before + i), {std::max(rail.Size.x, leastTouch), rail.Size.y}, isNamed, moves);
        if (&rail == &wall.front())  // halfway to their neighbours
            lamps->SetPosition({nail(rail.Places / 2).x, 0, 0}), lamps->SetSize({step, 0});
        if (&rail != &lowest) continue;
        for (size_t i = 0; i < rail.Places - members; ++i) {
            _freePlaces[i]->SetSize(rail.Size);
            _freePlaces[i]->SetPosition({nail(i < before ? i : i + members), 0});
        }
    }
    const float beside = -lowest.Top - lowest.Size.y / 2;
    moreOnLeft->SetPosition({left, beside, 0});
    moreOnRight->SetPosition({view.x, beside, 0});
    PlacePlates(wall, rankPlates);
    ShowWhereMoreHangs();
}

void FleetMemberScrollViewController::ShowWhereMoreHangs() {
    const float hidden = _width - ScrollRect()->ViewSize().x, onLeft = ScrollRect()->NormalizedPosition().x * hidden;
    moreOnLeft->SetActive(onLeft > 1);
    moreOnRight->SetActive(hidden - onLeft > 1);
}

void FleetMemberScrollViewController::GoAlong(int walls) {
    constexpr double time = 0.3;
    constexpr float part = 0.8f;  // so that one sees where one was
    const float view = ScrollRect()->ViewSize().x, from = ScrollRect()->NormalizedPosition().x;
    const float to = std::clamp(from + static_cast<float>(walls) * part * view / (_width - view), 0.0f, 1.0f);
    Engine::Tween::Value(
        from, to, time, [this](float place) { ScrollRect()->SetNormalizedPosition({place, 0}); }, &Object());
}

void FleetMemberScrollViewController::ShowFreePlaces(size_t count) {
    while (_freePlaces.size() < count) _freePlaces.push_back(&freePlace->Instantiate(contentContainer.TryGet()));
    for (size_t i = 0; i < _freePlaces.size(); ++i) _freePlaces[i]->SetActive(i < count);
}

// Commands stay open for whom they are about, unless that is nobody of the fleet any more.
void FleetMemberScrollViewController::FollowChosen() {
    if (!_options) return;
    const auto members = CellDatas();
    const auto chosen = std::ranges::find(members, _options->Member());
    if (chosen != members.end()) CurSelectedIndex = static_cast<int>(chosen - members.begin());
    else _options->OnCloseAction();
}

void FleetMemberScrollViewController::Unselect() {
    if (const auto* const cell = GetCellAtDataIndex(std::exchange(CurSelectedIndex, -1)))
        cell->Get<FleetMemberScrollCellController>()->SetIsSelected(false);
}

// The player's own portrait has no commands.
void FleetMemberScrollViewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    const FleetMember member = dynamic_cast<FleetMemberScrollCellController&>(cell).Data();
    if (member->UserId == Player().Id) return void(TenvoEngine::Theme::PlaySound("error"));
    const Engine::Object& portrait = cell.Object();
    const Engine::Rectangle& place = portrait.Rectangle();
    auto* const options = PopUpsOver(portrait).ShowPopUpOption<PopUpAllianceMemberOptionUi>(
        portrait.ToWorld({place.Max().x, place.Center().y, 0}), &cell.Object(), PopUpPanelAnchor::Left, false);
    if (!options) return;
    GenericBasicDataDrivenController::CellClicked(cell);
    options->OnMemberOptionAction = OnMemberOptionAction;
    options->Closed = [list = Engine::Handle<FleetMemberScrollViewController>(this)] {
        if (list) list->Unselect();
    };
    _options = options;
    options->Show(member);
}

// ---- What can be done about a member ----

void PopUpAllianceMemberOptionUi::Show(const FleetMember& member) {
    using enum AllianceMemberOption;
    _sharedUser = member;
    nameText->SetText(Engine::AsTyped(TenvoEngine::GetUserNameNoNumber(member->UserName.Value())));
    const AllianceMembership rank = member->AllianceMembership;
    const bool commands = IsFleetOfficer() && rank < Player().AllianceMembership,
               isMember = SharedModel::IsFleetMember(rank);
    const auto offer = [this](AllianceMemberOption option, bool isOffered) {
        options[static_cast<size_t>(option)]->Object().SetActive(isOffered);
    };
    for (const auto option : {Promote, Kick}) offer(option, commands && isMember);
    offer(Demote, commands && rank > AllianceMembership::Ensign);
    for (const auto option : {Approve, Decline}) offer(option, commands && !isMember);
}

// Ranks go up and down by several taps.
void PopUpAllianceMemberOptionUi::Choose(int option) {
    const auto chosen = static_cast<AllianceMemberOption>(option);
    OnMemberOptionAction(chosen, _sharedUser);
    if (chosen != AllianceMemberOption::Promote && chosen != AllianceMemberOption::Demote) OnCloseAction();
}

void PopUpAllianceMemberOptionUi::OnInspectClicked() {
    ShowInspectShip(_sharedUser->UserId);
    OnCloseAction();
}

}  // namespace Orvane2
