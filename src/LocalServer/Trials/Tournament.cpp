/*
 * Lets ships of one hull level fight each other in the server's own battle logic and adds up how
 * plans, guns, crew weapons and single orders fare. Compete divides the work among processes: each
 * builds the same Arena, plays the fights whose running number falls to its share and returns its
 * tallies as JSON, which Compete then joins. Within an Arena, Enter fills the list of entrants,
 * and all comparisons go through Fight, where a Referee listens to the battle. An entrant is known
 * by its place in that list, so the order of entering must be the same in each process.
 */
#include "LocalServer/Trials/Tournament.h"

#include "LocalServer/Battles.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Opponents.h"
#include "LocalServer/Trials/TrialWorld.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Missile.h"

namespace LocalServer {

// The tallies travel as JSON from the processes back to Compete, and these lists name the members
// that describe them. A new field that has to survive the journey belongs here too.
DESCRIBE(GunTally)
    MEMBERS(Guns, Fired, HullDamage, Power)
END

DESCRIBE(FightRecord)
    MEMBERS(Attacker, Defender, Winner, Seconds, IsFromBehind, Choked, Parcels, Disarmed, Guns)
END

DESCRIBE(WeaponTally)
    MEMBERS(Fights, WonBoarding, WonBoarded)
END

DESCRIBE(OrderTally)
    MEMBERS(ActionTypeId, IsOfCrew, Ship, Fights, Won, Drawn)
END

DESCRIBE(Tournament)
    MEMBERS(Entrants, Plans, Fights, Weapons, Orders)
END

namespace {

// For each ammunition that a gun of the hull can load, a ship with as many of these guns as it can feed.
std::vector<OpponentPlan> PlansOfAmmunition(int shipLevel) {
    // Only guns of level 1 are taken, so that a gun does not give the same plan again for each of
    // its levels. Gun and item must both be open to the hull: a gun from level 2 with an item from
    // level 4 needs a hull of level 4.
    std::vector<OpponentPlan> plans;
    for (const RoomDesign* gun : RoomDesign::AllDesignsList())
        for (const ItemDesign* item : ItemDesign::AllDesignsList())
            if (gun->Level == 1 && gun->CanEquipItems() && item->ItemType == gun->ManufactureType &&
                item->Rank == gun->ItemRank && std::max(gun->MinShipLevel, item->MinShipLevel) <= shipLevel)
                plans.push_back({.Name = item->ItemDesignName, .Guns = {gun->Id}, .Ammunition = {item->Id}});
    return plans;
}

std::vector<int> WeaponsOfCrew() {
    // 0 comes first and means no change: CompareWeapons leaves the crew's items alone for it.
    std::vector<int> weapons = {0};
    for (const ItemDesign* item : ItemDesign::AllDesignsList())
        if (item->ItemSubType == ItemSubType::EquipmentWeapon) weapons.push_back(item->Id);
    return weapons;
}

// Knows whose shots take hull: a missile is gone as soon as it has done its harm, and so is a bomb.
class Referee : public BattleView {
public:
    explicit Referee(FightRecord& record) : _record(record) {}

    // The call does not tell who did the harm, so it is only gathered here and waits until the
    // next missile or bomb is blamed for it.
    void ShipDamageBattleLabel(int, double damage) override { _damage += damage / 100; }
    void DestroyMissileEntity(const Missile& missile) override {
        Blame(missile.AttackingRoom ? &missile.AttackingRoom->Design() : nullptr);
    }
    void AddAttackModuleToRoom(const Room&, const Item&) override { ++_record.Parcels; }
    // BombExplode notes the bomb that went off, so one that is removed without being that one
    // counts as disarmed. Only addresses are compared; the noted item is not looked into again.
    void RemoveItemFromRoom(const Room&, const Item& bomb) override { _record.Disarmed += &bomb != _exploded; }
    void BombExplode(const Room&, const Item& bomb) override {
        _exploded = &bomb;
        const ItemDesign& item = *bomb.ItemDesign();
        const auto& designs = RoomDesign::AllDesignsList();
        // The call names no gun, so one is sought whose product has the type and rank of the bomb,
        // the same match as in PlansOfAmmunition. The first one found is taken.
        const auto gun = std::ranges::find_if(designs, [&](const RoomDesign* design) {
            return design->ManufactureType == item.ItemType && design->ItemRank == item.Rank;
        });
        Blame(gun == designs.end() ? nullptr : *gun);
    }

private:
    void Blame(const RoomDesign* gun) {
        // What was gathered is cleared even when there is no gun to blame, so that it does not
        // fall to the next shot: 30 without a gun are dropped, and a later 20 are booked as 20,
        // not as 50.
        const double damage = std::exchange(_damage, 0);
        if (gun && damage > 0) _record.Guns[gun->RootRoomDesignId].HullDamage += damage;
    }

