#include "Orvane2/Battle/CrewTab.h"

#include <algorithm>

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Battle/Aiming.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Cameras/BattleCameras.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Helpers/SpriteHelper.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/PickedFrame.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/GameLogic/Actions/CrewEffectActions.h"
#include "SharedModel/GameLogic/Actions/OxygenActions.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Layout/Pages.h"
#include "TenvoEngine/Theme.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::Character;

DESCRIBE_COMPONENT(CharacterAbilityUIController, Engine::Component)
    MEMBERS(button, abilityFrameIcon, sign, abilityUIStateController, abilityRechargeProgressBar)
    ACTION(OnSkillClicked)
END

DESCRIBE_COMPONENT(BtCharacterCellController, Engine::Component)
    MEMBERS(characterImage, hpProgressGlow, hpProgressTxt, characterLevelTxt, living, trouble, aim, abilityUIController,
            healthyColor, woundedColor)
END

DESCRIBE_COMPONENT(PickedPerson, Engine::Component)
    MEMBERS(place, head, power)
END

DESCRIBE_COMPONENT(BtCharacterScrollController, Engine::Component)
    MEMBERS(cellTemplate)
END

DESCRIBE_COMPONENT(BattleCrewDrawer, Engine::Component)
    MEMBERS(crew, plate, button)
    ACTION(Toggle)
END

static int FrameNow() { return BattleSceneController::Instance()->BattleFrameHandler().CurrentFrame(); }

// ---- The special power ----

void CharacterAbilityUIController::AssignCharacter(std::shared_ptr<Character> character) {
    _character = std::move(character);
    const SharedModel::AbilityDesign* const ability = _character->GetCharacterAbility();
    if (!ability) return;
    for (const auto& icon : {abilityFrameIcon, sign})
        if (icon) LoadAsset(*icon, GetAbilityIcon(*ability));
}

CharacterAbilityUIState CharacterAbilityUIController::StateNow() const {
    using enum CharacterAbilityUIState;
    if (!_character->GetCharacterAbility()) return Inactive;
    if (_character->CanUseSpecialPower(FrameNow()) && _character->BattleCharacterHp > 0)
        return WhyInVain() ? Unusable : Useable;
    const int battleLength = BattleSceneController::Instance()->GameState().MaxFrameLimit();
    const bool comesBack = _character->AbilityLevel() > 0 && _character->CoolDownFrame() < battleLength;
    return comesBack ? Recharging : Unusable;
}

void CharacterAbilityUIController::Show(bool isPicked) {
    static const Engine::Color dim = *Engine::Color::Parse("Fog");
    const CharacterAbilityUIState state = StateNow();
    if (std::exchange(_state, state) != state) abilityUIStateController->UpdateUIState(static_cast<int>(state));
    const bool isThere = state != CharacterAbilityUIState::Inactive;
    button->SetActive(isThere && isPicked);
    if (sign) {
        sign->Object().SetActive(isThere && !isPicked);
        sign->SetColor(state == CharacterAbilityUIState::Useable ? Engine::Color() : dim);
    }
    const int rested = FrameNow() - _character->FrameCharacterUsedAbility;
    const float part = static_cast<float>(rested) / static_cast<float>(_character->CoolDownFrame());
    abilityRechargeProgressBar->SetFillAmount(state == CharacterAbilityUIState::Unusable ? 0 : part);
}

// Where they are to be. In a duel they go a moment after the order, and whoever is held up goes later.
static int GoalOf(const Character& character) {
    int roomId = character.DesignatedRoomId ? character.DesignatedRoomId : character.TargetRoomId();
    for (const auto& [frame, orders] : character.SetTargetManualCommands)
        if (frame >= FrameNow()) roomId = orders.back().TargetRoomId;
    return roomId;
}

const char* CharacterAbilityUIController::WhyInVain() const {
    const SharedModel::AbilityDesign& power = *_character->GetCharacterAbility();
    const SharedModel::Room* const place = _character->CurrentGridRoom;
    const bool isAtHome = !place || place->ShipId == _character->ShipId;
    if (isAtHome && power.IsForBoarders()) return "This only works aboard the other ship.";
    const bool leadsNowhere = power.Power() == SharedModel::AbilityKey::TELEPORT && _character->TeleportToGrid.X < 0;
    if (leadsNowhere) return "First send them to the other ship.";
    if (power.WorksAnywhere() || !place) return nullptr;
    if (place->Id != GoalOf(*_character)) return "First let them arrive.";
    return place->DisableCount > 0 ? "It has a leak, and is lost for this battle." : nullptr;
}

// Whoever is ready for it and would waste it keeps it, and is told why.
void CharacterAbilityUIController::OnSkillClicked() {
    if (!BattleSceneController::Instance()->TakesOrders()) return;  // one only watches
    if (_state == CharacterAbilityUIState::Useable)
        return BattleSceneController::Instance()->UseCharacterAbilityAction(_character->Id);
    const char* const reason = _character->CanUseSpecialPower(FrameNow()) ? WhyInVain() : nullptr;
    if (!reason) return;
    TenvoEngine::Theme::PlaySound("error");
    TenvoEngine::Hint::Show(*button, SharedModel::Translate(reason));
}

// ---- The cell ----

