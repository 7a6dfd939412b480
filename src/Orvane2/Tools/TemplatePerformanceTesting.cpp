/*
 * Builds a grid of copies from two templates, each half under a container of its own, then shows
 * the containers by turns and writes the frame rate of each turn to the label. OnStart creates the
 * containers first, because GenerateMatrix hangs the copies under them. AdjustCamera is a separate
 * action, which uses the list of copies to place the camera.
 */
#include "Orvane2/Tools/TemplatePerformanceTesting.h"

#include <fmt/format.h>

#include <cmath>
#include <glm/geometric.hpp>

#include "Engine/Stage/Stage.h"
#include "Engine/World.h"

namespace Orvane2 {

using Engine::Object, Engine::Vector3;

DESCRIBE_COMPONENT(TemplatePerformanceTesting, Engine::Component)
    MEMBERS(MainCamera, template1, template2, rows, columns, gap, result)
    ACTION(AdjustCamera)
END

void TemplatePerformanceTesting::OnStart() {
    container1 = &Object::Create("Container1");
    container2 = &Object::Create("Container2");
    GenerateMatrix();
    AlternateContainers();
}

void TemplatePerformanceTesting::GenerateMatrix() {
    const Vector3 corner = Object().WorldPosition();
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            // Whole-number division: of 5 columns, 2 go to the first template and 3 to the second.
            const bool isLeft = column < columns / 2;
            const Engine::TemplateLink& link = isLeft ? template1 : template2;
            Engine::Object& copy = link->Instantiate(&*(isLeft ? container1 : container2));
            copy.Name = fmt::format("{}_{}_{}", link->Root().Name, row, column);
            // Columns stand half as far apart again as rows: with a gap of 2, row 1 and column 3
            // lie at (9, 2) from the corner.
            copy.SetWorldPosition(corner +
                                  gap * Vector3(static_cast<float>(column) * 1.5f, static_cast<float>(row), 0));
            copy.SetWorldRotation({1, 0, 0, 0});
            // So that no two of them are drawn together.
            for (const auto& graphic : copy.GetAllInChildren<Engine::StageGraphic>(true)) graphic->OwnMaterial();
            allGeneratedObjects.push_back(&copy);
        }
}

Engine::Routine TemplatePerformanceTesting::AlternateContainers() {
    constexpr double Turn = 5;
    const Engine::World& world = Engine::World::Current();
    for (bool isFirst = true;; isFirst = !isFirst) {
        container1->SetActive(isFirst);
        container2->SetActive(!isFirst);
        // The rate is the number of frames passed during the turn: 300 frames in 5 seconds give
        // 60. A missing label skips just the text, and the turns go on.
        const int64_t before = world.FrameNumber();
        co_await Engine::Wait(Turn);
        if (result)
            result->SetText(fmt::format("{}: {:.0f} frames a second", (isFirst ? template1 : template2)->Root().Name,
                                        static_cast<double>(world.FrameNumber() - before) / Turn));
    }
}

Engine::Routine TemplatePerformanceTesting::AdjustCameraNextFrame() {
    co_await Engine::Frames(5);
    Engine::Box box;
    for (const auto& copy : allGeneratedObjects) box.Include(copy->WorldPosition());
    const Vector3 center = box.IsEmpty() ? Vector3(0) : box.Center();
    // Steps back along z by the diagonal of the box: 10 by 10 copies with a gap of 1 span 13.5 by
    // 9, so about 16.2.
    MainCamera->Object().SetWorldPosition(center - Vector3(0, 0, glm::length(box.Size())));
    MainCamera->Object().SetWorldRotation({1, 0, 0, 0});
}

}  // namespace Orvane2
