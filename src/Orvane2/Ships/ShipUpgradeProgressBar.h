#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Routine.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Orvane2 {

class ShipMainEntity;

// Beside a ship that is made into another one: how far the work is, what it costs to have it done now, and the
// scaffolds that grow around the hull meanwhile.
class ShipUpgradeProgressBar : public Engine::Component {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::Image> progressBarBehaviour;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> resourcesCostUIController;
    Engine::Handle<Engine::Button> rushButton;
    Engine::Handle<Engine::Label> shipUpgradeTimerText;
    std::vector<float> upgradeMilestones{0.02f, 0.25f, 0.5f, 0.75f};  // parts of the time; a scaffold comes at each

    // Begins to show the work on the ship, or shows it anew. It ends by itself.
    void UpdateShipUpgradeView(ShipMainEntity& ship);
    Engine::Routine OnRushButtonClicked();
    void OnEnable() override;
    void Update() override;
    void LateUpdate() override;
    void OnDisable() override;
    COMPONENT

private:
    double Elapsed() const;
    int Remaining() const;
    void ShowTime(int remaining);
    void Show();  // from the first second on, with what it costs to have it done
    void UpdateCostView(double remaining);
    bool IsScaffoldDue() const;
    void SpawnUpgradingScaffolding();  // the next one
    void ClearScaffolds();
    Engine::Vector3 EdgeOfHull(float part, bool isKeel) const;  // from the stern on
    Engine::Routine RunTimer();
    void WorkEnds();
    Engine::Routine Finish();
    void TellDone();

    Engine::Handle<ShipMainEntity> _ship;
    Engine::Routine _timer;
    std::vector<Engine::Handle<Engine::Object>> _scaffolds;
    int _upgradeTime = 0;
    float _done = 0, _progressSpeed = 0;  // the bar goes to the first by the second, a part of it in each second
    int _prevCost = -1;
    int _sound = 0;
    bool _usingRush = false;
};

}  // namespace Orvane2