    FightRecord& _record;
    const Item* _exploded = nullptr;  // the last one
    double _damage = 0;
};

// Holds the entrants of one process. The plans come first, then the ships that try ammunition,
// then the accounts. If orders are to be tried, the same ships follow once more, so among 15 ships
// the twin of number 3 stands at place 18.
class Arena {
public:
    Arena(const TournamentRules& rules, const std::string& assets) : _rules(rules), _world(assets) {
        Enter(assets);
        // Must be counted before the second Enter: _count is the distance from a ship to its twin,
        // and it keeps the twins out of the ordinary fights.
        _count = static_cast<int>(_entrants.size());
        if (!rules.Orders.empty()) Enter(assets);  // the same ships once more
    }

    // Every so many fights, beginning with the number of the share.
    Tournament Compete(int share) {
        Tournament tournament{.Plans = _plans};
        for (int entrant = 0; entrant < _count; ++entrant)
            tournament.Entrants.push_back(_entrants[entrant]->User().UserName);
        // The number runs through all seeds and pairs alike in each process, so the shares do not
        // overlap and leave no gap: of 3 processes, share 1 plays fights 1, 4, 7 and so on. It
        // rises only for pairs with at least one plan, because the first condition stops the
        // second. With 5 entrants, attacker 3 meets 4, 0, 1 and 2, but not itself.
        for (int seed = 0, number = 0; seed < _rules.Seeds; ++seed)
            for (int attacker = 0; attacker < _count; ++attacker)
                for (int step = 1; step <= std::min(_rules.Rivals, _count - 1); ++step)
                    if (const int defender = (attacker + step) % _count;
                        std::min(attacker, defender) < _plans && number++ % _rules.Processes == share)
                        tournament.Fights.push_back(Fight(attacker, defender, seed));
        if (_rules.TriesWeapons) tournament.Weapons = CompareWeapons(share);
        tournament.Orders = CompareOrders(share);
        return tournament;
    }

private:
    // All ships of that hull.
    void Enter(const std::string& assets) {
        const auto opponents = Opponents::Read(assets);
        // The first grade that is filled and no levels behind outfits all plans, so that they
        // differ by plan and not by progress. The content must hold such a grade.
        const OpponentGrade& grade = *std::ranges::find_if(
            opponents->Grades, [](const OpponentGrade& made) { return made.IsFilled && !made.LevelsBehind; });
        for (const OpponentHull& hull : opponents->Hulls) {
            if (OrBlank(ShipDesign::FindById(hull.ShipDesignId)).ShipLevel != _rules.ShipLevel) continue;
            const auto enter = [&](const OpponentPlan& plan) {
                Player& player = Add(assets, "newcomer");
                Outfit(player, *opponents, plan, hull, grade);
                player.User().UserName = plan.Name;
            };
            std::ranges::for_each(opponents->Plans, enter);
            // Plans enter before all others and in the order of the content, so the index of a
            // plan there is also its place among the entrants.
            const auto boarder =
                std::ranges::find_if(opponents->Plans, [](const OpponentPlan& plan) { return !plan.Boarders.empty(); });
            _boarder = static_cast<int>(boarder - opponents->Plans.begin());
            _plans = static_cast<int>(opponents->Plans.size());
            if (_rules.TriesAmmunition) std::ranges::for_each(PlansOfAmmunition(_rules.ShipLevel), enter);
        }
        // The hull of an account is known only once it is loaded, so each one is added first and
        // its pointer taken off the list again if the level differs.
        for (const char* const account : {"newcomer", "captain", "admiral"})
            if (Player& player = Add(assets, account); player.Ship().ShipLevel() == _rules.ShipLevel)
                player.User().UserName = account;
            else _entrants.pop_back();
    }

