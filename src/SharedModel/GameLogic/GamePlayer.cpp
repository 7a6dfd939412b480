#include "SharedModel/GameLogic/GamePlayer.h"

#include <algorithm>

#include "SharedModel/GameLogic/AICandidates.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

DESCRIBE(BattleShipDetail)
    MEMBERS(Ship, BattleShip, User, GroundBattleCharacters)
    MEMBER(GroundBattleCharacterLayouts, Key("gbCharacterLayouts"))
    MEMBER(AllItems)
END

// ---- What a side brings ----

static void AddBattleAI(RoomLayout& layout, int conditionTypeId, int actionTypeId) {
    std::vector<AILayout>& commands = *layout.BattleAILayouts;
    commands.push_back({static_cast<int>(commands.size()), conditionTypeId, actionTypeId});
}

// Which AI commands a room follows: those of the player where a command room stands, else those of its design. A layout
// may also keep its own crew's commands out of the battle.
static void ChooseBattleAI(const Ship& ship, RoomLayout& layout, bool withoutPlayersOwn, bool hasCommandRoom) {
    layout.BattleAILayouts.emplace();
    const Room* room = ship.GetRoom(layout.Id);
    if (withoutPlayersOwn) {
        if (!room) return;
        for (const AILayout& command : layout.AILayouts) {
            const ActionType* action = command.ActionType();
            const bool isLeftOut = action && (action->ActionTypeCategory == ActionTypeCategory::SetPower ||
                                              action->ActionTypeCategory == ActionTypeCategory::Target);
            if (room->RoomType() == RoomType::Oxygen || !isLeftOut)
                AddBattleAI(layout, command.ConditionTypeId, command.ActionTypeId);
        }
    } else if (hasCommandRoom) {
        layout.BattleAILayouts = layout.AILayouts;
    } else if (room) {
        layout.BattleAILayouts = RoomDesignAction::DefaultCommands(room->RoomDesignId);
    }
}

std::vector<std::shared_ptr<BattleShipDetail>> BattleShipDetail::CreateShipBattleDetail(
    const std::vector<std::shared_ptr<SharedModel::BattleShip>>& battleShips,
    const std::vector<std::shared_ptr<SharedModel::Ship>>& ships) {
    std::vector<std::shared_ptr<BattleShipDetail>> details;
    for (const auto& battleShip : battleShips) {
        const auto source =
            std::ranges::find_if(ships, [&](const auto& ship) { return ship->Id == battleShip->ShipId; });
        if (source == ships.end())
            throw Core::ArgumentError("There is no ship " + std::to_string(battleShip->ShipId) + " for the battle");
        auto detail = std::make_shared<BattleShipDetail>();
        detail->Ship = (*source)->BattleClone();
        detail->BattleShip = battleShip;
        if ((*source)->User) detail->User = (*source)->User->HideSensitiveInfo();
        if (detail->User) detail->Ship->KeepUser(detail->User);
        if (!detail->Ship->ActiveLayout())
            throw Core::ArgumentError("The ship " + std::to_string(battleShip->ShipId) + " has no layout");
        const SharedModel::ShipLayout& active = *detail->Ship->ActiveLayout();
        const bool hasCommandRoom = detail->Ship->HasRoomOfType(RoomType::Command);
        for (const auto& [roomId, layout] : active.Json->RoomLayouts)
            ChooseBattleAI(*detail->Ship, *layout, active.DisablePlayerMissionInBattle, hasCommandRoom);
        details.push_back(std::move(detail));
    }
    return details;
}

