#include "Orvane2/Ships/ShipUpgradeProgressBar.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/World.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Cameras/CameraControllerTarget.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/NewHull.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/BLLs/HullBLL.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Vector2;
using TenvoEngine::AlertController;

DESCRIBE_COMPONENT(ShipUpgradeProgressBar, Engine::Component)
    MEMBERS(progressBarBehaviour, resourcesCostUIController, rushButton, shipUpgradeTimerText, upgradeMilestones)
    ACTION(OnRushButtonClicked)
END

double ShipUpgradeProgressBar::Elapsed() const {
    return (SharedModel::SharedManager::CurrentTime() - _ship->ShipModel()->UpgradeStartDate).TotalSeconds();
}

void ShipUpgradeProgressBar::UpdateShipUpgradeView(ShipMainEntity& ship) {
    Object().SetActive(false);  // with what it did for another hull
    ClearScaffolds();
    _ship = &ship;
    const SharedModel::Ship& record = *ship.ShipModel();
    _upgradeTime =
        SharedModel::HullBLL::UpgradeTime(Player(), record, SharedModel::OrBlank(record.UpgradeShipDesign()));
    Object().SetActive(true);
}

void ShipUpgradeProgressBar::OnEnable() {
    if (!_ship) return;
    _prevCost = -1;
    _usingRush = false;
    rushButton->Object().SetActive(false);
    rushButton->SetInteractable(true);
    progressBarBehaviour->SetFillAmount(_done = 0);
    _progressSpeed = 1;
    _timer = RunTimer();
}

void ShipUpgradeProgressBar::Update() {
    const float shown = progressBarBehaviour->FillAmount();
    const float most = _progressSpeed * static_cast<float>(Engine::World::Current().FrameTime());
    progressBarBehaviour->SetFillAmount(shown + std::clamp(_done - shown, -most, most));
}

// Below the keel and what hangs there, or over the hull where the screen has no room for it. It can be read and pressed
// from afar, and covers no more of the rooms from near.
void ShipUpgradeProgressBar::LateUpdate() {
    constexpr float Unseen = 0.34f, Scaffold = 1.5f * ShipGridCell::GridWidth;
    const auto onShip = [this](Vector2 pixel) { return Engine::Pointers::PointOn(*Object().Parent(), pixel); };
    const float unit = Engine::Canvas::UsualScale() * (onShip({1, 0}).x - onShip({0, 0}).x);
    const float scale = unit > 0 ? unit : Unseen;
    Object().SetScale({scale, scale, 1});
    const auto* const camera =
        dynamic_cast<const CameraControllerRig*>(TenvoEngine::GameSceneControllerExtension::CurrentCameraController());
    // In the yard, and before a battle, the player looks at another ship.
    const bool isSeen = !dynamic_cast<const CameraControllerTarget*>(camera);
    auto& group = *Object().Get<Engine::CanvasGroup>();
    group.SetAlpha(isSeen);
    group.BlocksTouches = isSeen;

    const Vector2 half = Object().Rectangle().Size() * scale / 2.0f;
    Vector2 place(0, -_ship->Height() / 2 - ShipGridCell::GridHalfWidth - Scaffold - half.y);
    if (camera) {
        constexpr float LastLine = 52;  // of the chat, which lies over the ship on a phone
        const Engine::Rectangle free = camera->FreeScreen();
        const float lowest = Engine::Canvas::SafeArea().Y + LastLine * Engine::Canvas::UsualScale();
        const Vector2 low(free.X, std::max(free.Y, lowest));
        place = glm::max(onShip(low) + half, glm::min(place, onShip(free.Max()) - half));
    }
    Object().SetPosition({place, 0});
}
void ShipUpgradeProgressBar::OnDisable() { Others().Sounds->Stop(_sound); }

Engine::Routine ShipUpgradeProgressBar::RunTimer() {
    _sound = Others().Sounds->Play(AudioType::ShipUpgradeInProgress, true);
    ShowTime(Remaining());
    while (IsScaffoldDue()) SpawnUpgradingScaffolding();
    while (_ship->ShipModel()->UpgradeShipDesignId && Elapsed() < _upgradeTime) {
        co_await Engine::Wait(1);
        Show();
        if (IsScaffoldDue()) SpawnUpgradingScaffolding();
    }
    WorkEnds();
    if (!_usingRush) Finish();
}

void ShipUpgradeProgressBar::WorkEnds() {
    Others().Sounds->Stop(_sound);
    Others().Sounds->Play(AudioType::ShipUpgradeCompleteStart);
    rushButton->Object().SetActive(false);
    ShowTime(0);
}

int ShipUpgradeProgressBar::Remaining() const { return static_cast<int>(_upgradeTime - Elapsed()); }

void ShipUpgradeProgressBar::ShowTime(int remaining) {
    const std::string time =
        SharedModel::SharedManager::ConvertTimeToString(remaining, SharedModel::TimeFormat::Suffix, true);
    shipUpgradeTimerText->SetText(Core::ReplaceAll(SharedModel::Translate("{0} remaining"), "{0}", time));
}

