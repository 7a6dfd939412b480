#include "Orvane2/Effects/ParticleManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "Core/Random.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Effects/EffectPool.h"
#include "Engine/Rotation.h"
#include "Engine/Tween.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Effects/DestroyAfter.h"
#include "Orvane2/Helpers/ParticleHelper.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/Models/ItemTypes.h"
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
    return CreateParticleEffectTypeWithDuration(type, parent, position, scale, 0);
}

Engine::Object* ParticleManager::CreateParticleEffectTypeWithDuration(ParticleType type, Engine::Object& parent,
                                                                      Vector3 position, Vector3 scale, float duration) {
    const auto& items = ConfigAsset<ParticleCollectionConfig>().poolingItems;
    const auto item = std::ranges::find(items, type, &ParticlePoolItem::type);
    if (_isCleared || type == ParticleType::None || item == items.end()) return nullptr;
    std::string pool = item->ParticleTemplate;
    if (duration > 0) {  // a pool of its own, or the next one who takes it would get that duration too
        pool += fmt::format(" for {} s", duration);
        const Engine::Template* const source = Engine::Template::Load(item->ParticleTemplate);
        if (!Engine::EffectPool::Knows(pool)) Engine::EffectPool::Introduce(pool, {std::shared_ptr<void>(), source});
    }
    Engine::Object& effect = Engine::EffectPool::Take(pool, parent, position, scale);
    if (duration > 0) ParticleHelper::SetParticleGroupDuration(effect, duration);
    if (item->RecycleAfterTime > 0) Engine::EffectPool::ReleaseLater(effect, item->RecycleAfterTime);
    return &effect;
}

void ParticleManager::ClearAll() {
    _isCleared = true;
    Engine::EffectPool::Clear();
}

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

static ParticleManager::Drop DropOf(ResourceType resource, const Engine::Image& sign) {
    const AssetConfig& assets = ConfigAsset<AssetConfig>();
    const auto own = [resource](const AssetLink& picture) {
        return ParticleManager::Drop{PictureOf(picture), {}, Core::EnumName(resource)};
    };
    switch (resource) {
        case ResourceType::Gas: return own(assets.GasSpriteAsset);
        case ResourceType::Mineral: return own(assets.MineralSpriteAsset);
        case ResourceType::Korrin: return own(assets.KorrinSpriteAsset);
        case ResourceType::Dove: return own(assets.DoveSpriteAsset);
        case ResourceType::Trophy: return own(assets.TrophySpriteAsset);
        default: return {sign.Picture(), sign.Color()};
    }
}

Engine::Routine ParticleManager::SendDrops(ResourceType resource, int drops, Vector3 from, Handle<Engine::Image> sign) {
    constexpr double Between = 0.035;
    const Drop drop = DropOf(resource, *sign);
    for (; drops > 0 && sign; --drops) {
        Fly(drop, from, sign->Object(), [=, this](Vector3 place) { Arrive(resource, drop, place, *sign); });
        co_await Engine::Wait(Between);
    }
}

// Slow and then fast, each on an arc of its own that comes from below: it covers no other number.
void ParticleManager::Fly(const Drop& drop, Vector3 from, Engine::Object& to, std::function<void(Vector3)> arrived) {
    constexpr float Aside = 0.09f, Smallest = 0.67f;
    if (!Instance()) return;
    const auto between = [](float least, float most) {
        return Engine::Lerp(least, most, static_cast<float>(Core::Random::Any().NextDouble()));
    };
    Engine::Object& sky = Instance()->Sky();
    const Vector3 start = sky.ToLocal({from.x, from.y, 0}), way = sky.ToLocal(to.WorldPosition()) - start;
    const Vector3 bend = start + way * Vector3(0.88f, 0.17f, 0) + Vector3(-way.y, way.x, 0) * between(-Aside, Aside);
    Engine::Object& shown = Engine::EffectPool::Take("Effects/Drop", sky, start);
    auto& image = *shown.GetInChildren<Engine::Image>();
    image.SetPicture(drop.Picture);
    image.SetColor(drop.Color);
    ParticleHelper::SetParticleCollection(shown, drop.Collection);
    // Where it goes may move meanwhile: numbers grow.
    const auto move = [&shown, &tail = *shown.Find("Tail"), &sky, start, bend, end = start + way,
                       to = Handle<Engine::Object>(&to)](float t) mutable {
        if (to) end = sky.ToLocal(to->WorldPosition());
        shown.SetPosition((1 - t) * (1 - t) * start + 2 * t * (1 - t) * bend + t * t * end);
        shown.SetScale(Vector3(Engine::Lerp(1, Smallest, t)));
        const Vector3 ahead = (1 - t) * (bend - start) + t * (end - bend);
        tail.SetRotation(Engine::FromAngles({0, 0, glm::degrees(std::atan2(ahead.y, ahead.x))}));
        tail.SetScale({std::min(2 * t, 1.0f), 1, 1});
    };
    Engine::Tween::Value(0, 1, between(0.55f, 0.75f), move, &shown)
        .Ease(Engine::Easing::In)
        .OnComplete([&shown, to = Handle<Engine::Object>(&to), arrived = std::move(arrived)] {
            if (to) arrived(shown.Placement().Position);
            Engine::EffectPool::Release(shown);  // ends this call too
        });
}

void ParticleManager::Arrive(ResourceType resource, const Drop& drop, Vector3 place, Engine::Image& sign) {
    Engine::Tween::Pulse(sign.Object(), 1.25f, 0.12);
    if (Engine::Object* const sparkle = CreateParticleEffectType(ParticleType::UIResourceCollection, Sky(), place))
        ParticleHelper::SetParticleCollection(*sparkle, drop.Collection);
    auto* const sounds = SoundManager::Instance();
    if (sounds && resource == ResourceType::Gas) sounds->PlayGasSound();
    if (sounds && resource == ResourceType::Mineral) sounds->PlayMineralSound();
    if (sounds && resource == ResourceType::Korrin) sounds->PlayKorrinSound();
}

// ---- Named, but read by nobody ----

Engine::Object& ParticleManager::CreateAssetPackParticle(const Engine::TemplateLink& particle, Engine::Object& parent,
                                                         Vector3 position, Vector3 scale, float duration) {
    Engine::Object& effect = particle->Instantiate(&parent);
    effect.SetLayer(parent.Layer());  // seen by the same cameras
    effect.SetPosition(position);
    effect.SetScale(scale);
    if (duration > 0) effect.Add<DestroyAfter>().duration = duration;
    return effect;
}

void ParticleManager::ManuallyRecycleParticle(Engine::Object& effect) {
    if (_isCleared) return effect.Destroy();
    if (Engine::EffectPool::IsLent(effect)) Engine::EffectPool::Release(effect);
}

}  // namespace Orvane2
