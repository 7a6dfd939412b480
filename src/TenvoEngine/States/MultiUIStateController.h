#pragma once
#include "TenvoEngine/States/StateElements.h"

namespace TenvoEngine {

// What shows one of several looks.
class MultiUIStateController : public Engine::Component {
public:
    virtual void UpdateUIState(int index, bool force = false) = 0;
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// Switches between any number of looks, by their index. The look of the template stands until somebody asks for
// another.
class MultiUIStateControllerEx : public MultiUIStateController {
public:
    std::vector<UIStateElements> UIStates;
    std::vector<Engine::Handle<Engine::Object>> targetObjects;  // whose looks SaveCurrentState takes

    int CurrentStateIndex() const { return currentStateIndex; }
    // An index without a state is ignored, and so is the present one unless it is forced.
    void UpdateUIState(int index, bool force = false) override;
    void SwitchState();  // to the next one; the first follows the last
    void UpdateCurrentState();
    void SaveCurrentState();  // makes the present state what the target objects look like now
    void OnUpdateStateClicked(int index) { UpdateUIState(index); }
    COMPONENT

private:
    int currentStateIndex = 0;
    int _preStateIndex = -1;
};

}  // namespace TenvoEngine
