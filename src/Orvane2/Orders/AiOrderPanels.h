#pragma once
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Orders/AiOrders.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Engine {
class LayeredImage;
}

namespace Orvane2 {

// A row of the list: when this, do that. A touch on either half changes it.
class AICommandCellController : public TenvoEngine::GenericBasicDataDrivenCellController<SharedModel::AILayout> {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::Label> orderTxt, conditionTypeTxt, actionTypeTxt;
    Engine::Handle<Engine::Image> conditionIcon, actionIcon;
    Engine::Handle<Engine::Object> highlightOverlayImg, moveBtnGlowFocusImg;
    Engine::Handle<Engine::Button> deleteBtn;
    Engine::Handle<Engine::EventTrigger> moveHandle;

    void SetHighlightColor(bool isHighlighted) { highlightOverlayImg->SetActive(isHighlighted); }
    void SetFocusMoveButton(bool isFocused);  // while another row waits for its new place

    void OnConditionClicked();
    void OnActionClicked();
    void OnMoveClicked();
    void OnDeleteClicked();
    void OnWake() override;
    COMPONENT

protected:
    void UpdateUi(const SharedModel::AILayout& order, int index) override;

private:
    int _index = 0;
};

// The orders of a room or a crew member. A row takes another place when its handle is dragged there, or when the
// handles of both are touched one after the other.
class AIMenuPanelProfileView : public TenvoEngine::GenericBasicDataDrivenController<SharedModel::AILayout> {
public:
    void ShowOrders(const OrdersOwner& owner);
    const OrdersOwner& Owner() const { return _owner; }

    void OnAiMoveClick(int index);
    void ResetState();  // nobody waits for a new place
    void BeginDrag(int index, Engine::Vector2 place);
    void Drag(Engine::Vector2 place) { _pointer = place; }
    void EndDrag();

    void Update() override;
    void OnDisable() override { DropRow(); }
    COMPONENT

private:
    AICommandCellController& Row(int index) const;
    void MoveAICommand(int from, int to);
    void FollowPointer();
    void ScrollAtTheEdge();
    void DropRow();

    OrdersOwner _owner;
    int _chosen = -1;                        // by a touch
    int _dragged = -1, _under = -1;          // and the place where it would go now
    Engine::Vector2 _pointer{0};             // in pixels
    Engine::Handle<Engine::Object> _inHand;  // a copy of the row
};

// What a room or a crew member does by itself in battle.
class AIMenuPanelProfile : public TenvoEngine::MenuPanelFullScreen,
                           public IDropdownEntity,
                           public IDropdownCustomEntity {
public:
    static constexpr const char* TemplatePath = "AIMenuPanelProfile";

    // ---- Of the template ----
    Engine::Handle<DropdownEntityController> dropdownEntityController;
    Engine::Handle<AIMenuPanelProfileView> view;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> window;  // of a room, or of a crew member
    Engine::Handle<Engine::LayeredImage> roomImage;
    Engine::Handle<CharacterEntityUI> person;
    Engine::Handle<Engine::Label> countText, copyButtonText, pasteButtonText;
    Engine::Handle<Engine::Button> copyButton, pasteButton;
    Engine::Handle<Engine::Object> ordering, lockedNote;  // one of them: orders can be given, or why they cannot

    void InitAiProfile(const OrdersOwner& owner);
    std::vector<DropdownDataModel> GetDropdownDataModel() override;
    void UpdateSelectionItem(const DropdownDataModel& chosen) override;

    void OnLoadAiChipClicked();
    void OnNewCommandAiClicked();
    void OnCopyAiClicked();
    void OnPasteAiClicked();
    bool IsPasteAiValid() const;

    void OnWake() override;
    void OnDestroy() override { _shown.Cleanup(); }
    COMPONENT

private:
    void UpdateUI();
    void ShowWindow();

    // Whose orders were copied last; also for panels that are opened later.
    inline static OrdersOwner _copiedRoom, _copiedCharacter;
    OrdersOwner& Copied() const { return _owner.Kind == AIEditTarget::Room ? _copiedRoom : _copiedCharacter; }

    ModelUpdateTracker _shown{*this};
    OrdersOwner _owner;
    std::vector<SharedModel::AILayout> _orders;
    bool _isCopied = false, _isPasted = false;  // the buttons say so until the orders change
};

}  // namespace Orvane2
