#include "Orvane2/Home/TaskDetails.h"

#include <fmt/format.h>

#include <algorithm>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Layout.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Deeds/Flights.h"
#include "Orvane2/Helpers/TaskHelpers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using Engine::Vector3;
using SharedModel::Translate;

DESCRIBE_COMPONENT(Pier, Engine::Component)
    MEMBERS(lampTemplate, lamps, gull, reward, rewardLight, walker)
END

DESCRIBE_COMPONENT(TaskDetailsPanel, TenvoEngine::MenuPanel)
    MEMBERS(taskTitle, taskDescription, progressCount, progressBarFill, timeView, rewardsCellController)
    MEMBERS(prize, buttonStateController)
    ACTION(GuideCollectButtonPress)
END

// ---- The pier ----

void Pier::Show(int done, int steps) {
    constexpr int MostLamps = 10;
    constexpr float First = 104, End = 184, Stride = 48, Beyond = 76;
    const int count = std::clamp(steps, 0, MostLamps);
    lamps->DestroyChildren();
    const int lit = steps > 0 ? std::clamp(done, 0, steps) * count / steps : 0;
    const float step = count ? (lamps->Rectangle().Width - End) / static_cast<float>(count) : 0;
    const auto placeOf = [&](int lamp) { return First + static_cast<float>(lamp) * step; };
    for (int i = 0; i < count; ++i) {
        Engine::Object& lamp = lampTemplate->Instantiate(lamps.TryGet());
        lamp.SetPosition({placeOf(i), 0, 0});
        lamp.Find("Lit")->SetActive(i < lit);
        lamp.Find("Out")->SetActive(i >= lit);
    }
    const bool isDone = steps > 0 && lit == count;
    gull->SetActive(lit < count);
    if (lit < count) gull->SetPosition({placeOf(lit), gull->Placement().Position.y, 0});
    const float reached = isDone ? placeOf(count - 1) + Beyond : lit ? placeOf(lit - 1) + Stride : Stride;
    walker->Object().Parent()->SetPosition({reached, 0, 0});
    const SharedModel::Character* const captain = PlayersShip().GetCaptainCharacter();
    for (const auto& member : SharedModel::Each(PlayersShip().Characters))
        if (member.get() == captain) walker->Show(member);
    reward->GetOrAdd<Engine::CanvasGroup>().SetAlpha(isDone ? 1 : 0.6f);
    rewardLight->SetActive(isDone);
}

// ---- The panel ----

void TaskDetailsPanel::AssignTask(std::shared_ptr<SharedModel::ORVTask> task, Engine::Handle<Engine::Object> row) {
    _currentTaskModel = std::move(task);
    _row = row;
}

void TaskDetailsPanel::OnStart() {
    MenuPanel::OnStart();
    const SharedModel::TaskDesign* const design = _currentTaskModel ? _currentTaskModel->TaskDesign() : nullptr;
    if (!design) return CloseMenu();
    taskTitle->SetText(Translate(design->Name));
    taskDescription->SetText(Translate(design->Description));
    const auto end = TaskGuideCollectHelper::EndOf(*_currentTaskModel);
    timeView->Object().SetActive(end.has_value());
    if (end) timeView->UpdateUI(*end, TimeStampViewType::EndIn);
    progressCount->SetText(fmt::format("{}/{}", _currentTaskModel->ProgressValue, design->ObjectiveAmount));
    rewardsCellController->UpdateRewards(_currentTaskModel->TaskReward().GetAllCostRewards());
    if (const auto* const first = rewardsCellController->Object().GetInChildren<TenvoEngine::ResourcesCostUI>()) {
        prize->SetPicture(first->resourcesImage->Picture());
        prize->SetColor(first->resourcesImage->Color());
    }
    const ButtonState state = _currentTaskModel->IsReadyForCollectReward() ? ButtonState::Collect : ButtonState::Guide;
    buttonStateController->UpdateUIState(static_cast<int>(state), true);
}

// A small phone is narrower than the pier, and shows less of the sky over it.
void TaskDetailsPanel::FitInto(Engine::Vector2 room) {
    constexpr float Length = 620, Sky = 204, LeastSky = 120;
    Engine::Object& pier = progressBarFill->Object();
    const float width = std::min(Length, room.x), words = Object().Rectangle().Height - pier.Rectangle().Height;
    const float sky = std::clamp(room.y - words, LeastSky, Sky);
    auto& size = *pier.Get<Engine::LayoutElement>();
    if (std::exchange(size.PreferredHeight, sky) != sky) size.MinHeight = sky, size.Refresh();
    if (std::exchange(_width, width) == width) return;
    for (Engine::Object* const part : {&Object(), &pier})
        TenvoEngine::SetRectangleSize(*part, {width, part->Rectangle().Height});
    progressBarFill->Show(_currentTaskModel->ProgressValue,
                          SharedModel::OrBlank(_currentTaskModel->TaskDesign()).ObjectiveAmount);
}

// Beside its row, as far as there is room.
void TaskDetailsPanel::LateUpdate() {
    MenuPanel::LateUpdate();
    constexpr float Gap = 16;
    const Engine::Canvas* const canvas = Engine::Canvas::Of(Object());
    if (!canvas || !_row) return;
    const float unit = canvas->ScaleFactor(), gap = Gap * unit;
    const Engine::Rectangle safe = Engine::Canvas::SafeArea(), row = Engine::ScreenBounds(*_row);
    FitInto(safe.Size() / unit);
    const Engine::Vector2 size = Object().Rectangle().Size() * unit;
    const float left = std::min(row.Max().x + gap, safe.Max().x - size.x - gap);
    const float top = std::max(std::min(row.Max().y, safe.Max().y - gap), safe.Y + size.y + gap);
    TenvoEngine::MoveTo(Object(), {std::max(left, safe.X) + size.x / 2, std::min(top, safe.Max().y), 0});
}

void TaskDetailsPanel::GuideCollectButtonPress() {
    if (!_currentTaskModel) return;
    if (_currentTaskModel->IsReadyForCollectReward()) TaskCollect();
    else TaskGuide();
}

Engine::Routine TaskDetailsPanel::TaskCollect() {
    const SharedModel::ParseObject reward = _currentTaskModel->TaskReward();
    if (!co_await TaskGuideCollectHelper::AskAndCollect(_currentTaskModel->Id)) co_return;
    const auto signs = rewardsCellController->Object().GetAllInChildren<TenvoEngine::ResourcesCostUI>();
    for (size_t i = 0; i < std::min(signs.size(), reward.Items.size()); ++i)
        Deeds::FlyToStores(SharedModel::ParseObject(reward.Items[i]), signs[i]->Object().WorldPosition());
    CloseMenu();
}

void TaskDetailsPanel::TaskGuide() {
    TaskGuideCollectHelper::TaskGuide(_currentTaskModel->TaskDesignId,
                                      [] { TenvoEngine::MenuPanelController::CloseAllMenuPanels(); });
}

}  // namespace Orvane2
