#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Stage/VirtualCamera.h"
#include "Orvane2/Lobby/LobbyProps.h"
#include "Orvane2/Lobby/Mirror.h"
#include "SharedModel/Models/User/UserTypes.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Orvane2 {

class CharacterCustomisationPanel;

// The choice between the mirrors.
class GenderSelectPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "GenderSelectPanel";
    std::function<void(SharedModel::GenderType)> Selected;
    std::function<void()> Left;
    void EnableButtons(bool enable);  // one sees them in any case
    void HandleClose() override { Left(); }
    void SelectMale() { Selected(SharedModel::GenderType::Male); }
    void SelectFemale() { Selected(SharedModel::GenderType::Female); }
    COMPONENT
};

// A mirror, and the place before it.
struct GenderStandCamGroup {
    SharedModel::GenderType GenderType = SharedModel::GenderType::Unknown;
    Engine::Handle<Engine::Object> StandTransform;
    Engine::Handle<Engine::VirtualCamera> VCam;
    Engine::Handle<MirrorImage> Mirror;
    float MirrorPlace = 0.5f;  // of the screen's width, while somebody dresses beside the panel
    bool FacesLeft = false;    // whoever stands there
    RECORD
};

// The washroom, where newcomers dress. Whoever steps in chooses a mirror, then what they wear.
class CharacterCustomisationController : public PlayerTrigger {
public:
    std::vector<GenderStandCamGroup> bathroomGenderSelectGroups;
    Engine::Handle<Engine::VirtualCamera> bathroomVCam;  // both mirrors; its DollyBody leads in through the door
    Engine::Handle<Engine::Object> enterStandTransform, playerExitStandTransform;
    Engine::Handle<Engine::CanvasGroup> fadeCanvasGroup;
    Engine::Handle<TenvoEngine::MenuPanelContainer> genderSelectButtonsCanvas;  // below the chat
    double fadeAnimationTime = 0.8;                                             // one sees the mirror salute

    // ---- Who comes back after the first of the two steps ----
    std::optional<Engine::Vector3> StandOf(SharedModel::GenderType gender) const;  // none without a mirror
    void RejoinWithGender(SharedModel::GenderType gender);

    void OnStart() override;
    void LateUpdate() override;
    COMPONENT

protected:
    void PlayerEntered() override;

private:
    const GenderStandCamGroup& GroupOf(SharedModel::GenderType gender) const;
    void TakeCamera(Engine::VirtualCamera& next);
    void StepBack();
    void FitToScreen();
    void UpdateCameraDolly(float way);
    void StartCustomisationSequence();
    Engine::Routine PlayerEnterCustomisation();
    Engine::Routine ShowMirrors();
    Engine::Routine ConfirmGenderSelection(Engine::Handle<GenderSelectPanel> panel, SharedModel::GenderType gender);
    Engine::Routine WalkToMirror(SharedModel::GenderType gender);
    void Dress(SharedModel::GenderType gender);
    Engine::Routine BackToGenderSelect();
    Engine::Routine Save(Engine::Handle<CharacterCustomisationPanel> panel, SharedModel::GenderType gender);
    void PlayerExitCustomisation();
    Engine::Routine PlayerExitBathroom(Engine::Handle<GenderSelectPanel> panel);
    Engine::Routine Finish();

    Engine::Routine _request;                                       // while the server is asked, nobody goes back
    Engine::Handle<Engine::VirtualCamera> _oldSceneVirtualCamera;   // of the hall
    std::shared_ptr<SharedModel::CharacterLookJson> _charLookJson;  // that is tried on
    bool _sequenceTriggered = false;                                // somebody is in there
    float _usualField = 0;                                          // of view, where the window is wide enough
    Engine::Vector2 _screen{0};                                     // for which everything has its place
};

}  // namespace Orvane2
