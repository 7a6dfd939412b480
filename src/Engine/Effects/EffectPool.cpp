/*
 * Lends out instances of templates and takes them back, so that an effect is made once and shown
 * many times. Idle instances wait as inactive children of one kept pool object, listed by path.
 * Take moves one from the idle list to the lent list and hangs it below the caller's parent, and
 * Release goes the same way back. The public functions are static and reach the shared lists
 * through Current.
 */
#include "Engine/Effects/EffectPool.h"

#include <algorithm>

#include "Engine/Effects/Particles.h"
#include "Engine/Schedule.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE_COMPONENT(EffectPool, Component)
END

EffectPool& EffectPool::Current() {
    // A handle and not a reference: when the pool's object has ended, the handle is null and the
    // next call makes a fresh pool with empty lists.
    static Handle<EffectPool> current;
    if (!current) {
        current = &Object::Create("EffectPool").Add<EffectPool>();
        current->Object().SetActive(false);        // what happens there is not seen, and nothing is drawn anew for it
        World::Current().Keep(current->Object());  // the next scene needs them too
    }
    return *current;
}

Object& EffectPool::Make(const std::string& path) {
    // A name that was introduced wins over a file with the same path.
    const std::shared_ptr<const Template>* const introduced = _introduced.Find(path);
    Engine::Object& made = (introduced ? TemplateLink(**introduced) : TemplateLink(path))->Instantiate(&Object());
    made.SetActive(false);
    _idle[path].push_back(&made);
    return made;
}

void EffectPool::Fill(const std::string& path, int count) {
    constexpr float UsualSize = 4;  // pixels for each unit
    EffectPool& pool = Current();
    // Those on loan do not count. With 2 idle and a count of 5, three more are made, and Make puts
    // each into the idle list, which ends the loop.
    while (static_cast<int>(pool._idle[path].size()) < count)
        for (const Handle<Particles>& particles : pool.Make(path).GetAllInChildren<Particles>(true))
            particles->AskForPicture(UsualSize);
}

void EffectPool::Introduce(const std::string& name, std::shared_ptr<const Template> source) {
    Current()._introduced.Set(name, std::move(source));
}

bool EffectPool::Knows(const std::string& name) { return Current()._introduced.Find(name); }

Object& EffectPool::Take(const std::string& path, Engine::Object& parent, Vector3 position, Vector3 scale) {
    EffectPool& pool = Current();
    if (pool._idle[path].empty()) pool.Make(path);
    std::vector<Handle<Engine::Object>>& idle = pool._idle[path];
    Engine::Object& effect = *idle.back();
    idle.pop_back();
    // An effect that ended together with its parent never comes back through Release, so its entry
    // is dropped here, where its handle is null.
    std::erase_if(pool._lent, [](const auto& lent) { return !lent.first; });
    pool._lent.emplace_back(&effect, path);
    effect.SetParent(&parent);
    effect.SetLayer(parent.Layer());  // seen by the same cameras
    effect.SetPosition(position);
    effect.SetScale(scale);
    effect.SetActive(true);
    return effect;
}

bool EffectPool::IsLent(const Engine::Object& effect) {
    return std::ranges::any_of(Current()._lent, [&](const auto& entry) { return entry.first.TryGet() == &effect; });
}

void EffectPool::Clear() {
    EffectPool& pool = Current();
    // Effects on loan keep their entries and may still be released; the list for their path then
    // begins anew.
    pool._idle = {};
    pool._introduced = {};
    pool.Object().DestroyChildren();
}

void EffectPool::Release(Engine::Object& effect) {
    EffectPool& pool = Current();
    const auto lent = std::ranges::find(pool._lent, &effect, [](const auto& entry) { return entry.first.TryGet(); });
    if (lent == pool._lent.end()) throw Core::InvalidOperationError("This effect was not taken from the pool.");
    Schedule::EndOf(effect);  // or its time would end the next loan
    effect.SetActive(false);
    effect.SetParent(&pool.Object());
    // The path comes from the loan's entry, so this must happen before the entry is erased.
    pool._idle[lent->second].push_back(&effect);
    pool._lent.erase(lent);
}

void EffectPool::ReleaseLater(Engine::Object& effect, double seconds) {
    // The effect owns the call, so that EndOf in Release also reaches it when the effect comes
    // back early.
    Schedule::CallLater(seconds, [&effect] { Release(effect); }, {.Owner = &effect});
}

Object& EffectPool::PlayOnce(const std::string& path, Engine::Object& parent, Vector3 position, Vector3 scale) {
    constexpr double Longest = 3;  // that any of them plays
    Engine::Object& effect = Take(path, parent, position, scale);
    // The loan ends after these seconds. A caller must not keep the reference longer, since the
    // same object may then be lent to somebody else.
    ReleaseLater(effect, Longest);
    return effect;
}

}  // namespace Engine
