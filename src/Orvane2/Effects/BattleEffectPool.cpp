/*
 * Keeps models of missile impacts ready in the effect pool, under one name for rooms and another
 * for shields. The missiles of a ship's rooms and of its loaded ammunition decide which are
 * fetched ahead, and a shot then plays one by name. A shot whose impact is not pooled yet starts
 * the fetch and shows the default impact instead, or nothing if that one is not there either.
 */
#include "Orvane2/Effects/BattleEffectPool.h"

#include <cmath>

#include "Engine/Effects/EffectPool.h"
#include "Engine/Effects/Particles.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2::BattleEffectPool {

using Engine::EffectPool, Engine::Vector3;
using SharedModel::ItemDesign, SharedModel::MissileDesign;

// On a shield they are others, since nothing falls down there.
static std::string NameFor(const Asset& impact, Ground ground) {
    return impact.AssetDesignName.Value() + (ground == Ground::Shield ? " on a shield" : "");
}

static Engine::Routine Pool(const Asset* impact) {
    constexpr int AtOnce = 2;
    // Knowing the name for a room is enough: both names are introduced after the load with no wait
    // between them.
    if (!impact || EffectPool::Knows(NameFor(*impact, Ground::Room))) co_return;
    const std::shared_ptr<Model> model = co_await LoadAssetByAssetDesign<Model>(impact);
    for (const Ground ground : {Ground::Room, Ground::Shield}) {
        EffectPool::Introduce(NameFor(*impact, ground), model);
        EffectPool::Fill(NameFor(*impact, ground), AtOnce);
    }
}

static const Asset* ImpactOf(const MissileDesign* design) {
    const Asset* const own = design ? Asset::FindById(design->ImpactEffectAssetId) : nullptr;
    // A null design and one whose impact is not found both get the default. That may be null too,
    // so callers have to check.
    return own ? own : ConfigAsset<AssetConfig>().DefaultMissileImpactAssetId;
}

void EvaluatePoolingObjectsForShip(const SharedModel::Ship& ship) {
    Pool(ImpactOf(nullptr));
    for (const auto& room : SharedModel::Each(ship.Rooms)) {
        if (const MissileDesign* const own = room->Design().MissileDesign()) Pool(ImpactOf(own));
        const SharedModel::RoomLayout* const place = ship.FindRoomLayout(room->Id);
        if (!place || !place->AmmoLayout) continue;
        for (const SharedModel::ParseEntity& ammo : place->AmmoLayout->Ammo.Items) {
            const ItemDesign& item = SharedModel::OrBlank(ItemDesign::FindById(ammo.designId));
            // With neither missile this asks for the default, which Pool passes over once it is
            // known.
            Pool(ImpactOf(item.MissileDesign() ? item.MissileDesign() : item.CraftMissileDesign()));
        }
    }
}

void PlayMissileImpact(const MissileDesign* design, Engine::Object& parent, Vector3 place, Vector3 way, Ground ground,
                       float size) {
    constexpr float Flat = 0.72f, ThickAir = 6;
    const Asset* impact = ImpactOf(design);
    if (impact && !EffectPool::Knows(NameFor(*impact, ground))) {
        Pool(impact);  // for the next one
        impact = ImpactOf(nullptr);
    }
    if (!impact || !EffectPool::Knows(NameFor(*impact, ground))) return;
    // The square root keeps the area of the whole volley that of one hit: with a Volley of 4 each
    // is drawn at half the size, a quarter of the area.
    if (design && design->Volley > 1) size /= std::sqrt(static_cast<float>(design->Volley));  // they come together
    const Vector3 start = parent.ToLocal(place);
    const bool comesFromRight = parent.ToLocal(place + way).x < start.x;  // the ship of the other side is mirrored
    // A negative width mirrors the model for a shot from the right: on a shield, size 1 then gives
    // a width of -0.72.
    const float width = (comesFromRight ? -size : size) * (ground == Ground::Shield ? Flat : 1);
    Engine::Object& effect = EffectPool::PlayOnce(NameFor(*impact, ground), parent, start, {width, size, size});
    if (ground == Ground::Room) return;
    // Only copies from the shield's pool get here, so those for rooms keep their pull and their
    // floor.
    for (const auto& particles : effect.GetAllInChildren<Engine::Particles>())
        particles->Pull = Vector3(0), particles->Drag = std::max(particles->Drag, ThickAir);
    if (Engine::Object* const floor = effect.Find("Floor")) floor->SetActive(false);
}

}  // namespace Orvane2::BattleEffectPool
