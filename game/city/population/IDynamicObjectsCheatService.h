#pragma once

namespace game {

class IDynamicObjectsCheatService {
public:
    virtual ~IDynamicObjectsCheatService() = default;
    virtual bool DisableGridService() const = 0;
    virtual void SetDisableGridService(bool disable) = 0;
    virtual bool DisableNpcUpdate() const = 0;
    virtual void SetDisableNpcUpdate(bool disable) = 0;
    virtual bool DisableCarUpdate() const = 0;
    virtual void SetDisableCarUpdate(bool disable) = 0;
    virtual bool DisableNpcShuffle() const = 0;
    virtual void SetDisableNpcShuffle(bool disable) = 0;
    virtual bool DisableCarShuffle() const = 0;
    virtual void SetDisableCarShuffle(bool disable) = 0;
    virtual int NPCMaxAmount() const = 0;
    virtual void SetNPCMaxAmount(int amount) = 0;
    virtual int NPCTargetAmount() const = 0;
    virtual void SetNPCTargetAmount(int amount) = 0;
    virtual int CarsMaxAmount() const = 0;
    virtual void SetCarsMaxAmount(int amount) = 0;
    virtual int CarsTargetAmount() const = 0;
    virtual void SetCarsTargetAmount(int amount) = 0;
};

}  // namespace game