    // The first plan with boarders attacks each other plan. Two fights with the same seed are held
    // for each count in Fights, one with the weapon on the attacker's side and one with it on the
    // defender's, so both numbers of wins have the same base. A draw adds to neither.
    OrderedMap<int, WeaponTally> CompareWeapons(int share) {
        OrderedMap<int, WeaponTally> weapons;
        int number = 0;
        for (const int weapon : WeaponsOfCrew())
            for (int seed = 0; seed < _rules.Seeds; ++seed)
                for (int defender = 0; defender < _plans; ++defender) {
                    // The boarder's own plan is passed over before the number rises, so it uses up
                    // no turn of a share.
                    if (defender == _boarder || number++ % _rules.Processes != share) continue;
                    WeaponTally& tally = weapons[weapon];
                    const auto winner = [&](size_t armed) {
                        return Fight(
                                   _boarder, defender, seed,
                                   [&](const BattleDetails& details) {
                                       // Index 0 is the attacker and 1 the defender, in the order
                                       // in which Fight names them to MakeDetails. A weapon
                                       // replaces the member's whole list of items, so that
                                       // nothing else worn there blurs the comparison.
                                       for (CharacterLayout* const member : details[armed]->Ship->GetCharacterLayouts())
                                           if (weapon) member->ItemLayouts = {{.DesignId = weapon}};
                                   })
                            .Winner;
                    };
                    ++tally.Fights;
                    tally.WonBoarding += winner(0) == _boarder;
                    tally.WonBoarded += winner(1) == defender;
                }
        return weapons;
    }

    // Each ship against its like, from either side. An account fights as often as all plans together.
    std::vector<OrderTally> CompareOrders(int share) {
        std::vector<OrderTally> orders;
        int number = 0;
        // With 12 plans and 15 ships, first takes the values 0, 12, 13 and 14. At 0 the turns go
        // round all plans. With 2 seeds that makes 24 turns for each entry, and 48 fights, as each
        // turn is fought from both sides.
        for (const int order : _rules.Orders)
            for (const bool isOfCrew : {false, true})
                for (int first = 0; first < _count; first += first ? 1 : _plans) {
                    if (!CanBeGiven(*ActionType::FindById(order), isOfCrew)) continue;
                    // The entry is made even if none of its fights fall to this share. Compete
                    // joins these lists by index, so they need the same length and order in each
                    // process.
                    OrderTally& tally = orders.emplace_back(order, isOfCrew, first);
                    for (int fight = 0; fight < _rules.Seeds * _plans; ++fight) {
                        if (number++ % _rules.Processes != share) continue;
                        const int ship = first ? first : fight % _plans;
                        FightTwin(ship, ship + _count, ship, fight, tally);
                        FightTwin(ship + _count, ship, ship, fight, tally);
                    }
                }
        return orders;
    }

    // Only the obedient ship gets the order, while its twin keeps the usual ones. The comparison
    // that picks it from the details gives 0 when it attacks and 1 when it defends.
    void FightTwin(int attacker, int defender, int obedient, int seed, OrderTally& tally) {
        const FightRecord record = Fight(attacker, defender, seed, [&](const BattleDetails& details) {
            Command(*details[attacker != obedient], *ActionType::FindById(tally.ActionTypeId), tally.IsOfCrew);
        });
        ++tally.Fights;
        tally.Won += record.Winner == obedient;
        tally.Drawn += record.Winner < 0;
    }

    // "That Room" needs a condition that speaks of one.
    static bool CanBeGiven(const ActionType& action, bool toCrew) {
        // What is not about targets goes to rooms alone. Of the orders about targets, the crew can
        // have all but the one for the room of the condition, and rooms only those whose condition
        // looks at the enemy ship.
        if (action.ActionTypeCategory != ActionTypeCategory::Target) return !toCrew;
        return toCrew ? action.ActionTypeKey != ActionTypeKeys::TargetConditionRoom
                      : action.ConditionTypeCategory == ConditionTypeCategory::EnemyShip;
    }

