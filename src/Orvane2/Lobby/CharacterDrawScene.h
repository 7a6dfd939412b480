#pragma once
#include "Orvane2/Lobby/CharacterDrawStage.h"
#include "Orvane2/Session/GameScene.h"

namespace SharedModel {
struct Character;
}

namespace Orvane2 {

class CharacterStatsPanel;

// Brings what stands in the bar, which is an asset of its own.
class CharacterDrawSceneLoader : public Engine::Component {
public:
    Engine::Operation<CharacterDrawStage*> Load();  // null when it is missing or broken
    COMPONENT
};

// The bar, where the player looks for crew: they order a drink, a shadow comes to the door, and somebody steps in. Who
// is of the same kind as one of the crew teaches them something instead of staying. Until the door opens, a
// tap goes on to the next moment.
class CharacterDrawSceneController : public GameScene {
public:
    Engine::Handle<CharacterDrawCameraController> camController;
    Engine::Handle<CharacterDrawSceneLoader> loader;
    // Seconds of what happens at the door, and of the lesson.
    double lampTime = 0.25, suspenseTime = 0.5, drawnCharacterRevealTime = 0.6, characterShipMoveDelayTime = 0.3,
           charactersInitialWaitTime = 1.4, charactersAttackTime = 1.6, characterVictoryTime = 0.9;

    static CharacterDrawSceneController* Instance();  // null in other scenes
    // Orders a drink; it begins its way along the counter at a place on the screen. False when nobody comes: the player
    // knows why, and may order again.
    Engine::Operation<bool> DrawCharacter(const SharedModel::DrawDesign& draw, Engine::Vector2 from,
                                          std::function<void()> paid = {});

    void OnStart() override { _course = Open(); }
    COMPONENT

private:
    using Person = std::shared_ptr<SharedModel::Character>;

    Engine::Routine Moment(double seconds);
    Engine::Routine Open();
    Engine::Routine ServeDrinks();
    Engine::Routine Receive(Person guest, bool isKnown);
    Engine::Routine Teach(Person member);
    Engine::Routine Present(Person person, Engine::Handle<CharacterEntityDraw> figure, bool isKnown);
    Engine::Routine OrderAnother(Engine::Handle<CharacterStatsPanel> panel);
    Engine::Routine TakeAboard();

    CharacterEntityDraw& Spawn(Person person, const Engine::Object& place);
    Engine::Routine SeeOff();
    void DestroyCurrentCharacters();

    Engine::Handle<CharacterDrawStage> _stage;
    const SharedModel::DrawDesign* _previousDraw = nullptr;
    bool _isWithoutBed = false;  // whoever came last
    Engine::Handle<CharacterEntityDraw> _drawnCharacterEntity, _shipCharacterEntity;
    Engine::Handle<CharacterEntityDraw> _presented;  // one of them, beside the panel
    Engine::Routine _course;                         // what happens now; the next thing ends it
};

class CharacterDrawUIController : public GameScreen {
public:
    Engine::Handle<Engine::Object> resourcePanel;
    Engine::Handle<Engine::Object> characterDrawStatsStandScreen;  // beside the panel that presents somebody
    Engine::Handle<Engine::VirtualCamera> doorView;                // which shows the door there
    Engine::Handle<Engine::CanvasGroup> curtain;                   // over a room that is not drawn yet

    static CharacterDrawUIController* Instance();  // null in other scenes
    void UIMenuVisible(bool isVisible, TenvoEngine::UIEvent event, TenvoEngine::MenuPanel* panel) override;
    void LateUpdate() override;
    Engine::Routine RaiseCurtain();
    COMPONENT
};

}  // namespace Orvane2
