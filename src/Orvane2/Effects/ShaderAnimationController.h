#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// One value on its way.
struct ShaderAnimationModel {
    std::string propertyName;
    Engine::Vector2 valueFromTo{0, 1};
    float duration = 1, delay = 0;        // seconds
    Engine::ShaderProperty shaderProp{};  // of the name, or set by code instead of one
    void Init();
    RECORD
};

// What shows the values. The last two may lie below the target.
ENUM(ShaderAnimationTargetType, None = -1, Graphic = 0, SpriteRenderer = 1, Model = 2, LineRenderer = 3,
     RiggedSkeletonRenderer = 4, RiggedUISkeletonRenderer = 5)

// Moves the values of shaders, once or again and again, as a template tells it:
//
//     "ShaderAnimationController": {"targeType": "SpriteRenderer", "autoPlay": true, "loopAnimation": true,
//         "shaderAnimationModels": [{"propertyName": "_SineGlowFade", "duration": 0.8}]}
//
// One value may go several ways, one after the other: the later ones have a delay.
class ShaderAnimationController : public Engine::Component {
public:
    using Material = std::shared_ptr<Engine::Material>;

    ShaderAnimationTargetType targeType = ShaderAnimationTargetType::Graphic;
    Engine::Handle<Engine::Object> targetRef;  // its own object, unless told otherwise
    bool autoPlay = false;                     // whenever its object turns active
    bool waitUntilSingal = false;              // or as soon as something sets autoPlay
    bool loopAnimation = false;                // all begin again when the longest is over
    bool autoDestroyWhenDone = false;          // the target, when the longest is over
    bool restartOnDisable = true;              // it looks as before, and begins anew when this is next active
    std::vector<ShaderAnimationModel> shaderAnimationModels;
    Engine::Material::ValueMap values;  // what goes with them and does not move

    Core::Event<> Finished;  // the longest is over, and does not begin again

    // The target's own look changes, and nobody else's. Who has materials of his own gives them instead.
    void InitTargetWithType(Engine::Object& target, ShaderAnimationTargetType type);
    void InitWithMaterial(Engine::Object& target, Material material) { InitWithSetMaterials(target, {material}); }
    void InitWithSetMaterials(Engine::Object& target, std::vector<Material> materials);
    void SetTargetMaterial(Material material) { _materials = {std::move(material)}; }

    void Run();
    void Stop(bool showLastValue = false);  // what was on its way is at its end; or also if nothing was

    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { ClearValues(); }
    COMPONENT

private:
    void Init();
    void FindLook();
    Engine::Routine WaitForSignal();
    Engine::Routine Play();
    bool StartTweens();
    const ShaderAnimationModel& Longest() const;
    void OnLongestOver();
    void Show(Engine::ShaderProperty property, Engine::Vector4 value);
    void ShowFirstValues();
    void ClearValues();

    std::vector<Material> _materials;
    Engine::Handle<Engine::StageGraphic> _renderer;  // instead of materials
    bool _isInitialised = false;
    std::vector<Engine::Tween> _tweens;
    Engine::Routine _running;
};

}  // namespace Orvane2
