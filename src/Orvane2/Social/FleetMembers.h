#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Widgets/PopUpUiController.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// The members of a fleet: a wall of portraits, on which whoever rises hangs higher.
namespace SharedModel {
enum class AllianceMembership : int;
struct ORVSharedUser;
}  // namespace SharedModel

namespace Orvane2 {

class PopUpAllianceMemberOptionUi;
class UUserAllianceMemberProfileController;

using FleetMember = std::shared_ptr<SharedModel::ORVSharedUser>;

ENUM(AllianceMemberOption, Profile = 0, Promote = 1, Demote = 2, Kick = 3, Approve = 4, Decline = 5)
using MemberOptionAction = std::function<void(AllianceMemberOption, const FleetMember&)>;

// Whether the player gives commands in their fleet.
bool IsFleetOfficer();

// A portrait. Its frame tells the rank; applicants are still half in brown paper.
class FleetMemberScrollCellController : public TenvoEngine::GenericBasicDataDrivenCellController<FleetMember> {
public:
    Engine::Handle<UUserAllianceMemberProfileController> memberProfile;
    Engine::Handle<TenvoEngine::MultiUIStateController> selectionState;  // 1 while its commands are open
    Engine::Handle<Engine::Image> frame;
    Engine::Handle<Engine::Object> plate;  // with the name

    // Below its nail. A known portrait moves there, and swings when its rank is another one.
    void Hang(Engine::Vector2 nail, Engine::Vector2 size, bool isNamed, bool moves);
    COMPONENT

protected:
    void EnableSelectionUi(bool selected) override { selectionState->UpdateUIState(selected); }
    void UpdateUi(const FleetMember& member, int index) override;

private:
    Engine::Routine Climb(Engine::Vector3 nail, bool swings);

    int _hangingUserId = 0;
    SharedModel::AllianceMembership _hangingRank{};
    Engine::Routine _climb;
};

// The wall has a rail for each rank, and a floor for applicants. Where a rail is longer than the wall, all of it
// scrolls sideways. Pale wallpaper is a free place.
class FleetMemberScrollViewController : public TenvoEngine::GenericBasicDataDrivenController<FleetMember> {
public:
    std::vector<Engine::Handle<Engine::Object>> rankPlates;  // from the highest rank down to applicants
    Engine::Handle<Engine::Object> lamps;                    // on both sides of whoever leads
    Engine::Handle<Engine::Object> moreOnLeft, moreOnRight;  // buttons where the wall goes on
    Engine::TemplateLink freePlace;
    int MaxMemberCount = 0;
    MemberOptionAction OnMemberOptionAction;

    void ShowWhereMoreHangs();
    void GoAlong(int walls);
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    void OnRectangleChanged() override;
    COMPONENT

protected:
    void ReloadCells(const TenvoEngine::ItemList& items) override;

private:
    void HangAll(bool moves);
    void ShowFreePlaces(size_t count);
    void FollowChosen();
    void Unselect();

    std::vector<Engine::Handle<Engine::Object>> _freePlaces;
    float _width = 0, _view = 0;
    Engine::Handle<PopUpAllianceMemberOptionUi> _options;  // while they are open
};

// What the player can do about a member, beside their portrait.
class PopUpAllianceMemberOptionUi : public PopUpUiAbstract {
public:
    static constexpr const char* TemplatePath = "PopUpAllianceMemberOptionUi";

    Engine::Handle<Engine::Label> nameText;
    std::vector<Engine::Handle<Engine::Button>> options;  // by AllianceMemberOption
    MemberOptionAction OnMemberOptionAction;
    std::function<void()> Closed;

    void Show(const FleetMember& member);
    const FleetMember& Member() const { return _sharedUser; }
    void Choose(int option);
    void OnInspectClicked();
    void OnDestroy() override { Closed(); }
    COMPONENT

private:
    FleetMember _sharedUser;
};

}  // namespace Orvane2
