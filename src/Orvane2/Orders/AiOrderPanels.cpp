#include "Orvane2/Orders/AiOrderPanels.h"

#include <fmt/format.h>

#include <algorithm>

#include "Engine/World.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Orders/AiOrderEditor.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Rooms/RoomUI.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3;
using SharedModel::AILayout, SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::Theme;

DESCRIBE_COMPONENT(AICommandCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(orderTxt, conditionTypeTxt, actionTypeTxt, conditionIcon, actionIcon, highlightOverlayImg,
            moveBtnGlowFocusImg, deleteBtn, moveHandle)
    ACTION(OnConditionClicked)
    ACTION(OnActionClicked)
    ACTION(OnMoveClicked)
    ACTION(OnDeleteClicked)
END

DESCRIBE_COMPONENT(AIMenuPanelProfileView, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(AIMenuPanelProfile, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(dropdownEntityController, view, window, roomImage, person, countText, copyButtonText, pasteButtonText,
            copyButton, pasteButton, ordering, lockedNote)
    ACTION(OnLoadAiChipClicked)
    ACTION(OnNewCommandAiClicked)
    ACTION(OnCopyAiClicked)
    ACTION(OnPasteAiClicked)
END

static void OpenAiProfile(const OrdersOwner& owner) {
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<AIMenuPanelProfile>(
        [&](AIMenuPanelProfile& panel) { panel.InitAiProfile(owner); });
}

void OpenRoomAiMenuPanel(int roomId) { OpenAiProfile({AIEditTarget::Room, roomId}); }

void OpenCharacterAiMenuPanel(int characterId) {
    const SharedModel::Character* const member = PlayersShip().GetCharacter(characterId);
    if (!member || !member->IsBorrowedCrew()) return OpenAiProfile({AIEditTarget::Character, characterId});
    AlertController::ShowBasicAlert("AI Profile", "You cannot set AI profile for borrowed crew.");
    Selection::Pick(nullptr);
}

// The ship has no room for so many orders; the player is told.
static bool IsBeyondMaximumAICommands(const OrdersOwner& owner, size_t orders) {
    if (static_cast<int>(orders) <= MaximumOrdersOf(owner)) return false;
    AlertController::ShowBasicAlert("Reached maximum AI commands!",
                                    "You have reached the maximum of number AI that can be created!.");
    return true;
}

// ---- A row ----

static AIMenuPanelProfileView& ListOf(const AICommandCellController& row) {
    return *row.Object().GetInParents<AIMenuPanelProfileView>();
}

void AICommandCellController::OnWake() {
    using enum Engine::PointerAction;
    moveHandle->Add(BeginDrag, [this](Engine::PointerEvent& event) { ListOf(*this).BeginDrag(_index, event.Place); });
    moveHandle->Add(Drag, [this](Engine::PointerEvent& event) { ListOf(*this).Drag(event.Place); });
    moveHandle->Add(EndDrag, [this](Engine::PointerEvent&) { ListOf(*this).EndDrag(); });
}

void AICommandCellController::UpdateUi(const AILayout& order, int index) {
    const auto& condition = SharedModel::OrBlank(order.ConditionType());
    const auto& action = SharedModel::OrBlank(order.ActionType());
    _index = index;
    orderTxt->SetText(std::to_string(index + 1));
    conditionTypeTxt->SetText(condition.ConditionTypeName);
    actionTypeTxt->SetText(action.ActionTypeName);
    ShowIcon(*conditionIcon, ChoiceOf(condition));
    ShowIcon(*actionIcon, ChoiceOf(action));
}

void AICommandCellController::SetFocusMoveButton(bool isFocused) {
    moveBtnGlowFocusImg->SetActive(isFocused);
    deleteBtn->SetInteractable(!isFocused);
}

void AICommandCellController::OnConditionClicked() {
    ListOf(*this).ResetState();
    AIMenuPanelEditor::Edit(ListOf(*this).Owner(), _index, AIEditState::Condition);
}

void AICommandCellController::OnActionClicked() {
    ListOf(*this).ResetState();
    AIMenuPanelEditor::Edit(ListOf(*this).Owner(), _index, AIEditState::Action);
}

void AICommandCellController::OnMoveClicked() {
    Theme::PlaySound("locked");
    ListOf(*this).OnAiMoveClick(_index);
}

// Its row may be gone by the answer, and the order stand in another one.
static Engine::Routine Delete(OrdersOwner owner, std::vector<AILayout> before, int index) {
    if (!co_await AlertController::ShowConfirmedAlert("Delete AI Command?",
                                                      "Are you sure you want to delete this AI command?"))
        co_return;
    if (const auto place = PlaceNow(owner, before, index)) RemoveOrder(owner, *place);
}

void AICommandCellController::OnDeleteClicked() {
    Theme::PlaySound("locked");
    const std::span<const AILayout> shown = ListOf(*this).CellDatas();
    Delete(ListOf(*this).Owner(), {shown.begin(), shown.end()}, _index);
}

// ---- The list ----

static bool AreAlike(std::span<const AILayout> orders, std::span<const AILayout> others) {
    return std::ranges::equal(orders, others, SayTheSame);
}

// The ship changes often: a row that is on its way stays in the hand.
void AIMenuPanelProfileView::ShowOrders(const OrdersOwner& owner) {
    std::vector<AILayout> orders = OrdersInBattle(owner);
    if (owner == _owner && AreAlike(CellDatas(), orders)) return;
    DropRow();  // it may be another one now
    _owner = owner;
    ResetState();
    UpdateData(std::move(orders));
}

AICommandCellController& AIMenuPanelProfileView::Row(int index) const {
    return *GetCellAtDataIndex(index)->Get<AICommandCellController>();
}

void AIMenuPanelProfileView::ResetState() {
    _chosen = -1;
    for (const auto& cell : allCells) {
        if (!cell) continue;
        auto* const row = cell->Get<AICommandCellController>();
        row->SetHighlightColor(false);
        row->SetFocusMoveButton(false);
    }
}

void AIMenuPanelProfileView::OnAiMoveClick(int index) {
    const int chosen = _chosen;
    ResetState();
    if (chosen >= 0 && chosen != index) return MoveAICommand(chosen, index);
    if (chosen == index) return;
    _chosen = index;
    Row(index).SetHighlightColor(true);
    for (int i = 0; i < _cellDatas.Count(); ++i) Row(i).SetFocusMoveButton(true);
}

void AIMenuPanelProfileView::MoveAICommand(int from, int to) {
    if (from != to) MoveOrder(_owner, from, to);
    ShowOrders(_owner);
    Engine::Tween::Pulse(Row(to).Object(), 1.03f, 0.15);
}

void AIMenuPanelProfileView::BeginDrag(int index, Vector2 place) {
    ResetState();
    DropRow();
    _dragged = _under = index;
    _pointer = place;
    const Engine::Object& row = Row(index).Object();
    _inHand = &cellTemplate->Instantiate(&Object());
    _inHand->SetAnchors(Vector2(0.5f), Vector2(0.5f));
    _inHand->SetSize(row.Rectangle().Size());
    auto* const copy = _inHand->Get<AICommandCellController>();
    copy->UpdateCell(_cellDatas[index], index);
    copy->SetHighlightColor(true);
    Row(index).SetHighlightColor(true);
}

void AIMenuPanelProfileView::Update() {
    if (_dragged < 0) return;
    FollowPointer();
    ScrollAtTheEdge();
}

// The row itself already stands where it would go.
void AIMenuPanelProfileView::FollowPointer() {
    const Vector2 center = Object().Rectangle().Center();
    _inHand->SetPosition({0, Engine::Pointers::PointOn(Object(), _pointer).y - center.y, 0});
    for (int i = 0; i < _cellDatas.Count(); ++i) {
        const Engine::Object& row = Row(i).Object();
        const Engine::Rectangle bounds = Engine::ScreenBounds(row);
        if (_pointer.y < bounds.Y || _pointer.y >= bounds.Max().y || row.SiblingIndex() == _under) continue;
        _under = row.SiblingIndex();
        Row(_dragged).Object().SetSiblingIndex(_under);
        return static_cast<void>(Theme::PlaySound("RoomSelection"));
    }
}

// The farther the pointer is beyond the list, the faster it scrolls.
void AIMenuPanelProfileView::ScrollAtTheEdge() {
    constexpr float Speed = 16;  // parts of that way in a second
    Engine::ScrollView* const scroll = ScrollRect();
    const Engine::Rectangle bounds = Engine::ScreenBounds(Object());
    const float beyond = std::max(_pointer.y - bounds.Max().y, 0.0f) + std::min(_pointer.y - bounds.Y, 0.0f);
    const float range = scroll->ContentSize().y - scroll->ViewSize().y;
    if (beyond == 0 || range <= 0) return;
    const float step = beyond * Speed * static_cast<float>(Engine::World::Current().FrameTime()) / range;
    Vector2 position = scroll->NormalizedPosition();
    position.y = std::clamp(position.y + step, 0.0f, 1.0f);
    scroll->SetNormalizedPosition(position);
}

void AIMenuPanelProfileView::EndDrag() {
    const int from = _dragged, to = _under;
    if (from < 0) return;
    DropRow();
    Theme::PlaySound("Click");
    MoveAICommand(from, to);
    Theme::PlaySound("locked");
}

void AIMenuPanelProfileView::DropRow() {
    const int row = std::exchange(_dragged, -1);
    if (row < 0) return;
    if (_inHand) _inHand->Destroy();
    if (!GetCellAtDataIndex(row)) return;
    Row(row).Object().SetSiblingIndex(row);
    Row(row).SetHighlightColor(false);
}

// ---- The panel ----

void AIMenuPanelProfile::OnWake() {
    MenuPanelFullScreen::OnWake();
    dropdownEntityController->RegisterDropdownDelegate(this);
    _shown.AddTracker(DataController::Instance()->Ship(), [this] { UpdateUI(); });
}

void AIMenuPanelProfile::InitAiProfile(const OrdersOwner& owner) {
    _owner = owner;
    dropdownEntityController->UpdateSelectionEntity(owner.Id, true);
    ShowWindow();
    UpdateUI();
}

static bool CanHaveOrders(const SharedModel::Room& room) {
    const SharedModel::RoomDesign& design = room.Design();
    return design.RoomType != SharedModel::RoomType::Reactor &&
           (design.MaxPowerGenerated > 0 || design.MaxSystemPower > 0);
}

std::vector<DropdownDataModel> AIMenuPanelProfile::GetDropdownDataModel() {
    std::vector<DropdownDataModel> choices;
    for (const auto& place : PlayersShip().ActiveLayout()->DeployedRooms()) {
        if (_owner.Kind == AIEditTarget::Character) {
            for (const auto& [id, layout] : place->CharacterLayouts)
                if (const SharedModel::Character* const member = PlayersShip().GetCharacter(id);
                    member && !member->IsBorrowedCrew())
                    choices.push_back(GetCharacterDropdownData(*member));
        } else if (const SharedModel::Room* const room = PlayersShip().GetRoom(place->Id);
                   room && place->RoomLayoutStatus != SharedModel::RoomStatus::Building && CanHaveOrders(*room)) {
            choices.push_back(GetRoomDropdownDataModel(*room));
        }
    }
    return choices;
}

void AIMenuPanelProfile::UpdateSelectionItem(const DropdownDataModel& chosen) {
    _owner.Id = chosen.TargetId;
    _isCopied = _isPasted = false;
    ShowWindow();
    UpdateUI();
}

void AIMenuPanelProfile::ShowWindow() {
    window->UpdateUIState(_owner.Kind == AIEditTarget::Room ? 0 : 1, true);
    if (const SharedModel::Room* const room = _owner.Room()) ShowRoom(*roomImage, room->Design());
    if (const auto member = _owner.Character()) person->Show(member);
}

void AIMenuPanelProfile::UpdateUI() {
    const std::vector<AILayout>* const orders = OrdersOf(_owner);
    if (!orders) return CloseMenu();
    view->ShowOrders(_owner);
    const bool canOrder = FollowsOrders(_owner);
    auto& list = view->Object().GetOrAdd<Engine::CanvasGroup>();
    list.IsInteractable = canOrder;
    list.SetAlpha(canOrder ? 1 : 0.6f);
    ordering->SetActive(canOrder);
    lockedNote->SetActive(!canOrder);
    countText->SetText(fmt::format("{}<color=Fog>/{}</color>", orders->size(), MaximumOrdersOf(_owner)));
    if (!AreAlike(_orders, *orders)) _isCopied = _isPasted = false;
    _orders = *orders;
    copyButton->SetInteractable(!_isCopied);
    copyButtonText->SetText(Translate(_isCopied ? "Copied" : "Copy AI"));
    pasteButton->Object().SetActive(IsPasteAiValid());
    pasteButton->SetInteractable(!_isPasted);
    pasteButtonText->SetText(Translate(_isPasted ? "Pasted" : "Paste AI"));
}

void AIMenuPanelProfile::OnLoadAiChipClicked() {
    AlertController::ShowBasicAlert("Oops", "This feature is not available yet. Please wait for the next update.");
    view->ResetState();
}

// An order of the crew goes on waiting for its new place.
void AIMenuPanelProfile::OnNewCommandAiClicked() {
    if (_owner.Kind == AIEditTarget::Room) view->ResetState();
    if (!IsBeyondMaximumAICommands(_owner, OrdersOf(_owner)->size() + 1)) AIMenuPanelEditor::Create(_owner);
}

void AIMenuPanelProfile::OnCopyAiClicked() {
    view->ResetState();
    if (OrdersOf(_owner)->empty())
        AlertController::ShowBasicAlert(
            "No AI Commands",
            Translate(_owner.Kind == AIEditTarget::Room ? "Room has no AI commands to make copy!"
                                                        : "Character has no AI commands to make copy!"));
    else Copied() = _owner, _isCopied = true;
    UpdateUI();
}

// What was copied may have left the ship since, and another kind of room may do nothing of it.
bool AIMenuPanelProfile::IsPasteAiValid() const {
    SharedModel::ClientData& client = *SharedModel::Services().Client;
    if (_owner.Kind == AIEditTarget::Room && client.StationLogin() && !client.User()->AlliancePermissions().canEditAI)
        return false;
    return Copied().Kind != AIEditTarget::None && Copied() != _owner && !OrdersToCopy(Copied(), _owner).empty();
}

void AIMenuPanelProfile::OnPasteAiClicked() {
    view->ResetState();
    if (!IsPasteAiValid() || IsBeyondMaximumAICommands(_owner, OrdersToCopy(Copied(), _owner).size())) return;
    CopyOrders(Copied(), _owner);
    _orders = *OrdersOf(_owner);
    _isPasted = true;
    UpdateUI();
}

}  // namespace Orvane2
