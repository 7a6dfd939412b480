#pragma once
#include "Engine/Stage/Sky.h"
#include "Orvane2/Assets/Assets.h"

namespace SharedModel {
struct Planet;
}

// Fill something with art when it first starts, so that the scene which holds it stays light:
//
//     {"Name": "Cup", "Image": {}, "GmSpriteLoader": {"target": "Cup", "assetKey": "icons/trophy"}}
namespace Orvane2 {

// A plain one where its design names none.
std::string DrawingOf(const SharedModel::Planet& planet);

ENUM(GmLoaderMode, Sync = 0, Async = 1)  // whether the first frame waits for it

template <class Target>
class GmLoader : public Engine::Component {
public:
    GmLoaderMode loaderMode = GmLoaderMode::Async;
    Engine::Handle<Target> target;
    std::string assetKey;

    void OnStart() override { Load(); }
    // Whoever is hidden meanwhile begins anew.
    void OnEnable() override {
        if (_isOnItsWay) Load();
    }

protected:
    virtual void Fill() = 0;
    Engine::Routine Load() {
        if (!target || assetKey.empty()) co_return;
        _isOnItsWay = true;
        if (loaderMode == GmLoaderMode::Async && !IsAssetHere(assetKey)) co_await BringAsset(assetKey);
        _isOnItsWay = false;
        if (target) Fill();
    }

private:
    bool _isOnItsWay = false;
};

// What shows a picture keeps its size, colour and order. Large drawings in small images, as planets in a list, are
// drawn beside the main thread.
class GmSpriteLoader : public GmLoader<Engine::Image> {
public:
    void Show(const SharedModel::Planet* planet);
    void OnEnable() override;
    COMPONENT
protected:
    void Fill() override;

private:
    Engine::Routine Draw(std::string picture);
    Engine::Routine _drawing;
    bool _isDrawn = true;
};

// ---- Named, but read by nobody ----

class GmSpriteRendererLoader : public GmLoader<Engine::SpriteRenderer> {
public:
    COMPONENT
protected:
    void Fill() override;
};
class GmStarfieldLoader : public GmLoader<Engine::Sky> {
public:
    COMPONENT
protected:
    void Fill() override;
};

// A texture beside the picture, which the shader reads by that name.
class GmTextureLoader : public GmLoader<Engine::MeshRenderer> {
public:
    std::string ShaderKey;
    COMPONENT
protected:
    void Fill() override;
};

// A model that stands below the target, where that stands.
class GmTemplateLoader : public GmLoader<Engine::Object> {
public:
    COMPONENT
protected:
    void Fill() override;
};

}  // namespace Orvane2
