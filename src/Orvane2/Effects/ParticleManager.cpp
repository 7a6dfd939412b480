#include "Orvane2/Effects/ParticleManager.h"

#include <algorithm>

#include "Core/Random.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Effects/EffectPool.h"
#include "Engine/Schedule.h"
#include "Engine/Tween.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/Models/Ship/ShipResources.h"

namespace Orvane2 {

using Engine::Handle, Engine::Vector3;
using SharedModel::ResourceType;

DESCRIBE(ParticlePoolItem)
    MEMBERS(type, ParticleTemplate, AmountToPool, RecycleAfterTime)
END

DESCRIBE(ParticleCollectionConfig)
    MEMBERS(poolingItems)
END

DESCRIBE_COMPONENT(ParticleManager, TenvoEngine::SingletonBase)
END

// ---- Kinds ----

// The first scene has no effects, and much else to load.
void ParticleManager::OnStart() {
    _sceneLoaded = {Engine::World::Current().SceneLoaded, [](Engine::Object&) {
                        for (const ParticlePoolItem& item : ConfigAsset<ParticleCollectionConfig>().poolingItems)
                            Engine::EffectPool::Fill(item.ParticleTemplate, item.AmountToPool);
                    }};
}

Engine::Object* ParticleManager::CreateParticleEffectType(ParticleType type, Engine::Object& parent, Vector3 position,
                                                          Vector3 scale) {
    const auto& items = ConfigAsset<ParticleCollectionConfig>().poolingItems;
    const auto item = std::ranges::find(items, type, &ParticlePoolItem::type);
    if (type == ParticleType::None || item == items.end()) return nullptr;
    Engine::Object& effect = Engine::EffectPool::Take(item->ParticleTemplate, parent, position, scale);
    if (item->RecycleAfterTime > 0) Engine::EffectPool::ReleaseLater(effect, item->RecycleAfterTime);
    return &effect;
}

void ParticleManager::ManuallyRecycleParticle(Engine::Object& effect) { Engine::EffectPool::Release(effect); }

// ---- Drops ----

int ParticleManager::DropsFor(int quantity) { return std::clamp(quantity / 100, 4, 35); }

void ParticleManager::CreateUIResourceCollectionEffect(ResourceType resource, int drops, Vector3 from) {
    GameScreen* const screen = GameScreen::Current();
    Engine::Image* const sign = screen ? screen->IconOf(resource) : nullptr;
    if (sign && Instance()) Instance()->SendDrops(resource, drops, from, sign);
}

Engine::Object& ParticleManager::Sky() {
    if (!_sky) {
        _sky = &Engine::Object::Create("Drops");
        _sky->Add<Engine::Canvas>().Order = 1;
    }
    return *_sky;
}

Engine::Routine ParticleManager::SendDrops(ResourceType resource, int drops, Vector3 from, Handle<Engine::Image> sign) {
    constexpr double Between = 0.035;
    for (; drops > 0 && sign; --drops) {
        SendDrop(resource, from, *sign);
        co_await Engine::Wait(Between);
    }
}

// Each on an arc of its own, slow and then fast.
void ParticleManager::SendDrop(ResourceType resource, Vector3 from, Engine::Image& sign) {
    constexpr float Aside = 0.25f, Smallest = 0.67f;
    const auto between = [](float least, float most) {
        return Engine::Lerp(least, most, static_cast<float>(Core::Random::Any().NextDouble()));
    };
    const Vector3 start = Sky().ToLocal({from.x, from.y, 0}), end = Sky().ToLocal(sign.Object().WorldPosition()),
                  way = end - start;
    const Vector3 bend = start + way * 0.4f + Vector3(-way.y, way.x, 0) * between(-Aside, Aside);
    Engine::Object& drop = Engine::EffectPool::Take("Common/Icon", Sky(), start);
    auto& image = *drop.Get<Engine::Image>();
    image.SetPicture(sign.Picture());
    image.SetColor(sign.Color());
    const auto move = [&drop, start, bend, end](float t) {
        drop.SetPosition((1 - t) * (1 - t) * start + 2 * t * (1 - t) * bend + t * t * end);
        drop.SetScale(Vector3(Engine::Lerp(1, Smallest, t)));
    };
    Engine::Tween::Value(0, 1, between(0.55f, 0.75f), move, &drop)
        .Ease(Engine::Easing::In)
        .OnComplete(
            [this, resource, &drop, sign = Handle<Engine::Image>(&sign)] { Arrive(resource, drop, sign.TryGet()); });
}

void ParticleManager::Arrive(ResourceType resource, Engine::Object& drop, Engine::Image* sign) {
    const Vector3 place = drop.Placement().Position;
    Engine::EffectPool::Release(drop);
    if (!sign) return;
    Engine::Tween::Pulse(sign->Object(), 1.25f, 0.12);
    CreateParticleEffectType(ParticleType::UIResourceCollection, Sky(), place);
    auto* const sounds = SoundManager::Instance();
    if (sounds && resource == ResourceType::Gas) sounds->PlayGasSound();
    if (sounds && resource == ResourceType::Mineral) sounds->PlayMineralSound();
    if (sounds && resource == ResourceType::Korrin) sounds->PlayKorrinSound();
}

}  // namespace Orvane2