void ShipUpgradeProgressBar::Show() {
    ShowTime(Remaining());
    _done = std::clamp(static_cast<float>(Elapsed() / std::max(_upgradeTime, 1)), 0.0f, 1.0f);
    UpdateCostView(Remaining());
}

void ShipUpgradeProgressBar::UpdateCostView(double remaining) {
    rushButton->Object().SetActive(true);
    const int cost = Player().GetKorrinNeededToSpeedUp(remaining);
    if (cost == _prevCost) return;
    _prevCost = cost;
    const auto korrin = SharedModel::OVResourceGroupExtensions::ToKorrinObject(cost);
    resourcesCostUIController->UpdateUI(&korrin, &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
}

// The work is done: the server moves the ship into its new hull.
Engine::Routine ShipUpgradeProgressBar::Finish() {
    constexpr double AskAgain = 60, NotYet = 1;
    while (_ship->ShipModel()->UpgradeShipDesignId) {
        const bool hasAnswered = (co_await RefreshShipUpgrade()).IsSuccess;
        if (_ship->ShipModel()->UpgradeShipDesignId) co_await Engine::Wait(hasAnswered ? NotYet : AskAgain);
    }
    TellDone();
}

void ShipUpgradeProgressBar::TellDone() {
    ClearScaffolds();
    CelebrateHull([bar = Engine::Handle<ShipUpgradeProgressBar>(this)] {
        if (bar) bar->Object().SetActive(false);
        TenvoEngine::NotificationController::Instance()->SendNotification(
            TenvoEngine::NotificationType::ShipUpgradeComplete);
    });
}

// ---- Having it done now ----

Engine::Routine ShipUpgradeProgressBar::OnRushButtonClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    const std::shared_ptr<SharedModel::Ship> ship = _ship->ShipModel();
    const auto cost = SharedModel::ParseObject().AddKorrin(std::max(_prevCost, 0));
    if (!Deeds::CanPay(cost)) co_return;
    const SharedModel::PurchaseResult purchase = co_await Deeds::AgreeOnPrice(
        cost, "Rush Ship Upgrade",
        Core::FormatText(SharedModel::Translate("Speed up ship upgrade for {0}?"), cost.ToString()));
    if (!purchase.IsSuccess || !_timer.IsRunning()) co_return;  // the work was done before the answer
    _usingRush = true;
    _progressSpeed = 5;
    rushButton->SetInteractable(false);
    const auto answer = co_await SpeedUpShipUpgradeUsingCredits(ship->Id, Deeds::Reserve(purchase));
    if (!answer.IsSuccess) {
        _usingRush = false;
        rushButton->SetInteractable(true);
        if (!_timer.IsRunning()) _timer = RunTimer();  // the time ran out meanwhile
        if (!ship->UpgradeShipDesignId) co_return;     // an earlier tap has paid for it
        co_await AlertController::ShowBasicAlert("Can't Rush", answer.Message);
        co_return;
    }
    if (_timer.IsRunning()) WorkEnds();
    _timer.Stop();
    _done = 1;
    TellDone();
}

// ---- Scaffolds ----

bool ShipUpgradeProgressBar::IsScaffoldDue() const {
    const size_t next = _scaffolds.size();
    return _upgradeTime > 0 && next < upgradeMilestones.size() &&
           upgradeMilestones[next] * static_cast<float>(_upgradeTime) <= Elapsed();
}

// The outermost cell is not at the same height everywhere.
Engine::Vector3 ShipUpgradeProgressBar::EdgeOfHull(float part, bool isKeel) const {
    ShipGridEntity& grid = *_ship->gridEntity;
    const int column = std::clamp(static_cast<int>(part * static_cast<float>(grid.Columns())), 0, grid.Columns() - 1);
    for (int i = 0; i < grid.Rows(); ++i) {
        const ShipGridCell& cell = *grid.GetGridCell(column, isKeel ? grid.Rows() - 1 - i : i);
        if (cell.IsActive())
            return {cell.LocalPosition + Engine::Vector2(0, ShipGridCell::GridHalfWidth * (isKeel ? -1 : 1)), 0};
    }
    return Engine::Vector3(0);
}

// One stands on the deck, the next hangs below the keel, and so on towards the bow.
void ShipUpgradeProgressBar::SpawnUpgradingScaffolding() {
    const size_t index = _scaffolds.size();
    const bool isHanging = index % 2;
    const Engine::TemplateLink kind(isHanging ? "Ships/ScaffoldB" : "Ships/ScaffoldA");
    auto& scaffold = kind->Instantiate<Engine::LayeredPicture>(_ship->exteriorLayer.TryGet());
    scaffold.SetExterior(_ship->SideAlpha());
    const float part = static_cast<float>(index) / static_cast<float>(upgradeMilestones.size());
    scaffold.Object().SetPosition(EdgeOfHull(0.2f + part, isHanging));
    _scaffolds.push_back(&scaffold.Object());
}

void ShipUpgradeProgressBar::ClearScaffolds() {
    for (const auto& scaffold : _scaffolds)
        if (scaffold) scaffold->Destroy();
    _scaffolds.clear();
}

}  // namespace Orvane2
