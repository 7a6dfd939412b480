#pragma once
#include "Engine/Template.h"

namespace Engine {

// Effects that come again and again, by the path of their template. They are made once and lent out:
//
//     _fire = EffectPool::Take("Effects/Fire", Object(), {0, -20, 0});
//     EffectPool::Release(*_fire);
//     EffectPool::PlayOnce("Effects/Explosion", Object());
class EffectPool : public Component {
public:
    // Makes them before anybody asks, and asks for their pictures: a battle has no time for that.
    static void Fill(const std::string& path, int count);
    // A template that is no such file goes by a name of its own from now on.
    static void Introduce(const std::string& name, std::shared_ptr<const Template> source);
    static bool Knows(const std::string& name);
    // It plays at once, below the parent.
    static Engine::Object& Take(const std::string& path, Engine::Object& parent, Vector3 position = Vector3(0),
                                Vector3 scale = Vector3(1));
    static bool IsLent(const Engine::Object& effect);
    // One whose parent ends goes along with it.
    static void Release(Engine::Object& effect);
    static void ReleaseLater(Engine::Object& effect, double seconds);  // unless it is given back before
    // It goes back by itself.
    static Engine::Object& PlayOnce(const std::string& path, Engine::Object& parent, Vector3 position = Vector3(0),
                                    Vector3 scale = Vector3(1));
    COMPONENT

    static void Clear();  // those that wait are gone

private:
    static EffectPool& Current();
    Engine::Object& Make(const std::string& path);
    Core::OrderedMap<std::string, std::shared_ptr<const Template>> _introduced;
    // Those that wait are inactive children.
    Core::OrderedMap<std::string, std::vector<Handle<Engine::Object>>> _idle;
    std::vector<std::pair<Handle<Engine::Object>, std::string>> _lent;
};

}  // namespace Engine
