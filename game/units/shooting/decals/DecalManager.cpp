/*
 * Turns each SpawnDecalSignal into a decal and a hit effect taken from pools. Initialize
 * subscribes OnSpawnDecal to the bus; the handler asks the configuration what suits the hit
 * object's tag or first material, then picks one pool tag at random from each list. Nothing
 * appears before Initialize has run, nor where the configuration knows neither the tag nor the
 * material.
 */
#include "game/units/shooting/decals/DecalManager.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/units/shooting/decals/DecalConfig.h"
#include "game/units/shooting/decals/SpawnDecalSignal.h"

namespace game {

DESCRIBE_DERIVED(Decal, LifetimePoolableElement)
DESCRIBE_DERIVED(HitEffect, LifetimePoolableElement)

BINDING(DecalConfiguration) { builder.Bind<IDecalConfiguration, DecalConfiguration>(); }
BINDING(DecalManager) { builder.BindInterfacesTo<DecalManager>(); }

// The tag goes first, so a tagged object can override its material; a tag without an entry falls
// through to the material. The first matching container wins, so the order of decalInfoSet
// matters.
const DecalInfo* DecalConfiguration::TryGetInfo(const std::string& tag, const Material* surfaceMaterial) const {
    if (!tag.empty() && tag != Untagged) {
        for (const DecalInfoContainer& container : _config->decalInfoSet) {
            if (container.tag == tag) return &container.info;
        }
    }
    if (surfaceMaterial == nullptr) return nullptr;
    for (const DecalInfoContainer& container : _config->decalInfoSet) {
        const auto& surfaces = container.surfaces;
        if (std::find(surfaces.begin(), surfaces.end(), surfaceMaterial) != surfaces.end()) return &container.info;
    }
    return nullptr;
}

void DecalManager::Initialize() { _decals = _signalBus->Listen<SpawnDecalSignal>({this, &DecalManager::OnSpawnDecal}); }

void DecalManager::OnSpawnDecal(const SpawnDecalSignal& signal) {
    // Keeps a decal 1 mm off the surface, so that the two don't flicker through each other.
    constexpr float Lift = 0.001f;  // m
    const auto* renderer = signal.Target->Get<Renderer>();
    if (renderer == nullptr) renderer = signal.Target->GetInChildren<Renderer>();
    const DecalInfo* info =
        _configuration->TryGetInfo(signal.Target->Tag(), renderer == nullptr ? nullptr : renderer->MaterialAt(0));
    if (info == nullptr) return;
    auto place = [&signal](Transform& transform) {
        // Applied before LookRotation, so the random roll spins the decal about the surface normal
        // and repeated hits look different.
        const Quaternion turn = FromEuler({0, 0, static_cast<float>(Random::Range(0, 360))});
        transform.SetPose(signal.Position + signal.Normal * Lift, LookRotation(signal.Normal) * turn);
    };
    if (!info->decalObjectTagSet.empty()) {
        _poolsStorage->RetrieveElement<Decal>(Random::OneOf(info->decalObjectTagSet), [&](Decal* decal) {
            // The decal goes along with a target that moves; the hit effect below isn't parented.
            decal->GetTransform().SetParent(&signal.Target->GetTransform());
            place(decal->GetTransform());
        });
    }
    if (!info->hitEffectObjectTagSet.empty()) {
        const float scale = Random::In(info->effectSizeRange);
        _poolsStorage->RetrieveElement<HitEffect>(Random::OneOf(info->hitEffectObjectTagSet), [&](HitEffect* effect) {
            effect->GetTransform().SetLocalScale(Vector3{scale});
            place(effect->GetTransform());
        });
    }
}

}  // namespace game
