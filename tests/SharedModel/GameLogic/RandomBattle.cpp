#include "SharedModel/GameLogic/RandomBattle.h"

#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/XorshiftRandom.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

namespace {

constexpr int Missiles = 24, Abilities = 16, Conditions = 60, Actions = 60, SensibleActions = 4;
constexpr int AmmunitionItem = 100, ModuleItem = 200, CraftItem = 300, AndroidItem = 310, ReviveItem = 320,
              WeaponItem = 324;
constexpr int WeaponRoom = 100, EmptyWeaponRoom = 140;

const DateTime BattleStart = DateTime::Of(2020, 1, 1);

template <class T, class Fill>
void Install(int first, int count, Fill fill) {
    auto designs = std::make_shared<OrderedMap<int, std::shared_ptr<T>>>();
    for (int i = 0; i < count; ++i) {
        auto design = std::make_shared<T>();
        design->Id = first + i;
        fill(*design, i);
        designs->Set(design->Id, std::move(design));
    }
    T::PopulateDesigns(designs);
}

void FillMissile(MissileDesign& design, int i) {
    design.MissileType = static_cast<MissileType>(i % 4);
    design.FlightType = static_cast<FlightType>(i / 4 % 4);
    design.ExplosionType = i % 5 == 0 ? ExplosionType::All : i % 7 == 3 ? ExplosionType::Random : ExplosionType::Single;
    design.Speed = design.MissileType == MissileType::LongDistanceMissile ? 400 : 6 + i % 9;
    design.Volley = 1 + i % 3;
    design.VolleyDelay = 5 + i % 10;
    design.Accuracy = 90;
    design.BreachChance = i % 6 == 1 ? 30 : 0;
    design.PhysicalDamage = 2 + i % 7;
    design.HullDamage = i % 5;
    design.HullPercentageDamage = i % 11 == 4 ? 1 : 0;
    design.ShieldDamage = 1 + i % 4;
    design.EMPDamage = i % 4 == 0 ? 3 : 0;
    design.FireDamage = i % 4 == 1 ? 4 : 0;
    design.FreezeDamage = i % 4 == 2 ? 3 : 0;
    design.BiologicalDamage = i % 4 == 3 ? 1 : 0;
}

// Ids 1 to 36 are the types of rooms, then come the weapons with their own missile and some that are loaded.
void FillRoom(RoomDesign& design, int i) {
    const bool isWeapon = design.Id >= WeaponRoom;
    design.RoomType = isWeapon ? RoomType::Weapon : static_cast<RoomType>(design.Id);
    design.RoomName = "room " + std::to_string(design.Id);
    design.Rows = design.RoomType == RoomType::Lift || design.RoomType == RoomType::Corridor ? 1 : 1 + i % 2;
    design.Columns = design.RoomType == RoomType::Lift ? 1 : design.RoomType == RoomType::Teleport ? 2 : 1 + i % 3;
    design.SupportedGridTypes = 3;
    const bool needsPower = design.RoomType != RoomType::Lift && design.RoomType != RoomType::Corridor &&
                            design.RoomType != RoomType::Reactor;
    design.MaxSystemPower = needsPower ? 2 + i % 3 : 0;
    design.MaxPowerGenerated = design.RoomType == RoomType::Reactor ? 40 : 0;
    design.ReloadTime = 30 + i % 5 * 20;
    design.CooldownTime = design.RoomType == RoomType::Teleport ? 1 : i % 3 * 10;
    design.Capacity = design.RoomType == RoomType::Lift ? 150 : 5 + i % 4 * 20;
    design.ManufactureCapacity = 20;
    design.DefaultDefenceBonus = i % 4 * 10;
    design.Range = 400;
    design.Flags = i % 4 == 0 ? static_cast<int>(RoomFlags::RequireTarget) : 0;
    design.Tags = i % 2 ? "laser" : "missile,turret";
    design.EnhancementType = static_cast<EnhancementType>(i % 10);
    if (isWeapon && design.Id < EmptyWeaponRoom) design.MissileDesignId = 1 + (design.Id - WeaponRoom) % Missiles;
    if (design.RoomType == RoomType::AntiCraft) design.MissileDesignId = 1;
}

void FillItem(ItemDesign& design, int) {
    const int id = design.Id;
    design.ItemDesignName = "item " + std::to_string(id);
    design.EnhancementPoint = 3;
    if (id >= AmmunitionItem && id < AmmunitionItem + Missiles) {
        design.ItemType = ItemType::Ammunition;
        design.MissileDesignId = 1 + id - AmmunitionItem;
        if (id % 6 == 0) design.ModuleType = ModuleType::Bomb, design.ModuleArgument = 2;
    } else if (id >= ModuleItem && id < ModuleItem + 8) {
        design.ItemType = ItemType::Module;
        design.ModuleType = static_cast<ModuleType>(id - ModuleItem);
        design.EnhancementType = id % 2 ? StatsEnhancementType::Damage : StatsEnhancementType::Ability;
        design.Priority = id % 3;
        design.ModuleArgument = 50;
    } else if (id >= CraftItem && id < CraftItem + 2) {
        design.ItemType = ItemType::Craft;
        design.CraftDesignId = 1 + id - CraftItem;
    } else if (id == AndroidItem) {
        design.ItemType = ItemType::Android;
        design.CharacterDesignId = 3;
    } else if (id == ReviveItem) {
        design.ItemSubType = ItemSubType::Revive;
    } else if (id >= WeaponItem && id < WeaponItem + 4) {  // one for each kind of harm
        design.ItemType = ItemType::Equipment;
        design.ItemSubType = ItemSubType::EquipmentWeapon;
        design.Volley = 1 + id % 2, design.VolleyDelay = 10, design.Reload = 80;
        design.PhysicalDamageMultiplier = 0.5;
        double ItemDesign::* const harms[] = {&ItemDesign::FireDamageMultiplier, &ItemDesign::FreezeDamageMultiplier,
                                              &ItemDesign::BioDamageMultiplier, &ItemDesign::EmpDamageMultiplier};
        design.*harms[id - WeaponItem] = 0.5;
    }
}

void FillCrew(CharacterDesign& design, int i) {
    design.CharacterDesignName = "crew " + std::to_string(i);
    design.AbilityDesignId = 1 + i % Abilities;
    design.CollectionDesignId = 1 + i % 7;
    design.AbilityPoint = 3;
    design.HealthPoint = 4 + i % 5, design.DamagePoint = 3 + i % 4, design.AccuracyPoint = 8, design.DodgePoint = i % 4;
    design.StaminaPoint = 2 + i % 6, design.LuckPoint = i % 3, design.EngineeringPoint = i % 5,
    design.SciencePoint = i % 4, design.WeaponPoint = i % 6, design.PilotPoint = i % 3;
    design.FireResistancePoint = i % 7, design.ColdResistancePoint = i % 5;
    design.MaxCharacterLevel = 10;
}

// A ship filled with rooms from the upper left corner on, with one or two shafts of lifts.
class Shipyard {
public:
    Shipyard(XorshiftRandom& dice, int shipId, int shipDesignId) : _dice(dice) {
        ship = MakeShip();
        ship->Id = shipId;
        ship->ShipDesignId = shipDesignId;
        ship->Hp = 2000;
        ship->Characters = MakeList<Character>();
        const ShipDesign& design = *ship->ShipDesign();
        _rows = design.Rows, _columns = design.Columns;
        _used.assign(static_cast<size_t>(_rows * _columns), false);
        AddItem(*ship, ship->Id * 1000 + ++_items, ReviveItem, 1);
        const int shaft = _dice.Next(1, _columns - 1);
        for (int row = 0; row < _rows; ++row) Place(static_cast<int>(RoomType::Lift), row, shaft);
        for (int type : {8, 10, 33, 6, 3}) PlaceSomewhere(type);  // what a fight is dull without
        for (int row = 0; row < _rows; ++row)
            for (int column = 0; column < _columns; ++column) {
                const int designId = _dice.Next(3) ? WeaponRoom + _dice.Next(44) : 2 + _dice.Next(35);
                if (RoomDesign::FindById(designId) && designId != 4) TryPlace(designId, row, column);
            }
    }