void BtCharacterCellController::Show(const std::shared_ptr<Character>& character) {
    _character = character;
    characterImage->Show(character);
    characterLevelTxt->SetText(std::to_string(character->Level));
    aim->RegisterAimTargetController(BattleTargetAimType::Character, character->Id);
    abilityUIController->AssignCharacter(character);
}

void BtCharacterCellController::Update() {
    // Before the first frame they have no hit points yet, and would look dead.
    if (BattleSceneController::Instance()->GameState().FrameNumber < 1) return;
    if (std::exchange(_shownHp, _character->BattleCharacterHp) != _character->BattleCharacterHp) ShowHp();
    ShowTrouble();
    abilityUIController->Show(aim->IsPicked());
}

void BtCharacterCellController::ShowHp() {
    constexpr float Wounded = 0.35f, Dimmed = 0.35f;
    float part;
    const std::string text = _character->GetBattleHpText(part);
    hpProgressTxt->SetText(part > 0 ? text : "0");
    hpProgressGlow->SetFillAmount(part);
    hpProgressGlow->SetColor(part < Wounded ? woundedColor : healthyColor);
    living->SetAlpha(part > 0 ? 1 : Dimmed);
}

bool IsShortOfAir(const Character& character) {
    constexpr double early = SharedModel::LeastAir + 0.2;  // while there is time to do something about it
    const SharedModel::Room* const room = character.CurrentGridRoom;
    return room && character.BattleCharacterHp > 0 && SharedModel::AirIn(*room) < early;
}

// The sign of what befalls them, the worst first.
static const char* TroubleOf(const Character& character) {
    if (!character.CurrentGridRoom || character.BattleCharacterHp <= 0) return nullptr;
    if (IsShortOfAir(character)) return "icons/no-air";
    if (character.CurrentGridRoom->Fire > 0) return "icons/flame";
    if (character.Emp > 0) return "icons/spark";
    if (SharedModel::IsFrozen(character)) return "icons/flake";
    return character.Bio > 0 ? "icons/mould" : nullptr;
}

void BtCharacterCellController::ShowTrouble() {
    const char* const sign = TroubleOf(*_character);
    if (std::exchange(_trouble, sign) == sign) return;
    trouble->Object().Parent()->SetActive(sign);
    if (sign) trouble->SetPicture(sign);
}

// ---- Above who is picked ----

void PickedPerson::OnStart() {
    _picked = Selection::Follow(*this, [this] {
        _person = dynamic_cast<CharacterEntityShipBattle*>(Selection::Picked());
        place->SetActive(_person.TryGet());
        if (!_person) return;
        head->Show(_person->CharacterModel());
        power->AssignCharacter(_person->CharacterModel());
    });
}

void PickedPerson::LateUpdate() {
    if (!_person) return;
    power->Show(true);
    constexpr float Head = 0.8f;  // of their height, with some air
    const auto seen = PlaceOnDisplay(*_person, Object());
    if (!seen) return;
    const float size = head->Object().Rectangle().Height;  // on a phone it would hide the room
    if (size > 0) head->Object().SetScale(Engine::Vector3(std::min(seen->Height * Head / size, 1.0f)));
    const auto& lens = *GameScreen::Part<BattleSplitScreenController>()->userCamControllerBattle;
    const float most = Object().ToLocal({0, lens.FreeScreen().Max().y, 0}).y - place->Rectangle().Height;
    place->SetPosition({seen->Center().x, std::min(seen->Y + seen->Height * Head, most), 0});
}

// ---- The crew ----

void BtCharacterScrollController::OnStart() {
    const SharedModel::Ship& ship = *BattleSceneController::Instance()->CurrentUserPlayer().Ship();
    auto& pages = *Object().Get<TenvoEngine::UIPageExpandable>();
    for (const auto& character : SharedModel::Each(ship.Characters)) {
        if (!character->IsOnboard(PlayersShip())) continue;
        auto& cell = cellTemplate->Instantiate<BtCharacterCellController>(pages.mainPageContent.TryGet());
        cell.Show(character);
        _cells.emplace_back(&cell);
    }
    pages.StartPage();
    ShowPicked();
    _picked = Selection::Follow(*this, [this] { ShowPicked(); });
    BattleSceneUIController::Instance()->ShipSwitched.Add([this] { ShowPicked(); });
}

void BtCharacterScrollController::OnRectangleChanged() {
    if (_cells.empty()) return;
    Object().Get<TenvoEngine::UIPageExpandable>()->Refresh();
    ShowPicked();
}

void BtCharacterScrollController::ShowPicked() {
    for (const auto& cell : _cells)
        if (cell->aim->IsPicked()) Object().Get<TenvoEngine::UIPageExpandable>()->GoToElement(cell->Object());
}

// ---- The drawer ----

void BattleCrewDrawer::OnStart() {
    _picked = Selection::Follow(*this, [this] {
        if (const GameEntity* const picked = Selection::Picked())
            _isOpen = dynamic_cast<const CharacterEntityBase*>(picked);
    });
}

void BattleCrewDrawer::Toggle() {
    _isOpen = !_isOpen;
    Selection::Pick(nullptr);
}

void BattleCrewDrawer::Update() {
    const bool isDrawer = button->IsActiveSelf();
    crew->SetActive(_isOpen || !isDrawer);
    plate->SetActive(_isOpen && isDrawer);
}

}  // namespace Orvane2
