#include "Engine/Effects/EffectPool.h"

#include <algorithm>

#include "Engine/Schedule.h"

namespace Engine {

DESCRIBE_COMPONENT(EffectPool, Component)
END

EffectPool& EffectPool::Current() {
    static Handle<EffectPool> current;  // ends with its scene
    if (!current) current = &Object::Create("EffectPool").Add<EffectPool>();
    return *current;
}

Object& EffectPool::Take(const std::string& path, Engine::Object& parent, Vector3 position, Vector3 scale) {
    EffectPool& pool = Current();
    std::vector<Handle<Engine::Object>>& idle = pool._idle[path];
    if (idle.empty()) {
        Engine::Object& made = TemplateLink(path)->Instantiate(&pool.Object());
        made.SetActive(false);
        idle.push_back(&made);
    }
    Engine::Object& effect = *idle.back();
    idle.pop_back();
    std::erase_if(pool._lent, [](const auto& lent) { return !lent.first; });
    pool._lent.emplace_back(&effect, path);
    effect.SetParent(&parent);
    effect.SetLayer(parent.Layer());  // seen by the same cameras
    effect.SetPosition(position);
    effect.SetScale(scale);
    effect.SetActive(true);
    return effect;
}

void EffectPool::Release(Engine::Object& effect) {
    EffectPool& pool = Current();
    const auto lent = std::ranges::find(pool._lent, &effect, [](const auto& entry) { return entry.first.TryGet(); });
    if (lent == pool._lent.end()) throw Core::InvalidOperationError("This effect was not taken from the pool.");
    effect.SetActive(false);
    effect.SetParent(&pool.Object());
    pool._idle[lent->second].push_back(&effect);
    pool._lent.erase(lent);
}

Object& EffectPool::PlayOnce(const std::string& path, Engine::Object& parent, Vector3 position, Vector3 scale) {
    constexpr double Longest = 3;  // that any of them plays
    Engine::Object& effect = Take(path, parent, position, scale);
    Schedule::CallLater(Longest, [&effect] { Release(effect); }, {.Owner = &effect});
    return effect;
}

}  // namespace Engine