    void AddCrew(int count) {
        for (int i = 0; i < count; ++i) {
            auto character = std::make_shared<Character>();
            character->Id = ship->Id * 1000 + 500 + i;
            character->CharacterDesignId = 1 + _dice.Next(20);
            character->CharacterName = "crew " + std::to_string(character->Id);
            character->ShipId = character->OwnerShipId = ship->Id;
            character->Level = 1 + _dice.Next(10);
            character->CurrentHp = _dice.Next(12) ? 20 : 0;
            character->Stars = _dice.Next(8);
            // Some come to work a little later.
            character->AvailableDate = BattleStart + TimeSpan::FromSeconds(_dice.Next(6) ? -60 : 5);
            ship->Characters->push_back(character);
            auto layout = std::make_shared<CharacterLayout>();
            layout->Id = character->Id;
            layout->AILayouts = SomeCommands();
            if (_dice.Next(2)) {
                const Item& weapon = AddItem(*ship, ship->Id * 1000 + ++_items, WeaponItem + _dice.Next(4), 1);
                layout->ItemLayouts.push_back({weapon.Id, weapon.ItemDesignId});
            }
            const Room& room = RoomWithPlace();
            room.RoomLayout->CharacterLayouts.Set(character->Id, layout);
        }
    }

    std::shared_ptr<Ship> ship;

private:
    const Room& RoomWithPlace() {
        for (int attempt = 0;; ++attempt) {
            const Room& room = *(*ship->Rooms)[static_cast<size_t>(_dice.Next(static_cast<int>(ship->Rooms->size())))];
            const int crew = static_cast<int>(room.RoomLayout->CharacterLayouts.size());
            if (attempt > 50 || (room.RoomType() != RoomType::Lift && crew < room.Design().Columns)) return room;
        }
    }
    bool Fits(const RoomDesign& design, int row, int column) const {
        if (row + design.Rows > _rows || column + design.Columns > _columns) return false;
        for (int y = row; y < row + design.Rows; ++y)
            for (int x = column; x < column + design.Columns; ++x)
                if (_used[static_cast<size_t>(y * _columns + x)]) return false;
        return true;
    }
    bool TryPlace(int designId, int row, int column) {
        if (!Fits(*RoomDesign::FindById(designId), row, column)) return false;
        Place(designId, row, column);
        return true;
    }
    void PlaceSomewhere(int designId) {
        for (int attempt = 0; attempt < 20; ++attempt)
            if (TryPlace(designId, _dice.Next(_rows), _dice.Next(_columns))) return;
    }
    void Place(int designId, int row, int column) {
        const RoomDesign& design = *RoomDesign::FindById(designId);
        for (int y = row; y < row + design.Rows; ++y)
            for (int x = column; x < column + design.Columns; ++x) _used[static_cast<size_t>(y * _columns + x)] = true;
        const RoomStatus status = _dice.Next(15) ? RoomStatus::Normal : RoomStatus::Upgrading;
        Room& room = PlaceRoom(*ship, ship->Id * 1000 + ++_rooms, designId, row, column, status);
        room.ShipId = ship->Id;
        room.RoomLayout->AILayouts = SomeCommands();
        AmmoLayout& ammunition = *room.RoomLayout->AmmoLayout;
        if (design.MissileDesignId) ammunition.AddAmmo(AmmunitionItem + *design.MissileDesignId - 1, 9);
        if (design.RoomType == RoomType::Carrier) ammunition.AddAmmo(CraftItem + _dice.Next(2), 5);
        if (design.RoomType == RoomType::Android) ammunition.AddAmmo(AndroidItem, 3);
        if (design.RoomType == RoomType::Weapon && !design.MissileDesignId)
            for (int i = 0; i < 3; ++i) ammunition.AddAmmo(AmmunitionItem + _dice.Next(Missiles), 4);
        for (int modules = _dice.Next(3); modules > 0; --modules) {
            Item& item = AddItem(*ship, ship->Id * 1000 + ++_items, ModuleItem + 1 + _dice.Next(6), 1);
            room.RoomLayout->AddToItemLayout(item.Id, item.ItemDesignId);
        }
    }
    // Whims first, then what always makes sense.
    std::vector<AILayout> SomeCommands() {
        std::vector<AILayout> commands;
        for (int i = _dice.Next(3); i > 0; --i)
            commands.push_back({0, 1 + _dice.Next(Conditions), 1 + _dice.Next(Actions)});
        for (int action = 1; action <= SensibleActions; ++action) commands.push_back({0, 1, action});
        for (size_t i = 0; i < commands.size(); ++i) commands[i].ActionIndex = static_cast<int>(i);
        return commands;
    }

