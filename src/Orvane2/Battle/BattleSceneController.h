#pragma once
#include "Orvane2/Battle/BattleFrameHandler.h"
#include "Orvane2/Battle/BattleScene.h"
#include "Orvane2/Battle/Result.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Models/Battle.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace SharedModel {
enum class DoorState : int;
}

namespace Orvane2 {

class BattleSceneView;
class CharacterEntityShipBattle;
class RoomBattleEntity;
class ShipBattleEntity;

// The scene of a battle of ships: it draws what the simulation does, and hands it the player's orders. The battle was
// prepared by whoever led here and lies in the data store. Nothing here changes its course. One that is fought already
// runs unseen from its beginning up to the present, which the scene then shows: so a game that missed something, or
// that starts anew, joins it.
class BattleSceneController : public BattleScene {
public:
    // ---- Of the scene ----
    Engine::Handle<Engine::Object> ownShipsContainer, enemyShipsContainer, frontLayer;  // shots fly in the last one

    BattleSceneController();
    ~BattleSceneController() override;
    static BattleSceneController* Instance();  // null in other scenes

    SharedModel::GameState& GameState() const { return _gameLogic->State(); }
    Orvane2::BattleFrameHandler& BattleFrameHandler() const { return *_frames; }
    SharedModel::GamePlayer& CurrentUserPlayer() const { return *_userPlayer; }
    SharedModel::GamePlayer& CurrentEnemyPlayer() const { return *_enemyPlayer; }
    BattleSceneView& View() const { return *_view; }  // what the battle tells
    bool IsReplay() const;
    bool IsDuel() const;       // live, against a player who is there
    bool HasBegun() const;     // the player comes back to it, and it may be over
    bool IsForHonour() const;  // a duel for nothing, since its captains have had enough that counted
    bool IsOpponentAway() const { return _isOpponentAway; }  // the other captain of a duel has lost the connection
    bool TakesOrders() const { return !IsReplay() && !_gameLogic->IsEnd(); }
    void SetBattleSpeed(float speed) { _frames->Speed = speed; }  // 0 or less: it stands still

    // ---- What is drawn; null for what has no view ----
    ShipBattleEntity* GetShipEntityByShipId(int shipId) const { return _ships.Get(shipId).TryGet(); }
    ShipBattleEntity* UserShip() const;
    ShipBattleEntity* EnemyShip() const;
    std::vector<ShipBattleEntity*> AllShips() const;
    RoomBattleEntity* GetRoomEntity(int roomId) const;
    CharacterEntityShipBattle* GetCharacterEntity(int characterId) const;

    // ---- Orders (BattleOrders.cpp) ----
    // Against a player who is there they hold once the server has passed them on to both.
    void SetRoomPowerAction(int roomId, int power);
    void SetRoomTargetAction(int roomId, int targetRoomId);
    void SetCharacterTargetAction(int characterId, int targetRoomId);
    void SetItemManualCommandAction(int roomId, int itemDesignId);
    void SetRoomDoorStateAction(int roomId, SharedModel::DoorState state);
    void UseCharacterAbilityAction(int characterId);
    void AddEscapeManualCommand();
    void UpdateConfirmedManualCommand(const SharedModel::MakeManualCommandResponse& message);
    Core::Event<const SharedModel::Command&> CommandGiven;      // by the player, now
    Core::Event<const SharedModel::Command&> CommandConfirmed;  // their own, by the server, with its frame

    // ---- The course of the scene ----
    // The server has seen everybody ready for a battle of players.
    void AllPlayersReadyForOnlinePVP(std::shared_ptr<SharedModel::Battle> battle);
    Core::Event<> EverybodyCame;               // a battle begins that nobody has fought yet
    Core::Event<> ShipsShown;                  // what lay over them goes away
    Core::Event<> BattleStarted;               // the first frame comes next
    Core::Event<ResultPanelType> BattleEnded;  // decided, and the loser is about to break up
    // The server has fought it again, and its result counts. Without an answer there are no ranks, and the player can
    // still leave.
    struct Finalised {
        ResultPanelType Result;
        std::shared_ptr<SharedModel::FinalizeBattleResponse> Response;  // null for a replay, and where it failed
    };
    Core::Event<const Finalised&> BattleFinalised;
    void GoBackMainScene() { LoadNextScene("MainScene"); }

    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    float BattleSpeed() const { return _frames->Speed; }

private:
    void MeetPlayers();
    void DrawShips();
    ShipBattleEntity& GenerateShip(SharedModel::GamePlayer& player, Engine::Object& container, bool isEnemy);
    Engine::Routine RunBattle();
    Engine::Operation<bool> WaitForOthers();
    int FrameByClock() const;  // that the server's time asks for
    void CatchUp();
    Engine::Routine Join();
    void Order(SharedModel::Command command);

    std::shared_ptr<SharedModel::OfflineMatchMakingResponse> _prepared;
    std::unique_ptr<SharedModel::GameLogic> _gameLogic;
    std::unique_ptr<Orvane2::BattleFrameHandler> _frames;
    std::unique_ptr<BattleSceneView> _view;
    SharedModel::GamePlayer *_userPlayer = nullptr, *_enemyPlayer = nullptr;
    Core::OrderedMap<int, Engine::Handle<ShipBattleEntity>> _ships;
    SharedModel::ManualCommandBook _manualCommands;
    Core::Subscription _orders;  // of both sides and of other devices, as the server passes them on
    Core::Subscription _presence, _reconnected;
    std::optional<SharedModel::DateTime> _onlinePvpStartTime;  // unknown until everybody is ready
    bool _isJoining = false, _isOpponentAway = false;
};

}  // namespace Orvane2
