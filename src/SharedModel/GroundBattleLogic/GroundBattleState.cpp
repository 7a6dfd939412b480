#include "SharedModel/GroundBattleLogic/GroundBattleState.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ConditionType.h"

namespace SharedModel {

GroundBattleState::GroundBattleState(std::shared_ptr<SharedModel::Battle> battle, PlayerGroup attackers,
                                     PlayerGroup defenders, int gameSeed)
    : GameStateBase(std::move(battle), gameSeed),
      AttackingPlayers(std::move(attackers)),
      DefendingPlayers(std::move(defenders)) {
    const auto hasNoWave = [](const auto& player) { return player->PendingWaveCharacters.empty(); };
    if (std::ranges::any_of(AttackingPlayers, hasNoWave)) throw Core::ArgumentError("no characters in the firstGroup.");
    if (std::ranges::any_of(DefendingPlayers, hasNoWave))
        throw Core::ArgumentError("no characters in the secondGroup.");
    if (!Battle->Commands.IsNullOrEmpty()) Core::ReadJson(Battle->Commands, UserCommands);
    Enter(AttackingPlayers, ShipGroupType::Attacking);
    Enter(DefendingPlayers, ShipGroupType::Defending);
}

void GroundBattleState::Enter(const PlayerGroup& group, ShipGroupType type) {
    for (const std::shared_ptr<GroundBattlePlayer>& player : group) {
        player->GroupType = type;
        player->State = this;
        for (const GroundBattlePlayer::Wave& wave : player->PendingWaveCharacters)
            for (Character* character : wave) {
                if (!character->GroundBattlePositionIndex)
                    throw Core::ArgumentError(
                        "Generate ground battle character using Character.GenerateGroundBattleCharacter() instead of "
                        "using ship character directly");
                character->GroundBattlePlayer = player.get();
            }
    }
}

// ---- The end ----

bool GroundBattleState::AreAllDead(const PlayerGroup& players) {
    return std::ranges::all_of(players, [](const auto& player) {
        return player->PendingWaveCharacters.empty() &&
               std::ranges::all_of(player->CurrentOnStageCharacters,
                                   [](const Character* character) { return character->BattleCharacterHp < 1; });
    });
}

// Nobody is on stage before the first frame is over.
bool GroundBattleState::IsEnd() const {
    if (IsEscape) return true;
    if (FrameNumber > 1 && (AreAllDead(AttackingPlayers) || AreAllDead(DefendingPlayers))) return true;
    return FrameNumber >= MaxFrameLimit();
}

// At the limit the attackers count as winners here; the outcome of the battle tells the draw.
const GroundBattleState::PlayerGroup* GroundBattleState::Winners() const {
    if (IsEscape) return &DefendingPlayers;
    if (!IsEnd()) return nullptr;
    for (const PlayerGroup* group : {&AttackingPlayers, &DefendingPlayers})
        if (!AreAllDead(*group)) return group;
    return nullptr;
}

std::string GroundBattleState::GroupName(const PlayerGroup& players) {
    std::string names;
    for (const auto& player : players) {
        if (player != players.front()) names += ",";
        names += player->UserName();
    }
    return names;
}

// ---- Sides ----

GroundBattlePlayer* GroundBattleState::GetOpponentPlayerToAttack(const GroundBattlePlayer& player) const {
    const PlayerGroup& opponents = player.GroupType == ShipGroupType::Attacking ? DefendingPlayers : AttackingPlayers;
    return opponents.empty() ? nullptr : opponents.front().get();
}

std::vector<Character*> GroundBattleState::GetOnStageCharacters(ShipGroupType group) const {
    std::vector<Character*> characters;
    for (const auto& [key, player] : GamePlayers)
        if (player->GroupType == group)
            characters.insert(characters.end(), player->CurrentOnStageCharacters.begin(),
                              player->CurrentOnStageCharacters.end());
    return characters;
}

bool GroundBattleState::CheckActionCondition(const ConditionType& condition, const Character& character,
                                             const GroundBattlePlayer* opponent) {
    if (condition.ConditionTypeCategory == ConditionTypeCategory::None) return true;
    if (condition.ConditionTypeCategory != ConditionTypeCategory::Current) return false;

    const int value = condition.ConditionTypeParameterValue;
    const auto isCount = [&](const GroundBattlePlayer* side) {
        const bool isAllowed = condition.ConditionTypeComparison == ConditionTypeComparison::Higher ||
                               condition.ConditionTypeComparison == ConditionTypeComparison::HigherPercentage;
        const size_t count = side ? side->CurrentOnStageCharacters.size() : 0;
        return isAllowed && CompareConditionParameter(condition, static_cast<double>(count), value);
    };
    switch (condition.ConditionTypeParameter) {
        case ConditionTypeParameter::Hp:  // in percent
            return CompareConditionParameter(condition, character.BattleCharacterHp * 100.0,
                                             Core::FloorToInt(character.Hp() * 100 * value));
        case ConditionTypeParameter::FriendlyCount: return isCount(character.GroundBattlePlayer);
        case ConditionTypeParameter::EnemyCount: return isCount(opponent);
        default: return false;
    }
}

}  // namespace SharedModel