std::shared_ptr<BattleShipDetail> BattleShipDetail::CreateGroundBattleDetail(
    std::shared_ptr<SharedModel::BattleShip> battleShip, const SharedModel::Ship& ship,
    std::vector<std::vector<std::shared_ptr<Character>>> waves) {
    if (!battleShip->UserId) throw Core::InvalidOperationError("A ground battle needs the id of its player");
    auto detail = std::make_shared<BattleShipDetail>();
    detail->GroundBattleCharacterLayouts = std::make_shared<OrderedMap<int, std::shared_ptr<CharacterLayout>>>();
    for (const auto& wave : waves)
        for (const std::shared_ptr<Character>& character : wave)
            if (const CharacterLayout* layout = ship.GetCharacterLayout(character->Id))
                detail->GroundBattleCharacterLayouts->TryAdd(character->Id, std::make_shared<CharacterLayout>(*layout));
    detail->User = std::make_shared<ORVUser>();
    detail->User->Id = *battleShip->UserId;
    detail->User->UserName = battleShip->UserName;
    detail->GroundBattleCharacters =
        std::make_shared<std::vector<std::vector<std::shared_ptr<Character>>>>(std::move(waves));
    detail->AllItems =
        ship.Items ? std::make_shared<std::vector<std::shared_ptr<Item>>>(*ship.Items) : MakeList<Item>();
    detail->BattleShip = std::move(battleShip);
    return detail;
}

bool BattleShipDetail::IsDataEnough(BattleType battleType) const {
    return User && BattleShip &&
           (battleType == BattleType::GroundBattle ? GroundBattleCharacters != nullptr : Ship != nullptr);
}

// ---- Sides ----

DateTime GamePlayerBase::Now() const { return State ? State->Now() : Core::Clock::UtcNow(); }
Text GamePlayerBase::UserName() const {
    return BattleShipDetail && BattleShipDetail->BattleShip ? BattleShipDetail->BattleShip->UserName : Text();
}

int GamePlayer::PowerLeft() const {
    if (!_powerLeft) _powerLeft = Ship()->PowerLeft();
    return *_powerLeft;
}

const std::vector<Character*>& GamePlayer::CrewNow() {
    _crewNow.clear();
    for (const std::shared_ptr<Character>& character : Each(Ship()->Characters)) _crewNow.push_back(character.get());
    return _crewNow;
}

bool GamePlayer::IsBoarded() const {
    if (!_isBoarded)
        _isBoarded = std::ranges::any_of(
            *Ship()->Rooms, [](const auto& room) { return !room->EnemyBothCurrentTargetCharacters.empty(); });
    return *_isBoarded;
}

const RoomList& GamePlayer::RoomsForBoarders(const ActionType& action) const {
    if (const RoomList* const kept = _roomsForBoarders.Find(&action)) return *kept;
    return _roomsForBoarders.Set(&action, AICandidates::ListRoomsForBoarder(nullptr, *Ship(), action));
}

Command GamePlayerBase::AddCommand(Command command) {
    using enum BattleCommandType;
    if (command.CommandType <= None || command.CommandType == SelectCharacter ||
        command.CommandType > ChangeGroundBattlePosition)
        throw Core::ArgumentError("Such a command cannot be given in a battle");
    if (command.CommandType == ChangeGroundBattlePosition)
        if (const Character* character = TryGetCharacter(command.CharacterId)) command.Frame = character->FrameToAction;
    if (State) command.Frame = std::max(command.Frame, State->FrameNumber + 1);
    File(command);
    return command;
}

