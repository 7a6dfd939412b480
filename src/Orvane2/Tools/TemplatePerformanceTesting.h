#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Template.h"

namespace Orvane2 {

// A load test of two templates: many copies of each, shown in turn.
class TemplatePerformanceTesting : public Engine::Component {
public:
    Engine::Handle<Engine::Camera> MainCamera;
    Engine::TemplateLink template1, template2;
    int rows = 10, columns = 10;
    float gap = 1;
    Engine::Handle<Engine::Label> result;  // how fast each of them was

    void AdjustCamera() { AdjustCameraNextFrame(); }  // until it sees them all

    void OnStart() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    std::vector<Engine::Handle<Engine::Object>> GetAllGeneratedObjects() const { return allGeneratedObjects; }

private:
    void GenerateMatrix();
    Engine::Routine AlternateContainers();
    Engine::Routine AdjustCameraNextFrame();

    Engine::Handle<Engine::Object> container1, container2;
    std::vector<Engine::Handle<Engine::Object>> allGeneratedObjects;
};

}  // namespace Orvane2
