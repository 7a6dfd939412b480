#pragma once
#include "Engine/Routine.h"
#include "Engine/Template.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Engine {
class Image;
}
namespace SharedModel {
enum class ResourceType : int;
}

namespace Orvane2 {

ENUM(ParticleType, None = 0, UIResourceCollection = 1, RoomFireTypeMesh = 2, RoomEmpTypeMesh = 3, RushRoomAmmo = 4,
     BombTeleportEffect = 5)

struct ParticlePoolItem {
    ParticleType type = ParticleType::None;  // that of one that is asked for by its template alone
    std::string ParticleTemplate;
    int AmountToPool = 0;        // that wait in each scene
    float RecycleAfterTime = 0;  // seconds until one goes back by itself; 0 waits for its user
    RECORD
};

// The effects that many screens play, by kinds: content/configs/ParticleCollectionConfig.json.
struct ParticleCollectionConfig {
    std::vector<ParticlePoolItem> poolingItems;
    RECORD
};

// Lends out effects by their kind, and lets what was earned fly to its place on the display:
//
//     ParticleManager::Instance()->CreateParticleEffectType(ParticleType::RushRoomAmmo, room.Object());
//     ParticleManager::CreateUIResourceCollectionEffect(ResourceType::Gas, ParticleManager::DropsFor(1000), place);
class ParticleManager : public TenvoEngine::SingletonBehaviour<ParticleManager> {
public:
    // It plays at once. Null for a kind that has no template, and for all after ClearAll.
    Engine::Object* CreateParticleEffectType(ParticleType type, Engine::Object& parent,
                                             Engine::Vector3 position = Engine::Vector3(0),
                                             Engine::Vector3 scale = Engine::Vector3(1));
    // It sends out its particles for so long.
    Engine::Object* CreateParticleEffectTypeWithDuration(ParticleType type, Engine::Object& parent,
                                                         Engine::Vector3 position, Engine::Vector3 scale,
                                                         float duration);
    void ClearAll();  // for good

    // Drops of a resource fly from a place of the screen, in pixels, to its sign on the display. Each arrives with its
    // sound, a pulse and a sparkle. Where there is no such sign, none flies.
    static void CreateUIResourceCollectionEffect(SharedModel::ResourceType resource, int drops, Engine::Vector3 from);
    static int DropsFor(int quantity);
    // One picture, from a place of the screen to another thing there.
    struct Drop {
        Core::Text Picture;
        Engine::Color Color;
        std::string Collection = "Other";  // of the ParticleSwitcher in Effects/Drop and Effects/Collect
    };
    static void Fly(const Drop& drop, Engine::Vector3 from, Engine::Object& to,
                    std::function<void(Engine::Vector3 place)> arrived);

    void OnStart() override;
    void OnDestroy() override { ClearAll(); }
    COMPONENT

    // ---- Named, but read by nobody ----
    // An effect of no kind, which nobody gives back. It ends after that many seconds; 0 leaves that to its user.
    static Engine::Object& CreateAssetPackParticle(const Engine::TemplateLink& particle, Engine::Object& parent,
                                                   Engine::Vector3 position, Engine::Vector3 scale, float duration = 0);
    void ManuallyRecycleParticle(Engine::Object& effect);  // its time may have done so already

private:
    Engine::Routine SendDrops(SharedModel::ResourceType resource, int drops, Engine::Vector3 from,
                              Engine::Handle<Engine::Image> sign);
    void Arrive(SharedModel::ResourceType resource, const Drop& drop, Engine::Vector3 place, Engine::Image& sign);
    Engine::Object& Sky();

    bool _isCleared = false;
    Core::Subscription _sceneLoaded;
    Engine::Handle<Engine::Object> _sky;  // a canvas of its own, so that the display is not drawn anew for each move
};

}  // namespace Orvane2