void GamePlayerBase::File(const Command& command) {
    const SharedModel::Ship* const ship = BattleShipDetail->Ship.get();  // none on the ground
    Room* const room = ship && command.RoomId > 0 ? TryGetRoom(command.RoomId) : nullptr;
    Character* const character = command.CharacterId > 0 ? TryGetCharacter(command.CharacterId) : nullptr;
    const auto file = [&](auto* owner, FrameCommands std::remove_pointer_t<decltype(owner)>::* commands) {
        if (owner) (owner->*commands)[command.Frame].push_back(command);
    };
    switch (command.CommandType) {
        case BattleCommandType::SetPower: return file(room, &Room::SetPowerManualCommands);
        case BattleCommandType::SetItem: return file(room, &Room::SetItemManualCommands);
        case BattleCommandType::SetDoorStates: return file(room, &Room::SetDoorStateManualCommands);
        case BattleCommandType::UseSpecialPower: return file(character, &Character::UseSpecialPowerManualCommands);
        case BattleCommandType::Escape: return file(this, &GamePlayerBase::EscapeManualCommands);
        case BattleCommandType::SetTarget:
            // Either a room aims or a crew member walks; a command that names both means neither.
            if (command.TargetRoomId < 1 || command.RoomId < 0) return;
            if (command.CharacterId == 0) file(room, &Room::SetTargetManualCommands);
            if (command.RoomId == 0) file(character, &Character::SetTargetManualCommands);
            return;
        case BattleCommandType::UseItem:
            // An item that the side does not have would end the battle.
            if (command.RoomId == 0 && command.CharacterId == 0 && ship && ship->GetItem(command.ItemId))
                file(this, &GamePlayerBase::UseItemManualCommands);
            return;
        case BattleCommandType::ChangeGroundBattlePosition:  // one for each turn: the last one counts
            if (character) character->GBChangePositionManualCommands.Set(command.Frame, command);
            return;
        default: return;
    }
}

GamePlayer::GamePlayer(std::shared_ptr<SharedModel::BattleShipDetail> detail, ShipGroupType group) {
    GroupType = group;
    BattleShipDetail = std::move(detail);
    SharedModel::Ship& ship = *Ship();
    if (!ship.Characters) ship.Characters = MakeList<Character>();
    if (!ship.Researches) ship.Researches = MakeList<Research>();
    List<Room> placed = MakeList<Room>();
    for (const auto& [roomId, layout] : ship.ActiveLayout()->Json->RoomLayouts) {
        const auto room = std::ranges::find(Each(ship.Rooms), layout->Id, &Room::Id);
        if (room == Each(ship.Rooms).end()) continue;
        (*room)->RoomLayout = layout;
        for (const auto& [characterId, characterLayout] : layout->CharacterLayouts)
            if (Character* character = ship.GetCharacter(characterId)) character->CharacterLayout = characterLayout;
        placed->push_back(*room);
    }
    ship.Rooms = std::move(placed);
}

void GamePlayer::SetCenterPoint(double x, double y) {
    Ship()->SetCenterPoint({x, y});
    Ship()->OriginalCenterPoint = Point(x, y);
}

Room* GamePlayer::TryGetRoom(int roomId) const { return Ship()->GetRoom(roomId); }
Character* GamePlayer::TryGetCharacter(int characterId) const { return Ship()->GetCharacter(characterId); }
Item* GamePlayer::TryGetItem(int itemId) const { return Ship()->GetItem(itemId); }

std::string GamePlayer::ToString() const {
    const SharedModel::Ship& ship = *Ship();
    int64_t power = 0, hp = 0;
    if (ship.Rooms)
        for (const auto& room : *ship.Rooms) power += room->BattleSystemPower;
    if (ship.Characters)
        for (const auto& character : *ship.Characters) hp += character->BattleCharacterHp;
    return Core::FormatText("{0}:Hp:{1}. RoomPower: {2}. CharacterHpSum:{3} Item:{4}", ship.ShipName(), ship.Hp,
                            ship.Rooms ? std::to_string(power) : "", ship.Characters ? std::to_string(hp) : "",
                            ship.Items ? std::to_string(ship.Items->size()) : "");
}

// ---- Named, but read by nobody ----

bool BattleShipDetail::IsValidCommand(const Command& command) const {
    if (command.RoomId > 0) return Ship && Ship->FindRoomLayout(command.RoomId);
    if (command.CharacterId < 1) return command.ItemId < 1 || (Ship && Ship->GetItem(command.ItemId));
    if (!GroundBattleCharacters) return Ship && Ship->GetCharacter(command.CharacterId);
    for (const auto& wave : *GroundBattleCharacters)
        for (const std::shared_ptr<Character>& character : wave)
            if (character->Id == command.CharacterId) return true;
    return false;
}

}  // namespace SharedModel