    XorshiftRandom& _dice;
    int _rows, _columns, _rooms = 0, _items = 0;
    std::vector<bool> _used;
};

// Mostly sensible; some name what does not exist.
Command SomeCommand(XorshiftRandom& dice, const Ship& own, const Ship& other, int frames) {
    const auto roomOf = [&](const Ship& ship) {
        return dice.Next(15) ? (*ship.Rooms)[static_cast<size_t>(dice.Next(static_cast<int>(ship.Rooms->size())))]->Id
                             : -7;
    };
    Command command;
    command.CommandType = static_cast<BattleCommandType>(dice.Next(12));
    command.Frame = dice.Next(frames + 10);
    command.Parameter = dice.Next(7) - 1;
    command.Argument = static_cast<Argument>(dice.Next(5));
    const bool isForCrew = dice.Next(2) && !own.Characters->empty();
    if (isForCrew)
        command.CharacterId =
            (*own.Characters)[static_cast<size_t>(dice.Next(static_cast<int>(own.Characters->size())))]->Id;
    else command.RoomId = roomOf(own);
    command.TargetRoomId = roomOf(dice.Next(4) ? other : own);
    command.ItemDesignId = AmmunitionItem + dice.Next(Missiles);
    command.ItemId = dice.Next(5) == 0 && !own.Items->empty() ? own.Items->front()->Id : 0;
    if (command.CommandType == BattleCommandType::Escape && dice.Next(4)) command.CommandType = BattleCommandType::None;
    return command;
}

}  // namespace

