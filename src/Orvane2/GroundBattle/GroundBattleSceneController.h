#pragma once
#include "Orvane2/Battle/BattleSceneController.h"

namespace SharedModel {
class GroundBattleLogic;
struct GroundBattlePlayer;
enum class GBChangePositionType : int;
}  // namespace SharedModel

namespace Orvane2 {

class CharacterEntityGroundBattle;
class GroundBattleSceneView;

// The scene of a battle on the ground: two crews that stand in rows. A mission prepared it and left it in the data
// store. Nothing here changes its course.
class GroundBattleSceneController : public BattleScene {
public:
    // ---- Of the scene ----
    // The places of both crews, the front first. Whoever fights for the player stands on the left.
    std::vector<Engine::Handle<Engine::Object>> ownCharacterContainers, enemyCharacterContainers;
    // The battle waits for each movement: that long, and for the part of the movement that is left at this speed.
    float defaultAnimationDuration = 0.2f, characterAnimationSpeed = 1.2f;

    GroundBattleSceneController();
    ~GroundBattleSceneController() override;
    static GroundBattleSceneController* Instance();  // null in other scenes

    SharedModel::GroundBattleLogic& GameLogic() const { return *_gameLogic; }
    Orvane2::BattleFrameHandler& BattleFrameHandler() const { return *_frames; }
    SharedModel::GroundBattlePlayer& CurrentUserPlayer() const { return *_userPlayer; }
    SharedModel::GroundBattlePlayer& CurrentEnemyPlayer() const { return *_enemyPlayer; }
    CharacterEntityGroundBattle* GetCharacterEntity(int characterId) const;  // null before they came on stage

    // One place forward or back, at their next turn.
    void SetCharacterPosition(int characterId, SharedModel::GBChangePositionType move);
    void AddEscapeManualCommand();

    Core::Event<int, int> WaveBeaten;  // which one, and of how many
    Core::Event<ResultPanelType> BattleEnded;
    Core::Event<bool> BattleFinalised;  // whether the server has counted it

    void OnWake() override;
    void OnStart() override;
    COMPONENT

private:
    void Order(SharedModel::Command command);
    Engine::Routine RunBattle();

    std::unique_ptr<SharedModel::GroundBattleLogic> _gameLogic;
    std::unique_ptr<Orvane2::BattleFrameHandler> _frames;
    std::unique_ptr<GroundBattleSceneView> _view;
    SharedModel::ManualCommandBook _manualCommands;
    SharedModel::GroundBattlePlayer *_userPlayer = nullptr, *_enemyPlayer = nullptr;
};

}  // namespace Orvane2
