// Battles ashore: any crew in any waves, and any orders.
#include "Fights.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"

using namespace Fuzz;

// Nobody comes twice.
static std::shared_ptr<BattleShipDetail> AnyLanding(LocalServer::Player& captain, ShipGroupType group, Input& input) {
    const Ship& ship = captain.Ship();
    const auto& crew = Each(ship.Characters);
    std::vector<std::vector<std::shared_ptr<Character>>> waves;
    size_t next = 0;
    // Runs at least once, so there is a first wave even when the input is used up; then the range
    // yields 1 and the bool false, which makes one wave of one.
    do {
        auto& wave = waves.emplace_back();
        // With a crew of six, a 4 and then a 3 give waves of four and two, as next never goes
        // back. The size of the wave before the push serves as the place in it, 0 to 3.
        for (int i = input.ConsumeIntegralInRange(1, 4); i > 0 && next < crew.size(); --i)
            wave.push_back(Character::GenerateGroundBattleCharacter(*crew[next++], static_cast<int>(wave.size()), {}));
    } while (next < crew.size() && input.ConsumeBool());
    const auto detail =
        BattleShipDetail::CreateGroundBattleDetail(std::make_shared<BattleShip>(ship, waves, group), ship, waves);
    for (const auto& [id, member] : *detail->GroundBattleCharacterLayouts)
        if (input.ConsumeBool()) member->ItemLayouts = {{.DesignId = AnyPiece(input)}};
    return detail;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Input input(data, size);
    LocalServer::Player &first = AnyCaptain(input), &second = AnyCaptain(input);
    if (&first == &second) return 0;
    // Braces are evaluated from left to right, so the same bytes make the same landings. The
    // attacker has to come first, because Fight uses isDefender as an index.
    const Details details = {AnyLanding(first, ShipGroupType::Attacking, input),
                             AnyLanding(second, ShipGroupType::Defending, input)};
    Ids ids;
    for (const auto& detail : details) ids.Learn(BattleShipDetail::Type(), detail.get());
    Fight<GroundBattleLogic>(BattleType::GroundBattle, details, ids, input);
    return 0;
}
