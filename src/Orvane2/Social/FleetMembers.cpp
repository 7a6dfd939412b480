#include "Orvane2/Social/FleetMembers.h"

#include <algorithm>
#include <array>
#include <numbers>
#include <numeric>

#include "Engine/Tween.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/UserOptions.h"
#include "Orvane2/Social/UserProfileController.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3, SharedModel::AllianceMembership;

DESCRIBE_COMPONENT(FleetMemberScrollCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(memberProfile, selectionState, frame, plate, answers)
    ACTION(OnApproveClicked)
    ACTION(OnDeclineClicked)
END

DESCRIBE_COMPONENT(FleetMemberScrollViewController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(rankPlates, freePlace)
END

DESCRIBE_COMPONENT(PopUpAllianceMemberOptionUi, PopUpUiAbstract)
    MEMBERS(options)
    ACTION(Choose)
    ACTION(OnInspectClicked)
END

bool IsFleetOfficer() { return SharedModel::AlliancePermissions(Player().AllianceMembership).canEditAlliance; }

// ---- A portrait ----

void FleetMemberScrollCellController::UpdateUi(const FleetMember& member, int) {
    memberProfile->UpdateUI(member);
    frame->SetPicture("Portrait" + std::string(Core::EnumName(member->AllianceMembership)));
}

void FleetMemberScrollCellController::Hang(Vector2 nail, Vector2 size, bool isNamed, bool moves) {
    const FleetMember& member = Data();
    const bool isApplicant = !SharedModel::IsFleetMember(member->AllianceMembership);
    constexpr float below = -25, onThePaper = 12;
    plate->SetActive(isNamed);
    plate->SetPosition({0, isApplicant ? onThePaper : below, 0});
    answers->SetActive(isNamed && isApplicant && IsFleetOfficer());
    Object().SetSize(size);
    const bool isKnown = std::exchange(_hangingUserId, member->UserId) == member->UserId;
    const bool hasRisen = std::exchange(_hangingRank, member->AllianceMembership) != member->AllianceMembership;
    _climb.Stop();
    if (isKnown && moves) _climb = Climb({nail, 0}, hasRisen);
    else Object().SetPosition({nail, 0}), Object().SetRotation({1, 0, 0, 0});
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

// Rails from the top, with the widths of their portraits beside each other; the admirals share theirs. Applicants stand
// on the floor. On a phone there are only portraits, without names, and theirs hang with the others.
static constexpr size_t Rails = 6, LowestRail = 4, Floor = 5;
static constexpr std::array<float, Rails> Widths = {1.2f, 1, 0.96f, 0.92f, 0.8f, 0.8f};
static constexpr float Shape = 1.3f;  // the height of a portrait with its nail

static size_t RailOf(AllianceMembership rank, bool isNamed) {
    const int below = static_cast<int>(AllianceMembership::ViceAdmiral) - static_cast<int>(rank);
    return std::min(static_cast<size_t>(std::max(below, 0)), isNamed ? Floor : LowestRail);
}

void FleetMemberScrollViewController::ReloadCells(const TenvoEngine::ItemList& items) {
    GenericBasicDataDrivenController::ReloadCells(items);
    HangAll(true);
}

void FleetMemberScrollViewController::OnRectangleChanged() {
    if (Initialized()) HangAll(false);
}

Engine::Object& FleetMemberScrollViewController::FreePlace(size_t index) {
    if (index >= _freePlaces.size()) _freePlaces.push_back(&freePlace->Instantiate(contentContainer.TryGet()));
    _freePlaces[index]->SetActive(true);
    return *_freePlaces[index];
}

void FleetMemberScrollViewController::HangAll(bool moves) {
    constexpr float leastNamedHeight = 600, nameHeight = 30, namedStep = 132, answersWidth = 170, plateWidth = 170,
                    mostStep = 2.4f, floorShare = 0.136f, margin = 8, leastTouch = 44, plateInset = 16;
    const Vector2 view = ScrollRect()->ViewSize();
    const bool isNamed = view.y > leastNamedHeight;
    const float left = isNamed ? plateWidth : 0, names = isNamed ? nameHeight : 0;
    const float height = view.y * (isNamed ? 1 - floorShare : 1) - margin;
    const float sum = std::accumulate(Widths.begin(), Widths.begin() + Floor, 0.0f);
    const float unit = (height - names * Floor) / (Shape * sum);

    std::array<std::vector<FleetMemberScrollCellController*>, Rails> rails;
    for (size_t i = 0; i < CellDatas().size(); ++i) {
        auto* const cell = allCells[i]->Get<FleetMemberScrollCellController>();
        cell->OnMemberOptionAction = OnMemberOptionAction;
        rails[RailOf(cell->Data()->AllianceMembership, isNamed)].push_back(cell);
    }
    // Who leads the fleet hangs between the others.
    auto& admirals = rails.front();
    const auto leader = std::ranges::find(admirals, AllianceMembership::FleetAdmiral,
                                          [](const auto* cell) { return cell->Data()->AllianceMembership; });
    if (leader != admirals.end()) {
        auto* const portrait = *leader;
        admirals.erase(leader);
        admirals.insert(admirals.begin() + static_cast<int>(admirals.size() / 2), portrait);
    }

    const auto leastStep = [&](size_t rail) {
        const float width = Widths[rail] * unit;
        return rail == Floor ? width + answersWidth : std::max(width * 1.2f, isNamed ? namedStep : 0);
    };
    float width = view.x;
    for (size_t rail = 0; rail < Rails; ++rail)
        width = std::max(width, left + leastStep(rail) * static_cast<float>(rails[rail].size()));
    if (std::exchange(_width, width) != width) {
        contentContainer->SetSize({width, 0});
        ScrollRect()->SetNormalizedPosition({0.5f, 0});
    }

    const size_t fits = static_cast<size_t>((width - left) / leastStep(LowestRail)), hanging = rails[LowestRail].size();
    const size_t freeInFleet = static_cast<size_t>(std::max(MaxMemberCount - static_cast<int>(CellDatas().size()), 0));
    const size_t freePlaces = std::min(freeInFleet, fits - std::min(fits, hanging));
    for (auto& place : _freePlaces) place->SetActive(false);

    float top = margin;
    for (size_t rail = 0; rail < Rails; ++rail) {
        const Vector2 size = Widths[rail] * unit * Vector2(1, Shape);
        size_t count = rails[rail].size() + (rail == LowestRail ? freePlaces : 0);
        if (rail == 0) count |= 1;  // whoever leads hangs between the lamps
        const float room = (width - left) / static_cast<float>(std::max<size_t>(count, 1));
        const float step = std::max(std::min(room, mostStep * unit), leastStep(rail));
        if (rail == Floor) top = view.y - size.y - margin;
        const auto nail = [&](size_t i) {
            const float fromMiddle = static_cast<float>(i) - static_cast<float>(count - 1) / 2;
            return Vector2((left + width) / 2 + fromMiddle * step - (rail == Floor ? answersWidth / 2 : 0), -top);
        };
        for (size_t i = 0; i < rails[rail].size(); ++i)
            rails[rail][i]->Hang(nail(i), {std::max(size.x, leastTouch), size.y}, isNamed, moves);
        for (size_t i = rails[rail].size(); rail == LowestRail && i < count; ++i) {
            Engine::Object& place = FreePlace(i - rails[rail].size());
            place.SetSize(size);
            place.SetPosition({nail(i), 0});
        }
        const float middle = -top - size.y * 0.57f;
        if (rail == 0)
            rankPlates[0]->SetPosition({plateInset, middle + 18, 0}),
                rankPlates[1]->SetPosition({plateInset, middle - 18, 0});
        else rankPlates[rail + 1]->SetPosition({plateInset, middle, 0});
        top += size.y + names;
    }
}

// The player's own portrait has no commands.
void FleetMemberScrollViewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    const FleetMember member = dynamic_cast<FleetMemberScrollCellController&>(cell).Data();
    TenvoEngine::Theme::PlaySound("RoomSelection");
    if (member->UserId == Player().Id) return;
    const Engine::Object& portrait = cell.Object();
    const Engine::Rectangle& place = portrait.Rectangle();
    auto* const options = PopUpsOver(portrait).ShowPopUpOption<PopUpAllianceMemberOptionUi>(
        portrait.ToWorld({place.Max().x, place.Center().y, 0}), &cell.Object(), PopUpPanelAnchor::Left, false);
    if (!options) return;
    GenericBasicDataDrivenController::CellClicked(cell);
    options->OnMemberOptionAction = OnMemberOptionAction;
    options->Closed = [cell = Engine::Handle<FleetMemberScrollCellController>(
                           &dynamic_cast<FleetMemberScrollCellController&>(cell))] {
        if (cell) cell->SetIsSelected(false);
    };
    options->Show(member);
}

// ---- What can be done about a member ----

void PopUpAllianceMemberOptionUi::Show(const FleetMember& member) {
    _sharedUser = member;
    UpdateUi();
}

void PopUpAllianceMemberOptionUi::UpdateUi() {
    using enum AllianceMemberOption;
    const AllianceMembership own = Player().AllianceMembership, rank = _sharedUser->AllianceMembership;
    const bool commands = IsFleetOfficer() && rank < own, isMember = SharedModel::IsFleetMember(rank);
    const auto button = [this](AllianceMemberOption option) -> Engine::Button& {
        return *options[static_cast<size_t>(option)];
    };
    for (const auto option : {Promote, Demote, Kick}) button(option).Object().SetActive(commands && isMember);
    for (const auto option : {Approve, Decline}) button(option).Object().SetActive(commands && !isMember);
    // They keep their places below the finger of who taps quickly.
    button(Promote).SetInteractable(static_cast<int>(rank) + 1 < static_cast<int>(own));
    button(Demote).SetInteractable(rank > AllianceMembership::Ensign);
}

void PopUpAllianceMemberOptionUi::Choose(int option) {
    const auto chosen = static_cast<AllianceMemberOption>(option);
    OnMemberOptionAction(chosen, _sharedUser);
    if (chosen == AllianceMemberOption::Promote || chosen == AllianceMemberOption::Demote) UpdateUi();
    else OnCloseAction();
}

void PopUpAllianceMemberOptionUi::OnInspectClicked() {
    ShowInspectShip(_sharedUser->UserId);
    OnCloseAction();
}

}  // namespace Orvane2