    // It stands above all others, which count where it cannot be followed.
    static void Command(const BattleShipDetail& detail, const ActionType& action, bool isOfCrew) {
        constexpr int always = 1;
        const AILayout command{0, always, action.Id};
        if (isOfCrew)
            for (CharacterLayout* const member : detail.Ship->GetCharacterLayouts())
                member->AILayouts.insert(member->AILayouts.begin(), command);
        for (const std::shared_ptr<Room>& room : Each(detail.Ship->Rooms)) {
            // A room gets the order only if it has a layout and the action is among those allowed
            // for it under this condition. Other rooms keep their orders unchanged.
            const auto allowed =
                ActionType::ListAllowedRoomActionTypes(room.get(), command.ConditionType(), *detail.Ship);
            RoomLayout* const place = detail.Ship->FindRoomLayout(room->Id);
            if (!isOfCrew && place && std::ranges::find(allowed, &action) != allowed.end())
                place->BattleAILayouts->insert(place->BattleAILayouts->begin(), command);
        }
    }

    FightRecord Fight(int attacker, int defender, int seed,
                      const std::function<void(const BattleDetails&)>& prepare = {}) {
        FightRecord record;
        record.Attacker = attacker;
        record.Defender = defender;
        auto battle = std::make_shared<Battle>();
        battle->BattleType = BattleType::PVP;
        // The seed rests on these three numbers alone, so a pairing has the same seed and sky for
        // each weapon that is compared. Sides weigh differently: in round 0, 2 against 5 gives
        // 208, and 5 against 2 gives 508.
        battle->RandomSeed = 1 + seed * 7919 + attacker * 101 + defender;
        const auto& skies = Background::AllDesignsList();  // some of them shoot, too
        if (_rules.HasGuns) battle->BackgroundId = skies[static_cast<size_t>(battle->RandomSeed) % skies.size()]->Id;
        const BattleDetails details = MakeDetails(*_entrants[attacker], *_entrants[defender]);
        // Comes before prepare, so that an order which prepare gives to crew in a teleport room is
        // not wiped out by Disarm.
        if (!_rules.HasGuns) Disarm(details);
        if (prepare) prepare(details);
        GameLogic logic(battle, details);
        GameState& state = logic.State();
        Referee referee(record);
        // The logic reports to the referee during Run, so the referee has to live until Run
        // returns.
        state.View = &referee;
        std::vector<double> lead;  // of the attacker's hull, second by second
        const Ship &own = *state.AttackingPlayers.front()->Ship(), &other = *state.DefendingPlayers.front()->Ship();
        // Crew who stood in a room without air when last looked at, once a second. Those who have
        // air again are taken out, so a death counts as choking only if the last look found none.
        std::set<int> breathless;
        logic.Run([&] {
            if (!state.IsSecondFrame()) return;
            // Shares of the full hull are compared, not points, so that a big ship is not ahead by
            // its size: 60% against 80% gives -0.2.
            lead.push_back(own.Hp / own.FullHp() - other.Hp / other.FullHp());
            for (const Ship* ship : {&own, &other})
                for (const std::shared_ptr<Character>& member : *ship->Characters)
                    if (member->CurrentGridRoom && member->CurrentGridRoom->Oxygen <= 0) breathless.insert(member->Id);
                    else breathless.erase(member->Id);
        });
        record.Seconds = static_cast<double>(state.FrameNumber) / Battle::FramesPerSecond;
        if (const GameState::PlayerGroup* const winners = state.Winners()) {
            const bool isAttacker = winners->front() == state.AttackingPlayers.front();
            record.Winner = isAttacker ? attacker : defender;
            // Of 61 looks, the one with index 30 decides. If both were even then, or the fight
            // ended before the first look, the winner did not come from behind.
            const double half = lead.empty() ? 0 : lead[lead.size() / 2];
            record.IsFromBehind = isAttacker ? half < 0 : half > 0;
        }
        for (const Ship* ship : {&own, &other}) {
            CountGuns(*ship, record.Guns);
            for (const std::shared_ptr<Character>& member : ship->DeadCharacters)
                record.Choked += breathless.contains(member->Id);
        }
        return record;
    }

    Player& Add(const std::string& assets, const std::string& account) {
        return *_entrants.emplace_back(&AddPlayer(*_world, assets + "/accounts/" + account + ".json"));
    }

