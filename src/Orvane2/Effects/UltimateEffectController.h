#pragma once
#include "Engine/Canvas/Graphic.h"

namespace Orvane2 {

// Sets single values of one material. Without one, or with a shader that knows them not, nothing happens.
class UltimateEffectController : public Engine::Component {
public:
    void RegisterTargetSkinMaterial(std::shared_ptr<Engine::Material> material) {
        _targetSkinMat = std::move(material);
    }
    virtual bool Validate() const { return !!_targetSkinMat; }
    virtual void OutlineEffect(bool shown);
    virtual void BrightnessEffect(float brightness);       // 1 as drawn
    virtual void FullGlowDissolveFadeEffect(float there);  // from 0, gone, to 1
    COMPONENT

    // ---- Named, but read by nobody ----
    virtual void SineGlowFadeEffect(bool glows);

protected:
    void Set(Engine::ShaderProperty property, float value);

private:
    std::shared_ptr<Engine::Material> _targetSkinMat;
};

// That of the graphic on its own object: a card of a canvas that appears or flashes.
class SelfUltimateEffectController : public UltimateEffectController {
public:
    void OnWake() override;
    COMPONENT
};

// That of an image: its own object's, unless the template names another. Whoever uses it registers the material.
class ImageUltimateEffectController : public UltimateEffectController {
public:
    Engine::Handle<Engine::Image> image;
    void OnEnable() override;
    COMPONENT
};

}  // namespace Orvane2