void InstallBattleDesigns() {
    Install<ShipDesign>(1, 3, [](ShipDesign& design, int i) {
        design.ShipDesignName = "hull " + std::to_string(i);
        design.Rows = 4 + i * 3, design.Columns = 9 + i * 5;
        design.Mask = std::string(static_cast<size_t>(design.Rows * design.Columns), '1');
        design.Hp = 500 + i * 500;
    });
    Install<MissileDesign>(1, Missiles, FillMissile);
    Install<CraftDesign>(1, 2, [](CraftDesign& design, int i) {
        design.FlightSpeed = 8, design.Reload = 60, design.MissileDesignId = 1 + i * 5, design.Volley = 2,
        design.Hp = 3;
    });
    Install<ItemDesign>(AmmunitionItem, 230, FillItem);
    Install<RoomDesign>(2, 150, FillRoom);
    Install<RoomComboDesign>(1, 4, [](RoomComboDesign& design, int i) {
        design.RoomTag1 = "laser", design.RoomTag2 = "turret";
        design.DirectionType = DirectionType::LEFT_AND_RIGHT, design.Distance = 1;
        design.BonusType = static_cast<BonusType>(1 + i), design.BonusValue = 10;
        design.ActivationType = ActivationType::Any;
    });
    Install<AbilityDesign>(1, Abilities, [](AbilityDesign& design, int i) {
        design.Argument = 5;
        design.Key = std::string(Core::EnumName(static_cast<AbilityKey>(i)));
    });
    Install<CharacterDesign>(1, 20, FillCrew);
    Install<CharacterStatDesign>(1, 20, [](CharacterStatDesign& design, int i) {
        const bool isShare = i == 1 || i == 2 || (i >= 5 && i <= 9);
        design.ValuePerPoint = isShare ? 8 : 2, design.MaximumRange = 200;
        design.RangeType = isShare ? RangeType::PERCENTAGE : RangeType::NUMBER;
    });
    Install<ConditionType>(1, Conditions, [](ConditionType& design, int i) {
        design.ConditionTypeCategory = static_cast<ConditionTypeCategory>((i + 6) % 13);  // the first one always holds
        design.ConditionTypeParameter = static_cast<ConditionTypeParameter>(i * 7 % 21);
        design.ConditionTypeComparison = static_cast<ConditionTypeComparison>(i % 9);
        design.ConditionTypeParameterValue = i * 13 % 100;
        if (i % 5 == 0) design.RoomType = static_cast<RoomType>(2 + i % 30);
    });
    Install<ActionType>(1, Actions, [](ActionType& design, int i) {
        static constexpr std::string_view keys[] = {
            ActionTypeKeys::TargetConditionRoom,   ActionTypeKeys::TargetCurrentTarget,
            ActionTypeKeys::TargetLaserRoom,       ActionTypeKeys::TargetMissileRoom,
            ActionTypeKeys::TargetTurretRoom,      ActionTypeKeys::TargetRandomRoom,
            ActionTypeKeys::TargetSuperWeaponRoom, ""};
        design.ActionTypeCategory = static_cast<ActionTypeCategory>(i % 2 ? 1 : i % 5);
        design.ActionTypeKey = std::string(keys[i % std::size(keys)]);
        design.ActionTypeParameterValue = i % 6;
        design.ActionTypeParameterRelativity = static_cast<ActionTypeParameterRelativity>(i % 6);
        design.ConditionTypeCategory = static_cast<ConditionTypeCategory>(i % 13);
        design.ConditionTypeParameter = static_cast<ConditionTypeParameter>(i % 21);
        if (i % 4 == 0) design.RoomType = static_cast<RoomType>(2 + i % 35);
        if (i >= SensibleActions) return;
        using enum ActionTypeCategory;
        static constexpr ActionTypeCategory sensible[] = {SetPower, SetItem, UseSpecialPower, Target};
        design.RoomType = RoomType::None;
        design.ActionTypeCategory = sensible[i];
        design.ActionTypeKey = std::string(ActionTypeKeys::TargetRandomRoom);
        design.ConditionTypeCategory = ConditionTypeCategory::EnemyShip;
        design.ActionTypeParameterRelativity =
            i == 0 ? ActionTypeParameterRelativity::Absolute : ActionTypeParameterRelativity::Highest;
        design.ActionTypeParameterValue = 999;
        design.ConditionTypeParameter = ConditionTypeParameter::SystemDamage;
    });
    Install<CollectionDesign>(1, 7, [](CollectionDesign& design, int i) {
        design.MinCombo = 2, design.MaxCombo = 4, design.BaseEnhancementValue = 30, design.StepEnhancementValue = 10;
        design.EnhancementType = static_cast<EnhancementType>(11 + i);
    });
    Install<RoomDesignAction>(1, 150 * SensibleActions, [](RoomDesignAction& design, int i) {
        design.RoomDesignId = 2 + i / SensibleActions;
        design.RoomDesignActionIndex = i % SensibleActions;
        design.ConditionTypeId = 1;
        design.ActionTypeId = 1 + i % SensibleActions;
    });
    Install<Background>(1, 6, [](Background& design, int i) {
        design.HazardType = static_cast<HazardType>(1 + i % 3);
        design.HazardCategory = i < 5 ? HazardCategory::Interval : HazardCategory::Initial;
        design.HazardChance = 30, design.HazardArgument = 150, design.MinHazardInterval = 20,
        design.MaxHazardInterval = 60;
    });
}