    // Guns are empty, and nobody is sent across.
    static void Disarm(const BattleDetails& details) {
        for (const auto& detail : details)
            for (const std::shared_ptr<Room>& room : Each(detail->Ship->Rooms)) {
                RoomLayout* const place = detail->Ship->FindRoomLayout(room->Id);
                if (!place) continue;
                if (IsGun(*room)) place->AmmoLayout = AmmoLayout();
                // Crew posted at a teleport lose their orders, since these could send them over to
                // the other ship.
                for (const auto& [id, member] : place->CharacterLayouts)
                    if (room->RoomType() == RoomType::Teleport) member->AILayouts.clear();
            }
    }

    static void CountGuns(const Ship& ship, OrderedMap<int, GunTally>& guns) {
        for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) {
            if (!IsGun(*room)) continue;
            // The key is the same root design that Blame uses, so the number, power and harm of a
            // gun meet in one tally. Both ships add to it.
            GunTally& tally = guns[room->Design().RootRoomDesignId];
            ++tally.Guns;
            tally.Power += room->Design().MaxSystemPower;
            // A gun counts once, however often it has shot.
            tally.Fired += !room->RoomLayout->AmmoLayout->AmmoUsed.Items.empty();
        }
    }

    const TournamentRules& _rules;
    TrialWorld _world;  // all fights take place at one moment: ships go on working meanwhile
    std::vector<Player*> _entrants;
    int _count = 0, _plans = 0, _boarder = 0;  // but for the same ships once more
};

}  // namespace

Tournament Compete(const TournamentRules& rules, const std::string& assets) {
    // Each process loads its own Arena, and only text comes back from it.
    const auto parts =
        InProcesses(rules.Processes, [&](int share) { return Core::ToJson(Arena(rules, assets).Compete(share)); });
    Tournament whole;
    for (const std::string& text : parts) {
        const auto part = Core::FromJson<Tournament>(text);
        // Each part names the same entrants and plans, so it does no harm that the last one stays.
        // The fights are strung together share by share, not in the order of their numbers.
        whole.Entrants = part->Entrants;
        whole.Plans = part->Plans;
        whole.Fights.insert(whole.Fights.end(), part->Fights.begin(), part->Fights.end());
        for (const auto& [weapon, tally] : part->Weapons) {
            WeaponTally& sum = whole.Weapons[weapon];
            sum.Fights += tally.Fights;
            sum.WonBoarding += tally.WonBoarding;
            sum.WonBoarded += tally.WonBoarded;
        }
        whole.Orders.resize(part->Orders.size());
        for (size_t i = 0; i < part->Orders.size(); ++i) {
            // Begins with the part, because the entries of the whole are blank at first and lack
            // order, crew and ship. Then the earlier counts are added: parts with 4, 3 and 3
            // fights lead to 4, 7 and 10.
            OrderTally sum = part->Orders[i];
            sum.Fights += whole.Orders[i].Fights;
            sum.Won += whole.Orders[i].Won;
            sum.Drawn += whole.Orders[i].Drawn;
            whole.Orders[i] = sum;
        }
    }
    return whole;
}

Tournament::Sum Tournament::Total() const {
    Sum sum;
    std::vector<int> won(Plans), fought(Plans);
    for (const FightRecord& fight : Fights) {
        // Leaves out accounts and ships that try ammunition, and so keeps the places below within
        // the two lists.
        if (std::max(fight.Attacker, fight.Defender) >= Plans) continue;
        ++sum.Fights;
        sum.Drawn += fight.Winner < 0;
        sum.FromBehind += fight.IsFromBehind;
        sum.Choked += fight.Choked;
        sum.Parcels += fight.Parcels;
        sum.Disarmed += fight.Disarmed;
        sum.Seconds += fight.Seconds;
        ++fought[fight.Attacker], ++fought[fight.Defender];
        if (fight.Winner >= 0) ++won[fight.Winner];
        for (const auto& [kind, tally] : fight.Guns) sum.Guns += tally.Guns, sum.Fired += tally.Fired;
    }
    for (int plan = 0; plan < Plans; ++plan)
        sum.EvenPlans += 10 * won[plan] >= 3 * fought[plan] && 10 * won[plan] <= 7 * fought[plan];
    return sum;
}

}  // namespace LocalServer
