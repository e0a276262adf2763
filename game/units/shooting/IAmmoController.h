#pragma once
#include "engine/base/Event.h"

namespace game {
using namespace engine;

/// The ammunition of the weapon in hand.
class IAmmoController {
public:
    virtual ~IAmmoController() = default;
    virtual Event<int, int>& OnUpdateAmmo() = 0;  // in the clip, in stock
    virtual bool HasAmmoInClip() const = 0;
    virtual bool CanReload() const = 0;
    virtual bool HasAmmoInInventory() const = 0;
    virtual int AmmoInInventory() const = 0;
    virtual void SetAmmoInInventory(int amount) = 0;
    virtual int AmmoInClip() const = 0;
    virtual void SetAmmoInClip(int amount) = 0;
    virtual void Enable() = 0;
    virtual void Disable() = 0;
    virtual void Dispose() = 0;
};

}  // namespace game