StoredBattle MakeRandomBattle(uint32_t seed, const BattleSize& size) {
    XorshiftRandom dice(seed * 2654435761u + 1);
    StoredBattle stored{std::make_shared<Battle>(), MakeList<Ship>()};
    Battle& battle = *stored.Battle;
    battle.Id = static_cast<int>(seed);
    battle.RandomSeed = static_cast<int>(dice.Next());
    battle.BattleDate = BattleStart;
    battle.FrameLimit = size.Frames;
    battle.BattleType = dice.Next(2) ? BattleType::PVP : BattleType::Mission;
    if (dice.Next(3) == 0) battle.BackgroundId = 1 + dice.Next(6);
    if (dice.Next(4) == 0) battle.StationRoomDesignIds = "100,104";
    battle.BattleShips = MakeList<BattleShip>();
    const int sides = dice.Next(8) ? 2 : 4;
    for (int i = 0; i < sides; ++i) {
        Shipyard yard(dice, 90 - i * 7, size.ShipDesignId);
        yard.AddCrew(size.Crew);
        stored.Ships->push_back(yard.ship);
        battle.BattleShips->push_back(
            std::make_shared<BattleShip>(*yard.ship, i % 2 ? ShipGroupType::Defending : ShipGroupType::Attacking));
    }
    OrderedMap<int, std::vector<Command>> commands;
    for (int i = 0; i < size.Commands; ++i) {
        const int side = dice.Next(sides);
        const Ship &own = *(*stored.Ships)[static_cast<size_t>(side)],
                   &other = *(*stored.Ships)[static_cast<size_t>(side ^ 1)];
        commands[own.Id].push_back(SomeCommand(dice, own, other, size.Frames));
    }
    battle.Commands = Core::ToJson(commands);
    return stored;
}

}  // namespace SharedModel
